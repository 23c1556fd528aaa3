#pragma once

#include "TessagramPro/Docks/ToolDock.h"
#include "TessagramPro/Tools/Dimensions/DimLineSettings.h"

#include <functional>

class TGPickboardItem;

// What the cards of the dimension tools share.

/// Their texts are those of the palette's dimensions, and the favourites are there, while such a tool is
/// chosen.
void ActivateDimensionTool(bool active);
void ActivateDualDimensionTool(bool active);
/// As long as nobody has changed gDimLineSet, values have the unit and the decimals of the drawing's other
/// dimensions, and only the dual tools write a second one.
void MeasureAsTheDrawing(bool isDual);

/// What it has chosen last: while the settings are the same, nobody has changed them.
struct ChosenMeasure : SettingsRecord<ChosenMeasure>
{
    aDimLineRec measure;

    void Keys(SettingKeys& key)
    {
        measure.MeasureKeys(key);
        measure.DualKeys(key);
    }
};
extern ChosenMeasure gChosenMeasure;
/// The favourites. The gear follows by itself.
std::vector<ToolDock::Row> DimensionDock();
void EditDimensionSettings(TGPtr<TGDB> db);

// The first pen and arrows.
void LookLikeADimension(TGPickboardItem& item);
void LookLikeALeader(TGPickboardItem& item);

/// Draws unless Shift is held: then the tool is left, or with Option a line becomes a dimension.
bool DrawOrConvertToDimLine(TGPtr<TGDB> db, const std::function<bool()>& draw);
/// That of a drawing tool which converts too.
void SetDimensionCursor();
/// The same for one that picks what it measures.
void SetDimensionTargetCursor();
