// Shortens or extends the clicked end by a fixed amount.

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Operations/ReplaceObjects.h"
#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Tools/Strokes/CaughtObjects.h"
#include "TessagramProTools/Nibble/NibbleJob.h"
#include "Tessagramdb/DB/TGDB.h"

namespace {

// The click, the preview, the cursor, the dock and the options share this one record, so they
// agree on the mode and the amounts.
aNibbleRec gNibble;
const StoredSetting kSets("NibbleSets", gNibble);

bool IsTrimming()
{
    // In mode 0 the right side is true, so a click trims unless Alt is down (true != true gives
    // false). In mode 1 it is false, so a click extends unless Alt is down. The key is read anew
    // at each call, which lets the user change over while the button is held.
    return OptionKeyIsDown() != (gNibble.Mode.TheMode() == 0);
}

// Tracks a single press. The loop only shows the result, and the drawing changes after it.
class DrawNibble : public BaseTool
{
public:
    using BaseTool::BaseTool;

    /// The end changes when the button is released.
    bool ToolDraw(TGPoint click) override
    {
        // Stays fixed during the loop. The loop updates click, but moving the pointer does not
        // choose another end; only the mode or Alt alters the result.
        const TGPoint where = UnsnappedClick(mDB, click);
        std::optional<Nibbled> nibbled;
        bool trims = false;
        // The body runs before the button is tested, so even a very short click has a result to
        // store.
        do {
            trims = IsTrimming();
            nibbled = NibbleAt(mDB, gNibble, trims, where);
            mBuffer.Show([&](TGStrokeworks* env) { ShowNibbled(mDB, env, nibbled); });
            mLoop.NewTGMouse(click);
        } while (mLoop.MouseDown());
        // Must come before the replacement, so that Escape leaves the drawing as it was.
        if (mLoop.Escaped())
            return false;
        if (nibbled) {
            // Stores what the last pass showed. The direction comes from the same pass, so the
            // sound fits the change even if Alt is let go at this moment.
            ReplaceObjects(mDB, {{nibbled->object, {nibbled->changed}}});
            trims ? PlaySnipSnd() : PlayExtendSnd();
        } else if (!MissedPick(mDB, where)) {
            return false;
        }
        mWorking = false;
        return true;
    }

    // Static, because the preview calls it without a DrawNibble. An empty result draws nothing.
    static void ShowNibbled(TGPtr<TGDB> db, TGStrokeworks* env, const std::optional<Nibbled>& nibbled)
    {
        if (!nibbled)
            return;
        ShowCaught(db, env, {nibbled->object});
        DrawObj(db, env, nibbled->changed, kWeakFillFrameDraw);
        ExplodePts(env, std::array{nibbled->end});
    }
};

const ProceduralTool kNibbleTool({
    .id = TGUUID::Literal("5c1e7a94-2f60-4d3b-9b18-e07f3a6d52c1"),
    .name = "Nibble",
    .tip = "Click near the end of a line, an arc or a witness line to trim it by a fixed amount. Alt extends "
           "it instead; tap Shift to switch between the two.",
    .row = ToolRow::trim,
    .place = 5,
    .image = ":/TessagramProTools/Tools/Nibble.svg",
    .type = TGToolType::worksOnSelection,
    .needs = ToolNeeds::shapeToChange,
    .takes = "Works on the ends of lines, arcs and witness lines",
    .mode = &gNibble.Mode,
    .modeCursors = {Fernworks::nibble, Fernworks::lengthen},
    .press = [](TGPtr<TGDB> db, TGPoint click) { return DrawNibble(db).ToolDraw(click); },
    .preview =
        [](TGPtr<TGDB> db, TGStrokeworks* env) {
            // Takes the unsnapped pointer, as the click does, so that the preview marks the end
            // that a click there would change.
            DrawNibble::ShowNibbled(db, env, NibbleAt(db, gNibble, IsTrimming(), db->UnsnappedPt()));
        },
    .cursor = [] { SetToolCursor(IsTrimming() ? Fernworks::nibble() : Fernworks::lengthen()); },
    .dock = [] { return std::vector{ToolDock::Segments(kTrimOrExtend, ToolModeStd(gNibble.Mode))}; },
    .options =
        [](FWDialog& dialog) {
            aNibbleRec& set = dialog.Edit(gNibble);
            // Amounts start at -5, which means not set. This has to run before the rows below read
            // them.
            set.SetUnsetAmounts(dialog.db());
            dialog.Segments("Click to:", NibbleExtendBtn, ToolModeStd(set.Mode));
            const TGPtr<TGDB> db = dialog.db();
            // Changes go through SetToScale, not straight into the field, since an amount holds
            // two lengths that belong together. The inner lambdas refer to the amount in the
            // settings, which has to exist as long as the dialog's rows.
            const auto toScale = [db](aNibbleAmount& amount) {
                return FWNumber([&amount] { return amount.ToScale; },
                                [&amount, db](double length) { amount.SetToScale(db, length); });
            };
            const auto onPaper = [db](aNibbleAmount& amount) {
                return FWNumber([&amount] { return amount.OnPaper; },
                                [&amount, db](double length) { amount.SetOnPaper(db, length); });
            };
            dialog.ScaledLength({"mTrimAmt", "Trim by:"}, set.ToScale, toScale(set.Trim), onPaper(set.Trim),
                                set.SizeUnit);
            // Extend has two rows, and ToScale decides which one is visible. Both edit the same
            // amount.
            dialog.GlobalLength({"mExtendAmt", "Extend by:"}, toScale(set.Extend), LengthSign::aboveZero)
                .VisibleWhen([&set] { return set.ToScale; });
            dialog.PaperLength({"mOnPExtendAmt", "Extend by:"}, onPaper(set.Extend), set.SizeUnit)
                .VisibleWhen([&set] { return !set.ToScale; });
            dialog.button({"mResetBtn", "As in Dimensions"}, [&set, db] { set.TakeFromDimensions(db); });
        },
    .help = {.purpose = "Leaves a gap at the end of a line, or extends it a little.",
             .steps = {"Click near the end of a line, a dimension line, an arc or a witness line."},
             .keys = {"Alt does the opposite: it extends when a click trims.",
                      "Tap Shift to change what a click does.",
                      "Set the amounts in the options. At first, they are the same as for witness lines."}},
});

} // namespace
