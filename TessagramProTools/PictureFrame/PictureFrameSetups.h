#pragma once

#include "TessagramPro/Docks/ToolDock.h"
#include "TessagramPro/Settings/FavoriteList.h"
#include "TessagramProTools/PictureFrame/PictureFrameRec.h"

/// The user's favorite frames.
class PictureFrameSetups : public FavoriteList<PictureFrameRec>
{
public:
    PictureFrameSetups();

    long MatchingPictureFrame(const PictureFrameRec& frame) const
    {
        return Find([&](const PictureFrameRec& each) { return SamePictureFrame(each, frame); });
    }
    /// Returns a button with a small frame for each. It makes that frame the current one.
    std::vector<ToolDock::Row> Buttons() const;
};

/// Makes it the current frame, and plays a sound.
void ChooseFavoriteFrame(const PictureFrameRec& favorite);
