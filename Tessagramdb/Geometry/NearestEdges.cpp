#include "Tessagramdb/Geometry/NearestEdges.h"

#include "QuorCommon/TGLog.h"
#include "Tessagramdb/Geometry/CurveSegments.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Selection/PickedShape.h"

#include <limits>

using T = TGObjectType;

namespace {

constexpr double kEquallyNear = 1e-7;

class EdgeSearch
{
public:
    explicit EdgeSearch(const TGPoint& point) : mPoint(point) {}

    void Offer(const TGLine& edge)
    {
        if (edge.p1 == edge.p2)
            return;
        const double along =
            std::clamp((mPoint - edge.p1).Dot(edge.Delta()) / edge.LengthSquared(), 0.0, 1.0);
        const double distance = LineLength(mPoint, edge.TPt(along));
        const bool tie = mNearest && std::abs(distance - mLeast) <= kEquallyNear;
        if (tie ? edge.Distance(mPoint) > mNearest->Distance(mPoint) + kEquallyNear : distance < mLeast) {
            mNearest = edge;
            mLeast = distance;
        }
    }

    const std::optional<TGLine>& Nearest() const { return mNearest; }
    double Distance() const { return mLeast; }

private:
    TGPoint mPoint;
    std::optional<TGLine> mNearest;
    double mLeast = std::numeric_limits<double>::max();
};

std::optional<TGLine> NearestEdge(const TGPoint& p, const TGPolygonRef& polygon)
{
    if (polygon.size() < 2) {
        TGLogError("oops");
        return {};
    }
    EdgeSearch search(p);
    const int edges = polygon.Closed() ? polygon.size() : polygon.size() - 1;
    for (int i = 0; i < edges; ++i)
        search.Offer(polygon.GetEdge(i));
    return search.Nearest().value_or(polygon.GetEdge(0));
}

EdgeSearch StraightSides(const TGPoint& p, const TGObject& bezier)
{
    EdgeSearch search(p);
    CBezierIterator sides(bezier.PolygonRef());
    for (TGBezier side; sides.Next(side);)
        if (side.Straight())
            search.Offer({side.TPt(0), side.TPt(1)});
    return search;
}

bool AnyCurveWithin(double distance, const TGPoint& p, const TGObject& bezier)
{
    constexpr double kSearchStep = 1e-4;
    CBezierIterator sides(bezier.PolygonRef());
    for (TGBezier side; sides.Next(side);)
        if (!side.Straight() && LineLength(p, side.TPt(side.FindTValue(p, kSearchStep, 0, 1))) < distance)
            return true;
    return false;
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
    case T::bez:
        return StraightSides(p, object).Nearest();
    default:
        return {};
    }
}

std::optional<TGLine> StraightEdgeAt(TGPoint p, const TGObject& object)
{
    if (object.ObjectType() != T::bez)
        return NearestStraightEdge(p, object);
    const EdgeSearch search = StraightSides(p, object);
    if (!search.Nearest() || AnyCurveWithin(search.Distance() - kEquallyNear, p, object))
        return {};
    return search.Nearest();
}

bool GetObjLinePts(TGPtr<TGDB> db, TGPoint p, const TGObjectSpec& object, TGPoint& a, TGPoint& b)
{
    if (object->ObjectType() != T::user)
        return Unpack(NearestStraightEdge(p, object), a, b);
    TGLogError("This hasn't been resolved");
    return Unpack(NearestStraightEdge(p, PickedShape(db, object)), a, b);
}
