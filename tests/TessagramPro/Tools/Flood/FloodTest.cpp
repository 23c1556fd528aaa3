/*
 * Tests the search for the closed area around a click, and the flood tool that makes an object
 * from it. Small helpers build walls from separate lines, boxes and circles. The geometric tests
 * pass these to Flooded, which searches a drawing of its own, and compare the result with areas
 * and corner counts worked out by hand. The other tests draw into the bench's drawing, change it
 * step by step and search again. Remarks and the off-screen setting outlast a single search, so
 * the tests clear or restore them in between. Two tests with crowded drawings limit the steps and
 * the time of a search.
 */
#include "Harness/WorkTimer.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Operations/ObjectTransforms.h"
#include "TessagramPro/ToolBench.h"
#include "TessagramPro/Tools/Flood/FloodCheck.h"
#include "TessagramPro/Tools/Flood/FloodTool.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/Object/TGGroups.h"

#include <QScopedValueRollback>

#include <random>

namespace {

using T = TGObjectType;
using Shapes = std::vector<TGObject>;

constexpr double kPi = std::numbers::pi;

// The first list is taken by value, so a chain of + extends a copy and leaves its operands as they
// were.
Shapes operator+(Shapes a, const Shapes& b)
{
    a.insert(a.end(), b.begin(), b.end());
    return a;
}

// Makes a separate object of each stretch, so the search has to join the walls itself: five points
// give four lines. Counting from 1 means that an empty list or a single point gives no lines.
Shapes Lines(const std::vector<TGPoint>& points)
{
    Shapes lines;
    for (std::size_t i = 1; i < points.size(); ++i)
        lines.push_back(LineShape(points[i - 1], points[i]));
    return lines;
}

Shapes Box(double left, double top, double right, double bottom)
{
    return {BoxShape(T::rect, {left, top, right, bottom})};
}

Shapes Square(double side = 100)
{
    return Lines({{0, 0}, {side, 0}, {side, side}, {0, side}, {0, 0}});
}

// Half the sum of the cross products of the edges, so the sign depends on the direction of the
// outline. Square() runs right, down, left and up, which gives (0 + 10000 + 10000 + 0) / 2 =
// 10000. The tests expect positive areas, so they also check that an outline runs this way round.
// An empty polygon has the area 0.
double Area(const TGPolygonRef& polygon)
{
    double twice = 0;
    for (int i = 0; i < polygon.size(); ++i)
        twice += polygon.GetEdge(i).p1.Cross(polygon.GetEdge(i).p2);
    return twice / 2;
}

/// Fills the area at the click in a separate drawing, which is rotated around the origin. Returns no points
/// if there is no closed area.
TGPolygonRef Flooded(const Shapes& shapes, TGPoint click, double degrees = 0, double pen = 1)
{
    TGDB drawing;
    drawing.SetViewRect({-500, -500, 500, 500});
    for (const TGObject& shape : shapes) {
        // The caller's shapes are used again for the next angle, so the pen and the rotation are
        // applied to a copy.
        TGObject turned = shape.Copy();
        turned.SetLineWidth(pen);
        RotateTheObj(&drawing, &turned, degrees, {});
        drawing.CurrentList().Append(&drawing, turned);
    }
    // The click has to turn along with the shapes to stay in the same room. This function is given
    // the opposite sign of the angle that RotateTheObj gets.
    RotatePtAbout(click, -degrees, {});
    const std::optional<FloodRegion> region = FindClosedArea(&drawing, click);
    return region ? region->outline.PolygonRef() : TGPolygonRef();
}

using Flood = ToolBench;

// Turns each figure through the full circle, because walls that are easy to follow when horizontal
// or vertical may not be at odd angles. The expected area must come out the same at each turn.
TEST_F(Flood, FiguresAtEveryTurn)
{
    TGObject filledArc = ArcShape(TGPoint(50, 0), 50, 90, 180);
    filledArc.SetFillPattern(kBlackPat());
    // The areas follow from the coordinates. The step in the wall takes 50 * 0.5 from the square,
    // which leaves 9975. The circles that touch leave 60 * 30 between their centers, less two
    // quarter discs of radius 30, or 1800 - 450 pi. In "walls in pieces", the left wall has a gap
    // of 0.8, which a pen of 1 bridges; the gap of 10 in the last figure must stay open.
    const struct
    {
        const char* name;
        Shapes shapes;
        TGPoint click;
        double area;
        int corners; ///< 0 if there are curves or gaps
        // Area adds up straight edges, so figures with curves need a wider slack than those with
        // straight walls.
        double slack = 1e-6;
        // In degrees. With 7, a figure is tried at 52 angles from 0 to 357; with 1, at 360,
        // including all the right angles. A row that sets it has to spell out the slack too, as
        // the values go by position.
        int step = 7;
    } figures[] = {
        {"divided square", Square() + Lines({{40, 0}, {40, 100}}), {20, 50}, 4000, 4, 1e-6, 1},
        {"touching rectangles",
         Box(0, 0, 50, 40) + Box(50, 0, 100, 40) + Box(0, 40, 50, 100) + Box(50, 40, 100, 100),
         {70, 70},
         3000,
         4,
         1e-6,
         1},
        {"crossing lines",
         Lines({{-20, 0}, {120, 0}}) + Lines({{-20, 50}, {120, 50}}) + Lines({{0, -9}, {0, 70}}) +
             Lines({{100, 70}, {100, -9}}),
         {20, 20},
         5000,
         4},
        {"walls in pieces",
         Lines({{0, 0}, {30, 0}, {60, 0}}) + Lines({{50, 0}, {100, 0}, {100, 100}, {0, 100}, {0, 50}}) +
             Lines({{0, 0}, {0, 49.2}}),
         {20, 20},
         10000,
         4},
        {"island above the click", Square() + Box(30, 10, 70, 30), {50, 60}, 10000, 4},
        {"islands all round",
         Square() + Box(40, 10, 60, 20) + Box(40, 80, 60, 90) + Box(10, 40, 20, 60) + Box(80, 40, 90, 60),
         {50, 50},
         10000,
         4},
        {"loose lines and a T",
         Square() + Lines({{70, 0}, {70, 20}}) + Lines({{60, 20}, {80, 20}}) + Lines({{100, 70}, {80, 70}}) +
             Lines({{30, 100}, {30, 80}, {20, 70}}) + Lines({{0, 30}, {20, 30}}),
         {50, 50},
         10000,
         4},
        {"a line that stops short", Square() + Lines({{40, 0.9}, {40, 99.1}}), {20, 50}, 4000, 4},
        {"a step in the wall",
         Lines({{50, 0}, {0, 0}, {0, 100}, {100, 100}, {100, 0.5}, {50, 0.5}}),
         {20, 50},
         9975,
         6},
        {"half a disc", Shapes{filledArc} + Lines({{0, 0}, {100, 0}}), {50, 20}, 1250 * kPi, 0, 12},
        {"outside a circle",
         Square() + Shapes{CircleShape({100, 50}, 30)},
         {20, 50},
         10000 - 450 * kPi,
         0,
         8},
        {"a line that ends on a circle",
         Square() + Shapes{CircleShape({50, 100}, 30)} + Lines({{50, 0}, {50, 70}}),
         {20, 30},
         5000 - 225 * kPi,
         0,
         4},
        {"between a circle and its tangents",
         Square() + Shapes{CircleShape({50, 50}, 50)},
         {5, 5},
         2500 - 625 * kPi,
         0,
         6},
        {"between two circles that touch",
         Box(0, 0, 100, 60) + Shapes{CircleShape({20, 30}, 30), CircleShape({80, 30}, 30)},
         {50, 5},
         1800 - 450 * kPi,
         0,
         8},
        {"a gap of 10", Lines({{10, 0}, {100, 0}, {100, 100}, {0, 100}, {0, 0}}), {50, 50}, 0, 0},
    };
    for (const auto& figure : figures) {
        for (int degrees = 0; degrees < 360; degrees += figure.step) {
            const TGPolygonRef outline = Flooded(figure.shapes, figure.click, degrees);
            // A closed outline repeats its first point, hence one point more than there are
            // corners. If no area is expected, the outline must not be closed either.
            const bool right = std::abs(Area(outline) - figure.area) <= figure.slack &&
                               (!figure.corners || outline.size() == figure.corners + 1) &&
                               outline.Closed() == (figure.area > 0);
            EXPECT_TRUE(right) << figure.name << " at " << degrees << ": " << Area(outline) << " with "
                               << outline.size() << " points";
            // One message for each figure is enough; the remaining angles would mostly repeat it.
            if (!right)
                break;
        }
    }
}

// Each end of each wall is shifted on its own, so neighbors no longer meet exactly, and the pen of
// 1 has to close the corners. The plain figure measures 100 * 40 + 60 * 60 + 60 * 20 / 2 = 8200.
TEST_F(Flood, PensCloseCarelessCorners)
{
    const std::vector<TGPoint> corners = {{0, 0},    {50, 0},   {100, 0}, {100, 40}, {60, 40},
                                          {60, 100}, {30, 120}, {0, 100}, {0, 0}};
    std::mt19937 random(1);
    for (int round = 0; round < 400; ++round) {
        Shapes walls;
        for (std::size_t i = 1; i < corners.size(); ++i)
            walls.push_back(
                LineShape(corners[i - 1] + RandomPoint(random, 0.3), corners[i] + RandomPoint(random, 0.3)));
        // The order of the walls in the drawing must not help the search to find the next one.
        std::ranges::shuffle(walls, random);
        EXPECT_NEAR(Area(Flooded(walls, {30, 30}, round)), 8200, 100) << round;
    }
}

TEST_F(Flood, ABraceThatMissesItsCornerByAHairDividesTheBay)
{
    // In points: a metre is 20 mm on paper, or about 56.7 points.
    constexpr double kMetre = 1000 / 50. * 72 / 25.4; // at 1 : 50
    const TGPoint corner(5 * kMetre, 2 * kMetre);
    // The true diagonal of 5 by 2 metres has an angle of 21.8014 degrees and a length of 5.38516
    // metres. The rounded values let the brace end about 0.01 points from the corner.
    const Shapes bay = Lines({{0, 0}, {corner.h, 0}, corner, {0, corner.v}, {0, 0}}) +
                       Lines({{0, 0}, RadialPt({0, 0}, -21.8, 5.385 * kMetre)});
    // One click on either side of the brace; both halves have the same area.
    for (const TGPoint& click : {corner * TGPoint(0.3, 0.7), corner * TGPoint(0.7, 0.3)})
        for (int degrees = 0; degrees < 360; degrees += 15)
            EXPECT_NEAR(Area(Flooded(bay, click, degrees)), corner.h * corner.v / 2, 50) << degrees;
}

TEST_F(Flood, AFrameFullOfScribblesHoldsEveryFlood)
{
    // In these rounds, a line ends just before another one, or passes a corner very closely.
    constexpr int kTraps[] = {170, 960, 1609, 1639};
    // The fixed seed makes the numbered rounds repeatable. Changing the seed, or the number or
    // order of the random calls below, gives the rounds in kTraps other drawings.
    std::mt19937 random(2);
    for (int round = 0; round <= std::ranges::max(kTraps); ++round) {
        Shapes shapes = Box(-100, -100, 100, 100);
        for (int i = 0; i < 12; ++i)
            shapes.push_back(LineShape(RandomPoint(random, 130), RandomPoint(random, 130)));
        for (const double radius : {8, 30, 50})
            shapes.push_back(CircleShape(RandomPoint(random), radius));
        const TGPoint click = RandomPoint(random, 95);
        // Rounds 0 to 149 and the four traps are searched. The others are skipped here, after
        // their shapes and click have been drawn at random, because the later rounds depend on the
        // state of the generator.
        if (round >= 150 && !std::ranges::count(kTraps, round))
            continue;
        const TGPolygonRef outline = Flooded(shapes, click, 0, round % 2 ? 1 : 0.25);
        EXPECT_GT(Area(outline), 0) << round;
        // The frame ends at 100, so there is one point of room for the pen. A flood that slips
        // through a wall and past the frame would exceed it.
        EXPECT_TRUE(TGRect(-101, -101, 101, 101).Contains(outline.Bounds())) << round;
    }
}

// The sides are only 1.5 long, so joining ends that are near each other must not merge the
// corners. The five points are four corners and the repeated first one.
TEST_F(Flood, ATinySquareKeepsItsCorners)
{
    EXPECT_EQ(Flooded(Square(1.5), {0.7, 0.7}, 0, 0.1).size(), 5);
}

TEST_F(Flood, OnlyWhatIsSeenHoldsItBack)
{
    Given(GroupOf(Square()));
    const TGObjectSpec divider = Given(LineShape({40, 0}, {40, 100}));
    // Searches anew at each call, so the same click can be compared after each change to the
    // divider.
    const auto area = [this] {
        const std::optional<FloodRegion> region = FindClosedArea(db, {20, 50});
        return region ? Area(region->outline.PolygonRef()) : 0;
    };
    EXPECT_DOUBLE_EQ(area(), 4000);
    divider->SetHidden(true);
    EXPECT_DOUBLE_EQ(area(), 10000);
    divider->SetHidden(false);
    // The divider is visible again, but without a pen pattern it draws no line and must not divide
    // the square.
    divider->SetPenPattern(kNonePat());
    EXPECT_DOUBLE_EQ(area(), 10000);

    // If the edges of the cover counted as walls, the room would lose the part that reaches into
    // it, 30 * 14, and measure 9580.
    TGObject cover = BoxShape(T::rect, {30, -2, 60, 14}); // covers an opening, and reaches into the room
    SetCover(cover);
    Given(GroupOf({cover}));
    EXPECT_DOUBLE_EQ(area(), 10000);
}

TEST_F(Flood, LeavesTheWindowOnlyWhenAllowed)
{
    Given(BoxShape(T::rect, {100, 100, 1500, 200}));
    EXPECT_TRUE(FindClosedArea(db, {150, 150}));
    // Turns the setting off for the second search and puts the old value back at the end of the
    // scope, so later tests are not affected.
    const QScopedValueRollback inWindow(gFloodOffScreen, false);
    EXPECT_FALSE(FindClosedArea(db, {150, 150}));
}

// All four walls of the room lie outside the view. The width tells which walls were found: 450 for
// the room, 3000 for the frame of the sheet, 0 for nothing.
TEST_F(Flood, FindsWallsOutsideTheWindow)
{
    db->SetViewRect({100, 100, 300, 200});
    Given(BoxShape(T::rect, {-1000, -1000, 2000, 2000}));
    const TGObjectSpec room = Given(BoxShape(T::rect, {50, 50, 500, 500}));
    const auto area = [this](double h = 150) {
        const std::optional<FloodRegion> region = FindClosedArea(db, {h, 150});
        return region ? region->outline.Bounds().Width() : 0;
    };
    EXPECT_EQ(area(), 450);
    room->VirtualDelete(db);
    // The same room again, but with a doorway from 250 to 300 in its upper wall. The second click,
    // at 275, is right below it.
    for (const TGObject& wall : Lines({{250, 50}, {50, 50}, {50, 500}, {500, 500}, {500, 50}, {300, 50}}))
        Given(wall);
    EXPECT_EQ(area(), 0) << "the room is open";
    EXPECT_EQ(area(275), 0) << "the frame of the sheet is seen through the doorway";
}

// The room in the symbol has a gap of 30 in its left wall, so a flood from inside gets out and is
// held by the frame. That is when the user should be told about the lines of symbols.
TEST_F(Flood, SaysIfTheWallsArePartOfASymbol)
{
    TGSymbolDataRef plan;
    for (const TGObject& wall : Lines({{100, 100}, {400, 100}, {400, 300}, {100, 300}, {100, 130}}))
        plan.List().Append(nullptr, wall);
    TGObject symbol(T::user);
    symbol.UserData().SetSymbolData(plan);
    Given(symbol);
    Given(BoxShape(T::rect, {50, 50, 900, 900}));
    const auto isSaidAt = [this](TGPoint click) {
        EXPECT_TRUE(FindClosedArea(db, click));
        return RemarkOfLastPress().startsWith("Lines of symbols");
    };
    EXPECT_FALSE(isSaidAt({500, 200})) << "it is only beside the click, as furniture is";
    EXPECT_TRUE(isSaidAt({200, 200}));
    // Clears the remark of the previous search, which would otherwise be read again by the next
    // isSaidAt.
    SayUntilNextPress({});
    Given(BoxShape(T::rect, {150, 150, 300, 250}));
    EXPECT_FALSE(isSaidAt({200, 200})) << "the room has walls of its own";
}

TEST_F(Flood, BlamesNoSymbolForAGapInAWallOrForFurniture)
{
    const auto symbol = [](const TGRect& box) {
        TGSymbolDataRef content;
        content.List().Append(nullptr, BoxShape(T::rect, box));
        TGObject instance(T::user);
        instance.UserData().SetSymbolData(content);
        return instance;
    };
    // Here even the frame is a symbol, so no plain line holds a flood that leaves through the gap
    // in the wall. The search must fail with the ordinary remark, although symbols lie around and
    // beside the click.
    Given(symbol({20, 20, 900, 900})); // the frame of the sheet
    Given(symbol({150, 150, 250, 250}));
    for (const TGObject& wall : Lines({{100, 100}, {400, 100}, {400, 300}, {100, 300}, {100, 130}}))
        Given(wall);
    EXPECT_FALSE(FindClosedArea(db, {300, 200}));
    EXPECT_EQ(RemarkOfLastPress(), "No closed area found");
    // Closes the gap. The next click is inside the smaller symbol, and the room around it must be
    // found without a remark.
    Given(LineShape({100, 130}, {100, 100}));
    SayUntilNextPress({});
    EXPECT_TRUE(FindClosedArea(db, {200, 200}));
    EXPECT_EQ(RemarkOfLastPress(), "");
}

// Each doorway is 40 wide and lies straight to the left of the click or straight above it, beyond
// the small view.
TEST_F(Flood, OutsideTheWindowFindsRoomsWithFurnitureButNoneWithDoorways)
{
    const TGPoint click(250, 250);
    db->SetViewRect(TGRect(click, 40, 30));
    Given(BoxShape(T::rect, {-1000, -1000, 2000, 2000}));
    for (const TGObject& wall : Lines({{270, 100}, {400, 100}, {400, 400}, {100, 400}, {100, 270}}))
        Given(wall);
    for (const TGObject& wall : Lines({{100, 230}, {100, 100}, {230, 100}}))
        Given(wall);
    EXPECT_FALSE(FindClosedArea(db, click)) << "both doorways are ahead";
    Given(LineShape({230, 100}, {270, 100}));
    Given(LineShape({100, 230}, {100, 270}));
    // The pieces stand to the left, above and to the right of the click, so the first lines met in
    // these directions are not walls. The bounds must still be those of the room.
    for (const TGRect& piece :
         {TGRect(120, 200, 200, 300), TGRect(210, 110, 290, 190), TGRect(300, 210, 380, 290)})
        Given(BoxShape(T::rect, piece));
    const std::optional<FloodRegion> room = FindClosedArea(db, click);
    ASSERT_TRUE(room);
    EXPECT_EQ(room->outline.Bounds(), TGRect(100, 100, 400, 400));
}

TEST_F(Flood, GivesUpAmongThousandsOfSmallObjects)
{
    // Without a seed, the generator starts from the same default state in each run, so the circles
    // are the same too.
    std::mt19937 random;
    const auto anywhere = [&random] { return double(random() % 1000); };
    db->SetUndo();
    for (int number = 0; number < 3000; ++number) {
        const double h = anywhere();
        db->CurrentList().Append(db, CircleShape({h, anywhere()}, 9));
    }
    // Uses FloodCheck itself instead of FindClosedArea, because the steps are read from it
    // afterwards.
    FloodCheck search({300, 511}, db, true);
    EXPECT_FALSE(search.FindRegion());
    // The lower limit shows that the search really had much to follow, the upper one that it
    // stopped in time.
    EXPECT_GT(search.StepsInVain(), 10'000);
    EXPECT_LT(search.StepsInVain(), 40'000);
}

TEST_F(Flood, ASecondLookAtALargePlanTakesNoLongerThanTheFirst)
{
    std::mt19937 random;
    const TGRect openRoom(900, 900, 1100, 1100);
    db->SetViewRect({0, 0, 2000, 2000});
    db->SetUndo();
    // Starts within the open room are rejected, so the loop counts what is in the drawing and not
    // its own rounds. The walls stand 20 inside that room, clear of the short lines around it.
    while (db->CurrentList().size() < 40'000) {
        const TGPoint start = TGPoint(1000, 1000) + RandomPoint(random, 1000);
        if (!openRoom.Contains(start))
            db->CurrentList().Append(db, LineShape(start, start + RandomPoint(random, 8)));
    }
    // The left wall lacks its last 30 points, so both searches have to fail.
    for (const TGObject& wall : Lines({{920, 920}, {1080, 920}, {1080, 1080}, {920, 1080}, {920, 950}}))
        db->CurrentList().Append(db, wall);
    const auto timeOf = [this](FloodEnds ends) {
        const WorkTimer timer;
        EXPECT_FALSE(FloodCheck({1000, 1000}, db, true, ends).FindRegion());
        return timer.Milliseconds();
    };
    const long first = timeOf(FloodEnds::asDrawn);
    // The limit is relative, to suit slow and fast machines: 20 ms for the first search allow less
    // than 400 ms for the second. The constant 100 keeps a very short first time from making the
    // limit too strict.
    EXPECT_LT(timeOf(FloodEnds::joined), 15 * first + 100);
}

TEST_F(Flood, WhatIsHiddenBoundsNothingInAGroupEither)
{
    TGObject wall = LineShape({200, 100}, {200, 300});
    wall.SetHidden(true);
    // The hidden wall is in the group and also one level deeper. If either counted, the region
    // would end at 200 instead of spanning the box.
    Given(GroupOf({wall, GroupOf({wall}), BoxShape(T::rect, {100, 100, 400, 300})}));
    const std::optional<FloodRegion> region = FindClosedArea(db, {150, 200});
    ASSERT_TRUE(region);
    EXPECT_EQ(region->outline.Bounds(), TGRect(100, 100, 400, 300));
}

TEST_F(Flood, InsideOneShapeItIsACopyOfIt)
{
    TGObject circle = CircleShape({200, 200}, 50);
    circle.SetFillPattern(kNonePat());
    circle.SetLocked(true);
    Given(circle);
    TGObject flood;
    TGObjectSpec clicked;
    // Starts out true, to show that the tool resets it.
    bool refill = true;
    ASSERT_TRUE(DrawFloodTool(db, {200, 200}, flood, refill, clicked));
    // The copy takes over the kind of shape, but neither the lock nor the identity of the
    // original.
    EXPECT_FALSE(refill || flood.Locked());
    EXPECT_EQ(flood.ObjectType(), T::oval);
    EXPECT_NE(flood.UUID(), circle.UUID());
}

TEST_F(Flood, OnOneSideOfADiagonalItIsThatSide)
{
    // One polygon whose last stretch is the diagonal, so the shape has to be divided by its own
    // line. Half of 200 * 200 is 20000.
    TGObject square = PolyShape({{100, 100}, {300, 100}, {300, 300}, {100, 300}, {100, 100}, {300, 300}});
    square.SetFillPattern(kNonePat());
    Given(square);
    TGObject flood;
    TGObjectSpec clicked;
    bool refill = true;
    ASSERT_TRUE(DrawFloodTool(db, {250, 150}, flood, refill, clicked));
    EXPECT_NEAR(ObjectArea(&flood), 20000, 0.1);
}

TEST_F(Flood, InsideThinWallsItIsTheRoom)
{
    // A single polygon makes the walls: around the outside, over a cut to (106, 106), around the
    // inside in the opposite direction, and back over the cut. The flood must be the inner
    // rectangle, not a copy of the polygon.
    const Shapes walls{PolyShape({{100, 100},
                                  {400, 100},
                                  {400, 300},
                                  {100, 300},
                                  {100, 100},
                                  {106, 106},
                                  {106, 294},
                                  {394, 294},
                                  {394, 106},
                                  {106, 106},
                                  {100, 100}})};
    Given(walls[0]);
    TGObject flood;
    TGObjectSpec clicked;
    bool refill = true;
    ASSERT_TRUE(DrawFloodTool(db, {200, 200}, flood, refill, clicked));
    EXPECT_TRUE(SameShape(flood, BoxShape(T::rect, {106, 106, 394, 294})));
}

} // namespace
