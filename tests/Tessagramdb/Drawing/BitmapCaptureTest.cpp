/*
 * Turns bitmap objects into graphics contexts and back, and captures part of a drawing as a
 * bitmap. The first test draws in the context and stores it in the object it came from. The
 * expected pixels follow from the number of pixels per drawing unit.
 */
#include "Tessagramdb/Drawing/BitmapCapture.h"

#include "Platform/Graphics/GraphicsContext.h"
#include "Tessagramdb/Lines.h"

#include <gtest/gtest.h>

#include <numbers>

namespace {

/// Red at the top left, blue at the top right, green below.
QImage Flag()
{
    QImage image(40, 20, QImage::Format_ARGB32);
    image.fill(Qt::green);
    for (int y = 0; y < 10; ++y) {
        for (int x = 0; x < 40; ++x)
            image.setPixelColor(x, y, x < 20 ? Qt::red : Qt::blue);
    }
    return image;
}

QColor At(const QImage& image, int x, int y)
{
    return image.pixelColor(x, y);
}

} // namespace

TEST(BitmapCapture, BitmapsAreDrawnOnInTheirPixels)
{
    TGObject object;
    CreateBitsObjFromImage(Flag(), {100, 200, 120, 210}, object);
    // The 40 pixels lie on 20 units, so cropping 5 units at the left drops 10 pixels: 30 remain,
    // and red ends at column 9.
    object.SetCropRect({105, 200, 120, 210});
    const auto context = CreateContextFromBitsObj(object);
    ASSERT_TRUE(context);
    context->Context()->ClearRect(TGRect(105, 205, 110, 210));
    CreateBitsObjFromContext(*context, object);

    const QImage image = object.Image();
    EXPECT_EQ(image.size(), QSize(30, 20));
    EXPECT_EQ(object.DestRect(), TGRect(105, 200, 120, 210));
    EXPECT_EQ(At(image, 9, 0), QColor(Qt::red));
    EXPECT_EQ(At(image, 10, 0), QColor(Qt::blue));
    EXPECT_EQ(At(image, 9, 10).alpha(), 0);
    EXPECT_EQ(At(image, 10, 10), QColor(Qt::green));
}

TEST(BitmapCapture, TurnedBitmapsBecomeUprightOnes)
{
    TGObject object;
    CreateBitsObjFromImage(Flag(), {0, 0, 40, 20}, object);
    object.SetRotationAngle(std::numbers::pi / 2); // clockwise
    const auto context = CreateContextFromBitsObj(object);
    ASSERT_TRUE(context);
    const QImage image = context->Image();
    EXPECT_EQ(image.size(), QSize(20, 40));
    // The clockwise turn brings the red top left corner to the top right.
    EXPECT_EQ(At(image, 15, 5), QColor(Qt::red));
    EXPECT_EQ(At(image, 15, 35), QColor(Qt::blue));
    EXPECT_EQ(At(image, 5, 20), QColor(Qt::green));
    // Without an image there is nothing to draw on, so no context comes back.
    EXPECT_FALSE(CreateContextFromBitsObj(TGObject(TGObjectType::bits)));
}

TEST(BitmapCapture, DrawingsAreCapturedAtAResolution)
{
    TGDB db;
    DrawLines(db, {20, 30});
    Select(db, {30});
    // 144 pixels per 72 units put the selected line at row (30 - 10) * 2 = 40; the unselected one
    // would be at row 20.
    const auto context = CaptureDrawingInBitmapContext(&db, &TGObject::SelectedObjectTest, VisibleLayers,
                                                       {0, 10, 72, 46}, false, 144, Platform::Colors::White);
    ASSERT_TRUE(context);
    const QImage image = context->Image();
    EXPECT_EQ(image.size(), QSize(144, 72));
    EXPECT_EQ(At(image, 10, 20), QColor(Qt::white));
    EXPECT_EQ(At(image, 10, 40), QColor(Qt::black));
}
