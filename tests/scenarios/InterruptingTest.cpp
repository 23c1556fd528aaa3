// What happens to a tool, and to an unfinished entry, when something else interrupts it.

#include "Platform/Defaults.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Inspectors/TGHorizontalInspectorView.h"
#include "TessagramPro/Operations/SmartLayer.h"
#include "TessagramPro/ProceduralScenario.h"
#include "TessagramPro/Tools/Dimensions/DimensionDialog.h"
#include "Tessagramdb/Attributes/Changes/MiscPalSettings.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/Dimensions/MakeDimensions.h"
#include "Tessagramdb/Layers/TGLayer.h"

#include <QComboBox>
#include <QScopedValueRollback>

namespace {

// Input is queued on the player and takes effect when Run() is called. ClickAndCommand() leaves
// that call to the test, which can add further input first, so wasInEntry is meaningful only after
// Run().
struct Interrupting : ProceduralScenario
{
    /// Clicks with the tool, then moves the pointer toward the menus and performs the command.
    void ClickAndCommand(const QString& tool, const std::vector<TGPoint>& clicks, qint64 command)
    {
        ChooseNamed(tool);
        for (const TGPoint& click : clicks)
            Clicking(click);
        // The pointer is far from the clicks when the command comes, so a rubber band kept by
        // mistake would stretch to (600, 5) and show up in the extents.
        player->Move(At({600, 5})).Do([command] { PerformCommand(command); });
        player->Do([this] { wasInEntry = InEntry(); });
    }

    // Whether an entry was still open right after the command, before any input that follows it.
    bool wasInEntry = false;
};

} // namespace

TEST_F(Interrupting, AShiftClickPutsDownWhatHasNoUseForIt)
{
    for (const QString& tool : {u"Marker"_qs, u"Slot Hole"_qs, u"Brush"_qs, u"Wavy Line"_qs,
                                u"Wall Center Line"_qs, u"Line, Guide or Arrow"_qs, u"Quarter Ellipses"_qs}) {
        // The same click is tried with the preference on and off. Only with it on may the tool
        // give way to the Selection Tool, and in neither case may an object appear.
        for (const bool putsDown : {true, false}) {
            SCOPED_TRACE(tool.toStdString());
            const Platform::TemporaryDefault preference("TX10_ShiftClickResetsPalette", putsDown);
            ChooseNamed(tool);
            player->KeyDown(Qt::Key_Shift);
            Clicking({200, 200}).KeyUp(Qt::Key_Shift).Run();
            EXPECT_EQ(Chosen() == selectionToolID, putsDown);
            EXPECT_EQ(RemarkOfLastPress().endsWith(u"then hold Shift"), putsDown);
            EXPECT_TRUE(Objects().empty());
        }
    }
}

TEST_F(Interrupting, TheStripSaysWhyAQuickClickPutTheToolDown)
{
    for (const QString& tool : {u"Line"_qs, u"Measure"_qs}) {
        SCOPED_TRACE(tool.toStdString());
        ChooseNamed(tool);
        player->Move(At({200, 200}))
            .Press(At({200, 200}))
            .After(0.03)
            .Release(At({200, 200}))
            .After(0.5)
            .Run();
        EXPECT_EQ(Chosen(), selectionToolID);
        EXPECT_TRUE(RemarkOfLastPress().startsWith(u"A quick click returns to the Selection Tool."));
        // The next click, now with the Selection Tool, has to clear the remark.
        Clicking({400, 300}).Run();
        EXPECT_EQ(ToolRemark(), QString());
    }
}

TEST_F(Interrupting, AnotherDrawingEndsWhatTheStripSays)
{
    // Reads `window` anew at each call, so it gives the prompt of the drawing shown at that
    // moment.
    const auto prompt = [this] { return window->toolSettingsController()->prompt(); };
    TGDocument* const first = document;
    TGDocument* const other = NewDocument();
    Show(first);
    Choose(advancedTextToolID);
    // Set before the drag so that it fires while the input is being played, and the other window
    // takes over in the middle of the work. The lambda refers to local variables, so it has to
    // fire before the test ends.
    QTimer::singleShot(300, qApp, [&] { other->Window()->activateWindow(); });
    Drag({100, 100}, {300, 200});
    Show(first);
    EXPECT_FALSE(prompt().startsWith(u"Ctrl+Return")) << "no text is open";

    Given({BoxShape(TGObjectType::rect, {100, 100, 200, 200})});
    Choose(selectionToolID);
    Click({100, 150});
    // Tab moves on until the prompt for the edge appears, four times at most. The ASSERT below
    // stops the test if it never does, since the last check would then pass without proving
    // anything.
    for (int i = 0; i < 4 && !prompt().startsWith(u"Moves only"); ++i)
        Key(Qt::Key_Tab);
    ASSERT_TRUE(prompt().startsWith(u"Moves only this edge"));
    Show(other);
    Show(first);
    EXPECT_FALSE(prompt().startsWith(u"Moves only this edge")) << "no field has the focus";
}

TEST_F(Interrupting, AnotherDrawingHasOtherScales)
{
    const auto plan = db->CurrentLayer(), details = db->AddLayer(u"Details"_qs);
    plan->SetEffectiveScale(100);
    details->SetEffectiveScale(10);
    db->ChangeCurrentLayer(plan);
    // Sends the dimension to Details although the plan is current, so the remark has to say 1 : 10
    // and not 1 : 100. The global gets its old value back at the end of the scope, even if a check
    // fails.
    const QScopedValueRollback ownLayer(gDimSmartLayer, {true, u"Details"_qs});
    ChooseNamed(u"Dimension Point"_qs);
    Clicking({144, 216}).Run();
    EXPECT_EQ(RemarkOfScale(), u"Measured at 1 : 10");
    Show(NewDocument());
    EXPECT_EQ(RemarkOfScale(), QString());
}

TEST_F(Interrupting, AMarqueeRoundOneSideOfARectangleSaysThatItMovesWhole)
{
    const TGPoint corner(100, 100), right(140, 100), below(100, 200);
    Given({BoxShape(TGObjectType::rect, {100, 100, 140, 200}),
           MakeDimensionObject(db, right, {130, 130}, corner, right, corner, below)});
    Choose(kMovePointsToolID);
    // The rectangle spans 100 to 200 vertically. A marquee down to 220 holds all of it, while one
    // down to 120 holds just the two upper corners, and only then is the remark due.
    for (const double bottom : {220.0, 120.0}) {
        Clicking({80, 80}), Clicking({160, bottom}).Run();
        EXPECT_EQ(ToolRemark().startsWith(u"A rectangle moves as a whole"), bottom < 200)
            << qPrintable(ToolRemark());
        // Gives up the marquee's result, so that the second round starts afresh.
        Key(Qt::Key_Escape);
    }
}

TEST_F(Interrupting, PrintingLetsAHalfDrawnLineGoOn)
{
    for (const QString& tool : {u"Line"_qs, u"Line, Guide or Arrow"_qs}) {
        SCOPED_TRACE(tool.toStdString());
        ChooseNamed(tool);
        // The dialog is modal, so the first step is still inside the print command when the second
        // one runs and closes it. The ASSERT leaves only the lambda.
        Clicking({100, 100}).Move(At({600, 5})).Do([] { PerformCommand(cmdPrint); }).Do([] {
            ASSERT_TRUE(QApplication::activeModalWidget());
            QApplication::activeModalWidget()->close();
        });
        Clicking({200, 200}).Run();
        EXPECT_TRUE(SameShapes(Objects(), {LineShape({100, 100}, {200, 200})}));
        Undo();
    }
}

TEST_F(Interrupting, CopyingTheSelectionLetsItsMoveGoOn)
{
    Given({LineShape({100, 100}, {200, 100})});
    db->SelectAll();
    // The move starts at (100, 100) and ends at (150, 180), so the line shifts by (50, 80). The
    // copy in between must leave the entry open, and the final Escape must not take back the
    // finished move.
    ClickAndCommand(u"Linear Move"_qs, {{100, 100}}, cmdCopy);
    Clicking({150, 180});
    Tapping(Qt::Key_Escape).Run();
    EXPECT_TRUE(wasInEntry);
    EXPECT_TRUE(SameShapes(Objects(), {LineShape({150, 180}, {250, 180})}));
}

TEST_F(Interrupting, UndoGivesUpWhatIsHalfDrawnAndNoMore)
{
    // In an empty drawing undo has nothing else to take back. In the other case a finished line
    // precedes the entry, and undo must not take that along.
    for (const bool isNewDrawing : {true, false}) {
        for (const char* const tool : {"Line", "Rectangle", "Dimension, Line", "Line, Guide or Arrow"}) {
            SCOPED_TRACE(tool);
            db->Clear();
            if (!isNewDrawing) {
                ChooseNamed(u"Line"_qs);
                Clicking({50, 50});
                Clicking({60, 400}).Run();
            }
            const size_t before = Objects().size();
            ClickAndCommand(tool, {{100, 100}}, cmdUndo);
            player->Run();
            EXPECT_FALSE(wasInEntry);
            EXPECT_EQ(Objects().size(), before);
        }
    }
    ClickAndCommand("Line, Parallel", {{100, 100}, {200, 100}, {200, 200}}, cmdUndo);
    player->Run();
    // The object left is the line from the last round of the loop above.
    EXPECT_EQ(Objects().size(), 1u) << "a finished wall goes whole";
}

TEST_F(Interrupting, AGuideLineFromARulerLetsAHalfDrawnLineGoOn)
{
    for (const QString& tool : {u"Line"_qs, u"Line, Guide or Arrow"_qs}) {
        SCOPED_TRACE(tool.toStdString());
        db->Clear();
        const size_t guides = db->GuideLineList().size();
        ChooseNamed(tool);
        // The ruler lies above the drawing, hence the negative coordinate. The guide line is
        // dragged out between the two clicks of the line, which must still run straight from the
        // first to the second.
        Clicking({100, 100}).Press({100, -8}).Move({200, 300}).Move({250, 150}).Release({250, 150});
        Clicking({300, 300}).Run();
        EXPECT_EQ(db->GuideLineList().size(), guides + 1);
        EXPECT_TRUE(SameShapes(Objects(), {LineShape({100, 100}, {300, 300})}));
        Undo();
        EXPECT_TRUE(Objects().empty());
        EXPECT_EQ(db->GuideLineList().size(), guides + 1) << "the guide line is a step of its own";
    }
}

TEST_F(Interrupting, AControlThatHasTheKeyboardLeavesCommandsToTheDrawing)
{
    Given({LineShape({100, 100}, {200, 200})});
    auto* const menu = new QComboBox(window);
    // "Angle" begins with the letter of the command: a list that received the key could jump to
    // it, so the text staying at "Solid" shows that the drawing got Ctrl+A.
    menu->addItems({"Solid", "Dashed", "Angle"});
    menu->show();
    menu->setFocus();
    player->KeyDown(Qt::Key_Control).KeyDown(Qt::Key_A).KeyUp(Qt::Key_A).KeyUp(Qt::Key_Control).Run();
    EXPECT_EQ(Selected(), "x");
    EXPECT_EQ(menu->currentText(), "Solid");
    menu->setEditable(true);
    // Clears the first selection, so that "-" proves the second Ctrl+A did not reach the drawing.
    db->UnselectAll();
    player->KeyDown(Qt::Key_Control).KeyDown(Qt::Key_A).KeyUp(Qt::Key_A).KeyUp(Qt::Key_Control).Run();
    EXPECT_EQ(Selected(), "-") << "there it selects the text";
}

TEST_F(Interrupting, ANumberTypedDuringADragHoldsWhenTheButtonGoesUp)
{
    // Types a number while the button is down and returns the resulting objects. Choosing another
    // tool after the release ends whatever is still open, and the undo restores the given line for
    // the next call.
    const auto dragAndType = [this](const QString& tool, bool withReturn) {
        ChooseNamed(tool);
        Pressing({150, 100}).Move(At({250, 150})).Move(At({330, 250}));
        Tapping(Qt::Key_Tab).Type(u"0.5"_qs);
        if (withReturn)
            Tapping(Qt::Key_Return);
        player->Release(At({330, 250})).Do([this] { ChooseNamed(u"Line"_qs); }).Run();
        const std::vector<TGObject> result = Objects();
        Undo();
        return result;
    };
    Given({LineShape({100, 100}, {400, 100})});
    for (const char* const tool : {"Thicken", "Rectangle, Crossed", "Slot Hole", "Line, Guide or Arrow",
                                   "Circle or Ellipse", "Section Line"}) {
        SCOPED_TRACE(tool);
        // The run confirmed with Return is the standard. Without Return, the release at (330, 250)
        // has to keep the typed 0.5 and not take the pointer's distance.
        const std::vector<TGObject> expected = dragAndType(tool, true);
        EXPECT_GT(expected.size(), 1u);
        EXPECT_TRUE(SameShapes(dragAndType(tool, false), expected));
    }
}

TEST_F(Interrupting, ATwitchOfTheHandLeavesTheKeyboardToWhatIsTyped)
{
    std::vector<TGObject> results[2];
    for (const bool twitches : {false, true}) {
        ChooseNamed(u"Line, Guide or Arrow"_qs);
        Clicking({100, 100}).Move(At({200, 150}));
        Tapping(Qt::Key_Tab).Type(u"1"_qs);
        // The pointer moves by one point between "1" and ".5". The number must still become 1.5,
        // with neither part lost.
        if (twitches)
            player->Move(At({201, 150}));
        player->Type(u".5"_qs);
        Tapping(Qt::Key_Return).Run();
        results[twitches] = Objects();
        Undo();
    }
    EXPECT_EQ(results[0].size(), 1u);
    EXPECT_TRUE(SameShapes(results[1], results[0]));
}

TEST_F(Interrupting, WhoPansInTheMiddleOfANumberGoesOnTyping)
{
    for (const char* const tool : {"Line, Guide or Arrow", "Slot Hole", "Rectangle, Crossed"}) {
        SCOPED_TRACE(tool);
        std::vector<TGObject> results[2];
        for (const bool pans : {false, true}) {
            ChooseNamed(tool);
            Clicking({100, 100}).Move(At({200, 150}));
            Tapping(Qt::Key_Tab).Type(u"1"_qs);
            if (pans)
                player->Press({200, 150}, Qt::MiddleButton)
                    .Move({150, 100})
                    .Move({200, 150})
                    .Release({200, 150}, Qt::MiddleButton);
            player->Type(u".5"_qs);
            Tapping(Qt::Key_Return).Run();
            results[pans] = Objects();
            Undo();
        }
        EXPECT_EQ(results[0].size(), 1u);
        EXPECT_TRUE(SameShapes(results[1], results[0]));
    }
}

TEST_F(Interrupting, EachToolWritesInItsOwnSizeThoughAnotherWasLeftHalfDrawn)
{
    // The size is read through the text tool's attributes, which change with the chosen tool:
    // `own` applies with none of the others active, `lent` while one of them is chosen.
    const auto size = [this] {
        return GetToolTextAttributes(db, TGPickboard::GetToolByToolID(advancedTextToolID)).FontSize();
    };
    const double own = size();
    for (const char* const before : {"Dual Dimension, Line", "Needle"}) {
        for (const char* const next : {"Dual Dimension, Baseline", "Datum", "Balloon Text"}) {
            SCOPED_TRACE(testing::Message() << before << ", " << next);
            ChooseNamed(next);
            const double lent = size();
            EXPECT_NE(lent, own);
            ChooseNamed(before);
            // The tool changes while the first one is half drawn. Its size must not remain in
            // force for the next tool, nor be taken for the text tool's own once the Selection
            // Tool is back.
            Clicking({100, 100}).Move(At({200, 100})).Do([this, next] { ChooseNamed(next); }).Run();
            EXPECT_EQ(size(), lent);
            Choose(selectionToolID);
            EXPECT_EQ(size(), own);
        }
    }
}

/// The selection is measured at the scale of its own layer, but only for the tool that works on it.
TEST_F(Interrupting, WhatFollowsAHalfDrawnEntryCountsAtTheCurrentLayersScale)
{
    const Platform::TemporaryDefault allLayers{"TX10_AllLayers", true};
    // The two layers differ in scale by a factor of 50, so a double line measured at the wrong one
    // would not match.
    db->SetEffectiveScale(50);
    Given({LineShape({100, 100}, {400, 100})});
    db->AddLayer()->SetEffectiveScale(1);
    db->ChangeCurrentLayer(1ul);
    // Without clicks the move never starts, which gives the standard. With one click it is half
    // done when the double line is chosen, and the outcome must be the same.
    const auto lineAfter = [this](const std::vector<TGPoint>& clicks) {
        ChooseNamed(u"Linear Move"_qs);
        db->SelectAll();
        for (const TGPoint& click : clicks)
            Clicking(click);
        player->Move(At({200, 150})).Do([this] { ChooseNamed(u"Double Line"_qs); }).Run();
        Clicking({200, 300});
        Clicking({500, 300}).Run();
        const std::vector<TGObject> result = Objects();
        Undo();
        return result;
    };
    const std::vector<TGObject> expected = lineAfter({});
    EXPECT_EQ(expected.size(), 1u);
    EXPECT_TRUE(SameShapes(lineAfter({{180, 100}}), expected));
}

TEST_F(Interrupting, ACommandKeepsWhatIsFinishedAndNoRubberBand)
{
    const struct
    {
        const char* tool;
        std::vector<TGPoint> clicks;
        size_t objects;
    } cases[] = {
        {"Line", {{100, 100}}, 0},
        {"Line, Parallel", {{100, 100}}, 0},
        {"Line, Parallel", {{100, 100}, {200, 100}, {200, 200}}, 9},
        {"Smooth Polygon", {{100, 100}, {200, 100}, {200, 200}}, 1},
        {"Break Line", {{100, 100}}, 0},
        {"Break Line", {{100, 100}, {200, 100}}, 1},
        {"Dimension, Chain", {{100, 100}, {200, 100}}, 0},
        {"Dimension, Chain", {{100, 100}, {200, 100}, {200, 80}, {300, 100}}, 2},
    };
    for (const auto& [tool, clicks, objects] : cases) {
        SCOPED_TRACE(tool);
        ClickAndCommand(tool, clicks, cmdSelectAll);
        player->Run();
        EXPECT_FALSE(wasInEntry);
        EXPECT_EQ(Objects().size(), objects);
        // The clicks reach no further right than 300, while the pointer waits at 600, so larger
        // extents would mean that the rubber band was kept.
        EXPECT_LT(db->ObjectExtents().right, 320);
        // One undo has to remove everything the entry made, including a chain of two dimensions.
        // Where nothing was made there is no step to take back.
        if (objects)
            Undo();
        EXPECT_TRUE(Objects().empty());
    }
}
