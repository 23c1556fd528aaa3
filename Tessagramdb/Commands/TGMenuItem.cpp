/*
 * Wraps menu actions with a command number, a plain title and optional alternates, and finds them
 * again by number. Qt's action text holds both the escaped title and, after a tab, the key;
 * SetTitle() and ShowKey() write it and ShownTitle() decodes it. Alternates share one place in a
 * menu, where an event filter shows the one whose key is held. Searches look in the current
 * window's menu bar first, then in the application's main menu.
 */
#include "Tessagramdb/Commands/TGMenuItem.h"

#include "BMUtilities/SystemExtensions.h"
#include "Kitextras/Views.h"
#include "Platform/MainWindow.h"
#include "QuorCommon/TGLog.h"
#include "Tessagramdb/Commands/MenuCommands.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QEvent>
#include <QMainWindow>
#include <QMenu>
#include <QPointer>

#include <algorithm>

namespace {

// Becomes null by itself when the menu is destroyed.
QPointer<QMenu> gMainMenu;

/// Returns the text as it is shown. "&" marks the mnemonic, and "&&" is an ampersand.
QString ShownTitle(const QAction* item)
{
    QString title;
    const QString text = item->text().section(u'\t', 0, 0);
    for (qsizetype i = 0; i < text.size(); ++i) {
        // Skips the "&" and takes the next character as it is: "&File" gives "File", "Save &&
        // Close" gives "Save & Close". A lone "&" at the end is dropped.
        if (text[i] == u'&' && ++i == text.size())
            break;
        title += text[i];
    }
    return title;
}

/// For each item with alternates, shows only the one whose key is held.
void ShowAlternates(QMenu* menu)
{
    const QList<QAction*> items = menu->actions();
    const auto keyOf = [](const QAction* action) {
        const auto* item = dynamic_cast<const TGMenuItem*>(action);
        return item ? item->AlternateKey() : 0;
    };
    for (auto first = items.begin(); first != items.end();) {
        // A group is one item plus the alternates directly after it: Save, Save As (alternate),
        // Close form the groups Save/Save As and Close. Groups of one are left alone.
        const auto end = std::find_if(first + 1, items.end(), [&](QAction* item) { return !keyOf(item); });
        if (end - first > 1) {
            const auto held =
                std::find_if(first + 1, end, [&](QAction* item) { return BMU::KeyIsDown(keyOf(item)); });
            // If several keys are held, the first alternate in menu order wins; if none is, the
            // group's first item is shown.
            QAction* const shown = held == end ? *first : *held;
            // Must be determined before items are hidden, so that the highlight can move to the
            // item that takes the place.
            const bool isActive = std::find(first, end, menu->activeAction()) != end;
            for (auto item = first; item != end; ++item)
                (*item)->setVisible(*item == shown);
            if (isActive)
                menu->setActiveAction(shown);
        }
        first = end;
    }
}

class AlternatesWatcher : public QObject
{
protected:
    bool eventFilter(QObject* menu, QEvent* event) override
    {
        const auto type = event->type();
        // Show is included because the key may already be down when the menu opens.
        if (type == QEvent::Show || type == QEvent::KeyPress || type == QEvent::KeyRelease)
            ShowAlternates(static_cast<QMenu*>(menu));
        // The menu must still handle the event itself.
        return false;
    }
};

} // namespace

TGMenuItem::TGMenuItem(const QString& title, qint64 command, Action action)
    : QWidgetAction(nullptr), mCommand(command), mAction(std::move(action))
{
    SetTitle(title);
    connect(this, &QAction::triggered, this, [this] {
        if (const Action chosen = mAction) // a copy, since the action may rebuild the menu
            chosen();
    });
}

QString TGMenuItem::Title() const
{
    return ShownTitle(this);
}

void TGMenuItem::SetTitle(const QString& title)
{
    // Doubles each "&" so that Qt doesn't take it for a mnemonic; ShownTitle() reverses this. It
    // replaces the whole text, so a key set by ShowKey() must be set again.
    setText(QString(title).replace(u'&', u"&&"_qs));
    setSeparator(title.isEmpty());
}

void TGMenuItem::ShowKey(const QString& keyText)
{
    // Works on the raw text rather than Title(), which would lose the escaping. Cutting at the tab
    // replaces an earlier key instead of adding a second one.
    const QString title = text().section(u'\t', 0, 0);
    setText(keyText.isEmpty() ? title : title + u'\t' + keyText);
}

void TGMenuItem::SetCommandName(const QString& name)
{
    if (name.isEmpty()) {
        TGLogError("Empty name.  menu: %s", qUtf8Printable(Description()));
        return;
    }
    // The name is kept even if it is unknown; the command number then stays as it was.
    mCommandName = name;
    const auto& commands = MenuDictionary();
    if (const auto found = commands.find(name); found != commands.end())
        mCommand = *found;
    else
        TGLogError("CommandID not found for key.  menu: %s, key: %s", qUtf8Printable(Description()),
                   qUtf8Printable(name));
}

// Call this after the item has been added to its menu, since the filter is installed on the menus
// that hold it now. One watcher serves all menus, and Qt doesn't install the same filter twice on
// an object.
void TGMenuItem::SetAlternate(unsigned short keyCode)
{
    static AlternatesWatcher sWatcher;
    mAlternateKey = keyCode;
    setVisible(false);
    for (QObject* place : associatedObjects()) {
        if (qobject_cast<QMenu*>(place))
            place->installEventFilter(&sWatcher);
    }
}

void TGMenuItem::SetAlternateUnlessAllAreShown(unsigned short keyCode)
{
    if (!TGUserDefaults::ShowAllMenus())
        SetAlternate(keyCode);
}

QString TGMenuItem::Description() const
{
    return QStringLiteral("<TGMenuItem: title: %1, hidden: %2, enabled: %3, commandName: %4, command: %5>")
        .arg(Title())
        .arg(!isVisible())
        .arg(isEnabled())
        .arg(mCommandName)
        .arg(mCommand);
}

Platform::Registry<TGMenuItem>& MenuItemClasses()
{
    static Platform::Registry<TGMenuItem> classes;
    return classes;
}

QMenu* ApplicationMainMenu()
{
    return gMainMenu;
}

void SetApplicationMainMenu(QMenu* menu)
{
    gMainMenu = menu;
}

// Returns the first match in list order; plain actions and separators are passed over.
TGMenuItem* FindMenuItemMatchingCommand(const QList<QAction*>& items, qint64 command)
{
    for (QAction* action : items) {
        auto* item = dynamic_cast<TGMenuItem*>(action);
        if (item && item->Command() == command)
            return item;
    }
    return nullptr;
}

TGMenuItem* FindMenuItemMatchingCommand(qint64 command)
{
    const auto* window = qobject_cast<QMainWindow*>(Platform::MainWindow::Current());
    const QWidget* bar = window ? window->menuWidget() : nullptr;
    for (const QWidget* menu : {bar, static_cast<const QWidget*>(gMainMenu.data())}) {
        if (TGMenuItem* item = menu ? FindMenuItemMatchingCommand(AllMenuItems(menu), command) : nullptr)
            return item;
    }
    return nullptr;
}

QString FindMenuItemPath(const QAction* item)
{
    return ShownTitle(item);
}

// Climbs from the item to the menu that holds it, then to that menu's own action, until no QMenu
// is found. Untitled menus add nothing. A null item gives an empty text, which
// TGKeyCommand::ItemPath() takes as "not in a menu".
QString TGMenuItemFullPath(const QAction* item)
{
    QStringList titles;
    while (item) {
        if (const QString title = ShownTitle(item); !title.isEmpty())
            titles.prepend(title);
        const QList<QObject*> places = item->associatedObjects();
        item = nullptr;
        for (const QObject* place : places) {
            if (const auto* menu = qobject_cast<const QMenu*>(place)) {
                item = menu->menuAction();
                break;
            }
        }
    }
    return titles.join(QChar(0x25B8));
}

QString TGMenuItemFullPathMatchingCommand(qint64 command)
{
    return TGMenuItemFullPath(FindMenuItemMatchingCommand(command));
}
