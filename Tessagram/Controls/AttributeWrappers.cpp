/*
 * Turns attribute tables into the cells of a grid, where each cell paints its value and knows
 * whether it is checked. CellsFromTable makes an AttributeWrapper for each entry that is shown.
 * The wrapper's value type selects the overloads of DrawValue, which paints a sample, and Has,
 * which compares the value with CheckedMenuAttributes. A cell with a null value draws the sign for
 * "none" instead, so drawInRect never passes null to DrawValue.
 */
#include "Tessagram/Controls/AttributeWrappers.h"

#include "Tessagram/Controls/AttributePictures.h"
#include "Tessagramdb/Attributes/TGAttributeRec.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Attributes/Tables/AttributeMenus.h"
#include "Tessagramdb/Attributes/Tables/SharedResourceTable.h"
#include "Tessagramdb/Commands/MenuCommands.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/Object/TGObject.h"

namespace {

void Fill(TGStrokeworks* env, const TGRect& rect, const TGSharedResource<TGColor>& color,
          const TGSharedResource<TGPattern>& pattern = kBlackPat())
{
    TGObject cell = SampleRectangle(rect);
    cell.SetFillColor(color);
    cell.SetFillPattern(pattern);
    DrawItem(env, &cell);
}

void DrawValue(TGStrokeworks* env, const TGRect& rect, const TGSharedResource<TGColor>& color)
{
    Fill(env, rect, color);
}

void DrawValue(TGStrokeworks* env, const TGRect& rect, const TGSharedResource<TGPattern>& pattern)
{
    Fill(env, rect, kWhiteColor());
    Fill(env, rect, kBlackColor(), pattern);
}

void DrawValue(TGStrokeworks* env, const TGRect& rect, const TGSharedResource<TGHatchRecord>& hatch)
{
    constexpr double kLineWeight = 0.75;
    // Works on a copy, so the shared record keeps its own line weight while every hatch is shown
    // at 0.75.
    TGHatchRecord shown = *hatch;
    shown.SetHatchHasLineWeight(true);
    shown.SetHatchLineWeight(kLineWeight);
    Fill(env, rect, kWhiteColor());
    TGObject cell = SampleRectangle(rect);
    cell.SetHatch(TGSharedResource<TGHatchRecord>(shown));
    DrawItem(env, &cell);
}

// Pen and fill cells can hold the same colors, so the range of the command tells which attribute
// to compare. A command outside both ranges is never checked.
bool Has(const TGAttributeRec& attributes, qint64 command, const TGSharedResource<TGColor>& color)
{
    if (command >= cmdPenColor && command <= cmdLastPenColor)
        return attributes.PenColor() == color;
    return command >= cmdFillColor && command <= cmdLastFillColor && attributes.FillColor() == color;
}

bool Has(const TGAttributeRec& attributes, qint64 command, const TGSharedResource<TGPattern>& pattern)
{
    // Relies on `command` being a pattern command: anything above the pen range counts as a fill
    // pattern.
    return (command <= cmdLastPenPattern ? attributes.PenPattern() : attributes.FillPattern()) == pattern;
}

bool Has(const TGAttributeRec& attributes, qint64, const TGSharedResource<TGHatchRecord>& hatch)
{
    return attributes.Hatch() == hatch;
}

template <typename T>
void AddCells(AttributeCells& cells, const SharedResourceTable<T>& table, qint64 first, size_t from)
{
    // Numbers follow the position in the table, not among the cells: with `first` 101 and `from`
    // 2, the first cell added has the command 103. Skipped entries leave a gap, and the commands
    // still match the table.
    for (size_t i = from; i < table.size(); ++i)
        cells.push_back(std::make_unique<AttributeWrapper<T>>(table[i], first + qint64(i)));
}

} // namespace

template <typename T>
void AttributeWrapper<T>::drawInRect(const TGRect& rect, TGStrokeworks* env) const
{
    constexpr double kMargin = 5;
    if (mAttribute)
        return DrawValue(env, rect, mAttribute);
    const TGPoint margin(kMargin, kMargin);
    DrawNoneImage(env,
                  TGRect(TGPoint(rect.left, rect.top) + margin, TGPoint(rect.right, rect.bottom) - margin));
}

template <typename T>
bool AttributeWrapper<T>::IsChecked() const
{
    // Without attributes to compare, no cell is checked.
    const auto checked = CheckedMenuAttributes().first;
    return checked && Has(*checked, command(), mAttribute);
}

// The member templates are defined in this file, so other files can link only against the
// instantiations listed here; a new value type needs its own line.
template class AttributeWrapper<TGColor>;
template class AttributeWrapper<TGPattern>;
template class AttributeWrapper<TGHatchRecord>;

AttributeCells CellsFromTable(const SharedResourceTable<TGColor>& table, qint64 first)
{
    AttributeCells cells;
    AddCells(cells, table, first, 0);
    return cells;
}

AttributeCells CellsFromTable(const SharedResourceTable<TGPattern>& table, qint64 first)
{
    AttributeCells cells;
    cells.push_back(std::make_unique<PatternWrapper>(nullptr, first));
    AddCells(cells, table, first, 2);
    return cells;
}

AttributeCells CellsFromTable(const SharedResourceTable<TGHatchRecord>& table, qint64 first)
{
    AttributeCells cells;
    cells.push_back(std::make_unique<HatchWrapper>(nullptr, 0));
    AddCells(cells, table, first, 1);
    return cells;
}
