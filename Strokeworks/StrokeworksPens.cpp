/*
 * Turns colors, patterns and images into paints and hands them, with pen and shadow settings, to
 * the graphics context. Setters that write to the context do nothing if it is null, and the
 * getters then return fixed defaults. Text color takes another path: it is kept in mState and
 * becomes a fill paint when a string is drawn. The pen color override is consulted when a stroke
 * or text color is set, so changing it later does not alter a paint that is already in the
 * context.
 */
#include "Kitextras/Colors.h"
#include "Strokeworks/TGStrokeworks.h"

#include <QImage>

#include <algorithm>

using Platform::Color;
using Platform::Paint;

namespace {

Paint ImagePaint(const Platform::GraphicsContext& target, const QImage& image, double alpha)
{
    // Device-independent size, so an image 200 pixels wide with a device pixel ratio of 2 repeats
    // after 100 units.
    const QRectF tile({0, 0}, image.deviceIndependentSize());
    return Paint::Tile(
        tile, target.PatternsToBase(),
        [image, tile](Platform::GraphicsContext& context) { context.DrawImage(image, tile); }, alpha);
}

} // namespace

void TGStrokeworks::SetStrokeColor(const Color& color, double alpha)
{
    const Color& override = mState.penColorOverride;
    // The override is taken as it is, so `alpha` has no effect while one is set.
    const Color stroke = override.IsNull() ? color.WithAlpha(alpha) : override;
    if (mContext && !stroke.IsNull())
        mContext->SetStrokePaint(stroke);
}

void TGStrokeworks::SetFillColor(const Color& color, double alpha)
{
    // The pen color override does not apply to fills.
    if (mContext && !color.IsNull())
        mContext->SetFillPaint(color.WithAlpha(alpha));
}

void TGStrokeworks::SetTextColor(const Color& color, double alpha)
{
    const Color& override = mState.penColorOverride;
    // Unlike for strokes, the override is also swapped on a black background and takes `alpha`: a
    // black override then gives white text.
    const Color text = MapFGAndBGColor(override.IsNull() ? color : override).WithAlpha(alpha);
    if (!text.IsNull())
        mState.textColor = text;
}

void TGStrokeworks::SetRGBPenColor(const RGBColor& color, double alpha)
{
    SetStrokeColor(ColorWithRGBColor(color), alpha);
}

void TGStrokeworks::SetRGBFillColor(const RGBColor& color, double alpha)
{
    SetFillColor(ColorWithRGBColor(color), alpha);
}

Color TGStrokeworks::MapFGAndBGColor(const Color& color) const
{
    using namespace Platform::Colors;
    if (!mState.blackBackGround)
        return color;
    // Both tests look at the original color, so a swapped color is not swapped back.
    return color == Black ? White : color == White ? Black : color;
}

Paint TGStrokeworks::PaintFor(const Pattern& pattern, const Color& foreground, const Color& background,
                              double alpha) const
{
    // With pattern scaling off, a zoom of 4 gives a scale of 0.25, which cancels the
    // magnification.
    return PatternPaint(pattern, ToRGBColor(MapFGAndBGColor(foreground)),
                        ToRGBColor(MapFGAndBGColor(background)), alpha, mScalePatterns ? 1 : 1 / mZoom);
}

void TGStrokeworks::SetStrokePattern(const Pattern& pattern, const Color& foreground, const Color& background,
                                     double alpha)
{
    // The override replaces the foreground, while the background color stays. PaintFor may still
    // swap either of them.
    const Color& override = mState.penColorOverride;
    if (mContext)
        mContext->SetStrokePaint(
            PaintFor(pattern, override.IsNull() ? foreground : override, background, alpha));
}

void TGStrokeworks::SetFillPattern(const Pattern& pattern, const Color& foreground, const Color& background,
                                   double alpha)
{
    if (mContext)
        mContext->SetFillPaint(PaintFor(pattern, foreground, background, alpha));
}

void TGStrokeworks::SetStrokePattern(const QImage& image, double alpha)
{
    if (mContext && !image.isNull())
        mContext->SetStrokePaint(ImagePaint(*mContext, image, alpha));
}

void TGStrokeworks::SetFillPattern(const QImage& image, double alpha)
{
    if (mContext && !image.isNull())
        mContext->SetFillPaint(ImagePaint(*mContext, image, alpha));
}

void TGStrokeworks::SetAlpha(double alpha)
{
    if (mContext)
        mContext->SetAlpha(alpha);
}

void TGStrokeworks::SetAntialias(bool antialias)
{
    if (mContext)
        mContext->SetAntialias(antialias);
}

bool TGStrokeworks::GetAntialias() const
{
    return !mContext || mContext->Antialias();
}

void TGStrokeworks::SetLineCap(Platform::PenCap cap)
{
    if (mContext)
        mContext->SetLineCap(cap);
}

Platform::PenCap TGStrokeworks::GetLineCap() const
{
    return mContext ? mContext->LineCap() : Platform::PenCap::Round;
}

void TGStrokeworks::SetLineJoin(Platform::PenJoin join)
{
    if (mContext)
        mContext->SetLineJoin(join);
}

void TGStrokeworks::SetMiterLimit(double limit)
{
    if (mContext)
        mContext->SetMiterLimit(limit);
}

void TGStrokeworks::SetLineWidth(double width)
{
    // The limits apply to the width after zooming. At zoom 4, a width of 500 becomes 2000, is cut
    // to 1000, and is set as 250. A width of 0 still gives a thin line.
    if (mContext)
        mContext->SetLineWidth(std::clamp(width * mZoom, 0.001, 1000.0) / mZoom);
}

void TGStrokeworks::PenNormal()
{
    SetLineWidth(1);
    // This goes through SetStrokeColor, so an override still wins over black.
    SetStrokeColor(Platform::Colors::Black);
}

void TGStrokeworks::TextNormal()
{
    // Sets the font but leaves the text color alone.
    SetTextFont(Platform::Font::User(12));
}

void TGStrokeworks::Normalize()
{
    PenNormal();
    TextNormal();
}

void TGStrokeworks::SetShadow(const TGPoint& offset, double blur)
{
    if (!mContext)
        return;
    if (offset.Null() && blur == 0)
        mContext->RemoveShadow();
    else
        mContext->SetShadow(offset, blur);
}

void TGStrokeworks::SetShadowWithColor(const TGPoint& offset, double blur, const Color& color, double alpha)
{
    if (!mContext)
        return;
    if (color.IsNull())
        mContext->RemoveShadow();
    else
        mContext->SetShadow(offset, blur, color.WithAlpha(alpha));
}

double GetPenSize()
{
    // Free functions have no TGStrokeworks to ask, so this reads whichever context is current.
    const Platform::GraphicsContext* context = Platform::GraphicsContext::Current();
    return context ? context->LineWidth() : 0;
}

double HalfPenSize()
{
    return GetPenSize() / 2;
}
