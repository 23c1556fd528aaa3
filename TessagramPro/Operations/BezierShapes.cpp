/*
 * Converts lines, polygons, smooth curves, arcs, ovals and rectangles to Bézier paths. A path is
 * begun with StartedAt, grows by segments that continue from its last point, and is completed by
 * FinishBez. That order matters, since FinishBez appends a control point, after which the last
 * point is no longer a node. Most converters work in the unrotated rectangle of the source and
 * leave rotation and attributes to Deliver. CurveToBezier chooses the converter by object type.
 */
#include "TessagramPro/Operations/BezierShapes.h"

#include "QuorCommon/ArcFunctions.h"
#include "QuorCommon/TGBSpline.h"
#include "QuorCommon/Turns.h"
#include "TessagramPro/Geometry/BezierPoints.h"
#include "TessagramPro/Geometry/ObjectAngles.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "Tessagramdb/Geometry/CurveSegments.h"
#include "Tessagramdb/Geometry/ObjectPolygons.h"
#include "Tessagramdb/Geometry/ToBezier.h"
#include "Tessagramdb/Object/TGObject.h"

using T = TGObjectType;

namespace {

/// For a parabola that cuts off a corner: how far the control points lie toward the corner.
constexpr double kParabola = 2.0 / 3;
/// A quarter turn may be slightly larger after its conversion to radians and back.
constexpr double kAngleRounding = 1e-9;

// The first control point coincides with the node, since no direction is known yet.
TGObject StartedAt(const TGPoint& node)
{
    TGObject path;
    StartBez(path, node, node);
    return path;
}

// Turns a quadratic curve into a cubic one if share is 2/3. From (0, 0) around (3, 0) to (3, 3),
// the control points are (2, 0) and (3, 1).
void CurveRound(const TGObject& path, const TGPoint& corner, const TGPoint& end, double share)
{
    BezSegment(path, TPt(path.PolygonRef().back(), corner, share), TPt(end, corner, share), end);
}

/// Appends a quarter of an ellipse that cuts off the corner.
void QuarterRound(const TGObject& path, const TGPoint& corner, const TGPoint& end, int segments)
{
    // The center is the fourth corner of the parallelogram: start (1, 0), corner (1, 1) and end
    // (0, 1) give (0, 0).
    const TGPoint start = path.PolygonRef().back(), centre = start + end - corner;
    const TGPoint toStart = start - centre, toEnd = end - centre;
    // The usual handle length for a circular arc, relative to the radius. A single segment for the
    // quarter gives 4/3 * tan(22.5 degrees), about 0.552.
    const double step = kQuarterTurn / segments, reach = 4.0 / 3 * std::tan(step / 4);
    // A quarter turn further, the same function returns the direction of the tangent, which is why
    // it also supplies the handles.
    const auto from = [&](double angle) { return toStart * std::cos(angle) + toEnd * std::sin(angle); };
    for (int segment = 1; segment <= segments; ++segment) {
        const double last = (segment - 1) * step, next = segment * step;
        // The last node is the given end itself, so that rounding leaves no gap to the next
        // segment.
        const TGPoint node = segment == segments ? end : centre + from(next);
        BezSegment(path, centre + from(last) + from(last + kQuarterTurn) * reach,
                   node - from(next + kQuarterTurn) * reach, node);
    }
}

/// Applies the rotation and the attributes of the source to a path that was made in the source's unrotated
/// rectangle.
void Deliver(TGObject path, const TGObject& source, TGObject& result)
{
    if (source.RotationAngle() != 0)
        path.PolygonRef().Rotate(source.RotationAngle(), source.UnRtRect().MidPt());
    SetAttrLike(source, path);
    // Assigned last, after the source has been read, so result may be the source itself.
    result = path;
}

double SweepOf(const TGObject& arc)
{
    // The sign changes because the path is calculated with angles that run the other way. An
    // undefined angle becomes 0, and more than a full turn is cut to 360 degrees.
    return std::isnan(arc.ArcAngle()) ? 0 : std::clamp(-GetArcAngle(arc), -360.0, 360.0);
}

long QuartersBegun(double sweep)
{
    // 90 degrees give 1 and 91 give 2. Even an empty sweep gives 1, which keeps ArcToBezier from
    // dividing by zero.
    return std::max(1L, long(std::ceil((std::abs(sweep) - kAngleRounding) / 90)));
}

long ArcSegmentCount(double sweep, bool finer, long wanted)
{
    const long quarters = QuartersBegun(sweep);
    // The wanted number is accepted if a segment has to cover at most two quarters. For a full
    // circle 2 is kept, but 0 or 1 becomes 4, or 8 if finer.
    return 2 * wanted >= quarters ? wanted : finer ? 2 * quarters : quarters;
}

} // namespace

void AppendBezSegments(const TGObject& source, const TGObject& path)
{
    const std::vector<TGPoint> points = source.PolygonRef().Points();
    // Skips the outer control point and the first node, as well as the outer control point at the
    // end. The path must therefore already stand at the first node of the source. With three
    // points or fewer there is no segment to append.
    if (points.size() > 3)
        path.PolygonRef().Append(std::vector(points.begin() + 2, points.end() - 1));
}

void StraightBezSegment(const TGObject& path, TGPoint node)
{
    BezSegment(path, path.PolygonRef().back(), node, node);
}

void FinishBez(TGObject& path, bool closed)
{
    EndBez(path, path.PolygonRef().back());
    path.SetClosed(closed);
    MendOuterControls(path);
}

void LineToBezier(const TGObject& line, TGObject& result)
{
    TGObject path = StartedAt(line.Line().p1);
    StraightBezSegment(path, line.Line().p2);
    FinishBez(path, false);
    Deliver(path, line, result);
}

void PolyToBezier(const TGObject& polygon, TGObject& result)
{
    result = polygon.Copy();
    PolygonToBezier(&result);
}

void BSplineToBezier(const TGObject& smooth, TGObject& result)
{
    const TGPolygonRef controls = smooth.PolygonRef();
    // Two control points or fewer do not describe a curve.
    if (controls.size() <= 2)
        return PolyToBezier(smooth, result);

    CBSplineIterator segments(controls, smooth.Closed());
    TGObject path(T::bez);
    for (TGBSpline segment; segments.Next(segment);) {
        TGPoint start, control, end;
        segment.Get(start, control, end);
        if (path.PolygonRef().size() == 0)
            StartBezPts(path, start, start);
        // Segments without length are dropped, but the first one still supplies the start of the
        // path.
        if (start != end)
            CurveRound(path, control, end, kParabola);
    }
    FinishBez(path, smooth.Closed());
    Deliver(path, smooth, result);
}

void ArcToBezier(const TGObject& arc, TGObject& result, bool finer, long count)
{
    const TGRect ellipse = arc.UnRtRect();
    // The object's angles start at the top and run the other way: 0 becomes 90, and 90 becomes 0.
    const double start = 90 - GetStartAngle(arc);
    const double sweep = SweepOf(arc);
    const long segments = ArcSegmentCount(sweep, finer, count);
    // The handle takes the sign of the sweep, so that the control points lie in the direction of
    // travel for both directions.
    const double handle = std::copysign(BezArcRHandle(1, sweep / segments), sweep);
    const auto node = [&](double angle) { return ArcPointsDegR(ellipse, angle); };
    const auto ahead = [&](double angle) { return (node(angle + 90) - ellipse.MidPt()) * handle; };

    TGObject path = StartedAt(node(start));
    for (long i = 0; i < segments; ++i) {
        // Calculated from the start each time instead of adding up steps. The end of one segment
        // and the start of the next come from the same expression, so they match exactly.
        const double from = start + sweep * i / segments, to = start + sweep * (i + 1) / segments;
        BezSegment(path, node(from) + ahead(from), node(to) - ahead(to), node(to));
    }
    FinishBez(path, std::abs(sweep) >= 360 - kAngleRounding);
    Deliver(path, arc, result);
}

void OvalToBezier(const TGObject& oval, TGObject& result, int ofQuarter)
{
    TGObject path;
    EllipseToBezier(oval.UnRtRect(), path, ofQuarter);
    Deliver(path, oval, result);
}

void RRectToBezier(const TGObject& roundRect, TGObject& result, int ofQuarter)
{
    TGObject path;
    // OvalRad is halved because it holds the full width of the rounding. CurveToBezier does the
    // same when it chooses the number of segments.
    RoundRectToBezier(roundRect.UnRtRect(), roundRect.OvalRad() / 2, path, ofQuarter);
    Deliver(path, roundRect, result);
}

bool CurveToBezier(const TGObject& object, TGObject& result, aRoundSegments round)
{
    const auto ofQuarter = [round](double radius) {
        return round == aRoundSegments::few ? 1 : CubicsOfQuarterTurn(radius);
    };
    const TGPoint size = object.UnRtRect().Size();
    const int ofEllipse = ofQuarter(std::max(size.h, size.v) / 2);
    // For arcs, the sweep is multiplied by the segments per quarter before counting: 45 degrees at
    // 3 per quarter count as 135 and give 2 segments. For a type without a converter, result stays
    // unchanged.
    if (object.ObjectType() == T::bez)
        result = object.Copy();
    else if (object.ObjectType() == T::line)
        LineToBezier(object, result);
    else if (object.ObjectType() == T::poly)
        PolyToBezier(object, result);
    else if (object.ObjectType() == T::smooth)
        BSplineToBezier(object, result);
    else if (object.WhatObjInSet(T::rtArc, T::arc))
        ArcToBezier(object, result, false, QuartersBegun(SweepOf(object) * ofEllipse));
    else if (object.WhatObjInSet(T::oval, T::rOval))
        OvalToBezier(object, result, ofEllipse);
    else if (object.ObjectType() == T::rrect)
        RRectToBezier(object, result, ofQuarter(std::min({object.OvalRad(), size.h, size.v}) / 2));
    else
        return false;
    return true;
}

void RoundRectToBezier(TGRect rect, double radius, TGObject& result, int ofQuarter)
{
    rect.Rectify();
    // Limits the radius so that two roundings fit on each side: a 10 by 4 rectangle with radius 3
    // gets 2.
    radius = std::min({radius, rect.Width() / 2, rect.Height() / 2});
    // Written this way, the test also catches a radius that is not a number.
    if (!(radius > 0))
        return RectangleToBezier(rect, result);

    const auto beside = [&](int corner, int toward) {
        return rect.GetPt(corner) + (rect.GetPt(toward) - rect.GetPt(corner)).Normalized() * radius;
    };
    result = StartedAt(beside(1, 0));
    // Corner 1 is at the top right. The indices go up to 5, which is corner 1 again, so the last
    // straight segment ends at the start of the path.
    for (int corner = 1; corner <= 4; ++corner) {
        QuarterRound(result, rect.GetPt(corner), beside(corner, corner + 1), ofQuarter);
        StraightBezSegment(result, beside(corner + 1, corner));
    }
    FinishBez(result, true);
}

void RectangleToBezier(TGRect rect, TGObject& result)
{
    rect.Rectify();
    result = StartedAt(rect.TopRight());
    for (int corner = 2; corner <= 5; ++corner)
        StraightBezSegment(result, rect.GetPt(corner));
    FinishBez(result, true);
}

void EllipseToBezier(TGRect rect, TGObject& result, int ofQuarter)
{
    rect.Rectify();
    result = StartedAt(rect.TopMid());
    // Each corner is cut off between the middles of its two sides, so the four quarters meet
    // there.
    for (int corner = 1; corner <= 4; ++corner)
        QuarterRound(result, rect.GetPt(corner), (rect.GetPt(corner) + rect.GetPt(corner + 1)) / 2,
                     ofQuarter);
    FinishBez(result, true);
}

// Joins two closed paths into a single ring. The path runs around a, crosses to b, runs around b
// in the opposite direction and returns over the same bridge. Both shapes must have the same
// direction, so that reversing b makes it a hole, and both must return to their first node.
void CombineClosedCWBezierShapes(const TGObject& a, const TGObject& b, TGObject& result)
{
    // Reversed as a copy, so that b keeps its direction.
    const TGObject backwards = b.Copy();
    ReversePoly(backwards.PolygonRef());
    const TGPoint start = BezNodePt(a.PolygonRef(), true, 0);

    TGObject ring = StartedAt(start);
    AppendBezSegments(a, ring);
    StraightBezSegment(ring, BezNodePt(backwards.PolygonRef(), true, 0));
    AppendBezSegments(backwards, ring);
    StraightBezSegment(ring, start);
    FinishBez(ring, true);
    result = ring;
}
