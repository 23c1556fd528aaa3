/*
 * Runs the two phases shared by the arc tools: a line from mPt1 to mPt2, then an object shaped by
 * mPt3. Each step draws the current state, reads the pointer, recomputes and then offers typing on
 * Tab. Derived classes replace single steps, but the order is fixed here.
 */
#include "TessagramPro/Tools/Arcs/ThreePointDraw.h"

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Operations/StoreObjects.h"

bool ThreePointDraw::ToolDraw(TGPoint click)
{
    SetUpTool(mDB, click, mPt1, mPt2, mUnselected);
    SetUpLineEdit();
    SetOurLine();
    const Ending line = TrackTwoPhases(click, mPt1, mPt2, [this](Phase phase) { return StepLine(phase); });
    // Equal points give neither a radius nor a chord, so nothing is started.
    if (!IsMeant(line, mPt1, mPt2) || mPt1 == mPt2)
        return false;

    // This may move mPt1, and InitOurObject may read all three points, so both the move and the
    // first value of mPt3 must come before it.
    FinishOurLine();
    mPt3 = mPt2;
    InitOurObject();
    SetOurObject();
    SetUpObjectEdit();
    if (TrackNextPoint([this] { return StepObject(); }) != Ending::cancelled)
        PlaceOurObject();
    return !mWorking;
}

BaseTool::Typing ThreePointDraw::StepLine(Phase phase)
{
    mLoop.Scroll();
    mBuffer.Show([this](TGStrokeworks* env) { DrawOurLine(env); });
    Platform::SetCursor(Fernworks::smallPlusCsr());
    ShowLineInfo();
    NewLineMouse(phase);
    // Leaves before the new pointer position is applied or typing is offered.
    if (mLoop.Escaped())
        return Typing::none;
    SetOurLine();
    HandleUnSelect(mDB, mPt1, mPt2, mPressTime, mUnselected);
    mDB->SetLastClick(mPt1);
    return TypeOnTab([this] { return EditLineInfo(); });
}

BaseTool::Typing ThreePointDraw::StepObject()
{
    mLoop.Scroll();
    mBuffer.Show([this](TGStrokeworks* env) { DrawOurObject(env); });
    Platform::SetCursor(Fernworks::smallPlusCsr());
    ShowObjectInfo();
    NewObjMouse3();
    if (mLoop.Escaped())
        return Typing::none;
    SetOurObject();
    return TypeOnTab([this] { return EditObjectInfo(); });
}

void ThreePointDraw::SetOurLine()
{
    if (mShift)
        mDB->Restrict(mPt1, mPt2);
}

void ThreePointDraw::DrawOurLine(TGStrokeworks* env) const
{
    DrawScreenGuideLine(mDB, env, mPt1, mPt2);
}

void ThreePointDraw::InitOurObject()
{
    mObject = NewToolObject(TGObjectType::arc);
}

void ThreePointDraw::DrawOurObject(TGStrokeworks* env) const
{
    if (mObject.EmptyObject())
        return;
    if (mObject.ObjectType() == TGObjectType::arc)
        FrameArcStartEndLines(mDB, env, mObject);
    DrawObj(mDB, env, mObject, kStrokeDraw);
}

void ThreePointDraw::PlaceOurObject()
{
    // Placing the object clears mWorking, which makes ToolDraw return true.
    mWorking = !PlaceDrawnObject(mDB, mObject, mUnselected);
}
