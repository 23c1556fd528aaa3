#pragma once

#include "Kitextras/RGBColor.h"
#include "Platform/Color.h"

// Named colors for drawing code. They are the same in light and dark windows.

constexpr Platform::Color TGBlackColor()
{
    return Platform::Colors::Black;
}
constexpr Platform::Color TGDkDkGrayColor()
{
    return Platform::Color::Gray(0.125);
}
constexpr Platform::Color TGDkGrayColor()
{
    return Platform::Color::Gray(0.25);
}
constexpr Platform::Color TGGrayColor()
{
    return Platform::Color::Gray(0.5);
}
constexpr Platform::Color TGLtGrayColor()
{
    return Platform::Color::Gray(0.75);
}
constexpr Platform::Color TGLtLtGrayColor()
{
    return Platform::Color::Gray(0.875);
}
constexpr Platform::Color TGWhiteColor()
{
    return Platform::Colors::White;
}
constexpr Platform::Color TGRedColor()
{
    return Platform::Colors::Red;
}
constexpr Platform::Color TGCyanColor()
{
    return Platform::Colors::Cyan;
}
constexpr Platform::Color TGGreenColor()
{
    return Platform::Colors::Green;
}
constexpr Platform::Color TGMagentaColor()
{
    return Platform::Colors::Magenta;
}
constexpr Platform::Color TGBlueColor()
{
    return Platform::Colors::Blue;
}
constexpr Platform::Color TGYellowColor()
{
    return Platform::Colors::Yellow;
}

/// Colors that adapt to the theme: black becomes light in dark windows.
namespace TG_DMA_Color {

Platform::Color BlackColor();
Platform::Color DarkDarkGrayColor();
Platform::Color DarkGrayColor();
Platform::Color GrayColor();
Platform::Color LightGrayColor();
Platform::Color LightLightGrayColor();
Platform::Color WhiteColor(double white = 1);
Platform::Color PageBreakColor();

} // namespace TG_DMA_Color

/// Converts a 24-bit pixel of an old record, with red in the highest byte.
RGBColor PixelValueToRGBColor(quint32 pixel);
