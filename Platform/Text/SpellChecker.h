#pragma once

#include "Platform/Text/RichText.h"

#include <QStringList>

/// Spelling, by the installed dictionary of the user's language or of a chosen one. Without one nothing is
/// misspelled.
namespace Platform::SpellChecker {

bool HasDictionary();
/// In their order. Symbols, units and what holds a digit are no words.
QList<TextRange> MisspelledWords(const QString& text);
/// The likeliest first; no single letters.
QStringList Guesses(const QString& word);

/// Those that have a dictionary, such as "en_US".
QStringList Languages();
QString Language();
/// Until the program ends.
void SetLanguage(const QString& language);

/// The user's own words of the present language, which are kept with the preferences.
void Learn(const QString& word);
void Forget(const QString& word);
bool HasLearned(const QString& word);

} // namespace Platform::SpellChecker
