/*
 * Turns a run of traced points into a chain of joined cubics. Chain takes stretches from a stack
 * and hands them to FitStretch, which fits one curve, measures its largest miss at the estimated
 * parameters and either accepts it or names a split point. The two halves go back on the stack
 * until they fit. Stretches are views, so the traced points must outlive the call.
 */
#include "Tessagramdb/Geometry/CubicFit.h"

#include <optional>

namespace CubicFit {

namespace {

TGBezier Cubic(const Stretch& stretch, double startHandle, double endHandle)
{
    const TGPoint start = stretch.points.front(), end = stretch.points.back();
    return TGBezier(start, start + stretch.startTangent * startHandle, end + stretch.endTangent * endHandle,
                    end);
}

/// Estimates the parameters of the points on the curve, from 0 to 1, from the distances between the points.
std::vector<double> ChordLengths(std::span<const TGPoint> points)
{
    std::vector<double> places{0};
    for (std::size_t i = 1; i < points.size(); ++i)
        places.push_back(places.back() + LineLength(points[i - 1], points[i]));
    // Points at 0, 3 and 4 along a line get the places 0, 0.75 and 1. If the points coincide, the
    // places stay 0, which avoids dividing by zero.
    if (const double length = places.back(); length > 0)
        for (double& place : places)
            place /= length;
    return places;
}

/// Returns one cubic for the whole stretch, or nothing and, in `splitAt`, the point at which to split it.
std::optional<TGBezier> FitStretch(const Stretch& stretch, double error, Handles handles,
                                   std::size_t& splitAt)
{
    constexpr int kRefinements = 4;
    // Two points have no inner point to miss. This case also ends the splitting, since a stretch
    // of two can't be split.
    if (stretch.points.size() == 2)
        return Thirds(stretch);

    std::vector<double> places = ChordLengths(stretch.points);
    const auto fit = [&] {
        return handles == Handles::thirds ? Thirds(stretch) : LeastSquares(stretch, places);
    };
    TGBezier curve = fit();
    Miss miss = LargestMiss(curve, stretch.points, places);
    if (miss.squaredDistance < error)
        return curve;
    // Better parameters may rescue a curve that misses by little. With an error of 4, a squared
    // miss from 4 to below 16 is refined, and a larger one is split at once. Handles::thirds
    // ignores the places, so there refining changes the measured miss but not the curve.
    if (miss.squaredDistance < error * error) {
        for (int i = 0; i < kRefinements; ++i) {
            for (std::size_t k = 0; k < places.size(); ++k)
                places[k] = curve.StepNearer(stretch.points[k], places[k]);
            curve = fit();
            miss = LargestMiss(curve, stretch.points, places);
            if (miss.squaredDistance < error)
                return curve;
        }
    }
    splitAt = miss.index;
    return std::nullopt;
}

} // namespace

TGBezier Thirds(const Stretch& stretch)
{
    const double third = LineLength(stretch.points.front(), stretch.points.back()) / 3;
    return Cubic(stretch, third, third);
}

TGBezier LeastSquares(const Stretch& stretch, std::span<const double> places)
{
    const TGPoint start = stretch.points.front(), end = stretch.points.back();
    double c11 = 0, c12 = 0, c22 = 0, x1 = 0, x2 = 0, traced = 0;
    for (std::size_t i = 0; i < places.size(); ++i) {
        traced += i == 0 ? 0 : LineLength(stretch.points[i - 1], stretch.points[i]);
        const double u = places[i], w = 1 - u;
        const double b0 = w * w * w, b1 = 3 * u * w * w, b2 = 3 * u * u * w, b3 = u * u * u;
        const TGPoint a1 = stretch.startTangent * b1, a2 = stretch.endTangent * b2;
        // What is left of the point once both end points have taken their share, with handles of
        // length 0. The handles have to make up for this rest, and the sums form two linear
        // equations for their lengths.
        const TGPoint rest = stretch.points[i] - (start * (b0 + b1) + end * (b2 + b3));
        c11 += a1.Dot(a1);
        c12 += a1.Dot(a2);
        c22 += a2.Dot(a2);
        x1 += a1.Dot(rest);
        x2 += a2.Dot(rest);
    }
    double determinant = c11 * c22 - c12 * c12;
    // The equations have no single solution here. If c11 or c22 is 0 as well, the divisions give
    // infinity or NaN, which isUsable rejects, so the result is Thirds.
    if (determinant == 0)
        determinant = c11 * c22 * 1e-11;
    const double startHandle = (x1 * c22 - x2 * c12) / determinant;
    const double endHandle = (c11 * x2 - c12 * x1) / determinant;

    // Longer handles would make the curve swing far out between the points.
    const auto isUsable = [traced](double handle) { return handle >= 0 && handle <= traced; };
    const bool usable = isUsable(startHandle) && isUsable(endHandle);
    return usable ? Cubic(stretch, startHandle, endHandle) : Thirds(stretch);
}

Miss LargestMiss(const TGBezier& curve, std::span<const TGPoint> points, std::span<const double> places)
{
    // The ends are skipped because the curve passes through them. With three or more points the
    // index is an inner one, even if no distance compares as larger, so Chain can read the
    // neighbors on both sides of it.
    Miss miss{0, points.size() / 2};
    for (std::size_t i = 1; i + 1 < points.size(); ++i) {
        const double squaredDistance = LineMagnitude(curve.TPt(places[i]), points[i]);
        if (squaredDistance >= miss.squaredDistance)
            miss = {squaredDistance, i};
    }
    return miss;
}

std::vector<TGBezier> Chain(const Stretch& whole, double error, Handles handles)
{
    std::vector<TGBezier> chain;
    std::vector<Stretch> waiting{whole};
    while (!waiting.empty()) {
        const Stretch stretch = waiting.back();
        waiting.pop_back();
        std::size_t splitAt = 0;
        if (const std::optional<TGBezier> curve = FitStretch(stretch, error, handles, splitAt)) {
            chain.push_back(*curve);
        } else {
            // The direction points back into the first half, and its opposite leads into the
            // second, so the curves join without a kink. Both halves contain the split point: 7
            // points split at 3 become 0 to 3 and 3 to 6.
            const TGPoint tangent = (stretch.points[splitAt - 1] - stretch.points[splitAt + 1]).Normalized();
            // The later half is pushed first, so the earlier one is popped first and the chain
            // stays in the order of the points.
            waiting.push_back({stretch.points.subspan(splitAt), -tangent, stretch.endTangent});
            waiting.push_back({stretch.points.first(splitAt + 1), stretch.startTangent, tangent});
        }
    }
    return chain;
}

} // namespace CubicFit
