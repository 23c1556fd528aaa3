#pragma once

#include "Platform/Registry.h"
#include "Platform/Text/Font.h"

#include <QWidgetAction>

#include <functional>

class QMenu;
class TGMenuHandler;

/// A menu item that is known by the number of its command (MenuCommands.h). Like every QAction it may stand
/// in several menus. Titles are plain texts: an ampersand is shown as one.
class TGMenuItem : public QWidgetAction
{
public:
    using Action = std::function<void()>;

    explicit TGMenuItem(const QString& title = {}, qint64 command = 0, Action action = {});

    QString Title() const;
    void SetTitle(const QString& title);
    /// Shows a key beside the title, "Ctrl+S", until the title changes. The item does not act on the key.
    void ShowKey(const QString& keyText);
    /// What happens when the user chooses the item.
    void SetAction(Action action) { mAction = std::move(action); }

    qint64 Command() const { return mCommand; }
    void SetCommand(qint64 command) { mCommand = command; }
    /// A name of the menu dictionary, which also sets the number. A name that it lacks leaves the number.
    const QString& CommandName() const { return mCommandName; }
    void SetCommandName(const QString& name);

    /// For items of font menus; null for others.
    const Platform::Font& Descriptor() const { return mDescriptor; }
    void SetDescriptor(const Platform::Font& font) { mDescriptor = font; }
    /// The command of a plug-in that the item stands for; null for the program's own.
    TGMenuHandler* Handler() const { return mHandler; }
    void SetHandler(TGMenuHandler* handler) { mHandler = handler; }

    /// Shows the item in place of the one before it, only while the key is held. The item is in its menu
    /// already.
    void SetAlternate(unsigned short keyCode);
    /// The same for the main menu, whose alternates are ordinary items while the user wants to see all.
    void SetAlternateUnlessAllAreShown(unsigned short keyCode);
    /// 0 for an ordinary item.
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

/// Items with a look of their own, by name: the application registers them.
Platform::Registry<TGMenuItem>& MenuItemClasses();

/// The menus with all commands, which are there before any window is. The application owns them.
QMenu* ApplicationMainMenu();
void SetApplicationMainMenu(QMenu* menu);

/// The first item with that number; null when there is none.
TGMenuItem* FindMenuItemMatchingCommand(const QList<QAction*>& items, qint64 command);
/// In the menu bar of the main window, or else in the application's main menu.
TGMenuItem* FindMenuItemMatchingCommand(qint64 command);
inline TGMenuItem* CommandToMenuItem(qint64 command)
{
    return FindMenuItemMatchingCommand(command);
}

QString FindMenuItemPath(const QAction* item);
/// With the titles of the menus that lead to it: "Edit▸Transform▸Rotate".
QString TGMenuItemFullPath(const QAction* item);
QString TGMenuItemFullPathMatchingCommand(qint64 command);
