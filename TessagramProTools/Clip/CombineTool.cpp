// Combines two shapes, a chain of shapes, or all shapes in a marquee.

#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramProTools/Clip/ClipHelp.h"
#include "TessagramProTools/Clip/CombineDraw.h"
#include "TessagramProTools/Clip/CombineMachine.h"
#include "TessagramProTools/Clip/ShapesMarquee.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGGesture.h"
#include "Tessagramdb/Operations/StoreObjects.h"

namespace {

enum aClickChoice : qint32 { kTwoClicks, kMultipleClicks, kMarquee };

struct CombineRec : SettingsRecord<CombineRec>
{
    aClickChoice TheClickChoice = kTwoClicks;

    // The two constants are the first and last choices, so they must change along with the ends of
    // aClickChoice.
    void Keys(SettingKeys& key) { key("TheClickChoice", TheClickChoice, kTwoClicks, kMarquee); }
} gCombineSet;
const StoredSetting kStored("CombineSet", gCombineSet);

// Extends a single union to a chain. The joined area stays in the base class as the first shape,
// so each further click only has to supply a new mSecond.
class CombineManyDraw : public CombineDraw
{
public:
    using CombineDraw::CombineDraw;

private:
    TPolyOp Operation() const override { return TPolyOp::Union; }

    /// Each added shape is an undo step of its own. Escape, or a click beside the shapes, ends the chain.
    bool Join() override
    {
        // If the first join fails, nothing has changed and no chain starts. The base class has
        // then already given the reason.
        if (!CombineDraw::Join())
            return false;
        // The choice is read from the settings before each round. With kTwoClicks the loop is
        // never entered and the tool ends after one join.
        while (gCombineSet.TheClickChoice == kMultipleClicks) {
            // The step has to begin before the next join changes the drawing, or both joins would
            // share one step.
            BeginNextStep(mDB);
            // TrackToNext must come first, because it sets the mSecond that Join combines. A click
            // on a shape that can't be joined ends the chain as well.
            if (TrackToNext() != Ending::pointed || !CombineDraw::Join())
                break;
        }
        // The first join succeeded, so the result is true however the chain ended.
        return true;
    }

    Ending TrackToNext()
    {
        // A copy is needed, since mSecondPt follows the pointer while the guide line has to keep
        // starting at the last click.
        const TGPoint start = mSecondPt;
        return TrackNextPoint([this, start] {
            mLoop.Scroll();
            Platform::SetCursor(Fernworks::targetCsr());
            // The picture is drawn from the pick of the previous round. The pointer is read and
            // the next shape picked only afterwards.
            mBuffer.Show([&](TGStrokeworks* env) {
                DrawResult(env);
                DrawScreenGuideLine(mDB, env, start, mSecondPt);
            });
            mLoop.NewTGMouse(mSecondPt);
            // Without clearing the pick, the last shape would remain the second one after the
            // pointer has left it, and a click beside the shapes would join it.
            if (!mSecond.PickAllObjDeep(mSecondPt))
                mSecond.SetTheObjS({});
            return Typing::none;
        });
    }
};

/// The shapes stay in the drawing, below the combined outline.
class CombineRectDraw : public ShapesMarquee
{
public:
    using ShapesMarquee::ShapesMarquee;

private:
    std::vector<TGObject> ResultOf(const CaughtObjects& shapes) const override
    {
        TGObject tool(TGObjectType::poly);
        // This object is never placed. It only serves to read the current fill color of the tool,
        // and the rest of the look comes from FilledOutline.
        ApplyToolAttributesToObject(tool);
        return CombineMachine(shapes).Outlines(FilledOutline(tool.FillColor()));
    }
};

const ProceduralTool kCombineTool({
    .id = fwCombineToolID,
    .name = "Combine, Many",
    .tip = "Drag from one outline to another to combine the shapes. To combine more shapes, choose Multiple "
           "Clicks or Marquee at the bottom of the window.",
    .row = ToolRow::knife,
    .place = 4,
    .image = ":/TessagramProTools/Tools/CombineMany.svg",
    .type = TGToolType::worksOnSelection,
    .capabilities = kControlsOfAShape,
    .needs = ToolNeeds::shapeToChange,
    .press =
        [](TGPtr<TGDB> db, TGPoint click) {
            // Both kinds of drag are created anew for each press, so a change of TheClickChoice
            // takes effect at the next press.
            return gCombineSet.TheClickChoice == kMarquee ? PressWith<CombineRectDraw>(db, click)
                                                          : PressWith<CombineManyDraw>(db, click);
        },
    .preview =
        [](TGPtr<TGDB> db, TGStrokeworks* env) {
            // A marquee starts at any point, not on a shape, so no shape is highlighted for it.
            if (gCombineSet.TheClickChoice != kMarquee)
                HiliteShapeAtPointer(db, env);
        },
    .cursor =
        [] {
            SetToolCursor(gCombineSet.TheClickChoice == kMarquee ? Fernworks::plusCsr()
                                                                 : Fernworks::targetCsr());
        },
    .dock = [] { return std::vector{ToolDock::Segments(kClickChoiceOrMarquee, gCombineSet.TheClickChoice)}; },
    .options =
        [](FWDialog& dialog) {
            dialog.Segments("Combine:", kClickChoiceOrMarquee, dialog.Edit(gCombineSet).TheClickChoice);
        },
    .help = {.purpose = "Combines several shapes into one.",
             .picture = DrawCombineHelp,
             .steps = {"Press on a shape.",
                       "Drag to another shape whose outline crosses the first, or click it.",
                       "With Multiple Clicks, click more shapes. Click beside them to finish."},
             .keys = {"With Marquee, drag a frame around the shapes. They stay, and one outline around all "
                      "that overlap is drawn over them, with the fill of the tool.",
                      "A space enclosed by the shapes stays empty."}},
});

} // namespace
