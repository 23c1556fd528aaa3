#pragma once

#include "TessagramPro/Settings/SettingsRecord.h"
#include "TessagramPro/Tools/Freehand/SpiralDraw.h"
#include "Tessagramdb/Object/TGObject.h"

struct aSpiralRec : SettingsRecord<aSpiralRec>
{
    bool Logarithmic = false; ///< the turns move apart as they grow
    bool ToBezier = true;     ///< else a polygon
    double NbrWinds = 3;      ///< before the pointer has turned
    double TrueInnerRadius = 0;

    void Keys(SettingKeys& key)
    {
        key("Logarithmic", Logarithmic);
        key("ToBezier", ToBezier);
        key("NbrWinds", NbrWinds, 0, kMostTurns);
        key("TrueInnerRadius", TrueInnerRadius, 0);
    }
};

/// The spiral from the outer point inwards, with the attributes of the tool. A line when it hardly turns.
TGObject SetSpiral(TGPtr<TGDB> db, TGPoint outer, TGPoint centre, double total, const aSpiralRec& settings);
/// Of how many straight pieces such a spiral is made.
long GetNbrSteps(double angle);
