// Selects, drags and stretches objects. Each press of the button is one session. The object under the pointer
// determines the handler for the gesture. The tool passes points to the handler, and shows its feedback.

#include "BMUtilities/Cursors.h"
#include "BMUtilities/SystemExtensions.h"
#include "Platform/Input/KeyTable.h"
#include "Tessagram/Tools/BuiltInTools.h"
#include "Tessagram/Tools/TGDrawingToolBase.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "Tessagramdb/Commands/EventUtilities.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DimensionParts.h"
#include "Tessagramdb/Dimensions/DualDimensions.h"
#include "Tessagramdb/Edit/CoordinateEditHandlers.h"
#include "Tessagramdb/Edit/EditRecordsToObject.h"
#include "Tessagramdb/Edit/Gestures/DragHandlers.h"
#include "Tessagramdb/Edit/Gestures/HandlersOfKinds.h"
#include "Tessagramdb/Edit/Gestures/TGMarqueeHandler.h"
#include "Tessagramdb/Forms/FormPane.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Selection/TGHandles.h"
#include "Tessagramdb/Selection/TGPicking.h"
#include "Tessagramdb/Snap/SnapRecord.h"

namespace {

/// In pixels. The mouse often moves slightly during a click, which must not move the selected object.
double DragThreshold()
{
    constexpr double kLeast = 3.5;
    return std::max<double>(kLeast, TGUserDefaults::SmartClickTolerance());
}

/// Null if the object can't be dragged. A dimension uses the handler of its measuring part.
TGStretchHandlerBase* DragHandlerOf(const TGObject& object)
{
    const bool isDimension = DimensionGrp(object) && GroupStructureValid(object);
    return isDimension ? object.GroupList()[kMeasuringPart].DragHandler() : object.DragHandler();
}

/// Whether the object is a horizontal or vertical line, which keeps its direction when an end is dragged.
bool KeepsItsDirection(const TGObject& object)
{
    if (!object.WhatObjInSet(TGObjectType::line, TGObjectType::dimLine))
        return false;
    const TGPoint way = object.Line().Delta();
    return IsFlat(way.h) || IsFlat(way.v);
}

class TGSelectionToolOptionsController : public FormPane
{
public:
    TGSelectionToolOptionsController() : FormPane(u"TGSelectionToolOptionsController"_qs, Strip)
    {
        segments({"modeControl", "Frame selects:"}, {{"Touched", true}, {"Completely Inside", false}},
                 PREFERRED(SelectionMode))
            .Tip("Hold Ctrl while dragging to switch");
    }
};

class TGSelectionTool : public TGDrawingToolBase
{
public:
    static std::shared_ptr<TGDrawingToolBase> tool() { return std::make_shared<TGSelectionTool>(); }

    bool mouseDown(const Event& event) override;
    bool mouseDragged(const Event& event) override;
    bool mouseUp(const Event& event) override;
    bool flagsChanged(const Event& event) override;
    bool keyDown(const Event& event) override;
    bool cursorUpdate(const Event& event) override;

    void cycleToolLoop() override;
    void endEditingWithSuccess(bool success) override;
    void reset() override;

    bool shouldConstrainTrackingPoint() override;
    TGPoint constrainPoint(TGPoint point) override;
    bool paintsHandles() override { return mDoing == Doing::marquee && marqueeHandler.Toggles(); }
    void drawRectHandleLayer(const TGRect& rect, TGStrokeworks* env) override;
    std::unique_ptr<QWidget> toolSettingsViewController() override
    {
        return std::make_unique<TGSelectionToolOptionsController>();
    }

protected:
    /// Restores grid snap, which a marquee has turned off.
    void makeWayForSaving() override { cancelEditing(); }

private:
    enum class Doing { nothing, marquee, stretch, drag, dragGuide };

    TGObjectSpec pickObject(const TGPoint& point);
    TGObjectSpec objectHit(const TGPoint& point);
    bool pressHandle(const TGPoint& point);
    bool pressWhatIsHit(const TGPoint& point);
    bool pressGuide(const TGPoint& point);
    void pressObject(const TGObjectSpec& object);
    void pressPaper();
    void beginEditing(Doing doing, TGStretchHandlerBase* handler, const TGObjectSpec& target = {});

    void track(const Event& event);
    void track();
    void setDataPoints();
    Event::Modifiers effectiveTrackingModifiers() const;
    std::shared_ptr<TGLineEditHandler> editHandler();
    bool movesOneShape() const;
    void updateEditWindow();

    bool done() { return pts().size() == 2 || Aborted(); }
    bool mayCommit();
    void endEditing(bool success);

    TGMarqueeHandler marqueeHandler;
    Doing mDoing = Doing::nothing;
    TGStretchHandlerBase* stretchHandler = nullptr; ///< the handler of the gesture
    /// The object to select if the press turns out to be a click; dragging starts a marquee instead. The
    /// object is locked, or was only picked by its snap. With Shift, it may also be under a handle; dragging
    /// stretches then.
    TGObjectSpec clickable;
    std::shared_ptr<TGLineEditHandler> mEditHandler;

    Event::Modifiers trackingModifiers;
    bool mShiftFreesLine = false;
    bool mHoldsFrame = false; ///< by a handle with which Shift keeps the proportions
    /// Whether a press with Ctrl has deselected other objects. In other programs, it adds to the selection.
    bool mCtrlDeselects = false;
    bool hasDragged = false;
    bool dragCopyMode = false;
    bool savedGridSnap = false;
    TGRect lastDirty;
};

// The press

bool TGSelectionTool::mouseDown(const Event& event)
{
    if (!inEditingSession() || !pts().empty())
        return false;
    enterNewMousePt();
    gTGAction = 0; // excludes locked layers
    trackingModifiers = event.PointerModifiers();

    const TGPoint point = rawPointAtIndex(0);
    if (!pressHandle(point) && !pressWhatIsHit(point)) {
        clickable = pickObject(point);
        if (!clickable)
            pressPaper();
    }
    return cursorUpdate(event);
}

/// Ignores guide lines, which can only be picked for trimming to them.
TGObjectSpec TGSelectionTool::pickObject(const TGPoint& point)
{
    TGObjectSpec object;
    return PickObject(db(), point, object) && object.List() != db()->GuideLineList()
               ? HalfSeenAt(point, object)
               : TGObjectSpec();
}

/// Ignores objects that are only under the snapped point: a marquee that begins near an object must not drag
/// it.
TGObjectSpec TGSelectionTool::objectHit(const TGPoint& point)
{
    const StPickAtPoint atPoint;
    return pickObject(point);
}

bool TGSelectionTool::pressWhatIsHit(const TGPoint& point)
{
    const TGObjectSpec object = objectHit(point);
    if (object && object->Locked() && !object->Selected())
        clickable = object;
    else if (object)
        pressObject(object);
    return object || pressGuide(point);
}

bool TGSelectionTool::pressHandle(const TGPoint& point)
{
    long long handle;
    TGObjectSpec object;
    SearchHndl(db(), handle, point, object);
    TGStretchHandlerBase* const handler = handle == kNoHandle ? nullptr : object->StretchHandler();
    if (!handler)
        return false;
    handler->_SetSelectedHandle(handle);
    pts().front() = gHandlePlace; // only the release snaps
    setTrackPt(gHandlePlace);
    db()->SetLastClick(gHandlePlace);
    beginEditing(Doing::stretch, handler, object);
    if (trackingModifiers.testFlag(Event::Shift)) {
        const TGObjectSpec hit = objectHit(point);
        clickable = hit ? hit : object;
    }
    mHoldsFrame = handle <= kRightHandle && object->ObjectType() != TGObjectType::xtnlGrp;
    mShiftFreesLine = KeepsItsDirection(object) && db()->CalcSelectNum() == 1;
    if (mShiftFreesLine)
        SayInStrip(u"The line stays horizontal or vertical; Shift frees the angle"_qs);
    return true;
}

bool TGSelectionTool::pressGuide(const TGPoint& point)
{
    TGObjectSpec guide;
    if (!db()->GuidelinesVisible() || !PickObjList(db(), point, db()->GuideLineList(), guide))
        return false;
    // Use this handler even for a grid of guides. Since that is a group, its own handler would move the
    // selection.
    beginEditing(Doing::dragGuide, DragGuidelineHandler(), guide);
    return true;
}

void TGSelectionTool::pressObject(const TGObjectSpec& object)
{
    if (trackingModifiers.testFlag(Event::Shift))
        return ToggleSelected(db(), object);
    if (!object->Selected()) {
        mCtrlDeselects = trackingModifiers == Event::Ctrl && db()->CountSelected() > 0;
        db()->UnselectAll(false);
        object->Select();
        db()->InvalSelectionBuffer(static_cast<TGObject*>(object));
        db()->InvalSelectionInfo();
    }
    if (TGStretchHandlerBase* const handler = DragHandlerOf(object)) {
        dragCopyMode = trackingModifiers.testFlag(Event::Alt);
        beginEditing(Doing::drag, handler, object);
    }
}

void TGSelectionTool::pressPaper()
{
    if (!trackingModifiers.testFlag(Event::Shift))
        db()->UnselectAll();
    savedGridSnap = db()->SetGridSnap(false);
    beginEditing(Doing::marquee, &marqueeHandler);
}

void TGSelectionTool::beginEditing(Doing doing, TGStretchHandlerBase* handler, const TGObjectSpec& target)
{
    mDoing = doing;
    stretchHandler = handler;
    if (doing == Doing::stretch || doing == Doing::drag)
        gDraggedFrom = pointAtIndex(0);
    if (doing == Doing::drag) {
        gMovedFrom = pointAtIndex(0);
        gHeldBeside = rawPointAtIndex(0) - pointAtIndex(0);
    }
    handler->_SetDB(db());
    handler->_SetTargetObject(target);
    setDataPoints();
    handler->_BeginSession();
    handler->_Tracking();
}

// Tracking

bool TGSelectionTool::mouseDragged(const Event& event)
{
    const bool isDrag = LineLength(dbPt(), rawPointAtIndex(0)) * zoom() > DragThreshold();
    if (isDrag && !stretchHandler && std::exchange(clickable, {}))
        pressPaper();
    hasDragged |= stretchHandler && isDrag;
    track(event);
    return true;
}

bool TGSelectionTool::flagsChanged(const Event& event)
{
    track(event);
    return true;
}

bool TGSelectionTool::keyDown(const Event& event)
{
    // As a key command, Escape only works without modifiers, but Shift or Alt is often held during a gesture.
    if (IsKeyEvent(event, Platform::KeyTable::kEscape) && inEditingSession()) {
        handleUserEscape();
        return true;
    }
    track(event); // the key may change the snap
    return false;
}

void TGSelectionTool::track(const Event& event)
{
    // Each press of Alt switches between moving and copying. It doesn't have to be held.
    const Event::Modifiers before = std::exchange(trackingModifiers, event.PointerModifiers());
    if (mDoing == Doing::drag && trackingModifiers.testFlag(Event::Alt) && !before.testFlag(Event::Alt))
        dragCopyMode = !dragCopyMode;
    track();
}

void TGSelectionTool::track()
{
    if (!stretchHandler)
        return;
    if (hasDragged) { // otherwise, a key for a snap would move an object after a click
        setTracking(true);
        editHandler();
        setRawTrackPt(dbPt());
        setTrackPt(constrainPointIfRequested(dbWantedPt()));
        setTrackPt(filterPointWithEditHandler(trackPt()));
        showSnapMark();
    }
    setDataPoints();
    stretchHandler->_Tracking();
    updateEditWindow();
    setNeedsDisplayInRect(std::exchange(lastDirty, stretchHandler->_CalcInvalidRect()));
    setNeedsDisplayInRect(lastDirty);
}

bool TGSelectionTool::shouldConstrainTrackingPoint()
{
    return mDoing != Doing::marquee && !mHoldsFrame && TGDrawingToolBase::shouldConstrainTrackingPoint();
}

/// If Shift frees the angle of a line, its end can snap to any corner.
TGPoint TGSelectionTool::constrainPoint(TGPoint point)
{
    const bool isOnCorner = db()->LastSnap().providedType >= TGSnapType::vertex && point == dbSnappedPt();
    return mShiftFreesLine && isOnCorner ? point : TGDrawingToolBase::constrainPoint(point);
}

void TGSelectionTool::setDataPoints()
{
    const TGPoint rawAnchor = rawPointAtIndex(0);
    TGPoint rawCurrent = rawPointAtIndex(1);
    if (shouldConstrainTrackingPoint())
        rawCurrent = db()->RestrictedPt(rawAnchor, rawCurrent);
    stretchHandler->_SetDataPoints(rawAnchor, pointAtIndex(0), rawCurrent, pointAtIndex(1));
    stretchHandler->_SetModifiers(effectiveTrackingModifiers().toInt());
}

auto TGSelectionTool::effectiveTrackingModifiers() const -> Event::Modifiers
{
    Event::Modifiers modifiers = trackingModifiers;
    return mDoing == Doing::drag ? modifiers.setFlag(Event::Alt, dragCopyMode) : modifiers;
}

/// After the first movement, the edit bar shows the distance, and accepts typed values.
std::shared_ptr<TGLineEditHandler> TGSelectionTool::editHandler()
{
    if (!mEditHandler && hasDragged && mDoing != Doing::marquee) {
        mEditHandler = std::make_shared<TGLineEditHandler>(EditBarText(u"Edit - Drag"_qs), db(), this);
        if (mDoing != Doing::dragGuide)
            mEditHandler->SetList(ListOfSelection(db()));
        db()->SetEditHandler(mEditHandler);
        mEditHandler->SetToolHeld(true);
        mEditHandler->AcquiredPointNotification(); // it did not exist at the press
    }
    return mEditHandler;
}

/// Excludes objects that contain others: they have no dimensions of their own, and may be large.
bool TGSelectionTool::movesOneShape() const
{
    const TGSelectionInfo* const selection = db()->GetSelectionInfo();
    return mDoing != Doing::dragGuide && selection->Count() == 1 &&
           !selection->FirstObject()->WhatObjInSet(TGObjectType::grp, TGObjectType::xtnlGrp,
                                                   TGObjectType::user, TGObjectType::kRef);
}

void TGSelectionTool::updateEditWindow()
{
    const auto handler = editHandler();
    if (!handler)
        return;
    handler->TakeShape(movesOneShape() ? stretchHandler->_ModifiedObject() : TGObject());
    handler->Flush();
}

void TGSelectionTool::cycleToolLoop()
{
    track();
    if (done())
        Aborted() ? cancelEditing() : completeEditing();
}

// The end

bool TGSelectionTool::mouseUp(const Event& event)
{
    if (!inEditingSession())
        return true; // ended by a key
    if (mDoing != Doing::marquee && IsTap())
        hasDragged = false;
    if (const TGObjectSpec clicked = std::exchange(clickable, {}); clicked && !hasDragged)
        stretchHandler ? ToggleSelected(db(), clicked) : pressObject(clicked);
    if (stretchHandler && !hasDragged && event.PointerModifiers() == Event::Ctrl &&
        (mCtrlDeselects || db()->CountSelected() > 1))
        SayUntilNextPress(u"To add or remove objects, hold Shift, not Ctrl"_qs);
    track(event);
    if (hasDragged)
        enterNewMousePt();
    completeEditing();
    return cursorUpdate(event);
}

void TGSelectionTool::endEditingWithSuccess(bool success)
{
    if (inEditingSession()) {
        success = success && mayCommit();
        if (!inEditingSession())
            return; // canceled while the user was asked
        endEditing(success);
    }
    reset();
}

/// Only asks about locked objects now. Before the release, the press may still be just a click, and a message
/// would prevent the release from being received.
bool TGSelectionTool::mayCommit()
{
    const bool changesSelection = hasDragged && (mDoing == Doing::drag || mDoing == Doing::stretch);
    return !changesSelection || db()->UnlockedOrModifyPermissionGranted();
}

void TGSelectionTool::endEditing(bool success)
{
    if (stretchHandler) {
        if (success && hasDragged) {
            setDataPoints();
            stretchHandler->_Tracking();
            stretchHandler->_Commit();
        }
        std::exchange(stretchHandler, nullptr)->_EndSession();
    }
    if (mDoing == Doing::marquee)
        db()->SetGridSnap(savedGridSnap);
    db()->RestoreDefaultEditHandler();
    toolCompletedWithSuccess(success);
}

void TGSelectionTool::reset()
{
    TGDrawingToolBase::reset();
    if (paintsHandles())
        setNeedsDisplay();
    setNeedsDisplayInRect(std::exchange(lastDirty, {}));
    mDoing = Doing::nothing;
    stretchHandler = nullptr;
    gDraggedFrom.reset();
    gMovedFrom.reset();
    gHeldBeside = {};
    clickable = {};
    mEditHandler.reset();
    trackingModifiers = {};
    hasDragged = dragCopyMode = mShiftFreesLine = mHoldsFrame = mCtrlDeselects = false;
    if (db()) {
        db()->TemporaryConstrainAngles().clear();
        db()->TemporarySnapPoints().clear();
    }
}

// Feedback

bool TGSelectionTool::cursorUpdate(const Event&)
{
    switch (mDoing) {
    case Doing::nothing:
        db()->SetIDCursor(kArrowCursor);
        break;
    case Doing::marquee:
        db()->SetIDCursor(kPointingHandCursor);
        break;
    case Doing::stretch:
        db()->SetIDCursor(kToolCursor);
        break;
    case Doing::drag:
    case Doing::dragGuide:
        db()->SetIDCursor(dragCopyMode ? kCopyDragCursor : kDragCursor);
        break;
    }
    return true;
}

void TGSelectionTool::drawRectHandleLayer(const TGRect& rect, TGStrokeworks* env)
{
    if (stretchHandler)
        stretchHandler->_Draw(env, rect);
}

const BuiltInTool kSelection(selectionToolID, kNoAttributes, TGSelectionTool::tool);

} // namespace
