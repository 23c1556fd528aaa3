#pragma once

#include "TessagramPro/Settings/SettingsRecord.h"

// Without RotateItems, the copies move around the apex, but keep their orientation.

struct RadRepRec : SettingsRecord<RadRepRec>
{
    double Angle = 30; ///< from one copy to the next, in degrees
    bool RotateItems = true;

    void Keys(SettingKeys& key);
};
extern RadRepRec gRadRepSettings;

struct RadDupRec : SettingsRecord<RadDupRec>
{
    bool CompleteCircle = true; ///< fills the circle, and ignores NbrDups
    short NbrDups = 2;
    bool RotateItems = true;

    void Keys(SettingKeys& key);
};
extern RadDupRec gRadDupSettings;

struct RadDisRec : SettingsRecord<RadDisRec>
{
    short NbrDups = 2;
    bool RotateItems = true;

    void Keys(SettingKeys& key);
};
extern RadDisRec gRadDisSettings;
