#pragma once

#include "TessagramPro/Settings/SettingsRecord.h"

/// The attributes that the needle copies.
struct NeedleChoiceRec : SettingsRecord<NeedleChoiceRec>
{
    void Keys(SettingKeys& key);

    bool DoPenSize = true; ///< and the caps
    bool DoPenColor = true;
    bool DoPenPattern = true;
    bool DoDashPattern = true;
    bool DoFillColor = true;
    bool DoFillPattern = true; ///< and the gradient
    bool DoHatch = true;
    bool DoArrows = true;
    bool DoFont = true;
    bool DoFontSize = true;
    bool DoFontStyle = true;
    bool DoPenAlpha = true;
    bool DoFillAlpha = true;
};

/// The attributes that the last object had when its look was picked up. Others aren't copied.
struct NeedleResults : SettingsRecord<NeedleResults>
{
    void Keys(SettingKeys& key);

    bool HasPenSize = true;
    bool HasPenColor = true;
    bool HasPenAlpha = true;
    bool HasPenPattern = true;
    bool HasDashPattern = true;
    bool HasFillColor = true;
    bool HasFillAlpha = true;
    bool HasFillPattern = true;
    bool HasHatch = false;
    bool HasArrows = true;
    bool HasFont = false;
};
