/*
 * Keeps the cloud tool's shared item and the lifetime of its dock: ActivateCloudTool creates the
 * dock when the tool starts and destroys it when it ends.
 */
#include "TessagramPro/Tools/Clouds/CloudTool.h"

#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Runtime/ToolServices.h"
#include "TessagramPro/Tools/Clouds/CloudSettings.h"

TGPickboardItemRef g2DCloudTNum;
std::unique_ptr<CloudBtnDock> gCloudBtnDock;

namespace {

// Passed to EnabledWhen as a function, so the size segments can follow the current type.
bool UsesSize()
{
    return g2DCloudSetting.UsesSize();
}

} // namespace

CloudBtnDock::CloudBtnDock()
    : ToolDock({Segments(kCloudType, g2DCloudSetting.CloudType),
                Segments(kCloudSize, g2DCloudSetting.CldSize).EnabledWhen(UsesSize), Gear()})
{
}

void SetUpCloudBtnDock()
{
    if (!gCloudBtnDock)
        gCloudBtnDock = std::make_unique<CloudBtnDock>();
}

void ShutDownCloudBtnDock()
{
    gCloudBtnDock.reset();
}

void ActivateCloudTool(bool activating)
{
    if (!activating)
        return ShutDownCloudBtnDock();
    ActivateANormalStyleTool(true);
    SetUpCloudBtnDock();
}
