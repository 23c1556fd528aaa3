#pragma once

#include "TessagramPro/Settings/SettingsRecord.h"

/// The tools that users can remove from their palettes. Each tool's card refers to its switch.
struct aOptionalToolsRec : SettingsRecord<aOptionalToolsRec>
{
    bool SBrkTool = true;
    bool BaseDimTool = true;
    bool FaceDimTool = true;
    bool MLTrimTool = true;
    bool SurfaceRTool = true;

    void Keys(SettingKeys& key);
};
extern aOptionalToolsRec gOptionalTools;
