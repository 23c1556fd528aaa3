/*
 * Defines the global settings of the electrical symbols and hands their fields, each under a name,
 * to a SettingKeys object. An enum goes with its lowest and highest value, so an enumerator added
 * at the end of its enum also needs a new upper bound here.
 */
#include "TessagramDoorsWindows/Symbols/ElectricalSettings.h"

#include "Tessagramdb/Attributes/TGTextStyleRecord.h"

aReceptacleRec gReceptSetting;
aLightFixRec gLgtFixSetting;
aSwitchRec gSwitchSetting;
aJunctionBoxRec gJunctionBoxSetting;
TGTextStyleRecord gJunctBxState;
aTelephoneJackRec gTeleJackChoices;
aOccupSensorRec gOccupSensorSetting;
TGTextStyleRecord gOccupSensorTextState;

void aReceptacleRec::Keys(SettingKeys& key)
{
    key("TheType", TheType, 0, int(ReceptacleKind::threeSlots));
    key("FaceDir", FaceDir, 0, int(ReceptacleFacing::recessed));
    key("TheSize", TheSize, 0, int(SymbolSize::small));
    key("HasText", HasText);
    key("TheStr", TheStr);
}

void aLightFixRec::Keys(SettingKeys& key)
{
    key("TheType", TheType, 0, int(LightKind::emergency));
    key("HasText", HasText);
    key("TheStr", TheStr);
}

void aSwitchRec::Keys(SettingKeys& key)
{
    key("TheType", TheType, 0, int(SwitchKind::fourWay));
    key("Dimmed", Dimmed);
}

void aJunctionBoxRec::Keys(SettingKeys& key)
{
    key("Reversed", Reversed);
}

// BoxStr is handed over here, apart from Reversed in Keys, so a new field has to go to one of the
// two.
void aJunctionBoxRec::OuterKeys(SettingKeys& key)
{
    key("BoxStr", BoxStr);
}

void aTelephoneJackRec::Keys(SettingKeys& key)
{
    key("TheType", TheType, 0, int(JackKind::halfBlack));
    key("Recessed", Recessed);
}

void aOccupSensorRec::Keys(SettingKeys& key)
{
    key("TheType", TheType, 0, int(SensorKind::rectangle));
}
