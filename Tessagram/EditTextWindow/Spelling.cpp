/*
 * Finds misspelled words in the edited text and offers corrections in a context menu. The words
 * are not stored here: each command asks SpellChecker again with the current plain text. Items
 * that change the result without changing the text emit EditedText::changed, which makes
 * TGEditTextView renew its marks.
 */
#include "Tessagram/EditTextWindow/Spelling.h"

#include "BMUtilities/SystemExtensions.h"
#include "Platform/Defaults.h"
#include "Platform/Text/SpellChecker.h"
#include "Tessagram/Application/MainMenu.h"
#include "Tessagram/EditTextWindow/EditedText.h"
#include "Tessagramdb/Commands/MenuCommands.h"
#include "Tessagramdb/Commands/TGMenuItem.h"
#include "Tessagramdb/LocalizedText.h"

#include <QMenu>

using Platform::TextRange;
namespace SpellChecker = Platform::SpellChecker;

namespace {

const QString kContinuousKey = QStringLiteral("AdvancedTextEditor_AutoSpellCheckOn");

void AddGuesses(QMenu& menu, EditedText& text, TextRange word)
{
    constexpr qsizetype kMostGuesses = 6;
    const QString written = text.Text().PlainText().mid(word.start, word.length);
    const QStringList guesses = SpellChecker::Guesses(written);
    for (const QString& guess : guesses.mid(0, kMostGuesses)) {
        // The action holds the text by reference, so the text must outlive the menu. ReplacedBy
        // gets the word's range as it was when the menu was built, but the text as it is when the
        // item is chosen.
        AddMenuItem(menu, guess, 0, [&text, word, guess] {
            const TextRange replaced = SpellChecker::ReplacedBy(guess, word, text.Text().PlainText());
            text.Select(replaced.start, replaced.End());
            text.Type(guess, EditedText::Step::single);
        });
    }
    menu.addSeparator();
    AddMenuItem(menu, LocalizedText(u"Learn"_qs), 0, [&text, written] {
        SpellChecker::Learn(written);
        emit text.changed();
    });
}

} // namespace

bool IsSpellCheckContinuous()
{
    return Platform::Defaults::Standard().Bool(kContinuousKey);
}

void checkSpelling(EditedText& text)
{
    const QList<TextRange> words = SpellChecker::MisspelledWords(text.Text().PlainText());
    if (words.isEmpty())
        return BMU::TGSysBeep(1);
    // The search relies on the words being in order of their start. With words at 4 and 20 and the
    // selection from 4 to 9, it finds 20; from 20 onwards, it wraps to 4.
    const auto next = std::ranges::lower_bound(words, text.Selection().End(), {}, &TextRange::start);
    const TextRange word = next == words.end() ? words.first() : *next;
    text.SelectAndShow(word);
}

void AddSpellingItems(QMenu& menu, EditedText& text, int position)
{
    if (!SpellChecker::HasDictionary())
        return menu.addAction(LocalizedText(u"No Spelling Dictionary Installed"_qs))->setEnabled(false);
    for (const TextRange word : SpellChecker::MisspelledWords(text.Text().PlainText())) {
        // Both ends count, so a caret directly behind the last letter still gets guesses.
        if (word.start <= position && position <= word.End())
            AddGuesses(menu, text, word);
    }
    AddMenuItem(menu, LocalizedText(u"Next Misspelled Word"_qs), cmdSpelling,
                [&text] { checkSpelling(text); });
    TGMenuItem* const continuous =
        AddMenuItem(menu, LocalizedText(u"Check Spelling While Typing"_qs), 0, [&text] {
            Platform::Defaults::Standard().Set(kContinuousKey, !IsSpellCheckContinuous());
            emit text.changed();
        });
    CheckMenuItem(*continuous, IsSpellCheckContinuous());
}
