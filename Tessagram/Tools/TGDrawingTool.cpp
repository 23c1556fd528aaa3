/*
 * Turns presses, drags, releases and typed values into a list of points, from which the delegate
 * builds objects, first as feedback and finally for the drawing. A press normally enters a point
 * at once, but one on the last point waits for the release, which tells a drag from a click.
 * track() passes the pointer's position through the constraint and the edit handler before the
 * feedback is built again. Once done() holds, finishIfDone() completes or cancels the entry, and
 * both lead to reset(). The delegate can end the entry during a call, so callers compare mResets
 * before and after.
 */
#include "Tessagram/Tools/TGDrawingTool.h"

#include "BMUtilities/SystemExtensions.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Commands/MenuCommands.h"
#include "Tessagramdb/Commands/TGPickboardItem.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBScope.h"
#include "Tessagramdb/Drawing/ConstructionItems.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/Edit/CoordinateEditHandlers.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/StoreObjects.h"
#include "Tessagramdb/Selection/FacePicking.h"
#include "Tessagramdb/Selection/TGHandles.h"
#include "Tessagramdb/Selection/TGPicking.h"
#include "Tessagramdb/Snap/LastClick.h"
#include "Tessagramdb/Snap/TGSnapState.h"

#include <QWidget>

#include <cmath>

namespace {

// One side may be zero, so a horizontal line is kept. An object with neither width nor height is
// kept only if it is a point.
bool IsWorthStoring(const TGObject& object)
{
    if (!object.NotEmptyObject())
        return false;
    const TGRect bounds = object.Bounds();
    // The sum is infinite or NaN as soon as either side is. This has to come before the comparison
    // with 0, which NaN would pass.
    if (!std::isfinite(bounds.Width() + bounds.Height()))
        return false;
    return bounds.Width() != 0 || bounds.Height() != 0 || object.ObjectType() == TGObjectType::point;
}

// Accepts a null list, and skips empty objects.
template <typename Action>
void ForEachShown(const TGObjectList& objects, Action action)
{
    for (unsigned long index = 0; objects && index < objects.size(); ++index) {
        if (objects[index].NotEmptyObject())
            action(objects[index]);
    }
}

} // namespace

TGDrawingTool::TGDrawingTool(std::shared_ptr<TGDrawingToolDelegate> delegate) : mDelegate(std::move(delegate))
{
    // The delegate gets a plain pointer back to its owner, so it must not use the tool after the
    // tool is gone.
    mDelegate->setTool(this);
}

void TGDrawingTool::becomeActive()
{
    // The delegate comes first, so reset() also clears whatever it shows or enters during this
    // call.
    mDelegate->becomeActive();
    reset();
}

void TGDrawingTool::becomeInactive()
{
    mDelegate->becomeInactive();
    reset();
}

void TGDrawingTool::reset()
{
    TGDrawingToolBase::reset();
    // Tells callers further up the stack, such as showObjects(), that the entry they were working
    // on is gone.
    ++mResets;
    setNeedsDisplayInRect(std::exchange(mLastDrawnDirty, {}));
    mTrackingObjects = TGObjectList();
    mShowsFeedback = mDelegateEditing = false;
    mDeclaredSuccess.reset();
    mReleasedAt.reset();
    mRemovedAt.reset();
    mHandler.reset();
    // These belong to the tool in session. A guest that cleared them would take the snap points
    // and the edit handler from the entry it interrupts.
    if (db() && !isGuest()) {
        db()->TemporaryConstrainAngles().clear();
        db()->TemporarySnapPoints().clear();
        gEndOfPath.reset();
        db()->RestoreDefaultEditHandler();
    }
}

std::unique_ptr<QWidget> TGDrawingTool::toolSettingsViewController()
{
    return mDelegate->toolSettingsViewController();
}

std::unique_ptr<QWidget> TGDrawingTool::toolSettingsPopoverViewController()
{
    return mDelegate->toolSettingsPopoverViewController();
}

// Events

bool TGDrawingTool::mouseDown(const Event& event)
{
    const bool isAtLastPoint = pressesLastPoint();
    // Keeps the press, because clickLastPoint() judges the place where the button went down, not
    // where it came up.
    mPressAtLastPoint = isAtLastPoint ? std::optional(event) : std::nullopt;
    mPressedPoints = pts().size();
    mRemovedAt.reset();
    if (isAtLastPoint)
        return true;
    if (!editing()) {
        // The press is used up by the selection, so the session must not stay open without a
        // point.
        if (picksInstead(event)) {
            cancelEditing();
            return true;
        }
        setInitiatingEvent(event);
        beginEditing();
    }
    enterNewMousePt();
    // Counted again after the press has entered its point. If the count is higher at the release,
    // a point was set in between, and mouseUp() does not add another.
    mPressedPoints = pts().size();
    return true;
}

/// Whether a drag from here leads from the last point to the next one. Only the release shows whether it is a
/// drag. A press that picks an object, begins a move, or has snapped to the corner of an object always counts
/// itself.
bool TGDrawingTool::pressesLastPoint()
{
    const auto delegate = std::dynamic_pointer_cast<TGBuiltInToolDelegate>(mDelegate);
    const bool picks = toolHandlesMultipleClicks() && !(delegate && delegate->setsPlaces());
    if (!editing() || picks || (delegate && delegate->awaitsReferencePoint()))
        return false;
    // isNear() measures from the raw tracking point, which may still be that of an earlier event.
    setRawTrackPt(dbPt());
    const auto isAtAnotherCorner = [&] {
        return dbSnappedPt() != mSnappedAtRelease && HasCornerAt(db(), dbSnappedPt());
    };
    return dbWantedPt() == pts().back() || (restsOnLastClick() && !isAtAnotherCorner());
}

/// Lets the user select objects without leaving a tool that works on the selection.
bool TGDrawingTool::picksInstead(const Event& event)
{
    TGObjectSpec object;
    const bool toggles = allowsPicking() && event.modifiers & Event::Shift;
    // Goes on to pick in two cases: Shift is held and the tool allows picking, or the tool needs a
    // selection and there is none. From there on the result is true even if nothing is hit or the
    // layer is locked, so that a miss does not start an entry.
    if (!toggles && (!requiresSelection() || db()->FirstSelectedObj(object)))
        return false;
    if (PickObject(db(), dbSnappedPt(), object) && !LockedLayerOf(object)) {
        TGObject& picked = object;
        picked.Selected() ? picked.Deselect() : picked.Select();
        db()->InvalSelectionBuffer(&picked);
    }
    return true;
}

void TGDrawingTool::beginEditing()
{
    // The flag pairs this call with toolEndEditing(), so the delegate gets each of them once per
    // entry.
    if (!std::exchange(mDelegateEditing, true))
        mDelegate->toolBeginEditing();
    if (const auto handler = editHandler()) {
        handler->Reset();
        handler->SetToolHeld(true);
    }
}

bool TGDrawingTool::canBeginAt()
{
    const auto delegate = std::dynamic_pointer_cast<TGBuiltInToolDelegate>(mDelegate);
    return !requiresSelection() && (!delegate || delegate->beginsAtPoint());
}

void TGDrawingTool::beginAt(const TGPoint& point)
{
    // The session must come first: without it, no edit handler is created and enterNewMousePt()
    // returns before storing the point.
    beginEditingSession();
    beginEditing();
    enterTypedPt(point);
    // A tool that needs a single point is complete here, as no release will follow.
    finishIfDone();
}

bool TGDrawingTool::measureFromHere()
{
    const auto delegate = std::dynamic_pointer_cast<TGBuiltInToolDelegate>(mDelegate);
    if (!inEditingSession() || !delegate || !delegate->awaitsReferencePoint())
        return false;
    // Entered like a typed point, so it stays the current position until the next mouse event.
    enterTypedPt(dbWantedPt());
    track();
    return true;
}

bool TGDrawingTool::mouseDragged(const Event&)
{
    track();
    return true;
}

bool TGDrawingTool::mouseUp(const Event&)
{
    const bool hasSetPoint = pts().size() > mPressedPoints; // with Return
    // A press normally enters a point, and a drag enters a second one here, so one gesture can
    // draw a whole line. After a click the count stays at one, and the next press adds the second.
    // If the press was on the last point, it entered nothing, and the drag adds just its end.
    const bool isDrag = !hasSetPoint && !IsClick();
    if (mPressAtLastPoint && !isDrag && !hasSetPoint && editing())
        clickLastPoint();
    // Asks again whether there is an entry, since clickLastPoint() may have completed it. If the
    // press already satisfied the delegate, the release must not add a point.
    if (editing() && !done())
        isDrag ? enterNewMousePt() : track();
    if (editing()) {
        // The next press is compared with these two places, in pressesLastPoint() and
        // clickLastPoint().
        mReleasedAt = dbPt();
        mSnappedAtRelease = dbSnappedPt();
    }
    finishIfDone();
    return true;
}

/// Another click at the same place ends the entry. That of a path need not be hit exactly, since nobody wants
/// another corner beside it. Otherwise, the press enters a point.
void TGDrawingTool::clickLastPoint()
{
    dbSnappedPtFromEvent(*mPressAtLastPoint);
    setRawTrackPt(dbPt());
    const auto isAt = [this](const TGPoint& place) {
        return mDelegate->givesPointsBack() ? isNear(place) : SamePoint(dbPt(), place);
    };
    // Without mReleasedAt, the click is never a repetition. A typed value or a removed point
    // clears it, so the next click in the same place enters a point instead of ending the entry.
    const bool isRepeated = mReleasedAt && (isAt(*mReleasedAt) || isAt(rawPts().back()));
    if (toolHandlesMultipleClicks() || !isRepeated)
        return enterNewMousePt();
    CountTakenUp();
    // Brings the tracking point up to date, as the insertion phase and the last click may use it.
    track();
    completeEditing();
}

bool TGDrawingTool::mouseMoved(const Event&)
{
    track();
    return true;
}

/// Hides the feedback when the pointer leaves the canvas.
bool TGDrawingTool::mouseExited(const Event&)
{
    if (!inEditingSession()) {
        mShowsFeedback = false;
        setNeedsDisplayInRect(mLastDrawnDirty);
    }
    return false;
}

bool TGDrawingTool::flagsChanged(const Event& event)
{
    // The delegate learns of the keys before track() applies the constraint, which can depend on
    // them.
    mDelegate->handleFlagsChanged(event.PointerModifiers());
    track();
    return false;
}

bool TGDrawingTool::cursorUpdate(const Event&)
{
    mDelegate->cursorUpdate();
    return true;
}

/// Also called after each typed value.
void TGDrawingTool::cycleToolLoop()
{
    mReleasedAt.reset();
    track();
    finishIfDone();
}

TGCommandTarget::Answer TGDrawingTool::validateUserInterfaceItem(qint64 command)
{
    const bool takesPointBack = (command == cmdClear && mDelegate->givesPointsBack()) ||
                                (command == cmdUndo && mDelegate->undoesPoints());
    return takesPointBack && editing() ? Answer::enabled : Answer::notMine;
}

/// Removes the last point.
void TGDrawingTool::performCommand(qint64)
{
    // With a single point left, removing it leaves no entry, so the whole entry is cancelled.
    if (pts().size() < 2)
        return cancelEditing();
    forgetLastPoint();
    mReleasedAt.reset();
    // track() compares this with the pointer. After C is removed from A, B, C, the feedback ends
    // at B until the pointer moves, instead of leading to C again.
    mRemovedAt = dbPt();
    track();
}

// Points

std::shared_ptr<TGToolDelegateEditHandler> TGDrawingTool::editHandler()
{
    // Created late, because the handler is installed in the drawing's database, and a guest must
    // not replace that of the tool in session. reset() drops it, so each entry gets its own.
    if (!mHandler && inEditingSession() && !isGuest()) {
        mHandler = mDelegate->createEditHandler();
        if (mHandler)
            db()->SetEditHandler(mHandler);
    }
    return mHandler;
}

void TGDrawingTool::enterNewMousePt()
{
    TGDrawingToolBase::enterNewMousePt();
    if (pts().size() == 1)
        mDelegate->firstPointEntered();
    // firstPointEntered() may have ended the entry.
    if (editing())
        showObjects(TGDrawingPhase::tracking);
}

void TGDrawingTool::track()
{
    setRawTrackPt(dbPt());
    setTrackPt(dbWantedPt());
    if (!editing())
        return showObjects(TGDrawingPhase::beforeEditing);
    setTracking(true);
    // Called for its effect: the handler must be installed before the filter below looks for it.
    editHandler();
    setTrackPt(constrainPointIfRequested(trackPt())); // used by the filter
    setTrackPt(filterPointWithEditHandler(trackPt()));
    // An empty mRemovedAt also differs from the point, so this branch is the usual one. The other
    // applies while the pointer rests where a point was removed, unless the edit handler is
    // locked.
    if (mRemovedAt != rawTrackPt())
        mRemovedAt.reset();
    else if (!mHandler || !mHandler->IsEditLocked())
        setTrackPt(pts().back());
    // Needs the final tracking point, as the mark is hidden when that point misses the snapped
    // one.
    showSnapMark();
    showObjects(TGDrawingPhase::tracking);
}

bool TGDrawingTool::restsOnLastClick()
{
    return editing() && !standsOnTypedPt() && isNear(rawPts().back());
}

TGPoint TGDrawingTool::constrainPoint(TGPoint point)
{
    return shouldConstrainTrackingPoint() ? mDelegate->constrainPoint(point) : point;
}

TGPoint TGDrawingTool::constrainPointIfRequested(TGPoint point)
{
    return shouldConstrainTrackingPoint() ? mDelegate->constrainPointIfRequested(point) : point;
}

// The end of an entry

bool TGDrawingTool::done()
{
    return mDeclaredSuccess.has_value() || mDelegate->isDone() || Aborted();
}

void TGDrawingTool::finishIfDone()
{
    if (!editing() || !done())
        return;
    // A declared result of false cancels, whatever the delegate says. With none declared, or true,
    // the delegate's successful() still has to agree.
    if (mDeclaredSuccess.value_or(true) && !Aborted() && mDelegate->successful())
        completeEditing();
    else
        cancelEditing();
}

void TGDrawingTool::endEditingWithSuccess(bool success)
{
    // The mouse may move slightly between the last press and its release.
    const bool endsAtEntered = success && pts().size() > 1 && mDelegate->isDone();
    const unsigned resets = mResets;
    if (!success) {
        // The list is ignored. The call tells the delegate about the cancellation.
        createObjects(TGDrawingPhase::cancellation);
    } else if (inEditingSession() && db()) {
        const TGObjectList objects = createObjects(TGDrawingPhase::insertion);
        // Objects are stored here only if the delegate has not taken care of them itself.
        if (resets == mResets && !mDelegate->handleObjectInsertion(objects))
            addObjectsToDB(objects);
    }
    // The delegate has already ended this entry, and going on would end it twice.
    if (resets != mResets)
        return;
    // Must precede the base class call, whose reset() clears the points.
    if (success && editing() && db() && !isGuest())
        db()->SetLastClick(endsAtEntered ? pts().back() : trackPt());
    if (std::exchange(mDelegateEditing, false))
        mDelegate->toolEndEditing();
    TGDrawingToolBase::endEditingWithSuccess(success);
}

bool TGDrawingTool::keepFinishedWork()
{
    if (!editing() || !mDelegate->hasFinishedWork())
        return false;
    // The pointer may be on its way to a menu, so its position has no meaning.
    setTrackPt(pts().back());
    setRawTrackPt(rawPts().back());
    return true;
}

void TGDrawingTool::addObjectsToDB(const TGObjectList& objects)
{
    const TGObjectList results = ListForResult(db(), db()->CurrentList(), mDelegate->madeOf());
    // Two different pointer positions have ended in the same point, for instance (0, 0) and (1, 0)
    // both snapped to (0, 0). Only then does the message about snaps apply; other objects without
    // size are skipped silently.
    const bool pointsMeet = pts().size() == 2 && pts()[0] == pts()[1] && rawPts()[0] != rawPts()[1];
    ForEachShown(objects, [&](const TGObject& object) {
        if (!IsWorthStoring(object)) {
            if (pointsMeet)
                SayUntilNextPress(u"Both points are the same: zoom in, or hold Ctrl to ignore snaps"_qs);
            return;
        }
        if (SayIfFlat(object))
            return;
        const bool isGuide = object.ObjectType() == TGObjectType::guideLine;
        SetObject(db(), isGuide ? db()->GuideLineList() : results, object);
    });
}

// Feedback

TGObjectList TGDrawingTool::createObjects(TGDrawingPhase phase)
{
    setPhase(phase);
    // The delegate adds its construction items again during the call, so the old ones would pile
    // up.
    clearConstructionItems();
    return mDelegate->createObjects(phase);
}

void TGDrawingTool::showObjects(TGDrawingPhase phase)
{
    const unsigned resets = mResets;
    const TGObjectList objects = createObjects(phase);
    // The objects belong to an entry that has ended, and showing them would bring back the
    // feedback that reset() removed.
    if (resets != mResets)
        return;
    mTrackingObjects = objects;
    mShowsFeedback = true;
    invalidateDirty();
    if (mHandler && editing())
        mHandler->Flush();
}

TGRect TGDrawingTool::dirtyRect()
{
    TGRect dirty = constructionItemBounds();
    dirty |= mDelegate->dirtyRect();
    ForEachShown(mTrackingObjects, [&](const TGObject& object) { dirty |= object.PixelBounds(zoom()); });
    return dirty;
}

void TGDrawingTool::invalidateDirty()
{
    // The old area has to be repainted as well, or traces of the previous feedback would remain.
    setNeedsDisplayInRect(mLastDrawnDirty);
    setNeedsDisplayInRect(dirtyRect());
}

void TGDrawingTool::drawRectHandleLayer(const TGRect& rect, TGStrokeworks* env)
{
    if (!mShowsFeedback)
        return;
    const StPaintHandleState state(env);
    const bool withHandles = drawSelectionState();
    ForEachShown(mTrackingObjects, [&](const TGObject& object) {
        DrawItem(env, &object);
        if (withHandles && object.Selected())
            PaintHandlesNoState(env, &object);
    });
    // Remembers the painted area for the next erasure, including what the delegate reports for its
    // own drawing.
    mLastDrawnDirty = dirtyRect();
    mLastDrawnDirty |= mDelegate->drawRect(rect, env);
    drawConstructionItems(env);
}

std::shared_ptr<TGToolDelegateEditHandler> TGBuiltInToolDelegate::createEditHandler()
{
    if (!setsPlaces())
        return nullptr;
    // The handler holds the delegate's address and asks for the reference point and direction when
    // it needs them, so it must not be used after the delegate is gone.
    return std::make_shared<TGPlaceEditHandler>(
        CurrentTool()->ToolDisplayName(), db(), this, [this] { return placeIsMeasuredFrom(); },
        [this] { return distanceDirection(); });
}

TGObjectList TGBuiltInToolDelegate::listOf(std::initializer_list<TGObject> objects) const
{
    TGObjectList list;
    for (const TGObject& object : objects)
        list.Append(db(), object);
    return list;
}

bool TGBuiltInToolDelegate::endsOnFirstOrLastPoint() const
{
    const size_t count = placed();
    // The comparison is exact. A, B, C, A ends on the first point, and A, B, B on the last. With
    // two points, both tests are the same.
    return count >= 2 && (point(count - 1) == point(0) || point(count - 1) == point(count - 2));
}

void TGBuiltInToolDelegate::showLine(const TGPoint& from, const TGPoint& to) const
{
    tool()->addConstructionItem(TGConstructionLine(from, to));
}

void TGBuiltInToolDelegate::showTicks(std::initializer_list<TGPoint> points) const
{
    for (const TGPoint& point : points)
        tool()->addConstructionItem(TGConstructionTick(point));
}

std::optional<TGLine> TGBuiltInToolDelegate::faceAt(size_t index) const
{
    for (const TGPoint& place : pickPlaces(index)) {
        const FacePickRec pick = GetFaceDimensionPts(db(), place);
        // An edge whose ends coincide has no direction, so the search moves on to the snapped
        // point.
        if (pick.found && pick.face.p1 != pick.face.p2)
            return pick.face;
    }
    return std::nullopt;
}

void TGBuiltInToolDelegate::showMarquee(const TGRect& marquee) const
{
    constexpr double kWidth = 0.75;
    // Each of the two opposite corners contributes the two sides that meet there, which gives all
    // four.
    for (const TGPoint& corner : {marquee.TopRight(), marquee.BottomLeft()}) {
        tool()->addConstructionItem(TGConstructionLine(marquee.TopLeft(), corner, kWidth));
        tool()->addConstructionItem(TGConstructionLine(corner, marquee.BottomRight(), kWidth));
    }
}
