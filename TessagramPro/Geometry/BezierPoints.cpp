/*
 * Builds, reads, splits and flattens Bezier paths that are stored as a flat list of points, three
 * for each node. Node k is at index 3k + 1, between its incoming and outgoing control points, and
 * the other index calculations follow from that. Building appends a start, segments and an end in
 * this order, which completes the triples. Flattening gives each segment the same number of equal
 * steps in t, and CalcLegT relies on this to get from an edge back to a segment and its parameter.
 */
#include "TessagramPro/Geometry/BezierPoints.h"

#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "Tessagramdb/Geometry/BezierNodes.h"
#include "Tessagramdb/Geometry/CurveSegments.h"
#include "Tessagramdb/Object/TGObject.h"

namespace {

constexpr double kLegOfT = 1.0 / kLegsOfBezSegment;

int NodeIndex(long node)
{
    return int(3 * node + 1);
}

} // namespace

void StartBez(TGObject& path, TGPoint control, TGPoint node)
{
    path = TGObject(TGObjectType::bez);
    StartBezPts(path, control, node);
}

void StartBezPts(const TGObject& path, TGPoint control, TGPoint node)
{
    path.PolygonRef().Append(std::vector{control, node});
}

void BezSegment(const TGObject& path, TGPoint control1, TGPoint control2, TGPoint node)
{
    // The first control point completes the previous node's triple, and the other two points begin
    // the next one. The list therefore lacks one point until another segment or EndBez follows.
    TGPolygonRef points = path.PolygonRef();
    for (const TGPoint& point : {control1, control2, node})
        points.Append(point);
}

void EndBez(const TGObject& path, TGPoint control)
{
    path.PolygonRef().Append(control);
}

void MendOuterControls(TGObject& path)
{
    TGPolygonRef points = path.PolygonRef();
    // Without a segment, an outer control point has no counterpart to be derived from.
    if (LastSegmentIndex(points) < 0)
        return;
    if (path.Closed()) {
        // The last node's incoming control point must be saved to the front before the first node
        // is copied over the last, or the shape of the closing segment would be lost. With three
        // nodes, point 6 goes to point 0.
        points.SetPoint(0, points.GetPoint(points.LastIndex() - 2));
        SyncFstLst(points);
    } else {
        points.SetPoint(0, BezNodePt(points, true, 0));
        SetEndBezPt(points, BezNodePt(points, false, 0));
    }
    // The control points were changed directly in the list, so the bounds must be invalidated
    // here.
    path.SetChanged();
}

long LastNodeIndex(const TGPolygonRef& path)
{
    // Six points have the last index 5, which gives node 1 and therefore segment 0 as the last
    // ones.
    return (path.LastIndex() - 2) / 3;
}

long LastSegmentIndex(const TGPolygonRef& path)
{
    return LastNodeIndex(path) - 1;
}

TGPoint BezNodePt(const TGPolygonRef& path, bool fromStart, long node)
{
    // Counted from the end, node 0 is the last node. This works because a complete triple has one
    // control point on either side of its node: with six points, 5 − 1 is index 4.
    return path.GetPoint(fromStart ? NodeIndex(node) : path.LastIndex() - NodeIndex(node));
}

void SetBezNodePt(TGPoint point, long node, TGPolygonRef path)
{
    path.SetPoint(NodeIndex(node), point);
}

TGBezier GetBezSegment(const TGPolygonRef& path, long segment)
{
    TGBezier curve;
    CBezierIterator(path).GetSegment(int(segment + 1), curve);
    return curve;
}

void GetBezPts(const TGPolygonRef& path, long segment, TGPoint& p0, TGPoint& p1, TGPoint& p2, TGPoint& p3)
{
    GetBezSegment(path, segment).Get(p0, p1, p2, p3);
}

void SetStartBezPts(TGPolygonRef path, TGPoint control, TGPoint node)
{
    path.SetPoint(0, control);
    path.SetPoint(1, node);
}

void SetBezSegment(TGPolygonRef path, long segment, TGPoint control1, TGPoint control2, TGPoint node)
{
    // Starts at the segment's first node, which the increment skips. Segment 1 begins at index 4
    // and writes 5, 6 and 7, so its start node stays unchanged.
    int index = NodeIndex(segment);
    for (const TGPoint& point : {control1, control2, node})
        path.SetPoint(++index, point);
}

void SetEndBezPt(TGPolygonRef path, TGPoint control)
{
    path.SetPoint(path.LastIndex(), control);
}

void CalcBez(TGPoint p0, TGPoint p1, TGPoint p2, TGPoint p3, double t, TGPoint& point)
{
    point = TGBezier(p0, p1, p2, p3).TPt(t);
}

void CalcFullBez(TGPoint p0, TGPoint p1, TGPoint p2, TGPoint p3, double t, TGPoint& q0, TGPoint& q2,
                 TGPoint& r0, TGPoint& r1, TGPoint& s)
{
    const TGBezier whole(p0, p1, p2, p3);
    TGBezier first, second;
    const TGPoint middle = whole.Divide(first, second, t);
    // Control points placed on the nodes keep both halves straight.
    if (whole.Straight()) {
        first.Set(p0, p0, middle, middle);
        second.Set(middle, middle, p3, p3);
    }
    // p0 and p3 are only written back to local copies, and s receives the shared point twice.
    first.Get(p0, q0, r0, s);
    second.Get(s, r1, q2, p3);
}

double BezArcRHandle(double radius, double sweep)
{
    const double width = std::abs(sweep);
    if (width <= 0.01)
        return 0;
    // The factor is the usual approximation of an arc by a cubic. A sweep of 90 with a radius of
    // 100 gives about 55.2. From 180 on, the handle stays at 4/3 of the radius, which is also what
    // the tangent yields at 180, so there is no jump.
    return 4.0 / 3 * radius * (width >= 180 ? 1 : std::tan(DegToRad(width / 4)));
}

double BezArcHandle(double chord, double angle)
{
    const double width = std::abs(angle);
    if (width <= 0.2)
        return chord / 3;
    // Same arc as in BezArcRHandle, since the sweep is twice the angle between chord and tangent.
    // A chord of 100 at 45 gives about 39.1. For tiny angles the formula approaches a third of the
    // chord, which is returned directly above.
    return 2.0 / 3 * chord / (width >= 90 ? 1 : 1 + std::cos(DegToRad(width)));
}

void GetBPoly(TGPolygonRef path, TGPolygonRef& form)
{
    form = TGPolygonRef();
    for (long segment = 0; segment <= LastSegmentIndex(path); ++segment) {
        const TGBezier curve = GetBezSegment(path, segment);
        // The end of a segment is left out because the next one begins with the same point. Only
        // the last node is added after the loop, so two segments give 33 points and 32 legs.
        for (int leg = 0; leg < kLegsOfBezSegment; ++leg)
            form.Append(curve.TPt(leg * kLegOfT));
    }
    if (LastNodeIndex(path) >= 0)
        form.Append(BezNodePt(path, true, LastNodeIndex(path)));
}

void ConvBezToPoly(const TGObject& path, TGObject& polygon)
{
    TGPolygonRef form;
    GetBPoly(path.PolygonRef(), form);
    // GetBPoly returns a new list without the closed state, so it is carried over here.
    form.SetClosed(path.Closed());
    polygon = NewObjectLike(path, TGObjectType::poly);
    polygon.SetPolygonRef(form);
}

void CalcLegT(const TGPolygonRef& form, long leg, TGPoint point, long& segment, double& t)
{
    const TGPoint start = form.GetPoint(int(leg));
    const double length = LineLength(start, form.GetPoint(int(leg + 1)));
    // A leg of length 0 would divide by zero; its start is used instead.
    const double share = length == 0 ? 0 : LineLength(start, point) / length;
    segment = leg / kLegsOfBezSegment;
    // With 16 legs for each segment, a point halfway along leg 37 lies in segment 2 at t = 5.5 /
    // 16, about 0.34.
    t = (leg % kLegsOfBezSegment + share) * kLegOfT;
}

void ConstrainT(const TGPtr<TGDB>& db, TGPoint point, TGPoint start, TGPoint end, double& t)
{
    // Nearness alone is not enough, since a segment may pass its own start or end again in the
    // middle, or start and end at one point. So t must also lie within the first or last leg, that
    // is below 0.0625 or above 0.9375.
    if (t < kLegOfT && SimilarPt(db, point, start))
        t = 0;
    else if (t > 1 - kLegOfT && SimilarPt(db, point, end))
        t = 1;
    else
        t = std::clamp(t, 0.0, 1.0);
}
