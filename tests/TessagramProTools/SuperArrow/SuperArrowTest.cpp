/*
 * Drags copies of whole objects, or of single edges with Alt held, and checks what was added, what
 * stayed and what can be undone. The tests steer the tool through the global gSupArrowSetting,
 * which the fixture resets after each of them. Expected shapes are the source shape moved by the
 * distance from press to release.
 */
#include "TessagramPro/ProceduralScenario.h"
#include "TessagramPro/ToolBench.h"
#include "TessagramProTools/CoreSettings.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGGradient.h"
#include "Tessagramdb/Attributes/TGLiveArea.h"
#include "Tessagramdb/Attributes/TGPattern.h"

using T = TGObjectType;

namespace {

class SuperArrowTool : public ProceduralScenario
{
protected:
    // The setting is global, so a choice left in it would carry over into the next test.
    ~SuperArrowTool() override { gSupArrowSetting = {}; }

    void DragWithAlt(const TGPoint& from, const TGPoint& to)
    {
        player->KeyDown(Qt::Key_Alt);
        Dragging(from, to).KeyUp(Qt::Key_Alt).Run();
    }
};

const TGObject kLine = LineShape({100, 100}, {300, 100});
const TGObject kBox = BoxShape(T::rect, {100, 200, 300, 300});

} // namespace

TEST_F(SuperArrowTool, LeavesTheObjectAndDragsACopy)
{
    Given({kLine, GroupOf({kBox})});
    Choose(fwSuperArrowToolID);
    const quint64 before = UndoPlace();
    Drag({200, 100}, {200, 150});
    EXPECT_TRUE(SameShape(Objects()[2], LineShape({100, 150}, {300, 150})));
    EXPECT_TRUE(SameShape(Objects()[0], kLine));
    Undo();

    // The box is a member of a group. Without InvadeGrps the drag copies the whole group, with it
    // only the box, moved from 200 to 400 at its top.
    Drag({200, 200}, {200, 400});
    EXPECT_EQ(Objects().back().ObjectType(), T::grp);
    Undo();
    gSupArrowSetting.InvadeGrps = true;
    Drag({200, 200}, {200, 400});
    EXPECT_TRUE(SameShape(Objects().back(), BoxShape(T::rect, {100, 400, 300, 500})));
    Undo();

    // With this choice an Alt-drag takes just the edge under the pointer: the box's top edge at
    // 200 becomes a line at 180.
    gSupArrowSetting.ActionChoice = 1;
    DragWithAlt({200, 200}, {200, 180});
    EXPECT_TRUE(SameShape(Objects().back(), LineShape({100, 180}, {300, 180})));
    Undo();
    // Escape comes between press and release, so the release must neither add an object nor leave
    // an undo step.
    Pressing({200, 100}).Move(At({200, 150})).KeyDown(Qt::Key_Escape).KeyUp(Qt::Key_Escape);
    player->Release(At({200, 150})).Run();
    EXPECT_EQ(UndoPlace(), before);
    EXPECT_EQ(Objects().size(), 2);
}

TEST_F(SuperArrowTool, BesideTheGridTheSecondClickPlacesTheCopy)
{
    Given({LineShape({100, 103}, {300, 103})});
    SnapToGridOf(18);
    Choose(fwSuperArrowToolID);
    // The comma queues the first click before the second one and Run play. The line lies at 103,
    // off the grid of 18. If the first point were drawn to 108, the move would be 72 and the copy
    // would end at 175 instead of 180.
    Clicking({200, 103}), Clicking({200, 180}).Run();
    ASSERT_EQ(Objects().size(), 2u);
    EXPECT_EQ(Objects()[1].Line().p1.v, 180);
}

TEST_F(SuperArrowTool, AClickThatSlipsLeavesNoUnseenDouble)
{
    Given({kBox});
    db->SetObjectSnap(true);
    Choose(fwSuperArrowToolID);
    // Three points of movement count as a click, not as a drag. The copy therefore waits for the
    // click at (400, 400) and moves by (100, 100); a second copy only 3 points beside the box
    // would hardly be noticed.
    Dragging({300, 300}, {303, 300}), Clicking({400, 400}).Run();
    ASSERT_EQ(Objects().size(), 2u);
    EXPECT_TRUE(SameShape(Objects()[1], BoxShape(T::rect, {200, 300, 400, 400})));
}

TEST_F(SuperArrowTool, AnEdgeComesWithoutWhatBelongsToTheWholeShape)
{
    TGObject path = PolyShape({{100, 100}, {300, 100}, {300, 200}});
    path.SetArrowAtStart(true);
    path.SetArrowAtEnd(true);
    path.SetFillPattern(kBlackPat());
    path.SetGradient(TGSharedResource<TGGradient>(TGGradient()));
    path.SetLiveArea(TGSharedResource<TGLiveArea>(TGLiveArea()));
    path.SetPenColor(kRedColor());
    Given({path});
    gSupArrowSetting.ActionChoice = 1;
    Choose(fwSuperArrowToolID);
    DragWithAlt({200, 100}, {200, 50});
    // The edge keeps the pen color, but arrows, fill, gradient and live area belong to the polygon
    // and must not come along.
    const TGObject edge = Objects().back();
    ASSERT_EQ(edge.ObjectType(), T::line);
    EXPECT_EQ(edge.PenColor(), kRedColor());
    EXPECT_FALSE(edge.ArrowAtStart() || edge.ArrowAtEnd() || edge.Filled() || edge.LiveArea() ||
                 edge.Gradient());
}

TEST_F(SuperArrowTool, FetchesFromALockedLayerAndLeavesItAlone)
{
    Given({kLine});
    db->AddLayer();
    db->ChangeCurrentLayer(1);
    // The layer is locked only after its line was placed and another layer became current.
    db->GetLayer(0)->SetLocked(true);
    Choose(fwSuperArrowToolID);
    for (const bool toCurrentLayer : {true, false}) {
        gSupArrowSetting.OnCurLayer = toCurrentLayer;
        DragWithAlt({200, 100}, {200, 150});
        ASSERT_EQ(Objects().size(), 1);
        Undo();
        // Counts live objects after the undo, so neither the copying nor its undo may add to or
        // remove from the locked layer.
        EXPECT_EQ(LiveObjects(db->GetLayer(0)->LayerList()).size(), 1);
    }
}
