#pragma once

class EditedText;
class QMenu;

// Spelling in the text that is edited.

/// Misspelled words are marked while one types. The choice holds from one edit to the next.
bool IsSpellCheckContinuous();
/// Selects the next misspelled word, going round; beeps when there is none.
void checkSpelling(EditedText& text);
/// For the context menu: guesses for the word at the position, if it is misspelled, and the two above.
void AddSpellingItems(QMenu& menu, EditedText& text, int position);
