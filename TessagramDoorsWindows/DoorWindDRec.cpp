#include "TessagramDoorsWindows/DoorWindDRec.h"

#include "Platform/Text/TextAttributes.h"
#include "TessagramPro/Settings/SettingsFile.h"
#include "Tessagramdb/Attributes/TGColor.h"

namespace {

const QString kFileName = QStringLiteral("org.tessagram.TessagramDoorsAndWindows.plist");

} // namespace

TGTextStyleRecord DoorWindDRec::Times(double size)
{
    return {u"Times"_qs, size, 0, kBlackColor(), Platform::TextAlignment::Left, 1};
}

void DoorWindDRec::Keys(SettingKeys& key)
{
    // Doors
    key("DoorSet", DoorSet);
    key("DoorOpts", DoorOpts);

    // Windows
    key("WindSet", WindSet);
    key("WindOpts", WindOpts);

    // People
    key("People", People);

    // Architectural and electrical symbols
    key("PartitionStr", PartitionStr);
    key("PartitionReversed", PartitionReversed);
    key("PanelTMode", PanelTMode);
    key("CurveDashStyle", CurveDashStyle);

    // Their letters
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
