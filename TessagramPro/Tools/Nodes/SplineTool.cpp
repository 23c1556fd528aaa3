/*
 * Provides the tool that draws, edits and converts splines. All three use the settings in gSpline,
 * which the options dialog edits and kStored keeps under its key. A press goes to kSpline, which
 * holds the functions for drawing, for testing and editing an object, and for converting one.
 * Drawing and editing each create a ComplexSpline for that one operation.
 */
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
    // Tests the base of the object, whereas `reshapes` in the tool's definition tests the object
    // itself.
    return IsSplineID(&BaseOf(object));
}

bool EditSpline(TGPtr<TGDB> db, TGPoint click, const TGObjectSpec& object)
{
    return ComplexSpline(db, gSpline).ReshapeObj(click, object);
}

/// Converts to a spline with the settings of the tool. This also updates the settings of an existing spline.
TGObject ConvertedToSpline(const TGObject& source)
{
    // Stays as constructed if the source is neither a polygon or smooth object nor a spline with a
    // curve.
    TGObject spline;
    // The conversion starts from a polygon. The curve of an existing spline is therefore turned
    // back into one first, which is how a spline gets the tool's current settings. The group is
    // tested for members before the first one is read.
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
    // Both ends share these choices. The dialog gets only the labels and the field, so the
    // position in the list has to match the value of the setting: reordering the labels would
    // change what they select.
    static const FormChoices kEnds = {"Free", "Corner", "With a handle"};
    auto& set = dialog.Edit(gSpline);
    dialog.choice({"type", "Type:"}, {"Skewed", "Standard", "Simple"}, set.SplineType);
    dialog.choice({"start", "Start:"}, kEnds, set.EndEffect1);
    dialog.choice({"end", "End:"}, kEnds, set.EndEffect2);
    dialog.check({"squeeze", "Tight at acute corners"}, set.SqzCnrs);
}

// Designated initializers must follow the order in which the fields are declared. `start`
// registers the methods of spline objects. `reshape` gets no click, so it passes the snapped
// point, and goes straight to EditSpline instead of through kSpline.
const ProceduralTool kSplineTool({
    .id = fwSplineToolID,
    .name = "Spline",
    .tip = "Click [the first point], then [more points for the curve to pass through, and finish on the "
           "first point or with a double click]. Alt-click edits a spline, Alt+Shift-click converts a "
           "polygon to one. Ungroup converts a spline to a Bezier curve.",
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
    .help =
        {.purpose = "Draws a smooth curve through points, such as a contour or the edge of a road.",
         .steps = {"Click the points, or press Tab to type their coordinates.",
                   "Drag a point to change the curve.",
                   "Click the first point to close the curve, or the last point again to finish."},
         .keys =
             {"Shift constrains the angle from the previous point.",
              "Alt-click a spline to edit it: click beside it to add a point at the selected end, Alt-click "
              "the curve to add a point there, press Delete to remove the selected points.",
              "Alt+Shift-click a polygon to convert it to a spline, or a spline to apply the tool's options.",
              "Ctrl+Z undoes one point at a time."}},
});

} // namespace
