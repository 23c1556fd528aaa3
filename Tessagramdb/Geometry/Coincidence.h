#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPoint.h"

/// Points that lie closer together than this in both coordinates are one point.
constexpr double kCoincidence = 3.0 / 256;

inline bool SamePoint(const TGPoint& a, const TGPoint& b)
{
    return EqualTPt(a, b, kCoincidence);
}

inline bool NearlyEqual(double a, double b, double tolerance)
{
    return std::abs(a - b) <= tolerance;
}

/// Whether two lines look parallel. Steep lines are compared by their deviation from the vertical.
inline bool SameSlope(const TGLine& a, const TGLine& b)
{
    constexpr double kSameSlope = 0.001;
    const TGPoint u = a.Delta(), w = b.Delta();
    const bool areSteep = std::abs(u.v) > std::abs(u.h) && std::abs(w.v) > std::abs(w.h);
    return std::abs(areSteep ? u.h / u.v - w.h / w.v : u.v / u.h - w.v / w.h) < kSameSlope;
}
