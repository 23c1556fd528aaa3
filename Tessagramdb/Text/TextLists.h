#pragma once

#include "Platform/Text/RichText.h"

#include <QSet>

// Bulleted and numbered lists. An item is a paragraph that starts with its marker and a tab and has a hanging
// indent. So lists need no special attributes, and look right to everything that reads the text.

/// Executes a command from cmdListMarkerNone to cmdListDecreaseLevel on all paragraphs that the range
/// touches. Numbers start at 1. Returns the new range of these paragraphs.
Platform::TextRange ChangeLists(Platform::RichText& text, Platform::TextRange range, long long command);

/// Updates the numbers of a list when some of its paragraphs change. Each level has its own numbers, which
/// start again below each item.
class ListNumbers
{
public:
    /// Create it before the change.
    ListNumbers(const Platform::RichText& text, Platform::TextRange range);

    /// Call it after the change. Numbers the changed paragraphs, and those after them whose numbers were
    /// consecutive before. Other markers stay as the user wrote them. `changed` is empty if paragraphs were
    /// only removed. Returns by how much the range of the changed paragraphs has grown.
    int Renew(Platform::RichText& text, Platform::TextRange changed, bool takesKindOfLevel) const;

private:
    QString mFirst;      ///< the marker of the first item
    QSet<int> mCounting; ///< starts of consecutively numbered items, from the end of the text
};

/// Adapts texts from other programs: adds a missing tab stop to lists so that the first line starts where the
/// following lines do, replaces their markers with those used here, and shows letters of size 0.
Platform::RichText WithHangingLines(Platform::RichText text);

/// Whether the item has only its marker: pressing Return ends the list there.
bool IsItemWithoutWords(const Platform::RichText& text, int position);
/// Whether the position is directly before or after the marker of an item: pressing Backspace ends the list
/// there.
bool IsBesideMarker(const Platform::RichText& text, int position);
/// Converts the item to a plain paragraph, whatever its level, and returns the start of the paragraph.
int EndList(Platform::RichText& text, int position);
/// The marker of the paragraph at this position; empty if it is not an item.
QString ListMarkerAt(const Platform::RichText& text, int position);
