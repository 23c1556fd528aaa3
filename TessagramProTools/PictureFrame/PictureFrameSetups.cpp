/*
 * Turns the stored favorite frames into dock buttons, each painted with a miniature of its frame.
 * Pressing one copies that favorite into gPictureFrame, which other code of the tool reads.
 */
#include "TessagramProTools/PictureFrame/PictureFrameSetups.h"

#include "TessagramPro/Icons/FernQuartzEnv.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramProTools/PictureFrame/PictureFrameJob.h"

namespace {

TGObject Miniature(const PictureFrameRec& frame, const TGRect& box)
{
    // A box 24 high is inset by 6 for the picture and by 3 for the core, so core and mat are
    // equally wide. Without a core the picture is passed twice, and the mat takes all 6.
    TGRect picture = box, core = box;
    picture.Inset(box.Height() / 4);
    core.Inset(box.Height() / 8);
    return PictureFrameJob(frame, PictureFrameJob::sample)
        .CreateObj(picture, frame.UseCore ? core : picture, box);
}

} // namespace

PictureFrameSetups::PictureFrameSetups()
    : FavoriteList(QLatin1StringView("org.tessagram.FernworksPictureFrames.plist"),
                   QLatin1StringView("PictureFrame"))
{
}

std::vector<ToolDock::Row> PictureFrameSetups::Buttons() const
{
    constexpr double kWidth = 26, kMargin = 2;
    std::vector<ToolDock::Row> rows;
    for (long index = 0; index < Count(); ++index) {
        const PictureFrameRec favorite = GetSetup(index);
        // Captures by value, because the button can outlive both this loop and the list of
        // favorites.
        const auto paint = [=](FernQuartzEnv env, const QRectF& rect, const QTransform* transform, bool hot) {
            env.DrawButtonBackground(hot, rect, transform);
            TGRect box = transform ? transform->mapRect(rect) : rect;
            box.Inset(kMargin);
            env.DrawObj(Miniature(favorite, box));
        };
        rows.push_back(ToolDock::Painted(kWidth, paint, [=](TGPtr<TGDB>) { ChooseFavoriteFrame(favorite); }));
    }
    return rows;
}

void ChooseFavoriteFrame(const PictureFrameRec& favorite)
{
    gPictureFrame = favorite;
    PlayClosePolySnd();
}
