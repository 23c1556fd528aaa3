#pragma once

#include "Tessagramdb/Commands/TGCommandTarget.h"
#include "Tessagramdb/Commands/TGTool.h"
#include "Tessagramdb/Commands/TGToolResponder.h"
#include "Tessagramdb/DB/TGGesture.h"

#include <QPointer>

#include <functional>
#include <memory>
#include <optional>

class QWidget;
class TGDrawingCanvas;
class TGObjectSpec;
class TGToolDelegateEditHandler;

/// The common part of all tools: the editing session, the entered points, and feedback above the drawing.
/// Before each event, the canvas assigns itself to the tool and snaps the pointer, and it begins the session
/// before the first press. A few tools derive from this class and handle events themselves; most are a
/// TGDrawingTool with a delegate.
///
/// A session, also called an entry, is one gesture (TGGesture). If it succeeds, all its changes are one undo
/// step; if it is canceled, they are discarded. Tools need not start steps themselves, and a tool that
/// changes nothing leaves no step.
class TGDrawingToolBase : public TGTool, public TGToolResponder, public TGCommandTarget
{
public:
    TGDrawingToolBase();
    ~TGDrawingToolBase() override;

    /// The tool with an unfinished entry, excluding live tools; null if there is none.
    static TGDrawingToolBase* toolInSession();
    /// Call this before closing or leaving the drawing, or undoing a step. Cancels the entry, or keeps its
    /// finished part (keepFinishedWork). A point whose length was confirmed with Return belongs to that part,
    /// except for Undo. Returns whether anything was kept.
    static bool cancelToolInSession(bool keepsConfirmedPt = true);
    /// Call this before saving the drawing, and before asking the user about it. Applies values that are
    /// being typed. Most entries continue, and the file contains the drawing without them. The others end.
    static void drawingWillBeSaved(TGDB& db);
    /// The same before printing.
    static void drawingWillBePrinted(TGDB& db) { drawingWillBeSaved(db); }
    /// Changes the drawing in separate undo steps during an entry that has not changed anything yet.
    static void besideEntry(TGDB& db, const std::function<void()>& change);

    TGToolID toolID() const override { return mToolID; }
    void setToolID(const TGToolID& id) override { mToolID = id; }
    TGPtr<TGDB> db() const override { return mDB; }
    void setDb(TGPtr<TGDB> db) { mDB = db; }
    TGDrawingCanvas* canvas() const;
    void setCanvas(TGDrawingCanvas* canvas);

    /// Removes all points, events and feedback.
    virtual void reset();

    const Event& lastEvent() const { return mLastEvent; }
    /// The press that began the entry.
    const Event& initiatingEvent() const { return mInitiatingEvent; }
    void setInitiatingEvent(const Event& event) { mInitiatingEvent = event; }
    /// The events of the current entry.
    const std::vector<Event>& rawEvents() const override { return mRawEvents; }
    /// Called by the canvas for each event for which it prepares the tool.
    void recordRawEvent(const Event& event);

    // Properties of the tool; see TGDrawingToolDelegate.

    virtual bool wantsAutoScrolling() { return true; }
    virtual bool wantsScrollingWhileMouseIsUp() { return true; }
    virtual bool toolHandlesMultipleClicks() { return false; }
    virtual bool ignoresQuickClick() { return false; }
    virtual bool drawSelectionState() { return false; }
    bool requiresSelection() override { return false; }
    bool allowsPicking() override { return false; }
    bool shouldConstrainTrackingPoint() override;
    virtual bool allowSnappingToEntryPoints() { return true; }
    /// Whether the tool gets all mouse moves, even those that keep the same snapped point.
    virtual bool followsUnsnappedPointer() { return false; }

    // The session

    bool inEditingSession() const override { return mInEditingSession; }
    virtual void beginEditingSession();
    virtual void beginEditingSessionWithObject(const TGObjectSpec&) { beginEditingSession(); }
    /// A derived class must store or discard its result, call toolCompletedWithSuccess(), and reset. This
    /// implementation does the last two.
    virtual void endEditingWithSuccess(bool success);
    /// Ends the session, and keeps or discards its changes.
    void toolCompletedWithSuccess(bool success);
    void completeEditing() override;
    void cancelEditing() override;
    void handleUserEnter() override { completeEditing(); }
    void handleUserEscape() override;
    /// Whether Return would now keep something that the user has drawn or changed in this entry.
    virtual bool hasUnsavedWork() { return false; }
    void cycleToolLoop() override {}
    bool returnControlToTool() override;

    /// An entry can use a command itself, as a polygon uses Undo while it is being drawn.
    Answer validateUserInterfaceItem(qint64) override { return Answer::notMine; }
    void performCommand(qint64) override {}

    // Points

    std::vector<TGPoint>& pts() override { return mPts; }
    std::vector<TGPoint>& rawPts() override { return mRawPts; }
    /// The number of completed steps in the tool's tip. ToolStepDidChange() is called for each.
    virtual size_t stepsDone() const { return mPts.size(); }
    TGPoint trackPt() const override { return mTrackPt; }
    void setTrackPt(const TGPoint& point) { mTrackPt = point; }
    TGPoint rawTrackPt() const override { return mRawTrackPt; }
    void setRawTrackPt(const TGPoint& point) { mRawTrackPt = point; }
    bool tracking() const override { return mTracking; }
    void setTracking(bool tracking) { mTracking = tracking; }
    TGDrawingPhase phase() const override { return mPhase; }
    void setPhase(TGDrawingPhase phase) { mPhase = phase; }
    TGPoint savedLastClick() const override;

    /// The pointer's position at the last event: unsnapped, snapped, and snapped unless Ctrl is held.
    TGPoint dbPt() const;
    TGPoint dbSnappedPt() const;
    TGPoint dbWantedPt() const;
    TGPoint dbLocationOutsideOfEventStream() const;
    TGPoint dbSnappedPtFromEvent(const Event& event) override;

    void enterNewMousePt() override;
    /// The same for a typed point. Until the pointer moves, it counts as being at this point, so that the
    /// signs of the next typed values define their directions.
    void enterTypedPt(const TGPoint& point);
    /// Enters the point as it was shown when the user confirmed its length with Return, if no other has been
    /// entered since then. May end the entry.
    void enterConfirmedPt();
    bool standsOnTypedPt() const { return mTypedPt.has_value(); }
    virtual TGPoint constrainPoint(TGPoint point);
    TGPoint constrainPointIfRequested(TGPoint point) override;
    /// Moves the point to match the values typed in the edit bar.
    virtual TGPoint filterPointWithEditHandler(TGPoint point);
    /// Whether the pointer is as near to the place as it may tremble during a click.
    bool isNear(const TGPoint& place) const;
    /// Whether the next click will not use the snapped point, since that is at no allowed angle, or doesn't
    /// match the typed values.
    bool missesSnappedPoint() const;

    // Feedback

    /// The drawing functions will be called again for this part of the drawing.
    void setNeedsDisplayInRect(const TGRect& rect) override;
    void setNeedsDisplay();
    /// Also repaints the cached layers in layerMask (TGViewLayerMask).
    void setNeedsDisplayInRect(const TGRect& rect, unsigned layerMask);
    void setNeedsDisplayForLayer(unsigned layerMask);

    /// If this returns true, the canvas only shows handles that the tool paints.
    virtual bool paintsHandles() { return false; }

    void addConstructionItem(const TGConstructionItem& item) override;
    void addConstructionObject(const TGObject& object) override;
    void addConstructionObjectRaw(const TGObject& object) override;
    void clearConstructionItems() override { mConstructionItems.clear(); }
    TGRect constructionItemBounds() const override;
    TGRect drawConstructionItems(TGStrokeworks* env) const override;

    /// Marks the edges and the center of the moved bounds on the rulers.
    void beginEchoingMoveToRulers(const TGRect& bounds);
    void continueEchoingMoveToRulers(const TGRect& bounds) { beginEchoingMoveToRulers(bounds); }
    void stopEchoingMoveToRulers() { beginEchoingMoveToRulers({}); }

protected:
    /// Ends an entry that would damage the saved file. If it has already changed the drawing, keeps these
    /// changes.
    virtual void makeWayForSaving();

    /// The drawing's edit handler, if it belongs to a tool.
    std::shared_ptr<TGToolDelegateEditHandler> toolEditHandler() const;
    double zoom() const;
    /// Whether this is a live tool that is used beside the palette's tool. It must not change what that tool
    /// stores in the drawing: the edit handler, the snap points and the last click.
    bool isGuest() const;
    /// Only for an entry with more than one point.
    void forgetLastPoint();
    /// Shows the mark of the snapped point only if the next click will use that point.
    void showSnapMark();

private:
    void endEditingSession();
    void enterFirstPoint();
    void enterLaterPoint();

    TGToolID mToolID;
    TGPtr<TGDB> mDB;
    QPointer<QWidget> mCanvas;

    bool mInEditingSession = false;
    std::optional<TGGesture> mGesture;
    TGPoint mSavedLastClick;

    std::vector<TGPoint> mPts;
    std::vector<TGPoint> mRawPts;
    TGPoint mTrackPt;
    TGPoint mRawTrackPt;
    std::optional<TGPoint> mTypedPt; ///< used instead of the pointer
    bool mTracking = false;
    TGDrawingPhase mPhase = TGDrawingPhase::beforeEditing;

    Event mLastEvent;
    Event mInitiatingEvent;
    std::vector<Event> mRawEvents;
    std::vector<std::shared_ptr<TGConstructionItem>> mConstructionItems;
};
