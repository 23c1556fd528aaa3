#pragma once

#include "Platform/Text/RichText.h"

#include <QStringList>

/// Spelling, by the installed dictionary of the user's language. Without one nothing is misspelled.
namespace Platform::SpellChecker {

bool HasDictionary();
/// In their order. What holds a digit is no word.
QList<TextRange> MisspelledWords(const QString& text);
/// The likeliest first.
QStringList Guesses(const QString& word);

} // namespace Platform::SpellChecker
