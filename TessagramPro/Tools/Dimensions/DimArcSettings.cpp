/*
 * Stores the settings of angular dimensions by key, giving a range only for DimStyle.
 */
#include "TessagramPro/Tools/Dimensions/DimArcSettings.h"

aDimArcRec gDimArcSet;

void aDimArcRec::Keys(SettingKeys& key)
{
    key("DimStyle", DimStyle, 0, 3);
    key("angAccuracy", angAccuracy);
    key("RotText", RotText);
    key("UsersStr", UsersStr);
    key("Tol1Ang", Tol1Ang);
    key("Tol2Ang", Tol2Ang);
}
