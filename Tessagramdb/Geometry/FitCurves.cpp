#include "Tessagramdb/Geometry/FitCurves.h"

#include "QuorCommon/TGBezier.h"

#include <algorithm>
#include <cmath>
#include <optional>

namespace {

/// A stretch of the traced points, and the directions in which its curve leaves both ends.
struct Stretch
{
    std::span<const TGPoint> points;
    TGPoint startTangent, endTangent;
};

TGBezier Cubic(const Stretch& stretch, double startHandle, double endHandle)
{
    const TGPoint start = stretch.points.front(), end = stretch.points.back();
    return TGBezier(start, start + stretch.startTangent * startHandle, end + stretch.endTangent * endHandle,
                    end);
}

/// The points' places on the curve, from 0 to 1, taken from the distances between them.
std::vector<double> ChordLengths(std::span<const TGPoint> points)
{
    std::vector<double> places{0};
    for (std::size_t i = 1; i < points.size(); ++i)
        places.push_back(places.back() + LineLength(points[i - 1], points[i]));
    for (double& place : places)
        place /= places.back();
    return places;
}

/// The cubic with the given end directions that passes the points at their places with the least squares of
/// distances.
TGBezier LeastSquares(const Stretch& stretch, const std::vector<double>& places)
{
    const TGPoint start = stretch.points.front(), end = stretch.points.back();
    double c11 = 0, c12 = 0, c22 = 0, x1 = 0, x2 = 0;
    for (std::size_t i = 0; i < places.size(); ++i) {
        const double u = places[i], w = 1 - u;
        const double b0 = w * w * w, b1 = 3 * u * w * w, b2 = 3 * u * u * w, b3 = u * u * u;
        const TGPoint a1 = stretch.startTangent * b1, a2 = stretch.endTangent * b2;
        const TGPoint rest = stretch.points[i] - (start * (b0 + b1) + end * (b2 + b3));
        c11 += a1.Dot(a1);
        c12 += a1.Dot(a2);
        c22 += a2.Dot(a2);
        x1 += a1.Dot(rest);
        x2 += a2.Dot(rest);
    }
    double determinant = c11 * c22 - c12 * c12;
    if (determinant == 0)
        determinant = c11 * c22 * 1e-11;
    const double startHandle = (x1 * c22 - x2 * c12) / determinant;
    const double endHandle = (c11 * x2 - c12 * x1) / determinant;

    const bool usable =
        startHandle >= 0 && endHandle >= 0 && std::isfinite(startHandle) && std::isfinite(endHandle);
    const double third = LineLength(start, end) / 3;
    return usable ? Cubic(stretch, startHandle, endHandle) : Cubic(stretch, third, third);
}

struct Miss
{
    double squaredDistance;
    std::size_t index;
};

/// The inner point that the curve misses by most.
Miss LargestMiss(const TGBezier& curve, std::span<const TGPoint> points, const std::vector<double>& places)
{
    Miss miss{0, points.size() / 2};
    for (std::size_t i = 1; i + 1 < points.size(); ++i) {
        const double squaredDistance = LineMagnitude(curve.TPt(places[i]), points[i]);
        if (squaredDistance >= miss.squaredDistance)
            miss = {squaredDistance, i};
    }
    return miss;
}

/// One cubic for the whole stretch, or nothing and the point at which to part it.
std::optional<TGBezier> FitStretch(const Stretch& stretch, double error, std::size_t& splitAt)
{
    constexpr int kRefinements = 4;
    if (stretch.points.size() == 2) {
        const double third = LineLength(stretch.points[0], stretch.points[1]) / 3;
        return Cubic(stretch, third, third);
    }

    std::vector<double> places = ChordLengths(stretch.points);
    TGBezier curve = LeastSquares(stretch, places);
    Miss miss = LargestMiss(curve, stretch.points, places);
    if (miss.squaredDistance < error)
        return curve;
    if (miss.squaredDistance < error * error) {
        for (int i = 0; i < kRefinements; ++i) {
            for (std::size_t k = 0; k < places.size(); ++k)
                places[k] = curve.StepNearer(stretch.points[k], places[k]);
            curve = LeastSquares(stretch, places);
            miss = LargestMiss(curve, stretch.points, places);
            if (miss.squaredDistance < error)
                return curve;
        }
    }
    splitAt = miss.index;
    return std::nullopt;
}

/// The index of the point furthest from the line through the first and the last one, when it is further than
/// the tolerance; else 0.
std::size_t FurthestPoint(std::span<const TGPoint> points, double tolerance)
{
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

/// Parts the points at the furthest one until none is too far, and calls keep(first, last) for each stretch
/// in order. `overlap` says whether the furthest point ends the first half as well. Traces are long: no
/// recursion.
template <typename Keep>
void PartAtFurthest(std::span<const TGPoint> points, double tolerance, bool overlap, const Keep& keep)
{
    std::vector<std::span<const TGPoint>> waiting{points};
    while (!waiting.empty()) {
        const std::span<const TGPoint> stretch = waiting.back();
        waiting.pop_back();
        if (const std::size_t furthest = FurthestPoint(stretch, tolerance)) {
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
    std::vector<TGPoint> points;
    std::unique_copy(traced.begin(), traced.end(), std::back_inserter(points));
    if (points.size() == 1)
        return std::vector<TGPoint>(4, points[0]);

    std::vector<TGPoint> cubics;
    const std::size_t count = points.size();
    std::vector<Stretch> waiting{
        {points, (points[1] - points[0]).Normalized(), (points[count - 2] - points[count - 1]).Normalized()}};
    while (!waiting.empty()) {
        const Stretch stretch = waiting.back();
        waiting.pop_back();
        std::size_t splitAt = 0;
        if (const std::optional<TGBezier> curve = FitStretch(stretch, error, splitAt)) {
            TGPoint cubic[4];
            curve->Get(cubic[0], cubic[1], cubic[2], cubic[3]);
            cubics.insert(cubics.end(), std::begin(cubic), std::end(cubic));
        } else {
            const TGPoint tangent = (stretch.points[splitAt - 1] - stretch.points[splitAt + 1]).Normalized();
            waiting.push_back({stretch.points.subspan(splitAt), -tangent, stretch.endTangent});
            waiting.push_back({stretch.points.first(splitAt + 1), stretch.startTangent, tangent});
        }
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
        if (i % 4 != 0)
            polygon.Append(cubics[i]);
    }
    polygon.Append(polygon.back());
    return polygon;
}

std::vector<double> BuildLTable(const TGPolygonRef& polygon)
{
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
    if (index == 0 || *next == length)
        return polygon.GetPoint(index);
    return TPt(polygon.GetPoint(index - 1), polygon.GetPoint(index),
               (length - next[-1]) / (next[0] - next[-1]));
}

TGPoint GetTPoint(double t, const TGPolygonRef& polygon)
{
    return GetTPoint(t, BuildLTable(polygon), polygon);
}

void DistributePolyPtsEvenly(TGPolygonRef polygon)
{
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
    PartAtFurthest(points, tolerance, true,
                   [&](const TGPoint&, const TGPoint& last) { kept.push_back(last); });
    return kept;
}

std::vector<TGPoint> DouglasPeucker_(std::span<const TGPoint> points, double tolerance)
{
    std::vector<TGPoint> kept;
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
                anchor = i - 1;
                thinned.Append(polygon.GetPoint(anchor));
                break;
            }
        }
    }
    thinned.Append(polygon.back());
    return thinned;
}
