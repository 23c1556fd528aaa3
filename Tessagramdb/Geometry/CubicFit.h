#pragma once

#include "QuorCommon/TGBezier.h"

#include <span>
#include <vector>

/// The steps of laying cubics through traced points. A point's place is its parameter on the curve.
namespace CubicFit {

/// Two traced points or more, and the directions, of length 1, in which their curve leaves both ends.
struct Stretch
{
    std::span<const TGPoint> points;
    TGPoint startTangent, endTangent;
};

/// The cubic whose handles are a third of its chord.
TGBezier Thirds(const Stretch& stretch);
/// The one that passes the points at their places with the least squares of distances.
TGBezier LeastSquares(const Stretch& stretch, std::span<const double> places);

struct Miss
{
    double squaredDistance;
    std::size_t index;
};

/// The inner point that the curve misses by most.
Miss LargestMiss(const TGBezier& curve, std::span<const TGPoint> points, std::span<const double> places);

enum class Handles { thirds, leastSquares };

/// As many cubics, end to end, as it takes to miss no point by that squared distance.
std::vector<TGBezier> Chain(const Stretch& stretch, double error, Handles handles);

} // namespace CubicFit
