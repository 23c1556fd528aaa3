#pragma once

#include "Platform/Input/Event.h"
#include "QuorCommon/TGRect.h"

#include <memory>

class QWidget;
class TGStrokeworks;

/// The calls from the palette, the canvas and the window to a tool that handles its own events, in the
/// application or in a plug-in. The default implementations do nothing.
class TGToolResponder
{
public:
    using Event = Platform::Event;

    virtual ~TGToolResponder() = default;

    /// Called when the palette activates or deactivates the tool. Its session has been canceled before.
    virtual void becomeActive() {}
    virtual void becomeInactive() {}
    virtual void handleUserEnter() {}
    virtual void handleUserEscape() {}
    /// Called when another tool, a menu command or closing the window interrupts the entry. Returns true if
    /// the work so far should be kept: it has then been added to the drawing, or is added when the entry is
    /// completed.
    virtual bool keepFinishedWork() { return false; }

    /// Whether the first click is a plain point, which can also be typed.
    virtual bool canBeginAt() { return false; }
    /// Begins an entry at a typed point, as if it were clicked.
    virtual void beginAt(const TGPoint&) {}

    /// Whether the second click of a double click begins an entry, instead of returning to the Selection
    /// Tool.
    virtual bool beginsWithRepeatedClicks() { return false; }

    // Events. These return true if the tool has handled the event.

    virtual bool performKeyEquivalent(const Event&) { return false; }
    virtual bool keyDown(const Event&) { return false; }
    virtual bool keyUp(const Event&) { return false; }
    virtual bool flagsChanged(const Event&) { return false; }
    virtual bool mouseEntered(const Event&) { return false; }
    virtual bool mouseExited(const Event&) { return false; }
    /// Called first for a press outside an entry, for buttons that the tool paints on the canvas.
    virtual bool pressOnOwnControls(const Event&) { return false; }
    virtual bool mouseDown(const Event&) { return false; }
    virtual bool mouseUp(const Event&) { return false; }
    virtual bool mouseMoved(const Event&) { return false; }
    virtual bool mouseDragged(const Event&) { return false; }
    virtual bool rightMouseDown(const Event&) { return false; }
    virtual bool rightMouseUp(const Event&) { return false; }
    virtual bool rightMouseDragged(const Event&) { return false; }
    virtual bool otherMouseDown(const Event&) { return false; }
    virtual bool otherMouseUp(const Event&) { return false; }
    virtual bool otherMouseDragged(const Event&) { return false; }
    virtual bool scrollWheel(const Event&) { return false; }
    virtual bool tabletPoint(const Event&) { return false; }
    virtual bool tabletProximity(const Event&) { return false; }
    virtual bool cursorUpdate(const Event&) { return false; }

    // Feedback. It is painted over the cached images of the drawing and the handles, so neither is repainted.

    /// Called in this order: below and above the handles, then below and above the snap indicators.
    virtual void preDrawRectHandleLayer(const TGRect&, TGStrokeworks*) {}
    virtual void drawRectHandleLayer(const TGRect&, TGStrokeworks*) {}
    virtual void preDrawRectSnapLayer(const TGRect&, TGStrokeworks*) {}
    virtual void drawRectSnapLayer(const TGRect&, TGStrokeworks*) {}

    // Options

    /// Whether the options are in a dialog of the tool's own.
    virtual bool hasLegacyToolSettings() { return false; }
    /// Shows that dialog for the tool's drawing.
    virtual void runLegacyOptions() {}
    /// Create new widgets for Tool Settings and for the palette's popover; null if there are none.
    virtual std::unique_ptr<QWidget> toolSettingsViewController();
    virtual std::unique_ptr<QWidget> toolSettingsPopoverViewController();
};
