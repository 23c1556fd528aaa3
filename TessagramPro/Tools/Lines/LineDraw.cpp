/*
 * Draws a line by repeating one step until the user points, types or cancels. Each step shows the
 * line as the last step left it, reads the pointer, and then fits the line to it, so the line has
 * to be complete before the first step. The start's hold is picked once at the press, the end's
 * hold again in each step. Points are kept in the tool's plane and mapped back only for picking.
 * Derived tools override single steps and share the same start, end and holds.
 */
#include "TessagramPro/Tools/Lines/LineDraw.h"

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Geometry/NormalsAndTangents.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolModeRec.h"
#include "TessagramPro/Typing/ReadOuts.h"
#include "TessagramPro/Typing/TypedGeometry.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/ObjectFunctions.h"
#include "Tessagramdb/Operations/StoreObjects.h"

namespace {

/// For a line between two curves, the ends are adjusted in turn this many times.
constexpr int kFittings = 10;

QString Title()
{
    return GetTessagramProLocalizedCStr255(u"Edit - Line"_qs);
}

} // namespace

bool LineDraw::ToolDraw(TGPoint click)
{
    SetUpTool(mDB, click, mStartPt, mEndPt, mUnselected);
    const QCursor cursor = SetCurCursor();
    SetupDrawingEnvironment(mStartPt);
    // SetupDrawingEnvironment gets the start before it is converted. The conversion has to come
    // before DoInitialPicks, because PickHold maps its point back.
    for (TGPoint* point : {&mStartPt, &mEndPt, &click})
        UnMapPoint(*point);
    DoInitialPicks(click);
    InitOurObject();
    SetOurLineObject();
    AddExtraObjs();

    FernTwoPtEdit edit(mDB);
    SetUpOurEditWindow(edit);
    // A held start already decides the direction. A tangent is a quarter turn from the normal: a
    // normal at 30 degrees gives -60, which Zeroto360 turns into 300.
    if (mStartHold.kind != Hold::none) {
        const double normal = NormalDirection(mStartPt, mStartHold.object);
        edit.SetDirectionAtRest(mStartHold.kind == Hold::tangent ? Zeroto360(normal - 90) : normal);
    }
    const Ending ending = TrackTwoPhases(click, mStartPt, mEndPt,
                                         [&](Phase phase) { return Step(phase, click, cursor, edit); });
    // After other endings, such as Escape, nothing is placed and mWorking stays as it was.
    if (ending == Ending::pointed || ending == Ending::typed)
        PlaceOurObject();
    return !mWorking;
}

LineDraw::Typing LineDraw::Step(Phase phase, TGPoint click, const QCursor& cursor, FernTwoPtEdit& edit)
{
    DoScroll();
    DrawOurObject();
    Platform::SetCursor(cursor);
    ShowOurLineInfo(edit);

    phase == Phase::buttonHeld ? NewLineDrawMouse1() : NewLineDrawMouse2();
    if (mLoop.Escaped())
        return Typing::none;
    UnMapPoint(mEndPt);
    SetOurObject(click);
    // The fit in SetOurObject may have moved the start away from the press, so the last click
    // follows it until the button is released.
    if (phase == Phase::buttonHeld) {
        UpdateCursorID(cursor);
        mDB->SetLastClick(mStartPt);
    }
    HandleOurUnSelect(click);
    UpdateTheToolMode();

    const Typing typing = TypeOnTab([&] { return EditOurLineInfo(edit, mEndPt); });
    if (typing == Typing::accepted) {
        if (ShiftConstrains())
            ConstrainTypedLength(edit, mStartPt, mEndPt);
        // Sets the points directly, because SetOurLineObject could restrict the angle again and
        // change what was typed.
        SetOurLinePts();
        AddExtraObjs();
    }
    return typing;
}

// The line

LineDraw::Hold LineDraw::PickHold(TGPoint where) const
{
    // Picking works in the drawing's coordinates. `where` is the caller's point by value, so
    // mapping it changes nothing outside, and the object that is found is converted to the tool's
    // plane below.
    MapPoint(where);
    Hold hold;
    // Perpendicular comes first: a tangent is tried only if no perpendicular object is found.
    if (PickaPerpObject(mDB, where, hold.object))
        hold.kind = Hold::perpendicular;
    else if (PickaTangentObject(mDB, where, hold.object))
        hold.kind = Hold::tangent;
    if (hold.kind != Hold::none)
        UnMapObject(hold.object);
    return hold;
}

void LineDraw::DoInitialPicks(TGPoint click)
{
    mStartHold = PickHold(click);
}

void LineDraw::InitOurObject()
{
    mLine = TGObject(TGObjectType::line);
    ApplyToolAttributesToObject(mLine);
}

short LineDraw::ToolMode() const
{
    return mToolMode ? mToolMode->TheMode() : 1;
}

bool LineDraw::ShiftConstrains() const
{
    return ToolMode() == 1 && mStartHold.kind == Hold::none && mEndHold.kind == Hold::none;
}

void LineDraw::UpdateTheToolMode()
{
    if (mToolMode)
        mToolMode->Update();
}

void LineDraw::SetOurLinePts()
{
    mLine.SetLinePts(mStartPt, mEndPt);
}

void LineDraw::SetOurLineObject()
{
    // Restricts the angle in mode 0 without Shift and in mode 1 with Shift. Mode 0 with Shift,
    // mode 1 without it, and other modes leave it free. A perpendicular start has its own
    // direction, which this would spoil.
    if (mStartHold.kind != Hold::perpendicular && ToolMode() == (mShift ? 1 : 0))
        mDB->Restrict(mStartPt, mEndPt);
    SetOurLinePts();
}

void LineDraw::SetOurObject(TGPoint click)
{
    // Keeps the real pointer position, because fitting can change mEndPt and each round has to aim
    // at the same place.
    const TGPoint pointer = mEndPt;
    mEndHold = PickHold(pointer);
    if (mStartHold.kind == Hold::none && mEndHold.kind == Hold::none) {
        SetOurLineObject();
        return AddExtraObjs();
    }

    // No line is perpendicular to two straight lines that aren't parallel, so the start decides.
    const bool endGivesWay = mStartHold.kind == Hold::perpendicular && mEndHold.kind == Hold::perpendicular &&
                             IsStraight(mStartHold.object) && IsStraight(mEndHold.object);
    const Hold::Kind atEnd = endGivesWay ? Hold::none : mEndHold.kind;
    const bool bothAreHeld = mStartHold.kind != Hold::none && atEnd != Hold::none;
    // One held end is settled in a single round. With two, fitting one end turns the line and
    // disturbs the fit at the other, so both are repeated in turn to bring them closer together.
    for (int round = 0; round < (bothAreHeld ? kFittings : 1); ++round) {
        if (mStartHold.kind == Hold::perpendicular)
            MakeLinePerpendicular(click, mStartPt, mEndPt, mStartHold.object);
        else if (mStartHold.kind == Hold::tangent)
            SetTangLine(click, mStartPt, mEndPt, mStartHold.object);
        if (atEnd == Hold::perpendicular)
            MakeLine2Perpend(pointer, mStartPt, mEndPt, mEndHold.object);
        else if (atEnd == Hold::tangent)
            SetTang2Line(pointer, mStartPt, mEndPt, mEndHold.object);
    }
    SetOurLinePts();
    AddExtraObjs();
}

void LineDraw::HandleOurUnSelect(TGPoint click)
{
    HandleUnSelect(mDB, click, mEndPt, mPressTime, mUnselected);
}

void LineDraw::PlaceOurObject()
{
    // A line that is too small to count is dropped, and mWorking keeps its value.
    if (!EmptyObject(mLine, mDB->Zoom()))
        mWorking = !PlaceDrawnObject(mDB, Result(), mUnselected);
}

// Feedback

QCursor LineDraw::SetCurCursor() const
{
    return Fernworks::smallPlusCsr();
}

void LineDraw::DrawHold(Hold::Kind kind, const TGLine& line)
{
    DrawPerpSnapAtA(kind == Hold::perpendicular, mBuffer.Strokeworks(), line);
    DrawTangSnapAtA(kind == Hold::tangent, mBuffer.Strokeworks(), line);
}

void LineDraw::DrawPerpTangSnaps()
{
    const auto [a, b] = mLine.Line();
    DrawHold(mStartHold.kind, {a, b});
    // DrawHold marks the first point that it is given, so the line is reversed for the end.
    DrawHold(mEndHold.kind, {b, a});
}

void LineDraw::DrawOurObject()
{
    mBuffer.Show([this](TGStrokeworks* env) {
        DrawPerpTangSnaps();
        DrawObj(mDB, env, Result(), kStrokeDraw);
    });
}

void LineDraw::SetUpOurEditWindow(FernTwoPtEdit& edit) const
{
    edit.SetUpLengthAngle(Title());
}

void LineDraw::ShowOurLineInfo(FernTwoPtEdit& edit) const
{
    ShowLengthAndAng(mPressTime, edit, mLine);
}

bool LineDraw::EditOurLineInfo(FernTwoPtEdit& edit, TGPoint& end)
{
    return EditTwoPoints(edit, mStartPt, mEndPt, false, end);
}

// From the center

void LineDrawToggleFromCenter::SetOurLinePts()
{
    // From the center, mStartPt is the middle and the first end mirrors the pointer: a start of
    // (10, 10) and an end of (14, 12) give a line from (6, 8) to (14, 12).
    mLine.SetLinePts(mFromCenter ? mStartPt * 2 - mEndPt : mStartPt, mEndPt);
}

void LineDrawToggleFromCenter::DrawPerpTangSnaps()
{
    const auto [a, b] = mLine.Line();
    // From the center, `a` is the mirrored end, not the point that was pressed, so the mark for
    // the start uses mStartPt.
    DrawHold(mStartHold.kind, {mStartPt, b});
    DrawHold(mEndHold.kind, {b, a});
}

void LineDrawToggleFromCenter::DrawOurObject()
{
    if (!mGuideLine)
        return LineDraw::DrawOurObject();
    mBuffer.Show([this](TGStrokeworks* env) {
        DrawPerpTangSnaps();
        FrameGuideLine(mDB, env, mLine);
    });
}

void LineDrawToggleFromCenter::PlaceOurObject()
{
    if (!mGuideLine)
        return LineDraw::PlaceOurObject();
    if (EmptyObject(mLine, mDB->Zoom()))
        return;
    const auto [a, b] = mLine.Line();
    TGObject guide(TGObjectType::guideLine);
    guide.SetLinePts(a, b);
    // A guide line goes into its own list instead of through PlaceDrawnObject, so the undo step,
    // which has to come before the change, and mWorking are handled here.
    mDB->SetUndo();
    SetObjectInList(guide, mDB, mDB->GuideLineList());
    mWorking = false;
}

void LineDrawToggleFromCenter::SetUpOurEditWindow(FernTwoPtEdit& edit) const
{
    edit.SetUpTwoPtsDXDY(Title());
}

void LineDrawToggleFromCenter::ShowOurLineInfo(FernTwoPtEdit& edit) const
{
    ShowLengthToPt(mPressTime, edit, mLine);
}

bool LineDrawToggleFromCenter::EditOurLineInfo(FernTwoPtEdit& edit, TGPoint& end)
{
    return EditTwoLinePoints(edit, mStartPt, mEndPt, mFromCenter, end);
}

void LineDrawToggleFromCenter::HandleOurUnSelect(TGPoint click)
{
    // Guide lines skip the unselecting that other lines do while they are drawn.
    if (!mGuideLine)
        LineDraw::HandleOurUnSelect(click);
}
