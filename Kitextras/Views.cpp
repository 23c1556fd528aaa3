/*
 * Collects menus and their items by walking the actions of widgets, and adjusts or tests how text
 * looks. The recursive functions build on the one-level list, so a menu must not contain itself.
 */
#include "Kitextras/Views.h"

#include <QAction>
#include <QMenu>
#include <QPalette>
#include <QWidget>

QList<QMenu*> Menus(const QWidget* menu)
{
    QList<QMenu*> menus;
    for (const QAction* item : menu->actions())
        if (item->menu())
            menus.append(item->menu());
    return menus;
}

QList<QMenu*> AllMenus(const QWidget* menu)
{
    QList<QMenu*> menus;
    for (QMenu* submenu : Menus(menu)) {
        menus.append(submenu);
        menus.append(AllMenus(submenu));
    }
    return menus;
}

QList<QAction*> AllMenuItems(const QWidget* menu)
{
    QList<QAction*> items = menu->actions();
    for (const QMenu* submenu : Menus(menu))
        items.append(AllMenuItems(submenu));
    return items;
}

void ChangeColorAsIfEnabledStateWas(QWidget* view, bool enabled)
{
    const QPalette standard = QPalette();
    const QPalette::ColorGroup look = enabled ? QPalette::Active : QPalette::Disabled;
    QPalette palette = view->palette();
    // Written to all color groups, so the text keeps this look whether the widget is active,
    // inactive or disabled.
    for (const QPalette::ColorRole role : {QPalette::WindowText, QPalette::Text})
        palette.setColor(QPalette::All, role, standard.color(look, role));
    view->setPalette(palette);
}

bool SupportsTraits(const Platform::Font& font, quint32 traits)
{
    // A font that already has the traits stays equal when they are added, so removal is tried
    // first.
    return font.WithoutTraits(traits) != font || font.WithTraits(traits) != font;
}
