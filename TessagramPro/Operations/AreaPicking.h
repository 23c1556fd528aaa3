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
    /// Returns the list of the layer that contains the shape, even if the shape is in a group.
    const TGObjectList& LayerList() const { return outermost.List(); }

    TGObjectSpec shape;
    TGObjectSpec outermost; ///< the shape itself, or the group on a layer that contains it
};

/// Returns the shape that the user means by a click with a tool that fills shapes. Usually this is the shape
/// that was hit, also behind lines and text, or any other object if there is no such shape. If the inside of
/// the shape was hit, a closed shape without fill in front of it is returned instead, unless it surrounds the
/// other one: a frame around a whole facade must not catch the clicks on the facade. Invalid if nothing was
/// hit.
PickedArea PickArea(TGPtr<TGDB> db, TGPoint where, AreaTest canFill);
/// Returns the frontmost shape around the point, filled or not. If it contains smaller closed shapes around
/// the point, returns the innermost of them: a frame around the drawing must not catch the clicks on its
/// rooms.
PickedArea PickShapeAround(TGPtr<TGDB> db, TGPoint where, AreaTest canFill);

/// Whether the object is a shape with an area. An arc without fill counts as a line, such as a door's swing
/// or the round side of a room.
bool HoldsArea(const TGObject& object);
/// Whether a shape is closed. False for arcs, and for polygons and curves with open ends.
bool IsClosed(const TGObject& shape);
/// Returns the outline of a shape. It ends where it begins, even if the shape is open.
TGPolygonRef ClosedOutlineOf(const TGObject& shape, double tolerance = kOutlineTolerance);
