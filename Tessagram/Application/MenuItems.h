#pragma once

#include <QtGlobal>

#include <span>

/// A place in the menus. What it does stands elsewhere (Commands.h); while nothing does, it is not shown, nor
/// is a menu of nothing but such.
struct MenuItem
{
    enum class Kind {
        command,
        alternate, ///< takes the place of the one before while Alt is held, unless all menus are shown
        separator,
        menu,
        submenu,
        endOfSubmenu,
    };

    qint64 command = 0;
    const char* title = nullptr;
    const char* titleWhenOn = nullptr; ///< instead of a check mark
    Kind kind = Kind::command;
    const char* tip = nullptr; ///< for what is often grey, and one wonders why
};

/// The main menu from left to right and top to bottom. A command whose handler fills a submenu is one row.
std::span<const MenuItem> MenuItems();

/// Files never hold this number, nor those of its items, which follow it.
inline constexpr qint64 kRecentImportsSubmenu = 22000;
/// Nor these.
inline constexpr qint64 kToggleTextBar = 23260;
/// In the order of ToolPalettes().
inline constexpr qint64 kTogglePalette = 23270;
// The names of these three are lost, but their keys are known.
inline constexpr qint64 kTextRuler = 10490;
inline constexpr qint64 kCopyTextRuler = 10491;
inline constexpr qint64 kPasteTextRuler = 10492;
// Of the table in the text that is open.
inline constexpr qint64 kInsertRow = 10493;
inline constexpr qint64 kDeleteRow = 10494;
inline constexpr qint64 kLayersOfNewObjectsSubmenu = 100185;
inline constexpr qint64 kHatchRegionSubmenu = 100275;
