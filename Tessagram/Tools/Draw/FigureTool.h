#pragma once

#include "Tessagram/Tools/TGDrawingToolBase.h"
#include "Tessagramdb/Commands/MenuCommands.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"
#include "Tessagramdb/Object/TGObject.h"

#include <functional>

/// What of a figure lies under the pointer.
struct FigureHit
{
    enum Part { nothing, node, firstControl, secondControl, segment };

    Part part = nothing;
    size_t index = 0; ///< of the node or the segment
};

/// What the polygon tool and the Bezier tool share; the figure is a TGPolygon_ or a TGBezier_. They draw it
/// node by node, or take it from an object that is to be reshaped, and all the while its nodes can be
/// selected, moved, added and removed.
///
/// The figure is the tool's own, with a history of its own for Undo and Redo. The drawing changes once, when
/// the session is completed.
template <typename Figure>
class FigureTool : public TGDrawingToolBase, public std::enable_shared_from_this<FigureTool<Figure>>
{
public:
    const Figure& figure() const { return mHistory[mCurrent]; }
    /// One step of the figure's history.
    void change(const std::function<void(Figure&)>& edit);
    /// The tool posts it whenever its figure or the selection in it may have changed.
    const QString& changeNotification() const { return mChangeNotification; }

    void becomeActive() override { reset(); }
    void becomeInactive() override { reset(); }
    void reset() override;
    /// Nothing happens for an object that is not of the tool's kind, or is damaged.
    void beginEditingSessionWithObject(const TGObjectSpec& object) override;
    bool canBeginAt() override { return true; }
    void beginAt(const TGPoint& point) override;
    void endEditingWithSuccess(bool success) override;
    bool keepFinishedWork() override { return figure().Nodes().size() > 1; }
    void cycleToolLoop() override { track(); }
    /// The way to the strip's buttons leads out of the canvas.
    bool wantsScrollingWhileMouseIsUp() override { return false; }

    bool mouseDown(const Event& event) override;
    bool mouseDragged(const Event& event) override;
    bool mouseUp(const Event& event) override;
    bool mouseMoved(const Event& event) override;
    bool flagsChanged(const Event& event) override;
    bool cursorUpdate(const Event& event) override;
    /// The figure has the keys before the drawing has.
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

    /// What dragging does with the press that is held. It is shown on a copy of the figure, and carried out
    /// when the button is released; a mere click carries out nothing.
    struct Drag
    {
        TGPoint anchor; ///< what Shift and typed values measure from
        std::function<void(Figure&, const TGPoint& to)> apply;
        bool isStep = true; ///< otherwise it belongs to the step before
    };

    FigureTool(TGObjectType kind, const QString& changeNotification);

    // What makes each tool

    /// None when the object cannot be reshaped.
    virtual std::optional<Figure> figureOf(const TGObject& object) const = 0;
    /// The node or control whose handle is at the point.
    virtual FigureHit findHandle(const TGPoint& point) const;
    /// Any press but one beside a closed figure.
    virtual void press(const FigureHit& hit, Event::Modifiers modifiers) = 0;
    /// Lets dragging add a node to an open figure.
    virtual void dragNewNode() = 0;
    virtual long cursorFor(const FigureHit& hit, Event::Modifiers modifiers) const = 0;
    /// False for a command that the tool has no use for.
    virtual bool performKeyCommand(TGCommandType type);
    /// Follows the pointer, and shows what a click or the release would do.
    virtual void track();
    /// A segment is shown from the end of the figure to the pointer.
    virtual bool showsRubberBand() const;
    /// What comes next is measured from the end that is being drawn.
    virtual void figureChanged();

    // For the tools

    /// For what is no step of its own; figureChanged follows.
    Figure& figure() { return mHistory[mCurrent]; }
    void beginUndoableOperation();
    bool editingExistingObject() const { return mEditObject.Valid(); }
    /// The figure as it is shown now, as that object or a new one.
    TGObject shownObject() const;
    const FigureHit& trackingPart() const { return mTrackingPart; }
    bool isPressed() const { return mPress.has_value(); }
    bool isDragging() const { return mDrag && mPress && mPress->hasDragged; }
    /// What the pointer is measured from: the anchor of the drag, else the end that is being drawn.
    std::optional<TGPoint> anchor() const;
    /// Whether the pointer at `point` is near enough to take what is at `place`.
    bool reaches(const TGPoint& point, const TGPoint& place) const;

    /// Selects it for dragging; Shift toggles it and Alt removes it.
    void pressNode(size_t index, Event::Modifiers modifiers);
    void beginDrag(Drag drag) { mDrag = std::move(drag); }
    /// Dragging moves all that is selected, and this node of it exactly to the pointer.
    void dragSelectionBy(size_t node, bool isStep);
    /// Dragging moves this node alone, whatever lies there.
    void dragAddedNode(size_t node, bool isStep);
    /// Whether it would tear a region where its outline runs to a hole. Then the strip says so.
    bool tearsRegion(const std::function<void(Figure&)>& edit) const;
    /// Carries out the drag that is under way, as the release does. False when there was none.
    bool finishDrag();

private:
    struct Press
    {
        QPointF place; ///< on the desktop
        bool hasDragged = false;
    };

    FigureHit findPart() const;
    void marqueeSelect(bool adds);
    void undoOperation();
    void redoOperation();
    /// By a command. A drag that is under way ends, since its nodes may be gone.
    void figureWasEdited();

    void showEditObject();
    void store();
    void show(Figure shown);

    const TGObjectType mKind;
    const QString mChangeNotification;

    std::vector<Figure> mHistory{1};
    size_t mCurrent = 0;
    TGObjectSpec mEditObject; ///< hidden while it is being reshaped

    std::optional<Press> mPress;
    std::optional<Drag> mDrag;
    std::optional<TGPoint> mMarqueeCorner;
    FigureHit mTrackingPart;

    Figure mShown;
    TGRect mLastDrawnDirty;
};
