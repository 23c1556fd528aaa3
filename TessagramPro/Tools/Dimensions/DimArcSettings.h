#pragma once

#include "TessagramPro/Settings/SettingsRecord.h"

/// Settings for the values and texts of angular dimensions.
struct aDimArcRec : SettingsRecord<aDimArcRec>
{
    short DimStyle = 0; // tolerances: 0 none, 1 symmetric, 2 two deviations, 3 limits
    short angAccuracy = 1;
    bool RotText = false;
    QString UsersStr;
    double Tol1Ang = 0; // degrees
    double Tol2Ang = 0;

    void Keys(SettingKeys& key);
};
extern aDimArcRec gDimArcSet;
