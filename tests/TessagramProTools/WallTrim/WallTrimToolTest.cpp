/*
 * Drags and clicks frames around wall joints with the wall trim tool and compares the drawing with
 * the cleaned-up lines. It covers what only the tool can decide, such as how a frame is drawn,
 * which objects are locked, which arrows survive and on which layer a joined line ends up. Simple
 * cases go through ExpectOf, while the others set the scene with Given, choose the tool and run
 * the player before they look at the objects.
 */
#include "Platform/Defaults.h"
#include "TessagramPro/ProceduralScenario.h"
#include "Tessagramdb/Layers/TGLayer.h"

namespace {

class WallTrimTool : public ProceduralScenario
{
protected:
    // Runs the player as part of the work, so that the frame is complete before Expect compares
    // the scene.
    void ExpectOf(const Shapes& scene, const std::function<void()>& gesture, const Shapes& result)
    {
        const auto work = [&] {
            gesture();
            player->Run();
        };
        Expect(scene, fwWallTrimToolID, work, result);
    }

    // Each line sticks out 10 past the crossing at (300, 200): one ends at x = 310, the other
    // begins at y = 190. In clean, both end at the crossing.
    const Shapes corner{LineShape({100, 200}, {310, 200}), LineShape({300, 190}, {300, 400})};
    const Shapes clean{LineShape({100, 200}, {300, 200}), LineShape({300, 200}, {300, 400})};
};

} // namespace

TEST_F(WallTrimTool, CleansUpWhatLiesInAFrameOfAnyTurn)
{
    ExpectOf(
        corner,
        [&] {
            Dragging({280, 180}, {320, 220});
        },
        clean);
    ExpectOf(
        corner,
        [&] {
            Clicking({280, 180}), Clicking({320, 220});
        },
        clean);
    ExpectOf(
        corner,
        [&] {
            Dragging({280, 180}, {310, 220});
        },
        clean); // one end is on the border of the frame
    // An upright frame would contain a third end, which a rotated frame can avoid.
    const TGObject beside = LineShape({318, 182}, {400, 100});
    // Takes the shapes by value, so corner and clean stay without the extra line. The comma
    // discards the result of push_back and returns the list.
    const auto with = [&](Shapes shapes) { return shapes.push_back(beside), shapes; };
    // The extra line begins at (318, 182), inside this frame, and with that third end the whole
    // joint is left alone.
    ExpectOf(
        with(corner),
        [&] {
            Dragging({280, 180}, {320, 220});
        },
        with(corner));
    // With Alt, the drag sets one direction of the frame and the click its extent across it.
    // Measured from the dragged line, the click lies about 14 away, the two ends of the corner
    // about 7 and the third end about 25, so only the third stays outside.
    ExpectOf(
        with(corner),
        [&] {
            player->KeyDown(Qt::Key_Alt);
            Dragging({280, 180}, {320, 220}).KeyUp(Qt::Key_Alt);
            Clicking({330, 210});
        },
        with(clean));
}

TEST_F(WallTrimTool, LeavesAloneWhatIsLockedMissedOrGivenUp)
{
    Given(corner);
    // Drawn and undone to leave a step to redo, which a tool that recorded any change would
    // discard.
    Given({LineShape({0, 0}, {9, 9})});
    Undo();
    db->CurrentList()[1].Select();
    const quint64 place = UndoPlace();
    Choose(fwWallTrimToolID);
    // The first frame contains nothing, the second only the middle of a line and no end.
    Dragging({500, 180}, {520, 220}).Run();
    Dragging({180, 180}, {220, 220}).Run();
    Pressing({280, 180}).Move(At({320, 220})).KeyDown(Qt::Key_Escape).KeyUp(Qt::Key_Escape);
    Releasing({320, 220}).Run();
    // Locked only now, so that the earlier gestures meet free lines and fail for their own
    // reasons. One locked line is enough to keep the other from being trimmed too.
    db->CurrentList()[0].SetLocked(true);
    Dragging({280, 180}, {320, 220}).Run();
    EXPECT_TRUE(SameShapes(Objects(), corner));
    EXPECT_TRUE(db->CurrentList()[1].Selected());
    EXPECT_EQ(UndoPlace(), place);
    EXPECT_TRUE(document->UndoManager()->CanRedo());
}

TEST_F(WallTrimTool, OuterEndsKeepTheirArrowsAndCutOnesLoseThem)
{
    Shapes arrows = corner;
    for (TGObject& line : arrows) {
        line.SetArrowAtStart(true);
        line.SetArrowAtEnd(true);
    }
    Given(arrows);
    Choose(fwWallTrimToolID);
    Dragging({280, 180}, {320, 220}).Run();
    const Shapes trimmed = Objects();
    // Has to hold before the lines are read by index. The first line is cut at its end and the
    // second at its start, so each keeps only the arrow at its far end.
    ASSERT_TRUE(SameShapes(trimmed, clean));
    EXPECT_TRUE(trimmed[0].ArrowAtStart() && !trimmed[0].ArrowAtEnd());
    EXPECT_TRUE(!trimmed[1].ArrowAtStart() && trimmed[1].ArrowAtEnd());
}

TEST_F(WallTrimTool, AWallJoinsAnotherInArcsOfTheRadiusThatIsSet)
{
    // The faces of the second wall begin at y = 206 and y = 220, one 4 past the near face at 210
    // and one 10 short of it. The far face at 200 must stay whole in both rounds.
    const Shapes walls{LineShape({100, 200}, {500, 200}), LineShape({100, 210}, {500, 210}),
                       LineShape({300, 206}, {300, 400}), LineShape({310, 220}, {310, 400})};
    db->SetEffectiveUnits__(TGUnitRecord(kMillimetres, 0));
    // Ten millimetres in points, at 72 to the inch, is about 28.35. The near face therefore stops
    // at about x = 271.65 and goes on at about 338.35.
    constexpr double kRadius = 10 * 72 / 25.4;
    Choose(fwWallTrimToolID);
    Click(OnDock(-12)); // rounded corners
    ExpectOf(walls,
             [&] {
                 Dragging({280, 180}, {330, 230});
             },
             {walls[0], LineShape({100, 210}, {300 - kRadius, 210}),
              LineShape({310 + kRadius, 210}, {500, 210}), LineShape({300, 210 + kRadius}, {300, 400}),
              LineShape({310, 210 + kRadius}, {310, 400}),
              ArcShape({300 - kRadius, 210 + kRadius}, kRadius, 0, 90),
              ArcShape({310 + kRadius, 210 + kRadius}, kRadius, 270, 90)});
    Click(OnDock(-36)); // square corners
    ExpectOf(walls,
             [&] {
                 Dragging({280, 180}, {330, 230});
             },
             {walls[0], LineShape({100, 210}, {300, 210}), LineShape({310, 210}, {500, 210}),
              LineShape({300, 210}, {300, 400}), LineShape({310, 210}, {310, 400})});
}

TEST_F(WallTrimTool, JoinsWallsAsTheWallToolDrawsThem)
{
    // Offsets of 8 on both sides make walls 16 thick, so the first has faces at y = 192 and y =
    // 208.
    db->ToolSettings().SetLeftOffset(8);
    db->ToolSettings().SetRightOffset(8);
    // Center points would be objects of their own and upset the count of 8 below.
    const Platform::TemporaryDefault noCenterPoints("TX10_ParallelPlaceCenterPts", false);
    Choose(parallelLineToolID);
    for (const TGLine& wall : {TGLine({100, 200}, {500, 200}), TGLine({300, 400}, {300, 230})}) {
        Clicks({wall.p1, wall.p2});
        Key(Qt::Key_Return);
    }
    ASSERT_EQ(Objects().size(), 8) << "both are closed at their ends";
    Choose(fwWallTrimToolID);
    // The second wall ends at y = 230, 22 short of the face at 208. Its cap there disappears and
    // the face splits in two, so the count stays at 8.
    Dragging({270, 170}, {330, 250}).Run();
    EXPECT_TRUE(
        SameShapes(Objects(), {LineShape({100, 192}, {500, 192}), LineShape({100, 192}, {100, 208}),
                               LineShape({500, 192}, {500, 208}), LineShape({100, 208}, {292, 208}),
                               LineShape({308, 208}, {500, 208}), LineShape({292, 208}, {292, 400}),
                               LineShape({308, 208}, {308, 400}), LineShape({292, 400}, {308, 400})}));
}

TEST_F(WallTrimTool, PiecesOnTwoLayersBecomeOneLineOnTheCurrentLayer)
{
    Given({LineShape({100, 200}, {290, 200})});
    // Taken before AddLayer, because the current layer is a different one afterwards.
    const std::shared_ptr<TGLayer> below = db->CurrentLayer();
    db->AddLayer();
    Given({LineShape({310, 200}, {400, 200})});
    Choose(fwWallTrimToolID);
    // With one piece on a locked layer, the gap from 290 to 310 must stay open. The same drag
    // closes it once the layer is unlocked.
    SetLayerLocked(db, below, true);
    Dragging({280, 180}, {320, 220}).Run();
    EXPECT_TRUE(SameShapes(LiveObjects(below->LayerList()), {LineShape({100, 200}, {290, 200})}));
    SetLayerLocked(db, below, false);
    Dragging({280, 180}, {320, 220}).Run();
    EXPECT_TRUE(SameShapes(Objects(), {LineShape({100, 200}, {400, 200})}));
    // The joined line must replace the lower piece, not lie on top of it.
    EXPECT_TRUE(LiveObjects(below->LayerList()).empty());
}
