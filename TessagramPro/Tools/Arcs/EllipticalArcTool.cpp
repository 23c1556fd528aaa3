// Draws a quarter of an ellipse, or a chain of quarters.

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Geometry/ObjectAngles.h"
#include "TessagramPro/Icons/ToolIcon.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Tools/Circles/CircleDraw.h"
#include "TessagramPro/Tools/Circles/RoundTools.h"
#include "TessagramPro/Tools/Polygons/PolygonDraw.h"
#include "TessagramPro/Typing/ReadOuts.h"
#include "TessagramPro/Typing/TypedGeometry.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Operations/StoreObjects.h"

using T = TGObjectType;

namespace {

qint32 g2DEllipticalArcClickChoice = 0; // 0 one quarter, 1 a chain
const StoredSetting kStored("ElliptArc2DClickChoice", g2DEllipticalArcClickChoice, 0, 1);

/// Sets the quarter of an ellipse from a to b. Its center is another corner of the rectangle that they span:
/// with `flip` the one directly below or above a. If a and b are on a horizontal or vertical line, sets a
/// line.
void SetAArcObject(TGPoint a, TGPoint b, bool flip, TGObject& quarter)
{
    // Without this case one radius would be 0. It also covers a and b being the same point.
    if (a.h == b.h || a.v == b.v) {
        quarter.SetObjectType(T::line);
        quarter.SetLinePts(a, b);
        return;
    }
    const TGPoint centre = flip ? TGPoint(a.h, b.v) : TGPoint(b.h, a.v);
    // Seen from the center, a and b lie exactly along the axes, so their angles are multiples of
    // 90° even when the radii differ. If a is at plane angle 90 and b at 0, the delta is −90: the
    // arc starts at 90 − 90 = 0 and sweeps 90, clockwise.
    const double start = GetAngle(centre, a);
    quarter.SetObjectType(T::arc);
    SetArcSangArcAngRectR(90 - start, -GetDeltaAngle(start, GetAngle(centre, b)),
                          TGRect(centre, std::abs(b.h - a.h), std::abs(b.v - a.v)), quarter);
}

class EllipticalArcDraw : public CircleDraw2Pts
{
public:
    using CircleDraw2Pts::CircleDraw2Pts;

private:
    TGObject Result() const override
    {
        // Starts as an arc, but SetAArcObject may turn it into a line.
        TGObject quarter = NewToolObject(T::arc);
        SetAArcObject(mLine.Line().p1, mLine.Line().p2, mFlip, quarter);
        return quarter;
    }
    void NewLineDrawMouse1() override { mLoop.NewTGMouseOS(mFlip, mShift, mEndPt); }
    bool ShiftConstrains() const override { return false; } // the width and the height are typed

    void SetUpOurEditWindow(FernTwoPtEdit& edit) const override
    {
        edit.SetUpTwoLengths(GetTessagramProLocalizedCStr255(u"Edit - Arc"_qs));
    }
    void ShowOurLineInfo(FernTwoPtEdit& edit) const override
    {
        ShowRectInfo(mPressTime, edit, TGRect(mStartPt, mEndPt));
    }
    bool EditOurLineInfo(FernTwoPtEdit& edit, TGPoint& end) override
    {
        // Receives the other corner and is then dropped: mStartPt stays where it was pressed, and
        // typing moves just the end.
        TGPoint start;
        return EditRectPts(edit, mStartPt, mEndPt, false, start, end);
    }

    bool mFlip = true;
};

/// Draws a chain of quarters. Each keeps the side that was chosen when its end was clicked.
class PolygonEllipticalArcDraw : public PolygonDraw
{
public:
    // Two corners already make one quarter, so a chain may be that short.
    explicit PolygonEllipticalArcDraw(TGPtr<TGDB> db) : PolygonDraw(db)
    {
        mShortPolyToLine = false;
        mFewestKept = 2;
    }

private:
    void AppendToPoly(TGPoint point) override
    {
        PolygonDraw::AppendToPoly(point);
        // Brings the flips back in line with the corners, since this is the one place where mFlips
        // changes. After two of five corners are removed, the next append makes four, and the
        // fifth flip is cut off.
        mFlips.resize(mPolygon.PolygonRef().size());
        mFlips.back() = mFlip; // may still hold the value of a removed corner
    }
    // Both phases pass mFlip, so Alt bends the quarter being drawn. Quarters that already end at a
    // clicked corner keep their side in mFlips.
    void NewLineDrawMouse1() override { mLoop.NewTGMouseOS(mFlip, mShift, mLastPt); }
    void NewLineDrawMouse3() override { mLoop.NewTGMouseOS(mFlip, mShift, mCurrentPt); }
    void GetDrawOptionKeyOnly() override {}

    void DrawMainPolygon() override
    {
        // The segment to the pointer isn't part of mPolygon yet, so it is drawn separately, with
        // the current side.
        if (mDrawSegment)
            DrawOurLine();
        for (const TGObject& quarter : Quarters())
            DrawObj(mDB, mBuffer.Strokeworks(), quarter, kStrokeFrameDraw);
    }
    void DrawOurLine() override
    {
        TGObject quarter = NewToolObject(T::arc);
        SetAArcObject(mSegment.Line().p1, mSegment.Line().p2, mFlip, quarter);
        DrawObj(mDB, mBuffer.Strokeworks(), quarter, kStrokeFrameDraw);
    }
    void DrawPerpSnaps() override {}
    void PlaceOurObj() override;
    std::vector<TGObject> Quarters() const;

    std::vector<bool> mFlips; ///< for each corner: the side of the quarter that ends there
    bool mFlip = true;
};

std::vector<TGObject> PolygonEllipticalArcDraw::Quarters() const
{
    std::vector<TGObject> quarters;
    const std::vector<TGPoint>& points = mPolygon.PolygonRef().Points();
    // Quarter k joins corner k − 1 to corner k and uses flip k. Three corners give two quarters
    // with flips 1 and 2; flip 0 is stored but not used.
    for (size_t k = 1; k < points.size(); ++k) {
        // A repeated corner, as from clicking the last one twice, would give a line without
        // length.
        if (points[k] == points[k - 1])
            continue;
        TGObject& quarter = quarters.emplace_back(NewToolObject(T::arc));
        SetAArcObject(points[k - 1], points[k], k < mFlips.size() ? mFlips[k] : mFlip, quarter);
    }
    return quarters;
}

// Places the same quarters that were drawn, as separate objects in one call. Success ends the
// work, and failure leaves mWorking true.
void PolygonEllipticalArcDraw::PlaceOurObj()
{
    mWorking = !PlaceDrawnObjects(mDB, Quarters(), true);
}

// The choice is read at the press, so changing it later affects the next drawing, not one in
// progress.
bool DrawEllipticalArc(TGPtr<TGDB> db, TGPoint click)
{
    return g2DEllipticalArcClickChoice == 1
               ? DrawOrConvert<PolygonEllipticalArcDraw, DoConvertToArc>(db, click)
               : DrawOrConvert<EllipticalArcDraw, DoConvertToArc>(db, click);
}

// The style is passed as an address and the dock as a function, so the style number and the click
// choice are read when they are needed, not when this object is initialized.
const ProceduralTool kTool({
    .id = fwEllipticalArcToolID,
    .name = "Quarter Ellipses",
    .tip = "Drag from one end of a quarter ellipse to the other; Alt while dragging bends it the other way. "
           "To draw a chain, choose Multiple Clicks at the bottom of the window.",
    .row = ToolRow::arcs,
    .place = 5,
    .icon = DrawEllipticalArcIcon,
    .properties = kToolKeepsShiftClicks,
    .capabilities = kControlsOfALine,
    .press = DrawEllipticalArc,
    .style = &gNormalLineToolNum,
    .givesStyleBack = true,
    .cursor = SetDrawOrConvertCursor,
    .dock = [] { return std::vector{ToolDock::Segments(kClickChoice, g2DEllipticalArcClickChoice)}; },
    .help = {.purpose = "Draws moldings, arches and curved paths from quarter ellipses.",
             .steps = {"Drag from one end to the other.",
                       "For a chain, choose Multiple Clicks at the bottom of the window. Click each corner, "
                       "and the last corner twice."},
             .keys = {"Tap Alt to bend the quarter ellipse the other way.",
                      "Press Tab to type the width and the height."}},
});

} // namespace
