// Rounds the corner between two objects.

#include "Strokeworks/TGStrokeworks.h"
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Feedback/ShowTips.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "TessagramPro/Tools/Corners/CornerPictures.h"
#include "TessagramPro/Tools/Corners/CornerPieces.h"
#include "TessagramPro/Tools/Corners/CornerStroke.h"
#include "TessagramPro/Tools/Corners/FilletJob.h"
#include "TessagramPro/Tools/Corners/RadiusFromCircle.h"
#include "TessagramPro/Tools/Strokes/CatchDraw.h"
#include "TessagramPro/Typing/FernEdit.h"
#include "TessagramPro/Typing/ShowLocRec.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/LengthText.h"

namespace {

// Mode 0 takes the radius from the settings. In the other mode, a third point sets it.
bool IsFixed()
{
    return gFillet2DTMode.TheMode() == 0;
}

// The caller must set pick.where first. The pick may hold an object even if the result is false,
// because CanFillet is asked only after picking.
bool PickForFillet(CornerPick& pick)
{
    return pick.object.PickObjDeep(pick.where) && CanFillet(pick.Object());
}

void ShowArc(TGPtr<TGDB> db, TGStrokeworks* env, const TGObject& arc)
{
    if (arc.EmptyObject())
        return;
    FrameArcStartEndLines(db, env, arc);
    FrameItem(env, arc);
}

// Two picks are enough for a fixed radius, so the second click places the arc. Otherwise that
// click only settles the pair, and FollowPointer tracks one more point for the radius.
class FilletDraw : public PickTwoDraw
{
public:
    using PickTwoDraw::PickTwoDraw;

private:
    bool PickAt(CornerPick& pick) override { return PickForFillet(pick); }
    // The job is made anew for each drawing because the second pick changes with the pointer.
    // Without a fixed radius there is nothing to preview yet.
    void DrawResult(TGStrokeworks* env) const override
    {
        if (IsFixed())
            ShowArc(mDB, env, FilletJob(mDB, gFillet2DSettings, mFirst, mSecond).Arc());
    }
    // The job refers to mFirst and mSecond instead of copying them, so neither may be picked again
    // until it is done. Without a corner there is no radius to follow, so even the interactive
    // mode goes straight to job.Place, which beeps and returns false.
    bool Place() override
    {
        const FilletJob job(mDB, gFillet2DSettings, mFirst, mSecond);
        return IsFixed() || !job.HasCorner() ? job.Place() : FollowPointer(job);
    }
    bool FollowPointer(const FilletJob& job);
    void ShowFilletRadius(FernEdit& edit, double radius) const;
};

/// The arc follows the pointer until the next click.
bool FilletDraw::FollowPointer(const FilletJob& job)
{
    // Starting at the second pick gives the first pass a radius before the mouse is read.
    TGPoint pointer = mSecond.where;
    bool shift = false;
    double radius = job.RadiusAt(pointer, shift);
    FernEdit edit(mDB);
    edit.SetList(ListForBoth(mDB, mFirst, mSecond));
    edit.SetUpLength(GetTessagramProLocalizedCStr255(u"Edit - Fillet"_qs),
                     GetTessagramProLocalizedCStr255(u"Radius:"_qs));
    // Each pass draws the arc for the current radius and pointer, and only then reads the mouse.
    // The radius has to be updated before TypeOnTab: that way the edit starts with the value at
    // the pointer, and a typed value isn't overwritten by RadiusAt in the same pass.
    const Ending ending = TrackNextPoint([&] {
        const TGObject arc = job.Arc(radius, pointer);
        mLoop.Scroll();
        mBuffer.Show([&](TGStrokeworks* env) {
            DrawPick(env, mFirst);
            DrawPick(env, mSecond);
            ShowArc(mDB, env, arc);
        });
        // Passes 0 if the radius doesn't fit, so that no length is shown for an arc that can't be
        // drawn.
        ShowFilletRadius(edit, arc.EmptyObject() ? 0 : radius);
        mLoop.NewTGMouseS(shift, pointer);
        if (mLoop.Escaped())
            return Typing::none;
        radius = job.RadiusAt(pointer, shift);
        return TypeOnTab([&] { return edit.EditLength(radius); });
    });
    // A click where no arc fits ends quietly. After a typed radius that doesn't fit, job.Place is
    // still called and beeps.
    if (ending == Ending::cancelled || (ending == Ending::pointed && job.Arc(radius, pointer).EmptyObject()))
        return false;
    return job.Place(radius, pointer);
}

// If nothing fits, only the readout changes, to "####"; the edit isn't given the 0.
void FilletDraw::ShowFilletRadius(FernEdit& edit, double radius) const
{
    const bool fits = radius > 0;
    ShowLocRec(mDB, kShowLength, fits ? UnitsToString(edit.GetUnits(), radius) : u"####"_qs);
    if (fits)
        edit.ShowLength(radius);
}

// Alt turns the press into copying a radius, and no fillet is made. Otherwise CatchDraw decides
// between two gestures: clicking the objects one by one with FilletDraw, or dragging a stroke
// across both with CornerStroke.
bool DoFillet2DTool(TGPtr<TGDB> db, TGPoint click)
{
    if (OptionKeyIsDown())
        return TakeRadiusFromCircle(db, gFillet2DSettings.TheRadius, gFillet2DSettings.OnPRadius,
                                    &gFillet2DTMode);
    // FilletJob can't be copied, but it can be returned here because the result is built directly
    // in the caller. It refers to the two picks, so it must not outlive them; the actions below
    // use it up within one expression.
    const auto job = [db](const CornerPick& first, const CornerPick& second) {
        return FilletJob(db, gFillet2DSettings, first, second);
    };
    const CornerAction action{
        .show = [=](TGStrokeworks* env, const CornerPick& first,
                    const CornerPick& second) { ShowArc(db, env, job(first, second).Arc()); },
        .place = [=](const CornerPick& first,
                     const CornerPick& second) { return job(first, second).Place(); }};
    // Hands over the object even if it can't be filleted; the return value alone tells whether it
    // counts.
    const auto pick = [db](TGPoint where, TGObjectSpec& object) {
        CornerPick pick(db);
        pick.where = where;
        const bool found = PickForFillet(pick);
        object = pick.object.TheObjS();
        return found;
    };
    // A stroke has no third point that could set a radius, so a pause starts one only if the
    // radius is fixed. In the other mode the callback returns false.
    return CatchDraw(
               db, {.pick = pick,
                    .click = [=](const TGObjectSpec&) { return FilletDraw(db).ToolDraw(click); },
                    .pause =
                        [=](TGPoint start) { return IsFixed() && CornerStroke(db, action).ToolDraw(start); }})
        .ToolDraw(db->UnsnappedPt());
}

void Preview(TGPtr<TGDB> db, TGStrokeworks* env)
{
    if (OptionKeyIsDown()) // a click copies the radius of a circle
        return;
    // Picks with the unsnapped point and the same test as the press, so that the highlighted
    // object is the one a click would take.
    CornerPick pick(db);
    pick.where = db->UnsnappedPt();
    if (PickForFillet(pick))
        DrawObj(db, env, pick.Object(), kHiliteFillDraw);
    // In the interactive mode there is no radius to show before two objects are picked.
    if (IsFixed())
        ShowTipsLength(db, env->Context(), nullptr, ScaleToGlobal(db, gFillet2DSettings.Radius(db)),
                       pick.where);
}

const ProceduralTool kTool({
    .id = fwFilletToolID,
    .name = "Fillet and Trim",
    .tip = "Click [one side of the corner to round], then [the other side], and [where the arc goes, if the "
           "radius is not fixed]. Only lines are trimmed; Alt-click uses a circle's radius.",
    .row = ToolRow::corners,
    .place = 1,
    .image = ":/TessagramPro/Tools/FilletAndTrim.svg",
    .needs = ToolNeeds::shapeToChange,
    .mode = &gFillet2DTMode,
    .press = DoFillet2DTool,
    .preview = Preview,
    .cursor = [] { SetToolCursor(OptionKeyIsDown() ? Fernworks::pickleFork() : Fernworks::targetCsr()); },
    .dock =
        [] {
            // The direction and trim switches work on the same record that each new FilletJob
            // receives, so a change applies from the next job on.
            return std::vector{
                ToolDock::Segments(kInteractiveFixed, ToolMode(gFillet2DTMode)),
                ToolDock::Segments(kFilletDirection, TrueFirst(gFillet2DSettings.OutsideFillet)),
                ToolDock::Segments(kFilletTrim, TrueFirst(gFillet2DSettings.TrimItems))};
        },
    .options =
        [](FWDialog& dialog) {
            // The field for the radius gets both the scaled length and the length on paper, with
            // ToScale telling which one is meant.
            FilletRec& set = dialog.Edit(gFillet2DSettings);
            dialog.InteractiveOrFixed(gFillet2DTMode);
            dialog.ScaledLength("Radius:", set.ToScale, set.TheRadius, set.OnPRadius, set.SizeUnit);
        },
    .help =
        {.purpose = "Rounds the corner between two lines, circles, arcs or shapes, or of one shape.",
         .picture = PictureFillet,
         .steps = {"Click two objects, or two sides of one shape.",
                   "If the radius is not fixed, move the pointer to set it, and click again."},
         .keys = {"Alt-click a circle to use its radius.",
                  "If the radius is not fixed, hold Shift to use the radius in the options, or press Tab to "
                  "type it.",
                  "With a fixed radius, you can also press beside two lines, pause, and drag across both.",
                  "At the bottom of the window, choose on which side the arc goes, and whether to trim the "
                  "lines."}},
});

} // namespace
