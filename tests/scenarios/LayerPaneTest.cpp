/*
 * Drives the layer pane of a running drawing window as a user would and checks what becomes of the
 * layers behind it. A fixture builds three layers, opens the pane and finds its table; its helpers
 * then send mouse events to the table's viewport, click buttons, trigger menu entries and answer
 * the modal settings dialog. The tests look at the result in the database, in the remarks and
 * alerts, and in the undo history. Alert answers have to be prepared before the click that asks
 * for them, and the player has to run before anything that the pane updates later is read.
 */
#include "Harness/AlertAnswers.h"
#include "Platform/Defaults.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Application/ScaleMenus.h"
#include "Tessagram/Inspectors/Layers/TGLayerSettings.h"
#include "Tessagram/Inspectors/Layers/TGLayerViewController.h"
#include "Tessagram/Inspectors/TGFloatingInspectorManager.h"
#include "Tessagram/Inspectors/TGSettingsViewWindow.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/Layers/TGSheet.h"
#include "Tessagramdb/Object/TGReferences.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "scenarios/Scenario.h"

#include <QComboBox>
#include <QMenu>
#include <QMouseEvent>
#include <QSlider>
#include <QTimer>
#include <QToolButton>
#include <QToolTip>

namespace {

using Column = TGLayerTableView::Column;

/// Layers A, B and C from the bottom up; C is current.
class LayerPane : public Scenario
{
protected:
    // The table lists the top layer first, so row 0 is C, row 1 is B and row 2 is A, the reverse
    // of the order in which they are added here. The pane has to be opened and the player run
    // before the table is looked up, because findChild returns null for a widget that does not
    // exist yet.
    LayerPane()
    {
        a = db->CurrentLayer();
        a->SetName("A");
        b = db->AddLayer(u"B"_qs);
        c = db->AddLayer(u"C"_qs);
        EXPECT_TRUE(PerformCommand(cmdLayerWindow));
        player->Run();
        table = window->findChild<TGLayerTableView*>("mTable");
    }

    QPoint Cell(int row, Column column) const
    {
        return table->visualRect(table->model()->index(row, column)).center();
    }
    void Mouse(QEvent::Type type, const QPoint& point)
    {
        // Qt tells the button that caused an event from the buttons held during it. A move has no
        // causing button but the left one is held; a release is caused by the left button, which
        // is then no longer held. Without the held button a move would not count as a drag.
        QMouseEvent event(type, point, table->viewport()->mapToGlobal(point),
                          type == QEvent::MouseMove ? Qt::NoButton : Qt::LeftButton,
                          type == QEvent::MouseButtonRelease ? Qt::NoButton : Qt::LeftButton, {});
        QApplication::sendEvent(table->viewport(), &event);
    }
    void ClickCell(int row, Column column)
    {
        Mouse(QEvent::MouseButtonPress, Cell(row, column));
        Mouse(QEvent::MouseButtonRelease, Cell(row, column));
    }
    void Push(const char* outlet) { window->findChild<QAbstractButton*>(outlet)->click(); }
    void Pick(QMenu& menu, const QString& title)
    {
        // Takes the first entry whose text matches exactly. A missing title is recorded as a
        // failure, but the test goes on.
        for (QAction* item : menu.actions()) {
            if (item->text() == title)
                return item->trigger();
        }
        ADD_FAILURE() << title.toStdString();
    }
    void PickFrom(const char* outlet, const QString& title)
    {
        QMenu& menu = *window->findChild<QToolButton*>(outlet)->menu();
        // The menu is not popped up here, so the signal is sent by hand to let the slots that
        // prepare its entries run before one is picked.
        emit menu.aboutToShow();
        Pick(menu, title);
    }
    void EditSettings(const LayerHandles& layers, std::function<void(TGLayerSettings&)> edit)
    {
        TGLayerSettings dialog(db, layers);
        // The modal call below blocks, so the edit is queued first and runs once the dialog's
        // event loop turns. Capturing by reference is sound because the dialog and the edit both
        // live until that call returns.
        QTimer::singleShot(0, &dialog, [&] {
            edit(dialog);
            dialog.okAction();
        });
        dialog.runModalAndApply();
    }
    std::string Order() const
    {
        // Names run from the bottom layer to the top one, so the fixture starts as "A,B,C" while
        // the table shows C, B, A.
        QStringList names;
        for (const LayerHandle& layer : *db->Layers())
            names << layer->Name();
        return names.join(',').toStdString();
    }

    LayerHandle a, b, c;
    TGLayerTableView* table = nullptr;
};

} // namespace

TEST(RowList, DraggedRowsComeTogetherInTheGap)
{
    const struct
    {
        RowNumbers rows;
        int gap;
        std::vector<int> order;
        // The gap is counted in the list before anything is taken out, and the places are where
        // the moved rows end up. For rows 0 and 4 with gap 2, one moved row lies before the gap,
        // so they land from 2 - 1 = 1 on, at 1 and 2. Rows 0 and 1 with gap 2 already stand there,
        // so the order stays.
        RowNumbers places;
    } cases[] = {{{1, 3}, 5, {0, 2, 4, 1, 3}, {3, 4}},
                 {{4}, 0, {4, 0, 1, 2, 3}, {0}},
                 {{0, 4}, 2, {1, 0, 4, 2, 3}, {1, 2}},
                 {{0, 1}, 2, {0, 1, 2, 3, 4}, {0, 1}}};
    for (const auto& each : cases) {
        std::vector<int> items{0, 1, 2, 3, 4};
        EXPECT_EQ(MoveRows(items, each.rows, each.gap), each.places);
        EXPECT_EQ(items, each.order);
    }
}

TEST_F(LayerPane, MarksAreSwitchedWithoutSelectingAndTheCurrentLayerStaysUsable)
{
    // Starts from a saved state, so that the check for changes at the end can only be met by the
    // clicks on the marks.
    db->SetBeenSaved(true);
    const std::pair<LayerLook, const char*> looks[] = {
        {LayerLook::gray, "click to hide the layer"},
        {LayerLook::hidden, "click to show the layer"},
        {LayerLook::shown, "click to gray its lines and text"}};
    // Each click moves A one step round the cycle from shown to gray to hidden and back, and the
    // tooltip must name what the next click will do. C is clicked in the same rounds: being
    // current it has to stay visible, and the remark is expected just when the click has left it
    // gray.
    for (const auto& [look, next] : looks) {
        ClickCell(2, Column::visible);
        EXPECT_EQ(LookOf(*a), look);
        const QModelIndex eye = table->model()->index(2, Column::visible);
        EXPECT_TRUE(eye.data(Qt::ToolTipRole).toString().endsWith(next));
        ClickCell(0, Column::visible);
        EXPECT_TRUE(c->Visible());
        EXPECT_EQ(RemarkOfLastPress().startsWith("The current layer can only be grayed"), c->Gray());
    }
    // The order counts: B is locked by the first click, so the last one, on the active column,
    // must not make it current. C is still current below.
    for (const Column column : {Column::locked, Column::snappable, Column::printable, Column::active})
        ClickCell(1, column);
    EXPECT_TRUE(b->Locked() && !b->Snapable() && !b->Printable());
    QStringList spoken;
    for (int column = 0; column < Column::kColumnCount; ++column)
        spoken << table->model()->index(1, column).data(Qt::AccessibleTextRole).toString();
    // Columns without a spoken text give an empty string, which is why some bars stand side by
    // side.
    EXPECT_EQ(spoken.join(u'|'), "Active: off|Visibility: on|||Locked: on||Snap: off|Print: off");
    EXPECT_EQ(db->CurrentLayer(), c);
    EXPECT_TRUE(table->SelectedLayers().empty());
    EXPECT_TRUE(db->ChangedSinceSave());

    // Each of the two attempts to lock the current layer must raise an alert and leave it
    // unlocked.
    const AlertAnswers alerts({"OK", "OK"});
    for (int i = 0; i < 2; ++i)
        ClickCell(0, Column::locked);
    EXPECT_EQ(alerts.Texts().size(), 2);
    EXPECT_FALSE(c->Locked());
    ClickCell(2, Column::active);
    EXPECT_EQ(db->CurrentLayer(), a);
}

TEST_F(LayerPane, ANewLayerIsNamedAtOnceAndTheNameIsAnnounced)
{
    Push("newLayer");
    player->Run();
    EXPECT_EQ(Order(), "A,B,C,Layer 4");
    Type("Wa");
    // A layer change is announced while the name is half typed. The editor must survive it with
    // its text, so that "Wa" and "lls" make "Walls".
    AnnounceLayerChange(*db);
    player->Run();
    int announcements = 0;
    // Observing starts after the announcement made by hand above, so the single one counted comes
    // from finishing the name.
    const auto observer = Platform::NotificationCenter::Default().Observe(
        "TGDBLayerStateChangedNotification", [&](const auto&) { ++announcements; });
    Type("lls");
    Key(Qt::Key_Return);
    EXPECT_EQ(Order(), "A,B,C,Walls");
    EXPECT_EQ(announcements, 1);
    EXPECT_TRUE(canvas->hasFocus());

    table->EditName(a);
    Type("Oops");
    Key(Qt::Key_Escape);
    EXPECT_EQ(a->Name(), "A");
}

TEST_F(LayerPane, AfterAClickOnARowTheArrowKeysAreForTheListUntilThePointerLeavesIt)
{
    Given({LineShape({100, 100}, {200, 100})});
    db->SelectAll();
    const auto left = [this] { return Objects().at(0).Bounds().left; };
    ClickCell(1, Column::layerName);
    Key(Qt::Key_Delete);
    // The first press goes from row 1 to row 2, the last; the other two must neither leave the
    // list nor clear the selection.
    for (int i = 0; i < 3; ++i)
        Key(Qt::Key_Down); // the last row stays selected
    EXPECT_EQ(table->SelectedLayers(), LayerHandles{a});
    Key(Qt::Key_F2);
    // "Wals", one step left and "l" give "Walls". This also shows that the arrow key reaches the
    // name editor and does not nudge the selected line.
    Type("Wals");
    Key(Qt::Key_Left);
    Type("l");
    Key(Qt::Key_Return);
    EXPECT_EQ(Order(), "Walls,B,C");
    Key(Qt::Key_Up);
    EXPECT_EQ(table->SelectedLayers(), LayerHandles{b});
    // The canvas keeps the keyboard focus even while the arrow keys work on the list, so focus
    // alone does not tell where a key goes.
    EXPECT_TRUE(canvas->hasFocus());
    ClickCell(1, Column::layerName);
    Mouse(QEvent::MouseButtonPress, Cell(1, Column::layerName)); // as Qt sends a double click
    Mouse(QEvent::MouseButtonDblClick, Cell(1, Column::layerName));
    Mouse(QEvent::MouseButtonRelease, Cell(1, Column::layerName));
    Key(Qt::Key_Escape);
    Key(Qt::Key_Delete);
    // The line is still there and at its old place, so neither Delete nor any arrow key so far has
    // reached the drawing.
    ASSERT_EQ(Objects().size(), 1);
    EXPECT_EQ(left(), 100);

    // A click on a mark does not claim the keys for the list, so the right arrow moves the
    // selected line. After a click on a name it takes the leave event below to give them back, and
    // the left arrow then returns the line to 100.
    ClickCell(1, Column::visible);
    Key(Qt::Key_Right);
    EXPECT_GT(left(), 100);
    ClickCell(1, Column::layerName);
    QEvent leave(QEvent::Leave);
    QApplication::sendEvent(table, &leave);
    Key(Qt::Key_Left);
    EXPECT_EQ(left(), 100);
}

TEST_F(LayerPane, ANameThatMenusOrReferencesCannotUseLeavesTheOldOne)
{
    // Set directly, the reserved name is accepted; typed into the pane, it must be refused just
    // like a blank one.
    b->SetName(ReferencesLayerName());
    for (const QString& name : {u" "_qs, ReferencesLayerName()}) {
        table->EditName(a);
        Type(name);
        Key(Qt::Key_Return);
        EXPECT_EQ(a->Name(), "A");
    }
}

TEST_F(LayerPane, DraggingAndSortingKeepTheCurrentLayerEvenWhenItIsLocked)
{
    c->SetLocked(true);
    // Five pixels above the middle of A's row is its upper half, which means the gap just above A.
    // Dropping C there turns the rows C, B, A into B, C, A, or "A,C,B" from the bottom up. In the
    // second round C is at row 1, already in that gap, so the order stays and no remark about a
    // change may appear.
    const QPoint aboveA = Cell(2, Column::layerName) - QPoint(0, 5);
    for (const int row : {0, 1}) { // the second time, the layer is dropped where it was
        Mouse(QEvent::MouseButtonPress, Cell(row, Column::layerName));
        Mouse(QEvent::MouseMove, aboveA);
        Mouse(QEvent::MouseButtonRelease, aboveA);
        EXPECT_EQ(Order(), "A,C,B");
        EXPECT_EQ(ToolRemark().startsWith("The order of the layers has changed"), row == 0);
    }
    EXPECT_EQ(db->CurrentLayer(), c);

    // From the bottom up, sorting ignores case and compares numbers by value: "layer 2" comes
    // before "Layer 10", although a plain text comparison would put "1" before "2".
    a->SetName("Layer 10");
    b->SetName("layer 2");
    const AlertAnswers alerts({"OK"});
    Push("mSortLayersButton");
    EXPECT_EQ(Order(), "C,layer 2,Layer 10");
    EXPECT_EQ(db->CurrentLayer(), c);
}

TEST_F(LayerPane, ALayerThatIsNotListedStaysWhenOthersAreDragged)
{
    // A is selected together with B and then drops out of the list by being hidden. Dragging B
    // above C must move B alone: "A,B,C" becomes "A,C,B", with A still at the bottom.
    table->SelectLayers({a, b});
    Push("mHideInvisibleLayersButton");
    SetLayerLooks(*db, {a}, LayerLook::hidden);
    player->Run();
    const QPoint aboveC = Cell(0, Column::layerName) - QPoint(0, 5);
    Mouse(QEvent::MouseButtonPress, Cell(1, Column::layerName));
    Mouse(QEvent::MouseMove, aboveC);
    Mouse(QEvent::MouseButtonRelease, aboveC);
    EXPECT_EQ(Order(), "A,C,B");
    Push("mHideInvisibleLayersButton");
}

TEST_F(LayerPane, ANewLayerTakesANameThatIsFree)
{
    // The fourth layer would be called "Layer 4"; as B has that name, the next number is taken.
    b->SetName("Layer 4");
    EXPECT_EQ(db->AddLayer()->Name(), "Layer 5");
}

TEST_F(LayerPane, DeletingAsksAndSparesTheCurrentLayer)
{
    b->SetLocked(true);
    table->SelectLayers({a, b, c});
    // The first answer cancels and leaves the order as it was; the second deletes A and the locked
    // B. C is selected too but stays because it is current, and with one layer left the button
    // goes gray.
    const AlertAnswers alerts({"Return", "OK"});
    Push("mDeleteLayers");
    EXPECT_EQ(Order(), "A,B,C");
    Push("mDeleteLayers");
    EXPECT_EQ(Order(), "C");
    EXPECT_TRUE(alerts.Texts().value(0).startsWith("There are locked layers"));
    EXPECT_FALSE(window->findChild<QToolButton*>("mDeleteLayers")->isEnabled());
}

TEST_F(LayerPane, AStepOnAHiddenLayerIsUndoneOnceThatIsShown)
{
    Given({LineShape({100, 100}, {200, 100})});
    db->ChangeCurrentLayer(a);
    c->SetVisible(false);
    // The command reports true although nothing is undone, so the remark naming C and the line
    // still on it are what show that the step was held back.
    EXPECT_TRUE(PerformCommand(cmdUndo));
    EXPECT_TRUE(RemarkOfLastPress().contains(u"“C”"));
    EXPECT_EQ(LiveObjects(c->LayerList()).size(), 1u);
    c->SetVisible(true);
    EXPECT_TRUE(PerformCommand(cmdUndo));
    EXPECT_TRUE(LiveObjects(c->LayerList()).empty());
}

TEST_F(LayerPane, UndoStopsBeforeWhatWasMovedOffALayerThatIsGone)
{
    // The two ways for C to go: deleted outright, or purged because moving its only line away has
    // left it empty.
    const std::function<void()> goings[] = {[this] { db->DeleteLayer(db->FindLayerIndex("C"), false); },
                                            [this] { db->PurgeEmptyLayers(); }};
    for (const auto& layerGoes : goings) {
        Given({LineShape({100, 100}, {200, 100})});
        db->SelectAll();
        db->MoveSelectionToLayer(0);
        db->ChangeCurrentLayer(0UL);
        Given({LineShape({100, 200}, {200, 200})});
        layerGoes();
        // The second round starts with the lines left by the first, so counts are compared with
        // this one and not with fixed numbers.
        const size_t before = Objects().size();
        // The first undo removes the line drawn last. The step before it is the move off the
        // missing layer, so further undos are held and the count stays at one less, while redo
        // still works.
        for (const bool isHeld : {false, true, true}) {
            EXPECT_TRUE(PerformCommand(cmdUndo));
            EXPECT_EQ(RemarkOfLastPress().contains("layer was deleted"), isHeld);
            EXPECT_EQ(Objects().size(), before - 1);
        }
        EXPECT_TRUE(PerformCommand(cmdRedo));
        EXPECT_EQ(Objects().size(), before);
        // The next round draws on a new C, which becomes the current layer by being added.
        db->AddLayer(u"C"_qs);
    }
}

TEST_F(LayerPane, DeletingAsksAboutHiddenObjectsToo)
{
    // The hidden line is the only object on B. A is empty and goes without a question; B must ask,
    // and the cancelling answer keeps it.
    b->LayerList().Append(db, TGObject(TGObjectType::line))->SetHidden(true);
    const AlertAnswers alerts({"Return"});
    for (const LayerHandle& layer : {a, b}) {
        table->SelectLayers({layer});
        Push("mDeleteLayers");
    }
    EXPECT_EQ(Order(), "B,C");
    EXPECT_EQ(alerts.Texts().size(), 1);
}

TEST_F(LayerPane, LockingALayerDeselectsWhatIsOnIt)
{
    // Both lines are selected before B is locked, so the check can tell that just the one on the
    // locked layer is deselected.
    for (const LayerHandle& layer : {a, b})
        layer->LayerList().Append(db, LineShape({0, 0}, {100, 100}));
    db->SelectAll();
    ClickCell(1, Column::locked);
    EXPECT_TRUE(b->Locked() && !b->LayerList()[0].Selected() && a->LayerList()[0].Selected());
}

TEST_F(LayerPane, WhatWasLockedIsMovedToTheCurrentLayerInOneStep)
{
    // Holds on to C's list, because the new layer added below becomes current and CurrentList
    // would then give another one.
    TGObjectList before = db->CurrentList();
    TGObject* const line = before.Append(db, LineShape({10, 10}, {60, 30}));
    line->SetLocked(true);
    db->AddLayer();
    db->SelectAll();
    const AlertAnswers answers({u"Unlock and Proceed"_qs});
    PerformCommand(cmdMoveObjectsLayer);
    ASSERT_EQ(Objects().size(), 1u);
    // A single undo must take back both the move and the unlocking that made it possible.
    Undo();
    ASSERT_EQ(LiveObjects(before).size(), 1u);
    EXPECT_TRUE(LiveObjects(before)[0].Locked());
}

TEST_F(LayerPane, MenusHideLayersBringBackASheetAndSetAScale)
{
    // The sheet is made while the three layers are visible, so picking it later has to bring back
    // A and its row.
    db->Sheets().push_back(CreateSheet(db, "All"));
    Push("mHideInvisibleLayersButton");
    PickFrom("actionsMenu", "Hide All");
    EXPECT_TRUE(!a->Visible() && c->Visible() && table->isRowHidden(2, {}));
    PickFrom("mSheetsMenu", "All");
    EXPECT_TRUE(a->Visible() && !table->isRowHidden(2, {}));

    ClickCell(0, Column::scale);
    QMenu& scales = *window->findChild<QMenu*>("layerScaleMenu");
    scales.actions().at(0)->trigger();
    // Triggering an action in code does not close its menu, so it is closed by hand.
    scales.close();
    EXPECT_TRUE(c->HasCustomScale());
    EXPECT_EQ(db->EffectiveUnits().Scale(), c->EffectiveScale());
    // The cross is at the right end of the cell: from the middle, half the column's width less 4
    // pixels.
    const QPoint cross = table->visualRect(table->model()->index(0, Column::scale)).center() +
                         QPoint(table->columnWidth(Column::scale) / 2 - 4, 0);
    QHelpEvent rest(QEvent::ToolTip, cross, table->viewport()->mapToGlobal(cross));
    QApplication::sendEvent(table->viewport(), &rest);
    EXPECT_EQ(QToolTip::text(), "Remove the layer's custom scale");

    ClickCell(1, Column::scale);
    // The menu of the earlier click may still exist, so the last one found is used. At "5 : 1" the
    // scale is 1 / 5 = 0.2.
    Pick(*window->findChildren<QMenu*>("layerScaleMenu").back(), "5 : 1");
    EXPECT_DOUBLE_EQ(b->EffectiveScale(), 0.2);
}

TEST_F(LayerPane, AnOwnScaleIsUndoneInItsTurnAndForgottenWithTheEditsOfItsTime)
{
    const auto expect = [this](size_t objects, bool bHasScale, bool cHasScale) {
        player->Run();
        EXPECT_EQ(LiveObjects(c->LayerList()).size(), objects);
        EXPECT_EQ(b->HasCustomScale(), bHasScale);
        EXPECT_EQ(c->HasCustomScale(), cHasScale);
    };
    const std::vector line{LineShape({100, 100}, {200, 100})};
    Given(line);
    // Giving both layers a scale is one step between two drawn lines. With the click on the cross
    // the history holds line, scales, line, and C's scale removed.
    SetLayerScale(*db, {b, c}, 20);
    Given(line);
    player->Run();
    const QPoint cross = Cell(0, Column::scale) + QPoint(table->columnWidth(Column::scale) / 2 - 4, 0);
    Mouse(QEvent::MouseButtonPress, cross);
    Mouse(QEvent::MouseButtonRelease, cross);
    expect(2, true, false);
    db->SetUndo(); // as after a tool that changed nothing
    db->ChangeCurrentLayer(a);
    c->SetVisible(false);
    PerformCommand(cmdUndo);
    expect(2, true, true); // although the edit before it is on a hidden layer
    c->SetVisible(true);
    PerformCommand(cmdUndo);
    expect(1, true, true);
    PerformCommand(cmdUndo);
    expect(1, false, false);
    // Setting the scale that C already has must not count as an edit, or the three steps waiting
    // to be redone would be lost.
    SetLayerScale(*db, {c}, c->EffectiveScale());
    for (int step = 0; step < 3; ++step)
        EXPECT_TRUE(PerformCommand(cmdRedo)) << "the scale was the one that it had";
    expect(2, true, false);

    // With two steps kept, three more lines bring C to five and undo can go back to three. The
    // older scale steps are dropped along with the edits of their time, so B keeps its scale and C
    // stays without one.
    const Platform::TemporaryDefault steps(u"TX10_MaxUndos"_qs, 2);
    db->ChangeCurrentLayer(c);
    for (int edit = 0; edit < 3; ++edit)
        Given(line);
    while (PerformCommand(cmdUndo))
        ;
    expect(3, true, false);
    EXPECT_TRUE(PerformCommand(cmdRedo) && PerformCommand(cmdRedo));
    expect(5, true, false);
}

TEST_F(LayerPane, AResetSheetTakesTheLayersAsTheyAre)
{
    db->Sheets().push_back(CreateSheet(db, "Plan"));
    PickFrom("mSheetsMenu", "Plan");
    // The sheet showed A when it was made. It is reset while A is hidden, so picking it after Show
    // All must hide A again.
    PickFrom("actionsMenu", "Hide All");
    const AlertAnswers alerts({"OK"});
    Pick(*window->findChild<QMenu*>("resetSheetSubmenu"), "Plan…");
    PickFrom("actionsMenu", "Show All");
    PickFrom("mSheetsMenu", "Plan");
    EXPECT_TRUE(!a->Visible() && c->Visible());
    // The actions menu has been prepared three times by now, which must not pile up copies of its
    // submenu.
    EXPECT_EQ(window->findChildren<QMenu*>("resetSheetSubmenu").size(), 1);
}

TEST_F(LayerPane, TheSettingsStoreOnlyWhatWasChanged)
{
    a->SetAlpha(0.3);
    a->SetEffectiveScale(20);
    // The two layers differ in alpha and scale. Only the lock is touched, so the dialog must leave
    // each layer its own values and not write one layer's to both.
    EditSettings({a, b}, [](TGLayerSettings& dialog) {
        dialog.findChild<QAbstractButton*>("layerLockedButton")->click();
    });
    EXPECT_TRUE(a->Locked() && b->Locked());
    EXPECT_TRUE(a->Alpha() == 0.3 && b->Alpha() == 1);
    EXPECT_TRUE(a->HasCustomScale() && !b->HasCustomScale());

    const TGSharedResource<TGColor> red(TGColor(Platform::Color(1, 0, 0)));
    b->SetColor(red);
    EditSettings({a, b}, [](TGLayerSettings& dialog) {
        dialog.findChild<QSlider*>("layerTransparencySlider")->setValue(50);
    });
    EXPECT_TRUE(a->Alpha() == 0.5 && b->Alpha() == 0.5);
    EXPECT_TRUE(!a->LayerHasCustomColor() && b->Color() == red);

    EditSettings({a}, [](TGLayerSettings& dialog) {
        dialog.findChild<QAbstractButton*>("layerScaleButton")->click();
    });
    EXPECT_FALSE(a->HasCustomScale());

    EditSettings({b, c}, [](TGLayerSettings& dialog) {
        EXPECT_FALSE(dialog.findChild<QWidget*>("layerLockedButton")->isEnabled());
        auto* const scales = dialog.findChild<QComboBox*>("layerScalePopup");
        // Setting the index in code does not emit activated, which Qt sends for a user's choice,
        // so it is emitted by hand.
        scales->setCurrentIndex(0);
        emit scales->activated(0);
    });
    EXPECT_TRUE(b->HasCustomScale() && c->HasCustomScale());
}

TEST_F(LayerPane, AFloatingPaneFollowsTheActiveDrawing)
{
    auto& manager = TGFloatingInspectorManager::sharedManager();
    manager.tearOffInspectorWithUUID(TGAssignedUUID::layerViewID);
    player->Run();
    const auto* const floating =
        manager.floatingWindowWithUUID(TGAssignedUUID::layerViewID)->findChild<TGLayerTableView*>();
    EXPECT_EQ(floating->Layers(), (LayerHandles{c, b, a}));
    // Showing the new drawing also makes db refer to it; its one layer must replace the three in
    // the floating list.
    Show(NewDocument());
    EXPECT_EQ(floating->Layers(), LayerHandles{db->CurrentLayer()});
    // The manager is shared, so the pane is put back and does not stay torn off for later tests.
    manager.putBackInspectorWithUUID(TGAssignedUUID::layerViewID);
}

TEST_F(LayerPane, ALengthThatStandsTypedCountsAtTheScaleOfItsLayerAndDrawing)
{
    // B's scale is ten times C's, so a typed length that was converted on the change of layer
    // would show a different number than 4.
    b->SetEffectiveScale(10 * c->EffectiveScale());
    Choose(parallelLineToolID);
    player->Run();
    const auto typed = [this] { return window->findChild<QLineEdit*>("mLeftOffset")->text(); };
    const auto typeThickness = [this](const QString& text) {
        auto* const field = window->findChild<QLineEdit*>("mLeftOffset");
        field->setFocus(Qt::TabFocusReason);
        field->selectAll();
        Type(text);
    };
    typeThickness("4");
    ClickCell(1, Column::active);
    ASSERT_EQ(db->CurrentLayer(), b);
    player->Run();
    EXPECT_EQ(typed(), "4 cm");

    typeThickness("5");
    // Showing another drawing changes document, so the first is remembered. Its typed 5 cm must
    // not appear in the new drawing but must be there on return.
    auto* const first = document;
    Show(NewDocument());
    EXPECT_NE(typed(), "5 cm");
    Show(first);
    EXPECT_EQ(typed(), "5 cm");
}
