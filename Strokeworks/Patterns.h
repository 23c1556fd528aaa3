#pragma once

#include "Kitextras/RGBColor.h"
#include "Platform/Graphics/Paint.h"

/// An 8 × 8 one-bit pattern: eight rows from top to bottom, with the highest bit at the left. Set bits have
/// the foreground color, clear bits the background color.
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

/// Whether the pattern represents a shade of gray, which is painted as an even mixture of its two colors.
bool IsHalftone(const Pattern& pattern);

/// A paint that fills or strokes with a pattern. The pattern repeats every 8 × cellScale units of the page or
/// screen.
Platform::Paint PatternPaint(const Pattern& pattern, const RGBColor& foreground, const RGBColor& background,
                             double alpha, double cellScale);

/// These round components down, and clamp them to 0 … 65535.
RGBColor operator*(const RGBColor& color, double factor);
RGBColor operator+(const RGBColor& a, const RGBColor& b);
