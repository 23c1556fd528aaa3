/*
 * Turns a press into an edit of the path. Press reads the keys, finds what was hit and passes this
 * on to a method for that kind of press, which selects, drags, adds or closes. All of it happens
 * inside one ChangePath, so a press with its whole drag is a single undo step. Drag restores the
 * path before each step, so the steps defined here start from the path at the press and don't add
 * up. Setting mDone tells the event loop that the path is finished.
 */
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Operations/ToolPoints.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Tools/Nodes/NodeEditor.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Snap/TGSnapState.h"

#include <QApplication>
#include <QDeadlineTimer>
#include <QScopedValueRollback>

// Handles presses, depending on what they hit and which keys are held.

NodeEditor::Gesture NodeEditor::GestureOfKeys()
{
    switch (GetModKeys()) {
    case kNoModKeys:
        return Gesture::plain;
    // Shift may be held along with Ctrl or Alt, because the drag that follows reads it separately.
    case kCommandOnly:
    case kShiftCommand:
        return Gesture::command;
    case kShiftOnly:
        return Gesture::shift;
    case kOptionOnly:
    case kShiftOption:
        return Gesture::option;
    default:
        return Gesture::none;
    }
}

void NodeEditor::Press(const TGPoint& where)
{
    const Gesture gesture = GestureOfKeys();
    const PathHit hit = Pick(where, gesture);
    ChangePath([&] {
        if (gesture == Gesture::plain || gesture == Gesture::command)
            PressPlain(hit, gesture, where);
        else if (gesture == Gesture::shift)
            PressWithShift(hit);
        else if (gesture == Gesture::option)
            PressWithOption(hit, where);
    });
    WaitForRelease();
}

void NodeEditor::PressPlain(const PathHit& hit, Gesture gesture, const TGPoint& where)
{
    if (hit.IsControl())
        DragControl(hit.index, hit.Control());
    else if (hit.part == PathHit::node)
        PressHandle(hit.index);
    else if (hit.part == PathHit::nothing)
        PressInDrawing();
    else if (gesture == Gesture::command)
        TugOnLeg(hit.index, where);
    else
        MoveLeg(hit.index, where);
}

void NodeEditor::PressHandle(size_t index)
{
    // Read before the drag, which may change the selection and with it the growing end.
    const std::optional<size_t> end = mPath.GrowingEnd();
    const NodePath before = mPath;
    DragOneHandle(index);
    if (!DrawsLikePolygon() || !end || !mPath.SameShape(before))
        return;
    if (index == *end) {
        mDone = true;
    } else if (index == mPath.OtherEnd(*end) && mPath.nodes.size() >= mRules.fewestClosed) {
        // No node is added here, so the present count must be enough: with fewestClosed at 3, a
        // click on the first of two nodes leaves the path open.
        mPath.closed = mDone = true;
        PlayClosePolySnd();
    }
    if (mDone) {
        // For the next object that is drawn, the last click must be exactly on the node, not next to it.
        const TGPoint node = mPath.nodes[index].pt;
        const QScopedValueRollback snap(gEndOfPath, std::optional(node));
        mDB->SnapOrGridPt(node);
    }
}

void NodeEditor::PressWithShift(const PathHit& hit)
{
    if (hit.part == PathHit::node)
        mPath.nodes[hit.index].selected ^= true;
    else if (hit.part == PathHit::leg)
        ToggleLeg(hit.index);
    else if (hit.part == PathHit::nothing && mPath.GrowingEnd())
        PressInDrawing();
    else
        PlayMissedPickSnd();
}

void NodeEditor::PressWithOption(const PathHit& hit, const TGPoint& where)
{
    if (hit.IsControl())
        PressControl(hit);
    else if (hit.part == PathHit::node)
        PressNode(hit.index);
    else if (hit.part == PathHit::leg)
        AddVertex(hit.index, where);
    else
        PlayMissedPickSnd();
}

// With only an inner node selected, a click beside the path just clears the selection, and the
// next one finishes.
void NodeEditor::PressInDrawing()
{
    if (mPath.GrowingEnd())
        AddToPath(mPointer);
    else if (mPath.SelectedCount() == 0)
        mDone = true;
    else
        mPath.SelectAll(false);
}

// The old state is read before SelectOnly overwrites it. Clicking one of three selected nodes
// deselects all three; clicking an unselected node selects it alone.
void NodeEditor::PressNode(size_t index)
{
    const bool wasSelected = mPath.nodes[index].selected;
    mPath.SelectOnly(index);
    mPath.nodes[index].selected = !wasSelected;
}

void NodeEditor::ToggleLeg(size_t leg)
{
    PathNode &from = mPath.nodes[leg], &to = mPath.nodes[mPath.NodeAfter(leg)];
    // If one end or neither is selected, both become selected; only a fully selected leg is
    // deselected.
    from.selected = to.selected = !(from.selected && to.selected);
}

// Nodes

void NodeEditor::DragOneHandle(size_t index)
{
    // Pressing a node that is already selected keeps the others selected, so they move together.
    if (!mPath.nodes[index].selected)
        mPath.SelectOnly(index);
    const TGPoint start = mPath.nodes[index].pt;
    if (mPath.SelectedCount() == 1 && mPath.closed)
        return Drag(start, [&](const DragPoint& at) { DragOfClosed(index, at); });
    if (mPath.SelectedCount() == 1 && mPath.IsEnd(index))
        return DragEnd(index);
    Drag(start, [&](const DragPoint& at) {
        mPath.OffsetSelected(at.to - start);
        mPath.MoveNode(index, at.to); // avoids rounding errors of the sum
    });
}

/// With Alt, the path opens at this node, and its other end stays behind. A region stays closed.
void NodeEditor::DragOfClosed(size_t index, const DragPoint& at)
{
    NodePath opened = mPath;
    opened.closed = false;
    if (!at.option || Tears(mPath, opened))
        return mPath.MoveNode(index, at.to);
    // After BeginWith the dragged node comes first, and opening there makes it the end that moves.
    // Since Drag restores the closed path before the next step, releasing Alt closes it again.
    mPath.BeginWith(index);
    mPath.OpenAtFirst();
    mPath.nodes.front().MoveTo(at.to);
}

/// A typed point must be exactly on the end, even if no difference is visible.
bool NodeEditor::IsOn(const TGPoint& end, const TGPoint& point, bool typed) const
{
    return typed ? SamePoint(point, end) : SimilarOnScreen(mDB, point, end);
}

/// Alt prevents the path from closing.
void NodeEditor::DragEnd(size_t index)
{
    const TGPoint otherEnd = mPath.nodes[mPath.OtherEnd(index)].pt;
    // Joining merges two nodes into one, so one more than fewestClosed is needed: with 3, an open
    // path of four nodes closes to three.
    const bool canClose = mPath.nodes.size() > mRules.fewestClosed;
    const QScopedValueRollback snap(gEndOfPath, canClose ? std::optional(otherEnd) : std::nullopt);
    Drag(mPath.nodes[index].pt, [&](const DragPoint& at) {
        if (canClose && !at.option && IsOn(otherEnd, at.to, at.typed)) {
            mPath.nodes[index].MoveTo(otherEnd);
            mPath.JoinEnds();
        } else if (!(at.shift && !at.typed && mRules.slidesEnds && mPath.SlideEnd(index, at.to))) {
            // Also reached when SlideEnd returns false, and the end then goes wherever the pointer
            // is.
            mPath.nodes[index].MoveTo(at.to);
        }
    });
}

std::optional<TGPoint> NodeEditor::ClosingPoint() const
{
    const std::optional<size_t> end = mPath.GrowingEnd();
    // The node about to be added is the one that merges, so here the present count may equal
    // fewestClosed.
    if (!end || mPath.nodes.size() < mRules.fewestClosed)
        return {};
    return mPath.nodes[mPath.OtherEnd(*end)].pt;
}

void NodeEditor::AddToPath(const TGPoint& click)
{
    const NodePath before = mPath;
    const size_t end = *mPath.GrowingEnd();
    // A single node is both ends and counts as the last.
    const bool atStart = end == 0 && mPath.nodes.size() > 1;
    const TGPoint from = mPath.nodes[end].pt;
    const std::optional<TGPoint> otherEnd = ClosingPoint();
    const bool withShift = mShift;
    const double pressTime = mLoop.LastEventTime();
    if (DrawsLikePolygon() && SimilarOnScreen(mDB, click, from)) {
        mDone = true;
        return;
    }

    const QScopedValueRollback snap(gEndOfPath, otherEnd);
    Drag(click, [&](const DragPoint& at) {
        PathNode& node = mPath.nodes[mPath.Extend(click)];
        PlaceNewNode(node, {from, atStart, withShift}, at);
        if (otherEnd && !at.option && IsOn(*otherEnd, node.pt, at.typed)) {
            node.MoveTo(*otherEnd);
            mPath.JoinEnds();
        }
    });
    if (DrawsLikePolygon()) {
        mDone = mPath.closed;
        return;
    }
    if (mLoop.Escaped() || !QuickToolClick(pressTime, mLoop.LastEventTime()))
        return;
    // A quick click means that the path is finished, so the node added by the drag is removed
    // again.
    mPath = before;
    mDone = true;
    UseUpDoubleClick();
}

void NodeEditor::PlaceNewNode(PathNode& node, const Growth& growth, const DragPoint& at)
{
    TGPoint place = at.to;
    if (!at.typed && Constrains(at.shift))
        mDB->Restrict(growth.from, place);
    node.MoveTo(place);
}

/// Skips the second click of a double-click, since the first one has finished editing.
void NodeEditor::UseUpDoubleClick()
{
    // Waits for the second press, but no longer than a double-click can take.
    const QDeadlineTimer patience(QApplication::doubleClickInterval());
    while (mLoop.MouseUp() && !patience.hasExpired() && !mLoop.Escaped())
        mLoop.NewTGMouseQuick(mPointer, kNoZoomKeys);
    WaitForRelease();
}

// Legs

void NodeEditor::SelectLeg(size_t leg)
{
    mPath.SelectOnly(leg);
    mPath.nodes[mPath.NodeAfter(leg)].selected = true;
}

void NodeEditor::MoveLeg(size_t leg, const TGPoint& where)
{
    if (!mPath.nodes[leg].selected || !mPath.nodes[mPath.NodeAfter(leg)].selected)
        SelectLeg(leg);
    const TGBezier curve = mPath.Leg(leg);
    // The offset is measured from a point on the curve, not from the press beside it, so that a
    // snapped target puts the leg itself there.
    const TGPoint start = curve.TPt(curve.FindTValue(where, ReachOfLegs(), 0, 1));
    Drag(start, [&](const DragPoint& at) { mPath.OffsetSelected(at.to - start); });
}

void NodeEditor::AddVertex(size_t leg, const TGPoint& where)
{
    const TGLine side(mPath.nodes[leg].pt, mPath.nodes[mPath.NodeAfter(leg)].pt);
    const bool centred = FWTestCenterSnap();
    const TGLine middle = side.PerpendicularBisector();
    PlayPickSound();
    Drag(centred ? side.MidPt() : side.TPt(side.FindTValue(where)), [&](const DragPoint& at) {
        // With centre snap the node stays on the perpendicular bisector: for a leg from (0, 0) to
        // (10, 0) and the pointer at (7, 4), it lands at (5, 4), equally far from both ends. A
        // typed point is used as it is.
        mPath.InsertNode(leg, centred && !at.typed ? middle.PerpendicularPt(at.to) : at.to);
    });
}
