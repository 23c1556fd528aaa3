/*
 * Draws a wrapping grid of color swatches and reports drops as signals instead of moving items
 * itself. Show() stores each color in an item under one data role, from which the delegate paints
 * and startDrag() fills the mime data. A drop point becomes a gap number, which is sent with the
 * selected rows if the drag began in this grid, and with the dropped color otherwise.
 */
#include "Tessagram/Dialogs/Managers/ColorSwatches.h"

#include <QDrag>
#include <QDropEvent>
#include <QMimeData>
#include <QPainter>
#include <QStyledItemDelegate>

namespace {

constexpr QSize kSwatch(25, 20);
constexpr int kGap = 2;
constexpr QSize kShownSwatches(16, 10);
constexpr int kColorRole = Qt::UserRole;

/// A selected swatch shows a cross.
class TGColorViewItem : public QStyledItemDelegate
{
public:
    using QStyledItemDelegate::QStyledItemDelegate;

    QSize sizeHint(const QStyleOptionViewItem&, const QModelIndex&) const override
    {
        // Cells are 27 by 22 pixels; paint() leaves the extra 2 pixels free at the left and top.
        return kSwatch + QSize(kGap, kGap);
    }
    void paint(QPainter* painter, const QStyleOptionViewItem& option, const QModelIndex& index) const override
    {
        const QColor color = index.data(kColorRole).value<QColor>();
        const QRect swatch(option.rect.topLeft() + QPoint(kGap, kGap), kSwatch);
        painter->fillRect(swatch, color);
        painter->setPen(Qt::black);
        // An outline covers one pixel more than its rectangle at the right and bottom, hence the
        // smaller rectangle.
        painter->drawRect(swatch.adjusted(0, 0, -1, -1));
        if (!(option.state & QStyle::State_Selected))
            return;
        // Keeps the cross visible: pure blue has a gray value of 39 and gets a white cross, yellow
        // has 215 and gets a black one.
        painter->setPen(qGray(color.rgb()) < 128 ? Qt::white : Qt::black);
        painter->drawLine(swatch.topLeft(), swatch.bottomRight());
        painter->drawLine(swatch.bottomLeft(), swatch.topRight());
    }
};

} // namespace

ColorSwatches::ColorSwatches()
{
    setItemDelegate(new TGColorViewItem(this));
    setFlow(LeftToRight);
    setWrapping(true);
    setResizeMode(Adjust);
    setSelectionMode(ExtendedSelection);
    setDragDropMode(DragDrop);
    setVerticalScrollBarPolicy(Qt::ScrollBarAlwaysOn); // keeps the width of the rows when colors are added
    const int beside = 2 * (frameWidth() + kGap);
    // Room for 16 columns (432 pixels) and 10 rows (220 pixels), plus the frame and scroll bar.
    setFixedSize(kShownSwatches.width() * (kSwatch.width() + kGap) + beside +
                     style()->pixelMetric(QStyle::PM_ScrollBarExtent) + kGap,
                 kShownSwatches.height() * (kSwatch.height() + kGap) + beside);
}

void ColorSwatches::Show(const QList<QColor>& colors, const RowNumbers& selected)
{
    // Blocks this widget's own signals, while its models still tell the view what to repaint.
    const QSignalBlocker quiet(this);
    while (count() > colors.size())
        delete item(count() - 1);
    // Items are reused, so the current item survives a change of color.
    for (int i = 0; i < colors.size(); ++i) {
        QListWidgetItem* const swatch = i < count() ? item(i) : new QListWidgetItem(this);
        swatch->setData(kColorRole, colors[i]);
        swatch->setData(Qt::AccessibleTextRole, colors[i].name());
        swatch->setToolTip(colors[i].name());
        // The search needs the selected rows in ascending order, as Selected() returns them.
        swatch->setSelected(std::ranges::binary_search(selected, i));
    }
}

RowNumbers ColorSwatches::Selected() const
{
    RowNumbers places;
    for (const QModelIndex& index : selectedIndexes())
        places.push_back(index.row());
    std::ranges::sort(places);
    return places;
}

// Carries the color of the current item alone. For a drop on this same grid, dropEvent()
// disregards that color and reports the whole selection.
void ColorSwatches::startDrag(Qt::DropActions)
{
    if (!currentItem())
        return;
    const QColor color = currentItem()->data(kColorRole).value<QColor>();
    QPixmap picture(kSwatch);
    picture.fill(color);
    auto* const drag = new QDrag(this);
    drag->setMimeData(new QMimeData);
    drag->mimeData()->setColorData(color);
    drag->setPixmap(picture);
    drag->exec(Qt::CopyAction);
}

void ColorSwatches::dragEnterEvent(QDragEnterEvent* event)
{
    dragMoveEvent(event);
}

void ColorSwatches::dragMoveEvent(QDragMoveEvent* event)
{
    event->setAccepted(event->mimeData()->hasColor());
}

void ColorSwatches::dropEvent(QDropEvent* event)
{
    const int gap = GapAt(event->position().toPoint());
    if (event->source() == this)
        emit swatchesDropped(Selected(), gap);
    else if (const QColor color = event->mimeData()->colorData().value<QColor>(); color.isValid())
        emit colorDropped(color, gap);
    event->accept();
}

// Finds the first swatch that follows the point in reading order. The right half of swatch 3 gives
// 4, if that is in the same row; a point beyond the end of a full first row gives 16, because
// swatch 16 starts below it. Past the last swatch the result is the count, which means appending.
int ColorSwatches::GapAt(const QPoint& point) const
{
    for (int i = 0; i < count(); ++i) {
        const QRect place = visualItemRect(item(i));
        if (point.y() < place.top() || (point.y() <= place.bottom() && point.x() < place.center().x()))
            return i;
    }
    return count();
}
