#pragma once

#include "QuorCommon/TGBezier.h"

#include <span>
#include <vector>

/// Fits cubic curves to traced points. `places` are the parameters of the points on the curve.
namespace CubicFit {

/// At least two traced points, and the directions (unit vectors) in which their curve leaves each end.
struct Stretch
{
    std::span<const TGPoint> points;
    TGPoint startTangent, endTangent;
};

/// Returns the cubic whose handles are a third as long as its chord.
TGBezier Thirds(const Stretch& stretch);
/// Returns the cubic with the least sum of squared distances from the points at their `places`.
TGBezier LeastSquares(const Stretch& stretch, std::span<const double> places);

struct Miss
{
    double squaredDistance;
    std::size_t index;
};

/// Finds the inner point that is farthest from the curve.
Miss LargestMiss(const TGBezier& curve, std::span<const TGPoint> points, std::span<const double> places);

enum class Handles { thirds, leastSquares };

/// Returns as many joined cubics as it takes to miss no point by more than `error`, a squared distance.
std::vector<TGBezier> Chain(const Stretch& stretch, double error, Handles handles);

} // namespace CubicFit
