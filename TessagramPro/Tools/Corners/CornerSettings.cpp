/*
 * Defines the global settings of the fillet and chamfer tools, ties each record to the key under
 * which it is stored, and lists the fields that are stored.
 */
#include "TessagramPro/Tools/Corners/CornerSettings.h"

#include "TessagramPro/Settings/FirstValues.h"
#include "TessagramPro/Text/UnitConversions.h"

// These records must stay above the objects that refer to them, since globals in one file are
// constructed in the order of their definitions.
FilletRec gFillet2DSettings;
ToolModeRec gFillet2DTMode;
ChamferRec gChamfer2DSettings;

static const StoredSetting kFillet("FiltSets", gFillet2DSettings);
static FirstValues gFirstFillet("FiltSets", {InUnits(gFillet2DSettings.TheRadius, 20),
                                             InUnits(gFillet2DSettings.OnPRadius, 20)});
static const StoredSetting kFilletMode("FilletTMode", gFillet2DTMode, 0);
static const StoredSetting kChamfer("ChmfSets", gChamfer2DSettings);
static FirstValues gFirstChamfer("ChmfSets", {InUnits(gChamfer2DSettings.Length1, 20),
                                              InUnits(gChamfer2DSettings.Length2, 20)});

void FilletRec::Keys(SettingKeys& key)
{
    key.AboveZero("TheRadius", TheRadius);
    key("DeckRadius", DeckRadius);
    key.AboveZero("OnPRadius", OnPRadius);
    key("OnPDeckRad", OnPDeckRad);
    key("ToScale", ToScale);
    key("SizeUnit", SizeUnit);
    key("TrimItems", TrimItems);
    key("OutsideFillet", OutsideFillet);
}

double FilletRec::Radius(TGPtr<TGDB> db) const
{
    // Only TheRadius goes through the scale; OnPRadius is returned as it is.
    return ToScale ? ScaleToLocal(db, TheRadius) : OnPRadius;
}

void ChamferRec::Keys(SettingKeys& key)
{
    key.AboveZero("Length1", Length1);
    key.AboveZero("Length2", Length2);
    // Either limit leaves SetCut without an edge: 0 makes the second length 0, and 180 leaves
    // nothing for the third angle.
    key("TheAngle", TheAngle, 0, 180);
    key("TrimItems", TrimItems);
    key("LgtAndAng", LgtAndAng);
}
