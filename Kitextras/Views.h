#pragma once

#include "Platform/Text/Font.h"

#include <QList>

class QAction;
class QMenu;
class QWidget;

// In these functions, `menu` is a QMenu or a QMenuBar.

/// The submenus of the menu, in the order of its items.
QList<QMenu*> Menus(const QWidget* menu);
/// All submenus at any depth, each directly after the menu that contains it.
QList<QMenu*> AllMenus(const QWidget* menu);
/// The menu's own items, then recursively those of each submenu.
QList<QAction*> AllMenuItems(const QWidget* menu);

/// Gives the text of a label or field the color of an enabled or disabled one, without changing its state.
void ChangeColorAsIfEnabledStateWas(QWidget* view, bool enabled);

/// Whether the traits can be added to the font, or removed from it.
bool SupportsTraits(const Platform::Font& font, quint32 traits);
