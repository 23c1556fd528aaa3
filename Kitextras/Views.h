#pragma once

#include "Platform/Text/Font.h"

#include <QList>

class QAction;
class QMenu;
class QWidget;

// A menu is a QMenu or a whole QMenuBar.

/// The submenus of the menu, in the order of its items.
QList<QMenu*> Menus(const QWidget* menu);
/// Those below too, each right after the menu that holds it.
QList<QMenu*> AllMenus(const QWidget* menu);
/// The menu's own items first, then the items of each submenu by the same rule.
QList<QAction*> AllMenuItems(const QWidget* menu);

/// Colours the text of a label or field as if it were enabled or disabled, and leaves it as it is.
void ChangeColorAsIfEnabledStateWas(QWidget* view, bool enabled);

/// Whether the font can take the traits or give them up.
bool SupportsTraits(const Platform::Font& font, quint32 traits);
