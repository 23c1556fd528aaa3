#pragma once

#include <numbers>

// Angles are in radians.

inline constexpr double kPi = std::numbers::pi;
inline constexpr double kFullTurn = 2 * kPi;
inline constexpr double kQuarterTurn = kPi / 2;
