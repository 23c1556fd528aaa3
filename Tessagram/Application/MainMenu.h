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

// The menus, made of TGMenuItems from the rows of MenuItems.cpp and the handlers of Commands.h. Items learn
// their state and their key when their menu opens. They only show the key: KeyDispatch.h acts on it.

/// The menus without a window, from which key commands take their names: at the start, before those are
/// loaded.
void MakeMainMenu();
/// Gives the window the menus with the commands that its document can have.
void FillMainMenu(DocumentWindow& window);

/// Brings the items of one of these menus up to date, as if it opened.
void menuNeedsUpdate(QMenu* menu);
/// The main menu's item as it is now; null when there is none.
TGMenuItem* CurrentMenuItem(qint64 command);
/// Shows a menu of BuildContextMenu, unless it is null or empty, and returns at once. It goes when it closes.
void PopUpContextMenu(std::unique_ptr<QMenu> menu, const QPoint& onDesktop);

/// For those who fill a submenu. The menu owns the item. Choosing it cancels a tool's entry, unless the
/// submenu's command keeps that.
TGMenuItem* AddMenuItem(QMenu& menu, const QString& title, qint64 command, std::function<void()> action);
void CheckMenuItem(QAction& item, bool checked);

/// Does what the key command's item does, also one in a submenu that is filled when it opens. False when
/// there is none, or it is disabled.
bool PerformMenuKeyCommand(const TGKeyCommand& key);

/// The number of the item's command; 0, and logged, for an item that has none.
qint64 TGCommandFromMenuItem(const QAction* item);
