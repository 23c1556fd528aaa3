// Trims or extends a line, arc, open polygon or curve to another object, or both to each other.

#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Tools/Strokes/ObjectToObject.h"
#include "TessagramPro/Tools/Strokes/StrikeToEdge.h"
#include "TessagramProTools/Trim/TrimHelp.h"
#include "TessagramProTools/Trim/TrimJob.h"
#include "TessagramProTools/Trim/TrimPicks.h"

namespace {

ToolModeRec gTrimToolMode; ///< 1: both objects end at their intersection
bool gTrimOptClick = true;
bool gTrimClickPause = true;
const StoredSetting kMode("TrimToolMode", gTrimToolMode, 0);
const StoredSetting kOptClick("TrimOptClick", gTrimOptClick);
const StoredSetting kClickPause("TrimClickPause", gTrimClickPause);

// Trims all objects that a stroke crossed to the edge that is chosen after it. Preview and
// placement both use Trims, so what is placed is what was shown.
class TrimStroke : public StrikeToEdge
{
public:
    using StrikeToEdge::StrikeToEdge;

private:
    void DrawResult(TGStrokeworks* env) override { Trims().DrawNewObjects(mDB, env); }
    bool GoToEdge() override { return Trims().Place(mDB); }

    TrimObjList Trims() const
    {
        // Made anew for each call, since the edge and the point on it may have changed since the
        // last one.
        const TrimJob job(mDB, mEdge.TheObjS(), mEdgePt);
        TrimObjList results;
        // Each object keeps the part where the stroke crossed it. The changes go into one list, so
        // they are placed together.
        for (const aTrimObjRec& struck : StruckBesideEdge())
            job.TrimObject(struck.object, struck.crossPt, results);
        return results;
    }
};

// The first object is the one to trim, the second is the edge. If the press hits no object, the
// work may pass to a TrimStroke.
class TrimDraw : public ObjectToObject
{
public:
    using ObjectToObject::ObjectToObject;

private:
    bool TakesFirst() const override { return AcceptableTrimToolPick(mFirst); }
    bool PressBeside() override
    {
        // If the setting is off, the pause is not even tested. Otherwise the stroke runs to its
        // end within this call, and its result decides whether this tool is done too.
        if (gTrimClickPause && PressPauses(mFirstPt))
            mWorking = !TrimStroke(mDB).ToolDraw(mFirstPt);
        return !mWorking;
    }

    // The key reverses the mode. In mode 1, both are trimmed without it and one with it. In any
    // other mode, one is trimmed without it and both with it.
    bool TrimsBoth() const { return mOption != (gTrimToolMode.TheMode() == 1); }
    void SetOurCursor() const override
    {
        Platform::SetCursor(TrimsBoth() ? Fernworks::trimTwoTarget() : Fernworks::trimOneTarget());
    }

    // Without a choice, the intersection closest to the point on the second object counts. The
    // preview uses this, so the user is not asked while the pointer moves.
    TrimObjList Trims(TrimJob::Choice choice = {}) const
    {
        TrimJob job(mDB, mSecond.TheObjS(), mSecondPt);
        job.ChooseBy(std::move(choice));
        TrimObjList results;
        // The second object can be an edge even if it may not be changed, for example if it is
        // locked or in a group. Then only the first one is trimmed.
        if (TrimsBoth() && AcceptableTrimToolPick(mSecond))
            job.TrimBoth(mFirst.TheObjS(), mFirstPt, mSecond.TheObjS(), results);
        else
            job.TrimObject(mFirst.TheObjS(), mFirstPt, results);
        return results;
    }
    void DrawResult(TGStrokeworks* env) override { Trims().DrawNewObjects(mDB, env); }
    bool Join() override
    {
        if (!mCommand)
            return Trims().Place(mDB);
        // The job calls this function while it looks for the intersection, so the question appears
        // before anything is placed. If no point is chosen, there is nothing to place.
        return Trims([this](const std::vector<TGPoint>& points) { return ChoosePoint(points); }).Place(mDB);
    }
};

bool DoTrimTool(TGPtr<TGDB> db, TGPoint click)
{
    // Only this key alone starts the stroke. Together with another key, the usual drag from object
    // to object begins. The stroke starts at the unsnapped point, since where it crosses the
    // objects decides what remains.
    if (gTrimOptClick && GetModKeys() == kOptionOnly)
        return TrimStroke(db).ToolDraw(UnsnappedClick(db, click));
    return TrimDraw(db).ToolDraw(click);
}

void SetTrimToolCursor()
{
    // The same test as in DoTrimTool, so that the cursor tells which of the two a press will
    // start.
    if (gTrimOptClick && GetModKeys() == kOptionOnly)
        SetToolCursor(Fernworks::smear());
    else
        SetToolCursor(gTrimToolMode.TheMode() == 1 ? Fernworks::trimTwoTarget() : Fernworks::trimOneTarget());
}

const ProceduralTool kTrimTool({
    .id = fwTrimToolID,
    .name = "Trim, Drag",
    .tip = "Drag from the part to keep to the object to trim or extend it to; Alt while dragging trims both, "
           "Ctrl lets you choose the intersection. For several, Alt-drag across them, or press beside them, "
           "pause, and drag. Open polygons change at the end that you press.",
    .row = ToolRow::trim,
    .place = 1,
    .image = ":/TessagramProTools/Tools/Trim.svg",
    .type = TGToolType::worksOnSelection,
    .needs = ToolNeeds::shapeToChange,
    .mode = &gTrimToolMode,
    .modeCursors = {Fernworks::trimOneTarget, Fernworks::trimTwoTarget},
    .press = DoTrimTool,
    .preview =
        [](TGPtr<TGDB> db, TGStrokeworks* env) {
            // With the key down, a stroke may start anywhere, so no single object is highlighted
            // as the one to press.
            if (!OptionKeyIsDown())
                HiliteAtPointer(db, env, AcceptableTrimToolPick);
        },
    .cursor = SetTrimToolCursor,
    .dock = [] { return std::vector{ToolDock::Segments(kTrimBoth, ToolModeStd(gTrimToolMode))}; },
    .options =
        [](FWDialog& dialog) {
            // The dialog and the dock both offer the same mode, which TrimsBoth reads for each
            // drag.
            dialog.Segments("Trim:", TrimBtn, ToolModeStd(dialog.Edit(gTrimToolMode)));
            dialog.check({"mOptionClickBtn", "Hold Alt to drag across several objects"},
                         dialog.Edit(gTrimOptClick));
            dialog.check({"mClickPauseBtn", "Press beside them and pause to do the same"},
                         dialog.Edit(gTrimClickPause));
        },
    .help =
        {.purpose = "Trims or extends a line, an arc, an open polygon or a curve to another object.",
         .picture = DrawTrimHelp,
         .steps = {"Press on the part to keep.",
                   "Drag to the object to trim or extend it to, or click that object."},
         .keys = {"Open polygons are trimmed or extended at the end that you press.",
                  "Hold Alt while dragging to trim both objects, or only one if Trim Both Objects is chosen.",
                  "Hold Ctrl when you release, then click the intersection to use.",
                  "For several objects, Alt-drag across them on the parts to keep, or press beside them, "
                  "pause, and drag. Then click the object to trim or extend them to.",
                  "Tap Shift to switch between trimming one object and both."}},
});

} // namespace
