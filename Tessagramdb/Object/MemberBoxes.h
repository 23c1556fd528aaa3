#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Object/TGObject.h"

#include <QTransform>

#include <vector>

/// &TGObject::Bounds or &TGObject::Extents.
using TGObjectBox = TGRect (TGObject::*)(TGPtr<TGDB>) const;

/// The union of the boxes of all members that are neither empty nor deleted.
TGRect UnionOfMembers(TGPtr<TGDB> db, const TGObjectList& members, TGObjectBox box);

// A symbol's parts are painted through its transform (Carriage), so their boxes must be calculated with it
// too. Transformed copies of the parts would have other boxes: a rotated and stretched rectangle would stay a
// rectangle, and a text would get a new layout.

struct Carriage
{
    QTransform place;
    double penScale = 1;
};

using CarriedBox = TGRect (*)(TGPtr<TGDB>, const TGObject& part, const Carriage& carriage);

/// The bounds of a part and its members, after the transform.
TGRect CarriedBounds(TGPtr<TGDB> db, const TGObject& part, const Carriage& carriage);
/// Sets `all` to the box of the objects inside a part: the members of a group, or what a nested symbol shows.
/// Returns false for other parts.
bool UnionOfInnerParts(TGPtr<TGDB> db, const TGObject& part, const Carriage& carriage, CarriedBox box,
                       TGRect& all);
/// The box of everything that a symbol instance shows, in drawing coordinates.
TGRect UnionOfSymbolParts(TGPtr<TGDB> db, const TGObject& instance, CarriedBox box);

/// The points that determine the bounds of a dimension line.
std::vector<TGPoint> DimLineCorners(const TGObject& dimension);
