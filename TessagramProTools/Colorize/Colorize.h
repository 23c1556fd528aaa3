#pragma once

#include "QuorCommon/TGPtr.h"
#include "TessagramPro/Settings/SettingsRecord.h"

class TGDB;

/// What the black command does besides.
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

// Both change what is shown and may be changed, members of groups too, but no symbols.

/// Gives each line the colour of the line style whose width it has, so that widths can be checked on screen.
void DoColorizeJob(TGPtr<TGDB> db);
/// Everything black, for the copier. The layers' own colours are switched off, and kept.
void DoDeColorizeJob(TGPtr<TGDB> db);
