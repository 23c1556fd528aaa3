#pragma once

#include "Platform/Graphics/FoldedPath.h"
#include "Platform/Graphics/GraphicsContext.h"
#include "Platform/Pdf/PdfLayers.h"

#include <QBrush>
#include <QCache>
#include <QImage>
#include <QList>
#include <QPainter>
#include <QPen>

#include <cmath>
#include <limits>
#include <optional>
#include <vector>

namespace Platform {

/// What the pictures of one context may take, and what they have taken.
struct PixelBudget
{
    double free = 0; ///< pixels that pictures can still have at the same time
    double mostPerUnit = std::numeric_limits<double>::infinity();
    GraphicsContext::PictureTally tally;

    bool IsLimited() const { return std::isfinite(mostPerUnit); }
    bool OnlyCounts() const { return mostPerUnit == 0; }
    /// Counts a picture, and gives the share of the wanted resolution that it may have. It never takes more
    /// than half of what is free, so that there is room for those inside it.
    double Grant(const QRectF& baseArea, double pixelsPerUnit);
};

/// Where painting goes: the device itself, or an image that is drawn on it later.
struct Surface
{
    QPainter* painter = nullptr;
    QTransform fromBase;   ///< base space to the painter's own
    double pixelScale = 1; ///< pixels for one unit of the painter; on paper what images are given there
    bool isPaper = false;  ///< keeps vectors and can erase nothing
    PixelBudget* budget = nullptr;

    double PixelsPerBaseUnit() const;
    /// A path that paints the same here, and does not go far beyond. `reach` is that of the pen.
    QPainterPath Near(const QPainterPath& basePath, FoldFor use, double reach = 0) const;

    // Each sets only what differs, since most things are drawn with the settings of the thing before.
    void SetTransform(const QTransform& transform);
    void SetOpacity(double opacity);
    void SetHint(QPainter::RenderHint hint, bool on);
};

/// An image over a part of a surface, pixel on pixel, to be drawn there when it is finished.
class SurfaceImage
{
public:
    enum class Use { Picture, Shadow };

    /// With as many pixels as the budget grants.
    SurfaceImage(const Surface& under, const QRectF& baseArea, Use use = Use::Picture);
    ~SurfaceImage();

    Surface& Target() { return mTarget; }

    /// Ends painting.
    QImage& Finish();
    /// The pixels of the image in this area.
    QRect PixelsIn(const QRectF& baseArea) const;
    /// Finishes it and puts it in its place.
    void Draw(Surface& under, double opacity);
    /// Draws the shadow of a part of it, which fills this place in its pixels when the offset is none.
    void DrawShadow(Surface& under, const QImage& shadow, double opacity, const QRectF& place,
                    QPointF offset) const;

private:
    /// In the pixels of the surface underneath.
    void DrawAt(const QRectF& place, Surface& under, const QImage& image, double opacity) const;

    QImage mImage;
    QPointF mCorner; ///< in the pixels of the surface underneath
    double mScale;   ///< pixels for one unit of the painter underneath
    std::unique_ptr<QPainter> mPainter;
    Surface mTarget;
};

struct Shadow
{
    /// No screen is wider.
    static constexpr double kFarthest = 4000;

    QPointF offset;
    double blur = 0;
    Color color; ///< null for none

    bool IsVisible() const
    {
        return color.Alpha() > 0 && std::abs(offset.x()) <= kFarthest && std::abs(offset.y()) <= kFarthest;
    }
    /// Where shapes lie whose shadow falls into `area`; `pixel` is the side of one.
    QRectF Casting(const QRectF& area, double pixel) const;
};

/// The same over a part of a page in a PDF file, which stays lines and text.
class SurfaceSheet
{
public:
    SurfaceSheet(const Surface& under, const QRectF& baseArea, PdfLayers& layers);

    Surface& Target() { return mTarget; }
    void Draw(Surface& under, double opacity);
    /// One without a blur.
    void DrawShadow(Surface& under, const Shadow& shadow, double opacity);

private:
    void DrawAt(const QRectF& place, Surface& under, const Color& ink, double opacity);

    QRectF mPlace; ///< in the painter underneath
    PdfLayers& mLayers;
    PdfSheet mSheet;
    Surface mTarget;
};

struct GraphicsState
{
    QTransform matrix; ///< user to base space
    double scale = 1;  ///< of the matrix; 0 where it scales differently in different directions

    QList<QPainterPath> clips; ///< in base space; what is seen lies in all of them
    QRectF clipBounds;
    bool painterSaved = false; ///< the painter has been saved for this state, since its clip was changed

    Paint strokePaint = Colors::Black;
    Paint fillPaint = Colors::Black;
    double alpha = 1;
    bool antialias = true;
    bool interpolation = true;

    double lineWidth = 1;
    PenCap lineCap = PenCap::Butt;
    PenJoin lineJoin = PenJoin::Miter;
    double miterLimit = 10;
    QList<double> dash;
    double dashPhase = 0;
    std::optional<QPen> pen; ///< for base space, kept until one of the values above changes

    Shadow shadow;
    double shadowScale = 1;

    Platform::Font font;
    TextMode textMode = TextMode::Fill;
    QTransform textMatrix;
};

/// All that makes a pen of one colour in base space.
struct PlainPen
{
    Color color;
    double alpha = 0;
    double scale = 0;
    double lineWidth = 0;
    PenCap cap = PenCap::Butt;
    PenJoin join = PenJoin::Miter;
    double miterLimit = 0;
    QList<double> dash;
    double dashPhase = 0;

    friend bool operator==(const PlainPen&, const PlainPen&) = default;
};

struct GraphicsContext::Private
{
    struct Layer
    {
        size_t savedStates = 0;   ///< how many there were when it began
        qsizetype outerClips = 0; ///< as they were before
        QRectF wholeBounds;
        Surface under; ///< to be painted on again at the end
        // Both null when painting goes straight through.
        std::unique_ptr<SurfaceImage> image{};
        std::unique_ptr<SurfaceSheet> sheet{};
    };

    Private(GraphicsContext& context, QPainter& devicePainter, bool flipped);

    GraphicsContext& context;
    std::unique_ptr<QImage> sharedImage; ///< with another context
    std::unique_ptr<QPainter> ownPainter;
    QPainter& devicePainter;
    bool isFlipped;
    bool drawsToScreen = false;
    QPointF patternOrigin; ///< in base space
    double patternScale = 1;

    PixelBudget budget;
    PdfOriginals* originals = nullptr;
    PdfLayers* keptLayers = nullptr;
    Surface surface;
    GraphicsState state;
    std::vector<GraphicsState> saved;
    std::vector<Layer> layers;
    QRectF wholeBounds;       ///< of the device or the innermost layer, in base space
    qsizetype outerClips = 0; ///< the clips at the head of the list that ResetClip leaves alone

    // Objects save the state, set their pen and restore it, and most have the same pen as the one before.
    // Painters are quick with a pen that they know.
    PlainPen lastPlainPen;
    QPen lastPen;
    QPen lastHairPen, lastHairPenWithoutCaps;

    QPainterPath path; ///< in base space
    bool endsInDot = false;
    QPointF textPosition;

    std::optional<QRectF> painted; ///< in base space, while it is measured
    void NotePainted(const QRectF& area);

    /// Whether what is put together here, with this shadow, can stay lines and text.
    bool KeepsLines(const Shadow& shadow) const
    {
        return keptLayers && surface.isPaper && (shadow.blur == 0 || !shadow.IsVisible());
    }
    enum class LayerPart { Everything, OnlyShadow };
    void FinishLayer(LayerPart part);

    void SetMatrix(const QTransform& matrix);
    void PopState();
    void ApplyClip(const QPainterPath& clip);
    void IntersectPainterClip(const QPainterPath& clip);

    void LineTo(QPointF basePoint);
    void FinishDot();
    QPainterPath TakePath(Qt::FillRule rule = Qt::WindingFill);
    QPainterPath ToUser(const QPainterPath& basePath) const;

    /// A brush in base space, and the opacity that the painter has to add.
    QBrush Brush(const Paint& paint, double* opacity) const;
    /// A pen without its brush; `scale` leads from user units to the space that is painted in.
    QPen Pen(double scale) const;
    bool HasPlainPen() const { return state.scale > 0 && !state.strokePaint.Texture(); }
    bool DrawsPlainLines() const
    {
        return HasPlainPen() && state.dash.isEmpty() && !state.shadow.IsVisible();
    }
    void PreparePlainPen();
    void StrokeBaseLine(QPointF from, QPointF to);
    void StrokeHairline(QPointF from, QPointF to, double pixelsPerUnit);
    double StrokeReach() const;

    void PaintPath(const QPainterPath& basePath, PathMode mode);
    void Fill(const QPainterPath& basePath);
    bool FillWithTiles(const QPainterPath& basePath);
    void Stroke(const QPainterPath& basePath);
    void StrokeTangled(const QPainterPath& basePath, const QRectF& visible);
    void StrokeWith(const QPen& pen, const QPainterPath& path, const QRectF& visible);
    QImage PixelsOf(const Picture& picture, const QRectF& rect);
    void PaintText(const QString& text, const QTransform& lineToUser);

    /// Where a thing has its colours from. What takes the state's paints can be drawn in the shadow's colour.
    enum class Ink { Paints, Own };

    /// Draws under the whole state: first the shadow, if there is one, then the thing itself. `bounds` gives
    /// its extent in base space.
    template <typename Bounds, typename Drawing>
    void PaintWithShadow(Ink ink, const Bounds& bounds, const Drawing& drawing)
    {
        if (painted)
            NotePainted(bounds());
        if (state.shadow.IsVisible())
            PaintShadow(ink, bounds(), drawing);
        drawing();
    }
    void PaintShadow(Ink ink, const QRectF& bounds, const std::function<void()>& drawing);
    void PaintFlatShadow(const Shadow& shadow, const std::function<void()>& drawing);
    void DrawShadowOf(SurfaceImage& image, const Shadow& shadow, double opacity);

    QCache<QByteArray, QImage> shadowsOnPaper{4'000'000}; ///< by their shapes; in bytes
    QImage ShadowOnPaper(const QImage& shape, double blur, const Color& color);
};

} // namespace Platform
