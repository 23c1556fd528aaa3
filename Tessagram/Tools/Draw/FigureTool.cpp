/*
 * Runs an editing session in which the pointer, keys and commands change a polygon or a Bezier
 * figure, either new or taken from an object. The history holds whole copies of the figure, and
 * mCurrent tells which one is being edited. Each pointer event goes through track(), which finds
 * the part under the pointer and shows a trial copy; a drag reaches the history only in
 * finishDrag(). An object being reshaped is hidden meanwhile, and store() writes the result back
 * when the session ends with success.
 */
#include "Tessagram/Tools/Draw/FigureTool.h"

#include "BMUtilities/Cursors.h"
#include "Platform/NotificationCenter.h"
#include "Strokeworks/ScopeGuards.h"
#include "Tessagram/Tools/Draw/TGBezier_.h"
#include "Tessagram/Tools/Draw/TGPolygon_.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "TessagramPro/Tools/Offsets/LinkedOffsets.h"
#include "Tessagramdb/Commands/TGKeyCommand.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/Edit/Gestures/DragHandlers.h"
#include "Tessagramdb/Edit/TGToolDelegateEditHandler.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Geometry/Cuts.h"
#include "Tessagramdb/Operations/StoreObjects.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Snap/SnapCandidates.h"
#include "Tessagramdb/Snap/TGSnapState.h"

namespace {

// On the screen.
constexpr double kReach = 3;
// Handles extend beyond the bounds of their nodes, so show() enlarges the area to redraw by this
// much.
constexpr double kRoomForHandles = 6;

constexpr qint64 kFigureCommands[] = {cmdUndo,      cmdRedo,          cmdClear,     cmdDuplicate,
                                      cmdSelectAll, cmdSelectInverse, cmdClosePoly, cmdOpenPoly};

// Lets store() leave an object alone, without an undo step, if editing changed nothing.
bool SameFigure(const TGPolygonRef& a, const TGPolygonRef& b)
{
    return a.Closed() == b.Closed() && a.Points() == b.Points();
}

} // namespace

template <typename Figure>
FigureTool<Figure>::FigureTool(TGObjectType kind, const QString& changeNotification)
    : mKind(kind), mChangeNotification(changeNotification)
{
}

// The session

template <typename Figure>
void FigureTool<Figure>::reset()
{
    TGDrawingToolBase::reset();
    // The history is never left empty: it starts with one empty figure, so there is an entry for
    // mCurrent to refer to.
    mHistory.assign(1, Figure());
    mCurrent = 0;
    if (editingExistingObject())
        gReshapedObject.Reset();
    mEditObject.Reset();
    mPressed = false;
    mDrag.reset();
    gDraggedFrom.reset();
    mMarqueeCorner.reset();
    mRemovedAt.reset();
    mTrackingPart = {};
    show({});
    if (db()) {
        db()->TemporaryConstrainAngles().clear();
        db()->RestoreDefaultEditHandler();
    }
    figureChanged();
}

template <typename Figure>
void FigureTool<Figure>::beginEditingSessionWithObject(const TGObjectSpec& object)
{
    // Without a database, an object or a figure that can be made from it, nothing is begun, and
    // the object stays visible.
    const std::optional<Figure> taken = db() && object ? figureOf(BaseOf(object)) : std::nullopt;
    if (!taken || toolInSession())
        return;
    beginEditingSession();
    mEditObject = gReshapedObject = object;
    db()->InvalObject(object);
    object->SetHidden(true);
    // Written into the current entry without beginUndoableOperation(), so that taking over the
    // object is not a step the user can undo.
    figure() = *taken;
    figureChanged();
    show(figure());
}

template <typename Figure>
void FigureTool<Figure>::beginAt(const TGPoint& point)
{
    beginEditingSession();
    // Goes through change(), so the first node is a step of its own, and undoing it leads back to
    // the figure without it.
    change([&](Figure& begun) { begun.Extend(point); });
}

template <typename Figure>
void FigureTool<Figure>::endEditingWithSuccess(bool success)
{
    if (!inEditingSession())
        return;
    if (db()) {
        // A drag still under way is completed first, so that its result is stored too. The object
        // is then shown again even without success, since it was hidden only for the session.
        finishDrag();
        showEditObject();
        if (success && !figure().Nodes().empty())
            store();
    }
    TGDrawingToolBase::endEditingWithSuccess(success);
}

template <typename Figure>
void FigureTool<Figure>::showEditObject()
{
    if (!editingExistingObject())
        return;
    mEditObject->SetHidden(false);
    ShowItem(db(), mEditObject);
}

template <typename Figure>
void FigureTool<Figure>::store()
{
    const TGPolygonRef points(figure());
    if (!editingExistingObject()) {
        // Two nodes at the same point have bounds of size zero, so they are dropped like a single
        // node.
        if (figure().Nodes().size() < 2 || points.Bounds().Size() == TGPoint())
            return; // it would be invisible
        TGObject object(mKind);
        object.SetPolygonRef(points);
        ApplyToolAttributesToObject(object);
        SetObject(db(), object);
    } else if (!SameFigure(points, TGPolygonRef(Figure(BaseOf(mEditObject).PolygonRef())))) {
        // Reached only if the points differ. The object's own polygon was also passed through
        // Figure, so a mere difference in how it is stored does not count. The undo state must be
        // recorded before the points are replaced.
        db()->SetObjectUndo(mEditObject);
        BaseOf(mEditObject).SetPolygonRef(points);
        RebuildParaOffsetObj(mEditObject);
        ShowItem(db(), mEditObject);
    }
}

// The history

template <typename Figure>
void FigureTool<Figure>::beginUndoableOperation()
{
    // Drops the steps that could have been redone, then adds a copy to edit. With 5 entries and
    // mCurrent at 2, entries 0 to 2 remain, the copy becomes entry 3, and mCurrent follows it.
    // Call figure() again afterwards; a reference from before does not lead to the new entry.
    mHistory.resize(mCurrent + 1);
    mHistory.push_back(mHistory.back());
    ++mCurrent;
}

template <typename Figure>
void FigureTool<Figure>::change(const std::function<void(Figure&)>& edit)
{
    // Must precede the edit, or the edit would alter the state that undo returns to.
    beginUndoableOperation();
    edit(figure());
    figureWasEdited();
}

template <typename Figure>
void FigureTool<Figure>::undoOperation()
{
    // Does nothing at the oldest entry. Later entries stay for redo until a new step drops them.
    if (mCurrent > 0)
        --mCurrent;
}

template <typename Figure>
void FigureTool<Figure>::redoOperation()
{
    if (mCurrent + 1 < mHistory.size())
        ++mCurrent;
}

template <typename Figure>
void FigureTool<Figure>::figureWasEdited()
{
    // A drag remembers a node's index and starting point, which may not fit the edited figure.
    mDrag.reset();
    figureChanged();
    track();
}

template <typename Figure>
void FigureTool<Figure>::figureChanged()
{
    const auto& nodes = figure().Nodes();
    // New segments start at this end, so it becomes the last click. If there is neither a node nor
    // a drag, the last click stays as it is.
    const std::optional from = nodes.empty() ? anchor() : nodes[figure().SelectedEndNode()].Pt();
    if (db() && from)
        db()->SetLastClick(*from);
    Platform::NotificationCenter::Default().Post(mChangeNotification, this);
}

// The pointer

template <typename Figure>
bool FigureTool<Figure>::reaches(const TGPoint& point, const TGPoint& place) const
{
    // At zoom 2, a reach of 3 on the screen is 1.5 in the drawing.
    return TGRect(place, kReach / zoom(), kReach / zoom()).Contains(point);
}

template <typename Figure>
FigureHit FigureTool<Figure>::findHandle(const TGPoint& point) const
{
    for (size_t index = 0; index < figure().Nodes().size(); ++index)
        if (reaches(point, figure().Nodes()[index].Pt()))
            return {FigureHit::node, index};
    return {};
}

template <typename Figure>
FigureHit FigureTool<Figure>::findPart() const
{
    const auto handler = toolEditHandler();
    const bool isTyped = handler && handler->EditFull() && !editingExistingObject();
    if (!isTyped) { // a typed point is independent of the pointer
        // Handles come before segments. A node lies on the segments that meet there, so the
        // segments would otherwise take the hits meant for it.
        if (const FigureHit hit = findHandle(rawTrackPt()); hit.part != FigureHit::nothing)
            return hit;
        for (size_t index = 0; index < figure().SegmentCount(); ++index)
            if (figure().Segment(index).HitTest(rawTrackPt(), kReach / zoom()))
                return {FigureHit::segment, index};
    }
    // If the pointer has snapped to a node, the user means that node, not a second one at the same point.
    for (size_t index = 0; index < figure().Nodes().size(); ++index)
        if (SamePoint(figure().Nodes()[index].Pt(), trackPt()))
            return {FigureHit::node, index};
    return {};
}

template <typename Figure>
std::optional<TGPoint> FigureTool<Figure>::anchor() const
{
    // During a drag, directions are constrained from where it began, not from the end of the
    // figure.
    if (mDrag)
        return mDrag->anchor;
    if (figure().Nodes().empty())
        return std::nullopt;
    return figure().Nodes()[figure().SelectedEndNode()].Pt();
}

template <typename Figure>
TGPoint FigureTool<Figure>::constrainPoint(TGPoint point)
{
    const std::optional<TGPoint> from = anchor();
    return from ? db()->RestrictedPt(*from, point) : point;
}

template <typename Figure>
void FigureTool<Figure>::track()
{
    if (!inEditingSession())
        return;
    // The raw point is for hit tests and the marquee. The other one, constrained and then
    // filtered, is where nodes go. Both must be set before findPart() and the drag use them.
    setRawTrackPt(dbPt());
    setTrackPt(constrainPointIfRequested(dbWantedPt())); // used by the filter
    setTrackPt(filterPointWithEditHandler(trackPt()));
    showSnapMark();
    // After a deletion there is no rubber band until the pointer moves away from where it was.
    if (mRemovedAt != rawTrackPt())
        mRemovedAt.reset();
    if (!isDragging()) // a drag keeps its part
        mTrackingPart = findPart();

    // A copy, so that the history stays unchanged however often the pointer moves. A drag is
    // applied to the unmoved figure each time, so its distances do not add up.
    Figure shown = figure();
    if (isDragging())
        mDrag->apply(shown, trackPt());
    else if (showsRubberBand() && !shown.Closed() && !shown.Nodes().empty())
        shown.AddAtEnd(typename Figure::Node(trackPt()));
    show(std::move(shown));
    cursorUpdate(lastEvent());
}

template <typename Figure>
bool FigureTool<Figure>::showsRubberBand() const
{
    // Over a node or a segment, a click would act on that part instead of adding a node, so no new
    // segment is shown.
    return !isPressed() && mTrackingPart.part == FigureHit::nothing && !mRemovedAt;
}

template <typename Figure>
bool FigureTool<Figure>::mouseMoved(const Event& event)
{
    if (mPressed)
        return mouseUp(event); // a live tool has received the release
    track();
    return true;
}

template <typename Figure>
bool FigureTool<Figure>::flagsChanged(const Event&)
{
    track();
    // The event is not used up: a modifier key only changes how the point is constrained and which
    // cursor is shown.
    return false;
}

template <typename Figure>
bool FigureTool<Figure>::cursorUpdate(const Event& event)
{
    if (!db())
        return true;
    // Asked before isDragging(), because a marquee is also run as a drag and would get the wrong
    // cursor.
    if (mMarqueeCorner)
        db()->SetIDCursor(kPointingHandCursor);
    else if (isDragging())
        db()->SetIDCursor(kDragCursor);
    else if (figure().Closed() && mTrackingPart.part == FigureHit::nothing)
        db()->SetIDCursor(kArrowCursor);
    else
        db()->SetIDCursor(cursorFor(mTrackingPart, event.PointerModifiers()));
    return true;
}

// Press, drag and release

template <typename Figure>
bool FigureTool<Figure>::mouseDown(const Event& event)
{
    if (!inEditingSession())
        return false;
    // Must come before track(), which would keep the part of the old drag instead of finding the
    // one now under the pointer.
    mDrag.reset();
    mMarqueeCorner.reset();
    track();
    mPressed = true;
    // A closed figure has no end to continue from, so a press beside it starts a marquee.
    if (figure().Closed() && mTrackingPart.part == FigureHit::nothing)
        marqueeSelect(event.modifiers.testFlag(Event::Shift));
    else
        press(FigureHit(mTrackingPart), event.PointerModifiers());
    figureChanged();
    track();
    return true;
}

template <typename Figure>
void FigureTool<Figure>::pressNode(size_t index, Event::Modifiers modifiers)
{
    if (modifiers & Event::Alt) {
        const auto remove = [index](Figure& edited) { edited.Nodes().erase(edited.Nodes().begin() + index); };
        // Checked before the history grows, so a refused removal leaves no step behind.
        if (tearsRegion(remove))
            return;
        beginUndoableOperation();
        figure().DeselectAll();
        remove(figure());
        return figure().Closed() ? marqueeSelect(false) : dragNewNode();
    }
    auto& node = figure().Nodes()[index];
    // A plain press on a selected node keeps the selection, so that several nodes can be dragged
    // together; on another node it selects just that one. With Shift, only the pressed node
    // changes, and it toggles.
    const bool toggles = modifiers.testFlag(Event::Shift), wasSelected = node.Selected();
    if (!toggles && !wasSelected)
        figure().DeselectAll();
    node.SetSelected(!toggles || !wasSelected);
    dragSelectionBy(index, true);
}

template <typename Figure>
void FigureTool<Figure>::dragSelectionBy(size_t node, bool isStep)
{
    const TGPoint from = figure().Nodes()[node].Pt();
    gDraggedFrom = from;
    // Moves the selection by the whole distance from the start of the drag. If Shift has just
    // deselected the pressed node, the node stays behind, and there is nothing to align with the
    // pointer.
    const auto move = [node, from](Figure& moved, const TGPoint& to) {
        moved.OffsetSelected(to - from);
        if (!moved.Nodes()[node].Selected())
            return;
        const TGPoint sum = moved.Nodes()[node].Pt(); // rounding may move it slightly off the pointer
        // Nodes that share the point are corrected along with the pressed one, or rounding would
        // separate them.
        for (auto& there : moved.Nodes())
            if (there.Pt() == sum)
                there.SetPt(to);
    };
    beginDrag({from, move, isStep});
}

template <typename Figure>
void FigureTool<Figure>::dragAddedNode(size_t node, bool isStep)
{
    const TGPoint from = figure().Nodes()[node].Pt();
    gDraggedFrom = from;
    // Moves this node by its index, whatever is selected. SetPt then puts it exactly at the
    // target, where the sum could be off by rounding.
    const auto move = [node, from](Figure& moved, const TGPoint& to) {
        moved.Nodes()[node].Offset(to - from);
        moved.Nodes()[node].SetPt(to);
    };
    beginDrag({from, move, isStep});
}

template <typename Figure>
bool FigureTool<Figure>::tearsRegion(const std::function<void(Figure&)>& edit) const
{
    // Tries the edit on a copy. On true the user has already been told, and the caller must give
    // up the edit.
    Figure edited = figure();
    edit(edited);
    const bool tears = TearsRegion(TGPolygonRef(figure()), TGPolygonRef(edited), Figure::kPointsOfNode);
    if (tears)
        SayUntilNextPress(kRunsToHole);
    return tears;
}

template <typename Figure>
void FigureTool<Figure>::marqueeSelect(bool adds)
{
    if (!adds)
        figure().DeselectAll();
    const TGPoint corner = rawTrackPt();
    mMarqueeCorner = corner;
    // Ignores the target it is given and uses the raw pointer, so constraints and snapping do not
    // shape the marquee. It only ever selects; nodes the marquee leaves again drop out because
    // each move starts from the unchanged figure.
    const auto select = [this, corner](Figure& enclosed, const TGPoint&) {
        const TGRect marquee = TGLine(corner, rawTrackPt()).Bounds();
        for (auto& node : enclosed.Nodes())
            if (marquee.Contains(node.Pt()))
                node.SetSelected(true);
    };
    // Not a step: selecting nodes adds nothing to the history.
    beginDrag({corner, select, false});
}

template <typename Figure>
bool FigureTool<Figure>::mouseDragged(const Event&)
{
    track();
    return true;
}

template <typename Figure>
bool FigureTool<Figure>::mouseUp(const Event&)
{
    // Brings the point up to date, since finishDrag() applies the drag to it. The second call
    // shows the stored result and finds the part now under the pointer.
    track();
    finishDrag();
    figureChanged();
    track();
    return true;
}

template <typename Figure>
bool FigureTool<Figure>::finishDrag()
{
    const bool wasDragging = isDragging();
    if (wasDragging) {
        // The new entry comes first, so that the drag changes the copy and undo finds the figure
        // as it was before.
        if (mDrag->isStep)
            beginUndoableOperation();
        mDrag->apply(figure(), trackPt());
    }
    mPressed = false;
    mDrag.reset();
    mMarqueeCorner.reset();
    gDraggedFrom.reset();
    return wasDragging;
}

// Commands

template <typename Figure>
bool FigureTool<Figure>::performKeyEquivalent(const Event& event)
{
    if (!inEditingSession())
        return false;
    // One key may belong to several commands. The first that applies here uses up the event.
    for (const TGKeyCommandRef& command : TGKeyCommand::CommandsMatchingEvent(event)) {
        if (command->Type() != TGCommandType::menu) {
            if (performKeyCommand(command->Type()))
                return true;
        } else if (validateUserInterfaceItem(command->MenuCommand()) == Answer::enabled) {
            // A held key runs a menu command only once, but its repeats are still used up. Nudges
            // above do repeat.
            if (!event.repeat)
                performCommand(command->MenuCommand());
            return true;
        }
    }
    return false;
}

template <typename Figure>
bool FigureTool<Figure>::performKeyCommand(TGCommandType type)
{
    const std::optional<TGPoint> distance = NudgeOf(db(), type);
    if (!distance)
        return false;
    // Each nudge is a step of its own in the history.
    change([&](Figure& nudged) { nudged.OffsetSelected(*distance); });
    return true;
}

template <typename Figure>
TGCommandTarget::Answer FigureTool<Figure>::validateUserInterfaceItem(qint64 command)
{
    return inEditingSession() && std::ranges::count(kFigureCommands, command) > 0 ? Answer::enabled
                                                                                  : Answer::notMine;
}

/// For Backspace while drawing, when nothing is selected, or only a control point of the last node.
template <typename Figure>
void FigureTool<Figure>::selectLastNode()
{
    const std::vector<size_t> selected = figure().SelectedNodes();
    // Needs at least one node; performCommand() checks this before it calls. If only the first
    // node is selected, this is the first node.
    const size_t last = figure().SelectedEndNode();
    // With nothing selected, a closed figure is left alone, since it has no end being drawn.
    if (selected.empty() ? !figure().Closed() : selected == std::vector{last})
        figure().Nodes()[last].SetSelected(true);
}

template <typename Figure>
void FigureTool<Figure>::performCommand(qint64 command)
{
    switch (command) {
    case cmdUndo:
        undoOperation();
        break;
    case cmdRedo:
        redoOperation();
        break;
    case cmdClear:
        if (!editingExistingObject() && !figure().Nodes().empty())
            selectLastNode();
        if (!tearsRegion(&Figure::DeleteSelected)) {
            // Must be set before change(), which calls track() and would otherwise draw a rubber
            // band to the pointer at once.
            mRemovedAt = dbPt();
            change(&Figure::DeleteSelected);
        }
        // Returns because change() has already called figureWasEdited(); the cases that break
        // still need it below.
        return;
    case cmdDuplicate:
    case cmdSelectAll:
        figure().SelectAll();
        break;
    case cmdSelectInverse:
        figure().SelectInverse();
        break;
    case cmdClosePoly:
    case cmdOpenPoly:
        // Opening drops the segment from the last node to the first, which a region with a hole
        // may need.
        if (command == cmdOpenPoly && tearsRegion([](Figure& opened) { opened.Closed() = false; }))
            return;
        figure().Closed() = command == cmdClosePoly;
        break;
    }
    figureWasEdited();
}

// Feedback

template <typename Figure>
void FigureTool<Figure>::show(Figure shown)
{
    mShown = std::move(shown);
    TGRect dirty;
    const auto cover = [&](TGRect part) {
        part.Outset(kRoomForHandles / zoom()); // first, since a single node has an empty rectangle
        dirty |= part;
    };
    for (const auto& node : mShown.Nodes())
        cover(node.Bounds());
    if (mMarqueeCorner)
        cover(TGLine(*mMarqueeCorner, rawTrackPt()).Bounds());
    // Redraws where the last figure was, to erase it, and then where the new one is.
    setNeedsDisplayInRect(std::exchange(mLastDrawnDirty, dirty));
    setNeedsDisplayInRect(dirty);
}

template <typename Figure>
TGObject FigureTool<Figure>::shownObject() const
{
    // A copy of the edited object keeps its attributes. The object is hidden during the session,
    // so the copy must be made visible.
    TGObject shown = editingExistingObject() ? BaseOf(mEditObject).Copy() : TGObject(mKind);
    shown.SetPolygonRef(TGPolygonRef(mShown));
    shown.SetHidden(false);
    return shown;
}

template <typename Figure>
void FigureTool<Figure>::drawRectHandleLayer(const TGRect&, TGStrokeworks* env)
{
    const StGraphicsState state(env);
    if (editingExistingObject() && !TGUserDefaults::HideReshapeFill()) {
        TGObject filled = shownObject();
        // Only the fill is wanted here, since DrawFigurePath() draws the outline. The fill comes
        // first so that it covers neither outline nor handles.
        filled.SetPenPattern(nullptr);
        DrawItem(env, &filled);
    }
    env->SetLineJoin(Platform::PenJoin::Round); // a sharp corner would extend beyond the dirty rectangle
    DrawFigurePath(env, mShown.Path());
    mShown.DrawHandles(env);
    if (mMarqueeCorner) {
        env->SetStrokeColor(TGUserDefaults::GuidelineColor());
        env->StrokeRectWithWidth(TGLine(*mMarqueeCorner, rawTrackPt()).Bounds(), 1 / zoom());
    }
}

// The member functions are defined in this source file, so each figure type needs its own
// instantiation here, or its users would not link.
template class FigureTool<TGPolygon_>;
template class FigureTool<TGBezier_>;
