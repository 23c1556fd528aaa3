// Nothing in the program calls this.

#pragma once

#include "TessagramPro/Feedback/TipsSpec.h"
#include "TessagramPro/Text/TextLocation.h"

/// A small balloon for views that draw with the current graphics context.
class NSTipsSpec
{
public:
    NSTipsSpec(const QString& text, TGPoint point, aTipsColor scheme)
        : mText(text), mPoint(point), mScheme(scheme)
    {
    }

    void SetUpColors(aTipsColor scheme) { mScheme = scheme; }
    void SetTextLoc(aHTextLoc horizontal, aVTextLoc vertical);
    void FillAndShadowBalloon(const QPainterPath& outline) const;
    void DrawRoundedTips() const;

private:
    QString mText;
    TGPoint mPoint;
    aTipsColor mScheme;
    aHTextLoc mHorizontal = kTextHCenter;
    aVTextLoc mVertical = kTextVCenter;
};
