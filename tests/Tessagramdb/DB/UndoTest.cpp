/*
 * Exercises the undo steps of a drawing: SetUndo or SetObjectUndo opens a step, the edits that
 * follow belong to it, and Undo and Redo move across it. DrawLines makes a step of its own for
 * each line, and Heights reads back the lines that exist, so a test compares plain lists of
 * numbers. The first tests call the TGDB directly; later ones go through a Document, whose undo
 * manager plays the part of the user's presses. The limits on steps and memory are global, so the
 * tests that change them also put them back.
 */
#include "Tessagramdb/Lines.h"

#include "Harness/AlertAnswers.h"
#include "Platform/UndoManager.h"
#include "Tessagramdb/DB/TGDBConstants.h"
#include "Tessagramdb/DB/TGKeyStep.h"
#include "Tessagramdb/Lists/TGUndoListChanges.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QScopedValueRollback>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <random>

using testing::ElementsAre;
using testing::IsEmpty;

// The step opened for the line at 10 is undone before the real edit, so that edit has to replace a
// step that could still be redone. One pass edits the line in the middle, the other the line drawn
// last. The final Undo must give back the three original heights, none missing and none twice.
TEST(Undo, EditingAfterUndoLosesAndDoublesNothing)
{
    for (const double edited : {20, 30}) {
        TGDB db;
        DrawLines(db, {10, 20, 30});
        // Fetched before the undo and used after it, so it must still lead to the same line.
        const TGObjectSpec second = FindLine(db, edited);
        const TGObjectSpec first = FindLine(db, 10);
        db.SetObjectUndo(first);
        db.Undo();
        db.SetObjectUndo(second);
        second->SetLine(LineAt(edited + 1).Line());

        const std::vector<double> after = Heights(db);
        EXPECT_THAT(after, edited == 20 ? ElementsAre(10, 21, 30) : ElementsAre(10, 20, 31));
        db.Undo();
        EXPECT_THAT(Heights(db), ElementsAre(10, 20, 30));
    }
}

TEST(Undo, RedoLeavesDeletedWhatItsStepDeleted)
{
    TGDB db;
    db.SetUndo();
    TGObjectList list = db.CurrentList();
    // Created and deleted within one step. Redo must therefore bring back only the line at 20,
    // although both belong to the step.
    list.Append(&db, LineAt(10))->VirtualDelete(&db);
    list.Append(&db, LineAt(20));
    db.Undo();
    EXPECT_THAT(Heights(db), IsEmpty());
    db.Redo();
    EXPECT_THAT(Heights(db), ElementsAre(20));
}

TEST(Undo, ShowsAndSelectsWhatTheStepDeleted)
{
    TGDB db;
    DrawLines(db, {10, 20, 30});
    Select(db, {10, 30});
    db.SetUndo();
    db.DeleteUndoSelected();
    EXPECT_THAT(Heights(db), ElementsAre(20));
    db.Undo();
    // Only selected lines pass this filter, so undoing the deletion must also restore the
    // selection of 10 and 30.
    EXPECT_THAT(Heights(db, &TGObject::SelectedObjectTest), ElementsAre(10, 30));
    db.Redo();
    EXPECT_THAT(Heights(db), ElementsAre(20));
    EXPECT_EQ(db.CountSelected(), 0);
}

TEST(Undo, IsRefusedWhileTheStepTouchedAHiddenLayer)
{
    TGDB db;
    DrawLines(db, {10});
    db.AddLayer();
    DrawLines(db, {20});
    db.GetLayer(1)->SetVisible(false);
    EXPECT_FALSE(db.UndoAvailable());
    // A refused Undo must change nothing: the line at 20 stays although it belongs to the latest
    // step.
    db.Undo();
    EXPECT_THAT(Heights(db), ElementsAre(10, 20));

    db.GetLayer(1)->SetVisible(true);
    db.Undo();
    EXPECT_THAT(Heights(db), ElementsAre(10));
    db.GetLayer(1)->SetVisible(false);
    EXPECT_FALSE(db.RedoAvailable());
}

TEST(Undo, IsRefusedWhileTheStepDeletedOnAHiddenLayer)
{
    TGDB db;
    DrawLines(db, {10});
    db.AddLayer();
    db.SetUndo();
    // The deletion happens on layer 0 while the added layer is current, so the answer has to
    // depend on the layers that the step touched, not on the current one.
    FindLine(db, 10)->VirtualDelete(&db);
    EXPECT_TRUE(db.UndoAvailable());
    db.GetLayer(0)->SetVisible(false);
    EXPECT_FALSE(db.UndoAvailable());
}

TEST(Undo, OtherStepsOnALayerThatIsGoneHoldNothingUp)
{
    TGDB db;
    DrawLines(db, {10, 11});
    db.AddLayer();
    DrawLines(db, {20, 21});
    db.SelectAll();
    db.SetSelectUndo(); // changes both layers
    db.OffsetSelection({0, 5});
    // After the offset the heights are 15, 16, 25 and 26, so this picks one line on each layer.
    // Once layer 1 is gone, both steps still have work on layer 0: the first Undo returns 16, the
    // second takes back the offset.
    Select(db, {16, 26});
    db.SetUndo();
    db.DeleteUndoSelected();
    db.ChangeCurrentLayer(0UL);
    db.DeleteLayer(1, false);
    db.Undo();
    EXPECT_THAT(Heights(db), ElementsAre(15, 16));
    db.Undo();
    EXPECT_THAT(Heights(db), ElementsAre(10, 11));
}

TEST(Undo, KeepsAsManyStepsAsThePreferenceSays)
{
    const int usual = TGUserDefaults::MaxUndos();
    TGUserDefaults::SetMaxUndos(3);
    TGDB db;
    DrawLines(db, {1, 2, 3, 4, 5, 6});
    // Steps 1 to 6 drew the lines, so these deletions are steps 7 to 10.
    for (const double height : {1, 2, 3, 4}) {
        db.SetUndo();
        FindLine(db, height)->VirtualDelete(&db);
    }
    // The first SetUndo opens step 11. The second one removes everything before step 8.
    db.SetUndo();
    db.SetUndo();
    EXPECT_EQ(db.CurrentList().size(), 5);
    EXPECT_EQ(FindLine(db, 5)->CreateNum(), 0);
    EXPECT_EQ(FindLine(db, 5)->DeleteNum(), -1);

    int steps = 0;
    // The bound keeps an undo that never runs out from hanging the test.
    while (db.UndoAvailable() && ++steps < 20)
        db.Undo();
    EXPECT_THAT(Heights(db), ElementsAre(3, 4, 5, 6));
    TGUserDefaults::SetMaxUndos(usual);
}

TEST(Undo, StillWorksWhenThePreferenceChanges)
{
    const int usual = TGUserDefaults::MaxUndos();
    TGDB db;
    DrawLines(db, {1});
    db.ResetAllUndos();
    for (const int steps : {3, 50}) {
        TGUserDefaults::SetMaxUndos(steps);
        DrawLines(db, {2, 3});
        db.Undo();
        db.Undo();
        EXPECT_THAT(Heights(db), ElementsAre(1)) << steps;
        db.Redo();
        EXPECT_THAT(Heights(db), ElementsAre(1, 2)) << steps;
        db.Undo();
    }
    TGUserDefaults::SetMaxUndos(usual);
}

TEST(Undo, KeepingFewerStepsLosesNoneThatWasUndone)
{
    // With 0, all five steps are still done when the limit falls to 2; with 4, one is done and
    // four wait for redo. Either way, redoing to the end must give all five lines.
    for (const int undoneBefore : {0, 4}) {
        TGDB db;
        db.ResetAllUndos();
        DrawLines(db, {1, 2, 3, 4, 5});
        for (int step = 0; step < undoneBefore; ++step)
            db.Undo();
        TGUserDefaults::SetMaxUndos(2);
        while (db.UndoAvailable())
            db.Undo();
        while (db.RedoAvailable())
            db.Redo();
        EXPECT_THAT(Heights(db), ElementsAre(1, 2, 3, 4, 5)) << undoneBefore;
        TGUserDefaults::ResetMaxUndos();
    }
}

TEST(Undo, ANewStepCanBeUndoneAfterMoreWereUndoneThanAreKept)
{
    TGDB db;
    DrawLines(db, {1, 2, 3, 4, 5});
    for (int step = 0; step < 4; ++step)
        db.Undo();
    TGUserDefaults::SetMaxUndos(2);
    DrawLines(db, {6});
    db.Undo();
    EXPECT_THAT(Heights(db), ElementsAre(1));
    TGUserDefaults::ResetMaxUndos();
}

TEST(Undo, DeletingAReferenceAsks)
{
    TGDB db;
    db.SetUndo();
    TGObjectList list = db.CurrentList();
    list.Append(&db, TGObject(TGObjectType::kRef))->Select();
    list.Append(&db, TGObject(TGObjectType::xtnlGrp, XTNLObjectUUID::masterRefID))->Select();
    list.Append(&db, LineAt(10))->Select();
    // The answers are used in order: Cancel keeps the first reference, OK lets the second go. The
    // line is deleted without an answer of its own.
    const AlertAnswers answers({"Cancel", "OK"});
    db.SetUndo();
    db.DeleteUndoSelected();
    EXPECT_FALSE(list[0].Deleted());
    EXPECT_TRUE(list[1].Deleted());
    EXPECT_TRUE(list[2].Deleted());
}

TEST(Undo, NumberingStartsAgainBeforeItsEnd)
{
    TGDB db;
    DrawLines(db, {10, 20});
    FindLine(db, 10)->VirtualDelete(&db);
    // 32767 is the largest signed 16-bit number, so the next step cannot count on and starts at 1.
    // This line carries the old high number and must still survive the undo of a step with a low
    // one.
    FindLine(db, 20)->SetCreateNum(32767);
    db.UndoRec().current = 32767;
    db.SetUndo();
    EXPECT_EQ(db.UndoRec().current, 1);
    EXPECT_THAT(Heights(db), ElementsAre(20));
    DrawLines(db, {30});
    // The undone line at 30 stays in the list and is the second of the two objects counted below.
    db.Undo();
    EXPECT_THAT(Heights(db), ElementsAre(20));
    EXPECT_EQ(db.CurrentList().size(), 2); // the deleted line is removed permanently
}

namespace {

// Connects a drawing to an undo manager. Each operation registers its counterpart before it runs,
// so an undo made by the manager leaves a redo behind, and a redo an undo. Without that, the chain
// would end after one press.
class Document : public TGDBDocument
{
public:
    TGPtr<TGDB> DB() const override { return mDrawing.get(); }
    Platform::UndoManager* UndoManager() override { return &mManager; }
    void UndoTGDBOperation(TGPtr<TGDB> db) override
    {
        mManager.Register([this, db] { RedoTGDBOperation(db); });
        db->Undo();
    }
    void RedoTGDBOperation(TGPtr<TGDB> db) override
    {
        mManager.Register([this, db] { UndoTGDBOperation(db); });
        db->Redo();
    }

    // Declared before mDrawing, so it is constructed first and destroyed last, and the drawing can
    // reach it through UndoManager() all its life.
    Platform::UndoManager mManager;
    std::unique_ptr<TGDB> mDrawing = std::make_unique<TGDB>(this);
};

} // namespace

// Three of the five steps opened here change nothing. The manager must offer only the two that
// draw, so two presses empty the drawing and two more fill it again.
TEST(Undo, AStepThatChangedNothingIsNoneToTheUser)
{
    Document document;
    TGDB& db = *document.mDrawing;
    Platform::UndoManager& manager = document.mManager;
    db.SetUndo();
    EXPECT_FALSE(manager.CanUndo());
    DrawLines(db, {10});
    // Taken while only the line at 10 exists. After two undos that line is gone, so the place must
    // differ.
    const quint64 saved = manager.Place();
    db.SetUndo();
    DrawLines(db, {20});
    db.SetUndo();

    manager.Undo();
    EXPECT_THAT(Heights(db), ElementsAre(10));
    manager.Undo();
    EXPECT_THAT(Heights(db), IsEmpty());
    EXPECT_NE(manager.Place(), saved);
    EXPECT_FALSE(manager.CanUndo());
    manager.Redo();
    manager.Redo();
    EXPECT_THAT(Heights(db), ElementsAre(10, 20));
    EXPECT_FALSE(manager.CanRedo());
}

TEST(Undo, OnePressUndoesOneStep)
{
    Document document;
    TGDB& db = *document.mDrawing;
    DrawLines(db, {10, 20});
    db.ClearUndo(); // not a step for the user
    document.mManager.Undo();
    EXPECT_THAT(Heights(db), ElementsAre(10));
    document.mManager.Undo();
    EXPECT_THAT(Heights(db), IsEmpty());
    EXPECT_FALSE(document.mManager.CanUndo());
    document.mManager.Redo();
    document.mManager.Redo();
    EXPECT_THAT(Heights(db), ElementsAre(10, 20));
}

// Four lines make four steps, but 20 and 21 vanish with layer 1. The first press removes 30 and
// the second 10; redo passes over the two empty steps in the same way.
TEST(Undo, StepsThatWentWithTheirLayerTakeNoPress)
{
    Document document;
    TGDB& db = *document.mDrawing;
    DrawLines(db, {10});
    db.AddLayer();
    DrawLines(db, {20, 21});
    db.ChangeCurrentLayer(0UL);
    DrawLines(db, {30});
    db.DeleteLayer(1, false);
    document.mManager.Undo();
    EXPECT_THAT(Heights(db), ElementsAre(10));
    document.mManager.Undo();
    EXPECT_THAT(Heights(db), IsEmpty());
    EXPECT_FALSE(document.mManager.CanUndo());
    document.mManager.Redo();
    EXPECT_THAT(Heights(db), ElementsAre(10));
    document.mManager.Redo();
    EXPECT_THAT(Heights(db), ElementsAre(10, 30));
}

TEST(Undo, WhatAHeldKeyRepeatsBelongsToTheStepOfItsPress)
{
    Document document;
    TGDB& db = *document.mDrawing;
    DrawLines(db, {10, 50});
    Select(db, {10});
    // The TGKeyStep lives for one call and tells whether the key repeats. The five calls below
    // make two presses: false, true, true moves 10 to 13, and false, true moves it on to 15.
    const auto nudge = [&](bool repeats) {
        const TGKeyStep step(&db, repeats);
        db.SetSelectUndo();
        db.OffsetSelection({0, 1});
    };
    for (const bool repeats : {false, true, true, false, true})
        nudge(repeats);
    EXPECT_THAT(Heights(db), ElementsAre(15, 50));
    // The four are the line at 50 and the versions at 10, 13 and 15.
    EXPECT_EQ(db.CurrentList().size(), 4) << "each press keeps one object, however long it was held";

    const auto undo = [&] { document.mManager.Undo(); };
    const auto redo = [&] { document.mManager.Redo(); };
    undo();
    EXPECT_THAT(Heights(db), ElementsAre(13, 50));
    undo();
    EXPECT_THAT(Heights(db), ElementsAre(10, 50));
    {
        const TGKeyStep held(&db, false);
        redo();
    }
    {
        const TGKeyStep held(&db, true);
        redo();
    }
    undo();
    EXPECT_THAT(Heights(db), ElementsAre(13, 50)) << "steps that a held key redoes stay as they are";
    // This repeat follows a redo instead of a press of its own, so it opens a new step from 13 to
    // 14, and a single undo returns to 13.
    nudge(true);
    undo();
    EXPECT_THAT(Heights(db), ElementsAre(13, 50)) << "nothing joins another key's step";
    undo();
    undo();
    EXPECT_THAT(Heights(db), ElementsAre(10));
}

TEST(Undo, TheOldestStepsGoWhenAllHoldMoreThanTheirShareOfMemory)
{
    // Restores the global weight at the end, also after the assignment of 1 further down.
    const QScopedValueRollback most(MostUndoWeight(), 5.0);
    Document document;
    TGDB& db = *document.mDrawing;
    DrawLines(db, {10, 20});
    const auto nudge = [&](double distance) {
        db.SelectAll();
        db.SetSelectUndo();
        db.OffsetSelection({0, distance});
    };
    for (int step = 0; step < 6; ++step)
        nudge(1);
    db.SetUndo();
    // Six nudges reach 16 and 26. Besides these two lines, only two older versions of each remain,
    // so two undos lead to 14 and 24 and the first four nudges can no longer be undone.
    EXPECT_EQ(db.CurrentList().size(), 2 + 2 * 2);

    int steps = 0;
    for (; document.mManager.CanUndo(); ++steps)
        document.mManager.Undo();
    EXPECT_EQ(steps, 2);
    EXPECT_THAT(Heights(db), ElementsAre(14, 24));
    document.mManager.Redo();
    EXPECT_THAT(Heights(db), ElementsAre(15, 25));

    MostUndoWeight() = 1; // less than a single step needs
    // The newest step is kept even when it alone exceeds the limit: 15 goes to 25 and back.
    nudge(10);
    document.mManager.Undo();
    EXPECT_THAT(Heights(db), ElementsAre(15, 25));
}

// Runs random sequences of 30 steps under a tight memory limit. Whatever was dropped before, a
// step that changed the drawing must be undone by one press and redone by the next. The loop over
// seeds stops at the first failure.
TEST(Undo, EachPressTakesBackAStepAlsoWhereMemoryIsFull)
{
    const QScopedValueRollback most(MostUndoWeight(), 2.0);
    for (unsigned seed = 0; seed < 200 && !HasFailure(); ++seed) {
        Document document;
        TGDB& db = *document.mDrawing;
        const auto undo = [&document] { document.mManager.Undo(); };
        const std::function<void(std::vector<double>)> steps[] = {
            [&](std::vector<double> heights) {
                DrawLines(db, {heights.empty() ? 100 : heights.back() + 100});
            },
            [&](std::vector<double> heights) {
                // Selects all but the first line: from 100, 200, 300 it takes 200 and 300. Adding
                // the bool moves the iterator by one only if there is a line, so an empty list is
                // not overrun.
                Select(db, {heights.begin() + !heights.empty(), heights.end()});
                db.SetUndo();
                db.DeleteUndoSelected();
            },
            [&](std::vector<double>) {
                db.SelectAll();
                db.SetSelectUndo();
                db.OffsetSelection({0, 1});
            },
            [&](std::vector<double>) { db.SetUndo(); }, // changes nothing
            [&](std::vector<double>) { undo(); },
        };
        // The standard fixes the sequence of this generator, so a seed repeats the same steps
        // everywhere. The story collects their kinds as digits and is shown on failure.
        std::minstd_rand random(seed);
        QString story;
        for (int step = 0; step < 30; ++step) {
            const std::size_t kind = random() % std::size(steps);
            story += QString::number(kind);
            const std::vector<double> before = Heights(db);
            steps[kind](before);
            const std::vector<double> after = Heights(db);
            // After an undo, or a step without effect, another press would take back some earlier
            // change, and the comparison with before would be wrong.
            if (kind == 4 || after == before)
                continue;
            undo();
            EXPECT_EQ(Heights(db), before) << qPrintable(story);
            document.mManager.Redo();
            EXPECT_EQ(Heights(db), after) << qPrintable(story);
        }
        // Each press that the manager still offers must change something; one spent on an empty or
        // dropped step fails here.
        while (document.mManager.CanUndo()) {
            const std::vector<double> before = Heights(db);
            undo();
            EXPECT_NE(Heights(db), before) << qPrintable(story);
        }
    }
}
