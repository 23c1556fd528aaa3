/*
 * Checks basic drawing calls by the rectangle of pixels they ink, arrowheads by the points their
 * path contains, and images by a pixel near the top. Cases that should draw nothing expect an
 * empty rectangle.
 */
#include "../Sheet.h"
#include "TessagramPro/Feedback/ToolColors.h"

#include <gtest/gtest.h>

TEST(FernQuartzEnv, ShapesCoverWhatTheyShould)
{
    const QRectF square(10, 10, 20, 20);
    const struct
    {
        const char* name;
        std::function<void(FernQuartzEnv)> draw;
        QRect ink;
    } cases[] = {
        {"handle",
         [](FernQuartzEnv env) {
             env.DrawStdHndl({10.7, 20.2});
         },
         {8, 18, 4, 4}},
        {"slice toward +y", [&](FernQuartzEnv env) { env.PaintArc(square, 0, 90); }, {19, 19, 12, 12}},
        {"arc toward -y", [&](FernQuartzEnv env) { env.FrameArc(square, 0, -90); }, {20, 9, 11, 11}},
        {"no whole line",
         [](FernQuartzEnv env) {
             env.DrawVerticalGradient({10, 10, 20, 0.9}, kBlackRGB, kRedRGB);
         },
         {}},
        {"ten lines",
         [](FernQuartzEnv env) {
             env.DrawVerticalGradient({10, 10, 20, 10.5}, kBlackRGB, kRedRGB);
         },
         {10, 9, 20, 11}},
        {"no number",
         [](FernQuartzEnv env) {
             env.DrawHorizontalGradient({0, 0, NAN, 9}, kBlackRGB, kRedRGB);
         },
         {}},
        {"no image", [&](FernQuartzEnv env) { env.DrawInvertedImageRefInRect({}, square); }, {}},
    };
    for (const auto& [name, draw, ink] : cases) {
        // Each case gets a new sheet, so ink from one can't hide a fault in the next.
        Sheet sheet({40, 40});
        draw(sheet.env);
        EXPECT_EQ(sheet.Ink(), ink) << name;
    }
}

TEST(FernQuartzEnv, ArrowheadsPointWhereTheyAreTurned)
{
    const QTransform down = TranslateRotate({100, 200}, 90);
    const QPainterPath straight = FernQuartzEnv::CreateArrowPath(10, 4, false, true, &down);
    const QPainterPath curved = FernQuartzEnv::CreateArrowPath(10, 4, true, true, &down);
    // The tip lies at (100, 200) and the arrow points down, so its base is at 190 and its width of
    // 8 is twice the 4 given.
    EXPECT_EQ(straight.boundingRect(), QRectF(96, 190, 8, 10));
    EXPECT_TRUE(straight.contains(QPointF(100, 191)));
    // The curved base is cut in by more than 1.4 but less than 1.8 on the axis.
    EXPECT_FALSE(curved.contains(QPointF(100, 191.4))) << "the notch";
    EXPECT_TRUE(curved.contains(QPointF(100, 191.8)));
}

TEST(FernQuartzEnv, AnImageStandsUprightWhicheverWayYGrows)
{
    QImage redOverBlue = Sheet::Blank({1, 2}, Qt::blue);
    redOverBlue.setPixelColor(0, 0, Qt::red);
    // The second axis maps y to 20 - y, which keeps the target square in place but would turn a
    // plainly drawn image upside down.
    for (const QTransform& axis : {QTransform(), TranslateScale(0, 20, 1, -1)}) {
        Sheet sheet({20, 20});
        sheet.context.Concat(axis);
        sheet.env.DrawUprightImage(redOverBlue, {0, 0, 20, 20});
        EXPECT_EQ(sheet.image.pixelColor(10, 1), Qt::red);
    }
}
