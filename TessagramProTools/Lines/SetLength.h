#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "TessagramPro/Docks/ToolDock.h"
#include "TessagramPro/Settings/SettingsRecord.h"

class FWDialog;
class TGStrokeworks;

/// The length and angle at which a tool places a line or a point from a click.
struct aOffsetSetRec : SettingsRecord<aOffsetSetRec>
{
    double Lgth = 54;   ///< in the real world
    double Ang = 90;    ///< in degrees, counterclockwise
    bool OneWay = true; ///< false: half of the length in both directions

    /// Returns the end of the line. If it goes in both directions, this is half of the length away.
    TGPoint EndFrom(TGPtr<TGDB> db, TGPoint anchor) const;

    void Keys(SettingKeys& key)
    {
        key.AboveZero("Lgth", Lgth);
        key("Ang", Ang, -360, 360);
        key("OneWay", OneWay);
    }
};

std::vector<ToolDock::Row> SetLengthDock(aOffsetSetRec& set);
void AddSetLengthRows(FWDialog& dialog, aOffsetSetRec& set);
/// Shows the length and angle at the pointer.
void ShowSetLength(TGPtr<TGDB> db, TGStrokeworks* env, const aOffsetSetRec& set);
