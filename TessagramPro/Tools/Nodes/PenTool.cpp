/*
 * Defines the pen: its entry as a tool, its options and help, and the functions that start
 * drawing, editing or converting. Presses and hovering go from kPenTool to kPen, which holds those
 * functions; drawing and editing then run in a ComplexPen made for that one call. The options
 * dialog edits the same gPenToolSettings that are handed to each ComplexPen.
 */
#include "TessagramPro/Geometry/NormalsAndTangents.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/OutlineTool.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Tools/Nodes/ComplexPen.h"
#include "TessagramPro/Tools/Nodes/LinkedPaths.h"
#include "Tessagramdb/DB/TGDB.h"

namespace {

const StoredSetting kStored("PenSets", gPenToolSettings);

/// A path that starts perpendicular or tangent to an object starts exactly on it.
TGPoint StartOfPath(TGPtr<TGDB> db, TGPoint click)
{
    TGObject object;
    // The tangent pick is only tried if the perpendicular one fails. Whichever succeeds supplies
    // the object for the next line.
    if (PickaPerpObject(db, click, object) || PickaTangentObject(db, click, object))
        return TangentNear(click, object).p1;
    // Runs while the SnapSetter of DrawPath is alive, so the pen's own snap settings must already
    // be in place.
    return db->SnapOrGridPt(click);
}

/// The pen only snaps if its own settings say so.
bool DrawPath(TGPtr<TGDB> db, TGPoint click)
{
    // Needs a name: a temporary would be gone at the end of the line, before the path is drawn.
    const SnapSetter snaps(gPenToolSettings.GridSnapOn, gPenToolSettings.ObjectSnapOn);
    // Goes back to the unsnapped click, so that the start is snapped by the pen's settings alone.
    return ComplexPen(gPenToolSettings, db).ToolDraw(StartOfPath(db, UnsnappedClick(db, click)));
}

bool EditAPath(TGPtr<TGDB> db, TGPoint click, const TGObjectSpec& object)
{
    const SnapSetter snaps(gPenToolSettings.GridSnapOn, gPenToolSettings.ObjectSnapOn);
    return ComplexPen(gPenToolSettings, db).ReshapeObj(click, object);
}

TGObject ConvertedToPath(const TGObject& source)
{
    TGObject path = source.Copy();
    // A Bezier object needs no conversion and gives an empty object, just like one that BecomePath
    // can't convert. The source is never changed, as only the copy is passed on.
    return source.ObjectType() != TGObjectType::bez && BecomePath(path) ? path : TGObject();
}

constexpr OutlineTool kPen{DrawPath, CanPenEdit, EditAPath, OfBase<ConvertedToPath>,
                           "Works on lines, shapes and curves"};

// The callbacks capture nothing and use kPen, which is constexpr and therefore ready before this
// object is constructed at startup.
const ProceduralTool kPenTool({
    .id = fwPenToolID,
    .name = "Pen",
    .tip = "Click for corners, drag for curves, and finish with Return. To close the path, drag one end onto "
           "the other. Alt-click edits the nodes of any outline, Alt+Shift-click converts it to a path. To "
           "snap, turn that on in the options.",
    .row = ToolRow::pens,
    .place = 1,
    .image = ":/TessagramPro/Tools/Pen.svg",
    .properties = kToolDrawsAreas | kToolKeepsShiftClicks,
    .capabilities = TGPickboardItem::kAllCapabilities,
    .press = [](TGPtr<TGDB> db, TGPoint click) { return kPen.Press(db, click); },
    .hover = [](TGPtr<TGDB> db, bool active) { kPen.Hover(db, active); },
    .cursor = OutlineTool::SetCursor,
    .options =
        [](FWDialog& dialog) {
            // Must stay a reference, or the check boxes would be tied to a local copy that ends
            // with this function.
            auto& set = dialog.Edit(gPenToolSettings);
            dialog.check({"gridSnap", "Snap to the grid"}, set.GridSnapOn);
            dialog.check({"objectSnap", "Snap to objects"}, set.ObjectSnapOn);
            dialog.check({"allControls", "Show the control points of all nodes"}, set.ShowAllHdls);
            dialog.check({"keepDirection", "Shift keeps the direction of a control point"}, set.SnapToExist);
        },
    .help =
        {.purpose = "Draws curves and corners, and edits the nodes of any outline.",
         .steps = {"Click where a corner goes. For a curve, press where the node goes, and drag in the "
                   "direction of the curve.",
                   "Drag nodes, control points and segments to move them. The path continues from the "
                   "selected end.",
                   "Drag one end onto the other to close the path.",
                   "Press Return to finish, or Escape to cancel."},
         .keys =
             {"Alt-click a segment to add a node, a node to switch between corner and curve, or a control "
              "point to remove it.",
              "Ctrl-drag a segment to bend it. Shift-click selects more nodes, Delete removes them.",
              "Alt-click another object to edit its outline, or Alt+Shift-click it to convert it to a path.",
              "Ctrl+Z undoes one change at a time."}},
});

} // namespace
