/*
 * Checks how attributes pass between objects, tools and settings: gradients from the tool, its
 * popover and the inspector pane, pen and fill by the eyedropper, and shapes and styles in between
 * by the blend tool. Two boxes with different pens and fills serve as the common material, and the
 * fixture sets the current gradient and the number of blend steps before each test. Option views
 * are built directly and worked through their named controls, while drawing goes through the
 * simulated pointer. Dialogs have to be answered by work that is queued before they open.
 */
#include "Harness/AlertAnswers.h"
#include "Harness/Controls.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Controls/Gradients/TGGradientView.h"
#include "Tessagram/Inspectors/TGHorizontalInspectorView.h"
#include "Tessagram/Inspectors/TGObjectInspectorView.h"
#include "Tessagram/Tools/Attribute/EyeDropperOptions.h"
#include "Tessagram/Tools/Attribute/GradientOptions.h"
#include "Tessagramdb/Attributes/Changes/EyeDropper.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"
#include "Tessagramdb/Operations/Blend.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Text/CreateTextObject.h"
#include "Tessagramdb/Text/TGText.h"
#include "ToolScenario.h"

#include <QAbstractButton>
#include <QComboBox>
#include <QDialog>
#include <QKeyEvent>
#include <QLineEdit>
#include <QListWidget>

#include <numbers>

namespace {

using T = TGObjectType;

class AttributeTools : public ToolScenario
{
protected:
    // Both values live outside the fixture, so each test starts by setting them. The gradient list
    // must not be empty, and several tests count on its first entry being linear.
    AttributeTools()
    {
        SetCurrentGradient(GradientList().front());
        // Four steps mean three new objects, because the last step is the upper object itself.
        TGUserDefaults::SetBlendNumberOfSteps(4);
    }

    static TGObject Styled(TGObject object, double penSize, const TGSharedResource<TGColor>& fill)
    {
        object.SetLineWidth(penSize);
        object.SetFillPattern(kBlackPat());
        object.SetFillColor(fill);
        return object;
    }
    // The signal is sent by hand because Qt emits activated() for a user's choice and not when the
    // index is set in code. The box itself keeps its current entry. A missing title ends this
    // helper but not the test that called it.
    static void ChooseEntry(QWidget& form, const char* popUp, const QString& title)
    {
        auto* const box = form.findChild<QComboBox*>(popUp);
        ASSERT_GE(box->findText(title), 0) << qPrintable(title);
        emit box->activated(box->findText(title));
    }
    // The caller keeps the view alive through the returned pointer. If the result is not stored,
    // the view is gone at the end of the statement.
    static std::unique_ptr<QWidget> Shown(std::unique_ptr<QWidget> view)
    {
        view->show();
        return view;
    }

    // The blend test calculates with these values: pen 1 to 3, fill black to white, left edge 100
    // to 500.
    const TGObject left = Styled(BoxShape(T::rect, {100, 100, 200, 200}), 1, kBlackColor());
    const TGObject right = Styled(BoxShape(T::rect, {500, 100, 600, 200}), 3, kWhiteColor());
};

TEST_F(AttributeTools, GradientIsGivenByAClickAndAimedByADrag)
{
    Given({left});
    Choose(gradientToolID);
    Click({120, 120});
    EXPECT_EQ(Objects()[0].Gradient(), CurrentGradient());
    EXPECT_TRUE(Objects()[0].Selected());

    // The second click finds a gradient on the box, so the tool explains itself in the prompt.
    Choose(gradientToolID);
    Click({120, 120});
    EXPECT_TRUE(window->toolSettingsController()->prompt().startsWith(
        "A click fills only shapes without a gradient"));
    Undo();

    Choose(gradientToolID);
    Drag({110, 190}, {250, 50}); // the angle is measured from the middle, not from the press
    // The release is 100 to the right of and 100 above the middle (150, 150) of the box, which
    // makes 45 degrees.
    EXPECT_DOUBLE_EQ(Objects()[0].Gradient()->GetGradientData().Angle(), std::numbers::pi / 4);
    Choose(gradientToolID);
    Press({110, 190});
    // The release at (153, 20) is about 1.3 degrees off the vertical through the middle. Shift
    // brings it to exactly pi / 2, which the narrow tolerance confirms.
    Hold(Qt::Key_Shift);
    Release({153, 20});
    LetGo(Qt::Key_Shift);
    EXPECT_NEAR(Objects()[0].Gradient()->GetGradientData().Angle(), std::numbers::pi / 2, 1e-9);

    for (int step = 0; step < 3; ++step)
        Undo();
    EXPECT_FALSE(Objects()[0].Gradient());
}

TEST_F(AttributeTools, AnAltDragOpensTheGradientOnceAndCancelLeavesNoStep)
{
    Given({left});
    const quint64 place = UndoPlace();
    // The cancelled round comes first, so the undo place from before the loop serves for both:
    // unchanged after Cancel, changed after OK.
    for (const bool isAccepted : {false, true}) {
        int windows = 0;
        Choose(gradientToolID);
        Press({110, 190});
        Hold(Qt::Key_Alt);
        Move({180, 120});
        // The release and the answer to the dialog are both queued before Run(), because the
        // dialog has to be worked while it is open. Counting in the second part shows whether it
        // opened once.
        player->Release(At({250, 50})).Do([&] {
            QDialog& dialog = OpenDialog();
            ++windows;
            Push(dialog, "kindControl1");
            isAccepted ? dialog.accept() : dialog.reject();
        });
        player->Run();
        LetGo(Qt::Key_Alt);
        EXPECT_EQ(windows, 1);
        EXPECT_EQ(UndoPlace() != place, isAccepted);
        EXPECT_EQ(bool(Objects()[0].Gradient()), isAccepted);
    }
    EXPECT_EQ(Objects()[0].Gradient()->GetGradientData().Type(), kRadialGradient);
    // The kind chosen in the dialog belongs to the object. The current gradient, which the tool
    // gives next, stays linear.
    EXPECT_EQ(CurrentGradient()->GetGradientData().Type(), kLinearGradient);
}

TEST_F(AttributeTools, RadialOriginIsAShareOfTheBoundsAlsoOfFlatOnes)
{
    // Button 1 switches the tool to radial gradients. The strip can go at once, since the setting
    // outlasts it.
    Shown(GradientToolOptions())->findChild<QAbstractButton*>("kindControl1")->click();
    Given({left, PolyShape({{300, 100}, {300, 150}, {300, 200}})});
    for (const TGPoint& press : {TGPoint(150, 150), TGPoint(300, 180)}) {
        Choose(gradientToolID);
        Drag(press, {250, 125});
    }
    // The box spans 100 to 200 both ways, so (250, 125) gives (250 - 100) / 100 = 1.5 and (125 -
    // 100) / 100 = 0.25. Shares beyond 1 are kept, which lets the origin lie outside the object.
    EXPECT_EQ(Objects()[0].Gradient()->GetGradientData().Start(), TGPoint(1.5, 0.25));
    // The upright polyline has no width to divide by, so its horizontal share is 0.5. The vertical
    // one is 0.25 as before.
    EXPECT_EQ(Objects()[1].Gradient()->GetGradientData().End(), TGPoint(0.5, 0.25));
}

// A single line has no inside to fill. The polyline in the test above does take a gradient,
// although it is just as flat.
TEST_F(AttributeTools, GradientToolLeavesLinesAlone)
{
    const Shapes scene{LineShape({100, 100}, {200, 100})};
    Expect(scene, gradientToolID, {{150, 100}}, scene);
}

// The chosen entry supplies the gradient, but the kind that is switched on, here linear, overrides
// its own. The box shows the name through the strip's own handling, since ChooseEntry() merely
// sends the signal.
TEST_F(AttributeTools, SavedGradientTakesTheKindThatIsOn)
{
    const auto strip = Shown(GradientToolOptions());
    ChooseEntry(*strip, "gradientSelectorPopup", "Sphere");
    EXPECT_EQ(CurrentGradient()->GetGradientData().Type(), kLinearGradient);
    EXPECT_EQ(strip->findChild<QComboBox*>()->currentText(), "Sphere");
}

TEST_F(AttributeTools, GradientsAreSavedAndDeletedFromThePopover)
{
    const Gradients before = GradientList();
    const auto popover = Shown(GradientToolPopover());
    const auto inDialog = [&](const char* entry, const std::function<void(QDialog&)>& work) {
        // The timer is set before the entry is chosen, because choosing opens a dialog that holds
        // up the caller. Its event loop then runs the timer. The captured references stay valid,
        // as the call returns after the dialog has closed.
        QTimer::singleShot(0, [&] {
            auto& dialog = OpenDialog();
            work(dialog);
            dialog.accept();
        });
        ChooseEntry(*popover, "gradientSelectorPopup", entry);
    };
    inDialog("Save...", [](QDialog& dialog) { Enter(dialog, {}, "A mine"); });
    // The deletion below takes row 0 and so depends on the new gradient standing first.
    EXPECT_EQ(GradientList().front()->Name(), "A mine");
    EXPECT_EQ(CurrentGradient(), GradientList().front());

    const AlertAnswers confirmation({"Delete Gradients"});
    inDialog("Delete...", [](QDialog& dialog) { dialog.findChild<QListWidget*>()->setCurrentRow(0); });
    EXPECT_EQ(GradientList(), before);
    // Deleting removes the gradient from the list, but it remains the current one.
    EXPECT_EQ(CurrentGradient()->Name(), "A mine");
}

TEST_F(AttributeTools, EscapeClosesThePopover)
{
    const auto strip = Shown(GradientToolOptions());
    strip->findChild<QAbstractButton*>("fullSettingsButton")->click();
    ASSERT_TRUE(QApplication::activePopupWidget());
    QKeyEvent escape(QEvent::KeyPress, Qt::Key_Escape, {});
    // The key goes to a combo box inside the popover, as it would with the focus there, and must
    // still close the popover.
    QApplication::sendEvent(QApplication::activePopupWidget()->findChild<QComboBox*>(), &escape);
    EXPECT_FALSE(QApplication::activePopupWidget());
}

TEST_F(AttributeTools, PaneGivesAndTakesGradients)
{
    Given({left, LineShape({0, 0}, {50, 50})});
    db->SelectAll();
    ShowNewSelection(db);
    const auto pane = FindInspectorKind(TGAssignedUUID::attributeSettingsID)->controllerWithDB(db);
    pane->view()->show();
    // The choice applies to the whole selection, but the line in it takes no gradient. "None" is a
    // step of its own, so one Undo brings the gradient back.
    ChooseEntry(*pane->view(), "gradientPopUp", "Sky");
    ASSERT_TRUE(Objects()[0].Gradient());
    EXPECT_EQ(Objects()[0].Gradient()->Name(), "Sky");
    EXPECT_FALSE(Objects()[1].Gradient());
    ChooseEntry(*pane->view(), "gradientPopUp", "None");
    EXPECT_FALSE(Objects()[0].Gradient());
    Undo();
    EXPECT_TRUE(Objects()[0].Gradient());
}

TEST_F(AttributeTools, EyedropperHandsOnWhatIsSwitchedOn)
{
    const auto options = Shown(EyeDropperOptions(Form::Strip));
    // Everything is switched on first and the fill is changed afterwards. In the other order the
    // first button would overrule the second.
    options->findChild<QAbstractButton*>("allButton")->click();
    options->findChild<QAbstractButton*>("fillSettingsControl0")->click();
    options->hide();
    Show(document);
    Given({left, right});
    Choose(eyeDropperToolID);
    Hold(Qt::Key_Alt);
    // A click with Alt picks up the style of the right box, and the plain click hands it to the
    // left one. The pen goes from 1 to 3 while the fill stays black.
    Click({550, 150});
    LetGo(Qt::Key_Alt);
    Click({150, 150});
    EXPECT_EQ(Objects()[0].PenSize(), 3);
    EXPECT_EQ(Objects()[0].FillColor(), kBlackColor());
    Undo();
    EXPECT_EQ(Objects()[0].PenSize(), 1);
}

TEST_F(AttributeTools, LiveEyedropperRestylesTheLineThatIsBeingDrawn)
{
    Given({right});
    Choose(lineToolID);
    Click({100, 300});
    // Meta and Alt together borrow the eyedropper while the line is under way. The click on the
    // box must not count as an end of the line, which still runs from (100, 300) to (300, 300).
    Hold(Qt::Key_Meta);
    Hold(Qt::Key_Alt);
    Click({550, 150});
    LetGo(Qt::Key_Alt);
    LetGo(Qt::Key_Meta);
    Click({300, 300});
    EXPECT_TRUE(SameShapes(Objects(), {right, LineShape({100, 300}, {300, 300})}));
    EXPECT_EQ(Objects().back().PenSize(), 3);
}

TEST_F(AttributeTools, LiveEyedropperTakesTheColorOfTheLetters)
{
    TGObject title;
    CreateTextObject(u"HHH"_qs, 24, false, false, 0, {100, 100}, title);
    title.TextData()->SetTextColor(kRedColor());
    Given({title});
    Choose(lineToolID);
    Hold(Qt::Key_Meta);
    Hold(Qt::Key_Alt);
    // With three equal letters the middle of the bounds falls within the second one. The color of
    // the letters becomes the pen color of the line tool.
    Click(title.Bounds().MidPt());
    LetGo(Qt::Key_Alt);
    LetGo(Qt::Key_Meta);
    EXPECT_EQ(CurrentTool()->PenColor(), kRedColor());
}

// The upper box is clicked first, yet the results are expected in list order from the lower to the
// upper, so the order of the clicks has no effect.
TEST_F(AttributeTools, BlendStepsLieBetweenTheTwoFromLowerToUpper)
{
    Given({left, right});
    Choose(blendObjectsToolID);
    Clicks({{550, 150}, {150, 150}});
    const Shapes objects = Objects();
    ASSERT_EQ(objects.size(), 5u);
    // These are the quarters of 65535 cut down to whole numbers, such as 16383 for 16383.75. The
    // pen grows by 0.5 a step, from 1 to 3.
    const quint16 grays[] = {0, 16383, 32767, 49151, 65535};
    for (int i = 0; i < 5; ++i) {
        EXPECT_EQ(objects[i].Bounds(), TGRect(100 + 100 * i, 100, 200 + 100 * i, 200));
        EXPECT_DOUBLE_EQ(objects[i].PenSize(), 1 + i / 2.0);
        EXPECT_NEAR(objects[i].FillColor()->Color().Red() * 65535, grays[i], 1e-6);
        EXPECT_FALSE(objects[i].Selected());
    }
    EXPECT_NEAR(TotalLength({objects[2]}), 400, 1e-9);
    // All the new objects make up a single undo step.
    Undo();
    EXPECT_EQ(Objects().size(), 2u);
}

TEST_F(AttributeTools, BlendRepeatsThePointsOfTheSimplerObject)
{
    TGUserDefaults::SetBlendNumberOfSteps(2);
    const TGObject line = LineShape({100, 100}, {300, 100});
    const TGObject zigzag = PolyShape({{100, 300}, {200, 400}, {300, 300}, {400, 400}, {500, 300}});
    // The middle of the line counts as a point too. Against the five points of the zigzag the line
    // offers h 100, 200, 200, 300 and 300, and two steps leave one object halfway. Its second
    // point, for instance, lies between (200, 100) and (200, 400), at (200, 250).
    Expect({line, zigzag}, blendObjectsToolID, {{120, 100}, {150, 350}},
           {line, PolyShape({{100, 200}, {200, 250}, {250, 200}, {350, 250}, {400, 200}}), zigzag});
}

TEST_F(AttributeTools, BlendOfContoursDoesNotAskWhichWayTheyWereDrawn)
{
    TGUserDefaults::SetBlendNumberOfSteps(2);
    const TGObject low = LineShape({100, 100}, {300, 100});
    // The upper line is given in both directions. If points were paired strictly as drawn, the
    // second would collapse the blend into its middle.
    for (const TGObject& high : {LineShape({100, 300}, {300, 300}), LineShape({300, 300}, {100, 300})})
        Expect({low, high}, blendObjectsToolID, {{120, 100}, {150, 300}},
               {low, PolyShape({{100, 200}, {200, 200}, {300, 200}}), high});
    const TGObject wall = LineShape({100, 300}, {100, 100});
    // Here (100, 100) is paired with (100, 300), and (300, 100) with (100, 100), which gives the
    // ends (100, 200) and (200, 100).
    Expect({low, wall}, blendObjectsToolID, {{120, 100}, {100, 250}},
           {low, PolyShape({{100, 200}, {150, 150}, {200, 100}}), wall});
}

TEST_F(AttributeTools, BlendOfClosedShapesIsClosedAndNotTwisted)
{
    const auto ring = [](double left) {
        return PolyShape({{left, 100}, {left + 100, 100}, {left + 100, 200}, {left, 200}, {left, 100}},
                         T::smooth);
    };
    const auto oval = [](double left, double width) {
        return BoxShape(T::oval, {left, 100, left + width, 200});
    };
    // The type in between follows from the two objects: an oval and a rectangle give a polygon,
    // two smooth ones stay smooth, two Bézier curves stay Bézier. The last pair is turned into
    // curves by a command, which needs both selected.
    const std::tuple<TGObject, TGObject, T> cases[] = {{oval(100, 100), right, T::poly},
                                                       {ring(100), ring(500), T::smooth},
                                                       {oval(100, 100), oval(450, 200), T::bez}};
    for (const auto& [lower, upper, between] : cases) {
        db->Clear();
        Given({lower, upper});
        db->SelectAll();
        if (between == T::bez)
            PerformCommand(cmdPolyToBez);
        Choose(blendObjectsToolID);
        Clicks({{150, 100}, {550, 100}});
        const Shapes objects = Objects();
        ASSERT_EQ(objects.size(), 5u);
        for (int step = 1; step < 4; ++step) {
            EXPECT_EQ(objects[step].ObjectType(), between);
            EXPECT_TRUE(objects[step].Closed());
            // A twisted blend would shrink towards its middle and be shorter than the smaller
            // contour. The margin is needed where both lengths are equal, as with the two rings.
            EXPECT_GT(TotalLength({objects[step]}), TotalLength({objects[0]}) - 0.01);
            EXPECT_LT(TotalLength({objects[step]}), TotalLength({objects[4]}) + 0.01);
        }
    }
}

// Nothing is made when the first or the second click misses, nor when both hit the same box.
TEST_F(AttributeTools, BlendNeedsTwoObjectsOfTheCurrentLayer)
{
    const Shapes scene{left, right};
    Expect(scene, blendObjectsToolID, {{400, 400}}, scene);
    Expect(scene, blendObjectsToolID, {{150, 150}, {400, 400}}, scene);
    Expect(scene, blendObjectsToolID, {{150, 150}, {120, 120}}, scene);
    // This list holds a copy of the box outside the current layer's list, so the blend must be
    // refused even though both objects exist.
    const TGObjectList elsewhere(db, right);
    EXPECT_FALSE(BlendObjects(db, db->CurrentList().FirstObject(), elsewhere.FirstObject()));
}

} // namespace
