/*
 * Reduces traced points to fewer points or to joined cubics, and finds positions along a polygon
 * by distance. FitCurve yields four control points per cubic, and DataListToFPoly repacks them as
 * a polygon without the doubled joints. BuildLTable and GetTPoint work as a pair: the table must
 * come from the same polygon in its current shape. The reducing functions measure with
 * PerpendicularDistance, either splitting at the furthest point or walking along the polygon.
 */
#include "Tessagramdb/Geometry/FitCurves.h"

#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Geometry/CubicFit.h"

#include <algorithm>
#include <cmath>

namespace {

/// Returns the index of the point furthest from the line through the first and the last point, or 0 if no
/// point is further away than the tolerance.
std::size_t FurthestPoint(std::span<const TGPoint> points, double tolerance)
{
    // 0 can stand for "none" because the loop leaves out both ends.
    std::size_t furthest = 0;
    double largest = tolerance;
    for (std::size_t i = 1; i + 1 < points.size(); ++i) {
        const double distance = PerpendicularDistance(points[i], points.front(), points.back());
        if (distance > largest) {
            largest = distance;
            furthest = i;
        }
    }
    return furthest;
}

/// Splits the points at the furthest one until none is too far away, and calls keep(first, last) for each
/// part in order. With `overlap`, the furthest point also ends the first half. Not recursive, since traces
/// can be very long.
template <typename Keep>
void PartAtFurthest(std::span<const TGPoint> points, double tolerance, bool overlap, const Keep& keep)
{
    std::vector<std::span<const TGPoint>> waiting{points};
    while (!waiting.empty()) {
        const std::span<const TGPoint> stretch = waiting.back();
        waiting.pop_back();
        if (const std::size_t furthest = FurthestPoint(stretch, tolerance)) {
            // The second half goes on the stack first, so that the first half is taken off first
            // and keep sees the parts in order. The index lies strictly between the ends, so both
            // halves are shorter than the stretch and the loop ends.
            waiting.push_back(stretch.subspan(furthest));
            waiting.push_back(stretch.first(overlap ? furthest + 1 : furthest));
        } else {
            keep(stretch.front(), stretch.back());
        }
    }
}

} // namespace

std::vector<TGPoint> FitCurve(std::span<const TGPoint> traced, double error)
{
    if (traced.empty())
        return {};
    // Equal neighbors are dropped because they could leave a zero vector to normalize for the end
    // directions below.
    std::vector<TGPoint> points;
    std::unique_copy(traced.begin(), traced.end(), std::back_inserter(points));
    if (points.size() == 1)
        return std::vector<TGPoint>(4, points[0]);

    std::vector<TGPoint> cubics;
    const std::size_t count = points.size();
    // Both directions point into the curve: the second runs from the last point back to the one
    // before it.
    const CubicFit::Stretch whole{points, (points[1] - points[0]).Normalized(),
                                  (points[count - 2] - points[count - 1]).Normalized()};
    for (const TGBezier& curve : CubicFit::Chain(whole, error, CubicFit::Handles::leastSquares)) {
        TGPoint cubic[4];
        curve.Get(cubic[0], cubic[1], cubic[2], cubic[3]);
        cubics.insert(cubics.end(), std::begin(cubic), std::end(cubic));
    }
    return cubics;
}

TGPolygonRef FitBezierToPoly(const TGPolygonRef& polygon, double error)
{
    return DataListToFPoly(FitCurve(polygon.Vertices(), error));
}

TGPolygonRef DataListToFPoly(std::span<const TGPoint> cubics)
{
    TGPolygonRef polygon;
    if (cubics.empty())
        return polygon;
    polygon.Append(cubics[0]);
    polygon.Append(cubics[0]);
    for (std::size_t i = 0; i < cubics.size(); ++i) {
        // The cubics c0 c1 c2 c3 and c3 c4 c5 c6 become c0 c0 c1 c2 c3 c4 c5 c6 c6. Index 0 is
        // already stored, and index 4 repeats index 3.
        if (i % 4 != 0)
            polygon.Append(cubics[i]);
    }
    polygon.Append(polygon.back());
    return polygon;
}

std::vector<double> BuildLTable(const TGPolygonRef& polygon)
{
    // The leading 0 belongs to the first point. The sums do not decrease, which the binary search
    // in GetTPoint relies on.
    std::vector<double> lengths{0};
    for (int i = 1; i < polygon.size(); ++i)
        lengths.push_back(lengths.back() + LineLength(polygon.GetPoint(i - 1), polygon.GetPoint(i)));
    return lengths;
}

TGPoint GetTPoint(double t, const std::vector<double>& lengths, const TGPolygonRef& polygon)
{
    const double length = t * lengths.back();
    const auto next = std::lower_bound(lengths.begin(), lengths.end(), length);
    if (next == lengths.end())
        return polygon.GetPoint(lengths.size() - 1);
    const std::size_t index = next - lengths.begin();
    // Index 0 has no entry before it. Past this check the length lies strictly between two
    // entries, so the divisor below is positive.
    if (index == 0 || *next == length)
        return polygon.GetPoint(index);
    // With lengths 0, 3, 7 and t = 0.5, the length 3.5 leads to index 2 and the fraction (3.5 - 3)
    // / (7 - 3) = 0.125.
    return TPt(polygon.GetPoint(index - 1), polygon.GetPoint(index),
               (length - next[-1]) / (next[0] - next[-1]));
}

TGPoint GetTPoint(double t, const TGPolygonRef& polygon)
{
    return GetTPoint(t, BuildLTable(polygon), polygon);
}

void DistributePolyPtsEvenly(TGPolygonRef polygon)
{
    // Positions are read from a copy, since moving a point must not change the outline that later
    // points are measured on.
    const TGPolygonRef outline = polygon.Copy();
    const std::vector<double> lengths = BuildLTable(outline);
    const int last = outline.LastIndex();
    for (int i = 1; i < last; ++i)
        polygon.SetPoint(i, GetTPoint(double(i) / last, lengths, outline));
}

void RemoveEqualPolyPts(TGPolygonRef polygon, double tolerance)
{
    std::vector<TGPoint> kept;
    for (int i = 0; i < polygon.size(); ++i) {
        const bool last = i + 1 == polygon.size();
        // Each point is compared with its original successor, not with the last one kept. A long
        // run of small steps therefore shrinks to its final point, even if the run as a whole is
        // longer than the tolerance.
        if (last || !EqualTPt(polygon.GetPoint(i), polygon.GetPoint(i + 1), tolerance))
            kept.push_back(polygon.GetPoint(i));
    }
    polygon.CFPolygonCreate(kept);
}

std::vector<TGPoint> DouglasPeucker(std::span<const TGPoint> points, double tolerance)
{
    if (points.size() < 2)
        return {points.begin(), points.end()};
    std::vector<TGPoint> kept{points.front()};
    // Neighboring parts share the split point, so the first point plus the end of each part is the
    // complete result.
    PartAtFurthest(points, tolerance, true,
                   [&](const TGPoint&, const TGPoint& last) { kept.push_back(last); });
    return kept;
}

std::vector<TGPoint> DouglasPeucker_(std::span<const TGPoint> points, double tolerance)
{
    std::vector<TGPoint> kept;
    // The parts share no point here, so both ends are kept. A part that consists of one point
    // contributes it twice.
    PartAtFurthest(points, tolerance, false, [&](const TGPoint& first, const TGPoint& last) {
        kept.push_back(first);
        kept.push_back(last);
    });
    return kept;
}

double PerpendicularDistance(const TGPoint& p, const TGPoint& a, const TGPoint& b)
{
    return LineLength(p, PerpendicularPt(a, b, p));
}

TGPolygonRef ThinPoly(const TGPolygonRef& polygon, double tolerance)
{
    if (polygon.size() < 4)
        return polygon;

    TGPolygonRef thinned;
    thinned.Append(polygon.GetPoint(0));
    int anchor = 0;
    for (int i = 2; i < polygon.size(); ++i) {
        for (int j = anchor + 1; j < i; ++j) {
            if (PerpendicularDistance(polygon.GetPoint(j), polygon.GetPoint(anchor), polygon.GetPoint(i)) >
                tolerance) {
                // Point i - 1 was the last end whose side passed all skipped points within the
                // tolerance, so it is kept and the next side starts there.
                anchor = i - 1;
                thinned.Append(polygon.GetPoint(anchor));
                break;
            }
        }
    }
    thinned.Append(polygon.back());
    constexpr int kFewestOfClosed = 4; // a triangle
    // A closed polygon that would collapse below a triangle is returned unthinned.
    return polygon.KindOfClosed(kCoincidence) && thinned.size() < kFewestOfClosed ? polygon : thinned;
}
