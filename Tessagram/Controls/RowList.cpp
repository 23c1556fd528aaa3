/*
 * Lets the user drag selected rows to a gap, but leaves moving the data to the receiver of
 * rowsDropped. A left press on a selected row sets mGrip, moving far enough sets mGap, which
 * paintEvent shows as a line, and the release clears both and emits the signal. Moves with the
 * left button down are kept from QTreeView, so its own dragging does not start.
 */
#include "Tessagram/Controls/RowList.h"

#include <QApplication>
#include <QMouseEvent>
#include <QPainter>
#include <QScrollBar>

RowList::RowList(QWidget* parent) : QTreeView(parent)
{
    setRootIsDecorated(false);
    setUniformRowHeights(true);
    setAllColumnsShowFocus(true);
    setSelectionMode(ExtendedSelection);
    setDragEnabled(true); // keeps several rows selected when one of them is pressed
}

RowNumbers RowList::SelectedRows() const
{
    RowNumbers rows;
    for (const QItemSelectionRange& range : selectionModel()->selection()) {
        for (int row = range.top(); row <= range.bottom(); ++row) {
            if (!isRowHidden(row, {}))
                rows.push_back(row);
        }
    }
    // Ranges come in no fixed order and can repeat a row, for example once per column. Sorting
    // must come first, since unique removes only adjacent duplicates.
    std::ranges::sort(rows);
    rows.erase(std::unique(rows.begin(), rows.end()), rows.end());
    return rows;
}

void RowList::SelectRows(const RowNumbers& rows)
{
    QItemSelection selection;
    for (const int row : rows)
        selection.select(model()->index(row, 0), model()->index(row, 0));
    selectionModel()->select(selection, QItemSelectionModel::ClearAndSelect | QItemSelectionModel::Rows);
}

RowList::Gap RowList::GapAt(int y) const
{
    const QModelIndex index = indexAt({0, std::max(y, 0)});
    if (index.isValid()) {
        const QRect cell = visualRect(index);
        // For row 3 from y = 60 to 79, the center is 69: y = 65 gives the gap above row 3 at 60,
        // and y = 75 gives the gap above row 4 at 80.
        return y < cell.center().y() ? Gap{index.row(), cell.top()} : Gap{index.row() + 1, cell.bottom() + 1};
    }
    // Hidden rows at the end have no place on screen, so the line goes below the last visible row,
    // though the gap is still the end of the model.
    int last = model()->rowCount() - 1;
    while (last > 0 && isRowHidden(last, {}))
        --last;
    return {model()->rowCount(), visualRect(indexAt({0, 0}).siblingAtRow(last)).bottom() + 1};
}

void RowList::mousePressEvent(QMouseEvent* event)
{
    // The base class updates the selection first, so a row selected by this very press can be
    // dragged at once.
    QTreeView::mousePressEvent(event);
    mGrip.reset();
    if (event->button() == Qt::LeftButton && selectionModel()->isSelected(indexAt(event->pos())))
        mGrip = event->pos();
}

void RowList::mouseMoveEvent(QMouseEvent* event)
{
    if (!(event->buttons() & Qt::LeftButton))
        return QTreeView::mouseMoveEvent(event);
    // The distance counts only until the first gap is set, so moving back to the start does not
    // interrupt the drag.
    if (!mGrip || (!mGap && (event->pos() - *mGrip).manhattanLength() < QApplication::startDragDistance()))
        return;
    const int y = event->pos().y(), bottom = viewport()->height() - 1;
    if (y < 0 || y > bottom)
        verticalScrollBar()->triggerAction(y < 0 ? QScrollBar::SliderSingleStepSub
                                                 : QScrollBar::SliderSingleStepAdd);
    mGap = GapAt(std::min(y, bottom));
    viewport()->update();
}

void RowList::mouseReleaseEvent(QMouseEvent* event)
{
    mGrip.reset();
    // Both members are cleared before the signal is emitted, so a repaint caused by a receiver
    // shows no line.
    const std::optional<Gap> gap = std::exchange(mGap, std::nullopt);
    if (!gap)
        return QTreeView::mouseReleaseEvent(event);
    viewport()->update();
    // Releasing to the left or right of the list cancels the drag. Above and below are allowed,
    // since the pointer goes there to scroll.
    if (event->pos().x() >= 0 && event->pos().x() < viewport()->width())
        emit rowsDropped(SelectedRows(), gap->row);
}

void RowList::paintEvent(QPaintEvent* event)
{
    QTreeView::paintEvent(event);
    if (mGap)
        QPainter(viewport()).fillRect(0, std::max(mGap->y - 1, 0), viewport()->width(), 2, palette().text());
}
