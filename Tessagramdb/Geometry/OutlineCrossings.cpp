/*
 * Finds the points where an endless line crosses the outline of an object. Ovals and arcs, which
 * count as whole ellipses, are solved with a quadratic equation. Other kinds are walked path by
 * path: ForAll feeds the pieces to PathCrossings, which gathers the points in drawing order, not
 * in order along the line. A point can be listed twice, for instance where two sides meet on the
 * line.
 */
#include "Tessagramdb/Geometry/OutlineCrossings.h"

#include "QuorCommon/TGBezier.h"
#include "Tessagramdb/Geometry/Pieces.h"

#include <algorithm>
#include <cmath>

using T = TGObjectType;

namespace {

/// In a frame in which the ellipse is the circle of radius 1 about the origin.
std::vector<TGPoint> EllipseCrossings(TGLine line, const TGRect& ellipse, double rotation)
{
    const TGPoint centre = ellipse.MidPt(), radii(ellipse.Width() / 2, ellipse.Height() / 2);
    if (radii.h <= 0 || radii.v <= 0)
        return {};
    line.Rotate(-rotation, centre);
    const TGLine inFrame = (line - centre) / radii;
    const TGPoint way = inFrame.Delta();
    // Coefficients of a*t*t + 2*b*t + c = 0 for the position t along the line. For radius 5 about
    // (0, 0) and a line from (-10, 3) to (10, 3), they are 16, -8 and 3.36; t is 0.3 and 0.7,
    // which gives x = -4 and x = 4.
    const double a = way.Dot(way), b = way.Dot(inFrame.p1), c = inFrame.p1.Dot(inFrame.p1) - 1;
    const double discriminant = b * b - a * c;
    if (a == 0 || discriminant < 0)
        return {};
    std::vector<TGPoint> crossings;
    for (const double root : {-std::sqrt(discriminant), std::sqrt(discriminant)}) {
        // Shifting and scaling keep proportions along a line, so t also holds for the unscaled
        // line; only the rotation has to be undone. A tangent yields its point twice.
        TGPoint crossing = line.p1 + line.Delta() * ((root - b) / a);
        crossing.Rotate(rotation, centre);
        crossings.push_back(crossing);
    }
    return crossings;
}

/// A curve is halved until its pieces are as good as straight.
class PathCrossings : public TGPathActions
{
public:
    explicit PathCrossings(const TGLine& line) : mLine(line) {}

    std::vector<TGPoint> crossings;

private:
    void LineTo(const TGPoint& point) override { Cross(GetCurrentPt(), point); }
    void ClosePath() override { Cross(GetCurrentPt(), GetStartPt()); }
    void CurveTo(const TGPoint& control1, const TGPoint& control2, const TGPoint& end) override
    {
        constexpr int kMostHalvings = 20;
        Cross({GetCurrentPt(), control1, control2, end}, kMostHalvings);
    }

    /// How far the point lies from the line, with the sign of its side.
    double Side(const TGPoint& point) const
    {
        const TGPoint way = mLine.Delta(), there = point - mLine.p1;
        return (way.h * there.v - way.v * there.h) / mLine.Length();
    }

    void Cross(const TGPoint& start, const TGPoint& end)
    {
        const double from = Side(start), to = Side(end);
        // Unequal sides rule out a piece along the line and a division by zero. Distances of 2 and
        // -6 put the crossing at 2 / 8, a quarter of the way.
        if (from != to && from * to <= 0)
            crossings.push_back(start + (end - start) * (from / (from - to)));
    }

    void Cross(const TGBezier& curve, int halvings)
    {
        constexpr double kAlongTheLine = 1e-6;
        TGPoint start, control1, control2, end;
        curve.Get(start, control1, control2, end);
        const auto [least, most] = std::minmax({Side(start), Side(control1), Side(control2), Side(end)});
        // A Bézier curve stays within the hull of its four points, so it cannot meet the line if
        // they all lie on one side.
        if (least > 0 || most < 0)
            return;
        if (halvings == 0 || most - least < kAlongTheLine)
            return Cross(start, end);
        TGBezier first, second;
        curve.Divide(first, second);
        Cross(first, halvings - 1);
        Cross(second, halvings - 1);
    }

    TGLine mLine;
};

} // namespace

std::vector<TGPoint> OutlineCrossings(const TGLine& line, const TGObject& object)
{
    if (object.WhatObjInSet(T::oval, T::arc))
        return EllipseCrossings(line, object.UnRtRect(), 0);
    if (object.WhatObjInSet(T::rOval, T::rtArc))
        return EllipseCrossings(line, object.UnRtRect(), object.RotationAngle());
    // Side() divides by the length of the line, so it must not be zero. EllipseCrossings makes its
    // own check.
    if (line.p1 == line.p2)
        return {};
    PathCrossings found(line);
    for (const TGPath& outline : OutlinesOf(object))
        outline.ForAll(found);
    return found.crossings;
}
