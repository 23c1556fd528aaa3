#include "Tessagramdb/Text/TextCase.h"

#include "Tessagramdb/Commands/MenuCommands.h"

#include <QTextCursor>

Platform::TextRange ChangeTextCase(Platform::RichText& text, Platform::TextRange range, long long command)
{
    // Turkish has an i with a dot and one without, also as capitals. The rules of other languages don't suit
    // single letters: Greek ones would lose their accents.
    const QLocale rules = QLocale().language() == QLocale::Turkish ? QLocale() : QLocale::c();
    const QString before = text.PlainText();
    QTextCursor edit(&text.Document());
    edit.beginEditBlock();
    // Replace single letters, since each can have other attributes. Start at the end, so that the positions
    // stay valid.
    for (int i = range.End() - 1; i >= range.start; --i) {
        const QString letter = before.mid(i, 1);
        const bool startsWord = i == 0 || before[i - 1].isSpace();
        const bool upper = command == cmdUpperCase || (command == cmdTitleCase && startsWord);
        if (const QString changed = upper ? rules.toUpper(letter) : rules.toLower(letter); changed != letter)
            text.Replace({i, 1}, changed);
    }
    edit.endEditBlock();
    return {range.start, range.length + text.Length() - int(before.size())};
}
