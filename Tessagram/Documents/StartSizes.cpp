#include "Tessagram/Documents/StartSizes.h"

#include "Tessagramdb/Attributes/Changes/MiscPalSettings.h"
#include "Tessagramdb/DB/FitNudge.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/FirstDimensionLayout.h"
#include "Tessagramdb/Preferences/WallThickness.h"

namespace {

void ShowTwoDecimalsOfAngles(TGDB& db)
{
    constexpr EAAccuracy kTwoDecimals = 3;
    TGUnitRecord units = db.DefaultUnits();
    units.SetAngleAccuracy(kTwoDecimals);
    db.SetDefaultUnits(units);
}

/// Plans state their unit once for all numbers, and feet and inches can be told apart by their signs.
void HideUnitsOfDimensions(MiscPalSettings& tools)
{
    for (const DimensionKind kind : {kLinearDimension, kRadiusDimension, kDiameterDimension})
        tools.dimDefaults[kind].SetShowUnits(false);
}

/// Dimensions use the font of texts, but their own size.
void WriteDimensionsAsTexts(MiscPalSettings& tools)
{
    const auto asText = [&tools](TGTextStyleRecord style) {
        style.SetFont(tools.TextInfo().Font().WithSize(style.FontSize()));
        return style;
    };
    tools.SetDTextInfo(asText(tools.DTextInfo()));
    tools.SetArcTextInfo(asText(tools.AtrcTextInfo()));
}

} // namespace

void StartInOwnUnits(TGDB& db)
{
    FitNudge(db);
    ShowTwoDecimalsOfAngles(db);
    WriteDimensionsAsTexts(db.ToolSettings());
    if (!db.EffectiveUnits().IsInches()) {
        DimensionInOwnUnits(db);
        FitFirstDimensionLayout(db);
        HideUnitsOfDimensions(db.ToolSettings());
    }
    FitFirstWallThickness(db);
    db.SetBeenSaved(true); // resets the drawing's flag for changes, since the user has changed nothing yet
    db.SetBeenSaved(false);
}
