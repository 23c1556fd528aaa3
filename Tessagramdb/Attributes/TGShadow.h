/*
 * Holds alpha, offset, blur and color as one value whose hash covers all four, which is why the
 * setters go through Set instead of assigning the fields.
 */
#pragma once

#include "BMUtilities/CHashBase.h"
#include "BMUtilities/FourCharCode.h"
#include "QuorCommon/TGPoint.h"
#include "Tessagramdb/Attributes/TGColor.h"

#include <QVariantMap>

class DictionaryAdapter;

/// The shadow that an object casts on the objects below it.
class TGShadow : public CHashBase
{
public:
    static constexpr quint32 kClassCode = FourCharCode("CSha");

    TGShadow() = default;
    TGShadow(double alpha, const TGPoint& offset, double blur, const TGSharedResource<TGColor>& color)
        : mAlpha(alpha), mOffset(offset), mBlur(blur), mColor(color)
    {
    }
    TGShadow(DictionaryAdapter* adapter, const QVariant& dictionary);

    double Alpha() const { return mAlpha; }
    void SetAlpha(double alpha) { Set(mAlpha, alpha); }
    const TGPoint& Offset() const { return mOffset; }
    void SetOffset(const TGPoint& offset) { Set(mOffset, offset); }
    double Blur() const { return mBlur; }
    void SetBlur(double radius) { Set(mBlur, radius); }
    // May be null; the color is then left out of the dictionary and the hash starts from 0.
    const TGSharedResource<TGColor>& Color() const { return mColor; }
    void SetColor(const TGSharedResource<TGColor>& color) { Set(mColor, color); }

    // Get reads values in the order in which Put writes them, and both choose the layout by the
    // stream's version, so change them together.
    void Put(TGStreamBase& stream) const;
    void Get(TGStreamBase& stream);
    QVariantMap NSDictionaryAddingLeavesToContainer(DictionaryAdapter* adapter) const;

protected:
    quint64 SelfHashID() const override;

private:
    double mAlpha = 2.0 / 3;
    TGPoint mOffset{7.0710678118654755, 7.0710678118654755}; // 10 units at 45 degrees
    double mBlur = 0;
    TGSharedResource<TGColor> mColor = kBlackColor();
};
