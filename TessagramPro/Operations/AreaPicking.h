#pragma once

#include "QuorCommon/TGPolygonRef.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"
#include "Tessagramdb/Object/ObjectToPoly.h"

class TGDB;

/// Which objects a tool can fill.
using AreaTest = bool (*)(const TGObject&);

struct PickedArea
{
    explicit operator bool() const { return shape.Valid(); }
    /// That of the layer on which the shape lies, also as the member of a group.
    const TGObjectList& LayerList() const { return outermost.List(); }

    TGObjectSpec shape;
    TGObjectSpec outermost; ///< the shape itself, or the group on a layer that holds it
};

/// What a tool that fills shapes takes from a click: the shape that the click hits, also through lines and
/// texts, or else what lies there. But where that is the inside of a shape, and a closed one without fill
/// lies in front of it, that one. Invalid on empty paper. The shape in front may not surround the other: a
/// frame round a whole facade does not take the facade's clicks.
PickedArea PickArea(TGPtr<TGDB> db, TGPoint where, AreaTest canFill);
/// The frontmost shape round the point, whether it has a fill or not, or the innermost of those that lie in
/// it: a frame round the sheet does not take the clicks of its rooms.
PickedArea PickShapeAround(TGPtr<TGDB> db, TGPoint where, AreaTest canFill);

/// A shape; but an arc without fill is a line, such as a door's swing or the round side of a room.
bool HoldsArea(const TGObject& object);
/// Of a shape: not a line on its way, or an arc.
bool IsClosed(const TGObject& shape);
/// Of a shape. It ends where it begins, also when the shape is open.
TGPolygonRef ClosedOutlineOf(const TGObject& shape, double tolerance = kOutlineTolerance);
