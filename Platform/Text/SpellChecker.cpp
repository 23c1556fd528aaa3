/*
 * Finds misspelled words with Hunspell and suggests corrections, in one language at a time.
 * MisspelledWords picks words out of a text with a regular expression and reports those that are
 * neither symbols nor units, not in the dictionary, alone or as part of a compound, and not
 * learned. The chosen language selects both the dictionary and the list of learned words, so a
 * change switches both. Encoded, Decoded and IsInDictionary dereference the dictionary and may be
 * called only after HasDictionary has returned true.
 */
#include "Platform/Text/SpellChecker.h"

#include "Platform/Defaults.h"

#include <QDir>
#include <QLocale>
#include <QRegularExpression>
#include <QStandardPaths>
#include <QStringConverter>

#include <hunspell.hxx>

#include <map>

namespace Platform::SpellChecker {

namespace {

QString& ChosenLanguage()
{
    // Determined from the locale of the user on first use. The reference lets SetLanguage replace
    // it.
    static QString language = LanguageFor(QLocale());
    return language;
}

std::unique_ptr<Hunspell> Load(const QString& language)
{
    const auto find = [&](const char* suffix) {
        return QStandardPaths::locate(QStandardPaths::GenericDataLocation, "hunspell/" + language + suffix);
    };
    const QString affixes = find(".aff"), words = find(".dic");
    // Hunspell needs both files, the rules for affixes and the list of words.
    if (affixes.isEmpty() || words.isEmpty())
        return nullptr;
    return std::make_unique<Hunspell>(affixes.toLocal8Bit().constData(), words.toLocal8Bit().constData());
}

Hunspell* Dictionary()
{
    // Keeps each loaded dictionary, so switching back to a language is fast. The map owns them;
    // callers must not delete the pointer.
    static std::map<QString, std::unique_ptr<Hunspell>> dictionaries;
    std::unique_ptr<Hunspell>& dictionary = dictionaries[Language()];
    if (!dictionary) // it may have been installed meanwhile
        dictionary = Load(Language());
    return dictionary.get();
}

QString LearnedKey()
{
    return QStringLiteral("LearnedWords_") + Language();
}

QVariantList LearnedWords()
{
    return Defaults::Standard().Value(LearnedKey()).toList();
}

std::string Encoded(const QString& word)
{
    // Dictionaries come in various encodings, and Hunspell compares bytes. If Qt doesn't know the
    // name of the encoding, Latin-1 is used.
    QStringEncoder encoder(Dictionary()->get_dict_encoding().c_str());
    return (encoder.isValid() ? QByteArray(encoder(word)) : word.toLatin1()).toStdString();
}

QString Decoded(const std::string& word)
{
    QStringDecoder decoder(Dictionary()->get_dict_encoding().c_str());
    return decoder.isValid() ? QString(decoder(QByteArrayView(word))) : QString::fromLatin1(word.c_str());
}

/// Single letters are symbols, such as Ø, R and x.
bool IsSymbolOrUnit(const QString& word)
{
    // An optional prefix and a unit, as in "kHz" or "mm", or a unit that takes no prefix here.
    // Case matters. The micro and ohm signs appear twice because Unicode has each of them also as
    // a Greek letter.
    static const QRegularExpression kUnit(QStringLiteral(
        "^(?:[pnµμmcdhkMG]?(?:m|g|s|A|K|N|J|W|V|F|H|l|L|t|Hz|Pa|Nm|Wh|VA|lm|lx|bar|mol|Ω|\u2126)"
        "|dB|ha|ft|yd|lbs?|psi|oz)$"));
    return word.size() == 1 || kUnit.match(word).hasMatch();
}

/// As dictionaries write it, with the apostrophe of the keyboard.
QString Plain(const QString& word)
{
    return word.normalized(QString::NormalizationForm_C).replace(u'’', u'\'');
}

bool IsInDictionary(const QString& word)
{
    const QString plain = Plain(word);
    // Tries the word as written first, and the plain form only if it differs.
    return Dictionary()->spell(Encoded(word)) || (plain != word && Dictionary()->spell(Encoded(plain)));
}

/// The word with everything that is joined to it, such as "ca." and "Know-how".
QString Compound(const QString& text, qsizetype start, qsizetype end)
{
    constexpr qsizetype kLongest = 100;
    const auto joins = [](QChar letter) {
        return letter.isLetter() || letter.isMark() || QStringView(u"-.'’").contains(letter);
    };
    // The limit covers both directions together, so a long run of joined characters stays cheap to
    // check.
    while (start > 0 && end - start < kLongest && joins(text[start - 1]))
        --start;
    while (end < text.size() && end - start < kLongest && joins(text[end]))
        ++end;
    return text.sliced(start, end - start);
}

} // namespace

bool HasDictionary()
{
    return Dictionary() != nullptr;
}

QList<TextRange> MisspelledWords(const QString& text)
{
    // Some languages write vowels as marks, and join letters with invisible characters. The sign U+FE0F
    // belongs to an emoji.
    static const QRegularExpression kWord(
        QStringLiteral(
            R"((?<!\d[-/])(?<!(?!\x{FE0F})[\p{L}\p{M}\p{N}_])\p{L}[\p{L}\p{M}]*)"
            R"((?:(?:['’\x{200C}\x{200D}]|(?<=[lL])·(?=[lL])|(?<=\p{Hebrew})["](?=\p{Hebrew})))"
            R"(\p{L}[\p{L}\p{M}]*)*(?:(?<=\p{M})[\x{200C}\x{200D}])?(?![\p{L}\p{M}\p{N}_])(?![-/]\d))"),
        QRegularExpression::UseUnicodePropertiesOption);
    QList<TextRange> words;
    if (!HasDictionary())
        return words;
    for (const QRegularExpressionMatch& word : kWord.globalMatch(text)) {
        if (!IsSymbolOrUnit(word.captured()) && !IsInDictionary(word.captured()) &&
            !IsInDictionary(Compound(text, word.capturedStart(), word.capturedEnd())) &&
            !HasLearned(word.captured()))
            words.append({int(word.capturedStart()), int(word.capturedLength())});
    }
    return words;
}

QStringList Guesses(const QString& word)
{
    QStringList guesses;
    if (HasDictionary()) {
        for (const std::string& guess : Dictionary()->suggest(Encoded(Plain(word))))
            guesses.append(Decoded(guess));
        // A single letter counts as a symbol and would be accepted for almost anything short.
        guesses.removeIf([](const QString& guess) { return guess.size() == 1; });
    }
    return guesses;
}

TextRange ReplacedBy(const QString& correction, TextRange word, const QString& text)
{
    // If "etc" is corrected to "etc." and a period already follows, the range grows from 3 to 4
    // characters. Otherwise the text would end up with two periods.
    const bool hasPeriod = correction.endsWith(u'.') && text.mid(word.End()).startsWith(u'.');
    return {word.start, word.length + (hasPeriod ? 1 : 0)};
}

QStringList Languages()
{
    QStringList languages;
    for (const QString& folder : QStandardPaths::locateAll(QStandardPaths::GenericDataLocation, "hunspell",
                                                           QStandardPaths::LocateDirectory)) {
        for (const QFileInfo& affixes : QDir(folder).entryInfoList({"*.aff"}, QDir::Files))
            languages.append(affixes.completeBaseName());
    }
    // The same language may be installed in several folders.
    languages.removeDuplicates();
    languages.sort();
    return languages;
}

QString LanguageFor(const QLocale& user)
{
    if (user.language() == QLocale::C)
        return QStringLiteral("en_US");
    const QStringList installed = Languages();
    const bool isAmerican = user.territory() == QLocale::UnitedStates;
    const auto fits = [&](const QString& language) {
        const QLocale other(language);
        return installed.contains(language) && other.language() == user.language() &&
               other.script() == user.script() &&
               (user.language() != QLocale::English || // "color" or "colour"
                isAmerican == (other.territory() == QLocale::UnitedStates));
    };
    const QStringList nearestFirst =
        QStringList{user.name(), "en_GB", "pt_PT", QLocale(user.language()).name()} + installed;
    // If nothing fits, the index equals the size of the list and value() returns the name of the
    // locale, for which a dictionary may be installed later.
    return nearestFirst.value(std::ranges::find_if(nearestFirst, fits) - nearestFirst.begin(), user.name());
}

QString Language()
{
    return ChosenLanguage();
}

void SetLanguage(const QString& language)
{
    // Takes effect with the next call, as the dictionary and the key are looked up each time.
    ChosenLanguage() = language;
}

void Learn(const QString& word)
{
    // Words are stored exactly as given, without duplicates. Forms with a straight and a curly
    // apostrophe are separate entries.
    if (!word.isEmpty() && !HasLearned(word))
        Defaults::Standard().Set(LearnedKey(), LearnedWords() << word);
}

void Forget(const QString& word)
{
    QVariantList words = LearnedWords();
    // Writes the list back only if the word was in it.
    if (words.removeAll(QVariant(word)) > 0)
        Defaults::Standard().Set(LearnedKey(), words);
}

bool HasLearned(const QString& word)
{
    return LearnedWords().contains(QVariant(word));
}

} // namespace Platform::SpellChecker
