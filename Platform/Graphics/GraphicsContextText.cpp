/*
 * Draws single lines of text and keeps the settings for them. Both forms of DrawText build a
 * matrix from the line to user space and pass it to PaintText, which lets QPainter draw the glyphs
 * or paints their outlines as a path. The text position is kept outside GraphicsState, unlike the
 * font, mode and text matrix.
 */
#include "Platform/Graphics/GraphicsContextPrivate.h"

#include <algorithm>
#include <cmath>

namespace Platform {

namespace {

/// QPainter caches images of glyphs that cover few pixels. That fails if the matrix stretches those few
/// pixels into a long row.
bool IsFarStretched(const QTransform& matrix)
{
    constexpr double kFar = 100;
    // Compares the square of the longer row with the area. A scale of 300 by 2 gives 90000 against
    // 100 * 600, which is too far; 200 by 4 gives 40000 against 80000, which is not.
    const double longest = std::max(matrix.m11() * matrix.m11() + matrix.m12() * matrix.m12(),
                                    matrix.m21() * matrix.m21() + matrix.m22() * matrix.m22());
    // Negated so that NaN counts as stretched too.
    return !(longest <= kFar * std::abs(matrix.determinant()));
}

} // namespace

void GraphicsContext::SetFont(const Platform::Font& font)
{
    d->state.font = font;
}

const Platform::Font& GraphicsContext::Font() const
{
    return d->state.font;
}

void GraphicsContext::SetFontSize(double size)
{
    d->state.font = d->state.font.WithSize(size);
}

double GraphicsContext::FontSize() const
{
    return d->state.font.Size();
}

void GraphicsContext::SetTextMode(TextMode mode)
{
    d->state.textMode = mode;
}

void GraphicsContext::SetTextMatrix(const QTransform& matrix)
{
    d->state.textMatrix = matrix;
}

void GraphicsContext::SetTextPosition(QPointF position)
{
    d->textPosition = position;
}

QSizeF GraphicsContext::TextSize(const QString& text) const
{
    return {Font().Width(text), Font().LineHeight()};
}

void GraphicsContext::DrawText(const QString& text, QPointF baseline)
{
    // PaintText mirrors the glyphs vertically, and the -1 cancels that in a flipped context.
    d->PaintText(text, {1, 0, 0, IsFlipped() ? -1.0 : 1.0, baseline.x(), baseline.y()});
}

void GraphicsContext::DrawText(const QString& text)
{
    const QTransform& matrix = d->state.textMatrix;
    // The translation comes second, so the text matrix does not scale or turn the position.
    const QTransform lineToUser =
        matrix * QTransform::fromTranslate(d->textPosition.x(), d->textPosition.y());
    d->PaintText(text, lineToUser);
    // Subtracting the mapped origin removes the matrix's own translation: a width of 30 at scale 2
    // advances by 60. Invisible text advances the position as well.
    d->textPosition += matrix.map(QPointF(Font().Width(text), 0)) - matrix.map(QPointF());
}

void GraphicsContext::Private::PaintText(const QString& text, const QTransform& lineToUser)
{
    const Platform::Font& font = state.font;
    if (text.isEmpty() || state.textMode == TextMode::Invisible || !(font.Size() > 0))
        return;
    // The font has a fixed size in whole pixels, and is scaled to the wanted size.
    const double scale = font.Size() / Platform::Font::PixelSize;
    const QTransform lineToBase = lineToUser * state.matrix;
    const QTransform glyphsToBase = QTransform::fromScale(scale, -scale) * lineToBase;

    if (state.textMode != TextMode::Fill || state.fillPaint.Texture() || IsFarStretched(glyphsToBase)) {
        // Indexed by the text mode; Invisible has already returned above.
        static constexpr PathMode modes[] = {PathMode::Fill, PathMode::Stroke, PathMode::FillStroke};
        QPainterPath glyphs;
        glyphs.addText(QPointF(), font.ToQFont(), text);
        glyphs.setFillRule(Qt::WindingFill);
        return PaintPath(glyphsToBase.map(glyphs), modes[int(state.textMode)]);
    }
    PaintWithShadow(
        Ink::Paints, [&] { return lineToBase.mapRect(font.InkBounds(text)); },
        [&] {
            // The brush is fetched within the drawing, because a shadow may be drawn by running it
            // with other paints in the state.
            double opacity;
            const QBrush brush = Brush(state.fillPaint, &opacity);
            surface.SetTransform(glyphsToBase * surface.fromBase);
            surface.SetOpacity(opacity);
            surface.SetHint(QPainter::TextAntialiasing, state.antialias);
            surface.painter->setFont(font.ToQFont());
            // Textured fills took the path branch, so a plain color is enough here.
            surface.painter->setPen(brush.color());
            surface.painter->drawText(QPointF(), text);
        });
}

} // namespace Platform
