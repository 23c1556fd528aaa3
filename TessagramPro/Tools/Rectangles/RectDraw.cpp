/*
 * Runs the whole gesture of drawing a rectangle: ToolDraw prepares two points, tracks them in two
 * phases and places the object if the gesture was completed and the result has an extent. Each
 * step shows what the previous one left, then reads the pointer and rebuilds the object from the
 * two points and the state of Shift. Subclasses replace single steps through the virtual methods,
 * as the marquee at the end does.
 */
#include "TessagramPro/Tools/Rectangles/RectDraw.h"

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Typing/ReadOuts.h"
#include "TessagramPro/Typing/TypedGeometry.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/ObjectFunctions.h"

bool RectDraw::ToolDraw(TGPoint click)
{
    SetUpTool(mDB, click, firstPt, secondPt, mUnselected);
    const QCursor cursor = SetCurCursor();
    SetupDrawingEnvironment(firstPt);
    for (TGPoint* point : {&firstPt, &secondPt, &click})
        UnMapPoint(*point);
    InitOurObject();
    SetOurObject(mFromCentre);

    FernEdit edit(mDB);
    SetUpOurEditWindow(edit);
    const Ending ending =
        TrackTwoPhases(click, firstPt, secondPt, [&](Phase phase) { return Step(phase, cursor, edit); });
    const bool isDrawn = ending == Ending::pointed || ending == Ending::typed;
    // The order matters: a flat rectangle is first reported to the user, and only then does the
    // silent test for an empty object decide about placing.
    if (isDrawn && !SayIfFlat(ourObject, WhyFlat()) && !EmptyObject(ourObject, mDB->Zoom()))
        PlaceOurObject(mUnselected);
    return !mWorking;
}

RectDraw::Typing RectDraw::Step(Phase phase, const QCursor& cursor, FernEdit& edit)
{
    mLoop.Scroll();
    DrawOurObject();
    Platform::SetCursor(cursor);
    ShowOurRectInfo(mPressTime, edit);

    // Only the first overload can change mFromCentre, so between clicks the choice made while
    // dragging stays in force.
    phase == Phase::buttonHeld ? NewRectDrawMouse(mFromCentre, secondPt) : NewRectDrawMouse(secondPt);
    if (mLoop.Escaped())
        return Typing::none;
    UnMapPoint(secondPt);
    SetOurObject(mFromCentre);
    if (phase == Phase::buttonHeld) {
        UpdateCursorID(cursor);
        mDB->SetLastClick(firstPt);
    }
    HandleOurUnSelect(firstPt, secondPt, mUnselected);

    TGRect typed;
    // False means either that nothing was typed or that typing was canceled; only the edit bar can
    // tell these apart.
    if (!EditOurRectInfo(edit, firstPt, secondPt, mFromCentre, typed))
        return edit.Cancelled() ? Typing::cancelled : Typing::none;
    // Shift doesn't constrain typed values.
    const QScopedValueRollback unconstrained(shiftDown, false);
    firstPt = {typed.left, typed.top};
    secondPt = {typed.right, typed.bottom};
    // The points are now opposite corners, even if firstPt was the center before. Passing
    // mFromCentre here could turn typed edges 0 to 10 into -10 to 10.
    SetOurObject(false);
    return Typing::accepted;
}

void RectDraw::InitOurObject()
{
    // Attributes are applied once, before tracking; the steps after that only change the geometry
    // of this same object.
    ourObject = TGObject(TGObjectType::rect);
    ApplyToolAttributesToObject(ourObject);
}

void RectDraw::SetOurObject(bool fromCentre)
{
    SetTheRectObj(fromCentre);
    AddExtraObjs();
}

void RectDraw::SetTheRectObj(bool fromCentre)
{
    // Shift must act before the opposite corner is derived, so that a square drawn from the center
    // is mirrored from the constrained point.
    if (shiftDown)
        mDB->Restrict(firstPt, secondPt);
    // From the center (5, 5) with the pointer at (8, 7), the opposite corner is (2, 3), which
    // gives a rectangle of 6 by 4.
    Pts2DataRect(fromCentre ? firstPt * 2 - secondPt : firstPt, secondPt, ourObject);
}

void RectDraw::DrawOurObject()
{
    DrawObj(mDB, mBuffer, ourObject, kStrokeDraw);
}

void RectDraw::PlaceOurObject(bool unselected)
{
    mWorking = !PlaceDrawnObject(mDB, ourObject, unselected);
}

void RectDraw::SetUpOurEditWindow(FernEdit& edit) const
{
    edit.SetUpTwoLengthsPlusAreaPerimeter(GetTessagramProLocalizedCStr255(u"Edit - Rectangle"_qs));
}

void RectDraw::ShowOurRectInfo(double pressTime, FernEdit& edit) const
{
    ShowRectInfoPlusAreaPerimeter(pressTime, edit, ourObject.Bounds());
}

bool RectDraw::EditOurRectInfo(FernEdit& edit, TGPoint anchor, TGPoint corner, bool fromCentre, TGRect& typed)
{
    // Without Tab, the second call is skipped and the typed rectangle stays as it was.
    return mLoop.TabForEditWindow() && EditRectInfoPlusAreaPerimeter(edit, anchor, corner, fromCentre, typed);
}

QCursor RectDraw::SetCurCursor() const
{
    return Fernworks::smallPlusCsr();
}

void RectDraw::NewRectDrawMouse(bool& fromCentre, TGPoint& point)
{
    // Shift goes into a member, not a local, because SetTheRectObj reads it later in the same
    // step.
    mLoop.NewTGMouseOS(fromCentre, shiftDown, point);
}

void RectDraw::NewRectDrawMouse(TGPoint& point)
{
    mLoop.NewTGMouseS(shiftDown, point);
}

void RectDraw::HandleOurUnSelect(TGPoint anchor, TGPoint corner, bool& unselected) const
{
    HandleUnSelect(mDB, anchor, corner, mPressTime, unselected);
}

bool RectSelectDraw::ToolDraw(TGPoint click)
{
    // This has to precede the call of the base class, which returns only when the gesture is over.
    mIsOneStep = true;
    return RectDraw::ToolDraw(UnsnappedClick(mDB, click));
}

void RectSelectDraw::DrawOurObject()
{
    DrawObj(mDB, mBuffer, ourObject, kGuidelineDraw);
}

QCursor RectSelectDraw::SetCurCursor() const
{
    return Fernworks::plusCsr();
}
