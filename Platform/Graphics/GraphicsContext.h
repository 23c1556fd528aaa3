#pragma once

#include "Platform/Graphics/Paint.h"
#include "Platform/Graphics/Picture.h"
#include "Platform/Text/Font.h"

#include <QPainterPath>
#include <QPointF>
#include <QRectF>
#include <QTransform>

#include <functional>
#include <memory>
#include <span>

class QPaintDevice;
class QPainter;

namespace Platform {

class PdfLayers;
class PdfOriginals;
struct Gradient;

enum class PenCap { Butt, Round, Square };
enum class PenJoin { Miter, Round, Bevel };
enum class PathMode { Fill, EvenOddFill, Stroke, FillStroke, EvenOddFillStroke };
enum class TextMode { Fill, Stroke, FillStroke, Invisible };

/// Draws on a widget, an image, a printer or a PDF file, and gives the same picture on each.
///
/// Base space has one unit for a point on paper or a logical pixel on screen, with y upwards from the lower
/// edge. The matrix (CTM) maps user space to it. Points are put where the matrix of that moment says; pens
/// and dashes are measured in user units of the moment when they stroke; patterns and shadows lie in base
/// space, whatever the zoom.
///
/// Matrix, clip, paints, pen, alpha, antialiasing, interpolation, shadow and text settings are one state,
/// saved and restored together. The current path is not part of it.
class GraphicsContext
{
public:
    enum class Axis { Up, Down }; ///< where y grows at first

    /// y grows down on a widget, up on everything else.
    explicit GraphicsContext(QPaintDevice* device);
    GraphicsContext(QPaintDevice* device, Axis axis);
    /// Draws with a painter that somebody else has begun, in its coordinates of now; it is given back as it
    /// was.
    explicit GraphicsContext(QPainter* painter);
    /// For one of several threads that paint an image together, each its own columns: goes on in the state of
    /// now, and paints the same pixels there as the whole context would. That one paints nothing meanwhile.
    GraphicsContext(GraphicsContext& whole, int firstColumn, int columns);
    ~GraphicsContext();
    GraphicsContext(const GraphicsContext&) = delete;
    GraphicsContext& operator=(const GraphicsContext&) = delete;

    /// The context that drawing code without one of its own draws on; null when there is none.
    static GraphicsContext* Current();
    static void SetCurrent(GraphicsContext* context);

    /// True at first on widgets only. An image that buffers what a window shows has to say so itself.
    bool DrawsToScreen() const;
    void SetDrawsToScreen(bool drawsToScreen);
    /// At first patterns begin at the corner of the device, and are as large at any scale. From now on they
    /// begin at the present point (0, 0), and are magnified with what they fill. They never become smaller,
    /// since their dots would run together.
    void MagnifyPatterns();
    /// From the space of a pattern, in which it begins at (0, 0), to base space: for Paint::Tile.
    QTransform PatternsToBase() const;
    /// Whether y grew down at first. Text stands upright accordingly.
    bool IsFlipped() const;
    /// In pixels, of the image that is painted on; empty for anything else.
    QSize ImageSize() const;

    /// From now on the context notes where it paints: a rectangle around all of it, in logical pixels from
    /// the device's top left corner.
    void MeasurePaintedArea();
    QRectF PaintedArea() const;

    // Pictures: images, and what has to become one on its way to the device, such as layers, soft shadows and
    // gradients. Those that exist at one time share a fixed amount of memory; a large one gets larger pixels.
    struct PictureTally
    {
        int count = 0;
        double area = 0; ///< in square base units
    };
    /// Of all pictures so far.
    PictureTally Pictures() const;
    /// No picture gets more pixels than this for one base unit. With 0 they are counted and left out.
    void LimitPictures(double pixelsPerUnit);
    /// For whoever makes a picture of this area: the share of the resolution of ToPixels that it may have.
    double PictureDetail(const QRectF& rect);

    void Save();
    /// Does nothing when nothing has been saved since the start, or since the innermost layer began.
    void Restore();

    QTransform CTM() const;
    void SetCTM(const QTransform& userToBase);
    /// `matrix` applies first, then the matrix of before.
    void Concat(const QTransform& matrix);
    /// User space to pixels with y downwards; on paper, to those of the images that are drawn there.
    QTransform ToPixels() const;

    // The current path. Every painting and clipping empties it.
    void BeginPath();
    void MoveTo(QPointF point);
    void LineTo(QPointF point);
    void CurveTo(QPointF control1, QPointF control2, QPointF end);
    void QuadTo(QPointF control, QPointF end);
    void ClosePath();
    void AddRect(const QRectF& rect);
    void AddLines(std::span<const QPointF> points);
    void AddEllipse(const QRectF& rect);
    /// Angles in radians, toward +y; clockwise is the other way. A line leads to the arc when a subpath is
    /// open.
    void AddArc(QPointF center, double radius, double startAngle, double endAngle, bool clockwise);
    /// Rounds the corner between the current point, `corner` and `end`.
    void AddArcToPoint(QPointF corner, QPointF end, double radius);
    void AddPath(const QPainterPath& path);
    bool PathIsEmpty() const;
    QRectF PathBounds() const;
    QPainterPath CopyPath() const;
    /// The outline of what the pen would draw, to be filled with PathMode::Fill.
    void ReplacePathWithStroke();

    void DrawPath(PathMode mode);
    /// The same as a path of one line, and the quick way to draw many.
    void StrokeLine(QPointF from, QPointF to);
    /// The same as a path of one rectangle, and the quick way to draw many without soft edges.
    void FillRect(const QRectF& rect);
    void StrokeRect(const QRectF& rect);
    void StrokeRect(const QRectF& rect, double lineWidth);
    /// These two make pixels transparent; on paper they do nothing.
    void ClearRect(const QRectF& rect);
    void ClearPath();

    void ClipToPath(Qt::FillRule rule = Qt::WindingFill);
    void ClipToRect(const QRectF& rect);
    /// Back to the whole context, or to the whole of the innermost layer.
    void ResetClip();
    QPainterPath ClipPath() const;
    QRectF ClipBounds() const;

    void SetStrokePaint(const Paint& paint);
    void SetFillPaint(const Paint& paint);
    const Paint& FillPaint() const;
    /// Multiplies the opacity of every painting.
    void SetAlpha(double alpha);
    double Alpha() const;
    void SetAntialias(bool antialias);
    bool Antialias() const;

    void SetLineWidth(double width);
    double LineWidth() const;
    void SetLineCap(PenCap cap);
    PenCap LineCap() const;
    void SetLineJoin(PenJoin join);
    PenJoin LineJoin() const;
    void SetMiterLimit(double limit);
    /// Lengths of dashes and gaps in turn, in user units; none for a solid line.
    void SetDash(std::span<const double> lengths, double phase = 0);

    static constexpr Color DefaultShadowColor{0, 0, 0, 1.0 / 3};
    /// In base units: positive y is up on screen. No offset and no blur means no shadow.
    void SetShadow(QPointF offset, double blur, const Color& color = DefaultShadowColor);
    void RemoveShadow();
    /// Shadows that are set from now on are larger or smaller, as the sheet is that they lie on.
    void ScaleShadows(double factor);

    /// What is drawn until EndLayer is put together first, at alpha 1 and without a shadow, and then drawn as
    /// one with the alpha, the clip and the shadow of now. The state of now comes back too. Nothing outside
    /// `bounds` is kept; a null rectangle sets no bounds.
    void BeginLayer(const QRectF& bounds = {});
    void EndLayer();
    /// The same for what can be drawn twice: on paper it casts one shadow, and stays lines and text.
    void DrawAsOne(const QRectF& bounds, const std::function<void()>& drawing);

    /// Over the whole clip.
    void DrawGradient(const Gradient& gradient);

    /// The top row lies toward larger y.
    void DrawImage(const Picture& picture, const QRectF& rect);
    /// The share of the picture's pixels in each direction that the device can show there.
    double VisibleShare(const Picture& picture, const QRectF& rect) const;
    /// From now on pictures go into a PDF file as they came, as far as these can take them.
    void KeepOriginals(PdfOriginals* originals);
    /// From now on layers and sharp shadows stay lines and text in a PDF file, into which these will be put.
    void KeepLayers(PdfLayers* layers);
    /// Whether scaled images are smoothed; else they show their pixels.
    void SetInterpolation(bool interpolation);
    bool Interpolation() const;

    void SetFont(const Platform::Font& font);
    const Platform::Font& Font() const;
    void SetFontSize(double size);
    double FontSize() const;
    /// Text takes the fill paint, and the stroke paint where it is stroked.
    void SetTextMode(TextMode mode);
    /// One line of upright text from the left end of its baseline.
    void DrawText(const QString& text, QPointF baseline);
    /// The advance and the height of a line.
    QSizeF TextSize(const QString& text) const;
    /// A line at the text position, turned by the text matrix, in which y grows up; the position moves to its
    /// end.
    void DrawText(const QString& text);
    void SetTextMatrix(const QTransform& matrix);
    void SetTextPosition(QPointF position);

    /// Lets other code, such as a text document, draw in user space with the clip, the alpha and the shadow
    /// of now. `bounds` has to hold all that it draws. It may be called twice, once for the shadow.
    void Draw(const QRectF& bounds, const std::function<void(QPainter&)>& drawing);
    /// The painter, set to user space, the clip and the alpha of now. Ask again after any other call.
    QPainter& Painter();

private:
    struct Private;
    std::unique_ptr<Private> d;
};

} // namespace Platform
