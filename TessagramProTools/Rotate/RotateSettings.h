#pragma once

#include "TessagramPro/Settings/SettingsRecord.h"

struct aRotToolRec : SettingsRecord<aRotToolRec>
{
    bool RotItems = true;     ///< false: objects move around the center without rotating
    bool DoIncrement = false; ///< false: Shift snaps to the drawing's constraint angles
    double AngIncrement = 5;

    void Keys(SettingKeys& key);
};
extern aRotToolRec gRotToolSettings;

/// The center that Rotate and the radial tools share: the last one that was clicked. It can be locked.
struct aRotModeRec : SettingsRecord<aRotModeRec>
{
    bool LockApexPt = false;
    TGPoint ApexPt{72, 72};

    void Keys(SettingKeys& key);
};
extern aRotModeRec gRotMode;
