/*
 * Exercises tools that pick, copy or change the look of objects and tools that add notes, and
 * checks that their work can be undone. The fixture adds helpers to run a menu command, answer a
 * tool's options dialog and replay a list of steps. That replay carries each step on from the
 * state the one before it left, so later steps rely on objects made earlier. The tests read the
 * outcome from the objects, their texts and the place in the undo history.
 */
#include "Harness/Controls.h"
#include "TessagramPro/DialogAnswers.h"
#include "TessagramPro/DimensionScenario.h"
#include "TessagramPro/Runtime/ToolServices.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGDashedLine.h"
#include "Tessagramdb/Attributes/TGGradient.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "scenarios/MenuWalk.h"

#include <QAbstractButton>
#include <QMenuBar>

namespace {

using T = TGObjectType;

class LikenessAndNotes : public DimensionScenario
{
protected:
    // Puts the tool of the test down while the window and drawing of the base class still exist,
    // as a derived destructor runs before that of its base.
    ~LikenessAndNotes() override { Choose(selectionToolID); }

    void Command(const QString& title)
    {
        for (TGMenuItem* const item : ItemsOf(*window->menuBar()))
            if (item->Title() == title)
                return item->trigger();
        FAIL() << title.toStdString() << " is grey";
    }
    /// Opens the options of the current tool, changes them and clicks OK.
    void ChangeToolOptions(const std::function<void(FWDialog&)>& change)
    {
        // The answer has to be in place before the dialog is called, since the call opens it and
        // waits.
        Answer([change](FWDialog& dialog) {
            change(dialog);
            dialog.OKPressed();
        });
        CallCurrentToolDialog(db);
    }
    static void Tick(FWDialog& dialog, const QString& text)
    {
        // Matches the whole text and clicks the first such button. A click toggles a check box, so
        // ticking the same one twice restores it.
        for (auto* const button : dialog.findChildren<QAbstractButton*>())
            if (button->text() == text)
                return button->click();
        FAIL() << "no " << text.toStdString();
    }
    /// Each function must make a single undo step, which can be undone and redone.
    void ExpectSteps(const std::vector<std::function<void()>>& steps)
    {
        // Holds the state before the first step and then the one after each step, so the last but
        // one entry is what undo must bring back and the last what redo must.
        std::vector<std::vector<TGObject>> states{Objects()};
        for (const auto& step : steps) {
            const quint64 before = UndoPlace();
            step();
            states.push_back(Objects());
            Undo();
            // One undo must return to the place noted before the step; a step that recorded two
            // would stop short of it.
            EXPECT_EQ(UndoPlace(), before) << "step " << states.size() - 1;
            EXPECT_TRUE(Identical(Objects(), states.end()[-2])) << "step " << states.size() - 1;
            Redo();
            EXPECT_TRUE(Identical(Objects(), states.back())) << "step " << states.size() - 1;
        }
    }
};

TGObject Pen(TGObject line, const TGSharedResource<TGColor>& color, bool dashed)
{
    // The line is passed by value, so the caller's object stays as it was and the changed copy is
    // returned.
    line.SetPenColor(color);
    if (dashed)
        line.SetDash(TGSharedResource<TGDashedLine>(TGDashedLine(0, 0, {10, 5})));
    return line;
}

TGObject Level(double v)
{
    return LineShape({100, v}, {500, v});
}

} // namespace

TEST_F(LikenessAndNotes, WorksOnAllDashedRedLinesAndDrawsMoreOfThem)
{
    Given({Pen(Level(50), kRedColor(), true), Pen(Level(100), kRedColor(), false),
           Pen(Level(150), kBlackColor(), true), Pen(Level(200), kRedColor(), true),
           Pen(Level(250), kRedColor(), true), Pen(Level(300), kRedColor(), true)});
    db->CurrentList()[4].SetHidden(true);
    db->CurrentList()[5].SetLocked(true);
    Choose(fwMagicWandToolID);
    const auto tickDash = [](FWDialog& dialog) { Tick(dialog, u"Dash"_qs); };
    ChangeToolOptions(tickDash);
    Click({200, 50});
    EXPECT_EQ(Selected(), "x--x--");

    db->AddLayer();
    db->ChangeCurrentLayer(1);
    Choose(lineToolID);
    // The current layer is the new, empty one. Matching the line at 200 must switch to its layer
    // and take over its pen, so the line drawn next is red and dashed too and the wand finds it as
    // the seventh.
    player->Do([this] { Command(u"Match"_qs); });
    Clicking({200, 200}).Run();
    EXPECT_EQ(db->CurrentLayerIndex(), 0);
    Drag({100, 350}, {500, 350});
    Choose(fwMagicWandToolID);
    Click({200, 350});
    EXPECT_EQ(Selected(), "x--x--x");
    // Clicks the option a second time, which turns it back to what it was before the test.
    ChangeToolOptions(tickDash);
}

TEST_F(LikenessAndNotes, PutsNotesOnAPart)
{
    Given({BoxShape(T::rect, {100, 100, 388, 300})});
    const auto draw = [this](const QString& tool, const TGPoint& from, const TGPoint& to) {
        // The tool and points are captured by value because the returned step runs after the
        // parameters of this lambda are gone.
        return [=, this] {
            ChooseNamed(tool);
            const size_t before = Objects().size();
            Drag(from, to);
            EXPECT_GT(Objects().size(), before) << tool.toStdString();
        };
    };
    ExpectSteps({draw(u"Dual Dimension, Line"_qs, {100, 340}, {388, 340}),
                 [this] {
                     ChooseNamed(u"Tolerance Needle"_qs);
                     // The needle changes the text of the dimension drawn by the step before, so
                     // the texts are compared here and not the number of objects.
                     const QStringList before = Values();
                     Click({110, 340});
                     EXPECT_NE(Values(), before);
                 },
                 draw(u"Surface Texture"_qs, {200, 100}, {250, 95}),
                 draw(u"Leader Line"_qs, {450, 60}, {388, 120}),
                 draw(u"Scale Bar"_qs, {100, 420}, {388, 420}),
                 [this] {
                     ChooseNamed(u"Date Stamp"_qs);
                     Click({500, 450});
                 }});
    EXPECT_TRUE(Values().back().contains(QLocale().toString(QDate::currentDate(), QLocale::ShortFormat)));
}

TEST_F(LikenessAndNotes, FinishesAHouse)
{
    TGUnitRecord units(kMetres, 2);
    units.SetScale(50);
    db->SetDefaultUnits(units);
    const TGPoint window(200, 160);
    constexpr double kWindow = 40;
    const TGObject gable = PolyShape({{50, 250}, {50, 150}, {200, 30}, {350, 150}, {350, 250}, {50, 250}});
    TGObject sky = BoxShape(T::rect, {400, 30, 680, 250});
    sky.SetFillPattern(kBlackPat());
    sky.SetGradient(TGSharedResource<TGGradient>(TGGradient()));
    const std::vector<TGObject> walls{LineShape({50, 300}, {50, 450}), LineShape({150, 300}, {150, 450}),
                                      LineShape({20, 350}, {300, 350}), LineShape({20, 430}, {300, 430})};
    // The order matters for the indices below: gable 0, window 1, sky 2, then the two circles and
    // the walls.
    std::vector<TGObject> house{gable, CircleShape(window, kWindow), sky, CircleShape({500, 380}, 80),
                                CircleShape({500, 380}, 20)};
    house.insert(house.end(), walls.begin(), walls.end());
    Given(house);

    ExpectSteps({[&] {
                     Choose(fwPatternToolID);
                     // The point is inside the gable but outside the window, so the bricks must
                     // fill the one and leave out the other.
                     Click({60, 200});
                     ASSERT_EQ(Objects().size(), house.size() + 1);
                     const TGPolygonRef outline = gable.PolygonRef();
                     for (const TGObject& brick : Objects()[1].GroupList()) {
                         const TGPolygonRef piece = BuildObjectPoly(&brick, 1);
                         // The product is zero for a corner inside the gable; one outside may be
                         // off its outline by less than 0.01.
                         for (const TGPoint& corner : piece.Points())
                             EXPECT_LT(DistanceTo(outline.Points(), corner) * !outline.Contains(corner),
                                       0.01);
                         // A brick cut by the round window can have the middle of its bounds
                         // slightly inside the circle, so 36 of the 40 units are asked for.
                         EXPECT_GT(LineLength(brick.Bounds().MidPt(), window), kWindow * 0.9);
                     }
                 },
                 [&] {
                     Choose(fwGradientFillToolID);
                     const size_t before = sky.Gradient()->GetGradientData().Colors().size();
                     Click({600, 140});
                     // The bricks were put in at index 1, which moved the sky from 2 to 3.
                     EXPECT_EQ(Objects()[3].Gradient()->GetGradientData().Colors().size(), before + 1);
                 },
                 [&] {
                     Choose(fwBlendToolID);
                     const size_t before = Objects().size();
                     // The drag goes from the edge of the small circle, 500 + 20, to that of the
                     // large one, 500 + 80, and the dialog that follows is accepted.
                     Dragging({520, 380}, {580, 380}).Do([] { OpenDialog<FWDialog>().OKPressed(); });
                     player->Run();
                     EXPECT_GT(Objects().size(), before);
                 },
                 [&] {
                     ChooseNamed(u"Area Label"_qs);
                     Drag({50, 350}, {150, 430});
                     EXPECT_TRUE(Values().back().contains(u'x'));
                 },
                 [&] {
                     Choose(fwHatchetToolID);
                     // The walls at 50 and 150 cross this line, which runs from 20 to 300. The
                     // piece between them is cut out, leaving one from 150 to 300.
                     Click({100, 350});
                     EXPECT_TRUE(std::ranges::any_of(Objects(), [](const TGObject& object) {
                         return SameShape(object, LineShape({150, 350}, {300, 350}));
                     }));
                 }});
}

TEST_F(LikenessAndNotes, TurnsADrawingBlackForTheCopier)
{
    Given({Pen(Level(50), kRedColor(), true)});
    db->CurrentLayer()->SetColor(kGreenColor());
    db->AddLayer();
    db->ChangeCurrentLayer(1);
    Given({Pen(Level(100), kRedColor(), true)});
    db->CurrentLayer()->SetColor(kRedColor());
    const quint64 before = UndoPlace();
    // Both layers have a colour of their own and a red line. The command must reach the layer that
    // is not current too, and count as one step.
    Command(u"Black Color for All"_qs);
    for (const size_t layer : {0, 1}) {
        db->ChangeCurrentLayer(layer);
        EXPECT_EQ(Objects()[0].PenColor(), kBlackColor());
        EXPECT_FALSE(db->CurrentLayer()->LayerHasCustomColor());
    }
    Undo();
    EXPECT_EQ(UndoPlace(), before);
    for (const size_t layer : {0, 1}) {
        db->ChangeCurrentLayer(layer);
        EXPECT_EQ(Objects()[0].PenColor(), kRedColor());
        // Switches the layer's colour on with the value it still holds, which shows that green and
        // red were not lost.
        db->CurrentLayer()->SetLayerColor(true, db->CurrentLayer()->Color());
        EXPECT_EQ(db->CurrentLayer()->Color(), layer ? kRedColor() : kGreenColor());
    }
}
