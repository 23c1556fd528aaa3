/*
 * Connects the tool for smooth polygons with the editor that does the work. Three small functions
 * and a conversion are bundled in kBSpline, and the tool passes its presses and hovers on to that
 * bundle. Each drawing or edit creates its own ComplexBSpline, so nothing is remembered here
 * between two clicks.
 */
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

// Looks at the base, so an object of another type also qualifies if its base is a smooth polygon.
bool CanBSplineEdit(const TGObject& object)
{
    return BaseOf(object).ObjectType() == TGObjectType::smooth;
}

bool EditSmooth(TGPtr<TGDB> db, TGPoint click, const TGObjectSpec& object)
{
    return ComplexBSpline(db).ReshapeObj(click, object);
}

// The entries go by position: draw, test, edit, convert, then the hint. As a constant it is ready
// before kBSplineTool is constructed.
constexpr OutlineTool kBSpline{
    DrawSmooth, CanBSplineEdit, EditSmooth, OfBase<ConvertedToSmooth>,
    "Works on smooth polygons. Alt+Shift-click a polygon or a path to convert it to one"};

// Press and Hover need the bundle they are called on, so small lambdas wrap them; SetCursor is
// static and can be given directly.
const ProceduralTool kBSplineTool({
    .id = fwBSplineToolID,
    .name = "Smooth Polygon, Steered",
    .tip = "Click [the first point], then [the other points that steer the curve; the first one closes it, a "
           "second click on the last ends it]. Alt-click edits a smooth polygon, Alt+Shift-click makes one.",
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
        {.purpose = "Draws a smooth curve that points beside it pull into shape.",
         .steps = {"Click the points; the curve follows at once.", "Drag a point to change what is drawn.",
                   "Click the first point to close the curve, or the last one again to end it."},
         .keys = {"Shift holds the angle from the point before.",
                  "Alt-click a smooth polygon to edit its points: click beside it to add one at a selected "
                  "end, Alt-click the curve to add one there, Delete removes those that are selected.",
                  "Alt+Shift-click turns a polygon, a path or a spline into a smooth polygon.",
                  "Ctrl+Z takes back one point after the other."}},
});

} // namespace
