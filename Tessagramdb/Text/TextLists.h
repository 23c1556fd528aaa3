#pragma once

#include "Platform/Text/RichText.h"

// Bulleted and numbered lists. An item is a paragraph that begins with its marker and a tab, and hangs behind
// them: whoever reads the text sees it so, and nothing else has to know.

/// For the commands from cmdListMarkerNone to cmdListDecreaseLevel, on all paragraphs that the range touches;
/// numbers begin with 1. Gives the range of those paragraphs afterwards.
Platform::TextRange ChangeLists(Platform::RichText& text, Platform::TextRange range, long long command);

/// Numbers a list that has several levels: each level counts on, and anew below each item. The paragraphs
/// that have changed take the kind of marker of their new level. Gives by how much their range has become
/// longer.
int NumberLevels(Platform::RichText& text, Platform::TextRange changed, bool takesKindOfLevel);

/// For texts of other programs: behind a marker the first line begins where the lines that follow do, also
/// where nothing says so.
Platform::RichText WithHangingLines(Platform::RichText text);

/// An item that has only its marker: Return ends the list there.
bool IsItemWithoutWords(const Platform::RichText& text, int position);
/// What the paragraph behind the one at this position begins with, so that the list goes on; empty when there
/// is none.
QString NextListMarker(const Platform::RichText& text, int position);
