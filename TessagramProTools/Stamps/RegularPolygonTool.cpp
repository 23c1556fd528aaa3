// Places nuts and bolt heads of a fixed size, or draws regular polygons of any size.

#include "Strokeworks/TGStrokeworks.h"
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/SampleDrawing.h"
#include "TessagramPro/Feedback/ShowTips.h"
#include "TessagramPro/Feedback/ToolColors.h"
#include "TessagramPro/Icons/ToolIcon.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Settings/FirstValues.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "TessagramPro/Tools/Polygons/RegPolyDraw.h"
#include "TessagramPro/Tools/Polygons/RegularPolygon.h"
#include "Tessagramdb/DB/TGDB.h"

namespace {

// The choices that the press, the preview, the dock and the options dialog share through one
// global record. A change made in one place is therefore what the next click uses.
struct RgPlyChoiceRec : SettingsRecord<RgPlyChoiceRec>
{
    // The preview converts this length with ScaleToLocal before drawing, while the tip beside the
    // pointer gets it unconverted. Convert it once at the point of use, and never store a
    // converted value here.
    double TheDia = 54;
    short NbrSides = 6;
    bool FlipPoly = false;
    bool PolyByDia = false; ///< true: size from corner to corner, false: across flats

    // The strings are the names under which the values are stored, so renaming one loses what
    // users have saved. Three is the lower bound for the sides because no polygon has fewer.
    void Keys(SettingKeys& key)
    {
        key.AboveZero("TheDia", TheDia);
        key("NbrSides", NbrSides, 3);
        key("FlipPoly", FlipPoly);
        key("PolyByDia", PolyByDia);
    }
};
RgPlyChoiceRec gRgPlyChoices;
ToolModeRec gRegPolyTMode; ///< 0: fixed size, 1: size set by the pointer
const StoredSetting kStored("RgPlyChoices", gRgPlyChoices);
FirstValues gFirst("RgPlyChoices", {OnPaper(gRgPlyChoices.TheDia)});
const StoredSetting kStoredMode("RgPlyMode", gRegPolyTMode, 1);

// Mode 1 leaves out TheDia, since the drag sets the size. The two classes take their last two
// flags in opposite order: RegPolyDraw wants PolyByDia first, FixedRegularPolyDraw wants FlipPoly
// first. Both are bool, so a swap would compile without a word.
bool PlaceRegPoly(TGPtr<TGDB> db, TGPoint click)
{
    const RgPlyChoiceRec& set = gRgPlyChoices;
    if (gRegPolyTMode.TheMode() == 1)
        return RegPolyDraw(db, set.NbrSides, set.PolyByDia, set.FlipPoly).ToolDraw(click);
    return FixedRegularPolyDraw(db, set.TheDia, set.NbrSides, set.FlipPoly, set.PolyByDia).ToolDraw(click);
}

/// Returns the circle that the size refers to, and the polygon inside or around it.
std::array<TGObject, 2> PolygonInCircle(TGPoint center, double size)
{
    // The size is a diameter, so the circle gets half of it and the polygon all of it. With size
    // 54 the radius is 27. A hexagon measured across flats then lies around the circle and is
    // about 62.4 from corner to corner; measured by corners, it lies inside and is 54.
    const RgPlyChoiceRec& set = gRgPlyChoices;
    TGObject circle;
    GetCircleObj(center, size / 2, circle);
    // The guideline color sets the circle apart from the polygon, which keeps its own pen.
    circle.SetPenColor(KFernGuideline().ColorRef());
    return {circle, RegularPolygon(set.NbrSides, set.PolyByDia, size).GetObj(set.FlipPoly, center)};
}

void UpdateRegPolyTool(TGPtr<TGDB> db, TGStrokeworks* env)
{
    // When the pointer sets the size, there is nothing to show before the press.
    if (gRegPolyTMode.TheMode() != 0)
        return;
    for (const TGObject& part : PolygonInCircle(db->UnsnappedPt(), ScaleToLocal(db, gRgPlyChoices.TheDia)))
        FrameItem(env, part);
    ShowTipsLength(db, env->Context(), nullptr, gRgPlyChoices.TheDia, db->UnsnappedPt());
}

const ProceduralTool kRegularPolygonTool({
    .id = fwRegularPolygonToolID,
    .name = "Regular Polygon, Fixed",
    .tip = "Drag a polygon from its center or, with Fixed Size, click to place it. Alt while dragging "
           "rotates it by half a side, Shift rotates it with the pointer.",
    .row = ToolRow::polygons,
    .place = 3,
    .icon = DrawRegPolygonIcon,
    .properties = kToolKeepsShiftClicks | kToolDrawsAreas,
    .capabilities = kControlsOfAShape,
    .mode = &gRegPolyTMode,
    .press = PlaceRegPoly,
    .style = &gNormalLineToolNum,
    .givesStyleBack = true,
    .preview = UpdateRegPolyTool,
    .dock =
        [] {
            return std::vector{ToolDock::Segments(kInteractiveFixed, ToolMode(gRegPolyTMode)),
                               ToolDock::Number(gRgPlyChoices.NbrSides),
                               ToolDock::Segments(kByFlats, gRgPlyChoices.PolyByDia)};
        },
    .options =
        [](FWDialog& dialog) {
            RgPlyChoiceRec& set = dialog.Edit(gRgPlyChoices);
            // Half of the smaller side leaves room for corners outside the circle. In a square of
            // 120 the size is 60 and the radius 30, and a triangle measured across flats reaches
            // 60 from the center, just to the edge.
            dialog.Sample({120, 120}, [](Platform::GraphicsContext&, const QRectF& bounds) {
                const double size = std::min(bounds.width(), bounds.height()) / 2;
                for (const TGObject& part : PolygonInCircle(bounds.center(), size))
                    NSFrameItem(part);
            });
            dialog.Segments("Draw:", InteractiveFixedBtn, ToolMode(dialog.Edit(gRegPolyTMode)));
            dialog.Whole({"mSidesText", "Sides:"}, set.NbrSides, 3);
            dialog.Segments("Measured:", ByFlatsBtn, set.PolyByDia);
            // Two fields edit the same TheDia, and only the one whose label fits PolyByDia is
            // visible. The loop variable is captured by value because the condition is evaluated
            // after the loop has ended.
            for (const bool byDiameter : {false, true})
                dialog
                    .GlobalLength(byDiameter ? FWName("mDiameterText", "Diameter:")
                                             : FWName("mSizeText", "Size:"),
                                  set.TheDia, LengthSign::aboveZero)
                    .VisibleWhen([&set, byDiameter] { return set.PolyByDia == byDiameter; })
                    .EnabledWhen([] { return gRegPolyTMode.TheMode() == 0; });
            dialog.check({"mFlipBtn", "Rotated by half a side"}, set.FlipPoly);
        },
    .help = {.purpose = "Places nuts and bolt heads by their size across flats, or draws regular polygons.",
             .steps = {"At the bottom of the window, choose whether the size is fixed.",
                       "Click the center, or press there and drag to a side or a corner."},
             .keys = {"Press Alt while dragging to rotate the polygon by half a side.",
                      "Hold Shift while dragging to rotate the polygon with the pointer.",
                      "Tap Shift to switch between the set size and following the pointer."}},
});

} // namespace
