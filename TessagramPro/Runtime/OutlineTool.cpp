/*
 * Gives outline tools their common behavior for presses, hovering and the cursor, chosen by the
 * modifier keys; what differs between tools comes in through the function pointers. Edit and
 * ShowWhatCanBeEdited apply the same three tests to the object under the pointer: it is picked,
 * ToolMayChange accepts it, and canEdit accepts it. They must stay in step, or the highlight would
 * promise an edit that the press refuses.
 */
#include "TessagramPro/Runtime/OutlineTool.h"

#include "BMUtilities/SystemExtensions.h"
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/TickleJob.h"
#include "TessagramPro/Operations/ConversionClicks.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGObject.h"

bool OutlineTool::Press(TGPtr<TGDB> db, TGPoint click) const
{
    switch (KeysOfPress()) {
    case kNoModKeys:
    case kCommandOnly:
        return draw(db, click);
    case kOptionOnly:
        return Edit(db, click);
    case kShiftOnly:
    case kShiftCommand:
        return FallOutOnShiftClick();
    case kShiftOption:
        // Conversion looks for the object at the unsnapped position, since snapping could move the
        // click away from the object under the pointer.
        return DoConvertObject(db, UnsnappedClick(db, click), convert);
    // Option with Command, with or without Shift, is left to the caller.
    default:
        return false;
    }
}

bool OutlineTool::Edit(TGPtr<TGDB> db, TGPoint click) const
{
    TGObjectSpec picked;
    // The unsnapped click is for picking; edit below receives the click as it came.
    if (!PickOneObjS(db, UnsnappedClick(db, click), picked))
        PlayMissedPickSnd();
    else if (ToolMayChange(picked) && canEdit(picked))
        return edit(db, click, picked);
    else {
        BMU::TGSysBeep();
        // The remark names what the tool takes just when the kind of object is the reason. An
        // object that canEdit accepts was refused by ToolMayChange, and a group is treated
        // likewise, so both get an empty text.
        const bool isOfItsKind = canEdit(picked) || picked->ObjectType() == TGObjectType::grp;
        SayWhyNotTaken(db, picked, isOfItsKind ? QString() : QString::fromLatin1(takes));
    }
    // A miss or a refusal also counts as handled, and so does not end in drawing.
    return true;
}

void OutlineTool::Hover(TGPtr<TGDB> db, bool active) const
{
    TickleJob job(db, active);
    if (!active)
        return job.ClearDrawing();
    // Highlights for Option alone, the one combination with which Press edits.
    if (GetModKeys() != kOptionOnly)
        return job.CleanUpDrawing();
    job.Show([&](TGStrokeworks* env) { ShowWhatCanBeEdited(db, env); });
}

void OutlineTool::ShowWhatCanBeEdited(TGPtr<TGDB> db, TGStrokeworks* env) const
{
    TGObjectSpec picked;
    // The order matters: picked is examined only after the pick has succeeded.
    if (PickOneObjS(db, db->UnsnappedPt(), picked) && ToolMayChange(picked) && canEdit(picked))
        DrawObj(db, env, picked, kHiliteFillDraw);
}

// Shift alone keeps the drawing cursor, as do the combinations that Press does not handle.
void OutlineTool::SetCursor()
{
    switch (GetModKeys()) {
    case kOptionOnly:
        return Platform::SetCursor(Qt::ArrowCursor);
    case kShiftOption:
        return Platform::SetCursor(Fernworks::yinYang());
    default:
        return SetBasicDrawingToolCursor();
    }
}
