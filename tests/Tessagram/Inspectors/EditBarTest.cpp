/*
 * Checks the bar of number fields that shows the values of the selected object, or of the shape
 * being drawn, and takes typed values for them. The tests play a user: they click and move on the
 * canvas, press Tab to enter the bar, type, and then compare the objects, the focus and the undo
 * steps. What a field number stands for depends on the object: field 0 is the length of a line but
 * the left edge of a box. Related tests cover the panel where coordinates are typed before the
 * first click.
 */
#include "Harness/AlertAnswers.h"
#include "Harness/Controls.h"
#include "Harness/PaintedRegion.h"
#include "Tessagram/Application/MainMenu.h"
#include "Tessagram/Inspectors/TGCoordinateEntryViewController.h"
#include "Tessagram/Inspectors/TGEditViewController.h"
#include "Tessagramdb/Commands/TGKeyCommand.h"
#include "Tessagramdb/Drawing/RulerRec.h"
#include "Tessagramdb/Files/BuiltInTranslators.h"
#include "Tessagramdb/Layers/TGLayer.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"
#include "Tessagramdb/Text/CreateTextObject.h"
#include "scenarios/Scenario.h"

#include <QHelpEvent>
#include <QLabel>
#include <QTemporaryDir>

namespace {

class EditBar : public Scenario
{
protected:
    // Makes the fields read like coordinates: one unit is one point, with no decimals and no unit
    // sign, so a box 100 wide shows "100". Snapping to the grid is off, so clicks land exactly
    // where the tests put them.
    EditBar()
    {
        TGUnitRecord points(kInches, 0);
        points.SetScale(72);
        points.SetShowUnits(false);
        db->SetDefaultUnits(points);
        db->SetGridSnap(false);
        Choose(lineToolID);
    }

    // Works on a copy, so kBox itself stays unselected. player->Run() comes before the bar is
    // used, as it does after other direct changes to db.
    void Select(TGObject object)
    {
        object.Select();
        Given({object});
        ShowNewSelection(db);
        player->Run();
    }
    // Tab enters the bar from the canvas or goes on to the next field. The first stop is the
    // length for a line and the width, field 4, for a box.
    void TabAndType(const QString& text)
    {
        Key(Qt::Key_Tab);
        Type(text);
    }
    // The click fixes the start at (100, 200); the move just proposes an end, so the line is still
    // being drawn afterwards.
    void BeginLine(const TGPoint& toward)
    {
        Click({100, 200});
        Move(toward);
    }
    TGEditViewController& Bar() { return *window->editViewController(); }
};

// Its left edge is at 10 and its top at 20; it is 100 wide and 50 high.
const TGObject kBox = BoxShape(TGObjectType::rect, {10, 20, 110, 70});

} // namespace

TEST_F(EditBar, LengthAndAngleTypedInTheMiddleOfALineFinishIt)
{
    // Taken before the line begins, to show below that drawing and typing leave the layout as it
    // was.
    const QSize bar = Bar().sizeHint(), view = canvas->size();
    BeginLine({150, 180});
    const PaintedRegion painted(*canvas);
    TabAndType("120");
    EXPECT_LT(painted.region.boundingRect().height(), canvas->height() / 2) << "only the line";
    EXPECT_TRUE(EditWindowActive());
    TabAndType("90");
    Key(Qt::Key_Return);
    ASSERT_EQ(Objects().size(), 1u);
    // Angles turn upwards while v grows downwards, so 90 degrees and a length of 120 lead from v =
    // 200 to 200 - 120 = 80.
    EXPECT_EQ(Objects()[0].Line(), TGLine({100, 200}, {100, 80}));
    EXPECT_TRUE(canvas->hasFocus());
    EXPECT_FALSE(InEntry() || EditWindowActive());
    EXPECT_EQ(db->EditTitleField()->text(), "Edit - Line");
    EXPECT_EQ(Bar().sizeHint(), bar);
    EXPECT_EQ(canvas->size(), view);
    Undo();
    EXPECT_TRUE(Objects().empty());
}

TEST_F(EditBar, AClickTakesTheTypedLengthEvenWhenItReadsAsThePointersDid)
{
    BeginLine({150, 203}); // a length of 50.09
    ASSERT_EQ(Bar().field(0)->text(), "50");
    // The field already reads "50", but typing the same text still locks the length to exactly 50.
    // The click straight below then gives 200 + 50 = 250 and not 400.
    TabAndType("50");
    Click({100, 400});
    ASSERT_EQ(Objects().size(), 1u);
    EXPECT_EQ(Objects()[0].Line(), TGLine({100, 200}, {100, 250}));
}

TEST_F(EditBar, AReleaseTakesWhatWasTypedDuringTheDrag)
{
    Press({100, 200});
    Move({100, 300});
    TabAndType("120");
    // The pointer is 110 from the start at the release, but the typed 120 wins and the line ends
    // at 320.
    Release({100, 310});
    EXPECT_TRUE(SameShapes(Objects(), {LineShape({100, 200}, {100, 320})}));
    EXPECT_TRUE(canvas->hasFocus());

    Choose(selectionToolID);
    Press({100, 250});
    // Dragging an object works the same way: the pointer has moved it by 50 and later by 60, but
    // the typed 70 takes it from 100 to 170.
    Move({150, 250});
    TabAndType("70");
    Release({160, 250});
    EXPECT_TRUE(SameShapes(Objects(), {LineShape({170, 200}, {170, 320})}));
}

TEST_F(EditBar, LAndULockAndUnlockAndEscapeForgetsWhatIsTyped)
{
    BeginLine({150, 200});
    // "l" locks the value as it stands, which is the length of 50. Escape then drops the
    // unfinished 45 but neither the lock nor the line.
    TabAndType("l");
    TabAndType("45");
    Key(Qt::Key_Escape);
    EXPECT_TRUE(canvas->hasFocus() && InEntry());
    Move({100, 400});
    EXPECT_EQ(Bar().field(3)->unitValue(), 50);
    // The pointer is 200 below the start, but the locked length holds the end at 200 + 50 = 250.
    // Once "u" has unlocked it, the end follows the pointer to 400.
    EXPECT_EQ(TGDrawingToolBase::toolInSession()->trackPt(), TGPoint(100, 250));
    TabAndType("u");
    Key(Qt::Key_Return);
    EXPECT_EQ(TGDrawingToolBase::toolInSession()->trackPt(), TGPoint(100, 400));
}

TEST_F(EditBar, TheKeyOfLLocksOnKeyboardsWithoutLatinLetters)
{
    BeginLine({150, 200});
    Key(Qt::Key_Tab);
    constexpr quint32 kPositionOfL = 46;
    // The event is made by hand because it must carry the position of the key as well as the
    // Cyrillic letter. The letter alone would not tell that it is the key of L.
    QKeyEvent de(QEvent::KeyPress, 0x414, {}, kPositionOfL, 0, 0, u"д"_qs); // Russian
    QApplication::sendEvent(QApplication::focusWidget(), &de);
    Key(Qt::Key_Escape);
    Move({100, 400});
    EXPECT_EQ(TGDrawingToolBase::toolInSession()->trackPt(), TGPoint(100, 250));
}

TEST_F(EditBar, TheFieldOfAnEdgeTellsThatItMovesNothingElse)
{
    Select(kBox);
    for (const int field : {0, 4}) {
        // The tip is set when the event arrives, so the event is sent before the tip is read.
        // Field 0 moves one edge and says so; field 4 is the width and has no such warning.
        QHelpEvent rest(QEvent::ToolTip, {}, {});
        QApplication::sendEvent(Bar().field(field), &rest);
        EXPECT_EQ(Bar().field(field)->toolTip().startsWith("Moves only this edge"), field == 0);
    }
    Choose(selectionToolID);
    const auto* const strip = window->findChild<QLabel*>("toolPrompt");
    const QString tip = strip->text();
    // Tab starts at another field, so it is pressed until the wanted one has the focus. The loop
    // does not end if that field can't be reached.
    while (!Bar().field(0)->hasFocus())
        Key(Qt::Key_Tab);
    EXPECT_EQ(strip->text(), "Moves only this edge. To move the object, use the Move pane");
    Key(Qt::Key_Escape);
    EXPECT_EQ(strip->text(), tip);

    db->UnselectAll();
    TGObject text;
    CreateTextObject(u"Hall"_qs, 12, false, false, 0, {100, 100}, text);
    Select(text);
    QHelpEvent rest(QEvent::ToolTip, {}, {});
    QApplication::sendEvent(Bar().field(0), &rest);
    EXPECT_EQ(Bar().field(0)->toolTip(), QString()) << "it moves whole";
}

TEST_F(EditBar, TheStripSaysWhyATextKeepsItsHeight)
{
    Choose(selectionToolID);
    // A turned text has its height in another field: 3 instead of 5.
    for (const auto& [angle, heightField] : {std::pair(0.0, 5), {0.5, 3}}) {
        TGObject text;
        CreateTextObject(u"Hall"_qs, 12, false, false, angle, {100, 100}, text);
        Select(text);
        const QString height = Bar().field(heightField)->text();
        while (!Bar().field(heightField)->hasFocus())
            Key(Qt::Key_Tab);
        Type("250");
        Key(Qt::Key_Return);
        // The typed 250 is refused and the old height shown again, while the strip gives the
        // reason.
        EXPECT_EQ(Bar().field(heightField)->text(), height);
        EXPECT_EQ(window->findChild<QLabel*>("toolPrompt")->text(),
                  "The height of text depends on its lines: change the text size or the line spacing");
        db->UnselectAll();
    }
}

TEST_F(EditBar, AGroupIsAsWideAsTypedAndTheStripTellsWhatElseThatChanged)
{
    // The turned member is what makes the width hard to meet: its bounds do not grow in proportion
    // when the group is stretched. The group must still come out 250 wide.
    TGObject wall = BoxShape(TGObjectType::rtRect, {100, 100, 120, 300}), group(TGObjectType::grp);
    wall.SetRotationAngle(DegToRad(30));
    group.GroupList().Append(nullptr, wall);
    Choose(selectionToolID);
    Select(group);
    while (!Bar().field(4)->hasFocus())
        Key(Qt::Key_Tab);
    Type("250");
    Key(Qt::Key_Return);
    EXPECT_NEAR(Objects()[0].Bounds().Width(), 250, 1e-5);
    EXPECT_EQ(Bar().field(4)->text(), "250");
    EXPECT_EQ(window->findChild<QLabel*>("toolPrompt")->text(),
              "Rotated shapes and text do not fit exactly: check the new width and height");
    Undo();
    EXPECT_TRUE(SameShapes(Objects(), {group}));
}

TEST_F(EditBar, AllValuesOfOneEditAreOneUndoStep)
{
    Select(kBox);
    TabAndType("30");
    TabAndType("40");
    Key(Qt::Key_Return);
    // The width of 30 and the height of 40 are applied together: 10 + 30 = 40 and 20 + 40 = 60.
    EXPECT_EQ(Objects()[0].Bounds(), TGRect(10, 20, 40, 60));
    TabAndType("5");
    Key(Qt::Key_Return);
    // Takes back just the width of 5, which was typed after Return had ended the first edit. The
    // next undo takes back width and height at once.
    Undo();
    EXPECT_EQ(Objects()[0].Bounds(), TGRect(10, 20, 40, 60));
    Undo();
    EXPECT_EQ(Objects()[0].Bounds(), kBox.Bounds());
}

TEST_F(EditBar, AValueTypedAfterUndoIsAStepOfItsOwn)
{
    Select(kBox);
    // Applies 30 by leaving the field, undoes that while the bar is still in use, and then types
    // 40. The 40 must not be joined to the step that was undone.
    const auto typeUndoAndType = [this](const std::function<void()>& between) {
        TabAndType("30");
        Key(Qt::Key_Tab);
        Keys({Qt::Key_Control, Qt::Key_Z});
        between();
        Bar().field(4)->setFocus();
        Bar().field(4)->selectAll();
        Type("40");
        Key(Qt::Key_Return);
    };
    // An empty rectangle stands for a wrong number of objects, so the comparison fails instead of
    // reading past the list.
    const auto box = [this] { return Objects().size() == 1 ? Objects()[0].Bounds() : TGRect(); };
    typeUndoAndType([] {});
    EXPECT_EQ(box(), TGRect(10, 20, 50, 70));
    Undo();
    EXPECT_EQ(box(), kBox.Bounds());
    Redo();
    EXPECT_EQ(box(), TGRect(10, 20, 50, 70));
    Undo();

    typeUndoAndType([this] { // the stepper's step gets the number of the undone one
        QKeyEvent down(QEvent::KeyPress, Qt::Key_Down, {});
        QApplication::sendEvent(&Find<QLineEdit>(*window, "penAlphaField"), &down);
    });
    EXPECT_EQ(box(), TGRect(10, 20, 50, 70));
    // The undo must take back the width alone and leave the change of the pen. Had the two been
    // merged, the pen would be back at 1 already.
    Undo();
    EXPECT_EQ(box(), kBox.Bounds());
    EXPECT_LT(Objects()[0].PenAlpha(), 1);
    Undo();
    EXPECT_EQ(Objects()[0].PenAlpha(), 1);
}

TEST_F(EditBar, EscapeAndValuesThatChangeNothingLeaveNoUndoStep)
{
    Select(kBox);
    // Compared at the end, to show that neither Escape nor the unchanged values added a step.
    const quint64 place = UndoPlace();
    TabAndType("30");
    Key(Qt::Key_Escape);
    EXPECT_EQ(Bar().field(4)->text(), "100");
    EXPECT_TRUE(canvas->hasFocus());
    TabAndType("1/0");
    TabAndType("100"); // the field with the invalid text still has the keyboard focus
    // Sums are worked out, and 25*2 is the height that the box already has. The width of 100 is
    // unchanged as well, so there is nothing to undo.
    TabAndType("25*2");
    Key(Qt::Key_Return);
    EXPECT_EQ(Objects()[0].Bounds(), kBox.Bounds());
    EXPECT_EQ(UndoPlace(), place);
}

TEST_F(EditBar, WhatIsTypedIsTakenBeforeACommand)
{
    Select(kBox);
    TabAndType("30");
    // The width is applied before the command runs, so the original and its duplicate are both 30
    // wide.
    Keys({Qt::Key_Control, Qt::Key_D});
    ASSERT_EQ(Objects().size(), 2u);
    for (const TGObject& box : Objects())
        EXPECT_EQ(box.Bounds().Width(), 30);
    EXPECT_TRUE(canvas->hasFocus());

    TabAndType("40");
    db->AddLayer();
    PerformMenuKeyCommand(TGKeyCommand(cmdMoveToLayer + 1));
    // The object was moved to the new layer with the width that was still being typed when the
    // command came.
    EXPECT_EQ(LiveObjects(db->GetLayer(1)->LayerList()).at(0).Bounds().Width(), 40);
    EXPECT_TRUE(canvas->hasFocus());

    TabAndType("1/0");
    Keys({Qt::Key_Control, Qt::Key_D});
    // The text can't be worked out, but the command runs all the same: the layer gets its second
    // object, and the field shows 40 again.
    EXPECT_EQ(LiveObjects(db->GetLayer(1)->LayerList()).size(), 2u) << "nothing waits for a refused text";
    EXPECT_EQ(Bar().field(4)->text(), "40");
    EXPECT_TRUE(canvas->hasFocus());
}

TEST_F(EditBar, NothingThatStandsTypedKeepsADrawingFromBeingSaved)
{
    const QTemporaryDir folder;
    // With a file already set, the save shortcut has a place to write to.
    document->setFile(folder.filePath("box.tx10"), TessagramTranslator());
    // The tool is chosen before the loop looks for its options by name; a control that was not
    // there would give a null pointer.
    Choose(parallelLineToolID);
    for (const char* const name : {"field4", "mLeftOffset", "nudgeComboBox"}) {
        for (const QString& typed : {u""_qs, u"1,5"_qs}) {
            SCOPED_TRACE(std::string(name) + ": " + typed.toStdString());
            Select(kBox);
            // Marks the drawing as changed, so that isEdited() turning false proves that it was
            // saved.
            db->NoteChange();
            auto* const control = window->findChild<QWidget*>(name);
            const auto text = [control] { return control->property("text").toString(); };
            const QString before = text();
            control->setFocus();
            Keys({Qt::Key_Control, Qt::Key_A});
            Key(Qt::Key_Backspace);
            Type(typed);
            Keys({Qt::Key_Control, Qt::Key_S});
            EXPECT_FALSE(document->isEdited());
            // Neither the emptied field nor "1,5" is taken over: the control shows its former text
            // again.
            EXPECT_EQ(text(), before);
            EXPECT_TRUE(canvas->hasFocus());
        }
    }
}

TEST_F(EditBar, AnEmptiedValueFollowsThePointerAgain)
{
    for (const bool leavesTheField : {false, true}) {
        BeginLine({150, 180});
        TabAndType("7");
        // In the second round the field is left and entered again, so the 7 has been applied
        // before it is deleted.
        if (leavesTheField)
            Key(Qt::Key_Tab), Key(Qt::Key_Backtab);
        Key(Qt::Key_Backspace);
        Click({160, 230});
        EXPECT_FALSE(InEntry());
    }
    ASSERT_EQ(Objects().size(), 2u);
    // A length of 7 would end the line near its start. Both lines reach the click, so the emptied
    // value no longer holds them.
    for (const TGObject& line : Objects())
        EXPECT_EQ(line.Line().p2, TGPoint(160, 230));
}

TEST_F(EditBar, ItShowsAnObjectBeforeTheButtonIsReleased)
{
    Given({kBox});
    Choose(selectionToolID);
    // The point lies in the middle of the box's left edge. The button is still down when the bar
    // is read.
    Press({10, 45});
    EXPECT_EQ(db->EditTitleField()->text(), "Edit - Rectangle");
    EXPECT_EQ(Bar().field(0)->text(), "10");
}

TEST_F(EditBar, ItFollowsWhatCommandsDoToTheObject)
{
    Select(kBox);
    db->SetSelectUndo();
    db->OffsetSelection({7, 0});
    player->Run();
    TabAndType("30");
    Key(Qt::Key_Return);
    // The typed width counts from where the box is now: 10 + 7 = 17 and 17 + 30 = 47.
    EXPECT_EQ(Objects()[0].Bounds(), TGRect(17, 20, 47, 70));
}

TEST_F(EditBar, ItCountsFromTheZeroPointOfNow)
{
    Select(kBox);
    ASSERT_EQ(Bar().field(0)->text(), "10");
    db->GetRuler()->SetZeroPt({3, 4});
    player->Run();
    // The fields show distances from the zero point: 10 - 3 = 7 and 20 - 4 = 16.
    EXPECT_EQ(Bar().field(0)->text(), "7");
    EXPECT_EQ(Bar().field(1)->text(), "16");
}

TEST_F(EditBar, ItsHintIsForAnEmptySelection)
{
    Choose(selectionToolID);
    // Compares the bar with a copy filled with the colour of its first pixel. A difference means
    // that something is painted there.
    const auto hasHint = [this] {
        const QImage bar = Bar().grab().toImage();
        QImage plain = bar.copy();
        plain.fill(bar.pixelColor(0, 0));
        return bar != plain;
    };
    EXPECT_TRUE(hasHint());
    // Two objects, because the bar must be blank here: a single one would fill it with fields.
    Given({kBox, kBox});
    db->SelectAll();
    ShowNewSelection(db);
    player->Run();
    EXPECT_FALSE(hasHint());
}

TEST_F(EditBar, ALockedObjectStaysUnlessTheUserAgrees)
{
    Select(kBox);
    db->CurrentList()[0].SetLocked(true);
    for (const auto& [answer, width] : {std::pair("Cancel", 100), std::pair("Unlock and Proceed", 30)}) {
        // Answers the question about the lock for this round. Cancel keeps the width of 100;
        // agreeing unlocks the box and applies 30.
        const AlertAnswers answers({answer});
        TabAndType("30");
        Key(Qt::Key_Return);
        EXPECT_EQ(Objects()[0].Bounds().Width(), width);
    }
}

TEST_F(EditBar, WhatIsTypedGoesToItsOwnDrawingWhenAnotherComesInFront)
{
    Select(kBox);
    // db stands for the new drawing after Show, so the first one is kept here to be checked.
    const TGPtr<TGDB> first = db;
    TabAndType("30");
    Show(NewDocument());
    Select(kBox);
    EXPECT_EQ(LiveObjects(first->CurrentList())[0].Bounds().Width(), 30);
    EXPECT_EQ(Objects()[0].Bounds().Width(), 100);
    TabAndType("7"); // the window is closed while this is being typed
}

TEST_F(EditBar, TheCoordinatePanelLocksWhatIsTypedAndGivesTheKeyboardBack)
{
    TGCoordinateEntryViewController panel;
    const auto data = panel.coordinateData();
    data->DY() = 5;
    panel.setParent(window);
    panel.show();
    EXPECT_FALSE(panel.findChild<TGUnitTextField*>("x")->isVisible());
    ASSERT_TRUE(panel.becomeKeyResponder());
    // The "u" takes the lock off again: the 12 stays as the value, but no field counts as edited.
    Type("12u");
    EXPECT_EQ(data->DX(), 12);
    EXPECT_EQ(data->EditedFieldCount(), 0);
    Key(Qt::Key_Tab);
    TabAndType("50");
    TabAndType("0");
    EXPECT_FALSE(canvas->hasFocus());
    Key(Qt::Key_Tab);
    EXPECT_TRUE(canvas->hasFocus());
    // The values typed last, 50 and 0, decide the point; the given {1, 1} has no influence. A
    // typed 0 is a value and not an empty field.
    EXPECT_EQ(data->ConstrainPt({1, 1}), TGPoint(50, 0));
}

TEST_F(EditBar, TheFirstPointIsTypedBeforeTheFirstClick)
{
    Choose(lineToolID);
    Move({300, 300});
    // Looked up again at each call, because the panel comes and goes during the test.
    const auto panel = [this] { return window->findChild<QWidget*>(u"TGCoordinateEntryViewController"_qs); };
    Key(Qt::Key_Tab);
    ASSERT_TRUE(panel());
    Key(Qt::Key_Escape);
    EXPECT_FALSE(InEntry() || panel());

    TabAndType("2");
    TabAndType("1");
    Key(Qt::Key_Return);
    EXPECT_FALSE(panel());
    // Return has used (2, 1) as the first click, so the line is under way and the next click ends
    // it.
    ASSERT_TRUE(InEntry());
    Click({300, 300});
    EXPECT_TRUE(SameShapes(Objects(), {LineShape({2, 1}, {300, 300})}));

    Keys({Qt::Key_Control, Qt::Key_Shift, Qt::Key_A});
    Move({200, 150});
    TabAndType("20");
    Click({400, 400}); // applies the typed values, like Return
    EXPECT_FALSE(panel());
    Click({300, 300});
    // The typed 20 gives the first coordinate. The other was not typed and comes from where the
    // pointer was before, 150, and not from the click at (400, 400).
    EXPECT_TRUE(SameShapes({Objects().back()}, {LineShape({20, 150}, {300, 300})}));

    Keys({Qt::Key_Control, Qt::Key_Shift, Qt::Key_A});
    TabAndType("20");
    Key(Qt::Key_Backspace);
    Key(Qt::Key_Backspace);
    Clicks({{400, 400}, {300, 300}}); // no typed value is left
    EXPECT_TRUE(SameShapes({Objects().back()}, {LineShape({400, 400}, {300, 300})}));

    Undo();
    Choose(polygonToolID);
    TabAndType("2");
    TabAndType("1");
    Key(Qt::Key_Return);
    Clicks({{200, 200}, {300, 100}, {300, 100}});
    // The typed point counts as a corner of the polygon, ahead of the clicked ones.
    EXPECT_EQ(Objects().back().PolygonRef().Points().front(), TGPoint(2, 1));
}

TEST_F(EditBar, ReturnOnAnOptionGoesBackToTheSheetAndKeepsTheTool)
{
    Choose(parallelLineToolID);
    auto* const option = window->findChild<QWidget*>(u"mClosedEnds"_qs);
    ASSERT_TRUE(option);
    option->setFocus(Qt::TabFocusReason);
    Key(Qt::Key_Return);
    EXPECT_TRUE(canvas->hasFocus());
    EXPECT_EQ(Chosen(), parallelLineToolID);
}

TEST_F(EditBar, TypedShapesFollowEachOtherGoTheWayTheirSignsSayAndLeaveTheSelectedOneAlone)
{
    Select(kBox);
    Choose(rectangleToolID);
    Move({5, 5});
    // Two numbers give the first corner and two more the size. A negative width goes to the left:
    // 400 - 50 = 350.
    for (const auto& values : {std::array{"300", "100", "50", "20"}, {"400", "100", "-50", "20"}}) {
        for (const char* value : values) {
            TabAndType(QString::fromLatin1(value));
            // Compares pointers, not letters. That finds the second entry because the four texts
            // of a set differ.
            if (value == values[1])
                Key(Qt::Key_Return);
        }
        Key(Qt::Key_Return);
    }
    EXPECT_TRUE(SameShapes(Objects(), {kBox, BoxShape(TGObjectType::rect, {300, 100, 350, 120}),
                                       BoxShape(TGObjectType::rect, {350, 100, 400, 120})}));
}

TEST_F(EditBar, ALongValueIsShownToItsLastLetter)
{
    Select(kBox);
    auto& field = *Bar().findChild<QLineEdit*>(u"field0"_qs);
    const int height = field.sizeHint().height();
    field.setText(u"12345.6789 mm"_qs);
    // The letters are made narrower to fit, while the field keeps its height. A short text gets
    // the normal width back.
    EXPECT_LT(field.fontMetrics().horizontalAdvance(field.text()), field.width());
    EXPECT_EQ(field.sizeHint().height(), height);
    field.setText(u"1 mm"_qs);
    EXPECT_EQ(field.font().stretch(), QFont::Unstretched);
}

TEST_F(EditBar, ALengthThatIsWholeWithMoreDecimalsIsShownWithThem)
{
    // A drawing has 72 points to the inch, so a metre is 7200 / 2.54, or about 2834.6 points.
    constexpr double kMetre = 7200 / 2.54;
    TGUnitRecord metres(kMetres, 2);
    metres.SetRemoveLeadingZeros(false);
    db->SetDefaultUnits(metres);
    Select(BoxShape(TGObjectType::rect, {0, 0, kMetre / 3, 0.115 * kMetre}));
    // A third of a metre is not whole with more decimals either and is cut to the two that are
    // set. 0.115 is exact with three, so it is not rounded.
    EXPECT_EQ(Bar().field(4)->text(), "0.33 m");
    EXPECT_EQ(Bar().field(5)->text(), "0.115 m");
}

TEST_F(EditBar, AFactorHasDecimalsOfItsOwnAndIsTakenAsTyped)
{
    TGSymbolDataRef definition;
    definition.List().Append(nullptr, kBox);
    TGObject symbol(TGObjectType::user);
    symbol.UserData().SetSymbolData(definition);
    symbol.SetSymHScale(1.25);
    symbol.SetSymVScale(1.0000123);
    Select(symbol);
    const TGUnitTextField &horizontal = *Bar().field(2), &vertical = *Bar().field(3);
    // Scale factors show four decimals although the fixture sets none for lengths.
    EXPECT_EQ(horizontal.text(), "1.2500");
    EXPECT_EQ(vertical.text(), "1.0000");
    for (const unsigned long field : {2, 3}) {
        Key(Qt::Key_Tab);
        Bar().field(field)->setFocus();
        Bar().field(field)->selectAll();
        // The vertical factor is 1.0000123 but reads "1.0000". Typing that same text must still
        // make it exactly 1.
        Type(field == 2 ? "1" : "1.0000");
        Key(Qt::Key_Return);
    }
    EXPECT_EQ(Objects()[0].SymHScale(), 1);
    EXPECT_EQ(Objects()[0].SymVScale(), 1);
}

TEST_F(EditBar, UndoIsTheDrawingsWhileTheFieldHasNothingToTakeBack)
{
    Select(kBox);
    db->SetSelectUndo();
    db->OffsetSelection({7, 0});
    player->Run();
    Key(Qt::Key_Tab);
    ASSERT_TRUE(EditWindowActive());
    Type("30");
    // The field has typed text to take back, so the shortcut stays there and the moved box remains
    // at 17.
    Keys({Qt::Key_Control, Qt::Key_Z});
    EXPECT_EQ(Objects()[0].Bounds().left, 17) << "what is typed is the field's own";
    Key(Qt::Key_Escape);
    Key(Qt::Key_Tab);
    // After Escape the field has nothing to undo, so the shortcut reaches the drawing and takes
    // back the move.
    Keys({Qt::Key_Control, Qt::Key_Z});
    EXPECT_EQ(Objects()[0].Bounds(), kBox.Bounds());
    EXPECT_EQ(Bar().field(0)->text(), "10");
    // The focus is still in the width field after that undo, so 30 applies to the restored box: 10
    // + 30 = 40.
    Type("30");
    Key(Qt::Key_Return);
    EXPECT_EQ(Objects()[0].Bounds(), TGRect(10, 20, 40, 70));
}

TEST_F(EditBar, ATangentShowsTheValuesOfTheLineThatItWillBe)
{
    Given({CircleShape({200, 200}, 50)});
    Hold(Qt::Key_T, "t");
    // The point is close to the circle, about 49.5 from its centre. With T held it picks the
    // circle, and the tangent's start follows from where the line goes.
    Click({165, 165});
    LetGo(Qt::Key_T);
    Move({400, 120});
    // Read before the second click, to be compared with the line that the click makes.
    const double length = Bar().field(0)->unitValue(), angle = Bar().field(1)->unitValue();
    Click({400, 120});
    ASSERT_EQ(Objects().size(), 2u);
    const TGLine line = Objects()[1].Line();
    EXPECT_GT(LineLength(line.p1, {165, 165}), 5) << "it begins elsewhere";
    EXPECT_NEAR(length, line.Delta().Length(), 1e-6);
    // v grows downwards while angles turn upwards, hence the minus sign.
    EXPECT_NEAR(std::tan(angle), -line.Delta().v / line.Delta().h, 1e-6);
}
