/*
 * Runs the editing of a path from the first press to storing the result. ReshapeObj and
 * DrawNewPath set up mMainObject and mPath and then enter EditNodes, whose loop tracks the pointer
 * and hands on keys and presses. Edits go through ChangePath, which keeps the undo history and
 * lets PathChanged carry the nodes over into mMainObject. The result reaches the drawing through
 * Store, when the loop ends without Escape or KeepFinishedWork is called; until then a reshaped
 * object is merely hidden.
 */
#include "TessagramPro/Tools/Nodes/NodeEditor.h"

#include "BMUtilities/SystemExtensions.h"
#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Operations/ToolPoints.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolModeRec.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "TessagramPro/Tools/Offsets/LinkedOffsets.h"
#include "TessagramPro/Typing/ReadOuts.h"
#include "Tessagramdb/Commands/TGKeyCommand.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGProcedural.h"
#include "Tessagramdb/Geometry/Cuts.h"
#include "Tessagramdb/Snap/SnapCandidates.h"
#include "Tessagramdb/Snap/TGSnapState.h"

#include <QScopedValueRollback>

NodeEditor::NodeEditor(TGPtr<TGDB> db, const NodeRules& rules)
    : BaseTool(db), mRules(rules), mEdit(db), mRubberBand(db)
{
    SetStepsDone(1);
}

// After Escape mTarget is still set, and the hidden object must become visible again.
// StoreReshaped empties mTarget when it takes the object over.
NodeEditor::~NodeEditor()
{
    if (mTarget && mDB)
        ShowTarget();
}

// Start and end

bool NodeEditor::ReshapeObj(TGPoint click, const TGObjectSpec& object)
{
    TGObject taken = object->CopyPreservingIdentity();
    // TakeObject gets the copy, so a refusal leaves the object in the drawing as it was.
    if (!ToolMayChange(object) || !TakeObject(BaseOf(taken))) {
        BMU::TGSysBeep();
        return false;
    }
    mMainObject = taken;
    mPath = NodePath(OurPath().PolygonRef(), mRules.pointsOfNode);
    if (!mPath.closed && !mPath.nodes.empty())
        mPath.SelectOnly(mPath.nodes.size() - 1);
    mOriginal = mPath;

    mTarget = object;
    const QScopedValueRollback reshaped(gReshapedObject, object);
    HideTarget();
    WorkOn(object.List());

    SayInStrip(u"Drag the points, and press Return to finish"_qs);
    mPointer = click;
    // The button is still down, and small movements must not drag anything.
    WaitForRelease();
    EditNodes();
    return !mWorking;
}

bool NodeEditor::DrawNewPath(const TGObject& object, const TGPoint& click)
{
    mMainObject = object;
    mPath.nodes = {PathNode(click, true)};
    Platform::SetCursor(Fernworks::smallPlusCsr());
    // Drag puts the path back before each step, so Extend adds at most one node to the first,
    // however often the pointer moves. While the pointer has hardly moved, a polygon keeps its
    // single node.
    Drag(click, [&](const DragPoint& at) {
        if (!mRules.drawsLikePolygon)
            PlaceNewNode(mPath.nodes.front(), {click}, at);
        else if ((at.typed || !IsClick()) && !SimilarOnScreen(mDB, click, at.to))
            PlaceNewNode(mPath.nodes[mPath.Extend(at.to)], {click}, at);
    });
    if (mLoop.Escaped() || QuickToolClick(mPressTime, mLoop.LastEventTime()))
        return false;
    mDB->UnselectAll();
    EditNodes();
    return !mWorking;
}

// Follows first members down through nested groups, so a linked object whose base is a spline
// leads to the path inside that spline. A group without members is returned itself.
TGObject& NodeEditor::PathOf(TGObject& object)
{
    const bool isGroup = object.WhatObjInSet(TGObjectType::grp, TGObjectType::xtnlGrp);
    return isGroup && !object.GroupList().empty() ? PathOf(object.GroupList()[0]) : object;
}

void TakeShape(TGObject& object, TGObjectType kind, const TGPolygonRef& points)
{
    object.SetObjectType(kind);
    object.SetPolygonRef(points);
    object.SetChanged();
}

void NodeEditor::PathChanged()
{
    // The control points must be up to date before Points reads them, and the linked copies are
    // rebuilt only after their base has its new points.
    RemakeCurve();
    OurPath().SetPolygonRef(mPath.Points(mRules.pointsOfNode));
    OurPath().SetChanged();
    mMainObject.SetChanged();
    RebuildParaOffsetObj(mMainObject);
    AddExtraObjs();
    mShownView = {};
}

bool NodeEditor::KeepFinishedWork()
{
    // A point typed without Return would be lost, so it is applied before storing.
    if (const auto node = mPath.LoneNode(); node && mStandsTyped)
        ChangePath([&] { mPath.MoveNode(*node, *mStandsTyped); });
    Store();
    return !mWorking;
}

void NodeEditor::Store()
{
    // Both EditNodes and KeepFinishedWork end here; once the result is stored, mWorking is false
    // and a second call does nothing.
    if (!mWorking || !mDB)
        return;
    if (mTarget)
        StoreReshaped();
    else if (!IsNothing())
        PlaceOurObj();
}

/// Whether the path is empty. Such an object would be invisible, and couldn't be clicked to delete it.
bool NodeEditor::IsNothing() const
{
    return mPath.nodes.size() < 2 || OurPath().Bounds().Size() == TGPoint();
}

void NodeEditor::PlaceOurObj()
{
    TGObject result = mMainObject.Copy();
    if (mRules.drawsLikePolygon && mPath.nodes.size() == 2) {
        result = NewLineLike(OurPath(), mPath.nodes.front().pt, mPath.nodes.back().pt);
    }
    mWorking = false;
    mDB->SetUndo();
    SetTheObject(mDB, result);
}

void NodeEditor::HideTarget()
{
    mDB->UnselectAll();
    mDB->InvalObject(mTarget);
    mTarget->SetHidden(true);
}

void NodeEditor::ShowTarget()
{
    mTarget->SetHidden(false);
    SelectCheckInval(mDB, mTarget);
}

void NodeEditor::StoreReshaped()
{
    ShowTarget();
    if (mPath.SameShape(mOriginal))
        return;
    const TGObjectSpec target = std::exchange(mTarget, {});
    mWorking = false;
    // A path that has shrunk to nothing deletes its object.
    if (IsNothing()) {
        mDB->SetUndo();
        return DeleteUObj(mDB, target);
    }
    ReviewMainObject();
    RebuildParaOffsetObj(mMainObject);
    mDB->SetObjectUndo(target);
    // The loop may continue for a moment, so its object must not share members with the one in the drawing.
    target = mMainObject.CopyPreservingIdentity();
    SelectCheckInval(mDB, target);
}

// The undo history

bool NodeEditor::Tears(const NodePath& region, const NodePath& edited) const
{
    const auto points = [this](const NodePath& path) { return path.Points(mRules.pointsOfNode); };
    const bool tears = TearsRegion(points(region), points(edited), mRules.pointsOfNode);
    if (tears)
        SayUntilNextPress(kRunsToHole);
    return tears;
}

// Runs an edit and records the path before it as one undo step. An edit that would tear a closed
// path is taken back, and one that leaves the shape alone adds no step. With A in mPast, B as the
// path and C in mFuture, an edit to D leaves A and B in mPast and nothing in mFuture.
void NodeEditor::ChangePath(const std::function<void()>& change)
{
    const NodePath before = mPath;
    change();
    if (mPath.closed && Tears(before, mPath))
        mPath = before;
    PathChanged();
    if (mPath.SameShape(before))
        return;
    mPast.push_back(before);
    mFuture.clear();
}

// Serves undo and redo with the two stacks swapped. If mPast holds A and B and the path is C, Undo
// makes B the path, leaves A in mPast and adds C to mFuture.
void NodeEditor::Restore(std::vector<NodePath>& from, std::vector<NodePath>& to)
{
    if (mIsDragging || from.empty())
        return;
    to.push_back(std::exchange(mPath, from.back()));
    from.pop_back();
    PathChanged();
    Hover();
}

TGCommandTarget::Answer NodeEditor::validateUserInterfaceItem(qint64 command)
{
    const auto answer = [](bool enabled) { return enabled ? Answer::enabled : Answer::disabled; };
    switch (command) {
    case cmdUndo:
        // During a drag the path is put back from a copy at each step, so a change made by a
        // command would be overwritten.
        return answer(!mIsDragging && !mPast.empty());
    case cmdRedo:
        return answer(!mIsDragging && !mFuture.empty());
    case cmdSelectAll:
        return answer(!mIsDragging);
    case cmdClear:
        return answer(!mIsDragging && mPath.SelectedCount() > 0);
    default:
        return Answer::notMine;
    }
}

void NodeEditor::performCommand(qint64 command)
{
    switch (command) {
    case cmdUndo:
        return Undo();
    case cmdRedo:
        return Redo();
    case cmdSelectAll:
        return SelectAll();
    case cmdClear:
        return Delete();
    }
}

void NodeEditor::SelectAll()
{
    if (mIsDragging)
        return;
    mPath.SelectAll(true);
    // A new selection doesn't go through PathChanged here, so the view is marked as outdated
    // directly.
    mShownView = {};
    Hover();
}

void NodeEditor::Delete()
{
    if (mIsDragging)
        return;
    const size_t selected = mPath.SelectedCount(), left = mPath.nodes.size() - selected;
    // Deleting everything is allowed, but not leaving too few nodes. With fewestNodes at 2,
    // removing two of three nodes beeps, while removing all three ends the editing.
    if (selected == 0 || (left > 0 && left < mRules.fewestNodes))
        return BMU::TGSysBeep();
    ChangePath([this] { mPath.DeleteSelected(mRules.fewestClosed); });
    mDone = left == 0;
    Hover();
}

// The event loop

void NodeEditor::EditNodes()
{
    mEdit.SetUpPoint();
    while (!mDone && !mLoop.Escaped()) {
        if (mTarget && !mTarget->Hidden())
            HideTarget(); // it was made visible for printing
        Hover();
        ShowPointInfo(mEdit, mPointer);
        mLoop.Scroll();
        FollowPointer();
        if (!mLoop.Escaped())
            HandleEvent();
        bool byKey = false;
        if (!mLoop.MouseDown(byKey) && byKey)
            break;
    }
    if (!mLoop.Escaped())
        Store();
}

void NodeEditor::FollowPointer()
{
    const TGPoint lastClick = mDB->LastClick();
    if (const auto end = mPath.GrowingEnd(); end && !DrawsLikePolygon())
        mDB->SetLastClick(mPath.nodes[*end].pt); // perpendicular and tangent snaps start there
    const QScopedValueRollback otherEnd(gEndOfPath, DrawsLikePolygon() ? ClosingPoint() : std::nullopt);
    mLoop.NewTGMouseS(mShift, mPointer);
    mDB->SetLastClick(lastClick);
}

bool NodeEditor::Constrains(bool shift) const
{
    return mRules.toolMode ? mRules.toolMode->Constrains(shift) : shift;
}

void NodeEditor::HandleEvent()
{
    if (mRules.toolMode)
        mRules.toolMode->Update();
    mLoop.CallZoomer();
    // Shift has to act on mPointer before the key or press is handled, since TypePoint and
    // AddToPath can start from it.
    if (const auto end = mPath.GrowingEnd(); end && Constrains(mShift))
        mDB->Restrict(mPath.nodes[*end].pt, mPointer);
    if (ToolLoop::Event key; mLoop.UserTypedChar(key) && HandleKey(key))
        mLoop.ResetTypedChar();
    // The press is passed on unsnapped to find what lies under it, whereas a new node uses the
    // snapped mPointer.
    if (mLoop.TabForEditWindow())
        TypePoint();
    else if (!mLoop.MouseUp())
        Press(mLoop.LastUnsnappedPt());
}

// A disabled command still counts as used: Undo with an empty history does nothing, but its key is
// consumed.
bool NodeEditor::HandleKey(const ToolLoop::Event& key)
{
    TGKeyCommandRef command;
    if (!TGKeyCommand::FindCommand(key, command))
        return false;
    if (const auto distance = NudgeOf(mDB, command->Type()))
        ChangePath([&] { mPath.OffsetSelected(*distance); });
    else if (validateUserInterfaceItem(command->MenuCommand()) != Answer::notMine)
        performCommand(command->MenuCommand());
    else
        return false;
    return true;
}

/// Types the position of the next node or, if no node can follow the selected one, the position of that one.
void NodeEditor::TypePoint()
{
    TGPoint point = mPath.LoneNode() ? mPath.nodes[*mPath.LoneNode()].pt : mPointer;
    // Keeps the latest typed point for KeepFinishedWork, in case the tool is ended before Return.
    mEdit.FollowNextEdit([&] { mStandsTyped = point; });
    const bool wasAccepted = mEdit.EditPoint(point);
    mStandsTyped.reset();
    if (!wasAccepted || mPath.SelectedCount() != 1)
        return;
    if (const auto node = mPath.LoneNode())
        return ChangePath([&] { mPath.MoveNode(*node, point); });
    // Looked up before Extend, which adds the node that would become the new end.
    const std::optional<TGPoint> first = DrawsLikePolygon() ? ClosingPoint() : std::nullopt;
    ChangePath([&] {
        PathNode& node = mPath.nodes[mPath.Extend(point)];
        if (first && IsOn(*first, point, true)) {
            node.MoveTo(*first);
            mPath.JoinEnds();
        }
    });
    mDone = DrawsLikePolygon() && mPath.closed;
}

void NodeEditor::WaitForRelease()
{
    while (!mLoop.MouseUp() && !mLoop.Escaped()) {
        mLoop.NewTGMouse(mPointer);
        mLoop.MouseDown();
    }
}

void NodeEditor::Drag(TGPoint from, const DragStep& step, bool hearsToggle)
{
    const QScopedValueRollback dragging(mIsDragging, true);
    mRubberBand.Clear();
    const NodePath before = mPath;
    DragPoint at{from};
    mLoop.SetOptionIsTaken(false); // each drag starts without it
    const auto show = [&] {
        // The exchange tells whether the previous step left the path closed, which decides the
        // sounds, and puts back the path from before the drag. The snip is heard only if the path
        // was closed at the press, so moving an end onto the other and off again gives the closing
        // sound alone.
        const bool wasClosed = std::exchange(mPath, before).closed;
        step(at);
        PathChanged();
        if (mPath.closed && !wasClosed)
            PlayClosePolySnd();
        else if (!mPath.closed && wasClosed && before.closed)
            PlaySnipSnd();
    };
    // The first step runs before any movement, so a mere click already places a node.
    show();
    do {
        mLoop.Scroll();
        ShowPath();
        ShowPointInfo(mEdit, at.to);
        if (hearsToggle)
            mLoop.NewTGMouseOS(at.toggle, at.shift, at.to);
        else
            mLoop.NewTGMouseOSNoToggle(at.option, at.shift, at.to);
        // The last step stays in mPath, but EditNodes doesn't store it after Escape.
        if (mLoop.Escaped())
            return;
        if (IsClickOnCorner()) // a press on the edge of a node moves nothing either
            at.to = from;
        at.offered = at.to;
        at.typed = mLoop.TabForEditWindow() && mEdit.EditPoint(at.to);
        show();
    } while (mLoop.MouseDown());
    mPointer = at.to;
}
