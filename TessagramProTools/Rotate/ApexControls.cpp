/*
 * Shows and edits the center that the rotation tools share through gRotMode. The dock button, the
 * dialog rows, the hover feedback and the cursor read the same lock, so they change together. The
 * dialog gets the mode as a second record, besides the settings of the tool that opens it.
 */
#include "TessagramProTools/Rotate/ApexControls.h"

#include "TessagramPro/Dialogs/FWDialog.h"
#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Feedback/ShowTips.h"
#include "TessagramPro/Runtime/SelectionTools.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramProTools/Rotate/RotateSettings.h"
#include "Tessagramdb/DB/TGDB.h"

ToolDock::Row ApexLockButton()
{
    return ToolDock::Segments(kLockedApex, gRotMode.LockApexPt);
}

bool ApexIsLocked()
{
    return gRotMode.LockApexPt;
}

void AddRotationRows(FWDialog& dialog, bool& rotateItems)
{
    dialog.radio({"mRotateObjectsBtns", "Objects:"}, {{"Rotate", true}, {"Do not rotate", false}},
                 rotateItems);

    aRotModeRec& mode = dialog.Edit(gRotMode);
    // The coordinates count just for a locked apex, so both fields are disabled without the lock.
    const auto isLocked = [&mode] { return mode.LockApexPt; };
    dialog.Segments({"mRotModeButton", "Center:"}, LockedApexBtn, mode.LockApexPt);
    dialog.XCoordinate({"mXText", "X:"}, mode.ApexPt.h).EnabledWhen(isLocked);
    dialog.YCoordinate({"mYText", "Y:"}, mode.ApexPt.v).EnabledWhen(isLocked);
}

void HoverAboutApex(TGPtr<TGDB> db, bool active, const QString& tip)
{
    // Without a selection there is nothing to turn, so no ray is shown even if the apex is locked.
    const bool showsRay = gRotMode.LockApexPt && HasSelection(db);
    if (!showsRay && tip.isEmpty())
        return HoverWithSelectionTool(db, active, nullptr);
    // The lambda refers to local variables and to the tip of the caller, so it must be run before
    // this function returns.
    HoverWithSelectionTool(db, active, [&](TGStrokeworks* env, TGPoint pointer) {
        if (showsRay)
            DrawScreenGuideLine(db, env, gRotMode.ApexPt, pointer);
        if (!tip.isEmpty())
            ShowTipsStr(db, env, tip, pointer);
    });
}

void SetRotateToolCursor()
{
    SetSelectionToolCursor(gRotMode.LockApexPt ? Fernworks::smallPlusCsr() : Fernworks::ctrRotation());
}
