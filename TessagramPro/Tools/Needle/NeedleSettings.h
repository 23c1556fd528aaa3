#pragma once

#include "TessagramPro/Settings/SettingsRecord.h"

/// Which attributes the needle carries over.
struct NeedleChoiceRec : SettingsRecord<NeedleChoiceRec>
{
    void Keys(SettingKeys& key);

    bool DoPenSize = true; ///< with the caps
    bool DoPenColor = true;
    bool DoPenPattern = true;
    bool DoDashPattern = true;
    bool DoFillColor = true;
    bool DoFillPattern = true; ///< with the gradient
    bool DoHatch = true;
    bool DoArrows = true;
    bool DoFont = true;
    bool DoFontSize = true;
    bool DoFontStyle = true;
    bool DoPenAlpha = true;
    bool DoFillAlpha = true;
};

/// Which of them the object had that was picked up last. The others are not carried over.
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
