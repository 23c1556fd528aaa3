#include "Story.h"
#include "TessagramPro/Settings/ToolSettings.h"
#include "TessagramPro/Tools/Corners/CornerSettings.h"

namespace {

using T = TGObjectType;

/// A mounting plate with its fittings, drawn with advanced tools. These have their own event loop, so a whole
/// gesture is queued and played at once.
class PlateAndPipe : public Story
{
protected:
    PlateAndPipe()
    {
        db->SetEffectiveScale(1);
        Choose(fwFilletToolID); // the first use sets sizes in the drawing's units
        Choose(fwChamferToolID);
        gFillet2DSettings.TheRadius = 20;
        gChamfer2DSettings.Length1 = 20;
        g2DJoggleSetting.Radius1 = g2DJoggleSetting.Radius2 = 30;
    }
    ~PlateAndPipe() override
    {
        gFillet2DSettings = {};
        gChamfer2DSettings = {};
        g2DJoggleSetting = {};
    }

    void StepWithClicks(const TGToolID& tool, const std::vector<TGPoint>& clicks)
    {
        Step(tool, [&] {
            for (const TGPoint& point : clicks)
                player->Move(At(point)).Click(At(point));
            player->Run();
        });
    }
    void Draw(const Shapes& shapes)
    {
        Step(selectionToolID, [&] { Given(shapes); });
    }
    /// Presses, waits, and then drags.
    void StepWithStroke(const TGToolID& tool, TGPoint from, TGPoint to)
    {
        Step(tool, [&] {
            player->Move(At(from)).Press(At(from)).Move(At(from)).Move(At((from + to) / 2)).Move(At(to));
            player->Release(At(to)).Run();
        });
    }
};

} // namespace

TEST_F(PlateAndPipe, CornersAreRoundedAndBeveledAndAPipeIsLedAside)
{
    const TGObject plate = PolyShape({{50, 50}, {250, 50}, {250, 150}, {50, 150}, {50, 50}});
    Step(rectangleToolID, {{50, 50}, {250, 150}});
    StepWithClicks(fwChamferToolID, {{150, 50}, {250, 100}});
    const TGObject beveled = PolyShape({{50, 50}, {230, 50}, {250, 70}, {250, 150}, {50, 150}, {50, 50}});
    EXPECT_TRUE(Replaced({plate}, {beveled}));
    StepWithClicks(fwFilletToolID, {{150, 150}, {50, 100}});
    EXPECT_TRUE(Added({ArcShape({70, 130}, 20, 180, 90)}));

    // Two crossing edges, joined by dragging across them.
    const TGObject level = LineShape({300, 150}, {410, 150}), upright = LineShape({400, 160}, {400, 50});
    Draw({level, upright});
    StepWithStroke(fwFilletToolID, {370, 190}, {430, 110});
    EXPECT_TRUE(
        Replaced({level, upright}, {LineShape({300, 150}, {380, 150}), LineShape({400, 130}, {400, 50}),
                                    ArcShape({380, 130}, 20, 90, 90)}));

    // A boss and an edge that touches it, then two bosses.
    const TGObject edge = LineShape({500, 160}, {650, 160}), boss = CircleShape({500, 100}, 60),
                   other = CircleShape({600, 100}, 60);
    Draw({edge, boss});
    StepWithClicks(fwFilletToolID, {{640, 160}, {550, 133}});
    const double along = std::sqrt(80 * 80 - 40 * 40);
    EXPECT_TRUE(Replaced(
        {edge}, {LineShape({500 + along, 160}, {650, 160}), ArcShape({500 + along, 140}, 20, 180, 120)}));
    Draw({other});
    StepWithClicks(fwFilletToolID, {{500, 40}, {600, 40}});
    ASSERT_EQ(Objects().back().ObjectType(), T::arc);
    EXPECT_NEAR(
        LineLength(Objects().back().UnRtRect().MidPt(), TGPoint(550, 100 - std::sqrt(80 * 80 - 50 * 50))), 0,
        1e-6);

    // A pipe that is shifted sideways by the radius of its bends.
    Draw({LineShape({50, 300}, {150, 300})});
    Step(fwJoggleToolID, [&] {
        player->Move(At({140, 300})).Press(At({140, 300})).Move(At({200, 290})).Move(At({250, 270}));
        player->Release(At({250, 270})).Run();
    });
    const double ahead = 30 * std::sqrt(3.0) / 2;
    EXPECT_TRUE(Added({ArcShape({150, 270}, 30, 180, -60), ArcShape({150 + 2 * ahead, 300}, 30, 300, 60)}));

    // The miter between two battens.
    Draw({LineShape({300, 300}, {400, 300}), LineShape({300, 300}, {300, 200})});
    StepWithClicks(fwBisectorLineToolID, {{350, 300}, {300, 250}});
    EXPECT_TRUE(Added({LineShape({300, 300}, TGPoint(300, 300) + TGPoint(1, -1) * (100 * std::sqrt(0.5)))}));

    // A bracket around three lines of a list.
    Draw({LineShape({450, 250}, {550, 250}), LineShape({450, 280}, {550, 280}),
          LineShape({450, 310}, {550, 310})});
    StepWithClicks(fwBracketToolID, {{560, 240}, {560, 320}, {580, 280}});
    ASSERT_EQ(Objects().back().ObjectType(), T::bez);
    EXPECT_EQ(Objects().back().PolygonRef().Bounds(), TGRect(560, 240, 580, 320));

    UndoAndRedoEverything();
}
