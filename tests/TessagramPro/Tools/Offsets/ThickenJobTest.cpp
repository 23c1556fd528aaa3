/*
 * Checks the closed bands that ThickenJob makes from lines, shapes, paths and regions, either on
 * one side of the source or on both. Thick() runs one job and returns its result. The tests
 * compare that with boxes or with areas worked out by hand, and look at the cases where no inner
 * outline is left and at the pen and fill that the band gets.
 */
#include "TessagramPro/Tools/Offsets/ThickenJob.h"

#include "TessagramPro/Geometry/Figures.h"
#include "Tessagramdb/Attributes/TGGradient.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Geometry/Cuts.h"

using T = TGObjectType;

namespace {

// With oneWay the band lies between the source and its parallel on the side of the spec. Without
// it, the band reaches the same distance to both sides, so it is twice as wide.
TGObject Thick(const TGObject& source, const aParOffSpec& spec, bool oneWay)
{
    TGObject result;
    ThickenJob{spec, oneWay, true}.ThickenObj(source, result);
    return result;
}

} // namespace

TEST(ThickenJob, ALineBecomesABandInEveryPose)
{
    for (const Pose& at : kPoses) {
        // The expected band is turned and shifted by the same angle and shift as the line, so the
        // clockwise side remains the one from 0 to 10 in each pose.
        const TGLine line = Pose{at.angle, at.shift}(TGLine({0, 0}, {100, 0}));
        const TGObject source = LineShape(line.p1, line.p2);
        const auto band = [&](double top, double bottom) {
            return std::vector{Pose{at.angle, at.shift}(BoxShape(T::rect, {0, top, 100, bottom}))};
        };
        EXPECT_TRUE(SameShapes({Thick(source, {kClockwise, 10}, true)}, band(0, 10), 1e-4)) << at;
        EXPECT_TRUE(SameShapes({Thick(source, {kCounterclockwise, 10}, true)}, band(-10, 0), 1e-4)) << at;
        EXPECT_TRUE(SameShapes({Thick(source, {kClockwise, 10}, false)}, band(-10, 10), 1e-4)) << at;
    }
}

TEST(ThickenJob, ABandHasTheAreaBetweenItsSides)
{
    const TGRect box(0, 0, 100, 60);
    const struct
    {
        const char* what;
        TGObject source;
        aParOffSpec spec;
        bool oneWay;
        // The frame is 9600 - 6000 = 3600, and both ways it is 9600 - 3200 = 6400. The legs of the
        // path give 1000 and 900, as the square of 10 by 10 at the corner counts once. The sector
        // is asked for 120 with a radius of 100, so there is no inner arc and the whole quarter is
        // filled.
        double area;
    } cases[] = {
        {"a frame", BoxShape(T::rect, box), {kOutside, 10}, true, 120 * 80 - 100 * 60},
        {"a frame both ways", BoxShape(T::rect, box), {kInside, 10}, false, 120 * 80 - 80 * 40},
        {"a path", PolyShape({{0, 0}, {100, 0}, {100, 100}}), {kClockwise, 10}, true, 100 * 10 + 90 * 10},
        {"a quarter of a ring",
         ArcShape({0, 0}, 100, 0, 90),
         {kInside, 20},
         true,
         std::numbers::pi / 4 * (100 * 100 - 80 * 80)},
        {"a sector", ArcShape({0, 0}, 100, 0, 90), {kInside, 120}, true, std::numbers::pi / 4 * 100 * 100},
    };
    for (const auto& each : cases) {
        const TGObject band = Thick(each.source, each.spec, each.oneWay);
        // The tolerance is 0.2 percent of the area, about 7 for the first frame.
        EXPECT_NEAR(ObjectArea(&band), each.area, each.area / 500) << each.what;
        EXPECT_TRUE(band.Closed());
    }
}

// The hole is given in both directions, because the result must not depend on how it was drawn.
TEST(ThickenJob, ARegionIsFramedRoundItsHolesToo)
{
    for (const bool holeRunsBack : {false, true}) {
        std::vector<TGPoint> hole{{30, 30}, {70, 30}, {70, 70}, {30, 70}};
        if (holeRunsBack)
            std::ranges::reverse(hole);
        TGPolygonRef region(TGRect(0, 0, 100, 100));
        CombinePolys(region, TGPolygonRef(hole));
        const TGObject source = PolyShape(region.Points());
        std::vector<double> areas;
        for (const aDirection side : {kClockwise, kCounterclockwise}) {
            const TGObject frame = Thick(source, {side, 5}, true);
            // Four outlines are the two edges of the frame along the plate and the two along the
            // hole.
            EXPECT_EQ(OutlinesWithoutCuts(frame.PolygonRef()).size(), 4u);
            areas.push_back(ObjectArea(&frame));
        }
        // Which side comes out inside depends on the direction of the joined points, so the areas
        // are sorted instead of tied to a side. In the plate they are 1900 + 900, and outside it
        // 2100 + 700, since the frame then narrows the hole from 40 to 30.
        std::ranges::sort(areas);
        EXPECT_NEAR(areas[0], (100 * 100 - 90 * 90) + (50 * 50 - 40 * 40), 1e-6) << "inside the plate";
        EXPECT_NEAR(areas[1], (110 * 110 - 100 * 100) + (40 * 40 - 30 * 30), 1e-6) << "outside";
    }
}

TEST(ThickenJob, AShapeWithoutRoomInsideStaysWhatItIs)
{
    const TGRect box(0, 0, 100, 60);
    for (const T kind : {T::rect, T::rrect, T::oval}) {
        for (const bool oneWay : {true, false}) {
            // An inset of 40 on each side needs 80, and the box is 60 high. With no inner outline
            // the band is the full shape, which keeps its kind instead of becoming a polygon. Both
            // ways it also grows by 40 on each side.
            const TGObject full = Thick(BoxShape(kind, box), {kInside, 40}, oneWay);
            const double outward = oneWay ? 0 : 40;
            EXPECT_EQ(full.ObjectType(), kind);
            EXPECT_EQ(full.UnRtRect(), TGRect(-outward, -outward, 100 + outward, 60 + outward));
            EXPECT_EQ(full.FillPattern(), kBlackPat());
        }
    }
}

TEST(ThickenJob, TheBandIsDrawnWithTheSourcesPen)
{
    TGObject line = LineShape({0, 0}, {100, 0});
    // The source has no pen, but its band must still show, so pen and fill are black. An arrow
    // would make no sense on a closed outline.
    line.SetPenPattern(kNonePat());
    line.SetArrowAtEnd(true);
    const TGObject band = Thick(line, {kClockwise, 1.1}, true);
    EXPECT_EQ(band.PenPattern(), kBlackPat());
    EXPECT_EQ(band.FillPattern(), kBlackPat());
    EXPECT_FALSE(band.ArrowAtEnd());

    TGObject room = BoxShape(T::rect, {0, 0, 100, 60});
    room.SetFillPattern(kBlackPat());
    // The light fill and the gradient belong to the room and must not pass to its wall.
    room.SetFillAlpha(0.2);
    room.SetGradient(TGSharedResource<TGGradient>(TGGradient()));
    const TGObject wall = Thick(room, {kOutside, 10}, true);
    EXPECT_EQ(wall.FillAlpha(), 1);
    EXPECT_FALSE(wall.Gradient());
    EXPECT_TRUE(Thick(TGObject(T::point), {kClockwise, 5}, true).EmptyObject());
}
