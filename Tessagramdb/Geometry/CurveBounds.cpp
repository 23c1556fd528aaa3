/*
 * Computes tight bounds by starting from a curve's end points and adding the places where its
 * horizontal or vertical coordinate turns back. Bezier and smooth polygons are walked segment by
 * segment and their rectangles united. Arcs are handled as ellipses whose axes have gone through
 * the rotation and the transform, and round rectangles as four such circles. The functions for
 * turned shapes take a shortcut when the rotation is exactly 0.
 */
#include "Tessagramdb/Geometry/CurveBounds.h"

#include "QuorCommon/ArcFunctions.h"
#include "QuorCommon/TGAngles.h"
#include "QuorCommon/Turns.h"
#include "Tessagramdb/Geometry/CurveSegments.h"
#include "Tessagramdb/Geometry/Rotation.h"

#include <cmath>

namespace {

/// Calls found(t) for the solutions of a t² + b t + c = 0 between 0 and 1.
template <typename Found>
void ForEachTurn(double a, double b, double c, Found found)
{
    const auto offer = [&found](double t) {
        if (t > 0 && t < 1)
            found(t);
    };
    // This formula avoids subtracting nearly equal numbers, and also works for a = 0.
    const double discriminant = b * b - 4 * a * c;
    if (discriminant < 0)
        return;
    // Giving the root the sign of b makes both terms add up. For a = 0, b = -8, c = 4, q is 8: q /
    // a is infinite and gets rejected, and c / q gives 0.5. NaN fails the range test too.
    const double q = -0.5 * (b + std::copysign(std::sqrt(discriminant), b));
    offer(q / a);
    offer(c / q);
}

TGRect CubicBounds(const TGBezier& curve)
{
    TGPoint p0, p1, p2, p3;
    curve.Get(p0, p1, p2, p3);
    TGRect bounds(p0, p3);
    // The derivative is quadratic.
    const TGPoint a = p3 - p0 + (p1 - p2) * 3.0;
    // These are the coefficients of a third of the derivative, which has the same zeros. Heights
    // 0, 4, 4, 0 give a = 0, b = -8, c = 4, so the curve turns at 0.5, where its height is 3; the
    // control points at 4 don't count.
    const TGPoint b = (p0 - p1 * 2.0 + p2) * 2.0;
    const TGPoint c = p1 - p0;
    const auto include = [&](double t) { bounds.Include(curve.TPt(t)); };
    ForEachTurn(a.h, b.h, c.h, include);
    ForEachTurn(a.v, b.v, c.v, include);
    return bounds;
}

TGRect QuadraticBounds(const TGBSpline& curve)
{
    TGPoint p0, p1, p2;
    curve.Get(p0, p1, p2);
    TGRect bounds(p0, p2);
    if (p0 == p2) // CBSplineIterator adds segments that are no part of the curve
        return bounds;
    const TGPoint bend = p0 - p1 * 2.0 + p2;
    const auto include = [&](double t) {
        if (t > 0 && t < 1)
            bounds.Include(TPt(TPt(p0, p1, t), TPt(p1, p2, t), t));
    };
    // The derivative is 0 at this parameter: heights 0, 4, 0 give -4 / -8 = 0.5 and a height of 2.
    // Without a bend in a coordinate the division gives infinity or NaN, which include ignores.
    include((p0.h - p1.h) / bend.h);
    include((p0.v - p1.v) / bend.v);
    return bounds;
}

template <typename Iterator, typename Curve>
TGRect UnionOfSegments(Iterator segments, Curve curve, TGRect (*boundsOf)(const Curve&))
{
    TGRect bounds;
    bool first = true;
    while (segments.Next(curve)) {
        const TGRect segment = boundsOf(curve);
        // The first segment replaces the default rectangle, which must not become part of the
        // union.
        if (first)
            bounds = segment;
        bounds.Include(segment.TopLeft());
        bounds.Include(segment.BottomRight());
        first = false;
    }
    return bounds;
}

} // namespace

TGRect BezierBounds(const TGPolygonRef& polygon)
{
    // Segment 1 uses points 1 to 4, so fewer than five points hold no segment. Point 0 is a handle
    // and is not read.
    if (polygon.size() < 5) { // a lone node
        const TGPoint node = polygon.GetPoint(1);
        return TGRect(node, node);
    }
    return UnionOfSegments(CBezierIterator(polygon), TGBezier(), CubicBounds);
}

TGRect SmoothBounds(const TGPolygonRef& polygon, bool closed)
{
    if (polygon.size() < 3)
        return polygon.Bounds(); // a straight line
    return UnionOfSegments(CBSplineIterator(polygon, closed), TGBSpline(), QuadraticBounds);
}

TGRect TurnedArcBounds(const TGRect& ellipse, double rotation, double start, double sweep, bool withCentre)
{
    if (rotation == 0)
        return CalcArcBBox(ellipse, start, sweep, withCentre);
    return CarriedArcBounds(ellipse, rotation, start, sweep, withCentre, {});
}

TGRect CarriedArcBounds(const TGRect& ellipse, double rotation, double start, double sweep, bool withCentre,
                        const QTransform& carry)
{
    // Arc angles start at the top, but the ellipse's parameter t starts a quarter turn further on,
    // hence t = arcAngle - π/2.
    const auto pointAt = [&](double arcAngle) -> TGPoint {
        return carry.map(QPointF(GetArcPt(ellipse, arcAngle - kPi / 2, rotation)));
    };
    TGRect bounds(pointAt(start), pointAt(start + sweep));
    if (withCentre)
        bounds.Include(carry.map(QPointF(ellipse.MidPt())));

    // The ellipse is middle + u cos t + v sin t. It extends farthest horizontally and vertically where the
    // derivative of that coordinate is 0.
    const double a = ellipse.Width() / 2, b = ellipse.Height() / 2;
    const double sine = std::sin(rotation), cosine = std::cos(rotation);
    // Axes are directions, so the translation of the transform is left out.
    const auto direction = [&carry](double h, double v) {
        return TGPoint(carry.m11() * h + carry.m21() * v, carry.m12() * h + carry.m22() * v);
    };
    const TGPoint u = direction(a * cosine, a * sine), v = direction(-b * sine, b * cosine);
    // A coordinate is extreme at t = atan2(v, u) and half a turn later; adding π/2 turns t into an
    // arc angle. For an unrotated ellipse, the horizontal pair is π/2 and 3π/2, its right and
    // left. Extremes outside the arc are skipped.
    for (const double farthest : {std::atan2(v.h, u.h), std::atan2(v.v, u.v)})
        for (const double arcAngle : {farthest + kPi / 2, farthest + 3 * kPi / 2})
            if (AngOnArc(sweep, start, arcAngle))
                bounds.Include(pointAt(arcAngle));
    return bounds;
}

TGRect TurnedRectBounds(const TGRect& rectangle, double rotation)
{
    TGRect bounds = rectangle;
    if (rotation != 0)
        RotateRect(bounds, rectangle.MidPt(), rotation);
    return bounds;
}

TGRect TurnedRoundRectBounds(const TGRect& rectangle, double cornerSize, double rotation)
{
    return rotation == 0 ? rectangle : CarriedRoundRectBounds(rectangle, cornerSize, rotation, {});
}

TGRect CarriedRoundRectBounds(const TGRect& rectangle, double cornerSize, double rotation,
                              const QTransform& carry)
{
    // The limit keeps the inset rectangle from turning inside out. A 10 by 4 rectangle with corner
    // size 6 gets radius 2, and its centres span 6 by 0.
    const double radius = std::min({cornerSize, rectangle.Width(), rectangle.Height()}) / 2;
    TGRect centres = rectangle, bounds;
    centres.Inset(radius);
    for (int corner = 0; corner < 4; ++corner) {
        TGPoint centre = centres.GetPt(corner);
        centre.Rotate(rotation, rectangle.MidPt());
        // Whole circles will do, because the straight sides between them reach no farther than the
        // circles do. Turning a circle changes nothing, so the rotation is applied to its centre
        // and 0 is passed here.
        const TGRect round = CarriedArcBounds(TGRect(centre, radius, radius), 0, 0, kFullTurn, false, carry);
        if (corner == 0)
            bounds = round;
        bounds.Include(round.TopLeft());
        bounds.Include(round.BottomRight());
    }
    return bounds;
}

TGRect TurnedOvalBounds(const TGRect& ellipse, double rotation)
{
    return rotation == 0 ? ellipse : TurnedArcBounds(ellipse, rotation, 0, 2 * kPi, false);
}
