#include "TessagramPro/Geometry/NormalsAndTangents.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/OutlineTool.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Tools/Nodes/ComplexPen.h"
#include "TessagramPro/Tools/Nodes/LinkedPaths.h"
#include "Tessagramdb/DB/TGDB.h"

namespace {

const StoredSetting kStored("PenSets", gPenToolSettings);

/// A path that shall stand on an object, or touch it, begins on it.
TGPoint StartOfPath(TGPtr<TGDB> db, TGPoint click)
{
    TGObject object;
    if (PickaPerpObject(db, click, object) || PickaTangentObject(db, click, object))
        return TangentNear(click, object).p1;
    return db->SnapOrGridPt(click);
}

/// The pen snaps only where its own settings say so.
bool DrawPath(TGPtr<TGDB> db, TGPoint click)
{
    const SnapSetter snaps(gPenToolSettings.GridSnapOn, gPenToolSettings.ObjectSnapOn);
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
    return source.ObjectType() != TGObjectType::bez && BecomePath(path) ? path : TGObject();
}

constexpr OutlineTool kPen{DrawPath, CanPenEdit, EditAPath, OfBase<ConvertedToPath>,
                           "Works on lines, shapes and curves"};

const ProceduralTool kPenTool({
    .id = fwPenToolID,
    .name = "Pen",
    .tip = "Click for corners, drag for curves; Return ends the path. To close it, drag an end onto the "
           "other. It snaps only if its options say so. Alt-click edits any outline node by node, "
           "Alt+Shift-click makes it a path.",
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
            auto& set = dialog.Edit(gPenToolSettings);
            dialog.check({"gridSnap", "Snap to the grid"}, set.GridSnapOn);
            dialog.check({"objectSnap", "Snap to objects"}, set.ObjectSnapOn);
            dialog.check({"allControls", "Show the controls of all nodes"}, set.ShowAllHdls);
            dialog.check({"keepDirection", "With Shift a control keeps its direction"}, set.SnapToExist);
        },
    .help =
        {.purpose = "Draws curves and corners, and edits the nodes of any outline.",
         .steps = {"Click where a corner goes, or drag a curve's control out of the node.",
                   "Drag nodes, controls and legs to move them. A selected end is where the path goes on.",
                   "Drag an end onto the other one to close the path.",
                   "Press Return to keep the path, or Escape to give it up."},
         .keys = {"Alt-click adds a node to a leg, turns a node into a corner or a curve, and draws a "
                  "control in.",
                  "Ctrl-drag pulls a leg into shape. Shift-click selects more nodes; Delete removes them.",
                  "Alt-click another object to edit its outline; Alt+Shift-click turns it into a path.",
                  "Ctrl+Z takes back one move after the other."}},
});

} // namespace
