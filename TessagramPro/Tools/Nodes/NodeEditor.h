#pragma once

#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Tools/Nodes/NodePath.h"
#include "TessagramPro/Typing/FernEdit.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"
#include "Tessagramdb/Object/TGObject.h"

class ToolModeRec;

/// What of a path lies under the pointer.
struct PathHit
{
    enum Part { nothing, node, inControl, outControl, leg };

    bool IsControl() const { return part == inControl || part == outControl; }
    PathControl Control() const { return part == inControl ? PathControl::in : PathControl::out; }
    bool operator==(const PathHit&) const = default;

    Part part = nothing;
    size_t index = 0; ///< of the node or the leg
};

/// What tells the paths of the editors apart.
struct NodeRules
{
    int pointsOfNode = 1;
    size_t fewestNodes = 2;  ///< that deleting may leave
    size_t fewestClosed = 3; ///< with fewer, a path does not close
    bool movesLegs = true;
    bool slidesEnds = true; ///< with Shift an end keeps the line or the curve of its leg
    /// A new path is drawn as a polygon is: the whole curve follows the pointer, and a click on the first
    /// node closes it, or on the last ends it. Two nodes are a line.
    bool drawsLikePolygon = false;
    ToolModeRec* toolMode = nullptr; ///< in its mode 0, Shift frees the angle of a new leg
};

/// Gives the object another kind and points. It stays the same object.
void TakeShape(TGObject& object, TGObjectType kind, const TGPolygonRef& points);

/// Edits a path node by node, in one loop with a selection and a history of its own: it is drawn on from a
/// selected end, closed and opened, and its nodes are dragged, nudged, added and deleted. Linked copies
/// follow. Return, or a click beside the path with nothing selected, keeps the result; Escape gives it up.
///
/// A subclass is one kind of path. It says how the curve follows from the nodes, which controls can be
/// dragged, and what Option does.
class NodeEditor : public BaseTool
{
public:
    NodeEditor(TGPtr<TGDB> db, const NodeRules& rules);
    ~NodeEditor() override;

    /// Edits an object of the drawing, which is hidden meanwhile. If anything was edited, it changes once, at
    /// the end, and stays the same object at its place. False when it cannot be edited, or is locked.
    bool ReshapeObj(TGPoint click, const TGObjectSpec& object);

    bool KeepFinishedWork() override;
    /// Undo, Redo, Select All and Clear are the editor's. They wait while the button is held.
    Answer validateUserInterfaceItem(qint64 command) override;
    void performCommand(qint64 command) override;

protected:
    /// Where a drag has come to.
    struct DragPoint
    {
        TGPoint to;
        bool shift = false;
        bool option = false;
        bool toggle = false; ///< changes with each press of Option
        bool typed = false;
        TGPoint offered = {}; ///< what was there to be typed over
    };
    using DragStep = std::function<void(const DragPoint&)>;

    /// The end beside which a node is added.
    struct Growth
    {
        TGPoint from;
        bool atStart = false;
        bool withShift = false; ///< at the press
    };

    // What makes each editor

    /// Turns an object, or the base of a linked one, into what it can edit; false when that is not possible.
    virtual bool TakeObject(TGObject& object) = 0;
    /// Makes the controls anew that follow from the nodes.
    virtual void RemakeCurve() {}
    /// After every change of the path.
    virtual void AddExtraObjs() {}
    /// Before an edited object of the drawing changes.
    virtual void ReviewMainObject() {}
    virtual void PlaceOurObj();
    virtual void DrawMainObject(TGStrokeworks* env, const TGObject& object) const;

    virtual bool HasControl(size_t, PathControl) const { return false; }
    virtual void DragControl(size_t, PathControl) {}
    virtual std::optional<size_t> PickLeg(const TGPoint& where) const;
    virtual void MoveLeg(size_t leg, const TGPoint& where);
    /// With Command.
    virtual void TugOnLeg(size_t leg, const TGPoint& where) { MoveLeg(leg, where); }
    virtual QCursor CursorOfTug() const;
    /// At each step. The node lies where the press was.
    virtual void PlaceNewNode(PathNode& node, const Growth& growth, const DragPoint& at);

    // With Option
    virtual void PressNode(size_t index);
    virtual void PressControl(const PathHit& hit) { PressNode(hit.index); }
    virtual void AddVertex(size_t leg, const TGPoint& where);
    virtual QCursor CursorWithOption(const PathHit& handle) const;

    // For the editors

    /// Draws a path in the new object, which has the attributes.
    bool DrawNewPath(const TGObject& object, const TGPoint& click);
    /// Follows the pointer until the release. Each step finds the path as it was at first.
    void Drag(TGPoint from, const DragStep& step, bool hearsToggle = false);
    void DragOneHandle(size_t index);
    void SelectLeg(size_t leg);
    void PathChanged();
    /// The object whose points are the path: the main object, or the first member of a spline or a linked
    /// object.
    TGObject& OurPath() const { return PathOf(const_cast<TGObject&>(mMainObject)); }
    /// How far from a leg the pointer hits it.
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
    /// Puts what there is into the drawing, once.
    void Store();
    void StoreReshaped();
    /// Whether the edit would part a region from one of its holes; the strip says so then.
    bool Tears(const NodePath& region, const NodePath& edited) const;
    void ChangePath(const std::function<void()>& change);
    void Restore(std::vector<NodePath>& from, std::vector<NodePath>& to);

    bool DrawsLikePolygon() const { return mRules.drawsLikePolygon && !mTarget; }
    /// The end on which the next node would close the path.
    std::optional<TGPoint> ClosingPoint() const;
    bool IsOn(const TGPoint& end, const TGPoint& point, bool typed) const;
    /// Whether a new leg is held to the drawing's angles.
    bool Constrains(bool shift) const;
    /// Until the user ends it.
    void EditNodes();
    /// Between the presses.
    void FollowPointer();
    void HandleEvent();
    /// False when the editor has no use for it.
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
    TGRect mShownView; ///< null when the path has changed

    TGPoint mPointer;                    ///< snapped
    std::optional<TGPoint> mStandsTyped; ///< a place, without Return
    bool mShift = false;
    bool mIsDragging = false;
    bool mDone = false;
};
