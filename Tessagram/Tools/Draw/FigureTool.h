#pragma once

#include "Tessagram/Tools/TGDrawingToolBase.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "Tessagramdb/Commands/MenuCommands.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"
#include "Tessagramdb/Object/TGObject.h"

#include <functional>

/// The part of a figure under the pointer.
struct FigureHit
{
    enum Part { nothing, node, firstControl, secondControl, segment };

    Part part = nothing;
    size_t index = 0; ///< of the node or the segment
};

/// The common part of the polygon tool and the Bezier tool, whose figures are TGPolygon_ and TGBezier_. These
/// tools draw a figure node by node, or reshape an existing object. In both cases, nodes can be selected,
/// moved, added and removed at any time.
///
/// The figure belongs to the tool, and has its own history for Undo and Redo. The drawing only changes when
/// the session is completed.
template <typename Figure>
class FigureTool : public TGDrawingToolBase, public std::enable_shared_from_this<FigureTool<Figure>>
{
public:
    const Figure& figure() const { return mHistory[mCurrent]; }
    /// Changes the figure, as one step of its history.
    void change(const std::function<void(Figure&)>& edit);
    /// Posted whenever the figure or the selection in it may have changed.
    const QString& changeNotification() const { return mChangeNotification; }

    void becomeActive() override { reset(); }
    void becomeInactive() override { reset(); }
    void reset() override;
    /// Does nothing if the object is damaged, or not of the tool's kind.
    void beginEditingSessionWithObject(const TGObjectSpec& object) override;
    bool canBeginAt() override { return true; }
    void beginAt(const TGPoint& point) override;
    void endEditingWithSuccess(bool success) override;
    bool keepFinishedWork() override { return figure().Nodes().size() > 1; }
    bool hasUnsavedWork() override { return mCurrent > 0 && figure().Nodes().size() > 1; }
    void cycleToolLoop() override { track(); }
    /// The canvas must not scroll when the pointer leaves it for the buttons in the Tool Settings.
    bool wantsScrollingWhileMouseIsUp() override { return false; }

    bool mouseDown(const Event& event) override;
    bool mouseDragged(const Event& event) override;
    bool mouseUp(const Event& event) override;
    bool mouseMoved(const Event& event) override;
    bool flagsChanged(const Event& event) override;
    bool cursorUpdate(const Event& event) override;
    /// The figure handles keys before the drawing does.
    bool performKeyEquivalent(const Event& event) override;
    Answer validateUserInterfaceItem(qint64 command) override;
    void performCommand(qint64 command) override;

    TGPoint constrainPoint(TGPoint point) override;
    void drawRectHandleLayer(const TGRect& rect, TGStrokeworks* env) override;

protected:
    /// The object that is being reshaped is hidden, and would be missing in the file.
    void makeWayForSaving() override
    {
        if (editingExistingObject())
            completeEditing();
    }

    /// What dragging does after a press. It is shown on a copy of the figure, and applied when the button is
    /// released. A click without dragging applies nothing.
    struct Drag
    {
        TGPoint anchor; ///< the reference point for Shift and typed values
        std::function<void(Figure&, const TGPoint& to)> apply;
        bool isStep = true; ///< otherwise it belongs to the previous step
    };

    FigureTool(TGObjectType kind, const QString& changeNotification);

    // What defines each tool

    /// Returns no value if the object can't be reshaped.
    virtual std::optional<Figure> figureOf(const TGObject& object) const = 0;
    /// The node or control point whose handle is at the point.
    virtual FigureHit findHandle(const TGPoint& point) const;
    /// Handles a press. Not called for a press beside a closed figure.
    virtual void press(const FigureHit& hit, Event::Modifiers modifiers) = 0;
    /// Starts a drag that adds a node to an open figure.
    virtual void dragNewNode() = 0;
    virtual long cursorFor(const FigureHit& hit, Event::Modifiers modifiers) const = 0;
    /// Returns false if the tool does not use the command.
    virtual bool performKeyCommand(TGCommandType type);
    /// Follows the pointer, and shows what a click or the release would do.
    virtual void track();
    /// Whether to show a segment from the end of the figure to the pointer.
    virtual bool showsRubberBand() const;
    /// Called when the figure has changed. The next point is measured from the end at which drawing
    /// continues.
    virtual void figureChanged();

    // For derived classes

    /// For changes that are not a step of their own. Call figureChanged() afterwards.
    Figure& figure() { return mHistory[mCurrent]; }
    void beginUndoableOperation();
    bool editingExistingObject() const { return mEditObject.Valid(); }
    /// The figure as currently shown, as the object being reshaped or a new one.
    TGObject shownObject() const;
    const FigureHit& trackingPart() const { return mTrackingPart; }
    bool isPressed() const { return mPressed; }
    bool isDragging() const { return mDrag && mPressed && !IsClick(); }
    /// The reference point for the pointer: the anchor of the drag or, without one, the end at which drawing
    /// continues.
    std::optional<TGPoint> anchor() const;
    /// Whether `point`, the pointer's position, is near enough to hit `place`.
    bool reaches(const TGPoint& point, const TGPoint& place) const;

    /// Selects the node for dragging. Shift toggles its selection, and Alt removes the node.
    void pressNode(size_t index, Event::Modifiers modifiers);
    void beginDrag(Drag drag) { mDrag = std::move(drag); }
    /// Dragging moves all selected nodes, with this one exactly at the pointer.
    void dragSelectionBy(size_t node, bool isStep);
    /// Dragging moves only this node, even if others are at the same point.
    void dragAddedNode(size_t node, bool isStep);
    /// Whether the edit would break a region where its outline leads to a hole. If so, tells the user.
    bool tearsRegion(const std::function<void(Figure&)>& edit) const;
    /// Applies the current drag, like releasing the button. Returns false if there was none.
    bool finishDrag();

private:
    FigureHit findPart() const;
    void marqueeSelect(bool adds);
    void selectLastNode();
    void undoOperation();
    void redoOperation();
    /// Called after a command has changed the figure. Ends a drag, since its nodes may be gone.
    void figureWasEdited();

    void showEditObject();
    void store();
    void show(Figure shown);

    const TGObjectType mKind;
    const QString mChangeNotification;

    std::vector<Figure> mHistory{1};
    size_t mCurrent = 0;
    TGObjectSpec mEditObject; ///< hidden while it is being reshaped

    bool mPressed = false;
    std::optional<Drag> mDrag;
    std::optional<TGPoint> mMarqueeCorner;
    FigureHit mTrackingPart;
    std::optional<TGPoint> mRemovedAt; ///< the pointer's position when nodes were removed, until it moves

    Figure mShown;
    TGRect mLastDrawnDirty;
};
