#include "Tessagram/Pickboard/ToolGridView.h"

#include "Tessagram/Pickboard/ToolItemViews.h"

#include <QKeyEvent>
#include <QLayout>

#include <algorithm>

namespace {

std::vector<TGPickboard::Items> BoundToolsOf(TGPickboard& pickboard)
{
    std::vector<TGPickboard::Items> rows = pickboard.ToolGroups();
    for (TGPickboard::Items& row : rows)
        std::erase_if(row, [](const TGPickboardItemRef& item) { return !item->DrawingTool(); });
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
    const QPoint place =
        mOrientation == PaletteOrientation::groupsAreRows ? QPoint(column, row) : QPoint(row, column);
    return {QPoint(place.x() * cell.width(), place.y() * cell.height()), cell};
}

void ToolGridView::resize()
{
    if (!mPickboard)
        return;
    mRows = BoundToolsOf(*mPickboard);
    setFixedSize((syncViews() | itemRectForRow(0, 0)).size());
    if (QLayout* const layout = window()->layout())
        layout->activate();
    placeWindow();
}

QRect ToolMenuView::syncViews()
{
    qDeleteAll(findChildren<QWidget*>(Qt::FindDirectChildrenOnly));
    mViews.clear();
    for (int row = 0; row < std::ssize(rows()); ++row) {
        mViews.emplace_back();
        for (int column = 0; column < std::ssize(rows()[row]); ++column) {
            auto* const view = new ToolItemViewForMenu(pickboard(), rows()[row][column], this);
            view->setGeometry(itemRectForRow(row, column));
            view->show();
            mViews.back().push_back(view);
        }
    }
    return childrenRect();
}

void ToolMenuView::mark(const TGPickboardItemRef& tool)
{
    if (mViews.empty())
        return;
    ToolItemViewForMenu* marked = mViews.front().front();
    for (size_t row = 0; row < mViews.size(); ++row) {
        if (const auto found = std::ranges::find(rows()[row], tool); found != rows()[row].end())
            marked = mViews[row][size_t(found - rows()[row].begin())];
    }
    marked->setHighlighted(true);
}

void ToolMenuView::keyPressEvent(QKeyEvent* event)
{
    const int key = event->key();
    const int down = (key == Qt::Key_Down) - (key == Qt::Key_Up);
    const int right = (key == Qt::Key_Right) - (key == Qt::Key_Left);
    const auto isMarked = [](const ToolItemViewForMenu* view) { return view->highlighted(); };
    const auto row =
        std::ranges::find_if(mViews, [&](const auto& views) { return std::ranges::any_of(views, isMarked); });
    if ((!down && !right) || row == mViews.end())
        return ToolGridView::keyPressEvent(event);

    const auto place = int(std::ranges::find_if(*row, isMarked) - row->begin()) + right;
    const auto rowPlace = std::clamp(int(row - mViews.begin()) + down, 0, int(mViews.size()) - 1);
    const std::vector<ToolItemViewForMenu*>& next = mViews[size_t(rowPlace)];
    next[size_t(std::clamp(place, 0, int(next.size()) - 1))]->setHighlighted(true);
}
