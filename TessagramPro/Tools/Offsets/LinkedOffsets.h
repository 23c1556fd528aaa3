#pragma once

#include "TessagramPro/Tools/Offsets/FernAttrRec.h"
#include "TessagramPro/Tools/Offsets/ParOffSpec.h"

#include <vector>

class TGObject;

// A linked offset object is an external group that keeps an object, its base, together with parallels of it.
// The base is the first member; the others are its copies, each with a record of how it was made.
//
// Whoever changes the base puts the changed one in its place and calls RebuildParaOffsetObj. Members and
// records are shared by all values of the object: change a Copy() of it.

struct OffstInfo
{
    aParOffSpec spec;
    FernAttrRec look;
};

/// A new linked object of a base alone.
TGObject NewLinkedOffsets(const TGObject& base);
/// Adds a parallel of the base that was made by that specification. An empty one, for which there was no
/// room, keeps its place and comes back when there is.
void AppendLinkedOffset(const aParOffSpec& spec, const TGObject& parallel, const TGObject& linked);

/// Of shapes that lie round each other the outer one is larger.
double SizeOf(const TGObject& object);
/// Copies lie over the base, in their order. From member `first` on those lose their fill that would hide a
/// smaller one.
void UncoverMembers(const TGObject& linked, std::size_t first = 1);

/// Null for other objects, and for one whose records are lost: that is a group like any other.
TGObject* LinkedBase(const TGObject& object);
/// What a person reshapes: the base of a linked object, or the object itself.
TGObject& BaseOf(TGObject& object);
const TGObject& BaseOf(const TGObject& object);

/// Forgets the copies' shapes and keeps their looks, so that they are made anew.
void NullifyRestOfList(const TGObject& object);
/// Makes every copy fit the base again, and selects it. Damaged records leave their copies as they are.
void RebuildParaOffsetObj(TGObject& object);

/// One record for each copy; none for other objects.
std::vector<OffstInfo> OffstInfosOf(const TGObject& object);
void StoreOffstInfos(const std::vector<OffstInfo>& infos, const TGObject& object);
