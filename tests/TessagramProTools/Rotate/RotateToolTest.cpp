/*
 * Checks the rotate and spin tools through whole gestures: apex, first ray, then second ray or a
 * typed turn. ExpectHook plays a gesture on a single hook and compares the drawing with the hook
 * turned by the expected angle, where positive is counterclockwise and Hook() means unchanged.
 * Options live in gRotToolSettings, while gRotMode holds the apex and its lock; both are global,
 * so the fixture resets them. Gestures are queued, so anything to be checked halfway goes through
 * Do.
 */
#include "Tessagram/Inspectors/TGHorizontalInspectorView.h"
#include "TessagramPro/TurningScenario.h"
#include "TessagramProTools/FernworksDRec.h"
#include "TessagramProTools/Rotate/RotateSettings.h"
#include "Tessagramdb/Dimensions/MakeDimensions.h"
#include "Tessagramdb/Operations/Mirror.h"
#include "Tessagramdb/Operations/RotateSelection.h"

namespace {

class RotateTool : public TurningScenario
{
protected:
    RotateTool()
    {
        gRotToolSettings = {};
        gRotMode = {};
    }

    void ExpectHook(const std::function<void()>& gesture, const TGObject& result)
    {
        ExpectOfAll({Hook()}, kRotateToolID, gesture, {result});
    }
};

TEST_F(RotateTool, TurnsByClicksByADragAndByTypedAngles)
{
    ExpectHook([&] { Beginning(), Clicking(OnRay(90)); }, Hook(90));
    // The drag gives both the apex and the first ray, so one click is enough to finish.
    ExpectHook([&] { Dragging(kApex, OnRay(0)), Clicking(OnRay(-90)); }, Hook(-90));
    // The typed 30 replaces the turn shown by the pointer, including its direction.
    ExpectHook([&] { Beginning().Move(At(OnRay(-20))), Typing({"30"}); }, Hook(30));
    ExpectHook([&] { Beginning(), Typing({"-17.5"}); }, Hook(-17.5));
    // An angle typed right after the apex sets the first ray. The turn is the difference, 90 - 30
    // = 60. A blank entry, as in the next gesture, sets that ray to 0.
    ExpectHook([&] { Clicking(kApex), Typing({"30"}), Clicking(OnRay(90)); }, Hook(60));
    ExpectHook([&] { Clicking(kApex), Typing({""}), Typing({"45"}); }, Hook(45));
    // A finished turn leaves its apex in gRotMode, which cancelled ones must not do.
    EXPECT_EQ(gRotMode.ApexPt, kApex);
}

TEST_F(RotateTool, WithAzimuthsATypedTurnRunsClockwise)
{
    // The units are a copy, so they have to be set back before the tool can see the change.
    TGUnitRecord units = db->DefaultUnits();
    units.SetAngleUnits(kAzimuth);
    db->SetDefaultUnits(units);
    ExpectHook([&] { Beginning(), Typing({"30"}); }, Hook(-30));
    ExpectHook([&] { Beginning(), Typing({"90"}); }, Hook(-90));
}

TEST_F(RotateTool, GoesOnAfterABriskClickOnAnObject)
{
    const TGPoint end(400, 230);
    ExpectHook(
        [&] {
            // A press of 0.03 seconds on the end of the hook must still count as the apex. The two
            // clicks after it give rays to the right and straight up, a turn of 90 about that end.
            Pressing(end).After(0.03).Release(At(end)).After(0.5);
            Clicking({500, 230}), Clicking({400, 100});
        },
        Hook(90, end));
}

TEST_F(RotateTool, CarriesObjectsWithoutTurningThem)
{
    gRotToolSettings.RotItems = false;
    ExpectHook([&] { Beginning(), Typing({"70"}); }, CarriedHook(70));
}

TEST_F(RotateTool, ShiftGoesBackToAWholeStep)
{
    gRotToolSettings.DoIncrement = true;
    // The turn is cut towards zero, not rounded: 29 gives 15, and -29 gives -15. The sign of the
    // step doesn't matter. 90 by 0.1 must stay 90 in spite of rounding errors, and a step of 0
    // leaves the turn as it is.
    const struct
    {
        double step, pointer, turn;
    } cases[] = {{15, 29, 15}, {15, -29, -15}, {-15, 29, 15}, {15, 90, 90}, {0.1, -90, -90}, {0, 90, 90}};
    for (const auto& [step, pointer, turn] : cases) {
        gRotToolSettings.AngIncrement = step;
        ExpectHook([&] { Beginning().KeyDown(Qt::Key_Shift), Clicking(OnRay(pointer)).KeyUp(Qt::Key_Shift); },
                   Hook(turn));
    }
}

TEST_F(RotateTool, ALockedApexNeedsOnlyTheRays)
{
    // The lock needs a point to hold, so the apex is set before the button on the dock is clicked.
    gRotMode.ApexPt = kApex;
    Choose(kRotateToolID);
    Click(OnDock(-17));
    ASSERT_TRUE(gRotMode.LockApexPt);
    Given({Hook()});
    db->SelectAll();
    // The prompt shows which step the tool is waiting for: 1 when the apex is locked, 2 after the
    // first ray, 0 when an apex is wanted again.
    const auto expectStep = [&](size_t step) {
        EXPECT_EQ(window->toolSettingsController()->prompt().toStdString(),
                  CurrentTool()->TipForStep(step).toStdString());
    };
    player->Run();
    expectStep(1);
    Clicking(OnRay(90)).Do([&] { expectStep(2); }), Tapping(Qt::Key_Escape).Run();
    Click(OnDock(-41));
    expectStep(0);
    Click(OnDock(-17));
    // With the apex locked, a drag gives both rays: from 90 to 180 is a turn of 90.
    ExpectHook([&] { Dragging(OnRay(90), OnRay(180)); }, Hook(90));
    ExpectHook([&] { Clicking(OnRay(90)), Clicking(OnRay(0)); }, Hook(-90));
    ExpectHook([&] { Clicking(OnRay(90)), Typing({"30"}); }, Hook(30));
    ExpectHook([&] { Clicking(OnRay(90)).Move(At(OnRay(40))), Tapping(Qt::Key_Escape); }, Hook());
    ExpectHook([&] { Clicking(OnRay(90)).Move(At(OnRay(40))), Typing({"30"}, Qt::Key_Escape); }, Hook());
}

TEST_F(RotateTool, WhatIsCancelledOrTurnsNothingMakesNoStep)
{
    ExpectHook([&] { Clicking(kApex).Move(At(OnRay(0))), Tapping(Qt::Key_Escape); }, Hook());
    ExpectHook([&] { Clicking(kApex), Typing({"30"}, Qt::Key_Escape); }, Hook());
    // The second click falls on the apex itself and so gives no direction for a ray.
    ExpectHook([&] { Clicking(kApex), Clicking(kApex); }, Hook());
    ExpectHook([&] { Beginning().Move(At(OnRay(40))), Tapping(Qt::Key_Escape); }, Hook());
    ExpectHook([&] { Beginning().Move(At(OnRay(40))), Typing({"30"}, Qt::Key_Escape); }, Hook());
    // Choosing another tool in the middle of the gesture drops it just as Escape does.
    ExpectHook([&] { Beginning().Move(At(OnRay(40))).Do([] { Choose(selectionToolID); }); }, Hook());
    EXPECT_EQ(gRotMode.ApexPt, aRotModeRec().ApexPt);
    // The last click is nearer to the apex but on the same ray, so the turn is zero.
    ExpectHook([&] { Beginning(), Clicking(OnRay(0) + TGPoint(-30, 0)); }, Hook());
}

TEST_F(RotateTool, OutlivesItsDrawing)
{
    Given({Hook()});
    db->SelectAll();
    Choose(kRotateToolID);
    // The drawing closes while the gesture is under way, so the tool must end without it and leave
    // no entry open.
    Beginning().Move(At(OnRay(40))).Do(CloseAll).Run();
    EXPECT_FALSE(InEntry());
}

TEST_F(RotateTool, MatchesTheArcOfACircleOnly)
{
    // Alt and a click on an arc take the turn from its sweep, with the sign reversed: a sweep of
    // 50 turns the hook by -50. The arc itself must stay as it was. Spin uses the same turn about
    // the hook's own centre. The elliptical arc, 60 by 100, must turn nothing.
    const auto match = [&](const TGToolID& tool, const TGObject& arc, const TGObject& result) {
        const auto work = [&] {
            Click({430, 230});
            player->KeyDown(Qt::Key_Alt);
            Clicking(OnRay(90)).KeyUp(Qt::Key_Alt).Run();
        };
        Expect({Hook(), arc}, tool, work, {result, arc});
    };
    match(kRotateToolID, ArcShape(kApex, 100, -20, 50), Hook(-50));
    match(fwSpinToolID, ArcShape(kApex, 100, 20, -50), Hook(50, {430, 220}));
    match(kRotateToolID, ArcShape(TGRect(kApex, 60, 100), -20, 50), Hook());
}

TEST_F(RotateTool, OnlyTheGestureOfRotateTurnsReferences)
{
    Given({TGObject(TGObjectType::kRef)});
    db->SelectAll();
    for (const TGToolID& tool : {fwSpinToolID, radialRepeatToolID, kRotateToolID}) {
        const quint64 before = UndoPlace();
        Choose(tool);
        Beginning(), Typing({"90"}).Run();
        // The place in the undo history moves when a command is recorded, so it tells whether the
        // reference was turned.
        EXPECT_EQ(UndoPlace() != before, tool == kRotateToolID);
    }
}

TEST_F(RotateTool, SpinTurnsEachAboutItsOwnCentreAndKnowsNoLock)
{
    // Spin must ignore the lock and still take the whole gesture. The line turns about (120, 100),
    // so its left end goes down to (120, 120).
    gRotMode.LockApexPt = true;
    ExpectOfAll({Hook(), LineShape({100, 100}, {140, 100})}, fwSpinToolID,
                [&] { Beginning(), Typing({"90"}); },
                {Hook(90, {430, 220}), LineShape({120, 120}, {120, 80})});
    EXPECT_EQ(gRotMode.ApexPt, aRotModeRec().ApexPt);
}

TEST_F(RotateTool, TheGhostsOfACrowdSpinToo)
{
    Shapes crowd;
    // The lines lie 1/300 apart at height 150, with centres from 150 to just under 170. Turned by
    // 90 they reach from 100 to 200 and cover (160, 115), which is blank before.
    for (int number = 0; number < 6000; ++number)
        crowd.push_back(LineShape({100 + number / 300.0, 150}, {200 + number / 300.0, 150}));
    Given(crowd);
    db->SelectAll();
    Choose(fwSpinToolID);
    const auto grayAbove = [&] { return qGray(Seen().pixel(At({160, 115}).toPoint())); };
    // The paper must be measured before the gesture, while the lines still lie flat.
    const int paper = grayAbove();
    Beginning().Move(At(OnRay(90))).Do([&] { EXPECT_LT(grayAbove(), paper - 50); });
    Tapping(Qt::Key_Escape).Run();
}

TEST_F(RotateTool, ADimensionKeepsTheScaleOfItsOwnLayer)
{
    Given({MakeDimensionAlong(db, {{100, 100}, {200, 100}}, {{100, 140}, {200, 140}})});
    // The list is kept here because the current one changes with the new layer, while the
    // dimension stays where it is.
    const TGObjectList list = db->CurrentList();
    const QString text = TextOf(LiveObjects(list).at(0));
    // If a command measured by the current layer, the text would show a length 50 times too large.
    db->AddLayer()->SetEffectiveScale(50);
    db->SetCurrentLayerIndex(db->LayerCount() - 1);
    ASSERT_EQ(db->EffectiveScale(), 50);
    for (const TGToolID& tool : {kRotateToolID, radialDistributeToolID}) {
        const quint64 before = UndoPlace();
        db->SelectAll();
        Choose(tool);
        Beginning(), Typing({"90"}).Run();
        // Without a recorded step the texts would match simply because nothing had happened.
        EXPECT_NE(UndoPlace(), before);
        for (const TGObject& dimension : LiveObjects(list))
            EXPECT_EQ(TextOf(dimension), text);
    }
    // The radial tool leaves its copies selected, so the original has to be selected again for the
    // commands.
    db->SelectAll();
    const std::function<void()> commands[] = {[&] { RotateLeft(db); },
                                              [&] { db->ScaleSelection(true, -1, 1, {}); },
                                              [&] {
                                                  MirrorSelection(db, {0, 0}, {30, 70}, false);
                                              }};
    for (const auto& command : commands) {
        command();
        for (const TGObject& dimension : LiveObjects(list))
            EXPECT_EQ(TextOf(dimension), text);
    }
    EXPECT_EQ(db->EffectiveScale(), 50);
}

TEST_F(RotateTool, OptionsAreKeptByOKAloneAndSurviveARestart)
{
    // The dialog opens while the player runs, so it is looked up inside the queued step. The name
    // is captured by value because the step outlives this call.
    const auto press = [&](const char* name) { player->Do([name] { Push(OpenDialog(), name); }); };
    const auto end = [&](void (QDialog::*how)()) { player->Do([how] { (OpenDialog().*how)(); }); };
    const auto change = [&](void (QDialog::*how)()) {
        Clicking(OnDock(12));
        press("mRotModeButton1"), press("mRotateObjectsBtns1"), press("mOptionsBtn");
        // The options button opens a second dialog. It is accepted in both rounds, so the first
        // round shows that rejecting the outer dialog drops the inner choice as well.
        press("mSnapBtns1"), end(&QDialog::accept);
        end(how);
        player->Run();
    };
    Choose(kRotateToolID);
    change(&QDialog::reject);
    EXPECT_TRUE(gRotToolSettings.RotItems && !gRotToolSettings.DoIncrement && !gRotMode.LockApexPt);

    change(&QDialog::accept);
    FernworksDRec().WriteOut();
    // The globals are cleared between writing and reading, so the values checked at the end can
    // only come from the saved record.
    gRotToolSettings = {};
    gRotMode = {};
    FernworksDRec().ReadIn();
    EXPECT_TRUE(!gRotToolSettings.RotItems && gRotToolSettings.DoIncrement && gRotMode.LockApexPt);
}

} // namespace
