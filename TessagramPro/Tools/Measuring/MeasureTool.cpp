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
    static auto& last = *new LastMeasured<TGObject>;
    return last;
}

bool DoMeasureTool(TGPtr<TGDB> db, TGPoint click)
{
    Last().Forget();
    if (GetModKeys() == kShiftOnly)
        return FallOutOnShiftClick();
    const bool alongLines = gMeasureSet.ClickChoice == 1;
    return alongLines ? Last().MeasureWith(PolygonMeasureDraw(db), db, click)
                      : Last().MeasureWith(MeasureDraw(db), db, click);
}

const StoredSetting kStored("MeasureSet", gMeasureSet);
const StoredSetting kStoredMode("MeasureTMode", gMeasureToolMode, 1);

const ProceduralTool kMeasureTool({
    .id = kMeasureToolID,
    .name = "Measure",
    .tip = "Drag from point to point to read the length. Shift, after the press, holds the angle, Alt shows "
           "all decimals.",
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
            Last().Draw(db, env, [](TGPtr<TGDB> db, TGStrokeworks* env, const TGObject& path) {
                double balloonWidth = 0;
                DrawMeasured(db, env, path, false, balloonWidth);
            });
        },
    .dock =
        [] {
            return std::vector{ToolDock::Segments(kConstrainedAngle, ToolMode(gMeasureToolMode)),
                               ToolDock::Segments(kClickChoice, gMeasureSet.ClickChoice),
                               ToolDock::Segments(kEnglishOrMetric, gMeasureSet.DoDualDims)};
        },
    .options =
        [](FWDialog& dialog) {
            aMeasureRec& set = dialog.Edit(gMeasureSet);
            dialog.check({"mRulerBtn", "Show the ruler"}, set.ShowRuler);
            dialog.check({"mAngleBtn", "Show the angle"}, set.ShowAngle);
            dialog.check({"mTextBtn", "Leave length and angle in the drawing"}, set.PlaceText);
        },
    .help = {.purpose = "Reads lengths and angles off the drawing, and leaves nothing in it.",
             .steps = {"Press where the measured length begins.", "Drag to its end, or click there."},
             .keys = {"Hold Shift to keep to the allowed angles.", "Hold Alt to see all decimals.",
                      "Press Tab to type length and angle; a point then marks the end.",
                      "The buttons at the bottom of the sheet have a second way to measure: along a run of "
                      "lines, with a double click at its end."}},
});

} // namespace
