#pragma once

#include "Platform/Font.h"
#include "QuorCommon/TGRect.h"

#include <QByteArray>

#include <memory>

/// Rich text on the drawing: the content of an advanced-text object, and of text that runs along a path.
class TGText
{
public:
    TGText() = default;
    TGText(const TGRect& bounds, bool isCaption);
    virtual ~TGText();

    virtual std::unique_ptr<TGText> Clone() const;

    /// The text rectangle before it is turned.
    const TGRect& Bounds() const { return mBounds; }
    void SetBounds(const TGRect& bounds, bool recalculate = true);
    virtual void Offset(const TGPoint& displacement);
    /// In radians, about the middle of the bounds.
    double Angle() const { return mAngle; }
    void SetAngle(double angle) { mAngle = angle; }
    /// A caption is as wide as its longest line; a paragraph has a width of its own and wraps.
    bool IsCaption() const { return mIsCaption; }

    /// Of the first character.
    Platform::Font FirstFont() const;
    // Of the whole text.
    void SetFont(const Platform::Font& font);
    void SetFontSize(double size);
    void SetFontTraits(unsigned long traits);

protected:
    TGText(const TGText&) = default;
    TGText& operator=(const TGText&) = default;

private:
    QByteArray mData;
    TGRect mBounds;
    double mAngle = 0;
    bool mIsCaption = false;
};
