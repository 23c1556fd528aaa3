#pragma once

#include "QuorCommon/PolygonClip.h"
#include "TessagramPro/Operations/Picking.h"
#include "Tessagramdb/Object/TGObject.h"

#include <optional>

// What the tools that cut and unite shapes ask about their areas.

/// Whether the object has an inside: a rectangle, an oval, a polygon or a curve, open ones too, or a spline.
bool IsCombinable(const TGObject& object);
/// The picked object. A spline counts as a whole, and not its path.
TGObjectSpec PickedShape(const PickInfoRec& pick);
/// The same, if one of these tools can take it: not for parts of groups, nor for what is locked.
std::optional<TGObjectSpec> GoodCombinePick(const PickInfoRec& pick);

/// Of such an object.
TGPolygonRef OutlineOf(const TGObject& shape);
inline T_clip_polygon AreaOf(const TGObject& shape)
{
    return T_clip_polygon(OutlineOf(shape));
}
/// Where the borders of two areas meet; nowhere when one lies inside the other.
std::vector<TGPoint> BorderCrossings(const T_clip_polygon& a, const T_clip_polygon& b);
/// Both in one, if they overlap or share a part of their borders.
std::optional<T_clip_polygon> United(const T_clip_polygon& a, const T_clip_polygon& b);

/// An empty polygon that looks like the shape.
TGObject LookOf(const TGObject& shape);
/// A polygon of that look for each part, then one for each hole, which hides what fills the part around it.
std::vector<TGObject> PolygonsOf(const T_clip_polygon& area, const TGObject& look);
