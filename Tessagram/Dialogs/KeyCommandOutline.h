#pragma once

#include "Tessagramdb/Commands/TGKeyCommand.h"

#include <optional>

/// A group of the key commands window, or something in one that can be given a key.
struct TGKeyCommandChildItem
{
    QString name;
    /// What a key for it would do; none for a group.
    std::optional<TGKeyCommand> meaning{};
    /// Null while it has no key.
    TGKeyCommandRef command{};
    std::vector<TGKeyCommandChildItem> children{};
};

/// The menus, the tools and the other commands as they are now, and the line weights that no menu has.
std::vector<TGKeyCommandChildItem> loadCommandItems();

/// Changes the program's list: a command without shortcuts leaves it, one that gets its first joins it.
void SetShortcutsOfItem(const TGKeyCommandChildItem& item, const std::vector<TGShortcut>& shortcuts);

/// "Ctrl+D, F5", each with a warning sign when another command has one of them.
QString ShortcutsText(const TGKeyCommandRef& command);
