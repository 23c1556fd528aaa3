#pragma once

#include "Tessagram/Controls/RowList.h"

#include <QListWidget>

/// A grid of colours. Swatches can be dragged within it and out of it, and colours dropped on it; the owner
/// changes its own list and shows it again.
class ColorSwatches : public QListWidget
{
    Q_OBJECT

public:
    ColorSwatches();

    /// Tells nobody of the selection.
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
