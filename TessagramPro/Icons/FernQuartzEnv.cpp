/*
 * Draws lines, shapes, arrows, gradients, text, images and PDF pages on the graphics context
 * behind mContext. Shapes built as a path are painted by Fill, Stroke or StrokeFill with the
 * current paints and line width, so callers set these first. The color setters, gradients, guide
 * lines, handles and filled arrows leave their paint behind. Transforms and shadows are set under
 * a StContextState, which takes them back when the method ends.
 */
#include "TessagramPro/Icons/FernQuartzEnv.h"

#include "Kitextras/Colors.h"
#include "Platform/Pdf/PdfPage.h"
#include "Strokeworks/ScopeGuards.h"
#include "TessagramPro/Feedback/ToolColors.h"
#include "TessagramPro/Icons/IconShapes.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QImage>

namespace {

/// Slightly more than the distance between the lines, so that there are no gaps.
constexpr double kGradientLineWidth = 1.1;
constexpr double kMostGradientLines = 32767;
constexpr double kMiniHandleRadius = 2;

} // namespace

void FernQuartzEnv::SetPenColor(RGBColor color)
{
    SetPenColor(ColorWithRGBColor(color));
}

void FernQuartzEnv::SetPenColor(const Platform::Color& color)
{
    // The pen is opaque whatever alpha the color has; translucency is left to the fill.
    mContext->SetStrokePaint(color.WithAlpha(1));
}

void FernQuartzEnv::SetFillColor(RGBColor color, double alpha)
{
    SetFillColor(ColorWithRGBColor(color), alpha);
}

void FernQuartzEnv::SetFillColor(const Platform::Color& color, double alpha)
{
    mContext->SetFillPaint(color.WithAlpha(alpha));
}

void FernQuartzEnv::SetColor(RGBColor color)
{
    SetPenColor(color);
    SetFillColor(color);
}

void FernQuartzEnv::DrawLine(TGPoint from, TGPoint to)
{
    mContext->StrokeLine(from, to);
}

void FernQuartzEnv::DrawCross(TGPoint center, double size)
{
    QPainterPath cross;
    AddCrossPt(cross, center, size);
    AddPath(cross);
    Stroke();
}

void FernQuartzEnv::DrawPointAt(TGPoint center, double size)
{
    QPainterPath plus;
    AddPt(plus, center, size);
    // Has to last until Stroke, since the path is painted there and not when it is added.
    SetAntialiasOff();
    AddPath(plus);
    Stroke();
    RestoreAntiAlias();
}

void FernQuartzEnv::PaintRect(const QRectF& rect)
{
    mContext->AddRect(rect);
    Fill();
}

void FernQuartzEnv::FrameRect(const QRectF& rect)
{
    mContext->StrokeRect(rect);
}

void FernQuartzEnv::PaintFrameRect(const QRectF& rect)
{
    mContext->AddRect(rect);
    StrokeFill();
}

void FernQuartzEnv::PaintOval(const QRectF& rect)
{
    mContext->AddEllipse(rect);
    Fill();
}

void FernQuartzEnv::PaintRoundRect(const QRectF& rect, double diameter)
{
    AddPath(IconShapes::Box(rect, diameter / 2));
    Fill();
}

void FernQuartzEnv::FrameRoundRect(const QRectF& rect, double diameter)
{
    AddPath(IconShapes::Box(rect, diameter / 2));
    Stroke();
}

void FernQuartzEnv::PaintShadowRoundRect(const QRectF& rect, QSizeF offset, double blur, double diameter)
{
    const StContextState state(mContext);
    mContext->SetShadow({offset.width(), offset.height()}, blur);
    PaintRoundRect(rect, diameter);
}

void FernQuartzEnv::FrameArc(const QRectF& rect, double start, double sweep)
{
    QPainterPath arc;
    // The radius comes from the width alone, so a rectangle that is not square still gives a
    // circular arc about its center.
    AddRelativeArc(arc, rect.center(), rect.width() / 2, start, sweep);
    AddPath(arc);
    Stroke();
}

void FernQuartzEnv::PaintArc(const QRectF& rect, double start, double sweep)
{
    QPainterPath slice(rect.center());
    AddRelativeArc(slice, rect.center(), rect.width() / 2, start, sweep);
    slice.closeSubpath();
    AddPath(slice);
    StrokeFill();
}

void FernQuartzEnv::AddArrow(QPainterPath& path, double length, double halfWidth, bool curved, bool closed,
                             const QTransform* transform)
{
    path.addPath(CreateArrowPath(length, halfWidth, curved, closed, transform));
}

QPainterPath FernQuartzEnv::CreateArrowPath(double length, double halfWidth, bool curved, bool closed,
                                            const QTransform* transform)
{
    // The tip is the origin, so a transform can turn the head about it. Length 6 and half width 2
    // put the first corner at (-6, 2).
    QPainterPath head({-1, 1}); // x in lengths, y in half widths
    if (curved) {
        head.cubicTo(-0.8, 0.32, -0.51, 0.15, 0, 0);
        head.cubicTo(-0.51, -0.15, -0.8, -0.32, -1, -1);
    } else {
        head.lineTo(0, 0);
        head.lineTo(-1, -1);
    }
    if (curved && closed) {
        // The back edge bows inward, to 0.84 of the length at the axis. A straight head gets a
        // straight back from closeSubpath.
        head.cubicTo(-0.86, -0.32, -0.84, -0.16, -0.84, 0);
        head.cubicTo(-0.84, 0.16, -0.86, 0.32, -1, 1);
    }
    if (closed)
        head.closeSubpath();
    // Qt applies the left factor first: the head is scaled about its tip before it is placed. The
    // other order would scale the position too.
    return (QTransform::fromScale(length, halfWidth) * TransformOrIdentity(transform)).map(head);
}

void FernQuartzEnv::DrawFullArrow(TGPoint tip, double length, double halfWidth, double degrees, bool curved,
                                  bool filled)
{
    const QTransform place = TranslateRotate(tip, degrees);
    AddPath(CreateArrowPath(length, halfWidth, curved, filled, &place));
    if (!filled)
        return Stroke();
    SetFillColor(kBlackRGB);
    StrokeFill();
}

void FernQuartzEnv::DrawHorizontalGradient(const QRectF& rect, FernColor from, FernColor to)
{
    DrawGradientLines({rect.topLeft(), rect.bottomLeft()}, {1, 0}, rect.width(), from, to);
}

void FernQuartzEnv::DrawVerticalGradient(const QRectF& rect, FernColor from, FernColor to)
{
    DrawGradientLines({rect.topLeft(), rect.topRight()}, {0, 1}, rect.height(), from, to);
}

void FernQuartzEnv::DrawGradientLines(const QLineF& first, QPointF step, double extent, FernColor from,
                                      FernColor to)
{
    SetLineWidth(kGradientLineWidth);
    for (int i = 0; i + 1 <= extent && i < kMostGradientLines; ++i) {
        SetPenColor(BlendFernColors(from, to, i / extent).RGB());
        DrawLine(first.p1() + step * i, first.p2() + step * i);
    }
}

Platform::Color FernQuartzEnv::TextColor() const
{
    return ColorWithRGBColor(mTextColor);
}

void FernQuartzEnv::DrawText(const QString& text, const TGTextAttributes& attributes)
{
    // Does not save and restore the whole state, since the text position must advance.
    const Platform::Paint fill = mContext->FillPaint();
    const Platform::Font font = mContext->Font();
    mContext->SetFillPaint(attributes.color);
    mContext->SetFont(attributes.font);
    mContext->DrawText(text);
    mContext->SetFont(font);
    mContext->SetFillPaint(fill);
}

void FernQuartzEnv::DrawImageRefInRect(const QImage& image, const QRectF& rect)
{
    if (!image.isNull())
        mContext->DrawImage(image, rect);
}

void FernQuartzEnv::DrawInvertedImageRefInRect(const QImage& image, const QRectF& rect)
{
    const StContextState state(mContext);
    // Maps y to top + bottom - y, which turns the picture over but keeps it in its rectangle: with
    // edges at 10 and 30, 10 becomes 30 and 30 becomes 10.
    mContext->Concat(TranslateScale(0, rect.top() + rect.bottom(), 1, -1));
    DrawImageRefInRect(image, rect);
}

void FernQuartzEnv::DrawUprightImage(const QImage& image, const QRectF& rect)
{
    if (mContext->CTM().m22() < 0)
        DrawInvertedImageRefInRect(image, rect);
    else
        DrawImageRefInRect(image, rect);
}

void FernQuartzEnv::DrawPicture(const QIcon& picture, const QRectF& rect, QIcon::Mode look)
{
    const QTransform toPixels = mContext->ToPixels();
    const QRectF exact = toPixels.mapRect(rect);
    // A ratio of 1.0 asks for one image pixel per device pixel. QIcon may return a smaller image
    // than requested, hence the centering by its own size below.
    const QImage image = picture.pixmap(exact.size().toSize(), 1.0, look).toImage();
    const QPointF corner = exact.center() - QPointF(image.width(), image.height()) / 2;
    // Aligns the image with whole device pixels. Adding 0.25 rounds up from a fraction of 0.75 on,
    // so 10.5 becomes 10 and 10.8 becomes 11.
    const QRectF pixels(std::floor(corner.x() + 0.25), std::floor(corner.y() + 0.25), image.width(),
                        image.height());
    DrawUprightImage(image, toPixels.inverted().mapRect(pixels));
}

void FernQuartzEnv::MyDrawPDFPageInRect(const Platform::PdfPage& page, PdfBox box, const QRectF& rect,
                                        int rotation, bool preserveAspectRatio)
{
    const QRectF shown = box == PdfBox::Crop ? page.CropBox() : page.MediaBox();
    // An empty box would make the divisions below divide by zero.
    if (shown.isEmpty())
        return;
    const QTransform turn = QTransform().rotate(-(page.Rotation() + rotation));
    const QSizeF turned = turn.mapRect(shown).size();
    // At most 1, so pages shrink but are not enlarged. An 800 by 600 page in 400 by 400 gets 0.5
    // and 0.67, or 0.5 twice if the proportions are kept.
    double sx = std::min(1.0, rect.width() / turned.width());
    double sy = std::min(1.0, rect.height() / turned.height());
    if (preserveAspectRatio)
        sx = sy = std::min(sx, sy);

    const StContextState state(mContext);
    // Read from left to right: center the page on the origin, turn it, then scale it and move it
    // to the rectangle. Scaling follows the turn because sx and sy come from the turned size.
    mContext->Concat(TranslateScale(-shown.center(), 1, 1) * turn * TranslateScale(rect.center(), sx, sy));
    // Follows Concat because shown is in the page's own coordinates.
    mContext->ClipToRect(shown);
    page.Draw(*mContext);
}

void FernQuartzEnv::DrawGuideLine(TGPoint from, TGPoint to)
{
    SetPenColor(TGUserDefaults::GuidelineColor());
    DrawLine(from, to);
}

void FernQuartzEnv::DrawStdHndl(TGPoint point)
{
    DrawHandle(point, TGUserDefaults::SelectionHandleRadius());
}

void FernQuartzEnv::DrawMiniHndl(TGPoint point)
{
    DrawHandle(point, kMiniHandleRadius);
}

void FernQuartzEnv::DrawHandle(TGPoint point, double radius)
{
    SetAntialiasOff();
    SetFillColor(TGUserDefaults::HiliteColor());
    // Whole coordinates and no antialiasing give sharp edges: a radius of 2 at (10.7, 5.2) fills 8
    // to 12 by 3 to 7.
    PaintRect(TGRect(TGPoint(std::trunc(point.h), std::trunc(point.v)), radius, radius));
    RestoreAntiAlias();
}

void DrawCentredText(FernQuartzEnv env, const QString& text, const TGTextAttributes& look, TGPoint centre)
{
    env.SetupInvertedText();
    // Text starts at the left end of its baseline, so a width of 30 and a cap height of 8 shift it
    // by (-15, 4). Capitals end up centered; descenders do not count.
    env.SetTextPosition(centre + TGPoint(-look.font.Width(text), look.font.CapHeight()) / 2);
    env.DrawText(text, look);
}
