#pragma once

#include "TessagramPro/Runtime/ToolModeRec.h"
#include "TessagramPro/Settings/SettingsRecord.h"

// The options of the tools that transform points. With SelObjs, only the points of selected objects are used.

struct aScalePtsSet : SettingsRecord<aScalePtsSet>
{
    bool SelObjs = false;
    bool Uniform = true;

    void Keys(SettingKeys& key)
    {
        key("SelObjs", SelObjs);
        key("Uniform", Uniform);
    }
};

struct aShearPtsSet : SettingsRecord<aShearPtsSet>
{
    bool SelObjs = false;
    bool UseHorAxis = true;
    bool Isometric = false; ///< lines across the axis keep their length

    void Keys(SettingKeys& key)
    {
        key("SelObjs", SelObjs);
        key("UseHorAxis", UseHorAxis);
        key("Isometric", Isometric);
    }
};

struct aDistortPtsSet : SettingsRecord<aDistortPtsSet>
{
    bool SelObjs = false;
    bool ShowAction = true; ///< ghosts follow the frame during a drag

    void Keys(SettingKeys& key)
    {
        key("SelObjs", SelObjs);
        key("ShowAction", ShowAction);
    }
};

extern aScalePtsSet gScalePtsSet;
extern aShearPtsSet gShearPtsSet;
extern aDistortPtsSet gDistortPtsSet;
extern bool g2DMovePtsSelObjs;
extern bool g3DMovePtsSelObjs;
extern bool gPerspMovePtsSelObjs;
extern bool gRotPtsSelObjs;
extern bool gMirPtsSelObjs;
// In mode 1, Shift constrains the angle of a move. In mode 0, the angle is constrained and Shift frees it.
extern ToolModeRec gMovePtsToolMode;
extern ToolModeRec gPerspMovePtsToolMode;
