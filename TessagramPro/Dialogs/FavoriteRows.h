#pragma once

#include "TessagramPro/Dialogs/FWDialog.h"
#include "TessagramPro/Docks/ToolDock.h"

/// What a dialog does with a tool's favourites. The list is the dialog's own; whoever accepts it stores it.
struct FavoriteActions
{
    /// As the tool's dock shows them.
    std::function<std::vector<ToolDock::Row>()> buttons;
    std::function<void(long index)> choose;
    /// The favourite that the present settings are, or -1.
    std::function<long()> matching;
    std::function<void()> add;
    std::function<void(long index)> remove;
};

/// The favourites in a row, with buttons that add the present settings or delete them from the list.
void AddFavoriteRows(FWDialog& dialog, const FavoriteActions& actions);
