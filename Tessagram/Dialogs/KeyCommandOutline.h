#pragma once

#include "Tessagramdb/Commands/TGKeyCommand.h"

#include <optional>

/// A group in the key commands window, or a command in it that can have a keyboard shortcut.
struct TGKeyCommandChildItem
{
    QString name;
    /// The key command that a shortcut for this item would run; empty for a group.
    std::optional<TGKeyCommand> meaning{};
    /// Null if the item has no shortcut.
    TGKeyCommandRef command{};
    std::vector<TGKeyCommandChildItem> children{};
};

/// The current menus, tools and other commands, and line weights that are in no menu.
std::vector<TGKeyCommandChildItem> loadCommandItems();

/// Changes the program's list of key commands. A command is added with its first shortcut, and removed with
/// its last.
void SetShortcutsOfItem(const TGKeyCommandChildItem& item, const std::vector<TGShortcut>& shortcuts);

/// The shortcuts as text, "Ctrl+D, F5". Those that another command uses too have a warning sign.
QString ShortcutsText(const TGKeyCommandRef& command);
