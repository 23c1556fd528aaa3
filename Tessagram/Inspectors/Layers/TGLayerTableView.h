#pragma once

#include "Tessagram/Controls/RowList.h"
#include "Tessagram/Inspectors/Layers/LayerCommands.h"

/// A drawing's layers, the top one first. Cells are painted from the layers as they are, so only the rows in
/// view cost anything. It renames layers itself; what other clicks mean is up to its owner.
class TGLayerTableView : public RowList
{
    Q_OBJECT

public:
    enum Column { active, visible, layerName, scale, locked, color, snappable, printable, kColumnCount };

    TGLayerTableView();

    /// Selected layers stay selected, and a name that is being typed is left alone.
    void Reload(TGPtr<TGDB> db, bool hidesInvisible);

    /// One for each row.
    const LayerHandles& Layers() const;
    /// From the bottom up, without those whose rows are hidden.
    LayerHandles SelectedLayers() const;
    void SelectLayers(const LayerHandles& layers);
    void EditName(const LayerHandle& layer);

    QSize sizeHint() const override;

signals:
    /// Not for a name, which is selected instead.
    void cellClicked(const LayerHandle& layer, TGLayerTableView::Column column);
    /// At the end of a cell: the settings of a selected name, or the cross of an own scale or colour.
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

/// One of the pictures of the layer pane, by its name.
QIcon LayerIcon(const char* name);
