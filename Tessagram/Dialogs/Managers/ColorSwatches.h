#pragma once

#include "Tessagram/Controls/RowList.h"

#include <QListWidget>

/// A grid of colors. Swatches can be dragged within the grid and out of it, and colors can be dropped on it.
/// The owner must change its own list, and call Show() again.
class ColorSwatches : public QListWidget
{
    Q_OBJECT

public:
    ColorSwatches();

    /// Emits no signal for the selection.
    void Show(const QList<QColor>& colors, const RowNumbers& selected);
    RowNumbers Selected() const;

signals:
    void swatchesDropped(const RowNumbers& swatches, int gap);
    void colorDropped(const QColor& color, int gap);

protected:
    void startDrag(Qt::DropActions) override;
    void dragEnterEvent(QDragEnterEvent* event) override;
    void dragMoveEvent(QDragMoveEvent* event) override;
    void dropEvent(QDropEvent* event) override;

private:
    int GapAt(const QPoint& point) const;
};
