#pragma once

#include <span>

/// A drill as workshops order it.
struct DrillSize
{
    const char* name; ///< a number, a letter or a fraction of an inch
    double inches;
    bool isRed = false; ///< stands out in menus
};

enum class DrillMenu : short { small = 151, medium = 152, large = 153 };

/// Growing; none for an unknown menu.
std::span<const DrillSize> DrillSizesOf(DrillMenu menu);
/// In points; 0 when there is no such entry.
double GetDrillDia(DrillMenu menu, size_t index);
