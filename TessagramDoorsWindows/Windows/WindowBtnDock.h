#pragma once

#include "TessagramPro/Docks/ToolDock.h"

/// A switch between interactive and fixed windows, and the options.
struct WindowBtnDock : ToolDock
{
    WindowBtnDock();
};

/// Null unless the window tool is active.
extern std::unique_ptr<WindowBtnDock> gWindowBtnDock;
void SetUpWindowBtnDock();
void ShutDownWindowBtnDock();

void ActivateWindowTool(bool activating);
