/*
 * Checks the geometry of break symbols without any tool or mouse: break lines, the white mask
 * between two of them, and the rounded ends of shafts and tubes. A fixture holds an empty database
 * and the break line settings; its helpers turn a straight line into a symbol or a shaft group,
 * and the tests measure the resulting parts. The last test covers the shaft settings alone, where
 * outside, wall and bore depend on each other.
 */
#include "TessagramProTools/Breaks/BreakLineJob.h"
#include "TessagramProTools/Breaks/ShaftBreakJob.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/Scenes.h"

#include <QVariantMap>

namespace {

using T = TGObjectType;

class BreakJobs : public ::testing::Test
{
protected:
    // The settings are read anew at each call, so a test changes set.LnType first and then asks
    // for the symbol.
    TGObject Symbol(TGPoint from, TGPoint to)
    {
        return BreakLineJob(&db, set).LineToBrkLine(LineShape(from, to));
    }
    // The line is 40 long and runs down from v 0 to 40, so the centre of the shaft is at v = 20.
    // The parts come in stacking order.
    std::vector<TGObject> Shaft(ShaftKind kind, double bore, ShaftFill fill = ShaftFill::none)
    {
        return LiveObjects(ShaftBreakJob(&db, fill)
                               .LineToSBrkObj(LineShape({100, 0}, {100, 40}), true, kind, bore)
                               .GroupList());
    }

    TGDB db;
    aBreakLnRec set;
};

void ExpectPoints(const TGObject& path, const std::vector<TGPoint>& points)
{
    const std::vector<TGPoint> actual = path.PolygonRef().Points();
    // This stops the helper if the counts differ, so the loop below can't read past the end of the
    // shorter list.
    ASSERT_EQ(actual.size(), points.size());
    for (size_t i = 0; i < points.size(); ++i) {
        EXPECT_NEAR(actual[i].h, points[i].h, 1e-3) << i;
        EXPECT_NEAR(actual[i].v, points[i].v, 1e-3) << i;
    }
}

TEST_F(BreakJobs, TheSymbolStandsInTheMiddleWhicheverWayTheLineRuns)
{
    // The line juts out by this much at both ends. The symbol itself spans 94.1062 to 105.8938,
    // which is 11.7876 wide and centred on 100. For the line down the page, (h, v) becomes (-v,
    // h): (97.0531, -11) turns into (11, 97.0531).
    const double beyond = db.DimensionSetup().WitnessExtend();
    ExpectPoints(
        Symbol({0, 0}, {200, 0}),
        {{-beyond, 0}, {94.1062, 0}, {97.0531, -11}, {102.9469, 11}, {105.8938, 0}, {200 + beyond, 0}});
    // What is above a horizontal line is to the right of a line that runs down the page.
    ExpectPoints(
        Symbol({0, 0}, {0, 200}),
        {{0, -beyond}, {0, 94.1062}, {11, 97.0531}, {-11, 102.9469}, {0, 105.8938}, {0, 200 + beyond}});
}

TEST_F(BreakJobs, EverySymbolNeedsSomeRoom)
{
    // The shortest line for each symbol in turn. The first value is the width of the symbol in the
    // test above.
    const double leasts[] = {11.7876, 12.7028, 55, 1.65, 16.9136, 2, 2};
    for (short symbol = 0; symbol < 7; ++symbol) {
        SCOPED_TRACE(symbol);
        set.LnType = BreakSymbol(symbol);
        const double least = leasts[symbol];
        EXPECT_TRUE(Symbol({0, 0}, {least - 0.01, 0}).EmptyObject());
        const TGObject made = Symbol({0, 0}, {least + 0.01, 0});
        ASSERT_TRUE(made.NotEmptyObject());
        EXPECT_FALSE(made.Closed());
        // A symbol that had been flattened to a straight line would have no height.
        EXPECT_GT(made.Bounds().Height(), 0.05);
    }
}

TEST_F(BreakJobs, TheMaskOfTwoBreaksRunsAlongBoth)
{
    for (short symbol = 0; symbol < 7; ++symbol) {
        SCOPED_TRACE(symbol);
        set.LnType = BreakSymbol(symbol);
        const TGObject first = Symbol({0, 0}, {200, 0}), second = Symbol({0, 60}, {200, 60});
        const std::vector<TGObject> parts = LiveObjects(BreakLineJob::DoubleBreak(first, second).GroupList());
        // The mask comes first, so it lies behind both lines and hides only what is beneath them.
        ASSERT_EQ(parts.size(), 3u);
        EXPECT_TRUE(parts[0].Closed());
        EXPECT_EQ(parts[0].FillPattern(), kWhitePat());
        EXPECT_TRUE(SameShapes({parts[1], parts[2]}, {first, second}));
        // Both symbols are equal, so the mask has the area of a rectangle. It also covers the width of both
        // lines.
        const double width = first.Bounds().Width() + 4 * first.PenSize();
        EXPECT_NEAR(ObjectArea(&parts[0]), width * 60, width * 60 * 0.001);
    }
}

TEST_F(BreakJobs, AShaftHasALobeAndATubeABore)
{
    const std::vector<TGObject> rod = Shaft(ShaftKind::rod, 0);
    ASSERT_EQ(rod.size(), 2u);
    // The lobe takes up one half of the shaft, from v 0 to 20, and the other part reaches the far
    // end at 40.
    EXPECT_NEAR(rod[0].Bounds().top, 0, 0.01); // the lobe is where the line starts
    EXPECT_NEAR(rod[0].Bounds().bottom, 20, 0.01);
    EXPECT_NEAR(rod[0].Bounds().MidPt().h, 100, 0.01);
    EXPECT_NEAR(rod[1].Bounds().bottom, 40, 0.01);
    EXPECT_EQ(Shaft(ShaftKind::tube, 0).size(), 2u);
    const std::vector<TGObject> tube = Shaft(ShaftKind::tube, 12);
    ASSERT_EQ(tube.size(), 3u);
    // The bore is measured from the centre line at v = 20, so 12 puts its edge at 20 - 12 = 8. By
    // the same count, 30 puts the outside at 20 - 30 = -10.
    EXPECT_NEAR(tube[1].Bounds().top, 8, 0.01);
    // A size that is larger than the line is the outside of the tube.
    EXPECT_NEAR(Shaft(ShaftKind::tube, 30)[0].Bounds().top, -10, 0.01);
}

TEST_F(BreakJobs, HatchLinesLeaveTheBoreOut)
{
    // The hatch is the last part, and its points come in pairs, one pair for each stroke. Adding
    // up the strokes shows how much is hatched.
    const auto length = [this](ShaftKind kind) {
        const TGObject hatch = Shaft(kind, 12, ShaftFill::hatched).back();
        EXPECT_EQ(hatch.ObjectType(), T::vector);
        double sum = 0;
        for (unsigned long i = 1; i < hatch.HatchPointsSize(); i += 2)
            sum += LineLength(hatch.GetHatchPt(i - 1), hatch.GetHatchPt(i));
        return sum;
    };
    EXPECT_GT(length(ShaftKind::rod), length(ShaftKind::tube) + 1);
}

TEST(ShaftBreakSettings, RefuseWhatLeavesNoBoreOrNoWall)
{
    aSBreakRec set;
    // The tube starts with a bore of 36 and a wall of 9, so its outside is 54. An outside of 10
    // would leave 10 - 18 = -8 for the bore, and a wall of 27 would leave 0; neither may change
    // anything.
    EXPECT_FALSE(set.SetOutside(10)); // the wall is 9
    EXPECT_FALSE(set.SetWall(27));
    EXPECT_EQ(set.TubeBrkID, 36);
    // A new outside keeps the wall: 60 - 2 * 9 = 42. A new wall keeps the outside: 60 - 2 * 10 =
    // 40.
    EXPECT_TRUE(set.SetOutside(60));
    EXPECT_EQ(set.TubeBrkID, 42);
    EXPECT_TRUE(set.SetWall(10));
    EXPECT_EQ(set.TubeBrkID, 40);

    // The bore read here is larger than the outside and the kind doesn't exist, so the earlier
    // sizes and the rod remain.
    set.Read("SBreakSet",
             {{"SBreakSet", QVariantMap{{"TubeBrkSize", 30.0}, {"TubeBrkID", 31.0}, {"BrkType", 7}}}});
    EXPECT_EQ(set.TubeBrkSize, 60);
    EXPECT_EQ(set.BrkType, ShaftKind::rod);
}

} // namespace
