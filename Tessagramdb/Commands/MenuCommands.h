#pragma once

#include <QMap>
#include <QString>

/// The numbers of menu commands. Menus whose items are made at run time number them from the first of a
/// range: the item at index i of the line-weight menu is cmdLineWt + i, up to cmdLastLineWt.
enum TGMenuCommand : qint64 {
#define MENU_COMMAND(NAME, NUMBER) NAME = NUMBER,
#include "Tessagramdb/Commands/MenuCommandTable.inc"
#undef MENU_COMMAND
};

/// Shows all tools over the sheet. The number is this program's own, as those in the application's menus that
/// are not in the table.
inline constexpr auto kShowToolMenu = TGMenuCommand(23265);

/// What a key command does: chooses a tool, gives a menu command, or one of the actions that have no menu
/// item.
enum class TGCommandType : qint32 {
#define COMMAND_TYPE(NAME, NUMBER, KEY, TITLE) NAME = NUMBER,
#include "Tessagramdb/Commands/CommandTypeTable.inc"
#undef COMMAND_TYPE
};

/// Menu commands by name. Of several names for a number the first in order is the one that files use:
/// `MenuDictionary().key(number)`.
const QMap<QString, qint64>& MenuDictionary();

/// Command types by the keys that stand for them in files.
const QMap<QString, TGCommandType>& CommandTypeDictionary();

/// In the user's language; empty for no type.
QString TGStringFromECommandType(TGCommandType type);
/// The type with that English or translated name; none for any other text.
TGCommandType GetCommandType(const QString& name);

/// Which menu command was given last, and which one waits for its dialog.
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
