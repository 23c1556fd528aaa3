#pragma once

#include "TessagramProTools/Balloons/BalloonRec.h"

#include <memory>

class FernQuartzEnv;

/// Favourites in the order in which they were added, their file, and their row of buttons. The row lies in
/// the middle of a view's lower part; y grows down.
template <typename Setup>
class BalloonFavorites
{
public:
    void AddSetup(const Setup& setup) { SetUps.push_back(setup); }
    /// An index outside the list removes nothing.
    void DeleteSetup(long index);
    long Count() const { return std::ssize(SetUps); }
    long LastIndex() const { return Count() - 1; }
    const Setup& GetSetup(long index) const { return SetUps.at(size_t(index)); }

    // All four append, but for the file, which is replaced.
    void Write(QVariantList& list) const;
    void Read(const QVariantList& list);
    void WriteOut() const;
    void ReadIn();

    static TGPoint ButtonSize();
    /// With the gap to its neighbours. Boxes that would not fit into the view become narrower.
    TGRect FirstIconBox(const TGRect& view) const;

protected:
    TGRect ButtonRect(const TGRect& view, long index) const;
    // -1 for none.
    long ButtonAt(const TGRect& view, TGPoint point) const;
    long Matching(const Setup& setup, bool (*same)(const Setup&, const Setup&)) const;

    std::vector<Setup> SetUps;
};

class BalloonSetups : public BalloonFavorites<BaseBalloon>
{
public:
    long MatchingBalloon(const BaseBalloon& ball) const { return Matching(ball, SameBalloon); }
    long PickedSetup(const TGRect& view, TGPoint point) const { return ButtonAt(view, point); }
    void DrawBalloonTextButtons(FernQuartzEnv env, const TGRect& view, long highlighted) const;
};

class BalloonTextSetups : public BalloonFavorites<BaseBallText>
{
public:
    long MatchingBalloonText(const BaseBallText& text) const { return Matching(text, SameBalloonText); }
    long PickedTextSetup(const TGRect& view, TGPoint point) const { return ButtonAt(view, point); }
    void DrawButtons(FernQuartzEnv env, const TGRect& view, long highlighted) const;
};

/// The favourites of the active tool; null while it is not active, and while its options are open.
extern std::unique_ptr<BalloonSetups> gTheBalloonSetup;
void SetUpFavoriteBalloons();
void ShutDownFavoriteBalloons();
