/*
 * Defines a color that is stored as three 16-bit components, along with named colors and functions
 * that blend and sort such colors. Its constructors are implicit, so that an RGBColor, a gradient
 * stop or a platform color can be given where a FernColor is expected. Whether numbers count as
 * 8-bit values or as fractions depends on their type alone: {1, 0, 0} is almost black, while {1.0,
 * 0.0, 0.0} is red. Hue, saturation and brightness are computed from the components on demand.
 */
#pragma once

#include "Kitextras/RGBColor.h"
#include "Platform/Color.h"

#include <QString>

#include <string>
#include <vector>

// Code that converts from or to these types has to include their headers itself.
class TGColor;
class TGGradientColor;
template <typename T>
class TGSharedResource;

namespace Platform {
class GraphicsContext;
}

// Components run from 0 to 65535, so 16384 is about a quarter.
inline constexpr RGBColor kDkGrayRGB{16384, 16384, 16384};
inline constexpr RGBColor kGrayRGB{32768, 32768, 32768};
inline constexpr RGBColor kLtLtGrayRGB{57344, 57344, 57344};
inline constexpr RGBColor kGreenRGB{0, 65535, 0};
inline constexpr RGBColor kBlueRGB{0, 0, 65535};
inline constexpr RGBColor kMagentaRGB{65535, 0, 65535};
inline constexpr RGBColor kYellowRGB{65535, 65535, 0};
// The green is 128 * 257, just as From8Bit() stores an 8-bit 128.
inline constexpr RGBColor kFernGreenColor{0, 32896, 0};
inline constexpr RGBColor kPaleBlue{54484, 58853, 65535};

/// The color type of tools: 16 bits per component, opaque, with conversions from and to all other color
/// types. Integers are 8-bit values, floating-point numbers are 0 … 1.
class FernColor
{
public:
    /// White.
    constexpr FernColor() = default;
    // Values out of range are clamped, so 300 counts as 255. Integers and floating-point numbers
    // can't be mixed in one call, since the choice of constructor would be ambiguous.
    constexpr FernColor(int red, int green, int blue) : mRGB{From8Bit(red), From8Bit(green), From8Bit(blue)}
    {
    }
    FernColor(double red, double green, double blue);
    constexpr FernColor(const RGBColor& color) : mRGB(color) {}
    FernColor(const TGSharedResource<TGColor>& color);
    FernColor(const TGGradientColor& stop);
    FernColor(const Platform::Color& color);

    void Set(int red, int green, int blue) { *this = {red, green, blue}; }
    void Set(double red, double green, double blue) { *this = {red, green, blue}; }
    void Set(const FernColor& color) { *this = color; }
    void SetRed(int red) { mRGB.red = From8Bit(red); }
    void SetGreen(int green) { mRGB.green = From8Bit(green); }
    void SetBlue(int blue) { mRGB.blue = From8Bit(blue); }
    // Goes through the constructor for fractions, so that the component is converted just as in
    // Set(), and takes over that component alone.
    void SetRed(double red) { mRGB.red = FernColor(red, 0.0, 0.0).mRGB.red; }
    void SetGreen(double green) { mRGB.green = FernColor(0.0, green, 0.0).mRGB.green; }
    void SetBlue(double blue) { mRGB.blue = FernColor(0.0, 0.0, blue).mRGB.blue; }

    constexpr short Red8Bit() const { return To8Bit(mRGB.red); }
    constexpr short Green8Bit() const { return To8Bit(mRGB.green); }
    constexpr short Blue8Bit() const { return To8Bit(mRGB.blue); }
    constexpr RGBColor RGB() const { return mRGB; }
    Platform::Color GetNSColor(double alpha = 1) const;
    TGSharedResource<TGColor> ColorRef() const;
    /// Returns a text such as "#ff8000".
    QString HexString() const;
    // Compares the full 16 bits, so a color with three equal 8-bit values can still fail this
    // test.
    constexpr bool GrayScale() const { return mRGB.red == mRGB.green && mRGB.green == mRGB.blue; }

    // Hue, saturation and brightness are 0 … 1. The hue of a gray is 0.

    double Brightness() const;
    void GetHSB(double& hue, double& saturation, double& brightness) const;
    void SetHSB(double hue, double saturation, double brightness);
    void SetHue(double hue);
    void SetSaturation(double saturation);
    void SetBrightness(double brightness);
    /// 1 keeps the color, 0 makes it gray.
    void DeSaturate(double kept);

    void SetCGContextFillColor(Platform::GraphicsContext& context, double alpha = 1) const;
    void SetCGContextStrokeColor(Platform::GraphicsContext& context, double alpha = 1) const;
    void SetCGContextColor(Platform::GraphicsContext& context) const;

    friend constexpr bool operator==(const FernColor&, const FernColor&) = default;

private:
    // 255 * 257 is 65535, so the 8-bit range covers the 16-bit range exactly.
    static constexpr int k8BitStep = 257;
    static constexpr quint16 From8Bit(int value) { return quint16(qBound(0, value, 255) * k8BitStep); }
    // Rounds up between two steps: 32768 / 257 is about 127.5 and gives 128. Multiples of 257
    // return exactly what From8Bit() was given.
    static constexpr short To8Bit(quint16 value) { return short((value + k8BitStep - 1) / k8BitStep); }

    RGBColor mRGB = kWhiteRGB;
};

/// A share of 0 returns the first color, 1 the second.
quint16 BlendOneColor(quint16 first, quint16 second, double share);
RGBColor BlendColors(RGBColor first, RGBColor second, double share);
FernColor BlendFernColors(FernColor first, FernColor second, double share);
// A share of 0 returns the color unchanged; 1 returns white here and black from Darken().
FernColor Lighten(FernColor color, double share);
FernColor Darken(FernColor color, double share);
constexpr bool EqualFernColors(FernColor a, FernColor b)
{
    return a == b;
}

// clang-format off
constexpr FernColor KFernBlack()         { return kBlackRGB; }
constexpr FernColor KFernWhite()         { return kWhiteRGB; }
constexpr FernColor KFernBlue()          { return kBlueRGB; }
constexpr FernColor KFernCyan()          { return {11, 241, 239}; }
constexpr FernColor KFernMagenta()       { return kMagentaRGB; }
constexpr FernColor KFernYellow()        { return kYellowRGB; }
constexpr FernColor KPank()              { return {254, 204, 205}; }
constexpr FernColor KFernGold()          { return {255, 215, 0}; }
constexpr FernColor KFernSilver()        { return {192, 192, 192}; }
constexpr FernColor KEmbarrassedPurple() { return {168, 22, 197}; }
constexpr FernColor KDarkButtonBlue()    { return {29, 132, 251}; }
constexpr FernColor KLiteButtonBlue()    { return {109, 179, 238}; }
// clang-format on

// As set in the preferences.
FernColor KFernGuideline();
FernColor KFernHilite();

struct OneFernColor
{
    std::string name;
    FernColor color;
};

/// Sorts by hue.
bool operator<(const OneFernColor& a, const OneFernColor& b);

// The vector has no virtual destructor, so a list must not be deleted through a pointer to its
// base class.
class FernColorList : public std::vector<OneFernColor>
{
public:
    // The size is converted to a signed type before the subtraction, so an empty list gives -1.
    long LastIndex() const { return long(size()) - 1; }
    void AppendOneColor(const OneFernColor& color) { push_back(color); }
    void SortUp();
};
