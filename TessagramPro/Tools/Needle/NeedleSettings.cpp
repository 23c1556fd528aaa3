/*
 * Names the fields of both records for the settings, pairing each with the text of its key.
 */
#include "TessagramPro/Tools/Needle/NeedleSettings.h"

void NeedleChoiceRec::Keys(SettingKeys& key)
{
    // The text is independent of the field's name, so a field can be renamed, but its text must
    // stay the same for stored values to be found.
    key("DoPenSize", DoPenSize);
    key("DoPenColor", DoPenColor);
    key("DoPenPattern", DoPenPattern);
    key("DoDashPattern", DoDashPattern);
    key("DoFillColor", DoFillColor);
    key("DoFillPattern", DoFillPattern);
    key("DoHatch", DoHatch);
    key("DoArrows", DoArrows);
    key("DoFont", DoFont);
    key("DoFontSize", DoFontSize);
    key("DoFontStyle", DoFontStyle);
    key("DoPenAlpha", DoPenAlpha);
    key("DoFillAlpha", DoFillAlpha);
}

void NeedleResults::Keys(SettingKeys& key)
{
    key("HasPenSize", HasPenSize);
    key("HasPenColor", HasPenColor);
    key("HasPenAlpha", HasPenAlpha);
    key("HasPenPattern", HasPenPattern);
    key("HasDashPattern", HasDashPattern);
    key("HasFillColor", HasFillColor);
    key("HasFillAlpha", HasFillAlpha);
    key("HasFillPattern", HasFillPattern);
    key("HasHatch", HasHatch);
    key("HasArrows", HasArrows);
    key("HasFont", HasFont);
}
