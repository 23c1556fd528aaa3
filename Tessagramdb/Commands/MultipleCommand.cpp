// Nothing in the program calls this.

#include "Tessagramdb/Commands/KeyCommandTexts.h"

#include <sstream>

namespace {

/// Reads the length in bytes, one separator, and that many bytes.
QString ReadName(std::istringstream& stream)
{
    // The length counts UTF-8 bytes, not characters, so a name with one "é" has two bytes for it.
    std::streamsize length = 0;
    stream >> length;
    stream.get();
    // The length is compared with the bytes left before any memory is allocated: "4 Line" gives
    // "Line", while "9 Line" sets failbit.
    if (!stream || length < 0 || length > stream.rdbuf()->in_avail()) {
        stream.setstate(std::ios::failbit);
        return {};
    }
    QByteArray bytes(length, Qt::Uninitialized);
    stream.read(bytes.data(), length);
    return QString::fromUtf8(bytes);
}

/// The result is invalid if the stream fails.
TGKeyCommand ReadCommand(std::istringstream& stream)
{
    qint32 type = 0;
    qint64 number = 0;
    stream >> type;
    switch (TGCommandType(type)) {
    case TGCommandType::tool:
        return TGKeyCommand(TGToolID(), ReadName(stream));
    case TGCommandType::menu:
        stream >> number;
        return TGKeyCommand(number, ReadName(stream));
    case TGCommandType::xtnlMisc: {
        std::string plugIn;
        // The rest of the type's line is the plug-in's identifier, with the space before it
        // trimmed off; the number starts on the next line.
        std::getline(stream, plugIn) >> number;
        return TGKeyCommand(TGUUID(QString::fromStdString(plugIn).trimmed()), number, ReadName(stream));
    }
    default:
        return TGKeyCommand(TGCommandType(type));
    }
}

} // namespace

// Expects "*M" and a count, then appends that many commands to what the list already holds.
void UnflattenMultipleCommand(const QString& text, TGKeyCommandList& list)
{
    std::istringstream stream(text.toStdString());
    std::string mark;
    qint64 count = 0;
    if (!(stream >> mark >> count) || mark != "*M")
        return;
    for (qint64 i = 0; i < count; ++i) {
        const TGKeyCommand command = ReadCommand(stream);
        // A command that is cut short is dropped, but those read before it stay in the list.
        if (!stream)
            return;
        list.emplace_back(command);
    }
}
