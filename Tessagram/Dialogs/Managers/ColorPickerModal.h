// Nothing in the program calls this.

#pragma once

#include "Platform/Color.h"

/// A small window that asks for one colour.
struct ColorPickerModal
{
    /// Begins with white for a null colour. Null when the user cancels.
    static Platform::Color showWithDefaultColor(const Platform::Color& color);
};
