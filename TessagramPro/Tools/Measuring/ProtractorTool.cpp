/*
 * Measures angles by presses in the drawing and keeps only the result, not a new object. A press
 * picks one of two drawing procedures by the modifier keys and runs it through the shared record
 * of the last measurement. The preview draws from that record, and activation clears it.
 */
#include "TessagramPro/Icons/ToolIcon.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Tools/Measuring/LastMeasured.h"
#include "TessagramPro/Tools/Measuring/ProtractorDraw.h"

namespace {

LastMeasured<MeasuredAngle>& Last()
{
    // Allocated on first use and never deleted, so no destructor runs at exit while other static
    // objects are being torn down.
    static auto& last = *new LastMeasured<MeasuredAngle>;
    return last;
}

bool DoProtractorTool(TGPtr<TGDB> db, TGPoint click)
{
    switch (GetModKeys()) {
    case kNoModKeys:
    case kCommandOnly:
        return Last().MeasureWith(ProtractorDraw(db), db, click);
    case kOptionOnly:
        return Last().MeasureWith(EllipseProtractorDraw(db), db, click);
    default:
        // Other key combinations, such as Shift alone, start no measurement and leave the last one
        // as it is.
        return true;
    }
}

const ProceduralTool kProtractorTool({
    .id = TGUUID::Literal("e3c1f6a8-9d2b-47d4-8a35-6f0e1b7c5d20"),
    .name = "Protractor",
    .tip = "Click [the vertex], [a point on one leg], then [a point on the other leg]; press on an ellipse "
           "or an arc with Alt held to measure around it.",
    .row = ToolRow::measure,
    .place = 2,
    .icon = DrawProtractorIcon,
    .type = TGToolType::worksOnSelection,
    .press = DoProtractorTool,
    .activate = [](bool) { Last().Forget(); },
    .preview = [](TGPtr<TGDB> db, TGStrokeworks* env) { Last().Draw(db, env, DrawMeasuredAngle); },
    .cursor =
        [] {
            // Uses the same test as the press, so the target appears just when a press would
            // measure around an ellipse.
            SetToolCursor(GetModKeys() == kOptionOnly ? Fernworks::targetCsr() : Fernworks::ctrRotation());
        },
    .help = {.purpose = "Measures an angle without adding anything to the drawing.",
             .steps = {"Press on the vertex, and drag along one leg.", "Click a point on the other leg."},
             .keys = {"Hold Shift to constrain the angle.",
                      "Press Tab to type the angle. A point then marks it.",
                      "Press on an ellipse with Alt held to measure around it. For a circle seen at an "
                      "angle, this is the true angle."}},
});

} // namespace
