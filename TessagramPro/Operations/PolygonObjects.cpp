/*
 * Builds and changes objects that consist of points. Closed outlines repeat their first point at
 * the end, which ClosedPolygon adds and CornersOf takes away again.
 */
#include "TessagramPro/Operations/PolygonObjects.h"

#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "Tessagramdb/Geometry/Cuts.h"
#include "Tessagramdb/Geometry/ObjectPolygons.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

using T = TGObjectType;

TGObject ClosedPolygon(std::vector<TGPoint> corners)
{
    if (!corners.empty())
        corners.push_back(corners.front());
    TGObject polygon(T::poly);
    polygon.SetPolygonRef(TGPolygonRef(corners));
    polygon.SetClosed(true);
    return polygon;
}

std::vector<TGPoint> CornersOf(const TGObject& path)
{
    const bool isBezier = path.ObjectType() == T::bez;
    std::vector<TGPoint> corners;
    for (const TGPolygonRef& outline : PathsWithoutCuts(path)) {
        const std::vector<TGPoint>& points = outline.Points();
        const size_t first = corners.size();
        // In a Bezier, each node stands between its two control points, so the nodes are at 1, 4,
        // 7 and so on.
        for (size_t point = isBezier ? 1 : 0; point < points.size(); point += isBezier ? 3 : 1)
            corners.push_back(points[point]);
        // Compares with the first corner of this outline, not of the whole object, so that each
        // hole loses its own repeated point. A square of five points gives four corners. A single
        // point is kept.
        if (path.Closed() && corners.size() > first + 1 && corners[first] == corners.back())
            corners.pop_back();
    }
    return corners;
}

void PurgePoly(const TGObject& source, TGObject& result)
{
    if (!source.WhatObjInSet(T::poly, T::smooth))
        return;
    std::vector<TGPoint> points = source.PolygonRef().Points();
    // Only neighbours are compared: A A B A becomes A B A, so the point that closes a polygon
    // stays.
    points.erase(std::unique(points.begin(), points.end()), points.end());

    TGObject purged = NewObjectLike(source, source.ObjectType());
    purged.SetPolygonRef(TGPolygonRef(points));
    purged.SetClosed(source.Closed());
    result = purged;
}

TGObject ShortPolyToLine(const TGObject& polygon)
{
    TGObject line = polygon;
    PolyToLine(&line);
    return line;
}

TGObject BSplineToPoly(const TGObject& smooth)
{
    return ObjectToPoly(smooth, kOutlineTolerance);
}

void RemoveLastPt(TGPoint, TGPoint, TGObject& polygon)
{
    if (!HasPointList(polygon) || polygon.PolygonRef().size() == 0)
        return;
    polygon.PolygonRef().Resize(polygon.PolygonRef().LastIndex());
    polygon.SetChanged();
}

short GetPolygonResolution()
{
    constexpr double kErrorsOfSteps[] = {0.4, 0.15, 0.07};
    // Counts the thresholds that the preference does not exceed: 0.5 gives 0, 0.4 gives 1, 0.1
    // gives 2 and 0.07 gives 3.
    return short(std::ranges::count_if(kErrorsOfSteps,
                                       [](double error) { return TGUserDefaults::PolyError() <= error; }));
}

// Changes the points in place, so pass a Copy() if they are shared. A spline is reversed through
// its first member.
void ReverseObject(TGObject& object)
{
    if (object.ObjectType() == T::line)
        object.SetLinePts(object.Line().p2, object.Line().p1);
    else if (object.WhatObjInSet(T::rtArc, T::arc))
        object.ReverseArc();
    else if (HasPointList(object))
        ReversePoly(object.PolygonRef());
    else if (IsSplineID(&object) && !object.GroupList().empty())
        ReverseObject(object.GroupList()[0]);
    object.SetChanged();
}
