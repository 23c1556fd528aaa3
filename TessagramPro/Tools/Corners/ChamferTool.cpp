// Cuts off the corner between two lines, or a corner of a shape.

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/ShowTips.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "TessagramPro/Text/UnitText.h"
#include "TessagramPro/Tools/Corners/ChamferJob.h"
#include "TessagramPro/Tools/Corners/CornerPictures.h"
#include "TessagramPro/Tools/Corners/CornerStroke.h"
#include "TessagramPro/Tools/Strokes/CatchDraw.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/LengthText.h"

namespace {

// Decides for the preview, the clicks and the press alike, so that what lights up under the
// pointer is what a click accepts. Go by the return value: an object of another type has already
// been put in `object` when this returns false.
bool PickForChamfer(TGPtr<TGDB> db, TGPoint where, TGObjectSpec& object)
{
    return PickOneObjS(db, where, object) && CanChamfer(object);
}

void ShowEdge(TGPtr<TGDB> db, TGStrokeworks* env, const CornerPick& first, const CornerPick& second)
{
    // A new job for each redraw takes in the current settings and pointer. Place builds its job
    // from the same input, so the edge shown is the one that will be placed. If the lengths don't
    // fit, nothing is drawn.
    if (const TGObject edge = ChamferJob(db, gChamfer2DSettings, first, second).Edge(); !edge.EmptyObject())
        FrameItem(env, edge);
}

// Makes a chamfer from two separate picks; the base class does the tracking, and the overrides say
// what may be picked, when two picks belong together, and what to show and place.
class ChamferDraw : public PickTwoDraw
{
public:
    using PickTwoDraw::PickTwoDraw;

private:
    bool PickAt(CornerPick& pick) override
    {
        TGObjectSpec object;
        const bool found = PickForChamfer(mDB, pick.where, object);
        // Set whether or not the object was accepted, so that the pick doesn't hold on to the
        // object from an earlier pointer position.
        pick.object.SetTheObjS(object);
        return found;
    }
    /// While the pointer is still crossing the first line, there is no pair, and a release must not beep.
    bool IsAPair() const override
    {
        // One rectangle or polygon may be picked twice, since two of its sides meet in a corner;
        // one line has none. A line and a shape do count as a pair here, but ChamferJob finds no
        // edge for them, so Place beeps.
        const bool same = mFirst.object.TheObjS() == mSecond.object.TheObjS();
        return !same || mFirst.Object().ObjectType() != TGObjectType::line;
    }
    void DrawResult(TGStrokeworks* env) const override { ShowEdge(mDB, env, mFirst, mSecond); }
    bool Place() override { return ChamferJob(mDB, gChamfer2DSettings, mFirst, mSecond).Place(); }
};

bool DoChamferTool(TGPtr<TGDB> db, TGPoint click)
{
    // The same two functions that ChamferDraw uses, so a drag across both lines gives the same
    // result as two clicks at its ends.
    const CornerAction action{.show = [db](TGStrokeworks* env, const CornerPick& first,
                                           const CornerPick& second) { ShowEdge(db, env, first, second); },
                              .place =
                                  [db](const CornerPick& first, const CornerPick& second) {
                                      return ChamferJob(db, gChamfer2DSettings, first, second).Place();
                                  }};
    // A press on a suitable object goes on to ChamferDraw, and one that pauses beside the lines to
    // CornerStroke. The handlers hold copies of the database pointer, the click and the action, so
    // they don't depend on the locals of this function.
    return CatchDraw(db, {.pick = [db](TGPoint where,
                                       TGObjectSpec& object) { return PickForChamfer(db, where, object); },
                          .click = [=](const TGObjectSpec&) { return ChamferDraw(db).ToolDraw(click); },
                          .pause = [=](TGPoint start) { return CornerStroke(db, action).ToolDraw(start); }})
        .ToolDraw(db->UnsnappedPt());
}

QString SizeText(TGPtr<TGDB> db)
{
    const TGUnitRecord units = GetUnitsSafe(db);
    // The stored length goes through the same conversion as in SetCut before it becomes text.
    const auto length = [&](double global) { return UnitsToString(units, ScaleToLocal(db, global)); };
    const ChamferRec& set = gChamfer2DSettings;
    return length(set.Length1) + u" x "_qs +
           (set.LgtAndAng ? OpeningToString(set.TheAngle, units) : length(set.Length2));
}

void Preview(TGPtr<TGDB> db, TGStrokeworks* env)
{
    // Only an object that can be chamfered lights up, but the sizes are shown beside the pointer
    // in either case.
    if (TGObjectSpec object; PickForChamfer(db, db->UnsnappedPt(), object))
        DrawObj(db, env, object, kHiliteFillDraw);
    ShowTipsStr(db, env, SizeText(db), db->UnsnappedPt());
}

void ShowOptions(FWDialog& dialog)
{
    // The conditions below capture this record by reference, so they see the current choice each
    // time they are asked. Just one of the angle and the second length is visible; the hidden one
    // keeps its value.
    ChamferRec& set = dialog.Edit(gChamfer2DSettings);
    dialog.GlobalLength("Length:", set.Length1, LengthSign::aboveZero);
    dialog.Segments(kChamferSize, TrueFirst(set.LgtAndAng));
    dialog.Opening("Angle:", set.TheAngle).VisibleWhen([&set] { return set.LgtAndAng; });
    dialog.GlobalLength("Second length:", set.Length2, LengthSign::aboveZero).VisibleWhen([&set] {
        return !set.LgtAndAng;
    });
}

// The order of the clicks matters when the two lengths differ: Length1 is measured on the side
// that is picked first, and Length2, or the length that follows from the angle, on the other.
const ProceduralTool kTool({
    .id = fwChamferToolID,
    .name = "Chamfer and Trim",
    .tip = "Click [one line or side of the corner to bevel], then [the other line or side]. For two lines, "
           "you can also press beside them, pause, and drag across both.",
    .row = ToolRow::corners,
    .place = 2,
    .image = ":/TessagramPro/Tools/ChamferAndTrim.svg",
    .needs = ToolNeeds::shapeToChange,
    .press = DoChamferTool,
    .preview = Preview,
    .cursor = [] { SetToolCursor(Fernworks::targetCsr()); },
    .dock =
        [] {
            // Both controls are tied to the global settings, which each new ChamferJob copies, so
            // a change counts from the next job on.
            return std::vector{ToolDock::Segments(kChamferTrim, TrueFirst(gChamfer2DSettings.TrimItems)),
                               ToolDock::Segments(kChamferSize, TrueFirst(gChamfer2DSettings.LgtAndAng))};
        },
    .options = ShowOptions,
    .help =
        {.purpose = "Bevels the corner between two lines, or of a rectangle or polygon.",
         .picture = PictureChamfer,
         .steps = {"Click the line on which to measure the first length.", "Click the other line or side."},
         .keys =
             {"To bevel the corner of two lines in one step, press beside them, pause, and drag across both.",
              "At the bottom of the window, choose a length and an angle, or two lengths, and whether to "
              "trim the lines."}},
});

} // namespace
