/*
 * Draws small scenes through GraphicsContext and checks single pixels, counts of dark pixels or
 * whole pictures. A drawing is a function that takes a context, so the same one can run on an
 * image, on a widget and into a PDF. InPdf() goes the longest way: AsPdf() writes a file in
 * memory, PdfPage reads it back, and a second context paints the page on an image. The images
 * start white, and their pixel rows are counted downward whichever way the axis of the context
 * points.
 */
#include "Platform/Graphics/GraphicsContext.h"

#include "Harness/Pictures.h"
#include "Harness/WorkTimer.h"
#include "Platform/Graphics/Gradient.h"
#include "Platform/Pdf/PdfContent.h"
#include "Platform/Pdf/PdfPage.h"

#include <gtest/gtest.h>

#include <QBuffer>
#include <QImage>
#include <QPageSize>
#include <QPainter>
#include <QPdfWriter>
#include <QWidget>

#include <array>
#include <cmath>
#include <functional>
#include <limits>
#include <numbers>

using namespace Platform;
using Axis = GraphicsContext::Axis;
using Drawing = std::function<void(GraphicsContext&)>;

namespace {

constexpr double kPi = std::numbers::pi;
constexpr Paint::Rows kDiagonals = {0xCC, 0x66, 0x33, 0x99, 0xCC, 0x66, 0x33, 0x99};

QTransform Zoom(double zoom)
{
    return QTransform::fromScale(zoom, zoom);
}

QImage White(QSize size)
{
    QImage image(size, QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::white);
    return image;
}

QImage OnImage(QSize size, const Drawing& drawing, Axis axis = Axis::Down)
{
    QImage image = White(size);
    GraphicsContext context(&image, axis);
    drawing(context);
    return image;
}

// Carries a drawing into a paint event, where a widget may be painted on.
class DrawingWidget : public QWidget
{
public:
    explicit DrawingWidget(Drawing drawing) : mDrawing(std::move(drawing)) {}

private:
    void paintEvent(QPaintEvent*) override
    {
        GraphicsContext context(this);
        mDrawing(context);
    }

    Drawing mDrawing;
};

QImage OnWidget(QSize size, const Drawing& drawing)
{
    DrawingWidget widget(drawing);
    widget.resize(size);
    // The palette gives the widget the same white ground that the images have.
    widget.setPalette(Qt::white);
    return widget.grab().toImage();
}

QByteArray AsPdf(QSizeF points, const Drawing& drawing)
{
    QByteArray data;
    QBuffer buffer(&data);
    buffer.open(QIODevice::WriteOnly);
    QPdfWriter writer(&buffer);
    // ExactMatch keeps the size from being replaced by a similar standard one. Without margins,
    // one unit of the drawing is one point of the page, which InPdf() later shows as one pixel.
    writer.setPageSize(QPageSize(points, QPageSize::Point, {}, QPageSize::ExactMatch));
    writer.setPageMargins({});
    GraphicsContext context(&writer, Axis::Down);
    drawing(context);
    return data;
}

// The page is drawn with the axis up, as PDF counts y from the bottom, so the result stands
// upright like that of OnImage().
QImage InPdf(QSize size, const Drawing& drawing)
{
    const std::vector<PdfPage> pages = PdfPage::Read(AsPdf(size, drawing));
    return OnImage(
        size, [&](GraphicsContext& context) { pages.at(0).Draw(context); }, Axis::Up);
}

void FillRect(GraphicsContext& context, const QRectF& rect, const Paint& paint)
{
    context.SetFillPaint(paint);
    context.AddRect(rect);
    context.DrawPath(PathMode::Fill);
}

/// Everything that each paint device draws in its own way.
void DrawScene(GraphicsContext& context)
{
    // Each part of the scene sits between Save() and Restore(), so that its matrix, clip, alpha or
    // shadow does not reach the next one.
    context.Save();
    context.Concat(QTransform::fromTranslate(45, 40).rotate(25));
    // The clip is set after the rotation and is therefore a tilted square. It cuts the corners off
    // the pattern's circle, whose radius of 32 exceeds the half side of 25.
    context.ClipToRect({-25, -25, 50, 50});
    context.SetFillPaint(Paint::Pattern(kDiagonals, Colors::Blue, Colors::White));
    context.AddEllipse({-32, -32, 64, 64});
    context.DrawPath(PathMode::FillStroke);
    context.Restore();

    context.Save();
    // The alpha is set before the layer begins, so the overlapping rectangle and ellipse fade
    // together and red does not shine through green.
    context.SetAlpha(0.5);
    context.BeginLayer();
    FillRect(context, {90, 15, 40, 35}, Colors::Red);
    context.SetFillPaint(Colors::Green);
    context.AddEllipse({110, 25, 45, 40});
    context.DrawPath(PathMode::Fill);
    context.EndLayer();
    context.Restore();

    context.Save();
    context.SetShadow({5, -5}, 6);
    FillRect(context, {20, 80, 45, 25}, Colors::Orange);
    context.Restore();

    context.SetFillPaint(Colors::Black);
    context.SetFont(Font("LiberationSans", 11));
    context.DrawText("Élévation 1:50", {80, 100});
}

/// Scales the image down, since devices may differ in the pixels along edges, but not in filled areas.
QImage Coarse(const QImage& image)
{
    return image.scaled(image.size() / 3, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
}

// Counts the pixels with a gray below 128. A null rectangle stands for the whole image; others
// must lie inside it, as they are not clipped.
int DarkPixels(const QImage& image, const QRect& part = {})
{
    int count = 0;
    const QRect area = part.isNull() ? image.rect() : part;
    for (int y = area.top(); y <= area.bottom(); ++y)
        for (int x = area.left(); x <= area.right(); ++x)
            count += qGray(image.pixel(x, y)) < 128;
    return count;
}

// Compares red, green and blue but not alpha, and names the position when a channel is off by more
// than the tolerance.
void ExpectPixel(const QImage& image, QPoint at, QRgb expected, int tolerance = 1)
{
    const QRgb pixel = image.pixel(at);
    EXPECT_NEAR(qRed(pixel), qRed(expected), tolerance) << at.x() << ", " << at.y();
    EXPECT_NEAR(qGreen(pixel), qGreen(expected), tolerance) << at.x() << ", " << at.y();
    EXPECT_NEAR(qBlue(pixel), qBlue(expected), tolerance) << at.x() << ", " << at.y();
}

} // namespace

TEST(GraphicsContext, DrawsTheSamePictureOnEveryDeviceAtEveryZoom)
{
    for (const int zoom : {1, 3}) {
        // The picture grows with the zoom, so the whole scene stays visible.
        const QSize size = QSize(165, 115) * zoom;
        const Drawing scene = [&](GraphicsContext& context) {
            context.Concat(Zoom(zoom));
            DrawScene(context);
        };
        const QString name = QStringLiteral("GraphicsContext-scene%1").arg(zoom);
        // The image is checked against the stored picture first and then serves as the measure for
        // the widget and the PDF. The PDF is compared after scaling down, with a wider tolerance.
        const QImage image = OnImage(size, scene);
        EXPECT_TRUE(MatchesPicture(image, name));
        EXPECT_TRUE(SamePicture(OnWidget(size, scene), image, name + "-widget", {2, 0}));
        EXPECT_TRUE(SamePicture(Coarse(InPdf(size, scene)), Coarse(image), name + "-pdf", {32, 0.005}));
    }
}

TEST(GraphicsContext, TextIsExactlyProportionalToItsSize)
{
    const Drawing measure = [](GraphicsContext& context) {
        const QString text = "Section A-A, 10'-6 1/2\"";
        context.SetFont(Font("LiberationSans", 10.5));
        const QSizeF small = context.TextSize(text);
        context.SetFontSize(21);
        EXPECT_GT(small.width(), 50);
        // The comparison is exact: widths rounded to whole pixels at either size would break it.
        EXPECT_EQ(context.TextSize(text), 2 * small);
    };
    // The pictures are thrown away; the checks run inside the drawing, once for each kind of
    // device.
    OnImage({10, 10}, measure);
    OnWidget({10, 10}, measure);
    AsPdf({10, 10}, measure);
}

TEST(GraphicsContext, DrawnTextIsAsWideAsMeasured)
{
    const QString text = "HHHHHHHHHHHHHHHHHHHH"; // has ink at both ends
    for (const double size : {10.5, 21.0, 400.0}) {
        const Font font("LiberationSans", size);
        const QRectF ink = font.InkBounds(text);
        const Drawing drawing = [&](GraphicsContext& context) {
            // Brings each font size to 40 pixels: size 10.5 is enlarged about 3.8 times, and size
            // 400 is reduced to a tenth. The same strip of the picture can then be examined for
            // each.
            context.Concat(Zoom(40 / size));
            context.SetFont(font);
            context.DrawText(text, {0, size});
        };
        for (const QImage& image : {OnImage({700, 60}, drawing), InPdf({700, 60}, drawing)}) {
            const int right = qRound(ink.right() * 40 / size);
            // Some ink must lie in the three columns just left of the measured end, and none from
            // two pixels right of it, so the text is neither narrower nor wider than measured.
            EXPECT_GT(DarkPixels(image, {right - 4, 0, 3, 60}), 0) << size;
            EXPECT_EQ(DarkPixels(image, {right + 2, 0, 690 - right, 60}), 0) << size;
        }
    }
}

TEST(GraphicsContext, LayerIsCompositedOnceWithTheStateOfItsBeginning)
{
    const QImage image = OnImage({10, 10}, [](GraphicsContext& context) {
        context.SetAlpha(0.5);
        context.BeginLayer();
        // A layer starts with full alpha, because the outer 0.5 is applied when the layer is
        // composited.
        EXPECT_EQ(context.Alpha(), 1);
        context.SetAlpha(0.5);
        context.Restore(); // does nothing, since nothing was saved inside this layer
        FillRect(context, {0, 0, 10, 10}, Colors::Black);
        context.EndLayer();
        EXPECT_EQ(context.Alpha(), 0.5);
    });
    // Black at 0.5 inside a layer at 0.5 covers a quarter of the white: 255 * 0.75 = 191. Applying
    // the outer alpha twice would leave it lighter.
    ExpectPixel(image, {5, 5}, qRgb(191, 191, 191));
}

TEST(GraphicsContext, PatternCellsKeepTheirSizeAndTakeAlphaOnce)
{
    for (const double zoom : {1.0, 4.0}) {
        const QImage image = OnImage({32, 32}, [&](GraphicsContext& context) {
            FillRect(context, {0, 0, 32, 32}, Colors::Red);
            context.SetAlpha(0.5);
            // The zoom enlarges the rectangle but not the pattern, whose cells stay one pixel wide
            // at 4 as at 1.
            context.Concat(Zoom(zoom));
            FillRect(context, {0, 0, 32, 32}, Paint::Pattern(kDiagonals, Colors::Black, Colors::White));
        });
        for (int y = 0; y < 32; ++y)
            for (int x = 0; x < 32; ++x)
                ExpectPixel(image, {x, y},
                            kDiagonals[y % 8] & 0x80 >> x % 8 ? qRgb(128, 0, 0) : qRgb(255, 128, 128));
    }
}

// Paints nine neighbouring pieces of one large surface separately, as if each were a picture of
// its own, and checks that the pattern runs through them without a seam.
TEST(GraphicsContext, MagnifiedPatternsGoOnFromPieceToPiece)
{
    constexpr int kPiece = 32, kPieces = 9;
    for (const double zoom : {0.4, 1.0, 1.6, 3.2, 5.12}) {
        // Patterns grow with the zoom but do not shrink: at 0.4 a cell is still one pixel wide.
        const double scale = std::max(1.0, zoom);
        int wrong = 0;
        for (int piece = 0; piece < kPieces; ++piece) {
            // The pieces start 128,000 pixels from the origin, where small errors in the scale
            // would add up to a visible shift. The negative top tests the rows before the origin.
            const int left = 4000 * kPiece + piece * kPiece, top = -2 * kPiece;
            const QImage image = OnImage({kPiece, kPiece}, [&](GraphicsContext& context) {
                // Moves the piece to the corner of its image. The translation is in pixels, while
                // the rectangle below is in user units and therefore divided by the zoom.
                context.Concat({zoom, 0, 0, zoom, double(-left), double(-top)});
                context.MagnifyPatterns();
                FillRect(context, QRectF(left / zoom, top / zoom, kPiece / zoom, kPiece / zoom),
                         Paint::Pattern(kDiagonals, Colors::Black, Colors::White));
            });
            for (int y = 0; y < kPiece; ++y)
                for (int x = 0; x < kPiece; ++x) {
                    // Finds the pattern cell under the centre of the pixel. At zoom 3.2, pixel
                    // 128,003 gives 128,003.5 / 3.2 = 40,001.1 and so column 1. The floor and the
                    // mask also work for negative rows, where a division with remainder would give
                    // negative results.
                    const int column = int(std::floor((left + x + 0.5) / scale)) & 7;
                    const int row = int(std::floor((top + y + 0.5) / scale)) & 7;
                    wrong += qGray(image.pixel(x, y)) != (kDiagonals[row] & 0x80 >> column ? 0 : 255);
                }
        }
        EXPECT_EQ(wrong, 0) << zoom;
    }
}

TEST(GraphicsContext, TilesRepeatAsPicturesAndAsLines)
{
    for (const double zoom : {1.0, 4.0}) { // draws many tiles, then few
        const QImage image = OnImage({96, 96}, [&](GraphicsContext& context) {
            context.Concat(Zoom(zoom));
            // The cell begins at (4, 4), not at the origin, so that a tile placed without regard
            // to its corner would be noticed.
            const QRectF cell(4, 4, 8, 8);
            FillRect(context, {0, 0, 96, 96}, Paint::Tile(cell, context.CTM(), [](GraphicsContext& tile) {
                         FillRect(tile, {4, 4, 4, 2}, Colors::Black);
                     }));
        });
        for (int y = 0; y < 96; ++y)
            for (int x = 0; x < 96; ++x) {
                // The black part covers 4 to 8 across and 4 to 6 down, repeated every 8 units.
                // Adding 4 moves its start to a multiple of 8: at zoom 1, x = 4 gives 8, whose
                // remainder of 0 is black.
                const double h = x / zoom + 4, v = y / zoom + 4;
                const bool isBlack = std::fmod(h, 8) < 4 && std::fmod(v, 8) < 2;
                ASSERT_EQ(qGray(image.pixel(x, y)), isBlack ? 0 : 255) << x << ", " << y << " at " << zoom;
            }
    }
}

TEST(GraphicsContext, MatrixMovesPointsWhenTheyAreAddedAndScalesPensWhenTheyStroke)
{
    // The first line is built under a zoom of 10 but stroked after Restore(): it runs from (10,
    // 10) to (50, 10) with the plain width of 2. The second is stroked under a zoom of 5, which
    // makes its pen 10 pixels wide. Both are 40 pixels long.
    const QImage image = OnImage({60, 40}, [](GraphicsContext& context) {
        context.SetLineWidth(2);
        context.Save();
        context.Concat(Zoom(10));
        context.MoveTo({1, 1});
        context.LineTo({5, 1});
        context.Restore(); // keeps the path
        context.DrawPath(PathMode::Stroke);
        EXPECT_TRUE(context.PathIsEmpty());

        context.Concat(Zoom(5)); // also scales the pen
        context.StrokeLine({2, 5}, {10, 5});
    });
    EXPECT_EQ(DarkPixels(image, {0, 0, 60, 15}), 40 * 2);
    EXPECT_EQ(DarkPixels(image, {0, 15, 60, 25}), 40 * 10);
}

TEST(GraphicsContext, PenFollowsAMatrixThatScalesUnevenly)
{
    const QImage image = OnImage({100, 40}, [](GraphicsContext& context) {
        // Stretches only horizontally, so the pen of 2 draws vertical sides 10 pixels wide and
        // horizontal sides 2 pixels high.
        context.Concat(QTransform::fromScale(5, 1));
        context.SetLineWidth(2);
        context.StrokeRect({4, 10, 10, 20});
    });
    EXPECT_EQ(DarkPixels(image, {0, 20, 40, 1}), 10); // across a vertical side
    EXPECT_EQ(DarkPixels(image, {45, 0, 1, 20}), 2);  // across a horizontal side
}

TEST(GraphicsContext, SharpCornersAreMiteredUpToTheLimit)
{
    for (const double ratio : {1.5, 4.0, 9.9, 10.1}) { // the length of the miter, in line widths
        // A miter is 1 / sin(half the angle) line widths long, so this is the half angle that
        // gives the wanted ratio.
        const double half = std::asin(1 / ratio);
        const QImage image = OnImage({200, 60}, [&](GraphicsContext& context) {
            // Both arms run to the left of (90, 30), so the corner points to the right along the
            // row y = 30.
            const QPointF arm(100 * std::cos(half), 100 * std::sin(half));
            context.SetLineWidth(20);
            context.MoveTo(QPointF(90, 30) - arm);
            context.LineTo({90, 30});
            context.LineTo({90 - arm.x(), 30 + arm.y()});
            context.DrawPath(PathMode::Stroke);
        });
        // The default limit is 10. The ratios 9.9 and 10.1 lie on either side of it.
        const bool isMitered = ratio <= 10;
        // Half of the miter's length reaches beyond the corner: at ratio 4 and width 20 that is 40
        // pixels, which puts the tip at 130. A corner that is cut off ends close to 90.
        const int tip = 90 + (isMitered ? int(ratio * 20 / 2) : 0); // on the axis
        EXPECT_GT(DarkPixels(image, {tip - 8, 29, 5, 2}), 0) << ratio;
        EXPECT_EQ(DarkPixels(image, {tip + 4, 0, 195 - tip, 60}), 0) << ratio;
    }
}

TEST(GraphicsContext, LineWithoutLengthIsADotWhereCapsReachOut)
{
    // The expected areas for a width of 10: nothing for a butt cap, a circle of radius 5 with
    // about 79 pixels, and a square of 100.
    const std::pair<PenCap, int> table[] = {{PenCap::Butt, 0}, {PenCap::Round, 79}, {PenCap::Square, 100}};
    for (const auto& [cap, pixels] : table) {
        const Drawing drawing = [&, cap = cap](GraphicsContext& context) {
            context.SetLineWidth(10);
            context.SetLineCap(cap);
            context.StrokeLine({10, 10}, {10, 10});
        };
        // Three pixels of tolerance allow for the smoothed edge of the circle.
        EXPECT_NEAR(DarkPixels(OnImage({20, 20}, drawing)), pixels, 3);
        EXPECT_NEAR(DarkPixels(InPdf({20, 20}, drawing)), pixels, 3);
    }
}

TEST(GraphicsContext, DashesAreMeasuredInUserUnits)
{
    const QImage image = OnImage({100, 10}, [](GraphicsContext& context) {
        context.SetLineWidth(4);
        context.SetDash(std::array{10.0}, 5); // an odd list is repeated with dashes and gaps swapped
        context.StrokeLine({0, 5}, {100, 5});
    });
    // The phase of 5 starts the line in the middle of a dash: x from 0 to 4 is dark, 5 to 14 is a
    // gap, 15 to 24 is dark again.
    for (int x = 0; x < 100; ++x)
        EXPECT_EQ(qGray(image.pixel(x, 5)) < 128, (x + 5) / 10 % 2 == 0) << x;
}

TEST(GraphicsContext, LongLinesStayDashedWhenZoomedIn)
{
    // Widths and dashes are divided by the zoom, so the same pixels are expected each time. The
    // lines themselves keep their length in units and reach 1e11 pixels at the largest zoom, far
    // too many to walk along dash by dash.
    for (const double zoom : {1.0, 1e3, 1e6}) {
        const QImage image = OnImage({100, 40}, [&](GraphicsContext& context) {
            context.Concat(Zoom(zoom));
            context.SetLineWidth(4 / zoom);
            context.SetDash(std::array{10 / zoom, 10 / zoom});
            // A rectangle of 100,000 units, of which only the corner at (50, 20) is visible. The dashes must
            // continue around that corner.
            context.Concat(QTransform::fromTranslate(50 / zoom, 20 / zoom));
            context.MoveTo({-1e5, 0});
            context.LineTo({0, 0});
            context.LineTo({0, 1e5});
            context.DrawPath(PathMode::Stroke);
        });
        // The first side is a whole number of periods long, so a new dash starts at the corner.
        // Going back from x = 50, a gap covers 40 to 50, a dash 30 to 40, and so on.
        for (const int x : {5, 25, 45})
            EXPECT_GT(qGray(image.pixel(x, 20)), 128) << x << " at " << zoom;
        for (const int x : {15, 35})
            EXPECT_LT(qGray(image.pixel(x, 20)), 128) << x << " at " << zoom;
        // Below the corner, the dash covers y from 20 to 30 and the gap 30 to 40.
        EXPECT_LT(qGray(image.pixel(50, 25)), 128);
        EXPECT_GT(qGray(image.pixel(50, 35)), 128);
    }
}

// Damaged drawings can contain such geometry.
TEST(GraphicsContext, SenselessGeometryIsDrawnWithoutDelay)
{
    const std::array dashes{2.6, 1.8, 1.5};
    const double infinity = std::numeric_limits<double>::infinity();
    const std::pair<const char*, Drawing> table[] = {
        {"dashes far out",
         [&](GraphicsContext& context) {
             context.SetDash(dashes);
             context.StrokeLine({1e13, 5e16}, {2, -100});
         }},
        {"a dashed curve of astronomic size",
         [&](GraphicsContext& context) {
             context.SetDash(dashes);
             context.AddEllipse({-1e20, -1e20, 2e20, 1e20});
             context.DrawPath(PathMode::Stroke);
         }},
        {"dashes that begin nowhere",
         [&](GraphicsContext& context) {
             context.SetDash(dashes, infinity);
             context.StrokeLine({0, 0}, {50, 50});
         }},
        {"text drawn out to a thread",
         [](GraphicsContext& context) {
             context.Concat(QTransform(1e5, 1e5, 1e-6, 0, 0, 0));
             context.SetFont(Font("LiberationSans", 12));
             context.DrawText("wall", {0, 0});
         }},
    };
    for (const auto& [name, drawing] : table) {
        // A fresh timer for each drawing. The picture is not examined, as nothing sensible is
        // expected in it; finishing in time is what counts.
        const WorkTimer timer;
        OnImage({50, 50}, drawing);
        EXPECT_LT(timer.Milliseconds(), 3000) << name;
    }
}

TEST(GraphicsContext, ArcsRunTowardLargerYUnlessClockwise)
{
    QImage image = White({10, 10});
    GraphicsContext context(&image);
    // The quarter from (10, 0) to (0, 10) fills one quadrant. With clockwise set, the same angles
    // are joined the other way round, through the remaining three quarters, and the bounds grow to
    // the whole circle.
    context.AddArc({0, 0}, 10, 0, kPi / 2, false);
    EXPECT_EQ(context.PathBounds().toRect(), QRect(0, 0, 10, 10));
    // Starts afresh; otherwise the first arc would stay in the path and count in the bounds.
    context.BeginPath();
    context.AddArc({0, 0}, 10, 0, kPi / 2, true);
    EXPECT_EQ(context.PathBounds().toRect(), QRect(-10, -10, 20, 20));

    // Rounds the corner at (10, 0) with radius 4: the curve starts at (6, 0) and ends at (10, 4).
    context.BeginPath();
    context.MoveTo({0, 0});
    context.AddArcToPoint({10, 0}, {10, 10}, 4);
    const QPainterPath path = context.CopyPath();
    // Element 0 is the starting point, and element 1 is the end of the straight line that leads to
    // the curve.
    EXPECT_NEAR(path.elementAt(1).x, 6, 1e-9);
    EXPECT_NEAR(path.elementAt(1).y, 0, 1e-9);
    EXPECT_NEAR(path.currentPosition().x(), 10, 1e-9);
    EXPECT_NEAR(path.currentPosition().y(), 4, 1e-9);
    EXPECT_EQ(path.boundingRect().toRect(), QRect(0, 0, 10, 4));
}

TEST(GraphicsContext, StrokedOutlineReplacesThePath)
{
    QImage image = White({10, 10});
    GraphicsContext context(&image);
    context.Concat(Zoom(3));
    context.SetLineWidth(2);
    context.MoveTo({0, 0});
    context.LineTo({10, 0});
    context.ReplacePathWithStroke();
    // The bounds are in user units, so the zoom of 3 does not appear in them. The pen adds 1 above
    // and below, and the butt caps add nothing to the length.
    EXPECT_EQ(context.PathBounds().toRect(), QRect(0, -1, 10, 2));
}

TEST(GraphicsContext, ClipNarrowsResetsAndComesBack)
{
    const QImage image = OnImage({40, 10}, [](GraphicsContext& context) {
        // Each fill is a square of 100 pixels, so a place on the strip ends up either black or
        // untouched.
        const auto fill = [&](double left) { FillRect(context, {left, 0, 10, 10}, Colors::Black); };
        context.ClipToRect({0, 0, 30, 10});
        context.Save();
        context.AddEllipse({0, 0, 10, 10});
        context.ClipToPath();
        EXPECT_EQ(context.ClipPath().boundingRect().toRect(), QRect(0, 0, 10, 10));
        // Hidden, since the round clip ends at x = 10.
        fill(10);
        // Drops the outer rectangle as well, so the next square is visible although it lies beyond
        // x = 30.
        context.ResetClip();
        fill(30);
        // Brings back the rectangle that was in force at Save(), which ends at x = 30.
        context.Restore();
        fill(20);
        context.ClipToPath(); // an empty path clips everything
        fill(0);
    });
    for (const auto& [left, pixels] : {std::pair(0, 0), {10, 0}, {20, 100}, {30, 100}})
        EXPECT_EQ(DarkPixels(image, {left, 0, 10, 10}), pixels) << left;
}

// Uses the size of the file as the measure: a hidden shape must leave it as large as a file in
// which nothing was drawn.
TEST(GraphicsContext, WritesNothingIntoAFileThatTheClipHides)
{
    std::vector<QPointF> triangle{{10, 10}};
    for (int i = 0; i <= 250; ++i) // as many sides as a hatched circle has
        triangle.emplace_back(90 - 0.32 * i, 10 + 0.32 * i);
    // The clip is part of each file, including the empty one, so a difference in size comes from
    // the drawing alone.
    const auto sizeWith = [&triangle](const Drawing& drawing) {
        return AsPdf({100, 100},
                     [&](GraphicsContext& context) {
                         context.AddLines(triangle);
                         context.ClipToPath();
                         drawing(context);
                     })
            .size();
    };
    const auto nothing = sizeWith([](GraphicsContext&) {});
    // The long side of the triangle runs along x + y = 100. A corner at 47 is inside; one at 70 is
    // outside but within the triangle's bounding box, so testing the box would not be enough; one
    // at 94 is outside both.
    for (const auto& [place, isHidden] : {std::pair(20, false), {47, false}, {70, true}, {94, true}}) {
        const QPointF corner(place, place);
        const Drawing line = [&](GraphicsContext& context) {
            context.StrokeLine(corner, corner + QPointF(4, 2));
        };
        const Drawing shape = [&](GraphicsContext& context) {
            FillRect(context, {corner, QSizeF(4, 4)}, Colors::Red);
        };
        EXPECT_EQ(sizeWith(line) == nothing, isHidden) << place;
        EXPECT_EQ(sizeWith(shape) == nothing, isHidden) << place;
        EXPECT_NE(sizeWith([&](GraphicsContext& context) {
                      // Moves the shadow to (20, 20), inside the clip. A positive height points up
                      // on the page, so for 70 the offset is 50 to the left and 50 up. The hidden
                      // shape may then not be skipped.
                      context.SetShadow({20.0 - place, place - 20.0}, 0);
                      shape(context);
                  }),
                  nothing)
            << "its shadow is visible";
    }
}

TEST(GraphicsContext, TheThinnestLinesStayLinesInAFileAfterSomethingTranslucent)
{
    const QByteArray pdf = AsPdf({100, 100}, [](GraphicsContext& context) {
        context.Save();
        context.SetAlpha(0.5);
        // Puts something translucent into the file before the lines are drawn.
        context.DrawImage(White({2, 2}), {10, 10, 20, 20});
        context.Restore();
        // A width of 0 asks for the thinnest line of the device. One such line is drawn inside a
        // clip and one after the clip has gone.
        context.SetLineWidth(0);
        context.Save();
        context.ClipToRect({0, 0, 100, 45});
        context.StrokeLine({10, 40}, {90, 40});
        context.Restore();
        context.StrokeLine({10, 50}, {90, 50});
    });
    const std::vector<PdfElement> elements = ReadPdfContent(pdf);
    // The two lines come last in the page. Both must be read back as outlines with a stroke
    // colour, not as filled shapes or pictures.
    for (const PdfElement& line : std::span(elements).last(2))
        EXPECT_FALSE(std::get<PdfOutline>(line).stroke.IsNull());
}

TEST(GraphicsContext, ShadowsLieInBaseSpace)
{
    for (const double zoom : {1.0, 4.0}) {
        for (const Axis axis : {Axis::Up, Axis::Down}) {
            const QImage image = OnImage(
                {60, 60},
                [&](GraphicsContext& context) {
                    context.Concat(Zoom(zoom));
                    context.SetShadow({10, 10}, 0, Colors::Blue); // always up on the screen
                    // The division by the zoom keeps the square at 20 to 40 pixels, while the
                    // shadow's offset of 10 is given in pixels and must not grow with the zoom.
                    FillRect(context, {20 / zoom, 20 / zoom, 20 / zoom, 20 / zoom}, Colors::Red);
                },
                axis);
            // The shadow covers 30 to 50 across and 10 to 30 down. The three points lie in the
            // shadow alone, in the square alone and in neither.
            ExpectPixel(image, {45, 15}, qRgb(0, 0, 255));
            ExpectPixel(image, {25, 35}, qRgb(255, 0, 0));
            ExpectPixel(image, {45, 45}, qRgb(255, 255, 255));
        }
    }
}

TEST(GraphicsContext, BlurredShadowIsSoftAndKeepsItsWeight)
{
    for (const int scale : {1, 16}) {
        // Only the shadow is visible: the shape itself is outside the clip.
        const int side = 100 * scale;
        const QImage image = OnImage({side, side}, [&](GraphicsContext& context) {
            context.ClipToRect(QRectF(0, 0, side, side));
            // The square lies left of the picture, at -70 to -30, and the offset of 100 brings its
            // shadow to 30 to 70. Sizes, offset and blur grow together with the scale.
            context.SetShadow(QPointF(100, 0) * scale, 10 * scale, Colors::Black);
            FillRect(context, Zoom(scale).mapRect(QRectF(-70, 30, 40, 40)), Colors::Red);
        });
        double weight = 0;
        for (int y = 0; y < side; ++y)
            for (int x = 0; x < side; ++x)
                weight += (255 - qGray(image.pixel(x, y))) / 255.0;
        // Blurring spreads the ink but does not change its amount, so the sum stays that of the
        // sharp square: 40 * 40 = 1600, within one percent.
        EXPECT_NEAR(weight / scale / scale, 1600, 16);
        ExpectPixel(image, QPoint(50, 50) * scale, qRgb(0, 0, 0), 2);
        // The former edge lies here and has half the strength. The next point is 20 units further
        // out, where the blur has ended.
        ExpectPixel(image, QPoint(30, 50) * scale, qRgb(128, 128, 128), 12);
        ExpectPixel(image, QPoint(10, 50) * scale, qRgb(255, 255, 255));
    }
}

TEST(GraphicsContext, EqualShadowsAreOnePictureOnPaper)
{
    const QSize size(100, 50);
    const Drawing drawing = [](GraphicsContext& context) {
        context.SetShadow({4, -4}, 3, Colors::Blue);
        FillRect(context, {10, 10, 20, 20}, Colors::Red);
        // The second place is not a whole number of units from the first, so sharing the picture
        // must not depend on rounded positions.
        FillRect(context, {57.31, 13.78, 20, 20}, Colors::Red);
    };
    const QByteArray pdf = AsPdf(size, drawing);
    // One shared shadow takes two image objects. A second copy of it would raise the count to
    // four.
    EXPECT_EQ(pdf.count("/Subtype /Image"), 2) << "the colour and its mask";
    EXPECT_TRUE(
        SamePicture(Coarse(InPdf(size, drawing)), Coarse(OnImage(size, drawing)), "shadows", {40, 0.005}));
}

TEST(GraphicsContext, ShadowsCostNoMoreThanThePixelsThatAreSeen)
{
    // Moves the shape away by the distance and its shadow back by as much, so the shadow covers
    // the same pixels, 200 to 400 across and 100 to 300 down. Work that depends on the distance
    // then shows in the time.
    const auto milliseconds = [](double distance) {
        const WorkTimer timer;
        // A shadow can belong to a single shape or to a layer as a whole, and both ways are timed.
        for (const bool isLayer : {false, true}) {
            const QImage image = OnImage({600, 400}, [&](GraphicsContext& context) {
                context.SetShadow({distance, -distance}, 5, Colors::Black);
                if (isLayer)
                    context.BeginLayer();
                FillRect(context, {200 - distance, 100 - distance, 200, 200}, Colors::Red);
                if (isLayer)
                    context.EndLayer();
            });
            // Near by, the shape covers its own shadow and the pixel is red. Far away, the shape
            // is out of the picture and the shadow shows.
            ExpectPixel(image, {300, 200}, distance > 300 ? qRgb(0, 0, 0) : qRgb(255, 0, 0));
            ExpectPixel(image, {500, 200}, qRgb(255, 255, 255));
        }
        return timer.Milliseconds();
    };
    // The near case is the yardstick, so the limit adapts to the speed of the machine.
    const long near = milliseconds(1);
    EXPECT_LT(milliseconds(3500), 15 * near + 100);
}

// Damaged drawings can contain such shadows.
TEST(GraphicsContext, SenselessShadowsTakeNeitherTimeNorMemory)
{
    const double nan = std::nan("");
    const std::pair<QPointF, double> table[] = {
        {{3, -3}, 1e11}, {{1e11, 1e11}, 5}, {{3, -3}, -1e11}, {{nan, 0}, 5}, {{3, -3}, nan}};
    const WorkTimer timer;
    for (const auto& [offset, blur] : table) {
        const QImage image = OnImage({100, 100}, [&, offset = offset, blur = blur](GraphicsContext& context) {
            context.SetShadow(offset, blur);
            FillRect(context, {10, 10, 30, 30}, Colors::Red);
            context.BeginLayer({60, 60, 30, 30});
            FillRect(context, {60, 60, 30, 30}, Colors::Blue);
            context.EndLayer();
        });
        // Whatever becomes of the shadow, the shape and the content of the layer must appear in
        // their own colours.
        ExpectPixel(image, {25, 25}, qRgb(255, 0, 0));
        ExpectPixel(image, {75, 75}, qRgb(0, 0, 255));
    }
    EXPECT_LT(timer.Milliseconds(), 5000);
}

TEST(GraphicsContext, GradientsFillTheClip)
{
    struct Case
    {
        Gradient gradient;
        std::array<QRgb, 4> pixels; // at 5, 25, 75 and 95 % of the length
    };
    const QRgb white = qRgb(255, 255, 255), red = qRgb(255, 0, 0), blue = qRgb(0, 0, 255);
    // Two stops at 0.5 make a sharp edge in the middle instead of a transition.
    const std::vector<Gradient::Stop> redBlue = {
        {0, Colors::Red}, {0.5, Colors::Red}, {0.5, Colors::Blue}, {1, Colors::Blue}};
    const std::vector<Gradient::Stop> fading = {{0, Colors::Black}, {1, Colors::Black.WithAlpha(0)}};
    // The two flags after the radii say whether the gradient goes on before its start and after
    // its end. With both off, the first linear gradient leaves x below 20 and above 80 white. The
    // fading one is measured at pixel centres: at x = 5 it is 255 * 0.055 = 14. In the last case
    // the circles move and grow; at x = 25 two of them meet, and the later one, in the blue half,
    // wins.
    const Case table[] = {
        {{Gradient::Kind::Linear, {20, 0}, {80, 0}, 0, 0, true, true, redBlue}, {red, red, blue, blue}},
        {{Gradient::Kind::Linear, {20, 0}, {80, 0}, 0, 0, false, false, redBlue}, {white, red, blue, white}},
        {{Gradient::Kind::Linear, {0, 0}, {100, 0}, 0, 0, true, true, fading},
         {qRgb(14, 14, 14), qRgb(65, 65, 65), qRgb(193, 193, 193), qRgb(244, 244, 244)}},
        {{Gradient::Kind::Radial, {50, 5}, {50, 5}, 10, 60, false, true, redBlue}, {blue, red, red, blue}},
        {{Gradient::Kind::Radial, {12, 5}, {62, 5}, 5, 30, false, false, redBlue},
         {white, blue, blue, white}},
    };
    for (const Case& test : table) {
        const Drawing drawing = [&](GraphicsContext& context) { context.DrawGradient(test.gradient); };
        for (const QImage& image : {OnImage({100, 10}, drawing), InPdf({100, 10}, drawing)}) {
            ExpectPixel(image, {5, 5}, test.pixels[0], 4);
            ExpectPixel(image, {25, 5}, test.pixels[1], 4);
            ExpectPixel(image, {75, 5}, test.pixels[2], 4);
            ExpectPixel(image, {95, 5}, test.pixels[3], 4);
        }
    }
}

TEST(GraphicsContext, ImagesStandWithTheirTopTowardLargerY)
{
    QImage picture = White({2, 2});
    picture.setPixelColor(0, 0, Qt::red);
    const Drawing drawing = [&](GraphicsContext& context) {
        // Keeps the edges between the enlarged pixels hard, so each pixel of the picture covers a
        // plain square of 10 by 10.
        context.SetInterpolation(false);
        context.DrawImage(picture, {0, 0, 20, 20});
    };
    // The red pixel is at the top left of the picture. With the axis up it appears at the top;
    // with the axis down, larger y lies at the bottom, so the picture is upside down.
    ExpectPixel(OnImage({20, 20}, drawing, Axis::Up), {2, 2}, qRgb(255, 0, 0));
    ExpectPixel(OnImage({20, 20}, drawing, Axis::Down), {2, 17}, qRgb(255, 0, 0));
}

TEST(GraphicsContext, LinesOfAReducedScanStayAtTheirPlaces)
{
    constexpr int kLine = 400;
    // A width of 408 gives whole numbers at both zooms, but 409 gives 204.5 and 102.25. Rounding
    // such a width and stretching the result would move the line.
    for (const int width : {408, 409, 413}) {
        QImage scan(width, 40, QImage::Format_RGB32);
        scan.fill(Qt::white);
        // The painter is a temporary and ends with this statement, so the scan is free to be read
        // afterwards.
        QPainter(&scan).fillRect(kLine, 0, 4, 40, Qt::black);
        for (const double zoom : {0.5, 0.25}) {
            const QImage shown = OnImage({210, 20}, [&](GraphicsContext& context) {
                context.DrawImage(scan, QRectF(0, 0, width * zoom, 40 * zoom));
            });
            double ink = 0, moment = 0;
            for (int x = 0; x < shown.width(); ++x) {
                const int gray = 255 - qGray(shown.pixel(x, 4));
                ink += gray;
                moment += gray * (x + 0.5);
            }
            // The moment divided by the ink is the centre of the line. It should lie at 402 times
            // the zoom, which is 201 or 100.5, within a third of a pixel.
            EXPECT_NEAR(moment / ink, (kLine + 2) * zoom, 0.3) << width << ' ' << zoom;
        }
    }
}

TEST(GraphicsContext, AScanKeepsOneBitForAPixelOnPaper)
{
    constexpr QRgb kWhite = qRgb(255, 255, 255), kBlack = qRgb(0, 0, 0);
    // The two one-bit scans have their colours in opposite order, so a file that ignored the
    // colour table would show one of them inverted. The indexed scan also has two colours but uses
    // eight bits for a pixel.
    const std::pair<QImage::Format, QList<QRgb>> cases[] = {{QImage::Format_Mono, {kWhite, kBlack}},
                                                            {QImage::Format_Mono, {kBlack, kWhite}},
                                                            {QImage::Format_Indexed8, {kWhite, kBlack}}};
    for (const auto& [format, colors] : cases) {
        QImage scan(40, 20, format);
        scan.setColorTable(colors);
        // Images with a colour table are filled with an index, not with a colour.
        scan.fill(uint(colors.indexOf(kWhite)));
        for (int x = 0; x < 10; ++x)
            for (int y = 0; y < 20; ++y)
                scan.setPixel(x, y, uint(colors.indexOf(kBlack)));
        const Drawing drawing = [&](GraphicsContext& context) { context.DrawImage(scan, {0, 0, 40, 20}); };
        EXPECT_EQ(AsPdf({40, 20}, drawing).contains("/BitsPerComponent 1\n"), format == QImage::Format_Mono);
        const QImage shown = InPdf({40, 20}, drawing);
        // The black part is 10 by 20 pixels. Counting the whole page and then that part shows that
        // it is neither inverted, which would give 600, nor moved.
        EXPECT_EQ(DarkPixels(shown), 200);
        EXPECT_EQ(DarkPixels(shown, {0, 0, 10, 20}), 200);
    }
}

TEST(GraphicsContext, ClearsToTransparentButNotOnPaper)
{
    const Drawing drawing = [&](GraphicsContext& context) {
        FillRect(context, {0, 0, 10, 10}, Colors::Red);
        context.ClearRect({0, 0, 5, 10});
    };
    const QImage image = OnImage({10, 10}, drawing);
    EXPECT_EQ(image.pixel(2, 5), qRgba(0, 0, 0, 0));
    EXPECT_EQ(image.pixel(7, 5), qRgb(255, 0, 0));
    // Ink that is already on paper cannot be taken back, so clearing leaves the red as it is.
    EXPECT_EQ(InPdf({10, 10}, drawing).pixel(2, 5), qRgb(255, 0, 0));
}

TEST(GraphicsContext, NullColorDrawsNothing)
{
    const QImage image = OnImage({20, 20}, [](GraphicsContext& context) {
        // Without a colour, neither strokes nor fills nor text may fall back to black.
        context.SetStrokePaint(Color());
        context.SetFillPaint(Color());
        context.StrokeLine({0, 5}, {20, 5});
        context.AddRect({2, 2, 16, 16});
        context.DrawPath(PathMode::FillStroke);
        context.SetFont(Font("LiberationSans", 12));
        context.DrawText("H", {2, 18});
    });
    EXPECT_EQ(DarkPixels(image), 0);
}

TEST(GraphicsContext, BorrowedPainterComesBackAsItWas)
{
    QImage image = White({40, 40});
    QPainter painter(&image);
    painter.translate(10, 10);
    // Set after the translation, so on the image the clip covers 10 to 30 in both directions.
    painter.setClipRect(0, 0, 20, 20);
    {
        // The scope ends the context before the painter is examined, since its end is what gives
        // the old state back.
        GraphicsContext context(&painter);
        context.ResetClip(); // resets to the painter's own clip
        FillRect(context, {0, 0, 100, 100}, Colors::Black);
        context.SetFont(Font("LiberationSans", 10));
    }
    EXPECT_EQ(painter.worldTransform(), QTransform::fromTranslate(10, 10));
    EXPECT_EQ(painter.clipBoundingRect(), QRectF(0, 0, 20, 20));
    // Finishes the painting before the pixels are read. The fill of 100 by 100 was held to the
    // clip of 20 by 20, which gives 400.
    painter.end();
    EXPECT_EQ(DarkPixels(image), 400);
    EXPECT_EQ(DarkPixels(image, {10, 10, 20, 20}), 400);
}

TEST(GraphicsContext, LayersWithinLayersOnLargePaperShareTheirMemory)
{
    QBuffer file;
    file.open(QIODevice::WriteOnly);
    QPdfWriter paper(&file);
    paper.setPageSize(QPageSize(QPageSize::A0));
    Platform::GraphicsContext context(&paper);
    const QRectF sheet = context.ClipBounds();
    // PictureDetail() is a factor for both directions, so the number of pixels changes with its
    // square. For a sheet of A0 it brings the picture down to about 36 million pixels.
    const QSizeF wanted = context.ToPixels().mapRect(sheet).size() * context.PictureDetail(sheet);
    EXPECT_NEAR(wanted.width() * wanted.height(), 36e6, 1e5);
    EXPECT_EQ(context.PictureDetail({0, 0, 595, 842}), 1) << "A4 keeps all its dots";

    context.SetAlpha(0.5);
    context.BeginLayer();
    // While one layer is open, a further picture gets half the pixels, which is the square root of
    // a half in each direction.
    EXPECT_NEAR(context.PictureDetail(sheet), std::sqrt(0.5), 0.01);
    context.LimitPictures(0); // avoids compressing a large empty picture in this test
    context.EndLayer();
}
