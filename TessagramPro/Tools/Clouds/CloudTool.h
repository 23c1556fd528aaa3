#pragma once

#include "TessagramPro/Docks/ToolDock.h"
#include "Tessagramdb/Commands/TGPickboardItem.h"

// What every form of the cloud tool needs.

/// Null until a plug-in has given the item its tool.
extern TGPickboardItemRef g2DCloudTNum;

/// The type of cloud, the size of its scallops, and the options.
struct CloudBtnDock : ToolDock
{
    CloudBtnDock();
};

/// Null unless the cloud tool is active.
extern std::unique_ptr<CloudBtnDock> gCloudBtnDock;
void SetUpCloudBtnDock();
void ShutDownCloudBtnDock();

void ActivateCloudTool(bool activating);
