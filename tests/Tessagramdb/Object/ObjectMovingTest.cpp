/*
 * Checks that moving, mapping, turning and converting objects give the geometry that the same
 * change gives to their outlines. The usual path is to take an object's outline, transform its
 * points, transform a copy of the object itself, and measure how far the two outlines lie apart.
 * That distance is one-sided, so the comparisons run it in both directions. The wanted outline has
 * to be taken before the object is changed. Many tests run over the sample objects and skip those
 * without the procedure in question.
 */
#include "Tessagramdb/RecordStreams.h"
#include "Tessagramdb/SampleObjects.h"

#include "QuorCommon/TGMatrix3x3.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Object/ObjectMapping.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/RotateObject.h"
#include "Tessagramdb/Object/TGSymbols.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <numbers>

using T = TGObjectType;

namespace {

constexpr double kPi = std::numbers::pi;

// The tolerance is absolute and holds for each side separately; the object is passed only to name
// it in a failure.
void ExpectNear(const TGRect& a, const TGRect& b, double tolerance, const TGObject& object)
{
    for (const auto side : {&TGRect::left, &TGRect::top, &TGRect::right, &TGRect::bottom})
        EXPECT_NEAR(a.*side, b.*side, tolerance) << qPrintable(object.ObjectName());
}

/// The largest distance of the outline from the wanted outline.
double Deviation(const TGPolygonRef& outline, const TGPolygonRef& wanted)
{
    // An empty outline counts as infinitely far away; with 0 it would pass each comparison. The
    // wanted outline needs at least one point, since front() is read below.
    double deviation = outline.size() == 0 ? HUGE_VAL : 0;
    for (const TGPoint& point : outline.Points()) {
        // Starting from the first point gives a distance even when the wanted outline has no
        // edges.
        double distance = LineLength(point, wanted.front());
        for (int i = 0; i < wanted.LastIndex(); ++i) {
            const TGLine side = wanted.GetEdge(i);
            distance = std::min(distance, LineLength(point, side.TPt(side.FindTValue(point))));
        }
        // The worst point decides. An outline that covers only a part of the wanted one still
        // yields 0 here, and only the call with the arguments swapped reveals the gap.
        deviation = std::max(deviation, distance);
    }
    return deviation;
}

/// An outline that is precise enough for comparisons.
TGPolygonRef Outline(const TGObject& object)
{
    return BuildObjectPoly(&object, 0.001);
}

} // namespace

TEST(ObjectMoving, BoundsHoldTheShapeAndNotItsHandles)
{
    // The rectangle is the one before turning, with its center at (50, 20). A quarter turn makes
    // 100 by 40 into 40 by 100, hence (30, -30, 70, 70) below.
    const auto turned = [](T type, double angle) {
        TGObject object(type);
        object.SetUnRtRect({0, 0, 100, 40});
        object.SetRotationAngle(angle);
        return object;
    };
    TGObject quarter = turned(T::rtArc, kPi / 2); // the right half of the ellipse, rotated to the bottom
    quarter.SetArcAngle(kPi);
    quarter.SetFillPattern(kNonePat());
    TGObject stadium = turned(T::rrect, kPi / 4);
    // A radius of 1000 is far more than half the height, so the ends are half circles of radius 20
    // and the straight axis between their centers is 100 - 40 = 60 long. At 45 degrees the reach
    // is 30 * 0.7071 + 20 = 41.21.
    stadium.SetOvalRad(1000);
    const double reach = 30 * std::numbers::sqrt2 / 2 + 20; // half of its axis, and its round end
    TGObject symbol(T::user);
    symbol.SymList().Append(nullptr, stadium);
    TGObject curve(T::bez);
    // The handles reach down to 40, but a cubic curve with both handles at 40 and its ends at 0
    // gets only to 3/4 of that, 30.
    curve.SetPolygonRef(TGPolygonRef({{0, 0}, {0, 0}, {0, 40}, {100, 40}, {100, 0}, {100, 0}}));
    TGObject smooth(T::smooth);
    // The middle point pulls the curve without lying on it: halfway, the height is 40 / 2 = 20.
    smooth.SetPolygonRef(TGPolygonRef({{0, 0}, {50, 40}, {100, 0}}));
    TGObject pond(T::smooth);
    // A closed smooth shape runs through the middles of its sides. Around (100, 0) it goes from
    // (50, 20) to (50, 50), so its rightmost x is 50 / 4 + 100 / 2 + 50 / 4 = 75. The top 100 / 7
    // and the bottom 81.25 are the extremes of such pieces too.
    pond.SetPolygonRef(TGPolygonRef({{0, 40}, {100, 0}, {0, 100}, {0, 40}}));
    pond.SetClosed(true);
    TGObject dimension(T::dimLine);
    dimension.SetLine({{0, 0}, {100, 0}});
    dimension.SetTextRect({40, -20, 60, -10});

    // For the oval at 45 degrees, half the extent is the root of (50² + 20²) / 2 = 1450, which is
    // 38.0789 both ways.
    const struct
    {
        TGObject object;
        TGRect bounds;
    } rows[] = {
        {turned(T::rtRect, kPi / 2), {30, -30, 70, 70}},
        {turned(T::rOval, kPi / 2), {30, -30, 70, 70}},
        {turned(T::rOval, kPi / 4), {50 - 38.0789, 20 - 38.0789, 50 + 38.0789, 20 + 38.0789}},
        {quarter, {30, 20, 70, 70}},
        {stadium, {50 - reach, 20 - reach, 50 + reach, 20 + reach}},
        {symbol, {50 - reach, 20 - reach, 50 + reach, 20 + reach}},
        {curve, {0, 0, 100, 30}},
        {smooth, {0, 0, 100, 20}},
        {pond, {0, 100.0 / 7, 75, 81.25}},
        {dimension, {-36, -20, 136, 0}}, // including the stubs for the arrows
    };
    for (const auto& [object, bounds] : rows)
        ExpectNear(object.Bounds(), bounds, 0.001, object);
}

TEST(ObjectMoving, EveryKindMovesAsAWhole)
{
    const TGPoint offset(1000, -250);
    // Taken by value, because Offset changes the object.
    for (TGObject object : SampleObjects()) {
        const TGRect bounds = object.Bounds(), extents = object.Extents();
        object.Offset(nullptr, offset);
        ExpectNear(object.Bounds(), bounds + offset, 1e-9, object);
        ExpectNear(object.Extents(), extents + offset, 1e-9, object);
    }
}

TEST(ObjectMoving, ACopySharesNothingWithItsSource)
{
    for (const TGObject& object : SampleObjects()) {
        const QByteArray before = Written(object);
        TGObject copy = object.Copy();
        // The written form is equal although the ids differ, so it can be compared without regard
        // to the id.
        EXPECT_EQ(Written(copy), before) << qPrintable(object.ObjectName());
        EXPECT_NE(copy.UUID(), object.UUID());
        // Moving, mapping and turning the copy each write to its geometry. A record still shared
        // with the source would show up in the source's bytes.
        copy.Offset(nullptr, {5, 5});
        copy.Map(nullptr, {0, 0, 1, 1}, {0, 0, 2, 3});
        RotateObj(nullptr, &copy, 1, {3, 3});
        EXPECT_EQ(Written(object), before) << qPrintable(object.ObjectName());
    }
}

TEST(ObjectMoving, ScaledAndMirroredOutlinesAreTheOutlinesOfTheResult)
{
    const TGRect from(0, 0, 100, 100);
    // Mirroring is expressed by a target whose left exceeds its right, or top its bottom: {300, 0,
    // 200, 100} sends x = 0 to 300 and x = 100 to 200. The scale is the same in both directions in
    // each target, so circles stay circles.
    const TGRect targets[] = {
        {20, 30, 220, 230}, // twice the size
        {300, 0, 200, 100}, // mirrored left to right
        {0, 100, 100, 0},   // upside down
        {100, 200, 0, 100}, // both
    };
    for (const TGObject& object : SampleObjects())
        for (const TGRect& to : targets) {
            if (!object.BuildPolyProc())
                continue;
            TGPolygonRef wanted = Outline(object);
            wanted.Map(from, to);
            TGObject mapped = object.Copy();
            mapped.Map(nullptr, from, to);
            EXPECT_LT(Deviation(Outline(mapped), wanted), 0.01) << qPrintable(object.ObjectName());
            EXPECT_LT(Deviation(wanted, Outline(mapped)), 0.01) << qPrintable(object.ObjectName());
        }
}

TEST(ObjectMoving, StretchedOneWayTurnedOvalsAreExactAndLeaningWallsLeanAsTheyShould)
{
    constexpr double kThickness = 4;
    const TGRect from(0, 0, 100, 100);
    // These targets scale the two directions differently; the last one also mirrors.
    for (const TGRect& to : {TGRect(0, 0, 200, 100), TGRect(0, 0, 50, 100), TGRect(100, 0, 0, 130)})
        for (const double angle : {0.5, 2.5})
            for (const TGPoint& size : {TGPoint(100, kThickness), TGPoint(kThickness, 100)})
                for (const T type : {T::rOval, T::rtRect}) {
                    TGObject object(type);
                    // Built from a center and half sizes: the size (100, 4) gives (0, 48, 100, 52)
                    // before turning.
                    object.SetUnRtRect(TGRect({50, 50}, size.h / 2, size.v / 2));
                    object.SetRotationAngle(angle);
                    TGPolygonRef wanted = BuildObjectPoly(&object, 0.01);
                    wanted.Map(from, to);
                    object.Map(nullptr, from, to);
                    const TGPolygonRef outline = BuildObjectPoly(&object, 0.01);
                    // A stretched ellipse is again an ellipse, so only the precision of the two
                    // outlines is allowed for. A turned rectangle becomes a parallelogram, which a
                    // rectangle cannot match, so it may be off by up to the wall's thickness.
                    const double tolerance = type == T::rOval ? 0.03 : kThickness;
                    EXPECT_LT(Deviation(outline, wanted), tolerance) << angle << " " << size.h;
                    EXPECT_LT(Deviation(wanted, outline), tolerance) << angle << " " << size.h;
                }
}

TEST(ObjectMoving, AStretchedArcLiesOnTheStretchedCurveAndEndsWhereThatEnds)
{
    const TGRect from(0, 0, 100, 100);
    for (const TGRect& to : {TGRect(0, 0, 200, 100), TGRect(100, 0, 0, 130), TGRect(0, 100, 50, 0)})
        for (const double angle : {0.5, 2.5})
            for (const TGPoint& size : {TGPoint(80, 80), TGPoint(100, 30), TGPoint(30, 100)})
                for (const double sweep : {1.2, -4.0}) {
                    SCOPED_TRACE(testing::Message() << to.Width() << " " << angle << " " << size.h);
                    TGObject arc(T::rtArc);
                    arc.SetFillPattern(kNonePat());
                    arc.SetUnRtRect(TGRect({50, 50}, size.h / 2, size.v / 2));
                    arc.SetRotationAngle(angle);
                    arc.SetStartAngle(0.3);
                    arc.SetArcAngle(sweep);
                    TGLine wantedEnds, ends;
                    // The ends are read and mapped before the arc changes. Start is compared with
                    // start and end with end, so a mirrored arc must not swap them, although
                    // mirroring reverses its direction.
                    arc.GetArcPoints(wantedEnds.p1, wantedEnds.p2);
                    wantedEnds.p1.Map(from, to);
                    wantedEnds.p2.Map(from, to);
                    TGPolygonRef wanted = BuildObjectPoly(&arc, 0.01);
                    wanted.Map(from, to);

                    arc.Map(nullptr, from, to);
                    arc.GetArcPoints(ends.p1, ends.p2);
                    EXPECT_LT(LineLength(ends.p1, wantedEnds.p1), 1e-6);
                    EXPECT_LT(LineLength(ends.p2, wantedEnds.p2), 1e-6);
                    EXPECT_LT(Deviation(BuildObjectPoly(&arc, 0.01), wanted), 0.03);
                    EXPECT_LT(Deviation(wanted, BuildObjectPoly(&arc, 0.01)), 0.03);
                }
}

TEST(ObjectMoving, TurnedOutlinesAreTheOutlinesOfTheResult)
{
    const TGPoint about(200, -50);
    for (const TGObject& object : SampleObjects()) {
        // Both procedures are needed: one to turn the object, the other to have an outline to
        // compare.
        if (!object.BuildPolyProc() || !object.RotateObjProc())
            continue;
        TGPolygonRef wanted = Outline(object);
        wanted.Rotate(0.9, about);
        TGObject turned = object.Copy();
        turned.Rotate(nullptr, 0.9, about);
        EXPECT_LT(Deviation(Outline(turned), wanted), 0.01) << qPrintable(object.ObjectName());
        EXPECT_LT(Deviation(wanted, Outline(turned)), 0.01) << qPrintable(object.ObjectName());
    }
}

TEST(ObjectMoving, OnlyTrueCirclesStayPlainWhenTheyAreTurned)
{
    // With a width of 100, a height of 100.005 still counts as round and 100.02 does not. A square
    // always needs the turned kind, even for a quarter turn that puts it onto itself.
    const struct
    {
        T type;
        double height;
        T after;
    } rows[] = {
        {T::rect, 100, T::rtRect}, {T::oval, 100.005, T::oval}, {T::oval, 100.02, T::rOval},
        {T::arc, 100.005, T::arc}, {T::arc, 100.02, T::rtArc},
    };
    for (const auto& [type, height, after] : rows) {
        TGObject object(type);
        object.SetUnRtRect({0, 0, 100, height});
        RotateObj(nullptr, &object, kPi / 2, {50, 50});
        EXPECT_EQ(object.ObjectType(), after);
    }
}

TEST(ObjectMoving, LineWidthsAreScaledWithTheShapeOnlyWhenAsked)
{
    // The object comes by value, so each call starts again from the unmapped shape with a width of
    // 2.
    const auto widthAfter = [](TGObject object, const TGRect& from, const TGRect& to) {
        object.SetLineWidth(2);
        object.Map(nullptr, from, to);
        return object.PenSize();
    };
    TGObject upright(T::line);
    upright.SetLine({{5, 0}, {5, 10}});
    TGObject square(T::rect);
    square.SetDataRect({0, 0, 10, 10});
    EXPECT_EQ(widthAfter(square, {0, 0, 10, 10}, {0, 0, 30, 30}), 2);

    const StScaleSwitches lines(true, false);
    // The sides grow by 3 and by 4, and the width takes the smaller factor: 2 * 3 = 6, not 8.
    EXPECT_EQ(widthAfter(square, {0, 0, 10, 10}, {0, 0, 30, 40}), 6);
    // A source rectangle without width gives no horizontal factor, so the vertical one counts
    // alone: 20 / 10 = 2, hence 4.
    EXPECT_EQ(widthAfter(upright, {5, 0, 5, 10}, {5, 0, 5, 20}), 4); // its width is 0
    // Mirroring alone has a factor of size 1, so the width must neither change nor turn negative.
    EXPECT_EQ(widthAfter(square, {0, 0, 10, 10}, {10, 0, 0, 10}), 2);
}

TEST(ObjectMoving, SymbolsShowTheirDefinitionWhereTheTransformPutsIt)
{
    for (const TGObject& instance : SampleObjects()) {
        if (instance.ObjectType() != T::user)
            continue;
        const TGSymbolTransformer transformer(nullptr, &instance);
        for (const TGObject& part : transformer.List()) {
            TGObject drawn = part.Copy();
            // Two routes to the same place: here the part itself is transformed, below its outline
            // points go through the transformer's matrix. The tolerance leaves room for rounding
            // only.
            TransformUserItem(nullptr, instance, drawn, CalcUserOffsetAmnt(nullptr, instance));
            TGPolygonRef wanted = Outline(part);
            for (TGPoint& point : wanted.Points())
                point = transformer.CTM().map(QPointF(point));
            EXPECT_LT(Deviation(Outline(drawn), wanted), 1e-9);
            EXPECT_LT(Deviation(wanted, Outline(drawn)), 1e-9);
        }
    }
}

TEST(ObjectMoving, PolygonsOfAnObjectLookLikeIt)
{
    for (const TGObject& object : SampleObjects()) {
        TGObject source = object;
        // The color and the selection are set to see which of them passes on: the polygon takes
        // the pen color but not the selection.
        source.SetPenColor(kRedColor());
        source.Select();
        const TGObject polygon = ObjectToPoly(source, 0.1);
        // Kinds without this procedure yield an empty object and not a copy of the source.
        if (!object.NewObjToPolyProc()) {
            EXPECT_TRUE(polygon.EmptyObject());
            continue;
        }
        EXPECT_FALSE(polygon.Selected());
        EXPECT_EQ(polygon.ObjectType(), object.ObjectType() == T::grp ? T::grp : T::poly);
        if (polygon.ObjectType() == T::poly) {
            EXPECT_EQ(polygon.PenColor(), kRedColor()) << qPrintable(object.ObjectName());
        }
    }
}

TEST(ObjectMoving, ATrackingCopyShowsInTheIndicatorColourEvenWithoutAPen)
{
    TGObject unseen(T::rect);
    unseen.SetPenPattern(kNonePat());
    unseen.SetLineWidth(2);
    const TGObject copy = unseen.CopyWithTrackingAttributes(4);
    EXPECT_EQ(copy.PenColor()->Color(), TGUserDefaults::IndicatorColor());
    EXPECT_EQ(copy.PenPattern(), kBlackPat());
    // The copy is slightly wider than its source: 2 + 1 / 4 for the argument 4.
    EXPECT_EQ(copy.PenSize(), 2.25);
}
