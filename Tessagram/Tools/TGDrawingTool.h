#pragma once

#include "QuorCommon/TGLine.h"
#include "Tessagram/Tools/TGDrawingToolBase.h"
#include "Tessagramdb/Commands/TGDrawingToolDelegate.h"

#include <array>

/// The tool behind nearly every palette item. It runs the entry: clicks and drags enter points, and the
/// objects that its delegate builds from these follow the pointer. When the delegate is done, the objects are
/// stored.
class TGDrawingTool : public TGDrawingToolBase
{
public:
    explicit TGDrawingTool(std::shared_ptr<TGDrawingToolDelegate> delegate);

    TGDrawingToolDelegate& delegate() const { return *mDelegate; }
    /// Whether a point has been entered.
    bool editing() { return !pts().empty(); }
    /// Whether the pointer is still where the last point was entered. The point itself may be elsewhere.
    bool restsOnLastClick();
    /// The objects shown while the pointer moves.
    const TGObjectList& trackingObjects() const { return mTrackingObjects; }
    /// Ends the entry at the next release, with this result, whatever the delegate returns.
    void setDoneWithSuccess(bool success) { mDeclaredSuccess = success; }
    /// The delegate's edit handler; null if it has none. Created and connected to the edit bar when it is
    /// first needed.
    std::shared_ptr<TGToolDelegateEditHandler> editHandler();

    bool canBeginAt() override;
    void beginAt(const TGPoint& point) override;

    /// Enters the pointer's position as the reference point for typed values. Returns false if the entry is
    /// not waiting for this.
    bool measureFromHere();

    /// Adds objects to the current layer, or that of the delegate's source. Guide lines go to their own list.
    /// Skips objects that are empty, have no size, or are not finite.
    void addObjectsToDB(const TGObjectList& objects);

    void becomeActive() override;
    void becomeInactive() override;
    void reset() override;
    void endEditingWithSuccess(bool success) override;
    bool keepFinishedWork() override;
    bool hasUnsavedWork() override { return editing() && mDelegate->hasFinishedWork(); }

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
    bool pressesLastPoint();
    void clickLastPoint();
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
    unsigned mResets = 0; ///< changes if the delegate ends the entry during a call

    TGObjectList mTrackingObjects;
    bool mShowsFeedback = false;
    TGRect mLastDrawnDirty;

    /// The pointer's position at the last release, without snapping. Another click there ends the entry,
    /// unless something was typed or removed in the meantime.
    std::optional<TGPoint> mReleasedAt;
    TGPoint mSnappedAtRelease;
    size_t mPressedPoints = 0; ///< entered up to the last press
    std::optional<Event> mPressAtLastPoint;
    /// The pointer's position when a point was removed, until it moves. It does not set that point again.
    std::optional<TGPoint> mRemovedAt;
};

/// The tool for a delegate class: `using TGLineTool = TGToolWith<TGLineToolDelegate>;`
template <typename Delegate>
struct TGToolWith
{
    static std::shared_ptr<TGDrawingToolBase> tool()
    {
        return std::make_shared<TGDrawingTool>(std::make_shared<Delegate>());
    }
};

/// The base of the application's own delegates, which can use everything in their tool and its canvas.
class TGBuiltInToolDelegate : public TGDrawingToolDelegate
{
public:
    TGDrawingTool* tool() const { return static_cast<TGDrawingTool*>(TGDrawingToolDelegate::tool()); }
    using TGDrawingToolDelegate::db;
    using TGDrawingToolDelegate::optionDown;

    /// The number of entered points. For further points, the pointer's position is used.
    size_t placed() const { return tool()->pts().size(); }
    TGPoint point(size_t index) const { return tool()->pointAtIndex(index); }
    /// Whether the first click defines a point. Otherwise, it picks an object.
    virtual bool beginsAtPoint() const { return true; }
    /// Whether further clicks define points, which can also be typed.
    virtual bool setsPlaces() const { return false; }
    /// The reference point for typing the next point. No value if the next click picks something instead.
    virtual std::optional<TGPoint> placeIsMeasuredFrom() const { return point(placed() - 1); }
    /// The direction of length 1 in which the next click only sets a distance. No value if it sets a point.
    virtual std::optional<TGPoint> distanceDirection() const { return std::nullopt; }
    std::shared_ptr<TGToolDelegateEditHandler> createEditHandler() override;
    /// Whether the next click would only define a reference point for measuring.
    virtual bool awaitsReferencePoint() const { return false; }

    /// Whether the user has ended a path, by entering its first point again, or its last point twice.
    bool endsOnFirstOrLastPoint() const;
    /// Where to look for an object that this point should pick: first under the pointer, which distinguishes
    /// neighboring objects best, and then at the snapped point.
    std::array<TGPoint, 2> pickPlaces(size_t index) const
    {
        return {tool()->rawPointAtIndex(index), point(index)};
    }
    /// The straight edge at the point, even on layers that can only be snapped to.
    std::optional<TGLine> faceAt(size_t index) const;

    // These show construction items, until objects are created again.
    void showLine(const TGPoint& from, const TGPoint& to) const;
    void showMarquee(const TGRect& marquee) const;
    void showTicks(std::initializer_list<TGPoint> points) const;

protected:
    /// Makes a new list with these objects, for createObjects().
    TGObjectList listOf(std::initializer_list<TGObject> objects) const;
};
