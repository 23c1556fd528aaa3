/*
 * Builds circles and arcs from three points, which the base class collects in two phases. Each
 * change of a point recomputes the whole object from the points, so no sweep is remembered between
 * moves. The chord variant first turns its pointer position into a point on the arc, then uses the
 * same calculation as the plain three-point arc.
 */
#include "TessagramPro/Tools/Arcs/ArcThroughPoints.h"

#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Geometry/ObjectAngles.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramPro/Typing/ReadOuts.h"
#include "TessagramPro/Typing/TypedGeometry.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Operations/StoreObjects.h"

using T = TGObjectType;

void SetArcThrough(TGPoint start, TGPoint through, TGPoint end, TGObject& arc)
{
    double from = 0, sweep = 0;
    TGRect circle;
    if (!FoundArc3Pts(start, end, through, from, sweep, circle)) {
        // The object stays usable: once the points leave the line, the next call makes it an arc
        // again.
        arc.SetObjectType(T::empty);
        return;
    }
    // The found arc may begin at either end, so its first angle is compared with both. With from 0
    // and sweep 90 it begins at plane angle 90. If start is there and end is at 180, the
    // differences are 0 and 90, and the sweep becomes −90. With the ends exchanged it stays 90.
    const double first = GetAngle(circle.MidPt(), start), last = GetAngle(circle.MidPt(), end);
    const bool isForwards =
        std::abs(GetDeltaAngle(90 - from, first)) < std::abs(GetDeltaAngle(90 - from, last));
    arc.SetObjectType(T::arc);
    SetArcSangArcAngRectR(90 - first, isForwards ? -sweep : sweep, circle, arc);
}

// A circle

void CircleDraw3Pts::InitOurObject()
{
    mObject = NewToolObject(T::oval);
}

void CircleDraw3Pts::SetOurObject()
{
    double start = 0, sweep = 0;
    TGRect circle;
    const bool found = FoundArc3Pts(mPt1, mPt2, mPt3, start, sweep, circle);
    mObject.SetObjectType(found ? T::oval : T::empty);
    if (found)
        mObject.SetUnRtRect(circle);
}

void CircleDraw3Pts::DrawOurObject(TGStrokeworks* env) const
{
    DrawScreenGuideLine(mDB, env, mPt1, mPt2);
    DrawScreenGuideLine(mDB, env, mPt2, mPt3);
    ThreePointDraw::DrawOurObject(env);
}

void CircleDraw3Pts::ShowLineInfo()
{
    ShowOnePointInfo(mPressTime, mEdit, mPt2);
}

void CircleDraw3Pts::ShowObjectInfo()
{
    ShowOnePointInfo(mPressTime, mEdit, mPt3);
}

bool CircleDraw3Pts::EditObjectInfo()
{
    const bool accepted = mEdit.EditPoint(mPt3);
    SetOurObject();
    return accepted;
}

// An arc

void ArcDraw3Pts::SetOurObject()
{
    SetArcThrough(mPt1, mPt2, mPt3, mObject);
}

// An arc over its chord

void ArcDrawByChord::DrawOurLine(TGStrokeworks* env) const
{
    // Until FinishOurLine, mPt1 is the middle if mFromCentre is set. With the middle at 5 and the
    // end at 8, the chord starts at 2.
    DrawScreenGuideLine(mDB, env, ChordStart(), mPt2);
}

void ArcDrawByChord::NewLineMouse(Phase phase)
{
    if (phase == Phase::buttonHeld)
        mLoop.NewTGMouseOS(mFromCentre, mShift, mPt2);
    else
        mLoop.NewTGMouseS(mShift, mPt2);
}

void ArcDrawByChord::SetOurObject()
{
    const TGPoint middle = MidPt(mPt1, mPt2);
    // On the bisector, only the pointer's distance from the chord counts. For a chord from h 0 to
    // h 10 at v 0 and a pointer at h 8, v 3, the foot is at h 8, and the arc passes through h 5, v
    // 3.
    const TGPoint foot = PerpendicularPt(mPt1, mPt2, mPt3);
    SetArcThrough(mPt1, mOnBisector ? middle + (mPt3 - foot) : mPt3, mPt2, mObject);
}

double ArcDrawByChord::Height() const
{
    return LineLength(mPt3, PerpendicularPt(mPt1, mPt2, mPt3));
}

void ArcDrawByChord::SetUpLineEdit()
{
    mEdit.SetUpLengthAngle(GetTessagramProLocalizedCStr255(u"Edit - Line"_qs));
}

void ArcDrawByChord::ShowLineInfo()
{
    ShowLengthAngPts(mPressTime, mEdit, ChordStart(), mPt2);
}

bool ArcDrawByChord::EditLineInfo()
{
    return EditTwoPoints(mEdit, mPt1, mPt2, mFromCentre, mPt2);
}

void ArcDrawByChord::SetUpObjectEdit()
{
    mEdit.SetUpArcChord(GetTessagramProLocalizedCStr255(u"Edit - Arc"_qs));
}

void ArcDrawByChord::ShowObjectInfo()
{
    ShowArcChordInfo(mEdit, Height(), mObject);
}

bool ArcDrawByChord::EditObjectInfo()
{
    const bool accepted = mEdit.EditArcChord(mObject, mPt1, mPt2, mPt3);
    SetOurObject();
    return accepted;
}
