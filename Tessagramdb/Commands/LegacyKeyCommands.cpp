// Nothing in the program calls this.

#include "QuorCommon/TGLog.h"
#include "Tessagramdb/Attributes/LegacyText.h"
#include "Tessagramdb/Commands/KeyCommandList.h"
#include "Tessagramdb/Commands/KeyCommandTexts.h"
#include "Tessagramdb/Commands/LegacyCommandNames.h"
#include "Tessagramdb/Commands/TGPickboard.h"
#include "Tessagramdb/Commands/TGPickboardItem.h"
#include "Tessagramdb/LocalizedText.h"

#include <istream>

namespace {

using Event = Platform::Event;

// The words are looked up in their localized form. "Command" stands for Ctrl here and "Control"
// for Meta, so the two must not be swapped.
constexpr std::pair<const char*, quint64> kModifierWords[] = {
    {"Command", Event::Ctrl}, {"Shift", Event::Shift},  {"AlphaLock", kCapsLockModifier},
    {"Option", Event::Alt},   {"Control", Event::Meta},
};

// These two items are recognized by their names, regardless of their numbers.
constexpr qint64 kOldPasteSpecial = 107;
constexpr qint64 kOldPasteOptions = 108;

/// Reads the next line that is not blank.
QString ReadLine(std::istream& stream)
{
    // std::ws also skips the line break that a preceding >> leaves behind; without it, getline()
    // would return the empty rest of that line. At the end of the stream, the result is empty and
    // the stream fails.
    std::string line;
    std::getline(stream >> std::ws, line);
    return TextWithLegacyBytes(QByteArray::fromStdString(line)).trimmed();
}

TGKeyCommand ReadTool(std::istream& stream)
{
    const QString name = TX9ToTX10ToolName(ReadLine(stream));
    TGTrace("tx10ToolName: %s", qUtf8Printable(name));
    // A tool that is not found still becomes a command, with an empty identifier and the converted
    // name.
    const auto item = TGPickboard::GetToolByToolName(name);
    return TGKeyCommand(item ? item->ToolID() : TGToolID(), name);
}

TGKeyCommand ReadMenuCommand(std::istream& stream)
{
    QString name = ReadLine(stream);
    qint64 number = 0;
    stream >> number;
    TGTrace("name: %s, menuCommand: %lld", qUtf8Printable(name), number);
    // These are old numbers and have to be set before the conversion below, which turns 107 into
    // 112 and 108 into 111.
    if (name == u"Area" || name == u"Area…")
        name.prepend(u"Place ");
    else if (name == u"Paste Special")
        number = kOldPasteSpecial;
    else if (name == u"Paste Special…")
        number = kOldPasteOptions;
    return TGKeyCommand(TX9ToTX10MenuCommand(number), name);
}

TGKeyCommand ReadPlugInCommand(std::istream& stream)
{
    const QString name = ReadLine(stream);
    qint16 plugIn = 0; // an old number, which matches no current identifier
    qint64 userValue = 0;
    // Both values must be read even though the first is only traced, to reach the shortcut. A
    // number outside the 16-bit range makes the stream fail, and the command is then dropped.
    stream >> plugIn >> userValue;
    TGTrace("name: %s, xtnlID: %d", qUtf8Printable(name), plugIn);
    return TGKeyCommand(TGUUID(), userValue, name);
}

TGKeyCommand ReadCommand(std::istream& stream)
{
    const QString typeName = ReadLine(stream);
    if (typeName == u"Invoke Edit Window")
        return TGKeyCommand(TGCommandType::invokeEditWindow);
    switch (const TGCommandType type = GetCommandType(typeName)) {
    case TGCommandType::tool:
        return ReadTool(stream);
    case TGCommandType::menu:
    case TGCommandType::appleHiCommand:
        return ReadMenuCommand(stream);
    case TGCommandType::xtnlMisc:
        return ReadPlugInCommand(stream);
    default:
        // Other types consist of the type line alone, so the next thing in the stream is the
        // shortcut.
        return TGKeyCommand(type, typeName);
    }
}

TGShortcut ReadShortcut(std::istream& stream)
{
    // Both are read as decimal numbers, not as characters. The key code is not used, but has to be
    // consumed before the modifier words.
    quint16 character = 0;
    quint16 keyCode = 0;
    stream >> character >> keyCode;
    const QString words = ReadLine(stream);

    // Capital letters are stored in lower case: 83 ("S") becomes 115 ("s"). Shift is taken from
    // the modifier words alone.
    TGShortcut shortcut(0, character >= u'A' && character <= u'Z' ? QChar::toLower(character) : character);
    for (const auto& [word, modifier] : kModifierWords) {
        if (words.contains(LocalizedText(QString::fromLatin1(word))))
            shortcut.Modifiers() |= modifier;
    }
    return shortcut;
}

} // namespace

TGKeyCommandList ReadCommandsFromStream(std::istream& stream)
{
    TGKeyCommandList commands;
    qint64 count = 0;
    stream >> count;
    for (qint64 i = 0; i < count && stream; ++i) {
        const TGKeyCommand command = ReadCommand(stream);
        command.AddShortcut(ReadShortcut(stream));
        // A command counts only if its shortcut could be read too. Reaching the end within the
        // last line is no failure, so a missing final line break does not cost the last command.
        if (stream)
            AddUniqueKeyCommand(commands, TGKeyCommandRef(command));
    }
    return commands;
}
