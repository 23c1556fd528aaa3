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

/// What icons, docks and balloons are drawn with: a graphics context with three pens, 16-bit colours, angles
/// in degrees toward +y, and some ready-made shapes. All state but the text colour is the context's, and
/// stays as an operation leaves it. Copies share the context, which is the caller's and never null.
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

    // A colour's own alpha is dropped.
    void SetPenColor(RGBColor color);
    void SetPenColor(const Platform::Color& color);
    void SetFillColor(RGBColor color, double alpha = 1);
    void SetFillColor(const Platform::Color& color, double alpha = 1);
    /// Of pen and fill.
    void SetColor(RGBColor color);

    void AddPath(const QPainterPath& path) { mContext->AddPath(path); }
    void AddEllipseInRect(const TGRect& rect) { mContext->AddEllipse(rect); }
    void Stroke() { mContext->DrawPath(Platform::PathMode::Stroke); }
    void Fill() { mContext->DrawPath(Platform::PathMode::Fill); }
    void StrokeFill() { mContext->DrawPath(Platform::PathMode::FillStroke); }

    void DrawLine(TGPoint from, TGPoint to);
    void DrawHorzLine(TGPoint from, double length) { DrawLine(from, from + TGPoint(length, 0)); }
    void DrawVertLine(TGPoint from, double length) { DrawLine(from, from + TGPoint(0, length)); }
    /// Seen only with round or square caps.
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
    /// Of the circle that is as wide as the rectangle. The painted one is a slice, filled and stroked.
    void FrameArc(const QRectF& rect, double start, double sweep);
    void PaintArc(const QRectF& rect, double start, double sweep);

    /// An arrowhead with its tip at the origin that points along +x; curved, its flanks are hollow.
    static void AddArrow(QPainterPath& path, double length, double halfWidth, bool curved, bool closed,
                         const QTransform* transform);
    static QPainterPath CreateArrowPath(double length, double halfWidth, bool curved, bool closed,
                                        const QTransform* transform);
    /// Filled, it is black inside, and the fill colour stays so.
    void DrawFullArrow(TGPoint tip, double length, double halfWidth, double degrees, bool curved,
                       bool filled);

    /// One line for each unit, beginning with `from` at the least x or y.
    void DrawHorizontalGradient(const QRectF& rect, FernColor from, FernColor to);
    void DrawVerticalGradient(const QRectF& rect, FernColor from, FernColor to);

    /// For callers to build their attributes from: DrawText does not use it.
    void SetTextColor(RGBColor color) { mTextColor = color; }
    Platform::Color TextColor() const;
    /// Where y grows up, and where it grows down.
    void SetupText() { mContext->SetTextMatrix({}); }
    void SetupInvertedText() { mContext->SetTextMatrix(QTransform::fromScale(1, -1)); }
    void SetTextPosition(TGPoint baseline) { mContext->SetTextPosition(baseline); }
    void DrawText(const QString& text, const TGTextAttributes& attributes);

    /// With the top row toward larger y, and toward smaller y.
    void DrawImageRefInRect(const QImage& image, const QRectF& rect);
    void DrawInvertedImageRefInRect(const QImage& image, const QRectF& rect);
    /// Whichever way y grows.
    void DrawUprightImage(const QImage& image, const QRectF& rect);
    /// Upright, on whole pixels of the device and as sharp as they allow.
    void DrawPicture(const QIcon& picture, const QRectF& rect, QIcon::Mode look = QIcon::Normal);

    enum class PdfBox { Media, Crop };
    /// Centred in the rectangle, and made smaller where it does not fit. `rotation`, a multiple of 90 degrees
    /// clockwise, comes on top of the page's own.
    void MyDrawPDFPageInRect(const Platform::PdfPage& page, PdfBox box, const QRectF& rect, int rotation,
                             bool preserveAspectRatio);

    // As the canvas shows them, for previews.
    void DrawObj(const TGObject& object) const;
    void DrawGuideLine(TGPoint from, TGPoint to);
    void DrawStdHndl(TGPoint point);
    void DrawMiniHndl(TGPoint point);

    // The parts of a dock, in the colours of a light or a dark desktop. The transform, which may be null,
    // moves the shapes and leaves the pen alone.
    void DrawButtonBackground(bool selected, const QRectF& rect, const QTransform* transform);
    void DrawYellowButtonBackground(const QRectF& rect, const QTransform* transform);
    /// The shelf that the buttons stand on, from y = -1 to height + 2, in the middle of the view.
    void DrawButtonDock(const TGRect& view, double halfWidth, const QTransform* transform, double height);
    void DrawMiniGear(const QRectF& rect, const QTransform* transform, QIcon::Mode look = QIcon::Normal);

private:
    void DrawGradientLines(const QLineF& first, QPointF step, double extent, FernColor from, FernColor to);
    void DrawHandle(TGPoint point, double radius);

    Platform::GraphicsContext* mContext;
    RGBColor mTextColor;
};

/// One line, with the middle of its capitals on the point. y grows down.
void DrawCentredText(FernQuartzEnv env, const QString& text, const TGTextAttributes& look, TGPoint centre);
