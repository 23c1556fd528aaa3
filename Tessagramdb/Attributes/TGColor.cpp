/*
 * Wraps a platform color so that it can be shared, hashed and stored, and picks its variant for
 * light or dark display. The stored color is always the light one; dark variants are computed on
 * request and never written back. Dictionaries go through RGBA helpers, while streams carry only
 * an RGBColor.
 */
#include "Tessagramdb/Attributes/TGColor.h"

#include "BMUtilities/TGStreamBase.h"
#include "Kitextras/Colors.h"
#include "Platform/Appearance.h"
#include "QuorCommon/Crc64.h"
#include "QuorCommon/TGLog.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

TGColor::TGColor(const RGBColor& color) : mColor(ColorWithRGBColor(color)) {}

TGColor::TGColor(const QVariant& dictionary) : mColor(TGRGBADictionaryToColor(dictionary)) {}

void TGColor::SetColor(const Platform::Color& color)
{
    mColor = color;
    SetChanged();
}

Platform::Color TGColor::DarkModeColor() const
{
    return ToDarkMode(mColor);
}

Platform::Color TGColor::CurrentModeColor() const
{
    return Platform::IsDarkMode() ? DarkModeColor() : mColor;
}

// The result is dark only if both the user's setting and the current appearance ask for it. With
// either one off, mColor is returned unchanged.
Platform::Color TGColor::CurrentModeTGDBColor() const
{
    return TGUserDefaults::InDarkModeUseDarkBackground() ? CurrentModeColor() : mColor;
}

TGColor::operator RGBColor() const
{
    return ToRGBColor(mColor);
}

TGColor::operator QVariantMap() const
{
    return RGBADictionary(mColor);
}

// Alpha is included, so two colors that differ only in opacity remain separate shared values.
quint64 TGColor::SelfHashID() const
{
    const double components[] = {mColor.Red(), mColor.Green(), mColor.Blue(), mColor.Alpha()};
    return crc64(0, components, sizeof components);
}

void TGColor::Put(TGStreamBase& stream) const
{
    // These two fixed values precede the components. Get() discards them but must still read them,
    // or the components would be taken from the wrong position.
    stream.PutBool(true);
    stream.PutSInt32(1);
    stream.PutRGBColor(*this);
}

void TGColor::Get(TGStreamBase& stream)
{
    stream.GetBool();
    stream.GetSInt32();
    SetColor(ColorWithRGBColor(stream.GetRGBColor()));
}

Platform::Color TGRGBADictionaryToColor(const QVariant& dictionary)
{
    // Only an invalid QVariant counts as missing. A valid one that holds no map becomes an empty
    // map and is passed on.
    if (!dictionary.isValid()) {
        TGLogError("NULL dictionary");
        return Platform::Colors::Black;
    }
    return ColorWithRGBADictionary(dictionary.toMap());
}

// A static inside a function is created on the first call, so other static objects can use these
// colors during their own construction, whatever the order of source files.
const TGSharedResource<TGColor>& kBlackColor()
{
    static const TGSharedResource<TGColor> color{TGColor(Platform::Colors::Black)};
    return color;
}

const TGSharedResource<TGColor>& kGrayColor()
{
    static const TGSharedResource<TGColor> color{TGColor(Platform::Colors::Gray)};
    return color;
}

const TGSharedResource<TGColor>& kWhiteColor()
{
    static const TGSharedResource<TGColor> color{TGColor(Platform::Colors::White)};
    return color;
}

const TGSharedResource<TGColor>& kRedColor()
{
    static const TGSharedResource<TGColor> color{TGColor(Platform::Colors::Red)};
    return color;
}

const TGSharedResource<TGColor>& kGreenColor()
{
    static const TGSharedResource<TGColor> color{TGColor(Platform::Colors::Green)};
    return color;
}

const TGSharedResource<TGColor>& kYellowColor()
{
    static const TGSharedResource<TGColor> color{TGColor(Platform::Colors::Yellow)};
    return color;
}
