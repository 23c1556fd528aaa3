/*
 * Lays out the tools of a palette as equal cells and fits the window to them. The setters store a
 * value and call resize(), which runs fitInPlace() and then, once there is a palette,
 * placeWindow(). fitInPlace() renews mRows first, since syncViews() builds the cells from it.
 */
#include "Tessagram/Pickboard/ToolGridView.h"

#include "Tessagram/Pickboard/ToolItemViews.h"

#include <QLayout>

namespace {

std::vector<TGPickboard::Items> BoundToolsOf(TGPickboard& pickboard)
{
    std::vector<TGPickboard::Items> rows = pickboard.ToolGroups();
    for (TGPickboard::Items& row : rows)
        std::erase_if(row, [](const TGPickboardItemRef& item) { return !item->DrawingTool(); });
    // Groups that the filter has emptied go too, so every row has a first tool.
    std::erase(rows, TGPickboard::Items());
    return rows;
}

} // namespace

void ToolGridView::setPickboard(std::shared_ptr<TGPickboard> pickboard)
{
    mPickboard = std::move(pickboard);
    resize();
}

void ToolGridView::setToolSize(const TGPoint& size)
{
    mToolSize = size;
    resize();
}

void ToolGridView::setOrientation(PaletteOrientation orientation)
{
    mOrientation = orientation;
    resize();
}

QRect ToolGridView::itemRectForRow(int row, int column) const
{
    const QSize cell(int(mToolSize.h * scale()), int(mToolSize.v * scale()));
    // With groups as columns, row 2 and column 0 give the place (2, 0), so a cell 29 wide starts
    // at x = 58.
    const QPoint place =
        mOrientation == PaletteOrientation::groupsAreRows ? QPoint(column, row) : QPoint(row, column);
    return {QPoint(place.x() * cell.width(), place.y() * cell.height()), cell};
}

void ToolGridView::resize()
{
    fitInPlace();
    if (mPickboard)
        placeWindow();
}

void ToolGridView::fitInPlace()
{
    if (!mPickboard)
        return;
    mRows = BoundToolsOf(*mPickboard);
    // Including the first cell keeps the size of one cell when no views are visible.
    setFixedSize((syncViews() | itemRectForRow(0, 0)).size());
    if (QLayout* const layout = window()->layout())
        layout->activate();
}

QRect ToolMenuView::syncViews()
{
    qDeleteAll(findChildren<QWidget*>(Qt::FindDirectChildrenOnly));
    for (int row = 0; row < std::ssize(rows()); ++row) {
        for (int column = 0; column < std::ssize(rows()[row]); ++column) {
            auto* const view = new ToolItemViewForMenu(pickboard(), rows()[row][column], this);
            view->setGeometry(itemRectForRow(row, column));
            // New children are hidden until shown, and childrenRect() leaves out hidden ones.
            view->show();
        }
    }
    return childrenRect();
}
