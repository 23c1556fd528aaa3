#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Operations/SplineObjects.h"
#include "TessagramPro/Runtime/OutlineTool.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Tools/Nodes/ComplexSpline.h"
#include "TessagramPro/Tools/Nodes/LinkedPaths.h"
#include "TessagramPro/Tools/Nodes/PolygonConversions.h"
#include "TessagramPro/Tools/Nodes/SplineKind.h"
#include "TessagramPro/Tools/Offsets/LinkedOffsets.h"
#include "Tessagramdb/DB/TGDB.h"

namespace {

const StoredSetting kStored("SplineSet", gSpline);

bool DrawSpline(TGPtr<TGDB> db, TGPoint click)
{
    return ComplexSpline(db, gSpline).ToolDraw(click);
}

bool CanSplineEdit(const TGObject& object)
{
    return IsSplineID(&BaseOf(object));
}

bool EditSpline(TGPtr<TGDB> db, TGPoint click, const TGObjectSpec& object)
{
    return ComplexSpline(db, gSpline).ReshapeObj(click, object);
}

/// A spline takes over the settings of the tool.
TGObject ConvertedToSpline(const TGObject& source)
{
    TGObject spline;
    if (source.WhatObjInSet(TGObjectType::poly, TGObjectType::smooth))
        ConvertPolyToSpline(gSpline, source, spline);
    else if (IsSplineID(&source) && !source.GroupList().empty())
        ConvertPolyToSpline(gSpline, UnsmoothBezToPoly(source.GroupList()[0]), spline);
    return spline;
}

constexpr OutlineTool kSpline{DrawSpline, CanSplineEdit, EditSpline, OfBase<ConvertedToSpline>,
                              "Works on splines. Alt+Shift-click a polygon to convert it to one"};

void SplineOptions(FWDialog& dialog)
{
    static const FormChoices kEnds = {"Free", "Corner", "With a handle"};
    auto& set = dialog.Edit(gSpline);
    dialog.choice({"type", "Type:"}, {"Skewed", "Standard", "Simple"}, set.SplineType);
    dialog.choice({"start", "Start:"}, kEnds, set.EndEffect1);
    dialog.choice({"end", "End:"}, kEnds, set.EndEffect2);
    dialog.check({"squeeze", "Tight at acute corners"}, set.SqzCnrs);
}

const ProceduralTool kSplineTool({
    .id = fwSplineToolID,
    .name = "Spline",
    .tip = "Click [the first point], then [the other points that the curve runs through; the first one "
           "closes it, a second click on the last ends it]. Alt-click edits a spline, Alt+Shift-click makes "
           "one of a polygon. Ungroup makes it a Bezier curve.",
    .row = ToolRow::pens,
    .place = 2,
    .image = ":/TessagramPro/Tools/Spline.svg",
    .properties = kToolDrawsAreas | kToolKeepsShiftClicks,
    .capabilities = TGPickboardItem::kAllCapabilities,
    .start = [] { InstallSplineMethods(); },
    .press = [](TGPtr<TGDB> db, TGPoint click) { return kSpline.Press(db, click); },
    .reshape = [](TGPtr<TGDB> db,
                  const TGObjectSpec& spline) { return EditSpline(db, db->SnappedPt(), spline); },
    .reshapes = [](const TGObject& object) { return IsSplineID(&object); },
    .hover = [](TGPtr<TGDB> db, bool active) { kSpline.Hover(db, active); },
    .cursor = OutlineTool::SetCursor,
    .options = SplineOptions,
    .help = {.purpose = "Draws a smooth curve through points, such as a contour or the edge of a road.",
             .steps = {"Click the points; Tab takes typed coordinates.",
                       "Drag a point to change what is drawn.",
                       "Click the first point to close the curve, or the last one again to end it."},
             .keys = {"Shift holds the angle from the point before.",
                      "Alt-click a spline to edit its points: click beside it to add one at a selected end, "
                      "Alt-click the curve to add one there, Delete removes those that are selected.",
                      "Alt+Shift-click turns a polygon into a spline, and gives a spline the tool's options.",
                      "Ctrl+Z takes back one point after the other."}},
});

} // namespace
