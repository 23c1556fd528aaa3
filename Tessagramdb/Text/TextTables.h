#pragma once

#include "Platform/Text/RichText.h"

#include <optional>

/// Creates a table to insert after a paragraph. Text typed into its cells has these attributes.
Platform::RichText EmptyTable(int rows, int columns, const Platform::TextAttributes& attributes);

/// The width at which the widest line just fits, including indents. The columns of tables are as wide as
/// their text; an empty column has room for about ten letters.
double NaturalWidth(const Platform::RichText& text);

/// The start of the first cell in the next table at or after the position.
std::optional<int> FirstCellFrom(Platform::RichText& text, int position);
/// The rectangular block of cells with the ends of the range in opposite corners, row by row. If the range
/// doesn't span several cells of one table, returns only the range.
QList<Platform::TextRange> CellsWithin(Platform::RichText& text, Platform::TextRange range);
/// The start of the next cell or, in the last cell, of the text after the table. Empty outside tables.
std::optional<int> NextCell(Platform::RichText& text, int position);
/// The start of the previous cell or, in the first cell, of that cell. Empty outside tables.
std::optional<int> PreviousCell(Platform::RichText& text, int position);
/// Inserts rows below the row at the position. Text typed into them looks like in that row. Returns the start
/// of the first new row.
int InsertRows(Platform::RichText& text, int position, int count);
/// Whether both ends of the range are in the same table.
bool IsInOneTable(Platform::RichText& text, Platform::TextRange range);
/// Whether the range covers whole rows of a table that are all empty. A cursor without a selection counts as
/// its row.
bool HoldsEmptyRows(Platform::RichText& text, Platform::TextRange range);
struct RowsBeside
{
    int endAbove;
    int startBelow;
};
/// Removes the rows with a cell in the range, and the table if none remain. Returns the positions on both
/// sides; if there is no row on one side, both are on the other.
RowsBeside RemoveRows(Platform::RichText& text, Platform::TextRange range);
/// Whether the text is only a table, or has values separated by tabs, like copied cells.
bool HoldsCells(const Platform::RichText& text);
/// Puts the values of such a text into the cells of a table, starting at the cell at the position. Adds
/// missing rows and columns. Returns the end of the last value.
int FillCells(Platform::RichText& text, int position, Platform::RichText values);
/// The end of a selection that started at `from`, with the pointer at this point. A selection that started in
/// a table leaves it only when the pointer is on a line of text; elsewhere it ends in the nearest cell.
int EndOfSelection(Platform::RichText& text, int from, const QPointF& point);
