/*
 * Lets the user set the corners of a polygon by clicking, typing or dragging, and then stores it.
 * ToolDraw runs the whole job: StepInitialLine tracks the first leg, TrackCorners loops over the
 * later ones, and Finish tidies and places the result unless Escape was pressed. mPolygon holds
 * the corners already set, while mSegment is the leg that still follows the pointer. Pointer
 * positions are unmapped after each mouse step, and the corners stay unmapped until PlaceOurObj
 * maps the polygon for storing. Changes to the corners leave earlier states in mPast, which Undo
 * and Redo exchange with mFuture.
 */
#include "TessagramPro/Tools/Polygons/PolygonDraw.h"

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/ToolHandles.h"
#include "TessagramPro/Geometry/NormalsAndTangents.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Operations/PolygonObjects.h"
#include "TessagramPro/Operations/ToolPoints.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolModeRec.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "TessagramPro/Typing/ReadOuts.h"
#include "TessagramPro/Typing/TypedGeometry.h"
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"
#include "Tessagramdb/Commands/TGKeyCommand.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/LengthText.h"
#include "Tessagramdb/Dimensions/TypedValues.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Operations/StoreObjects.h"
#include "Tessagramdb/Snap/TGSnapState.h"

#include <QScopedValueRollback>

bool PolygonDraw::ToolDraw(TGPoint click)
{
    mClickPt = click;
    mClicked = mLoop.LastUnsnappedPt();
    SetUpTool(mDB, click, mFirstPt, mLastPt, mUnselected);
    SetCurCursor();
    SetupDrawingEnvironment(mFirstPt);
    DoInitialPicks(click);
    Platform::SetCursor(mCursor);
    InitOurObject();
    InitOurLine();
    SetOur12Line(click, false);

    FernTwoPtEdit edit(mDB);
    SetUpOurDrawPointEdit(edit);
    // The direction at rest is the normal of the start object, to match the perpendicular first
    // leg that SetOur12Line makes. It goes back to 0 before the later legs.
    if (mStartPerpObject)
        edit.SetDirectionAtRest(NormalDirection(mFirstPt, *mStartPerpObject));
    if (!DrawInitialLine(edit))
        return false;
    edit.SetDirectionAtRest(0);

    // This waits for the end of the first leg, because SetOur12Line can still move mFirstPt until
    // then. The snap point serves the later legs only, so it is deleted before Finish, and after
    // Escape too.
    TGPoint start = mFirstPt;
    MapPoint(start);
    AddSnapPoint(mDB, start);
    TrackCorners(edit);
    DeleteSnapPoint(mDB);
    if (!mLoop.Escaped())
        Finish();
    return !mWorking;
}

// Closing comes first, so that an outline closed by a subclass is also purged and stored closed.
// With fewer than two corners, nothing is placed and mWorking keeps its value, from which ToolDraw
// takes its result. AddExtraObjs runs after CheckForShortPoly, since that may have replaced the
// polygon with a line.
void PolygonDraw::Finish()
{
    CloseSelectionPolygon();
    PurgeOurPoly();
    if (LastIndex() < 1)
        return;
    FinishOurUnSelect();
    CheckForShortPoly();
    AddExtraObjs();
    PlaceOurObj();
}

bool PolygonDraw::KeepFinishedWork()
{
    // LastIndex() + 1 is the number of corners already set. The leg at the pointer isn't counted
    // and isn't kept. If mFewestKept is 2, a single corner is dropped, but two are stored. Once
    // mWorking is false, another call stores nothing.
    if (mWorking && mDB && LastIndex() + 1 >= mFewestKept) {
        const TGObject drawn = mPolygon.Copy(); // the loop still uses it for a moment
        Finish();
        mPolygon = drawn;
    }
    return !mWorking;
}

// The undo history

void PolygonDraw::Remember(const TGPolygonRef& before)
{
    mPast.push_back(before);
    // A new change starts a different future, so the states that were undone can't be redone after
    // it.
    mFuture.clear();
}

// Moves one state between the two stacks. With corners A, B, C shown and A, B on top of mPast,
// Undo pushes A, B, C to mFuture and shows A, B; Redo does the reverse. `from` must not be empty,
// which validateUserInterfaceItem makes sure of by disabling the command.
void PolygonDraw::Restore(std::vector<TGPolygonRef>& from, std::vector<TGPolygonRef>& to)
{
    to.push_back(mPolygon.PolygonRef().Copy());
    mPolygon.SetPolygonRef(from.back());
    mPolygon.SetChanged();
    from.pop_back();
    CountCorners();
    if (LastIndex() == 0)
        mFirstPerpLeg.reset();
    AddExtraObjs();
    // The next leg has to start at the corner that is now the last, so mLastPt and mCurrentPt move
    // there.
    CheckLastHandle(LastIndex());
    DrawOurObjects();
}

TGCommandTarget::Answer PolygonDraw::validateUserInterfaceItem(qint64 command)
{
    if (mFewestKept == kNeverKept || (command != cmdUndo && command != cmdRedo))
        return Answer::notMine;
    // With one corner, Undo needs no history, because performCommand then cancels drawing. During
    // a drag both commands are off: the drag works with a corner index that a restored polygon may
    // not have, and PressHandle records the earlier state only afterwards.
    const bool hasStep = command == cmdUndo ? LastIndex() == 0 || !mPast.empty() : !mFuture.empty();
    return hasStep && !mIsDragging ? Answer::enabled : Answer::disabled;
}

void PolygonDraw::performCommand(qint64 command)
{
    // The cancellation goes in as an Escape key press, so the tracking loops end in their usual
    // way and ToolDraw skips Finish.
    if (command == cmdUndo && LastIndex() == 0)
        mLoop.HandleCharPress(kEscapeCharacter);
    else
        command == cmdUndo ? Restore(mPast, mFuture) : Restore(mFuture, mPast);
}

// The first leg

bool PolygonDraw::DrawInitialLine(FernTwoPtEdit& edit)
{
    const Ending ending = TrackTwoPhases(mClickPt, mFirstPt, mLastPt,
                                         [&](Phase phase) { return StepInitialLine(phase, edit); });
    // Typed points are compared exactly, so even a tiny typed leg counts, while a clicked one must
    // be visibly long. mClicked isn't updated after typing, so EditOurDrawPoint can still tell
    // that the mouse has rested since the earlier click.
    if (ending == Ending::typed)
        return mFirstPt != mLastPt;
    mClicked = mLoop.LastUnsnappedPt();
    return ending == Ending::pointed && !SimilarOnScreen(mDB, mFirstPt, mLastPt);
}

PolygonDraw::Typing PolygonDraw::StepInitialLine(Phase phase, FernTwoPtEdit& edit)
{
    mLoop.Scroll();
    mBuffer.Show([this](TGStrokeworks*) {
        DrawPerpSnaps();
        DrawOurLine();
    });
    SetOurCursor(mAlternateCursor, mCursor);
    ShowOurDrawPointInfo(edit);

    phase == Phase::buttonHeld ? NewLineDrawMouse1() : NewLineDrawMouse2();
    if (mLoop.Escaped())
        return Typing::none;
    // Must come before the steps below, since typing, constraining and mPolygon all work with
    // unmapped points.
    UnMapPoint(mLastPt);
    const bool edited = EditOurPoint2(edit);
    UpdateToolMode();
    HandleOurUnSelect();
    SetOur12Line(mClickPt, edited);
    // SetOur12Line may just have moved mFirstPt onto the start object, so the last click has to
    // follow it.
    if (phase == Phase::buttonHeld)
        mDB->SetLastClick(mFirstPt);
    return edited ? Typing::accepted : edit.Cancelled() ? Typing::cancelled : Typing::none;
}

void PolygonDraw::DoInitialPicks(TGPoint click)
{
    UnMapPoint(click);
    mStartPerpObject = PickPerpObject(click);
}

std::optional<TGObject> PolygonDraw::PickPerpObject(TGPoint where) const
{
    MapPoint(where);
    TGObject object;
    if (!PickaPerpObject(mDB, where, object))
        return {};
    UnMapObject(object);
    return object;
}

void PolygonDraw::InitOurLine()
{
    mSegment = NewObjectLike(mPolygon, TGObjectType::line);
    InitExtraLine();
}

bool PolygonDraw::AngleIsHeld() const
{
    return mToolMode ? mToolMode->Constrains(mShift) : mShift;
}

void PolygonDraw::ConstrainPts(TGPoint anchor, TGPoint& point) const
{
    if (AngleIsHeld())
        mDB->Restrict(anchor, point);
}

void PolygonDraw::SetSegment(TGPoint from, TGPoint to)
{
    mSegment.SetLinePts(from, to);
    SetExtraLine(from, to);
}

void PolygonDraw::SetOur12Line(TGPoint click, bool edited)
{
    // Typed values stay as they are. Otherwise a start object takes precedence over the angle
    // constraint. It can move mFirstPt too, which is why corner 0 is written again at each step.
    if (!edited && mStartPerpObject) {
        MakeLinePerpendicular(click, mFirstPt, mLastPt, *mStartPerpObject);
        mFirstPerpLeg = TGLine(mFirstPt, mLastPt);
    } else if (!edited) {
        ConstrainPts(mFirstPt, mLastPt);
    }
    mPolygon.SetPolyPoints(0, mFirstPt);
    SetSegment(mFirstPt, mLastPt);
}

// The later legs

void PolygonDraw::TrackCorners(FernTwoPtEdit& edit)
{
    // Saves the state with one corner, so that Undo can take back the first leg. With a larger
    // mFewestKept, Undo stops at two corners.
    if (mFewestKept <= 2) // a chain of dimensions needs its first leg
        Remember(mPolygon.PolygonRef().Copy());
    AppendToPoly(mLastPt);
    CountCorners();
    mCurrentPt = mLastPt;
    mShift = false;
    SetOur23Line(false, false);
    AddExtraObjs();
    ResetDrawPointEdit(edit);

    bool closed = false, sounded = false, atStart = false, justAdded = true;
    for (;;) {
        // The closing point is valid for one step, since the corners may change in it. The
        // rollback also covers each `continue` and `return` below.
        const QScopedValueRollback firstCorner(gEndOfPath, ClosingPoint());
        short handle = kNoHandle;
        CheckHandle(justAdded, handle);
        SetPolyDrawCursor(handle);
        mLoop.Scroll();
        DrawOurObjects();
        ShowOurDrawPointInfo3(edit);

        const bool buttonWasUp = mLoop.MouseUp();
        NewLineDrawMouse3();
        if (mLoop.Escaped())
            return;
        UnMapPoint(mCurrentPt);
        GetDrawOptionKeyOnly();
        // Comes before typing, so that typed values replace the snapped point.
        CheckPoint3(sounded, atStart);
        mTypingCancelled = false;
        const bool edited = mCornerWasTyped = EditOurPoint3(edit);
        UpdateToolMode();
        mLoop.CallZoomer();
        SetOur23Line(edited, atStart);
        // A press counts only if the button went down in this very step, so a button that is still
        // held doesn't start a drag. `handle` dates from before the mouse was read, and so matches
        // the cursor that the user saw.
        if (handle != kNoHandle && buttonWasUp && !mLoop.MouseUp() && PressHandle(handle, edit, closed))
            return;

        // Canceling the typing of one leg doesn't discard the others.
        if (mLoop.MouseDown(mEndedByKey) || (mTypingCancelled && !mEndedByKey))
            continue;
        const bool isOnFirst = atStart && !edited && ClosingPoint(); // it may be close to the last one
        // PressHandle may have set `closed` by dragging the last corner onto the first. The
        // polygon is complete then, and no corner is added.
        if (closed || mEndedByKey || (!isOnFirst && IsOnLastCorner(edited)))
            return;
        justAdded = true;
        if (!edited)
            mClicked = mLoop.LastUnsnappedPt();
        AddToOurPoly(atStart, closed);
        if (closed)
            return;
        CountCorners();
    }
}

bool PolygonDraw::IsOnLastCorner(bool edited) const
{
    return edited ? mCurrentPt == mLastPt : SimilarOnScreen(mDB, mCurrentPt, mLastPt);
}

std::optional<TGPoint> PolygonDraw::ClosingPoint() const
{
    if (LastIndex() < 2)
        return {};
    TGPoint first = mFirstPt;
    MapPoint(first);
    return first;
}

bool PolygonDraw::SnapToFirstPt(TGPoint& point, bool& sounded) const
{
    // `sounded` carries over from the previous step, so the sound plays when the point arrives and
    // not while it stays. Assigning mFirstPt makes the coordinates equal, which the exact
    // comparison in DragAPolyHandle relies on.
    const bool isThere = SimilarOnScreen(mDB, point, mFirstPt);
    if (isThere && !sounded)
        PlayClosePolySnd();
    if (isThere)
        point = mFirstPt;
    return sounded = isThere;
}

bool PolygonDraw::CheckPoint3(bool& sounded, bool& atStart)
{
    // While mOption is set, the point isn't pulled to the first corner. Both flags become false,
    // so the sound can play again later.
    return atStart = sounded = !mOption && SnapToFirstPt(mCurrentPt, sounded);
}

void PolygonDraw::SetOur23Line(bool edited, bool atStart)
{
    // The old mark belongs to the previous pointer position. A typed point or the first corner is
    // left alone; otherwise a perpendicular object takes precedence over the angle constraint.
    mLastPerpLeg.reset();
    if (!edited && !atStart) {
        if (const auto object = PickPerpObject(mCurrentPt)) {
            MakeLinePerpendicular(mLastPt, mCurrentPt, mLastPt, *object);
            mLastPerpLeg = TGLine(mCurrentPt, mLastPt);
        } else {
            ConstrainPts(mLastPt, mCurrentPt);
        }
    }
    SetSegment(mLastPt, mCurrentPt);
}

// The polygon

short PolygonDraw::LastIndex() const
{
    return short(mPolygon.PolygonRef().LastIndex());
}

/// Tool Settings shows the next step.
void PolygonDraw::CountCorners() const
{
    if (!mIsOneStep)
        SetStepsDone(size_t(LastIndex()) + 1);
}

void PolygonDraw::InitOurObject()
{
    mPolygon = TGObject(TGObjectType::poly);
    mPolygon.SetClosed(false);
    SetMainPolyAttributes();
    AppendToPoly(mFirstPt);
}

void PolygonDraw::SetMainPolyAttributes()
{
    ApplyToolAttributesToObject(mPolygon);
    RemoveArrows(mPolygon);
}

void PolygonDraw::AppendToPoly(TGPoint point)
{
    mPolygon.PolygonRef().Append(point);
    mPolygon.SetChanged();
}

double PolygonDraw::ShortestSide() const
{
    double shortest = LineLength(mLastPt, mCurrentPt);
    for (short corner = 1; corner <= LastIndex(); ++corner)
        shortest =
            std::min(shortest, LineLength(mPolygon.PolyPoints(corner - 1), mPolygon.PolyPoints(corner)));
    return shortest;
}

/// A typed side keeps its length, unless it only misses the first corner because its numbers are rounded.
bool PolygonDraw::ReachesFirstPt() const
{
    if (!mCornerWasTyped)
        return SimilarOnScreen(mDB, mCurrentPt, mFirstPt);
    const TGUnitRecord units = GetUnitsSafe(mDB);
    // Finds the finest digit the typed number uses, and allows half of it as rounding error. If
    // one unit is 1, a typed 12.5 isn't divisible by 1 but is by 0.1, so the tolerance is about
    // 0.05: a closing length of 12.53 fits, 12.6 doesn't. Fractional units are halved instead:
    // 3.25 stops at 0.25 and allows 0.125. The lower limit kFinest ends the search for numbers
    // that never divide.
    const auto isRounded = [&](double typed, double closing) {
        constexpr double kFinest = 1e-5;
        double digit = StringToUnits(u"1"_qs, units);
        while (digit > kFinest && !Divisible(typed, digit, kFinest))
            digit /= units.IsFractional() ? 2 : 10;
        return std::abs(typed - closing) <= digit / 2 + kFinest;
    };
    constexpr double kMillimetre = 72 / 25.4, kInch = 72;
    const double atFullSize = ScaleToLocal(units, units.IsInches() ? kInch / 32 : 5 * kMillimetre);
    const TGPoint typed = mCurrentPt - mLastPt, closing = mFirstPt - mLastPt;
    // The gap must pass three upper limits first, so coarse rounding can't close a visible gap or
    // swallow a short side. Then either the length or both offsets must fit, as the side may have
    // been typed in either form.
    return (typed - closing).Length() <= std::min({atFullSize, 0.1 * kMillimetre, ShortestSide() / 2}) &&
           (isRounded(typed.Length(), closing.Length()) ||
            (isRounded(typed.h, closing.h) && isRounded(typed.v, closing.v)));
}

/// Compares only the typed lengths, since the pointer that set the directions is only exact to a pixel.
bool PolygonDraw::IsTypedRectangle() const
{
    const auto isAsLong = [this](short side, TGPoint other) {
        const TGPoint way = mPolygon.PolyPoints(side + 1) - mPolygon.PolyPoints(side);
        return NearlyEqual(way.Length(), other.Length(), kCoincidence);
    };
    // Four corners are set and the typed side is the fourth. Side 0-1 is compared with 2-3, and
    // side 1-2 with the typed one. The gap may be at most half the shortest side.
    return mCornerWasTyped && LastIndex() == 3 && SimilarOnScreen(mDB, mCurrentPt, mFirstPt) &&
           LineLength(mCurrentPt, mFirstPt) <= ShortestSide() / 2 &&
           isAsLong(0, mLastPt - mPolygon.PolyPoints(2)) && isAsLong(1, mCurrentPt - mLastPt);
}

void PolygonDraw::AddToOurPoly(bool atStart, bool& closed)
{
    // Both tests must run before the polygon changes, because they depend on the number of corners
    // and on mLastPt as the start of the current leg.
    const bool isRectangle = !mOption && IsTypedRectangle();
    const bool closes = isRectangle || (!mOption && ReachesFirstPt());
    Remember(mPolygon.PolygonRef().Copy());
    // Moves the fourth corner to complete the parallelogram. With corners (0, 0), (40, 0) and (40,
    // 30), it becomes (0, 30), however slightly off it was drawn.
    if (isRectangle) // the sides must keep their lengths
        mPolygon.SetPolyPoints(3, mFirstPt + mPolygon.PolyPoints(2) - mPolygon.PolyPoints(1));
    AppendToPoly(closes ? mFirstPt : mCurrentPt);
    if (closes)
        mPolygon.SetClosed(closed = true);
    AddExtraObjs();
    mLastPt = mCurrentPt;
    SetOur23Line(mShift, atStart);
}

void PolygonDraw::PurgeOurPoly()
{
    PurgePoly(mPolygon, mPolygon);
}

void PolygonDraw::CheckForShortPoly()
{
    if (mShortPolyToLine && LastIndex() == 1)
        mPolygon = ShortPolyToLine(mPolygon);
}

void PolygonDraw::PlaceOurObj()
{
    // The undo step is set before the database changes. Clearing mWorking makes ToolDraw return
    // true and keeps KeepFinishedWork from placing the object again.
    mDB->SetUndo();
    MapObject(mPolygon);
    SetTheObject(mDB, mPolygon.Copy());
    mWorking = false;
}

// Dragging a corner

void PolygonDraw::CheckHandle(bool& check, short& handle) const
{
    handle = kNoHandle;
    // Corner 0 is left out, so a click there isn't taken for a drag and can close the polygon. The
    // first match wins if corners overlap.
    for (short index = 1; index <= LastIndex() && handle == kNoHandle; ++index) {
        TGPoint corner = mPolygon.PolyPoints(index);
        MapPoint(corner);
        IsGoodPolyHandle(mDB, mDB->UnsnappedPt(), corner, index, handle);
    }
    // `check` turns false for good once the pointer is off the last corner, until TrackCorners
    // adds another one. From then on, the last corner can be dragged or clicked like the others.
    check = check && handle == LastIndex();
    if (check)
        handle = kNoHandle;
}

bool PolygonDraw::PressHandle(short handle, FernTwoPtEdit& edit, bool& closed)
{
    const TGPoint corner = mPolygon.PolyPoints(handle);
    const TGPolygonRef before = mPolygon.PolygonRef().Copy();
    {
        const QScopedValueRollback dragging(mIsDragging, true);
        DragAPolyHandle(handle, edit, closed);
    }
    if (mLoop.Escaped())
        return true;
    const bool isClick = IsClickOnCorner() && !mCornerWasTyped;
    if (isClick) { // a tremble has moved the corner
        MoveCorner(handle, corner);
        AddExtraObjs();
    } else {
        // Only a real move is recorded, so a plain click on a corner leaves no empty Undo step.
        Remember(before);
    }
    if (isClick && handle == LastIndex()) {
        // The drag may have snapped the last corner to the first and set `closed`. MoveCorner has
        // put it back, so the closing point has to be added as a separate one.
        if (closed && ClosingPoint())
            AppendToPoly(mFirstPt); // for a thin polygon that ends close to its first corner
        return true;
    }
    CheckLastHandle(handle);
    return false;
}

void PolygonDraw::DragAPolyHandle(short index, FernTwoPtEdit& edit, bool& closed)
{
    const bool isLast = index == LastIndex();
    // Moving a corner turns the sides that meet there, so a mark showing them as perpendicular
    // would no longer be true.
    if (index == 1)
        mFirstPerpLeg.reset();
    if (index >= LastIndex() - 1)
        mLastPerpLeg.reset();
    SetUpOurPointEdit(edit);
    mDrawSegment = false;

    TGPoint corner = mPolygon.PolyPoints(index);
    bool sounded = false;
    do {
        mLoop.Scroll();
        mBuffer.Show([this](TGStrokeworks*) {
            DrawPerpSnaps();
            DrawMainPolygon();
        });
        ShowOurPointInfo(edit, corner);
        mLoop.NewTGMouse(corner);
        UnMapPoint(corner);
        if (isLast)
            SnapToFirstPt(corner, sounded);
        mCornerWasTyped = EditOurPoint(edit, corner);
        MoveCorner(index, corner);
        AddExtraObjs();
    } while (mLoop.MouseDown());

    if (isLast) {
        // The dragged corner itself becomes the repeated first point, so none is appended.
        // Dragging it elsewhere leaves the polygon open.
        mPolygon.SetClosed(closed = corner == mFirstPt);
        AddExtraObjs();
    }
    ResetTheEditWindow(edit);
}

void PolygonDraw::CheckLastHandle(short index)
{
    if (index != LastIndex())
        return;
    mCurrentPt = mLastPt = mPolygon.PolyPoints(index);
    mShift = false;
    SetOur23Line(false, false);
}

// Feedback

void PolygonDraw::DrawOurObjects()
{
    mBuffer.Show([this](TGStrokeworks*) {
        DrawPerpSnaps();
        DrawMainPolygon();
        DrawSimplePolyHandles();
    });
}

void PolygonDraw::DrawMainPolygon()
{
    // The qualified call bypasses overrides of DrawOurLine. A subclass that draws the leg
    // differently must override this function as well.
    if (mDrawSegment)
        PolygonDraw::DrawOurLine();
    DrawObj(mDB, mBuffer.Strokeworks(), mPolygon, kStrokeFrameDraw);
}

void PolygonDraw::DrawOurLine()
{
    DrawObj(mDB, mBuffer.Strokeworks(), mSegment, kStrokeFrameDraw);
}

void PolygonDraw::DrawPerpSnaps()
{
    for (const auto& leg : {mFirstPerpLeg, mLastPerpLeg})
        DrawPerpSnapAtA(leg.has_value(), mBuffer.Strokeworks(), leg.value_or(TGLine()));
}

void PolygonDraw::SetCurCursor()
{
    mCursor = mAlternateCursor = Fernworks::smallPlusCsr();
}

void PolygonDraw::SetOurCursor(const QCursor& cursor, const QCursor&) const
{
    Platform::SetCursor(cursor);
}

bool PolygonDraw::SetPolyDrawCursor(short handle)
{
    // Over a handle, a press would drag the corner instead of adding one, so the leg is hidden.
    mDrawSegment = handle == kNoHandle;
    SetOurCursor(mDrawSegment ? mAlternateCursor : Fernworks::penDrag(), mCursor);
    return mDrawSegment;
}

// The edit bar

void PolygonDraw::SetUpOurPointEdit(FernTwoPtEdit& edit) const
{
    edit.SetUpPoint();
}

void PolygonDraw::ShowOurPointInfo(FernTwoPtEdit& edit, TGPoint point) const
{
    ShowPointInfo(edit, point);
}

bool PolygonDraw::EditOurPoint(FernTwoPtEdit& edit, TGPoint& point)
{
    return mLoop.TabForEditWindow() && edit.EditPoint(point);
}

void PolygonDraw::ResetTheEditWindow(FernTwoPtEdit& edit) const
{
    edit.SetUpTwoPtsDXDY(GetTessagramProLocalizedCStr255(u"Edit - Line"_qs));
}

void PolygonDraw::ShowOurDrawPointInfo(FernTwoPtEdit& edit) const
{
    ShowLengthToPt(mPressTime, edit, mSegment);
}

/// If the user types several legs without moving the mouse, the pointer doesn't set their direction.
bool PolygonDraw::EditOurDrawPoint(FernTwoPtEdit& edit, TGPoint& point)
{
    const auto [start, end] = mSegment.Line();
    const TGPoint pointer = mLoop.LastUnsnappedPt() == mClicked ? start : end;
    return EditOnTab([&] { return EditTwoLinePoints(edit, start, end, false, point, pointer); });
}

bool PolygonDraw::EditOnTab(const std::function<bool()>& edit)
{
    const Typing typing = TypeOnTab(edit);
    // TrackCorners reads this flag to carry on after a canceled entry instead of taking the step
    // for a click.
    mTypingCancelled = typing == Typing::cancelled;
    return typing == Typing::accepted;
}

// Keys and the selection

void PolygonDraw::GetDrawOptionKeyOnly()
{
    GetOptionKeyOnly(mOption);
}

void PolygonDraw::UpdateToolMode()
{
    if (mToolMode)
        mToolMode->Update();
}

void PolygonDraw::HandleOurUnSelect()
{
    HandleUnSelect(mDB, mFirstPt, mLastPt, mPressTime, mUnselected);
}

void PolygonDraw::FinishOurUnSelect()
{
    if (!mUnselected)
        mDB->UnselectAll();
}
