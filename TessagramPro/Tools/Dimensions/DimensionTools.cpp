/*
 * Holds what the dimension tools have in common: their setup and shutdown, default look,
 * conversion of lines, and cursors. ActivateDimensionTool brackets the time a tool is in use;
 * meanwhile the text style is lent and gTheDimSetup holds the favorites that DimensionDock lists.
 * Presses pass through DrawOrConvertToDimLine, which is given one function that draws and one that
 * converts by way of DimensionsOf.
 */
#include "TessagramPro/Tools/Dimensions/DimensionTools.h"

#include "TessagramPro/Feedback/LegHighlights.h"
#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Operations/ConversionClicks.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Tools/Dimensions/DimTextAttributes.h"
#include "TessagramPro/Tools/Dimensions/DimensionDialog.h"
#include "TessagramPro/Tools/Dimensions/FavoriteDimensions.h"
#include "TessagramPro/Tools/Dimensions/LinearDimensions.h"
#include "Tessagramdb/Commands/TGPickboardItem.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"

namespace {

void LookLike(const LineStyleSlot& style, TGPickboardItem& item)
{
    if (style)
        item.SetAttributes(style->Attributes());
}

// Returns nothing for objects other than lines, so those yield no dimensions. The style and pen go
// to a copy, which leaves the source unchanged.
std::vector<TGObject> DimensionsOf(const TGObject& source)
{
    if (source.ObjectType() != TGObjectType::line)
        return {};
    TGObject line = source.Copy();
    GetDimLineStyle(&line);
    GetToolPen(&line);
    return MakeDimensions(ActiveDrawingWindow(), gDimLineSet, line);
}

// Alt+Shift shows the cursor for converting. No key, Alt alone or Command alone keep the tool's
// own cursor, and other combinations get the basic one.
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

} // namespace

void ActivateDimensionTool(bool active)
{
    if (!active) {
        RestoreDimTextAttrs();
        return ShutDownFavoriteDimensions();
    }
    if (!gDimSmartLayer.UseSmartLayer)
        SayWhichScaleCounts();
    SetUpDimTextAttrs();
    SetUpFavoritDimensions();
    // Fills in the default text only if the string is empty, so a text that the user has set
    // survives switching tools.
    if (gDimLineSet.UsersStr.isEmpty())
        gDimLineSet.ResetTextForLineDim();
}

std::vector<ToolDock::Row> DimensionDock()
{
    // The list is null while no dimension tool has set it up, so this must be checked before use.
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

void LookLikeAHairline(TGPickboardItem& item)
{
    LookLike(gHairlineToolNum, item);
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
