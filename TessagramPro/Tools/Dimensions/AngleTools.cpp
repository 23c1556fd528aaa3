/*
 * Tools that measure angles with an arc, plus the conversion of an existing circular arc to a
 * dimension. The tools for four points and two faces each find a vertex and a point on both rays,
 * then hand them to AngleDraw::PlaceArc, where the user positions the arc. The tool for three
 * clicks draws an arc instead and wraps it with ArcDimension, as the conversion does. DoPlace
 * chooses between drawing and converting. All of them read gDimArcSet, which ShowOptions edits, so
 * a changed option applies to every tool here.
 */
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Feedback/LegHighlights.h"
#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Geometry/ObjectAngles.h"
#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Operations/ConversionClicks.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Tools/Arcs/ArcDraw.h"
#include "TessagramPro/Tools/Dimensions/AngularDimensions.h"
#include "TessagramPro/Tools/Dimensions/DimTextAttributes.h"
#include "TessagramPro/Tools/Dimensions/DimensionDialog.h"
#include "TessagramPro/Tools/Dimensions/DimensionTools.h"
#include "TessagramPro/Tools/Dimensions/LinearDimensions.h"
#include "TessagramPro/Typing/ReadOuts.h"
#include "TessagramPro/Typing/TypedGeometry.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DimensionText.h"

namespace {

/// The last step of all tools for angular dimensions: the arc follows the pointer.
class AngleDraw : public BaseTool
{
public:
    using BaseTool::BaseTool;

protected:
    // Tracks the position of the arc until the user points or cancels. Returns true only if a
    // dimension was placed; otherwise the drawing gets nothing and mWorking isn't cleared.
    bool PlaceArc(TGPoint vertex, TGPoint end1, TGPoint end2)
    {
        // The arc starts at the second ray's point, and measuring once before tracking gives the
        // first frame something to draw if an arc fits there.
        TGPoint place = end2;
        Measure(vertex, end1, end2, place);
        FernEdit edit(mDB);
        edit.SetUpLength(GetTessagramProLocalizedCStr255(u"Edit - Radius"_qs),
                         GetTessagramProLocalizedCStr255(u"Radius:"_qs));
        const Ending ending = TrackNextPoint([&] {
            mLoop.Scroll();
            mBuffer.Show([&](TGStrokeworks* env) {
                if (!mDimension.EmptyObject())
                    DrawObj(mDB, env, mDimension, kNormalDraw);
            });
            Platform::SetCursor(Fernworks::smallPlusCsr());
            ShowRadiusOnly(edit, vertex, place);
            // Alt switches mArrowsInside here. The pointer is read first, then a typed radius may
            // replace the position, and measuring comes last, so that the dimension fits the final
            // place even when this pass ends the tracking.
            mLoop.NewTGMouseO(mArrowsInside, place);
            const Typing typing = TypeOnTab([&] { return EditLengthPts(edit, vertex, place, place); });
            Measure(vertex, end1, end2, place);
            return typing;
        });
        // Measure doesn't replace an arc with an empty object, so an empty mDimension means that
        // no position so far has given an arc.
        if (ending == Ending::cancelled || mDimension.EmptyObject())
            return false;
        PlaceDimensions(mDB, {mDimension});
        mWorking = false;
        return true;
    }

private:
    /// If the pointer is too close to the vertex, the last arc stays.
    void Measure(TGPoint vertex, TGPoint end1, TGPoint end2, TGPoint place)
    {
        const TGObject made = MakeAngularDimension(mDB, gDimArcSet, vertex, end1, end2, place, mArrowsInside);
        if (!made.EmptyObject())
            mDimension = made;
    }

    // The last arc that could be made. It is both what the user sees and what gets placed.
    TGObject mDimension;
    bool mArrowsInside = true; ///< chosen by the user; a short arc always has them outside
};

/// Measures an angle by its vertex, a point on each ray, and the position of the arc.
class ExtDimArcDraw : public AngleDraw
{
public:
    using AngleDraw::AngleDraw;

    // Tracks the first ray, then the second, then the arc. Each step runs only if the one before
    // gave a result that IsMeant accepts, so a cancelled or accidental ray places nothing.
    bool ToolDraw(TGPoint click) override
    {
        FernEdit edit(mDB);
        TGPoint vertex, end1;
        bool shift = false;
        if (!IsMeant(TrackRay(click, edit, vertex, end1, shift), vertex, end1))
            return false;
        // The second ray starts on top of the first, so the angle opens from zero. The state of
        // Shift also carries over from the first ray.
        TGPoint end2 = end1;
        const Ending ending = TrackNextPoint([&] {
            mLoop.Scroll();
            mBuffer.Show([&](TGStrokeworks* env) {
                DrawAGuideline(env, vertex, end1);
                DrawAGuideline(env, vertex, end2);
            });
            Platform::SetCursor(Fernworks::smallPlusCsr());
            ShowAngleOnly(edit, edit.DirectionOf(vertex, end2));
            // The order counts: Restrict works on the new pointer position, and a typed angle
            // comes after it, so that Shift doesn't alter what was typed.
            mLoop.NewTGMouseS(shift, end2);
            if (shift)
                mDB->Restrict(vertex, end2);
            return TypeOnTab([&] { return EditAnglePts(edit, vertex, end2, end2); });
        });
        return IsMeant(ending, vertex, end2) && PlaceArc(vertex, end1, end2);
    }
};

/// Returns an angular dimension without extension lines.
TGObject ArcDimension(TGPtr<TGDB> db, const TGObject& arc)
{
    TGObject dimension;
    aDimArcInfoRec info(db, gDimArcSet);
    // The arrows are decided for this arc before the group is built from the same info. The two
    // empty arguments stand for the extension lines.
    info.CheckArcArrowsIn(arc);
    info.CreateDimArcGroup(arc, {}, {}, dimension);
    return dimension;
}

/// Draws an angular dimension like an arc: by its center, start and end. The angle can exceed 180°.
class ArcDrawDim : public ArcDraw
{
public:
    using ArcDraw::ArcDraw;

private:
    void InitOurObject() override
    {
        // The arrows are added after the base class has set up the arc. They belong to the arc
        // itself, from which ArcDimension makes the dimension.
        ArcDraw::InitOurObject();
        mObject.SetArrowAtStart(true);
        mObject.SetArrowAtEnd(true);
    }
    void DrawOurObject(TGStrokeworks* env) const override
    {
        // Makes the dimension anew from the current arc for every frame, so the value follows the
        // pointer and looks as it will when placed.
        DrawObj(mDB, env, ArcDimension(mDB, mObject), kNormalDraw);
    }
    void PlaceOurObject() override
    {
        // An arc without an angle has nothing to measure. It is dropped, and mWorking stays set.
        if (GetArcAngle(mObject) == 0)
            return;
        PlaceDimensions(mDB, {ArcDimension(mDB, mObject)});
        mWorking = false;
    }
};

/// Returns the end of the leg on the side of the vertex that was picked.
TGPoint RayEnd(TGPoint vertex, TGPoint a, TGPoint b, TGPoint picked)
{
    // The picked point is moved onto the leg first, so a click slightly beside the line doesn't
    // tilt the ray.
    const TGPoint ray = PerpendicularPt(a, b, picked) - vertex;
    // The end farther along the ray wins. With the vertex at (0, 0), a at (-50, 0), b at (100, 0)
    // and a pick at (-20, 5), the ray is (-20, 0); the products are 1000 for a and -2000 for b, so
    // a is returned. If the leg lies entirely on the picked side, this gives its far end; a tie
    // gives a.
    return (b - vertex).Dot(ray) > (a - vertex).Dot(ray) ? b : a;
}

/// Measures the angle between two picked lines or sides.
class FaceDimArcDraw : public AngleDraw
{
public:
    using AngleDraw::AngleDraw;

    bool ToolDraw(TGPoint click) override
    {
        // Picking needs the place where the pointer really is: a snapped point could lie on
        // another line, or on the other side of the vertex.
        const TGPoint start = UnsnappedClick(mDB, click);
        PickInfoRec first(mDB), second(mDB);
        TGPoint a1, b1, a2, b2, current = start;
        if (!first.PickAllLinePtsDeep(start, a1, b1))
            return MissedPick(mDB, start);

        bool hasSecond = false;
        // The second leg can be reached by dragging or by another click; both phases run the same
        // steps.
        const Ending ending = TrackTwoPhases(click, start, current, [&](Phase) {
            mLoop.Scroll();
            mBuffer.Show([&](TGStrokeworks* env) {
                HiliteLinePts(mDB, env, a1, b1, first);
                if (hasSecond)
                    HiliteLinePts(mDB, env, a2, b2, second);
                DrawScreenGuideLine(mDB, env, start, current);
            });
            Platform::SetCursor(Fernworks::targetCsr());
            mLoop.NewTGMouse(current);
            // The pick uses the unsnapped position of this pass, so at the end hasSecond, a2 and
            // b2 all belong to the final point, which also selects the ray below.
            current = mLoop.LastUnsnappedPt();
            hasSecond = second.PickAllLinePtsDeep(current, a2, b2);
            return Typing::none;
        });
        // Cancelling is silent; only a failed pick makes a sound.
        if (ending != Ending::pointed)
            return false;
        TGPoint vertex;
        // Parallel lines have no vertex, so they are treated like a missed second pick.
        if (!hasSecond || !Intersection(a1, b1, a2, b2, vertex)) {
            PlayMissedPickSnd();
            return false;
        }
        // Two crossing lines form four angles. The places where the user picked the legs decide
        // which one is measured.
        return PlaceArc(vertex, RayEnd(vertex, a1, b1, start), RayEnd(vertex, a2, b2, current));
    }
};

/// Returns the dimension of a circular arc's angle.
TGObject DimArcOf(const TGObject& source)
{
    TGPoint centre;
    double radius = 0;
    // An empty object means that the source can't be converted. Elliptical arcs are refused too,
    // as well as everything that isn't an arc.
    if (source.ObjectType() != TGObjectType::arc || !IsCircle(source.UnRtRect(), centre, radius))
        return {};
    // Works on a copy, so the source keeps its own style. The arrows are set after the line style,
    // so they are there whatever that style contains.
    TGObject arc = source.Copy();
    GetLdrLineStyle(&arc);
    GetToolPen(&arc);
    arc.SetArrowAtStart(true);
    arc.SetArrowAtEnd(true);
    // The converter receives only the source object, so the drawing has to come from the active
    // window.
    return ArcDimension(ActiveDrawingWindow(), arc);
}

// Passes the click to a new Draw, or converts the arc under the unsnapped pointer. As each drawing
// has its own object, the choice of arrows made with Alt lasts for one dimension only.
template <typename Draw>
bool DoPlace(TGPtr<TGDB> db, TGPoint click)
{
    return DrawOrConvert([&] { return Draw(db).ToolDraw(click); },
                         [&] { return DoConvertObject(db, db->UnsnappedPt(), DimArcOf); });
}

// Options

void ShowOptions(FWDialog& dialog)
{
    aDimArcRec& set = dialog.Edit(gDimArcSet);
    // The stored number is one more than the count of decimals: 1 shows whole degrees and 3 shows
    // two decimals.
    dialog.choice({"mAccuracyBtn", "Decimals:"}, {{"0°", 1}, {"0.0°", 2}, {"0.00°", 3}, {"0.000°", 4}},
                  set.angAccuracy);
    dialog.check({"mRotTextBtn", "Text along the arc"}, set.RotText);
    AddTextAroundValueRow(dialog, set.UsersStr);
    // The two fields edit the tolerances for angles; the lambda makes them and hands their
    // addresses to the shared row.
    AddToleranceLine(dialog, set.DimStyle, [&] {
        return std::pair(&dialog.Opening({"mTolerance1Text", {}}, set.Tol1Ang),
                         &dialog.Opening({"mTolerance2Text", {}}, set.Tol2Ang));
    });
}

// The arrow and radius keys work in PlaceArc, so the tool for three clicks, which doesn't use it,
// lists neither hint.
constexpr auto kArrowsKey = "Tap Alt to switch the arrows between inside and outside.";
constexpr auto kRadiusKey = "Press Tab to type the radius of the arc.";
constexpr auto kConvertKey = "Alt+Shift-click an arc to convert it to a dimension of its angle.";

// Completes a card with what the three tools have in common. These fields are overwritten, so a
// tool can't set its own value for them in the card it passes.
ToolCard CardOf(ToolCard different)
{
    different.row = ToolRow::angles;
    different.properties = kToolKeepsShiftClicks; // for Alt+Shift-click
    different.look = LookLikeADimension;
    different.capabilities = kControlsOfALine;
    different.activate = LendDimTextAttrs;
    different.style = &gLdrLnStyleToolNum;
    different.options = ShowOptions;
    return different;
}

const StoredSetting kStored("DimArcSet", gDimArcSet);

// The arc that the user draws is the one that is dimensioned, so there is no separate click for
// its position.
const ProceduralTool kThreeClicksTool(CardOf({
    .id = TGUUID::Literal("e310dec0-029c-44e7-b8f3-61e2c07e0a10"),
    .name = "Angle, 3 Clicks",
    .tip = "Click [the vertex], [where the arc starts], then [where the arc ends]; Shift constrains the "
           "angle, Alt+Shift-click converts an arc to a dimension.",
    .place = 1,
    .image = ":/TessagramPro/Tools/Angle3Clicks.svg",
    .press = DoPlace<ArcDrawDim>,
    .cursor = SetDimensionCursor,
    .help = {.purpose = "Measures an angle with an arc that you draw yourself, even beyond 180°.",
             .steps = {"Click the vertex.", "Click where the arc starts.",
                       "Move around the vertex, and click where the arc ends."},
             .keys = {"Hold Shift to constrain the angle.",
                      "Press Tab to type the radius and the direction, then the angle.", kConvertKey}},
}));

const ProceduralTool kFourPointsTool(CardOf({
    .id = TGUUID::Literal("bdd984cb-e66d-4454-898d-05a15237c268"),
    .name = "Angle, 4 Points",
    .tip = "Click [the vertex], [a point on one leg], [a point on the other leg] and [where the arc goes, "
           "inside the angle to measure]; Shift constrains the angle, Alt puts the arrows outside, "
           "Alt+Shift-click converts an arc to a dimension.",
    .place = 2,
    .image = ":/TessagramPro/Tools/Angle4Points.svg",
    .press = DoPlace<ExtDimArcDraw>,
    .cursor = SetDimensionCursor,
    .help = {.purpose = "Measures the angle between two directions.",
             .picture =
                 [](HelpPicture& picture) {
                     // From the vertex, end1 is 120 to the right, and end2 is 75 to the right and
                     // 75 up, which makes an angle of 45°. The place is 169 to the right and 45
                     // up, at about 15°, so it lies inside the angle, as the last step asks.
                     const TGPoint vertex(130, 160), end1(250, 160), end2(205, 85), place(299, 115);
                     picture.Guide(vertex, end1);
                     picture.Guide(vertex, end2);
                     // The example is made by the same function as real dimensions and with the
                     // current options, so the picture changes with them.
                     picture.Env().DrawObj(MakeAngularDimension(ActiveDrawingWindow(), gDimArcSet, vertex,
                                                                end1, end2, place, true));
                     // Numbers the clicks from 1 to 4, in the order of the steps below.
                     int step = 0;
                     for (const TGPoint& click : {vertex, end1, end2, place})
                         picture.Click(click, ++step);
                 },
             .steps = {"Click the vertex.", "Click a point on one leg.", "Click a point on the other leg.",
                       "Click where the arc goes, inside the angle to measure."},
             .keys = {kArrowsKey, "Press Tab to type the angle of a leg, or the radius of the arc.",
                      kConvertKey}},
}));

// Unlike the other two tools, this one needs existing lines, so it asks for an object and
// highlights the leg under the pointer before the first click.
const ProceduralTool kTwoFacesTool(CardOf({
    .id = TGUUID::Literal("0cc8a309-1063-4e20-a0b7-685a0b9d2f6a"),
    .name = "Angle, 2 Faces",
    .tip = "Click [a line or side, on the part that forms the angle], [a second line or side, on the part "
           "that forms the angle], then [where the arc goes]; Alt puts the arrows outside, Alt+Shift-click "
           "converts an arc to a dimension.",
    .place = 3,
    .image = ":/TessagramPro/Tools/Angle2Faces.svg",
    .needs = ToolNeeds::object,
    .press = DoPlace<FaceDimArcDraw>,
    .preview = HighlightLegUnderPointer,
    .cursor = SetDimensionTargetCursor,
    .help = {.purpose = "Measures the angle between two lines or sides, even if they do not meet.",
             .steps = {"Press on the first line or side, on the part that forms the angle.",
                       "Drag to the second line or side, or click it.", "Click where the arc goes."},
             .keys = {kArrowsKey, kRadiusKey, kConvertKey}},
}));

} // namespace
