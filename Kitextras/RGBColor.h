#pragma once

#include <QtGlobal>

/// The color format of drawing files and old records: 16 bits for each component.
struct RGBColor
{
    quint16 red = 0;
    quint16 green = 0;
    quint16 blue = 0;

    friend constexpr bool operator==(const RGBColor&, const RGBColor&) = default;
};

inline constexpr RGBColor kBlackRGB{0, 0, 0};
inline constexpr RGBColor kWhiteRGB{65535, 65535, 65535};
inline constexpr RGBColor kLtGrayRGB{49152, 49152, 49152};
inline constexpr RGBColor kRedRGB{65535, 0, 0};
