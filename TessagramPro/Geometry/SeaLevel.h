// Nothing in the program calls this.

#pragma once

#include "Kitextras/RGBColor.h"

// Colors for terrain.

enum aSeaLevel : int { kAboveSeaLevel = 0, kAtSeaLevel = 1, kBelowSeaLevel = 2 };

constexpr aSeaLevel GetSeaLevel(double height)
{
    return height < 0 ? kBelowSeaLevel : height == 0 ? kAtSeaLevel : kAboveSeaLevel;
}

/// Returns the color of a face from the levels of its corners: land, shore, shallows or sea.
RGBColor GetSeaLevelColor(aSeaLevel first, aSeaLevel second, aSeaLevel third);
