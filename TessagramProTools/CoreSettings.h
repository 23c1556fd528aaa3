/*
 * Declares the settings that switch optional tools and commands on, and the options of two tools.
 * Each record derives from SettingsRecord with itself as the argument and names its fields in
 * Keys. The initializers here are the defaults, and one global instance of each record is shared
 * by the code that uses it.
 */
#pragma once

#include "TessagramPro/Settings/SettingsRecord.h"

class TGStreamBase;

// Which tools and commands the tool set offers.

struct aPrimaryToolRec : SettingsRecord<aPrimaryToolRec>
{
    bool FLineTool = false;
    bool PenTool = true;
    bool KnifeTool = false;
    bool OffLnTool = false;
    bool DeleteTl = false;
    bool ExtDimTl = false;
    bool ChnDimTl = false;
    bool FilletTl = false;
    bool LdrTxtTl = false;
    bool WallTrimTl = false;

    // A new field has to be added to Keys as well as to the record.
    void Keys(SettingKeys& key);
};
extern aPrimaryToolRec gPrimaryTools;

struct aOptionalCmdsRec : SettingsRecord<aOptionalCmdsRec>
{
    bool MirrByLine = true;
    bool ConvToGroup = true;
    bool ColorizeAll = true;
    bool BlackColor = true;
    bool RotByLine = true;
    bool Simplify = true;

    void Keys(SettingKeys& key);
};
extern aOptionalCmdsRec gOptionalCmds;

struct aSupArrowRec : SettingsRecord<aSupArrowRec>
{
    bool InvadeGrps = false;
    bool OnCurLayer = true;
    // Either 0 or 1, the bounds passed in Keys.
    short ActionChoice = 0;

    void Keys(SettingKeys& key);
};
extern aSupArrowRec gSupArrowSetting;

// Has to remain an aggregate, without constructors of its own, because the date stamp tool creates
// one with a designated initializer.
struct aDateStampToolRec : SettingsRecord<aDateStampToolRec>
{
    // A DateStampMode; 2 is date and time.
    short ToolMode = 2;
    bool DoUpdate = true;

    void Keys(SettingKeys& key);
    void PutToolModeOnly(TGStreamBase& stream) const;
    void GetToolModeOnly(TGStreamBase& stream);
};
extern aDateStampToolRec gDateStampSet;
