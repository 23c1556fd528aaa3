/*
 * Checks the handles drawn on selected shapes by counting and measuring pixels. Plain handles come
 * in batches opened by BeginDrawHandles, which forgets the places used before. Their size belongs
 * to the screen, whereas the reshape handle is measured in the drawing.
 */
#include "Canvas.h"

#include <gtest/gtest.h>

namespace Colors = Platform::Colors;

namespace {

TEST(Handle, AllAreDrawnFaintlyAndTheAlphaComesBack)
{
    Canvas canvas(1, 400);
    canvas->SetFillColor(Colors::Black);
    canvas->SetAlpha(0.9);
    canvas->BeginDrawHandles();
    for (int i = 0; i < 300; ++i)
        canvas->DrawHandle(TGPoint(10 + i % 20 * 10, 10 + i / 20 * 10));
    EXPECT_EQ(canvas->Context()->Alpha(), 0.9);
    const QColor faint = canvas.At(10, 10);
    // Black over white leaves 255 * 0.25, about 64, so handles are drawn at an alpha of 0.75
    // whatever was set before.
    EXPECT_NEAR(faint.red(), 64, 1);
    // Each handle covers 6 by 6 pixels. At a distance of 10 they do not overlap, which would
    // darken the shared pixels.
    EXPECT_EQ(canvas.CountOf(faint), 300 * 36);
}

TEST(Handle, OneStandsForAllOnTheSamePixels)
{
    Canvas canvas(4);
    // The canvas is never wiped, so the widths add up over the three calls. At zoom 4 the places
    // are pixels 32.4, 33.6 and 35.6: the second is skipped after the first, then drawn 2 pixels
    // further on in a new batch, and the last one reaches 4 pixels further.
    const auto widthAfter = [&](std::initializer_list<double> places) {
        canvas->BeginDrawHandles();
        for (const double place : places)
            canvas->DrawHandle({place, place});
        return canvas.Inked().width();
    };
    EXPECT_EQ(widthAfter({8.1, 8.4}), 6);
    EXPECT_EQ(widthAfter({8.4}), 8) << "those of before are forgotten";
    EXPECT_EQ(widthAfter({8.1, 8.9}), 10) << "the second one is seen beside the first";
}

TEST(Handle, SizesOnScreenDoNotDependOnTheZoom)
{
    const struct
    {
        const char* name;
        std::function<void(TGStrokeworks&, TGPoint)> draw;
    } cases[] = {
        {"plain",
         [](TGStrokeworks& strokeworks, TGPoint point) {
             strokeworks.BeginDrawHandles();
             strokeworks.DrawHandle(point);
         }},
        {"frame", [](TGStrokeworks& strokeworks, TGPoint point) { strokeworks.DrawFrameHndl(point); }},
        {"lock", [](TGStrokeworks& strokeworks, TGPoint point) { strokeworks.DrawLockHndl(point); }},
    };
    for (const auto& [name, draw] : cases) {
        const auto inked = [&draw](double zoom) {
            Canvas canvas(zoom);
            canvas->SetFillColor(Colors::Yellow);
            // Switched on first, because a handle that turned it off and left it so would
            // otherwise go unnoticed.
            canvas->SetAntialias(true);
            // Dividing by the zoom puts the handle on pixel 32 each time, so the inked rectangles
            // can be compared directly.
            draw(*canvas, TGPoint(32, 32) / zoom);
            EXPECT_TRUE(canvas->GetAntialias());
            EXPECT_EQ(canvas->Context()->LineWidth(), 1);
            return canvas.Inked();
        };
        const QRect atOne = inked(1);
        EXPECT_NEAR(atOne.width(), 8, 2) << name;
        EXPECT_EQ(atOne, inked(4)) << name;
        EXPECT_EQ(atOne, inked(16)) << name;
    }
}

TEST(Handle, LockIsCrossedOut)
{
    for (const double zoom : {0.125, 1.0}) {
        Canvas canvas(zoom);
        canvas->SetFillColor(Colors::White);
        canvas->DrawFrameHndl(TGPoint(32, 32) / zoom);
        const int frame = canvas.CountOf(Qt::black);
        EXPECT_GT(frame, 20);
        EXPECT_EQ(canvas.At(32, 31), QColor(Qt::white));
        // Drawn over the frame, so the extra black pixels come from the cross.
        canvas->DrawLockHndl(TGPoint(32, 32) / zoom);
        EXPECT_GT(canvas.CountOf(Qt::black), frame + 4);
    }
}

TEST(Handle, ReshapeHandleIsMeasuredInTheDrawing)
{
    Canvas canvas(4);
    canvas->SetHndleSize(5);
    // The rectangle reaches 6.5 units of the drawing to each side, which is 26 pixels at this
    // zoom.
    EXPECT_EQ(canvas->CalculateReshapeHandle({10, 10}), TGRect(3.5, 3.5, 16.5, 16.5));
}

} // namespace
