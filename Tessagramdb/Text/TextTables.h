#pragma once

#include "Platform/Text/RichText.h"

#include <optional>

/// To be inserted into a text, behind a paragraph.
Platform::RichText EmptyTable(int rows, int columns);

/// Where the first cell of the next table begins, from the position on.
std::optional<int> FirstCellFrom(Platform::RichText& text, int position);
/// Where the next cell begins, behind the last one of a table the text after it; none outside tables.
std::optional<int> NextCell(Platform::RichText& text, int position);
