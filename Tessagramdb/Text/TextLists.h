#pragma once

#include "Platform/Text/RichText.h"

#include <QSet>

// Bulleted and numbered lists. An item is a paragraph that begins with its marker and a tab, and hangs behind
// them: whoever reads the text sees it so, and nothing else has to know.

/// For the commands from cmdListMarkerNone to cmdListDecreaseLevel, on all paragraphs that the range touches;
/// numbers begin with 1. Gives the range of those paragraphs afterwards.
Platform::TextRange ChangeLists(Platform::RichText& text, Platform::TextRange range, long long command);

/// The numbers of a list, around a change of some of its paragraphs. Each level counts on, and anew below
/// each item.
class ListNumbers
{
public:
    /// Before the change.
    ListNumbers(const Platform::RichText& text, Platform::TextRange range);

    /// After it: the paragraphs that have changed are numbered, and those behind them that had counted on.
    /// All other markers stay as somebody wrote them. Where paragraphs have only gone, the range is empty.
    /// Gives by how much the range of the changed ones has become longer.
    int Renew(Platform::RichText& text, Platform::TextRange changed, bool takesKindOfLevel) const;

private:
    QString mFirst;      ///< the marker that the list began with
    QSet<int> mCounting; ///< how far from the text's end they begin
};

/// For texts of other programs: behind a marker the first line begins where the lines that follow do, also
/// where nothing says so, and markers from fonts of signs are the ones that the lists here have.
Platform::RichText WithHangingLines(Platform::RichText text);

/// An item that has only its marker: Return ends the list there.
bool IsItemWithoutWords(const Platform::RichText& text, int position);
/// Right before the marker of an item or right behind it: Backspace ends the list there.
bool IsBesideMarker(const Platform::RichText& text, int position);
/// Makes the item a plain paragraph, whatever its level was, and gives where that begins.
int EndList(Platform::RichText& text, int position);
/// Of the paragraph at this position; empty when it is no item.
QString ListMarkerAt(const Platform::RichText& text, int position);
