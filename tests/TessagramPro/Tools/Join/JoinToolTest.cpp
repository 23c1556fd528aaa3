/*
 * Plays pointer and key input to the join tool and compares the drawing afterwards. Most tests
 * build on three lines that form one chain from (100, 300) to (300, 200), and the place where a
 * drag ends decides how much of it is joined. Others cover gaps, branches, locked objects, fills
 * and arrows. The tool's settings are globals, so the fixture resets them after each test.
 */
#include "TessagramPro/ProceduralScenario.h"
#include "TessagramPro/Tools/Join/JoinPath.h"
#include "Tessagramdb/Attributes/TGPattern.h"

namespace {

class JoinTool : public ProceduralScenario
{
protected:
    ~JoinTool() override
    {
        // Some tests change these globals. Left as they are, they would alter the tests that run
        // later in the same process.
        gTheJoin = {};
        gJoinGoesOn = false;
    }

    void ExpectOf(const Shapes& scene, const std::function<void()>& gesture, const Shapes& result)
    {
        // Runs the player after the gesture, so the gestures passed in don't have to.
        const auto work = [&] {
            gesture();
            player->Run();
        };
        Expect(scene, fwJoinToolID, work, result);
    }

    const TGObject bottom = LineShape({100, 300}, {200, 300});
    const TGObject side = LineShape({200, 200}, {200, 300}); // drawn in the opposite direction
    const TGObject top = LineShape({200, 200}, {300, 200});
};

TEST_F(JoinTool, JoinsAsFarAsThePointerGoesOrTheWholeChainWithShift)
{
    const TGObject all = PolyShape({{100, 300}, {200, 300}, {200, 200}, {300, 200}});
    // A drag to the far line joins all three. One that stops on the side leaves the top alone,
    // unless selectEntirePath is set, which takes the whole chain for the same drag.
    ExpectOf({bottom, side, top}, [&] { Dragging({180, 300}, {250, 200}); }, {all});
    ExpectOf({bottom, side, top},
             [&] {
                 Dragging({180, 300}, {200, 250});
             },
             {PolyShape({{100, 300}, {200, 300}, {200, 200}}), top});
    gTheJoin.selectEntirePath = true;
    ExpectOf({bottom, side, top}, [&] { Dragging({180, 300}, {200, 250}); }, {all});
}

/// The joined object takes the place of a line that Undo has selected. Typed values must apply to the new
/// object.
TEST_F(JoinTool, WhatIsJoinedAnewAfterUndoTakesTypedNumbersToo)
{
    Given({bottom, side});
    Choose(fwJoinToolID);
    // The second round joins the lines that Undo has brought back, which is the case at issue.
    for (int time = 0; time < 2; ++time) {
        Dragging({180, 300}, {200, 250});
        Typing({"2\""}).Run();
        ASSERT_EQ(Objects().size(), 1u);
        // Two inches are 144 units at 72 to the inch; the joined shape was 100 wide before.
        EXPECT_NEAR(Objects()[0].Bounds().Width(), 144, 1e-6);
        // One step takes back the typed size, the other the join.
        Undo();
        Undo();
    }
}

TEST_F(JoinTool, FindsWhatHangsOnBothEndsAlsoFromTheMiddle)
{
    // The drag starts on the side, the middle of the chain. The target picks the neighbour, and
    // the one at the other end stays separate.
    const std::pair<TGPoint, Shapes> cases[] = {
        {{150, 300}, {PolyShape({{100, 300}, {200, 300}, {200, 200}}), top}},
        {{250, 200}, {PolyShape({{200, 300}, {200, 200}, {300, 200}}), bottom}}};
    for (const auto& [target, result] : cases)
        ExpectOf(
            {bottom, side, top},
            [&, target = target] {
                Dragging({200, 250}, target);
            },
            result);
}

TEST_F(JoinTool, AChainIsPickedByPixels)
{
    constexpr double kZoom = 0.1;
    window->showView({0, 0}, kZoom);
    const TGPoint corners[] = {{1000, 3000}, {2000, 3000}, {2000, 2000}, {3000, 2000}};
    ExpectOf({LineShape(corners[0], corners[1]), LineShape(corners[1], corners[2]),
              LineShape(corners[2], corners[3])},
             [&] {
                 // At this zoom a pixel covers 10 units. The drag ends 10 units off the last line,
                 // which is only one pixel, so it must still count as a hit.
                 Dragging({1800, 3000}, TGPoint(2500, 2000 + 1 / kZoom));
             },
             {PolyShape({std::begin(corners), std::end(corners)})});
}

TEST_F(JoinTool, GoesOnUntilAClickHitsNothing)
{
    gJoinGoesOn = true;
    const TGObject end = LineShape({300, 100}, {300, 200});
    ExpectOf({bottom, side, top, end},
             [&] {
                 // The drag joins two lines, the next two clicks add one line each, and the click
                 // on empty paper ends the join.
                 Dragging({180, 300}, {200, 250});
                 Clicking({250, 200});
                 Clicking({300, 150});
                 Clicking({500, 400});
             },
             {PolyShape({{100, 300}, {200, 300}, {200, 200}, {300, 200}, {300, 100}})});
}

TEST_F(JoinTool, TakesTheWallsOfAColoredRoomAndNotItsFloor)
{
    TGObject floor = PolyShape({{200, 300}, {200, 200}, {300, 200}});
    floor.SetFillPattern(kBlackPat());
    floor.SetPenPattern(kNonePat());
    // The floor's edge from (200, 300) to (200, 200) coincides with the side. The tool must pick
    // the side, which has a pen, and leave the floor as it is.
    ExpectOf({floor, bottom, side},
             [&] {
                 Dragging({180, 300}, {200, 250});
             },
             {floor, PolyShape({{100, 300}, {200, 300}, {200, 200}})});
    ExpectOf({floor, bottom}, [&] { Dragging({180, 300}, {220, 240}); }, {floor, bottom}); // across a gap
    // Without a pen the first object is of the same sort as the floor, and now the two are joined.
    // So the floor is passed over only for a start object that has a visible outline.
    TGObject ground = bottom;
    ground.SetPenPattern(kNonePat());
    ExpectOf({floor, ground},
             [&] {
                 Dragging({180, 300}, {220, 240});
             },
             {PolyShape({{100, 300}, {200, 300}, {200, 200}, {300, 200}})});
}

TEST_F(JoinTool, StopsAtABranchAndNeverTakesWhatIsLocked)
{
    // Three lines meet at (200, 200), so there is no single way on and the chain ends there.
    const TGObject branch = LineShape({200, 200}, {120, 120});
    ExpectOf({bottom, side, top, branch},
             [&] {
                 Dragging({180, 300}, {200, 230});
             },
             {PolyShape({{100, 300}, {200, 300}, {200, 200}}), top, branch});
    // The lock is set inside the gesture because the object must be in the drawing's list first.
    const auto dragWithLocked = [&](size_t index, TGPoint from, TGPoint to) {
        db->CurrentList()[index].SetLocked(true);
        Dragging(from, to);
    };
    // First the target of the drag is locked, then the object it starts from. Neither may be
    // changed.
    ExpectOf({side, top}, [&] { dragWithLocked(1, {200, 280}, {290, 200}); }, {side, top});
    ExpectOf({top, side}, [&] { dragWithLocked(0, {290, 200}, {200, 280}); }, {top, side});
}

TEST_F(JoinTool, BridgesAGapFromTheNearestEnds)
{
    const TGObject upright = LineShape({250, 100}, {250, 250});
    ExpectOf({bottom, upright},
             [&] {
                 // The end (200, 300) is about 71 units from (250, 250) but over 200 from (250,
                 // 100), so the new piece goes to the former.
                 Dragging({180, 300}, {250, 230});
             },
             {PolyShape({{100, 300}, {200, 300}, {250, 250}, {250, 100}})});
    ExpectOf({bottom, upright},
             [&] {
                 // With Alt both lines are extended to where they cross, (250, 300), and no
                 // sloping piece is added. The key must stay down until the drag has ended.
                 player->KeyDown(Qt::Key_Alt), Dragging({180, 300}, {250, 230}).KeyUp(Qt::Key_Alt);
             },
             {PolyShape({{100, 300}, {250, 300}, {250, 100}})});
    ExpectOf({bottom, upright}, [&] { Dragging({180, 300}, {400, 400}); }, {bottom, upright});
}

TEST_F(JoinTool, AnArrowStaysAtItsEndAndTheFirstObjectKeepsItsDirection)
{
    const TGPoint start{100, 300}, end{250, 100};
    for (const TGPoint& junction : {TGPoint(200, 300), {250, 250}}) // the second one is across a gap
        for (const bool isReversed : {false, true})
            for (const bool isSecondReversed : {false, true})
                for (const TGPoint& tip : {start, end}) {
                    db->Clear();
                    TGObject first = bottom, second = LineShape(junction, end);
                    if (isReversed)
                        first.SetLinePts(bottom.Line().p2, bottom.Line().p1);
                    if (isSecondReversed)
                        second.SetLinePts(end, junction);
                    TGObject& arrow = tip == start ? first : second;
                    arrow.SetArrowAtStart(arrow.Line().p1 == tip);
                    arrow.SetArrowAtEnd(arrow.Line().p2 == tip);
                    Given({first, second});
                    Choose(fwJoinToolID);
                    // The drag ends a fifth of the way along the second line, near the junction
                    // and away from the tip.
                    Dragging({180, 300}, junction + (end - junction) * 0.2).Run();
                    ASSERT_EQ(Objects().size(), 1);
                    const TGObject joined = Objects()[0];
                    const TGPolygonRef points = joined.PolygonRef();
                    // The result runs the way the first object was drawn, so its start and end
                    // swap when that one is reversed. The arrowhead must stay at the same place on
                    // the paper, whichever end of the object that now is.
                    EXPECT_EQ(points.front(), isReversed ? end : start);
                    EXPECT_EQ(joined.ArrowAtStart(), points.front() == tip);
                    EXPECT_EQ(joined.ArrowAtEnd(), points.back() == tip);
                }
}

} // namespace
