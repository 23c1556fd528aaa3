/*
 * Holds the procedural form of the window tool and the feedback shown under the pointer before a
 * press. Feedback is redrawn from gWindSet on each update, and is cleared or cleaned up instead
 * when the tool is inactive or a modifier key is down.
 */
#include "TessagramDoorsWindows/Windows/WindowDraw.h"

#include "Strokeworks/TGStrokeworks.h"
#include "TessagramDoorsWindows/Windows/WindowBtnDock.h"
#include "TessagramPro/Feedback/FeedbackTarget.h"
#include "TessagramPro/Feedback/ShowTips.h"
#include "TessagramPro/Feedback/TickleJob.h"
#include "TessagramPro/Runtime/LibraryVariables.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "Tessagramdb/DB/TGDB.h"

void WindowDraw::NextPlace(WallOpening& opening)
{
    BaseDWDraw::NextPlace(opening);
    if (mLoop.TabForEditWindow()) {
        // If the new settings don't suit the wall, the window keeps its old ones. The Tab is reset
        // in both cases, so one key press is handled once.
        mWindow.TakeLiveSettings();
        Platform::SetCursor(Fernworks::smallPlusCsr());
        mLoop.ResetTypedTab();
    }
}

bool DoWindowTool(TGPtr<TGDB>, TGPoint)
{
    return true;
}

void UpdateWindowTool(TGPtr<TGDB> db, bool active)
{
    if (WindowIsNULL(db))
        return ReportBadTickleProcWindow(u"UpdateWindowTool"_qs);
    TickleJob job(db, active);
    if (!active)
        return job.ClearDrawing();
    if (ShiftKeyIsDown() || OptionKeyIsDown())
        return job.CleanUpDrawing();

    job.Show([db](TGStrokeworks* env) {
        MarkOpening({db, env}, db->UnsnappedPt(), gWindSet.WindWide);
        // An interactive window has no width of its own to show.
        if (!gWindSet.Intrctive)
            ShowTipsLength(db, env->Context(), nullptr, gWindSet.WindWide, db->UnsnappedPt());
        if (gWindowBtnDock)
            gWindowBtnDock->Draw(db, env);
    });
}
