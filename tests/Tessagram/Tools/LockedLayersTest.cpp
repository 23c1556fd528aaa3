// A plan on a locked layer, with the current layer above it.

#include "Harness/AlertAnswers.h"
#include "Tessagram/Inspectors/TGHorizontalInspectorView.h"
#include "Tessagram/Tools/ToolScenario.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/Operations/CutAtFence.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

namespace {

using T = TGObjectType;

// Every test starts with the plan on a locked lower layer and an empty current layer above it, so
// a tool can only reach the plan by picking through to a layer that isn't current.
class LockedLayers : public ToolScenario
{
protected:
    LockedLayers()
    {
        Given(plan);
        // Taken before AddLayer, since afterwards CurrentLayer is the new, empty layer.
        layer = db->CurrentLayer();
        // Selected while still unlocked, so that the tests can check that locking drops the
        // selection.
        db->SelectAll();
        db->AddLayer();
        SetLayerLocked(db, layer, true);
    }
    // The fence mode is a user default that outlives the fixture; without the reset, the mode set
    // by the fence test would carry over into later tests.
    ~LockedLayers() override { TGUserDefaults::ResetFenceCutMode(); }

    // Reads the layer anew at each call, so it shows the state after the latest click, undo or
    // redo.
    Shapes Plan() const { return LiveObjects(layer->LayerList()); }

    // The lines cross at (300, 200) and the boxes overlap from x = 500 to 550, which gives
    // trimming, chamfering, clipping and combining something to work on. Click positions
    // throughout the tests depend on these coordinates.
    const Shapes plan = {LineShape({100, 200}, {400, 200}), LineShape({300, 100}, {300, 300}),
                         BoxShape(T::rect, {450, 100, 550, 200}), BoxShape(T::rect, {500, 100, 600, 200})};
    std::shared_ptr<TGLayer> layer;
};

const struct
{
    TGToolID tool;
    std::vector<TGPoint> clicks;
} kWork[] = {
    {trimExtendLineToolID, {{150, 200}, {300, 130}}},
    {breakToolID, {{150, 200}, {250, 200}}},
    {chamferToolID, {{250, 200}, {300, 150}}},
    {clipToolID, {{450, 150}, {600, 150}}},
    {combineToolID, {{450, 150}, {600, 150}}},
    {attachToolID, {{150, 200}, {300, 130}}},
    {gradientToolID, {{450, 150}}},
    {eyeDropperToolID, {{150, 200}}},
};

} // namespace

TEST_F(LockedLayers, AClickThatWouldChangeThemAsks)
{
    for (const auto& [tool, clicks] : kWork) {
        SCOPED_TRACE(TGPickboard::GetToolByToolID(tool)->ToolName().toStdString());
        const AlertAnswers answers({"Cancel"});
        Choose(tool);
        Clicks(clicks);
        // An assertion, not an expectation, because the next line indexes the first text.
        ASSERT_EQ(answers.Texts().size(), 1);
        EXPECT_TRUE(answers.Texts()[0].startsWith("This layer is locked"));
        EXPECT_TRUE(Identical(Plan(), plan));
    }

    const AlertAnswers answers({"Unlock and Proceed"});
    Choose(trimExtendLineToolID);
    Clicks({{150, 200}, {300, 130}});
    // The first click, at x = 150, marks the part to keep, so the line from 100 to 400 now ends at
    // the crossing, x = 300.
    EXPECT_TRUE(SameShape(Plan()[0], LineShape({100, 200}, {300, 200})));
    EXPECT_FALSE(layer->Locked());
}

TEST_F(LockedLayers, ALockedObjectIsUnlockedInTheStepThatChangesIt)
{
    // With the layer unlocked and current, only the objects' own locks can raise the question.
    SetLayerLocked(db, layer, false);
    db->SetCurrentLayerIndex(0);
    for (TGObject& object : layer->LayerList())
        object.SetLocked(true);
    const Shapes before = Plan();
    const auto countLocked = [&] { return std::ranges::count_if(Plan(), &TGObject::Locked); };
    for (const auto& [tool, clicks] : kWork) {
        if (tool == attachToolID)
            continue;
        SCOPED_TRACE(TGPickboard::GetToolByToolID(tool)->ToolName().toStdString());
        Choose(tool);
        // Noted after the tool is chosen, so that only the clicks can move it.
        const quint64 place = UndoPlace();
        {
            // The inner scope ends the Cancel answers before the OK answers take over.
            const AlertAnswers answers({"Cancel"});
            Clicks(clicks);
            EXPECT_TRUE(Identical(Plan(), before));
            EXPECT_EQ(UndoPlace(), place);
        }
        const AlertAnswers answers({"OK"});
        Clicks(clicks);
        const Shapes after = Plan();
        // All four began locked. The count drops when an object is unlocked and also when one is
        // removed or merged.
        EXPECT_LT(countLocked(), 4);
        // A single undo has to return to the noted place, so unlocking and editing must share one
        // step.
        Undo();
        EXPECT_TRUE(Identical(Plan(), before));
        EXPECT_EQ(UndoPlace(), place);
        Redo();
        EXPECT_TRUE(Identical(Plan(), after));
        // Leaves the plan locked and unchanged for the next tool.
        Undo();
    }
}

TEST_F(LockedLayers, AClickWithTheArrowSaysThatTheyAreLockedUnlessItSelects)
{
    TGObject photo = BoxShape(T::rect, {100, 400, 400, 600});
    // The fill lets a click in the interior, away from the edges, hit the photo.
    photo.SetFillPattern(kBlackPat());
    layer->LayerList().Append(nullptr, photo);
    Given({LineShape({150, 500}, {350, 500})});
    Choose(selectionToolID);
    Click({250, 450});
    EXPECT_EQ(RemarkOfLastPress(), "The layer is locked. Unlock it first");
    // These points lie over the locked photo as well, yet the unlocked line within reach wins and
    // no remark is made.
    for (const double beside : {0.0, 3.0, 6.0}) {
        Click({150, 500 + beside});
        EXPECT_EQ(db->CountSelected(), 1);
        EXPECT_EQ(RemarkOfLastPress(), "");
    }
    Hold(Qt::Key_Shift);
    Click({250, 450});
    LetGo(Qt::Key_Shift);
    // The line selected in the loop stays selected: a shift-click on something locked neither adds
    // to the selection nor clears it.
    EXPECT_EQ(db->CountSelected(), 1);
    const QString remark = RemarkOfLastPress();
    EXPECT_EQ(remark, "The layer is locked. Unlock it first");

    const auto prompt = [&] { return window->toolSettingsController()->prompt(); };
    EXPECT_EQ(prompt(), remark);
    Show(NewDocument());
    EXPECT_NE(prompt(), remark) << "nothing is locked here";
    SayUntilNextPress(remark);
    EXPECT_EQ(prompt(), remark);
}

TEST_F(LockedLayers, MarqueesFencesAndTheSelectionLeaveThemOut)
{
    const AlertAnswers none;
    EXPECT_EQ(db->CountSelected(), 0); // not even objects that were selected before
    // The fence cuts through both boxes and the horizontal line, so either mode would alter the
    // plan if it were unlocked.
    for (const FenceCutMode mode : {FenceCutMode::deleteOutside, FenceCutMode::deleteInside}) {
        TGUserDefaults::SetFenceCutMode(int(mode));
        Choose(fenceCutToolID);
        Clicks({{200, 120}, {520, 250}});
    }
    Choose(cutWithLineID);
    Clicks({{200, 100}, {200, 300}});
    Choose(kMovePointsToolID);
    // The marquee holds the whole vertical line and the left end of the horizontal one; the two
    // clicks then give a move by (50, 50).
    Drag({50, 50}, {350, 350});
    Clicks({{100, 400}, {150, 450}});
    Choose(swipeSelectionToolID);
    Drag({150, 150}, {150, 250});
    Choose(multiTrimExtendToolID);
    Drag({150, 150}, {150, 250});
    Click({300, 130});
    EXPECT_TRUE(Identical(Plan(), plan));
    EXPECT_EQ(layer->LayerList().Count(&TGObject::SelectedObjectTest), 0);
}

TEST_F(LockedLayers, UndoBringsNothingBackThereThatIsSelected)
{
    SetLayerLocked(db, layer, false);
    db->SelectAll();
    document->nudgeCommand(TGCommandType::nudgeUp);
    SetLayerLocked(db, layer, true);
    // The nudge was made while the objects were selected, so undoing it restores objects from that
    // time, now onto a locked layer. Locking must not be the step undone here, or the plan would
    // stay nudged.
    Undo();
    EXPECT_TRUE(SameShapes(Plan(), plan));
    EXPECT_EQ(layer->LayerList().Count(&TGObject::SelectedObjectTest), 0);
}
