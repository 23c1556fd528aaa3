// A bracket is roughly drawn with lines and circles, and finished with the tools that cut and join.

#include "BMUtilities/PreferenceManager.h"
#include "Tessagramdb/Attributes/Changes/MiscPalSettings.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "scenarios/Story.h"

namespace {

using T = TGObjectType;

// Each helper makes one part in its own area of the drawing and compares the result of a tool with
// exact shapes at once, so a failure points to the tool that caused it. The coordinates are chosen
// so that the results can be worked out by hand.
class Bracket : public Story
{
protected:
    TGObject DrawLine(const TGPoint& from, const TGPoint& to)
    {
        Step(lineToolID, {from, to});
        // ASSERT_TRUE can't be used here, since it returns without a value and this method returns
        // a shape.
        EXPECT_TRUE(Added({LineShape(from, to)}));
        return LineShape(from, to);
    }

    /// Draws the outline from (100, 100) to (400, 300) with lines that are too long or too short.
    void MakeOutline()
    {
        const TGObject top = DrawLine({100, 100}, {440, 100}), right = DrawLine({400, 60}, {400, 300});
        const TGObject bottom = DrawLine({400, 300}, {60, 300}), left = DrawLine({100, 100}, {100, 240});

        // The first point picks the line to change, the second the line where it shall end. The
        // top is cut back from 440 to 400; the left side, in the next step, grows from 240 to 300.
        Step(trimExtendLineToolID, {{200, 100}, {400, 150}});
        ASSERT_TRUE(Replaced({top}, {LineShape({100, 100}, {400, 100})}));
        Step(trimExtendLineToolID, {{100, 200}, {200, 300}});
        ASSERT_TRUE(Replaced({left}, {LineShape({100, 100}, {100, 300})}));

        TGUserDefaults::SetFilletInteractive(false);
        TGUserDefaults::SetFilletRadius(40);
        Step(filletToolID, {{300, 100}, {400, 220}});
        // With a radius of 40, the top ends at 400 - 40 = 360 and the right side starts at 100 +
        // 40 = 140, losing its excess above the corner too. Angles run clockwise from the top, so
        // 0 to 90 is the upper right quarter.
        ASSERT_TRUE(Replaced({LineShape({100, 100}, {400, 100}), right},
                             {LineShape({100, 100}, {360, 100}), ArcShape({360, 140}, 40, 0, 90),
                              LineShape({400, 140}, {400, 300})}));

        TGUserDefaults::SetChamferDist1(30);
        Step(chamferToolID, {{100, 160}, {180, 300}});
        // 30 is taken off both sides of the corner: the left side ends at 300 - 30 = 270, and the
        // bottom starts at 100 + 30 = 130.
        ASSERT_TRUE(Replaced({LineShape({100, 100}, {100, 300}), bottom},
                             {LineShape({100, 100}, {100, 270}), LineShape({100, 270}, {130, 300}),
                              LineShape({130, 300}, {400, 300})}));

        Step(breakToolID, {{200, 300}, {320, 300}});
        ASSERT_TRUE(Replaced({LineShape({130, 300}, {400, 300})},
                             {LineShape({130, 300}, {200, 300}), LineShape({320, 300}, {400, 300})}));
    }

    void CutSlot()
    {
        TGUserDefaults::SetLineOffsetAmt(18);
        const TGObject side = DrawLine({160, 180}, {340, 180});
        // The second point lies below the line and so decides the side of the copy, at 180 + 18 =
        // 198.
        Step(offsetLineToolID, {{200, 180}, {200, 200}});
        const TGObject otherSide = LineShape({160, 198}, {340, 198});
        ASSERT_TRUE(Added({otherSide}));

        constexpr int kCutBack = 2;
        CPreferenceManager::Set("TGSlotTool_TrimSetting", kCutBack);
        Step(slotToolID, {{200, 180}, {200, 198}, {300, 194}});
        // The lines are 18 apart, so the arc has a radius of 9 around 189, halfway between them.
        // They are cut back from 340 to 300, where the third click set the end.
        ASSERT_TRUE(
            Replaced({side, otherSide}, {LineShape({160, 180}, {300, 180}), LineShape({160, 198}, {300, 198}),
                                         ArcShape({300, 189}, 9, 0, 180)}));
    }

    void MakeFoot()
    {
        Step(rectangleToolID, {{480, 60}, {540, 200}});
        Step(rectangleToolID, {{500, 150}, {660, 220}});
        Step(combineToolID, {{480, 100}, {620, 220}});
        // The outline differs between the two checks just between (540, 150) and (660, 220), so
        // that part is passed in and the rest is shared. Repeating the first point closes it.
        const auto foot = [](const std::vector<TGPoint>& toe) {
            std::vector<TGPoint> way{{500, 220}, {500, 200}, {480, 200}, {480, 60}, {540, 60}, {540, 150}};
            way.insert(way.end(), toe.begin(), toe.end());
            way.insert(way.end(), {{660, 220}, way.front()});
            return PolyShape(way);
        };
        ASSERT_TRUE(
            Replaced({BoxShape(T::rect, {480, 60, 540, 200}), BoxShape(T::rect, {500, 150, 660, 220})},
                     {foot({{660, 150}})}));

        Step(rectangleToolID, {{630, 110}, {690, 170}});
        Step(clipToolID, {{690, 125}, {620, 220}});
        // The third rectangle covers the corner at (660, 150). Its left and lower edges, at 630
        // and 170, become the notch.
        ASSERT_TRUE(Replaced({foot({{660, 150}})}, {foot({{630, 150}, {630, 170}, {660, 170}})}));
    }

    void LayTangents()
    {
        Step(ovalByRadiusToolID, {{120, 440}, {170, 440}});
        Step(ovalByRadiusToolID, {{280, 440}, {330, 440}});
        TGUserDefaults::SetTangentArcInteractive(false);
        TGUserDefaults::SetTangentArcRadius(50);
        Step(tangentArcToolID, {{150, 400}, {250, 400}, {200, 350}});
        // The arc touches both circles of radius 50 from outside, so its center is 50 + 50 = 100
        // away from theirs. Horizontally that is 80, which leaves 60 vertically: 440 - 60 = 380.
        // The points of contact lie atan(80 / 60), about 53 degrees, to either side of straight
        // down.
        const double tilt = RadToDeg(std::atan2(4, 3));
        ASSERT_TRUE(Added({ArcShape({200, 380}, 50, 180 - tilt, 2 * tilt)}));

        DrawLine({480, 260}, {640, 260});
        DrawLine({640, 260}, {480, 380});
        DrawLine({480, 380}, {480, 260});
        Step(threeLineCircleToolID, {{600, 260}, {600, 290}, {480, 350}, {525, 295}});
        // The triangle has sides of 160, 120 and 200, so its inscribed circle has a radius of (160
        // + 120 - 200) / 2 = 40 and lies 40 away from both legs.
        ASSERT_TRUE(Added({CircleShape({520, 300}, 40)}));
    }

    /// The second wall has a slope of 4 : 3, so its faces cross a horizontal line 10 units to each side of
    /// its center line.
    void HealCrossingWalls()
    {
        window->showView({700, 0}, 1);
        db->ToolSettings().SetLeftOffset(8);
        db->ToolSettings().SetRightOffset(8);
        for (const TGLine& wall : {TGLine({800, 200}, {1200, 200}), TGLine({910, 80}, {1090, 320})}) {
            Step(parallelLineToolID, [&] {
                Click(wall.p1);
                With(Qt::Key_Shift, {}, [&] { Click(wall.p2); });
                Key(Qt::Key_Return);
            });
        }
        Step(wallHealToolID, [&] { Drag({955, 165}, {1045, 235}); });

        Shapes whole, open;
        // Collects each face twice, as one line before healing and as the two pieces that remain
        // beside the crossing.
        const auto face = [&](TGPoint from, TGPoint gapFrom, TGPoint gapTo, TGPoint to) {
            whole.push_back(LineShape(from, to));
            open.insert(open.end(), {LineShape(from, gapFrom), LineShape(gapTo, to)});
        };
        // The center line of the sloping wall is at 994 where v is 192, so its faces cross there
        // at 984 and 1004; at 208 they cross at 996 and 1016.
        face({800, 192}, {984, 192}, {1004, 192}, {1200, 192});
        face({800, 208}, {996, 208}, {1016, 208}, {1200, 208});
        face({903.6, 84.8}, {984, 192}, {996, 208}, {1083.6, 324.8});
        face({916.4, 75.2}, {1004, 192}, {1016, 208}, {1096.4, 315.2});
        ASSERT_TRUE(Replaced(whole, open));
    }
};

} // namespace

TEST_F(Bracket, IsWorkedIntoShapeStepByStep)
{
    // A failed ASSERT leaves just the helper it is in. This macro makes it end the whole test.
    ASSERT_NO_FATAL_FAILURE(MakeOutline());
    ASSERT_NO_FATAL_FAILURE(CutSlot());
    ASSERT_NO_FATAL_FAILURE(MakeFoot());
    ASSERT_NO_FATAL_FAILURE(LayTangents());
    ASSERT_NO_FATAL_FAILURE(HealCrossingWalls());
    UndoAndRedoEverything();
}
