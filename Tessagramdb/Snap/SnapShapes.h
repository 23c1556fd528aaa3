#pragma once

#include "QuorCommon/TGAngles.h"
#include "Tessagramdb/Object/TGObject.h"

#include <array>

// Shapes that several kinds of objects share, so that a snap is written once per shape and not for each kind.

/// The ellipse of an oval, an arc or a dimension arc, rotated or not.
struct SnapEllipse
{
    TGRect rect;
    double rotation;

    explicit SnapEllipse(const TGObject& object);
    static bool Fits(const TGObject& object);

    TGPoint Centre() const { return rect.MidPt(); }
    bool IsCircle() const;
    /// Returns the point at an arc angle; 0 is the top.
    TGPoint At(double angle) const { return GetArcPt(rect, angle - std::numbers::pi / 2, rotation); }
    /// Returns the point on the ray from the center through the given point.
    TGPoint Toward(const TGPoint& point) const { return At(FPtToFAngle(rect, Upright(point))); }
    /// Returns where the point is before the ellipse is rotated.
    TGPoint Upright(TGPoint point) const;
    /// The ends of its axes: right, left, top, bottom.
    std::array<TGPoint, 4> Quadrants() const;
};

/// Returns the outlines of a polygon as they are drawn, without the cuts to its holes. Returns none if no
/// side comes near the rectangle, since large polygons would take long.
std::vector<TGPolygonRef> OutlinesNear(const TGPolygonRef& polygon, const TGRect& rect);

/// Returns the line from the start of an arc to its end.
TGLine ArcChord(const TGObject& arc);

/// Returns the corners, clockwise from the top left: those of the rotated rectangle for kinds that have one,
/// otherwise those of the bounds.
std::array<TGPoint, 4> SnapCorners(const TGObject& object);
