#include "Tessagram/Controls/AttributeGridMenus.h"

#include "Tessagram/Controls/GridView.h"
#include "Tessagram/Controls/Heuristic.h"
#include "Tessagramdb/Attributes/SharedResourceTable.h"
#include "Tessagramdb/Commands/MenuCommands.h"
#include "Tessagramdb/Commands/TGMenuItem.h"

#include <QMenu>

namespace {

using H = Heuristic;

/// The range of an attribute's commands has room for no more.
constexpr qint64 kMostEntries = cmdLastPenColor - cmdPenColorView;

template <typename T>
void UpdateGridMenu(QMenu* menu, qint64 base, const SharedResourceTable<T>& table,
                    const GridView::Measures& measures, const TGMenuChoice& choose)
{
    const qint64 first = base + 1;
    AttributeCells cells = CellsFromTable(table, first);
    std::erase_if(cells, [&](const auto& cell) { return cell->command() > base + kMostEntries; });

    menu->clear();
    auto* const grid = new QWidgetAction(menu);
    // By way of the hidden items, since a text editor may take those over.
    grid->setDefaultWidget(new GridView(std::move(cells), measures, [menu, choose](qint64 command) {
        if (TGMenuItem* const item = FindMenuItemMatchingCommand(menu->actions(), command))
            return item->trigger();
        choose(command);
    }));
    menu->addAction(grid);

    for (qint64 i = 0; i < std::min<qint64>(std::ssize(table), kMostEntries); ++i) {
        auto* const item = new TGMenuItem(GetSpecialMenuItemText(first, unsigned(i)), first + i,
                                          [choose, command = first + i] { choose(command); });
        item->setParent(menu);
        item->setVisible(false);
        menu->addAction(item);
    }
}

} // namespace

void UpdateColorMenu(QMenu* menu, qint64 base, const TGMenuChoice& choose)
{
    const QSizeF size(H::ColorMenuItemWidth(), H::ColorMenuItemHeight());
    UpdateGridMenu(menu, base, *GColorTable(), {size, H::ColorMenuRowsPerColumn(), H::ColorMenuCellPadding()},
                   choose);
}

void UpdatePatternMenu(QMenu* menu, qint64 base, const TGMenuChoice& choose)
{
    const QSizeF size(H::PatternMenuItemWidth(), H::PatternMenuItemHeight());
    UpdateGridMenu(menu, base, *GPatternTable(),
                   {size, H::PatternMenuRowsPerColumn(), H::PatternMenuCellPadding()}, choose);
}

void UpdateHatchMenu(QMenu* menu, qint64 base, const TGMenuChoice& choose)
{
    const QSizeF size(H::HatchMenuItemWidth(), H::HatchMenuItemHeight());
    UpdateGridMenu(menu, base, *GHatchTable(), {size, H::HatchMenuRowsPerColumn(), H::HatchMenuCellPadding()},
                   choose);
}

void UpdateAttributeMenu(QMenu* menu, TGAttributeType type, const TGMenuChoice& choose)
{
    switch (type) {
    case kPenColorAttr:
        return UpdateColorMenu(menu, cmdPenColorView, choose);
    case kFillColorAttr:
        return UpdateColorMenu(menu, cmdFillColorView, choose);
    case kHatchColorAttr:
        return UpdateColorMenu(menu, cmdHatchColorView, choose);
    case kShadowAttr:
        return UpdateColorMenu(menu, cmdShadowColorView, choose);
    case kPenPatternAttr:
        return UpdatePatternMenu(menu, cmdPenPatternView, choose);
    case kFillPatternAttr:
        return UpdatePatternMenu(menu, cmdFillPatternView, choose);
    case kHatchAttr:
        return UpdateHatchMenu(menu, cmdHatchPatternView, choose);
    case kArrowsAttr:
        return UpdateArrowMenu(menu, choose);
    case kDashAttr:
        return UpdateDashMenu(menu, choose);
    case kLineWeightAttr:
        return UpdateLineWeightMenu(menu, choose);
    }
}
