#pragma once

// What menu commands do. To add one, give it a row in MenuItems.cpp (most have theirs, and show once they can
// do something) and a handler in the file of its subject, whichever that is:
//
//     const Commands kCommands{
//         {cmdGroup, Modify<&TGDB::GroupSelected>, HasSelection},
//         {cmdToggleGrid, [](TGDrawingDocument& d) { … }, {}, [](TGDrawingDocument& d) { return …; }},
//         {.number = cmdExport, .fill = FillExport, .items = {cmdTranslator, cmdLastTranslator}},
//     };
//
// Its keys are those of the key commands. Text editor, tool and focused pane come before the handler: see
// TGCommandTarget.h.

#include "Tessagram/Documents/DocumentFunction.h"
#include "Tessagramdb/Commands/MenuCommands.h"

#include <initializer_list>
#include <utility>

class QMenu;

struct Command
{
    qint64 number = 0;
    /// None for a command that only a TGCommandTarget can carry out.
    DocumentFunction<void> run{};
    /// None: always.
    DocumentFunction<bool> canRun{};
    /// For a check mark, or the row's other title.
    DocumentFunction<bool> isOn{};

    /// For a submenu whose items are made each time it opens, with AddMenuItem. Keys find those whose numbers
    /// lie within `items`.
    DocumentFunction<void, QMenu&> fill{};
    std::pair<qint64, qint64> items{};

    /// It leaves the objects alone, so a tool's entry goes on. Any other command ends the entry first; what
    /// is finished of it is kept.
    bool keepsEntry = false;
    /// Asked when a window gets its menus. None: always.
    bool (*exists)() = nullptr;

    /// Whether a window of that document has it in its menus.
    bool IsOfferedFor(const TGDocument* document) const;
};

/// Makes commands known, before main. Each number has one.
class Commands
{
public:
    enum Manner { KeepingTheEntry };

    Commands(std::initializer_list<Command> commands);
    /// All of them have keepsEntry.
    Commands(Manner, std::initializer_list<Command> commands);
};

/// Null for a number that has none.
const Command* FindCommand(qint64 number);
/// The submenu whose items have this number; null when there is none.
const Command* FindSubmenuOfItem(qint64 number);

/// That of the main window; null when none is open.
TGDocument* FrontDocument();

struct CommandState
{
    bool isEnabled = false;
    bool isOn = false;
};
CommandState StateOfCommand(qint64 number, TGDocument* document = FrontDocument());
/// False, and nothing happens, when it is disabled. Any document may have closed afterwards.
bool PerformCommand(qint64 number, TGDocument* document = FrontDocument());

/// The menu command that does what a type of key command does; 0 when there is none.
qint64 CommandOfKeyType(TGCommandType type);
/// The key that gives the command, either way, as menus and tips show it; empty when none does. The title
/// counts for line weights, and for items that share their number.
QString KeyTextOfCommand(qint64 number, const QString& title = {});
