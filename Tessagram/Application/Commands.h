#pragma once

// What menu commands do. To add one, give it a row in MenuItems.cpp (many have one already, which stays
// hidden until something handles the command), and register a handler in the source file of its subject:
//
//     const Commands kCommands{
//         {cmdGroup, Modify<&TGDB::GroupSelected>, HasSelection},
//         {cmdToggleGrid, [](TGDrawingDocument& d) { … }, {}, [](TGDrawingDocument& d) { return …; }},
//         {.number = cmdExport, .fill = FillExport, .items = {cmdTranslator, cmdLastTranslator}},
//     };
//
// The number of a command is a row of MenuCommandTable.inc, its keyboard shortcut a row of
// DefaultKeyCommands.cpp. The text editor, the tool and the pane with the keyboard focus can handle a command
// before its handler does: see TGCommandTarget.h.

#include "Tessagram/Documents/DocumentFunction.h"
#include "Tessagramdb/Commands/MenuCommands.h"

#include <initializer_list>
#include <utility>

class QMenu;

struct Command
{
    qint64 number = 0;
    /// Empty if only a TGCommandTarget can carry out the command.
    DocumentFunction<void> run{};
    /// If empty, the command is always enabled.
    DocumentFunction<bool> canRun{};
    /// Whether the item has a check mark, or shows the other title of its row.
    DocumentFunction<bool> isOn{};

    /// For a submenu: adds its items with AddMenuItem each time it opens. `items` is the range of their
    /// numbers, by which keyboard shortcuts find them.
    DocumentFunction<void, QMenu&> fill{};
    std::pair<qint64, qint64> items{};

    /// Whether a tool's unfinished entry continues, because the command leaves the objects alone. Any other
    /// command ends the entry first, and keeps what is finished of it.
    bool keepsEntry = false;
    /// Whether the menus have the command at all. Called when a window gets its menus; null means always.
    bool (*exists)() = nullptr;

    /// Whether the windows of that document have the command in their menus.
    bool IsOfferedFor(const TGDocument* document) const;
};

/// Registers commands before main() runs. Each number has one command.
class Commands
{
public:
    enum Manner { KeepingTheEntry };

    Commands(std::initializer_list<Command> commands);
    /// Sets keepsEntry for all of them.
    Commands(Manner, std::initializer_list<Command> commands);
};

/// Returns null if the number has no command.
const Command* FindCommand(qint64 number);
/// The submenu whose `items` include this number; null if there is none.
const Command* FindSubmenuOfItem(qint64 number);

/// The document of the main window; null if no window is open.
TGDocument* FrontDocument();

struct CommandState
{
    bool isEnabled = false;
    bool isOn = false;
};
CommandState StateOfCommand(qint64 number, TGDocument* document = FrontDocument());
/// Returns false without doing anything if the command is disabled. Afterwards, any document may have been
/// closed.
bool PerformCommand(qint64 number, TGDocument* document = FrontDocument());

/// The menu command that does what a type of key command does; 0 when there is none.
qint64 CommandOfKeyType(TGCommandType type);
/// The keyboard shortcut of a command, as menus and tips show it; empty if there is none. The title matters
/// only for line weights, and for items that share their number.
QString KeyTextOfCommand(qint64 number, const QString& title = {});
