#pragma once

#include "TessagramPro/Docks/ToolDock.h"
#include "TessagramPro/Settings/FavoriteList.h"
#include "TessagramProTools/PictureFrame/PictureFrameRec.h"

/// The user's favourite frames.
class PictureFrameSetups : public FavoriteList<PictureFrameRec>
{
public:
    PictureFrameSetups();

    long MatchingPictureFrame(const PictureFrameRec& frame) const
    {
        return Find([&](const PictureFrameRec& each) { return SamePictureFrame(each, frame); });
    }
    /// A small frame for each. A press makes it the current one.
    std::vector<ToolDock::Row> Buttons() const;
};

/// Makes it the current frame, with a sound.
void ChooseFavoriteFrame(const PictureFrameRec& favorite);
