#pragma once

#include "TessagramPro/ProceduralScenario.h"
#include "scenarios/MenuWalk.h"

#include <QMenuBar>

/// For the commands in the plug-ins' menu.
class CommandScenario : public ProceduralScenario
{
protected:
    /// Null if the item is disabled, or not in the menu.
    TGMenuItem* Item(const QString& title) const
    {
        for (TGMenuItem* const item : ItemsOf(*window->menuBar()))
            if (item->Title() == title && item->Handler())
                return item;
        return nullptr;
    }
    EventPlayer& Choosing(const QString& title)
    {
        return player->Do([this, title] {
            TGMenuItem* const item = Item(title);
            ASSERT_TRUE(item) << qPrintable(title);
            item->trigger();
        });
    }
};
