/*
 * Builds a menu with a grid for each open palette and a description beside them. popUpOver()
 * creates it, shrinks it to the screen, centers it over the sheet and shows it, and then marks the
 * current tool. The marked tool is the one with the keyboard focus and is not stored anywhere
 * else. Arrow keys and the pointer therefore only move the focus, and the application's
 * focusChanged signal leads to describe().
 */
#include "Tessagram/Pickboard/ToolMenu.h"

#include "Tessagram/Pickboard/OpenPickboard.h"
#include "Tessagram/Pickboard/PlotPaletteItem.h"
#include "Tessagram/Pickboard/TGPickboardController.h"
#include "Tessagram/Pickboard/ToolItemViews.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/External/TGExternal.h"

#include <QApplication>
#include <QBoxLayout>
#include <QKeyEvent>
#include <QLabel>
#include <QScreen>

#include <cmath>
#include <tuple>

namespace {

constexpr int kLettersInALine = 32;

/// From left to right on the screen. Always includes the application's own palette.
std::vector<TGPickboardWindow*> OpenPalettes()
{
    // A copy, since sorting must not disturb the order in which the windows were made.
    std::vector<TGPickboardWindow*> windows = TGPickboardWindow::All();
    std::erase_if(windows, [](const TGPickboardWindow* window) {
        return window != TGToolWindow()->window() && !window->isVisible();
    });
    std::ranges::sort(windows, {}, &QWidget::x);
    return windows;
}

QPoint WayOf(int key)
{
    // The left arrow gives (-1, 0) and the down arrow (0, 1). Other keys give (0, 0), which
    // keyPressEvent() passes on.
    return {(key == Qt::Key_Right) - (key == Qt::Key_Left), (key == Qt::Key_Down) - (key == Qt::Key_Up)};
}

} // namespace

ToolMenu::ToolMenu(QWidget& sheet) : QFrame(sheet.window(), Qt::Popup), mDescription(new QLabel)
{
    setAttribute(Qt::WA_DeleteOnClose);
    setFrameShape(QFrame::StyledPanel);
    setAccessibleName(TGExternal::applicationBundle().Text(u"Tools"_qs));
    auto* const line = new QHBoxLayout(this);
    // The menu follows the size of its contents. fitTo() relies on this when it measures the menu
    // after changing the cells.
    line->setSizeConstraint(QLayout::SetFixedSize);
    for (TGPickboardWindow* const window : OpenPalettes()) {
        mPalettes.push_back(new ToolMenuView);
        mPalettes.back()->setPickboard(window->windowController().palette());
        line->addWidget(mPalettes.back(), 0, Qt::AlignTop);
    }
    mDescription->setWordWrap(true);
    mDescription->setAlignment(Qt::AlignTop | Qt::AlignLeading);
    // A fixed width keeps the menu equally wide, however long the description of a tool is.
    mDescription->setFixedWidth(kLettersInALine * fontMetrics().averageCharWidth());
    line->addWidget(mDescription);
    connect(qApp, &QApplication::focusChanged, this,
            [this](const QWidget*, const QWidget* now) { describe(now); });
}

/// The focus changes while the base class is destroyed. The handler for that must not run then.
ToolMenu::~ToolMenu()
{
    disconnect(qApp, nullptr, this, nullptr);
}

void ToolMenu::popUpOver(QWidget& sheet)
{
    // Nothing keeps this pointer, since the menu deletes itself when it closes.
    auto* const menu = new ToolMenu(sheet);
    menu->fitTo(sheet.screen()->availableGeometry());
    menu->move(sheet.mapToGlobal(sheet.rect().center()) - menu->rect().center());
    KeepOnScreen(*menu);
    menu->show();
    // Moving the focus also fills in the description.
    menu->mark(CurrentTool());
}

std::vector<ToolItemViewForMenu*> ToolMenu::items() const
{
    std::vector<ToolItemViewForMenu*> items;
    for (const ToolMenuView* const palette : mPalettes) {
        // The cast relies on ToolMenuView::syncViews(), which creates no other kind of child. It
        // creates them row by row, so the first item is the first tool of its palette.
        for (QObject* const child : palette->children())
            items.push_back(static_cast<ToolItemViewForMenu*>(child));
    }
    return items;
}

void ToolMenu::mark(const TGPickboardItemRef& tool)
{
    const std::vector<ToolItemViewForMenu*> all = items();
    // If the current tool is in none of the palettes, the first tool is marked, so that the arrow
    // keys have a place to start from.
    const auto found = std::ranges::find(all, tool, &ToolItemView::tool);
    if (!all.empty())
        (found == all.end() ? all.front() : *found)->setHighlighted(true);
}

/// The next tool in the same row or the next row. After the end of a row, continues in the next palette. Null
/// at the edge.
ToolItemViewForMenu* ToolMenu::neighbourOf(const QWidget& marked, const QPoint& way) const
{
    // Measured in the menu's coordinates, because tools of different palettes have different
    // parents.
    const auto distanceTo = [&](const QWidget* item) {
        return item->mapTo(this, QPoint()) - marked.mapTo(this, QPoint());
    };
    const auto isElsewhere = [&](const QWidget* item) { return item->parent() != marked.parent(); };
    // Tuples compare from left to right and false comes before true: first the same palette, then
    // the nearest line, then the nearest column. For the right arrow, a tool at (false, 0, 29) is
    // preferred to (false, 0, 58), and both to one in another palette.
    const auto farness = [&](const QWidget* item) {
        const QPoint distance = distanceTo(item);
        return std::tuple(isElsewhere(item), std::abs(distance.y()), std::abs(distance.x()));
    };
    std::vector<ToolItemViewForMenu*> there = items();
    std::erase_if(there, [&](const QWidget* item) {
        const QPoint distance = distanceTo(item);
        // Up and down stay in the palette but may change the column, for a next row that is
        // shorter. Left and right keep to the line or leave the palette.
        const bool isInLine = way.x() == 0 ? !isElsewhere(item) : isElsewhere(item) || distance.y() == 0;
        // A positive product means ahead. For the right arrow, a tool 29 to the right gives 29 and
        // stays, while the marked tool itself gives 0 and is dropped.
        return !isInLine || QPoint::dotProduct(distance, way) <= 0;
    });
    return there.empty() ? nullptr : *std::ranges::min_element(there, {}, farness);
}

void ToolMenu::keyPressEvent(QKeyEvent* event)
{
    const QPoint way = WayOf(event->key());
    if (way.isNull() || !focusWidget())
        return QFrame::keyPressEvent(event);
    if (ToolItemViewForMenu* const next = neighbourOf(*focusWidget(), way))
        next->setHighlighted(true);
}

void ToolMenu::describe(const QWidget* tool)
{
    const auto* const item = dynamic_cast<const ToolItemView*>(tool);
    // The signal reports focus changes in the whole application. The last description stays when
    // the focus goes elsewhere.
    if (!item || !isAncestorOf(item))
        return;
    QString text = item->toolTip();
    if (ToolHasOptions(item->tool()))
        text += u"<br><i>%1</i>"_qs.arg(
            TGExternal::applicationBundle().Text(u"Alt+Return opens its options."_qs));
    mDescription->setText(text);
}

/// Uses the palettes' cell size. Reduces it if not all rows or columns fit beside the description.
void ToolMenu::fitTo(const QRect& room)
{
    const auto setCell = [this](const QPointF& size) {
        for (ToolMenuView* const palette : mPalettes)
            palette->setToolSize(size);
    };
    const auto fitting = [](double side, int cells, int excess) {
        // Shrinks a cell by the share of the excess in all cells. With cells 580 wide in total and
        // an excess of 58, a width of 29 becomes 26.1 and is rounded down to 26. A negative excess
        // counts as zero.
        return std::floor(side * (1 - double(std::max(excess, 0)) / cells));
    };
    // Starts from the full size, since the excess is measured with it.
    setCell(kPaletteToolSize);
    QSize cells(0, 0);
    // The palettes stand side by side, so their widths add up but only the greatest height counts.
    for (const ToolMenuView* const palette : mPalettes)
        cells = {cells.width() + palette->width(), std::max(cells.height(), palette->height())};
    const QSize excess = size() - room.size();
    setCell({fitting(kPaletteToolSize.x(), cells.width(), excess.width()),
             fitting(kPaletteToolSize.y(), cells.height(), excess.height())});
}
