/*
 * Ties each switch to its key in the settings and defines the shared record.
 */
#include "TessagramPro/Settings/OptionalTools.h"

aOptionalToolsRec gOptionalTools;

void aOptionalToolsRec::Keys(SettingKeys& key)
{
    key("SBrkTool", SBrkTool);
    key("BaseDimTool", BaseDimTool);
    key("FaceDimTool", FaceDimTool);
    key("MLTrimTool", MLTrimTool);
    key("SurfaceRTool", SurfaceRTool);
}
