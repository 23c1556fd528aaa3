#include "TessagramPro/Geometry/PointLists.h"

#include "Tessagramdb/Geometry/ObjectPolygons.h"

namespace {

enum class Shift { up, down };

/// A vertex is one point, or the three of a Bezier node.
void ShiftClosed(TGPolygonRef& list, int pointsOfVertex, Shift shift, long vertices = 1)
{
    std::vector<TGPoint>& points = list.Points();
    const int repeated = list.size() - pointsOfVertex, node = pointsOfVertex / 2;
    if (repeated < pointsOfVertex || points[node] != points[repeated + node])
        return;

    // The first node's incoming control point is only valid in the copy of that node at the end of the list.
    points[0] = points[repeated];
    const auto first = points.begin(), closing = first + repeated;
    const long distance = vertices * pointsOfVertex % repeated;
    std::rotate(first, shift == Shift::up ? first + distance : closing - distance, closing);
    std::copy_n(first, pointsOfVertex, closing);
    list.InvalBounds();
}

} // namespace

void MyReverseFPoly(TGPolygonRef polygon)
{
    ReversePoly(polygon);
}

void AppendFPolyFrom(long index, TGPolygonRef source, TGPolygonRef target)
{
    const std::vector<TGPoint>& points = source.Points();
    target.Append(std::vector(points.begin() + std::clamp<long>(index, 0, source.size()), points.end()));
}

void SortLeftToRight(TGPolygonRef& polygon)
{
    std::ranges::stable_sort(polygon.Points(), {}, &TGPoint::h);
    polygon.InvalBounds();
}

void ShiftClosedPolyUp(TGPolygonRef polygon, long points)
{
    ShiftClosed(polygon, 1, Shift::up, points);
}

void ShiftClosedPolyDown(TGPolygonRef polygon)
{
    ShiftClosed(polygon, 1, Shift::down);
}

void ShiftClosedBezUp(TGPolygonRef path, long nodes)
{
    ShiftClosed(path, 3, Shift::up, nodes);
}

void ShiftClosedBezDown(TGPolygonRef path)
{
    ShiftClosed(path, 3, Shift::down);
}
