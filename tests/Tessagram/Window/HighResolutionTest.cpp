/*
 * Checks that drawing and pictures use the device pixels of a screen scaled by 1.5. The factor
 * goes into the environment while the constants of the namespace are initialised, which is why it
 * holds for both tests.
 */
#include "Platform/Bundle.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagram/Documents/TGDrawingDocument.h"
#include "Tessagram/Window/TGDrawingCanvas.h"
#include "Tessagram/Window/TGDrawingWindowController.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGObject.h"

#include <gtest/gtest.h>

#include <array>

namespace {

// Simulates a screen with a device pixel ratio of 1.5. Must be set before the application starts.
const bool isHighResolution = qputenv("QT_SCALE_FACTOR", "1.5");

} // namespace

TEST(HighResolution, TheDrawingIsPaintedInDevicePixels)
{
    ASSERT_TRUE(isHighResolution);
    InitStrokeworks();
    TGDrawingDocument document;
    const TGPtr<TGDB> db = document.DB();
    db->SetDrawingSize({1000, 1000});
    db->SetGridOn(false);
    TGObject square(TGObjectType::rect);
    square.SetDataRect(TGRect(100, 100, 102, 102)); // three device pixels wide
    square.SetFillPattern(kBlackPat());
    // A pen would draw an outline around the fill and spoil the count of black pixels.
    square.SetPenPattern(kNonePat());
    db->CurrentList().Append(db, square);
    document.makeWindowControllers();
    TGDrawingWindowController& window = *document.drawingWindowController();
    window.show();
    window.showView({20, 20}, 1);
    window.drawingCanvas()->redrawNow();

    // The whole window, as it is shown on the screen.
    const QImage picture = window.grab().toImage();
    ASSERT_EQ(picture.devicePixelRatio(), 1.5);
    // The view starts at 20, so the drawing's 100 is at 80 in the canvas. The place in the window
    // is then multiplied by 1.5 to get pixels of the picture.
    const QPointF corner = window.drawingCanvas()->mapTo(&window, QPointF(80, 80)) * 1.5;
    const QPoint pixel = corner.toPoint();
    // Covers the 3 by 3 square and two pixels around it. Pure black next to pure white also rules
    // out a blurred edge.
    for (int y = -2; y < 5; ++y) {
        for (int x = -2; x < 5; ++x) {
            const bool isInside = x >= 0 && x < 3 && y >= 0 && y < 3;
            EXPECT_EQ(picture.pixelColor(pixel + QPoint(x, y)).lightness(), isInside ? 0 : 255)
                << x << ", " << y;
        }
    }
}

TEST(HighResolution, VectorPicturesOfABundleKeepTheirSizeAndGetMorePixels)
{
    const QImage picture = Platform::Bundle(u":/Tessagram"_qs).Picture(u"Tessagram"_qs);
    // 192 units times 1.5 are 288 pixels.
    EXPECT_EQ(picture.size(), QSize(288, 288));
    EXPECT_EQ(picture.deviceIndependentSize(), QSizeF(192, 192));
}
