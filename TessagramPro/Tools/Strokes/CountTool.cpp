/*
 * Keeps a running count of the objects that the user clicks or drags across, without changing
 * them. Each press makes one Counting, which CatchDraw calls through the rules: Show previews the
 * total during a drag, and CountAll stores it in gCountTCount at the end. Both get their number
 * from After, so the preview and the result follow the same limits. The total outlives the press
 * and is also shown by the preview, the dock and the options.
 */
#include "BMUtilities/SystemExtensions.h"
#include "TessagramPro/Feedback/TipsSpec.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Tools/Strokes/CatchDraw.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGObject.h"

namespace {

// Fits in a short, so the narrowing in After loses nothing.
constexpr short kMostCounted = 32766;

short gCountTCount = 0; // not stored, since the user will count something else next time

class Counting
{
public:
    explicit Counting(TGPtr<TGDB> db) : mDB(db) {}

    bool CountAll(size_t objects);
    /// Shows what the count would be, and plays a sound when that changes.
    void Show(TGStrokeworks* env, const CaughtObjects& objects, TGPoint pointer);

private:
    short After(size_t objects) const
    {
        // Calculates in long and clamps before narrowing, so that a large catch can't wrap around.
        // With a count of 3 and Alt held, 5 objects give -2, which becomes 0.
        const long change = long(objects) * (mSubtracts ? -1 : 1);
        return short(std::clamp(gCountTCount + change, 0L, long(kMostCounted)));
    }

    TGPtr<TGDB> mDB;
    // Read once when the press begins, so pressing or releasing Alt during the drag doesn't
    // reverse the direction.
    const bool mSubtracts = OptionKeyIsDown();
    // The number shown last, which starts at the stored count so that the first object caught
    // already makes a sound.
    short mShown = gCountTCount;
};

void DrawTheCount(TGStrokeworks* env, short count, TGPoint pointer)
{
    TipsSpec tip(QString::number(count), pointer, kCreamTips);
    tip.SetPlace(TipsSpec::kRightOfPoint, TipsSpec::kAbovePoint);
    tip.DrawTipsWindow(env, false);
}

bool Counting::CountAll(size_t objects)
{
    if (objects == 0) {
        PlayMissedPickSnd();
        return false;
    }
    const short before = std::exchange(gCountTCount, After(objects));
    // Differs only if the clamp cut something off. From 32760, 10 more objects give 32766, a
    // change of 6 instead of 10, so it beeps. Reaching the limit exactly still plays the normal
    // sound.
    if (std::abs(gCountTCount - before) != long(objects))
        BMU::TGSysBeep(); // the count has reached its limit
    else
        mSubtracts ? PlayDownCountSnd() : PlayUpCountSnd();
    CountTakenUp();
    return true;
}

void Counting::Show(TGStrokeworks* env, const CaughtObjects& objects, TGPoint pointer)
{
    // Compares totals, not objects, so exchanging one caught object for another is silent. With
    // Alt, catching more objects lowers the total and plays the down sound. The stored count isn't
    // touched here.
    const short before = std::exchange(mShown, After(objects.size()));
    if (mShown > before)
        PlayMiniUpCountSnd();
    else if (mShown < before)
        PlayMiniDownCountSnd();
    ShowCaught(mDB, env, objects);
    DrawTheCount(env, mShown, pointer);
}

/// Locked objects can be counted, but not objects on locked layers.
bool PickCountable(TGPtr<TGDB> db, TGPoint where, TGObjectSpec& found)
{
    // The layer test matches the default layer filter of the rules, so that a click and a drag
    // accept objects by similar standards.
    return PickOneObjS(db, where, found) && !LockedLayerOf(*found);
}

bool DoCountTool(TGPtr<TGDB> db, TGPoint)
{
    Counting counting(db);
    // CatchDraw expects a point that isn't snapped, so the point passed to this function is
    // ignored.
    const TGPoint click = db->UnsnappedPt();
    // The rules capture counting by reference, which works because ToolDraw finishes before this
    // function returns.
    return CatchDraw(
               db, {
                       .pick = [=](TGPoint at, TGObjectSpec& found) { return PickCountable(db, at, found); },
                       .click = [&](const TGObjectSpec&) { return counting.CountAll(1); },
                       .which = AllVisNonRefObjs,
                       .show = [&](TGStrokeworks* env, const CaughtObjects& objects,
                                   TGPoint pointer) { counting.Show(env, objects, pointer); },
                       .act = [&](const CaughtObjects& objects) { return counting.CountAll(objects.size()); },
                       .byLine = true,
                   })
        .ToolDraw(click);
}

const ProceduralTool kCountTool({
    .id = TGUUID::Literal("0c6c8a0e-43a4-4b0b-a1d6-0d2f5c1c7e42"),
    .name = "Count",
    .tip = "Click objects to count them. For several, press beside them, pause, and drag across them; Alt "
           "counts down.",
    .row = ToolRow::selection,
    .place = 7,
    .image = ":/TessagramPro/Tools/Count.svg",
    .type = TGToolType::worksOnSelection,
    .needs = ToolNeeds::object,
    .press = DoCountTool,
    .preview =
        [](TGPtr<TGDB> db, TGStrokeworks* env) {
            // Highlights only what a click would count. The number is drawn even when nothing is
            // under the pointer, and is the current count, not the next one.
            if (TGObjectSpec object; PickCountable(db, db->UnsnappedPt(), object))
                ShowCaught(db, env, {object});
            DrawTheCount(env, gCountTCount, db->UnsnappedPt());
        },
    .cursor =
        [] { SetToolCursor(GetModKeys() == kOptionOnly ? Fernworks::minusCsr() : Fernworks::addCsr()); },
    .keepsDoubleClicks = true, // two quick clicks count twice
    .dock = [] { return std::vector{ToolDock::Number(gCountTCount)}; },
    .options = [](FWDialog& dialog) { dialog.Whole("Count:", dialog.Edit(gCountTCount), 0, kMostCounted); },
    .help =
        {.purpose = "Counts doors, lights or bolts without changing the drawing.",
         .steps = {"Click each object. The count is shown beside the pointer.",
                   "For several, press beside them, pause, and drag across them."},
         .keys =
             {"Hold Alt to count down.",
              "To start again from 0 or from another number, click the number at the bottom of the window.",
              "Objects on locked layers are not counted."}},
});

} // namespace
