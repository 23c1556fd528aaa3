/*
 * Lets the user drag out a dimension between two points. A press reaches DoPlaceDimLine, which
 * creates a DimLineDraw for the drag unless the keys ask for something else. From the line that
 * its base class maintains, DimLineDraw makes the list mDimensions, and that one list is both
 * shown as feedback and placed at the end. The mode record gDimLineToolMode is shared by the
 * drawing object, the tool's card and a stored setting, so it outlives the single drag.
 */
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Runtime/ClickRules.h"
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
        // Used just for its lifetime: it has to be declared before MakeDimensions runs and stay
        // until that returns.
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
    // A line that counts as empty at the current zoom places nothing and leaves mWorking set. It
    // is cleared only after the dimensions are placed.
    void PlaceOurObject() override
    {
        if (EmptyObject(mLine, mDB->Zoom()))
            return;
        PlaceDimensions(mDB, mDimensions);
        mWorking = false;
    }

    // A copy, so a change of gDimLineSet during the drag can't mix two settings in one dimension.
    const aDimLineRec mSettings = gDimLineSet;
    std::vector<TGObject> mDimensions;
};

bool DoPlaceDimLine(TGPtr<TGDB> db, TGPoint click)
{
    // Shift only switches the mode of this tool, and doesn't leave it.
    if (const ModKeys keys = KeysOfPress(); keys == kShiftOnly || keys == kShiftCommand)
        return true;
    return DrawOrConvertToDimLine(db, [&] { return DimLineDraw(db).ToolDraw(click); });
}

const StoredSetting kStoredMode("DimLineTMode", gDimLineToolMode, 1);

// The activate procedure loads the favorites that the dock lists; before it has run, DimensionDock
// may return no rows. The mode pointer must name the same record that DimLineDraw hands to its
// base class, or the card and the drag would follow different modes.
const ProceduralTool kDimLineTool({
    .id = TGUUID::Literal("b889d61e-30ac-4eca-ac4b-65c27fe892bc"),
    .name = "Dual Dimension, Line",
    .tip = "Drag from one end to the other; Shift constrains the angle, Alt draws from the middle, "
           "Alt+Shift-click converts a line to a dimension. Hold X to snap to intersections.",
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
    .help = {.purpose = "Measures between two points, in inches, metric or both. Set the units, tolerances "
                        "and favorites in the options; they apply to all tools in this row.",
             .steps = {"Press where the dimension starts.", "Drag to the other end, or click there."},
             .keys = {"Hold Shift to constrain or free the angle; tap it to keep the change.",
                      "Tap Alt while dragging to measure from the middle.",
                      "Press Tab to type the length and the angle.",
                      "Alt+Shift-click a line to convert it to a dimension.",
                      "To use the settings of a favorite, click it at the bottom of the window.",
                      "If both inches and metric are shown, they are two objects. To move them together, "
                      "drag a frame around both first."}},
});

} // namespace
