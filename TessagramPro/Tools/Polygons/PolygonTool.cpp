/*
 * Defines the polygon tool, which draws polygons with sharp or rounded corners and edits existing
 * shapes. A press goes through kPolygon, which is set up with DrawPolygon for drawing and
 * EditAPoly for reshaping. PolygonFernDraw keeps the sharp corners in mPolygon throughout, and
 * rounds a copy for each redraw and once more for the final object. The settings in g2DAuxPolySet
 * are shared by drawing, the hover tip, the dock and the options, so drawing uses their current
 * values at each redraw.
 */
#include "Strokeworks/TGStrokeworks.h"
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/ShowTips.h"
#include "TessagramPro/Feedback/TickleJob.h"
#include "TessagramPro/Icons/ToolIcon.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/OutlineTool.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Settings/BaseOffset.h"
#include "TessagramPro/Settings/ToolSettings.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "TessagramPro/Tools/Nodes/ComplexPoly.h"
#include "TessagramPro/Tools/Nodes/LinkedPaths.h"
#include "TessagramPro/Tools/Nodes/PolygonConversions.h"
#include "TessagramPro/Tools/Polygons/PolygonDraw.h"
#include "Tessagramdb/DB/TGDB.h"

namespace {

ToolModeRec g2DPolyToolMode;
const StoredSetting kMode("PolyTMode", g2DPolyToolMode, 1);
const StoredSetting kStored("AuxPolySet", g2DAuxPolySet);

/// The corners can be rounded, which is also visible while drawing.
class PolygonFernDraw : public PolygonDraw
{
public:
    // With 2, an interrupted drawing is kept from two corners on. It also turns on Undo for single
    // corners, including the first leg, whose starting state TrackCorners saves only up to this
    // value.
    explicit PolygonFernDraw(TGPtr<TGDB> db) : PolygonDraw(db, &g2DPolyToolMode) { mFewestKept = 2; }

private:
    // The type matters at the end: CheckForShortPoly may have turned a polygon with two corners
    // into a line, which has no corner to round.
    bool IsRounded() const { return g2DAuxPolySet.mRadiused && mPolygon.ObjectType() == TGObjectType::poly; }
    TGObject Rounded(const TGObject& polygon) const
    {
        TGObject rounded;
        // Works on a copy, so that forcing mDoBeziers for a filled polygon doesn't change the
        // user's setting.
        aAuxPolySet corners = g2DAuxPolySet;
        corners.mDoBeziers |= polygon.Filled(); // lines and arcs would only fill the corners
        corners.FilletThePoly(mDB, polygon, rounded);
        return rounded;
    }
    void DrawMainPolygon() override
    {
        // The leg at the pointer is added to a copy, so the last corner already looks rounded
        // before the next click fixes its second side. With two corners set, the copy has three
        // points and the middle one is rounded.
        TGObject shown = mPolygon.Copy();
        if (mDrawSegment)
            shown.PolygonRef().Append(mSegment.Line().p2);
        // Fewer than three points have no corner between two sides. The base class then draws the
        // polygon and the leg separately.
        if (!IsRounded() || shown.PolygonRef().size() < 3)
            return PolygonDraw::DrawMainPolygon();
        DrawObj(mDB, mBuffer.Strokeworks(), Rounded(shown), kStrokeFrameDraw);
    }
    void PlaceOurObj() override
    {
        if (!IsRounded())
            return PolygonDraw::PlaceOurObj();
        // If placing fails, mWorking stays true, so ToolDraw returns false.
        mWorking = !PlaceDrawnObject(mDB, Rounded(mPolygon), true);
    }
};

bool DrawPolygon(TGPtr<TGDB> db, TGPoint click)
{
    // Each drawing gets its own object, so corners and Undo history don't carry over to the next
    // polygon.
    return PolygonFernDraw(db).ToolDraw(click);
}

bool EditAPoly(TGPtr<TGDB> db, TGPoint click, const TGObjectSpec& object)
{
    // Takes the same mode as drawing, so the choice of constrained angles applies to both.
    return ComplexPoly(db, &g2DPolyToolMode).ReshapeObj(click, object);
}

constexpr OutlineTool kPolygon{DrawPolygon, CanPolyEdit, EditAPoly, OfBase<ConvertedToPoly>, kPolyEditTakes};

/// If corners will be rounded, shows their radius next to the pointer.
void HoverPolygonTool(TGPtr<TGDB> db, bool active)
{
    const ModKeys keys = GetModKeys();
    const auto& set = g2DAuxPolySet;
    // The radius is shown only without modifier keys or with Command alone. Other keys, such as
    // Alt for editing, leave the pointer to the usual hover feedback.
    if (!active || !set.mRadiused || (keys != kNoModKeys && keys != kCommandOnly))
        return kPolygon.Hover(db, active);
    BaseOffset radius;
    // There are two stored radii, one to scale and one on paper. mToScale selects the value, and
    // has to be passed along with it so that the number is read in the right sense.
    radius.TheOffset = set.mToScale ? set.mRadius : set.mOnPaperRad;
    radius.ToScale = set.mToScale;
    radius.SizeUnit = set.mSizeUnit;
    radius.TheUnits = GetUnitsSafe(db);
    TickleJob(db, active).Show([&](TGStrokeworks* env) {
        ShowTipsBaseOffset(db, env->Context(), nullptr, radius, db->UnsnappedPt());
    });
}

const ProceduralTool kPolygonTool({
    .id = fwPolygonToolID,
    .name = "Polygon, Rounded",
    .tip = "[Click the first corner, or Alt-click a polygon, a line or a rectangle to edit it; "
           "Alt+Shift-click converts a shape or a curve to a polygon]. [Click the other corners, and finish "
           "on the first corner or with a double click].",
    .row = ToolRow::polygons,
    .place = 1,
    .icon = DrawPolygonIcon,
    .properties = kToolDrawsAreas | kToolKeepsShiftClicks,
    .capabilities = kControlsOfAShape,
    .mode = &g2DPolyToolMode,
    .modeCursors = {Fernworks::smallPlusCsr, Fernworks::smallPlusCsr},
    .press = [](TGPtr<TGDB> db, TGPoint click) { return kPolygon.Press(db, click); },
    .style = &gNormalLineToolNum,
    .hover = HoverPolygonTool,
    .cursor = OutlineTool::SetCursor,
    .dock =
        [] {
            return std::vector{ToolDock::Segments(kConstrainedAngle, ToolMode(g2DPolyToolMode)),
                               ToolDock::Segments(kRadiusedCorners, g2DAuxPolySet.mRadiused)};
        },
    .options =
        [](FWDialog& dialog) {
            auto& set = dialog.Edit(g2DAuxPolySet);
            // Reads the setting when it is called, not when the dialog is built, so the two rows
            // below can follow the check box.
            const auto isRounded = [&set] { return set.mRadiused; };
            dialog.check({"mRadiused", "Round the corners"}, set.mRadiused);
            dialog.ScaledLength("Radius:", set.mToScale, set.mRadius, set.mOnPaperRad, set.mSizeUnit)
                .EnabledWhen(isRounded);
            dialog.check({"mDoBeziers", "Place as one path, not as lines and arcs"}, set.mDoBeziers)
                .EnabledWhen(isRounded);
        },
    .help = {.purpose = "Draws polygons, with round corners if you like, and edits the corners of polygons, "
                        "lines and rectangles.",
             .steps = {"Click the corners, or press Tab to type each side.", "Drag a corner to move it.",
                       "Click the first corner to close the polygon, or the last corner again to finish."},
             .keys = {"Hold Shift to constrain or free the angle; tap it to keep the change.",
                      "Alt-click a polygon, a line or a rectangle to edit it: drag corners and sides, click "
                      "beside it to continue from the selected end, Alt-click a side to add a corner, press "
                      "Delete to remove the selected corners.",
                      "Hold Alt while dragging a corner to open a closed polygon there.",
                      "Alt+Shift-click a shape or a curve to convert it to a polygon.",
                      "Ctrl+Z undoes one corner at a time."}},
});

} // namespace
