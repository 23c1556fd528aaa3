#pragma once

#include "Tessagram/Application/MainMenu.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/Commands/TGMenuItem.h"
#include "Tessagramdb/Scenes.h"

#include <QMenu>

/// The enabled menu items, including those of submenus.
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

/// Finds the first enabled item with this command. Ignores the menus after it, since updating each menu takes
/// time.
inline TGMenuItem* ItemOf(const QWidget& holder, qint64 command)
{
    for (QAction* const action : holder.actions()) {
        if (!action->isEnabled())
            continue;
        auto* item = dynamic_cast<TGMenuItem*>(action);
        if (action->menu()) {
            menuNeedsUpdate(action->menu());
            item = ItemOf(*action->menu(), command);
        }
        if (item && item->Command() == command)
            return item;
    }
    return nullptr;
}

/// Adds a hatch, which the menu items for hatches need.
inline TGObject HatchedShape(TGObject shape, TGHatchType type)
{
    TGObject element(TGObjectType::grp);
    element.GroupList().Append(nullptr, LineShape({3, 0}, {13, 0}));
    TGHatchRecord hatch(element);
    hatch.SetHatchType(type);
    shape.SetHatch(TGSharedResource<TGHatchRecord>(hatch));
    return shape;
}
