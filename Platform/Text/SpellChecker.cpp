#include "Platform/Text/SpellChecker.h"

#include <QLocale>
#include <QRegularExpression>
#include <QStandardPaths>
#include <QStringConverter>

#include <hunspell.hxx>

namespace Platform::SpellChecker {

namespace {

std::unique_ptr<Hunspell> Load()
{
    const QString language = QLocale().language() == QLocale::C ? QStringLiteral("en_US") : QLocale().name();
    const auto find = [&](const char* suffix) {
        return QStandardPaths::locate(QStandardPaths::GenericDataLocation, "hunspell/" + language + suffix);
    };
    const QString affixes = find(".aff"), words = find(".dic");
    if (affixes.isEmpty() || words.isEmpty())
        return nullptr;
    return std::make_unique<Hunspell>(affixes.toLocal8Bit().constData(), words.toLocal8Bit().constData());
}

Hunspell* Dictionary()
{
    static const std::unique_ptr<Hunspell> dictionary = Load();
    return dictionary.get();
}

std::string Encoded(const QString& word)
{
    QStringEncoder encoder(Dictionary()->get_dict_encoding().c_str());
    return (encoder.isValid() ? QByteArray(encoder(word)) : word.toLatin1()).toStdString();
}

QString Decoded(const std::string& word)
{
    QStringDecoder decoder(Dictionary()->get_dict_encoding().c_str());
    return decoder.isValid() ? QString(decoder(QByteArrayView(word))) : QString::fromLatin1(word.c_str());
}

} // namespace

bool HasDictionary()
{
    return Dictionary() != nullptr;
}

QList<TextRange> MisspelledWords(const QString& text)
{
    static const QRegularExpression kWord(QStringLiteral(R"(\b[\p{L}\p{M}]+(?:['’]\p{L}+)*\b)"),
                                          QRegularExpression::UseUnicodePropertiesOption);
    QList<TextRange> words;
    if (!HasDictionary())
        return words;
    for (const QRegularExpressionMatch& word : kWord.globalMatch(text)) {
        if (!Dictionary()->spell(Encoded(word.captured())))
            words.append({int(word.capturedStart()), int(word.capturedLength())});
    }
    return words;
}

QStringList Guesses(const QString& word)
{
    QStringList guesses;
    if (HasDictionary()) {
        for (const std::string& guess : Dictionary()->suggest(Encoded(word)))
            guesses.append(Decoded(guess));
    }
    return guesses;
}

} // namespace Platform::SpellChecker
