/*
 * Tracks a rectangle at any angle in two stages: StepSide follows the first side, then StepRect
 * follows the opposite corner. Between them ToolDraw creates ourObject, whose kind and angle come
 * from the first side and stay fixed while the corner moves. Each step shows the current state
 * first, then reads the pointer, applies constraints and offers typing. The stages share firstPt,
 * secondPt, thirdPt, shiftDown and fromCentre, and subclasses change single steps through the
 * virtual methods. RtRectSelectDraw uses the same path for a marquee, and the functions at the end
 * compute and judge sizes.
 */
#include "TessagramPro/Tools/Rectangles/RtRectDraw.h"

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Geometry/ObjectAngles.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlaneLines.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Typing/ReadOuts.h"
#include "TessagramPro/Typing/TypedGeometry.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Operations/StoreObjects.h"

using T = TGObjectType;

// Returns false if the first side isn't meant. Otherwise the result follows mWorking, which
// PlaceOurObject sets.
bool RtRectDraw::ToolDraw(TGPoint click)
{
    SetUpTool(mDB, click, firstPt, secondPt, mUnselected);
    SetupDrawingEnvironment(firstPt);
    // Later pointer positions go through UnMapPoint too, so the points can be compared and
    // combined.
    for (TGPoint* point : {&firstPt, &secondPt, &click})
        UnMapPoint(*point);

    FernEdit edit(mDB);
    SetUpOurEditWindow(edit);
    const Ending side =
        TrackTwoPhases(click, firstPt, secondPt, [&](Phase phase) { return StepSide(phase, edit); });
    if (!IsMeant(side, firstPt, secondPt))
        return false;

    // The rectangle starts with its corner on the end of the first side. The object has to be
    // created and given a size before tracking, because StepRect draws it before it reads the
    // pointer.
    thirdPt = secondPt;
    InitOurObject();
    SetOurObject();
    ResetOurEditWindow(edit);
    const Ending corner = TrackNextPoint([&] { return StepRect(edit); });
    // A typed rectangle is placed however small it is; a clicked one has to pass the size test.
    if (corner == Ending::typed || (corner != Ending::cancelled && !NothingRectObject(mDB, ourObject)))
        PlaceOurObject(mUnselected);
    return !mWorking;
}

// The first side

RtRectDraw::Typing RtRectDraw::StepSide(Phase phase, FernEdit& edit)
{
    // From the center, the line is drawn to the mirrored point too: center (10, 10) and second
    // point (30, 10) give a start of (-10, 10). firstPt itself remains the center.
    const TGPoint start = fromCentre ? firstPt * 2 - secondPt : firstPt;
    mLoop.Scroll();
    mBuffer.Show([&](TGStrokeworks* env) { DrawALine(env, start, secondPt); });
    Platform::SetCursor(SetCurCursor());
    ShowOurLineInfo(edit, start, secondPt);

    phase == Phase::buttonHeld ? GetNewLineMouse() : GetNewLineMouse2();
    // Escape leaves before the new position is converted, constrained or offered for typing.
    if (mLoop.Escaped())
        return Typing::none;
    UnMapPoint(secondPt);
    if (shiftDown)
        mDB->Restrict(firstPt, secondPt);
    HandleOurUnSelect(firstPt, secondPt, mUnselected);
    if (phase == Phase::buttonHeld)
        mDB->SetLastClick(firstPt);
    return TypeOnTab([&] { return EditOurLineInfo(edit, firstPt, secondPt); });
}

// Only the angle can be typed here, because the length of the first side doesn't affect the
// result: the size comes from the first and third points.
void RtRectDraw::SetUpOurEditWindow(FernEdit& edit) const
{
    edit.SetUpAngle(GetTessagramProLocalizedCStr255(u"Edit - Angle"_qs));
}

void RtRectDraw::ShowOurLineInfo(FernEdit& edit, TGPoint start, TGPoint end) const
{
    ShowAnglePts(mPressTime, edit, start, end);
}

// Two equal points have no direction, so the end is moved 100 to the right to give the typed angle
// a line to turn. LetPointerChoose comes first and gets the real offset. The first point serves as
// start even when it is the center, as the direction is the same.
bool RtRectDraw::EditOurLineInfo(FernEdit& edit, TGPoint start, TGPoint& end)
{
    constexpr double kAnyLength = 100;
    edit.LetPointerChoose(end - start);
    if (end == start)
        end = start + TGPoint(kAnyLength, 0);
    return EditAnglePts(edit, start, end, end);
}

void RtRectDraw::DrawALine(TGStrokeworks* env, TGPoint start, TGPoint end)
{
    TGObject line(T::line);
    ApplyToolAttributesToObject(line);
    line.SetLinePts(start, end);
    MapObject(line);
    DrawObj(mDB, env, line, kStrokeDraw);
}

// The rectangle

RtRectDraw::Typing RtRectDraw::StepRect(FernEdit& edit)
{
    mLoop.Scroll();
    DrawOurObject();
    Platform::SetCursor(SetCurCursor());
    ShowOurRectInfo(edit);

    GetNewRectMouse3();
    if (mLoop.Escaped())
        return Typing::none;
    UnMapPoint(thirdPt);
    HandleOurUnSelect(firstPt, thirdPt, mUnselected);
    // The object is brought up to date before typing, since EditInFrame reads its angle and the
    // edit starts from the current corner.
    SetOurObject();
    const Typing typing = TypeOnTab([&] { return EditInFrame(edit); });
    if (typing == Typing::accepted) {
        // Shift doesn't constrain typed values.
        const QScopedValueRollback unconstrained(shiftDown, false);
        // Typing has changed only thirdPt; the object follows here, while shiftDown is still off.
        SetOurObject();
    }
    return typing;
}

/// The sides of the typed rectangle are parallel and perpendicular to the first side.
bool RtRectDraw::EditInFrame(FernEdit& edit)
{
    // Turning the second and third points about firstPt puts the sides along the axes, so width
    // and height can be edited as plain differences. The opposite turn brings the corner back.
    // thirdPt is written only after an accepted edit, so a canceled one keeps the rectangle.
    const double rotation = GetRotAngle(ourObject);
    TGPoint second = secondPt, third = thirdPt;
    RotatePtAbout(second, rotation, firstPt);
    RotatePtAbout(third, rotation, firstPt);
    if (!EditOurRectPts(edit, firstPt, second, third))
        return false;
    RotatePtAbout(third, -rotation, firstPt);
    thirdPt = third;
    return true;
}

// The angle is set once, here. Later steps change only the size, and GetRotatedRect relies on the
// angle being there already.
void RtRectDraw::InitOurObject(TGObjectType upright, TGObjectType turned)
{
    const bool isUpright = IsVertical(firstPt, secondPt) || IsHorizontal(firstPt, secondPt);
    ourObject = TGObject(isUpright ? upright : turned);
    ApplyToolAttributesToObject(ourObject);
    if (!isUpright)
        SetRotAngle(GetMAngle(firstPt, secondPt), ourObject);
}

// The extras come second because they may depend on the new size, as a corner radius does.
void RtRectDraw::SetOurObject()
{
    SetOurRectOvalObj(firstPt, secondPt, thirdPt);
    AddExtraObjs();
}

// The points are copies, so making a square doesn't move thirdPt, and the free shape returns once
// shiftDown is off. From the center, the other corner is mirrored: center (50, 50) and corner (70,
// 60) give (30, 40).
void RtRectDraw::SetOurRectOvalObj(TGPoint first, TGPoint second, TGPoint third)
{
    if (shiftDown)
        mDB->RestrictToSquare(first, third, second - first);
    if (ourObject.WhatObjInSet(T::rect, T::oval))
        Pts2DataRect(fromCentre ? first * 2 - third : first, third, ourObject);
    else
        GetRotatedRect(first, third, fromCentre, ourObject);
}

void RtRectDraw::ResetOurEditWindow(FernEdit& edit) const
{
    edit.SetUpTwoLengthsPlusAreaPerimeter(GetTessagramProLocalizedCStr255(u"Edit - Rectangle"_qs));
}

void RtRectDraw::ShowOurRectInfo(FernEdit& edit) const
{
    ShowRectInfoPlusAreaPerimeter(mPressTime, edit, ourObject.UnRtRect());
}

// The last argument is the diagonal of a square on the first side: a side of (4, 0) has (0, 4)
// across it, which adds up to (4, 4). The value left in anchor isn't used.
bool RtRectDraw::EditOurRectPts(FernEdit& edit, TGPoint first, TGPoint second, TGPoint& third) const
{
    TGPoint anchor;
    const TGPoint side = second - first, across(-side.v, side.h);
    return EditRectPts(edit, first, third, fromCentre, anchor, third, side + across);
}

void RtRectDraw::DrawOurObject()
{
    DrawObj(mDB, mBuffer, ourObject, kStrokeDraw);
}

// ToolDraw returns the opposite of mWorking, so an override that doesn't set it leaves that result
// to its earlier value.
void RtRectDraw::PlaceOurObject(bool unselected)
{
    mWorking = !PlaceDrawnObject(mDB, ourObject, unselected);
}

void RtRectDraw::HandleOurUnSelect(TGPoint anchor, TGPoint corner, bool& unselected) const
{
    HandleUnSelect(mDB, anchor, corner, mPressTime, unselected);
}

QCursor RtRectDraw::SetCurCursor() const
{
    return Fernworks::smallPlusCsr();
}

// The marquee

bool RtRectSelectDraw::ToolDraw(TGPoint click)
{
    // The click is replaced before the base class derives its first points from it.
    return RtRectDraw::ToolDraw(UnsnappedClick(mDB, click));
}

void RtRectSelectDraw::DrawALine(TGStrokeworks* env, TGPoint start, TGPoint end)
{
    DrawAGuideline(env, start, end);
}

void RtRectSelectDraw::DrawOurObject()
{
    DrawObj(mDB, mBuffer, ourObject, kGuidelineDraw);
}

QCursor RtRectSelectDraw::SetCurCursor() const
{
    return Fernworks::fingerCsr();
}

// Sizes

void GetRotatedRect(TGPoint corner, TGPoint opposite, bool fromCentre, TGObject& object)
{
    // The center becomes a corner, so the rest handles one case. The foot of the perpendicular
    // from the opposite corner to the side through the first one splits the diagonal into width
    // and height. At angle 0, corners (0, 0) and (30, 40) give the foot (30, 0), the center (15,
    // 20) and half sizes 15 and 20.
    if (fromCentre)
        corner = corner * 2 - opposite;
    TGPoint foot;
    GetPerpendPt(opposite, corner, -GetRotAngle(object), foot);
    object.SetUnRtRect(
        TGRect((corner + opposite) / 2, LineLength(corner, foot) / 2, LineLength(foot, opposite) / 2));
}

// The shorter side decides, measured on the screen: a side of 3 counts as nothing at zoom 0.5,
// where it is 1.5 pixels, but not at zoom 1.
bool NothingRectObject(TGPtr<TGDB> db, const TGObject& object)
{
    constexpr double kLeast = 2; // pixels
    const TGRect size = object.ObjectType() == T::poly ? object.Bounds() : object.UnRtRect();
    return object.EmptyObject() || std::min(size.Width(), size.Height()) * db->Zoom() <= kLeast;
}
