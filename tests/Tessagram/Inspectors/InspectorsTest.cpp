/*
 * Drives a main window with synthetic clicks, keys and commands, and checks where its inspectors
 * are, what they show and which widget has the keyboard focus. The suite first cuts the shared
 * inspector factories down to the edit bar and adds a counting pane to two tabs, so that the tests
 * know which tabs to expect. A test then reveals an inspector, tears it off or closes its window,
 * lets the player run, and reads tab titles or widgets. The floating windows and the two counters
 * outlast a single test, so the fixture resets the counters before a test and unloads the windows
 * after it.
 */
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Inspectors/InspectorSidebar.h"
#include "Tessagram/Inspectors/InspectorViewController.h"
#include "Tessagram/Inspectors/InspectorWrapper.h"
#include "Tessagram/Inspectors/TGEditViewController.h"
#include "Tessagram/Inspectors/TGFloatingInspectorManager.h"
#include "Tessagram/Inspectors/TGHorizontalInspectorView.h"
#include "Tessagram/Inspectors/TGSettingsViewWindow.h"
#include "Tessagram/Window/CanvasSplitViewController.h"
#include "Tessagramdb/DB/CurrentSymbol.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "scenarios/Scenario.h"

#include <QCheckBox>
#include <QCloseEvent>
#include <QLabel>
#include <QMenu>
#include <QToolButton>
#include <QWindow>

using namespace TGAssignedUUID;

namespace {

// Goes up with each GridPane constructed, so that a test can tell a pane that is merely hidden
// from one that was not made yet.
int gPanesMade = 0;
// Goes up whenever a GridPane asks the drawing for its value. A test that cares about one stretch
// of time sets it to 0 itself at the start of that stretch.
int gReadings = 0;

class GridPane : public InspectorPane
{
public:
    GridPane() : InspectorPane("GridPane")
    {
        ++gPanesMade;
        // A lambda stands here instead of a plain &TGDB::GridOn so that a reading can be counted.
        // The setter needs no count and is passed as it is.
        const auto read = [](TGDB& db) {
            ++gReadings;
            return db.GridOn();
        };
        check({"grid", "Grid"}, read, &TGDB::SetGridOn);
    }
};

class Inspectors : public Scenario
{
protected:
    /// Keeps only the edit bar, and adds one pane each to the tabs Layer and Symbol.
    static void SetUpTestSuite()
    {
        // This runs once for the whole suite, and no counterpart puts the removed factories back
        // afterwards.
        for (const InspectorKind* kind : InspectorCatalogue()) {
            if (kind->uuidString != editViewID)
                InspectorFactories().Remove(kind->uuidString);
        }
        // Both objects are gone at the end of this function, so what matters is their
        // construction: it makes GridPane known under the two IDs.
        const Inspector<GridPane> layer(layerViewID), symbol(symbolViewID);
    }
    // The base class is constructed before this body runs, so panes made during that construction
    // would not be counted.
    Inspectors() { gPanesMade = gReadings = 0; }
    // A window left floating would still be in the shared manager when the next test starts. This
    // destructor runs before that of Scenario, so the windows go while the rest of the scenario
    // still exists.
    ~Inspectors() override { manager.unloadWindows(); }

    // Looked up at each call because the window changes when a test shows another document. A test
    // that needs the earlier sidebar keeps a reference to it.
    InspectorSidebar& Sidebar() const { return *window->tabbedInspectorController(); }
    // One string tells the tabs, their order and the current one, which is in capitals: Object,
    // Layers and Symbols with the first one chosen give "OBJECT Layers Symbols".
    std::string Tabs() const
    {
        QStringList labels;
        for (int i = 0; i < Sidebar().count(); ++i)
            labels.append(i == Sidebar().currentIndex() ? Sidebar().tabText(i).toUpper()
                                                        : Sidebar().tabText(i));
        return labels.join(u' ').toStdString();
    }
    // Presses the button in the inspector's own header, so the inspector must still be in the
    // sidebar of the current window.
    void TearOff(const QString& uuid)
    {
        Sidebar().wrapperWithUUIDString(uuid)->headerView()->tearOffButton()->click();
        window->activateWindow(); // offscreen, the new window has become active
        player->Run();
    }
    TGSettingsViewWindow* Floating(const QString& uuid) { return manager.floatingWindowWithUUID(uuid); }
    void CloseByItsBox(const QString& uuid)
    {
        // As when the desktop closes the window.
        QCloseEvent close;
        // The event goes to the native window and not through QWidget::close(), and the tests tell
        // the two apart: closed this way, an inspector returns to the sidebar, whereas after
        // close() it is still listed as torn off. The window must have been shown, since
        // windowHandle() is null before there is a native window.
        QCoreApplication::sendEvent(Floating(uuid)->windowHandle(), &close);
        player->Run();
    }

    TGFloatingInspectorManager& manager = TGFloatingInspectorManager::sharedManager();
};

} // namespace

TEST_F(Inspectors, APaneCostsNothingUntilItIsSeenNorWhileItIsHidden)
{
    EXPECT_EQ(Tabs(), "OBJECT Layers Symbols");
    EXPECT_EQ(gPanesMade, 0);
    // Kept from before the tab is chosen, because making a pane must not take room from the
    // drawing.
    const QSize view = canvas->size();
    window->selectInspectorTab(layerTabID);
    player->Run();
    EXPECT_EQ(gPanesMade, 1);
    EXPECT_EQ(canvas->size(), view);
    auto* const grid = Sidebar().findChild<QCheckBox*>("grid");
    ASSERT_TRUE(grid && grid->isVisible());

    window->canvasSplitViewController()->toggleSidebar();
    EXPECT_FALSE(db->SidebarVisible());
    // From here on the pane exists but is hidden. The grid changes without the pane reading it,
    // and the checkbox catches up when the pane is revealed.
    gReadings = 0;
    db->SetGridOn(!db->GridOn());
    player->Run();
    EXPECT_EQ(gReadings, 0);
    manager.revealWithUUID(layerViewID);
    EXPECT_TRUE(db->SidebarVisible() && grid->isVisible());
    EXPECT_EQ(grid->isChecked(), db->GridOn());
}

TEST_F(Inspectors, ScreenReadersTellTheirButtonsApart)
{
    InspectorWrapper& pane = *Sidebar().wrapperWithUUIDString(editViewID);
    const QToolButton& button = *pane.headerView()->disclosureButton();
    // The name begins with the title of the pane and ends with what the next press does, not with
    // the present state: an open pane says Hide.
    EXPECT_EQ(button.accessibleName(), "Edit: Hide");
    pane.toggleDisclosure();
    EXPECT_EQ(button.accessibleName(), "Edit: Show");
}

TEST_F(Inspectors, TheOneInUseStaysWhereItWasWhenThoseAboveItGrow)
{
    InspectorViewController tab;
    std::vector<InspectorWrapper*> panes;
    // Three panes of 300 make 900 in a tab only 400 high, so the third is out of sight until
    // reveal() scrolls to it.
    for (int i = 0; i < 3; ++i) {
        panes.push_back(new TGCollapsibleInspectorView(*FindInspectorKind(layerViewID), db));
        panes.back()->setFixedHeight(300);
        tab.addController(panes.back());
    }
    tab.resize(300, 400);
    tab.move(400, 300); // away from the pointer, which would use the pane under it
    tab.show();
    player->Run();
    tab.reveal(*panes[2]);
    // Measured from the tab itself and not from its scrolled contents, so the result changes if
    // the scrolling does not make up for a change of the layout.
    const auto place = [&] { return panes[2]->mapTo(&tab, QPoint()).y(); };
    const int before = place();
    // The first pane grows by 200 and then shrinks by 200, and each time the scroll position has
    // to follow by as much.
    for (const int height : {500, 300}) {
        panes[0]->setFixedHeight(height);
        player->Run();
        player->Run(); // scrolls after the layout has changed
        EXPECT_EQ(place(), before);
    }
}

TEST_F(Inspectors, OneThatFloatsIsInNoSidebarAndFollowsTheActiveDrawing)
{
    window->selectInspectorTab(symbolTabID);
    TearOff(symbolViewID);
    EXPECT_EQ(Tabs(), "OBJECT Layers");
    TearOff(layerViewID);
    const TGSettingsViewWindow* const panel = Floating(layerViewID);
    // Tearing off what floats already must neither make a second window nor replace the first.
    manager.tearOffInspectorWithUUID(layerViewID);
    EXPECT_EQ(Floating(layerViewID), panel);
    const auto& pane = dynamic_cast<Form&>(panel->controller());
    EXPECT_EQ(pane.db(), db);

    const InspectorSidebar& first = Sidebar();
    // Show() makes the new document the current one, so Sidebar() and db mean other objects from
    // here on. The pane is therefore compared with a different drawing than above, though it is
    // the same pane.
    Show(NewDocument());
    EXPECT_EQ(Tabs(), "OBJECT");
    EXPECT_EQ(pane.db(), db);
    TearOff(editViewID);
    // The edit bar was the last tab, so with it torn off neither sidebar has anything left to
    // show.
    EXPECT_FALSE(Sidebar().isVisible() || first.isVisible());

    CloseByItsBox(symbolViewID);
    CloseByItsBox(editViewID);
    // Symbols came back first and the edit bar second, and the one that came back last is the
    // current tab. Layers was not closed, so it is absent until the tabs are restored, which also
    // brings up References, a tab that is not there at the start.
    EXPECT_EQ(Tabs(), "Symbols OBJECT");
    EXPECT_TRUE(Sidebar().isVisible() && first.isVisible());
    Sidebar().restoreVisibleTabViewItems();
    EXPECT_EQ(Tabs(), "OBJECT Layers References Symbols");
}

TEST_F(Inspectors, TheWindowMenuRevealsThemAndWithAltTearsThemOff)
{
    // Fills a fresh menu at each call so that the check marks are up to date, and returns the mark
    // as it was before the item was triggered. Places count from 0: 1 is Layers and 2 is Symbols.
    const auto choose = [&](int place) {
        QMenu menu;
        FindCommand(cmdPalettesItem)->fill(document, menu);
        const bool wasChecked = menu.actions().at(place)->isChecked();
        menu.actions().at(place)->trigger();
        return wasChecked;
    };
    EXPECT_FALSE(choose(2));
    EXPECT_EQ(Tabs(), "Object Layers SYMBOLS");
    Hold(Qt::Key_Alt);
    choose(1);
    LetGo(Qt::Key_Alt);
    // Layers floats by now, so its item is checked. Choosing it without Alt does not bring it back
    // into the sidebar, and the command for its tab can't be performed.
    EXPECT_TRUE(choose(1));
    EXPECT_FALSE(PerformCommand(cmdSelectSidebarLayerTab));
    EXPECT_TRUE(PerformCommand(cmdSelectSidebarObjectTab));
    EXPECT_EQ(Tabs(), "OBJECT Symbols");
}

TEST_F(Inspectors, ThoseThatFloatAtTheEndFloatAtTheNextStart)
{
    TearOff(layerViewID);
    Floating(layerViewID)->setGeometry(120, 90, 250, 310);
    Floating(layerViewID)->close(); // as quitting does
    manager.unloadWindows();
    EXPECT_EQ(TGUserDefaults::TornOffWindowIDs(), QVariantList{QString(layerViewID)});

    // Two entries that belong to no inspector follow the good one, and the second is not even a
    // string. Loading must get past them and still restore the good one with its geometry.
    TGUserDefaults::SetTornOffWindowIDs(TGUserDefaults::TornOffWindowIDs() << "damaged" << 7);
    manager.loadWindows();
    ASSERT_TRUE(Floating(layerViewID));
    EXPECT_EQ(Floating(layerViewID)->geometry(), QRect(120, 90, 250, 310));
}

TEST_F(Inspectors, TheEditBarMovesOutAndBackInTheMiddleOfALine)
{
    Choose(lineToolID);
    // One click starts the line and the pointer then rests 72 to the right, so the bar shows the
    // length of a line that is still being drawn.
    Click({100, 200});
    Move({172, 200});
    const QString length = window->editViewController()->field(0)->text();
    TearOff(editViewID);
    // The bar in use changes with the tearing off: it is the one in the floating window now, and
    // that of the main window again after the close.
    const TGEditViewController* const bar = TGEditViewController::current();
    ASSERT_EQ(bar->window(), Floating(editViewID));
    EXPECT_TRUE(bar->field(0)->isVisible());
    EXPECT_EQ(bar->field(0)->text(), length);
    // The line grows from 72 to 144, and the new text proves that the bar outside still follows
    // the entry.
    Move({244, 200});
    const QString longer = bar->field(0)->text();
    EXPECT_NE(longer, length);

    CloseByItsBox(editViewID);
    EXPECT_EQ(TGEditViewController::current(), window->editViewController());
    EXPECT_EQ(window->editViewController()->field(0)->text(), longer);
    EXPECT_TRUE(InEntry());
}

TEST_F(Inspectors, WhatIsTypedInTheFloatingBarGoesToItsDrawingWhenAnotherComesInFront)
{
    Given({BoxShape(TGObjectType::rect, {10, 20, 110, 70})});
    db->SelectAll();
    ShowNewSelection(db);
    TearOff(editViewID);
    Key(Qt::Key_Tab);
    ASSERT_TRUE(Floating(editViewID)->isActiveWindow());
    // No Return follows the typing, so the value is still pending when the other document comes in
    // front.
    EventPlayer(*Floating(editViewID)).Type("1\"").Run();
    const TGPtr<TGDB> first = db;
    Show(NewDocument());
    // The rectangle was 100 wide. The typed inch is 72 points, so the right edge comes to 10 + 72
    // = 82 while the left one stays.
    EXPECT_EQ(LiveObjects(first->CurrentList()).at(0).Bounds(), TGRect(10, 20, 82, 70));
}

TEST_F(Inspectors, TabFindsTheEditBarWhereverItIsHidden)
{
    // The edit bar is now hidden in three ways at once: its pane is collapsed, another tab is in
    // front, and the sidebar is closed. Tab has to undo them all.
    Sidebar().wrapperWithUUIDString(editViewID)->toggleDisclosure();
    window->selectInspectorTab(layerTabID);
    window->canvasSplitViewController()->setSidebarVisible(false);
    player->Run();
    window->showView({0, 0}, 0); // the whole drawing, centered
    Choose(lineToolID);
    Click({100, 200});
    Move({172, 200});
    // The place on the screen where the end of the line lies. If the canvas shifted when a bar
    // comes or goes, this would change, and the resting pointer would mean another point of the
    // drawing.
    const auto pointer = [this] { return canvas->mapToGlobal(At({172, 200})); };
    const QPointF before = pointer();
    Key(Qt::Key_Tab);
    EXPECT_TRUE(window->editViewController()->field(0)->hasFocus());
    EXPECT_EQ(pointer(), before) << "the line keeps its direction";
    PerformCommand(cmdToggleToolbar);
    player->Run();
    EXPECT_EQ(pointer(), before);
    player->Wheel(At({172, 200}), -1).Run();
    EXPECT_EQ(pointer(), before);
    PerformCommand(cmdToggleToolbar);
    window->selectInspectorTab(layerTabID);
    EXPECT_TRUE(canvas->hasFocus());

    canvas->cancelEditing();
    window->canvasSplitViewController()->setSidebarVisible(false);
    player->Run();
    // Both places are visible while the sidebar is closed, but lie where it will open. Here,
    // unlike above, the drawing has to scroll.
    const TGPoint start = canvas->toDrawing({950, 200}), end = canvas->toDrawing({1050, 250});
    Click(start);
    Move(end);
    Key(Qt::Key_Tab);
    EXPECT_TRUE(canvas->VisibleRect().Contains({start, end})) << "the line comes out from below the sidebar";
    // The drawing has scrolled beneath a pointer that did not move, yet the end of the line keeps
    // its coordinates.
    EXPECT_EQ(db->UnsnappedPt(), end);
}

TEST_F(Inspectors, TheStripSaysWhatTheNextClickDoes)
{
    const TGHorizontalInspectorView& strip = *window->toolSettingsController();
    const auto says = [&](const char* step) { return strip.prompt().startsWith(QLatin1String(step)); };
    Choose(ovalByRadiusToolID);
    EXPECT_TRUE(says("Click the center;")) << qPrintable(strip.prompt());
    Click({200, 200});
    EXPECT_TRUE(says("Click a point on the circle, or press Tab to type the radius; Shift"))
        << qPrintable(strip.prompt());
    Click({250, 200});
    EXPECT_TRUE(says("Click the center;"));
    TGObject photo(TGObjectType::bits);
    photo.SetDestRect({100, 300, 200, 400});
    photo.SetCropRect({100, 300, 200, 400});
    Choose(selectionToolID);
    db->SelectAll();
    db->DeleteUndoSelected();
    Given({photo});
    db->SelectAll();
    player->Run();
    EXPECT_TRUE(strip.prompt().contains("crop")) << qPrintable(strip.prompt());
    db->UnselectAll();
    player->Run();
    EXPECT_FALSE(strip.prompt().contains("crop"));
    const QWidget& prompt = *strip.findChild<QWidget*>("toolPrompt");
    EXPECT_GT(prompt.width(), window->width() / 2);

    Choose(parallelLineToolID);
    Clicks({{100, 100}, {200, 100}});
    EXPECT_TRUE(says(
        "Click the last corner again to finish, or the first to close. "
        "Press Tab to type the length, then click, or press Return twice to finish"));
    Key(Qt::Key_Escape);
    EXPECT_TRUE(says("Escape discards what you draw. To keep it, point to its end, and press Return"));
    Click({100, 100});
    Key(Qt::Key_Escape);
    EXPECT_TRUE(says("Click the corners of a wall;"));
    for (const int width : {800, 1000, 1400}) {
        window->resize(width, 760);
        player->Run();
        EXPECT_GT(prompt.width(), 30 * prompt.fontMetrics().averageCharWidth()) << width;
        EXPECT_GT(prompt.height(), 1.7 * prompt.fontMetrics().lineSpacing()) << "two lines at " << width;
    }
    window->setFont(QFont(u"Liberation Sans"_qs, 10)); // narrow letters, though averageCharWidth() is large
    window->resize(1316, 700);
    player->Run();
    EXPECT_EQ(prompt.height(), prompt.fontMetrics().lineSpacing()) << "one line is enough";
}

TEST_F(Inspectors, TheMainWindowsStripHasTheOptionsOfEveryToolAndKeepsItsSize)
{
    const TGHorizontalInspectorView& strip = *window->toolSettingsController();
    // Position and size together, taken before any tool is chosen. Tools have options of different
    // sizes, and none of them may shift the drawing.
    const QRect view(canvas->mapTo(window, QPoint()), canvas->size());
    SetCurrentSymbol(db, TGObject(TGObjectType::user)); // otherwise, the symbol tool would ask for one
    for (const auto& item : TGPickboard::GlobalToolList()) {
        if (!item->DrawingTool())
            continue;
        SetCurrentTool(item);
        player->Run();
        EXPECT_EQ(strip.name(), CurrentTool()->ToolDisplayName() + ':');
        EXPECT_EQ(QRect(canvas->mapTo(window, QPoint()), canvas->size()), view) << qPrintable(strip.name());
        EXPECT_FALSE(strip.prompt().isEmpty() || strip.prompt().contains('[')) << qPrintable(strip.name());
    }

    Choose(regularPolygonToolID);
    // Shift and Tab lead into the strip. The 9 is left there without Return when the tool changes,
    // and it must be taken all the same: the field in the second window shows it at the end.
    Keys({Qt::Key_Shift, Qt::Key_Tab});
    Type("9");
    Choose(rectangleToolID);
    EXPECT_EQ(strip.controllerForContainedView(), nullptr);
    EXPECT_TRUE(canvas->hasFocus());

    Choose(regularPolygonToolID);
    Show(NewDocument());
    // The reference still means the strip of the first window, which drops its options once
    // another window is in front. The strip of the new window has to be fetched again below.
    EXPECT_EQ(strip.name(), "Tool Settings:");
    EXPECT_EQ(strip.controllerForContainedView(), nullptr);
    const QWidget* const options = window->toolSettingsController()->controllerForContainedView();
    ASSERT_TRUE(options);
    EXPECT_EQ(options->findChild<QLineEdit*>("numberOfSidesField")->text(), "9");
}

TEST_F(Inspectors, TabGoesToTheStripWhereAToolHasItsNumbersThere)
{
    Choose(chamferToolID);
    Key(Qt::Key_Tab);
    EXPECT_TRUE(
        window->toolSettingsController()->controllerForContainedView()->isAncestorOf(window->focusWidget()));
    EXPECT_TRUE(qobject_cast<QLineEdit*>(window->focusWidget()));
    Choose(selectionToolID);
    Key(Qt::Key_Tab);
    EXPECT_TRUE(canvas->hasFocus());
}

TEST_F(Inspectors, ReturnAndEscapeLeaveTheStripAndKeepTheTool)
{
    // Two tools are chosen in turn so that there is an earlier one. A Return or Escape that fell
    // back to it would fail the comparison in the loop.
    Choose(lineToolID);
    Choose(selectionToolID);
    const auto tool = CurrentTool();
    for (const Qt::Key key : {Qt::Key_Return, Qt::Key_Escape}) {
        Keys({Qt::Key_Shift, Qt::Key_Tab});
        ASSERT_TRUE(window->toolSettingsController()->isAncestorOf(window->focusWidget()));
        Key(key);
        EXPECT_TRUE(canvas->hasFocus());
        EXPECT_EQ(CurrentTool(), tool);
    }
}
