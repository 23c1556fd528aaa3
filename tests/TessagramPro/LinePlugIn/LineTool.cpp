/*
 * Defines a tool that draws a line between two points. A press hands the click to
 * LineDrawToggleFromCenter, and meanwhile the preview draws a guide from the last click to the
 * snapped point. The press and the dock both work with gMode, which kMode ties to a stored
 * setting.
 */
#include "LinePlugIn.h"

#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Icons/ToolIcon.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Tools/Lines/LineDraw.h"
#include "Tessagramdb/DB/TGDB.h"

namespace {

ToolModeRec gMode;
const StoredSetting kMode("LineTMode", gMode, 1);

// Both cursors are the same, so the pointer doesn't show which mode is on.
const ProceduralTool kLineTool({
    .id = kProceduralLineID,
    .name = "Procedural Line",
    .tip = "Drag from end to end, or click both.",
    .row = ToolRow::lines,
    .place = 1,
    .icon = DrawLineToolIcon,
    .capabilities = kControlsOfALine,
    .mode = &gMode,
    .modeCursors = {Fernworks::smallPlusCsr, Fernworks::smallPlusCsr},
    .press = [](TGPtr<TGDB> db,
                TGPoint click) { return LineDrawToggleFromCenter(db, &gMode).ToolDraw(click); },
    .preview = [](TGPtr<TGDB> db,
                  TGStrokeworks* env) { DrawScreenGuideLine(db, env, db->LastClick(), db->SnappedPt()); },
    .dock = [] { return std::vector{ToolDock::Segments(kConstrainedAngle, ToolMode(gMode))}; },
});

} // namespace
