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
/// All that a selection from one cell of a table to another touches, as they are read. Any other range is the
/// only one.
QList<Platform::TextRange> CellsWithin(Platform::RichText& text, Platform::TextRange range);
/// Where the next cell begins, behind the last one of a table the text after it; none outside tables.
std::optional<int> NextCell(Platform::RichText& text, int position);
/// Where a selection that has begun at `from` ends, with the pointer at this point. It leaves a table only
/// for a line of words: elsewhere around the table the nearest cell counts.
int EndOfSelection(Platform::RichText& text, int from, const QPointF& point);
