#pragma once

#include <QString>

#include <functional>
#include <memory>

class DocumentWindow;
class QAction;
class QMenu;
class QPoint;
class TGKeyCommand;
class TGMenuItem;

// The menus, made from the rows of MenuItems.cpp and the handlers of Commands.h. When a menu opens, its items
// update their state and their keyboard shortcut. They only show the shortcut: KeyDispatch.h handles it.

/// Makes the menus that belong to no window. Key commands take their names from them, so this must run before
/// key commands are loaded.
void MakeMainMenu();
/// Fills the window's menu bar with the commands that its document supports.
void FillMainMenu(DocumentWindow& window);

/// Updates the items of a menu as if it opened.
void menuNeedsUpdate(QMenu* menu);
/// The item in the main menu, with its state updated; null if there is none.
TGMenuItem* CurrentMenuItem(qint64 command);
/// Shows a menu of BuildContextMenu and returns at once. The menu is deleted when it closes. Does nothing if
/// it is null or empty.
void PopUpContextMenu(std::unique_ptr<QMenu> menu, const QPoint& onDesktop);

/// Adds an item to a submenu, for Command::fill. The menu owns the item. Choosing it first cancels the tool's
/// unfinished entry, unless the submenu's command has keepsEntry.
TGMenuItem* AddMenuItem(QMenu& menu, const QString& title, qint64 command, std::function<void()> action);
void CheckMenuItem(QAction& item, bool checked);

/// Runs the menu item of a key command, even in a submenu that is only filled when it opens. Returns false if
/// there is none, or if it is disabled.
bool PerformMenuKeyCommand(const TGKeyCommand& key);

/// The command number of an item. An item without one is logged and returns 0.
qint64 TGCommandFromMenuItem(const QAction* item);
