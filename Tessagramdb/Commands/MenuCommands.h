#pragma once

#include <QMap>
#include <QString>

/// The numbers of menu commands. Menus that are filled at run time use a range of numbers: item i of the
/// line-weight menu is cmdLineWt + i, up to cmdLastLineWt.
enum TGMenuCommand : qint64 {
#define MENU_COMMAND(NAME, NUMBER) NAME = NUMBER,
#include "Tessagramdb/Commands/MenuCommandTable.inc"
#undef MENU_COMMAND
};

/// Shows all tools over the drawing. Its number is used only by this program, like those of all commands in
/// the application's menus that are missing in the table.
inline constexpr auto kShowToolMenu = TGMenuCommand(23265);

/// What a key command does: choose a tool, run a menu command, or one of the actions without a menu item.
enum class TGCommandType : qint32 {
#define COMMAND_TYPE(NAME, NUMBER, KEY, TITLE) NAME = NUMBER,
#include "Tessagramdb/Commands/CommandTypeTable.inc"
#undef COMMAND_TYPE
};

/// Menu commands by name. If a number has several names, files use the first in alphabetical order:
/// `MenuDictionary().key(number)`.
const QMap<QString, qint64>& MenuDictionary();

/// Command types by the keys that files use.
const QMap<QString, TGCommandType>& CommandTypeDictionary();

/// Returns the translated name, or an empty string for TGCommandType::none.
QString TGStringFromECommandType(TGCommandType type);
/// Returns the type with this English or translated name, or TGCommandType::none.
TGCommandType GetCommandType(const QString& name);

/// The last menu command that was run, and the command whose dialog is open.
class MenuCommandInfo
{
public:
    qint64 GetLastMenuCmmd() const { return mLast; }
    void SetLastMenuCmmd(qint64 command) { mLast = command; }
    qint64 GetModalMenuCmmd() const { return mModal; }
    void SetModalMenuCmmd(qint64 command) { mModal = command; }

private:
    qint64 mLast = 0;
    qint64 mModal = 0;
};

extern MenuCommandInfo gMenuCmmd;
