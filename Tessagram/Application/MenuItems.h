#pragma once

#include "Tessagram/Documents/DocumentFunction.h"

#include <Qt>
#include <QtGlobal>

#include <array>
#include <span>

class QMenu;

/// A command with its place in the menus, its keys and what it does.
struct MenuItem
{
    enum class Kind { command, separator, menu, submenu, endOfSubmenu };

    Kind kind = Kind::command;
    const char* title = nullptr; ///< null for a command that has only keys
    qint64 command = 0;
    std::array<QKeyCombination, 2> keys{};
    DocumentFunction<void> run{};
    DocumentFunction<bool> canRun{}; ///< none: always
    DocumentFunction<bool> isOn{};
    const char* titleWhenOn = nullptr; ///< instead of a check mark
    DocumentFunction<void, QMenu&> fill{};
};

/// The main menu from left to right and top to bottom, then the commands that have keys only.
std::span<const MenuItem> MenuItems();
