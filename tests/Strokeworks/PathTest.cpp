/*
 * Checks where shapes land: paths built from polygons and Bezier points, geometry transforms,
 * clips, arcs, grid fitting, images and PDF pages. Most tests draw in a plain colour and compare
 * the bounding box and the number of inked pixels with values worked out by hand. The others look
 * at the path itself, where single elements and exact coordinates can be compared. Butt caps are
 * set where a line's length is measured, since other caps would add ink past its ends.
 */
#include "Canvas.h"
#include "Platform/Pdf/PdfPage.h"
#include "QuorCommon/TGPolygonRef.h"
#include "Strokeworks/PathExtensions.h"
#include "Strokeworks/ScopeGuards.h"

#include <gtest/gtest.h>

#include <QBuffer>
#include <QPainter>
#include <QPdfWriter>

#include <numbers>

namespace Colors = Platform::Colors;

namespace {

constexpr double kPi = std::numbers::pi;

TEST(Path, BezierWithNodesOnTheAxisKeepsEverySegment)
{
    // Each corner stands three times, as a node whose two control points lie on it. The four
    // curves are then straight sides, and the square holds 40 · 40 = 1600 pixels.
    TGPolygonRef square;
    for (const TGPoint& node :
         {TGPoint(0, 0), TGPoint(40, 0), TGPoint(40, 40), TGPoint(0, 40), TGPoint(0, 0)})
        square.Append(std::vector<TGPoint>(3, node));
    square.SetClosed(true);

    Canvas canvas;
    canvas->SetFillColor(Colors::Black);
    canvas->FillBezier(square);
    EXPECT_EQ(canvas.CountOf(Qt::black), 1600);
    EXPECT_EQ(canvas.Inked(), QRect(0, 0, 40, 40));
}

TEST(Path, BezierLeavesOutSegmentsThatNoDrawingCanHold)
{
    const std::vector<TGPoint> points = {{0, 0}, {0, 0},    {0, 0}, {9, 0}, {9, 0},
                                         {9, 0}, {1e30, 0}, {9, 9}, {9, 9}};
    const QPainterPath path = CreateBezierPath(TGPolygonRef(points), false);
    // One element for the start and three for the first curve. The second curve has a control
    // point at 1e30 and is dropped, so the path still ends at its second node.
    EXPECT_EQ(path.elementCount(), 1 + 3);
    EXPECT_EQ(path.currentPosition(), QPointF(9, 0));
}

TEST(Path, PolygonClosesWhenItsEndsMeet)
{
    // Ends that are 0.4 apart count as meeting, and the path then finishes exactly on its first
    // point; at 0.5 it stays open. A last point equal to the first is not doubled when the polygon
    // is closed. A single point or none gives an empty path.
    const struct
    {
        std::vector<TGPoint> points;
        bool closed;
        int elements;
        QPointF end;
    } cases[] = {
        {{{0, 0}, {9, 0}, {9, 9}, {0.4, 0}}, false, 4, {0, 0}},
        {{{0, 0}, {9, 0}, {9, 9}, {0.5, 0}}, false, 4, {0.5, 0}},
        {{{0, 0}, {9, 0}, {9, 9}, {0, 0}}, true, 4, {0, 0}},
        {{{7, 7}}, true, 0, {0, 0}},
        {{}, false, 0, {0, 0}},
    };
    for (const auto& [points, closed, elements, end] : cases) {
        TGPolygonRef polygon(points);
        polygon.SetClosed(closed);
        const QPainterPath path = CreatePolyPath(polygon);
        EXPECT_EQ(path.elementCount(), elements);
        EXPECT_EQ(path.currentPosition(), end);
    }
}

TEST(Path, GeometryTransformMovesPointsButNotThePen)
{
    for (double zoom : {1.0, 2.0}) {
        Canvas canvas(zoom);
        const TGPoint from, to = TGPoint(10, 0) / zoom;
        // Four ways to stroke the same line, which have to give the same pixels.
        const std::function<void()> ways[] = {
            [&] { canvas->StrokeLine(from, to); },
            [&] {
                canvas->MoveToPoint(from);
                canvas->AddLineToPoint(to);
                canvas->StrokePath();
            },
            [&] {
                {
                    // Points given straight to the context need the geometry transform there. The
                    // guard has to end before the stroke, or the pen would be scaled as well.
                    const StGeometryCTM geometry(&*canvas);
                    canvas->Context()->MoveTo(from);
                    canvas->Context()->LineTo(to);
                }
                canvas->StrokePath();
            },
            [&] {
                canvas->StrokePoly(TGPolygonRef(std::vector{from, to}));
            },
        };
        for (const auto& draw : ways) {
            // With the transform of the previous round still set, the white square would start at
            // pixel 10, 20 and leave old ink beside it.
            canvas->SetGeometryTransform({});
            canvas->SetFillColor(Colors::White);
            canvas->FillRect(TGRect(0, 0, 64, 64));
            ASSERT_TRUE(canvas.Inked().isEmpty());

            canvas->SetLineCap(Platform::PenCap::Butt);
            canvas->SetLineWidth(4 / zoom);
            canvas->SetGeometryTransform(QTransform(2, 0, 0, 2, 10 / zoom, 20 / zoom));
            draw();
            // The points map to x = 10 and 30 on the row y = 20, in pixels. The pen stays 4 pixels
            // high, from 18 to 22; scaled with the points it would be 8.
            EXPECT_EQ(canvas.Inked(), QRect(10, 18, 20, 4)) << "at zoom " << zoom;
        }
    }
}

TEST(Path, TransformsApplyBeforeTheOnesOfBefore)
{
    Canvas canvas;
    canvas->SetGeometryTransform(QTransform::fromTranslate(10, 0));
    canvas->ConcatGeometryTransform(QTransform::fromScale(2, 2));
    // The newer scaling comes first: 1 · 2 + 10 = 12. The other order would give 22.
    EXPECT_EQ(canvas->GeometryTransform().map(QPointF(1, 0)), QPointF(12, 0));
}

TEST(Path, ClipsNarrowAndReplace)
{
    Canvas canvas;
    canvas->SetFillColor(Colors::Black);
    canvas->ClipToIntersection(TGRect(10, 10, 30, 30));
    canvas->ClipToIntersection(TGRect(20, 20, 40, 40));
    {
        const StClipState clip(&*canvas);
        // This square lies outside the clip of 20 to 30, so nothing would be drawn if SetClip
        // narrowed the clip instead of replacing it.
        canvas->SetClip(TGRect(35, 35, 45, 45));
        canvas->FillRect(TGRect(0, 0, 64, 64));
        EXPECT_EQ(canvas.Inked(), QRect(35, 35, 10, 10));
    }
    canvas->FillRect(TGRect(0, 0, 64, 64));
    // The ink from inside the guard is still there and stretches the box to 44. The size of the
    // restored clip is therefore read from its path.
    EXPECT_EQ(canvas.Inked(), QRect(QPoint(20, 20), QPoint(44, 44)));
    EXPECT_EQ(canvas->CopyClipPath().boundingRect(), QRectF(20, 20, 10, 10));
}

TEST(Path, ExtentsHoldThePen)
{
    Canvas canvas(2);
    canvas->SetLineWidth(3);
    canvas->SetGeometryTransform(QTransform::fromTranslate(5, 0));
    QPainterPath path;
    path.addRect(10, 10, 8, 6);
    // The path's left edge is 10 + 5 = 15, less half the pen width of 3, which gives 13.5. The
    // zoom of 2 does not enter, since the result is in drawing units.
    const TGRect extents = canvas->GetPathExtents(path);
    EXPECT_NEAR(extents.left, 13.5, 1e-6);
    EXPECT_NEAR(extents.top, 8.5, 1e-6);
    EXPECT_NEAR(extents.right, 24.5, 1e-6);
    EXPECT_NEAR(extents.bottom, 17.5, 1e-6);
}

TEST(Path, ArcsStartAtTwelveAndRunClockwise)
{
    const struct
    {
        double start, sweep;
        QRect quarter;
    } cases[] = {
        {0, kPi / 2, {30, 0, 30, 30}},
        {0, -kPi / 2, {0, 0, 30, 30}},
        {kPi / 2, kPi / 2, {30, 30, 30, 30}},
    };
    // Angles are in radians, and a positive sweep runs clockwise: from 0 to π/2 is the quarter
    // between twelve and three o'clock.
    for (const auto& [start, sweep, quarter] : cases) {
        Canvas canvas;
        canvas->SetFillColor(Colors::Black);
        canvas->FillArc(TGRect(0, 0, 60, 60), start, sweep);
        EXPECT_TRUE(quarter.contains(canvas.Inked()));
        // Without a center point, the area is only a circular segment: (π/4 − 1/2) · r².
        EXPECT_NEAR(canvas.CountOf(Qt::black), (kPi / 4 - 0.5) * 900, 20);
    }
}

TEST(Path, ShapesFillTheirRectangle)
{
    const TGRect rect(10, 20, 50, 40);
    // The corner size of 100 is too large for a height of 20, so the ends become half circles of
    // radius 10 around a middle of 20 · 20. FillRects leaves a gap between its strips: same
    // bounding box, half the area.
    const struct
    {
        std::function<void(TGStrokeworks&)> draw;
        double area;
    } cases[] = {
        {[&](TGStrokeworks& s) { s.FillRect(rect); }, 800},
        {[&](TGStrokeworks& s) { s.FillOval(rect); }, kPi * 20 * 10},
        {[&](TGStrokeworks& s) { s.FillRoundRect(rect, 100); }, 20 * 20 + kPi * 10 * 10},
        {[&](TGStrokeworks& s) { s.FillPoly(TGPolygonRef(rect)); }, 800},
        {[&](TGStrokeworks& s) {
             s.FillRects(std::vector<TGRect>{{10, 20, 20, 40}, {40, 20, 50, 40}});
         },
         400},
    };
    for (const auto& [draw, area] : cases) {
        Canvas canvas;
        canvas->SetFillColor(Colors::Black);
        draw(*canvas);
        EXPECT_EQ(canvas.Inked(), QRect(10, 20, 40, 20));
        EXPECT_NEAR(canvas.CountOf(Qt::black), area, 15);
    }
}

TEST(Path, ThePenMovesWithItsLines)
{
    Canvas canvas;
    canvas->SetLineCap(Platform::PenCap::Butt);
    canvas->SetLineWidth(2);
    canvas->MoveTo({20, 10});
    canvas->Line({0, 5});
    EXPECT_EQ(canvas.Inked(), QRect(19, 10, 2, 5));
    // Move and Line are relative, MoveTo and LineTo absolute. The pen goes from 20, 15 to 20, 25
    // without drawing.
    canvas->Move({0, 10});
    canvas->LineTo({30, 25});
    EXPECT_EQ(canvas.Inked(), QRect(QPoint(19, 10), QPoint(29, 25)));
    EXPECT_EQ(canvas->GetPenLoc(), TGPoint(30, 25));
}

TEST(Path, SegmentsTakeTwoPointsEach)
{
    Canvas canvas;
    canvas->SetLineCap(Platform::PenCap::Butt);
    canvas->SetLineWidth(2);
    canvas->StrokeLineSegments(std::vector<TGPoint>{{10, 10}, {20, 10}, {10, 20}, {20, 20}, {60, 60}});
    // Two lines of 10 · 2 pixels make 40. The fifth point has no partner and is left out.
    EXPECT_EQ(canvas.Inked(), QRect(10, 9, 10, 12));
    EXPECT_EQ(canvas.CountOf(Qt::black), 40);
}

TEST(Path, GridFittingLeavesTheDrawingAlone)
{
    Canvas canvas;
    const TGPolygonRef original(std::vector<TGPoint>{{3.2, 3}, {0, -3}});
    // Fitting changes its argument in place, so the copy must not share its points with the
    // original afterwards.
    TGPolygonRef fitted = original;
    TGPoint point(3.2, 3);
    canvas->GridFit(point);
    canvas->GridFit(fitted);
    EXPECT_EQ(point, TGPoint(3.2, 3));
    EXPECT_EQ(fitted, original);

    canvas->SetGridAdjust(true);
    canvas->GridFit(point);
    canvas->GridFit(fitted);
    // A pen of width 1 covers whole pixels when its centre lies on a half, so 3.2 and 3 both go to
    // 3.5. Below zero the halves are kept too: −3 goes to −3.5.
    EXPECT_EQ(point, TGPoint(3.5, 3.5));
    EXPECT_EQ(fitted.Points(), (std::vector<TGPoint>{{3.5, 3.5}, {-0.5, -3.5}}));
    EXPECT_EQ(original.front(), TGPoint(3.2, 3));

    canvas->SetLineWidth(2);
    canvas->GridFit(point);
    // A pen of width 2 needs its centre on a whole number instead.
    EXPECT_EQ(point, TGPoint(4, 4));
}

TEST(Path, SubpathsAreClosedAndApart)
{
    QPainterPath path;
    path.moveTo(50, 50); // a subpath with a single point
    path.moveTo(0, 0);
    path.lineTo(9, 0);
    path.lineTo(9, 9);
    path.moveTo(20, 20);
    path.quadTo(23, 26, 26, 20);
    path.closeSubpath();

    using Points = std::vector<TGPoint>;
    const std::vector<Points> lists = SubpathPoints(path);
    ASSERT_EQ(lists.size(), 2u);
    EXPECT_EQ(lists[0], (Points{{0, 0}, {9, 0}, {9, 9}, {0, 0}}));
    // Qt stores the quadratic curve as a cubic one, with control points two thirds of the way to
    // 23, 26. The list holds these control points, 22, 24 and 24, 24, not points on the curve.
    EXPECT_EQ(lists[1], (Points{{20, 20}, {22, 24}, {24, 24}, {26, 20}, {20, 20}}));
}

TEST(Path, ImagesLieInTheirRectangle)
{
    QImage image(2, 2, QImage::Format_RGB32);
    image.fill(Qt::red);
    image.setPixelColor(1, 0, Qt::green);
    Canvas canvas;
    // Without interpolation each image pixel becomes a sharp block of 10 · 10, which can be
    // counted exactly.
    canvas->Context()->SetInterpolation(false);
    canvas->DrawImage(image, TGRect(10, 10, 30, 30));
    EXPECT_EQ(canvas.Inked(), QRect(10, 10, 20, 20));
    EXPECT_EQ(canvas.At(25, 25), QColor(Qt::green)); // the image's top row is drawn at the larger v
    EXPECT_EQ(canvas.CountOf(Qt::green), 100);

    // The source rectangle counts rows from the image's top, so this is the green pixel alone. It
    // adds another 100.
    canvas->DrawImage(image, TGRect(1, 0, 2, 1), TGRect(40, 40, 50, 50));
    canvas->DrawImage(image, TGRect(2, 0, 3, 1), TGRect(50, 50, 60, 60)); // source outside the image
    EXPECT_EQ(canvas.CountOf(Qt::green), 200);

    canvas->ClearRect(TGRect(12, 12, 15, 15));
    // Clearing leaves transparent pixels, not white ones.
    EXPECT_EQ(canvas.At(13, 13).alpha(), 0);
}

/// A green page of 100 × 200 points, with a red square of 50 points at the top left.
QByteArray SmallPdf()
{
    QByteArray pdf;
    QBuffer buffer(&pdf);
    buffer.open(QIODevice::WriteOnly);
    QPdfWriter writer(&buffer);
    // At 72 dots per inch, one painter unit is one point.
    writer.setResolution(72);
    writer.setPageSize(QPageSize(QSizeF(100, 200), QPageSize::Point));
    writer.setPageMargins({});
    QPainter painter(&writer);
    painter.fillRect(0, 0, 100, 200, Qt::green);
    painter.fillRect(0, 0, 50, 50, Qt::red);
    // The PDF is complete only after the painter has ended.
    painter.end();
    return pdf;
}

TEST(Path, PdfPageStandsUprightInsideItsClip)
{
    const std::vector<Platform::PdfPage> pages = Platform::PdfPage::Read(SmallPdf());
    ASSERT_EQ(pages.size(), 1u);
    const TGRect placement(12, 4, 32, 44);

    Canvas canvas;
    canvas->DrawPDFPage(pages[0], placement, placement, 0);
    // 100 · 200 points shrink to 20 · 40 pixels, a scale of 0.2, so the red square is 10 pixels
    // wide.
    EXPECT_EQ(canvas.Inked(), QRect(12, 4, 20, 40));
    EXPECT_EQ(canvas.At(15, 7), QColor(Qt::red));
    EXPECT_EQ(canvas.At(28, 7), QColor(Qt::green));
    EXPECT_EQ(canvas.At(15, 40), QColor(Qt::green));

    Canvas turned;
    turned->DrawPDFPage(pages[0], placement, TGRect(12, 4, 32, 24), kPi / 2); // clockwise on the screen
    // The turn takes the page's top left corner to the top right, and the third argument limits
    // the ink to 20 · 20.
    EXPECT_EQ(turned.Inked(), QRect(12, 4, 20, 20));
    EXPECT_EQ(turned.At(29, 7), QColor(Qt::red));
    EXPECT_EQ(turned.At(15, 7), QColor(Qt::green));
}

} // namespace

TEST(StrokedOutline, FollowsWidthAndCaps)
{
    QPainterPath line({0, 0});
    line.lineTo(10, 0);
    const QPen pen(Qt::black, 2, Qt::SolidLine, Qt::SquareCap);
    EXPECT_EQ(pathByStrokingPath(line, pen).boundingRect(), QRectF(-1, -1, 12, 2));
    // The given width replaces the pen's own 2, while its square cap stays: 10 + 2 · 2 = 14.
    EXPECT_EQ(pathByStrokingPathWithWidth(line, pen, 4).boundingRect(), QRectF(-2, -2, 14, 4));
}
