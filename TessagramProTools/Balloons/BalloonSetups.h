#pragma once

#include "TessagramPro/Settings/FavoriteList.h"
#include "TessagramProTools/Balloons/BalloonRec.h"

#include <memory>

class FernQuartzEnv;

/// Favourites with their row of buttons. The row lies in the middle of a view's lower part; y grows down.
template <typename Setup>
class BalloonFavorites : public FavoriteList<Setup>
{
public:
    BalloonFavorites();

    static TGPoint ButtonSize();
    /// With the gap to its neighbours. Boxes that would not fit into the view become narrower.
    TGRect FirstIconBox(const TGRect& view) const;

protected:
    TGRect ButtonRect(const TGRect& view, long index) const;
    /// kNone beside them.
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

/// The favourites of the active tool; null while it is not active, and while its options are open.
extern std::unique_ptr<BalloonSetups> gTheBalloonSetup;
void SetUpFavoriteBalloons();
void ShutDownFavoriteBalloons();
