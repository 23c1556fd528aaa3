/*
 * Draws on a small canvas through TGStrokeworks and reads the pixels back, to pin down how
 * colours, alpha, patterns, shadows and pen widths reach the screen. Canvas holds both sides: its
 * arrow leads to the TGStrokeworks under test, while At, CountOf and Inked look at the result. The
 * order of calls matters, since a fill or stroke uses the state set before it, and layers and
 * scope guards put the earlier state back when they end. The last test has no context to draw on
 * and looks at the remaining state instead.
 */
#include "Canvas.h"
#include "QuorCommon/LogLines.h"
#include "Strokeworks/ScopeGuards.h"

#include <gtest/gtest.h>

namespace Colors = Platform::Colors;

namespace {

constexpr TGRect kWhole(0, 0, 64, 64);

// Half of 255 is 127.5, which blending may round either way, so a difference of 1 is allowed.
// Alpha is not compared.
void ExpectColor(const QColor& color, int red, int green, int blue)
{
    EXPECT_NEAR(color.red(), red, 1);
    EXPECT_NEAR(color.green(), green, 1);
    EXPECT_NEAR(color.blue(), blue, 1);
}

TEST(Paint, LayerStartsOpaqueAndItsEndPutsTheStateBack)
{
    Canvas canvas;
    canvas->SetAlpha(0.5);
    canvas->SetFillColor(Colors::Red);
    canvas->BeginTransparencyLayer(TGRect(0, 0, 32, 64));
    canvas->SetAlpha(0.5);
    canvas->SetFillColor(Colors::Black);
    canvas->FillRect(kWhole);
    canvas->EndTransparencyLayer();
    // Black at half alpha, in a layer that is itself laid down at half, covers a quarter: 255 ·
    // 0.75 = 191. The next point lies beyond the layer's right edge at 32 and stays white,
    // although the fill covered it.
    ExpectColor(canvas.At(10, 10), 191, 191, 191);
    ExpectColor(canvas.At(35, 10), 255, 255, 255);

    // Neither colour nor alpha is set again here, so red at one half shows that both came back
    // with the end of the layer.
    canvas->FillRect(TGRect(40, 0, 64, 64));
    ExpectColor(canvas.At(50, 10), 255, 128, 128);
}

TEST(Paint, LayerIsDrawnAsOne)
{
    Canvas canvas;
    canvas->SetAlpha(0.5);
    canvas->BeginTransparencyLayer();
    canvas->SetFillColor(Colors::Black);
    canvas->FillRect(TGRect(0, 0, 40, 40));
    canvas->FillRect(TGRect(20, 20, 60, 60));
    canvas->EndTransparencyLayer();
    // The two squares overlap at this point. Blended one by one at half alpha, they would give 64
    // instead of 128.
    ExpectColor(canvas.At(30, 30), 128, 128, 128);
}

TEST(Paint, ClipStateBringsTheFillColourBack)
{
    Canvas canvas;
    canvas->SetFillColor(Colors::Red);
    {
        const StClipState clip(&*canvas);
        canvas->SetClip(TGRect(0, 0, 10, 10));
        canvas->SetFillColor(Colors::Blue);
    }
    canvas->FillRect(TGRect(0, 0, 32, 64));
    // Blue was also the last colour set before the guard ended. Code that skips a repeated colour
    // has to notice that red came back in between, or the right half turns red.
    canvas->SetFillColor(Colors::Blue);
    canvas->FillRect(TGRect(32, 0, 64, 64));
    ExpectColor(canvas.At(20, 50), 255, 0, 0);
    ExpectColor(canvas.At(50, 50), 0, 0, 255);
}

TEST(Paint, StrokePatternAlwaysTakesEffect)
{
    Canvas canvas;
    canvas->SetLineWidth(4);
    canvas->SetStrokePattern(TGBlackPattern(), Colors::Black, Colors::White);
    canvas->SetStrokeColor(Colors::Blue);
    // The same pattern as two lines above, with a plain colour in between. If it were skipped as
    // unchanged, the line would be blue.
    canvas->SetStrokePattern(TGBlackPattern(), Colors::Black, Colors::White);
    canvas->StrokeLine({0, 32}, {64, 32});
    ExpectColor(canvas.At(32, 32), 0, 0, 0);
}

TEST(Paint, PatternAppliesAlphaOnce)
{
    Canvas canvas;
    canvas->SetFillColor(Colors::Red);
    canvas->FillRect(kWhole);
    canvas->SetFillPattern(TGPageBreakPattern(), Colors::Black, Colors::White, 0.5);
    canvas->FillRect(kWhole);
    int black = 0;
    for (int x = 0; x < 8; ++x) {
        const QColor color = canvas.At(x, 0);
        if (color.green() < 64) {
            // Alpha applied twice would leave black at a quarter, with a red of 191 instead of
            // 128.
            ExpectColor(color, 128, 0, 0);
            ++black;
        } else {
            ExpectColor(color, 255, 128, 128);
        }
    }
    EXPECT_EQ(black, 4);
}

/// The number of pixels after which a row repeats.
int Period(const Canvas& canvas, int y)
{
    // Short periods are tried first, so a row of one colour gives 1. The result is 0 if no period
    // below 32 fits the first 64 pixels.
    for (int period = 1; period < 32; ++period) {
        bool repeats = true;
        for (int x = 0; x + period < 64 && repeats; ++x)
            repeats = canvas.At(x, y) == canvas.At(x + period, y);
        if (repeats)
            return period;
    }
    return 0;
}

TEST(Paint, PatternCellsKeepTheirSizeOnScreen)
{
    constexpr Pattern stripes = {0xF0, 0xF0, 0xF0, 0xF0, 0xF0, 0xF0, 0xF0, 0xF0};
    for (double zoom : {1.0, 4.0}) {
        Canvas canvas(zoom);
        canvas->SetGeometryTransform(QTransform::fromScale(2, 2));
        canvas->SetFillPattern(stripes, Colors::Black, Colors::White);
        canvas->FillRect(kWhole);
        // Neither the zoom nor the twofold geometry transform may widen the stripes.
        EXPECT_EQ(Period(canvas, 5), 8) << "at zoom " << zoom;
    }

    Canvas canvas(0.5);
    // The setting is static and outlives this canvas, so it is put back at once. The pattern keeps
    // the value that held when it was set: at zoom 0.5, its period grows from 8 to 16 pixels.
    TGStrokeworks::SetScalePatterns(false);
    canvas->SetFillPattern(stripes, Colors::Black, Colors::White);
    TGStrokeworks::SetScalePatterns(true);
    canvas->FillRect(TGRect(0, 0, 128, 128));
    EXPECT_EQ(Period(canvas, 5), 16);
}

TEST(Paint, HalftonesAreEvenMixes)
{
    const struct
    {
        Pattern pattern;
        int gray;
    } cases[] = {{TGBlackPattern(), 0}, {TGWhitePattern(), 255}, {TGGrayPattern(), 127}};
    for (const auto& [pattern, gray] : cases) {
        Canvas canvas;
        canvas->SetFillPattern(pattern, Colors::Black, Colors::White);
        canvas->FillRect(kWhole);
        ExpectColor(canvas.At(0, 0), gray, gray, gray);
        // A period of 1 means an even colour, without the single dots of a pattern.
        EXPECT_EQ(Period(canvas, 0), 1);
    }
    // The mix is halved in whole numbers, 65535 / 2 = 32767, and the comparison is exact.
    const Platform::Paint mix = PatternPaint(TGGrayPattern(), {}, {65535, 65535, 65535}, 1, 1);
    EXPECT_EQ(mix.PlainColor(), Platform::Color::Gray(32767 / 65535.0));
}

TEST(Paint, ImagePatternIsTiled)
{
    QImage tile(4, 4, QImage::Format_RGB32);
    tile.fill(Qt::green);
    tile.setPixelColor(0, 0, Qt::red);
    Canvas canvas;
    canvas->SetFillPattern(tile);
    canvas->FillRect(kWhole);
    // 64 / 4 gives 16 tiles a side, with one red and fifteen green pixels in each.
    EXPECT_EQ(canvas.CountOf(Qt::red), 16 * 16);
    EXPECT_EQ(canvas.CountOf(Qt::green), 15 * 16 * 16);
    EXPECT_EQ(canvas.At(0, 0), QColor(Qt::red));
}

TEST(Paint, PenColourOverrideWinsUntilItIsTakenAway)
{
    Canvas canvas;
    canvas->SetLineWidth(4);
    canvas->SetPenColorOverideColor(Colors::Red);
    canvas->SetStrokeColor(Colors::Black, 0.5);
    canvas->StrokeLine({0, 10}, {64, 10});
    canvas->SetStrokePattern(TGBlackPattern(), Colors::Black, Colors::White);
    canvas->StrokeLine({0, 30}, {64, 30});
    // An empty colour ends the override, and the next pen colour counts again.
    canvas->SetPenColorOverideColor({});
    canvas->SetRGBPenColor({0, 0, 65535});
    canvas->StrokeLine({0, 50}, {64, 50});
    ExpectColor(canvas.At(32, 10), 255, 0, 0);
    ExpectColor(canvas.At(32, 30), 255, 0, 0);
    ExpectColor(canvas.At(32, 50), 0, 0, 255);
}

TEST(Paint, BlackBackgroundSwapsBlackAndWhite)
{
    Canvas canvas;
    canvas->SetBlackBackGround(true);
    EXPECT_EQ(canvas->MapFGAndBGColor(Colors::Black), Colors::White);
    EXPECT_EQ(canvas->MapFGAndBGColor(Colors::Red), Colors::Red);
    canvas->SetFillPattern(TGWhitePattern(), Colors::Black, Colors::White);
    canvas->FillRect(kWhole);
    ExpectColor(canvas.At(0, 0), 0, 0, 0);
}

TEST(Paint, ShadowKeepsItsOffsetAtAnyZoom)
{
    for (double zoom : {1.0, 4.0}) {
        Canvas canvas(zoom);
        canvas->SetFillColor(Colors::Red);
        canvas->SetShadowWithColor({4, -6}, 0, Colors::Black, 1); // to the right and below
        canvas->FillRect(TGRect(20, 20, 40, 40) / zoom);
        // The square is divided by the zoom, so it covers pixels 20 to 39 both times. The shadow
        // adds 4 on the right and 6 below, which ends at 43 and 45.
        EXPECT_EQ(canvas.Inked(), QRect(QPoint(20, 20), QPoint(43, 45))) << "at zoom " << zoom;
        ExpectColor(canvas.At(42, 43), 0, 0, 0);
    }
}

TEST(Paint, ShadowWithoutOffsetAndBlurIsRemoved)
{
    Canvas canvas;
    canvas->SetShadow({6, -6}, 3);
    canvas->SetShadow({0, 0}, 0);
    // The fill is half transparent because a black shadow exactly below an opaque square would
    // stay hidden.
    canvas->SetFillColor(Colors::Red, 0.5);
    canvas->FillRect(TGRect(20, 20, 40, 40));
    EXPECT_EQ(canvas.Inked(), QRect(20, 20, 20, 20));
    ExpectColor(canvas.At(30, 30), 255, 128, 128);
}

TEST(Paint, PenWidthIsPinnedOnTheDevice)
{
    const struct
    {
        double zoom, width, expected;
    } cases[] = {{0.0001, 1, 10}, {10000, 1, 0.1}, {1, 0, 0.001}, {4, 0.5, 0.5}};
    // Width times zoom is kept between 0.001 and 1000: 10 · 0.0001 = 0.001 and 0.1 · 10000 = 1000.
    // In the last case it is 2, and the width stays as it was set.
    for (const auto& [zoom, width, expected] : cases) {
        Canvas canvas(zoom);
        EXPECT_EQ(canvas->Context()->LineWidth(), 1);
        canvas->SetLineWidth(width);
        EXPECT_DOUBLE_EQ(canvas->Context()->LineWidth(), expected);
    }
}

TEST(Paint, StateIsRestoredInReverseOrder)
{
    Canvas canvas;
    {
        const StGraphicsState outer(&*canvas);
        canvas->SetLineWidth(2);
        canvas->SetGridAdjust(true);
        try {
            const StGraphicsState inner(&*canvas);
            canvas->SetLineWidth(3);
            canvas->SetPenColorOverideColor(Colors::Red);
            // Leaving by an exception must still run the inner guard, which takes back the width
            // of 3 and the override but keeps what was set before it.
            throw 1;
        } catch (int) {
        }
        EXPECT_EQ(canvas->Context()->LineWidth(), 2);
        EXPECT_TRUE(canvas->PenColorOverideColor().IsNull());
        EXPECT_TRUE(canvas->GridAdjust());
    }
    EXPECT_EQ(canvas->Context()->LineWidth(), 1);
    EXPECT_FALSE(canvas->GridAdjust());
}

TEST(Paint, WithoutAContextNothingHappens)
{
    LogLines log;
    // Create still returns an object, and the calls below have to cope with its missing context.
    const std::unique_ptr<TGStrokeworks> strokeworks = TGStrokeworks::Create(nullptr, 1, true, 0.01);
    EXPECT_EQ(log.lines, QStringList("NULL_PTR_CHECK ptr == nullptr"));

    const StGraphicsState state(strokeworks.get());
    strokeworks->Normalize();
    strokeworks->SetFillPattern(TGPageBreakPattern(), Colors::Black, Colors::White);
    strokeworks->BeginTransparencyLayer(kWhole);
    strokeworks->FillRect(kWhole);
    strokeworks->StrokeLine({0, 0}, {3, 4});
    strokeworks->DrawFrameHndl({1, 1});
    strokeworks->DrawString("text");
    // Text moves the pen even without a context. A pen left at the end of the line, at 3, would
    // not pass.
    EXPECT_GT(strokeworks->GetPenLoc().h, 3);
    strokeworks->EndTransparencyLayer();
    EXPECT_TRUE(strokeworks->IsPathEmpty());
    EXPECT_TRUE(strokeworks->CopyClipPath().isEmpty());
    EXPECT_EQ(strokeworks->GetTextSize(), 12);
}

} // namespace
