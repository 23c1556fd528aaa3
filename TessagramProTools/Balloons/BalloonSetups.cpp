/*
 * Places, draws and hit-tests the rows of favorite buttons, and owns the active tool's list of
 * favorite looks. The type of the favorite selects a kKind, which supplies the settings file, the
 * key and the button geometry. Drawing and picking both start from FirstIconBox, so a click finds
 * the button that was drawn there as long as the view and the number of favorites are the same.
 */
#include "TessagramProTools/Balloons/BalloonSetups.h"

#include "Strokeworks/ScopeGuards.h"
#include "Strokeworks/TGStrokeworks.h"
#include "TessagramPro/Docks/DockLook.h"
#include "TessagramPro/Icons/FernQuartzEnv.h"
#include "TessagramProTools/Balloons/BalloonThumbJob.h"

std::unique_ptr<BalloonSetups> gTheBalloonSetup;

namespace {

constexpr double kGap = 4;

struct FavoriteKind
{
    QLatin1StringView file, key;
    TGPoint buttonSize;
    // From the bottom of the view up to the middle of the row. The looks, 22 high at 24, cover 13
    // to 35, and the texts, 20 high at 90, cover 80 to 100, so both rows fit into one view.
    double aboveBottom;
};

template <typename Setup>
constexpr FavoriteKind kKind{QLatin1StringView("org.tessagram.FernworksBalloonSetups.plist"),
                             QLatin1StringView("BalloonSetup"),
                             {22, 22},
                             24};
template <>
constexpr FavoriteKind kKind<BaseBallText>{
    QLatin1StringView("org.tessagram.FernworksBalloonTextFavorites.plist"),
    QLatin1StringView("BalloonTextSetup"),
    {60, 20},
    90};

/// The buttons are on the sample's paper, which is white even on a dark desktop.
void DrawButtonOnPaper(FernQuartzEnv env, const QRectF& rect, bool highlighted)
{
    constexpr double kCornerDiameter = 8;
    const DockLook::Shades& shades = highlighted ? DockLook::kHot : DockLook::kPlain;
    env.SetFillColor(shades.bottom.light);
    env.PaintRoundRect(rect, kCornerDiameter);
    env.SetPenColor(shades.frame.light);
    env.FrameRoundRect(rect, kCornerDiameter);
}

void DrawButtonAt(FernQuartzEnv env, const TGRect& rect, bool highlighted, const QString& label)
{
    constexpr double kLabelSize = 10;
    // The clip to this button's outline must end with this function, or it would cut off the
    // buttons drawn next.
    const StContextState state(env.Context());
    DrawButtonOnPaper(env, rect, highlighted);
    env.AddPath(DockLook::ButtonOutline(rect));
    env.ClipContext();
    DrawCentredText(env, label, {Platform::Font::Message(kLabelSize)}, rect.MidPt());
}

} // namespace

template <typename Setup>
BalloonFavorites<Setup>::BalloonFavorites() : FavoriteList<Setup>(kKind<Setup>.file, kKind<Setup>.key)
{
}

template <typename Setup>
TGPoint BalloonFavorites<Setup>::ButtonSize()
{
    return kKind<Setup>.buttonSize;
}

template <typename Setup>
TGRect BalloonFavorites<Setup>::FirstIconBox(const TGRect& view) const
{
    // Counting at least one avoids a division by zero in an empty list. Five looks in a view 260
    // wide get boxes of 26, and the first is centered 52 left of the middle. Twenty looks get 13
    // each.
    const double count = double(std::max(this->Count(), 1L));
    const double width = std::min(ButtonSize().h + kGap, view.Width() / count);
    const TGPoint centre(view.MidPt().h - width * (count - 1) / 2, view.bottom - kKind<Setup>.aboveBottom);
    return {centre, width / 2, ButtonSize().v / 2};
}

template <typename Setup>
TGRect BalloonFavorites<Setup>::ButtonRect(const TGRect& view, long index) const
{
    TGRect box = FirstIconBox(view);
    box.Offset(box.Width() * double(index), 0);
    box.Inset(kGap / 2, 0);
    return box;
}

template <typename Setup>
long BalloonFavorites<Setup>::ButtonAt(const TGRect& view, TGPoint point) const
{
    // Tests the whole boxes, without the inset of ButtonRect, so a click in the gap between two
    // buttons still picks one of them.
    TGRect box = FirstIconBox(view);
    for (long index = 0; index < this->Count(); ++index, box.Offset(box.Width(), 0))
        if (box.Contains(point))
            return index;
    return this->kNone;
}

// The member templates are defined in this source file, so each type of favorite has to be
// instantiated here to link.
template class BalloonFavorites<BaseBalloon>;
template class BalloonFavorites<BaseBallText>;

void BalloonSetups::DrawBalloonTextButtons(FernQuartzEnv env, const TGRect& view, long highlighted) const
{
    for (long index = 0; index < Count(); ++index) {
        const TGRect rect = ButtonRect(view, index);
        // The highlight is drawn first because it lies behind the thumbnail. It reaches 12 below
        // the button, which ends 13 above the bottom of the view.
        if (index == highlighted)
            DrawButtonOnPaper(env, QRectF(rect).adjusted(-2, -4, 2, 12), true);
        BalloonThumbJob(GetSetup(index)).DrawThumb(env, true, rect);
    }
}

void BalloonTextSetups::DrawButtons(FernQuartzEnv env, const TGRect& view, long highlighted) const
{
    for (long index = 0; index < Count(); ++index)
        DrawButtonAt(env, ButtonRect(view, index), index == highlighted, GetSetup(index).Line1());
}

void SetUpFavoriteBalloons()
{
    // A second call keeps the loaded list. Calls are not counted, so one ShutDownFavoriteBalloons
    // ends them all.
    if (gTheBalloonSetup)
        return;
    gTheBalloonSetup = std::make_unique<BalloonSetups>();
    gTheBalloonSetup->ReadIn();
}

void ShutDownFavoriteBalloons()
{
    gTheBalloonSetup.reset();
}
