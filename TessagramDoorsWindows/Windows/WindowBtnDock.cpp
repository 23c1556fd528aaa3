/*
 * Creates the window tool's dock when the tool is switched on and destroys it when the tool is
 * switched off. The style tool is activated or deactivated before the dock changes.
 */
#include "TessagramDoorsWindows/Windows/WindowBtnDock.h"

#include "TessagramDoorsWindows/Windows/WindowSettings.h"
#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Runtime/ToolServices.h"

std::unique_ptr<WindowBtnDock> gWindowBtnDock;

WindowBtnDock::WindowBtnDock()
    : ToolDock({Segments(kInteractiveFixed, TrueFirst(gWindSet.Intrctive)), Gear()})
{
}

void SetUpWindowBtnDock()
{
    // Activating twice in a row keeps the existing dock.
    if (!gWindowBtnDock)
        gWindowBtnDock = std::make_unique<WindowBtnDock>();
}

void ShutDownWindowBtnDock()
{
    gWindowBtnDock.reset();
}

void ActivateWindowTool(bool activating)
{
    ActivateANormalStyleTool(activating);
    activating ? SetUpWindowBtnDock() : ShutDownWindowBtnDock();
}
