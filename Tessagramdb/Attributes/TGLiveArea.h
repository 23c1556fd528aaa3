#pragma once

#include "BMUtilities/CHashBase.h"
#include "BMUtilities/FourCharCode.h"
#include "BMUtilities/TGUnitRecord.h"
#include "Platform/Text/Font.h"
#include "Tessagramdb/Attributes/TGColor.h"

#include <QVariantMap>

class DictionaryAdapter;

/// The label in the middle of an object that shows its current area, perimeter, or both.
class TGLiveArea : public CHashBase
{
public:
    static constexpr quint32 kClassCode = FourCharCode("liar");

    TGLiveArea() : TGLiveArea(kAcres, 6) {}
    TGLiveArea(EAreaUnits units, EAccuracy accuracy);
    TGLiveArea(DictionaryAdapter* adapter, const QVariant& dictionary);

    EAreaUnits AreaUnits() const { return mAreaUnits; }
    void SetAreaUnits(EAreaUnits units) { Set(mAreaUnits, units); }
    EAccuracy AreaAccuracy() const { return mAreaAccuracy; }
    void SetAreaAccuracy(EAccuracy accuracy) { Set(mAreaAccuracy, accuracy); }
    const Platform::Font& TextFont() const { return mTextFont; }
    void SetTextFont(const Platform::Font& font) { Set(mTextFont, font); }
    /// The text size that is used; the size of TextFont() is ignored.
    double TextSize() const { return mTextSize; }
    void SetTextSize(double size) { Set(mTextSize, size); }
    bool ShowArea() const { return mShowArea; }
    void SetShowArea(bool show) { Set(mShowArea, show); }
    bool ShowPerim() const { return mShowPerimeter; }
    void SetShowPerim(bool show) { Set(mShowPerimeter, show); }
    const TGSharedResource<TGColor>& Color() const { return mColor; }
    void SetColor(const TGSharedResource<TGColor>& color) { Set(mColor, color); }

    /// Ignores the colors.
    bool operator==(const TGLiveArea& other) const;

    /// Does not contain the font, which drawing files store separately.
    void Put(TGStreamBase& stream) const;
    void Get(TGStreamBase& stream);
    QVariantMap NSDictionaryAddingLeavesToContainer(DictionaryAdapter* adapter) const;

protected:
    quint64 SelfHashID() const override;

private:
    EAreaUnits mAreaUnits;
    EAccuracy mAreaAccuracy;
    Platform::Font mTextFont{QStringLiteral("Helvetica"), 12};
    double mTextSize = 12;
    bool mShowArea = false;
    bool mShowPerimeter = false;
    TGSharedResource<TGColor> mColor = kBlackColor();
    TGPoint mTextOffset; // unused, but read and saved again
};
