/*
 * Draws text on a canvas and compares the ink with the metrics that DrawString returns and with
 * the measuring methods. The pen position ties them together: text starts there, with its baseline
 * at v, and drawing moves the pen on by the string's width. Font, size and colour belong to the
 * state, unless a call brings its own attributes.
 */
#include "Canvas.h"

#include <gtest/gtest.h>

namespace Colors = Platform::Colors;

namespace {

TEST(Text, StandsOnItsBaselineAndMovesThePen)
{
    Canvas canvas(1, 256);
    canvas->SetTextFont(Platform::Font::User(40));
    canvas->SetTextColor(Colors::Red);
    canvas->SetFillColor(Colors::Blue);
    canvas->MoveTo({20, 100});
    const DrawnTextMetrics first = canvas->DrawString("Hx");
    EXPECT_NEAR(canvas->GetPenLoc().h, 20 + canvas->StringWidth("Hx"), 1e-9);
    EXPECT_EQ(canvas->GetPenLoc().v, 100);

    const QRect ink = canvas.Inked();
    // Neither letter reaches below the baseline, so the ink ends at 100.
    EXPECT_NEAR(ink.bottom() + 1, 100, 1);
    EXPECT_NEAR(ink.top(), first.TextBounds().top, 1);
    EXPECT_NEAR(ink.left(), first.GlyphBounds().left, 1.5);
    EXPECT_NEAR(ink.right() + 1, first.GlyphBounds().right, 1.5);
    EXPECT_GT(canvas.CountOf(Qt::red), 100);
    EXPECT_EQ(canvas.CountOf(Qt::blue), 0);

    // The second string starts where the first one's bounds end.
    EXPECT_EQ(canvas->DrawString("g").Origin().h, first.TextBounds().right);
    canvas->FillRect(TGRect(0, 0, 5, 5));
    EXPECT_EQ(canvas.At(2, 2), QColor(Qt::blue)); // drawing text doesn't change the fill color
}

TEST(Text, GrowsWithTheGeometryTransformAndTheZoom)
{
    const auto inkHeight = [](double zoom, double scale) {
        Canvas canvas(zoom, 256);
        canvas->SetTextFont(Platform::Font::User(30));
        const double width = canvas->StringWidth("H");
        canvas->SetGeometryTransform(QTransform::fromScale(scale, scale));
        // Widths are in drawing units, so the transform doesn't change them.
        EXPECT_EQ(canvas->StringWidth("H"), width);
        canvas->DrawStringAtPoint("H", TGPoint(10, 50));
        // The largest case puts the baseline at 50 · 2 · 2 = 200, which needs the canvas of 256.
        EXPECT_NEAR(canvas.Inked().bottom() + 1, 50 * zoom * scale, 1);
        return canvas.Inked().height();
    };
    const int height = inkHeight(1, 1);
    EXPECT_GT(height, 15);
    // Heights are whole pixels, so an error of one doubles with the scale, and the margin grows
    // with it.
    EXPECT_NEAR(inkHeight(1, 2), 2 * height, 2);
    EXPECT_NEAR(inkHeight(2, 1), 2 * height, 2);
    EXPECT_NEAR(inkHeight(2, 2), 4 * height, 4);
}

TEST(Text, BoundsStartAtThePen)
{
    Canvas canvas;
    canvas->SetTextFont(Platform::Font::User(12));
    // The size is kept as a fraction, not rounded to whole points.
    canvas->SetTextSize(10.4);
    EXPECT_EQ(canvas->GetTextSize(), 10.4);
    EXPECT_EQ(canvas->GetFont().Size(), 10.4);
    canvas->MoveTo({50, 100});
    const QSizeF size = canvas->GlyphsSize("width");
    EXPECT_EQ(canvas->GlyphBounds("width"), TGRect(50, 100 - size.height(), 50 + size.width(), 100));
    EXPECT_EQ(canvas->CharWidth('w'), canvas->StringWidth("w"));
    EXPECT_EQ(canvas->StringWidth({}), 0);
}

TEST(Text, AttributesReplaceFontAndColour)
{
    Canvas canvas(1, 256);
    canvas->SetTextFont(Platform::Font::User(10));
    const DrawnTextMetrics large =
        canvas->DrawStringAtPoint("H", {10, 100}, {Platform::Font::User(60), Colors::Green});
    // Size 60 against the canvas's own 10 makes the text six times as wide. The check below shows
    // that the own size was not replaced.
    EXPECT_NEAR(large.Size().width(), 6 * canvas->StringWidth("H"), 1e-9);
    EXPECT_GT(canvas.CountOf(Qt::green), 100);
    EXPECT_EQ(canvas->GetTextSize(), 10);
}

} // namespace
