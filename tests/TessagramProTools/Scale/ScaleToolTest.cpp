/*
 * Plays clicks, drags and dialog entries on the scale tool and compares the drawing with shapes
 * worked out by hand; some cases call the scaling functions directly. The tool takes its factor,
 * anchor and gesture choices from the global gScaleToolSet, so a case sets fields there before its
 * gesture, and the fixture's destructor restores the defaults for the next one. Cases that set
 * nothing count on those defaults: factor 2 about the centre of the object.
 */
#include "TessagramPro/ProceduralScenario.h"
#include "TessagramProTools/FernworksDRec.h"
#include "TessagramProTools/Scale/ScaleJob.h"
#include "Tessagramdb/Commands/ToolRemark.h"

using T = TGObjectType;

namespace {

class ScaleTool : public ProceduralScenario
{
protected:
    ~ScaleTool() override { gScaleToolSet = {}; }

    /// A hook of 60 × 20 units.
    static TGObject Hook(TGPoint topLeft, double factor = 1)
    {
        // The three points form an open path along the bottom and up the right side, so topLeft is
        // a corner of the bounds but no point of the path.
        return PolyShape({topLeft + TGPoint(0, 20) * factor, topLeft + TGPoint(60, 20) * factor,
                          topLeft + TGPoint(60, 0) * factor});
    }
    void ExpectOf(const Shapes& scene, const std::function<void()>& gesture, const Shapes& result)
    {
        // The player runs after the gesture, so a gesture passed in needs no Run of its own.
        Expect(
            scene, kScaleToolID, [&] { gesture(), player->Run(); }, result);
    }

    const TGObject hook = Hook({200, 100});
    // Halfway along the lower line; the top and left of the bounds have no line that could be hit.
    const TGPoint onHook{230, 120};
};

TEST_F(ScaleTool, AClickScalesAboutTheChosenAnchor)
{
    // Anchors count from the top left, three to a row. Anchor 7 is the middle of the bottom, (230,
    // 120): doubling puts the left edge at 230 - 2 * 30 = 170 and the top at 120 - 2 * 20 = 80.
    const std::pair<short, TGPoint> cases[] = {
        {0, {200, 100}}, {2, {140, 100}}, {3, {200, 90}}, {4, {170, 90}}, {7, {170, 80}}};
    for (const auto& [anchor, topLeft] : cases) {
        gScaleToolSet.AboutChoice = anchor;
        ExpectOf({hook}, [&] { Clicking(onHook); }, {Hook(topLeft, 2)});
    }
}

TEST_F(ScaleTool, OptionTakesTheInverseAndTheObjectAloneEndsSelected)
{
    Given({hook, Hook({400, 300})});
    db->SelectAll();
    Choose(kScaleToolID);
    Hold(Qt::Key_Alt), Click(onHook), LetGo(Qt::Key_Alt);
    // Halved about its centre (230, 110), the hook measures 30 × 10, which puts its top left at
    // (215, 105).
    EXPECT_TRUE(SameShapes(Objects(), {Hook({215, 105}, 0.5), Hook({400, 300})}));
    EXPECT_EQ(db->CalcSelectNum(), 1);
}

TEST_F(ScaleTool, ADoubleClickScalesTwiceAndKeepsTheTool)
{
    Given({LineShape({290, 100}, {310, 100})});
    Choose(kScaleToolID);
    DoubleClick({300, 100});
    // The length goes from 20 to 40 to 80, centred on x = 300.
    EXPECT_TRUE(SameShapes(Objects(), {LineShape({260, 100}, {340, 100})}));
    EXPECT_EQ(Chosen(), kScaleToolID);
}

TEST_F(ScaleTool, APauseBeginsALineThroughOrARectangleRound)
{
    gScaleToolSet.AboutChoice = 0;
    const Shapes scene = {hook, Hook({200, 200}), Hook({400, 200})};
    ExpectOf(scene,
             [&] {
                 // The line at x = 220 crosses the lower sides of the first two hooks; the third
                 // begins at x = 400.
                 Dragging({220, 50}, {220, 300});
             },
             {Hook({200, 100}, 2), Hook({200, 200}, 2), scene[2]});
    gScaleToolSet.FingerScaleByLine = false;
    // The third hook reaches x = 460, beyond the rectangle's edge at 430, and partly enclosed
    // objects aren't scaled.
    ExpectOf(scene, [&] { Dragging({150, 170}, {430, 300}); }, {hook, Hook({200, 200}, 2), scene[2]});
}

TEST_F(ScaleTool, WhatIsMissedLockedCancelledOrUnusableChangesNothing)
{
    ExpectOf({hook}, [&] { db->CurrentList()[0].SetLocked(true), Clicking(onHook); }, {hook});
    ExpectOf({hook}, [&] { Dragging({400, 50}, {400, 300}); }, {hook});
    ExpectOf({hook},
             [&] {
                 // The pointer moves on shortly after the press, before the pause has passed, so
                 // no line is begun.
                 Pressing({220, 50}).After(0.05).Move(At({220, 80})), Releasing({220, 300});
             },
             {hook});
    ExpectOf({hook},
             [&] {
                 Pressing({220, 50}).Move(At({220, 300})), Tapping(Qt::Key_Escape), Releasing({220, 300});
             },
             {hook});
    gScaleToolSet.ScaleAmt = 0.00001;
    ExpectOf({hook}, [&] { Clicking(onHook); }, {hook});
}

TEST_F(ScaleTool, PensFollowWhenAsked)
{
    for (const aScaleWhat what : {kScaleObjects, kScaleObjectsAndPens, kScalePens}) {
        gScaleToolSet.ScaleWhat = what;
        // A fresh copy for each choice keeps the doublings from adding up.
        TGObject object = hook.Copy();
        object.SetLineWidth(3);
        ScaleJob(gScaleToolSet, false).ScaleAnObject(object);
        EXPECT_EQ(ToolRemark().startsWith("Line weights"), what == kScaleObjectsAndPens);
        EXPECT_EQ(object.PenSize(), what == kScaleObjects ? 3 : 6);
        EXPECT_TRUE(SameShape(object, what == kScalePens ? hook : Hook({170, 90}, 2)));
    }
}

TEST_F(ScaleTool, TheTextOfDimensionsFollowsInWholePoints)
{
    // 12 * 0.4 = 4.8 is cut down to 4, but a product just below 12 through rounding must stay 12,
    // and 0.12 is raised to 1.
    const std::pair<double, double> cases[] = {{1.5, 18}, {0.4, 4}, {1 - 1e-12, 12}, {0.01, 1}};
    for (const auto& [factor, size] : cases) {
        TGObject dimension = LineShape({100, 100}, {200, 100}, T::dimLine);
        dimension.SetTextSize(12);
        Scale1ObjectSpecial(dimension, false, factor, factor, {});
        EXPECT_EQ(dimension.TextSize(), size);
        EXPECT_NEAR(dimension.TextRect().Height(), 4 + 1.2 * size, 0.25 * size + 1);
    }
}

TEST_F(ScaleTool, ADatumTellsTheLevelWhereItStandsThen)
{
    TGUnitRecord units = db->EffectiveUnits();
    // With zero at 216, a datum at 288 stands 72 units, which is one inch, below it and reads -1".
    units.SetZeroPt({0, 216});
    db->SetEffectiveUnits__(units);
    ChooseNamed("Datum");
    Clicking({300, 288}).Run();
    const TGObject datum = Objects().at(0).Copy();
    const auto level = [](const TGObject& each) { return each.GroupList()[2].DimText(); };
    EXPECT_EQ(level(datum), "El.^-1\"^");

    Choose(kScaleToolID);
    Clicking({300, 288}).Run();
    EXPECT_TRUE(SameShapes(Objects(), {datum}));
    EXPECT_EQ(level(Objects().at(0)), "El.^-1\"^");

    TGObject scaled = datum.Copy(), moved = datum.Copy();
    // The distance of 72 from the fixed point becomes 216, so the datum moves down by 144 but
    // isn't enlarged, and its text follows the new level.
    Scale1ObjectSpecial(scaled, false, 3, 3, {300, 216});
    moved.Offset(db, {0, 144});
    EXPECT_TRUE(SameShape(scaled, moved));
    EXPECT_EQ(level(scaled), "El.^-3\"^");
}

TEST_F(ScaleTool, TheDialogTakesOnlyFactorsAboveZero)
{
    Choose(kScaleToolID);
    // The refused entries must leave the 1.5 from the first one in place.
    for (const auto& [typed, factor] : {std::pair("150", 1.5), {"0", 1.5}, {"-50", 1.5}}) {
        ChangeOptions(0, [typed](QDialog& dialog) { Enter(dialog, "mScaleText", typed); });
        EXPECT_EQ(gScaleToolSet.ScaleAmt, factor) << typed;
    }
}

TEST_F(ScaleTool, OptionsAreKeptByOKAloneAndSurviveARestart)
{
    const auto change = [&](void (QDialog::*end)()) {
        Clicking(OnDock(0)).Do([end] {
            QDialog& dialog = OpenDialog();
            for (const char* name : {"mFlipBtn", "mBLBtn", "mScaleWhatBtns2", "mClickPauseBtns0"})
                Push(dialog, name);
            EXPECT_FALSE(Find<QWidget>(dialog, "mSampleBox").isVisible());
            (dialog.*end)();
        });
        player->Run();
    };
    Choose(kScaleToolID);
    // The flip button turns 2 into 0.5. If cancelling kept that, the second round would flip it
    // back to 2 and fail below.
    change(&QDialog::reject);
    EXPECT_EQ(gScaleToolSet.ScaleAmt, 2);

    change(&QDialog::accept);
    FernworksDRec().WriteOut();
    // Resetting the settings in memory ensures that the values checked below come from the file.
    gScaleToolSet = {};
    FernworksDRec().ReadIn();
    EXPECT_EQ(gScaleToolSet.ScaleAmt, 0.5);
    EXPECT_EQ(gScaleToolSet.AboutChoice, 6);
    EXPECT_EQ(gScaleToolSet.ScaleWhat, kScalePens);
    EXPECT_FALSE(gScaleToolSet.FingerScaleByLine);
}

} // namespace
