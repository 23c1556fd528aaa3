// Draws a line with a parallel, or two parallels of it. Opens the lines on which they start and end.

#include "Strokeworks/TGStrokeworks.h"
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Feedback/ShowTips.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Icons/ToolIcon.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Settings/FirstValues.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "TessagramPro/Tools/Lines/LineDraw.h"
#include "TessagramPro/Tools/Offsets/DoubleLine.h"
#include "TessagramPro/Tools/Offsets/OffsetDraw.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/ObjectFunctions.h"
#include "Tessagramdb/Operations/Walls.h"

namespace {

ToolModeRec g2DParaLnToolMode;
const StoredSetting kMode("ParLineTMode", g2DParaLnToolMode, 1);
const StoredSetting kSet("ParaLnSet", g2DParaLnToolSet);
// Has to stay below kSet, which uses the same key: objects in a source file are initialized in the
// order of their definitions.
FirstValues gFirst("ParaLnSet", {OnPaper(g2DParaLnToolSet.TheOffset)});

/// Returns the line that opens for the end of a double line, or an invalid object if there is none.
TGObjectSpec LineToOpen(TGPtr<TGDB> db, TGPoint end)
{
    TGObjectSpec found;
    // The order of the tests matters: `found` is accessed only after something was picked, and
    // nothing is picked if opening is switched off.
    const bool opens = g2DParaLnToolSet.AutoLnCut && PickOneObjS(db, end, found) &&
                       found->ObjectType() == TGObjectType::line && ToolMayChange(found);
    // `found` may hold an object that failed a later test, so an empty specification is returned
    // instead of it.
    return opens ? found : TGObjectSpec();
}

/// Whether the end is on a linked line. Such a line can't be opened: its edges follow the axis, and would
/// close again with the next change.
bool MeetsLinkedLine(TGPtr<TGDB> db, TGPoint end)
{
    TGObjectSpec found;
    return g2DParaLnToolSet.AutoLnCut && PickOneObjS(db, end, found) && IsParallelObject(&*found);
}

// The axis is the line that the base class draws, and this class derives the edges from it.
// mDouble starts with the side and width from the settings, but is a copy: switching sides with
// Alt affects just the line being drawn.
class ParallelLineDraw : public LineDraw
{
public:
    explicit ParallelLineDraw(TGPtr<TGDB> db)
        : LineDraw(db, &g2DParaLnToolMode), mDouble{g2DParaLnToolSet.TheOffType,
                                                    ScaleToLocal(db, g2DParaLnToolSet.TheOffset)}
    {
    }

private:
    void DrawOurObject() override
    {
        mBuffer.Show([this](TGStrokeworks* env) {
            const TGLine axis = mLine.Line();
            DrawPerpTangSnaps();
            // The lines to open are drawn first, so that the axis and the edges appear over their
            // highlight. The edges are shown in full length, as they are trimmed only when the
            // line is placed.
            for (const TGPoint& end : {axis.p1, axis.p2})
                if (const TGObjectSpec line = LineToOpen(mDB, end))
                    DrawObj(mDB, env, line, kHiliteDraw);
            DrawScreenGuideLine(mDB, env, axis.p1, axis.p2);
            for (const TGObject& line : mDouble.Lines(mLine))
                DrawObj(mDB, env, line, kStrokeDraw);
        });
    }

    void PlaceOurObject() override
    {
        // A line that is too short at the current zoom places nothing, and leaves mWorking as it
        // is.
        if (EmptyObject(mLine, mDB->Zoom()))
            return;
        if (!mUnselected)
            mDB->UnselectAll();
        // Comes before the lines are opened, since that already changes the drawing. Undo can then
        // restore them along with removing the new line.
        mDB->SetUndo();
        const auto [start, end] = mLine.Line();
        // This is only a message: the double line is placed all the same. It has to be decided
        // before OpenLinesAtEnds changes what lies at the ends.
        if (MeetsLinkedLine(mDB, start) || MeetsLinkedLine(mDB, end))
            SayUntilNextPress(
                u"Linked double lines can't be opened: undo, ungroup the line, and draw the branch again"_qs);
        std::vector<TGObject> lines = mDouble.Lines(mLine);
        OpenLinesAtEnds(lines);
        // The separate edges were still needed to open the lines that are met. The linked object
        // then replaces them, with edges made anew from the whole axis.
        if (g2DParaLnToolSet.Linked)
            lines = {mDouble.Linked(mLine)};
        for (const TGObject& line : lines)
            SetTheObject(mDB, line);
        mWorking = false;
    }

    /// Opens the lines at both ends, and ends the double line there.
    void OpenLinesAtEnds(std::vector<TGObject>& lines)
    {
        const TGLine axis = mLine.Line();
        const TGObjectSpec atStart = LineToOpen(mDB, axis.p1), atEnd = LineToOpen(mDB, axis.p2);
        // Opening takes two edges to cut between, but one line to open is enough, so either
        // atStart or atEnd may be invalid below.
        if (lines.size() < 2 || (!atStart && !atEnd))
            return;
        const auto pointsOf = [](const TGObject& line) {
            return TGPolygonRef(std::vector{line.Line().p1, line.Line().p2});
        };
        // With a parallel on one side only, the first line is the axis and the second the
        // parallel, whichever side it is on.
        const TGPolygonRef left = pointsOf(lines[0]), right = pointsOf(lines[1]);
        // A cut is recognized by the changed number of objects in the list, and only then is there
        // a sound.
        const unsigned long before = mDB->CurrentList().size();
        TrimTInt(mDB, atStart, atEnd, left, right);
        if (mDB->CurrentList().size() != before)
            PlaySnipSnd();
        // TrimTInt works on the polygons, not on the lines, so the ends have to be copied back.
        lines[0].SetLinePts(left.front(), left.back());
        lines[1].SetLinePts(right.front(), right.back());
    }

    /// Each press of Alt switches to the next side.
    void NewLineDrawMouse1() override
    {
        // From centered, the first press leads to right, the second to left, and the third back to
        // centered.
        bool isPressed = false;
        mLoop.NewTGMouseOS(isPressed, mShift, mEndPt);
        if (isPressed)
            mDouble.FlipSettings();
    }

    DoubleLine mDouble;
};

void Preview(TGPtr<TGDB> db, TGStrokeworks* env)
{
    // Before the press, highlights the line that would open if the axis started at the pointer.
    if (const TGObjectSpec line = LineToOpen(db, db->UnsnappedPt()))
        DrawObj(db, env, line, kHiliteFillDraw);
    ShowTipsLength(db, env->Context(), nullptr, g2DParaLnToolSet.TheOffset, db->UnsnappedPt());
}

const ProceduralTool kTool({
    .id = fwParallelLineToolID,
    .name = "Double Line",
    .tip = "Drag along the axis of a pipe or rail, or click both ends. While drawing, Shift constrains the "
           "angle, Alt switches sides.",
    .row = ToolRow::lines,
    .place = 3,
    .icon = DrawParaLineToolIcon,
    .capabilities = kControlsOfAPen,
    .mode = &g2DParaLnToolMode,
    .press = [](TGPtr<TGDB> db, TGPoint click) { return ParallelLineDraw(db).ToolDraw(click); },
    .style = &gNormalLineToolNum,
    .preview = Preview,
    .dock =
        [] {
            return std::vector{ToolDock::Segments(kConstrainedAngle, ToolMode(g2DParaLnToolMode)),
                               ToolDock::Segments(kOffsetSide, g2DParaLnToolSet.TheOffType)};
        },
    .options =
        [](FWDialog& dialog) {
            // The width has to be above zero, as a double line of width 0 consists of the axis
            // alone.
            aParaLineRec& set = dialog.Edit(g2DParaLnToolSet);
            dialog.GlobalLength("Width:", set.TheOffset, LengthSign::aboveZero);
            dialog.Segments("Side:", kOffsetSide, set.TheOffType);
            dialog.check("Keep linked to the axis", set.Linked);
            dialog.check("Open the lines that it meets", set.AutoLnCut);
        },
    .help = {.purpose = "Draws the two edges of a pipe, duct or rail.",
             .steps = {"Press where the axis starts.", "Drag to the end of the axis, or click there."},
             .keys = {"Press Alt while drawing to switch between left, centered and right.",
                      "Shift constrains the angle."}},
});

} // namespace
