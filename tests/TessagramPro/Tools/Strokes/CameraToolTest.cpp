/*
 * Drags the camera tool's frame over small scenes and checks what it copies, how lines are cut and
 * where the copy is put. Most tests hold Alt so that the copy stays in place and its coordinates
 * can be compared directly; the last one drags without it.
 */
#include "TessagramPro/ProceduralScenario.h"

using T = TGObjectType;

namespace {

class CameraTool : public ProceduralScenario
{
protected:
    /// Copies the frame from (50, 50) to (150, 150), and returns the contents of the copy, which is exactly
    /// over the original.
    Shapes Snapshot(const Shapes& scene)
    {
        // Lets one test take several snapshots without objects from the previous scene.
        db->Clear();
        Given(scene);
        Choose(fwCameraToolID);
        player->KeyDown(Qt::Key_Alt), Dragging({50, 50}, {150, 150}).KeyUp(Qt::Key_Alt).Run();
        const Shapes now = Objects();
        EXPECT_LE(now.size(), scene.size() + 1);
        // An unchanged count means that nothing was taken. Otherwise the copy is the last object:
        // a group, or the object itself if it is alone.
        if (now.size() == scene.size())
            return {};
        return now.back().ObjectType() == T::grp ? LiveObjects(now.back().GroupList()) : Shapes{now.back()};
    }
};

TEST_F(CameraTool, CutsLinesAtTheFrameAndTakesOtherObjectsWhole)
{
    TGObject across = LineShape({20, 100}, {300, 100});
    across.SetArrowAtStart(true);
    across.SetArrowAtEnd(true);
    TGObject inward = LineShape({100, 60}, {100, 400});
    inward.SetArrowAtStart(true);
    inward.SetArrowAtEnd(true);
    const TGObject circle = CircleShape({150, 150}, 20);
    // The small circle crosses the frame and is taken whole. The large one is left out: the
    // frame's corners are about 71 from its center, inside the radius of 90, so its outline does
    // not meet the frame.
    const Shapes taken = Snapshot({across, inward, circle, CircleShape({100, 100}, 90)});
    ASSERT_TRUE(
        SameShapes(taken, {LineShape({50, 100}, {150, 100}), LineShape({100, 60}, {100, 150}), circle}));
    // An end that was cut loses its arrowhead, while the one at (100, 60), inside the frame, keeps
    // it.
    EXPECT_FALSE(taken[0].ArrowAtStart() || taken[0].ArrowAtEnd() || taken[1].ArrowAtEnd());
    EXPECT_TRUE(taken[1].ArrowAtStart());
}

TEST_F(CameraTool, LinesKeepTheirDirection)
{
    for (const TGLine& line : {TGLine({20, 100}, {300, 90}),
                               {{300, 90}, {20, 100}},
                               {{90, 20}, {100, 120}},
                               {{100, 120}, {90, 20}},
                               {{100, 300}, {100, 20}}}) {
        const Shapes taken = Snapshot({LineShape(line.p1, line.p2)});
        ASSERT_EQ(taken.size(), 1u);
        // A positive product means that the cut line still runs the same way.
        EXPECT_GT(taken[0].Line().Delta().Dot(line.Delta()), 0);
    }
}

TEST_F(CameraTool, LeavesOutWhatOnlyTouchesIsHiddenOrWouldTellAWrongSize)
{
    TGObject hidden = LineShape({60, 60}, {140, 60});
    hidden.SetHidden(true);
    // The first line meets the frame only at its corner (50, 50). The dimension, cut at 150, would
    // read 90 instead of 240.
    EXPECT_TRUE(
        Snapshot({LineShape({0, 100}, {100, 0}), hidden, LineShape({60, 100}, {300, 100}, T::dimLine)})
            .empty());
}

TEST_F(CameraTool, PutsTheCopyBesideTheOriginalInOneStep)
{
    const TGObject line = LineShape({60, 60}, {140, 60});
    // Without Alt the copy is moved by 5 in both directions.
    Expect({line}, fwCameraToolID,
           [&] {
               Dragging({50, 50}, {150, 150}).Run();
           },
           {line, LineShape({65, 65}, {145, 65})});
}

} // namespace
