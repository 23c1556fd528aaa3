#pragma once

#include <span>

/// A standard drill size.
struct DrillSize
{
    const char* name; ///< a number, a letter or a fraction of an inch
    double inches;
    bool isRed = false; ///< shown in red in menus
};

enum class DrillMenu : short { small = 151, medium = 152, large = 153 };

/// Returns the sizes in increasing order, or none for an unknown menu.
std::span<const DrillSize> DrillSizesOf(DrillMenu menu);
/// Returns the diameter in points, or 0 if there is no such entry.
double GetDrillDia(DrillMenu menu, size_t index);
