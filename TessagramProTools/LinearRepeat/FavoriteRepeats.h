#pragma once

#include "TessagramPro/Docks/ToolDock.h"
#include "TessagramPro/Settings/BaseOffset.h"
#include "TessagramPro/Settings/FavoriteList.h"

/// The user's favourite spacings.
class FavoriteRepeats : public FavoriteList<BaseOffset>
{
public:
    FavoriteRepeats();

    /// The first that is the same; the first that is the same but for the units it was taken with.
    long MatchingOffset(const BaseOffset& offset) const;
    long OurSetup(const BaseOffset& offset) const;

    /// A button for each, lit while it is the current spacing. A press makes it that.
    std::vector<ToolDock::Row> Buttons(TGPtr<TGDB> db) const;
};

/// Makes it the current spacing, with a sound.
void ChooseFavoriteRepeat(const BaseOffset& favorite);
