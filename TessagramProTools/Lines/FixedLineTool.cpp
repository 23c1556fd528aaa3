// Places lines of a fixed length and angle.

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Geometry/NormalsAndTangents.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Geometry/PlaneRects.h"
#include "TessagramPro/Icons/ToolIcon.h"
#include "TessagramPro/Operations/ConversionClicks.h"
#include "TessagramPro/Runtime/BasicPointDraw.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Settings/FirstValues.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "TessagramPro/Typing/ReadOuts.h"
#include "TessagramPro/Typing/TypedGeometry.h"
#include "TessagramProTools/Lines/ConvertToLines.h"
#include "TessagramProTools/Lines/SetLength.h"
#include "TessagramProTools/Lines/TakeEdge.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGProcedural.h"
#include "Tessagramdb/Operations/StoreObjects.h"

namespace {

aOffsetSetRec gFLineSet;
const StoredSetting kStored("FLineToolSet", gFLineSet);
FirstValues gFirst("FLineToolSet", {OnPaper(gFLineSet.Lgth)});

// With Two Ways, the anchor is the middle and the other end is mirrored through it: anchor (100,
// 100) and end (130, 100) give a start of (70, 100).
void SetSampLineObj(TGPtr<TGDB> db, const aOffsetSetRec& set, TGPoint anchor, TGObject& line)
{
    const TGPoint end = set.EndFrom(db, anchor);
    line.SetLinePts(set.OneWay ? anchor : anchor * 2 - end, end);
}

/// A click places the line. A drag keeps its angle, and sets its length.
class FixedLineDraw : public BasicPointDraw
{
public:
    using BasicPointDraw::BasicPointDraw;

private:
    void InitOurObject() override
    {
        // The anchor has to be settled before SetOurObject below, which builds the line from it.
        mAnchor = mFirstPt;
        // If snapping to tangents is on, the line starts where it touches a circle.
        TGObject circle;
        TGPoint center;
        double radius = 0;
        // A line touches a circle where the radius is at right angles to it. For an angle of 30
        // these points lie at 120 and -60 degrees, and the one nearer to the click is used. An
        // oval that isn't a circle leaves the anchor at the click.
        if (PickaTangentObject(mDB, mFirstPt, circle) && circle.ObjectType() == TGObjectType::oval &&
            IsCircle(circle.DataRect(), center, radius))
            mAnchor = NearestPt(mFirstPt, RadialPt(center, mSet.Ang + 90, radius),
                                RadialPt(center, mSet.Ang - 90, radius));
        mOurObject = NewToolObject(TGObjectType::line);
        SetOurObject();
    }

    void SetOurObject() override
    {
        // Once a line was typed, mouse movement must not replace it.
        if (mIsTyped)
            return;
        // The inequality works as a switch: Alt turns One Way into Two Ways and the reverse. It
        // starts from the global setting on each call, so releasing Alt restores the original
        // choice.
        mSet.OneWay = gFLineSet.OneWay != mTurned;
        // A click, or a drag too small to see, gives the set length. Otherwise a slight tremor of
        // the hand would produce a tiny line.
        if (IsClick() || SimilarOnScreen(mDB, mFirstPt, mCurPt))
            return SetSampLineObj(mDB, mSet, mAnchor, mOurObject);
        constexpr double kPixels = 2;
        const TGPoint direction = RadialPt({}, mSet.Ang, 1);
        // Projects the drag onto the line's direction, so the angle holds wherever the pointer
        // goes. With direction (1, 0), a drag of (30, 40) gives 30. Dragging backwards gives a
        // negative length, and the line runs the opposite way.
        double length = (mCurPt - mAnchor).Dot(direction);
        if (mFixedLength) {
            // With Two Ways the length is measured from the middle, so a set length of 60 reaches
            // 30 to either side.
            const double set = ScaleToLocal(mDB, mSet.OneWay ? mSet.Lgth : mSet.Lgth / 2);
            // The line flips once the pointer is more than two screen pixels behind the anchor,
            // which keeps it from flickering between directions near that point. Dividing by the
            // zoom turns pixels into drawing distance: 0.5 at a zoom of 4.
            length = length < -kPixels / mDB->Zoom() ? -set : set;
        }
        const TGPoint reach = direction * length;
        mOurObject.SetLinePts(mSet.OneWay ? mAnchor : mAnchor - reach, mAnchor + reach);
    }

    void DrawOurObject() override { DrawObj(mDB, mBuffer, mOurObject, kStrokeDraw); }
    void NewPointDrawMouse() override { mLoop.NewTGMouseOS(mTurned, mFixedLength, mCurPt); }

    void SetupEditWindow(FernEdit& edit) override
    {
        edit.SetUpLengthAngle(GetTessagramProLocalizedCStr255(u"Edit - Line"_qs));
    }
    void ShowEditWindowInfo(FernEdit& edit) override { ShowLengthAndAng(0, edit, mOurObject); }
    bool HandleEditWindowEdit(FernEdit& edit) override
    {
        // The assignment is intended: the result is returned and also remembered, so that
        // SetOurObject leaves a typed line alone.
        return mIsTyped = EditLine(edit, !mSet.OneWay, mOurObject, mCurPt, mOurObject);
    }

    // A copy, so that Alt affects the line being drawn and not the stored setting.
    aOffsetSetRec mSet = gFLineSet;
    TGPoint mAnchor;
    bool mTurned = false; ///< Alt switches between one direction and both
    // Follows Shift: the drag then chooses the side, and the length stays as set.
    bool mFixedLength = false;
    bool mIsTyped = false;
};

/// The angle is that of the edge, or the opposite one if the edge was clicked near its last point.
bool AdoptALine(TGPtr<TGDB> db, TGPoint where)
{
    return TakeEdge(db, where, [&](const TGLine& edge) {
        // Being nearer to the last point than to the middle means the last quarter of a straight
        // edge. On one from 0 to 100, a click at 80 is 20 from the end and 30 from the middle, so
        // the angle runs from the end back to the start.
        const bool isFromEnd = LineLength(where, edge.p2) < LineLength(where, edge.MidPt());
        // Stored as a real length, since drawing converts it back with the scale. The set length
        // thus keeps its real size if the scale changes.
        gFLineSet.Lgth = ScaleToGlobal(db, edge.Length());
        gFLineSet.Ang = isFromEnd ? RRArcTan(edge.p2, edge.p1) : RRArcTan(edge.p1, edge.p2);
    });
}

bool DoPlaceFLine(TGPtr<TGDB> db, TGPoint click)
{
    if (KeysOfClick() == kOptionOnly)
        return AdoptALine(db, db->UnsnappedPt());
    // Drawing starts at the snapped click, while converting picks with the unsnapped point, so
    // that the shape under the pointer is found.
    return DrawOrConvert([&] { return FixedLineDraw(db).ToolDraw(click); },
                         [&] { return DoConvertToLines(db, db->UnsnappedPt()); });
}

void UpdateFLineTool(TGPtr<TGDB> db, TGStrokeworks* env)
{
    // With Option down, a click takes an edge or converts a shape, so a sample line would promise
    // the wrong result.
    if (OptionKeyIsDown())
        return;
    TGObject line = NewToolObject(TGObjectType::line);
    SetSampLineObj(db, gFLineSet, db->UnsnappedPt(), line);
    DrawObj(db, env, line, kStrongFrameDraw);
    ShowSetLength(db, env, gFLineSet);
}

// Dock, options, preview and press share gFLineSet, so a length taken from an edge shows up in the
// others as well.
const ProceduralTool kFixedLineTool({
    .id = fwFixedLineToolID,
    .name = "Line, Fixed Length",
    .tip = "Click to place a line of the set length, or drag along its direction for another length. "
           "Alt-click uses an edge's length and angle, Alt+Shift-click converts a shape to lines.",
    .row = ToolRow::lines,
    .place = 2,
    .icon = DrawFixedLineToolIcon,
    .properties = kToolKeepsShiftClicks,
    .capabilities = kControlsOfALine,
    .press = DoPlaceFLine,
    .style = &gNormalLineToolNum,
    .givesStyleBack = true,
    .preview = UpdateFLineTool,
    .cursor = SetTakeOrConvertCursor,
    .dock = [] { return SetLengthDock(gFLineSet); },
    .options = [](FWDialog& dialog) { AddSetLengthRows(dialog, dialog.Edit(gFLineSet)); },
    .help = {.purpose = "Places lines of the same length: ticks, studs, parking spaces.",
             .steps = {"Set the length and the angle in the options, or Alt-click an edge to use its length "
                       "and angle.",
                       "Click where each line starts or, with Two Ways, where its middle goes."},
             .keys = {"Drag along the line's direction for another length; Shift keeps the set length.",
                      "Press Alt while dragging to switch between One Way and Two Ways.",
                      "Hold T and click a circle to start where the line touches it.",
                      "Alt+Shift-click a shape to convert it to lines."}},
});

} // namespace
