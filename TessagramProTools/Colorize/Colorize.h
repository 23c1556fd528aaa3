#pragma once

#include "QuorCommon/TGPtr.h"
#include "TessagramPro/Settings/SettingsRecord.h"

class TGDB;

/// Options of the command that makes everything black.
struct BlackColorRec : SettingsRecord<BlackColorRec>
{
    bool ColorText = false;
    bool Pt2PointStyle = true;

    void Keys(SettingKeys& key)
    {
        key("ColorText", ColorText);
        key("Pt2PointStyle", Pt2PointStyle);
    }
};
extern BlackColorRec gBlackColorSet;

// Both commands change all visible, unlocked objects, including members of groups, but not symbols.

/// Gives each line the color of the line style with the same width, so that widths can be checked on screen.
void DoColorizeJob(TGPtr<TGDB> db);
/// Makes everything black, for photocopies. The layers' own colors are switched off, not deleted.
void DoDeColorizeJob(TGPtr<TGDB> db);
