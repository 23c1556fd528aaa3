#pragma once

#include "Tessagram/Application/MainMenu.h"
#include "Tessagramdb/Commands/TGMenuItem.h"

#include <QMenu>

/// The enabled items as they are now, those of submenus too.
inline QList<TGMenuItem*> ItemsOf(const QWidget& holder)
{
    QList<TGMenuItem*> items;
    for (QAction* const action : holder.actions()) {
        if (action->menu() && action->isEnabled()) {
            menuNeedsUpdate(action->menu());
            items += ItemsOf(*action->menu());
        } else if (auto* const item = dynamic_cast<TGMenuItem*>(action); item && item->isEnabled()) {
            items << item;
        }
    }
    return items;
}
