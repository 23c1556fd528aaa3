#pragma once

#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Tools/Nodes/NodePath.h"
#include "TessagramPro/Typing/FernEdit.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"
#include "Tessagramdb/Object/TGObject.h"

class ToolModeRec;

/// The part of a path under the pointer.
struct PathHit
{
    enum Part { nothing, node, inControl, outControl, leg };

    bool IsControl() const { return part == inControl || part == outControl; }
    PathControl Control() const { return part == inControl ? PathControl::in : PathControl::out; }
    bool operator==(const PathHit&) const = default;

    Part part = nothing;
    size_t index = 0; ///< of the node or the leg
};

/// How the paths of the different editors behave.
struct NodeRules
{
    int pointsOfNode = 1;
    size_t fewestNodes = 2;  ///< the fewest that may be left after deleting
    size_t fewestClosed = 3; ///< with fewer nodes, a path can't be closed
    bool movesLegs = true;
    bool slidesEnds = true; ///< with Shift, an end stays on the line or curve of its leg
    /// A new path is drawn like a polygon: the whole curve follows the pointer. A click on the first node
    /// closes it, a click on the last node ends it. A path with two nodes is a line.
    bool drawsLikePolygon = false;
    ToolModeRec* toolMode = nullptr; ///< in its mode 0, Shift frees the angle of a new leg
};

/// Changes the kind and the points of the object. It stays the same object.
void TakeShape(TGObject& object, TGObjectType kind, const TGPolygonRef& points);

/// Edits a path node by node, in an event loop with its own selection and undo history. The path can be
/// continued from a selected end, closed and opened. Its nodes can be dragged, nudged, added and deleted.
/// Linked copies are updated. Return, or a click beside the path with nothing selected, keeps the result;
/// Escape discards it.
///
/// Each subclass edits one kind of path. It defines how the curve depends on the nodes, which control points
/// can be dragged, and what Alt does.
class NodeEditor : public BaseTool
{
public:
    NodeEditor(TGPtr<TGDB> db, const NodeRules& rules);
    ~NodeEditor() override;

    /// Edits an object of the drawing, which is hidden meanwhile. If it was edited, it changes once, at the
    /// end, and stays the same object in the same place. Returns false if it can't be edited, or is locked.
    bool ReshapeObj(TGPoint click, const TGObjectSpec& object);

    bool KeepFinishedWork() override;
    /// The editor handles Undo, Redo, Select All and Clear. They are disabled while the button is held.
    Answer validateUserInterfaceItem(qint64 command) override;
    void performCommand(qint64 command) override;

protected:
    /// The current state of a drag.
    struct DragPoint
    {
        TGPoint to;
        bool shift = false;
        bool option = false;
        bool toggle = false; ///< changes each time Alt is pressed
        bool typed = false;
        TGPoint offered = {}; ///< the point that the edit bar offered for typing
    };
    using DragStep = std::function<void(const DragPoint&)>;

    /// The end next to which a node is added.
    struct Growth
    {
        TGPoint from;
        bool atStart = false;
        bool withShift = false; ///< whether Shift was held at the press
    };

    // What each editor defines

    /// Converts an object, or the base of a linked one, to a path that it can edit. Returns false if that
    /// isn't possible.
    virtual bool TakeObject(TGObject& object) = 0;
    /// Updates the control points that depend on the nodes.
    virtual void RemakeCurve() {}
    /// Called after each change of the path.
    virtual void AddExtraObjs() {}
    /// Called before an edited object of the drawing changes.
    virtual void ReviewMainObject() {}
    virtual void PlaceOurObj();
    virtual void DrawMainObject(TGStrokeworks* env, const TGObject& object) const;

    virtual bool HasControl(size_t, PathControl) const { return false; }
    virtual void DragControl(size_t, PathControl) {}
    virtual std::optional<size_t> PickLeg(const TGPoint& where) const;
    virtual void MoveLeg(size_t leg, const TGPoint& where);
    /// The same with Ctrl.
    virtual void TugOnLeg(size_t leg, const TGPoint& where) { MoveLeg(leg, where); }
    virtual QCursor CursorOfTug() const;
    /// Called at each step of the drag. The node is at the point of the press.
    virtual void PlaceNewNode(PathNode& node, const Growth& growth, const DragPoint& at);

    // With Alt
    virtual void PressNode(size_t index);
    virtual void PressControl(const PathHit& hit) { PressNode(hit.index); }
    virtual void AddVertex(size_t leg, const TGPoint& where);
    virtual QCursor CursorWithOption(const PathHit& handle) const;

    // For the editors

    /// Draws a new path. `object` has its attributes.
    bool DrawNewPath(const TGObject& object, const TGPoint& click);
    /// Follows the pointer until the release. Each step starts with the path as it was before the drag.
    void Drag(TGPoint from, const DragStep& step, bool hearsToggle = false);
    void DragOneHandle(size_t index);
    void SelectLeg(size_t leg);
    void PathChanged();
    /// The object with the path's points: the main object, or the first member of a spline or linked object.
    TGObject& OurPath() const { return PathOf(const_cast<TGObject&>(mMainObject)); }
    /// The distance within which the pointer hits a leg.
    double ReachOfLegs() const;

    NodePath mPath;
    TGObject mMainObject;

private:
    enum class Gesture { none, plain, command, shift, option };
    static Gesture GestureOfKeys();
    static TGObject& PathOf(TGObject& object);

    void Undo() { Restore(mPast, mFuture); }
    void Redo() { Restore(mFuture, mPast); }
    void SelectAll();
    void Delete();

    bool IsNothing() const;
    void HideTarget();
    void ShowTarget();
    /// Stores the path in the drawing, but only once.
    void Store();
    void StoreReshaped();
    /// Whether the edit would separate a region from one of its holes. If so, Tool Settings says it.
    bool Tears(const NodePath& region, const NodePath& edited) const;
    void ChangePath(const std::function<void()>& change);
    void Restore(std::vector<NodePath>& from, std::vector<NodePath>& to);

    bool DrawsLikePolygon() const { return mRules.drawsLikePolygon && !mTarget; }
    /// The end at which the next node would close the path.
    std::optional<TGPoint> ClosingPoint() const;
    bool IsOn(const TGPoint& end, const TGPoint& point, bool typed) const;
    /// Whether the angle of a new leg is constrained.
    bool Constrains(bool shift) const;
    /// Edits until the user finishes.
    void EditNodes();
    /// Tracks the pointer between presses.
    void FollowPointer();
    void HandleEvent();
    /// Returns false if the editor doesn't use the key.
    bool HandleKey(const ToolLoop::Event& key);
    void TypePoint();
    void WaitForRelease();

    // NodeEditorPresses.cpp
    void Press(const TGPoint& where);
    void PressPlain(const PathHit& hit, Gesture gesture, const TGPoint& where);
    void PressHandle(size_t index);
    void PressWithShift(const PathHit& hit);
    void PressWithOption(const PathHit& hit, const TGPoint& where);
    void PressInDrawing();
    void ToggleLeg(size_t leg);
    void DragOfClosed(size_t index, const DragPoint& at);
    void DragEnd(size_t index);
    void AddToPath(const TGPoint& click);
    void UseUpDoubleClick();

    // NodeFeedback.cpp
    PathHit PickHandle(const TGPoint& where) const;
    PathHit Pick(const TGPoint& where, Gesture gesture) const;
    void Hover();
    QCursor CursorFor(const PathHit& hit, Gesture gesture) const;
    void ShowRubberBand(bool visible);
    void ShowPath();
    void ShowPreview();
    void DrawEditHandles(TGStrokeworks* env) const;
    void DrawControls(TGStrokeworks* env, size_t index) const;

    const NodeRules mRules;
    FernEdit mEdit;
    TGObjectSpec mTarget; ///< the object of the drawing, while it is hidden
    NodePath mOriginal;
    std::vector<NodePath> mPast;
    std::vector<NodePath> mFuture;

    FernBuffer mRubberBand;
    TGRect mShownView; ///< null if the path has changed

    TGPoint mPointer;                    ///< snapped
    std::optional<TGPoint> mStandsTyped; ///< a point that was typed without Return
    bool mShift = false;
    bool mIsDragging = false;
    bool mDone = false;
};
