/*
 * Provides an oval tool with two ways to draw: OvalDraw goes from corner to corner, RtOvalDrawCL
 * along a center line. A press goes through DrawOrConvert first, which may convert an object
 * instead, and then through DrawInMode, which chooses the class by the current mode.
 */
#include "TessagramPro/Icons/ToolIcon.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Tools/Rectangles/RectDraw.h"
#include "TessagramPro/Tools/Rectangles/RectTools.h"
#include "TessagramPro/Tools/Rectangles/RtRectForms.h"
#include "TessagramPro/Typing/ReadOuts.h"
#include "Tessagramdb/Operations/StoreObjects.h"

namespace {

// The stored setting, the dock's segments, the tool's record and DrawInMode all use this one
// variable, so a choice in the dock decides how the next press draws.
ToolModeRec g2DOvalToolMode;
const StoredSetting kMode("OvalToolMode", g2DOvalToolMode, 0);

// Leaves the drag to RectDraw and replaces the object, the title of the edit bar and its readings.
class OvalDraw : public RectDraw
{
public:
    using RectDraw::RectDraw;

private:
    void InitOurObject() override
    {
        // Sets the type and the attributes but no frame, which has to come from the drag in
        // RectDraw.
        ourObject = TGObject(TGObjectType::oval);
        ApplyToolAttributesToObject(ourObject);
    }
    void SetUpOurEditWindow(FernEdit& edit) const override
    {
        edit.SetUpTwoLengthsPlusAreaPerimeter(GetTessagramProLocalizedCStr255(u"Edit - Ellipse"_qs));
    }
    void ShowOurRectInfo(double pressTime, FernEdit& edit) const override
    {
        // Reads ourObject instead of the points, so the object must be up to date before the bar
        // is refreshed.
        ShowOvalInfoPlusAreaPerimeter(pressTime, edit, ourObject);
    }
};

// The order of OvalDraw and RtOvalDrawCL decides which mode draws which way. Swapping them would
// make the dock's labels name the wrong one.
const ProceduralTool kOvalTool({
    .id = fwEllipseToolID,
    .name = "Oval, Center Line",
    .tip = "Drag from corner to corner; Alt while dragging draws from the center, Shift makes a circle. To "
           "draw along a center line instead, choose By Center Line at the bottom of the window.",
    .row = ToolRow::circles,
    .place = 5,
    .icon = DrawOvalIcon,
    .properties = kToolDrawsAreas | kToolKeepsShiftClicks,
    .capabilities = kControlsOfAShape,
    .mode = &g2DOvalToolMode,
    .press = DrawOrConvert<DrawInMode<g2DOvalToolMode, OvalDraw, RtOvalDrawCL>, DoConvertToOval>,
    .style = &gNormalLineToolNum,
    .givesStyleBack = true,
    .cursor = SetDrawOrConvertCursor,
    .dock = [] { return std::vector{ToolDock::Segments(kOvalDrawMode, ToolModeStd(g2DOvalToolMode))}; },
    .help = {.purpose = "Draws an oval in its frame, or along a center line at any angle.",
             .steps = {"At the bottom of the window, choose By Corners or By Center Line.",
                       "Drag from corner to corner. With By Center Line, drag the center line, then click "
                       "half the width away from it."},
             .keys = {"Tap Alt while dragging to draw from the center.",
                      "Shift makes a circle, or constrains the angle of the center line.",
                      "Press Tab to type the size.",
                      "Tap Shift before drawing to switch between By Corners and By Center Line.",
                      "Alt+Shift-click a rectangle or an arc to convert it to an oval."}},
});

} // namespace
