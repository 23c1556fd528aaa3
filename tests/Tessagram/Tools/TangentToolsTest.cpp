/*
 * Tests the tools that fit a circle or an arc to lines or circles so that it touches them. The
 * first clicks choose the objects, and the last one chooses among the possible results by where it
 * lies. A trim option, set before the entry, decides whether the touched objects are cut at the
 * points of contact. Most cases compare the whole drawing, so an entry without a result must leave
 * the scene as it was.
 */
#include "BMUtilities/PreferenceManager.h"
#include "Tessagram/Tools/ToolScenario.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

namespace {

using TangentTools = ToolScenario;

// Takes the scene by value, so that one scene can serve several expectations.
Shapes operator+(Shapes shapes, const TGObject& more)
{
    shapes.push_back(more);
    return shapes;
}

TEST_F(TangentTools, ACircleLiesInATriangleOrBesideIt)
{
    // A right triangle with sides of 160, 120 and 200. The circle inside has the radius (160 + 120
    // - 200) / 2 = 40; the one beyond the left side has 80. The third line stops at 260, short of
    // the corner.
    const Shapes triangle = {LineShape({200, 200}, {360, 200}), LineShape({360, 200}, {200, 320}),
                             LineShape({200, 320}, {200, 260})};
    const TGPoint first(300, 200), second(280, 260), third(200, 290);
    Expect(triangle, threeLineCircleToolID, {first, second, third, {245, 235}},
           triangle + CircleShape({240, 240}, 40));
    Expect(triangle, threeLineCircleToolID, {first, second, third, {100, 300}},
           triangle + CircleShape({120, 280}, 80));
    // The second click hits nothing, so the entry comes to no result.
    Expect(triangle, threeLineCircleToolID, {first, {500, 400}}, triangle);

    CPreferenceManager::Set("ThreeLineCircle_TrimSetting", 1);
    // The circle touches at (240, 200), (264, 272) and (200, 240). The first two lines are split
    // there; the third ended at 260, so it is made longer instead.
    Expect(triangle, threeLineCircleToolID, {first, second, third, {245, 235}},
           {LineShape({200, 200}, {240, 200}), LineShape({240, 200}, {360, 200}),
            LineShape({360, 200}, {264, 272}), LineShape({264, 272}, {200, 320}),
            LineShape({200, 320}, {200, 240}), CircleShape({240, 240}, 40)});
}

TEST_F(TangentTools, ALineThatACircleSplitsKeepsItsArrowheadsAtTheEnds)
{
    CPreferenceManager::Set("ThreeLineCircle_TrimSetting", 1);
    Shapes lines = {LineShape({200, 200}, {360, 200}), LineShape({360, 200}, {200, 320}),
                    LineShape({200, 320}, {200, 260})};
    for (TGObject& line : lines) {
        line.SetArrowAtStart(true);
        line.SetArrowAtEnd(true);
    }
    Given(lines);
    Choose(threeLineCircleToolID);
    Clicks({{300, 200}, {280, 260}, {200, 290}, {245, 235}});
    std::vector<std::pair<bool, bool>> heads;
    for (const TGObject& object : Objects())
        heads.emplace_back(object.ArrowAtStart(), object.ArrowAtEnd());
    heads.resize(5); // without the circle
    // Each split line keeps its start on the first piece and its end on the second. The third was
    // only lengthened and has both.
    EXPECT_EQ(heads, (std::vector<std::pair<bool, bool>>{
                         {true, false}, {false, true}, {true, false}, {false, true}, {true, true}}));
}

TEST_F(TangentTools, ACircleFillsTheGapBetweenThree)
{
    const Shapes circles = {CircleShape({140, 200}, 20), CircleShape({200, 300}, 60),
                            CircleShape({270, 200}, 30)};
    // The centre is as far from each of the others as the two radii together: 60 = 20 + 40, 100 =
    // 60 + 40 and 70 = 30 + 40.
    Expect(circles, threeCircleCircleToolID, {{120, 200}, {200, 360}, {300, 200}},
           circles + CircleShape({200, 200}, 40));
    const Shapes inARow = {CircleShape({120, 200}, 40), CircleShape({200, 200}, 20),
                           CircleShape({280, 200}, 40)};
    // With centres in a row the circle lies beside them: from (200, 350) it is 150 = 20 + 130 to
    // the middle one and 170 = 40 + 130 to the outer ones.
    Expect(inARow, threeCircleCircleToolID, {{120, 160}, {200, 180}, {280, 160}},
           inARow + CircleShape({200, 350}, 130));
    // A circle that touches the outer one from outside cannot reach the one within it.
    const Shapes oneInAnother = {CircleShape({200, 200}, 60), CircleShape({200, 200}, 20),
                                 CircleShape({400, 200}, 30)};
    Expect(oneInAnother, threeCircleCircleToolID, {{140, 200}, {180, 200}, {430, 200}}, oneInAnother);
    EXPECT_EQ(ToolRemark(), "No circle touches all three from outside");
}

TEST_F(TangentTools, AnArcJoinsTwoCirclesAndMayCutThem)
{
    TGUserDefaults::SetTangentArcInteractive(false);
    TGUserDefaults::SetTangentArcRadius(50);
    const Shapes scene = {CircleShape({120, 200}, 50), ArcShape({280, 200}, 50, 270, 180)};
    const std::vector<TGPoint> clicks = {{120, 150}, {280, 150}, {200, 100}};
    // The centre (200, 140) is 80 across and 60 up from the first circle's, 100 in all, or twice
    // the radius. The arc touches both at this angle, about 53 degrees, from the vertical.
    const double tilt = RadToDeg(std::atan2(4, 3));
    const TGObject arc = ArcShape({200, 140}, 50, 180 - tilt, 2 * tilt);
    Expect(scene, tangentArcToolID, clicks, scene + arc);
    TGUserDefaults::SetTangentArcTrim(true);
    // A full circle has no ends, so it is opened at the point of contact and still sweeps 360
    // degrees. The arc, from 270 to 450, falls into two at 360 - tilt.
    Expect(scene, tangentArcToolID, clicks,
           {ArcShape({120, 200}, 50, tilt, 360), ArcShape({280, 200}, 50, 270, 90 - tilt),
            ArcShape({280, 200}, 50, 360 - tilt, 90 + tilt), arc});

    Shapes withArrows = scene;
    for (TGObject& object : withArrows) {
        object.SetArrowAtStart(true);
        object.SetArrowAtEnd(true);
    }
    db->Clear();
    Given(withArrows);
    Choose(tangentArcToolID);
    Clicks(clicks);
    const Shapes cut = Objects();
    ASSERT_EQ(cut.size(), 4u);
    EXPECT_FALSE(cut[0].ArrowAtStart() || cut[0].ArrowAtEnd()) << "a circle has no ends";
    // As with lines, the heads stay at the old ends and none appears at the cut.
    EXPECT_TRUE(cut[1].ArrowAtStart() && cut[2].ArrowAtEnd());
    EXPECT_FALSE(cut[1].ArrowAtEnd() || cut[2].ArrowAtStart());
}

TEST_F(TangentTools, ASlotGetsItsCap)
{
    const Shapes sides = {LineShape({100, 100}, {300, 100}), LineShape({100, 150}, {300, 150})};
    const auto capAt = [](const TGPoint& place) {
        return std::vector<TGPoint>{{130, 100}, {130, 150}, place};
    };
    // The sides are 50 apart, so the radius is 25 and the centre lies at 125. A place above that
    // line, or exactly on it, gives the right half of the circle; one below gives the left half.
    const TGObject cap = ArcShape({350, 125}, 25, 0, 180);
    Expect(sides, slotToolID, capAt({350, 110}), sides + cap);
    Expect(sides, slotToolID, capAt({350, 125}), sides + cap);
    Expect(sides, slotToolID, capAt({350, 140}), sides + ArcShape({350, 125}, 25, 180, 180));

    CPreferenceManager::Set("TGSlotTool_TrimSetting", 2);
    Expect(sides, slotToolID, capAt({350, 110}),
           {LineShape({100, 100}, {350, 100}), LineShape({100, 150}, {350, 150}), cap});
    // The cap now lies within the sides. The parts that were clicked at 130 are removed and 250 to
    // 300 stays, so the cap bulges to the left although the place is above the middle.
    Expect(sides, slotToolID, capAt({250, 110}),
           {LineShape({250, 100}, {300, 100}), LineShape({250, 150}, {300, 150}),
            ArcShape({250, 125}, 25, 180, 180)});
}

TEST_F(TangentTools, OnlyTheCapOfASlotIsSelectedNotTheLinesThatItCut)
{
    CPreferenceManager::Set("TGSlotTool_TrimSetting", 1);
    Given({LineShape({100, 100}, {300, 100}), LineShape({100, 150}, {300, 150})});
    Choose(slotToolID);
    Clicks({{130, 100}, {130, 150}, {250, 110}});
    // Two pieces of each side and the cap, since this setting cuts without removing anything.
    ASSERT_EQ(Objects().size(), 5u);
    for (const TGObject& object : Objects())
        EXPECT_EQ(object.Selected(), object.ObjectType() == TGObjectType::arc);
}

} // namespace
