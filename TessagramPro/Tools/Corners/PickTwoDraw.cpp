/*
 * Runs the gesture for two objects and leaves picking, pairing and placing to the derived tool.
 * The first object is picked once, and the second again after each mouse step; mHasPair records
 * whether the latest pick fits, which decides both what Draw shows and whether Place is called.
 */
#include "TessagramPro/Tools/Corners/PickTwoDraw.h"

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Geometry/ObjectEnds.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Typing/ShowLocRec.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/ObjectToPoly.h"

bool CornerPick::MayChange() const
{
    return !object.InGroup() && ToolMayChange(Object());
}

void CornerPick::Show(TGPtr<TGDB> db, TGStrokeworks* env) const
{
    DrawObj(db, env, Object(), kHiliteDraw);
    PaintHandlesFW(env, object.TheObjS());
}

const TGObject& CornerPick::Outline() const
{
    // The object is compared as well, because the second pick keeps its CornerPick while the
    // pointer moves from object to object.
    if (const TGObjectSpec picked = object.TheObjS(); mOutline.EmptyObject() || mOutlined != picked) {
        mOutline = ObjectToPoly(JoinablePath(picked), kOutlineTolerance);
        mOutlined = picked;
    }
    return mOutline;
}

bool PickTwoDraw::ToolDraw(TGPoint click)
{
    mFirst.where = mSecond.where = UnsnappedClick(mDB, click);
    if (!PickAt(mFirst))
        return MissedPick(mDB, mFirst.where);
    mDB->UnselectAll();
    const Ending ending = TrackTwoPhases(mFirst.where, mFirst.where, mSecond.where, [this](Phase) {
        Scroll();
        Draw();
        ShowLocationPt(mDB, mSecond.where);
        NextPoint();
        // The order matters: IsAPair may rely on mSecond having been picked, and after Escape
        // nothing is picked.
        mHasPair = !mLoop.Escaped() && PickAt(mSecond) && IsAPair();
        return Typing::none;
    });
    if (ending != Ending::cancelled && mHasPair)
        mWorking = !Place();
    return !mWorking;
}

void PickTwoDraw::Draw()
{
    mBuffer.Show([this](TGStrokeworks* env) {
        DrawPick(env, mFirst);
        if (mHasPair) {
            DrawPick(env, mSecond);
            DrawResult(env);
        }
        DrawScreenGuideLine(mDB, env, mFirst.where, mSecond.where);
    });
}
