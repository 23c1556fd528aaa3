#pragma once

class EditedText;
class QMenu;

// Spell checking for the text that is being edited.

/// Whether misspelled words are marked while typing. The setting applies to later edits too.
bool IsSpellCheckContinuous();
/// Selects the next misspelled word. Continues at the start of the text after its end, and beeps if there is
/// none.
void checkSpelling(EditedText& text);
/// Adds items to a context menu: suggestions if the word at the position is misspelled, and the two commands
/// above.
void AddSpellingItems(QMenu& menu, EditedText& text, int position);
