#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Tools/Dimensions/DimensionTools.h"
#include "TessagramPro/Tools/Dimensions/LinearDimensions.h"
#include "TessagramPro/Tools/Lines/LineDraw.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/ObjectFunctions.h"

namespace {

ToolModeRec gDimLineToolMode;

class DimLineDraw : public LineDrawToggleFromCenter
{
public:
    explicit DimLineDraw(TGPtr<TGDB> db) : LineDrawToggleFromCenter(db, &gDimLineToolMode) {}

private:
    void AddExtraObjs() override
    {
        const StLayerOfList layer = LayerOfNewDimensions(mDB);
        mDimensions = MakeDimensions(mDB, mSettings, mLine);
    }
    void DrawOurObject() override
    {
        mBuffer.Show([this](TGStrokeworks* env) {
            DrawPerpTangSnaps();
            for (const TGObject& dimension : mDimensions)
                DrawObj(mDB, env, dimension, kStrongDraw);
        });
    }
    void PlaceOurObject() override
    {
        if (EmptyObject(mLine, mDB->Zoom()))
            return;
        PlaceDimensions(mDB, mDimensions);
        mWorking = false;
    }

    const aDimLineRec mSettings = gDimLineSet;
    std::vector<TGObject> mDimensions;
};

bool DoPlaceDimLine(TGPtr<TGDB> db, TGPoint click)
{
    // Shift switches the tool's mode, and never leaves it.
    if (const ModKeys keys = GetModKeys(); keys == kShiftOnly || keys == kShiftCommand)
        return true;
    return DrawOrConvertToDimLine(db, [&] { return DimLineDraw(db).ToolDraw(click); });
}

const StoredSetting kStoredMode("DimLineTMode", gDimLineToolMode, 1);

const ProceduralTool kDimLineTool({
    .id = TGUUID::Literal("b889d61e-30ac-4eca-ac4b-65c27fe892bc"),
    .name = "Dual Dimension, Line",
    .tip =
        "Drag from end to end; hold X for a crossing. Shift holds the angle, Alt begins in the middle; Alt "
        "and Shift turn a line into a dimension.",
    .row = ToolRow::dualDimensions,
    .place = 1,
    .image = ":/TessagramPro/Tools/DualDimensionLine.svg",
    .properties = kToolKeepsShiftClicks,
    .look = LookLikeADimension,
    .capabilities = kControlsOfALine,
    .mode = &gDimLineToolMode,
    .press = DoPlaceDimLine,
    .activate = ActivateDimensionTool,
    .style = &gDimLinStylToolNum,
    .givesStyleBack = true,
    .cursor = SetDimensionCursor,
    .dock = DimensionDock,
    .dialog = EditDimensionSettings,
    .help =
        {.purpose = "Measures between two points, in inches and millimeters at once if you like. The gear "
                    "has units, tolerances and favorites, which all tools of this row share.",
         .steps = {"Press where the dimension begins.", "Drag to its end, or click there."},
         .keys = {"Hold Shift to keep to the allowed angles, or to leave them; a tap makes that the rule.",
                  "Tap Alt while you drag to measure from the middle.", "Press Tab to type length and angle.",
                  "Click a line with Alt and Shift to turn it into a dimension.",
                  "Click a favorite at the bottom of the sheet to measure as it says.",
                  "Two values are two objects: drag a frame over both to move them together."}},
});

} // namespace
