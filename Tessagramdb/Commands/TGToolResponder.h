#pragma once

#include "Platform/Input/Event.h"
#include "QuorCommon/TGRect.h"

#include <memory>

class QWidget;
class TGStrokeworks;

/// What palette, canvas and window tell a tool that handles its own events, be it the application's or a
/// plug-in's. Nothing happens unless it is overridden.
class TGToolResponder
{
public:
    using Event = Platform::Event;

    virtual ~TGToolResponder() = default;

    /// The palette makes the tool current, or leaves it. Its session has been canceled by then.
    virtual void becomeActive() {}
    virtual void becomeInactive() {}
    virtual void handleUserEnter() {}
    virtual void handleUserEscape() {}
    /// Another tool, a menu command or the end of the window breaks the entry off. True for a tool whose work
    /// so far is worth keeping: it has put that into the drawing, or does so when the entry is completed.
    virtual bool keepFinishedWork() { return false; }

    /// The first click is a plain point, which can as well be typed.
    virtual bool canBeginAt() { return false; }
    /// Begins an entry at a typed point, as a click there would.
    virtual void beginAt(const TGPoint&) {}

    /// The second click of a double click begins an entry too, instead of putting the tool down.
    virtual bool beginsWithRepeatedClicks() { return false; }

    // Events. True when the tool has used them.

    virtual bool performKeyEquivalent(const Event&) { return false; }
    virtual bool keyDown(const Event&) { return false; }
    virtual bool keyUp(const Event&) { return false; }
    virtual bool flagsChanged(const Event&) { return false; }
    virtual bool mouseEntered(const Event&) { return false; }
    virtual bool mouseExited(const Event&) { return false; }
    /// A press outside an entry comes here first, for buttons that the tool paints on the canvas.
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

    // Feedback. It is painted over the kept pictures of drawing and handles, and repaints neither.

    /// Under and over the handles, then under and over the snap marks.
    virtual void preDrawRectHandleLayer(const TGRect&, TGStrokeworks*) {}
    virtual void drawRectHandleLayer(const TGRect&, TGStrokeworks*) {}
    virtual void preDrawRectSnapLayer(const TGRect&, TGStrokeworks*) {}
    virtual void drawRectSnapLayer(const TGRect&, TGStrokeworks*) {}

    // Options

    /// They are in a dialog of the tool's own.
    virtual bool hasLegacyToolSettings() { return false; }
    /// Shows that dialog, for the tool's drawing.
    virtual void runLegacyOptions() {}
    /// New views, for the strip of a window and for the palette's popover; null for none.
    virtual std::unique_ptr<QWidget> toolSettingsViewController();
    virtual std::unique_ptr<QWidget> toolSettingsPopoverViewController();
};
