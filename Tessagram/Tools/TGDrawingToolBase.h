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

/// What all tools share: the editing session, the entered points, and feedback over the drawing. The canvas
/// wires the tool to itself and snaps the pointer before each event, and begins the session before the first
/// press. Few tools derive from this and handle events themselves; most are a TGDrawingTool with a delegate.
///
/// A session is one gesture (TGGesture): whatever it changes is one undo step when it succeeds and is taken
/// back when it is cancelled. No tool has to open a step, and one that changes nothing leaves no trace.
class TGDrawingToolBase : public TGTool, public TGToolResponder, public TGCommandTarget
{
public:
    TGDrawingToolBase();
    ~TGDrawingToolBase() override;

    /// The tool whose entry is under way, live tools apart; null when there is none.
    static TGDrawingToolBase* toolInSession();
    /// Before the drawing is closed, left or taken a step back: cancels the entry, or keeps what is finished
    /// (keepFinishedWork), and tells whether it has kept any.
    static bool cancelToolInSession();
    /// Before the drawing is saved and anything is asked about it. What is being typed is taken. Most entries
    /// outlast it, and the file holds the drawing without them; the others end.
    static void drawingWillBeSaved(TGDB& db);
    /// The same before printing.
    static void drawingWillBePrinted(TGDB& db) { drawingWillBeSaved(db); }
    /// Changes the drawing in steps of its own while an entry that has changed nothing yet is under way.
    static void besideEntry(TGDB& db, const std::function<void()>& change);

    TGToolID toolID() const override { return mToolID; }
    void setToolID(const TGToolID& id) override { mToolID = id; }
    TGPtr<TGDB> db() const override { return mDB; }
    void setDb(TGPtr<TGDB> db) { mDB = db; }
    TGDrawingCanvas* canvas() const;
    void setCanvas(TGDrawingCanvas* canvas);

    /// Forgets points, events and feedback.
    virtual void reset();

    const Event& lastEvent() const { return mLastEvent; }
    /// The press that began the entry.
    const Event& initiatingEvent() const { return mInitiatingEvent; }
    void setInitiatingEvent(const Event& event) { mInitiatingEvent = event; }
    /// Those of the present entry.
    const std::vector<Event>& rawEvents() const override { return mRawEvents; }
    /// The canvas tells of each event that it prepares the tool for.
    void recordRawEvent(const Event& event);

    // What kind of tool this is; TGDrawingToolDelegate explains the questions.

    virtual bool wantsAutoScrolling() { return true; }
    virtual bool wantsScrollingWhileMouseIsUp() { return true; }
    virtual bool toolHandlesMultipleClicks() { return false; }
    virtual bool ignoresQuickClick() { return false; }
    virtual bool drawSelectionState() { return false; }
    bool requiresSelection() override { return false; }
    bool allowsPicking() override { return false; }
    virtual bool shouldConstrainTrackingPoint();
    virtual bool allowSnappingToEntryPoints() { return true; }
    /// It hears of every move, also of those that leave the snapped point where it is.
    virtual bool followsUnsnappedPointer() { return false; }

    // The session

    bool inEditingSession() const override { return mInEditingSession; }
    virtual void beginEditingSession();
    virtual void beginEditingSessionWithObject(const TGObjectSpec&) { beginEditingSession(); }
    /// A subclass stores or drops its result, calls toolCompletedWithSuccess and resets; the base does the
    /// last two.
    virtual void endEditingWithSuccess(bool success);
    /// Ends the session, keeping or taking back what it changed.
    void toolCompletedWithSuccess(bool success);
    void completeEditing() override;
    void cancelEditing() override;
    void handleUserEnter() override { completeEditing(); }
    void handleUserEscape() override { cancelEditing(); }
    void cycleToolLoop() override {}
    bool returnControlToTool() override;

    /// An entry may have its own use for a command, as a polygon has for Undo while it is being drawn.
    Answer validateUserInterfaceItem(qint64) override { return Answer::notMine; }
    void performCommand(qint64) override {}

    // Points

    std::vector<TGPoint>& pts() override { return mPts; }
    std::vector<TGPoint>& rawPts() override { return mRawPts; }
    /// How many steps of the tool's tip the entry has behind it; ToolStepDidChange tells of each.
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

    /// The pointer at the last event: as it is, snapped, and snapped unless Ctrl is held.
    TGPoint dbPt() const;
    TGPoint dbSnappedPt() const;
    TGPoint dbWantedPt() const;
    TGPoint dbLocationOutsideOfEventStream() const;
    TGPoint dbSnappedPtFromEvent(const Event& event) override;

    void enterNewMousePt() override;
    /// The same, and the point is typed. Until the pointer moves, it counts as being there: what is typed
    /// next then goes the way its signs say.
    void enterTypedPt(const TGPoint& point);
    bool standsOnTypedPt() const { return mTypedPt.has_value(); }
    virtual TGPoint constrainPoint(TGPoint point);
    virtual TGPoint constrainPointIfRequested(TGPoint point);
    /// Brings the point into line with the values typed in the edit bar.
    virtual TGPoint filterPointWithEditHandler(TGPoint point);
    /// The next click gives another point than the one that the snap has found: it lies at no allowed angle,
    /// or off what was typed.
    bool missesSnappedPoint() const;

    // Feedback

    /// The drawing hooks are called again for this part of the drawing.
    void setNeedsDisplayInRect(const TGRect& rect) override;
    void setNeedsDisplay();
    /// With a mask of TGViewLayerMask: also what the canvas keeps is painted anew.
    void setNeedsDisplayInRect(const TGRect& rect, unsigned layerMask);
    void setNeedsDisplayForLayer(unsigned layerMask);

    /// While it says so, the canvas shows no handles but those that the tool paints.
    virtual bool paintsHandles() { return false; }

    void addConstructionItem(const TGConstructionItem& item) override;
    void addConstructionObject(const TGObject& object) override;
    void addConstructionObjectRaw(const TGObject& object) override;
    void clearConstructionItems() override { mConstructionItems.clear(); }
    TGRect constructionItemBounds() const override;
    TGRect drawConstructionItems(TGStrokeworks* env) const override;

    /// The rulers mark the edges and the middle of what is being moved.
    void beginEchoingMoveToRulers(const TGRect& bounds);
    void continueEchoingMoveToRulers(const TGRect& bounds) { beginEchoingMoveToRulers(bounds); }
    void stopEchoingMoveToRulers() { beginEchoingMoveToRulers({}); }

protected:
    /// Ends an entry that a save would harm. One that has changed the drawing already keeps that.
    virtual void makeWayForSaving();

    /// The drawing's edit handler while that is a tool's.
    std::shared_ptr<TGToolDelegateEditHandler> toolEditHandler() const;
    double zoom() const;
    /// A live tool, used beside the palette's, leaves alone what that keeps in the drawing: its edit handler,
    /// its snap points, its last click.
    bool isGuest() const;
    /// Of an entry that has more than one.
    void forgetLastPoint();
    /// A star marks what the snap has found only where the click will take it.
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
    std::optional<TGPoint> mTypedPt; ///< in place of the pointer
    bool mTracking = false;
    TGDrawingPhase mPhase = TGDrawingPhase::beforeEditing;

    Event mLastEvent;
    Event mInitiatingEvent;
    std::vector<Event> mRawEvents;
    std::vector<std::shared_ptr<TGConstructionItem>> mConstructionItems;
};
