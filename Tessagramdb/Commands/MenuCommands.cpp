/*
 * Builds the lookup tables for menu commands and command types from two included lists, each
 * expanded by a macro defined just before it. The type table serves both directions: a type is its
 * index, and a name is searched from the top.
 */
#include "Tessagramdb/Commands/MenuCommands.h"

#include "QuorCommon/TGLog.h"
#include "Tessagramdb/StringTable.h"

#include <array>

MenuCommandInfo gMenuCmmd;

namespace {

struct CommandType
{
    TGCommandType type;
    const char* key;
    const char* name;
};

/// In the order of the types, which are numbered from 0.
constexpr std::array kCommandTypes = {
#define COMMAND_TYPE(NAME, NUMBER, KEY, TITLE) CommandType{TGCommandType::NAME, KEY, TITLE},
#include "Tessagramdb/Commands/CommandTypeTable.inc"
#undef COMMAND_TYPE
};

constexpr StringTable Localized{"TGKeyCommandsDialog"};

} // namespace

const QMap<QString, qint64>& MenuDictionary()
{
    static const QMap<QString, qint64> commands = {
#define MENU_COMMAND(NAME, NUMBER) {QStringLiteral(#NAME), NUMBER},
#include "Tessagramdb/Commands/MenuCommandTable.inc"
#undef MENU_COMMAND
    };
    return commands;
}

const QMap<QString, TGCommandType>& CommandTypeDictionary()
{
    static const QMap<QString, TGCommandType> types = [] {
        QMap<QString, TGCommandType> result;
        for (const CommandType& type : kCommandTypes) {
            // Types with an empty key are left out, so they cannot be found through this
            // dictionary.
            if (*type.key)
                result.insert(QString::fromLatin1(type.key), type.type);
        }
        return result;
    }();
    return types;
}

QString TGStringFromECommandType(TGCommandType type)
{
    const size_t index = size_t(type);
    // A negative type becomes a very large index in the cast, so this one test catches both ends.
    if (index >= kCommandTypes.size()) {
        TGTrace("commandType: %d", int(type));
        return {};
    }
    return type == TGCommandType::none ? QString() : Localized(kCommandTypes[index].name);
}

TGCommandType GetCommandType(const QString& name)
{
    for (const CommandType& type : kCommandTypes) {
        // Accepts the built-in and the localized name. Rows without a name are skipped, so an
        // empty text is not matched to them.
        const bool isNamed = *type.name && (name == QLatin1String(type.name) || name == Localized(type.name));
        if (isNamed)
            return type.type;
    }
    return TGCommandType::none;
}
