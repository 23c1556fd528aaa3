#pragma once

#include "Tessagram/Inspectors/Layers/TGLayerTableView.h"
#include "Tessagram/Inspectors/TGObjectInspectorView.h"

class QMenu;
class QToolButton;

/// The layer pane: the table of a drawing's layers, and the buttons and menus that act on them.
class TGLayerViewController : public InspectorPane
{
public:
    TGLayerViewController();

protected:
    void DidRefresh() override;

private:
    using Column = TGLayerTableView::Column;

    QWidget* NewControls();
    QLayout* NewButtonRow();
    void FillActionsMenu(QMenu& menu);
    void FillSheetsMenu(QMenu& menu);
    /// Runs a change that the user has asked for. Does nothing without a drawing.
    void Change(const std::function<void(TGDB&)>& change);

    void newLayer();
    void deleteSelectedLayers();
    void editSelectedLayers();
    void acceptDrop(const RowNumbers& rows, int gap);

    void CellAction(TGDB& db, const LayerHandle& layer, Column column);
    void ButtonAction(TGDB& db, const LayerHandle& layer, Column column);
    void layerLockAction(TGDB& db, const LayerHandle& layer);
    void PopUpScaleMenu(const LayerHandle& layer);

    TGLayerTableView* mTable;
    QLabel* mEditGroupView;
    QWidget* mControlsView = nullptr;
    QToolButton* mDeleteLayers = nullptr;
    QToolButton* mSettingsButton = nullptr;
    QToolButton* mSheetsButton = nullptr;
    bool mHidesInvisible = false;
};
