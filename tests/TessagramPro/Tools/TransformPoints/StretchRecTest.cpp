/*
 * Runs stretch moves, one scaling case and point snapping on small drawings, then compares the
 * outcome with shapes built by hand or by the same dimension builders. A case loads shapes into
 * the fixture's database, marks an area with a rectangle, and moves what lies inside by a vector
 * from the origin. Coordinates grow downward, so a negative second value moves a shape up.
 * Dimension cases depend on group member order, because parts are looked up by index. Where a test
 * runs several cases, the database is cleared before the next drawing is loaded, so result indexes
 * start again at zero.
 */
#include "TessagramPro/ProceduralScenario.h"
#include "TessagramPro/Tools/TransformPoints/ListSnapper.h"
#include "TessagramPro/Tools/TransformPoints/Move2DPts.h"
#include "TessagramPro/Tools/TransformPoints/ScalePts.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/DimensionParts.h"
#include "Tessagramdb/Dimensions/MakeDimensions.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/Geometry/Coincidence.h"

using T = TGObjectType;

namespace {

TGObject Group(const Shapes& members, TGGroupType kind = TGGroupType::plain)
{
    TGObject group(T::grp);
    group.SetSpecialGroupKind(kind);
    for (const TGObject& member : members)
        group.GroupList().Append(nullptr, member);
    return group;
}

/// The dimension line runs from a to b. For each given origin, an extension line runs from there to 5 units
/// beyond the dimension line.
TGObject Dimension(TGPoint a, TGPoint b, std::optional<TGPoint> first, std::optional<TGPoint> second)
{
    // An absent origin yields an empty object instead of nothing, so the second extension line
    // stays at index 2. The overshoot points away from the origin: from (0, 40) to a line at v 0
    // it ends at (0, -5), while an origin at or above the line gives +5.
    const auto extension = [](std::optional<TGPoint> origin, TGPoint end) {
        return origin ? LineShape(*origin, end + TGPoint(0, end.v < origin->v ? -5 : 5)) : TGObject();
    };
    TGObject line = LineShape(a, b, T::dimLine);
    line.SetTextCenterPt((a + b) / 2);
    return Group({line, extension(first, a), extension(second, b)}, TGGroupType::linearDim);
}

class Stretch : public ProceduralScenario
{
protected:
    // Stretches one object in an otherwise empty database and returns the first object found
    // afterwards. Because the move starts at the origin, the second point is itself the
    // displacement. The database is cleared on entry, so anything a test loaded earlier is gone.
    TGObject Moved(const TGObject& object, const TGRect& area, TGPoint by)
    {
        db->Clear();
        Given({object});
        Move2DPts(db, BoxShape(T::rect, area), false).DoStretchByTwoPts({}, by);
        return Objects().at(0);
    }
};

TEST_F(Stretch, EachKindByItsRule)
{
    // The area "right" takes in both right-hand corners of the box, while "corner" stops at v 20
    // and takes in just (100, 0).
    const TGRect box(0, 0, 100, 50), all(-20, -20, 120, 70), right(90, -20, 120, 70),
        corner(90, -20, 120, 20);
    const TGObject rect = BoxShape(T::rect, box), oval = BoxShape(T::oval, box);
    // A rectangle stays one while its sides remain upright, even when flipped: moving the right
    // edge from 100 by -130 gives -30 to 0. Otherwise it becomes a closed polygon. An oval moves
    // whole or not at all. In the first curve (95, 0) is inside the area but stays, as (80, 40) is
    // outside; in the second, (70, 0) is outside yet travels with (100, 40). The arc is refitted
    // between its ends: with (0, 0) fixed and the other end moved to (200, 0), the centre becomes
    // (100, 0) and the radius 100.
    const struct
    {
        TGObject before;
        TGRect area;
        TGPoint by;
        TGObject after;
    } cases[] = {
        {rect, all, {5, 7}, BoxShape(T::rect, {5, 7, 105, 57})},
        {rect, right, {30, 0}, BoxShape(T::rect, {0, 0, 130, 50})},
        {rect, right, {-130, 0}, BoxShape(T::rect, {-30, 0, 0, 50})},
        {rect, right, {0, 10}, PolyShape({{0, 0}, {100, 10}, {100, 60}, {0, 50}, {0, 0}})},
        {rect, corner, {10, 0}, PolyShape({{0, 0}, {110, 0}, {100, 50}, {0, 50}, {0, 0}})},
        {oval, right, {10, 0}, oval},
        {oval, all, {10, 0}, BoxShape(T::oval, {10, 0, 110, 50})},
        {PolyShape({{0, 0}, {0, 0}, {30, 0}, {95, 0}, {80, 40}, {80, 60}}, T::bez),
         right,
         {10, 0},
         PolyShape({{0, 0}, {0, 0}, {30, 0}, {95, 0}, {80, 40}, {80, 60}}, T::bez)},
        {PolyShape({{0, 0}, {0, 0}, {30, 0}, {70, 0}, {100, 40}, {100, 40}}, T::bez),
         right,
         {10, 0},
         PolyShape({{0, 0}, {0, 0}, {30, 0}, {80, 0}, {110, 40}, {110, 40}}, T::bez)},
        {ArcShape({50, 0}, 50, 270, 180), right, {100, 0}, ArcShape({100, 0}, 100, 270, 180)},
        {ArcShape({50, 0}, 50, 270, 180), right, {-100, 100}, ArcShape({0, 50}, 50, 0, 180)},
    };
    for (const auto& [before, area, by, after] : cases) {
        const TGObject moved = Moved(before, area, by);
        EXPECT_TRUE(SameShapes({moved}, {after}));
        // The type is checked separately for rectangles and polygons, since the change from one to
        // the other is part of the rule under test.
        if (after.WhatObjInSet(T::rect, T::poly)) {
            EXPECT_EQ(moved.ObjectType(), after.ObjectType());
        }
    }
}

TEST_F(Stretch, AllFourQuartersStayUpright)
{
    // Angles start at the top and run clockwise, so quarters starting at 0 and 90 have an end at
    // (50, 0), the other two at (-50, 0). Pulling that end 30 outward must widen the horizontal
    // radius to 80 and leave the vertical one at 50, without tilting the arc.
    for (const double start : {0, 90, 180, 270}) {
        const double side = start < 180 ? 1 : -1;
        const TGObject moved =
            Moved(ArcShape({}, 50, start, 90), TGRect({50 * side, 0}, 5, 5), {30 * side, 0});
        EXPECT_TRUE(SameShapes({moved}, {ArcShape(TGRect({}, 80, 50), start, 90)})) << start;
    }
}

TEST_F(Stretch, MembersOutsideKeepTheirKindAndBitmapsMove)
{
    TGObject bitmap(T::bits);
    bitmap.SetImage(QImage(4, 4, QImage::Format_Mono));
    bitmap.SetDestRect({100, 0, 110, 10});
    bitmap.SetCropRect({100, 0, 110, 10});
    // The area covers the bitmap but no corner of the rectangle, so the rectangle must not be
    // turned into a polygon merely because another member of its group moved.
    const TGObject moved =
        Moved(Group({BoxShape(T::rect, {0, 0, 50, 50}), bitmap}), {90, -20, 120, 20}, {7, 0});
    EXPECT_EQ(moved.GroupList()[0].ObjectType(), T::rect);
    EXPECT_EQ(moved.GroupList()[1].Bounds(), TGRect(107, 0, 117, 10));
}

TEST_F(Stretch, DimensionsFollow)
{
    const TGPoint a(0, 0), b(100, 0), e1(0, 40), e2(100, 40);
    const TGRect secondOrigin(e2, 5, 5), lineAlone(-10, -10, 110, 10);
    // Every case moves by (20, -10). An extension origin carries its end of the line sideways
    // only: origin (100, 40) goes to (120, 30) and the line end to (120, 0). Catching both line
    // ends without their origins changes just the height. An end without an extension line is its
    // own measured point, so it moves sideways too and takes the whole line to the new height.
    // With neither extension line, the line may slant. A group lacking the extension slots stays
    // as it was.
    const struct
    {
        TGObject before;
        TGRect area;
        TGObject after;
    } cases[] = {
        {Dimension(a, b, e1, e2), secondOrigin, Dimension(a, {120, 0}, e1, TGPoint(120, 30))},
        {Dimension(a, b, e1, e2), lineAlone, Dimension({0, -10}, {100, -10}, e1, e2)},
        {Dimension(a, b, e1, TGPoint(100, 90)), TGRect(-10, -10, 110, 50),
         Dimension({20, -10}, {100, -10}, TGPoint(20, 30), TGPoint(100, 90))},
        {Dimension(a, b, {}, TGPoint(100, 90)), TGRect(-10, -10, 110, 50),
         Dimension({20, -10}, {100, -10}, {}, TGPoint(100, 90))},
        {Dimension(a, b, e1, {}), TGRect(b, 5, 5), Dimension({0, -10}, {120, -10}, e1, {})},
        {Dimension(a, b, {}, e2), secondOrigin, Dimension(a, {120, 0}, {}, TGPoint(120, 30))},
        {Dimension(a, b, e1, {}), TGRect(a, 5, 5), Dimension(a, b, e1, {})},
        {Dimension(a, b, {}, {}), TGRect(b, 5, 5), LineShape(a, {120, -10}, T::dimLine)},
        {Group({LineShape(a, b, T::dimLine)}, TGGroupType::linearDim), TGRect(b, 5, 5),
         Group({LineShape(a, b, T::dimLine)})},
    };
    for (const auto& [before, area, after] : cases)
        EXPECT_TRUE(SameShapes({Moved(before, area, {20, -10})}, {after})) << area.left << " " << area.top;
}

TEST_F(Stretch, ABaselineDimensionStaysUprightAndTellsWhereItsPointIsNow)
{
    const double gap = db->DimensionSetup().WitShort();
    const TGPoint corner(200, 0), number(200, -60), by(30, -7);
    // Input and expected dimensions both go through DimLine, so the text and its position can be
    // compared without spelling out numbers here. The text centre is set 20 above the line's end.
    const auto dimension = [&](const TGLine& line) {
        TGObject object = LineShape(line.p1, line.p2, T::dimLine);
        object.SetDimFlag(TGDimensionDataRef::baseline, true);
        object.SetTextCenterPt(line.p2 - TGPoint(0, 20));
        DimLine(db, object, 1);
        return object;
    };
    const struct
    {
        const char* name;
        TGRect area;
        TGLine after;
    } cases[] = {
        {"the corner and the start", {190, -20, 210, 20}, {{230, -7 - gap}, {230, -60}}},
        {"close around the corner", TGRect(corner, 2, 2), {{230, -7 - gap}, {230, -60}}},
        {"all but the number", {190, -61, 210, 20}, {{230, -7 - gap}, {230, -67}}},
        {"the end alone", TGRect(number, 4, 4), {{200, -gap}, {200, -67}}},
    };
    for (const auto& [name, area, after] : cases) {
        SCOPED_TRACE(name);
        const TGObject moved = Moved(dimension({corner - TGPoint(0, gap), number}), area, by);
        const TGObject expected = dimension(after);
        EXPECT_TRUE(SameShapes({moved}, {expected}));
        EXPECT_EQ(moved.DimText(), expected.DimText());
        EXPECT_TRUE(SamePoint(moved.TextRect().MidPt(), expected.TextRect().MidPt()));
    }
}

TEST_F(Stretch, TheLinksOfAChainStayJoined)
{
    const TGPoint a(0, 0), b(200, -60), c(400, 0);
    // Both links meet at (200, 100), but the corner b is what decides where that joint stands.
    // Moving b by (50, -9) takes the joint to 250 for both links and leaves the height at 100,
    // even if the joint itself is also caught. Catching the joint without b changes nothing. When
    // both ends of the second link are caught without b, that link drops to 120 and its far end
    // reaches 450, but its start stays at 200.
    const struct
    {
        const char* name;
        TGRect area;
        TGPoint by;
        TGLine first, second;
    } cases[] = {
        {"a corner", TGRect(b, 20, 20), {50, -9}, {{0, 100}, {250, 100}}, {{250, 100}, {400, 100}}},
        {"close around it", TGRect(b, 2, 2), {50, -9}, {{0, 100}, {250, 100}}, {{250, 100}, {400, 100}}},
        {"and the ends there",
         {190, -80, 210, 110},
         {50, -9},
         {{0, 100}, {250, 100}},
         {{250, 100}, {400, 100}}},
        {"the ends alone", {190, 90, 210, 110}, {50, -9}, {{0, 100}, {200, 100}}, {{200, 100}, {400, 100}}},
        {"a link without the corner before it",
         {190, -20, 450, 150},
         {50, 20},
         {{0, 100}, {200, 100}},
         {{200, 120}, {450, 120}}},
        {"all", {-50, -90, 450, 150}, {50, 20}, {{50, 120}, {250, 120}}, {{250, 120}, {450, 120}}},
    };
    for (const auto& [name, area, by, first, second] : cases) {
        SCOPED_TRACE(name);
        db->Clear();
        // The second link is stored first, so index 0 below is the second link. It measures from
        // (200, 100), a point on its own line, and therefore has no first extension line; it can
        // learn of a move of b only through its neighbour.
        Given({MakeDimensionAlong(db, {{200, 100}, {400, 100}}, {{200, 100}, c}),
               MakeDimensionAlong(db, {{0, 100}, {200, 100}}, {a, b})});
        Move2DPts(db, BoxShape(T::rect, area), false).DoStretchByTwoPts({}, by);
        const std::vector<TGObject> links = Objects();
        EXPECT_EQ(links.at(0).GroupList()[kMeasuringPart].Line(), second);
        EXPECT_EQ(links.at(1).GroupList()[kMeasuringPart].Line(), first);
        EXPECT_TRUE(links.at(0).GroupList()[kFirstWitnessPart].EmptyObject());
    }
}

TEST_F(Stretch, ASlantedDimensionTurnsWithItsPoints)
{
    const auto along = [this](const TGLine& points) {
        return MakeDimensionAlong(
            db, PlaceDimensionLine(db, points, points.MidPt() + TGPoint(0, -40), DimensionWay::alongPoints),
            points);
    };
    const TGLine points({100, 300}, {400, 200});
    const TGRect area({400, 200}, 15, 15);
    const double distance = along(points).GroupList()[0].Line().Distance(points.p1);
    const TGObjectList moved = Moved(along(points), area, {30, -90}).GroupList();
    const TGLine turned(points.p1, {430, 110}), line = moved[0].Line();
    // Equal length and equal distance from both measured points together show that the line is
    // parallel to the turned points and still at its old offset.
    EXPECT_NEAR(line.Length(), turned.Length(), 1e-6);
    for (const TGPoint& end : {turned.p1, turned.p2})
        EXPECT_NEAR(line.Distance(end), distance, 1e-6);
    // The second extension line must again start the set gap away from the moved point, not at the
    // point itself.
    EXPECT_NEAR(LineLength(moved[2].Line().p1, turned.p2), db->DimensionSetup().WitShort(), 1e-6);

    // A horizontal dimension between the same points stays horizontal.
    const TGObject level = MakeDimensionAlong(db, {{100, 100}, {400, 100}}, points);
    EXPECT_EQ(Moved(level, area, {30, -90}).GroupList()[0].Line(), TGLine({100, 100}, {430, 100}));
}

TEST_F(Stretch, AnglesAndRadiiFollowWhatTheyMeasure)
{
    // Moving the leg's end from slant to moved opens the angle from about 26.6 to 45 degrees (200
    // across, 200 up), so the text has to change along with the shape.
    const TGPoint corner(100, 300), level(400, 300), slant(300, 200), place(160, 275), moved(300, 100);
    const auto angle = [&](TGPoint end) {
        return MakeDimensionObject(db, level, place, corner, level, corner, end);
    };
    const TGObject circle = CircleShape({600, 300}, 40);
    const auto radius = [&](const TGObject& measured, TGPoint text) {
        return MakeDimensionObject(db, measured, text, false);
    };
    const auto texts = [](const Shapes& dimensions) {
        std::string all;
        for (const TGObject& dimension : dimensions)
            all += TextOf(dimension).toStdString() + " ";
        return all;
    };
    const Shapes before{angle(slant), PolyShape({level, corner, slant}), radius(circle, {660, 230}), circle};

    // Moves the far end of a leg.
    Given(before);
    Move2DPts(db, BoxShape(T::rect, TGRect(slant, 9, 9)), false).DoStretchByTwoPts({}, moved - slant);
    Shapes after{angle(moved), PolyShape({level, corner, moved}), before[2], circle};
    EXPECT_TRUE(SameShapes(Objects(), after));
    EXPECT_EQ(texts(Objects()), texts(after));

    // Moves the circle without the text of its radius.
    const TGRect around = circle.Bounds();
    // The area reaches 2 beyond the circle, to 642 on the right and 258 at the top, so the text at
    // (660, 230) is outside. The radius dimension must still move as a whole, text included.
    db->Clear();
    Given(before);
    Move2DPts(db, BoxShape(T::rect, {around.left - 2, around.top - 2, around.right + 2, around.bottom + 2}),
              false)
        .DoStretchByTwoPts({}, {50, 20});
    after = before;
    for (const int place : {2, 3}) {
        // Copying first gives Offset a separate object, so the entries in before keep their
        // position for the cases that follow.
        after[place] = after[place].Copy();
        after[place].Offset(db, {50, 20});
    }
    EXPECT_TRUE(SameShapes(Objects(), after));
    EXPECT_EQ(texts(Objects()), texts(after));

    const TGObjectList grouped =
        Moved(Group({before[2], circle}), {550, 240, 650, 350}, {50, 20}).GroupList();
    EXPECT_TRUE(SameShapes(LiveObjects(grouped), {after[2], after[3]}));

    // A reach of 2 catches the circle without the text; 200 catches both. In either case the
    // radius doubles from 40 to 80 and the text must say so. The reference circle's position does
    // not matter, as only its text is compared.
    for (const double reach : {2, 200}) {
        db->Clear();
        Given(before);
        ScalePts scaling(
            db,
            BoxShape(T::rect, {around.left - 2, around.top - reach, around.right + reach, around.bottom + 2}),
            {});
        scaling.SetScaleStretch(2, 2);
        scaling.BuildStretchList();
        EXPECT_TRUE(scaling.PlaceStretch());
        EXPECT_EQ(TextOf(Objects()[2]), TextOf(radius(CircleShape({0, 0}, 80), {200, 200}))) << reach;
        // Distance from point 2 of the leader to the left edge of the text. It must survive
        // scaling unchanged, even when the text lies inside the scaled area.
        const auto gap = [](const TGObject& dimension) {
            const TGObjectList parts = dimension.GroupList();
            return parts[kMeasuringPart].TextRect().left - parts[kCircleLeaderPart].PolyPoints(2).h;
        };
        EXPECT_NEAR(gap(Objects()[2]), gap(before[2]), 1e-6) << reach;
    }
}

TEST_F(Stretch, ArrowsThatStandOutsideFollowToo)
{
    const auto narrow = [this](double width) {
        return MakeDimensionAlong(db, {{0, 0}, {width, 0}}, {{0, 40}, {width, 40}});
    };
    // Stops the test if a width of 20 does not put the arrows outside, since the comparison below
    // would then prove nothing about them.
    ASSERT_TRUE(narrow(20).GroupList()[kSecondOutsideArrowPart].NotEmptyObject());
    const TGObject moved = Moved(narrow(20), TGRect({20, 40}, 10, 15), {10, 0});
    EXPECT_TRUE(SameShapes({moved}, {narrow(30)}));
    EXPECT_TRUE(moved.GroupList()[kSecondOutsideArrowPart].PenPattern());
}

// The point (0, 0) occurs twice in the closed polygon and (10, 0) in two objects, yet each may be
// listed once. The second rectangle takes (10, 10) back out of the selection, and the locked line
// contributes no points although it lies inside the area. Points on the area's edge count as
// inside.
TEST_F(Stretch, GathersEachPointOnceAndKeepsTheStackingOrder)
{
    Given({PolyShape({{0, 0}, {10, 0}, {10, 10}, {0, 0}}), LineShape({50, 50}, {60, 60}),
           LineShape({10, 0}, {90, 0}), LineShape({1, 1}, {2, 2})});
    db->CurrentList()[3].SetLocked(true);
    Move2DPts move(db, BoxShape(T::rect, {0, 0, 20, 20}), false);
    move.AppendSelectionObj(true, BoxShape(T::rect, {5, 5, 15, 15}));
    move.HasPointsToStretch();
    move.PurgePointList();
    EXPECT_EQ(move.PointList(), (std::vector<TGPoint>{{0, 0}, {10, 0}}));

    // Dropping duplicates from the list must not lose any of their owners: both ends of the closed
    // polygon move, and so does the line sharing (10, 0).
    move.DoStretchByTwoPts({}, {0, -3});
    EXPECT_TRUE(Identical(LiveObjects(TGObjectList(nullptr, Objects())),
                          {PolyShape({{0, -3}, {10, -3}, {10, 10}, {0, -3}}), LineShape({50, 50}, {60, 60}),
                           LineShape({10, -3}, {90, 0}), LineShape({1, 1}, {2, 2})}));
}

TEST_F(Stretch, TheListSnapperTakesTheFrontmostPointInReach)
{
    const TGObjectList list(nullptr, Shapes{LineShape({0, 0}, {50, 0}), Group({LineShape({1, 1}, {1, 50})}),
                                            CircleShape({100, 100}, 10),
                                            PolyShape({{200, 200}, {300, 200}, {200, 300}})});
    // The later object wins over a closer one: at (0, 0) the group's line end (1, 1) is taken
    // although the first line starts exactly there. Reach is 2 along each axis, so (52, 2) snaps
    // to (50, 0) and 52.1 does not. The circle offers no point at its rim.
    const std::pair<TGPoint, TGPoint> cases[] = {{{0, 0}, {1, 1}},
                                                 {{52, 2}, {50, 0}},
                                                 {{52.1, 0}, {52.1, 0}},
                                                 {{109, 100}, {109, 100}},
                                                 {{199, 198.5}, {200, 200}}};
    // The pair is taken by value because SnappedPt writes its result into point; without a hit,
    // point keeps its value.
    for (auto [point, snapped] : cases) {
        aListSnapper snapper(db, point);
        snapper.SnapToList(list);
        snapper.SnappedPt(point);
        EXPECT_EQ(point, snapped);
    }
}

} // namespace
