/*
 * Moves the gathered points by a single vector, mDisplacement. Dragging, typing, Return and
 * Alt-clicking a line all end in DoStretchByTwoPts, which sets the vector and calls Place unless
 * it is zero. Nudges are summed in mNudge and shown as ghosts until one of these follows. Began
 * has to run first, because it builds the stretch list and sets up the edit fields, and it runs
 * again when the area changes.
 */
#include "TessagramPro/Tools/TransformPoints/Move2DPts.h"

#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "TessagramPro/Tools/Measuring/Measure.h"
#include "TessagramPro/Tools/TransformPoints/PointsSettings.h"
#include "TessagramPro/Tools/TransformPoints/PointsTools.h"
#include "TessagramPro/Typing/ReadOuts.h"
#include "TessagramPro/Typing/TypedGeometry.h"
#include "Tessagramdb/Commands/MenuCommands.h"
#include "Tessagramdb/Commands/TGKeyCommand.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Edit/Gestures/StretchGeometry.h"
#include "Tessagramdb/Edit/MovePoints.h"
#include "Tessagramdb/Geometry/Perpendiculars.h"
#include "Tessagramdb/Snap/TGSnapState.h"

#include <QScopedValueRollback>

using T = TGObjectType;

namespace {

QString MoveTitle()
{
    return GetTessagramProLocalizedCStr255(u"Edit - Move"_qs);
}

} // namespace

Move2DPts::Move2DPts(TGPtr<TGDB> db, const TGObject& area, bool selectedOnly, const ToolModeRec& mode)
    : PointTransform(db, area, selectedOnly), mShiftFreesAngle(mode.TheMode() == 0), mEdit(db)
{
}

// Rectangles

void Move2DPts::TransformRectAsPoly(TGObject& rect) const
{
    rect.ObjectType() == T::rrect ? StretchAsBez(rect) : StretchAsPoly(rect);
}

void Move2DPts::TransformRectObj(TGObject& rect) const
{
    const TGCorners inside = GetNbrInRect(rect);
    // A rectangle with all corners inside moves as a whole and keeps its kind. Otherwise MoveSide
    // may handle it, and only if that returns false is it converted, so that its corners can move
    // separately.
    if (std::ranges::count(inside, true) == 4 || RtRectInOurObj(rect))
        TransformWholeObj(rect);
    else if (!MoveSide(rect, inside, mDisplacement))
        TransformRectAsPoly(rect);
}

// Before the press

PointTransform::Next Move2DPts::Began()
{
    BuildStretchList();
    std::vector<TGObjectList> lists;
    // Each list is compared only with the one before it, which drops repeats among neighbors: A,
    // A, B, A becomes A, B, A.
    for (const aStretchObject& entry : StretchList())
        if (lists.empty() || lists.back() != entry.object.List())
            lists.push_back(entry.object.List());
    WorkOn(ListForTypedMove(mDB, lists));
    mEdit.SetUpTwoPtsDXDY(MoveTitle());
    ShowMovePtsDXDY();
    return Next::goOn;
}

void Move2DPts::ShowMovePtsDXDY()
{
    constexpr double kLongAgo = 0;
    ShowTwoPtsDXDY(kLongAgo, mEdit, {}, mNudge);
}

QCursor Move2DPts::GhostCursor(bool withOption) const
{
    return withOption ? Fernworks::pickleFork() : Fernworks::movePt();
}

void Move2DPts::DrawAnts(TGStrokeworks* env)
{
    // Once nudged, the points are shown at their new place instead of with the ants.
    mIsNudged ? DrawGhosts(env) : PointTransform::DrawAnts(env);
}

PointTransform::Next Move2DPts::DoStretchByTwoPts(TGPoint from, TGPoint to)
{
    SetLinearStretch(from, to);
    // Equal points mean no movement, so the tool ends without placing anything.
    return from == to ? Next::done : Place();
}

PointTransform::Next Move2DPts::Tabbed()
{
    TGPoint typed;
    // The second function fills `typed` and the first one turns it into the displacement for the
    // ghosts. The fields start with the sum of the nudges, so an accepted value replaces that sum
    // and isn't added to it.
    const bool wasAccepted = Type(
        mEdit, [&] { SetLinearStretch({}, typed); }, [&] { return mEdit.EditTwoPtsDXDY({}, mNudge, typed); });
    return wasAccepted ? DoStretchByTwoPts({}, typed) : Next::done;
}

bool Move2DPts::HasFinished()
{
    // A typed vector that still stands is kept. Otherwise the nudges alone count, and if they
    // cancel out, such as (1, 0) and (-1, 0), there is nothing to finish.
    if (!StandsTyped())
        SetLinearStretch({}, mNudge);
    return mDisplacement != TGPoint();
}

PointTransform::Next Move2DPts::KeyTyped(const Platform::Event& key)
{
    TGKeyCommandRef command;
    // Keys that belong to no command are ignored, and the tool keeps running after a nudge, so
    // that nudges can be repeated.
    if (!TGKeyCommand::FindCommand(key, command))
        return Next::goOn;
    if (const auto distance = NudgeOf(mDB, command->Type()))
        Nudge(*distance);
    return command->MenuCommand() == cmdLastTool ? Next::done : Next::goOn;
}

void Move2DPts::Nudge(TGPoint distance)
{
    mNudge += distance;
    mIsNudged = true;
    // The displacement is set from the whole sum, not from the last step: two nudges of (1, 0)
    // give (2, 0).
    SetLinearStretch({}, mNudge);
    ShowMovePtsDXDY();
}

// The press

PointTransform::Next Move2DPts::DoStretchByLine()
{
    TGPoint from, to;
    if (!PickInfoRec(mDB).PickAllLinePtsDeep(mUnsnapped, from, to))
        return Next::done;
    PlayPickSound();
    // The nudges come on top of the line. A line from (10, 10) to (40, 10) after a nudge of (0, 2)
    // moves the points by (30, 2).
    return DoStretchByTwoPts(from, to + mNudge);
}

/// After nudging, the user drags the ghosts, so the drag can start at their points.
TGPoint Move2DPts::StartOfDrag()
{
    TGPoint start = mUnsnapped;
    // SnapToOurList runs last, and only when the other conditions hold. If it finds nothing, the
    // drag starts at the regular pointer position.
    if (!mIsNudged || !mDB->ObjectSnap() || !SnapToOurList(start))
        start = mPointer;
    mDB->SetLastClick(start);
    return start;
}

PointTransform::Next Move2DPts::DoInteractiveStretch()
{
    Platform::SetCursor(Fernworks::smallPlusCsr());
    TGPoint start = StartOfDrag(), current = start, target = start + mNudge;
    // The global start point gets its former value back on every way out of this method, including
    // a cancelled drag.
    const QScopedValueRollback movedFrom(gMovedFrom, std::optional(start));
    TGObject base;
    const bool perpendicular = PickPerpendicularObj(mDB, mPointer, base);
    // After a nudge, the target can lie off the perpendicular, and a length alone wouldn't
    // describe the move, so both components are shown.
    const bool byLength = perpendicular && !mIsNudged;
    if (byLength)
        mEdit.SetUpLength(MoveTitle(), GetTessagramProLocalizedCStr255(u"Length:"_qs));
    else
        mEdit.SetUpTwoPtsDXDY(MoveTitle());

    // This is a copy, so turning off dual dimensions affects only the ruler of this drag and not
    // the user's settings.
    aMeasureSpec ruler = gMeasureSet;
    ruler.DoDualDims = false;
    double balloonWidth = 0;
    bool asObjects = false, shift = false;
    const Ending ending = TrackTwoPhases(mPointer, start, current, [&](Phase) {
        mLoop.Scroll();
        SetLinearStretch(start, target);
        mBuffer.Show([&](TGStrokeworks* env) {
            DrawGhosts(env, asObjects);
            if (!SimilarOnScreen(mDB, start, current))
                Measure(mDB, ruler, gDimLineSet, balloonWidth)
                    .DrawLineRuler(env, start, current, LineLength(start, current));
        });
        byLength ? ShowLength2Pts(mPressTime, mEdit, start, target)
                 : ShowTwoPtsDXDY(mPressTime, mEdit, start, target);

        mLoop.NewTGMouseOSNoToggle(asObjects, shift, current);
        // A perpendicular start overrides the angle restriction. Otherwise Shift reverses the tool
        // mode: in mode 0 the angle is restricted unless Shift is held, in other modes only while
        // it is held.
        if (perpendicular)
            MakePerpendicular(start, current, base);
        else if (shift != mShiftFreesAngle && mDB)
            mDB->Restrict(start, current);
        // The nudges are added after the restriction, which would otherwise distort them: a
        // restricted (30, 0) with a nudge of (0, 2) stays (30, 2).
        target = current + mNudge;
        return TypeOnTab([&] {
            return Type(
                mEdit, [&] { SetLinearStretch(start, target); },
                [&] {
                    return byLength ? EditLengthPts(mEdit, start, target, target)
                                    : mEdit.EditTwoPtsDXDY(start, target, target);
                });
        });
    });
    if (ending == Ending::cancelled)
        return Next::done;
    // Typing changes the target but not `current`, so a typed move would look like a click without
    // the first test. A real click applies just the nudges, and without any it ends the tool.
    const bool isClick = ending != Ending::typed && SimilarOnScreen(mDB, start, current);
    return isClick ? DoStretchByTwoPts({}, mNudge) : DoStretchByTwoPts(start, target);
}

// The tool

namespace {

bool DoMovePtsTool(TGPtr<TGDB> db, TGPoint)
{
    const bool didSomething = PressWithPointsTool(db, g2DMovePtsSelObjs, [&](const TGObject& area) {
        return Move2DPts(db, area, g2DMovePtsSelObjs, gMovePtsToolMode).MarchingAntsLoop();
    });
    // The modes are reset after the press has been handled, because Move2DPts reads its mode when
    // it is constructed.
    ResetAllToolModes();
    return didSomething;
}

const StoredSetting kSelObjs("MovePtsSelObjs", g2DMovePtsSelObjs);
const StoredSetting kMode("MovePtsTMode", gMovePtsToolMode, 1);

const ProceduralTool kMovePtsTool({
    .id = fwMovePointsToolID,
    .mode = &gMovePtsToolMode,
    .press = DoMovePtsTool,
    .hover = [](TGPtr<TGDB> db, bool active) { HoverWithPointsTool(db, active, g2DMovePtsSelObjs); },
    .cursor = [] { SetPointsToolCursor(g2DMovePtsSelObjs, &gMovePtsToolMode); },
    .dock =
        [] {
            return std::vector{ToolDock::Segments(kConstrainedAngle, ToolMode(gMovePtsToolMode)),
                               ToolDock::Segments(kSelectedPoints, g2DMovePtsSelObjs)};
        },
});

} // namespace
