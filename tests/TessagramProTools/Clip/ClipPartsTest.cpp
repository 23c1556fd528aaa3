/*
 * Checks two building blocks directly, without choosing a tool: filling the closed shapes inside a
 * marquee, and cutting a bitmap to the outline of a shape. The first looks at the document's
 * objects, the second at single pixels of the resulting image.
 */
#include "TessagramPro/ToolBench.h"
#include "TessagramProTools/Clip/ClipBits.h"
#include "TessagramProTools/Clip/FloodRectDraw.h"
#include "Tessagramdb/Attributes/TGColor.h"

namespace {

using T = TGObjectType;

using FloodRect = ToolBench;

// Stands in for the mouse: Place() sets the marquee as the drawn object, which has to happen
// before PlaceOurObject() works with it.
struct Flood : FloodRectDraw
{
    using FloodRectDraw::FloodRectDraw;

    void Place(const TGRect& marquee)
    {
        ourObject = BoxShape(T::rect, marquee);
        PlaceOurObject(false);
    }
};

} // namespace

TEST_F(FloodRect, FillsWhatClosedShapesEncloseAndNothingElse)
{
    const std::vector<TGObject> scene{BoxShape(T::rect, {100, 100, 300, 300}), CircleShape({200, 200}, 50),
                                      PolyShape({{110, 110}, {130, 110}, {130, 130}}),
                                      BoxShape(T::rect, {400, 100, 700, 300})};
    for (const TGObject& object : scene)
        Given(object);
    // This marquee encloses nothing, so no object may be added.
    Flood(db).Place({0, 0, 90, 90});
    ASSERT_EQ(Objects().size(), 4u);
    // The last box reaches to 700 and sticks out of the marquee, and the polygon isn't closed.
    // Only the first box and the circle get a filled copy.
    Flood(db).Place({50, 50, 500, 500});
    const std::vector<TGObject> all = Objects();
    ASSERT_TRUE(SameShapes(all, {scene[0], scene[1], scene[2], scene[3], scene[0], scene[1]}));
    EXPECT_EQ(all[4].FillColor(), kRedColor());
    EXPECT_EQ(all[5].FillColor(), kGreenColor());
}

TEST(ClipBits, OnlyThePartInsideTheShapeShows)
{
    QImage image(60, 40, QImage::Format_RGB32);
    image.fill(Qt::blue);
    TGObject bitmap(T::bits);
    bitmap.SetImage(image);
    bitmap.SetDestRect({100, 100, 220, 180});
    bitmap.SetCropRect({120, 100, 220, 180});
    bitmap.SetLineWidth(3);
    const TGObject circle = CircleShape({160, 140}, 20);
    for (const TGObject& clipped :
         {ClipBits(bitmap).ClipBitsObj(circle), CombineBits(bitmap).CombineBitsObj(circle)}) {
        EXPECT_EQ(clipped.CropRect(), bitmap.CropRect());
        EXPECT_EQ(clipped.PenSize(), 3);
        const QImage seen = clipped.Image();
        // The image has 60 pixels on 120 points, two points each. The crop takes off 20 points at
        // the left, so 50 pixels remain.
        ASSERT_EQ(seen.size(), QSize(50, 40));
        // The circle's centre is at (160 - 120) / 2 = 20 and (140 - 100) / 2 = 20, with a radius
        // of 10 pixels. The other two pixels are 15 and 25 away from it and must be transparent.
        EXPECT_EQ(seen.pixelColor(20, 20), QColor(Qt::blue));
        EXPECT_EQ(seen.pixelColor(20, 5).alpha(), 0);
        EXPECT_EQ(seen.pixelColor(45, 20).alpha(), 0);
    }
}
