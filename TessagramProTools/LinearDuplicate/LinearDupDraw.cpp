/*
 * Drags out a vector and hands the selection to CopySelection with the count and the offset that
 * SetMove last computed. Command plus the wheel changes the count during the drag, and that same
 * key state decides whether the number is drawn beside the vector.
 */
#include "TessagramProTools/LinearDuplicate/LinearDupDraw.h"

#include "TessagramPro/Feedback/ShowTips.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "Tessagramdb/DB/TGDB.h"

bool LinearDupDraw::Transform()
{
    // The count can be 0 here because LinearRepeatDraw, which inherits this method, sets it so
    // when no copy fits.
    if (mCount > 0)
        return CopySelection(mDB, Objects(), mCount, Offsetting());
    BMU::TGSysBeep();
    return false;
}

bool LinearDupDraw::WheelIsOurs() const
{
    return GetModKeys() == kCommandOnly;
}

void LinearDupDraw::DoScroll()
{
    mShowStepTip = WheelIsOurs();
    double step = 0;
    mLoop.StepperScroll(mShowStepTip, step);
    if (step > 0 && mCount < SHRT_MAX) {
        ++mCount;
        PlayMiniUpCountSnd();
    } else if (step < 0 && mCount > MinimumDuplicates()) {
        --mCount;
        PlayMiniDownCountSnd();
    }
    // The move is computed again because LinearDistDraw divides by the count: a 300 point drag has
    // steps of 100 with 3 copies, but 75 after a scroll to 4.
    SetMove(mStartPt, mEndPt);
}

void LinearDupDraw::DrawMoreStuff(TGStrokeworks* env)
{
    if (mShowStepTip)
        ShowArrowTipsNumber(mDB, env, mCount, mStartPt, mEndPt);
}

void LinearDupDraw::SetOurCursor()
{
    Platform::SetCursor(Fernworks::smallPlusCsr());
}

QString LinearDupDraw::GetEditWindowTitle() const
{
    return GetTessagramProLocalizedCStr255(u"Edit - Offset"_qs);
}
