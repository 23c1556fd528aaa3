/*
 * Decides whether a point touches a polygon, ellipse, rotated rectangle or curve. TestPoly checks
 * the outline edge by edge, and the smooth curves are flattened into chords and passed to it.
 * Beziers test themselves, under a curve accuracy that is shared by the whole class and must be
 * restored afterwards. The inside of a shape is examined only after its outline was missed.
 */
#include "Tessagramdb/Geometry/HitTests.h"

#include "QuorCommon/TGPoly.h"
#include "Tessagramdb/Geometry/CurveSegments.h"

#include <algorithm>
#include <cmath>

namespace {

/// Returns how far a curve may lie from its chords, so that hit testing matches what is visible at any zoom.
double ChordError(double tolerance, double usual)
{
    return std::min(usual, tolerance / 4);
}

/// Approximates the nearest point with circles that fit the ellipse at the previous result. The error after
/// three steps is below a thousandth of the ellipse's size.
TGPoint NearestOnEllipse(const TGRect& ellipse, const TGPoint& point)
{
    const TGPoint centre = ellipse.MidPt();
    const double a = std::abs(ellipse.Width()) / 2, b = std::abs(ellipse.Height()) / 2;
    // A flat ellipse is a line or a point, and the steps below would divide by zero.
    if (a == 0 || b == 0)
        return TGPoint(std::clamp(point.h, centre.h - a, centre.h + a),
                       std::clamp(point.v, centre.v - b, centre.v + b));

    // In the first quadrant, by symmetry.
    const TGPoint p(std::abs(point.h - centre.h), std::abs(point.v - centre.v));
    // t holds the cosine and sine of the ellipse's parameter, starting at 45 degrees.
    TGPoint t(std::sqrt(0.5), std::sqrt(0.5));
    for (int step = 0; step < 3; ++step) {
        // The centre of the circle that fits the curve at t. If a equals b it is the ellipse's own
        // centre, and the first step is already exact.
        const TGPoint bend((a * a - b * b) * std::pow(t.h, 3) / a, (b * b - a * a) * std::pow(t.v, 3) / b);
        const double radius = LineLength(TGPoint(a * t.h, b * t.v), bend);
        const double distance = LineLength(p, bend);
        // From the circle's centre all its points are equally near, so t stays as it is.
        if (distance == 0)
            break;
        const TGPoint next = bend + (p - bend) * (radius / distance);
        t = TGPoint(std::clamp(next.h / a, 0.0, 1.0), std::clamp(next.v / b, 0.0, 1.0)).Normalized();
    }
    // Brings the result back to the quadrant of the original point.
    return centre +
           TGPoint(std::copysign(a * t.h, point.h - centre.h), std::copysign(b * t.v, point.v - centre.v));
}

} // namespace

bool PtInRtRect(TGPoint point, TGRect rectangle, double angle)
{
    // Turning the point back by the angle allows a test against the upright rectangle.
    point.Rotate(-angle, rectangle.MidPt());
    return rectangle.Contains(point);
}

bool TestPoly(const TGPolygonRef& polygon, bool inside, const TGPoint& point, double tolerance)
{
    const std::vector<TGPoint>& points = polygon.Points();
    for (std::size_t i = 1; i < points.size(); ++i)
        if (TGLine(points[i - 1], points[i]).HitTest(point, tolerance))
            return true;
    return inside && polygon.Contains(point);
}

bool TestEllipse(const TGRect& ellipse, bool inside, const TGPoint& point, double tolerance)
{
    if (LineLength(NearestOnEllipse(ellipse, point), point) < tolerance)
        return true;
    // Dividing by the half axes turns the ellipse into a unit circle. With half axes 10 and 5, the
    // offset (6, 4) becomes (0.6, 0.8), which lies exactly on it.
    const TGPoint offset = (point - ellipse.MidPt()) / (ellipse.Size() / 2);
    return inside && offset.LengthSquared() <= 1;
}

bool CurvePicked(TGPolygonRef polygon, TGPoint point, double tolerance, long& segment)
{
    // The setter returns the former accuracy. The loop leaves with break rather than return so
    // that this value is set again.
    const double error = TGBezier::SetCurveError(ChordError(tolerance, TGBezier::mMaxError));
    segment = 1;
    CBezierIterator segments(polygon);
    bool hit = false;
    for (TGBezier curve; segments.Next(curve); ++segment)
        if ((hit = curve.HitTest(point, tolerance)))
            break;
    TGBezier::SetCurveError(error);
    return hit;
}

bool SmoothPicked(TGPolygonRef polygon, TGPoint point, double tolerance, long& segment)
{
    segment = 0;
    if (polygon.size() == 2) // no corner to round: a straight line
        return TestPoly(polygon, false, point, tolerance);
    CBSplineIterator segments(polygon, polygon.Closed());
    for (TGBSpline curve; segments.Next(curve); ++segment) {
        // Skips curves out of reach before the costlier flattening. The loop still counts them, so
        // the segment number stays right.
        TGRect reach = curve.Extents();
        reach.Outset(tolerance);
        if (!reach.Contains(point))
            continue;
        TGPoly pieces;
        curve.AddSegmentToPoly(pieces, ChordError(tolerance, TGBSpline::mMaxError));
        if (TestPoly(pieces, false, point, tolerance))
            return true;
    }
    return false;
}
