#pragma once

#include "TessagramPro/Docks/ToolDock.h"
#include "Tessagramdb/Commands/TGPickboardItem.h"

// Shared by all types of the cloud tool.

/// Null until a plug-in has registered the cloud tool.
extern TGPickboardItemRef g2DCloudTNum;

/// The cloud tool's part of Tool Settings: the type of cloud, the size of its scallops, and the options.
struct CloudBtnDock : ToolDock
{
    CloudBtnDock();
};

/// Null unless the cloud tool is active.
extern std::unique_ptr<CloudBtnDock> gCloudBtnDock;
void SetUpCloudBtnDock();
void ShutDownCloudBtnDock();

void ActivateCloudTool(bool activating);
