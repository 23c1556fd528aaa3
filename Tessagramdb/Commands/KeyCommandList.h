#pragma once

#include "Tessagramdb/Commands/TGKeyCommand.h"

/// The program's key commands. If several share a shortcut, the first one that can be executed is used.
extern TGKeyCommandList gTGkeyCmmds;

/// Returns a new list of the default commands, named after the current items of the main menu.
TGKeyCommandList DefaultKeyCommands();

/// Appends the command unless the list already contains it.
void AddUniqueKeyCommand(TGKeyCommandList& list, const TGKeyCommandRef& command);
inline void AddCommand(TGKeyCommandList& list, const TGKeyCommandRef& command)
{
    AddUniqueKeyCommand(list, command);
}
inline void AddCommand(const TGKeyCommandRef& command)
{
    AddUniqueKeyCommand(gTGkeyCmmds, command);
}
void RemoveCommand(const TGKeyCommandRef& command);

/// Reads the user's file again if another program has changed it. Must be called before keys are changed,
/// since saving writes the whole list. Returns false if there was nothing new.
bool FollowStoredKeyCommands();

// These functions return the first matching command. They find nothing while command processing is disabled.

/// The title is only compared for line weights and for menus whose items share one number.
TGKeyCommandRef FindKeyCommandsMatchingMenuCommand(qint64 command, const QString& title = {});
TGKeyCommandRef FindKeyCommandsMatchingType(TGCommandType type);
TGKeyCommandRef FindKeyCommandsMatchingToolID(const TGToolID& tool);
bool CommandListContainsCommandType(const TGKeyCommandList& list, TGCommandType lowest, TGCommandType highest,
                                    TGKeyCommandRef& command);
bool CommandListContainsCommandType(const TGKeyCommandList& list, TGCommandType type,
                                    TGKeyCommandRef& command);

/// Returns the shortcut that menu items and tips show, such as "Ctrl+S". Empty if the command is null or has
/// no shortcut.
QString KeyTextOf(const TGKeyCommandRef& command);
