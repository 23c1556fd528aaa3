#pragma once

#include "Tessagram/Controls/RowList.h"
#include "Tessagram/Inspectors/Layers/LayerCommands.h"

/// A drawing's layers, from top to bottom. Cells are painted from the current state of the layers, so only
/// visible rows take time. The table renames layers itself. Its owner must handle all other clicks.
class TGLayerTableView : public RowList
{
    Q_OBJECT

public:
    enum Column { active, visible, layerName, scale, locked, color, snappable, printable, kColumnCount };

    TGLayerTableView();

    /// Keeps the selected layers, and doesn't interrupt typing a name.
    void Reload(TGPtr<TGDB> db, bool hidesInvisible);

    /// One layer for each row.
    const LayerHandles& Layers() const;
    /// From bottom to top, without layers whose rows are hidden.
    LayerHandles SelectedLayers() const;
    void SelectLayers(const LayerHandles& layers);
    void EditName(const LayerHandle& layer);

    QSize sizeHint() const override;

signals:
    /// Not emitted for names: clicking one selects the layer.
    void cellClicked(const LayerHandle& layer, TGLayerTableView::Column column);
    /// Emitted for the button at the end of a cell: the settings of a selected layer, or the × that removes
    /// its own scale or color.
    void buttonClicked(const LayerHandle& layer, TGLayerTableView::Column column);

protected:
    void mousePressEvent(QMouseEvent* event) override;
    void mouseDoubleClickEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void contextMenuEvent(QContextMenuEvent* event) override;
    void closeEditor(QWidget* editor, QAbstractItemDelegate::EndEditHint hint) override;

private:
    class Model;
    class Cells;

    void setupColumns();
    bool IsOnButton(const QPoint& point) const;
    bool IsOnControl(const QPoint& point) const;

    Model* mModel;
    QPersistentModelIndex mPressedControl;
};

/// An icon of the layer pane, by name.
QIcon LayerIcon(const char* name);
