/*
 * Holds the settings that the three radial tools share with their dialogs, and names their stored
 * values. A renamed key no longer finds a value saved before.
 */
#include "TessagramProTools/Radial/RadialSettings.h"

RadRepRec gRadRepSettings;
RadDupRec gRadDupSettings;
RadDisRec gRadDisSettings;

void RadRepRec::Keys(SettingKeys& key)
{
    key("Angle", Angle);
    key("RotateItems", RotateItems);
}

void RadDupRec::Keys(SettingKeys& key)
{
    key("CompleteCircle", CompleteCircle);
    key("NbrDups", NbrDups);
    key("RotateItems", RotateItems);
}

void RadDisRec::Keys(SettingKeys& key)
{
    key("NbrDups", NbrDups);
    key("RotateItems", RotateItems);
}
