#pragma once

#include "TessagramPro/Dialogs/FWDialog.h"
#include "TessagramPro/Docks/ToolDock.h"

/// How a dialog shows and changes a FavoriteList, and compares it with the setting of the moment.
struct FavoriteActions
{
    /// One for each favourite, as the tool's dock has them.
    std::function<std::vector<ToolDock::Row>()> buttons;
    std::function<void(long index)> choose;
    /// The favourite that is the same as the setting; negative when there is none.
    std::function<long()> matching;
    std::function<void()> add;
    std::function<void(long index)> remove;
};

/// The favourites side by side, and below them the buttons that add the setting and take it away.
void AddFavoriteRows(FWDialog& dialog, const FavoriteActions& actions);
