/*
 * Fills attribute menus with a grid of pictures, hidden items for the same commands, and an Edit
 * item. UpdateAttributeMenu picks the table and the command range for an attribute; colors,
 * patterns and hatches go through UpdateGridMenu, while arrows, dashes and line weights have their
 * own functions. A click in the grid prefers the hidden item with that command and otherwise calls
 * `choose` itself. UpdateGridMenu clears the menu first, so the Edit item has to be added
 * afterwards.
 */
#include "Tessagram/Controls/AttributeGridMenus.h"

#include "Tessagram/Application/Commands.h"
#include "Tessagram/Controls/GridView.h"
#include "Tessagram/Controls/Heuristic.h"
#include "Tessagramdb/Attributes/Tables/SharedResourceTable.h"
#include "Tessagramdb/Commands/MenuCommands.h"
#include "Tessagramdb/Commands/TGMenuItem.h"
#include "Tessagramdb/LocalizedText.h"

#include <QMenu>

namespace {

using H = Heuristic;

/// The largest number of entries that an attribute's range of commands allows.
constexpr qint64 kMostEntries = cmdLastPenColor - cmdPenColorView;

template <typename T>
void UpdateGridMenu(QMenu* menu, qint64 base, const SharedResourceTable<T>& table,
                    const GridView::Measures& measures, const TGMenuChoice& choose)
{
    const qint64 first = base + 1;
    AttributeCells cells = CellsFromTable(table, first);
    // Keeps the commands within the attribute's range. With base 100 and kMostEntries 50, entry 49
    // has the command 150 and stays, while entry 50 would have 151 and is dropped. The loop below
    // stops at the same entry.
    std::erase_if(cells, [&](const auto& cell) { return cell->command() > base + kMostEntries; });

    // Deletes the actions of the previous fill. This works because the grid and the items below
    // have the menu as their parent; otherwise they would pile up.
    menu->clear();
    auto* const grid = new QWidgetAction(menu);
    // Triggers the hidden items, since a text editor may have replaced their actions.
    grid->setDefaultWidget(new GridView(std::move(cells), measures, [menu, choose](qint64 command) {
        // The "none" cell of the hatch grid has the command 0, which is not among the numbers of
        // the hidden items, so it goes straight to `choose`.
        if (TGMenuItem* const item = FindMenuItemMatchingCommand(menu->actions(), command))
            return item->trigger();
        choose(command);
    }));
    menu->addAction(grid);

    // Also covers entries without a cell, such as entry 1 of the patterns, so that the item for
    // entry i has the command `first + i` throughout.
    for (qint64 i = 0; i < std::min<qint64>(std::ssize(table), kMostEntries); ++i) {
        auto* const item = new TGMenuItem(GetSpecialMenuItemText(first, unsigned(i)), first + i,
                                          [choose, command = first + i] { choose(command); });
        item->setParent(menu);
        item->setVisible(false);
        menu->addAction(item);
    }
}

/// Opens the manager of the table that the menu shows.
void AddEditItem(QMenu* menu, qint64 command)
{
    menu->addSeparator();
    auto* const item =
        new TGMenuItem(LocalizedText(u"Edit…"_qs), command, [command] { PerformCommand(command); });
    item->setParent(menu);
    menu->addAction(item);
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
    // Four attributes share the color table; only the base differs, and with it the command that a
    // cell sends.
    const auto colors = [&](qint64 base) {
        UpdateColorMenu(menu, base, choose);
        AddEditItem(menu, cmdEditColor);
    };
    const auto patterns = [&](qint64 base) {
        UpdatePatternMenu(menu, base, choose);
        AddEditItem(menu, cmdEditPattern);
    };
    switch (type) {
    case kPenColorAttr:
        return colors(cmdPenColorView);
    case kFillColorAttr:
        return colors(cmdFillColorView);
    case kHatchColorAttr:
        return colors(cmdHatchColorView);
    case kShadowAttr:
        return colors(cmdShadowColorView);
    case kPenPatternAttr:
        return patterns(cmdPenPatternView);
    case kFillPatternAttr:
        return patterns(cmdFillPatternView);
    case kHatchAttr:
        UpdateHatchMenu(menu, cmdHatchPatternView, choose);
        return AddEditItem(menu, cmdEditHatch);
    case kArrowsAttr:
        UpdateArrowMenu(menu, choose);
        return AddEditItem(menu, cmdEditArrows);
    case kDashAttr:
        UpdateDashMenu(menu, choose);
        return AddEditItem(menu, cmdEditDashes);
    case kLineWeightAttr:
        UpdateLineWeightMenu(menu, choose);
        return AddEditItem(menu, cmdEditLines);
    }
}
