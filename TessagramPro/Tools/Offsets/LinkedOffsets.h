#pragma once

#include "TessagramPro/Tools/Offsets/FernAttrRec.h"
#include "TessagramPro/Tools/Offsets/ParOffSpec.h"

#include <vector>

class TGObject;

// A linked offset object is an external group of an object, its base, and parallels of it. The base is the
// first member. The others are its copies, each with a record of how it was made.
//
// To change the base, replace the first member and call RebuildParaOffsetObj. All values of the object share
// its members and records, so change a Copy() of it.

struct OffstInfo
{
    aParOffSpec spec;
    FernAttrRec look;
};

/// Returns a new linked object that contains only the base.
TGObject NewLinkedOffsets(const TGObject& base);
/// Adds a parallel of the base that was made with `spec`. An empty one, for which there was no room, keeps
/// its place, and reappears when there is room.
void AppendLinkedOffset(const aParOffSpec& spec, const TGObject& parallel, const TGObject& linked);

/// Compares shapes by size: a shape around another one is larger.
double SizeOf(const TGObject& object);
/// Removes the fill of a copy that would hide what it surrounds. Without a pen, it gets a black one.
void KeepOutlineAlone(TGObject& copy);
/// For a copy in front of its source. Removes the labels of the copy, unless its fill hides those of the
/// source. If it would hide a part of the area's number, the fill is removed, too.
void KeepOneLabel(const TGObject& source, TGObject& copy);
/// Copies are in front of the base, in their order. Starting with member `first`, removes the fill of those
/// that would hide a smaller member.
void UncoverMembers(const TGObject& linked, std::size_t first = 1);

/// Returns null for other objects, and for a linked object whose records are lost. That is a normal group.
TGObject* LinkedBase(const TGObject& object);
/// Returns the object that the user reshapes: the base of a linked object, or the object itself.
TGObject& BaseOf(TGObject& object);
const TGObject& BaseOf(const TGObject& object);

/// Discards the shapes of the copies, but keeps their looks, so that they can be rebuilt.
void NullifyRestOfList(const TGObject& object);
/// Updates all copies to fit the base, and selects them. Copies with damaged records don't change.
void RebuildParaOffsetObj(TGObject& object);

/// Returns one record for each copy, or none for other objects.
std::vector<OffstInfo> OffstInfosOf(const TGObject& object);
void StoreOffstInfos(const std::vector<OffstInfo>& infos, const TGObject& object);
