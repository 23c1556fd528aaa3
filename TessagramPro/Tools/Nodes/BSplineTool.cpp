#include "TessagramPro/Runtime/OutlineTool.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Tools/Nodes/ComplexPoly.h"
#include "TessagramPro/Tools/Nodes/LinkedPaths.h"
#include "TessagramPro/Tools/Nodes/PolygonConversions.h"
#include "TessagramPro/Tools/Offsets/LinkedOffsets.h"

namespace {

bool DrawSmooth(TGPtr<TGDB> db, TGPoint click)
{
    return ComplexBSpline(db).ToolDraw(click);
}

bool CanBSplineEdit(const TGObject& object)
{
    return BaseOf(object).ObjectType() == TGObjectType::smooth;
}

bool EditSmooth(TGPtr<TGDB> db, TGPoint click, const TGObjectSpec& object)
{
    return ComplexBSpline(db).ReshapeObj(click, object);
}

constexpr OutlineTool kBSpline{
    DrawSmooth, CanBSplineEdit, EditSmooth, OfBase<ConvertedToSmooth>,
    "Works on smooth polygons. Alt+Shift-click a polygon or a path to convert it to one"};

const ProceduralTool kBSplineTool({
    .id = fwBSplineToolID,
    .name = "Smooth Polygon, Steered",
    .tip =
        "Click [the first point], then [more points to shape the curve, and finish on the first point or "
        "with a double click]. Alt-click edits a smooth polygon, Alt+Shift-click converts an object to one.",
    .row = ToolRow::pens,
    .place = 3,
    .image = ":/TessagramPro/Tools/SteeredPolygon.svg",
    .properties = kToolDrawsAreas | kToolKeepsShiftClicks,
    .capabilities = TGPickboardItem::kAllCapabilities,
    .press = [](TGPtr<TGDB> db, TGPoint click) { return kBSpline.Press(db, click); },
    .style = &gNormalLineToolNum,
    .givesStyleBack = true,
    .hover = [](TGPtr<TGDB> db, bool active) { kBSpline.Hover(db, active); },
    .cursor = OutlineTool::SetCursor,
    .help =
        {.purpose = "Draws a smooth curve that is shaped by points beside it.",
         .steps = {"Click the points; the curve follows them.", "Drag a point to change the curve.",
                   "Click the first point to close the curve, or the last point again to finish."},
         .keys =
             {"Shift constrains the angle from the previous point.",
              "Alt-click a smooth polygon to edit it: click beside it to add a point at the selected end, "
              "Alt-click the curve to add a point there, press Delete to remove the selected points.",
              "Alt+Shift-click a polygon, a path or a spline to convert it to a smooth polygon.",
              "Ctrl+Z undoes one point at a time."}},
});

} // namespace
