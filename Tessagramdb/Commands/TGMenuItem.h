#pragma once

#include "Platform/Registry.h"
#include "Platform/Text/Font.h"

#include <QWidgetAction>

#include <functional>

class QMenu;
class TGMenuHandler;

/// A menu item that is identified by its command number (MenuCommands.h). Like any QAction, it can be in
/// several menus. Titles are plain text: an ampersand is shown as such.
class TGMenuItem : public QWidgetAction
{
public:
    using Action = std::function<void()>;

    explicit TGMenuItem(const QString& title = {}, qint64 command = 0, Action action = {});

    QString Title() const;
    void SetTitle(const QString& title);
    /// Shows a key such as "Ctrl+S" beside the title, until the title changes. The item itself does not react
    /// to the key.
    void ShowKey(const QString& keyText);
    /// The action to run when the user chooses the item.
    void SetAction(Action action) { mAction = std::move(action); }

    qint64 Command() const { return mCommand; }
    void SetCommand(qint64 command) { mCommand = command; }
    /// A name from MenuDictionary(), which also sets the command number. An unknown name does not change the
    /// number.
    const QString& CommandName() const { return mCommandName; }
    void SetCommandName(const QString& name);

    /// The font of an item in a font menu, otherwise null.
    const Platform::Font& Descriptor() const { return mDescriptor; }
    void SetDescriptor(const Platform::Font& font) { mDescriptor = font; }
    /// The plug-in command of this item, or null for commands of the program itself.
    TGMenuHandler* Handler() const { return mHandler; }
    void SetHandler(TGMenuHandler* handler) { mHandler = handler; }

    /// Shows this item instead of the one before it, but only while the key is held. Must be called after the
    /// item was added to its menu.
    void SetAlternate(unsigned short keyCode);
    /// As above, for the main menu. Does nothing if the user has chosen to see all menu items.
    void SetAlternateUnlessAllAreShown(unsigned short keyCode);
    /// Returns 0 for an ordinary item.
    unsigned short AlternateKey() const { return mAlternateKey; }

private:
    QString Description() const;

    QString mCommandName;
    qint64 mCommand;
    Platform::Font mDescriptor;
    TGMenuHandler* mHandler = nullptr;
    unsigned short mAlternateKey = 0;
    Action mAction;
};

/// Classes for menu items with a custom look, by name. The application registers them.
Platform::Registry<TGMenuItem>& MenuItemClasses();

/// The main menu with all commands, which exists before any window does. The application owns it.
QMenu* ApplicationMainMenu();
void SetApplicationMainMenu(QMenu* menu);

/// Returns the first item with this command number, or null.
TGMenuItem* FindMenuItemMatchingCommand(const QList<QAction*>& items, qint64 command);
/// Searches the menu bar of the main window, and then the application's main menu.
TGMenuItem* FindMenuItemMatchingCommand(qint64 command);
inline TGMenuItem* CommandToMenuItem(qint64 command)
{
    return FindMenuItemMatchingCommand(command);
}

QString FindMenuItemPath(const QAction* item);
/// Returns the path including the titles of the menus: "Edit▸Transform▸Rotate".
QString TGMenuItemFullPath(const QAction* item);
QString TGMenuItemFullPathMatchingCommand(qint64 command);
