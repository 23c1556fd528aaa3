/*
 * Checks the lines drawn alongside a path or shape at a given distance, and the measuring that
 * derives such a distance from a pointer position. The tests of parallels go through Parallel(),
 * which sets the clip level and hands back the new object, mostly compared corner by corner with
 * worked coordinates. The measuring tests fill an aParOffSpec from a figure and a pointer, and one
 * of them feeds that spec back into Parallel() to see that the result meets the pointer. Since v
 * grows downwards, kClockwise lies below a path that runs to the right and kCounterclockwise above
 * it.
 */
#include "TessagramPro/Tools/Offsets/ParOffSpec.h"

#include "TessagramPro/Geometry/Figures.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Tools/Offsets/OffsetPath.h"

using T = TGObjectType;
using Points = std::vector<TGPoint>;

namespace {

// The spec comes by value, so setting the clip level here leaves the caller's spec, often a shared
// table row, as it was.
TGObject Parallel(const TGObject& source, aParOffSpec spec, aClipLevel clip = kClipNone)
{
    spec.clipLevel = clip;
    TGObject parallel;
    spec.SetParOffObj(source, true, true, parallel);
    return parallel;
}

/// The corners without the repeated one, ordered so that rings can be compared wherever they start.
Points Corners(const TGObject& ring)
{
    // Gives no corners for a ring that is empty or doesn't close, so a comparison with real
    // corners then fails. The direction of the ring is kept: only the start is moved.
    Points corners = ring.PolygonRef().Points();
    if (corners.empty() || corners.front() != corners.back())
        return {};
    corners.pop_back();
    // The start is the leftmost corner, and the topmost of those. Rounding keeps tiny errors from
    // deciding: with 15 and 14.9999999 as the h of two left corners, the lower one could otherwise
    // come first.
    std::ranges::rotate(corners, std::ranges::min_element(corners, {}, [](const TGPoint& p) {
                            return std::pair(std::round(p.h), std::round(p.v));
                        }));
    return corners;
}

// Order and number of points count, and each pair may lie less than 1e-6 apart. On failure the
// message lists the points that were found, since the expected ones stand in the test.
testing::AssertionResult SamePoints(const Points& actual, const Points& expected)
{
    if (std::ranges::equal(actual, expected,
                           [](const TGPoint& a, const TGPoint& b) { return LineLength(a, b) < 1e-6; }))
        return testing::AssertionSuccess();
    auto failure = testing::AssertionFailure() << actual.size() << " points:";
    for (const TGPoint& point : actual)
        failure << " (" << point.h << ", " << point.v << ")";
    return failure;
}

} // namespace

// Angles run counterclockwise from the right as seen on the page, so 90 points up, towards smaller
// v, and 270 points down.
TEST(OffsetAngle, TurnsAQuarterToEitherSide)
{
    EXPECT_EQ(GetOffAng({0, 0}, {10, 0}, kCounterclockwise), 90);
    EXPECT_EQ(GetOffAng({0, 0}, {10, 0}, kClockwise), 270);
}

// Each row gives the exact points of the parallel, and an empty list means that nothing may be
// left. Corners move to where the shifted legs meet: at (100, 0) the legs shifted by 10 meet in
// (90, 10). The ends of open paths move square to their own leg.
TEST(ParallelPaths, KeepCornersAndEnds)
{
    const struct
    {
        const char* what;
        Points source;
        aParOffSpec spec;
        Points parallel;
    } cases[] = {
        {"an open corner", {{0, 0}, {100, 0}, {100, 100}}, {kClockwise, 10}, {{0, 10}, {90, 10}, {90, 100}}},
        {"a ring",
         {{0, 0}, {100, 0}, {100, 100}, {0, 100}, {0, 0}},
         {kCounterclockwise, 10},
         {{-10, -10}, {110, -10}, {110, 110}, {-10, 110}, {-10, -10}}},
        {"a path that turns back",
         {{0, 0}, {100, 0}, {50, 0}},
         {kCounterclockwise, 10},
         {{0, -10}, {110, -10}, {110, 10}, {50, 10}}},
        {"legs in line", {{0, 0}, {40, 0}, {100, 0}}, {kClockwise, 10}, {{0, 10}, {40, 10}, {100, 10}}},
        {"a repeated point",
         {{0, 0}, {100, 0}, {100, 0}, {100, 100}},
         {kClockwise, 10},
         {{0, 10}, {90, 10}, {90, 100}}},
        {"no distance", {{0, 0}, {100, 0}, {100, 0}}, {kClockwise, 0}, {{0, 0}, {100, 0}, {100, 0}}},
        {"a square with room",
         {{0, 0}, {100, 0}, {100, 100}, {0, 100}, {0, 0}},
         {kClockwise, 40},
         {{40, 40}, {60, 40}, {60, 60}, {40, 60}, {40, 40}}},
        {"one that is used up", {{0, 0}, {100, 0}, {100, 100}, {0, 100}, {0, 0}}, {kClockwise, 50}, {}},
        {"one turned inside out", {{0, 0}, {100, 0}, {100, 100}, {0, 100}, {0, 0}}, {kClockwise, 60}, {}},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.what);
        const TGObject parallel = Parallel(PolyShape(each.source), each.spec);
        EXPECT_EQ(parallel.EmptyObject(), each.parallel.empty());
        if (parallel.NotEmptyObject()) {
            EXPECT_TRUE(SamePoints(parallel.PolygonRef().Points(), each.parallel));
            // A parallel is closed exactly when its expected points end where they begin.
            EXPECT_EQ(parallel.Closed(), each.parallel.front() == each.parallel.back());
        }
    }
}

// The arm is 20 high and would need 2 * 15 = 30, so only the body of 100 by 100 keeps a parallel,
// a square from 15 to 85. Cutting off the arm must work as well when the ring begins inside it,
// hence the turn through all six starts.
TEST(ParallelPaths, ANarrowArmIsClippedWhereverTheRingBegins)
{
    Points ring{{0, 0}, {200, 0}, {200, 20}, {100, 20}, {100, 100}, {0, 100}};
    const Points square{{15, 15}, {85, 15}, {85, 85}, {15, 85}};
    for (std::size_t start = 0; start < ring.size(); ++start) {
        SCOPED_TRACE(start);
        std::ranges::rotate(ring, ring.begin() + 1);
        Points closed = ring;
        closed.push_back(ring.front());
        EXPECT_TRUE(SamePoints(Corners(Parallel(PolyShape(closed), {kClockwise, 15}, kClipLow)), square));
        // The ring now runs the other way, so the other side is the inner one. The result runs
        // backwards too, which is why the expected corners are listed in the order 0, 3, 2, 1.
        std::ranges::reverse(closed);
        const TGObject reversed = Parallel(PolyShape(closed), {kCounterclockwise, 15}, kClipAll);
        EXPECT_TRUE(SamePoints(Corners(reversed), {square[0], square[3], square[2], square[1]}));
    }
}

TEST(ParallelPaths, ClippingKeepsLongTipsAndDropsWhatHasNoRoom)
{
    const Points wedge{{0, 0}, {300, 10}, {0, 20}, {0, 0}};
    const aParOffSpec outward{kCounterclockwise, 5};
    // The sides of the wedge close by 10 over 300 from its middle line, so at distance 5 the tip
    // moves out by about 150, from 300 to 450. Even the strongest clipping must leave it, as
    // nothing crosses there.
    EXPECT_GT(Parallel(PolyShape(wedge), outward, kClipAll).Bounds().right, 440);
    const Points bar{{0, 0}, {100, 0}, {100, 20}, {0, 20}, {0, 0}};
    // The bar is 20 high and the inset takes 30.
    EXPECT_TRUE(Parallel(PolyShape(bar), {kClockwise, 15}, kClipAll).EmptyObject());
}

// The plate is 60 high, so it has room up to a distance of 30: 12 and 24 leave a ring, 36 and 48
// don't. The crossed ring has two lobes that run in opposite directions, so the parallel is inside
// one and outside the other, and something is left at each of these distances.
TEST(ParallelPaths, ARingIsInsetUntilItHasNoRoomLeft)
{
    const TGObject plate = PolyShape({{0, 0}, {100, 0}, {100, 60}, {0, 60}, {0, 0}});
    const TGObject crossed = PolyShape({{0, 0}, {100, 60}, {100, 0}, {0, 60}, {0, 0}});
    for (const double distance : {12, 24, 36, 48}) {
        EXPECT_EQ(Parallel(plate, {kClockwise, distance}).EmptyObject(), distance > 30);
        EXPECT_TRUE(Parallel(crossed, {kClockwise, distance}).NotEmptyObject());
    }
}

TEST(ParallelPaths, LoopsOfOpenPathsAreCutWithinTheLevelsReach)
{
    // The notch in the middle is too narrow for the parallel.
    Points notched{{0, 0}, {100, 0}, {100, 60}};
    // Six short steps make up the bottom of the notch, so the loop in the parallel spans many
    // legs. That is beyond the reach of kClipLow, while kClipHigh and kClipAll find it.
    for (int step = 1; step <= 6; ++step)
        notched.emplace_back(100 + step, 60);
    notched.insert(notched.end(), {{106, 0}, {200, 0}, {200, 50}, {250, 50}, {250, 90}});
    const auto parallel = [&](aClipLevel clip) {
        return Parallel(PolyShape(notched), {kCounterclockwise, 10}, clip).PolygonRef().Points();
    };
    // The walls at 100 and 106 shift to 110 and 96 and so change places. The path crosses itself
    // at (96, -10), and that point stays as a corner once the loop is cut out.
    const Points smooth{{0, -10}, {96, -10}, {210, -10}, {210, 40}, {260, 40}, {260, 90}};
    EXPECT_EQ(parallel(kClipNone).size(), notched.size());
    EXPECT_EQ(parallel(kClipLow), parallel(kClipNone));
    EXPECT_TRUE(SamePoints(parallel(kClipHigh), smooth));
    EXPECT_TRUE(SamePoints(parallel(kClipAll), smooth));

    // In a pointed notch, even the sides have no room, and their intersection is far out on the other side.
    const Points pointed{{0, 0}, {100, 0}, {101.5, 60}, {103, 0}, {200, 0}};
    const aParOffSpec spec{kCounterclockwise, 10};
    // Each side of the notch leans by 1.5 over 60, so their parallels meet about 400 from the
    // point at v 60, near v -340. Unclipped, the bounds are thus about 330 high. Clipped, only the
    // level line at v -10 remains.
    EXPECT_GT(Parallel(PolyShape(pointed), spec).Bounds().Height(), 300);
    EXPECT_NEAR(Parallel(PolyShape(pointed), spec, kClipAll).Bounds().Height(), 0, 1e-6);
}

TEST(ParallelPaths, WhatCrossesForAnotherReasonIsNoLoop)
{
    // The path runs through a gate that is narrower than twice the distance, and has a notch without room for
    // the parallel.
    const Points court{{105, -50}, {105, 0},  {200, 0}, {200, 100}, {102, 100}, {102, 80},
                       {98, 80},   {98, 100}, {0, 100}, {0, 0},     {95, 0},    {95, -50}};
    const Points inside{{95, -50}, {95, 10}, {190, 10}, {190, 90}, {112, 90}, {112, 70},
                        {88, 70},  {88, 90}, {10, 90},  {10, 10},  {105, 10}, {105, -50}};
    EXPECT_TRUE(
        SamePoints(Parallel(PolyShape(court), {kClockwise, 10}, kClipAll).PolygonRef().Points(), inside));
    Points notched = court;
    // Moving the end of the spur from v 80 to 120 turns it into a notch, 4 wide. Its four corners
    // in the parallel then go, and the floor runs straight from 190 to 10, while the crossing at
    // the gate still stays.
    notched[5].v = notched[6].v = 120;
    Points smooth = inside;
    smooth.erase(smooth.begin() + 4, smooth.begin() + 8);
    const Points clipped = Parallel(PolyShape(notched), {kClockwise, 10}, kClipAll).PolygonRef().Points();
    EXPECT_TRUE(SameShapes({PolyShape(clipped)}, {PolyShape(smooth)}));
}

TEST(ParallelPaths, ACuspIsSquaredAndADrawnTipIsNot)
{
    // Both sources fold back at (100, 0) with a gap of only 1 at the far end, which would send the
    // tip out by some 2000. In the curve the fold is cut short, whereas the drawn polygon keeps
    // its long point.
    const TGObject cusp =
        PolyShape({{0, 0}, {0, 0}, {0, 0}, {100, 0}, {100, 0}, {100, 0}, {0, 1}, {0, 1}, {0, 1}}, T::bez);
    EXPECT_LT(Parallel(cusp, {kCounterclockwise, 10}).Bounds().right, 120);
    EXPECT_GT(Parallel(PolyShape({{0, 0}, {100, 0}, {0, 1}}), {kCounterclockwise, 10}).Bounds().right, 1000);
}

TEST(ParallelShapes, GrowAndShrink)
{
    TGObject rounded = BoxShape(T::rrect, {0, 0, 100, 60});
    rounded.SetOvalRad(10);
    const struct
    {
        aParOffSpec spec;
        // The corner size changes by twice the distance: 10 + 2 * 5 = 20 and 10 - 2 * 3 = 4. It
        // stops at 0 when the distance uses it up, although the box itself still has room.
        double cornerSize;
    } cases[] = {{{kOutside, 5}, 20}, {{kInside, 3}, 4}, {{kInside, 5}, 0}, {{kInside, 20}, 0}};
    for (const auto& each : cases)
        EXPECT_EQ(Parallel(rounded, each.spec).OvalRad(), each.cornerSize);

    EXPECT_TRUE(Parallel(BoxShape(T::rect, {0, 0, 40, 10}), {kInside, 8}).EmptyObject());
    EXPECT_TRUE(Parallel(Turned(ArcShape({0, 0}, 20, 30, 100)), {kInside, 25}).EmptyObject());
    const TGObject small = Parallel(BoxShape(T::rect, {0, 0, 0.5, 0.5}), {kInside, 0.1});
    EXPECT_TRUE(Near(small.Bounds().Size(), {0.3, 0.3})) << "whatever the zoom";

    // A point has no parallel, and the target that was passed in must then stay as it was.
    TGObject kept = BoxShape(T::rect, {1, 2, 3, 4});
    aParOffSpec(kOutside, 5).SetParOffObj(TGObject(T::point), true, true, kept);
    EXPECT_EQ(kept.DataRect(), TGRect(1, 2, 3, 4));
}

TEST(ParallelShapes, AnOldTargetKeepsItsLookAndItsFriendsTheirShape)
{
    TGObject target = PolyShape({{0, 0}, {5, 5}});
    target.SetLineWidth(7);
    // Made without Copy(), so the new points must not be written into data that this object still
    // refers to.
    const TGObject friendly = target;
    // On an open path, kOutside goes to the same side as kCounterclockwise, here up to v -5.
    aParOffSpec(kOutside, 5).SetParOffObj(PolyShape({{0, 0}, {100, 0}}), false, true, target);
    EXPECT_TRUE(SamePoints(target.PolygonRef().Points(), {{0, -5}, {100, -5}}));
    EXPECT_EQ(target.PenSize(), 7);
    EXPECT_EQ(friendly.PolyPoints(1), TGPoint(5, 5));
}

/// If the distance is measured at the pointer, the parallel must pass through the pointer.
TEST(MeasuredOffsets, LeadThroughThePointer)
{
    for (const TGObject& figure : Figures()) {
        // Figures with a point list are measured leg by leg through GetPolyOffset, which has its
        // own test below.
        if (HasPointList(figure))
            continue;
        for (const TGPoint pointer : {TGPoint(62, 12), TGPoint(55, 33), TGPoint(2, 41)}) {
            SCOPED_TRACE(testing::Message() << "kind " << int(figure.ObjectType()) << " at " << pointer.h);
            aParOffSpec spec;
            TGPoint foot;
            spec.GetTheOffset(figure, pointer, pointer, false, 2, 0, foot);
            TGObject parallel = Parallel(figure, spec);
            // The pointer may lie beyond the ends of an arc, where only the full circle passes
            // through it. The source is treated alike for its foot point, on a copy so that the
            // next pointer meets the figure unchanged.
            if (parallel.WhatObjInSet(T::arc, T::rtArc))
                parallel.SetArcAngle(DegToRad(360));
            // For a line the pointer may lie past its ends, so the check of the outline is waved
            // through and the distance to the line itself is checked instead.
            const double reach = parallel.ObjectType() == T::line ? INFINITY : 0.05;
            EXPECT_LE(DistanceTo(Outline(parallel), pointer), reach);
            if (parallel.ObjectType() == T::line)
                EXPECT_NEAR(parallel.Line().Distance(pointer), 0, 1e-9);
            TGObject whole = figure.Copy();
            if (whole.WhatObjInSet(T::arc, T::rtArc))
                whole.SetArcAngle(DegToRad(360));
            EXPECT_LE(whole.ObjectType() == T::line ? whole.Line().Distance(foot)
                                                    : DistanceTo(Outline(whole), foot),
                      0.05);
        }
    }
}

TEST(MeasuredOffsets, OfEllipsesNearTheMiddle)
{
    const struct
    {
        TGPoint size, pointer;
        double distance;
        aDirection side;
    } cases[] = {{{100, 50}, {60, 0}, 10, kOutside},  {{100, 50}, {0, 0}, 25, kInside},
                 {{50, 100}, {0, -1}, 25, kInside},   {{50, 100}, {0.01, -1}, 25, kInside},
                 {{100, 100}, {30, 40}, 0, kOutside}, {{100, 100}, {3, 4}, 45, kInside}};
    for (const auto& each : cases) {
        aParOffSpec spec;
        TGPoint foot;
        spec.GetOvalOffset(BoxShape(T::oval, TGRect(TGPoint(), each.size.h / 2, each.size.v / 2)),
                           each.pointer, foot);
        EXPECT_NEAR(spec.distance, each.distance, 0.02);
        EXPECT_EQ(spec.side, each.side);
    }
}

// The pointer is 4 below the second leg, and the fixed distance is 9. Mode 0 takes the fixed one
// and mode 1 the measured one, and Shift swaps the two. Mode 2 measures whether Shift is down or
// not. Side and foot come from the pointer in each case.
TEST(MeasuredOffsets, TheFixedDistanceComesByModeAndShift)
{
    const struct
    {
        short mode;
        bool shift;
        double distance;
    } cases[] = {{0, false, 9}, {0, true, 4}, {1, false, 4}, {1, true, 9}, {2, false, 4}, {2, true, 4}};
    for (const auto& each : cases) {
        aParOffSpec spec;
        TGPoint foot;
        spec.GetPolyOffset(PolyShape({{0, 50}, {0, 0}, {100, 0}}), 1, {30, 4}, foot, each.shift, each.mode,
                           9);
        EXPECT_EQ(spec.distance, each.distance);
        EXPECT_EQ(spec.side, kClockwise);
        EXPECT_EQ(foot, TGPoint(30, 0));
    }
}
