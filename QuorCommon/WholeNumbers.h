#pragma once

#include <QtGlobal>

#include <algorithm>
#include <cmath>
#include <ranges>

/// The integers from `from` to `to`, both included. A loop over doubles might never end, since beyond 2^53
/// adding 1 does not change them.
inline auto WholeNumbers(double from, double to)
{
    static constexpr double kFarthest = 0x1p53;
    const auto whole = [](double number) { return qint64(std::clamp(number, -kFarthest, kFarthest)); };
    const bool isEmpty = !(std::ceil(from) <= to);
    const qint64 first = isEmpty ? 0 : whole(std::ceil(from));
    return std::views::iota(first, isEmpty ? first : whole(std::floor(to)) + 1);
}
