/*
 * Checks the freehand knife, which cuts lines and pictures along a stroke, or along the outline of
 * a shape that is clicked. The first test calls BitmapCutAlong directly and counts pixels. The
 * others play strokes and clicks through the fixture and look at the pieces, what they inherit,
 * and the remarks shown to the user.
 */
#include "TessagramPro/ProceduralScenario.h"
#include "TessagramPro/Tools/Knife/CutAlongShape.h"
#include "Tessagramdb/Commands/ToolRemark.h"

using T = TGObjectType;

namespace {

// The image has one pixel per unit, so the area cut off in the drawing can be compared with a
// count of pixels.
TGObject Picture(const TGRect& place)
{
    QImage image(int(place.Width()), int(place.Height()), QImage::Format_ARGB32);
    image.fill(Qt::darkGreen);
    TGObject bitmap(T::bits);
    bitmap.SetImage(image);
    bitmap.SetDestRect(place);
    bitmap.SetCropRect(place);
    return bitmap;
}

/// Counts the pixels that are not transparent.
int Visible(const TGObject& bitmap)
{
    const QImage image = bitmap.Image();
    int count = 0;
    for (int y = 0; y < image.height(); ++y)
        for (int x = 0; x < image.width(); ++x)
            count += qAlpha(image.pixel(x, y)) > 0;
    return count;
}

TEST(KnifeBitmaps, TheTwoPartsShowEveryPixel)
{
    const TGObject picture = Picture({100, 100, 220, 180});
    const struct
    {
        const char* name;
        std::vector<TGPoint> knife;
        int smaller; ///< its pixels, of 9600; varies slightly with the edge
    } cases[] = {
        {"a corner, by a stroke that ends near by", {{95, 145}, {120, 130}, {145, 95}}, 1040},
        {"one leg spans the picture", {{160, 60}, {160, 120}, {160, 200}}, 4800},
        {"each leg crosses both sides", {{60, 140}, {240, 140}, {300, 140}}, 4800},
        {"a hole", {{120, 120}, {160, 120}, {160, 160}, {120, 160}, {120, 120}}, 1600},
        {"in and out on one side", {{120, 90}, {120, 140}, {160, 140}, {160, 90}}, 1600},
        {"past the picture", {{160, 60}, {160, 200}, {400, 200}, {400, 20}}, 4800},
    };
    for (const auto& [name, knife, smaller] : cases) {
        const std::vector<TGObject> parts = BitmapCutAlong(picture, PolyShape(knife));
        ASSERT_EQ(parts.size(), 2) << name;
        const int first = Visible(parts[0]), second = Visible(parts[1]);
        // The sum is exact: a pixel missing from both parts would lower it, and one visible in
        // both would raise it.
        EXPECT_EQ(first + second, 9600) << name;
        EXPECT_NEAR(std::min(first, second), smaller, 60) << name;
    }
    // This knife goes around the picture without crossing it, so there is nothing to cut and the
    // list is empty.
    EXPECT_TRUE(BitmapCutAlong(picture, PolyShape({{0, 0}, {300, 0}, {300, 300}, {0, 300}, {0, 0}})).empty());
}

class FreehandKnife : public ProceduralScenario
{
protected:
    static constexpr TGToolID kKnife{TGUUID::Literal("6a1d94b3-5b0e-4c1c-9f6d-2f7b8a40c9d5")};

    // Presses at the first point, moves through the points and releases at the last. A stroke that
    // ends where it began makes a closed knife.
    void Stroke(const std::vector<TGPoint>& points)
    {
        Pressing(points.front());
        for (const TGPoint& point : points)
            player->Move(At(point));
        player->Release(At(points.back()));
    }
    void ExpectOf(const Shapes& scene, const std::function<void()>& gesture, const Shapes& result)
    {
        Expect(
            scene, kKnife, [&] { gesture(), player->Run(); }, result);
    }
};

TEST_F(FreehandKnife, CutsLinesWhereItCrossesThemAndKeepsEveryPiece)
{
    const TGObject line = LineShape({100.5, 100}, {130.5, 100});
    ExpectOf({line},
             [&] {
                 // The right piece is only 1.5 units long and must be kept all the same.
                 Stroke({{129, 50}, {129, 80}, {129, 150}});
             },
             {LineShape({100.5, 100}, {129, 100}), LineShape({129, 100}, {130.5, 100})});
    const TGObject length = LineShape({50, 100}, {250, 100});
    ExpectOf({length},
             [&] {
                 // The closed stroke crosses the line at 200 and again at 100, which makes three
                 // pieces from one stroke.
                 Stroke({{100, 50}, {200, 50}, {200, 150}, {100, 150}, {100, 50}});
             },
             {LineShape({50, 100}, {100, 100}), LineShape({100, 100}, {200, 100}),
              LineShape({200, 100}, {250, 100})});
    ExpectOf({length},
             [&] {
                 db->CurrentList()[0].SetLocked(true), Stroke({{100, 50}, {100, 80}, {100, 150}});
             },
             {length});
}

TEST_F(FreehandKnife, OnlyTheOuterPiecesOfAnArrowHaveHeads)
{
    TGObject arrow = LineShape({50, 100}, {250, 100});
    arrow.SetArrowAtStart(true);
    arrow.SetArrowAtEnd(true);
    Given({arrow});
    Choose(kKnife);
    Stroke({{100, 50}, {200, 50}, {200, 150}, {100, 150}, {100, 50}}), player->Run();
    ASSERT_EQ(Objects().size(), 3);
    for (const TGObject& piece : Objects()) {
        // The middle piece runs from 100 to 200 and touches neither old end, so it must have no
        // head at all.
        EXPECT_EQ(piece.ArrowAtStart(), piece.Line().p1.h == 50);
        EXPECT_EQ(piece.ArrowAtEnd(), piece.Line().p2.h == 250);
    }
}

TEST_F(FreehandKnife, EachPieceOfADimensionTellsItsOwnLength)
{
    TGObject dimension = LineShape({100, 100}, {244, 100}, T::dimLine);
    dimension.SetTextSize(17);
    Given({dimension});
    Choose(kKnife);
    // The dimension is 144 units long and is cut in its middle. Both halves stay dimensions of 72
    // units and keep the text size.
    Stroke({{172, 50}, {172, 80}, {172, 150}}), player->Run();
    ASSERT_EQ(Objects().size(), 2);
    for (const TGObject& piece : Objects()) {
        EXPECT_EQ(piece.ObjectType(), T::dimLine);
        EXPECT_NEAR(piece.Line().Length(), 72, 1e-6);
        EXPECT_EQ(piece.TextSize(), 17);
    }
}

TEST_F(FreehandKnife, AClickedShapeCutsAlongItsOutlineAndStaysWhole)
{
    const TGObject box = BoxShape(T::rect, {100, 100, 200, 200});
    const TGObject circle = CircleShape({150, 150}, 50);
    const TGObject line = LineShape({50, 150}, {250, 150});
    const Shapes pieces = {LineShape({50, 150}, {100, 150}), LineShape({100, 150}, {200, 150}),
                           LineShape({200, 150}, {250, 150})};
    // The click at (150, 100) lies on the outline of the box as well as of the circle. Both
    // outlines cross the line at 100 and 200, so the same pieces are expected for either knife.
    for (const TGObject& knife : {box, circle})
        ExpectOf({knife, line}, [&] { Clicking({150, 100}); }, {knife, pieces[0], pieces[1], pieces[2]});
    // These lines only end on the circle. Touching is not crossing, so they stay whole and no
    // piece of zero length arises.
    for (const TGObject& touching : {pieces[0], pieces[1], pieces[2]})
        ExpectOf({circle, touching}, [&] { Clicking({150, 100}); }, {circle, touching});
}

TEST_F(FreehandKnife, TheStripSaysWhatItCuts)
{
    const TGObject point = BoxShape(T::point, {400, 100, 400, 100});
    Given({BoxShape(T::rect, {100, 100, 200, 200}), point});
    Choose(kKnife);
    // The three remarks belong to a stroke across a shape it can't cut, a stroke across nothing,
    // and a click on a point, which has no outline to cut along.
    Stroke({{150, 50}, {150, 150}, {150, 250}}), player->Run();
    EXPECT_EQ(RemarkOfLastPress(), "Cuts lines and pictures. For shapes, use Knife");
    Stroke({{250, 50}, {250, 150}, {250, 250}}), player->Run();
    EXPECT_EQ(RemarkOfLastPress(), "The line crosses nothing");
    Clicking({400, 100}).Run();
    EXPECT_EQ(RemarkOfLastPress(), "Cuts along lines and shapes");
}

TEST_F(FreehandKnife, DrawsASmoothStroke)
{
    constexpr int kSteps = 60; // in a second
    Given({Picture({100, 100, 220, 180})});
    Choose(kKnife);
    Pressing({90, 90});
    // Sends sixty small moves in one second, as a real pointer would, instead of a few long jumps.
    // The diagonal stroke must still cut the picture into exactly two.
    for (int step = 1; step <= kSteps; ++step)
        player->After(1.0 / kSteps).Move(At(TGPoint(90, 90) + TGPoint(140, 100) * (double(step) / kSteps)));
    player->After(1.0 / kSteps).Release(At({230, 190})).Run();
    EXPECT_EQ(Objects().size(), 2);
}

} // namespace
