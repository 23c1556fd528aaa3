// Ends a line, arc, open polygon or curve on another object, or both on each other.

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

ToolModeRec gTrimToolMode; ///< 1: both objects go to their crossing
bool gTrimOptClick = true;
bool gTrimClickPause = true;
const StoredSetting kMode("TrimToolMode", gTrimToolMode, 0);
const StoredSetting kOptClick("TrimOptClick", gTrimOptClick);
const StoredSetting kClickPause("TrimClickPause", gTrimClickPause);

class TrimStroke : public StrikeToEdge
{
public:
    using StrikeToEdge::StrikeToEdge;

private:
    void DrawResult(TGStrokeworks* env) override { Trims().DrawNewObjects(mDB, env); }
    bool GoToEdge() override { return Trims().Place(mDB); }

    TrimObjList Trims() const
    {
        const TrimJob job(mDB, mEdge.TheObjS(), mEdgePt);
        TrimObjList results;
        for (const aTrimObjRec& struck : StruckBesideEdge())
            job.TrimObject(struck.object, struck.crossPt, results);
        return results;
    }
};

class TrimDraw : public ObjectToObject
{
public:
    using ObjectToObject::ObjectToObject;

private:
    bool TakesFirst() const override { return AcceptableTrimToolPick(mFirst); }
    bool PressBeside() override
    {
        if (gTrimClickPause && PressPauses(mFirstPt))
            mWorking = !TrimStroke(mDB).ToolDraw(mFirstPt);
        return !mWorking;
    }

    bool TrimsBoth() const { return mOption != (gTrimToolMode.TheMode() == 1); }
    void SetOurCursor() const override
    {
        Platform::SetCursor(TrimsBoth() ? Fernworks::trimTwoTarget() : Fernworks::trimOneTarget());
    }

    TrimObjList Trims(TrimJob::Choice choice = {}) const
    {
        TrimJob job(mDB, mSecond.TheObjS(), mSecondPt);
        job.ChooseBy(std::move(choice));
        TrimObjList results;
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
        return Trims([this](const std::vector<TGPoint>& points) { return ChoosePoint(points); }).Place(mDB);
    }
};

bool DoTrimTool(TGPtr<TGDB> db, TGPoint click)
{
    if (gTrimOptClick && GetModKeys() == kOptionOnly)
        return TrimStroke(db).ToolDraw(UnsnappedClick(db, click));
    return TrimDraw(db).ToolDraw(click);
}

void SetTrimToolCursor()
{
    if (gTrimOptClick && GetModKeys() == kOptionOnly)
        SetToolCursor(Fernworks::smear());
    else
        SetToolCursor(gTrimToolMode.TheMode() == 1 ? Fernworks::trimTwoTarget() : Fernworks::trimOneTarget());
}

const ProceduralTool kTrimTool({
    .id = fwTrimToolID,
    .name = "Trim, Drag",
    .tip = "Drag from the part that is to stay to its edge; Alt on the way trims both, Ctrl asks where. Alt "
           "at the press, or a pause on empty paper, strikes across many. An open polygon is cut back, or "
           "lengthened, at the end that you press.",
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
            if (!OptionKeyIsDown())
                HiliteAtPointer(db, env, AcceptableTrimToolPick);
        },
    .cursor = SetTrimToolCursor,
    .dock = [] { return std::vector{ToolDock::Segments(kTrimBoth, ToolModeStd(gTrimToolMode))}; },
    .options =
        [](FWDialog& dialog) {
            dialog.Segments("Trim:", TrimBtn, ToolModeStd(dialog.Edit(gTrimToolMode)));
            dialog.check({"mOptionClickBtn", "Alt draws a line across many objects"},
                         dialog.Edit(gTrimOptClick));
            dialog.check({"mClickPauseBtn", "So does a press on empty paper that pauses"},
                         dialog.Edit(gTrimClickPause));
        },
    .help = {.purpose = "Ends a line, arc, open polygon or curve on another object, or lengthens it to "
                        "there.",
             .picture = DrawTrimHelp,
             .steps = {"Press on the object, on the part that is to stay.", "Drag to the edge, or click it."},
             .keys = {"An open polygon is cut back, or lengthened, at the end that you press.",
                      "Hold Alt on the way to end both objects on each other, or for one where both is set.",
                      "Hold Ctrl when you let go, and click the crossing that you mean.",
                      "For many at once hold Alt, or press on empty paper and pause, and draw a line across "
                      "them. Then click the edge. What the line crosses stays on that side.",
                      "Tap Shift to change between one and both."}},
});

} // namespace
