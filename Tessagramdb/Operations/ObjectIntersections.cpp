/*
 * Finds where a line crosses objects, and whether a point is close to an outline. LineXObjects()
 * solves lines, ovals and arcs directly, for at most two points. LineIntersectsObject() instead
 * converts the object to a polygon and passes its edges down to IntersectLineAndLine(), which
 * gathers the points in the caller's vector.
 */
#include "Tessagramdb/Operations/ObjectIntersections.h"

#include "QuorCommon/ArcFunctions.h"
#include "QuorCommon/TGAngles.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Geometry/Intersections.h"
#include "Tessagramdb/Lists/TGIterators.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/TGObject.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <utility>

using T = TGObjectType;

namespace {

/// Up to two intersections.
struct Crossings
{
    std::uint64_t count = 0;
    std::array<TGPoint, 2> points;

    template <typename Test>
    void Keep(Test test)
    {
        // The second point must be tested before the swap moves it. If only the second passes, it
        // becomes the first and the count is 1. If both fail, the count is 0.
        const bool keepsSecond = count > 1 && test(points[1]);
        if (count > 0 && !test(points[0])) {
            std::swap(points[0], points[1]);
            count = keepsSecond;
        } else if (count > 1) {
            count = 1 + keepsSecond;
        }
    }
};

Crossings LineXOval(const TGRect& oval, const TGLine& line)
{
    Crossings found;
    auto& [out1, out2] = found.points;
    if (IsTrueCircle(oval)) {
        found.count = LineXCircle(oval, line.p1, line.p2, out1, out2, true);
        return found;
    }
    found.count = LineXEllipse(oval, line.p1, line.p2, out1, out2);
    // The tolerance for large ellipses is larger than for circles, so remove points far from the line.
    TGRect reach = line.Bounds();
    // A horizontal or vertical line has bounds without any area, so they need this margin. For a
    // line from (0, 0) to (100, 0), a point at v = 0.5 is kept and one at v = 3 is dropped.
    reach.Outset(1.0);
    found.Keep([&reach](const TGPoint& point) { return reach.Contains(point); });
    return found;
}

bool HitsAnySegment(const TGPolygonRef& polygon, const TGPoint& p, double tolerance)
{
    for (int i = 0; i + 1 < polygon.size(); ++i)
        if (TGLine(polygon.GetPoint(i), polygon.GetPoint(i + 1)).HitTest(p, tolerance))
            return true;
    return false;
}

} // namespace

void LineXObjects(const TGObject& object, const TGLine& line, std::uint64_t& count, TGPoint& out1,
                  TGPoint& out2)
{
    if (object.WhatObjInSet(T::line, T::dimLine)) {
        count = LineXLine(object.Line(), line, out1);
        return;
    }
    const bool isArc = object.WhatObjInSet(T::arc, T::rtArc, T::dimArc);
    if (!isArc && !object.WhatObjInSet(T::oval, T::rOval)) {
        count = 2;
        return;
    }

    const TGRect ellipse = object.UnRtRect();
    const TGPoint centre = ellipse.MidPt();
    const double angle = object.WhatObjInSet(T::rOval, T::rtArc) ? object.RotationAngle() : 0;
    // The ellipse is solved upright, so the line is turned into its frame instead. For an oval at
    // 30°, the line is turned by -30° around the center, and the results by 30° at the end.
    TGLine unturned = line;
    unturned.p1.Rotate(-angle, centre);
    unturned.p2.Rotate(-angle, centre);
    Crossings found = LineXOval(ellipse, unturned);
    // Tested before the points are turned back, because the arc's angles are compared with the
    // upright ellipse.
    if (isArc)
        found.Keep([&](const TGPoint& point) {
            return InArcBounds(ellipse, object.StartAngle(), object.ArcAngle(), point);
        });
    count = found.count;
    if (count > 0) {
        out1 = found.points[0];
        out1.Rotate(angle, centre);
    }
    if (count > 1) {
        out2 = found.points[1];
        out2.Rotate(angle, centre);
    }
}

// The points are added to what the vector already contains. Groups are searched recursively,
// without their hidden members, and kinds that aren't listed add nothing.
void LineIntersectsObject(const TGLine& line, const TGObject& object, std::vector<TGPoint>& points)
{
    if (object.WhatObjInSet(T::grp, T::xtnlGrp)) {
        for (TGListIterator members(object.GroupList(), true, &TGObject::VisibleObjectTest); members.Next();)
            LineIntersectsObject(line, *members.Object(), points);
    } else if (object.WhatObjInSet(T::line, T::rect, T::rtRect, T::rrect, T::arc, T::rtArc, T::oval, T::rOval,
                                   T::poly, T::smooth, T::bez, T::kPath)) {
        IntersectUsingConvertToPoly(line, object, points);
    }
}

void IntersectUsingConvertToPoly(const TGLine& line, const TGObject& object, std::vector<TGPoint>& points)
{
    constexpr double kFlatWithin = 0.1;
    IntersectLineAndPoly(line, BuildObjectPoly(&object, kFlatWithin), points);
}

void IntersectLineAndPoly(const TGLine& line, const TGPolygonRef& polygon, std::vector<TGPoint>& points)
{
    for (int i = 0; i < polygon.LastIndex(); ++i)
        IntersectLineAndLine(line, polygon.GetEdge(i), points);
}

void IntersectLineAndLine(const TGLine& line, const TGLine& edge, std::vector<TGPoint>& points)
{
    TGPoint crossing;
    // Neighboring edges share a corner, so a line through it hits both. The point is added only
    // once, even if it came from another object.
    if (LineSegsIntersect(line.p1, line.p2, edge.p1, edge.p2, crossing) &&
        std::ranges::none_of(points, [&](const TGPoint& known) { return SamePoint(known, crossing); }))
        points.push_back(crossing);
}

// Only the outline counts: a point in the middle of a large rectangle isn't close.
bool IsRtRectLineClose(const TGPoint& p, const TGObject& object, double tolerance)
{
    return HitsAnySegment(TGPolygonRef(object.UnRtRect(), object.RotationAngle()), p, tolerance);
}

bool IsPolyLineClose(const TGPoint& p, const TGObject& object, double tolerance)
{
    return HitsAnySegment(object.PolygonRef(), p, tolerance);
}
