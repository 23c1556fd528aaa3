/*
 * Defines the shared records of the rotation settings and of the apex lock, and ties each field to
 * its storage key.
 */
#include "TessagramProTools/Rotate/RotateSettings.h"

aRotToolRec gRotToolSettings;
aRotModeRec gRotMode;

void aRotToolRec::Keys(SettingKeys& key)
{
    key("RotItems", RotItems);
    key("DoIncrement", DoIncrement);
    key("AngIncrement", AngIncrement);
}

void aRotModeRec::Keys(SettingKeys& key)
{
    key("LockApexPt", LockApexPt);
    key("ApexPt", ApexPt);
}
