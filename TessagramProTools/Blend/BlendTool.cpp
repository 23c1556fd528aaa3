// Creates steps between two shapes, for contour lines, stairs or shading.

#include "BMUtilities/SystemExtensions.h"
#include "Strokeworks/TGStrokeworks.h"
#include "TessagramPro/Dialogs/FWDialog.h"
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Feedback/SampleDrawing.h"
#include "TessagramPro/Feedback/ShowTips.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Operations/ObjectTransforms.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ScopeSavers.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramProTools/Blend/BlendJob.h"
#include "TessagramProTools/PlugIn.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"

namespace {

// A drag runs from one shape to another, and a BlendJob computes the shapes between them. During
// the drag, the second shape is looked up again on each pass, and its steps are recomputed only
// when it changes. On release, a new job is built from both shapes and the shared settings, the
// preview may edit that job, and the same job is then stored in the drawing. The drag, the options
// and the dock all work on gBlendSet.
const StoredSetting kStored("BlendSet", gBlendSet);

/// Draws both objects and the steps between them, scaled down to fit the sample.
void DrawBlend(const BlendJob& job, const QRectF& bounds)
{
    constexpr double kMargin = 10;
    std::vector<TGObject> objects{job.First().Copy(), job.Second().Copy()};
    for (const BlendJob::Step& step : job.Steps())
        objects.push_back(step.object);
    // The steps count towards the extent as well. With a blend below 0% or above 100%, they can
    // lie outside both shapes and would otherwise run out of the sample.
    TGRect extent;
    for (const TGObject& object : objects)
        extent |= object.Bounds();
    const double room = std::min(bounds.width(), bounds.height()) - 2 * kMargin;
    // Small shapes keep their size, since the scale never exceeds 1. The 1.0 in the divisor avoids
    // a division by zero when everything lies on one point. In a sample of 320 by 240, the room is
    // 240 - 20 = 220, so an extent of 440 gives a scale of 0.5.
    const double scale = std::min(1.0, room / std::max({extent.Width(), extent.Height(), 1.0}));
    const TGPoint middle(bounds.center());
    for (TGObject& object : objects) {
        // The offset comes from the common extent and the scaling is about one common point, so
        // the objects keep their places relative to each other.
        object.Offset(nullptr, middle - extent.MidPt());
        if (scale < 1)
            ScaleTheObj(object, false, scale, scale, middle);
        NSDrawItem(object);
    }
}

// Lets a field show and take a percentage while the job keeps a fraction: typing 25 stores 0.25.
// Both functions hold a reference to `share`, which must therefore outlive the dialog.
FWNumber Percent(double& share)
{
    return {[&share] { return 100 * share; }, [&share](double percent) { share = percent / 100; }};
}

/// Shows the steps with their options. They are placed exactly as shown.
bool RunPreview(TGPtr<TGDB> db, BlendJob& job)
{
    // Percentages below 0 or above 100 are allowed, so the steps can start before the first shape
    // or go on past the second one.
    constexpr int kFarthest = 200;
    FWDialog dialog(db, GetLocalizedNSString(u"Blend Shapes"_qs));
    dialog.Sample({320, 240},
                  [&job](Platform::GraphicsContext&, const QRectF& bounds) { DrawBlend(job, bounds); });
    // The count is that of the gaps, not of the new shapes: 3 gives two shapes in between.
    dialog.Whole(
        "Steps:",
        {[&job] { return job.Divisions(); }, [&job](double count) { job.SetDivisions(short(count)); }},
        kLeastDivisions, kMostDivisions);
    dialog.Whole("First blend at (%):", Percent(job.FirstBlend()), -kFarthest, kFarthest);
    dialog.Whole("Last blend at (%):", Percent(job.LastBlend()), -kFarthest, kFarthest);
    dialog.line({"mDirection", "Points:"}, [&] {
        dialog.button({"mLeftBtn", "Shift Back"}, [&job] { job.Shift(true); }).VisibleWhen([&job] {
            return job.CanShift();
        });
        dialog.button({"mReverseBtn", "Reverse"}, [&job] { job.Reverse(); }).EnabledWhen([&job] {
            return job.CanReverse();
        });
        dialog.button({"mRightBtn", "Shift Forward"}, [&job] { job.Shift(false); }).VisibleWhen([&job] {
            return job.CanShift();
        });
    });
    // The controls write straight into the job, so a canceled dialog leaves it changed. The caller
    // must drop the job then, as ToolDraw does.
    return dialog.RunDialog();
}

/// Explains why the object at this point can't be blended. Says nothing if it can.
void SayWhyNotBlended(TGPtr<TGDB> db, TGPoint where)
{
    PickInfoBase pick(db);
    TGObjectSpec object;
    // Nothing is said if the ordinary pick finds a usable object, or if even the special pick
    // finds none. After this test, `object` holds what the special pick found.
    if ((pick.PickOneObjS(where, object) && AcceptableBlendPick(*object)) ||
        !pick.SpecialPickOneObjS(where, object))
        return;
    // The sentence about suitable kinds is kept for objects that are neither blendable nor made of
    // members. For the others it would mislead, so the text stays empty.
    const bool isMeant = AcceptableBlendPick(*object) || HasMembers(*object);
    SayWhyNotTaken(db, object, isMeant ? QString() : u"Works on points, lines and shapes"_qs);
}

// Holds the state of a single press, as the tool creates a new one each time. `mSecond` is empty
// while the pointer is on no usable shape other than the first. `mShown` may then still hold old
// steps, but they aren't drawn without a second shape.
class BlendDraw : public BaseTool
{
public:
    using BaseTool::BaseTool;

    bool ToolDraw(TGPoint click) override;

private:
    Typing Step();
    void Show();
    bool HasSecond() const { return mSecond.has_value(); }

    TGObjectSpec mFirst;
    std::optional<TGObjectSpec> mSecond;
    std::vector<BlendJob::Step> mShown;
    TGPoint mClick, mCurrent;
    const SnapSetter mNoSnaps{false, false};
};

bool BlendDraw::ToolDraw(TGPoint click)
{
    if (!PickOneObjS(mDB, click, mFirst))
        return MissedPick(mDB, click);
    if (!AcceptableBlendPick(*mFirst)) {
        SayWhyNotBlended(mDB, click);
        return false;
    }
    mClick = mCurrent = click;
    const Ending ending = TrackTwoPhases(click, mClick, mCurrent, [this](Phase) { return Step(); });
    // The drawing may be gone after a loop that handles events, so `mDB` is tested here and again
    // after the preview.
    if (ending != Ending::pointed || !mDB)
        return false;
    if (!HasSecond()) {
        SayWhyNotBlended(mDB, mCurrent);
        return false;
    }
    // The preview changes this job and BlendOurObjects stores it, so the result matches what was
    // shown. The job used during the drag was only for display.
    BlendJob job(*mFirst, **mSecond, gBlendSet);
    if (!job.CanBlend()) {
        BMU::TGSysBeep();
        return false;
    }
    // Alt inverts the setting: with the preview on, it skips the preview, and with the preview
    // off, it shows it. The key is read after the drag has ended, so its state at the press
    // doesn't matter.
    const bool previews = gBlendSet.PreviewDlog != OptionKeyIsDown();
    mBuffer.Clear();
    if ((previews && !RunPreview(mDB, job)) || !mDB)
        return false;
    mDB->UnselectAll();
    // Comes after the last point where the user can cancel, and before the first change to the
    // objects.
    mDB->SetUndo();
    job.BlendOurObjects(mDB, mFirst, *mSecond);
    mDB->InvalSelectionInfo();
    mWorking = false;
    return true;
}

// Draws what the previous pass found, then reads the pointer and looks for the second shape. After
// Escape, or if the drawing is gone, it leaves before touching `mSecond`.
BlendDraw::Typing BlendDraw::Step()
{
    mLoop.Scroll();
    Show();
    Platform::SetCursor(Fernworks::smallPlusCsr());
    mLoop.NewTGMouse(mCurrent);
    if (mLoop.Escaped() || !mDB)
        return Typing::none;
    const std::optional<TGObjectSpec> before = mSecond;
    TGObjectSpec second;
    // The first shape itself is refused, because the pointer is still on it when the drag begins.
    const bool isGood =
        PickOneObjS(mDB, mCurrent, second) && !(second == mFirst) && AcceptableBlendPick(*second);
    mSecond = isGood ? std::optional(second) : std::nullopt;
    // The steps are only computed when the pointer reaches another object.
    if (mSecond && !(before && *before == *mSecond)) {
        const BlendJob job(*mFirst, **mSecond, gBlendSet);
        // A pair that can't be blended clears the old steps, while the second shape stays
        // highlighted.
        mShown = job.CanBlend() ? job.Steps() : std::vector<BlendJob::Step>();
    }
    return Typing::none;
}

void BlendDraw::Show()
{
    mBuffer.Show([this](TGStrokeworks* env) {
        DrawObj(mDB, env, mFirst, kHiliteFillDraw);
        DrawScreenGuideLine(env, {mClick, mCurrent});
        if (!mSecond)
            return;
        DrawObj(mDB, env, *mSecond, kHiliteFillDraw);
        for (const BlendJob::Step& step : mShown)
            DrawObj(mDB, env, step.object, kStrongDraw);
    });
}

// The press and the highlight both use the unsnapped point, so the grid can't move the pick off an
// outline, and the highlighted shape is the one that a press takes.
const ProceduralTool kBlendTool({
    .id = fwBlendToolID,
    .name = "Blend Shapes",
    .tip = "Drag from one outline to another to draw the steps between them; release with Alt held to skip "
           "the preview.",
    .row = ToolRow::parallels,
    .place = 3,
    .image = ":/TessagramProTools/Tools/BlendShapes.svg",
    .type = TGToolType::worksOnSelection,
    .needs = ToolNeeds::object,
    .press = [](TGPtr<TGDB> db, TGPoint) { return BlendDraw(db).ToolDraw(db->UnsnappedPt()); },
    .preview =
        [](TGPtr<TGDB> db, TGStrokeworks* env) {
            if (TGObjectSpec object;
                PickOneObjS(db, db->UnsnappedPt(), object) && AcceptableBlendPick(*object))
                DrawObj(db, env, object, kHiliteFillDraw);
            ShowTipsNumber(db, env->Context(), nullptr, gBlendSet.TheDivs, db->UnsnappedPt());
        },
    .keepsDoubleClicks = true,
    .dock = [] { return std::vector{ToolDock::Number(gBlendSet.TheDivs)}; },
    .options =
        [](FWDialog& dialog) {
            aBlendSet& set = dialog.Edit(gBlendSet);
            dialog.Whole("Steps:", set.TheDivs, kLeastDivisions, kMostDivisions);
            dialog.check({"mPreviewDialogBtn", "Show a preview first"}, set.PreviewDlog);
            dialog.check({"mRectifyLinesBtn", "Keep lines from crossing"}, set.RectifyLines);
            dialog.radio({"mModeBtns", "Missing corners:"},
                         {{"Spread along the edges", 0}, {"Start from the nearest corner", 1}},
                         set.BunchedUp);
        },
    .help = {.purpose = "Draws the steps between two shapes: contours, stairs, a fan of lines.",
             .steps = {"Press on the first shape, and drag to the second shape.",
                       "Release, and set the steps in the preview."},
             .keys = {"Three steps draw two shapes in between.",
                      "If the shapes in between are twisted, shift the points in the preview.",
                      "Hold Alt when you release to skip the preview, or to see it if it is turned off in "
                      "the options."}},
});

} // namespace
