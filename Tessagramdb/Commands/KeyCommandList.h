#pragma once

#include "Tessagramdb/Commands/TGKeyCommand.h"

/// The key commands of the program. Of those that share a shortcut the first that can be carried out wins.
extern TGKeyCommandList gTGkeyCmmds;

/// A new list with the factory's commands, named after the menus of now.
TGKeyCommandList DefaultKeyCommands();

/// Appends the command unless the list holds this very one.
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

/// Reads the user's file again where another program has stored other keys since. Asked before keys are
/// changed, since the whole list is stored then. False when there is nothing new.
bool FollowStoredKeyCommands();

// The first command that fits. These find nothing while processing is off.

/// The title counts for line weights only.
TGKeyCommandRef FindKeyCommandsMatchingMenuCommand(qint64 command, const QString& title = {});
TGKeyCommandRef FindKeyCommandsMatchingType(TGCommandType type);
TGKeyCommandRef FindKeyCommandsMatchingToolID(const TGToolID& tool);
bool CommandListContainsCommandType(const TGKeyCommandList& list, TGCommandType lowest, TGCommandType highest,
                                    TGKeyCommandRef& command);
bool CommandListContainsCommandType(const TGKeyCommandList& list, TGCommandType type,
                                    TGKeyCommandRef& command);

/// The key that a menu item or a tip shows for a command, "Ctrl+S"; empty when it is null or has no key.
QString KeyTextOf(const TGKeyCommandRef& command);
