/*
 * Draws one highlighted point at two zooms and measures the bounding box of its ink, which must
 * keep its size.
 */
#include "Tessagramdb/Drawing/HighlightedPoints.h"

#include "../DrawingPage.h"

#include <gtest/gtest.h>

TEST(HighlightedPoints, HaveOneSizeAtEveryZoom)
{
    for (const int zoom : {1, 4}) {
        const QImage page = DrawnOnPage({0, 0, 40, 40}, zoom, [](TGStrokeworks* env) {
            DrawHighLightedPt(env, {10, 20}, {10, 0});
        });
        QRect inked;
        for (int y = 0; y < page.height(); ++y)
            for (int x = 0; x < page.width(); ++x)
                if (page.pixelColor(x, y) != Qt::white)
                    inked |= QRect(x, y, 1, 1);
        // The two points add up to (20, 20); at zoom 4 the ink starts at 76.
        EXPECT_EQ(inked, QRect(20 * zoom - 4, 20 * zoom - 4, 9, 9));
    }
}
