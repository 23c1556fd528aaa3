#pragma once

#include "Kitextras/RGBColor.h"
#include "Platform/Graphics/Paint.h"

/// An 8 × 8 one-bit pattern of a drawing: eight rows from the top down, the highest bit leftmost. Set bits
/// show the foreground colour, clear bits the background colour.
using Pattern = Platform::Paint::Rows;

constexpr Pattern TGWhitePattern()
{
    return {};
}
constexpr Pattern TGBlackPattern()
{
    return {0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF};
}
constexpr Pattern TGDarkGrayPattern()
{
    return {0xDD, 0x77, 0xDD, 0x77, 0xDD, 0x77, 0xDD, 0x77};
}
constexpr Pattern TGGrayPattern()
{
    return {0xAA, 0x55, 0xAA, 0x55, 0xAA, 0x55, 0xAA, 0x55};
}
constexpr Pattern TGLightGrayPattern()
{
    return {0x55, 0xFF, 0x55, 0xFF, 0x55, 0xFF, 0x55, 0xFF};
}
constexpr Pattern TGPageBreakPattern()
{
    return {0xCC, 0x66, 0x33, 0x99, 0xCC, 0x66, 0x33, 0x99};
}

/// Whether the pattern stands for a shade of grey, which is drawn as an even mix of its two colours.
bool IsHalftone(const Pattern& pattern);

/// What fills or strokes with a pattern. A cell measures 8 × cellScale units of the page or the screen.
Platform::Paint PatternPaint(const Pattern& pattern, const RGBColor& foreground, const RGBColor& background,
                             double alpha, double cellScale);

/// Components are pinned to 0 … 65535; fractions are cut.
RGBColor operator*(const RGBColor& color, double factor);
RGBColor operator+(const RGBColor& a, const RGBColor& b);
