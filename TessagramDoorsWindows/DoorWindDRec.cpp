/*
 * Ties the settings of the plug-in to the names under which they are stored, and reads or writes
 * them as one record. Keys holds the single list of pairs of name and field, while ReadIn and
 * WriteOut pass the whole record to the settings file. A field that is not listed in Keys has no
 * stored name here.
 */
#include "TessagramDoorsWindows/DoorWindDRec.h"

#include "Platform/Text/TextAttributes.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Settings/SettingsFile.h"
#include "Tessagramdb/Attributes/TGColor.h"

namespace {

const QString kFileName = QStringLiteral("org.tessagram.TessagramDoorsAndWindows.plist");

} // namespace

// Gives eight of the text styles their default, four at size 10 and four at 9, so a change here
// alters them all. KeyNoteState does not use it.
TGTextStyleRecord DoorWindDRec::Times(double size)
{
    return {u"Times"_qs, size, 0, kBlackColor(), Platform::TextAlignment::Left, 1};
}

// The strings are the names in users' files. A field can be renamed freely, but with a changed
// string the value stored under the old one is no longer found.
void DoorWindDRec::Keys(SettingKeys& key)
{
    // The settings that tools declare themselves go through the same key object, so their names
    // share this list and must differ from those below.
    gOurTools.Keys(key);

    // Tags and titles
    key("ProjLnSet", ProjLnSet);
    key("NewWorkChoices", NewWorkChoices);
    key("DemolitChoices", DemolitChoices);
    key("MillworkChoices", MillworkChoices);
    key("EdgeDetChoices", EdgeDetChoices);
    key("FinishChoices", FinishChoices);
    key("ToiletChoices", ToiletChoices);
    key("PlnTleChoices", PlnTleChoices);
    key("RmNameChoices", RmNameChoices);
    key("stdDetRec", stdDetRec);
    stdElevRec.KeysIn("stdElevRec", key);
    key("DetTitle", DetTitle);
    key("SlopeSetting", SlopeSetting);
    key("HighwaySymbol", HighwaySymbol);

    // Construction
    key("PanelToolSetting", PanelToolSetting);
    key("Lumber", Lumber);
    key("InFillSetting", InFillSetting);
    key("Partition", Partition);
    key("Stair", Stair);
    key("TheFencePost", TheFencePost);
    key("TheAutoTurn", TheAutoTurn);
    key("TheShingle", TheShingle);

    // Electrical symbols
    key("ReceptSetting", ReceptSetting);
    key("SwitchSetting", SwitchSetting);
    key("LightFixSetting", LightFixSetting);
    JunctionBoxSetting.KeysIn("JunctionBoxSetting", key);
    key("TeleJackChoices", TeleJackChoices);
    key("OccupSensorSetting", OccupSensorSetting);
    // The stored name is shorter than the field's and has to stay so for existing files.
    key("ArmorCable", ArmorCableSetting);

    // Other values of the symbols
    key("PartitionStr", PartitionStr);
    key("PartitionReversed", PartitionReversed);
    key("PanelTMode", PanelTMode);
    key("CurveDashStyle", CurveDashStyle);

    // Text styles of the symbols
    key("PlanTitleState", PlanTitleState);
    key("KeyNoteState", KeyNoteState);
    key("DetailBubState", DetailBubState);
    key("StdElevState", StdElevState);
    key("DetTitleState", DetTitleState);
    key("GFITextState", GFITextState);
    key("JunctBxState", JunctBxState);
    key("SmokeDetState", SmokeDetState);
    key("OccupSensorTextState", OccupSensorTextState);
}

void DoorWindDRec::ReadIn()
{
    ReadSettingsFile(kFileName, *this);
}

void DoorWindDRec::WriteOut() const
{
    WriteSettingsFile(kFileName, *this);
}
