/*
 * Turns a pointer position into the side and distance of an offset, and into the foot, the point
 * on the object that the distance is measured from. GetTheOffset chooses the measurement by object
 * type, while GetPolyOffset and GetBSplineOffset measure from a single leg. Rotated shapes are
 * measured as if they were upright. FixDistance comes last, so a fixed distance replaces the
 * measured one, but the side still follows the pointer.
 */
#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Geometry/NormalsAndTangents.h"
#include "TessagramPro/Geometry/ObjectAngles.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Geometry/ObjectMeasures.h"
#include "TessagramPro/Operations/BezierShapes.h"
#include "TessagramPro/Tools/Offsets/ParOffSpec.h"
#include "Tessagramdb/Object/TGObject.h"

using T = TGObjectType;

namespace {

// Turns the pointer instead of the object, so that the callers can compare it with an upright
// rectangle. MeasureRect turns the foot by the opposite angle about the same center.
TGPoint TurnedBack(const TGObject& object, TGPoint point)
{
    RotatePtAbout(point, GetRotAngle(object), VisibleFrame(object).MidPt());
    return point;
}

/// Returns half the width of the ellipse through the point whose half axes both differ from those of
/// `ellipse` by the same length. Close to the center there is none, and the flattest ellipse is used.
double HalfWidthThrough(TGPoint point, const TGRect& ellipse)
{
    // Half the width minus half the height. An offset adds the same length to both, so this
    // difference stays constant and one unknown, the half width, is left to find.
    const double surplus = (ellipse.Width() - ellipse.Height()) / 2;
    const TGPoint fromCentre = point - ellipse.MidPt();
    const auto isOutside = [&](double halfWidth) {
        return std::hypot(fromCentre.h / halfWidth, fromCentre.v / (halfWidth - surplus)) > 1;
    };
    // At `low`, the smaller half axis is zero. At `high`, both are at least as long as the
    // distance from the center, so the point can't be outside. Between them, the interval is
    // halved until no double lies in the middle. As `middle` is greater than `low`, neither
    // divisor becomes zero.
    double low = std::max(surplus, 0.0), high = low + fromCentre.Length();
    for (double middle = std::midpoint(low, high); low < middle && middle < high;
         middle = std::midpoint(low, high))
        (isOutside(middle) ? low : high) = middle;
    return high;
}

/// Returns the center of a rounded corner if the point is within the range of that corner.
std::optional<TGPoint> CornerCentre(TGPoint point, TGRect rect, double radius)
{
    // The corners of the inset rectangle are the centers of the rounded corners. For a rectangle
    // of 100 by 60 at the origin with radius 10, the point (95, 5) belongs to the center (90, 10).
    rect.Inset(radius);
    const bool isLeft = point.h < rect.left, isAbove = point.v < rect.top;
    if ((!isLeft && point.h <= rect.right) || (!isAbove && point.v <= rect.bottom))
        return {};
    return TGPoint(isLeft ? rect.left : rect.right, isAbove ? rect.top : rect.bottom);
}

} // namespace

void aParOffSpec::MeasureLine(TGPoint a, TGPoint b, TGPoint pointer, TGPoint& foot)
{
    // The side depends on the direction from a to b, so exchanging the ends exchanges the sides.
    side = GetDirection(a, b, pointer) ? kCounterclockwise : kClockwise;
    foot = FernPerpendicularPt(pointer, a, b);
    distance = LineLength(foot, pointer);
}

void aParOffSpec::MeasureRect(const TGObject& framed, TGPoint pointer, TGPoint& foot)
{
    const TGRect rect = VisibleFrame(framed);
    const TGPoint turned = TurnedBack(framed, pointer);
    side = rect.Contains(turned) ? kInside : kOutside;
    distance = (side == kInside ? DistInsideRect : DistOutsideRect)(turned, rect, foot);
    RotatePtAbout(foot, -GetRotAngle(framed), rect.MidPt());
}

void aParOffSpec::MeasureRoundRect(const TGObject& roundRect, TGPoint reference, TGPoint pointer,
                                   TGPoint& foot)
{
    const double radius = roundRect.OvalRad() / 2;
    const TGPoint turned = TurnedBack(roundRect, pointer);
    // Measures as if the corners were square. That result stands along the straight edges and is
    // replaced below near a corner.
    MeasureRect(roundRect, pointer, foot);
    if (const auto centre = CornerCentre(turned, roundRect.UnRtRect(), radius)) {
        // Negative within the rounding: 7.07 from a center with radius 10 gives 2.93 inside.
        const double beyond = LineLength(*centre, turned) - radius;
        side = beyond >= 0 ? kOutside : kInside;
        distance = std::abs(beyond);
    }
    TGObject outline;
    RRectToBezier(roundRect, outline);
    // The foot from MeasureRect ignores the rounding, so it is found again on the real outline.
    MakePerpToBez(outline, reference, foot, pointer);
}

void aParOffSpec::FixDistance(bool shift, short mode, double fixedDistance)
{
    // Mode 0 uses the fixed distance and mode 1 follows the pointer. Shift exchanges the two.
    if (mode == (shift ? 1 : 0))
        distance = fixedDistance;
}

void aParOffSpec::GetLineOffset(const TGObject& line, TGPoint pointer, TGPoint& foot)
{
    MeasureLine(line.Line().p1, line.Line().p2, pointer, foot);
}

void aParOffSpec::GetOvalOffset(const TGObject& oval, TGPoint pointer, TGPoint& foot)
{
    const TGRect ellipse = oval.UnRtRect();
    // For an ellipse of 100 by 60 and a pointer 60 to the right of its center, the half width is
    // 60 instead of 50, so the offset is 10 outside.
    const double outward = HalfWidthThrough(TurnedBack(oval, pointer), ellipse) - ellipse.Width() / 2;
    side = outward >= 0 ? kOutside : kInside;
    distance = std::abs(outward);
    FindNormalToEllipse(oval, false, foot, pointer);
}

void aParOffSpec::GetTheOffset(const TGObject& object, TGPoint reference, TGPoint pointer, bool shift,
                               short mode, double fixedDistance, TGPoint& foot)
{
    // For a type that no branch handles, side and foot keep their values.
    if (object.WhatObjInSet(T::line, T::guideLine))
        GetLineOffset(object, pointer, foot);
    else if (object.WhatObjInSet(T::rect, T::rtRect, T::bits, T::pdf, T::kAdvText))
        MeasureRect(object, pointer, foot);
    else if (object.ObjectType() == T::rrect)
        MeasureRoundRect(object, reference, pointer, foot);
    else if (IsElliptic(object))
        GetOvalOffset(object, pointer, foot);
    FixDistance(shift, mode, fixedDistance);
}

void aParOffSpec::GetPolyOffset(const TGObject& polygon, long leg, TGPoint pointer, TGPoint& foot, bool shift,
                                short mode, double fixedDistance)
{
    // A leg has the index of its first point, so point leg + 1 must exist.
    const TGPolygonRef points = polygon.PolygonRef();
    GetBSplineOffset(points.GetPoint(int(leg)), points.GetPoint(int(leg) + 1), pointer, foot, shift, mode,
                     fixedDistance);
}

void aParOffSpec::GetBSplineOffset(TGPoint start, TGPoint end, TGPoint pointer, TGPoint& foot, bool shift,
                                   short mode, double fixedDistance)
{
    MeasureLine(start, end, pointer, foot);
    FixDistance(shift, mode, fixedDistance);
}
