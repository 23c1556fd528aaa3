/*
 * Keeps the points of an entry and the session around it, which ties the tool to the database, the
 * canvas and the edit bar. At most one tool owns the session through gToolInSession; a guest can
 * run beside it, with its own points and gesture, but leaves the shared state alone. Entered
 * points come from the pointer, the snap or a typed value, and from the second one on they pass
 * through the constraint and the edit handler. Ending an entry keeps or discards its gesture,
 * closes the session, and then resets the points, in this order.
 */
#include "Tessagram/Tools/TGDrawingToolBase.h"

#include "BMUtilities/SystemExtensions.h"
#include "Platform/NotificationCenter.h"
#include "Tessagram/Tools/ActiveTool.h"
#include "Tessagram/Window/TGDrawingCanvas.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Commands/TGPickboardItem.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/ApplicationState.h"
#include "Tessagramdb/DB/DuplicateOffsets.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Drawing/ConstructionItems.h"
#include "Tessagramdb/Edit/TGToolFieldsEditHandler.h"
#include "Tessagramdb/Forms/FormPane.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Lists/TGUndoListChanges.h"
#include "Tessagramdb/LocalizedText.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Snap/LastClick.h"
#include "Tessagramdb/Snap/PerpTanSnap.h"
#include "Tessagramdb/Snap/SnapCandidates.h"
#include "Tessagramdb/Snap/TGSnapState.h"

namespace {

// Does not own the tool. Set when a tool that is not a guest begins a session, and cleared when
// the session ends or the tool is destroyed.
TGDrawingToolBase* gToolInSession = nullptr;

/// The last point of these tools changes existing objects, or opens the text editor.
constexpr TGToolID kNeedClick[] = {selectionToolID, kMovePointsToolID, breakToolID,
                                   cutWithLineID,   fenceCutToolID,    leaderTextToolID};

} // namespace

TGDrawingToolBase::TGDrawingToolBase() = default;

TGDrawingToolBase::~TGDrawingToolBase()
{
    if (gToolInSession == this)
        gToolInSession = nullptr;
}

TGDrawingToolBase* TGDrawingToolBase::toolInSession()
{
    return gToolInSession;
}

bool TGDrawingToolBase::cancelToolInSession(bool keepsConfirmedPt)
{
    if (!gToolInSession)
        return false;
    if (keepsConfirmedPt)
        gToolInSession->enterConfirmedPt();
    // Entering the confirmed point can complete the entry, which clears the pointer. The work has
    // then been kept.
    if (!gToolInSession)
        return true;
    // Asked before ending, because keepFinishedWork() may also move the tracking point back to the
    // last entered one.
    const bool keeps = gToolInSession->keepFinishedWork();
    keeps ? gToolInSession->completeEditing() : gToolInSession->cancelEditing();
    return keeps;
}

void TGDrawingToolBase::drawingWillBeSaved(TGDB& db)
{
    // Typing comes first, so that its result is there when the entry is examined.
    FinishTyping();
    if (gToolInSession && gToolInSession->mDB == &db)
        gToolInSession->makeWayForSaving();
}

void TGDrawingToolBase::besideEntry(TGDB& db, const std::function<void()>& change)
{
    TGDrawingToolBase* const entry = gToolInSession;
    if (!entry || entry->mDB != &db)
        return change();
    const auto handler = db.EditHandler();
    const bool wasHeld = handler && handler->ToolHeld();
    // Closes the entry's gesture around the change and opens a new one after it. If the entry is
    // cancelled later, only the new gesture is discarded, and the change stays.
    entry->mGesture->Keep();
    change();
    entry->mGesture.emplace(&db);
    if (handler && wasHeld && !handler->ToolHeld()) { // the edit bar has changed to the new selection
        handler->Reset();
        handler->SetToolHeld(true);
    }
}

void TGDrawingToolBase::makeWayForSaving()
{
    // An entry that has not changed anything yet can go on during the save.
    if (StepTouchedAny(*mDB, mDB->UndoRec().current))
        completeEditing();
}

TGDrawingCanvas* TGDrawingToolBase::canvas() const
{
    return qobject_cast<TGDrawingCanvas*>(mCanvas);
}

void TGDrawingToolBase::setCanvas(TGDrawingCanvas* canvas)
{
    if (mCanvas == canvas)
        return;
    setNeedsDisplay(); // removes the feedback from the previous canvas
    mCanvas = canvas;
}

// During a session, any other tool is a guest. Without one, a tool is a guest if it is the
// effective tool but not the current one, for example while it is used temporarily.
bool TGDrawingToolBase::isGuest() const
{
    if (gToolInSession)
        return gToolInSession != this;
    return DrawingToolOf(effectiveTool()).get() == this && effectiveTool() != CurrentTool();
}

double TGDrawingToolBase::zoom() const
{
    return mDB ? mDB->Zoom() : 1;
}

void TGDrawingToolBase::reset()
{
    // The area must be read before the items are cleared, as it would be empty afterwards.
    setNeedsDisplayInRect(constructionItemBounds());
    clearConstructionItems();
    mPts.clear();
    mRawPts.clear();
    mRawEvents.clear();
    mTrackPt = mRawTrackPt = {};
    mTypedPt.reset();
    mTracking = false;
    // showSnapMark() may have hidden the mark during the entry.
    if (canvas())
        canvas()->snapView().setMarkVisible(true);
    mPhase = TGDrawingPhase::beforeEditing;
    ToolStepDidChange();
}

void TGDrawingToolBase::recordRawEvent(const Event& event)
{
    // The pointer takes over again from a typed point, which dbPt() and dbWantedPt() would
    // otherwise go on returning.
    if (event.IsMouse())
        mTypedPt.reset();
    mLastEvent = event;
    if (!mInEditingSession)
        mRawEvents.clear(); // otherwise, mouse moves would accumulate
    mRawEvents.push_back(event);
}

bool TGDrawingToolBase::shouldConstrainTrackingPoint()
{
    return TGDB::ConstrainRequested();
}

// The session

void TGDrawingToolBase::beginEditingSession()
{
    // Can be called again during a session without effect. Without a database, no session begins,
    // and enterNewMousePt() then stores no points.
    if (mInEditingSession || !mDB)
        return;
    mInEditingSession = true;
    if (canvas() && wantsAutoScrolling())
        canvas()->startAutoscrolling(wantsScrollingWhileMouseIsUp());
    mGesture.emplace(mDB);
    // A guest gets a gesture and autoscrolling, but must not touch the selection, the last click
    // or the snaps of the tool it interrupts.
    if (isGuest())
        return;

    gToolInSession = this;
    AppBeginTool();
    // Restored if the entry is cancelled, since entering the first point overwrites it.
    mSavedLastClick = mDB->LastClick();
    mDB->InvalSelectionInfo();
    if (CurrentToolDraws())
        mDB->UnselectAll();
    ResetOffsets();
    gPerpTanSnap.ClearSnaps();
    gTGAction |= kEditingSession;
}

void TGDrawingToolBase::endEditingWithSuccess(bool success)
{
    toolCompletedWithSuccess(success);
    reset();
}

void TGDrawingToolBase::toolCompletedWithSuccess(bool success)
{
    // Lowered before anything else, so a nested call finds no session and does not settle the
    // gesture a second time.
    const bool wasInSession = std::exchange(mInEditingSession, false);
    mInitiatingEvent = {};
    if (wasInSession && canvas()) {
        canvas()->stopAutoscrolling();
        stopEchoingMoveToRulers();
    }
    // Has to be known before the gesture is kept. A step that reaches too far is discarded even
    // though the entry succeeded.
    const bool isTooFar = wasInSession && success && mDB && !StepIsWithinReach(*mDB, mDB->UndoRec().current);
    const bool isKept = wasInSession && success && !isTooFar && mGesture->Keep();
    // Discard() runs only when the step was not kept. The selection is refreshed if either call
    // reports true.
    if (isKept || (wasInSession && mGesture->Discard()))
        mDB->InvalSelection();
    if (isTooFar)
        SayUntilNextPress(LocalizedText(u"It would be outside the largest possible drawing"_qs));
    if (gToolInSession == this) {
        // Cancelling brings back the last click from before the session. A successful entry
        // without points takes the snapped position; with points, the value set during the entry
        // remains.
        if (mDB && !success)
            mDB->SetLastClick(mSavedLastClick);
        else if (mDB && mPts.empty())
            mDB->SetLastClick(dbSnappedPt());
        if (mDB && success)
            NoteEndOfEntry(mDB, isKept);
        endEditingSession();
        // Comes after the end of the session, so the palette does not change while the tool still
        // owns it. Holding Option keeps the tool.
        if (success && CurrentToolDraws() && TGUserDefaults::ToolsFallOut() &&
            !BMU::KeyIsDown(BMU::kOptionKey))
            ResetPalette(false);
    }
    Platform::NotificationCenter::Default().Post(QStringLiteral("TGToolEntryDidEnd"), canvas());
}

void TGDrawingToolBase::endEditingSession()
{
    // Cleared first, so that whoever is notified below finds no tool in session.
    gToolInSession = nullptr;
    gTGAction = 0;
    gPerpTanSnap.ClearSnaps();
    AppEndTool();
    Platform::NotificationCenter::Default().Post(u"TGToolEntryDidEndNotification"_qs, canvas());
    if (!mDB)
        return;
    if (const auto handler = mDB->EditHandler())
        handler->SetToolHeld(false);
    mDB->InvalSelectionInfo();
    mDB->UpdateSelectionPresentation();
}

void TGDrawingToolBase::completeEditing()
{
    endEditingWithSuccess(true);
    // When a guest finishes, the interrupted tool is still in session and keeps its edit handler.
    if (mDB && !gToolInSession)
        FindAndSetEditObj(mDB);
}

void TGDrawingToolBase::cancelEditing()
{
    endEditingWithSuccess(false);
    if (mDB && !gToolInSession)
        FindAndSetEditObj(mDB);
}

void TGDrawingToolBase::handleUserEscape()
{
    static bool isExplained = false;
    // Must be read before cancelling, which clears the points it depends on.
    const bool isLost = hasUnsavedWork();
    cancelEditing();
    if (isLost && !std::exchange(isExplained, true))
        SayUntilNextPress(
            u"Escape discards what you draw. To keep it, point to its end, and press Return"_qs);
}

bool TGDrawingToolBase::returnControlToTool()
{
    return canvas() && canvas()->becomeFirstResponder();
}

// Points

TGPoint TGDrawingToolBase::savedLastClick() const
{
    // During its own session, the tool sees the last click from before the entry, not the one its
    // first point has set.
    if (gToolInSession == this)
        return mSavedLastClick;
    return mDB ? mDB->LastClick() : TGPoint();
}

TGPoint TGDrawingToolBase::dbPt() const
{
    if (mTypedPt)
        return *mTypedPt;
    return mDB ? mDB->UnsnappedPt() : TGPoint();
}

TGPoint TGDrawingToolBase::dbSnappedPt() const
{
    return mDB ? mDB->SnappedPt() : TGPoint();
}

TGPoint TGDrawingToolBase::dbWantedPt() const
{
    // A typed point is used as it is. Otherwise, Control chooses the pointer's position over the
    // snapped one.
    if (mTypedPt)
        return *mTypedPt;
    return BMU::KeyIsDown(BMU::kControlKey) ? dbPt() : dbSnappedPt();
}

TGPoint TGDrawingToolBase::dbLocationOutsideOfEventStream() const
{
    return canvas() ? canvas()->PointerPosition() : TGPoint();
}

TGPoint TGDrawingToolBase::dbSnappedPtFromEvent(const Event& event)
{
    return canvas() ? canvas()->dbSnappedPtFromEvent(event) : TGPoint();
}

void TGDrawingToolBase::enterNewMousePt()
{
    mTracking = false;
    mTrackPt = dbWantedPt();
    mRawTrackPt = dbPt();
    if (!mInEditingSession || !mDB)
        return;
    // A guest stores its points without a constraint, a last click or the edit handler, all of
    // which belong to the tool in session.
    if (isGuest()) {
        mPts.push_back(mTrackPt);
        mRawPts.push_back(mRawTrackPt);
    } else if (mPts.empty()) {
        enterFirstPoint();
    } else {
        enterLaterPoint();
    }
    ToolStepDidChange();
}

void TGDrawingToolBase::enterTypedPt(const TGPoint& point)
{
    // Stays in force after the call, until a mouse event or reset() clears it.
    mTypedPt = point;
    enterNewMousePt();
}

void TGDrawingToolBase::enterConfirmedPt()
{
    const auto handler = std::dynamic_pointer_cast<TGToolFieldsEditHandler>(toolEditHandler());
    // Does nothing without a confirmed point, while an object is being reshaped, or for tools
    // whose last point needs a real click.
    if (!handler || !handler->ConfirmedPoint() || gReshapedObject || mToolID.IsOneOf(kNeedClick))
        return;
    enterTypedPt(*handler->ConfirmedPoint());
    // Lets the tool finish if this was the point it was waiting for.
    cycleToolLoop();
}

/// The clicked point is used unchanged. Later points can be perpendicular or tangent to the object under the
/// pointer.
void TGDrawingToolBase::enterFirstPoint()
{
    gPerpTanSnap.InitSnaps(mDB, mRawTrackPt, true, true);
    mDB->SetLastClick(mTrackPt);
    mPts.push_back(mTrackPt);
    mRawPts.push_back(mRawTrackPt);
    if (const auto handler = mDB->EditHandler())
        handler->AcquiredPointNotification();
}

void TGDrawingToolBase::enterLaterPoint()
{
    // The constraint comes before the filter, so a typed value has the last word.
    mTrackPt = constrainPointIfRequested(mTrackPt); // used by the filter
    mTrackPt = filterPointWithEditHandler(mTrackPt);
    if (allowSnappingToEntryPoints())
        mDB->TemporarySnapPoints().push_back(mTrackPt);
    mPts.push_back(mTrackPt);
    mRawPts.push_back(mRawTrackPt);
    // The constraint or the filter may have moved the typed point. Later reads must agree with the
    // point that was stored.
    if (mTypedPt)
        mTypedPt = mTrackPt;
    if (const auto handler = toolEditHandler()) {
        handler->AcquiredPointNotification();
        handler->Reset();
    }
}

void TGDrawingToolBase::forgetLastPoint()
{
    // Needs at least one point. Both lists have the same length and must shrink together, since
    // they are read by the same index.
    mPts.pop_back();
    mRawPts.pop_back();
    // The first point is never added to the snap points, so this list is one shorter than that of
    // the points. It stays in step as long as the first point is not removed here.
    if (allowSnappingToEntryPoints() && !mDB->TemporarySnapPoints().empty())
        mDB->TemporarySnapPoints().pop_back();
    if (const auto handler = toolEditHandler())
        handler->Reset();
    ToolStepDidChange();
}

TGPoint TGDrawingToolBase::constrainPoint(TGPoint point)
{
    // The first point has nothing to be constrained to.
    return mPts.empty() ? point : mDB->RestrictedPt(mPts.back(), point);
}

TGPoint TGDrawingToolBase::constrainPointIfRequested(TGPoint point)
{
    return shouldConstrainTrackingPoint() ? constrainPoint(point) : point;
}

TGPoint TGDrawingToolBase::filterPointWithEditHandler(TGPoint point)
{
    const auto handler = toolEditHandler();
    if (!handler)
        return point;
    // Starts again from the wanted point, which drops the constraint applied by the caller. The
    // tracking point is updated before Track(), so the handler does not see the old one.
    if (handler->ReplacesConstraint()) {
        point = dbWantedPt();
        setTrackPt(point);
    }
    handler->Track();
    const TGPoint filtered = handler->ApplyEditFilter(point);
    // A typed length needs a direction. If the pointer has not moved, use the one to the right.
    const bool hasNone = !mPts.empty() && filtered == mPts.back() && handler->EditFull();
    // With the last point at (10, 10) and the pointer on it, the second call gets (11, 10), which
    // gives a typed length its direction.
    return hasNone ? handler->ApplyEditFilter(point + TGPoint(1, 0)) : filtered;
}

bool TGDrawingToolBase::isNear(const TGPoint& place) const
{
    // Multiplied by the zoom, so the tolerance applies on screen: 2 units at zoom 3 count as 6,
    // but at zoom 0.5 as 1. The raw tracking point must be current.
    return LineLength(mRawTrackPt, place) * zoom() <= TGUserDefaults::SmartClickTolerance();
}

bool TGDrawingToolBase::missesSnappedPoint() const
{
    // True when the constraint or a typed value has led away from the snapped point, where a mark
    // would be misleading.
    return mDB && mDB->LastSnap().Drawable() && !SamePoint(mTrackPt, dbSnappedPt());
}

void TGDrawingToolBase::showSnapMark()
{
    if (canvas())
        canvas()->snapView().setMarkVisible(!missesSnappedPoint());
}

std::shared_ptr<TGToolDelegateEditHandler> TGDrawingToolBase::toolEditHandler() const
{
    // Null for a guest, so it cannot filter its points through the other tool's typed values. The
    // cast also gives null for a handler of another kind.
    if (!mDB || isGuest())
        return nullptr;
    return std::dynamic_pointer_cast<TGToolDelegateEditHandler>(mDB->EditHandler());
}

// Feedback

void TGDrawingToolBase::setNeedsDisplayInRect(const TGRect& rect)
{
    if (canvas())
        canvas()->setNeedsDisplayInRect(rect);
}

void TGDrawingToolBase::setNeedsDisplay()
{
    if (canvas())
        canvas()->update();
}

void TGDrawingToolBase::setNeedsDisplayInRect(const TGRect& rect, unsigned layerMask)
{
    if (canvas())
        canvas()->invalidate(rect, layerMask);
}

void TGDrawingToolBase::setNeedsDisplayForLayer(unsigned layerMask)
{
    if (canvas())
        canvas()->invalidate(layerMask);
}

void TGDrawingToolBase::addConstructionItem(const TGConstructionItem& item)
{
    // Stores a copy, as callers pass temporary items.
    mConstructionItems.push_back(item.Copy());
}

void TGDrawingToolBase::addConstructionObject(const TGObject& object)
{
    addConstructionItem(TGConstructionTGObject(object));
}

void TGDrawingToolBase::addConstructionObjectRaw(const TGObject& object)
{
    addConstructionItem(TGConstructionTGObject(object, true));
}

TGRect TGDrawingToolBase::constructionItemBounds() const
{
    TGRect bounds;
    for (const auto& item : mConstructionItems)
        bounds |= item->Bounds(zoom());
    return bounds;
}

TGRect TGDrawingToolBase::drawConstructionItems(TGStrokeworks* env) const
{
    for (const auto& item : mConstructionItems)
        item->Draw(env, zoom());
    return constructionItemBounds();
}

void TGDrawingToolBase::beginEchoingMoveToRulers(const TGRect& bounds)
{
    if (canvas())
        canvas()->setRulerEcho(bounds);
}
