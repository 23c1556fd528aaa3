#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Object/TGObject.h"

#include <QTransform>

#include <vector>

/// &TGObject::Bounds or &TGObject::Extents.
using TGObjectBox = TGRect (TGObject::*)(TGPtr<TGDB>) const;

/// Around all objects of a list that are neither empty nor deleted.
TGRect UnionOfMembers(TGPtr<TGDB> db, const TGObjectList& members, TGObjectBox box);

// A symbol's parts are painted through its transform. So it is that which tells where they are: a copy of a
// part that is stretched and turned would have to stay a rectangle, and a text would be laid out anew.

struct Carriage
{
    QTransform place;
    double penScale = 1;
};

using CarriedBox = TGRect (*)(TGPtr<TGDB>, const TGObject& part, const Carriage& carriage);

/// Around the outline of a part, members and all, where it is carried.
TGRect CarriedBounds(TGPtr<TGDB> db, const TGObject& part, const Carriage& carriage);
/// Around the parts that the part holds itself: members of a group, or those of a symbol in the symbol. False
/// when it holds none.
bool UnionOfInnerParts(TGPtr<TGDB> db, const TGObject& part, const Carriage& carriage, CarriedBox box,
                       TGRect& all);
/// Around the objects of a symbol's definition, where the instance shows them.
TGRect UnionOfSymbolParts(TGPtr<TGDB> db, const TGObject& instance, CarriedBox box);

/// What the bounds of a dimension line go round.
std::vector<TGPoint> DimLineCorners(const TGObject& dimension);
