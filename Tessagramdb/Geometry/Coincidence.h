#pragma once

#include "QuorCommon/TGPoint.h"

/// Points that lie closer together than this in both coordinates are one point.
constexpr double kCoincidence = 3.0 / 256;

/// An oval whose width and height differ by less is a circle.
constexpr double kCircleWithin = 0.01;

inline bool SamePoint(const TGPoint& a, const TGPoint& b)
{
    return EqualTPt(a, b, kCoincidence);
}

inline bool NearlyEqual(double a, double b, double tolerance)
{
    return std::abs(a - b) <= tolerance;
}
