#pragma once

#include "TessagramPro/Settings/FavoriteList.h"
#include "TessagramProTools/Balloons/BalloonRec.h"

#include <memory>

class FernQuartzEnv;

/// Favorites with a row of buttons, which is centered in the lower part of a view. y increases downward.
template <typename Setup>
class BalloonFavorites : public FavoriteList<Setup>
{
public:
    BalloonFavorites();

    static TGPoint ButtonSize();
    /// The box of the first button, including the gap to its neighbors. If the view has no room for all
    /// boxes, they get narrower.
    TGRect FirstIconBox(const TGRect& view) const;

protected:
    TGRect ButtonRect(const TGRect& view, long index) const;
    /// Returns kNone if there is no button at this point.
    long ButtonAt(const TGRect& view, TGPoint point) const;
};

class BalloonSetups : public BalloonFavorites<BaseBalloon>
{
public:
    long MatchingBalloon(const BaseBalloon& ball) const
    {
        return Find([&](const BaseBalloon& each) { return SameBalloon(each, ball); });
    }
    long PickedSetup(const TGRect& view, TGPoint point) const { return ButtonAt(view, point); }
    void DrawBalloonTextButtons(FernQuartzEnv env, const TGRect& view, long highlighted) const;
};

class BalloonTextSetups : public BalloonFavorites<BaseBallText>
{
public:
    long MatchingBalloonText(const BaseBallText& text) const
    {
        return Find([&](const BaseBallText& each) { return SameBalloonText(each, text); });
    }
    long PickedTextSetup(const TGRect& view, TGPoint point) const { return ButtonAt(view, point); }
    void DrawButtons(FernQuartzEnv env, const TGRect& view, long highlighted) const;
};

/// The favorites of the active tool. Null while the tool is inactive, or its options are open.
extern std::unique_ptr<BalloonSetups> gTheBalloonSetup;
void SetUpFavoriteBalloons();
void ShutDownFavoriteBalloons();
