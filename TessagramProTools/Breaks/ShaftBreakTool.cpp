// Draws the S-shaped end of a broken shaft or tube.

#include "TessagramPro/Feedback/SampleDrawing.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Operations/ConversionClicks.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Settings/FirstValues.h"
#include "TessagramPro/Settings/OptionalTools.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "TessagramPro/Text/UnitText.h"
#include "TessagramPro/Typing/ReadOuts.h"
#include "TessagramPro/Typing/TypedGeometry.h"
#include "TessagramProTools/Breaks/AcrossDraw.h"
#include "TessagramProTools/Breaks/ShaftBreakJob.h"
#include "TessagramProTools/PlugIn.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"

namespace {

// Shared by the options, the sample, the drawing classes and the conversion. It must stay above
// the two objects below, which are built from it, because objects at file level are constructed in
// the order they are declared.
aSBreakRec gSBreakSet;
const StoredSetting kStored("SBreakSet", gSBreakSet);
FirstValues gFirst("SBreakSet", {OnPaper(gSBreakSet.RodBrkSize), OnPaper(gSBreakSet.TubeBrkSize),
                                 OnPaper(gSBreakSet.TubeBrkID, 14)});

/// Each press of Alt flips the S.
class ShaftBreakDraw : public AcrossDraw
{
public:
    using AcrossDraw::AcrossDraw;

protected:
    // Both overrides pass the same mTurned, so a flip made while the pointer moves is still there
    // when the symbols are next built.
    void NewLineDrawMouse1() override { mLoop.NewTGMouseOS(mTurned, mShift, mEndPt); }
    void ReadPointer(TGPoint& pointer) override { mLoop.NewTGMouseOS(mTurned, mShift, pointer); }

    // The fill is taken once, when the drawing object is made. The other settings are read from
    // gSBreakSet each time the symbols are built.
    const ShaftBreakJob mJob{mDB, gSBreakSet.TheFill};
    bool mTurned = false;
};

/// Draws a line across the shaft. Then the user sets the wall of a tube, and the distance between two breaks.
class DrawnShaftBreak : public ShaftBreakDraw
{
public:
    using ShaftBreakDraw::ShaftBreakDraw;

private:
    void AddExtraObjs() override
    {
        // The list is built anew on each call, from the current line, bore and offset. While mBore
        // is still 0, a tube is drawn as a rod. The second break gets the opposite lobe, which
        // makes it the first one turned half round.
        mSymbols = {mJob.LineToSBrkObj(mLine, mTurned, gSBreakSet.BrkType, mBore)};
        if (mOffset.distance > kCollapsed)
            mSymbols.push_back(mJob.LineToSBrkObj(PushedLine(), !mTurned, gSBreakSet.BrkType, mBore));
    }

    void MeasureOffset(TGPoint pointer) override
    {
        // The base class measures first, and Shift then replaces only the distance, with half the
        // length of the drawn line.
        ShaftBreakDraw::MeasureOffset(pointer);
        if (mShift)
            mOffset.distance = Radius();
    }

    void PlaceOurObject() override
    {
        // A line without length gives an empty symbol, and then neither the wall nor the second
        // break is asked for.
        if (mSymbols[0].EmptyObject())
            return;
        const auto follow = [this] { AddExtraObjs(); };
        // The wall comes before the second break, so both ends already have their bore while the
        // gap is being set. If either step returns false, the later steps are skipped and nothing
        // is placed.
        if ((!gSBreakSet.IsTube() || TrackWall()) && (!gSBreakSet.DoubleBreak || PushSideways(follow)))
            PlaceSymbols();
    }

    bool TrackWall()
    {
        double wall = 0;
        // The callback keeps wall equal to the distance between Radius() and mBore. A difference
        // after the call therefore means that the wall didn't come from the pointer.
        const bool isSet = TrackLength(FernEdit(mDB), "Edit - Wall", u"Size:"_qs, wall, [&](TGPoint pointer) {
            const TGLine line = mLine.Line();
            // The bore is measured along the drawn line, from its middle to the foot of the
            // pointer. On a line of length 100, a pointer 30 from the middle gives a bore of 30
            // and a wall of 20. At 65 the wall is 15, and LineToSBrkObj makes 65 the radius of the
            // shaft and 50 that of the bore.
            mBore = LineLength(line.MidPt(), line.PerpendicularPt(pointer));
            wall = std::abs(Radius() - mBore);
            AddExtraObjs();
        });
        // With a typed wall, the bore is always inside the line. Only the pointer can set it outside.
        if (wall != std::abs(Radius() - mBore))
            mBore = std::max(0.0, Radius() - std::abs(wall));
        // Needed after a typed wall, as the symbols still show the last pointer position. With a
        // radius of 50, a wall of 15 gives a bore of 35, and a wall of 60 gives 0, which makes a
        // rod.
        AddExtraObjs();
        return isSet;
    }

    double Radius() const { return mLine.Line().Length() / 2; }

    // Radius of the bore, not its diameter, in the units of the drawn line. It may be larger than
    // Radius().
    double mBore = 0;
};

/// Draws a line along the shaft, with breaks of a fixed diameter at its start and, if there are two, at its
/// end.
class FixedShaftBreak : public ShaftBreakDraw
{
public:
    using ShaftBreakDraw::ShaftBreakDraw;

private:
    void SetOurLineObject() override
    {
        // If there is an edge, both points are projected onto it before the line is set, so the
        // shaft runs along that edge.
        if (mEdge) {
            mStartPt = mEdge->PerpendicularPt(mStartPt);
            mEndPt = mEdge->PerpendicularPt(mEndPt);
        }
        SetOurLinePts();
    }

    void AddExtraObjs() override
    {
        const aSBreakRec& set = gSBreakSet;
        // The settings hold diameters of the real part, while the job works with radii in the
        // drawing, so each size is halved and scaled.
        const double radius = ScaleToLocal(mDB, set.Outside() / 2);
        const double bore = ScaleToLocal(mDB, set.TubeBrkID / 2);
        // Before the pointer has moved there is no direction, and the shaft is taken to lie at 0°.
        const double angle = mStartPt == mEndPt ? 0 : GetAngle(mStartPt, mEndPt);
        const auto across = [&](TGPoint middle, bool lobeAtStart) {
            TGObject line(TGObjectType::line);
            // The drawn line is the axis of the shaft, but the job needs a line across it. This
            // one is centered on the axis and goes from 90° on one side to 90° on the other, so
            // its length is the full diameter.
            line.SetLinePts(RadialPt(middle, angle + 90, radius), RadialPt(middle, angle - 90, radius));
            return mJob.LineToSBrkObj(line, lobeAtStart, set.BrkType, bore);
        };
        mSymbols = {across(mStartPt, mTurned)};
        // With Shift the gap is one radius, whatever the length of the drag, and only the angle
        // still follows the pointer.
        const double apart = mShift ? radius : LineLength(mStartPt, mEndPt);
        if (set.DoubleBreak && apart > kCollapsed)
            mSymbols.push_back(across(RadialPt(mStartPt, angle, apart), !mTurned));
    }

    void PlaceOurObject() override { PlaceSymbols(); }

    // A single break has an angle, but no length.

    void SetUpOurEditWindow(FernTwoPtEdit& edit) const override
    {
        // This override and the two below must test the same setting, since they set up, fill and
        // read the same edit window.
        if (gSBreakSet.DoubleBreak)
            return ShaftBreakDraw::SetUpOurEditWindow(edit);
        edit.SetUpAngle(GetTessagramProLocalizedCStr255(u"Edit - Angle"_qs));
    }
    void ShowOurLineInfo(FernTwoPtEdit& edit) const override
    {
        if (gSBreakSet.DoubleBreak)
            return ShaftBreakDraw::ShowOurLineInfo(edit);
        ShowAnglePts(mPressTime, edit, mStartPt, mEndPt);
    }
    bool EditOurLineInfo(FernTwoPtEdit& edit, TGPoint& end) override
    {
        if (gSBreakSet.DoubleBreak)
            return ShaftBreakDraw::EditOurLineInfo(edit, end);
        edit.LetPointerChoose(mEndPt - mStartPt);
        return EditAnglePts(edit, mStartPt, mEndPt, end);
    }
};

TGObject ShaftBreakOf(const TGObject& line)
{
    if (line.ObjectType() != TGObjectType::line)
        return {};
    // The bore is 0, so a converted line becomes a rod even if the settings say tube: a single
    // line carries no wall. The lobe points toward the line's second point.
    return ShaftBreakJob(ActiveDrawingWindow(), gSBreakSet.TheFill)
        .LineToSBrkObj(line, false, gSBreakSet.BrkType, 0);
}

bool DoPlaceSBreak(TGPtr<TGDB> db, TGPoint click)
{
    // Only one of the two functions is meant for a click. The first picks the drawing class by the
    // Interactive setting, and the second looks for a line at the unsnapped pointer position.
    return DrawOrConvert(
        [&] {
            return gSBreakSet.Interactive ? DrawnShaftBreak(db).ToolDraw(click)
                                          : FixedShaftBreak(db).ToolDraw(click);
        },
        [&] { return DoConvertObject(db, db->UnsnappedPt(), ShaftBreakOf); });
}

/// Returns the radius of the sample. A fixed size is shown as large as on paper. If that doesn't fit the
/// view, or is too small to see, the break is scaled, and a caption shows the scale.
double SampleRadius(Platform::GraphicsContext& context, const QRectF& bounds)
{
    constexpr double kLeast = 6, kTextSize = 12;
    constexpr QPointF kCaption(6, 14);
    const aSBreakRec& set = gSBreakSet;
    const double room = bounds.height() * 0.375;
    const double onPaper = ScaleToLocal(ActiveDrawingWindow(), set.Outside() / 2);
    // In a view 120 high the room is 45. A radius of 27 on paper is returned as it is.
    if (set.Interactive || (onPaper >= kLeast && onPaper <= room))
        return set.Interactive ? room : onPaper;
    context.SetFont(Platform::Font::Message(kTextSize));
    context.SetFillPaint(Platform::Colors::Black);
    // A radius of 90 on paper in a room of 45 shows a scale of 0.5, and a radius of 3 shows 15. In
    // both cases the break is drawn with a radius of 45.
    context.DrawText(GetLocalizedNSString(u"Scale: "_qs) + MakeStr(room / onPaper),
                     bounds.topLeft() + kCaption);
    return room;
}

void DrawSample(Platform::GraphicsContext& context, const QRectF& bounds)
{
    const aSBreakRec& set = gSBreakSet;
    const double radius = SampleRadius(context, bounds);
    // The bore is taken as a share of the sample radius, so it stays in proportion when the sample
    // is scaled. With 36 in 54 and a radius of 45, it is 30.
    const double bore = radius * set.TubeBrkID / set.TubeBrkSize;
    const double apart = set.DoubleBreak ? 0.75 * radius : 0;
    const ShaftBreakJob job(ActiveDrawingWindow(), set.TheFill);
    const auto draw = [&](double h, bool lobeAtStart) {
        TGObject line(TGObjectType::line);
        line.SetLinePts({h, bounds.center().y() - radius}, {h, bounds.center().y() + radius});
        const TGObject end = job.LineToSBrkObj(line, lobeAtStart, set.BrkType, bore);
        if (end.NotEmptyObject())
            NSDrawItem(end);
    };
    // The sample lines run downward, so their start is at the top. A single break has its lobe at
    // the top; of two breaks, the left one has it at the bottom and the right one at the top.
    draw(bounds.center().x() - apart, !set.DoubleBreak);
    if (set.DoubleBreak)
        draw(bounds.center().x() + apart, true);
}

void AddSizeRows(FWDialog& dialog, aSBreakRec& set)
{
    const auto isRod = [&set] { return !set.Interactive && !set.IsTube(); };
    // Takes the display in which the row is hidden, not the one in which it is shown. The outside
    // diameter is thus visible in both displays except insideAndWall.
    const auto shows = [&set](TubeDisplay other) {
        return [&set, other] { return !set.Interactive && set.IsTube() && set.Display != other; };
    };
    dialog.GlobalLength({"mRodText", "Diameter:"}, set.RodBrkSize, LengthSign::aboveZero).VisibleWhen(isRod);
    dialog
        .choice({"mDiaODIDBtn", "Given by:"},
                {"Outside diameter and wall", "Inside diameter and wall", "Both diameters"}, set.Display)
        .VisibleWhen([&set] { return !set.Interactive && set.IsTube(); });
    // The three tube rows go through the setters instead of the fields, so that a change also
    // adjusts the diameter that isn't shown, and a refused value leaves the record as it was.
    dialog
        .GlobalLength({"mODText", "OD:"},
                      {[&set] { return set.TubeBrkSize; }, [&set](double size) { set.SetOutside(size); }},
                      LengthSign::aboveZero)
        .VisibleWhen(shows(TubeDisplay::insideAndWall));
    dialog
        .GlobalLength({"mIDText", "ID:"},
                      {[&set] { return set.TubeBrkID; }, [&set](double size) { set.SetInside(size); }},
                      LengthSign::aboveZero)
        .VisibleWhen(shows(TubeDisplay::outsideAndWall));
    dialog
        .GlobalLength({"mWallText", "Wall:"},
                      {[&set] { return set.Wall(); }, [&set](double size) { set.SetWall(size); }},
                      LengthSign::aboveZero)
        .VisibleWhen(shows(TubeDisplay::bothDiameters));
}

void DrawHelp(HelpPicture& picture)
{
    constexpr double kTop = 45, kBottom = 145, kEnd = 260, kBore = 30;
    for (const double edge : {kTop, kBottom})
        picture.Line({60, edge}, {kEnd, edge}, HelpPicture::original);
    TGObject line(TGObjectType::line);
    line.SetLinePts({kEnd, kTop}, {kEnd, kBottom});
    picture.Object(ShaftBreakJob(ActiveDrawingWindow(), ShaftFill::none)
                       .LineToSBrkObj(line, false, ShaftKind::tube, kBore),
                   HelpPicture::result);
    picture.Click({kEnd, kTop}, 1);
    // The shaft has its middle at 95 and the lobe toward the bottom, so the bore reaches its edge
    // at 125, where the second click is shown.
    picture.Click({kEnd, (kTop + kBottom) / 2 + kBore}, 2);
}

const ProceduralTool kShaftBreakTool({
    .id = fwSBreakToolID,
    .name = "Shaft Break",
    .tip = "Click [one edge of the shaft], [the other edge] and, for a tube or two breaks, [the tube's wall, "
           "or where the second break goes]; tap Alt to flip the break, Shift constrains the angle, "
           "Alt+Shift-click converts a line to a break.",
    .row = ToolRow::scissors,
    .place = 3,
    .isOffered = &gOptionalTools.SBrkTool,
    .image = ":/TessagramProTools/Tools/ShaftBreak.svg",
    .properties = kToolKeepsShiftClicks,
    .capabilities = kControlsOfALine,
    .press = DoPlaceSBreak,
    .cursor = SetDrawOrConvertCursor,
    .options =
        [](FWDialog& dialog) {
            aSBreakRec& set = dialog.Edit(gSBreakSet);
            dialog.Sample({240, 120}, DrawSample);
            // The labels here and in the next row must stay in the order of the ShaftKind and
            // ShaftFill values.
            dialog.choice({"mBreakTypeBtn", "Part:"}, {"Shaft", "Tube"}, set.BrkType);
            dialog.choice({"mFillBtn", "Cut face:"}, {"Empty", "Gray", "Hatched"}, set.TheFill);
            dialog.check({"mSingleDoubleBtn", "Two breaks, with a gap"}, set.DoubleBreak);
            dialog.radio({"mInteractiveBtn", "Sizes:"}, {{"Follow the pointer", true}, {"Fixed", false}},
                         set.Interactive);
            AddSizeRows(dialog, set);
        },
    .help = {.purpose = "Breaks off a shaft or a tube that continues outside the drawing.",
             .picture = DrawHelp,
             .steps = {"Drag across the shaft, from edge to edge.",
                       "For a tube, click where its bore starts.",
                       "For two breaks, click where the second break goes."},
             .keys = {"With fixed sizes, drag along the middle of the shaft instead.",
                      "Tap Alt to flip the break.", "Press Tab to type the sizes.",
                      "Alt+Shift-click a line to convert it to a break."}},
});

} // namespace
