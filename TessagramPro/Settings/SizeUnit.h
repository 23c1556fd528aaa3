#pragma once

#include "Platform/Color.h"

#include <vector>

/// The unit in which a size on paper is shown. The size itself is stored in points.
enum aFWSizeUnit : qint32 { kSizeInPoints = 0, kSizeInMillimetres = 1, kSizeInInches = 2 };

constexpr bool IsKnown(aFWSizeUnit unit)
{
    return unit >= kSizeInPoints && unit <= kSizeInInches;
}

// An unknown unit counts as points.

constexpr double PointsIn(aFWSizeUnit unit)
{
    return unit == kSizeInMillimetres ? 72 / 25.4 : unit == kSizeInInches ? 72 : 1;
}

constexpr int DecimalsOf(aFWSizeUnit unit)
{
    return unit == kSizeInInches ? 3 : 0;
}

// The first sizes of tools are round in points, and are shown with the usual decimals of their unit. Sizes
// that the user has typed are shown with all their decimals: 2.5 millimeters must not be shown as 3.

int DecimalsOf(aFWSizeUnit unit, double points);
/// Remembers that a size was typed, if it could also be a first size: 12.7 millimeters are half an inch. This
/// is stored with the settings.
void NoteTypedSize(aFWSizeUnit unit, double points);
/// The remembered sizes, in points. The newest is the last.
extern std::vector<double> gTypedSizes;

/// Returns the fewest decimals that show the value exactly, from `least` to six.
int DecimalsFor(double value, int least = 0);

/// Returns the color of the unit's system of measurement. Null for points, which have the color of other
/// text.
Platform::Color ColorOf(aFWSizeUnit unit);
