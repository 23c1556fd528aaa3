#pragma once

#include "TessagramPro/Dialogs/FWDialog.h"
#include "TessagramPro/Docks/ToolDock.h"

/// The functions with which a dialog changes a tool's favorites. The list belongs to the dialog. If the user
/// accepts the dialog, the caller must store the list.
struct FavoriteActions
{
    /// Returns the same buttons as the tool's dock has.
    std::function<std::vector<ToolDock::Row>()> buttons;
    std::function<void(long index)> choose;
    /// Returns the index of the favorite with the current settings, or −1.
    std::function<long()> matching;
    std::function<void()> add;
    std::function<void(long index)> remove;
};

/// Adds a row with the favorites, and buttons to add the current settings to the list or delete them from it.
void AddFavoriteRows(FWDialog& dialog, const FavoriteActions& actions);
