/*
 * Registers the freehand knife and holds its settings. The same record is stored, edited by the
 * options dialog, and lent by reference to a new FreehandKnifeDraw at each press, which handles
 * the whole gesture before the press function returns.
 */
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Tools/Knife/FreehandKnifeDraw.h"
#include "Tessagramdb/DB/TGDB.h"

namespace {

FreehandKnifeSet gFreehandKnifeSet;
const StoredSetting kStored("FreehandKnifeSet", gFreehandKnifeSet);

const ProceduralTool kFreehandKnifeTool({
    .id = TGUUID::Literal("6a1d94b3-5b0e-4c1c-9f6d-2f7b8a40c9d5"),
    .name = "Freehand Knife",
    .tip = "Drag across pictures and lines to cut them, or click an object to cut along its outline. To cut "
           "a shape out of a picture, click a circle or a polygon on it.",
    .row = ToolRow::knife,
    .place = 2,
    .image = ":/TessagramPro/Tools/FreehandKnife.svg",
    .type = TGToolType::worksOnSelection,
    .needs = ToolNeeds::shapeToChange,
    .press =
        [](TGPtr<TGDB> db, TGPoint) {
            // FreehandKnifeDraw turns snapping off only once it exists, which is after the press.
            // The unsnapped point makes the stroke start where the pointer really is.
            const TGPoint click = db->UnsnappedPt();
            return FreehandKnifeDraw(db, gFreehandKnifeSet).ToolDraw(click);
        },
    .cursor = [] { SetToolCursor(Fernworks::knifeE()); },
    .options =
        [](FWDialog& dialog) {
            FreehandKnifeSet& set = dialog.Edit(gFreehandKnifeSet);
            dialog.check({"mBitmapsOnlyBtn", "Cut pictures only"}, set.BitmapsOnly);
            // Only CutWithSides reads ClosePieces, and rectangles don't get there when BitmapsOnly
            // is set.
            dialog.check({"mClosePiecesBtn", "Close the pieces of closed shapes"}, set.ClosePieces)
                .EnabledWhen([&set] { return !set.BitmapsOnly; });
        },
    .help = {.purpose = "Cuts pictures and lines along any shape.",
             .steps = {"Drag across a picture, from outside to outside, to cut it in two.",
                       "To cut out a part, drag around it, back to where you started."},
             .keys = {"Click an object to cut along its outline. The object itself is not cut.",
                      "If you click a line or a rectangle, it also cuts polygons, curves and ovals."}},
});

} // namespace
