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

/// How many pixels the pictures of one context may use, and how many they have used.
struct PixelBudget
{
    double free = 0; ///< pixels left for pictures that exist at the same time
    double mostPerUnit = std::numeric_limits<double>::infinity();
    GraphicsContext::PictureTally tally;

    bool IsLimited() const { return std::isfinite(mostPerUnit); }
    bool OnlyCounts() const { return mostPerUnit == 0; }
    /// Counts a picture, and returns the fraction of the wanted resolution that it may have. Never grants
    /// more than half of the free pixels, to leave room for pictures inside this one.
    double Grant(const QRectF& baseArea, double pixelsPerUnit);
};

/// The rectangle if the path is one with horizontal and vertical sides.
std::optional<QRectF> UprightRect(const QPainterPath& path);

/// Where the context paints: the device itself, or an image that is painted on the device later.
struct Surface
{
    QPainter* painter = nullptr;
    QTransform fromBase;   ///< maps base space to the painter's coordinates
    double pixelScale = 1; ///< pixels for one unit of the painter; on paper, those of images drawn there
    bool isPaper = false;  ///< whether it keeps vector graphics and can't erase
    PixelBudget* budget = nullptr;
    bool wasTranslucent = false; ///< on paper, since the last thin, opaque line

    double PixelsPerBaseUnit() const;
    /// Returns a path that looks the same on this surface, but does not extend far beyond it. `reach` is how
    /// far the pen extends from the path.
    QPainterPath Near(const QPainterPath& basePath, FoldFor use, double reach = 0) const;

    // These only set what differs, since most objects are painted with the settings of the previous one.
    void SetTransform(const QTransform& transform);
    void SetOpacity(double opacity);
    void SetHint(QPainter::RenderHint hint, bool on);
    void SetPen(const QPen& pen);
    void Prepare(const QTransform& transform, double opacity, bool antialias);
};

/// An image that covers a part of a surface, aligned to its pixels, and is painted there when it is finished.
class SurfaceImage
{
public:
    enum class Use { Picture, Shadow };

    /// Its resolution is what the budget grants.
    SurfaceImage(const Surface& under, const QRectF& baseArea, Use use = Use::Picture);
    ~SurfaceImage();

    Surface& Target() { return mTarget; }

    /// Ends painting and returns the image.
    QImage& Finish();
    /// The pixels of this image that cover the area.
    QRect PixelsIn(const QRectF& baseArea) const;
    /// Ends painting, and paints the image on the surface below.
    void Draw(Surface& under, double opacity);
    /// Draws the shadow of a part of this image. `place` is where the shadow would be without an offset, in
    /// pixels of this image.
    void DrawShadow(Surface& under, const QImage& shadow, double opacity, const QRectF& place,
                    QPointF offset) const;

private:
    /// `place` is on the surface below, in pixels of this image.
    void DrawAt(const QRectF& place, Surface& under, const QImage& image, double opacity) const;

    QImage mImage;
    QPointF mCorner; ///< on the surface below, in pixels of this image
    double mScale;   ///< pixels for one unit of the painter below
    std::unique_ptr<QPainter> mPainter;
    Surface mTarget;
};

struct Shadow
{
    /// The largest offset, in base units, at which a shadow can be visible: no screen is larger.
    static constexpr double kFarthest = 4000;

    QPointF offset;
    double blur = 0;
    Color color; ///< null for none

    bool IsVisible() const
    {
        return color.Alpha() > 0 && std::abs(offset.x()) <= kFarthest && std::abs(offset.y()) <= kFarthest;
    }
    /// The area whose shapes cast a shadow into `area`. `pixel` is the size of one pixel.
    QRectF Casting(const QRectF& area, double pixel) const;
};

/// Like SurfaceImage, but for a part of a page in a PDF file, where lines and text stay vector graphics.
class SurfaceSheet
{
public:
    SurfaceSheet(const Surface& under, const QRectF& baseArea, PdfLayers& layers);

    Surface& Target() { return mTarget; }
    void Draw(Surface& under, double opacity);
    /// Draws a shadow without blur.
    void DrawShadow(Surface& under, const Shadow& shadow, double opacity);

private:
    void DrawAt(const QRectF& place, Surface& under, const Color& ink, double opacity);

    QRectF mPlace; ///< in the coordinates of the painter below
    PdfLayers& mLayers;
    PdfSheet mSheet;
    Surface mTarget;
};

struct GraphicsState
{
    QTransform matrix; ///< maps user space to base space
    double scale = 1;  ///< the scale of the matrix; 0 if it differs between directions

    QList<QPainterPath> clips; ///< in base space; the visible area is their intersection
    QRectF clipBounds;
    bool painterSaved = false; ///< whether the painter was saved for this state, because its clip was changed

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
    std::optional<QPen> pen; ///< for base space, cached until one of the values above changes

    Shadow shadow;
    double shadowScale = 1;

    Platform::Font font;
    TextMode textMode = TextMode::Fill;
    QTransform textMatrix;
};

/// The settings that determine a pen of a single color in base space.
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
        size_t savedStates = 0;   ///< number of saved states when the layer began
        qsizetype outerClips = 0; ///< the value before the layer began
        QRectF wholeBounds;
        Surface under; ///< the surface to return to when the layer ends
        // Both are null if the layer is painted directly.
        std::unique_ptr<SurfaceImage> image{};
        std::unique_ptr<SurfaceSheet> sheet{};
    };

    Private(GraphicsContext& context, QPainter& devicePainter, bool flipped);

    GraphicsContext& context;
    std::unique_ptr<QImage> sharedImage; ///< the pixels are shared with another context
    std::unique_ptr<QPainter> ownPainter;
    QPainter& devicePainter;
    bool isFlipped;
    bool drawsToScreen = false;
    QPointF patternOrigin; ///< in base space
    double patternScale = 1;

    PixelBudget budget;
    PdfLayers* keptLayers = nullptr;
    Surface surface;
    GraphicsState state;
    std::vector<GraphicsState> saved;
    std::vector<Layer> layers;
    QRectF wholeBounds;       ///< the bounds of the device or the innermost layer, in base space
    qsizetype outerClips = 0; ///< how many clips at the head of the list ResetClip keeps

    // The last pens, cached: objects save the state, set their pen and restore the state, and most use the
    // same pen as the one before. QPainter is fast if the pen does not change.
    PlainPen lastPlainPen;
    QPen lastPen;
    QPen lastHairPen, lastHairPenWithoutCaps;

    QPainterPath path; ///< in base space
    bool endsInDot = false;
    QPointF textPosition;

    std::optional<QRectF> painted; ///< in base space; set if MeasurePaintedArea was called
    void NotePainted(const QRectF& area);

    /// Whether a layer with this shadow can stay lines and text.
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

    /// A brush in base space. `opacity` gets what the painter must apply in addition.
    QBrush Brush(const Paint& paint, double* opacity) const;
    /// A pen without its brush. `scale` is the factor from user units to the space in which it draws.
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

    bool IsLeftOut(const QRectF& baseArea) const;
    void PaintPath(const QPainterPath& basePath, PathMode mode);
    void Fill(const QPainterPath& basePath);
    bool FillWithTiles(const QPainterPath& basePath);
    void Stroke(const QPainterPath& basePath);
    void StrokeTangled(const QPainterPath& basePath, const QRectF& visible);
    void StrokeWith(const QPen& pen, const QPainterPath& path, const QRectF& visible);
    QImage PixelsOf(const Picture& picture, const QRectF& rect);
    void PaintText(const QString& text, const QTransform& lineToUser);

    /// Whether a drawing uses the paints of the state. If so, its shadow can be drawn by replacing them with
    /// the shadow's color.
    enum class Ink { Paints, Own };

    /// Draws with the whole state: first the shadow, if there is one, then the object itself. `bounds`
    /// returns its extent in base space.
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

    QCache<QByteArray, QImage> shadowsOnPaper{4'000'000}; ///< shadows by shape; limited in bytes
    QImage ShadowOnPaper(const QImage& shape, double blur, const Color& color);
};

} // namespace Platform
