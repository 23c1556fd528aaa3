#pragma once

#include "Platform/Color.h"

#include <vector>

/// The unit in which a size on paper is shown. The size itself is kept in points.
enum aFWSizeUnit : qint32 { kSizeInPoints = 0, kSizeInMillimetres = 1, kSizeInInches = 2 };

constexpr bool IsKnown(aFWSizeUnit unit)
{
    return unit >= kSizeInPoints && unit <= kSizeInInches;
}

// A unit that is not known counts as points.

constexpr double PointsIn(aFWSizeUnit unit)
{
    return unit == kSizeInMillimetres ? 72 / 25.4 : unit == kSizeInInches ? 72 : 1;
}

constexpr int DecimalsOf(aFWSizeUnit unit)
{
    return unit == kSizeInInches ? 3 : 0;
}

// The sizes that tools begin with are round in points, and show the decimals of their unit. What somebody has
// typed shows all that it has: whoever types 2.5 millimetres must not read 3 afterwards.

int DecimalsOf(aFWSizeUnit unit, double points);
/// Tells a typed size from a first one where both are equal: 12.7 millimetres are half an inch. The next
/// start still knows it.
void NoteTypedSize(aFWSizeUnit unit, double points);
/// What was noted, in points, the newest at the end.
extern std::vector<double> gTypedSizes;

/// The fewest that show the value, from `least` to six.
int DecimalsFor(double value, int least = 0);

/// That of its system of measure. Null for points, which have the colour of any text.
Platform::Color ColorOf(aFWSizeUnit unit);
