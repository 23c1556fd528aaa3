/*
 * Moves or copies the tool's objects by a vector that is dragged, typed or read from a line.
 * ToolDraw repeats one cycle: draw the ghosts and numbers, read the mouse, constrain the line,
 * accept typing, and let SetMove derive mDelta from the two points. MoveByLine gets both points
 * from a line and skips the cycle. Both end in PlaceOurObjects, which clears mWorking after a
 * successful change; their results depend on that flag. Subclasses replace steps such as SetMove
 * and Transform.
 */
#include "TessagramProTools/Move/MoveDraw.h"

#include "Platform/Input/EventMonitor.h"
#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Operations/TransformSelection.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Typing/ReadOuts.h"
#include "TessagramPro/Typing/TypedGeometry.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Geometry/Perpendiculars.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"
#include "Tessagramdb/Operations/ChangeSelected.h"
#include "Tessagramdb/Snap/TGSnapState.h"

#include <QScopedValueRollback>

bool MoveDraw::ToolDraw(TGPoint click)
{
    bool unused = false;
    SetUpTool(mDB, click, mStartPt, mEndPt, unused);
    // Tries the click as given, then the unsnapped one, since a snap may have moved the point off
    // the object. The result fixes for the whole drag how the line is constrained and which
    // numbers are shown.
    mPerpendicular = PickPerpendicularObj(mDB, click, mPerpObj) ||
                     PickPerpendicularObj(mDB, UnsnappedClick(mDB, click), mPerpObj);
    // Holds the start point during the drag and restores the former value on return.
    const QScopedValueRollback movedFrom(gMovedFrom, std::optional(mStartPt));
    SelectionGhosts ghosts(mDB, Objects());
    FernTwoPtEdit edit(mDB);
    SetUpEditWindow(edit);

    const Ending ending = TrackTwoPhases(click, mStartPt, mEndPt, [&](Phase) {
        DoScroll();
        SetOurCursor();
        DrawOurObjects(ghosts);
        ShowOurInfo(edit);
        NewLineDrawMouse();
        SetOurLine();
        const Typing typing = TypeOnTab([&] { return EditOurInfo(edit, ghosts); });
        if (typing == Typing::accepted && !mPerpendicular)
            ConstrainTypedLength(edit, mStartPt, mEndPt);
        // Comes after the mouse, the constraint and the typing have settled the end point. The
        // next cycle draws its ghosts with this mDelta.
        SetMove(mStartPt, mEndPt);
        return typing;
    });
    // A typed vector that doesn't fit is explained. After a drag, PlaceOurObjects just does
    // nothing.
    if (ending == Ending::typed && !HasGoodMove())
        SayWhyNothingCame();
    else if (IsMeant(ending, mStartPt, mEndPt))
        PlaceOurObjects();
    return !mWorking;
}

bool MoveDraw::MoveByLine(TGPoint click)
{
    PickInfoRec pick(mDB);
    if (!pick.PickAllObjDeep(click) || pick.TheObjS()->ObjectType() != TGObjectType::line)
        return false;
    PlayPickSound();
    pick.TheObjS()->GetLinePts(mStartPt, mEndPt);
    // There is no tracking cycle here, so mDelta must be set before placing.
    SetMove(mStartPt, mEndPt);
    PlaceOurObjects();
    return !mWorking;
}

void MoveDraw::SetOurLine()
{
    // A perpendicular start takes precedence, and Shift has no effect then.
    if (mPerpendicular)
        MakePerpendicular(mStartPt, mEndPt, mPerpObj);
    else if (mShift && mDB)
        mDB->Restrict(mStartPt, mEndPt);
}

// The result

CopyChange MoveDraw::Offsetting() const
{
    // Captures copies of the values, so the function doesn't follow later changes of mDelta. With
    // a delta of (10, 0), copy 3 moves by (30, 0).
    return
        [db = mDB, delta = mDelta](TGObject& copy, long number) { copy.Offset(db, delta * double(number)); };
}

bool MoveDraw::Transform()
{
    // Makes one copy, whatever NumberOfCopies returns. A subclass that places more has to override
    // this method.
    if (mCopy)
        return CopySelection(mDB, Objects(), 1, Offsetting(), CopyOrder::before);
    return ChangeSelected(mDB, Objects(), [this](TGObject& object) { object.Offset(mDB, mDelta); });
}

void MoveDraw::PlaceOurObjects()
{
    // A vector of zero length changes nothing, so it leaves mWorking as it is.
    if (mEndPt == mStartPt || !HasGoodMove())
        return;
    SayWhichReferencesStay(mDB, Objects());
    if (Transform())
        mWorking = false;
}

// What the user sees

void MoveDraw::DrawOurObjects(SelectionGhosts& ghosts)
{
    mBuffer.Show([&](TGStrokeworks* env) {
        DrawScreenGuideLine(mDB, env, mStartPt, mEndPt);
        // The translation must agree with Offsetting, which also multiplies mDelta by the number,
        // or the ghosts would appear where no copy lands.
        if (mDelta != TGPoint())
            ghosts.Draw(env, NumberOfCopies(), Offsetting(), [this](long number) {
                return QTransform::fromTranslate(mDelta.h * number, mDelta.v * number);
            });
        DrawMoreStuff(env);
    });
}

void MoveDraw::SetOurCursor()
{
    Platform::SetCursor(mCopy ? Fernworks::greenSmallPlusCsr() : Fernworks::smallPlusCsr());
}

QString MoveDraw::GetEditWindowTitle() const
{
    return GetTessagramProLocalizedCStr255(u"Edit - Move"_qs);
}

void MoveDraw::SetUpEditWindow(FernTwoPtEdit& edit) const
{
    // ShowOurInfo and EditOurInfo make the same choice, because the window has either a length or
    // two distances to fill.
    if (mPerpendicular)
        edit.SetUpLength(GetEditWindowTitle(), GetTessagramProLocalizedCStr255(u"Length:"_qs));
    else
        edit.SetUpTwoPtsDXDY(GetEditWindowTitle());
}

void MoveDraw::ShowOurInfo(FernTwoPtEdit& edit) const
{
    if (mPerpendicular)
        ShowLength2Pts(mPressTime, edit, mStartPt, mEndPt);
    else
        ShowTwoPtsDXDY(mPressTime, edit, mStartPt, mEndPt);
}

// The tracking cycle stands still while the user types, so the step passed to the wheel monitor
// takes over scrolling and redrawing.
bool MoveDraw::EditOurInfo(FernTwoPtEdit& edit, SelectionGhosts& ghosts)
{
    const auto step = [&] {
        DoScroll();
        DrawOurObjects(ghosts);
    };
    const Platform::EventMonitor wheel = mLoop.WheelWhileTyping([this] { return WheelIsOurs(); }, step);
    edit.FollowNextEdit([&] {
        // Must precede the drawing, which reads mDelta and not the end points alone.
        SetMove(mStartPt, mEndPt);
        DrawOurObjects(ghosts);
    });
    return mPerpendicular ? EditLengthPts(edit, mStartPt, mEndPt, mEndPt)
                          : edit.EditTwoPtsDXDY(mStartPt, mEndPt, mEndPt);
}
