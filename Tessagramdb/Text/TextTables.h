#pragma once

#include "Platform/Text/RichText.h"

#include <optional>

/// To be inserted into a text, behind a paragraph. What is typed in its cells looks as the attributes say.
Platform::RichText EmptyTable(int rows, int columns, const Platform::TextAttributes& attributes);

/// The width at which the widest line just fits, with its indents. Tables are as wide as their words; an
/// empty column has room for about ten letters.
double NaturalWidth(const Platform::RichText& text);

/// Where the first cell of the next table begins, from the position on.
std::optional<int> FirstCellFrom(Platform::RichText& text, int position);
/// The block of cells that has one end of the range in a corner and the other in the opposite one, row by
/// row. A range that does not lead from one cell of a table to another is the only one.
QList<Platform::TextRange> CellsWithin(Platform::RichText& text, Platform::TextRange range);
/// Where the next cell begins, behind the last one of a table the text after it; none outside tables.
std::optional<int> NextCell(Platform::RichText& text, int position);
/// Where the cell before begins, in the first one of a table that itself; none outside tables.
std::optional<int> PreviousCell(Platform::RichText& text, int position);
/// Below the row that the position lies in. What is typed in them looks as it does there. Gives where the
/// first one begins.
int InsertRows(Platform::RichText& text, int position, int count);
/// Whether both ends of the range lie in the same table.
bool IsInOneTable(Platform::RichText& text, Platform::TextRange range);
/// Whether the range takes whole rows of a table, without a letter in them. A caret stands for its row.
bool HoldsEmptyRows(Platform::RichText& text, Platform::TextRange range);
struct RowsBeside
{
    int endAbove;
    int startBelow;
};
/// Those with a cell in the range; the last ones of a table take that with them. Where there is no row on one
/// side, both places are on the other.
RowsBeside RemoveRows(Platform::RichText& text, Platform::TextRange range);
/// Whether the text is a table, or has tabs between its values, as cells have when they are copied.
bool HoldsCells(const Platform::RichText& text);
/// Puts the values of such a text into the cells of a table, one into each, from the cell at the position on.
/// Rows and columns that are missing are added. Gives where the last value ends.
int FillCells(Platform::RichText& text, int position, Platform::RichText values);
/// Where a selection that has begun at `from` ends, with the pointer at this point. It leaves a table only
/// for a line of words: elsewhere around the table the nearest cell counts.
int EndOfSelection(Platform::RichText& text, int from, const QPointF& point);
