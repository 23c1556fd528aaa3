#pragma once

#include "QuorCommon/PolygonClip.h"
#include "TessagramPro/Operations/Picking.h"
#include "Tessagramdb/Object/TGObject.h"

#include <optional>

// Functions on areas, for the tools that cut and combine shapes.

/// Whether the object has an inside: a rectangle, an oval, a polygon or a curve, open ones too, or a spline.
bool IsCombinable(const TGObject& object);
/// Returns the picked object. For the path inside a spline, returns the spline.
TGObjectSpec PickedShape(const PickInfoRec& pick);
/// Returns the picked shape if these tools can work on it: not if it is a member of a group, or locked.
std::optional<TGObjectSpec> GoodCombinePick(const PickInfoRec& pick);

/// The outline of an object that IsCombinable.
TGPolygonRef OutlineOf(const TGObject& shape);
inline T_clip_polygon AreaOf(const TGObject& shape)
{
    return T_clip_polygon(OutlineOf(shape));
}
/// Returns where the borders of two areas intersect. Empty if one area is inside the other.
std::vector<TGPoint> BorderCrossings(const T_clip_polygon& a, const T_clip_polygon& b);
/// Returns both areas as one, if they overlap or share a part of their borders.
std::optional<T_clip_polygon> United(const T_clip_polygon& a, const T_clip_polygon& b);

/// Returns a polygon without points that has the attributes of the shape.
TGObject LookOf(const TGObject& shape);
/// Returns a polygon with that look for each part, then one for each hole, which hides the fill of the part
/// around it. If there is only a hatch, the parts have their holes themselves.
std::vector<TGObject> PolygonsOf(const T_clip_polygon& area, const TGObject& look);
