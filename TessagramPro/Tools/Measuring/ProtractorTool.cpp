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
        return true;
    }
}

const ProceduralTool kProtractorTool({
    .id = TGUUID::Literal("e3c1f6a8-9d2b-47d4-8a35-6f0e1b7c5d20"),
    .name = "Protractor",
    .tip = "Click [the apex], [a point on one side], then [a point on the other side]. Alt measures round an "
           "ellipse or an arc that you press on.",
    .row = ToolRow::measure,
    .place = 2,
    .icon = DrawProtractorIcon,
    .type = TGToolType::worksOnSelection,
    .press = DoProtractorTool,
    .activate = [](bool) { Last().Forget(); },
    .preview = [](TGPtr<TGDB> db, TGStrokeworks* env) { Last().Draw(db, env, DrawMeasuredAngle); },
    .cursor =
        [] {
            SetToolCursor(GetModKeys() == kOptionOnly ? Fernworks::targetCsr() : Fernworks::ctrRotation());
        },
    .help =
        {.purpose = "Reads an angle off the drawing, and leaves nothing in it.",
         .steps = {"Press on the apex and drag along the first side.", "Click on the second side."},
         .keys = {"Hold Shift to keep to the allowed angles.",
                  "Press Tab to type the angle; a point then marks it.",
                  "Hold Alt and press on an ellipse to measure round it: the true angle of a circle that is "
                  "drawn aslant."}},
});

} // namespace
