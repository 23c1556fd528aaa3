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

/// Plans give their unit once for all numbers; feet and inches are told apart by their signs.
void HideUnitsOfDimensions(MiscPalSettings& tools)
{
    for (const DimensionKind kind : {kLinearDimension, kRadiusDimension, kDiameterDimension})
        tools.dimDefaults[kind].SetShowUnits(false);
}

/// Dimensions are written in the font of texts, in a size of their own.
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
    db.SetBeenSaved(true); // nobody has changed anything yet
    db.SetBeenSaved(false);
}
