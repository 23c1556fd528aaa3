/*
 * Tracks a straight line from a press to its end and passes it to the subclass. ToolDraw sets both
 * ends to the click, then calls Step until the gesture ends. Each Step draws the line as it stands
 * before it reads the next point.
 */
#include "TessagramPro/Tools/Strokes/StrikerLine.h"

#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Typing/ShowLocRec.h"
#include "Tessagramdb/DB/TGDB.h"

QCursor StrokeCursor(TGPoint start, TGPoint end)
{
    // A vertical line counts as pointing right.
    return end.h >= start.h ? Fernworks::smear() : Fernworks::smearLH();
}

void StrikerLine::SetOurCursor()
{
    Platform::SetCursor(StrokeCursor(mStart, mEnd));
}

void StrikerLine::Begin(TGPoint click)
{
    mStart = mEnd = click;
    mDB->SetLastClick(click);
}

void StrikerLine::Step()
{
    mLoop.Scroll();
    SetOurCursor();
    mBuffer.Show([this](TGStrokeworks* env) {
        DrawScreenGuideLine(mDB, env, mStart, mEnd);
        DrawOurLine(env);
    });
    ShowLocationPt(mDB, mEnd);
    GetOurMousePt();
    // Constrained right after reading, so both the next redraw and LineAction get the adjusted
    // end.
    if (mShift && mDB)
        mDB->Restrict(mStart, mEnd);
}

bool StrikerLine::ToolDraw(TGPoint click)
{
    mIsOneStep = true;
    Begin(click);
    const Ending ending = TrackTwoPhases(click, mStart, mEnd, [this](Phase) {
        Step();
        return Typing::none;
    });
    // A line that is not meant as one is treated as a missed click, unless the user cancelled it.
    if (IsMeant(ending, mStart, mEnd))
        mWorking = !LineAction();
    else if (ending != Ending::cancelled)
        MissedPick(mDB, click);
    return !mWorking;
}
