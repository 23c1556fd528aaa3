/*
 * Lays out attribute cells in columns, paints them, and turns pointer and keyboard input into one
 * chosen command. The shared state is mHighlighted: presses, pointer moves and arrow keys set it
 * through Highlight, paintEvent frames that cell, and ChooseHighlighted sends its command.
 * Painting, hit testing and the size hint all take their geometry from getItemRect, so they agree.
 * The press that opened the menu is kept in mOpeningPress, so that neither its release nor a quick
 * second click at the same place chooses a cell.
 */
#include "Tessagram/Controls/GridView.h"

#include "Platform/Input/InputState.h"
#include "Tessagram/Controls/AttributePictures.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Commands/TGMenuItem.h"
#include "Tessagramdb/StringTable.h"

#include <QAccessible>
#include <QApplication>
#include <QKeyEvent>
#include <QMenu>
#include <QPainter>

namespace {

constexpr int kHighlightWidth = 3;

// The pen of the frame straddles the edge of the cell and so paints outside it. Repainting just
// the cell would leave traces of the old frame.
QRect WithHighlight(const QRect& cell)
{
    return cell.adjusted(-kHighlightWidth, -kHighlightWidth, kHighlightWidth, kHighlightWidth);
}

/// Black on white, to be visible on any color.
void DrawCheckBox(QPainter& painter, const QPointF& corner)
{
    constexpr QSizeF kSize(10, 10);
    const QPolygonF tick({{2.5, 5.5}, {4.5, 8}, {8.5, 3}});
    painter.save();
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(Qt::black);
    painter.setBrush(Qt::white);
    // The offset of half a pixel puts the outline on whole pixels, so that antialiasing does not
    // blur it.
    painter.drawRect(QRectF(corner + QPointF(0.5, 0.5), kSize));
    painter.setPen(QPen(Qt::black, 1.5));
    painter.drawPolyline(tick.translated(corner));
    painter.restore();
}

void CloseMenus()
{
    // Closing a submenu makes the menu below it the active popup, so the loop works its way out
    // through nested menus. A menu that refuses to close ends it, since it would otherwise run
    // forever.
    while (auto* const menu = qobject_cast<QMenu*>(QApplication::activePopupWidget())) {
        if (!menu->close())
            break;
    }
}

} // namespace

GridView::GridView(AttributeCells items, const Measures& measures, TGMenuChoice choose)
    : mItems(std::move(items)), mMeasures(measures), mChoose(std::move(choose))
{
    // getItemRect divides by this number, so 0 must become 1.
    mMeasures.rowsPerColumn = std::max(1u, mMeasures.rowsPerColumn);
    // Without tracking, Qt reports moves only while a button is down, and the highlight would not
    // follow the pointer.
    setMouseTracking(true);
    setFocusPolicy(Qt::TabFocus);
}

QRect GridView::getItemRect(qsizetype index) const
{
    // With 16 rows, index 18 is in column 1, row 2. For cells of 40 by 15, a padding of 2 and a
    // border of 3, its corner is at x = 3 + 42 = 45 and y = 3 + 2 * 17 = 37.
    const auto& [size, rows, padding, border] = mMeasures;
    const QPointF corner(border + (size.width() + padding) * double(index / rows),
                         border + (size.height() + padding) * double(index % rows));
    return QRectF(corner, size).toRect();
}

QSize GridView::sizeHint() const
{
    QRect all;
    for (qsizetype i = 0; i < std::ssize(mItems); ++i)
        all |= getItemRect(i);
    // The union starts at the first cell, not at 0, so the border is added for both sides. Without
    // items, the border alone remains.
    return all.size() + 2 * QSizeF(mMeasures.borderPadding, mMeasures.borderPadding).toSize();
}

void GridView::DrawCell(QPainter& painter, qsizetype index) const
{
    const DrawsAttribute& item = *mItems[size_t(index)];
    const QRect cell = getItemRect(index);
    const TGRect bounds(TGPoint(0, 0), TGPoint(cell.width(), cell.height()));
    painter.fillRect(cell, palette().base());
    painter.drawImage(cell.topLeft(),
                      CreateSampleImage(bounds, [&](TGStrokeworks* env) { item.drawInRect(bounds, env); }));
    painter.setPen(Qt::gray);
    painter.drawRect(cell.adjusted(0, 0, -1, -1));
    if (item.IsChecked())
        DrawCheckBox(painter, cell.topLeft());
}

void GridView::paintEvent(QPaintEvent* event)
{
    QPainter painter(this);
    for (qsizetype i = 0; i < std::ssize(mItems); ++i) {
        if (event->region().intersects(getItemRect(i)))
            DrawCell(painter, i);
    }
    if (mHighlighted == kNoCell)
        return;
    // The frame is painted after all the cells, because neighbors painted later would cover its
    // outer part.
    painter.setPen(QPen(palette().highlight(), kHighlightWidth, Qt::SolidLine, Qt::SquareCap, Qt::MiterJoin));
    painter.drawRect(getItemRect(mHighlighted).adjusted(0, 0, -1, -1));
}

qsizetype GridView::CellAt(const QPoint& point) const
{
    const int gap = int(mMeasures.cellPadding);
    for (qsizetype i = 0; i < std::ssize(mItems); ++i) {
        // The gap to the right of and below a cell counts as part of it, so the highlight does not
        // flicker while the pointer crosses from cell to cell. The border at the left and top
        // belongs to no cell.
        if (getItemRect(i).adjusted(0, 0, gap, gap).contains(point))
            return i;
    }
    return kNoCell;
}

/// Lets screen readers read the highlighted cell, such as "Pen Color 18, #f68001". They read what gets the
/// focus, but not the same widget again.
void GridView::SayHighlighted()
{
    if (mHighlighted == kNoCell)
        return;
    const DrawsAttribute& cell = *mItems[size_t(mHighlighted)];
    // The title comes from the action with the same command in the parent widget, so the grid
    // needs a parent before a cell is highlighted.
    const TGMenuItem* const item = FindMenuItemMatchingCommand(parentWidget()->actions(), cell.command());
    QString name = item ? item->Title() : QString();
    if (const auto* const color = dynamic_cast<const ColorWrapper*>(&cell))
        name += u", "_qs + color->attribute()->Color().ToQColor().name();
    else if (mHighlighted == 0)
        name = AttributeText(u"None"_qs);
    // The new widget exists before the old one is deleted, and deleting null is harmless the first
    // time. The last one is a child of the grid and goes with it.
    delete std::exchange(mSpoken, new QWidget(this));
    mSpoken->setAccessibleName(name);
    QAccessibleEvent event(mSpoken, QAccessible::Focus);
    QAccessible::updateAccessibility(&event);
}

void GridView::Highlight(qsizetype index)
{
    if (index == mHighlighted)
        return;
    // The list is evaluated from left to right: the exchange stores the new index and yields the
    // old one, so both cells are repainted. Either may be kNoCell, which has no rectangle.
    for (const qsizetype changed : {std::exchange(mHighlighted, index), index}) {
        if (changed != kNoCell)
            update(WithHighlight(getItemRect(changed)));
    }
    SayHighlighted();
}

void GridView::ChooseHighlighted()
{
    if (mHighlighted == kNoCell)
        return;
    // Command and callback are copied to locals before the menus close, so nothing of this object
    // is used after that.
    const qint64 command = mItems[size_t(mHighlighted)]->command();
    const TGMenuChoice choose = mChoose; // a copy, since choosing may rebuild the menu
    CloseMenus();
    choose(command);
}

void GridView::mousePressEvent(QMouseEvent* event)
{
    // The second press of a double-click on the button chooses nothing either. Qt 6.8 reports it as a single
    // one.
    const double opened = mOpeningPress ? std::exchange(mOpeningPress->time, 0) : 0;
    // Event times are in seconds. With an interval of 400 ms, a press 0.2 s after the opening one
    // keeps mOpeningPress, so that its release can be ignored too, while a press after 0.5 s drops
    // it. The exchange above has set the stored time to 0, so a third press is no longer measured
    // from the opening.
    if (Platform::InputState::CurrentEvent().time - opened >= QApplication::doubleClickInterval() / 1000.0)
        mOpeningPress.reset();
    Highlight(CellAt(event->pos()));
}

void GridView::mouseMoveEvent(QMouseEvent* event)
{
    Highlight(CellAt(event->pos()));
    event->ignore(); // lets the menu know that the pointer is here; otherwise it closes
}

void GridView::mouseReleaseEvent(QMouseEvent* event)
{
    // The click that opened the menu ends here if the menu covers its button.
    if (mOpeningPress && (event->globalPosition() - mOpeningPress->devicePoint).manhattanLength() <=
                             QApplication::startDragDistance())
        return;
    // The arrow keys may have moved the highlight away from the pointer, and then the click
    // chooses nothing. Outside the cells both sides can be kNoCell, for which ChooseHighlighted
    // does nothing.
    if (CellAt(event->pos()) == mHighlighted)
        ChooseHighlighted();
}

void GridView::leaveEvent(QEvent*)
{
    Highlight(kNoCell);
}

void GridView::showEvent(QShowEvent*)
{
    // The menu would handle the arrow keys itself. Text fields keep their edits when a popup takes the focus.
    setFocus(Qt::PopupFocusReason);
    const Platform::Event& opening = Platform::InputState::CurrentEvent();
    // A menu opened with the keyboard does not get here, so its first click can choose at once.
    if (opening.type == Platform::Event::Type::LeftMouseDown)
        mOpeningPress = opening;
}

void GridView::keyPressEvent(QKeyEvent* event)
{
    const auto step = [&](qsizetype by) {
        // The first arrow key highlights cell 0, whatever its direction. After that, with 16 rows,
        // Up from cell 16 goes to 15, the bottom of the previous column, and Right from 16 goes to
        // 32. A step beyond either end leaves the highlight where it is.
        const qsizetype next = mHighlighted == kNoCell ? 0 : mHighlighted + by;
        if (next >= 0 && next < std::ssize(mItems))
            Highlight(next);
        else
            event->setAccepted(event->key() != Qt::Key_Left); // Left returns to the parent menu
    };
    switch (event->key()) {
    case Qt::Key_Up:
        return step(-1);
    case Qt::Key_Down:
        return step(1);
    case Qt::Key_Left:
        return step(-qsizetype(mMeasures.rowsPerColumn));
    case Qt::Key_Right:
        return step(mMeasures.rowsPerColumn);
    case Qt::Key_Return:
    case Qt::Key_Enter:
    case Qt::Key_Space:
        return ChooseHighlighted();
    default:
        event->ignore();
    }
}
