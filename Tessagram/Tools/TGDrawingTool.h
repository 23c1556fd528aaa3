#pragma once

#include "QuorCommon/TGLine.h"
#include "Tessagram/Tools/TGDrawingToolBase.h"
#include "Tessagramdb/Commands/TGDrawingToolDelegate.h"

#include <array>

/// The tool behind nearly every palette item. It runs the entry: clicks and drags become points, the objects
/// that its delegate builds from them follow the pointer, and when the delegate is done they are stored.
class TGDrawingTool : public TGDrawingToolBase
{
public:
    explicit TGDrawingTool(std::shared_ptr<TGDrawingToolDelegate> delegate);

    TGDrawingToolDelegate& delegate() const { return *mDelegate; }
    /// A point has been entered.
    bool editing() { return !pts().empty(); }
    /// The pointer is still where the last point was entered, which need not be where that point lies.
    bool restsOnLastClick();
    /// What is shown while the pointer moves.
    const TGObjectList& trackingObjects() const { return mTrackingObjects; }
    /// The entry ends in this way at the next release, whatever the delegate says.
    void setDoneWithSuccess(bool success) { mDeclaredSuccess = success; }
    /// The delegate's, made and put into the edit bar at first need; null when it has none.
    std::shared_ptr<TGToolDelegateEditHandler> editHandler();

    bool canBeginAt() override;
    void beginAt(const TGPoint& point) override;

    /// Takes the point to measure typed values from, where the entry waits for nothing else.
    bool measureFromHere();

    /// Into the current layer, or that of the delegate's source; guide lines into their own list. What is
    /// empty, has no size or is not finite is dropped.
    void addObjectsToDB(const TGObjectList& objects);

    void becomeActive() override;
    void becomeInactive() override;
    void reset() override;
    void endEditingWithSuccess(bool success) override;
    bool keepFinishedWork() override;

    bool mouseDown(const Event& event) override;
    bool mouseDragged(const Event& event) override;
    bool mouseUp(const Event& event) override;
    bool mouseMoved(const Event& event) override;
    bool mouseExited(const Event& event) override;
    bool flagsChanged(const Event& event) override;
    bool keyDown(const Event& event) override { return mDelegate->keyDown(event); }
    bool cursorUpdate(const Event& event) override;
    void cycleToolLoop() override;
    Answer validateUserInterfaceItem(qint64 command) override;
    void performCommand(qint64 command) override;

    void enterNewMousePt() override;
    TGPoint constrainPoint(TGPoint point) override;
    TGPoint constrainPointIfRequested(TGPoint point) override;

    void drawRectHandleLayer(const TGRect& rect, TGStrokeworks* env) override;

    bool wantsAutoScrolling() override { return mDelegate->wantsAutoScrolling(); }
    bool wantsScrollingWhileMouseIsUp() override { return mDelegate->wantsScrollingWhileMouseIsUp(); }
    bool toolHandlesMultipleClicks() override { return mDelegate->toolHandlesMultipleClicks(); }
    bool ignoresQuickClick() override { return mDelegate->ignoresQuickClick(); }
    bool drawSelectionState() override { return mDelegate->drawSelectionState(); }
    bool requiresSelection() override { return mDelegate->requiresSelection(); }
    bool allowsPicking() override { return mDelegate->allowsPicking(); }
    bool shouldConstrainTrackingPoint() override { return mDelegate->shouldConstrainTrackingPoint(); }
    bool allowSnappingToEntryPoints() override { return mDelegate->allowSnappingToEntryPoints(); }
    std::unique_ptr<QWidget> toolSettingsViewController() override;
    std::unique_ptr<QWidget> toolSettingsPopoverViewController() override;

private:
    bool repeatsLastClick(const Event& event);
    void forgetLastClick();
    bool picksInstead(const Event& event);
    void beginEditing();
    void track();
    bool done();
    void finishIfDone();

    TGObjectList createObjects(TGDrawingPhase phase);
    void showObjects(TGDrawingPhase phase);
    TGRect dirtyRect();
    void invalidateDirty();

    const std::shared_ptr<TGDrawingToolDelegate> mDelegate;
    std::shared_ptr<TGToolDelegateEditHandler> mHandler;
    bool mDelegateEditing = false; ///< between toolBeginEditing and toolEndEditing
    std::optional<bool> mDeclaredSuccess;
    unsigned mResets = 0; ///< tells that a delegate has ended the entry under our feet

    TGObjectList mTrackingObjects;
    bool mShowsFeedback = false;
    TGRect mLastDrawnDirty;

    /// Places on the desktop.
    std::optional<QPointF> mLastPress;
    std::optional<QPointF> mLastRelease;
    bool mDragging = false;
};

/// The tool that a delegate of this class drives: `using TGLineTool = TGToolWith<TGLineToolDelegate>;`
template <typename Delegate>
struct TGToolWith
{
    static std::shared_ptr<TGDrawingToolBase> tool()
    {
        return std::make_shared<TGDrawingTool>(std::make_shared<Delegate>());
    }
};

/// A delegate of the application's own, which may use all of its tool and the tool's canvas.
class TGBuiltInToolDelegate : public TGDrawingToolDelegate
{
public:
    TGDrawingTool* tool() const { return static_cast<TGDrawingTool*>(TGDrawingToolDelegate::tool()); }
    using TGDrawingToolDelegate::db;
    using TGDrawingToolDelegate::optionDown;

    /// How many points are entered. The pointer stands for the others.
    size_t placed() const { return tool()->pts().size(); }
    TGPoint point(size_t index) const { return tool()->pointAtIndex(index); }
    /// Its first click places something; others pick an object.
    virtual bool beginsAtPoint() const { return true; }
    /// Its further clicks set places, which can be typed, too …
    virtual bool setsPlaces() const { return false; }
    /// … each from here; none where the next click picks something instead.
    virtual std::optional<TGPoint> placeIsMeasuredFrom() const { return point(placed() - 1); }
    std::shared_ptr<TGToolDelegateEditHandler> createEditHandler() override;
    /// The next click would only say where to measure from.
    virtual bool awaitsReferencePoint() const { return false; }

    /// The user has ended a path: on its first point, or by entering its last one again.
    bool endsOnFirstOrLastPoint() const;
    /// Where to look for an object that the point is meant to pick: under the pointer, which tells best which
    /// of two neighbours is meant, and then where it snapped to.
    std::array<TGPoint, 2> pickPlaces(size_t index) const
    {
        return {tool()->rawPointAtIndex(index), point(index)};
    }
    /// The straight edge that the point hits, also on layers that only snaps reach.
    std::optional<TGLine> faceAt(size_t index) const;

    // Construction items, until objects are created again.
    void showLine(const TGPoint& from, const TGPoint& to) const;
    void showMarquee(const TGRect& marquee) const;
    void showTicks(std::initializer_list<TGPoint> points) const;

protected:
    /// A new list with these objects, as createObjects gives it.
    TGObjectList listOf(std::initializer_list<TGObject> objects) const;
};
