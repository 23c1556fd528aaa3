/*
 * Registers a tool that draws a spiral with the gesture of SpiralDraw. Each press makes a
 * temporary SpiralLineDraw, which starts with the number of turns in the settings and lives until
 * ToolDraw returns. Showing and placing both build the spiral anew with SetSpiral from the current
 * points, angle and settings, so the placed object follows the same rules as the one shown.
 */
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Icons/ToolIcon.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Tools/Freehand/SpiralJob.h"
#include "Tessagramdb/DB/TGDB.h"

namespace {

aSpiralRec gSpiralSet;
const StoredSetting kStored("Spiral", gSpiralSet);

class SpiralLineDraw : public SpiralDraw
{
public:
    // The base class turns the number into degrees, so the default of 3 turns starts the gesture
    // at 1080.
    explicit SpiralLineDraw(TGPtr<TGDB> db) : SpiralDraw(db, gSpiralSet.NbrWinds) {}

private:
    // The amount of turning comes from mTotalAngle, not from NbrWinds. SetSpiral takes just the
    // inner radius, the kind and the choice of curve or polygon from the settings.
    TGObject OurSpiral() const { return SetSpiral(mDB, mOuter, mCentre, mTotalAngle, gSpiralSet); }
    void DrawOurSpiral(TGStrokeworks* env) override { DrawObj(mDB, env, OurSpiral(), kStrokeDraw); }
    bool PlaceOurSpiral() override { return PlaceDrawnObject(mDB, OurSpiral(), false); }
};

const ProceduralTool kSpiralTool({
    .id = TGUUID::Literal("5b0d1b5e-6c1f-4d0a-8a57-2d4f6e90c311"),
    .name = "Spiral",
    .tip = "[Click the center]. [Click the outer end]. [Move around the center, once for each turn, and "
           "click]. Shift while dragging constrains the angle.",
    .row = ToolRow::pens,
    .place = 6,
    .icon = DrawSpiralTlIcon,
    .capabilities = kControlsOfALine,
    .press = [](TGPtr<TGDB> db, TGPoint click) { return SpiralLineDraw(db).ToolDraw(click); },
    .options =
        [](FWDialog& dialog) {
            aSpiralRec& set = dialog.Edit(gSpiralSet);
            dialog.radio({"mFormBtns", "Turns:"},
                         {{"Evenly spaced", false}, {"Closer toward the center", true}}, set.Logarithmic);
            AskForTurnsAndInnerRadius(dialog, set.NbrWinds, set.TrueInnerRadius);
            dialog.check({"mBezierBtn", "Place as a smooth curve"}, set.ToBezier);
        },
    .help = {.purpose = "Draws scrolls, springs and the stringers of spiral stairs.",
             .steps = {"Press at the center, and drag to the outer end, or click both.",
                       "Move the pointer around the center. Each time around adds or removes a turn.",
                       "Click when it looks right."},
             .keys = {"Press Tab to type the distance to the outer end, then the number of turns.",
                      "In the options, choose the inner radius and the kind of spiral."}},
});

} // namespace
