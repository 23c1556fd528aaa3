/*
 * Connects a favorites list with its own file name and key to gRepeat, through one function that
 * reads the current spacing and one that applies a favorite.
 */
#pragma once

#include "TessagramProTools/Favorites/FavoriteOffsets.h"
#include "TessagramProTools/LinearRepeat/RepeatSettings.h"

/// The user's favorite spacings.
struct FavoriteRepeats : FavoriteOffsets
{
    FavoriteRepeats()
        : FavoriteOffsets("org.tessagram.FernworksFavoriteRepeats.plist", "FavoriteRepeats",
                          {[](TGPtr<TGDB> db) { return gRepeat.GetBaseOffset(db); },
                           [](const BaseOffset& favorite) { gRepeat.SetRepeat(favorite); }})
    {
    }
};
