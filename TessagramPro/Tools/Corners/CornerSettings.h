#pragma once

#include "QuorCommon/TGPtr.h"
#include "TessagramPro/Runtime/ToolModeRec.h"
#include "TessagramPro/Settings/SettingsRecord.h"
#include "TessagramPro/Settings/SizeUnit.h"

class TGDB;

struct FilletRec : SettingsRecord<FilletRec>
{
    double TheRadius = 54;
    double DeckRadius = 72; ///< only kept, as the other one
    double OnPRadius = 54;
    double OnPDeckRad = 72;
    bool ToScale = true;
    aFWSizeUnit SizeUnit = kSizeInMillimetres;
    bool TrimItems = true;
    bool OutsideFillet = true; ///< the arc that rounds the corner, else the rest of its circle

    void Keys(SettingKeys& key);
    /// As a length in the drawing.
    double Radius(TGPtr<TGDB> db) const;
};
extern FilletRec gFillet2DSettings;
/// 0: the radius of the settings. 1: the pointer gives it.
extern ToolModeRec gFillet2DTMode;

struct ChamferRec : SettingsRecord<ChamferRec>
{
    double Length1 = 54;
    double Length2 = 54;
    double TheAngle = 45;
    bool TrimItems = true;
    bool LgtAndAng = true; ///< the first length and the angle, else both lengths

    void Keys(SettingKeys& key);
};
extern ChamferRec gChamfer2DSettings;
