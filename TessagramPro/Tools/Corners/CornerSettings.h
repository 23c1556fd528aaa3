#pragma once

#include "QuorCommon/TGPtr.h"
#include "TessagramPro/Runtime/ToolModeRec.h"
#include "TessagramPro/Settings/SettingsRecord.h"
#include "TessagramPro/Settings/SizeUnit.h"

class TGDB;

struct FilletRec : SettingsRecord<FilletRec>
{
    double TheRadius = 54;
    double DeckRadius = 72; ///< not used, only stored, like OnPDeckRad
    double OnPRadius = 54;
    double OnPDeckRad = 72;
    bool ToScale = true;
    aFWSizeUnit SizeUnit = kSizeInMillimetres;
    bool TrimItems = true;
    bool OutsideFillet = true; ///< or else the rest of its circle, outside the corner

    void Keys(SettingKeys& key);
    /// Returns the radius as a length in the drawing.
    double Radius(TGPtr<TGDB> db) const;
};
extern FilletRec gFillet2DSettings;
/// 0: the radius in the settings. 1: the pointer sets the radius.
extern ToolModeRec gFillet2DTMode;

struct ChamferRec : SettingsRecord<ChamferRec>
{
    double Length1 = 54;
    double Length2 = 54;
    double TheAngle = 45;
    bool TrimItems = true;
    bool LgtAndAng = true; ///< or else both lengths

    void Keys(SettingKeys& key);
};
extern ChamferRec gChamfer2DSettings;
