// Nothing in the program calls this.

#pragma once

#include "Platform/Color.h"

/// A small window for choosing one color.
struct ColorPickerModal
{
    /// Starts with white if the color is null. Returns null if the user cancels.
    static Platform::Color showWithDefaultColor(const Platform::Color& color);
};
