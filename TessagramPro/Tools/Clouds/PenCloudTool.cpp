/*
 * Provides a pen tool whose path guides a revision cloud. ComplexPen handles the path, and
 * PenCloud builds the scallops along it. The preview and the final placement both go through
 * CloudAlong, so what is placed matches what was drawn.
 */
#include "TessagramPro/Dialogs/FWDialog.h"
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Icons/ToolIcon.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ScopeSavers.h"
#include "TessagramPro/Tools/Clouds/CloudInfoRec.h"
#include "TessagramPro/Tools/Nodes/ComplexPen.h"
#include "Tessagramdb/DB/TGDB.h"

namespace {

/// Draws a path like the Pen, with scallops along it. Only the scallops are placed in the drawing.
class PenCloud : public ComplexPen
{
public:
    explicit PenCloud(TGPtr<TGDB> db) : ComplexPen({}, db) {}

private:
    // Builds the whole cloud anew at each call, so edits of the path and changes of the size need
    // no update step. The constructor has already reset the cloud, as BezToCloud requires.
    CloudInfoRec CloudAlong(const TGObject& path) const
    {
        CloudInfoRec cloud(g2DCloudSetting, mDB);
        cloud.BezToCloud(path);
        return cloud;
    }
    void DrawMainObject(TGStrokeworks* env, const TGObject& path) const override
    {
        DrawObj(mDB, env, path, kGuidelineDraw);
        CloudAlong(path).DrawOurList(env);
    }
    void PlaceOurObj() override
    {
        // Comes first, because PlaceCloud adds to an undo step that is already open.
        mDB->SetUndo();
        CloudAlong(OurPath()).PlaceCloud();
        mWorking = false;
    }
};

bool DrawPenCloud(TGPtr<TGDB> db, TGPoint click)
{
    // Lives until the function returns and so covers the whole drawing. Without a name it would be
    // destroyed at once.
    const SnapSetter noSnaps(false, false);
    return PenCloud(db).ToolDraw(click);
}

void ShowOptions(FWDialog& dialog)
{
    aCloudSetting& set = dialog.Edit(g2DCloudSetting);
    dialog.Segments("Size:", kCloudSize, set.CldSize);
    // The text box goes through ChosenSize, so it edits the size that is selected above it: MdSize
    // for kMediumCloud, for instance. The other two keep their values.
    dialog.line({"mSizeLine", "Scallop:"}, [&] {
        dialog.PaperLength(
            {"mSizeText", {}},
            {[&set] { return set.ChosenSize(); }, [&set](double size) { set.ChosenSize() = size; }},
            set.SizeUnit);
        dialog.SizeUnitChoice({"mUnitBtn", {}}, set.SizeUnit);
    });
    // The values must match the bool DoBeziers: 0 is false and gives arcs, 1 is true.
    dialog.radio({"mArcBezBtns", "Place as:"}, {{"Arcs", 0}, {"Bezier", 1}}, set.DoBeziers);
}

// BezToCloud doesn't look at CloudType and uses the size for any path, so the dock offers the size
// without a condition. It doesn't flip scallops either, which is why the help asks for a clockwise
// outline.
const ProceduralTool kPenCloudTool({
    .id = TGUUID::Literal("f8c88988-da78-4750-8a00-9e172eb648e8"),
    .name = "Cloud, Pen",
    .tip = "Click for corners and drag for curves, as with the Pen; the scallops follow the path. To close "
           "it, drag one end onto the other. Return finishes, Escape cancels.",
    .row = ToolRow::pens,
    .place = 7,
    .icon = DrawCloudToolIcon,
    .properties = kToolDrawsAreas,
    .capabilities = kControlsOfAShape,
    .press = DrawPenCloud,
    .dock = [] { return std::vector{ToolDock::Segments(kCloudSize, g2DCloudSetting.CldSize)}; },
    .options = ShowOptions,
    .help = {.purpose = "Draws a revision cloud along a curve.",
             .steps = {"Click where a corner goes. For a curve, press where the node goes, and drag in the "
                       "direction of the curve.",
                       "Drag nodes, control points and segments to move them; the cloud follows.",
                       "Drag one end onto the other to close the path.", "Press Return to finish."},
             .keys = {"Draw a closed cloud clockwise to make it bulge outward.",
                      "Alt-click a segment to add a node, a node to switch between corner and curve, or a "
                      "control point to remove it.",
                      "Ctrl+Z undoes one change at a time."}},
});

} // namespace
