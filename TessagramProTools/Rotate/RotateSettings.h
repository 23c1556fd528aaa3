#pragma once

#include "TessagramPro/Settings/SettingsRecord.h"

struct aRotToolRec : SettingsRecord<aRotToolRec>
{
    bool RotItems = true;     ///< else they are carried round the centre without turning
    bool DoIncrement = false; ///< Shift steps by AngIncrement, not by the drawing's constraint angles
    double AngIncrement = 5;

    void Keys(SettingKeys& key);
};
extern aRotToolRec gRotToolSettings;

/// The centre that Rotate and the radial tools share: the one that was clicked last, and may be locked.
struct aRotModeRec : SettingsRecord<aRotModeRec>
{
    bool LockApexPt = false;
    TGPoint ApexPt{72, 72};

    void Keys(SettingKeys& key);
};
extern aRotModeRec gRotMode;
