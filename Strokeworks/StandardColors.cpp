/*
 * Derives the theme's colors from their light mode values at each call, so a result that is kept
 * does not follow a change of theme. The grays all pass through WhiteColor. The last function
 * widens the colors of old pixels to 16 bits a component.
 */
#include "Strokeworks/StandardColors.h"

#include "Kitextras/Colors.h"

namespace TG_DMA_Color {

Platform::Color BlackColor()
{
    return WhiteColor(0);
}

Platform::Color DarkDarkGrayColor()
{
    return WhiteColor(0.125);
}

Platform::Color DarkGrayColor()
{
    return WhiteColor(0.333);
}

Platform::Color GrayColor()
{
    return WhiteColor(0.5);
}

Platform::Color LightGrayColor()
{
    return WhiteColor(0.667);
}

Platform::Color LightLightGrayColor()
{
    return WhiteColor(0.875);
}

Platform::Color WhiteColor(double white)
{
    return LightModeColorToCurrentMode(Platform::Color::Gray(white));
}

Platform::Color PageBreakColor()
{
    return LightModeColorToCurrentMode(Platform::Colors::Brown);
}

} // namespace TG_DMA_Color

RGBColor PixelValueToRGBColor(quint32 pixel)
{
    // Old drawings contain colors that were converted in this way, and colors are found by their exact
    // values.
    const auto widened = [pixel](int shift) {
        const quint32 component = pixel >> shift & 0xFF;
        // The low byte is 255 for odd components and 0 for even ones: 255 gives 65535, 129 gives
        // 33279 and 128 gives 32768.
        return quint16(component * 256 + (component % 2 ? 255 : 0));
    };
    return {widened(16), widened(8), widened(0)};
}
