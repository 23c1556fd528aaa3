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
struct PdfPageFile;
struct Gradient;

enum class PenCap { Butt, Round, Square };
enum class PenJoin { Miter, Round, Bevel };
enum class PathMode { Fill, EvenOddFill, Stroke, FillStroke, EvenOddFillStroke };
enum class TextMode { Fill, Stroke, FillStroke, Invisible };

/// Draws on a widget, an image, a printer or a PDF file, with the same result on each.
///
/// Base space: one unit is a point on paper or a logical pixel on screen, and y increases upward from the
/// bottom edge. The matrix (CTM) maps user space to base space. It transforms each point when the point is
/// added to the path, and the widths of pens and dashes when the path is stroked. Patterns and shadows are
/// measured in base space, whatever the zoom.
///
/// Matrix, clip, paints, pen, alpha, antialiasing, interpolation, shadow and text settings form one state,
/// which is saved and restored together. The current path is not part of it.
class GraphicsContext
{
public:
    enum class Axis { Up, Down }; ///< the direction in which y initially increases

    /// Y increases downward on a widget, and upward on everything else.
    explicit GraphicsContext(QPaintDevice* device);
    GraphicsContext(QPaintDevice* device, Axis axis);
    /// Draws with a painter that is already active, starting with its current transform. The destructor
    /// restores the painter's state.
    explicit GraphicsContext(QPainter* painter);
    /// For threads that paint one image together, each a range of columns of its own. Starts with the current
    /// state of `whole`, and paints exactly the pixels that `whole` would paint there. `whole` must not paint
    /// in the meantime.
    GraphicsContext(GraphicsContext& whole, int firstColumn, int columns);
    ~GraphicsContext();
    GraphicsContext(const GraphicsContext&) = delete;
    GraphicsContext& operator=(const GraphicsContext&) = delete;

    /// The context for drawing code that is not given one. Null if there is none.
    static GraphicsContext* Current();
    static void SetCurrent(GraphicsContext* context);

    /// Initially true for widgets only. Set it for an image that buffers the content of a window.
    bool DrawsToScreen() const;
    void SetDrawsToScreen(bool drawsToScreen);
    /// By default, patterns start at the corner of the device, and have the same size at every zoom. After
    /// this call they start at the current point (0, 0), and grow with the drawing. They never shrink below
    /// their original size, since their dots would run together.
    void MagnifyPatterns();
    /// Maps pattern space, where patterns start at (0, 0), to base space. For Paint::Tile.
    QTransform PatternsToBase() const;
    /// Whether y initially increased downward. Text is drawn upright accordingly.
    bool IsFlipped() const;
    /// The size in pixels if the context paints on an image, otherwise empty.
    QSize ImageSize() const;

    /// Starts to record where the context paints. PaintedArea is the bounding rectangle, in logical pixels
    /// from the device's top left corner.
    void MeasurePaintedArea();
    QRectF PaintedArea() const;

    // Pictures: images, and everything that has to be rasterized before it is painted on the device, such as
    // layers, soft shadows and gradients. All pictures that exist at the same time share a fixed memory
    // budget. A large one gets a lower resolution.
    struct PictureTally
    {
        int count = 0;
        double area = 0; ///< in square base units
    };
    /// All pictures painted until now.
    PictureTally Pictures() const;
    /// Limits the resolution of pictures, in pixels for one base unit, and saves them as JPEG in PDF files.
    /// With 0, pictures are only counted, not painted.
    void LimitPictures(double pixelsPerUnit);
    /// Call this before rendering a picture of this area. Returns the fraction of the resolution of ToPixels
    /// that the picture may have.
    double PictureDetail(const QRectF& rect);

    void Save();
    /// Does nothing if there is no saved state, or none since the innermost layer began.
    void Restore();

    QTransform CTM() const;
    void SetCTM(const QTransform& userToBase);
    /// Applies `matrix` before the current matrix.
    void Concat(const QTransform& matrix);
    /// Maps user space to pixels, with y downward. For paper, to the pixels of images that are drawn there.
    QTransform ToPixels() const;

    // The current path. Every function that paints or clips also clears it.
    void BeginPath();
    void MoveTo(QPointF point);
    void LineTo(QPointF point);
    void CurveTo(QPointF control1, QPointF control2, QPointF end);
    void QuadTo(QPointF control, QPointF end);
    void ClosePath();
    void AddRect(const QRectF& rect);
    void AddLines(std::span<const QPointF> points);
    void AddEllipse(const QRectF& rect);
    /// Angles are in radians and increase toward +y; `clockwise` goes the other way. If a subpath is open, a
    /// line leads from it to the start of the arc.
    void AddArc(QPointF center, double radius, double startAngle, double endAngle, bool clockwise);
    /// Rounds the corner between the current point, `corner` and `end` with an arc.
    void AddArcToPoint(QPointF corner, QPointF end, double radius);
    void AddPath(const QPainterPath& path);
    bool PathIsEmpty() const;
    QRectF PathBounds() const;
    QPainterPath CopyPath() const;
    /// Replaces the path with the outline of its stroke, to be filled with PathMode::Fill.
    void ReplacePathWithStroke();

    void DrawPath(PathMode mode);
    /// Same as stroking a path of one line, but faster for many lines.
    void StrokeLine(QPointF from, QPointF to);
    /// Same as painting a path of one rectangle. FillRect is faster for many rectangles when antialiasing is
    /// off.
    void FillRect(const QRectF& rect);
    void StrokeRect(const QRectF& rect);
    void StrokeRect(const QRectF& rect, double lineWidth);
    /// These two make pixels transparent. They do nothing on paper.
    void ClearRect(const QRectF& rect);
    void ClearPath();

    void ClipToPath(Qt::FillRule rule = Qt::WindingFill);
    void ClipToRect(const QRectF& rect);
    /// Resets the clip to the whole device, or to the whole of the innermost layer.
    void ResetClip();
    QPainterPath ClipPath() const;
    QRectF ClipBounds() const;

    void SetStrokePaint(const Paint& paint);
    void SetFillPaint(const Paint& paint);
    const Paint& FillPaint() const;
    /// Multiplies the opacity of everything that is painted.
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
    /// Alternating lengths of dashes and gaps, in user units. Empty for a solid line.
    void SetDash(std::span<const double> lengths, double phase = 0);

    static constexpr Color DefaultShadowColor{0, 0, 0, 1.0 / 3};
    /// The offset and the blur are in base units. Positive y is up on screen. Without offset and blur there
    /// is no shadow.
    void SetShadow(QPointF offset, double blur, const Color& color = DefaultShadowColor);
    void RemoveShadow();
    /// Scales all shadows that are set after this call. Used when the whole sheet is drawn larger or smaller.
    void ScaleShadows(double factor);

    /// Collects everything drawn until EndLayer, at alpha 1 and without a shadow. EndLayer then paints it as
    /// one object with the alpha, clip and shadow from before BeginLayer, and restores that state. Everything
    /// outside `bounds` is cut off; a null rectangle means no limit.
    void BeginLayer(const QRectF& bounds = {});
    void EndLayer();
    /// Like a layer, for drawing code that can be called twice. On paper, the result casts one shadow and is
    /// still made of lines and text.
    void DrawAsOne(const QRectF& bounds, const std::function<void()>& drawing);

    /// Fills the clip.
    void DrawGradient(const Gradient& gradient);

    /// The top row of the picture is at the edge with the larger y.
    void DrawImage(const Picture& picture, const QRectF& rect);
    /// Draws a whole PDF page as lines and text. Returns false without drawing it if only its pixels can be
    /// drawn.
    bool DrawPage(const PdfPageFile& page, const QRectF& rect);
    /// The fraction of the picture's resolution, in each direction, that the device can show at this size.
    double VisibleShare(const Picture& picture, const QRectF& rect) const;
    /// After this call, layers, sharp shadows and PDF pages stay lines and text in a PDF file, and pictures
    /// are embedded with the data of their files where possible. The caller owns `layers`, and puts them into
    /// the finished file.
    void KeepLayers(PdfLayers* layers);
    /// Whether scaled images are smoothed. Without it, their pixels are visible.
    void SetInterpolation(bool interpolation);
    bool Interpolation() const;

    void SetFont(const Platform::Font& font);
    const Platform::Font& Font() const;
    void SetFontSize(double size);
    double FontSize() const;
    /// Text is filled with the fill paint, and stroked with the stroke paint.
    void SetTextMode(TextMode mode);
    /// Draws one line of upright text. `baseline` is the left end of its baseline.
    void DrawText(const QString& text, QPointF baseline);
    /// The advance width of the text and the line height.
    QSizeF TextSize(const QString& text) const;
    /// Draws one line of text at the text position, transformed by the text matrix, in which y increases
    /// upward. Moves the text position to the end of the text.
    void DrawText(const QString& text);
    void SetTextMatrix(const QTransform& matrix);
    void SetTextPosition(QPointF position);

    /// Lets other code, such as a text document, paint in user space with the current clip, alpha and shadow.
    /// `bounds` must contain everything that it paints. `drawing` may be called twice, once for the shadow.
    void Draw(const QRectF& bounds, const std::function<void(QPainter&)>& drawing);
    /// The painter with the current transform, clip and opacity. Valid until the next call to this context.
    QPainter& Painter();

private:
    struct Private;
    std::unique_ptr<Private> d;
};

} // namespace Platform
