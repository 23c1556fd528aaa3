#pragma once

#include <QtGlobal>

#include <span>

/// A row of the menus. Commands.h defines what it does. A row is hidden if nothing handles its command, and
/// so is a menu without any visible row.
struct MenuItem
{
    enum class Kind {
        command,
        alternate, ///< replaces the item above while Alt is held, unless menus show all items
        separator,
        menu,
        submenu,
        endOfSubmenu,
    };

    qint64 command = 0;
    const char* title = nullptr;
    const char* titleWhenOn = nullptr; ///< replaces a check mark
    Kind kind = Kind::command;
    const char* tip = nullptr; ///< explains why the item is often disabled
};

/// All rows, from left to right and top to bottom. A submenu that a handler fills has a single row.
std::span<const MenuItem> MenuItems();

// The next three numbers are only stored in the keyboard shortcuts of users.
/// The numbers of its items follow it.
inline constexpr qint64 kRecentImportsSubmenu = 22000;
inline constexpr qint64 kToggleTextBar = 23260;
/// The first of a range in the order of ToolPalettes().
inline constexpr qint64 kTogglePalette = 23270;
// These three commands have no names in the command table, only key commands.
inline constexpr qint64 kTextRuler = 10490;
inline constexpr qint64 kCopyTextRuler = 10491;
inline constexpr qint64 kPasteTextRuler = 10492;
// For the table in the text that is being edited.
inline constexpr qint64 kInsertRow = 10493;
inline constexpr qint64 kDeleteRow = 10494;
inline constexpr qint64 kLayersOfNewObjectsSubmenu = 100185;
inline constexpr qint64 kHatchRegionSubmenu = 100275;
