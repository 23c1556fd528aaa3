/*
 * Checks the geometry of a line break without window or tool. Each test puts one object into a
 * list and gives LineBreakJob a crossing, straight or curved, and a click; the job answers with
 * the pieces that replace the object. With the settings as they start out, the gap reaches 9 units
 * to either side of the crossing. An empty answer means that the object stays as it is.
 */
#include "TessagramProTools/LineBreak/LineBreakJob.h"
#include "Tessagramdb/Attributes/TGLiveArea.h"
#include "Tessagramdb/Scenes.h"

namespace {

using T = TGObjectType;
using Mode = LineBreakMode;

class Breaks : public ::testing::Test
{
protected:
    // The job reads the settings from the member set, so a test has to change them before this
    // call. The list lives only during the call, and the pieces are returned as copies.
    std::vector<TGObject> Pieces(const TGObject& line, const LineBreakPick& crossing, TGPoint click)
    {
        TGObjectList list;
        list.Append(&db, line);
        LineBreaks results;
        LineBreakJob(&db, set, crossing).Break(TGObjectSpec(0, list), click, results);
        return results.trims.empty() ? std::vector<TGObject>() : results.trims[0].pieces;
    }

    TGDB db;
    aLineBreakRec set;
};

LineBreakPick Upright(double h)
{
    // Crosses a Level line at (h, 0) and is picked 20 units away from that point.
    return {.pick = {h, -20}, .line = {{h, -50}, {h, 50}}};
}

TGObject Level(double from, double to)
{
    return LineShape({from, 0}, {to, 0});
}

struct Case
{
    const char* what;
    Mode mode;
    TGObject line;
    double crossing;
    double click;
    std::vector<TGObject> pieces;
};

// A crossing at 50 gives gap ends at 41 and 59. Undershoot and overshoot keep the clicked side and
// end it before or behind the crossing; bothSides keeps both. A crossing at 5 would end the left
// side at 5 - 9 = -4, before its start at 0, so only the part from 14 remains, or, in undershoot,
// no change is made.
const Case kCases[] = {
    {"stops before the crossing", Mode::undershoot, Level(0, 100), 50, 30, {Level(0, 41)}},
    {"or behind it", Mode::undershoot, Level(0, 100), 50, 70, {Level(59, 100)}},
    {"goes beyond", Mode::overshoot, Level(0, 100), 50, 30, {Level(0, 59)}},
    {"has a gap, whichever side is clicked",
     Mode::bothSides,
     Level(0, 100),
     50,
     70,
     {Level(0, 41), Level(59, 100)}},
    {"grows up to the gap", Mode::undershoot, Level(0, 35), 50, 20, {Level(0, 41)}},
    {"is there already", Mode::bothSides, Level(0, 41), 50, 20, {}},
    {"nothing is left of a side shorter than the gap",
     Mode::bothSides,
     Level(0, 100),
     5,
     2,
     {Level(14, 100)}},
    {"then the other modes leave the line alone", Mode::undershoot, Level(0, 100), 5, 2, {}},
};

TEST_F(Breaks, EndWhereTheModeSays)
{
    for (const Case& each : kCases) {
        SCOPED_TRACE(each.what);
        set.TheMode = each.mode;
        EXPECT_TRUE(SameShapes(Pieces(each.line, Upright(each.crossing), {each.click, 0}), each.pieces));
    }
}

TEST_F(Breaks, NoArrowheadStandsWhereALineWasCut)
{
    for (const Case& each : kCases) {
        SCOPED_TRACE(each.what);
        set.TheMode = each.mode;
        TGObject arrow = each.line;
        arrow.SetArrowAtStart(true);
        arrow.SetArrowAtEnd(true);
        // Only an end strictly inside the old line is a cut. When 0 to 35 grows to 41, the new end
        // lies outside the old line and keeps its head.
        const auto isCut = [&](double h) { return arrow.Line().p1.h < h && h < arrow.Line().p2.h; };
        for (const TGObject& piece : Pieces(arrow, Upright(each.crossing), {each.click, 0})) {
            EXPECT_EQ(piece.ArrowAtStart(), !isCut(piece.Line().p1.h));
            EXPECT_EQ(piece.ArrowAtEnd(), !isCut(piece.Line().p2.h));
        }
    }
}

TEST_F(Breaks, TheGapIsSquareToTheCrossingAndLiesOnTheLine)
{
    const LineBreakPick slanted{.pick = {50, 0}, .line = {{0, -50}, {100, 50}}};
    // The gap is measured square to the crossing. At 45 degrees, 9 units across it make 9 *
    // sqrt(2), about 12.7, along the line, so the pieces end near 37.3 and start near 62.7.
    const double reach = 9 * std::numbers::sqrt2;
    EXPECT_TRUE(
        SameShapes(Pieces(Level(0, 100), slanted, {48, 2}), {Level(0, 50 - reach), Level(50 + reach, 100)}));
    // Half a circle. The missing half would be closer to the click.
    const LineBreakPick half{.pick = {90, 0}, .curve = ArcShape({60, 0}, 30, 0, 180)};
    EXPECT_TRUE(SameShapes(Pieces(Level(0, 120), half, {10, 2}), {Level(0, 81), Level(99, 120)}));
    // A parallel line has no crossing, so there is nothing to break.
    EXPECT_TRUE(Pieces(Level(0, 100), {.line = {{0, 9}, {100, 9}}}, {48, 0}).empty());
}

TEST_F(Breaks, ACircleBreaksALineThatEndsInsideIt)
{
    // The circle passes v 0 at h 20 and h 80. A line from 0 to 70 meets it only at 20, so clicks
    // on both sides of that point must give the same gap from 11 to 29.
    const LineBreakPick circle{.pick = {50, 30}, .curve = CircleShape({50, 0}, 30)};
    for (const double click : {10, 65})
        EXPECT_TRUE(SameShapes(Pieces(Level(0, 70), circle, {click, 0}), {Level(0, 11), Level(29, 70)}));
    // This line starts on the circle at 20. Though the click at 25 is right beside that point, the
    // gap has to lie around 80.
    EXPECT_TRUE(SameShapes(Pieces(Level(20, 120), circle, {25, 0}), {Level(20, 71), Level(89, 120)}))
        << "its own end is no crossing";
}

TEST_F(Breaks, TrianglesPointAwayFromTheGap)
{
    set.EndType = 1;
    set.TriagSize = 10;
    const std::vector<TGObject> pieces = Pieces(Level(0, 100), Upright(50), {30, 0});
    ASSERT_EQ(pieces.size(), 4u);
    // The height of a triangle with three equal sides of 10. The line is shortened by it to about
    // 32.3, and the triangle fills the rest up to the gap at 41.
    const double height = 5 * std::numbers::sqrt3;
    EXPECT_NEAR(pieces[0].Line().p2.h, 41 - height, 1e-9);
    EXPECT_NEAR(pieces[1].Bounds().left, 41 - height, 1e-9);
    EXPECT_NEAR(pieces[1].Bounds().right, 41, 1e-9);
    EXPECT_NEAR(pieces[1].Bounds().Height(), 10, 1e-9);
}

TEST_F(Breaks, MarksLieOverTheFillOfARoomAndDoNotTellItsArea)
{
    TGObject room = BoxShape(T::rect, {0, 0, 100, 80});
    room.SetLiveArea(TGSharedResource<TGLiveArea>(TGLiveArea()));
    set.EndType = 1;
    for (const Mode mode : {Mode::bothSides, Mode::jump}) {
        set.TheMode = mode;
        const std::vector<TGObject> pieces = Pieces(room, Upright(50), {30, 0});
        // Breaking one side opens the outline but leaves it in one piece. Two triangles are added
        // in one mode, a single arc in the other.
        ASSERT_EQ(pieces.size(), mode == Mode::jump ? 2u : 3u);
        // The outline comes first and alone keeps the live area; on the marks as well, the area
        // would be told more than once.
        for (const TGObject& piece : pieces)
            EXPECT_EQ(bool(piece.LiveArea()), &piece == &pieces[0]);
    }
}

TEST_F(Breaks, AJumpArcLooksTheSameWhicheverWayTheLineRuns)
{
    set.TheMode = Mode::jump;
    // An amount of 20 gives an arc that reaches 10 to either side of the crossing and 10 up.
    set.OnPTrimAmt = 20;
    // These lines end at the crossing or 5 units beyond it, less than the arc's reach, so no piece
    // is left on that side. The second runs backwards, and its arc must still bulge towards
    // smaller v.
    for (const TGObject& line : {Level(45, 100), Level(100, 45), Level(50, 100)}) {
        const std::vector<TGObject> pieces = Pieces(line, Upright(50), {80, 0});
        ASSERT_EQ(pieces.size(), 2u);
        EXPECT_EQ(pieces[0].Bounds().left, 60);
        EXPECT_EQ(pieces[1].ObjectType(), T::arc);
        EXPECT_NEAR(pieces[1].Bounds().top, -10, 1e-9);
        EXPECT_NEAR(pieces[1].Bounds().bottom, 0, 1e-9);
    }
}

} // namespace
