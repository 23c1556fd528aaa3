/*
 * Turns 8 × 8 patterns into paints. A pattern from the table of halftones becomes one even color,
 * mixed according to its share of set bits, and any other is painted as a repeated pattern. The
 * color operators at the end do the mixing and stay within 16 bits.
 */
#include "Strokeworks/Patterns.h"

#include "Kitextras/Colors.h"

#include <algorithm>
#include <bit>
#include <numeric>

namespace {

// Patterns are compared row by row, so the same dots shifted by one pixel do not match. The solid
// pattern has to stay last, because PatternPaint takes it from there.
constexpr Pattern kHalftones[] = {
    {0x00, 0x00, 0x00, 0x00, 0x00, 0x00, 0x00, 0x00}, {0x80, 0x00, 0x00, 0x00, 0x00, 0x00, 0x00, 0x00},
    {0x80, 0x00, 0x00, 0x00, 0x08, 0x00, 0x00, 0x00}, {0x00, 0x00, 0x40, 0x00, 0x00, 0x00, 0x04, 0x00},
    {0x40, 0x00, 0x04, 0x00, 0x40, 0x00, 0x04, 0x00}, {0x80, 0x00, 0x08, 0x00, 0x80, 0x00, 0x08, 0x00},
    {0x88, 0x00, 0x22, 0x00, 0x88, 0x00, 0x22, 0x00}, {0x88, 0x22, 0x88, 0x22, 0x88, 0x22, 0x88, 0x22},
    {0xAA, 0x55, 0xAA, 0x55, 0xAA, 0x55, 0xAA, 0x55}, {0x77, 0xDD, 0x77, 0xDD, 0x77, 0xDD, 0x77, 0xDD},
    {0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF},
};

/// The fraction of bits that are set.
double Coverage(const Pattern& pattern)
{
    return std::accumulate(pattern.begin(), pattern.end(), 0,
                           [](int bits, quint8 row) { return bits + std::popcount(row); }) /
           64.0;
}

} // namespace

bool IsHalftone(const Pattern& pattern)
{
    return std::ranges::find(kHalftones, pattern) != std::end(kHalftones);
}

Platform::Paint PatternPaint(const Pattern& pattern, const RGBColor& foreground, const RGBColor& background,
                             double alpha, double cellScale)
{
    constexpr Pattern kSolid = kHalftones[std::size(kHalftones) - 1];
    if (pattern == kSolid) // the most frequent case
        return ColorWithRGBColor(foreground, alpha);
    if (IsHalftone(pattern)) {
        const double coverage = Coverage(pattern);
        // Each product is rounded down before the sum. With half coverage, two components of 65535
        // give 32767 + 32767 = 65534.
        return ColorWithRGBColor(foreground * coverage + background * (1 - coverage), alpha);
    }
    return Platform::Paint::Pattern(pattern, ColorWithRGBColor(foreground), ColorWithRGBColor(background),
                                    alpha, cellScale);
}

RGBColor operator*(const RGBColor& color, double factor)
{
    const auto scaled = [factor](quint16 component) {
        // Clamped while still a double, since converting a value outside the range of quint16 is
        // undefined.
        return quint16(std::clamp(component * factor, 0.0, 65535.0));
    };
    return {scaled(color.red), scaled(color.green), scaled(color.blue)};
}

RGBColor operator+(const RGBColor& a, const RGBColor& b)
{
    // Adds as int, so 40000 + 40000 is capped at 65535 instead of wrapping around.
    const auto sum = [](int x, int y) { return quint16(std::min(x + y, 65535)); };
    return {sum(a.red, b.red), sum(a.green, b.green), sum(a.blue, b.blue)};
}
