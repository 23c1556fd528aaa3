/*
 * Builds polygons for rectangles, round rectangles, ovals and arcs. CalculateStepAngle turns the
 * tolerance into an angle, from which the builders derive a whole number of equal steps. They then
 * place the corners with GetArcPt, whose angles start at the right and pass the bottom, the left
 * and the top. Points where a curve meets a straight side or closes are set exactly rather than
 * computed from an angle.
 */
#include "Tessagramdb/Geometry/ObjectPolygons.h"

#include "QuorCommon/TGAngles.h"
#include "QuorCommon/Turns.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr double kSmallestStep = kPi / 360;
constexpr double kLargestStep = kPi / 6;

} // namespace

double CalculateStepAngle(double radius, double tolerance)
{
    // A chord over the angle 2 * acos(1 - q) departs from the arc by exactly the tolerance. Half
    // that angle is used, which leaves callers room to round their number of steps down. Radius
    // 100 and tolerance 1 give about 8.1 degrees and a deviation of only 0.25.
    const double q = std::abs(tolerance / radius);
    // Zero divided by zero gives NaN, which std::clamp would pass on to the callers' conversions
    // to int.
    if (std::isnan(q))
        return kLargestStep;
    return std::clamp(std::acos(1 - std::min(q, 1.0)), kSmallestStep, kLargestStep);
}

double CalculateStepAngle(const TGRect& ellipse, double tolerance)
{
    return CalculateStepAngle(std::max(ellipse.Width(), ellipse.Height()) / 2, tolerance);
}

TGPolygonRef BuildRectPoly(const TGRect& rectangle, double rotation, double)
{
    return TGPolygonRef(rectangle, rotation);
}

TGPolygonRef BuildRRectPoly(const TGRect& rectangle, double cornerSize, double rotation, double tolerance)
{
    if (cornerSize == 0)
        return BuildRectPoly(rectangle, rotation, tolerance);

    // The corner size is a diameter and cannot exceed the shorter side. Size 20 on a 100 by 12
    // rectangle gives a radius of 6, so the short sides become half circles and neighbouring
    // corners share a point, which is then listed twice.
    const double r = std::min({cornerSize, rectangle.Width(), rectangle.Height()}) / 2;
    const int steps = std::max(int(kPi / 2 / CalculateStepAngle(r, tolerance)), 2);
    TGPolygonRef polygon;
    const auto addCorner = [&](const TGPoint& from, const TGPoint& centre, double angle, const TGPoint& to) {
        polygon.Append(from);
        for (int i = 1; i < steps; ++i)
            polygon.Append(GetArcPt(TGRect(centre, r, r), angle + i * (kPi / 2 / steps), 0));
        polygon.Append(to);
    };
    const double top = rectangle.top, left = rectangle.left, bottom = rectangle.bottom,
                 right = rectangle.right;
    polygon.Append({left + r, top});
    addCorner({right - r, top}, {right - r, top + r}, 3 * kPi / 2, {right, top + r});
    addCorner({right, bottom - r}, {right - r, bottom - r}, 0, {right - r, bottom});
    addCorner({left + r, bottom}, {left + r, bottom - r}, kPi / 2, {left, bottom - r});
    addCorner({left, top + r}, {left + r, top + r}, kPi, {left + r, top});
    if (rotation != 0)
        polygon.Rotate(rotation, rectangle.MidPt());
    return polygon;
}

TGPolygonRef BuildOvalPoly(const TGRect& ellipse, double rotation, double tolerance)
{
    // Has a corner at each end of both axes, so that the polygon is as wide and as high as the ellipse.
    const int segments = 4 * int(std::ceil(kPi / 2 / CalculateStepAngle(ellipse, tolerance)));
    TGPolygonRef polygon;
    for (int i = 0; i < segments; ++i)
        polygon.Append(GetArcPt(ellipse, i * (kFullTurn / segments), rotation));
    // Repeats the stored first point, because a point computed at a full turn could differ by
    // rounding and leave a gap.
    polygon.Append(polygon.GetPoint(0));
    return polygon;
}

TGPolygonRef BuildArcPoly(const TGRect& ellipse, double start, double sweep, double rotation, bool wedge,
                          double tolerance)
{
    sweep = std::isnan(sweep) ? 0 : std::clamp(sweep, -kFullTurn, kFullTurn);
    // The arc is traced with growing angles, so a negative sweep begins at its far end. Start 0
    // and sweep -90 degrees give 0 + 270 - 90 = 180: the points run from the left to the top and
    // are reversed at the end.
    double first = start + 3 * kPi / 2 + std::min(sweep, 0.0);
    MakeAnglePositive(first);
    const double width = std::abs(sweep);
    const int segments = std::max(int(width / CalculateStepAngle(ellipse, tolerance)), 1);

    TGPolygonRef polygon;
    if (wedge)
        polygon.Append(ellipse.MidPt());
    // The last point uses the full width, so that rounding in the division cannot shift the end of
    // the arc.
    for (int i = 0; i <= segments; ++i)
        polygon.Append(GetArcPt(ellipse, first + (i == segments ? width : i * (width / segments)), rotation));
    if (wedge)
        polygon.Append(ellipse.MidPt());
    if (sweep < 0)
        ReversePoly(polygon);
    return polygon;
}

double PolyLength(const TGPolygonRef& polygon)
{
    double length = 0;
    for (int i = 1; i < polygon.size(); ++i)
        length += LineLength(polygon.GetPoint(i - 1), polygon.GetPoint(i));
    return length;
}

void ReversePoly(TGPolygonRef polygon)
{
    // The parameter shares its points with the caller's polygon; BuildArcPoly relies on this, as
    // it ignores no result and passes its polygon by value.
    std::reverse(polygon.Vertices().begin(), polygon.Vertices().end());
    polygon.InvalBounds();
}
