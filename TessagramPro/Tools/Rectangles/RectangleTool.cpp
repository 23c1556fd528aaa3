#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Tools/Rectangles/CrissCross.h"
#include "TessagramPro/Tools/Rectangles/RectDraw.h"
#include "TessagramPro/Tools/Rectangles/RectTools.h"
#include "TessagramPro/Tools/Rectangles/RtRectForms.h"

namespace {

enum aCrissCrossMode : qint32 { kPlainRect, kOneDiagonal, kBothDiagonals };

ToolModeRec g2DRectToolMode;
aCrissCrossMode g2DCrissCrossRect = kPlainRect;
const StoredSetting kMode("RectToolMode", g2DRectToolMode, 0);
const StoredSetting kCrissCross("CrissCrossRect", g2DCrissCrossRect, kPlainRect, kBothDiagonals);

class FernRectDraw : public RectDraw
{
public:
    using RectDraw::RectDraw;

private:
    TGObject Crossed() const
    {
        return g2DCrissCrossRect == kPlainRect
                   ? ourObject
                   : RectToCrissCross(g2DCrissCrossRect == kOneDiagonal, ourObject);
    }
    void DrawOurObject() override { DrawObj(mDB, mBuffer, Crossed(), kStrokeDraw); }
    void PlaceOurObject(bool unselected) override
    {
        ourObject = Crossed();
        RectDraw::PlaceOurObject(unselected);
    }
};

bool DrawsByCorners()
{
    return g2DRectToolMode.TheMode() == 0;
}

/// A press on the dimmed button changes nothing.
SegmentBinding Diagonals()
{
    return {[] { return short(g2DCrissCrossRect); },
            [](short segment) {
                if (DrawsByCorners())
                    g2DCrissCrossRect = aCrissCrossMode(segment);
            }};
}

const ProceduralTool kRectangleTool({
    .id = fwRectangleToolID,
    .name = "Rectangle, Crossed",
    .tip = "Drag from corner to corner; Alt on the way starts from the center, Shift makes a square. The "
           "buttons at the bottom of the sheet add diagonals, or draw about a center line.",
    .row = ToolRow::rectangles,
    .place = 1,
    .image = ":/TessagramPro/Tools/RectangleCrossed.svg",
    .properties = kToolDrawsAreas | kToolKeepsShiftClicks,
    .capabilities = kControlsOfAShape,
    .mode = &g2DRectToolMode,
    .press = DrawOrConvert<DrawInMode<g2DRectToolMode, FernRectDraw, RtRectDrawCL>, DoConvertToRect>,
    .style = &gNormalLineToolNum,
    .givesStyleBack = true,
    .cursor = SetDrawOrConvertCursor,
    .dock =
        [] {
            return std::vector{ToolDock::Segments(kRectDrawMode, ToolModeStd(g2DRectToolMode)),
                               ToolDock::Segments(kRectCrissCross, Diagonals()).EnabledWhen(DrawsByCorners)};
        },
    .help = {.purpose = "Draws openings and shafts, which are crossed by diagonals, and beams and footings, "
                        "which lie on both sides of a center line.",
             .steps = {"Choose at the bottom of the sheet: from corner to corner, with no, one or two "
                       "diagonals, or about a "
                       "center line.",
                       "Drag from corner to corner. For the other way drag the center line, then click half "
                       "the width beside it."},
             .keys = {"Tap Alt on the way: the first point is the center.",
                      "Shift makes a square, or holds the angle of the center line.", "Tab: type the size.",
                      "A short tap on Shift before drawing changes between the two ways.",
                      "Alt+Shift-click an oval or a round rectangle to turn it into a rectangle."}},
});

} // namespace
