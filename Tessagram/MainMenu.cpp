/*
 * Builds the menu bar from the table kMenuItems, whose order is that of the menus and their items,
 * and runs an item's function on the window when the item is chosen.
 */
#include "Tessagram/MainMenu.h"

#include <QApplication>
#include <QMainWindow>
#include <QMenu>
#include <QMenuBar>

namespace {

struct MenuItem
{
    const char* menu;
    const char* title;
    QKeyCombination shortcut;
    void (*choose)(QMainWindow&);
};

constexpr MenuItem kMenuItems[] = {
    {"&File", "&Close", Qt::CTRL | Qt::Key_W, [](QMainWindow& window) { window.close(); }},
    {"&File", "&Quit", Qt::CTRL | Qt::Key_Q, [](QMainWindow&) { QApplication::quit(); }},
};

QMenu& MenuWithTitle(QMenuBar& bar, const QString& title)
{
    // Titles are compared with their &, so all items of a menu must spell it alike.
    for (const QAction* action : bar.actions()) {
        if (action->text() == title)
            return *action->menu();
    }
    return *bar.addMenu(title);
}

} // namespace

void FillMainMenu(QMainWindow& window)
{
    for (const MenuItem& item : kMenuItems) {
        QAction* const action = MenuWithTitle(*window.menuBar(), item.menu).addAction(item.title);
        action->setShortcut(item.shortcut);
        // The reference to the item stays valid because the table is static; the connection ends
        // with the window.
        QObject::connect(action, &QAction::triggered, &window, [&window, &item] { item.choose(window); });
    }
}
