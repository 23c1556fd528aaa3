#include "TessagramPro/Tools/Corners/CornerSettings.h"

#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Text/UnitConversions.h"

FilletRec gFillet2DSettings;
ToolModeRec gFillet2DTMode;
ChamferRec gChamfer2DSettings;

static const StoredSetting kFillet("FiltSets", gFillet2DSettings);
static const StoredSetting kFilletMode("FilletTMode", gFillet2DTMode, 0);
static const StoredSetting kChamfer("ChmfSets", gChamfer2DSettings);

FilletRec FilletRec::Metric()
{
    FilletRec metric;
    metric.TheRadius = metric.OnPRadius = Millimeters2Points(20);
    return metric;
}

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
    return ToScale ? ScaleToLocal(db, TheRadius) : OnPRadius;
}

ChamferRec ChamferRec::Metric()
{
    ChamferRec metric;
    metric.Length1 = metric.Length2 = Millimeters2Points(20);
    return metric;
}

void ChamferRec::Keys(SettingKeys& key)
{
    key.AboveZero("Length1", Length1);
    key.AboveZero("Length2", Length2);
    key("TheAngle", TheAngle, 0, 180);
    key("TrimItems", TrimItems);
    key("LgtAndAng", LgtAndAng);
}
