/*
 * Shifts lines and polygons sideways. OffsetVector gives the shift of a single side, and
 * MiterLines extends two shifted sides to where they cross. ParallelPoly does this for a whole
 * polygon: it computes corners for the distinct points, then hands them out to all points of the
 * source.
 */
#include "Tessagramdb/Geometry/ParallelPoly.h"

#include "Tessagramdb/Geometry/Coincidence.h"

TGPoint OffsetVector(const TGLine& line, double distance)
{
    // A line without length has no direction that could be normalized. From (0, 0) to (10, 0), a
    // distance of 2 gives the vector (0, -2).
    const TGPoint along = line.p1 == line.p2 ? TGPoint(1, 0) : line.Delta().Normalized();
    return TGPoint(along.v, -along.h) * distance;
}

void FindParLine(const TGLine& line, TGLine& parallel, double distance)
{
    parallel = line + OffsetVector(line, distance);
}

bool MiterLines(TGPoint a, TGPoint& b, TGPoint& c, TGPoint e)
{
    TGPoint crossing;
    // If there is no crossing, b and c keep their values, which ParallelCorner relies on for sides
    // that run straight on.
    if (!TGLine(a, b).Intersects(TGLine(c, e), crossing))
        return false;
    b = c = crossing;
    return true;
}

void FindParPolyPts(TGPoint (&points)[6], double distance)
{
    const TGPoint offset = OffsetVector({points[0], points[1]}, distance);
    points[2] = points[0] + offset;
    points[3] = points[1] + offset;
}

void MiterParallelLines(TGPoint (&next)[6], TGPoint (&previous)[6])
{
    // The start of each `next` parallel and the end of the matching `previous` one move to their
    // common corner.
    MiterLines(next[3], next[2], previous[3], previous[2]);
    MiterLines(next[5], next[4], previous[5], previous[4]);
}

TGPoint ParallelCorner(const TGPoint& a, const TGPoint& b, const TGPoint& c, double distance)
{
    TGLine in, out;
    FindParLine({a, b}, in, distance);
    FindParLine({b, c}, out, distance);
    // For a (0, 0), b (10, 0), c (10, 10) and the distance 2, the parallels lie at v = -2 and h =
    // 12, and the corner is (12, -2).
    MiterLines(in.p1, in.p2, out.p1, out.p2);
    return in.p2;
}

void DrwParPolyLine(TGPoint a, TGPoint b, TGPoint c, TGPolygonRef out, double distance)
{
    out.Append(ParallelCorner(a, b, c, distance));
}

namespace {

/// Expects at least two points, none of which repeats the one before.
std::vector<TGPoint> ParallelCorners(const std::vector<TGPoint>& points, bool ring, double distance)
{
    const std::size_t last = points.size() - 1;
    std::vector<TGPoint> corners(points.size());
    for (std::size_t i = 1; i < last; ++i)
        corners[i] = ParallelCorner(points[i - 1], points[i], points[i + 1], distance);
    if (ring) {
        // The first and last points of a ring coincide, so both get the corner between its last
        // and first sides.
        corners[0] = corners[last] = ParallelCorner(points[last - 1], points[0], points[1], distance);
    } else {
        corners[0] = points[0] + OffsetVector({points[0], points[1]}, distance);
        corners[last] = points[last] + OffsetVector({points[last - 1], points[last]}, distance);
    }
    return corners;
}

} // namespace

TGPolygonRef ParallelPoly(const TGPolygonRef& source, double distance)
{
    std::vector<TGPoint> distinct;
    std::vector<std::size_t> cornerOfPoint;
    // A repeated point would make a side without direction. The points A, A, B give the distinct
    // points A, B and the indices 0, 0, 1, so A's corner is appended twice.
    for (const TGPoint& point : source.Points()) {
        if (distinct.empty() || !SamePoint(point, distinct.back()))
            distinct.push_back(point);
        cornerOfPoint.push_back(distinct.size() - 1);
    }
    if (distinct.size() < 2)
        return TGPolygonRef(source.Points());

    const bool canClose = source.size() > 3;
    const bool ring = canClose && SamePoint(source.front(), source.back());
    std::vector<TGPoint> corners = ParallelCorners(distinct, ring, distance);
    if (canClose && !ring && source.Closed())
        MiterLines(corners[1], corners.front(), corners.back(), corners[corners.size() - 2]);

    TGPolygonRef parallel;
    for (const std::size_t corner : cornerOfPoint)
        parallel.Append(corners[corner]);
    return parallel;
}
