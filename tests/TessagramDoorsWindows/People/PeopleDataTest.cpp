/*
 * Checks the figure data, the settings record that picks from it and the job that turns a pick
 * into a drawable outline. The path runs from a group and an index through PeopleRec and PeopleJob
 * to a polygon, whose point count and bounds are then compared with fixed numbers. The last test
 * exercises the point-dropping step by itself on a small hand-made polygon. Settings are built
 * locally, so no test here depends on another.
 */
#include "TessagramDoorsWindows/People/PeopleData.h"

#include "TessagramDoorsWindows/People/PeopleJob.h"
#include "TessagramPro/Feedback/ToolColors.h"
#include "TessagramPro/Tools/Freehand/SimplifySquiggle.h"

#include <gtest/gtest.h>

namespace {

// The group has to be set before the index, because SetPersonIndex files the index under the group
// chosen at that moment.
TGPolygonRef OutlineOf(short group, short index)
{
    PeopleRec settings;
    settings.TheChoice = group;
    settings.SetPersonIndex(index);
    return PeopleJob(GetPeopleData(), settings, 1).CreateButtonImage({}, 144).PolygonRef();
}

TEST(PeopleData, HoldsEveryFigureThatTheSettingsCanNameStandingOnItsPoint)
{
    ASSERT_EQ(GetPeopleData().size(), 18);
    int figures = 0;
    for (short group = 0; group < kPeopleGroupCount; ++group) {
        // LastPersonIndex returns an index rather than a count, hence the added one.
        ASSERT_EQ(LastPersonIndex(GetPeopleData(), group) + 1, kPeopleGroups[group].figureCount);
        const QVariantList lists = GetPeopleGroupDataByIndex(GetPeopleData(), group);
        for (short index = 0; index < kPeopleGroups[group].figureCount; ++index, ++figures) {
            SCOPED_TRACE(testing::Message() << kPeopleGroups[group].name << ' ' << index + 1);
            const TGPolygonRef outline = OutlineOf(group, index);
            // A figure takes two entries in its group's list, with its points at the even place:
            // figure 3 is read from entry 6. Equal sizes mean that the job adds no closing point
            // of its own.
            EXPECT_EQ(lists[2 * index].toList().size(), outline.size()) << "it is closed in the data";
            EXPECT_GE(outline.size(), group < 12 ? 120 : 63);
            const QRectF box = outline.Bounds();
            EXPECT_NEAR(box.center().x(), 0, 4);
            // Y grows downwards, so a bottom near 0 puts the figure's lowest point on the spot
            // where it is placed. Group 15 gets a wider tolerance.
            EXPECT_NEAR(box.bottom(), 0, group == 15 ? 9 : 1.2);
        }
    }
    // The loop takes its bounds from kPeopleGroups, so a table that lost a group would still pass
    // inside it. The fixed total catches that.
    EXPECT_EQ(figures, 164);
    // Group 18 lies one past the 18 entries, and -1 makes its count, taken as last index plus one,
    // come out as 0.
    EXPECT_EQ(LastPersonIndex(GetPeopleData(), 18), -1);
}

TEST(PeopleData, FiguresFillTheirBoxesExactly)
{
    // The first row reads: 194 points, x from -43 to 43 and y from -144 to 0. That figure fills
    // the full 144 asked for in OutlineOf, while the second one reaches just 132.
    const struct
    {
        short group, index;
        int points;
        double halfWidth, height;
    } cases[] = {{0, 0, 194, 43, 144},
                 {10, 7, 725, 72, 132},
                 {12, 5, 311, 68, 78},
                 {15, 6, 220, 19, 84},
                 {16, 0, 488, 72, 144}};
    for (const auto& each : cases) {
        const TGPolygonRef outline = OutlineOf(each.group, each.index);
        const QRectF box = outline.Bounds();
        EXPECT_EQ(outline.size(), each.points);
        EXPECT_NEAR(box.left(), -each.halfWidth, 1e-7);
        EXPECT_NEAR(box.right(), each.halfWidth, 1e-7);
        EXPECT_NEAR(box.top(), -each.height, 1e-7);
        EXPECT_EQ(box.bottom(), 0);
    }
}

TEST(PeopleData, ColorsHaveNamesAndWhatIsMissingIsWhite)
{
    const QVariantList colors = GetPeopleColorDataList(GetPeopleData());
    ASSERT_EQ(colors.size(), 48);
    RGBColor color;
    GetPeopleRGBColorsFromList(colors, 47, color);
    EXPECT_EQ(FernColor(color), FernColor(222, 205, 211));
    EXPECT_EQ(ColorNameFromList(colors, 47), u"995 French Lilac"_qs);
    // The variable still holds the lilac of index 47, so getting the default colour shows that a
    // missing entry is written as white and not merely skipped.
    GetPeopleRGBColorsFromList(colors, 48, color);
    EXPECT_EQ(FernColor(color), FernColor());
    EXPECT_TRUE(ColorNameFromList(colors, -1).isEmpty());
}

TEST(PeopleRec, KeepsItsValuesAndIgnoresThoseThatNameNothing)
{
    PeopleRec written;
    written.TheChoice = 14;
    written.SetPersonIndex(5);
    written.ShadeChoice = PeopleShade::darker;
    written.ColorChoice = 47;
    written.mPeopleStyle = 10;
    QVariantMap stored;
    written.Write(stored);
    PeopleRec read;
    read.Read(stored);
    EXPECT_EQ(read.ChoiceName(), u"Small Children: 6"_qs);
    EXPECT_EQ(Setting::To(read), Setting::To(written));

    // Each value lies just outside its range: the record above reads back as "Small Children: 6"
    // from index 5, so 6 is one too many, and 48 is one past the last colour. Ignoring them all
    // leaves a default record.
    read = {};
    read.Read({{"TheChoice", 17},
               {"SmoothChoice", 4},
               {"ShadeChoice", -1},
               {"SmallChildrenIndex", 6},
               {"ColorChoice", 48},
               {"mPeopleStyle", 11}});
    EXPECT_EQ(Setting::To(read), Setting::To(PeopleRec()));
}

TEST(PeopleJob, EveryOutlineIsClosedAndTheSimpleOnesHaveFewerPoints)
{
    using enum PeopleOutline;
    const int all = OutlineOf(3, 0).size();
    for (const PeopleOutline choice : {polygon, simplePolygon, spline, simpleSpline}) {
        PeopleRec settings;
        settings.SmoothChoice = choice;
        const TGObject figure = PeopleJob(GetPeopleData(), settings, 100).CreatePerson({});
        EXPECT_TRUE(figure.PolygonRef().Closed());
        EXPECT_EQ(figure.ObjectType() == TGObjectType::poly, choice == polygon || choice == simplePolygon);
        // Checked in both directions: the two simple choices must lose points, and the two others
        // must keep the full count.
        EXPECT_EQ(figure.PolygonRef().size() < all, choice == simplePolygon || choice == simpleSpline);
    }
}

TEST(PeopleJob, EveryPenIsWideEnoughToPrint)
{
    // At 72 points to the inch, a tenth of a millimetre is 72 / 25.4 / 10, about 0.283 points. A
    // figure of size 50 gets this minimum, one of size 500 a pen of 0.75.
    constexpr double kTenthOfAMillimetre = 7.2 / 25.4;
    PeopleRec settings;
    settings.mPeopleStyle = 0;
    const auto penAt = [&](double size) {
        return PeopleJob(GetPeopleData(), settings, size).CreatePerson({}).PenSize();
    };
    EXPECT_NEAR(penAt(50), kTenthOfAMillimetre, 1e-6);
    EXPECT_NEAR(penAt(500), 0.75, 1e-6);
}

TEST(SimplifySquigglePoly, DropsEveryOtherGentlePointButNoCornerAndNotTheSecond)
{
    TGObject object(TGObjectType::poly);
    object.SetPolygonRef(
        TGPolygonRef(std::vector<TGPoint>{{0, 0}, {1, 0}, {2, 0}, {3, 0}, {4, 0}, {4, 1}, {4, 2}, {4, 3}}));
    // Going along the row, (1, 0) stays as the second point, (2, 0) stays and (3, 0) goes. The
    // corner (4, 0) stays although its neighbour was dropped, then (4, 1) goes, and (4, 2) and the
    // end remain.
    SimplifySquigglePoly(1, object);
    EXPECT_EQ(object.PolygonRef().Points(),
              (std::vector<TGPoint>{{0, 0}, {1, 0}, {2, 0}, {4, 0}, {4, 2}, {4, 3}}));
}

} // namespace
