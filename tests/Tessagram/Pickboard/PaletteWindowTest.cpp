/*
 * Drives the tool palettes with simulated mouse and keyboard input and checks which tool ends up
 * chosen, what the rows show and where the windows stand. PaletteWindow builds a small pickboard
 * with its own controller, while BuiltInPalette works on the palettes the program itself provides.
 * Input is chained on an event player and ends with Run(); the expectations then read program-wide
 * state such as CurrentTool() and PreviousTool(). That state, the user defaults and the main tool
 * window do not belong to a fixture, so tests that change a setting or move the main tool window
 * put it back themselves. Where a result arrives late, a loop processes events until it is there
 * or a deadline passes.
 */
#include "Tessagram/Pickboard/TGPickboardController.h"

#include "Platform/ThemedIcon.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Application/MenuItems.h"
#include "Tessagram/Pickboard/OpenPickboard.h"
#include "Tessagram/Pickboard/PlotPaletteItem.h"
#include "Tessagram/Pickboard/ToolItemViews.h"
#include "Tessagram/Pickboard/ToolMenu.h"
#include "Tessagram/Pickboard/ToolPopover.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "Tessagramdb/Attributes/TGLineEndType.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Attributes/Tables/SharedResourceTable.h"
#include "Tessagramdb/Attributes/Tables/TGAttributeTables.h"
#include "Tessagramdb/Commands/ToolFamilies.h"
#include "Tessagramdb/DB/ApplicationState.h"
#include "Tessagramdb/Lines.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "scenarios/Scenario.h"

#include <QAccessible>
#include <QBitmap>
#include <QDeadlineTimer>
#include <QMenuBar>
#include <QPainter>
#include <QScreen>
#include <QWindow>

// Delivers an event marked as spontaneous, the way Qt marks those of the window system. It is
// declared by hand because Qt has it in no public header.
bool qt_sendSpontaneousEvent(QObject* receiver, QEvent* event); // see EventPlayer.cpp

namespace {

// Stands in for a real drawing tool and tells a tool that was merely passed during a drag from one
// that was finally taken.
struct Tool : TGDrawingToolBase
{
    // The negated bool adds 1 when no tracking is going on and 0 during a drag, so activations
    // under a moving pointer leave the count as it is.
    void becomeActive() override { timesMeant += !ToolWindowView::tracking(); }
    std::unique_ptr<QWidget> toolSettingsViewController() override
    {
        // Gives the options popover a button, which AltOpensTheOptionsBesideTheTool looks up as a
        // QPushButton, stretches and clicks.
        return std::make_unique<TGPopoverCloseButton>("Done");
    }

    int timesMeant = 0;
};

/// A palette that shows three rows: [a, b, c], [d], [e, f]. Between them, it has an empty group and items
/// without a tool, which are not shown.
class PaletteWindow : public Scenario
{
protected:
    // Groups 0, 2 and 4 become the rows 0, 1 and 2, because group 1 stays empty and group 3 holds
    // just an item without a tool. The row numbers passed to Cell() are therefore not the group
    // numbers passed to Add().
    PaletteWindow()
    {
        Add(0, false);
        a = Add(0), b = Add(0), c = Add(0);
        d = Add(2);
        Add(3, false);
        e = Add(4), f = Add(4);
        // Fractional on purpose: the cells come out as whole pixels, 43.5 as 44 and 32.49 as 32.
        // Cell() and the expected sizes, such as 44 by 96 for three closed rows, rely on this.
        controller.setToolSize(QPointF(43.5, 32.49));
        controller.setPalette(palette);
        // Each test starts with d as the current tool, which is why d is later expected as the
        // previous one after a single choice.
        SetCurrentTool(d);
        window->activateWindow(); // offscreen, every window that opens becomes active
        hand.Run();
    }

    TGPickboardItemRef Add(size_t group, bool isBound = true)
    {
        // The name takes the number of tools before this one is added, so names differ within the
        // palette. Several tests identify a tool by its name alone, in a window title or an object
        // name.
        const auto item = std::make_shared<TGPickboardItem>(u"Tool %1"_qs.arg(palette->Tools().size()),
                                                            TGToolID(), TGToolType::drawing, 0, TGToolAttr());
        if (isBound)
            item->SetDrawingTool(std::make_shared<Tool>());
        palette->AddTool(item, group);
        return item;
    }
    // Centre of a cell in the view's coordinates, for cells of 44 by 32: Cell(2, 1) is (22 + 44,
    // 16 + 64) = (66, 80). Columns above 0 lie outside the view until the rows are open.
    static QPointF Cell(int row, int column) { return {22.0 + 44 * column, 16.0 + 32 * row}; }
    static int TimesMeant(const TGPickboardItemRef& item)
    {
        // Valid just for items that Add() has bound to a Tool; the unbound ones were given no
        // drawing tool to dereference.
        return static_cast<Tool&>(*item->DrawingTool()).timesMeant;
    }

    // The order of these members matters: the controller needs the palette's UUID, the view comes
    // from the controller, and the hand plays its events on the view. They are initialised from
    // top to bottom and destroyed in reverse.
    std::shared_ptr<TGPickboard> palette = std::make_shared<TGPickboard>(TGUUID());
    TGPickboardItemRef a, b, c, d, e, f;
    TGPickboardController controller{palette->UUID()};
    ToolWindowView& view = *controller.toolView();
    EventPlayer hand{view};
};

using BuiltInPalette = Scenario;

} // namespace

TEST_F(PaletteWindow, WhoTakesAToolOrAnotherDrawingTypesOnTheSheet)
{
    // A field of the document window holds the focus first, so that a canvas with the focus
    // afterwards proves that something moved it there.
    auto* const nudge = window->findChild<QWidget*>("nudgeComboBox");
    nudge->setFocus();
    ResetPalette(false); // a reset by the program must not take the focus from a field
    hand.Run();
    EXPECT_TRUE(nudge->hasFocus());
    hand.Click(Cell(0, 0)).Run();
    EXPECT_TRUE(canvas->hasFocus());

    nudge->setFocus();
    NewDocument();
    hand.Run();
    window->activateWindow();
    hand.Run();
    EXPECT_TRUE(canvas->hasFocus());
}

TEST_F(PaletteWindow, AClickChoosesWhatTheRowShowsAndLeavesTheKeyboardAlone)
{
    // One column of three rows while closed: 44 wide and 3 * 32 = 96 high.
    EXPECT_EQ(view.size(), QSize(44, 96));
    // Choosing f and then d leaves f showing in the last row while d is current. The click on that
    // row must then take f, although e is the row's first tool.
    SetCurrentTool(f);
    SetCurrentTool(d);
    hand.Click(Cell(2, 0)).Run();
    EXPECT_EQ(CurrentTool(), f);
    EXPECT_EQ(PreviousTool(), d);
    EXPECT_EQ(QApplication::focusWidget(), canvas);
    EXPECT_EQ(GetPaletteControllerFromToolID(f->ToolID()), &controller);
    // A default-constructed ID belongs to no palette, so the lookup has to answer with null.
    EXPECT_EQ(GetPaletteControllerFromToolID(TGToolID()), nullptr);
}

TEST_F(PaletteWindow, ADragOpensTheRowsAndOnlyTheToolItEndsOnIsMeant)
{
    const QRect closed = controller.window()->geometry();
    // The press opens the rows once the pointer moves. It passes f in the last row and stops on c
    // in the first, with the button still down: the view is now 3 * 44 = 132 wide and the title
    // names the tool under the pointer.
    hand.Press(Cell(2, 0)).Move(Cell(2, 1)).Move(Cell(0, 2)).Run();
    EXPECT_EQ(view.size(), QSize(132, 96));
    EXPECT_EQ(controller.window()->windowTitle(), c->ToolName());
    EXPECT_TRUE(AppIsModal());

    // The release settles on c. Since f was only passed, it must not count as meant, and its row
    // goes on showing e.
    hand.Release(Cell(0, 2)).Run();
    EXPECT_EQ(CurrentTool(), c);
    EXPECT_EQ(PreviousTool(), d);
    EXPECT_EQ(TimesMeant(c), 1);
    EXPECT_EQ(TimesMeant(f), 0);
    EXPECT_TRUE(view.viewFromTool(c)->isVisible());
    EXPECT_TRUE(view.viewFromTool(e)->isVisible());
    EXPECT_FALSE(view.viewFromTool(a)->isVisible());
    EXPECT_EQ(controller.window()->geometry(), closed);
    EXPECT_FALSE(AppIsModal());

    // Cell(1, 2) is empty, as the row of d has a single tool. Released there, the drag falls back
    // to the tool shown where it began, e, and not to b, which it passed on the way.
    hand.Press(Cell(2, 0)).Move(Cell(0, 1)).Move(Cell(1, 2)).Release(Cell(1, 2)).Run();
    EXPECT_EQ(CurrentTool(), e) << "beside all tools, the one that was pressed counts";
}

TEST_F(PaletteWindow, TheRowsStayOpenAsLongAsShiftIsHeld)
{
    // A click with Shift held leaves the rows open, and the pointer then moves without a button.
    // Letting go of Shift takes the tool under it, here b.
    hand.KeyDown(Qt::Key_Shift).Click(Cell(1, 0)).Move(Cell(0, 1));
    // The check sits inside the chain because it has to run between the move and the release of
    // Shift; after Run() the rows are closed again.
    hand.Do([this] { EXPECT_TRUE(view.isPopped()); }).KeyUp(Qt::Key_Shift).Run();
    EXPECT_FALSE(view.isPopped());
    EXPECT_EQ(CurrentTool(), b);

    // The other order: Shift goes up while the button is still down, so the release of the button
    // has to close the rows.
    hand.KeyDown(Qt::Key_Shift).Press(Cell(1, 0)).KeyUp(Qt::Key_Shift).Release(Cell(1, 0)).Run();
    EXPECT_FALSE(view.isPopped());
    EXPECT_EQ(CurrentTool(), d);
}

TEST_F(PaletteWindow, ASlowClickTakesWhatTheRowShowsUntilThePointerMoves)
{
    SetCurrentTool(f);
    SetCurrentTool(d);
    // Opens the rows directly instead of waiting for a long press, which keeps the timing out of
    // this test.
    const auto open = [this] { view.popPickboard(); };
    // A shift of (2, 1) is a trembling hand and not a move, so the row's shown tool f is taken,
    // even though the open row has e under the pointer.
    hand.Press(Cell(2, 0)).Do(open).Move(Cell(2, 0) + QPointF(2, 1)).Release(Cell(2, 0)).Run();
    EXPECT_EQ(CurrentTool(), f);

    // Leaving the cell and coming back is a real move. From then on the position in the open row
    // decides, and its first cell is e.
    hand.Press(Cell(2, 0)).Do(open).Move(Cell(2, 1)).Move(Cell(2, 0)).Release(Cell(2, 0)).Run();
    EXPECT_EQ(CurrentTool(), e) << "the first tool lies where the press began";
}

TEST_F(PaletteWindow, WhoHoldsTheButtonLongerTakesTheToolUnderThePointer)
{
    SetCurrentTool(f);
    SetCurrentTool(d);
    // Events must go on being processed while the button is down, or the timers behind a long
    // press could not fire. The title shows when e has become the tool under the pointer; after
    // five seconds the wait ends and the expectation below fails instead of the test hanging.
    hand.Press(Cell(2, 0)).Do([this] {
        const QDeadlineTimer patience(5000);
        while (controller.window()->windowTitle() != e->ToolName() && !patience.hasExpired())
            QCoreApplication::processEvents(QEventLoop::AllEvents, 10);
    });
    hand.Release(Cell(2, 0)).Run();
    EXPECT_EQ(CurrentTool(), e);
}

TEST_F(PaletteWindow, RowsThatSlideAwayFromTheEdgeChooseNoOtherTool)
{
    // At the right edge the rows cannot open in place: growing from 44 to 132 pushes the window
    // about 88 to the left. A pointer that rests on the screen is then over the third column, so
    // the release comes at Cell(0, 2) although the press was at Cell(0, 0). It must still count as
    // a click on a.
    controller.window()->move(view.screen()->availableGeometry().right() - controller.window()->width(), 100);
    hand.Press(Cell(0, 0)).Do([this] { view.popPickboard(); }).Release(Cell(0, 2)).Run();
    EXPECT_EQ(CurrentTool(), a);
}

TEST_F(PaletteWindow, AClickOnTheCurrentToolDeselectsUnlessItWorksOnTheSelection)
{
    Given({LineAt(10)});
    db->CurrentList().LastObject()->Select();
    db->InvalSelectionInfo();
    // The first click makes a current and the second hits the current tool. As a works on the
    // selection, the selected line must survive both.
    a->SetToolType(TGToolType::worksOnSelection);
    hand.Click(Cell(0, 0)).Click(Cell(0, 0)).Run();
    EXPECT_EQ(db->CalcSelectNum(), 1u);
    // With the type changed, the same click on the current tool clears the selection. It is no new
    // choice, so d remains the previous tool.
    a->SetToolType(TGToolType::drawing);
    hand.Click(Cell(0, 0)).Run();
    EXPECT_EQ(db->CalcSelectNum(), 0u);
    EXPECT_EQ(CurrentTool(), a);
    EXPECT_EQ(PreviousTool(), d);
}

TEST_F(PaletteWindow, AltOpensTheOptionsBesideTheTool)
{
    // The last row shows e at the start, so the options that open are those of e.
    hand.KeyDown(Qt::Key_Alt).Click(Cell(2, 0)).KeyUp(Qt::Key_Alt).Run();
    const QPointer<QWidget> popover = QApplication::activePopupWidget();
    ASSERT_TRUE(popover);
    EXPECT_EQ(popover->windowTitle(), e->ToolName());
    // 43 is the last pixel column of the closed view, so the popover begins to the right of it.
    EXPECT_GT(popover->x(), view.mapToGlobal(QPoint(43, 0)).x());

    const QRect screen = view.screen()->availableGeometry();
    // The button alone becomes 70 higher than the available screen. Moving the popover is not
    // enough then; its height has to be limited as well.
    popover->findChild<QPushButton*>()->setMinimumHeight(screen.height() + 70);
    hand.Run();
    EXPECT_TRUE(screen.contains(popover->geometry())) << "it stays on the screen when it grows";

    // Observing starts after the popover has opened, so only what closing it announces is counted:
    // exactly one change of tool.
    int announcements = 0;
    const auto observer = Platform::NotificationCenter::Default().Observe(
        kToolDidChangeNotification, [&](const auto&) { ++announcements; });
    popover->findChild<QPushButton*>()->click();
    EXPECT_FALSE(QApplication::activePopupWidget());
    EXPECT_EQ(announcements, 1);
}

TEST_F(PaletteWindow, TheMenuOfToolsHoldsAllOpenPalettes)
{
    controller.window()->move(600, 10);
    window->activateWindow();
    Keys({Qt::Key_Control, Qt::Key_T});
    const auto marked = [] { return QApplication::activePopupWidget()->focusWidget()->objectName(); };
    // Starting from d, Up and Right reach a and b. Down leads to d, where Right has nowhere to go
    // within the row, and the next Down lands on e and not on f: the column of b is not
    // remembered.
    const std::pair<Qt::Key, TGPickboardItemRef> steps[] = {{Qt::Key_Up, a},   {Qt::Key_Right, b},
                                                            {Qt::Key_Down, d}, {Qt::Key_Right, d},
                                                            {Qt::Key_Down, e}, {Qt::Key_Up, d}};
    for (const auto& [key, item] : steps) {
        Key(key);
        EXPECT_EQ(marked(), item->ToolName());
    }
    // To the left of d lies the main tool window, and the mark crosses over at the same height: d
    // is in row 1, and so is the tool it meets. Right leads back to d.
    Key(Qt::Key_Left);
    const TGPickboardItemRef beside = TGPickboard::GetToolByToolName(marked());
    EXPECT_EQ(TGToolWindow()->toolView()->gridLocationForTool(beside).row, 1);
    Key(Qt::Key_Right);
    Key(Qt::Key_Return);
    EXPECT_EQ(CurrentTool(), d);
}

TEST_F(PaletteWindow, ItComesBackWholeWhenAScreenHasGone)
{
    QScreen* const screen = view.screen();
    QWidget& palette = *controller.window();
    // Leaves a strip of four pixels on the screen, since right() is itself the last visible
    // column. The local name hides the fixture's pickboard and means its window here.
    palette.move(screen->availableGeometry().right() - 3, 100);
    // The signal is sent by hand while the screen still exists. The palette may react later, from
    // the event loop, hence the wait.
    emit qGuiApp->screenRemoved(screen);
    const QDeadlineTimer patience(5000);
    while (!screen->availableGeometry().contains(palette.geometry()) && !patience.hasExpired())
        QCoreApplication::processEvents(QEventLoop::AllEvents, 10);
    EXPECT_TRUE(screen->availableGeometry().contains(palette.geometry()));
}

TEST_F(PaletteWindow, ItIsAsLargeAsItsToolsOnAScreenOfAnotherScale)
{
    const QWidget& window = *controller.window();
    QWindow& onScreen = *window.windowHandle();
    const QSize whole = window.size();
    // Pretends that the window has come to another screen, then gives it up to five seconds to
    // satisfy the condition. The condition is evaluated once more at the end, so a timeout shows
    // up as false.
    const auto becomes = [&](auto isRight) {
        emit onScreen.screenChanged(window.screen());
        const QDeadlineTimer patience(5000);
        while (!isRight() && !patience.hasExpired())
            QCoreApplication::processEvents(QEventLoop::AllEvents, 10);
        return isRight();
    };
    // Puts the native window out of step with the widget. Both have to return to the full size, so
    // both are compared.
    onScreen.resize(whole / 2); // Qt keeps its size in device pixels
    EXPECT_TRUE(becomes([&] { return onScreen.size() == whole && window.size() == whole; }));
    TGUserDefaults::SetPaletteSize(0.5); // as if the screen were too low
    EXPECT_TRUE(
        becomes([&] { return onScreen.height() < whole.height() && onScreen.size() == window.size(); }));
    // The size is a user default that outlives the controller, so it has to be 1 again for the
    // tests that follow.
    TGUserDefaults::SetPaletteSize(1);
}

TEST_F(PaletteWindow, ItIsScaledTurnedAndKeptOnTheScreen)
{
    const QRect screen = view.screen()->availableGeometry();
    controller.window()->move(screen.bottomRight() - QPoint(20, 20));
    TGUserDefaults::SetPaletteSize(2);
    // Palettes on show share one scale. With the main window hidden, this one gets the full
    // factor: 2 * 44 by 2 * 96.
    TGToolWindow()->window()->hide();
    ResizePalettes();
    EXPECT_EQ(view.size(), QSize(88, 192));
    // Once the longer main palette is visible, the common scale must let it fit the screen too,
    // and so this one stays below 192.
    TGToolWindow()->window()->show();
    ResizePalettes();
    EXPECT_LT(view.height(), 192) << "the other one is longer, and has the same size";
    EXPECT_TRUE(screen.contains(controller.window()->geometry()));
    EXPECT_TRUE(screen.contains(TGToolWindow()->window()->geometry()));
    TGUserDefaults::SetPaletteSize(1);
    ResizePalettes();

    // Three groups side by side, each showing one tool: 3 * 44 = 132 wide and one cell high.
    controller.setOrientation(PaletteOrientation::groupsAreColumns);
    EXPECT_EQ(view.size(), QSize(132, 32));

    // The menu shows all tools at once, without closed rows: three columns of 40 and three rows of
    // 30 give 120 by 90.
    ToolMenuView menu;
    menu.setToolSize(QPointF(40, 30));
    menu.setPickboard(palette);
    EXPECT_EQ(menu.size(), QSize(120, 90));
}

TEST_F(PaletteWindow, EachRowShowsAfterTheNextStartWhatItShowedBefore)
{
    // The saved rows show b, d and f. Choosing a and e then changes the first and the last, so the
    // restore has something to undo. It affects what the rows show and not the current tool, which
    // stays e.
    SetCurrentTool(b);
    SetCurrentTool(f);
    SaveToolsInRows();
    SetCurrentTool(a);
    SetCurrentTool(e);
    RestoreToolsInRows();
    EXPECT_EQ(view.toolsInRows(), (TGPickboard::Items{b, d, f}));
    EXPECT_EQ(CurrentTool(), e);
}

TEST_F(PaletteWindow, ThoseSideBySideGrowTogetherAndPushTheDrawingAside)
{
    const QWidget& first = *TGToolWindow()->window();
    // right() is the last pixel a window covers, so adding 5 leaves a gap of four. The main
    // palette, this palette and the document window now stand in a line.
    controller.window()->move(first.geometry().right() + 5, first.y());
    window->move(controller.window()->geometry().right() + 5, first.y());
    const auto cells = [](ToolWindowView& each) { return each.itemRectForRow(0, 0).size(); };
    // The gaps must hold while the palettes shrink and grow. Ending with 1.0 also puts the user
    // default back.
    for (const double size : {0.5, 2.0, 1.0}) {
        TGUserDefaults::SetPaletteSize(size);
        ResizePalettes();
        EXPECT_EQ(cells(view), cells(*TGToolWindow()->toolView()));
        EXPECT_EQ(controller.window()->x(), first.geometry().right() + 5);
        EXPECT_EQ(window->x(), controller.window()->geometry().right() + 5);
    }
}

TEST_F(PaletteWindow, ItOpensWhereItWasUnlessThatIsNowhere)
{
    const QPoint first = controller.window()->pos();
    controller.window()->move(300, 200);
    SavePaletteFrames();
    // A second controller for the same UUID stands for the next start: it has to find the frame
    // saved under that UUID.
    EXPECT_EQ(TGPickboardController(palette->UUID()).window()->pos(), QPoint(300, 200));

    // Neither number can become a pixel position: 1e300 exceeds the range of int, and NaN fails
    // ordered comparisons. Such a frame must be ignored in favour of the place the palette first
    // opened at.
    for (const double far : {1e300, std::nan("")}) {
        TGUserDefaults::SetWindowRect(palette->UUID().UUIDString(), QRectF(far, far, far, far));
        EXPECT_EQ(TGPickboardController(palette->UUID()).window()->pos(), first);
    }
}

TEST_F(PaletteWindow, ItTakesAPlaceBesideAnotherThatABarOfTheDesktopHasMoved)
{
    QWidget& first = *TGToolWindow()->window();
    const QPoint before = first.pos();
    // Moves the main palette as a desktop bar would. The free place has to be worked out from
    // where it stands now, not from where it was put.
    first.move(72, 32);
    controller.window()->takeFreePlace();
    EXPECT_EQ(controller.window()->x(), first.geometry().right() + 5);
    first.move(before);
}

TEST_F(BuiltInPalette, TheKeyboardAloneReachesTheOptionsOfATool)
{
    Choose(lineToolID);
    ToolMenu::popUpOver(*canvas);
    // Alt stays down while Return is pressed and released, which asks for the options of the
    // marked tool instead of choosing it.
    player->KeyDown(Qt::Key_Alt).KeyDown(Qt::Key_Return).KeyUp(Qt::Key_Return).KeyUp(Qt::Key_Alt).Run();
    QWidget* const options = QApplication::activePopupWidget();
    ASSERT_TRUE(options);
    EXPECT_EQ(options->windowTitle(), CurrentTool()->ToolDisplayName());
    options->close();
}

TEST_F(BuiltInPalette, TheToolMenuFitsTheScreenWithAllPalettesOpen)
{
    // Toggles each palette once, so the second call at the end undoes the first.
    const auto togglePalettes = [] {
        for (qint64 number = 0; number < std::ssize(ToolPalettes()); ++number)
            EXPECT_TRUE(PerformCommand(kTogglePalette + number));
    };
    togglePalettes();
    ToolMenu::popUpOver(*canvas);
    QWidget* const menu = QApplication::activePopupWidget();
    ASSERT_TRUE(menu);
    const QSize room = menu->screen()->availableGeometry().size();
    // Equal just when neither width nor height exceeds the room; boundedTo() would cut the larger
    // one.
    EXPECT_EQ(menu->size().boundedTo(room), menu->size());
    menu->close();
    togglePalettes();
}

/// The size of a tool's picture, without the dots that stand for its options.
QSize SizeOfPicture(const TGPickboardItemRef& tool, const QSize& cell)
{
    QPixmap picture(cell);
    picture.fill(Qt::transparent);
    QPainter painter(&picture);
    PlotPaletteItemContext(painter, tool, false, picture.rect());
    // Painting has to end before the pixmap is read.
    painter.end();
    // On a transparent ground the mask marks what was painted. The 11 by 8 corner at the lower
    // right is cut out, which for a cell of 44 by 32 starts at (33, 24); the dots there would
    // otherwise stretch the bounds.
    return (QRegion(picture.mask()) - QRect(cell.width() - 11, cell.height() - 8, 11, 8))
        .boundingRect()
        .size();
}

TEST_F(BuiltInPalette, PicturesGrowWithTheirCell)
{
    const TGPickboardItemRef drawn = TGPickboard::GetToolByToolID(fwRotatedRectangleToolID);
    // One of the two tools must be drawn by a painter, or the loop would not cover that way of
    // making a picture.
    ASSERT_TRUE(drawn && drawn->ToolPainter());
    for (const TGPickboardItemRef& tool : {TGPickboard::GetToolByToolID(rectangleToolID), drawn}) {
        // Three pixels of tolerance absorb rounding: a usual width of 25 allows 47 to 53 in the
        // double cell and 9 to 15 in the half one.
        const int usual = SizeOfPicture(tool, {44, 32}).width();
        EXPECT_NEAR(SizeOfPicture(tool, {88, 64}).width(), 2 * usual, 3) << tool->ToolName().toStdString();
        EXPECT_NEAR(SizeOfPicture(tool, {22, 16}).width(), usual / 2, 3) << tool->ToolName().toStdString();
    }
}

TEST_F(BuiltInPalette, NoPictureIsLargerThanTheOthers)
{
    int drawn = 0;
    for (const ToolPalette& palette : ToolPalettes()) {
        for (const TGPickboardItemRef& tool : palette.slot->Tools()) {
            const ToolCard* const card = FindToolCard(tool->ToolID());
            if (!card || !card->icon || palette.isAList)
                continue;
            ++drawn;
            const QSize size = SizeOfPicture(tool, {88, 64});
            const int extent = std::max(size.width(), size.height());
            // In a cell of 88 by 64 the longer side must measure 25 to 50 pixels, so a picture may
            // be neither lost in its cell nor dominate the others.
            EXPECT_TRUE(extent > 24 && extent <= 50) << tool->ToolName().toStdString() << ' ' << extent;
        }
    }
    // Guards against a loop that skips nearly everything and passes without having measured much.
    EXPECT_GT(drawn, 20);
}

TEST_F(BuiltInPalette, NoTwoToolsShowTheSameName)
{
    // A copy, so appending the tools of the other palettes leaves the pickboard itself as it is.
    TGPickboard::Items tools = GetTGPickboard()->Tools();
    for (const ToolPalette& palette : ToolPalettes())
        std::ranges::copy(palette.slot->Tools(), std::back_inserter(tools));
    QMap<QString, QString> shown;
    for (const TGPickboardItemRef& tool : tools) {
        EXPECT_FALSE(shown.contains(tool->ToolDisplayName())) << tool->ToolDisplayName().toStdString();
        shown[tool->ToolDisplayName()] = tool->ToolName();
    }
    // The name on display may differ from the tool name that identifies the tool in lookups.
    EXPECT_EQ(shown.value("Rectangle, Plain or Crossed"), "Rectangle, Crossed");
    EXPECT_EQ(shown.value("Center Line Style"), "Center Line");
}

TEST_F(BuiltInPalette, ANewWindowStandsBesideIt)
{
    const QRect palette = TGToolWindow()->window()->frameGeometry();
    EXPECT_TRUE(TGToolWindow()->window()->isVisible());
    Show(NewDocument());
    EXPECT_GT(window->frameGeometry().left(), palette.right());
}

/// Where the menus, the canvas and all else in the window are, in screen coordinates.
QRect ContentOf(const QWidget& window)
{
    // contentsRect() leaves out the window's margins. A window makes room for a palette through
    // them, so its content can move while its geometry stays the same.
    return window.contentsRect().translated(window.geometry().topLeft());
}

TEST_F(BuiltInPalette, TurnedLevelItCoversNoDrawing)
{
    QWidget& palette = *TGToolWindow()->window();
    const QPoint first = palette.pos();
    Show(NewDocument());
    const QRect beside = window->geometry();
    // Lying level, the palette is below the content, which has to end above it. The second turn
    // must bring back both the palette's place and the content's.
    TurnPalette();
    player->Run();
    EXPECT_GT(palette.width(), palette.height());
    EXPECT_LT(ContentOf(*window).bottom(), palette.y());
    TurnPalette();
    player->Run();
    EXPECT_EQ(palette.pos(), first);
    EXPECT_EQ(ContentOf(*window), beside);
}

TEST_F(BuiltInPalette, TheContentOfAWindowBeginsBesideItAtAnEdge)
{
    QWidget& palette = *TGToolWindow()->window();
    const QPoint first = palette.pos();
    palette.move(300, 20);
    const QRect place = palette.geometry();
    const int beside = place.right() + 5;
    // Each case gives the window's frame and the expected left edge of the content; 0 means that
    // the content stays at the frame's own edge. With the palette at x = 300, a frame starting at
    // 310 is covered, so its content begins at place.right() + 5. An edge half a palette's width
    // to the left still counts as near, one and a half widths does not.
    const std::tuple<const char*, QRect, int> cases[] = {
        {"beside it", {beside, 0, 900, 600}, beside},
        {"it covers the edge", {place.left() + 10, 0, 900, 600}, beside},
        {"in the lower half of the screen", {place.left() + 10, 400, 900, 400}, beside},
        {"it is near the edge", {place.left() - place.width() / 2, 0, 900, 600}, beside},
        {"it is farther inside", {place.left() - place.width() * 3 / 2, 0, 900, 600}, 0},
    };
    for (const auto& [where, frame, left] : cases) {
        // Hidden while the window moves and shown afterwards, so the room is worked out for the
        // new frame.
        palette.hide();
        window->setGeometry(frame);
        palette.show();
        player->Run();
        EXPECT_EQ(ContentOf(*window).left(), left ? left : frame.left()) << where;
    }

    // At its minimum size the window has no width to give up. The palette covers its right edge,
    // so the content has to move left with the window growing that way, while the right edge
    // stays.
    window->setGeometry({{50, 50}, window->minimumSize()});
    palette.move(window->geometry().right() - 10, 20);
    const int right = window->geometry().right();
    palette.hide();
    palette.show();
    player->Run();
    EXPECT_LT(ContentOf(*window).right(), palette.x());
    EXPECT_EQ(window->geometry().right(), right) << "a small window grows to the left";
    palette.move(first);
}

TEST_F(BuiltInPalette, TheContentStaysUntilTheButtonIsReleased)
{
    QWidget& palette = *TGToolWindow()->window();
    const QPoint first = palette.pos();
    const QRect content = ContentOf(*window);
    // Returns as soon as the content has moved, or false after the given time. The check that
    // nothing happens therefore takes its full 500 milliseconds.
    const auto changesWithin = [&](int milliseconds) {
        const QDeadlineTimer patience(milliseconds);
        while (ContentOf(*window) == content && !patience.hasExpired())
            QCoreApplication::processEvents(QEventLoop::AllEvents, 10);
        return ContentOf(*window) != content;
    };
    // While the button is down in the window, a shift of the content would pull the drawing away
    // from under the pointer. It waits for the release, even with the palette already on top.
    Press({100, 100});
    palette.move(window->pos());
    EXPECT_FALSE(changesWithin(500));
    Release({100, 100});
    EXPECT_TRUE(changesWithin(5000));
    palette.move(first);

    // The size is unchanged, but the event counts as coming from the desktop. No events are
    // processed in between, so the content must be back in place by the time the call returns.
    QResizeEvent byDesktop(window->size(), window->size());
    qt_sendSpontaneousEvent(window, &byDesktop);
    EXPECT_EQ(ContentOf(*window), content) << "before the window is painted";
}

TEST_F(BuiltInPalette, OthersOpenToItsLeftAtTheRightEdge)
{
    QWidget& palette = *TGToolWindow()->window();
    const QPoint first = palette.pos();
    palette.move(palette.screen()->availableGeometry().right() - palette.width() - 3, 60);
    for (const qint64 command : {kTogglePalette + 1, kTogglePalette + 2})
        PerformCommand(command);
    std::vector<int> edges;
    for (const TGPickboardWindow* const each : TGPickboardWindow::All())
        if (each->isVisible())
            edges.push_back(each->x());
    // Each palette opens 52 pixels to the left of the one before. Comparing the whole list also
    // proves that no further palette is visible.
    EXPECT_EQ(edges, (std::vector{palette.x(), palette.x() - 52, palette.x() - 104}));
    for (const qint64 command : {kTogglePalette + 1, kTogglePalette + 2})
        PerformCommand(command);
    palette.move(first);
}

TEST_F(BuiltInPalette, AMaximisedWindowLeavesItRoom)
{
    Show(NewDocument());
    window->showMaximized();
    player->Run(); // the desktop reports the state first,
    player->Run(); // then the position
    const QRect palette = TGToolWindow()->window()->geometry();
    const QWidget& menus = *window->findChild<QMenuBar*>();
    EXPECT_GT(menus.mapToGlobal(QPoint()).x(), palette.right());
    EXPECT_LT(window->minimumWidth(), window->minimumSizeHint().width()) << "it can become small again";
    window->showNormal();
    player->Run();
    player->Run();
    EXPECT_EQ(menus.mapTo(window, QPoint()).x(), 0);
}

TEST_F(BuiltInPalette, OthersReturnToTheirPlaceInAMaximisedWindow)
{
    window->showMaximized();
    player->Run();
    // Runs the player after each command, so the window has settled before a position is read.
    const auto toggle = [this](qint64 number) {
        PerformCommand(kTogglePalette + number);
        player->Run();
    };
    toggle(1);
    toggle(2);
    // The reference is used again after the palette has been closed and reopened, so closing must
    // hide the window and not destroy it.
    const QWidget& palette = **std::ranges::find(
        TGPickboardWindow::All(), ToolPalettes()[1].uuid.UUIDString(), &TGPickboardWindow::uuid);
    const QPoint place = palette.pos();
    // Closes and reopens the first palette while the second stays open; it must return to its gap
    // and not line up behind the other.
    toggle(1);
    toggle(1);
    EXPECT_EQ(palette.pos(), place);
    toggle(1);
    toggle(2);
}

TEST_F(BuiltInPalette, ToolsAreTakenWithoutAMouse)
{
    Keys({Qt::Key_Control, Qt::Key_T});
    ASSERT_TRUE(QApplication::activePopupWidget());
    const auto marked = [] { return QApplication::activePopupWidget()->focusWidget()->objectName(); };
    EXPECT_EQ(marked(), CurrentTool()->ToolName());
    Keys({Qt::Key_Up});
    EXPECT_EQ(marked(), CurrentTool()->ToolName()) << "nothing is above the first row";
    for (const Qt::Key key : {Qt::Key_Down, Qt::Key_Down, Qt::Key_Right})
        Key(key);
    const QString chosen = marked();
    Key(Qt::Key_Return);
    EXPECT_FALSE(QApplication::activePopupWidget());
    // Makes sure that the arrow keys really moved the mark, as choosing the selection tool again
    // would satisfy the next check too.
    EXPECT_NE(Chosen(), selectionToolID);
    EXPECT_EQ(CurrentTool()->ToolName(), chosen);
    EXPECT_TRUE(canvas->hasFocus());

    // Moving the mark and leaving with Escape must not change the tool.
    Keys({Qt::Key_Control, Qt::Key_T});
    Key(Qt::Key_Left);
    Key(Qt::Key_Escape);
    EXPECT_FALSE(QApplication::activePopupWidget());
    EXPECT_EQ(CurrentTool()->ToolName(), chosen);

    const TGPickboardItemRef line = TGPickboard::GetToolByToolID(lineToolID);
    QAccessibleInterface* const spoken =
        QAccessible::queryAccessibleInterface(TGToolWindow()->toolView()->viewFromTool(line));
    EXPECT_EQ(spoken->text(QAccessible::Name), line->ToolDisplayName());
    EXPECT_FALSE(spoken->state().checked);
    // Presses the button the way assistive software does, without any mouse or key event. The
    // state is read anew afterwards and has to follow the choice.
    spoken->actionInterface()->doAction(QAccessibleActionInterface::pressAction());
    EXPECT_EQ(Chosen(), lineToolID);
    EXPECT_TRUE(spoken->state().checked);
}

TEST_F(BuiltInPalette, EveryToolHasItsOwnPictureATipAndAttributesThatDraw)
{
    const TGPickboard::Items& tools = GetTGPickboard()->Tools();
    ASSERT_EQ(tools.front()->ToolID(), selectionToolID);
    // The list starts with a blank picture of the same size and format, so a tool whose picture
    // comes out empty is caught as a duplicate.
    QList<QImage> pictures{QImage(24, 24, QImage::Format_ARGB32_Premultiplied)};
    pictures[0].fill(Qt::transparent);
    for (const TGPickboardItemRef& tool : tools) {
        SCOPED_TRACE(tool->ToolName().toStdString());
        const TGToolID& id = tool->ToolID();
        EXPECT_EQ(TGPickboard::GetToolByToolID(id), tool);
        const QImage picture = Platform::ThemedIcon(tool->ToolImageURL()).pixmap(24).toImage();
        EXPECT_FALSE(picture.isNull() || pictures.contains(picture));
        pictures += picture;
        EXPECT_TRUE(tool->ToolTip().endsWith(u'.'));

        // The paint bucket is the exception with no pen pattern; a fill is expected for it and for
        // the angle dimensions, and for no other tool.
        EXPECT_EQ(tool->PenPattern(), id == paintBucketToolID ? kNonePat() : kBlackPat());
        EXPECT_EQ(bool(tool->FillPattern()), id == paintBucketToolID || IsAngleDimensionTool(id));
        EXPECT_EQ(tool->Arrow1(), GArrowTable()->at(0));
        if (IsLengthDimensionTool(id) || IsAngleDimensionTool(id) || id == leaderTextToolID) {
            EXPECT_TRUE(tool->ArrowAtStart() || tool->ArrowAtEnd());
        }
        EXPECT_EQ(tool->ToolAttributes().GetTextStyle().Font(),
                  GetToolTextAttributes(db, tools.front()).Font());
        // A tool has a view in the palette exactly when it has a drawing tool behind it.
        EXPECT_EQ(TGToolWindow()->toolView()->viewFromTool(tool) != nullptr, tool->DrawingTool() != nullptr);
    }
    // The lookup needs the tool name in its stored spelling, while the user sees the display name.
    EXPECT_EQ(TGPickboard::GetToolByToolName("Chanfer")->ToolDisplayName(), "Chamfer");
    const TGPickboardItemRef beside = TGPickboard::GetToolByToolID(extensionLineToolID);
    EXPECT_EQ(TGToolWindow()->toolView()->gridLocationForTool(beside).column, 0)
        << "the first dimension stands beside what it measures";
    EXPECT_TRUE(TGToolWindow()
                    ->toolView()
                    ->viewFromTool(TGPickboard::GetToolByToolID(lineToolID))
                    ->toolTip()
                    .contains("Shift"));
}
