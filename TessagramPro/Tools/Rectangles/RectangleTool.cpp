/*
 * Defines the rectangle tool, its two settings and the class that adds diagonals. A press reaches
 * DrawInMode, which picks drawing by corners or along a center line from the current mode. By
 * corners, the rectangle is tracked as a plain one, and the diagonals are derived from it for
 * display and once more for placing.
 */
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Tools/Rectangles/CrissCross.h"
#include "TessagramPro/Tools/Rectangles/RectDraw.h"
#include "TessagramPro/Tools/Rectangles/RectTools.h"
#include "TessagramPro/Tools/Rectangles/RtRectForms.h"

namespace {

// These numbers are what the setting below holds, and it is given the first and the last of them,
// so a new value or another order affects it, too.
enum aCrissCrossMode : qint32 { kPlainRect, kOneDiagonal, kBothDiagonals };

// DrawInMode takes this variable as a template argument, which requires static storage, and reads
// it at each press.
ToolModeRec g2DRectToolMode;
aCrissCrossMode g2DCrissCrossRect = kPlainRect;
const StoredSetting kMode("RectToolMode", g2DRectToolMode, 0);
const StoredSetting kCrissCross("CrissCrossRect", g2DCrissCrossRect, kPlainRect, kBothDiagonals);

class FernRectDraw : public RectDraw
{
public:
    using RectDraw::RectDraw;

private:
    // Returns a new group and leaves ourObject alone, since the next step of tracking sets the
    // corners of that rectangle again.
    TGObject Crossed() const
    {
        return g2DCrissCrossRect == kPlainRect
                   ? ourObject
                   : RectToCrissCross(g2DCrissCrossRect == kOneDiagonal, ourObject);
    }
    void DrawOurObject() override { DrawObj(mDB, mBuffer, Crossed(), kStrokeDraw); }
    void PlaceOurObject(bool unselected) override
    {
        // Replacing the rectangle is possible here because tracking has ended. The base class then
        // places whatever ourObject holds, be it a rectangle or a group.
        ourObject = Crossed();
        RectDraw::PlaceOurObject(unselected);
    }
};

// The buttons for diagonals depend on this, because FernRectDraw applies them and runs in mode 0
// only.
bool DrawsByCorners()
{
    return g2DRectToolMode.TheMode() == 0;
}

const ProceduralTool kRectangleTool({
    .id = fwRectangleToolID,
    .name = "Rectangle, Crossed",
    .tip =
        "Drag from corner to corner; Alt while dragging draws from the center, Shift makes a square. To add "
        "diagonals, or to draw along a center line instead, use the buttons at the bottom of the window.",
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
            return std::vector{
                ToolDock::Segments(kRectDrawMode, ToolModeStd(g2DRectToolMode)),
                ToolDock::Segments(kRectCrissCross, g2DCrissCrossRect).EnabledWhen(DrawsByCorners)};
        },
    .help = {.purpose =
                 "Draws openings and shafts with diagonals, and beams and footings along a center line.",
             .steps = {"At the bottom of the window, choose By Corners or By Center Line, and no, one or two "
                       "diagonals.",
                       "Drag from corner to corner. With By Center Line, drag the center line, then click "
                       "half the width away from it."},
             .keys = {"Tap Alt while dragging to draw from the center.",
                      "Shift makes a square, or constrains the angle of the center line.",
                      "Press Tab to type the size.",
                      "Tap Shift before drawing to switch between By Corners and By Center Line.",
                      "Alt+Shift-click an oval or a round rectangle to convert it to a rectangle."}},
});

} // namespace
