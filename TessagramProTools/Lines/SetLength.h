#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "TessagramPro/Docks/ToolDock.h"
#include "TessagramPro/Settings/SettingsRecord.h"

class FWDialog;
class TGStrokeworks;

/// The length and angle at which a tool sets a line or a point off the place that is clicked.
struct aOffsetSetRec : SettingsRecord<aOffsetSetRec>
{
    double Lgth = 54;   ///< of the real thing
    double Ang = 90;    ///< in degrees, counter-clockwise
    bool OneWay = true; ///< or half of the length either way

    /// Half of it where it goes both ways.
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
/// In a balloon at the pointer.
void ShowSetLength(TGPtr<TGDB> db, TGStrokeworks* env, const aOffsetSetRec& set);
