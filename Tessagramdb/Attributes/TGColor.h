#pragma once

#include "BMUtilities/CHashBase.h"
#include "BMUtilities/FourCharCode.h"
#include "Platform/Color.h"
#include "Tessagramdb/Attributes/TGSharedResource.h"

#include <QVariant>

class TGStreamBase;
struct RGBColor;

/// A color in the drawing: of a pen, fill, layer, hatch or shadow.
class TGColor : public CHashBase
{
public:
    static constexpr quint32 kClassCode = FourCharCode("CMCo");

    TGColor() = default;
    explicit TGColor(const Platform::Color& color) : mColor(color) {}
    explicit TGColor(const RGBColor& color);
    explicit TGColor(const QVariant& dictionary);

    const Platform::Color& Color() const { return mColor; }
    void SetColor(const Platform::Color& color);

    /// The color that replaces this one on a dark background.
    Platform::Color DarkModeColor() const;
    /// The color for the user interface, which is light or dark like its windows.
    Platform::Color CurrentModeColor() const;
    /// The color for the drawing, which is dark only if the user has chosen dark drawings.
    Platform::Color CurrentModeTGDBColor() const;

    operator Platform::Color() const { return mColor; }
    /// Components are truncated to 16 bits, not rounded.
    operator RGBColor() const;
    operator QVariantMap() const;

    /// Drawing files do not store alpha, so it is 1 after reading.
    void Put(TGStreamBase& stream) const;
    void Get(TGStreamBase& stream);

protected:
    quint64 SelfHashID() const override;

private:
    Platform::Color mColor = Platform::Colors::Black;
};

/// Returns black and logs an error if there is no dictionary.
Platform::Color TGRGBADictionaryToColor(const QVariant& dictionary);

const TGSharedResource<TGColor>& kBlackColor();
const TGSharedResource<TGColor>& kGrayColor();
const TGSharedResource<TGColor>& kWhiteColor();
const TGSharedResource<TGColor>& kRedColor();
const TGSharedResource<TGColor>& kGreenColor();
const TGSharedResource<TGColor>& kYellowColor();
