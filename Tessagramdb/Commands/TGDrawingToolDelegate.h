#pragma once

#include "Tessagramdb/Commands/TGTool.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

#include <memory>

class QWidget;
class TGToolDelegateEditHandler;

/// Determines what a tool draws. The tool (TGDrawingTool) handles the events: it collects the points, which
/// are snapped, constrained and filtered by typed values, shows the objects that the delegate creates from
/// them, and stores the result in one undo step. Most delegates only override createObjects and isDone.
class TGDrawingToolDelegate
{
public:
    virtual ~TGDrawingToolDelegate() = default;

    /// Null until the delegate has been passed to a tool.
    TGTool* tool() const { return mTool; }
    void setTool(TGTool* tool) { mTool = tool; }

    /// Returns an empty list for phases that the tool does not use. May cancel the entry, and must then
    /// return at once.
    virtual TGObjectList createObjects(TGDrawingPhase phase) = 0;
    /// Whether the entry is complete. Called when the button is released, and after a typed value.
    virtual bool isDone() = 0;
    /// Whether a complete entry is finished rather than canceled.
    virtual bool successful() { return true; }
    /// The object from which the new objects are made, if any. If the current layer has another scale, they
    /// are added to the layer of that object.
    virtual TGObjectSpec madeOf() const { return {}; }
    /// Returns true if the delegate has stored the objects itself.
    virtual bool handleObjectInsertion(const TGObjectList&) { return false; }

    virtual void becomeActive() {}
    virtual void becomeInactive() {}
    /// Called at the first click and at the end of each entry.
    virtual void toolBeginEditing() {}
    virtual void toolEndEditing() {}
    /// Called before any objects are created from the first point.
    virtual void firstPointEntered() {}

    virtual void cursorUpdate();
    virtual bool wantsAutoScrolling() { return true; }
    virtual bool wantsScrollingWhileMouseIsUp() { return true; }
    /// If false, a double click or a second click at the same position completes the entry.
    virtual bool toolHandlesMultipleClicks() { return false; }
    virtual bool ignoresQuickClick() { return false; }
    /// Whether selected tracking objects are shown with handles.
    virtual bool drawSelectionState() { return false; }
    /// If true and nothing is selected, a click selects an object.
    virtual bool requiresSelection() { return false; }
    /// If true, Shift-click selects or deselects an object.
    virtual bool allowsPicking() { return false; }
    virtual bool allowSnappingToEntryPoints() { return true; }
    /// Whether Delete and Backspace remove the last point during an entry.
    virtual bool givesPointsBack() { return false; }
    /// Whether Undo removes only the last point during an entry, instead of canceling the entry.
    virtual bool undoesPoints() { return givesPointsBack(); }
    /// Whether the points entered so far give a usable result, which can still be continued. It is kept if a
    /// command or another tool ends the entry.
    virtual bool hasFinishedWork() { return false; }

    /// By default, while Shift is held.
    virtual bool shouldConstrainTrackingPoint();
    /// Moves the point to the nearest constrained angle from the last point. The point that closes a path is
    /// not constrained.
    virtual TGPoint constrainPoint(TGPoint point);
    virtual TGPoint constrainPointIfRequested(TGPoint point);

    virtual void handleFlagsChanged(Platform::Event::Modifiers) {}
    virtual void toggleThroughOptions() {}
    /// Returns true if the key was handled.
    virtual bool keyDown(const Platform::Event&) { return false; }

    /// Returns the fields of the edit bar for an entry, or null.
    virtual std::shared_ptr<TGToolDelegateEditHandler> createEditHandler() { return nullptr; }
    /// Create new widgets with the tool's options, for Tool Settings and for the palette's popover; null if
    /// there are none.
    virtual std::unique_ptr<QWidget> toolSettingsViewController();
    virtual std::unique_ptr<QWidget> toolSettingsPopoverViewController();

    /// Additional feedback besides the tracking objects: the area that it will cover, and a function that
    /// draws it and returns the area drawn.
    virtual TGRect dirtyRect() { return {}; }
    virtual TGRect drawRect(const TGRect& /*rect*/, TGStrokeworks*) { return {}; }

protected:
    /// Whether Alt is held.
    static bool optionDown();
    TGPtr<TGDB> db() const { return mTool ? mTool->db() : nullptr; }

private:
    TGTool* mTool = nullptr;
};
