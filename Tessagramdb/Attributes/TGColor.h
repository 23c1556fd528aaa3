#pragma once

#include "BMUtilities/CHashBase.h"
#include "BMUtilities/FourCharCode.h"
#include "Platform/Color.h"
#include "Tessagramdb/Attributes/TGSharedResource.h"

#include <QVariant>

class TGStreamBase;
struct RGBColor;

/// A colour of the drawing: of pens, fills, layers, hatches, shadows.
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

    /// What stands for the colour on a dark background.
    Platform::Color DarkModeColor() const;
    /// For the user interface: follows the windows.
    Platform::Color CurrentModeColor() const;
    /// For the drawing itself: dark only when the user wants drawings so.
    Platform::Color CurrentModeTGDBColor() const;

    operator Platform::Color() const { return mColor; }
    /// Components are cut to 16 bits, not rounded.
    operator RGBColor() const;
    operator QVariantMap() const;

    /// Drawing files hold no alpha: it reads as 1.
    void Put(TGStreamBase& stream) const;
    void Get(TGStreamBase& stream);

protected:
    quint64 SelfHashID() const override;

private:
    Platform::Color mColor = Platform::Colors::Black;
};

/// Black, and logged, when there is no dictionary.
Platform::Color TGRGBADictionaryToColor(const QVariant& dictionary);

const TGSharedResource<TGColor>& kBlackColor();
const TGSharedResource<TGColor>& kGrayColor();
const TGSharedResource<TGColor>& kWhiteColor();
const TGSharedResource<TGColor>& kRedColor();
const TGSharedResource<TGColor>& kGreenColor();
const TGSharedResource<TGColor>& kYellowColor();
