#pragma once

#include "Kitextras/RGBColor.h"
#include "Platform/Graphics/GraphicsContext.h"
#include "QuorCommon/TGRect.h"
#include "TessagramPro/Icons/IconPaths.h"

#include <QIcon>

class FernColor;
class TGObject;
struct TGTextAttributes;

namespace Platform {
class PdfPage;
}

/// Draws icons, docks and balloons: a graphics context with three pens, 16-bit colors, angles in degrees
/// toward +y, and some ready-made shapes. All state except the text color belongs to the context, and
/// operations do not restore it. Copies share the context, which the caller owns, and which must not be null.
class FernQuartzEnv
{
public:
    explicit FernQuartzEnv(Platform::GraphicsContext* context, RGBColor textColor = kBlackRGB)
        : mContext(context), mTextColor(textColor)
    {
    }
    FernQuartzEnv(const FernQuartzEnv&) = default;
    FernQuartzEnv& operator=(const FernQuartzEnv&) = default;
    virtual ~FernQuartzEnv() = default;

    Platform::GraphicsContext* Context() const { return mContext; }

    void SaveState() { mContext->Save(); }
    void RestoreState() { mContext->Restore(); }
    void ClipContext() { mContext->ClipToPath(); }
    void SetAntialiasOff() { mContext->SetAntialias(false); }
    void RestoreAntiAlias() { mContext->SetAntialias(true); }

    void SetLineWidth(double width) { mContext->SetLineWidth(width); }
    void SetFinePenSize() { SetLineWidth(0.5); }
    void SetStdPenSize() { SetLineWidth(1); }
    void SetBoldPenSize() { SetLineWidth(2); }
    void SetLineCap(Platform::PenCap cap) { mContext->SetLineCap(cap); }
    void SetLineJoin(Platform::PenJoin join) { mContext->SetLineJoin(join); }
    void SetDash(std::span<const double> lengths) { mContext->SetDash(lengths); }
    void SetDash(double phase, std::span<const double> lengths) { mContext->SetDash(lengths, phase); }

    // The alpha value of a color is ignored.
    void SetPenColor(RGBColor color);
    void SetPenColor(const Platform::Color& color);
    void SetFillColor(RGBColor color, double alpha = 1);
    void SetFillColor(const Platform::Color& color, double alpha = 1);
    /// Sets the color of the pen and the fill.
    void SetColor(RGBColor color);

    void AddPath(const QPainterPath& path) { mContext->AddPath(path); }
    void AddEllipseInRect(const TGRect& rect) { mContext->AddEllipse(rect); }
    void Stroke() { mContext->DrawPath(Platform::PathMode::Stroke); }
    void Fill() { mContext->DrawPath(Platform::PathMode::Fill); }
    void StrokeFill() { mContext->DrawPath(Platform::PathMode::FillStroke); }

    void DrawLine(TGPoint from, TGPoint to);
    void DrawHorzLine(TGPoint from, double length) { DrawLine(from, from + TGPoint(length, 0)); }
    void DrawVertLine(TGPoint from, double length) { DrawLine(from, from + TGPoint(0, length)); }
    /// Only visible with round or square caps.
    void DrawPixel(TGPoint point) { DrawLine(point, point); }
    /// An X, and a plus sign without antialiasing.
    void DrawCross(TGPoint center, double size);
    void DrawPointAt(TGPoint center, double size);

    void PaintRect(const QRectF& rect);
    void FrameRect(const QRectF& rect);
    void PaintFrameRect(const QRectF& rect);
    void PaintOval(const QRectF& rect);
    void PaintRoundRect(const QRectF& rect, double diameter);
    void FrameRoundRect(const QRectF& rect, double diameter);
    void PaintShadowRoundRect(const QRectF& rect, QSizeF offset, double blur, double diameter);
    /// Part of the circle that is as wide as the rectangle. PaintArc fills and strokes a sector.
    void FrameArc(const QRectF& rect, double start, double sweep);
    void PaintArc(const QRectF& rect, double start, double sweep);

    /// An arrowhead with its tip at the origin that points toward +x. With `curved`, its sides are concave.
    static void AddArrow(QPainterPath& path, double length, double halfWidth, bool curved, bool closed,
                         const QTransform* transform);
    static QPainterPath CreateArrowPath(double length, double halfWidth, bool curved, bool closed,
                                        const QTransform* transform);
    /// If `filled`, it is black inside, and the fill color stays black afterward.
    void DrawFullArrow(TGPoint tip, double length, double halfWidth, double degrees, bool curved,
                       bool filled);

    /// Draws one line for each unit, starting with `from` at the smallest x or y.
    void DrawHorizontalGradient(const QRectF& rect, FernColor from, FernColor to);
    void DrawVerticalGradient(const QRectF& rect, FernColor from, FernColor to);

    /// For callers that create text attributes. DrawText does not use this color.
    void SetTextColor(RGBColor color) { mTextColor = color; }
    Platform::Color TextColor() const;
    /// For contexts in which y increases upward (SetupText) or downward (SetupInvertedText).
    void SetupText() { mContext->SetTextMatrix({}); }
    void SetupInvertedText() { mContext->SetTextMatrix(QTransform::fromScale(1, -1)); }
    void SetTextPosition(TGPoint baseline) { mContext->SetTextPosition(baseline); }
    void DrawText(const QString& text, const TGTextAttributes& attributes);

    /// The top row of the image is at the larger y in the first function, and at the smaller y in the second.
    void DrawImageRefInRect(const QImage& image, const QRectF& rect);
    void DrawInvertedImageRefInRect(const QImage& image, const QRectF& rect);
    /// Works whether y increases upward or downward.
    void DrawUprightImage(const QImage& image, const QRectF& rect);
    /// Draws upright, aligned to device pixels, and as sharp as the device pixel ratio allows.
    void DrawPicture(const QIcon& picture, const QRectF& rect, QIcon::Mode look = QIcon::Normal);

    enum class PdfBox { Media, Crop };
    /// Centers the page in the rectangle, and makes it smaller if it does not fit. `rotation` is a multiple
    /// of 90 degrees clockwise, in addition to the page's own rotation.
    void MyDrawPDFPageInRect(const Platform::PdfPage& page, PdfBox box, const QRectF& rect, int rotation,
                             bool preserveAspectRatio);

    // These draw like the canvas, for previews.
    void DrawObj(const TGObject& object) const;
    void DrawGuideLine(TGPoint from, TGPoint to);
    void DrawStdHndl(TGPoint point);
    void DrawMiniHndl(TGPoint point);

    // The parts of a dock, in colors for a light or a dark desktop. The transform, which may be null, applies
    // to the shapes but not to the pen.
    void DrawButtonBackground(bool selected, const QRectF& rect, const QTransform* transform);
    void DrawYellowButtonBackground(const QRectF& rect, const QTransform* transform);
    /// Draws the shelf behind the buttons, from y = −1 to height + 2, in the middle of the view.
    void DrawButtonDock(const TGRect& view, double halfWidth, const QTransform* transform, double height);
    void DrawMiniGear(const QRectF& rect, const QTransform* transform, QIcon::Mode look = QIcon::Normal);

private:
    void DrawGradientLines(const QLineF& first, QPointF step, double extent, FernColor from, FernColor to);
    void DrawHandle(TGPoint point, double radius);

    Platform::GraphicsContext* mContext;
    RGBColor mTextColor;
};

/// Draws one line of text. The point is the center of its capitals. y must increase downward.
void DrawCentredText(FernQuartzEnv env, const QString& text, const TGTextAttributes& look, TGPoint centre);
