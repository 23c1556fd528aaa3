/*
 * Measures and draws single lines of text with the context's font and the text color kept in
 * mState. The DrawString functions draw at the pen position through DrawStringAtPoint and then
 * advance the pen, so consecutive calls continue on one line. Measuring also works without a
 * context, using a default font.
 */
#include "Strokeworks/ScopeGuards.h"
#include "Strokeworks/TGStrokeworks.h"

using Platform::Font;

DrawnTextMetrics::DrawnTextMetrics(const TGPoint& origin, const QString& text, const Platform::Font& font)
    : mSize(font.Width(text), font.LineHeight()), mOrigin(origin), mFont(font)
{
    const QRectF ink = font.InkBounds(text);
    // With the baseline at v = 100 and ink from -3 to 9, the top is 91 and the bottom 103.
    const double top = origin.v - ink.bottom(), bottom = origin.v - ink.top(); // y increases upward in `ink`
    mTextBounds = {origin.h, top, origin.h + mSize.width(), bottom};
    mGlyphBounds = {origin.h + ink.left(), top, origin.h + ink.right(), bottom};
}

void TGStrokeworks::SetTextFont(const Font& font)
{
    if (mContext)
        mContext->SetFont(font);
}

void TGStrokeworks::SetTextSize(double size)
{
    if (mContext)
        mContext->SetFontSize(size);
}

double TGStrokeworks::GetTextSize() const
{
    return mContext ? mContext->FontSize() : 12;
}

Font TGStrokeworks::GetFont() const
{
    return mContext ? mContext->Font() : Font("Times", 12);
}

void TGStrokeworks::SetTextMode(Platform::TextMode mode)
{
    if (mContext)
        mContext->SetTextMode(mode);
}

QSizeF TGStrokeworks::GlyphsSize(const QString& text) const
{
    const Font font = GetFont();
    return {font.Width(text), font.LineHeight()};
}

TGRect TGStrokeworks::GlyphBounds(const QString& text) const
{
    const QSizeF size = GlyphsSize(text);
    const TGPoint& pen = mState.penLocation;
    // The box stands on the baseline: a pen at (10, 50) and a size of 30 by 14 span 36 to 50
    // vertically.
    return {pen.h, pen.v - size.height(), pen.h + size.width(), pen.v};
}

double TGStrokeworks::StringWidth(const QString& text) const
{
    return text.isEmpty() ? 0 : GetFont().Width(text);
}

double TGStrokeworks::CharWidth(short character) const
{
    // The cast keeps the bits of a negative value, so -1 becomes code unit 65535.
    return StringWidth(QChar(quint16(character)));
}

DrawnTextMetrics TGStrokeworks::DrawStringAtPoint(const QString& text, const TGPoint& point)
{
    return DrawStringAtPoint(text, point, {GetFont(), mState.textColor});
}

DrawnTextMetrics TGStrokeworks::DrawStringAtPoint(const QString& text, const TGPoint& point,
                                                  const TGTextAttributes& attributes)
{
    if (mContext) {
        // Text is painted with the fill paint, so the state is saved to keep the caller's fill and
        // font.
        const StContextState saved(mContext);
        const StGeometryCTM geometry(this);
        mContext->SetFont(attributes.font);
        mContext->SetFillPaint(attributes.color);
        mContext->DrawText(text, point);
    }
    // Computed even without a context, and without the geometry transform.
    return DrawnTextMetrics(point, text, attributes.font);
}

DrawnTextMetrics TGStrokeworks::DrawString(const QString& text)
{
    return DrawString(text, {GetFont(), mState.textColor});
}

DrawnTextMetrics TGStrokeworks::DrawString(const QString& text, const TGTextAttributes& attributes)
{
    const DrawnTextMetrics metrics = DrawStringAtPoint(text, mState.penLocation, attributes);
    // Advances by the advance width, not the ink width, so spaces count too.
    mState.penLocation.h += metrics.Size().width();
    return metrics;
}
