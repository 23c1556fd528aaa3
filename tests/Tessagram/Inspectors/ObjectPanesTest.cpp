/*
 * Puts one inspector pane at a time into the main window, selects shapes, types and clicks in the
 * controls, and then compares the objects, the undo position and what the controls show. Open()
 * has to come before the helpers that look up a control, since these search the current pane by
 * object name. Select() adds an object to those already there, and they stay selected, so two
 * calls in a row make a selection of two. With nothing selected, the attribute and dimension panes
 * work on the settings of the tool instead, and several tests switch between the two on purpose.
 */
#include "Harness/AlertAnswers.h"
#include "Harness/Controls.h"
#include "Harness/ShownValues.h"
#include "Platform/Defaults.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Controls/TGAttributeButton.h"
#include "Tessagram/Inspectors/AttributePane.h"
#include "Tessagram/Inspectors/AttributeStyles.h"
#include "Tessagram/Inspectors/TGObjectInspectorView.h"
#include "Tessagramdb/Attributes/Changes/ChangeAttributes.h"
#include "Tessagramdb/Attributes/TGAttributeStyle.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Attributes/TGShadow.h"
#include "Tessagramdb/Attributes/Tables/SharedResourceTable.h"
#include "Tessagramdb/Attributes/Tables/TGAttributeTables.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/Dimensions/DimensionText.h"
#include "Tessagramdb/Dimensions/EditDimensions.h"
#include "Tessagramdb/Dimensions/MakeDimensions.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"
#include "Tessagramdb/Preferences/TGMoveSettings.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Text/CreateTextObject.h"
#include "Tessagramdb/Text/TGText.h"
#include "scenarios/Scenario.h"

#include <QDialog>
#include <QMenu>
#include <QTimer>

using namespace TGAssignedUUID;
using Shows = TGAttributeButton::Shows;

namespace {

class ObjectPanes : public Scenario
{
protected:
    void Open(QLatin1String uuid)
    {
        // Inches at a scale of 72 make one unit as long as one point, and no unit is written out.
        // A length typed as 3 is therefore 3 in the coordinates of the drawing, and the expected
        // values need no conversion.
        TGUnitRecord points(kInches, 0);
        points.SetScale(72);
        points.SetShowUnits(false);
        db->SetDefaultUnits(points);
        pane = FindInspectorKind(uuid)->controllerWithDB(db);
        // setParent() hides a widget, so show() has to come after it.
        pane->view()->setParent(window);
        pane->view()->show();
        player->Run();
    }
    // The object is taken by value, so marking it as selected leaves the caller's own unmarked.
    void Select(TGObject object)
    {
        object.Select();
        Given({object});
        ShowNewSelection(db);
        player->Run();
    }
    // Starts from box as it is at the time of the call and changes the pen size alone, so the two
    // differ in nothing but their line weight.
    TGObject Heavy() const
    {
        TGAttributeRec attributes = box.Attributes();
        attributes.SetPenSize(5);
        TGObject heavy = box;
        heavy.SetAttributes(attributes);
        return heavy;
    }
    // The name must be that of a child of type T in the open pane, because the result of
    // findChild() is dereferenced as it is.
    template <typename T>
    T& Control(const char* outlet)
    {
        return *pane->view()->findChild<T*>(outlet);
    }
    // The cast is unchecked, so this is only for outlets that are attribute buttons.
    Shows Showing(const char* outlet)
    {
        return static_cast<TGAttributeButton&>(Control<QToolButton>(outlet)).Showing();
    }
    void Push(const char* outlet)
    {
        Control<QAbstractButton>(outlet).click();
        player->Run();
    }
    // Replaces the old text as a user would, and Return commits it. An empty text is a value too:
    // Delete has emptied the field by then. In the move pane, Return also makes the move.
    void Enter(const char* outlet, const QString& text)
    {
        Control<QLineEdit>(outlet).setFocus();
        Control<QLineEdit>(outlet).selectAll();
        Key(Qt::Key_Delete);
        Type(text);
        Key(Qt::Key_Return);
    }

    // A second Open() in the same test destroys the earlier pane, and references obtained from
    // Control() go with it.
    std::unique_ptr<TGObjectInspectorView> pane;
    // A rectangle 100 wide and 50 high that serves as a template. Tests change it before they pass
    // it to Select(), and objects already in the drawing are not affected by that.
    TGObject box = BoxShape(TGObjectType::rect, {10, 20, 110, 70});
};

} // namespace

TEST_F(ObjectPanes, AttributesAreTheToolsUntilSomethingIsSelected)
{
    Open(attributeSettingsID);
    Choose(lineToolID);
    player->Run();
    // Nothing is selected yet, so the pane describes the tool: a line has a weight, but nothing
    // that could be filled.
    EXPECT_EQ(Showing("lineWeightButton"), Shows::attribute);
    EXPECT_EQ(Showing("fillColorButton"), Shows::notApplicable);
    for (const QString& line : Control<QToolButton>("penColorButton").toolTip().split(u'\n'))
        EXPECT_LT(line.size(), 90) << "plain tips are not wrapped";
    Choose(parallelLineToolID);
    player->Run();
    EXPECT_EQ(Showing("fillColorButton"), Shows::attribute) << "a wall is filled between its faces";
    EXPECT_EQ(Showing("hatchButton"), Shows::notApplicable);
    Select(box);
    // The rectangle could have a hatch but has none, which is not the same as the notApplicable of
    // the wall above.
    EXPECT_EQ(Showing("hatchButton"), Shows::none);
    Select(Heavy());
    // Both boxes are selected now. Their pens differ, and their colors are the same.
    EXPECT_EQ(Showing("lineWeightButton"), Shows::multiple);
    EXPECT_EQ(Showing("penColorButton"), Shows::attribute);
}

TEST_F(ObjectPanes, ACopyHasTheLineWeightOfItsOriginal)
{
    Open(attributeSettingsID);
    // 0.35 mm is 0.35 * 72 / 25.4, about 0.9921 points, with no short decimal form. If the weight
    // were rounded on its way through the clipboard, copy and original would differ and the button
    // would show multiple.
    box.SetLineWidth(0.35 * 72 / 25.4);
    Select(box);
    Keys({Qt::Key_Control, Qt::Key_C});
    Keys({Qt::Key_Control, Qt::Key_V});
    db->SelectAll();
    player->Run();
    ASSERT_EQ(db->CountSelected(), 2u);
    EXPECT_EQ(Showing("lineWeightButton"), Shows::attribute);
}

TEST_F(ObjectPanes, ATextHasTheColorOfTheLinesThatWereGivenTheSame)
{
    Open(attributeSettingsID);
    // Parts such as 252 / 255 have no exact binary form. If the color lost precision in Flatten()
    // and Unflatten(), that of the text would no longer equal that of the box, and the button
    // would show more than one.
    const TGSharedResource<TGColor> amber(TGColor(Platform::Color(252 / 255., 171 / 255., 5 / 255.)));
    TGObject text, pasted;
    CreateTextObject(u"Amber"_qs, 12, false, false, 0, {0, 0}, text);
    text.TextData()->SetTextColor(amber);
    pasted.Unflatten(text.Flatten());
    box.SetPenColor(amber);
    Select(box);
    Select(pasted);
    EXPECT_EQ(Showing("penColorButton"), Shows::attribute);
}

TEST_F(ObjectPanes, ATypedAttributeIsOneStep)
{
    Open(attributeSettingsID);
    Select(box);
    // The box already in the drawing stays without a hatch, and the second gets one. The typed
    // scale must reach the second and must not give a hatch to the first.
    box.SetHatch(GHatchTable()->back());
    Select(box);
    Enter("hatchScaleField", "3");
    EXPECT_FALSE(Objects()[0].Hatch());
    EXPECT_EQ(Objects()[1].Hatch()->AbsoluteScale(), 3);
    // Two objects change at once, so a single Undo() that leads back to this place proves that
    // they share one step.
    const quint64 before = UndoPlace();
    Enter("penAlphaField", "40");
    // The field counts in percent and the object in fractions: 40 becomes 0.4.
    EXPECT_EQ(Objects()[0].Attributes().PenAlpha(), 0.4);
    Undo();
    player->Run();
    EXPECT_EQ(UndoPlace(), before);
    EXPECT_EQ(Control<QLineEdit>("penAlphaField").text(), "100");
}

TEST_F(ObjectPanes, AGroupLooksAsItsMembersDo)
{
    Open(attributeSettingsID);
    Select(Heavy());
    db->GroupSelected();
    ChangeSelectionOrTools(db, [this] { DoSetPenColor(db, kRedColor()); });
    Enter("penAlphaField", "40");
    // The selected object is the group, but the pen of 5 belongs to its member. The color was
    // given to the group as a whole and must be read back in the same way.
    EXPECT_EQ(AttributesInView(db).First().PenSize(), 5);
    EXPECT_EQ(AttributesInView(db).First().PenColor(), kRedColor());
    EXPECT_EQ(Control<QLineEdit>("penAlphaField").text(), "40");

    box.SetHatch(GHatchTable()->back());
    Select(box);
    EXPECT_TRUE(Control<QWidget>("hatchAngleField").isVisibleTo(pane->view()));
    // The new group holds the earlier group and the hatched box. The pane has to look two levels
    // down to find the pen of 5 beside the thinner one, and it must still offer the fields of the
    // hatch.
    db->SelectAll();
    db->GroupSelected();
    player->Run();
    EXPECT_EQ(Showing("lineWeightButton"), Shows::multiple);
    EXPECT_TRUE(Control<QWidget>("hatchAngleField").isVisibleTo(pane->view()));
}

TEST_F(ObjectPanes, AHatchShowsTheLineWeightThatItIsDrawnWith)
{
    Open(attributeSettingsID);
    // Makes a pattern with one line for each pen, empties the drawing, and selects a box hatched
    // with that pattern. The emptying keeps boxes of earlier calls out of the selection, where
    // their weights would mix with the new one.
    const auto selectHatched = [this](std::initializer_list<double> pens, double scale = 1) {
        TGObject pattern(TGObjectType::grp);
        for (const double pen : pens) {
            TGObject line = LineShape({0, 0}, {9, 9});
            line.SetLineWidth(pen);
            pattern.GroupList().Append(nullptr, line);
        }
        db->SelectAll();
        db->DeleteUndoSelected();
        TGHatchRecord hatch(pattern);
        hatch.SetHatchType(TGHatchType::vector);
        hatch.SetAbsoluteScale(scale);
        box.SetHatch(TGSharedResource<TGHatchRecord>(hatch));
        Select(box);
    };
    QLineEdit& weight = Control<QLineEdit>("hatchWeightField");
    selectHatched({0.37, 0.37});
    EXPECT_EQ(weight.text(), "0.37 pt");
    selectHatched({0.37, 0.37}, 2);
    EXPECT_EQ(weight.text(), "0.74 pt") << "the pattern's own pens grow with it";
    // Pens of 0.37 and 2 have no weight in common, so the field is empty. A typed weight then
    // holds for the whole hatch and does not grow with its scale of 2: 0.25 mm is 0.25 * 72 / 25.4
    // = 0.7087 pt.
    selectHatched({0.37, 2}, 2);
    EXPECT_EQ(weight.text(), "");
    Enter("hatchWeightField", "0.25 mm");
    EXPECT_NEAR(Objects()[0].Hatch()->HatchLineWeight(), 0.7087, 1e-4);
    EXPECT_EQ(weight.text(), "0.7087 pt");
    // This can't be read as a length, so the hatch keeps its weight and Escape brings the last
    // good text back.
    Enter("hatchWeightField", "3 ells");
    Key(Qt::Key_Escape);
    EXPECT_EQ(weight.text(), "0.7087 pt");
}

TEST_F(ObjectPanes, ATextHasTheColorOfItsLetters)
{
    TGObject text;
    CreateTextObject(u"red"_qs, 12, false, false, 0, {10, 10}, text);
    text.TextData()->SetTextColor(kRedColor());
    Select(text);
    // No pane is open here. The attributes in view give the color of the letters as the pen color
    // of a text.
    EXPECT_EQ(AttributesInView(db).First().PenColor(), kRedColor());
}

TEST_F(ObjectPanes, OnlyAPatternHatchHasAnAngleAndAnOrigin)
{
    Open(attributeSettingsID);
    // In the second round the box of the first is still selected, so one pattern hatch in a mixed
    // selection is enough to enable the two controls.
    for (const TGHatchType type : {TGHatchType::hatch, TGHatchType::vector}) {
        // A copy of the record, so that changing its type leaves the entry in the shared table
        // alone.
        TGHatchRecord hatch = *GHatchTable()->back();
        hatch.SetHatchType(type);
        box.SetHatch(TGSharedResource<TGHatchRecord>(hatch));
        Select(box);
        for (const char* outlet : {"hatchAngleField", "hatchOriginPopUp"})
            EXPECT_EQ(Control<QWidget>(outlet).isEnabled(), type == TGHatchType::vector) << outlet;
    }
}

TEST_F(ObjectPanes, ASavedStyleGivesItsAttributesToOthers)
{
    // The table is shared, so it is emptied first. Otherwise styles that are already there would
    // spoil the count and the places in the menu.
    GAttrStylesTable()->clear();
    Select(Heavy());
    QMenu menu;
    FillAttributeStylesMenu(db, menu);
    // Saving a style opens a dialog, and trigger() does not return while that is open. The answer
    // must be queued beforehand, for the dialog's own event loop to deliver.
    QTimer::singleShot(0, [] { OpenDialog().accept(); });
    menu.actions()[0]->trigger();
    ASSERT_EQ(GAttrStylesTable()->size(), 1u);
    Select(box);
    // Filled again because the saved style did not exist when the menu was first filled. It is now
    // the item at place 3, while the one at place 0 saves.
    FillAttributeStylesMenu(db, menu);
    menu.actions()[3]->trigger();
    EXPECT_EQ(Objects()[1].Attributes().PenSize(), 5);
}

TEST_F(ObjectPanes, AShadowIsGivenChangedAndRemoved)
{
    Open(shadowSettingsID);
    Select(box);
    Push("shadowOn");
    ASSERT_TRUE(Objects()[0].Shadow());
    Enter("shadowXField", "3");
    // Only the horizontal offset was typed. The vertical one is still that of a default TGShadow,
    // which is what switching the shadow on gave.
    EXPECT_EQ(Objects()[0].Shadow()->Offset(), TGPoint(3, TGShadow().Offset().v));
    Enter("shadowYField", "-3");
    EXPECT_TRUE(Control<QLineEdit>("shadowYField").text().startsWith("-3"));
    Enter("shadowBlurField", "1\"");
    // A typed unit overrides the plain numbers of the pane: one inch is 72 points.
    EXPECT_NEAR(Objects()[0].Shadow()->Blur(), 72, 1e-9);
    Push("shadowOn");
    EXPECT_FALSE(Objects()[0].Shadow());

    db->GroupSelected(); // groups can't have a shadow
    player->Run();
    EXPECT_FALSE(Control<QWidget>("shadowOn").isEnabled());
}

TEST_F(ObjectPanes, WhatIsTypedIsTakenBeforeACommand)
{
    Open(shadowSettingsID);
    box.SetShadow(TGSharedResource<TGShadow>(TGShadow()));
    Select(box);
    Control<QLineEdit>("shadowXField").setFocus();
    Control<QLineEdit>("shadowXField").selectAll();
    // Without Return the 3 is still pending when the command comes. It must be taken before the
    // copy is made, or else the two shadows would not both have it.
    Type("3");
    PerformCommand(cmdDuplicate);
    ASSERT_EQ(Objects().size(), 2u);
    for (const TGObject& each : Objects())
        EXPECT_EQ(each.Shadow()->Offset().h, 3);
}

TEST_F(ObjectPanes, AValueOfAShadowChangesOnlyTheShadowsThatAreThere)
{
    const auto withShadow = [this](const TGPoint& offset) {
        TGObject object = box;
        object.SetShadow(TGSharedResource<TGShadow>(TGShadow(0.5, offset, 2, kRedColor())));
        return object;
    };
    Open(shadowSettingsID);
    // A shadow, none, and a shadow again: the object in the middle shows whether a change spills
    // over to those without one.
    for (const TGObject& object : {withShadow({1, -4}), box, withShadow({2, -6})})
        db->CurrentList().Append(db, object);
    db->SelectAll();
    player->Run();
    Enter("shadowXField", "3");
    EXPECT_EQ(Objects()[0].Shadow()->Offset(), TGPoint(3, -4));
    EXPECT_FALSE(Objects()[1].Shadow());
    EXPECT_EQ(Objects()[2].Shadow()->Offset(), TGPoint(3, -6));

    // With some shadows on and some off, the button adds the missing ones and removes none. Those
    // already there keep their own offsets.
    Push("shadowOn");
    EXPECT_EQ(Objects()[1].Shadow(), Objects()[0].Shadow()) << "looks like the first";
    EXPECT_EQ(Objects()[2].Shadow()->Offset(), TGPoint(3, -6));
}

TEST_F(ObjectPanes, TheSelectionMovesByWhatIsTyped)
{
    Open(moveSettingsID);
    Select(box);
    const TGPoint start = db->SelectedBounds().MidPt();
    const quint64 before = UndoPlace();
    const QPoint button = Control<QWidget>("moveButton").pos();
    // Nothing has been typed yet, so there is nothing to move by, and the push must leave no step
    // to undo.
    Push("moveButton");
    EXPECT_EQ(UndoPlace(), before);

    Push("modeControl2");
    Enter("angleField", "90");
    EXPECT_EQ(UndoPlace(), before);
    // The angle of 90 alone moved nothing. With the length it gives (0, -10), since v grows
    // downward while the angle turns upward.
    Enter("lengthField", "10");
    EXPECT_EQ(Control<QWidget>("moveButton").pos(), button);
    EXPECT_NEAR((db->SelectedBounds().MidPt() - start - TGPoint(0, -10)).Length(), 0, 1e-9);
    Undo();
    EXPECT_EQ(UndoPlace(), before);
    // The length of 10 is still in its field after the undo, so a new angle is enough for a move:
    // 0 degrees gives (10, 0).
    Enter("angleField", "0");
    EXPECT_NEAR((db->SelectedBounds().MidPt() - start - TGPoint(10, 0)).Length(), 0, 1e-9);

    Push("modeControl0");
    // In this mode the fields name a place for the middle of the selection and not a distance.
    Enter("xField", "300");
    EXPECT_NEAR(db->SelectedBounds().MidPt().h, 300, 1e-9);
}

TEST_F(ObjectPanes, ReturnMovesByWhatWasTypedSinceTheLastMoveAndTheButtonByAll)
{
    Open(moveSettingsID);
    Select(box);
    const TGPoint start = db->SelectedBounds().MidPt();
    const auto moved = [&] { return db->SelectedBounds().MidPt() - start; };
    Push("modeControl1");
    // Each Return applies only what was typed since the last move: first (50, 0), then (0, 30),
    // together (50, 30). Had the second applied both fields, the sum would be (100, 30).
    Enter("deltaXField", "50");
    Enter("deltaYField", "30");
    EXPECT_EQ(moved(), TGPoint(50, 30));
    Enter("deltaXField", "50");
    EXPECT_EQ(moved(), TGPoint(100, 30)) << "typed anew, though it is the same";
    // The button takes both fields, typed anew or not, and adds (50, 30) to (100, 30).
    Push("moveButton");
    EXPECT_EQ(moved(), TGPoint(150, 60));
    Control<QLineEdit>("deltaXField").setFocus();
    Control<QLineEdit>("deltaXField").selectAll();
    // Two fields are filled before a single Return, so both count: (150, 60) and (10, 20) make
    // (160, 80).
    Type("10");
    Key(Qt::Key_Tab);
    Type("20");
    Key(Qt::Key_Return);
    EXPECT_EQ(moved(), TGPoint(160, 80));
    Push("modeControl0");
    Enter("xField", "300");
    EXPECT_EQ(db->SelectedBounds().MidPt(), TGPoint(300, start.v + 80));
    Control<QLineEdit>("xField").setFocus();
    Control<QLineEdit>("xField").selectAll();
    // This 400 is left without Return when the mode changes. It must neither move the selection
    // nor turn into an offset: h stays at 300, and only the 10 typed next is added to v.
    Type("400");
    Push("modeControl1");
    Enter("deltaYField", "10");
    EXPECT_EQ(db->SelectedBounds().MidPt(), TGPoint(300, start.v + 90)) << "a place is no offset";
    // The move settings are kept in the user defaults, which outlast this test, so they are put
    // back for the tests that follow.
    TGUserDefaults::SetMoveSettings({});
}

TEST_F(ObjectPanes, AMoveCountsAtTheScaleOfWhatIsMoved)
{
    // In force for the rest of the test. The box lies on the first layer while a new one is
    // current, and SelectAll() still has to reach it.
    const Platform::TemporaryDefault allLayers("TX10_AllLayers", true);
    Open(moveSettingsID);
    Select(box);
    db->AddLayer();
    // Five times the scale of the box's layer, so 10 units are 10 points there but only 2 points
    // on this layer. Both the typed move and the nudge must go by the layer of the box.
    db->SetEffectiveScale(5 * 72);
    db->SetNudgeString("10");
    db->SetNudgeAmount(2); // 10 at the scale of the current layer
    db->SelectAll();
    player->Run();
    const double left = db->SelectedBounds().left;
    Push("modeControl1");
    Enter("deltaXField", "50");
    EXPECT_NEAR(db->SelectedBounds().left, left + 50, 1e-9);
    Key(Qt::Key_Right);
    EXPECT_NEAR(db->SelectedBounds().left, left + 60, 1e-9);

    db->UnselectAll();
    Given({LineShape({100, 300}, {172, 300})});
    db->CurrentList()[0].Select();
    // Selected directly in the list, behind the back of the drawing, so the stored facts about the
    // selection have to be declared out of date.
    db->InvalSelectionInfo();
    player->Run();
    const double before = db->SelectedBounds().left;
    Push("moveButton");
    EXPECT_NEAR(db->SelectedBounds().left, before + 50 / 5., 1e-9) << "the same length on a smaller scale";
}

TEST_F(ObjectPanes, TheFirstNudgeIsAsLongOnThePaperOfEveryLayer)
{
    const Platform::TemporaryDefault allLayers("TX10_AllLayers", true);
    Select(box);
    // The box stays on its own layer while the current layer's scale is first 50 and then 1. In
    // both rounds the nudge is half a millimetre on paper, 0.5 * 72 / 25.4, or about 1.417 points.
    for (const double scale : {50, 1}) {
        db->AddLayer();
        db->SetEffectiveScale(scale);
        db->SelectAll();
        const double left = db->SelectedBounds().left;
        Key(Qt::Key_Right);
        EXPECT_NEAR(db->SelectedBounds().left, left + 0.5 * 72 / 25.4, 1e-9);
    }
}

TEST_F(ObjectPanes, AMoveBeyondEveryDrawingIsTakenBackWithAWord)
{
    Open(moveSettingsID);
    Select(box);
    Push("modeControl1");
    Enter("deltaXField", "100000000000");
    // Taken after Enter(), whose Return has already acted on the huge offset once. It is the push
    // of the button that has to change neither the shapes nor the undo position.
    const std::vector<TGObject> moved = Objects();
    const quint64 place = UndoPlace();
    // Must exist before the push, so that the alert finds its answer and does not wait for a user.
    const AlertAnswers answers({u"OK"_qs});
    Push("moveButton");
    EXPECT_EQ(answers.Texts().size(), 1);
    EXPECT_TRUE(SameShapes(Objects(), moved));
    EXPECT_EQ(UndoPlace(), place);
    TGUserDefaults::SetMoveSettings({});
}

TEST_F(ObjectPanes, MoveInTheMenuAsksForTheWayAtOnce)
{
    Select(box);
    // The focus starts on the canvas, so finding it in a text field afterwards shows that the
    // command itself moved it there.
    canvas->setFocus();
    ASSERT_TRUE(PerformCommand(cmdModalMove));
    player->Run();
    EXPECT_TRUE(qobject_cast<QLineEdit*>(window->focusWidget()));
}

TEST_F(ObjectPanes, AMoveCountsAsTheRulersDo)
{
    Open(moveSettingsID);
    Select(box);
    // Upward now counts as positive, though v still grows downward. A place of -300 is v = 300,
    // and a move of 50 goes up to 250 and then to 200.
    db->SetVerticalAxisFlipped(true);
    Push("modeControl0");
    Enter("yField", "-300");
    EXPECT_NEAR(db->SelectedBounds().MidPt().v, 300, 1e-9);
    Push("modeControl1");
    Enter("deltaYField", "50");
    EXPECT_NEAR(db->SelectedBounds().MidPt().v, 250, 1e-9);
    Push("moveButton");
    EXPECT_NEAR(db->SelectedBounds().MidPt().v, 200, 1e-9);
}

TEST_F(ObjectPanes, ADimensionTakesAValueOfOnesOwnUntilThatIsEmptied)
{
    Open(dimensionSettingsID);
    Choose(dimensionLineToolID);
    EXPECT_FALSE(Control<QWidget>("valueField").isVisibleTo(pane->view())) << "a tool has nothing measured";
    const TGObject dimension = MakeDimensionAlong(db, {{100, 100}, {300, 100}}, {{100, 150}, {300, 150}});
    Choose(selectionToolID);
    Select(dimension);
    const auto text = [this] { return MeasuringPartOf(Objects()[0])->DimText(); };
    const QString measured = text();
    const QString shown = Control<QLineEdit>("valueField").text();
    // The text of a dimension marks the measured number with '^', and the field leaves these marks
    // out.
    EXPECT_EQ(shown, QString(measured).remove('^'));
    Enter("valueField", shown);
    EXPECT_EQ(text(), measured) << "what stands there, typed again, changes nothing";

    // The suffix is set first and then becomes part of the typed text. Its own field is emptied
    // and disabled, since otherwise " typ" could appear twice.
    Enter("suffixField", " typ");
    Enter("valueField", "1200");
    EXPECT_EQ(text(), "1200 typ");
    EXPECT_TRUE(ToolRemark().startsWith("Only the number has changed"));
    EXPECT_EQ(Control<QLineEdit>("valueField").text(), "1200 typ");
    EXPECT_EQ(Control<QLineEdit>("suffixField").text(), "");
    EXPECT_FALSE(Control<QLineEdit>("suffixField").isEnabled());
    db->OffsetSelection({10, 10});
    // Stretched to three times its length, a measured dimension would show another number. The
    // opposite mapping below restores the size, so that the text measured at the start can be
    // expected again.
    db->MapSelection({0, 0, 100, 100}, {0, 0, 300, 100});
    EXPECT_EQ(text(), "1200 typ") << "it follows nothing";
    db->MapSelection({0, 0, 300, 100}, {0, 0, 100, 100});

    // An empty field goes back to measuring. The suffix does not return, for it had become part of
    // the text that was removed.
    Enter("valueField", "");
    EXPECT_EQ(text(), measured);
    EXPECT_EQ(ToolRemark(), "");
    EXPECT_TRUE(Control<QLineEdit>("suffixField").isEnabled());
    Undo();
    player->Run();
    EXPECT_EQ(text(), "1200 typ");
}

TEST_F(ObjectPanes, WhatIsTypedAfterAClickOnAGreyedFieldIsLost)
{
    Open(dimensionSettingsID);
    Select(MakeDimensionAlong(db, {{100, 100}, {300, 100}}, {{100, 150}, {300, 150}}));
    Enter("valueField", "1200");
    const auto clickOn = [this](const QWidget& place) {
        // The pane is a child of the window and not of the canvas, so the place goes by way of the
        // screen into the coordinates that the player is given.
        player->Click(canvas->mapFromGlobal(place.mapToGlobal(place.rect().center()))).Run();
    };
    for (const char* const outlet : {"prefixField", "suffixField"}) {
        ASSERT_FALSE(Control<QLineEdit>(outlet).isEnabled());
        clickOn(Control<QLineEdit>(outlet));
        // If these keys reached the canvas, they would delete the dimension, and the letter could
        // choose another tool. One object and the selection tool show that they did not.
        Keys({Qt::Key_Control, Qt::Key_A});
        Key(Qt::Key_Backspace);
        Type("l");
        EXPECT_EQ(Objects().size(), 1u);
        EXPECT_EQ(Chosen(), selectionToolID);
        Key(Qt::Key_Escape);
        EXPECT_TRUE(canvas->hasFocus());
    }
    // A click on the drawing ends this state: the same keys now reach the canvas and delete the
    // dimension.
    clickOn(Control<QLineEdit>("suffixField"));
    Click({400, 400});
    Keys({Qt::Key_Control, Qt::Key_A});
    Key(Qt::Key_Backspace);
    EXPECT_TRUE(Objects().empty());
}

TEST_F(ObjectPanes, TolerancesAsTypedStayAsTheyWereTyped)
{
    Open(dimensionSettingsID);
    Choose(dimensionLineToolID);
    db->SetEffectiveScale(1);
    DimDefaults& defaults = db->ToolSettings().dimDefaults[kLinearDimension];
    defaults.SetUnits(kMillimetres);
    defaults.SetShowUnits(false);
    // At scale 1, the 72 points of this dimension are one inch or 25.4 mm, which shows as 25
    // without decimals. The typed tolerances have more digits than that and must keep them.
    defaults.SetAccuracy(0);
    const TGObject dimension = MakeDimensionAlong(db, {{100, 100}, {172, 100}}, {{100, 150}, {172, 150}});
    Choose(selectionToolID);
    Select(dimension);
    // The character 2 that encloses a tolerance can't be seen in a failure message, so it is shown
    // as a bar.
    const auto text = [this] { return MeasuringPartOf(Objects()[0])->DimText().replace('\x02', '|'); };
    const auto choose = [this](ToleranceKind kind) { Pick(*pane->view(), "tolerancesPopUp", kind); };

    choose(kOneTolerance);
    Push("literalTolerances");
    Enter("tolerance1Field", "0.25");
    EXPECT_EQ(text(), "^25^|±0.25|");
    // Going to limits and back must not cost the tolerance its typed form.
    choose(kLimits);
    choose(kOneTolerance);
    EXPECT_EQ(text(), "^25^|±0.25|");
    choose(kTwoTolerances);
    // The second tolerance is typed with its own sign. The first, until now shown with ±, gets a
    // plus.
    Enter("tolerance2Field", "-0.125");
    EXPECT_EQ(text(), "^25^|+0.25||-0.125|");
    EXPECT_EQ(Control<QLineEdit>("tolerance1Field").text(), "0.25");
    EXPECT_EQ(Control<QLineEdit>("tolerance2Field").text(), "-0.125");
    Pick(*pane->view(), "accuracyPopUp", 1);
    EXPECT_EQ(text(), "^25.4^|+0.25||-0.125|");
    Pick(*pane->view(), "accuracyPopUp", 4);
    // With a new unit the tolerances are converted: 0.25 mm is 0.0098 inches and 0.125 mm is
    // 0.0049 inches, both to four decimals.
    Pick(*pane->view(), "unitsPopUp", "Decimal Inches");
    EXPECT_EQ(text(), "^1^|+0.0098||-0.0049|") << "as long as before";
}

TEST_F(ObjectPanes, ATypedToleranceIsTheSameOnLayersOfDifferentScales)
{
    const Platform::TemporaryDefault allLayers("TX10_AllLayers", true);
    Open(dimensionSettingsID);
    Choose(dimensionLineToolID);
    DimDefaults& defaults = db->ToolSettings().dimDefaults[kLinearDimension];
    defaults.SetUnits(kMillimetres);
    defaults.SetShowUnits(false);
    defaults.SetAccuracy(1);
    defaults.SetNumTolerances(kOneTolerance);
    // The same 72 points are drawn on two new layers. They measure 25.4 mm at scale 1 and 254 mm
    // at scale 10.
    for (const double scale : {1, 10}) {
        db->AddLayer();
        db->SetEffectiveScale(scale);
        Given({MakeDimensionAlong(db, {{100, 100}, {172, 100}}, {{100, 150}, {172, 150}})});
    }
    Choose(selectionToolID);
    db->SelectAll();
    player->Run();
    Enter("tolerance1Field", "0.2");
    QStringList texts;
    // The dimensions lie on different layers, so the list of the current layer alone would give
    // only one of them.
    for (unsigned long index = 0; index < db->LayerCount(); ++index)
        for (const TGObject& dimension : LiveObjects(db->GetLayer(index)->LayerList()))
            texts << MeasuringPartOf(dimension)->DimText().remove('^').replace('\x02', '|');
    // The tolerance is a real length and not one on paper, so it reads 0.2 on both layers and is
    // not ten times as large on the second.
    EXPECT_EQ(texts.join(' '), "25.4|±0.2| 254|±0.2|");
}

TEST_F(ObjectPanes, AToleranceOfTheToolIsTheSameAtEachScale)
{
    Open(dimensionSettingsID);
    Choose(dimensionLineToolID);
    db->SetDefaultDrawingScale(10);
    DimDefaults& defaults = db->ToolSettings().dimDefaults[kLinearDimension];
    defaults.SetUnits(kMillimetres);
    defaults.SetShowUnits(false);
    defaults.SetAccuracy(1);
    defaults.SetNumTolerances(kOneTolerance);
    player->Run();
    Enter("tolerance1Field", "0.2");
    const auto text = [this] {
        // Made anew at each call from the settings of the tool, so it shows what the tool would
        // draw at the present scale.
        const TGObject dimension = MakeDimensionAlong(db, {{100, 100}, {172, 100}}, {{100, 150}, {172, 150}});
        return MeasuringPartOf(dimension)->DimText().remove('^').remove('\x02').toStdString();
    };
    EXPECT_EQ(text(), "254±0.2");
    // 25.4 mm at scale 2 make 50.8, and the tolerance typed at scale 10 must not shrink with the
    // scale.
    db->SetEffectiveScale(2);
    EXPECT_EQ(text(), "50.8±0.2") << "on a layer of its own scale";
    // Set back to the default of 10, the layer follows when that default becomes 5: 25.4 * 5 =
    // 127.
    db->SetEffectiveScale(10);
    db->SetDefaultDrawingScale(5);
    EXPECT_EQ(text(), "127±0.2");
}

TEST_F(ObjectPanes, AnAngleOffersOnlyWhatItCanShow)
{
    Open(dimensionSettingsID);
    Select(MakeDimensionObject(db, {500, 400}, {520, 340}, {400, 400}, {600, 400}, {400, 400}, {550, 250}));
    EXPECT_EQ(Control<QComboBox>("placementPopUp").count(), 2);
    EXPECT_EQ(Control<QComboBox>("placementPopUp").currentText(), "Centered");
    EXPECT_EQ(Control<QComboBox>("unitsPopUp").count(), 2);
    EXPECT_EQ(Control<QComboBox>("unitsPopUp").currentText(), "Degrees");
}

TEST_F(ObjectPanes, DimensionsChangeOrElseWhatTheToolWillMake)
{
    Open(dimensionSettingsID);
    Choose(dimensionLineToolID);
    player->Run();
    const bool rotated = Control<QAbstractButton>("rotatedText").isChecked();
    // Marked as saved so that the next line can show that a change to the tool's settings alone
    // counts as a change of the drawing.
    db->SetBeenSaved(true);
    Push("rotatedText");
    EXPECT_TRUE(db->ChangedSinceSave());
    EXPECT_NE(db->ToolSettings().dimDefaults[0].Flag(TGDimensionDataRef::rotatedText), rotated);

    Select(box);
    // The box is no dimension, so this push goes to the tool again and turns the flag back.
    Push("rotatedText");
    EXPECT_EQ(db->ToolSettings().dimDefaults[0].Flag(TGDimensionDataRef::rotatedText), rotated)
        << "what else is selected does not count";
    EXPECT_FALSE(Control<QWidget>("valueField").isVisibleTo(pane->view()));
    Pick(*pane->view(), "unitsPopUp", "Feet and Inches");
    EXPECT_FALSE(Control<QWidget>("showUnits").isEnabled());
    Pick(*pane->view(), "unitsPopUp", "Fractional Inches");
    EXPECT_TRUE(Control<QWidget>("showUnits").isEnabled());
    // Removes the box, so that the dimension selected below is Objects()[0].
    db->DeleteUndoSelected();

    const TGObject dimension = MakeDimensionAlong(db, {{100, 100}, {300, 100}}, {{100, 150}, {300, 150}});
    Choose(selectionToolID);
    Select(dimension);
    const auto text = [this] { return MeasuringPartOf(Objects()[0])->DimText(); };
    const QString before = text();
    Enter("suffixField", " typ");
    EXPECT_EQ(text(), before + " typ");
    Undo();
    player->Run();
    EXPECT_EQ(text(), before);

    // The first push puts the arrows outside, and the second brings them in again.
    Push("arrowsInside");
    EXPECT_TRUE(PartsShowArrowsOutside(Objects()[0]));
    Push("arrowsInside");
    EXPECT_FALSE(PartsShowArrowsOutside(Objects()[0]));
}

TEST_F(ObjectPanes, NoControlShowsTheValueOfOneObjectForTwo)
{
    // Both begin as the same shape. Whatever is set on just one of them below is a value that a
    // control could wrongly show for both.
    TGObject first = PolyShape({{10, 20}, {110, 20}, {110, 70}}), second = first;
    first.SetShadow(TGSharedResource<TGShadow>(TGShadow()));
    first.SetHatch(GHatchTable()->front());
    TGHatchRecord red = *GHatchTable()->back();
    red.SetHatchHasColor(true);
    red.SetHatchColor(kRedColor());
    second.SetHatch(TGSharedResource<TGHatchRecord>(red));
    second.SetLineWidth(5);
    second.SetPenColor(kRedColor());
    second.SetFillColor(kRedColor());
    second.SetPenPattern(kGrayPat());
    second.SetFillPattern(kGrayPat());
    second.SetDash(GDashTable()->back());
    second.SetArrow2(GArrowTable()->back());
    second.SetArrowAtEnd(true);
    const TGObject dimension = MakeDimensionAlong(db, {{100, 100}, {300, 100}}, {{100, 150}, {300, 150}});
    int compared = 0;
    // The last pair is the same dimension twice. It comes to differ only through ChangeValues(),
    // which works on the controls while the second object alone is selected.
    for (const auto& [uuid, one, other] : {std::tuple(attributeSettingsID, first, second),
                                           {shadowSettingsID, first, second},
                                           {dimensionSettingsID, dimension, dimension}}) {
        Open(uuid);
        const auto shown = [this] {
            player->Run();
            return ShownValues(*pane->view());
        };
        db->SelectAll();
        db->DeleteUndoSelected();
        Select(one);
        const std::map<QString, QVariant> ofOne = shown();
        // Without this the first object would stay selected, and ChangeValues() would change both.
        db->UnselectAll();
        Select(other);
        ChangeValues(*pane->view());
        const std::map<QString, QVariant> ofOther = shown();
        db->SelectAll();
        std::map<QString, QVariant> ofBoth = shown();
        // A control is compared only if it shows something different for each object. Where both
        // have the same value, showing that value for the two is right.
        for (const auto& [name, value] : ofOne) {
            if (!ofOther.contains(name) || ofOther.at(name) == value)
                continue;
            ++compared;
            // A control that shows nothing for the two may be missing from this map. The lookup
            // then yields an empty QVariant, which differs from either value.
            EXPECT_NE(ofBoth[name], value) << qPrintable(name);
            EXPECT_NE(ofBoth[name], ofOther.at(name)) << qPrintable(name);
        }
    }
    // If no values differed, the loops would pass without having compared anything, so a minimum
    // is required.
    EXPECT_GT(compared, 25);
}
