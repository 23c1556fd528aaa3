/*
 * Draws a line of text in a rounded balloon near a point, using the current graphics context;
 * without one, nothing happens.
 */
#include "TessagramPro/Feedback/NSTipsSpec.h"

#include "Strokeworks/ScopeGuards.h"
#include "TessagramPro/Feedback/TipsShapes.h"

void NSTipsSpec::SetTextLoc(aHTextLoc horizontal, aVTextLoc vertical)
{
    mHorizontal = horizontal;
    mVertical = vertical;
}

void NSTipsSpec::FillAndShadowBalloon(const QPainterPath& outline) const
{
    ::FillAndShadowBalloon(outline, mScheme);
}

void NSTipsSpec::DrawRoundedTips() const
{
    Platform::GraphicsContext* const context = Platform::GraphicsContext::Current();
    if (!context)
        return;
    const Platform::Font font(u"Times-Roman"_qs, 12);
    const QSizeF size(font.Width(mText), font.LineHeight());
    const double dv = mVertical == kTextTop ? 30 : mVertical == kTextBottom ? -50 : 0;
    // The text moves left by half its width times the value of mHorizontal: 0 starts it at the
    // point, 1 centers it and 2 ends it there.
    const QRectF text(mPoint + TGPoint(-size.width() * int(mHorizontal) / 2, dv), size);
    const double radius = size.height() / 2;

    const StContextState state(context);
    // The balloon must come first, or it would cover the text.
    DrawNSTipsRoundRect(text.adjusted(-radius, -2, radius, 2), radius, mScheme);
    context->SetFont(font);
    context->SetFillPaint(Platform::Colors::Black);
    context->DrawText(mText,
                      text.topLeft() + QPointF(0, context->IsFlipped() ? font.Ascent() : -font.Descent()));
}
