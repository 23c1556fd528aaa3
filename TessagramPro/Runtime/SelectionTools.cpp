/*
 * Decides from the held keys and the number of selected objects whether a press runs the tool's
 * gesture, selects objects or is refused. The cursor and the hover feedback are chosen by the same
 * key combinations, so a change to the cases of the press has to be repeated in both. A counter of
 * refused Alt-clicks outlives the single press and leads to the tool's help.
 */
#include "TessagramPro/Runtime/SelectionTools.h"

#include "TessagramPro/Feedback/TickleJob.h"
#include "TessagramPro/Operations/FernSelection.h"
#include "TessagramPro/Operations/ObjectFilters.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolLoop.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"

namespace {

/// Number of Alt-clicks in a row with nothing selected.
short gMoveAlertStage = 0;

bool Complain(TGPtr<TGDB> db)
{
    constexpr short kPatience = 3;
    if (gMoveAlertStage > 0)
        BMU::TGSysBeep(); // GaspForUser also beeps, so there are two beeps from the second time on
    GaspForUser(db, Fernworks::astonishedGirl());
    // Runs 0, 1, 2 and back to 0: the third refused click brings the help, and the fourth beeps
    // only once again.
    gMoveAlertStage = (gMoveAlertStage + 1) % kPatience;
    if (gMoveAlertStage == 0 && db)
        ShowToolHelp(db);
    return false;
}

/// If all selected objects are locked, refuses at once. Otherwise the user would make a gesture without a
/// preview first.
bool WorkOnSelection(TGPtr<TGDB> db, const std::function<bool()>& work)
{
    // The first match is enough, so a selection of locked objects with one unlocked among them
    // still starts the gesture.
    const bool anyIsFree = TGObjectIterator(db, false, SelectedUnlockedObjects, RequestedLayers).Next();
    if (anyIsFree)
        return work();
    SayUntilNextPress(HowManyStay(db->CalcSelectNum(), u"locked object"_qs));
    return GaspForUser(db, Fernworks::astonishedGirl());
}

} // namespace

bool HasSelection(TGPtr<TGDB> db)
{
    // No drawing counts as no selection, so the result of ActiveDrawingWindow() can be passed
    // without a check.
    return db && db->GetSelectionInfo()->Count() > 0;
}

bool PressWithSelectionTool(TGPtr<TGDB> db, const SelectionPress& press, ModKeys keys)
{
    long count = long(db->CalcSelectNum());
    // A press that finds a selection restarts the count, whichever keys are held.
    if (count > 0)
        gMoveAlertStage = 0;
    switch (keys) {
    case kNoModKeys:
    case kCommandOnly:
        return count > 0 ? WorkOnSelection(db, press.plain) : SelectAnObject(db, db->UnsnappedPt(), count);
    case kOptionOnly:
        return count > 0 ? WorkOnSelection(db, press.withOption) : Complain(db);
    case kShiftOnly:
        return SelectMoreObjects(db, db->UnsnappedPt(), count);
    default:
        return false;
    }
}

void SetSelectionToolCursor(const QCursor& own)
{
    const bool hasSelection = HasSelection(ActiveDrawingWindow());
    switch (GetModKeys()) {
    case kNoModKeys:
    case kCommandOnly:
        // Without a selection the press would pick an object, hence the arrow instead of the
        // tool's own cursor.
        return Platform::SetCursor(hasSelection ? own : Qt::ArrowCursor);
    case kOptionOnly:
        return Platform::SetCursor(hasSelection ? Fernworks::pickleFork() : Fernworks::sadGirl());
    case kShiftOnly:
        return Platform::SetCursor(Qt::ArrowCursor);
    case kShiftCommand:
    case kShiftOption:
        return SetFallOutCursor(hasSelection ? own : Qt::ArrowCursor);
    default:
        return;
    }
}

void HoverWithSelectionTool(TGPtr<TGDB> db, bool active,
                            const std::function<void(TGStrokeworks*, TGPoint)>& draw)
{
    TickleJob job(db, active);
    if (!active)
        return job.ClearDrawing();
    // Only the keys that lead to `plain` in PressWithSelectionTool get a preview.
    if (const ModKeys keys = GetModKeys(); !draw || (keys != kNoModKeys && keys != kCommandOnly))
        return job.CleanUpDrawing();
    job.Show([&](TGStrokeworks* env) { draw(env, db->UnsnappedPt()); });
}

double WholeSteps(double whole, double step)
{
    constexpr double kRounding = 1e-6;
    // The tolerance is a fraction of one step: 0.3 / 0.1 gives 2.9999999999999996, which would be
    // cut to 2 without it and becomes 3. The sign is dropped, so -90 in steps of 30 also gives 3.
    return std::trunc(std::abs(whole / step) + kRounding);
}
