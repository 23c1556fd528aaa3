/*
 * Reduces objects to a few shapes for the searches: ellipses, polygon outlines, chords and
 * corners. Points are calculated on the unrotated rectangle and then rotated about its middle.
 */
#include "Tessagramdb/Snap/SnapShapes.h"

#include "QuorCommon/ArcFunctions.h"
#include "Tessagramdb/Geometry/Cuts.h"
#include "Tessagramdb/Object/ObjectFunctions.h"

#include <algorithm>

using T = TGObjectType;

namespace {

/// Rotations by 0° and 180° leave the points of a rectangle exactly as they are.
std::array<TGPoint, 4> Turned(std::array<TGPoint, 4> points, const TGRect& rect, double angle)
{
    if (angle != 0 && angle != std::numbers::pi)
        for (TGPoint& point : points)
            point.Rotate(angle, rect.MidPt());
    return points;
}

} // namespace

// Only these two kinds use their rotation angle; for the others the ellipse counts as upright.
SnapEllipse::SnapEllipse(const TGObject& object)
    : rect(object.UnRtRect()), rotation(object.WhatObjInSet(T::rtArc, T::rOval) ? object.RotationAngle() : 0)
{
}

bool SnapEllipse::Fits(const TGObject& object)
{
    return object.WhatObjInSet(T::oval, T::rOval, T::arc, T::rtArc, T::dimArc);
}

bool SnapEllipse::IsCircle() const
{
    return IsTrueCircle(rect);
}

TGPoint SnapEllipse::Upright(TGPoint point) const
{
    if (rotation != 0)
        CalcUnRotArcPt(point, rect, rotation);
    return point;
}

std::array<TGPoint, 4> SnapEllipse::Quadrants() const
{
    return Turned({rect.MidRight(), rect.MidLeft(), rect.TopMid(), rect.BottomMid()}, rect, rotation);
}

std::vector<TGPolygonRef> OutlinesNear(const TGPolygonRef& polygon, const TGRect& rect)
{
    // Compares the box around a side, not the side itself. A side from (0, 0) to (10, 10)
    // therefore counts as near a small rectangle around (9, 1), although it passes at a distance.
    // This can let a polygon through needlessly, but does not miss a side that crosses the
    // rectangle.
    const auto isNear = [&rect](const TGPoint& from, const TGPoint& to) {
        return NaiveSectTRect(TGRect(from, to), rect);
    };
    const std::vector<TGPoint>& points = polygon.Points();
    const bool anyIsNear = std::ranges::adjacent_find(points, isNear) != points.end();
    return anyIsNear ? OutlinesWithoutCuts(polygon) : std::vector<TGPolygonRef>();
}

TGLine ArcChord(const TGObject& arc)
{
    // ArcAngle is measured from the start: a start of 1 and an arc of 0.5 give the points at 1 and
    // 1.5.
    const SnapEllipse ellipse(arc);
    return {ellipse.At(arc.StartAngle()), ellipse.At(arc.StartAngle() + arc.ArcAngle())};
}

std::array<TGPoint, 4> SnapCorners(const TGObject& object)
{
    // A picture counts as rotated, too, but its corners are those of its crop rectangle.
    const bool turns = object.WhatObjInSet(T::rtRect, T::rrect, T::kAdvText) || IsPicture(object);
    const TGRect rect = IsPicture(object) ? object.CropRect() : turns ? object.UnRtRect() : object.Bounds();
    return Turned({rect.GetPt(0), rect.GetPt(1), rect.GetPt(2), rect.GetPt(3)}, rect,
                  turns ? object.RotationAngle() : 0);
}
