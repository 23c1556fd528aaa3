#pragma once

#include "TessagramPro/Settings/SettingsRecord.h"

/// The tools that users can take out of their palettes. Each names its switch on its card.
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
