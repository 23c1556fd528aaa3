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

ToolModeRec g2DOvalToolMode;
const StoredSetting kMode("OvalToolMode", g2DOvalToolMode, 0);

class OvalDraw : public RectDraw
{
public:
    using RectDraw::RectDraw;

private:
    void InitOurObject() override
    {
        ourObject = TGObject(TGObjectType::oval);
        ApplyToolAttributesToObject(ourObject);
    }
    void SetUpOurEditWindow(FernEdit& edit) const override
    {
        edit.SetUpTwoLengthsPlusAreaPerimeter(GetTessagramProLocalizedCStr255(u"Edit - Ellipse"_qs));
    }
    void ShowOurRectInfo(double pressTime, FernEdit& edit) const override
    {
        ShowOvalInfoPlusAreaPerimeter(pressTime, edit, ourObject);
    }
};

const ProceduralTool kOvalTool({
    .id = fwEllipseToolID,
    .name = "Oval, Center Line",
    .tip = "Drag from corner to corner; Alt on the way starts from the center, Shift makes a circle. A "
           "button at the bottom of the sheet draws about a center line instead.",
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
    .help = {.purpose = "Draws an oval in its frame, or about its long axis at any turn.",
             .steps = {"Choose at the bottom of the sheet: from corner to corner, or about a center line.",
                       "Drag from corner to corner. For the other way drag the center line, then click half "
                       "the width beside it."},
             .keys = {"Tap Alt on the way: the first point is the center.",
                      "Shift makes a circle, or holds the angle of the center line.", "Tab: type the size.",
                      "A short tap on Shift before drawing changes between the two ways.",
                      "Alt+Shift-click a rectangle or an arc to turn it into an oval."}},
});

} // namespace
