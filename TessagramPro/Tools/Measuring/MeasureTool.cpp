/*
 * Registers the measure tool and connects its presses, preview, dock and options. A press runs one
 * of the two drawing classes through the shared Last() object, and the preview draws from that
 * object afterwards. A new press or a change of activation clears it, so an old ruler doesn't
 * linger.
 */
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Settings/ToolSettings.h"
#include "TessagramPro/Tools/Measuring/LastMeasured.h"
#include "TessagramPro/Tools/Measuring/MeasureDraw.h"
#include "Tessagramdb/DB/TGDB.h"

namespace {

LastMeasured<TGObject>& Last()
{
    // Created on first use and deliberately not deleted, so no destructor of the kept object runs
    // while the program's statics are being destroyed.
    static auto& last = *new LastMeasured<TGObject>;
    return last;
}

bool DoMeasureTool(TGPtr<TGDB> db, TGPoint click)
{
    // Comes before the test for Shift, so that a press that falls out of the tool also removes the
    // previous ruler.
    Last().Forget();
    if (GetModKeys() == kShiftOnly)
        return FallOutOnShiftClick();
    // A value of 1 measures along connected lines. Other values measure from point to point.
    const bool alongLines = gMeasureSet.ClickChoice == 1;
    return alongLines ? Last().MeasureWith(PolygonMeasureDraw(db), db, click)
                      : Last().MeasureWith(MeasureDraw(db), db, click);
}

const StoredSetting kStored("MeasureSet", gMeasureSet);
const StoredSetting kStoredMode("MeasureTMode", gMeasureToolMode, 1);

const ProceduralTool kMeasureTool({
    .id = kMeasureToolID,
    .name = "Measure",
    .tip = "Drag from point to point to measure the length; Shift while dragging constrains the angle, Alt "
           "shows all decimals.",
    .row = ToolRow::measure,
    .place = 1,
    .image = ":/TessagramPro/Tools/Measure.svg",
    .type = TGToolType::worksOnSelection,
    .mode = &gMeasureToolMode,
    .press = DoMeasureTool,
    .activate = [](bool) { Last().Forget(); },
    .style = &gNormalLineToolNum,
    .preview =
        [](TGPtr<TGDB> db, TGStrokeworks* env) {
            // No balloon width is carried over here, so each preview starts at 0 and fits its own
            // text. The ruler is drawn without the extra decimals, even if Alt showed them during
            // the drag.
            Last().Draw(db, env, [](TGPtr<TGDB> db, TGStrokeworks* env, const TGObject& path) {
                double balloonWidth = 0;
                DrawMeasured(db, env, path, false, balloonWidth);
            });
        },
    .dock =
        [] {
            // DoMeasureTool reads ClickChoice at the press, so a change in the dock takes effect
            // with the next measurement.
            return std::vector{ToolDock::Segments(kConstrainedAngle, ToolMode(gMeasureToolMode)),
                               ToolDock::Segments(kClickChoice, gMeasureSet.ClickChoice),
                               ToolDock::Segments(kEnglishOrMetric, gMeasureSet.DoDualDims)};
        },
    .options =
        [](FWDialog& dialog) {
            // The condition below holds this reference and can be evaluated after the lambda has
            // returned, so it must refer to the dialog's settings and not to a local copy. Adding
            // texts is disabled for connected lines because PolygonMeasureDraw places none.
            aMeasureRec& set = dialog.Edit(gMeasureSet);
            dialog.check({"mRulerBtn", "Show the ruler"}, set.ShowRuler);
            dialog.check({"mAngleBtn", "Show the angle"}, set.ShowAngle);
            dialog.check({"mTextBtn", "Add the length and the angle to the drawing"}, set.PlaceText)
                .EnabledWhen([&set] { return set.ClickChoice != 1; });
        },
    .help = {.purpose = "Measures lengths and angles without adding anything to the drawing.",
             .steps = {"Press on the first point to measure.", "Drag to the second point, or click it."},
             .keys = {"Hold Shift to constrain the angle.", "Hold Alt to see all decimals.",
                      "Press Tab to type the length and the angle. A point then marks the end.",
                      "To measure along several connected lines, choose Multiple Clicks at the bottom of the "
                      "window, and finish with a double click."}},
});

} // namespace
