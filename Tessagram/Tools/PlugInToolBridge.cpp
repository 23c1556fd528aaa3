/*
 * Turns the tools of plug-ins into tools that the application can run. OfferToolsToPlugIns sets
 * two factory functions: one puts a plug-in's delegate into a TGDrawingTool, the other puts a
 * plug-in's own tool behind a bridge. The bridge passes events, drawing and settings on to the
 * plug-in, and adds the editing session around them: it opens the session before the plug-in
 * begins or reshapes an object, and closes it after Enter or Escape.
 */
#include "Tessagram/Tools/PlugInToolBridge.h"

#include "Tessagram/Tools/TGDrawingTool.h"
#include "Tessagramdb/External/PlainTools.h"

#include <QWidget>

namespace {

/// The application's side of a plug-in's tool that handles events itself.
class TGDrawingToolBaseBridge : public TGDrawingToolBase
{
public:
    explicit TGDrawingToolBaseBridge(CTGDrawingToolBase& plain) : mPlain(plain) {}

    void becomeActive() override { mPlain.becomeActive(); }
    void becomeInactive() override { mPlain.becomeInactive(); }
    void handleUserEnter() override
    {
        // The plug-in comes first, so that it can finish its object while the session is still
        // open.
        mPlain.handleUserEnter();
        completeEditing();
    }
    void handleUserEscape() override
    {
        // As with Enter, the plug-in reacts before the session is gone, but the session is then
        // canceled and not completed.
        mPlain.handleUserEscape();
        cancelEditing();
    }

    void beginEditingSessionWithObject(const TGObjectSpec& object) override
    {
        // The session has to be open before the plug-in receives the object, since reshape may
        // already change it.
        beginEditingSession();
        mPlain.reshape(object);
    }
    bool keepFinishedWork() override { return mPlain.keepFinishedWork(); }
    Answer validateUserInterfaceItem(qint64 command) override
    {
        return mPlain.validateUserInterfaceItem(command);
    }
    void performCommand(qint64 command) override { mPlain.performCommand(command); }

    bool canBeginAt() override { return mPlain.canBeginAt(); }
    void beginAt(const TGPoint& point) override
    {
        // canBeginAt is not asked here; that is left to the caller. The session is opened in any
        // case.
        beginEditingSession();
        mPlain.beginAt(point);
    }

    size_t stepsDone() const override { return mPlain.stepsDone(); }
    // Answered here and not by the plug-in, so it holds for every tool behind this bridge.
    bool followsUnsnappedPointer() override { return true; }
    bool beginsWithRepeatedClicks() override { return mPlain.beginsWithRepeatedClicks(); }

    // From here to cursorUpdate, the handlers return the plug-in's answer unchanged and don't open
    // or close the editing session.
    bool performKeyEquivalent(const Event& event) override { return mPlain.performKeyEquivalent(event); }
    bool keyDown(const Event& event) override { return mPlain.keyDown(event); }
    bool keyUp(const Event& event) override { return mPlain.keyUp(event); }
    bool flagsChanged(const Event& event) override { return mPlain.flagsChanged(event); }
    bool mouseEntered(const Event& event) override { return mPlain.mouseEntered(event); }
    bool mouseExited(const Event& event) override { return mPlain.mouseExited(event); }
    bool pressOnOwnControls(const Event& event) override { return mPlain.pressOnOwnControls(event); }
    bool mouseDown(const Event& event) override { return mPlain.mouseDown(event); }
    bool mouseUp(const Event& event) override { return mPlain.mouseUp(event); }
    bool mouseMoved(const Event& event) override { return mPlain.mouseMoved(event); }
    bool mouseDragged(const Event& event) override { return mPlain.mouseDragged(event); }
    bool rightMouseDown(const Event& event) override { return mPlain.rightMouseDown(event); }
    bool rightMouseUp(const Event& event) override { return mPlain.rightMouseUp(event); }
    bool rightMouseDragged(const Event& event) override { return mPlain.rightMouseDragged(event); }
    bool otherMouseDown(const Event& event) override { return mPlain.otherMouseDown(event); }
    bool otherMouseUp(const Event& event) override { return mPlain.otherMouseUp(event); }
    bool otherMouseDragged(const Event& event) override { return mPlain.otherMouseDragged(event); }
    bool scrollWheel(const Event& event) override { return mPlain.scrollWheel(event); }
    bool tabletPoint(const Event& event) override { return mPlain.tabletPoint(event); }
    bool tabletProximity(const Event& event) override { return mPlain.tabletProximity(event); }
    bool cursorUpdate(const Event& event) override { return mPlain.cursorUpdate(event); }

    // In the four drawing methods, env is handed on for the duration of the call and not kept.
    void preDrawRectHandleLayer(const TGRect& rect, TGStrokeworks* env) override
    {
        mPlain.preDrawRectHandleLayer(rect, env);
    }
    void drawRectHandleLayer(const TGRect& rect, TGStrokeworks* env) override
    {
        mPlain.drawRectHandleLayer(rect, env);
    }
    void preDrawRectSnapLayer(const TGRect& rect, TGStrokeworks* env) override
    {
        mPlain.preDrawRectSnapLayer(rect, env);
    }
    void drawRectSnapLayer(const TGRect& rect, TGStrokeworks* env) override
    {
        mPlain.drawRectSnapLayer(rect, env);
    }

    bool hasLegacyToolSettings() override { return mPlain.hasLegacyToolSettings(); }
    void runLegacyOptions() override { mPlain.runLegacyOptions(); }
    std::unique_ptr<QWidget> toolSettingsViewController() override
    {
        // Ownership of the widget passes through to the caller; the bridge keeps no pointer to it.
        return mPlain.toolSettingsViewController();
    }
    std::unique_ptr<QWidget> toolSettingsPopoverViewController() override
    {
        return mPlain.toolSettingsPopoverViewController();
    }

protected:
    void makeWayForSaving() override
    {
        // The plug-in decides whether its unfinished entry is worth completing. If not, the
        // session is left as it is. handleUserEnter is not called here, so the plug-in can't rely
        // on it to learn of every completion.
        if (keepFinishedWork())
            completeEditing();
    }

private:
    // Not owned. The plug-in has to keep this object alive for as long as the bridge exists.
    CTGDrawingToolBase& mPlain;
};

} // namespace

void OfferToolsToPlugIns()
{
    // Both functions are set at once and capture nothing, so calling this again has the same
    // effect. The deleter below does nothing, because the shared pointer that TGDrawingTool takes
    // would otherwise delete the plug-in's delegate.
    gToolFactories = {
        .drawingTool = [](TGDrawingToolDelegate& delegate) -> std::shared_ptr<TGTool> {
            // The plug-in owns its delegate.
            return std::make_shared<TGDrawingTool>(
                std::shared_ptr<TGDrawingToolDelegate>(&delegate, [](auto*) {}));
        },
        .baseBridge = [](CTGDrawingToolBase& plain) -> std::shared_ptr<TGTool> {
            // Each call makes a new bridge, even for an object that already has one.
            return std::make_shared<TGDrawingToolBaseBridge>(plain);
        },
    };
}
