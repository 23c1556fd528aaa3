/*
 * Finds the straight edge nearest to a point. Rectangles and polygons go through NearestEdge as
 * polygons, so one search and one rule for ties serve them all. The overloads differ only in how
 * they deliver the edge, and Unpack leaves the caller's points alone if there is none.
 * NearestStraightEdge selects the search by object type, and GetObjLinePts puts the picked member
 * in place of a symbol first.
 */
#include "Tessagramdb/Geometry/NearestEdges.h"

#include "QuorCommon/TGLog.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Selection/PickedShape.h"

#include <limits>

using T = TGObjectType;

namespace {

constexpr double kEquallyNear = 1e-7;

std::optional<TGLine> NearestEdge(const TGPoint& p, const TGPolygonRef& polygon)
{
    if (polygon.size() < 2) {
        TGLogError("oops");
        return {};
    }
    TGLine nearest = polygon.GetEdge(0);
    double least = std::numeric_limits<double>::max();
    const int edges = polygon.Closed() ? polygon.size() : polygon.size() - 1;
    for (int i = 0; i < edges; ++i) {
        const TGLine edge = polygon.GetEdge(i);
        // An edge without length has no direction, and the division by its squared length below
        // would be 0/0.
        if (edge.p1 == edge.p2)
            continue;
        const double along = std::clamp((p - edge.p1).Dot(edge.Delta()) / edge.LengthSquared(), 0.0, 1.0);
        const double distance = LineLength(p, edge.TPt(along));
        // Edges that share a corner are equally far from a point beyond it, so the distance to
        // their endless lines decides. With edges from (0, 0) to (10, 0) and to (0, 10), the point
        // (-3, -1) is 3.16 from both; the lines are 1 and 3 away, so the vertical edge wins.
        const bool tie = std::abs(distance - least) <= kEquallyNear;
        if (tie ? edge.Distance(p) > nearest.Distance(p) + kEquallyNear : distance < least) {
            nearest = edge;
            least = distance;
        }
    }
    return nearest;
}

bool Unpack(const std::optional<TGLine>& edge, TGPoint& a, TGPoint& b)
{
    if (!edge)
        return false;
    a = edge->p1;
    b = edge->p2;
    return true;
}

} // namespace

void FindClosestPolyLine(TGPoint p, TGPolygonRef polygon, TGPoint& a, TGPoint& b)
{
    Unpack(NearestEdge(p, polygon), a, b);
}

void FindClosestPolyLine(TGPoint p, const TGObject& polygon, TGPoint& a, TGPoint& b)
{
    FindClosestPolyLine(p, polygon.PolygonRef(), a, b);
}

TGLine FindClosestPolyLine(TGPoint p, const TGObject& polygon)
{
    return NearestEdge(p, polygon.PolygonRef()).value_or(TGLine());
}

void FindClosestRectLine(TGPoint p, const TGObject& rectangle, TGPoint& a, TGPoint& b)
{
    // The returned line converts to a filled optional, so a and b are written in every case.
    Unpack(FindClosestRectLine(p, rectangle), a, b);
}

void FindClosestRectLine(TGPoint p, const TGObject& rectangle, TGLine& edge)
{
    edge = FindClosestRectLine(p, rectangle);
}

TGLine FindClosestRectLine(TGPoint p, const TGObject& rectangle)
{
    return *NearestEdge(p, TGPolygonRef(rectangle.Bounds()));
}

void FindClosestRtRectLine(TGPoint p, const TGObject& rectangle, TGPoint& a, TGPoint& b)
{
    Unpack(FindClosestRtRectLine(p, rectangle), a, b);
}

TGLine FindClosestRtRectLine(TGPoint p, const TGObject& rectangle)
{
    return *NearestEdge(p, TGPolygonRef(rectangle.UnRtRect(), rectangle.RotationAngle()));
}

std::optional<TGLine> NearestStraightEdge(TGPoint p, const TGObject& object)
{
    switch (object.ObjectType()) {
    case T::line:
    case T::dimLine:
        return object.Line();
    case T::rect:
        return FindClosestRectLine(p, object);
    case T::rtRect:
    case T::rrect:
        return FindClosestRtRectLine(p, object);
    case T::poly:
        return NearestEdge(p, object.PolygonRef());
    default:
        return {};
    }
}

bool GetObjLinePts(TGPtr<TGDB> db, TGPoint p, const TGObjectSpec& object, TGPoint& a, TGPoint& b)
{
    if (object->ObjectType() != T::user)
        return Unpack(NearestStraightEdge(p, object), a, b);
    TGLogError("This hasn't been resolved");
    return Unpack(NearestStraightEdge(p, PickedShape(db, object)), a, b);
}
