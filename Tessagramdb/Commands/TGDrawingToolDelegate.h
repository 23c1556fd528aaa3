#pragma once

#include "Tessagramdb/Commands/TGTool.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

#include <memory>

class QWidget;
class TGToolDelegateEditHandler;

/// Says what a tool builds. The tool (TGDrawingTool) has the events: it collects the points, snapped,
/// constrained and filtered by typed values, shows what the delegate builds from them, and stores the result
/// in one undo step. Most delegates override createObjects and isDone and little else.
class TGDrawingToolDelegate
{
public:
    virtual ~TGDrawingToolDelegate() = default;

    /// Null until the delegate is given to a tool.
    TGTool* tool() const { return mTool; }
    void setTool(TGTool* tool) { mTool = tool; }

    /// Empty for phases that are not used. The entry may be canceled from in here: return at once then.
    virtual TGObjectList createObjects(TGDrawingPhase phase) = 0;
    /// The entry has all that it needs. Asked when the button is released, and after a typed value.
    virtual bool isDone() = 0;
    /// Decides between completing and canceling an entry that is done.
    virtual bool successful() { return true; }
    /// What the objects are made of, if they are: they lie beside it where the current layer has another
    /// scale.
    virtual TGObjectSpec madeOf() const { return {}; }
    /// True when the delegate has stored the objects itself.
    virtual bool handleObjectInsertion(const TGObjectList&) { return false; }

    virtual void becomeActive() {}
    virtual void becomeInactive() {}
    /// Once at the first click and once at the end of each entry.
    virtual void toolBeginEditing() {}
    virtual void toolEndEditing() {}
    /// Before anything is built from it.
    virtual void firstPointEntered() {}

    virtual void cursorUpdate();
    virtual bool wantsAutoScrolling() { return true; }
    virtual bool wantsScrollingWhileMouseIsUp() { return true; }
    /// Otherwise a double click, or a second click at the same spot, completes the entry.
    virtual bool toolHandlesMultipleClicks() { return false; }
    virtual bool ignoresQuickClick() { return false; }
    /// Selected tracking objects are shown with their handles.
    virtual bool drawSelectionState() { return false; }
    /// While nothing is selected, a click selects.
    virtual bool requiresSelection() { return false; }
    /// A Shift-click toggles the selection of an object.
    virtual bool allowsPicking() { return false; }
    virtual bool allowSnappingToEntryPoints() { return true; }
    /// During an entry Delete and Backspace take back its last point.
    virtual bool givesPointsBack() { return false; }
    /// During an entry Undo takes back its last point, and not the whole entry.
    virtual bool undoesPoints() { return false; }
    /// The points entered so far give a result that the user may go on with but need not. It is kept when a
    /// command or another tool ends the entry.
    virtual bool hasFinishedWork() { return false; }

    /// While Shift is held.
    virtual bool shouldConstrainTrackingPoint();
    /// Onto the nearest constrain angle from the last point entered. The point on which a path closes can be
    /// reached from anywhere.
    virtual TGPoint constrainPoint(TGPoint point);
    virtual TGPoint constrainPointIfRequested(TGPoint point);

    virtual void handleFlagsChanged(Platform::Event::Modifiers) {}
    virtual void toggleThroughOptions() {}
    /// True when the key is taken.
    virtual bool keyDown(const Platform::Event&) { return false; }

    /// The fields of the edit bar during an entry; null for none.
    virtual std::shared_ptr<TGToolDelegateEditHandler> createEditHandler() { return nullptr; }
    /// New views of the tool's options, for the strip of a window and for the palette's popover; null for
    /// none.
    virtual std::unique_ptr<QWidget> toolSettingsViewController();
    virtual std::unique_ptr<QWidget> toolSettingsPopoverViewController();

    /// Feedback beside the tracking objects: where it will be, and drawing it, which gives the area drawn.
    virtual TGRect dirtyRect() { return {}; }
    virtual TGRect drawRect(const TGRect& /*rect*/, TGStrokeworks*) { return {}; }

protected:
    /// Alt is held.
    static bool optionDown();
    TGPtr<TGDB> db() const { return mTool ? mTool->db() : nullptr; }

private:
    TGTool* mTool = nullptr;
};
