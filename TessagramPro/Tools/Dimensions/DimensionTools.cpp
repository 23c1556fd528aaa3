#include "TessagramPro/Tools/Dimensions/DimensionTools.h"

#include "TessagramPro/Feedback/LegHighlights.h"
#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Operations/ConversionClicks.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Tools/Dimensions/DimTextAttributes.h"
#include "TessagramPro/Tools/Dimensions/DimensionDialog.h"
#include "TessagramPro/Tools/Dimensions/FavoriteDimensions.h"
#include "TessagramPro/Tools/Dimensions/LinearDimensions.h"
#include "Tessagramdb/Attributes/MiscPalSettings.h"
#include "Tessagramdb/Commands/TGPickboardItem.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"

ChosenMeasure gChosenMeasure;

namespace {

void LookLike(const LineStyleSlot& style, TGPickboardItem& item)
{
    if (style)
        item.SetAttributes(style->Attributes());
}

std::vector<TGObject> DimensionsOf(const TGObject& source)
{
    if (source.ObjectType() != TGObjectType::line)
        return {};
    TGObject line = source.Copy();
    GetDimLineStyle(&line);
    return MakeDimensions(ActiveDrawingWindow(), gDimLineSet, line);
}

void SetCursorUnlessKeys(const QCursor& own)
{
    const ModKeys keys = GetModKeys();
    if (keys == kShiftOption)
        Platform::SetCursor(Fernworks::yinYang());
    else if (keys == kNoModKeys || keys == kOptionOnly || keys == kCommandOnly)
        Platform::SetCursor(own);
    else
        SetBasicDrawingToolCursor();
}

const StoredSetting kStoredMeasure("DimLineChosen", gChosenMeasure);

auto UnitsAndDecimals(aDimLineRec& set)
{
    return std::tie(set.IsEngMeas, set.EngOnTop, set.EngChoice, set.MetChoice, set.ENbrDecs, set.MNbrDecs,
                    set.NbrFracs);
}

void Activate(bool active, bool isDual)
{
    if (!active) {
        RestoreDimTextAttrs();
        return ShutDownFavoriteDimensions();
    }
    MeasureAsTheDrawing(isDual);
    if (!gDimSmartLayer.UseSmartLayer)
        SayWhichScaleCounts();
    SetUpDimTextAttrs();
    SetUpFavoritDimensions();
    if (gDimLineSet.UsersStr.isEmpty())
        gDimLineSet.ResetTextForLineDim();
}

} // namespace

void ActivateDimensionTool(bool active)
{
    Activate(active, false);
}

void ActivateDualDimensionTool(bool active)
{
    Activate(active, true);
}

void MeasureAsTheDrawing(bool isDual)
{
    aDimLineRec &set = gDimLineSet, &chosen = gChosenMeasure.measure;
    if (set.DualDims == chosen.DualDims)
        set.DualDims = chosen.DualDims = isDual;
    const TGPtr<TGDB> db = ActiveDrawingWindow();
    if (!db || UnitsAndDecimals(set) != UnitsAndDecimals(chosen))
        return;
    const DimDefaults& drawing = db->ToolSettings().dimDefaults[kLinearDimension];
    const TGUnitRecord units(drawing.Units(), drawing.Accuracy());
    const bool isEnglish = IsEnglishMeasure(units);
    EUnits other = units.Units();
    ToggleUnits(other);
    set.IsEngMeas = set.EngOnTop = isEnglish;
    set.EngChoice = EUnitsToEngChoice(isEnglish ? units.Units() : other);
    set.MetChoice = EUnitsToMetChoice(isEnglish ? other : units.Units());
    if (units.IsFractional()) {
        set.NbrFracs = std::clamp(units.Accuracy(), 0, kFinestDimensionFraction);
        set.MNbrDecs = 2;
    } else {
        set.ENbrDecs = set.MNbrDecs = short(std::clamp(units.Accuracy(), 0, kMostDimensionDecimals));
    }
    UnitsAndDecimals(chosen) = UnitsAndDecimals(set);
}

std::vector<ToolDock::Row> DimensionDock()
{
    return gTheDimSetup ? gTheDimSetup->Buttons() : std::vector<ToolDock::Row>();
}

void EditDimensionSettings(TGPtr<TGDB> db)
{
    DimensionDialog(db).RunDialog();
}

void LookLikeADimension(TGPickboardItem& item)
{
    LookLike(gDimLinStylToolNum, item);
}

void LookLikeALeader(TGPickboardItem& item)
{
    LookLike(gLdrLnStyleToolNum, item);
}

bool DrawOrConvertToDimLine(TGPtr<TGDB> db, const std::function<bool()>& draw)
{
    SayScaleOfClicked(db, db->UnsnappedPt());
    return DrawOrConvert(draw, [db] { return DoConvertObjects(db, db->UnsnappedPt(), DimensionsOf); });
}

void SetDimensionCursor()
{
    SetCursorUnlessKeys(Fernworks::smallPlusCsr());
}

void SetDimensionTargetCursor()
{
    SetCursorUnlessKeys(Fernworks::targetCsr());
}
