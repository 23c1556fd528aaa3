#pragma once

#include "Platform/Text/RichText.h"

#include <QLocale>
#include <QStringList>

/// Checks spelling with an installed dictionary, for the user's language or another one. Without a
/// dictionary, all words are correct.
namespace Platform::SpellChecker {

bool HasDictionary();
/// In the order of the text. Ignores symbols, units, and words with digits.
QList<TextRange> MisspelledWords(const QString& text);
/// Suggestions, the most likely first. Excludes single letters.
QStringList Guesses(const QString& word);
/// The part of the text that a correction replaces: the word, with the period that an abbreviation ends in.
TextRange ReplacedBy(const QString& correction, TextRange word, const QString& text);

/// Languages with a dictionary, such as "en_US".
QStringList Languages();
/// The user's language, or that of another country if only that has a dictionary, such as "de_DE" for
/// "de_IT".
QString LanguageFor(const QLocale& user);
QString Language();
/// Applies until the program ends.
void SetLanguage(const QString& language);

/// The user's own words in the current language, which are stored in the preferences.
void Learn(const QString& word);
void Forget(const QString& word);
bool HasLearned(const QString& word);

} // namespace Platform::SpellChecker
