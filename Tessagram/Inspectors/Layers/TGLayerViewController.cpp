/*
 * Builds the layer pane and carries out what is done in it. Commands that change layers pass
 * through Change, which first ends tool use and typing, and skips the command if there is no
 * drawing. The table only reports clicks and drops; CellAction, ButtonAction and acceptDrop turn
 * them into changes of the drawing. DidRefresh goes the other way: it reads the drawing and sets
 * the table and the buttons from it.
 */
#include "Tessagram/Inspectors/Layers/TGLayerViewController.h"

#include "BMUtilities/Alerts.h"
#include "BMUtilities/SystemExtensions.h"
#include "Tessagram/Application/MainMenu.h"
#include "Tessagram/Application/ScaleMenus.h"
#include "Tessagram/Controls/Bars.h"
#include "Tessagram/Controls/RowKeys.h"
#include "Tessagram/Inspectors/Layers/TGLayerSettings.h"
#include "Tessagram/Tools/TGDrawingToolBase.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Commands/MenuCommands.h"
#include "Tessagramdb/Commands/TGMenuItem.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGRedraw.h"
#include "Tessagramdb/Layers/TGSheet.h"
#include "Tessagramdb/LocalizedText.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QColorDialog>
#include <QLabel>
#include <QMenu>
#include <QToolButton>

namespace {

const Inspector<TGLayerViewController> kLayerPane(TGAssignedUUID::layerViewID);

void activeLayerAction(TGDB& db, const LayerHandle& layer)
{
    // A result other than the wanted layer means that the change was refused, hence the beep.
    if (db.ChangeCurrentLayer(layer) != layer)
        BMU::TGSysBeep();
    db.UpdateSelectionPresentation();
}

void SetOwnColor(TGDB& db, const LayerHandle& layer, const TGSharedResource<TGColor>& color)
{
    // A null color removes the layer's own one. ButtonAction relies on that for the ×.
    layer->SetColor(color);
    InvalLayerContents(&db, layer);
    AnnounceLayerChange(db);
}

void layerColorAction(const LayerHandle& layer)
{
    const QColor before = layer->LayerHasCustomColor() ? layer->Color()->Color().ToQColor() : Qt::black;
    const QColor chosen = QColorDialog::getColor(before, nullptr, {}, QColorDialog::ShowAlphaChannel);
    // An invalid color means that the dialog was cancelled. The layer may lose its drawing while
    // the dialog is open, so the owner is asked for only now.
    if (!chosen.isValid() || !layer->Owner())
        return;
    // Full transparency stands for no own color: alpha 0 removes it, while alpha 1 is stored.
    SetOwnColor(*layer->Owner(), layer,
                chosen.alpha() == 0 ? nullptr : TGSharedResource<TGColor>(TGColor(Platform::Color(chosen))));
}

} // namespace

TGLayerViewController::TGLayerViewController()
    : InspectorPane(u"TGLayerViewController"_qs, Own), mTable(new TGLayerTableView),
      mEditGroupView(new QLabel(LayerText("Layers cannot be changed while a group is being edited.")))
{
    mTable->setObjectName("mTable");
    LetKeysChooseRows(*mTable);
    mEditGroupView->setObjectName("mEditGroupView");
    mEditGroupView->setAlignment(Qt::AlignCenter);
    mEditGroupView->setWordWrap(true);
    mControlsView = NewControls();

    QBoxLayout* const layout = NewTightLayout(QBoxLayout::TopToBottom, this);
    layout->addWidget(mTable, 1);
    layout->addWidget(mEditGroupView, 1);
    layout->addWidget(mControlsView);
    mEditGroupView->hide();

    connect(mTable, &TGLayerTableView::cellClicked, this, [this](const LayerHandle& layer, Column column) {
        Change([&](TGDB& db) { CellAction(db, layer, column); });
    });
    connect(mTable, &TGLayerTableView::buttonClicked, this, [this](const LayerHandle& layer, Column column) {
        Change([&](TGDB& db) { ButtonAction(db, layer, column); });
    });
    connect(mTable, &RowList::rowsDropped, this, &TGLayerViewController::acceptDrop);
    // Delete and Settings depend on the selection, so they are set again whenever it changes.
    connect(mTable->selectionModel(), &QItemSelectionModel::selectionChanged, this, [this] { Refresh(); });
}

QWidget* TGLayerViewController::NewControls()
{
    const auto editAllLayers = [this](bool on) {
        TGUserDefaults::SetAllLayers(on);
        if (db())
            db()->InvalWindow();
    };
    auto* const controls = new QWidget;
    auto* const layout = new QVBoxLayout(controls);
    layout->addLayout(NewButtonRow());
    layout->addWidget(
        check({"mEditAllLayersButton", "Edit all layers"}, &TGUserDefaults::AllLayers, editAllLayers)
            .Widget());
    layout->addWidget(
        check({"mHideInvisibleLayersButton", "List only visible layers"}, mHidesInvisible).Widget());
    return controls;
}

QLayout* TGLayerViewController::NewButtonRow()
{
    QBoxLayout* const row = NewTightLayout(QBoxLayout::LeftToRight, nullptr);
    const auto addButton = [&](const QString& outlet, const char* picture, const char* tip, auto action) {
        QToolButton* const button = NewBarButton(outlet);
        button->setIcon(LayerIcon(picture));
        Describe(*button, LayerText(tip));
        connect(button, &QToolButton::clicked, this, action);
        row->addWidget(button);
        return button;
    };
    addButton("newLayer", "Add", "New layer", [this] { newLayer(); });
    mDeleteLayers = addButton("mDeleteLayers", "Delete", "Delete the selected layers",
                              [this] { deleteSelectedLayers(); });
    mSettingsButton =
        addButton("layerSettingsButton", "Settings", "Layer settings", [this] { editSelectedLayers(); });
    addButton("mSortLayersButton", "Sort", "Sort layers by name: A comes last, at the back",
              [this] { Change(sortLayers); });
    row->addStretch();
    mSheetsButton =
        NewBarPopup("mSheetsMenu", LayerText("Sheets"), [this](QMenu& menu) { FillSheetsMenu(menu); });
    mSheetsButton->setToolTip(
        LayerText("A sheet restores which layers were visible, gray, hidden, locked or printed"));
    row->addWidget(mSheetsButton);
    row->addWidget(
        NewBarPopup("actionsMenu", LayerText("Layers"), [this](QMenu& menu) { FillActionsMenu(menu); }));
    return row;
}

void TGLayerViewController::DidRefresh()
{
    const TGPtr<TGDB> drawing = db();
    const bool editingGroups = drawing && drawing->GroupEditingActive();
    // While groups are edited, the message takes the place of the table and the controls, so no
    // layer command can be started from them.
    mEditGroupView->setVisible(editingGroups);
    mTable->setVisible(!editingGroups);
    mControlsView->setVisible(!editingGroups);
    mControlsView->setEnabled(bool(drawing));

    // Must come before SelectedLayers, or the buttons would be set for the rows of the previous
    // state.
    mTable->Reload(drawing, mHidesInvisible);
    const LayerHandles selected = mTable->SelectedLayers();
    // The current layer doesn't count. If it alone is selected, nothing remains and the button is
    // off. With a second layer selected, it is on.
    mDeleteLayers->setEnabled(drawing && !WithoutCurrentLayer(*drawing, selected).empty());
    mSettingsButton->setEnabled(!selected.empty());
    mSheetsButton->setEnabled(drawing && !drawing->Sheets().empty());
}

void TGLayerViewController::Change(const std::function<void(TGDB&)>& change)
{
    // The order matters: stop the tool, store what is being typed, and only then fetch the drawing
    // and change it. Calls can be nested: ButtonAction runs inside Change and calls
    // editSelectedLayers, which uses it again.
    Act([&] {
        TGDrawingToolBase::cancelToolInSession();
        FinishTyping(); // a typed length uses the scale of the current layer
        if (const TGPtr<TGDB> drawing = db())
            change(*drawing);
    });
}

// Menus

void TGLayerViewController::FillActionsMenu(QMenu& menu)
{
    if (!db())
        return;
    const auto addLook = [&](const char* title, const LayerHandles& layers, LayerLook look) {
        // Copies the layers, so the command acts on those that were listed when the menu was
        // filled, even if the selection changes.
        const auto apply = [=, this] { Change([&](TGDB& db) { SetLayerLooks(db, layers, look); }); };
        menu.addAction(LayerText(title), this, apply)->setEnabled(!layers.empty());
    };
    // The second list lacks the current layer, so graying or hiding the selection leaves that one
    // alone. Gray All does include it, Hide All doesn't.
    const LayerHandles selected = mTable->SelectedLayers(), others = WithoutCurrentLayer(*db(), selected);
    addLook("Show Selected", selected, LayerLook::shown);
    addLook("Gray Selected", others, LayerLook::gray);
    addLook("Hide Selected", others, LayerLook::hidden);
    menu.addSeparator();
    // Layers() also contains the rows that the filter hides, so invisible layers can be shown
    // again from here. Show Selected can't reach them.
    addLook("Show All", mTable->Layers(), LayerLook::shown);
    addLook("Gray All", mTable->Layers(), LayerLook::gray);
    addLook("Hide All", WithoutCurrentLayer(*db(), mTable->Layers()), LayerLook::hidden);
    menu.addSeparator();
    menu.addAction(LayerText("Purge Empty Layers…"), this, [this] { Change(purgeLayers); });
}

void TGLayerViewController::FillSheetsMenu(QMenu& menu)
{
    if (!db())
        return;
    qDeleteAll(menu.findChildren<QMenu*>()); // clear() doesn't delete submenus
    QMenu& resets = *menu.addMenu(LocalizedText(u"Update Sheet"_qs, u"DrawingSheets"_qs));
    resets.setObjectName("resetSheetSubmenu");
    menu.addSeparator();

    // Has a meaning only if the function returns true, so the check mark below tests both.
    TGUUID shown;
    const bool isASheet = SheetExistsForLayerConfig(db(), shown);
    for (unsigned long i = 0; i < db()->Sheets().size(); ++i) {
        const TGSheet& sheet = db()->Sheets()[i];
        // Holds the index, not the sheet, since a reference into Sheets() could dangle by the time
        // of the click. The third sheet has index 2 and the command number cmdSheet + 2.
        const auto selectSheet = [this, i] { Change([i](TGDB& db) { db.SelectSheet(i); }); };
        CheckMenuItem(*AddMenuItem(menu, sheet.SheetName(), cmdSheet + qint64(i), selectSheet),
                      isASheet && sheet.SheetID() == shown);
        AddMenuItem(resets, sheet.SheetName() + u'…', cmdResetSheet + qint64(i),
                    [this, i] { Change([i](TGDB& db) { resetSheet(db, i); }); });
    }
}

void TGLayerViewController::PopUpScaleMenu(const LayerHandle& layer)
{
    auto* const menu = new QMenu(this);
    menu->setObjectName("layerScaleMenu");
    menu->setAttribute(Qt::WA_DeleteOnClose);
    for (const QString& text : copyScaleMenu(int(TGUserDefaults::ScaleMenu()), db()->DefaultUnits())) {
        // Runs after this function has returned, since popup() doesn't wait. It therefore holds
        // copies and gets the drawing anew from Change.
        const auto doScaleMenu = [this, layer, text] {
            Change([&](TGDB& db) { SetLayerScale(db, {layer}, scaleMenuStringToScale(text), text); });
        };
        if (text.isEmpty())
            menu->addSeparator();
        else
            CheckMenuItem(*menu->addAction(text, this, doScaleMenu),
                          TextMeansScale(text, layer->EffectiveScale()));
    }
    menu->popup(QCursor::pos());
}

// Commands

void TGLayerViewController::newLayer()
{
    Change([this](TGDB& db) {
        const LayerHandle layer = db.AddLayer();
        db.InvalWindow();
        // Gives the new layer its row. EditName looks the layer up in the table and would find
        // nothing without it.
        Refresh();
        mTable->EditName(layer);
    });
}

void TGLayerViewController::deleteSelectedLayers()
{
    Change([this](TGDB& db) { DeleteLayers(db, mTable->SelectedLayers()); });
}

void TGLayerViewController::editSelectedLayers()
{
    Change([this](TGDB& db) {
        // The dialog takes its first values from the layers, so it must not be opened for an empty
        // selection.
        if (const LayerHandles layers = mTable->SelectedLayers(); !layers.empty())
            TGLayerSettings(&db, layers).runModalAndApply();
    });
}

void TGLayerViewController::acceptDrop(const RowNumbers& rows, int gap)
{
    Change([&](TGDB& db) {
        LayerHandles order = mTable->Layers();
        // The row numbers refer to the table's list. If the drawing has gained or lost a layer
        // since, they no longer fit it.
        if (!std::ranges::is_permutation(order, *db.Layers()))
            return; // the table is about to be reloaded
        MoveRows(order, rows, gap);
        // Back to the drawing's order, from bottom to top. If the drawing has A, B, C, the rows
        // are C, B, A. Dropping A at the top gives A, C, B, and reversed B, C, A.
        std::ranges::reverse(order);
        SayUntilNextPress(u"The order of the layers has changed. Undo does not restore it"_qs,
                          order != *db.Layers());
        ReorderLayers(db, order);
    });
}

// Clicks in a row

void TGLayerViewController::CellAction(TGDB& db, const LayerHandle& layer, Column column)
{
    switch (column) {
    case Column::active:
        return activeLayerAction(db, layer);
    case Column::visible:
        // If the layer is empty, gray looks the same as hidden.
        SayUntilNextPress(
            u"The current layer can only be grayed. To hide it, make another layer current first"_qs,
            layer == db.CurrentLayer() && NextLook(db, layer) == LayerLook::gray);
        // Nothing has changed since the message was chosen, so NextLook gives the same answer for
        // both.
        return SetLayerLooks(db, {layer}, NextLook(db, layer));
    case Column::scale:
        return PopUpScaleMenu(layer);
    case Column::locked:
        return layerLockAction(db, layer);
    case Column::color:
        return layerColorAction(layer);
    case Column::snappable:
        layer->SetSnapable(!layer->Snapable());
        return AnnounceLayerChange(db);
    case Column::printable:
        layer->SetPrintable(!layer->Printable());
        return AnnounceLayerChange(db);
    default:
        return;
    }
}

void TGLayerViewController::ButtonAction(TGDB& db, const LayerHandle& layer, Column column)
{
    // A scale of 0 removes the layer's own one.
    if (column == Column::scale)
        return SetLayerScale(db, {layer}, 0);
    if (column == Column::color)
        return SetOwnColor(db, layer, nullptr);
    // Narrows the selection to the clicked layer, so the dialog leaves out others that were
    // selected. The button below the table serves several layers.
    mTable->SelectLayers({layer});
    editSelectedLayers();
}

void TGLayerViewController::layerLockAction(TGDB& db, const LayerHandle& layer)
{
    // A sheet may have locked the current layer. It can be unlocked here.
    if (layer != db.CurrentLayer() || layer->Locked()) {
        // Another layer is toggled. The current layer gets here only if it is locked, so it can
        // only be unlocked.
        SetLayerLocked(&db, layer, !layer->Locked());
        db.UpdateSelectionPresentation();
        return AnnounceLayerChange(db);
    }
    // Reached only for the current layer while it is unlocked.
    TGStandardAlert1(1, LayerText("The active layer can't be locked."), {}, LayerText("OK"));
}
