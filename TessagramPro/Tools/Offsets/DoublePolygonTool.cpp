// Draws the edges of a road or duct, or a band, along a path.

#include "Strokeworks/TGStrokeworks.h"
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/ShowTips.h"
#include "TessagramPro/Icons/ToolIcon.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/OutlineTool.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Settings/FirstValues.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "TessagramPro/Tools/Nodes/ComplexPoly.h"
#include "TessagramPro/Tools/Nodes/LinkedPaths.h"
#include "TessagramPro/Tools/Nodes/PolygonConversions.h"
#include "TessagramPro/Tools/Offsets/DoubleLine.h"
#include "TessagramPro/Tools/Offsets/LinkedOffsets.h"
#include "TessagramPro/Tools/Polygons/PolygonDraw.h"
#include "Tessagramdb/DB/TGDB.h"

namespace {

ToolModeRec g2DParaPolyTMode;
const StoredSetting kMode("ParaPolyTMode", g2DParaPolyTMode, 1);
const StoredSetting kSet("ParaPolySets", g2DParaPolySet);
FirstValues gFirst("ParaPolySets", {OnPaper(g2DParaPolySet.TheOffset)});

// The base class collects the corners of the axis, and Results turns the axis into the objects to
// place. For feedback, the same edges or band are made again from the axis as it is so far.
class ParallelPolyDraw : public PolygonDraw
{
public:
    explicit ParallelPolyDraw(TGPtr<TGDB> db)
        : PolygonDraw(db, &g2DParaPolyTMode),
          mSet(g2DParaPolySet), mDouble{mSet.TheOffType, ScaleToLocal(db, mSet.TheOffset)}
    {
        // Two points are enough, since an axis with a single leg already has edges.
        mFewestKept = 2;
    }

private:
    std::vector<TGObject> Results(const TGObject& axis) const
    {
        // A shape other than 0 gives one band, and 2 fills it with the attributes of the pen. This
        // comes before the test of Linked, which therefore has no effect on bands.
        if (mSet.ParaLnOp != 0)
            return {mDouble.Band(axis, mSet.ParaLnOp == 2)};
        if (mSet.Linked)
            return {mDouble.Linked(axis)};
        std::vector<TGObject> lines = mDouble.Lines(axis);
        // Sorts the larger outline to the front, so that the smaller one is placed later and lies
        // on top of its fill. Lines of equal size keep their order.
        if (axis.Closed() && axis.FillPattern()) // the fill of the outer one would hide the other
            std::ranges::stable_sort(lines, std::greater(), SizeOf);
        return lines;
    }

    void Show(const TGObject& axis)
    {
        DrawObj(mDB, mBuffer.Strokeworks(), axis, kGuidelineDraw);
        // For separate or linked lines, the feedback takes the plain edges, so no linked object is
        // built while the mouse moves.
        for (const TGObject& result : mSet.ParaLnOp != 0 ? Results(axis) : mDouble.Lines(axis))
            DrawObj(mDB, mBuffer.Strokeworks(), result, kWeakFillFrameDraw);
    }
    void DrawOurLine() override { Show(mSegment); }
    void DrawMainPolygon() override
    {
        // The current point is appended to a copy, so that the axis itself contains only corners
        // that were set.
        TGObject axis = mPolygon.Copy();
        if (mDrawSegment)
            axis.PolygonRef().Append(mCurrentPt);
        Show(axis);
    }

    // Drawing goes on if the objects couldn't be placed.
    void PlaceOurObj() override { mWorking = !PlaceDrawnObjects(mDB, Results(mPolygon), true); }

    /// While the first leg is dragged, each press of Alt switches to the next side.
    void NewLineDrawMouse1() override
    {
        bool isPressed = false;
        mLoop.NewTGMouseOS(isPressed, mShift, mLastPt);
        if (isPressed)
            mDouble.FlipSettings();
    }
    // Names the base class explicitly: a plain call would reach the override above, and Alt would
    // switch sides on later legs, too.
    void NewLineDrawMouse2() override { PolygonDraw::NewLineDrawMouse1(); }

    // Must be declared before mDouble, whose initializer reads it, since members are initialized
    // in the order of declaration. Being a copy, it keeps the settings of a path constant while it
    // is drawn; the side that Alt selects is only in mDouble.
    const aParaPolyRec mSet;
    DoubleLine mDouble;
};

bool DrawDoublePolygon(TGPtr<TGDB> db, TGPoint click)
{
    return ParallelPolyDraw(db).ToolDraw(click);
}

bool EditAxis(TGPtr<TGDB> db, TGPoint click, const TGObjectSpec& object)
{
    // Edits the corners with the angle mode of this tool.
    return ComplexPoly(db, &g2DParaPolyTMode).ReshapeObj(click, object);
}

// Bundles drawing, the test for what can be edited, editing and conversion, so that `press` and
// the preview below work with the same functions.
constexpr OutlineTool kAxis{DrawDoublePolygon, CanPolyEdit, EditAxis, OfBase<ConvertedToPoly>,
                            kPolyEditTakes};

void Preview(TGPtr<TGDB> db, TGStrokeworks* env)
{
    // With Alt held, a click would edit instead of draw, so the preview shows what can be edited
    // rather than the width.
    if (OptionKeyIsDown())
        kAxis.ShowWhatCanBeEdited(db, env);
    else
        ShowTipsLength(db, env->Context(), nullptr, g2DParaPolySet.TheOffset, db->UnsnappedPt());
}

// A press goes through kAxis instead of directly to DrawDoublePolygon, as it may also edit or
// convert an object, depending on the modifier keys.
const ProceduralTool kTool({
    .id = fwParallelPolygonToolID,
    .name = "Double Polygon",
    .tip =
        "Click [where the axis of a road or duct starts], then [each corner of the axis, and the last corner "
        "twice]. Alt while dragging the first part switches sides; Alt-click edits the axis, if the lines "
        "are linked to it.",
    .row = ToolRow::polygons,
    .place = 2,
    .icon = DrawParallelPolygonIcon,
    .properties = kToolDrawsAreas | kToolKeepsShiftClicks,
    .capabilities = kControlsOfAShape,
    .mode = &g2DParaPolyTMode,
    .press = [](TGPtr<TGDB> db, TGPoint click) { return kAxis.Press(db, click); },
    .style = &gNormalLineToolNum,
    .preview = Preview,
    .cursor = OutlineTool::SetCursor,
    .dock =
        [] {
            return std::vector{ToolDock::Segments(kConstrainedAngle, ToolMode(g2DParaPolyTMode)),
                               ToolDock::Segments(kOffsetSide, g2DParaPolySet.TheOffType),
                               ToolDock::Segments(kParallelShape, g2DParaPolySet.ParaLnOp)};
        },
    .options =
        [](FWDialog& dialog) {
            aParaPolyRec& set = dialog.Edit(g2DParaPolySet);
            dialog.GlobalLength("Width:", set.TheOffset, LengthSign::aboveZero);
            dialog.Segments("Side:", kOffsetSide, set.TheOffType);
            dialog.Segments("Shape:", kParallelShape, set.ParaLnOp);
            // Linking is offered only for shape 0, as Results ignores it for bands. The condition
            // refers to the record being edited, so it follows the choice of the shape above.
            dialog.check({"mLinked", "Keep the lines linked to the axis"}, set.Linked).EnabledWhen([&set] {
                return set.ParaLnOp == 0;
            });
        },
    .help = {.purpose = "Draws the edges of a road, path or duct, or all of it as one shape.",
             .steps = {"Drag along the first part of the axis, or click both its ends.",
                       "Click each further corner.",
                       "Click the last corner again to finish, or the first corner to close the path."},
             .keys = {"Press Alt while dragging the first part to switch between left, centered and right.",
                      "Shift constrains the angle.",
                      "Alt-click a polygon, a line, or a road whose lines are linked to its axis, to edit "
                      "the corners. Alt+Shift-click a shape or a curve to convert it to a polygon.",
                      "Ctrl+Z undoes one corner at a time."}},
});

} // namespace
