/*
 * Checks commands that select, lock, reorder, hide, scale and move the objects of a drawing, and
 * the undo of several of them. The fixture draws four lines, named by their heights 10, 20, 30 and
 * 40, afresh for each test. Heights then reads the drawing back as a list of those numbers in
 * stacking order, so a single comparison checks both which objects are there and how they are
 * stacked. The last test needs no lines and works on the settings of the active drawing.
 */
#include "Tessagramdb/Lines.h"

#include "Harness/AlertAnswers.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGProcedural.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Passed to Heights, this limits the result to selected objects.
const TGObjectTest kSelected = &TGObject::SelectedObjectTest;

class Selection : public testing::Test
{
protected:
    Selection() { DrawLines(db, {10, 20, 30, 40}); }

    TGDB db;
};

} // namespace

TEST_F(Selection, SteppingGoesRoundAndSkipsHiddenObjects)
{
    // The search walks past 30 from both directions: backward from 40 it lands on 20, and forward
    // from 20 on 40.
    FindLine(db, 30)->SetHidden(true);
    db.SelectNext(true);
    EXPECT_THAT(Heights(db, kSelected), ElementsAre(10));
    db.SelectNext(false);
    EXPECT_THAT(Heights(db, kSelected), ElementsAre(40));
    db.SelectNext(false);
    EXPECT_THAT(Heights(db, kSelected), ElementsAre(20));
    // With several objects selected, a forward step starts from the last of them, here 20, and
    // leaves a single object selected.
    Select(db, {10, 20});
    db.SelectNext(true);
    EXPECT_THAT(Heights(db, kSelected), ElementsAre(40));
}

TEST_F(Selection, AllInverseAndNone)
{
    Select(db, {20});
    db.SelectInverse();
    EXPECT_THAT(Heights(db, kSelected), ElementsAre(10, 30, 40));
    db.SelectAll();
    EXPECT_EQ(db.CountSelected(), 4);
    db.UnselectAll();
    EXPECT_EQ(db.CountSelected(), 0);
}

TEST_F(Selection, TheEmptyPlacesOfALayerThatWasHiddenAreNeverSelected)
{
    // Undo takes back the line at 40 but keeps its place in the list, which makes the empty entry
    // at index 3.
    db.Undo();
    db.CurrentLayer()->SetVisible(false);
    db.AddLayer();
    db.GetLayer(0)->SetVisible(true);
    db.SetCurrentLayerIndex(0);
    // Without an empty place the counts below would prove nothing, so the test stops here if there
    // is none.
    ASSERT_TRUE(db.CurrentList()[3].EmptyObject());

    db.SelectAll();
    EXPECT_EQ(db.CountSelected(), 3);
    db.SelectInverse();
    EXPECT_EQ(db.CountSelected(), 0);
    // Nothing is selected at this point, so a backward step begins at the end of the list and has
    // to pass the empty place to reach 30.
    db.SelectNext(false);
    EXPECT_THAT(Heights(db, kSelected), ElementsAre(30));
}

TEST_F(Selection, TheDuplicateOfALockedObjectIsFree)
{
    // The duplicate is appended, which is why LastObject finds it, and it takes over the selection
    // but not the lock.
    Select(db, {20});
    db.LockSelected();
    db.DuplicateSelection();
    EXPECT_TRUE(db.CurrentList().LastObject()->Selected());
    EXPECT_FALSE(db.CurrentList().LastObject()->Locked());
    EXPECT_TRUE(FindLine(db, 20)->Locked());
}

TEST_F(Selection, TheSummaryFollowsTheSelection)
{
    Select(db, {20, 30});
    // The summary is cached, and the Select helper is followed by an explicit invalidation.
    // UnselectAll below needs none.
    db.InvalSelectionInfo();
    const TGSelectionInfo& summary = *db.GetSelectionInfo();
    EXPECT_EQ(summary.Count(), 2);
    EXPECT_EQ(summary.Count(TGObjectType::line), 2);
    EXPECT_EQ(summary.Count(db.CurrentLayer()->LayerID()), 2);
    EXPECT_EQ(summary.FirstObject(), FindLine(db, 20));
    EXPECT_EQ(summary.LastObject(), FindLine(db, 30));
    db.UnselectAll();
    EXPECT_EQ(db.GetSelectionInfo()->Count(), 0);
    EXPECT_FALSE(db.GetSelectionInfo()->FirstObject());
}

TEST_F(Selection, ChangesAskBeforeTheyUnlock)
{
    Select(db, {20, 30});
    db.LockSelected();
    // The answers are used up in order: the first BringToFront is cancelled and changes nothing,
    // the second unlocks the lines and moves them.
    const AlertAnswers answers({"Cancel", "Unlock and Proceed"});
    db.BringToFront();
    EXPECT_THAT(Heights(db), ElementsAre(10, 20, 30, 40));
    EXPECT_TRUE(SelectedObjLocked(&db));
    db.BringToFront();
    // The end of the list is the front. Lines that move together keep their order among
    // themselves, so 20 stays behind 30.
    EXPECT_THAT(Heights(db), ElementsAre(10, 40, 20, 30));
    EXPECT_FALSE(SelectedObjLocked(&db));
}

TEST_F(Selection, OrderChangesStepByStep)
{
    struct Case
    {
        std::vector<double> selected;
        void (TGDB::*command)();
        std::vector<double> after;
    };
    // Selected neighbours move as a block: with 10 and 20 selected, 30 drops behind both. Separate
    // ones each pass one neighbour, so 10 and 30 give 20, 10, 40, 30. An object already at its end
    // of the list stays there.
    const Case cases[] = {
        {{10, 20}, &TGDB::BringForward, {30, 10, 20, 40}}, {{10, 30}, &TGDB::BringForward, {20, 10, 40, 30}},
        {{30, 40}, &TGDB::BringForward, {10, 20, 30, 40}}, {{20, 40}, &TGDB::SendBackward, {20, 10, 40, 30}},
        {{10, 30}, &TGDB::SendBackward, {10, 30, 20, 40}}, {{20, 40}, &TGDB::SendToBack, {20, 40, 10, 30}},
    };
    for (const Case& c : cases) {
        Select(db, c.selected);
        (db.*c.command)();
        EXPECT_EQ(Heights(db), c.after);
        EXPECT_EQ(db.CountSelected(), c.selected.size());
        // The row with 30 and 40 leaves the order alone, so it has no reordering to take back.
        if (c.after != std::vector<double>{10, 20, 30, 40})
            db.Undo();
        EXPECT_THAT(Heights(db), ElementsAre(10, 20, 30, 40));
    }
}

TEST_F(Selection, MovesToAnotherLayer)
{
    db.AddLayer();
    db.ChangeCurrentLayer(0UL);
    db.GetLayer(1)->SetLocked(true);
    Select(db, {20, 40});
    const AlertAnswers answers({"Unlock and Proceed"});
    db.MoveSelectionToLayer(1);
    // Heights goes through the layers in turn: 10 and 30 remain on layer 0, then come 20 and 40 on
    // layer 1.
    EXPECT_THAT(Heights(db), ElementsAre(10, 30, 20, 40));
    EXPECT_EQ(db.GetLayer(1)->LayerList().size(), 2);
    db.Undo();
    EXPECT_THAT(Heights(db), ElementsAre(10, 20, 30, 40));
}

TEST_F(Selection, HidesAndShows)
{
    Select(db, {20, 30});
    db.HideSelected();
    // Heights leaves hidden objects out, so the list shows what is visible.
    EXPECT_THAT(Heights(db), ElementsAre(10, 40));
    db.InvertHidden();
    EXPECT_THAT(Heights(db), ElementsAre(20, 30));
    db.ShowAllObjects();
    EXPECT_THAT(Heights(db), ElementsAre(10, 20, 30, 40));
    // The lines left selected are the two that ShowAllObjects made visible again.
    EXPECT_THAT(Heights(db, kSelected), ElementsAre(10, 40));
    for (int step = 0; step < 3; ++step)
        db.Undo();
    EXPECT_THAT(Heights(db), ElementsAre(10, 20, 30, 40));
}

TEST_F(Selection, ScalesAboutItsMiddle)
{
    Select(db, {10, 20});
    // The middle lies at height 15, so a factor of 3 takes 10 to 15 - 15 = 0 and 20 to 15 + 15 =
    // 30. The point is not used when the first argument is true.
    db.ScaleSelection(true, 1, 3, TGPoint());
    EXPECT_THAT(Heights(db), ElementsAre(0, 30, 30, 40));
    db.Undo();
    EXPECT_THAT(Heights(db), ElementsAre(10, 20, 30, 40));
}

TEST_F(Selection, ALevelLineAndAPointAreScaledAboutAPointAsAllElse)
{
    TGObject line(TGObjectType::line), point(TGObjectType::point);
    line.SetLine(TGLine({10, 20}, {30, 20}));
    point.SetDataPoint({30, 20});
    // A level line has no height and a point has no size at all, so a scaling that divides by the
    // bounds would fail on them.
    for (const TGObject& alone : {line, point}) {
        db.UnselectAll();
        db.CurrentList().Append(&db, alone)->Select();
        const TGObjectSpec scaled(db.CurrentList().size() - 1, db.CurrentList());
        db.ScaleSelection(false, 2, 3, {10, 10});
        // About (10, 10), the end at (30, 20) goes to 10 + 20 * 2 = 50 and 10 + 10 * 3 = 40.
        EXPECT_EQ(scaled->Bounds().BottomRight(), TGPoint(50, 40));
    }
}

TEST_F(Selection, GuideLinesAreRemovedByKind)
{
    // Objects appended through this variable show up in the database, as the checks below rely on.
    // A group among the guides counts as a grid.
    TGObjectList guides = db.GuideLineList();
    TGObject guide(TGObjectType::guideLine);
    guides.Append(&db, guide);
    guides.Append(&db, TGObject(TGObjectType::grp));
    db.RemoveGuides(true, false);
    EXPECT_FALSE(db.HasGuideLines());
    EXPECT_TRUE(db.HasGuideGrids());
    db.Undo();
    EXPECT_TRUE(db.HasGuideLines());
}

TEST(Procedural, SwitchingSnappingOffLeavesTheGridVisible)
{
    TGDB db;
    db.SetGridOn(true);
    SetActiveDrawingWindow(&db);
    SetSnap(false, false);
    EXPECT_FALSE(db.GridSnap());
    EXPECT_FALSE(db.ObjectSnap());
    EXPECT_TRUE(db.GridOn());
    // With no active drawing GetSnap reports both snaps as on, whatever the variables held before.
    SetActiveDrawingWindow(nullptr);
    bool grid = false, object = false;
    GetSnap(grid, object);
    EXPECT_TRUE(grid && object);
}
