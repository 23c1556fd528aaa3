/*
 * Converts a 16-bit RGB color to other color types, and changes it by hue, saturation and
 * brightness or by blending. Nothing but RGB is stored, so the setters for a single HSB value
 * convert with ToHSB(), replace that value and write the result back through SetHSB(). A color
 * that has become gray or black on the way therefore does not get its hue back. The blend
 * functions end in BlendOneColor(), once for each component.
 */
#include "TessagramPro/Feedback/ToolColors.h"

#include "Kitextras/Colors.h"
#include "Platform/Graphics/GraphicsContext.h"
#include "Strokeworks/Gradient.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr double kHueSectors = 6;

struct HSB
{
    double hue = 0;
    double saturation = 0;
    double brightness = 0;
};

// Not done with QColor, which rounds the hue to hundredths of a degree, so that a color would shift each time
// its brightness changes.
HSB ToHSB(const FernColor& color)
{
    const Platform::Color fractions = color.GetNSColor();
    const double red = fractions.Red(), green = fractions.Green(), blue = fractions.Blue();
    const auto [least, most] = std::minmax({red, green, blue});
    const double range = most - least;
    // Covers black too, so neither range nor most is 0 in the divisions below. Hue and saturation
    // stay 0.
    if (range == 0)
        return {.brightness = most};
    // Counts sixths of the color circle from red. Red 1, green 0 and blue 0.5 give -0.5, which
    // wraps to 5.5 and a hue of about 0.917.
    const double sector = most == red     ? (green - blue) / range
                          : most == green ? (blue - red) / range + 2
                                          : (red - green) / range + 4;
    return {(sector < 0 ? sector + kHueSectors : sector) / kHueSectors, range / most, most};
}

} // namespace

FernColor::FernColor(double red, double green, double blue) : FernColor(Platform::Color(red, green, blue)) {}

// A null resource gives black, not the white of the default constructor.
FernColor::FernColor(const TGSharedResource<TGColor>& color) : mRGB(color ? RGBColor(*color) : kBlackRGB) {}

FernColor::FernColor(const TGGradientColor& stop) : FernColor(stop.Color()) {}

FernColor::FernColor(const Platform::Color& color) : mRGB(ToRGBColor(color)) {}

Platform::Color FernColor::GetNSColor(double alpha) const
{
    return ColorWithRGBColor(mRGB, alpha);
}

TGSharedResource<TGColor> FernColor::ColorRef() const
{
    return TGSharedResource<TGColor>(TGColor(mRGB));
}

QString FernColor::HexString() const
{
    // Keeps the upper byte, which gives back the exact value of colors made from 8 bits: 128 is
    // stored as 32896, and 32896 >> 8 is 128.
    return QString::asprintf("#%02x%02x%02x", mRGB.red >> 8, mRGB.green >> 8, mRGB.blue >> 8);
}

double FernColor::Brightness() const
{
    return ToHSB(*this).brightness;
}

void FernColor::GetHSB(double& hue, double& saturation, double& brightness) const
{
    const HSB now = ToHSB(*this);
    hue = now.hue;
    saturation = now.saturation;
    brightness = now.brightness;
}

void FernColor::SetHSB(double hue, double saturation, double brightness)
{
    // The hue wraps around, so 1.25 and -0.25 become 0.25 and 0.75.
    const double sector = (hue - std::floor(hue)) * kHueSectors;
    const auto component = [&](double offset) {
        // For a hue of 1/12 at full saturation and brightness, the places are 5.5, 3.5 and 1.5.
        // Then 0, 0.5 and 1 are missing, which gives the orange 1, 0.5, 0.
        const double place = std::fmod(sector + offset, kHueSectors);
        const double missing = std::clamp(std::min(place, 4 - place), 0.0, 1.0);
        return std::clamp(brightness, 0.0, 1.0) * (1 - std::clamp(saturation, 0.0, 1.0) * missing);
    };
    Set(component(5), component(3), component(1));
}

void FernColor::SetHue(double hue)
{
    const HSB now = ToHSB(*this);
    SetHSB(hue, now.saturation, now.brightness);
}

void FernColor::SetSaturation(double saturation)
{
    const HSB now = ToHSB(*this);
    SetHSB(now.hue, saturation, now.brightness);
}

void FernColor::SetBrightness(double brightness)
{
    const HSB now = ToHSB(*this);
    SetHSB(now.hue, now.saturation, brightness);
}

void FernColor::DeSaturate(double kept)
{
    const Platform::Color now = GetNSColor();
    // Uses the plain average, so the sum of the components stays the same. Pure red with half kept
    // becomes about 0.67, 0.17, 0.17.
    const double gray = (1 - kept) * (now.Red() + now.Green() + now.Blue()) / 3;
    Set(kept * now.Red() + gray, kept * now.Green() + gray, kept * now.Blue() + gray);
}

void FernColor::SetCGContextFillColor(Platform::GraphicsContext& context, double alpha) const
{
    context.SetFillPaint(GetNSColor(alpha));
}

void FernColor::SetCGContextStrokeColor(Platform::GraphicsContext& context, double alpha) const
{
    context.SetStrokePaint(GetNSColor(alpha));
}

void FernColor::SetCGContextColor(Platform::GraphicsContext& context) const
{
    SetCGContextStrokeColor(context);
    SetCGContextFillColor(context);
}

quint16 BlendOneColor(quint16 first, quint16 second, double share)
{
    // The difference is computed as int and can be negative. A share outside 0 … 1 extrapolates up
    // to the limits. Fractions are cut off: halfway from 0 to 65535 is 32767.
    return quint16(qBound(0.0, first + (second - first) * share, 65535.0));
}

RGBColor BlendColors(RGBColor first, RGBColor second, double share)
{
    return {BlendOneColor(first.red, second.red, share), BlendOneColor(first.green, second.green, share),
            BlendOneColor(first.blue, second.blue, share)};
}

FernColor BlendFernColors(FernColor first, FernColor second, double share)
{
    return BlendColors(first.RGB(), second.RGB(), share);
}

FernColor Lighten(FernColor color, double share)
{
    return BlendFernColors(color, KFernWhite(), share);
}

FernColor Darken(FernColor color, double share)
{
    return BlendFernColors(color, KFernBlack(), share);
}

FernColor KFernGuideline()
{
    return TGUserDefaults::GuidelineColor();
}

FernColor KFernHilite()
{
    return TGUserDefaults::HiliteColor();
}

bool operator<(const OneFernColor& a, const OneFernColor& b)
{
    return ToHSB(a.color).hue < ToHSB(b.color).hue;
}

void FernColorList::SortUp()
{
    // Stable, because just the hues are compared: grays tie with pure red and keep their order.
    std::stable_sort(begin(), end());
}
