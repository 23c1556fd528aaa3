#pragma once

#include "TessagramPro/Settings/SettingsRecord.h"
#include "TessagramPro/Tools/Freehand/SpiralDraw.h"
#include "Tessagramdb/Object/TGObject.h"

struct aSpiralRec : SettingsRecord<aSpiralRec>
{
    bool Logarithmic = false; ///< the distance between turns increases outward
    bool ToBezier = true;     ///< or else a polygon
    double NbrWinds = 3;      ///< until the pointer changes the number
    double TrueInnerRadius = 0;

    void Keys(SettingKeys& key)
    {
        key("Logarithmic", Logarithmic);
        key("ToBezier", ToBezier);
        key("NbrWinds", NbrWinds, 0, kMostTurns);
        key("TrueInnerRadius", TrueInnerRadius, 0);
    }
};

/// Returns the spiral from the outer point inward, with the tool's attributes, or a line if it hardly turns.
TGObject SetSpiral(TGPtr<TGDB> db, TGPoint outer, TGPoint centre, double total, const aSpiralRec& settings);
/// Returns the number of segments of such a spiral as a polygon.
long GetNbrSteps(double angle);
