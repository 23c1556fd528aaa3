/*
 * Tracks the pointer while arcs are added to a picked path, and places them when the mouse is
 * released. Each pass of the loop draws the current arcs, reads the next point, looks for a target
 * under the pointer and then works out the arcs again. So mTarget has to be set before
 * FollowPointer runs, and Draw shows what the pass before has left.
 */
#include "TessagramPro/Tools/Corners/ExtendDraw.h"

#include "BMUtilities/SystemExtensions.h"
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Geometry/ObjectAngles.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ScopeSavers.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "Tessagramdb/DB/TGDB.h"

bool ExtendDraw::ToolDraw(TGPoint click)
{
    // The end point snaps, so only the unsnapped pointer tells whether the mouse has moved since the press.
    const TGPoint press = UnsnappedClick(mDB, click);
    TGPoint unsnapped = mPointer = press;
    {
        // Snapping is off only in this block, so that the press picks what is under the pointer
        // itself; the tracking below runs with the snaps as they were.
        const SnapSetter noSnaps(false, false);
        if (!mFrom.Pick(press)) {
            // Nothing at all under the press is a missed pick; an object that can't be extended
            // gets a beep.
            if (!PickInfoRec(mDB).PickAllObjDeep(press))
                return MissedPick(mDB, press);
            BMU::TGSysBeep();
            return false;
        }
    }
    WorkOn(mFrom.ListForArcs(mAsOnePath));
    mDB->UnselectAll();
    SetUpEdit();
    // Needed before the loop, which draws before it reads a point.
    FollowPointer();
    const Ending ending = TrackTwoPhases(press, press, unsnapped, [&](Phase) {
        mLoop.Scroll();
        Draw();
        Platform::SetCursor(Fernworks::smallPlusCsr());
        ShowValues();
        NextPoint();
        unsnapped = mLoop.LastUnsnappedPt();
        if (mLoop.Escaped())
            return Typing::none;
        mMode.Update();
        PickTarget();
        FollowPointer();
        return TypeOnTab([this] { return EditValues(); });
    });
    if (!IsMeant(ending, press, unsnapped) || mArcs.empty())
        return false;
    mFrom.Place(mArcs, mAsOnePath);
    mWorking = false;
    return true;
}

void ExtendDraw::PickTarget()
{
    // Cleared on each pass, so a target doesn't outlast the moment when the pointer leaves it.
    mTarget = {};
    PickInfoRec pick(mDB);
    if (FWTestTangentSnap() && pick.PickAllObjDeep(mDB->UnsnappedPt()))
        mTarget = pick.TheObjS()->Copy();
}

void ExtendDraw::Draw()
{
    mBuffer.Show([this](TGStrokeworks* env) {
        DrawObj(mDB, env, mFrom.Path(), kHiliteFillDraw);
        if (mTarget.NotEmptyObject())
            DrawObj(mDB, env, mTarget, kHiliteDraw);
        for (const TGObject& arc : mArcs) {
            FrameArcStartEndLines(mDB, env, arc);
            DrawObj(mDB, env, arc, kStrokeDraw);
        }
        if (mTarget.NotEmptyObject() && !mArcs.empty()) {
            TGPoint start, end;
            GetArcPtsR(mArcs.back(), start, end);
            // Swapping the coordinates and negating one turns the radius by 90 degrees into the
            // tangent: (0, 50) becomes (50, 0). The mark thus lies along the arc at its end.
            const TGPoint radius = mArcs.back().UnRtRect().MidPt() - end;
            DrawTangSnapAtA(true, env, {end, end + TGPoint(radius.v, -radius.h)});
        }
        DrawMore(env);
    });
}

TGObject ExtendDraw::NewArc(bool isLast) const
{
    TGObject arc = NewEdgeLike(mFrom.Path(), TGObjectType::arc);
    arc.SetArrowAtStart(false);
    // Of several arcs only the last ends where the extended path will end, so it alone carries the
    // arrow.
    arc.SetArrowAtEnd(isLast && mFrom.HasArrow());
    arc.SetArrow2(mFrom.Arrow());
    return arc;
}

void ShowExtendable(TGPtr<TGDB> db, TGStrokeworks* env)
{
    PickInfoRec pick(db);
    if (!pick.PickAllObjDeep(db->UnsnappedPt()))
        return;
    // Uses the same highlight that Draw gives the path while it is being extended.
    if (const TGObject path = ExtendablePath(pick); path.NotEmptyObject())
        DrawObj(db, env, path, kHiliteFillDraw);
}

void SetExtendCursor()
{
    SetToolCursor(Fernworks::targetCsr());
}
