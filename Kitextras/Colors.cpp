/*
 * Converts colors between dictionaries, 16-bit components and Platform::Color, and derives
 * lighter, darker, less saturated and dark mode variants. The dark mode conversion goes through
 * hue, saturation and lightness, while the other variants work on red, green and blue directly.
 * The derived colors keep the alpha of their source.
 */
#include "Kitextras/Colors.h"

#include "Platform/Appearance.h"

#include <QRandomGenerator>

#include <algorithm>
#include <cmath>

using Platform::Color;

namespace {

/// Hue, saturation and lightness, each from 0 to 1.
struct HSL
{
    double hue = 0;
    double saturation = 0;
    double lightness = 0;
};

double Hue(double red, double green, double blue, double max, double range)
{
    // Grays have no hue, and the range would be a zero divisor.
    if (range == 0)
        return 0;
    // The brightest component selects the part of the color circle, counted in sixths. Red 1,
    // green 0, blue 0.5 gives -0.5 + 6 = 5.5, thus a hue of 0.917; adding 6 keeps it from being
    // negative.
    const double sextant = max == red     ? (green - blue) / range + (green < blue ? 6 : 0)
                           : max == green ? (blue - red) / range + 2
                                          : (red - green) / range + 4;
    return sextant / 6;
}

HSL ToHSL(const Color& color)
{
    // With an initializer list, std::minmax returns values, so these don't refer to temporaries.
    const auto [min, max] = std::minmax({color.Red(), color.Green(), color.Blue()});
    const double range = max - min;
    const double lightness = (max + min) / 2;
    // The largest range that is possible at this lightness. It is 0 for black and white, whose
    // range is 0 too, so the division below is skipped.
    const double fullRange = lightness > 0.5 ? 2 - max - min : max + min;
    return {Hue(color.Red(), color.Green(), color.Blue(), max, range), range == 0 ? 0 : range / fullRange,
            lightness};
}

// Rises from p to q in the first sixth of the circle, stays at q up to the half, and falls back to
// p at two thirds.
double HueToComponent(double p, double q, double hue)
{
    // Wraps the hues that FromHSL moves by a third below 0 or above 1.
    hue -= std::floor(hue);
    if (hue < 1.0 / 6)
        return p + (q - p) * 6 * hue;
    if (hue < 1.0 / 2)
        return q;
    if (hue < 2.0 / 3)
        return p + (q - p) * (2.0 / 3 - hue) * 6;
    return p;
}

Color FromHSL(const HSL& hsl, double alpha)
{
    const auto [hue, saturation, lightness] = hsl;
    const double q =
        lightness < 0.5 ? lightness * (1 + saturation) : lightness + saturation - lightness * saturation;
    // The darkest component; q is the brightest, and their mean is the lightness.
    const double p = 2 * lightness - q;
    return {HueToComponent(p, q, hue + 1.0 / 3), HueToComponent(p, q, hue),
            HueToComponent(p, q, hue - 1.0 / 3), alpha};
}

Color Shifted(const Color& color, double difference)
{
    const auto shifted = [difference](double component) {
        return std::clamp(component + difference, 0.0, 1.0);
    };
    return {shifted(color.Red()), shifted(color.Green()), shifted(color.Blue()), color.Alpha()};
}

} // namespace

Color ColorWithRGBADictionary(const QVariantMap& dictionary)
{
    return {dictionary.value(ColorRedKey).toDouble(), dictionary.value(ColorGreenKey).toDouble(),
            dictionary.value(ColorBlueKey).toDouble(), dictionary.value(ColorAlphaKey).toDouble()};
}

QVariantMap RGBADictionary(const Color& color)
{
    return {{ColorRedKey, color.Red()},
            {ColorGreenKey, color.Green()},
            {ColorBlueKey, color.Blue()},
            {ColorAlphaKey, color.Alpha()}};
}

Color ColorWithRGBColor(const RGBColor& color, double alpha)
{
    return {color.red / 65535.0, color.green / 65535.0, color.blue / 65535.0, alpha};
}

RGBColor ToRGBColor(const Color& color)
{
    // NaN fails both comparisons and becomes 0.
    const auto component = [](double value) {
        // Testing for 1 first keeps the conversion to quint16 within its range. A half becomes
        // 32767.
        return quint16(value >= 1 ? 65535 : value > 0 ? value * 65535 : 0);
    };
    return {component(color.Red()), component(color.Green()), component(color.Blue())};
}

Color LighterColor(const Color& color)
{
    // Clamping loses information: 0.9 becomes 1, and DarkerColor then gives 0.8.
    return Shifted(color, 0.2);
}

Color DarkerColor(const Color& color)
{
    return Shifted(color, -0.2);
}

Color Inverted(const Color& color)
{
    return {1 - color.Red(), 1 - color.Green(), 1 - color.Blue(), color.Alpha()};
}

Color ColorByReducingSaturation(const Color& color, double factor)
{
    // Scales each component's distance to the brightest one, since saturation is the relative distance
    // between the darkest and the brightest component.
    const double brightness = std::max({color.Red(), color.Green(), color.Blue()});
    const double darkest = std::min({color.Red(), color.Green(), color.Blue()});
    // Also keeps black from dividing by a brightness of 0, and grays from dividing by a saturation
    // of 0.
    if (brightness == darkest)
        return color;
    const double saturation = (brightness - darkest) / brightness;
    // For components from 0.4 to 0.8 and a factor of 0.5, the saturation falls from 0.5 to 0.25.
    // The share is 0.5, and the darkest component becomes 0.6. The clamp stops a large factor once
    // the darkest component reaches 0.
    const double share = std::clamp(saturation * factor, 0.0, 1.0) / saturation;
    const auto reduced = [&](double component) { return brightness - (brightness - component) * share; };
    return {reduced(color.Red()), reduced(color.Green()), reduced(color.Blue()), color.Alpha()};
}

Color RandomColor()
{
    const auto component = [] { return QRandomGenerator::global()->bounded(100) / 100.0; };
    const double red = component(), green = component(), blue = component();
    return {red, green, blue, 0.1};
}

Color ToDarkMode(const Color& color)
{
    if (color.IsNull())
        return color;
    const HSL hsl = ToHSL(color);
    // White becomes black, but black becomes a gray of 0.9, so a second conversion doesn't restore
    // the color.
    return FromHSL({hsl.hue, hsl.saturation * 0.8, (1 - hsl.lightness) * 0.9}, color.Alpha());
}

Color LightModeColorToCurrentMode(const Color& color)
{
    return Platform::IsDarkMode() ? ToDarkMode(color) : color;
}
