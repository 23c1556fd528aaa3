#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Settings/ToolSettings.h"
#include "TessagramPro/Tools/Measuring/MeasureDraw.h"
#include "Tessagramdb/DB/TGDB.h"

namespace {

/// Its ruler stays on screen until the next press.
struct LastMeasured
{
    TGPtr<TGDB> db;
    TGObject path;
};

/// Never destroyed: objects need what goes before them when the program ends.
std::optional<LastMeasured>& Last()
{
    static auto& last = *new std::optional<LastMeasured>;
    return last;
}

template <typename Draw>
bool MeasureWith(TGPtr<TGDB> db, TGPoint click)
{
    Draw tool(db);
    const bool didSomething = tool.ToolDraw(click);
    if (tool.measured)
        Last() = {db, *tool.measured};
    return didSomething;
}

bool DoMeasureTool(TGPtr<TGDB> db, TGPoint click)
{
    Last().reset();
    if (GetModKeys() == kShiftOnly)
        return FallOutOnShiftClick();
    const bool alongLines = gMeasureSet.ClickChoice == 1;
    return alongLines ? MeasureWith<PolygonMeasureDraw>(db, click) : MeasureWith<MeasureDraw>(db, click);
}

const StoredSetting kStored("MeasureSet", gMeasureSet);
const StoredSetting kStoredMode("MeasureTMode", gMeasureToolMode, 1);

const ProceduralTool kMeasureTool({
    .id = kMeasureToolID,
    .name = "Measure",
    .tip = "Drag from point to point to read the length. Shift holds the angle, Alt shows all decimals.",
    .row = ToolRow::measure,
    .place = 1,
    .image = ":/TessagramPro/Tools/Measure.svg",
    .type = TGToolType::worksOnSelection,
    .mode = &gMeasureToolMode,
    .press = DoMeasureTool,
    .activate = [](bool) { Last().reset(); },
    .preview =
        [](TGPtr<TGDB> db, TGStrokeworks* env) {
            double balloonWidth = 0;
            if (Last() && Last()->db == db)
                DrawMeasured(db, env, Last()->path, false, balloonWidth);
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
    .help =
        {.purpose = "Reads lengths and angles off the drawing, and leaves nothing in it.",
         .steps = {"Press where the measured length begins.", "Drag to its end, or click there."},
         .keys =
             {"Hold Shift to keep to the constraint angles.", "Hold Alt to see all decimals.",
              "Press Tab to type length and angle; a point then marks the end.",
              "The dock has a second way to measure: along a run of lines, with a double click at its end."}},
});

} // namespace
