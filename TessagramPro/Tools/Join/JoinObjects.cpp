/*
 * Appends the points of one open object to those of another. JoinTwoObjs checks both objects and
 * passes their paths to Join, which keeps lines and polygons straight and converts everything else
 * to Beziers. Two lines are first tried as one line or a corner. Height, spline settings and
 * junctions are added only after the join has succeeded. The result is left open, so a caller that
 * wants a closed outline runs ReviewForClosed on it afterwards.
 */
#include "TessagramPro/Tools/Join/JoinObjects.h"

#include "TessagramPro/Geometry/ObjectEnds.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Geometry/PlaneLines.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Geometry/SplineCurve.h"
#include "TessagramPro/Operations/BezierShapes.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Operations/SplineObjects.h"
#include "Tessagramdb/DB/TGProcedural.h"
#include "Tessagramdb/Lists/TGObjectList.h"
#include "Tessagramdb/Object/TGObject.h"

using T = TGObjectType;

namespace {

std::vector<TGPoint> StraightPoints(const TGObject& object)
{
    if (object.ObjectType() == T::line)
        return {object.Line().p1, object.Line().p2};
    return object.PolygonRef().Points();
}

TGObject OfPoints(T kind, const std::vector<TGPoint>& points, const TGObject& model)
{
    TGObject object = NewObjectLike(model, kind);
    object.SetPolygonRef(TGPolygonRef(points));
    object.SetClosed(false);
    return object;
}

TGObject JoinStraight(JoinEnds ends, const TGObject& first, const TGObject& second)
{
    std::vector<TGPoint> points = StraightPoints(first);
    const std::vector<TGPoint> more = StraightPoints(second);
    // With `meet`, the second object's first point is dropped because the first object's last
    // point stands for both: (0,0), (4,0) and (4,0), (4,3) give three points. Otherwise both ends
    // stay, and the side between them is the bridge.
    points.insert(points.end(), more.begin() + (ends == JoinEnds::meet ? 1 : 0), more.end());
    return OfPoints(T::poly, points, first);
}

/// Each node has three points: a control point, the node itself and a control point.
TGObject JoinCurved(JoinEnds ends, const TGObject& first, const TGObject& second)
{
    constexpr int kNode = 3;
    TGObject a, b;
    // The size check also protects the fixed positions used below, which need at least one full
    // node in each curve.
    if (!CurveToBezier(first, a) || !CurveToBezier(second, b) || a.PolygonRef().size() < kNode ||
        b.PolygonRef().size() < kNode)
        return {};
    std::vector<TGPoint> points = a.PolygonRef().Points();
    const std::vector<TGPoint> more = b.PolygonRef().Points();
    // The last control point of the first curve is replaced in either case. With `meet`, the
    // second curve's first outgoing control point takes its place, so two curves of 6 points give
    // 9, or three nodes.
    points.pop_back();
    // A bridge is straight because its control points lie on its two nodes. The three points are
    // the first curve's outgoing control point, then the second curve's incoming control point and
    // its first node; 6 and 6 points give 12.
    if (ends != JoinEnds::meet)
        points.insert(points.end(), {points.back(), more[1], more[1]});
    points.insert(points.end(), more.begin() + 2, more.end());
    return OfPoints(T::bez, points, first);
}

/// Returns one line, or a polygon with its corner at the intersection. Returns an empty object if the lines
/// don't allow either.
TGObject JoinLines(JoinEnds ends, const TGObject& first, const TGObject& second)
{
    const auto [p1, p2] = first.Line();
    const auto [p3, p4] = second.Line();
    // In a chain, a line that turns back would connect the next object to the wrong end.
    const bool goesOn = (p2 - p1).Dot(p4 - p3) > 0;
    TGPoint from, to, crossing;
    // The direction matters only for `meet`, as a bridge or a corner may merge lines that run
    // against each other.
    if ((goesOn || ends != JoinEnds::meet) && CanJoinLine(p1, p2, p3, p4, from, to))
        return NewLineLike(first, from, to);
    // Of each line, the end farther from the intersection survives. Lines (0,0)-(3,0) and
    // (5,2)-(5,6) cross at (5,0) and become (0,0), (5,0), (5,6). A first line that reached (8,0)
    // would be trimmed to the same corner.
    if (ends == JoinEnds::corner && Intersection(p1, p2, p3, p4, crossing))
        return OfPoints(T::poly, {FarthestPt(crossing, p1, p2), crossing, FarthestPt(crossing, p3, p4)},
                        first);
    return {};
}

TGObject Join(JoinEnds ends, const TGObject& first, const TGObject& second)
{
    const auto isStraight = [](const TGObject& object) { return object.WhatObjInSet(T::line, T::poly); };
    if (!isStraight(first) || !isStraight(second))
        return JoinCurved(ends, first, second);
    // An empty result from JoinLines is no failure here: the lines are then joined as a polygon
    // below.
    if (first.ObjectType() == T::line && second.ObjectType() == T::line)
        if (const TGObject simpler = JoinLines(ends, first, second); simpler.NotEmptyObject())
            return simpler;
    return JoinStraight(ends, first, second);
}

/// Returns a spline through the nodes of the path, with the settings of `model`.
TGObject SplineThrough(TGObject path, const TGObject& model)
{
    TGObject spline;
    // The clone supplies everything but the curve, which is computed anew from the joined nodes
    // and put in the first place of the group.
    CloneItem(&model, spline);
    aSplineRec settings;
    GetOldSpline(spline, settings);
    SplineBezPts(settings, path.PolygonRef(), path.Closed());
    path.SetChanged();
    spline.GroupList()[0] = path;
    spline.SetChanged();
    return spline;
}

} // namespace

TGObject JoinTwoObjs(JoinEnds ends, const TGObject& first, const TGObject& second,
                     std::vector<TGPoint>& junctions)
{
    if (!CanJoin(first) || !CanJoin(second))
        return {};
    const TGObject &path = JoinablePath(first), &otherPath = JoinablePath(second);
    TGObject joined = Join(ends, path, otherPath);
    if (joined.EmptyObject())
        return joined;
    TransferZElevation(&path, &joined);
    // A spline joined with another kind stays a Bezier.
    if (IsSplineID(&first) && IsSplineID(&second))
        joined = SplineThrough(joined, first);
    // The ends are read from the two paths, since with `meet` the joined object no longer holds
    // the second one's start.
    TGPoint unused, end, start;
    GetFirstLastPts(path, unused, end);
    GetFirstLastPts(otherPath, start, unused);
    junctions.push_back(end);
    if (ends != JoinEnds::meet)
        junctions.push_back(start);
    return joined;
}

void ReviewForClosed(TGObject& joined)
{
    const bool isBezier = joined.ObjectType() == T::bez;
    if (!isBezier && joined.ObjectType() != T::poly)
        return;
    std::vector<TGPoint> points = joined.PolygonRef().Points();
    // In a Bezier the outermost points are control points, so its end nodes are one place further
    // in. With fewer than four points `last` may wrap around, but the test of `count` comes before
    // its first use.
    const size_t count = points.size(), first = isBezier ? 1 : 0, last = count - 1 - first;
    if (count < 4 || AboveMinimumJoinLength(points[first], points[last]))
        return;
    points[last] = points[first];
    if (isBezier) {
        // The first and last node are now the same place and need the same control points. With 9
        // points, the nodes are 1 and 7: point 8 takes the outgoing control point 2, and point 0
        // the incoming control point 6.
        points[count - 1] = points[2];
        points[0] = points[count - 3];
    }
    joined.SetPolygonRef(TGPolygonRef(points));
    joined.SetClosed(true);
}
