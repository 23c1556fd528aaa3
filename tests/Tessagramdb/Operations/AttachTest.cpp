/*
 * Checks that AttachSelected joins pieces that meet at their ends into one polygon or Bezier, or
 * into a group when an arc is among them. A typical test builds pieces, puts them in a Scene and
 * hands it to Attach, which selects everything, joins it and returns the objects left. Scene
 * remembers the state before, so results can be compared with it and undone. CornersOf and Heads
 * reduce a result to its nodes and arrowheads, so that one expectation serves polygons and Beziers
 * alike. Many tests also shuffle, permute or reverse their pieces, as neither order nor direction
 * may decide what is joined.
 */
#include "Tessagramdb/Operations/Attach.h"

#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Operations/Convert.h"
#include "Tessagramdb/Operations/CutWithLine.h"
#include "Tessagramdb/Operations/Fillet.h"
#include "Tessagramdb/Scenes.h"

using T = TGObjectType;

namespace {

/// A curve with control points beside its nodes.
TGObject Curve(const std::vector<TGPoint>& nodes)
{
    // Every node becomes three points, with a control point at a distance of 5 on either side, so
    // node n has index 3n + 1. Two nodes give 6 points with the nodes at 1 and 4. Tests below use
    // these indexes directly, and reversing the list keeps the layout.
    std::vector<TGPoint> points;
    for (const TGPoint& node : nodes)
        points.insert(points.end(), {node - TGPoint(3, 4), node, node + TGPoint(3, 4)});
    return PolyShape(points, T::bez);
}

// Gives the points a shape runs through, without the control points of a Bezier: from 12 points it
// takes those at 1, 4, 7 and 10. A closed shape that repeats its first point has that corner twice
// in the result.
std::vector<TGPoint> CornersOf(const TGObject& shape)
{
    const std::vector<TGPoint> points = shape.PolygonRef().Points();
    if (shape.ObjectType() != T::bez)
        return points;
    std::vector<TGPoint> nodes;
    for (std::size_t i = 1; i < points.size(); i += 3)
        nodes.push_back(points[i]);
    return nodes;
}

// Gives the places of the arrowheads, start before end, so their order depends on the direction of
// the shape. An object with an arrowhead needs at least one corner here, as front and back of an
// empty list are undefined.
std::vector<TGPoint> Heads(const TGObject& object)
{
    const std::vector<TGPoint> corners = CornersOf(object);
    std::vector<TGPoint> heads;
    if (object.ArrowAtStart())
        heads.push_back(corners.front());
    if (object.ArrowAtEnd())
        heads.push_back(corners.back());
    return heads;
}

// Selects everything first, so shapes that are meant to stay apart take part as well. The scene
// itself is changed, and the list is read after the join.
std::vector<TGObject> Attach(Scene& scene)
{
    scene.db.SelectAll();
    AttachSelected(&scene.db, false);
    return scene.Objects();
}

} // namespace

TEST(Attach, PiecesInAnyOrderAndDirectionBecomeOnePolygon)
{
    // The fixed seed repeats the same pieces in each run of a build, while sharing one generator
    // gives every pose another mix.
    std::mt19937 random(1);
    for (const Pose& pose : kPoses) {
        std::vector<TGPoint> way;
        for (int i = 0; i <= 30; ++i)
            way.push_back(TGPoint(i * 20, 0) + RandomPoint(random, 8));
        std::vector<TGObject> pieces;
        // Each step takes one edge as a line, turned at random, and the next two edges as a
        // polygon that runs backwards. Ten steps give 20 pieces, which cover the 30 edges once.
        for (int i = 0; i < 30; i += 3) {
            pieces.push_back(random() % 2 ? LineShape(way[i], way[i + 1]) : LineShape(way[i + 1], way[i]));
            pieces.push_back(PolyShape({way[i + 3], way[i + 2], way[i + 1]}));
        }
        std::ranges::shuffle(pieces, random);
        // Set after the shuffle, so these belong to the first and eighth piece in the list,
        // wherever they lie on the way. The result is expected to have the pattern of the first
        // and the width of the eighth.
        pieces[0].SetPenPattern(kGrayPat());
        pieces[7].SetLineWidth(5);

        Scene scene(pose, pieces);
        const TGObject polygon = Attach(scene).front();
        EXPECT_TRUE(scene.Shows({PolyShape(way)}));
        EXPECT_TRUE(polygon.Selected());
        EXPECT_EQ(polygon.PenPattern(), kGrayPat());
        EXPECT_EQ(polygon.PenSize(), 5);
        EXPECT_FALSE(polygon.Filled());
        EXPECT_TRUE(scene.UndoRestores());
    }
}

TEST(Attach, AGapOfLessThanOneBecomesAnEdge)
{
    // Ends at the same place share a corner, which leaves 2 + 2 - 1 = 3 points. With a gap of 0.5
    // both ends stay, the stretch from 50 to 50.5 becomes an edge, and there are 4.
    for (const auto& [gap, points] : {std::pair{0.0, 3}, {0.5, 4}}) {
        Scene scene({}, {LineShape({0, 0}, {50, 0}), LineShape({50 + gap, 0}, {90, 40})});
        EXPECT_EQ(Attach(scene).front().PolygonRef().size(), points);
    }
    // A gap of exactly 1 is already too wide. The curve starts where the second line ends and the
    // closed triangle has a corner at the start of the first, yet neither is joined to a line.
    Scene apart({}, {LineShape({0, 0}, {50, 0}), LineShape({51, 0}, {90, 40}), Curve({{90, 40}, {90, 90}}),
                     PolyShape({{0, 0}, {0, 30}, {-30, 0}, {0, 0}})});
    Attach(apart);
    EXPECT_TRUE(apart.Unchanged());
}

TEST(Attach, ASmoothPolygonStaysRoundBetweenStraightPieces)
{
    constexpr double kFine = 0.003; // much more exact than an outline of straight lines
    // The pieces form a chain from (0, 0) to (350, 40) by way of (50, 0), (210, 0) and (250, 40).
    // The last one is drawn from its far end, so it has to be turned.
    std::vector<TGObject> pieces = {
        LineShape({0, 0}, {50, 0}), PolyShape({{50, 0}, {90, 0}, {130, 80}, {200, 30}, {210, 0}}, T::smooth),
        PolyShape({{210, 0}, {250, 0}, {250, 40}}), PolyShape({{350, 40}, {300, 90}, {250, 40}}, T::smooth)};
    std::mt19937 random(1);
    for (const Pose& pose : kPoses) {
        std::ranges::shuffle(pieces, random);
        Scene scene(pose, pieces);
        const std::vector<TGObject> joined = Attach(scene);
        ASSERT_EQ(joined.size(), 1u);
        EXPECT_EQ(joined[0].ObjectType(), T::bez);
        EXPECT_FALSE(joined[0].Filled());
        EXPECT_NEAR(TotalLength(joined), TotalLength(scene.Before()), 0.1);
        const std::vector<TGPoint> outline = Outline(joined[0], kFine);
        // Both outlines are taken with an error of kFine, so a point of one may be up to twice
        // that, 0.006, away from the other.
        for (const TGObject& piece : scene.Before())
            for (const TGPoint& point : Outline(piece, kFine))
                ASSERT_LT(DistanceTo(outline, point), 2 * kFine) << pose;
        EXPECT_TRUE(scene.UndoRestores());
    }
}

TEST(Attach, WithAnArcThePiecesStayInASelectedGroup)
{
    // This half circle runs from (100, 0) to (100, 40) and closes the outline that the other two
    // pieces leave open.
    TGObject arc = ArcShape({100, 20}, 20, 0, 180);
    arc.SetFillPattern(kWhitePat());
    for (const Pose& pose : kPoses) {
        Scene scene(pose, {LineShape({0, 0}, {100, 0}), arc, PolyShape({{100, 40}, {0, 40}, {0, 0}})});
        const std::vector<TGObject> objects = Attach(scene);
        ASSERT_EQ(objects.size(), 1u) << pose;
        const TGObject& group = objects.front();
        EXPECT_EQ(group.SpecialGroupKind(), TGGroupType::attach);
        EXPECT_TRUE(group.Selected());
        // The group begins with an additional member, the outline without a pen. The pieces follow
        // it as they were before, so the comparison starts at the second member.
        const std::vector<TGObject> members = LiveObjects(group.GroupList());
        EXPECT_FALSE(members.front().PenPattern());
        EXPECT_TRUE(SameShapes({members.begin() + 1, members.end()}, scene.Before()));
        // A box of 100 by 40 and half a disk of radius 20: 4000 + pi * 400 / 2, about 4628.
        EXPECT_NEAR(ObjectArea(&group), 4000 + std::numbers::pi * 200, 4);
        EXPECT_TRUE(scene.UndoRestores());
    }
}

TEST(Attach, OnlyTheOutlineIsFilledAndNothingUnseenIsLeftBehind)
{
    Scene scene({}, {LineShape({0, 0}, {100, 0}), ArcShape({100, 20}, 20, 0, 180),
                     PolyShape({{100, 40}, {0, 40}, {0, 0}})});
    Attach(scene);
    TGObject& group = scene.db.CurrentList().LastObject();
    // The outline member has no pen, but a polygon made from the whole group must have one, or
    // nothing of it would be seen.
    const TGObject polygon = ObjectToPoly(group, 0.1);
    EXPECT_EQ(polygon.ObjectType(), T::poly);
    EXPECT_TRUE(polygon.PenPattern());
    EXPECT_NEAR(ObjectPerimeter(&polygon), ObjectPerimeter(&group), 1);

    // Ungrouping must leave the three pieces and drop the outline without a pen. The undo then
    // brings the group back for the rest of the test.
    scene.db.UngroupSelected();
    EXPECT_TRUE(scene.Shows(scene.Before()));
    scene.db.Undo();

    // Fetched again, because ungrouping and undo have changed the list since the first reference
    // was taken.
    TGObject& shape = scene.db.CurrentList().LastObject();
    TGAttributeRec values;
    values.SetHatch(TGSharedResource<TGHatchRecord>(TGHatchRecord()));
    values.SetFillPattern(kGrayPat());
    for (const short code : {kChangeHatch, kChangeFillPattern})
        ChangeGroupAttr(code, &shape, values);
    for (const TGObject& member : shape.GroupList()) {
        // This compares addresses and not contents, so the loop variable has to be a reference: a
        // copy would not be found equal to the first member.
        const bool isOutline = &member == &shape.GroupList()[0];
        EXPECT_EQ(member.Hatch() != nullptr, isOutline);
        EXPECT_EQ(member.FillPattern() != nullptr, isOutline);
        EXPECT_EQ(member.PenPattern() != nullptr, !isOutline);
    }
}

TEST(Attach, PartsOfAnAreaWithoutAnOutlineStayVisible)
{
    TGObject area = PolyShape({{0, 0}, {90, 0}, {90, 50}, {0, 50}, {0, 0}});
    area.SetFillPattern(kBlackPat());
    // Without a pen the fill is all there is to see, so the joined area must keep it, whereas
    // lines join into a polygon without a fill.
    area.SetPenPattern(kNonePat());
    Scene scene({}, {area});
    // The cut at 30 leaves parts of 30 by 50 and 60 by 50, and 1500 + 3000 is the 4500 expected
    // after joining.
    CutWithLine(&scene.db, {{30, -9}, {30, 90}});
    const std::vector<TGObject> joined = Attach(scene);
    ASSERT_EQ(joined.size(), 1u);
    EXPECT_EQ(joined[0].FillPattern(), kBlackPat());
    EXPECT_NEAR(ObjectArea(&joined[0]), 90 * 50, 1e-6);
}

TEST(Attach, WallsDoNotGetLostInTheFloorOfTheirRoom)
{
    // The floor runs round the room from (0, 60) to (0, 40). Its ends coincide with ends of the
    // two walls, so their position alone would join them, but the floor is a fill without a pen
    // and the walls are drawn lines.
    const std::vector<TGPoint> outline{{0, 60}, {0, 90}, {90, 90}, {90, 0}, {0, 0}, {0, 40}};
    for (const T kind : {T::poly, T::bez}) {
        TGObject floor = kind == T::poly ? PolyShape(outline) : Curve(outline);
        floor.SetFillPattern(kBlackPat());
        floor.SetPenPattern(kNonePat());
        const std::vector<TGObject> room{floor, PolyShape({{0, 60}, {0, 90}, {90, 90}, {90, 60}}),
                                         PolyShape({{90, 40}, {90, 0}, {0, 0}, {0, 40}})};
        Scene scene({}, room);
        Attach(scene);
        EXPECT_TRUE(scene.Unchanged());
        EXPECT_EQ(scene.db.CountSelected(), 3);
        // The walls end 20 apart on the right, and this line fills the gap, so the three become
        // one.
        scene.db.CurrentList().Append(&scene.db, LineShape({90, 60}, {90, 40}));
        EXPECT_EQ(Attach(scene).size(), 2u) << "the floor and its wall";
    }
}

TEST(Attach, BeziersJoinAtWhicheverEndsMeet)
{
    for (const Pose& pose : kPoses)
        for (const int turned : {0, 1, 2, 3})
            for (const auto& [gap, nodes] : {std::pair{0, 6}, {2, 7}}) {
                // The curves have 3 and 4 nodes. If the ends coincide they share one, which leaves
                // 6; a gap of 2 keeps all 7. The number of points is three times that.
                std::vector<TGObject> curves = {Curve({{0, 0}, {30, 10}, {60, 0}}),
                                                Curve({{60.0 + gap, 0}, {90, 20}, {120, 0}, {150, 9}})};
                // Bit 0 of turned reverses the first curve and bit 1 the second, so its four
                // values cover each pair of ends that can meet.
                for (const int which : {0, 1})
                    if (turned >> which & 1)
                        std::ranges::reverse(curves[which].PolygonRef().Points());
                Scene scene(pose, curves);
                const std::vector<TGObject> joined = Attach(scene);
                ASSERT_EQ(joined.size(), 1u);
                EXPECT_EQ(joined[0].PolygonRef().size(), 3 * nodes);
                // The bridge adds just the width of the gap, so the control points of the curves,
                // which point elsewhere, must not bend it noticeably.
                EXPECT_NEAR(TotalLength(joined), TotalLength(curves) + gap, 0.1);
                EXPECT_TRUE(joined[0].Selected() && !joined[0].Closed());
                EXPECT_TRUE(scene.UndoRestores());
            }
}

TEST(Attach, CurvesCloseARingWhateverElseIsSelected)
{
    // The second, third and fourth curve form a triangle, in which the fourth runs against the
    // others. The first curve and the line take no part, so three objects remain, with the ring
    // last.
    Scene scene({}, {Curve({{500, 0}, {600, 0}}), Curve({{0, 0}, {60, 0}}), Curve({{30, 50}, {0, 0}}),
                     Curve({{30, 50}, {60, 0}}), LineShape({0, 200}, {50, 200})});
    const std::vector<TGObject> objects = Attach(scene);
    ASSERT_EQ(objects.size(), 3u);
    const TGPolygonRef ring = objects.back().PolygonRef();
    // Three sides need four nodes, as the first is repeated at the end, hence 12 points. The nodes
    // at the ends are 1 and 10, and the control points outside them, 0 and 11, have to lie on
    // them.
    ASSERT_EQ(ring.size(), 12);
    EXPECT_TRUE(ring.Closed());
    EXPECT_EQ(ring.front(), ring.GetPoint(1));
    EXPECT_EQ(ring.back(), ring.GetPoint(10));
}

TEST(Attach, EndsThatLieOnEachOtherJoinHoweverNearTheOthersAre)
{
    for (const T kind : {T::bez, T::poly})
        for (const int turned : {0, 1, 2, 3}) {
            // Both legs start at the origin and their far ends are this near to each other. For
            // polygons 0.7 is less than the gap of one that would be bridged, so nearness alone
            // could join the wrong ends or close the shape.
            const double apart = kind == T::bez ? 3 : 0.7;
            std::vector<std::vector<TGPoint>> legs = {{{0, 0}, {100, 0}}, {{0, 0}, {100, apart}}};
            std::vector<TGObject> shapes;
            for (const int which : {0, 1}) {
                if (turned >> which & 1)
                    std::ranges::reverse(legs[which]);
                shapes.push_back(kind == T::bez ? Curve(legs[which]) : PolyShape(legs[which]));
            }
            Scene scene({}, shapes);
            const std::vector<TGObject> joined = Attach(scene);
            ASSERT_EQ(joined.size(), 1u);
            const std::vector<TGPoint> corners = CornersOf(joined[0]);
            ASSERT_EQ(corners.size(), 3u) << int(kind) << turned;
            EXPECT_EQ(corners[1], TGPoint());
            EXPECT_FALSE(joined[0].Closed());
        }
}

TEST(Attach, EachEndIsBridgedToItsNearestAndARingToTheLastGap)
{
    std::vector<TGObject> teeth;
    for (int i = 0; i < 6; ++i) {
        const auto on = [](double turn) { return TGPoint(std::cos(turn), std::sin(turn)) * 100; };
        // Tooth i follows a chord from i to i + 1 radians on a circle of radius 100 and stops 1 +
        // 0.1 * i short of its end. The gaps between the teeth thus grow from 1.0 to 1.4.
        teeth.push_back(Curve({on(i), on(i + 1) - (on(i + 1) - on(i)).Normalized() * (1 + 0.1 * i)}));
    }
    Scene open({}, teeth);
    ASSERT_EQ(Attach(open).size(), 1u);
    // Six radians are less than a full turn of about 6.28, so the ends of the chain are more than
    // 28 apart and stay open.
    EXPECT_FALSE(open.Objects()[0].Closed());

    const TGPoint first = teeth.front().PolygonRef().GetPoint(1),
                  last = teeth.back().PolygonRef().GetPoint(4);
    // The seventh curve fills the opening but for gaps of about 1.41 and 2, and the tooth reversed
    // next shows that direction doesn't matter for the ring.
    teeth.push_back(Curve({last + TGPoint(1, 1), first + TGPoint(0, 2)}));
    std::ranges::reverse(teeth[3].PolygonRef().Points());
    Scene ring({}, teeth);
    const std::vector<TGObject> joined = Attach(ring);
    ASSERT_EQ(joined.size(), 1u);
    EXPECT_TRUE(joined[0].Closed());
    // No two ends coincide, so all seven curves keep both nodes, and the ring repeats its first
    // one: 2 * 7 + 1 = 15.
    EXPECT_EQ(CornersOf(joined[0]).size(), 2 * teeth.size() + 1);
    EXPECT_TRUE(ring.UndoRestores());

    // If three ends are side by side, the middle one is joined to the nearer one.
    Scene beside({}, {Curve({{0, 0}, {0, 50}}), Curve({{3, 0}, {90, -70}}), Curve({{4, 0}, {90, 70}})});
    ASSERT_EQ(Attach(beside).size(), 2u);
    // The ends are at 0, 3 and 4. The first curve still has its own two nodes, so the pair at a
    // distance of 1 was joined and not the pair at 3.
    EXPECT_EQ(CornersOf(beside.Objects()[0]).size(), 2u);
}

TEST(Attach, ThreePiecesRunAsMostOfTheirLengthWasDrawn)
{
    // The pieces are 100, about 14 and 80 long. Since the middle one is reversed, 180 units were
    // drawn in the direction of way and 14 against it.
    const std::vector<TGPoint> way = {{0, 0}, {100, 0}, {110, 10}, {110, 90}};
    for (const T kind : {T::bez, T::poly})
        for (std::vector<int> order = {0, 1, 2}; true;) {
            std::vector<TGObject> pieces;
            for (const int i : order) {
                std::vector<TGPoint> ends = {way[i], way[i + 1]};
                if (i == 1)
                    std::ranges::reverse(ends); // a short piece doesn't count
                pieces.push_back(kind == T::bez ? Curve(ends) : PolyShape(ends));
            }
            Scene scene({}, pieces);
            EXPECT_EQ(CornersOf(Attach(scene)[0]), way) << int(kind) << testing::PrintToString(order);
            // The order starts sorted, and found becomes false when it wraps round to that again,
            // so each of the six orders is run once.
            if (!std::ranges::next_permutation(order).found)
                break;
        }
}

TEST(Attach, ArrowheadsStayAtTheEndsThatHaveThem)
{
    const std::vector<TGPoint> way = {{0, 0}, {100, 0}, {110, 60}, {20, 90}};
    for (const T kind : {T::bez, T::poly})
        for (const std::size_t count : {2u, 3u})
            for (int turned = 0; turned < 8; ++turned)
                for (const bool atStart : {true, false})
                    for (const bool atEnd : {true, false}) {
                        std::vector<TGObject> pieces;
                        for (std::size_t i = 0; i < count; ++i) {
                            // Bit i turns piece i. With two pieces bit 2 has no effect, so 4 to 7
                            // repeat 0 to 3.
                            const bool isTurned = turned >> i & 1;
                            std::vector<TGPoint> ends = {way[i], way[i + 1]};
                            if (isTurned)
                                std::ranges::reverse(ends);
                            TGObject piece = kind == T::bez ? Curve(ends) : PolyShape(ends);
                            // Both flags follow the direction of way: inner ends have an arrowhead
                            // in every case, the outer two as atStart and atEnd say. They are
                            // swapped for a turned piece, which keeps each head at its place.
                            const bool first = i > 0 || atStart, second = i + 1 < count || atEnd;
                            piece.SetArrowAtStart(isTurned ? second : first);
                            piece.SetArrowAtEnd(isTurned ? first : second);
                            pieces.push_back(piece);
                        }
                        Scene scene({}, pieces);
                        std::vector<TGPoint> expected;
                        if (atStart)
                            expected.push_back(way.front());
                        if (atEnd)
                            expected.push_back(way[count]);
                        // The result may run either way, so the order of the heads is left open.
                        // If both outer ends are bare the list must be empty, so no inner head may
                        // move to an end.
                        EXPECT_TRUE(std::ranges::is_permutation(Heads(Attach(scene)[0]), expected))
                            << int(kind) << count << turned << atStart << atEnd;
                    }
}

TEST(Attach, ARoadThatWasTakenApartAndRoundedBeginsWhereItDid)
{
    const std::vector<TGPoint> road = {{0, 0}, {200, 0}, {260, 100}, {500, 100}};
    // The two orders put the arcs into the list in a different sequence, which must not affect
    // where the road begins.
    for (const bool rightCornerFirst : {true, false}) {
        Scene scene({}, {PolyShape(road)});
        scene.db.SelectAll();
        ConvertToLines(&scene.db);
        for (const int corner : {rightCornerFirst ? 2 : 1, rightCornerFirst ? 1 : 2}) {
            // Finds a leg by its midpoint, because a line that an earlier fillet has trimmed still
            // lies on its section of the road. Deleted objects remain in the list and have to be
            // skipped. An empty spec means that no line was found.
            const auto leg = [&](int number) { // the rest of this line
                TGObjectList list = scene.db.CurrentList();
                for (unsigned long i = 0; i < list.size(); ++i)
                    if (!list[i].Deleted() && list[i].ObjectType() == T::line &&
                        TGLine(road[number], road[number + 1]).Distance(list[i].Line().MidPt()) < 1e-6)
                        return TGObjectSpec(i, list);
                return TGObjectSpec();
            };
            TGRect circle;
            double start, sweep;
            constexpr bool kGivenRadius = true, kSeparate = false, kExtend = false, kTrim = true;
            // The point passed in is halfway between the neighbouring corners and so on the inner
            // side of the bend. The circle and angles that come back describe the rounding, and
            // the arc is added from them below.
            ASSERT_TRUE(Fillet2Lines(&scene.db, MidPt(road[corner - 1], road[corner + 1]), leg(corner - 1),
                                     leg(corner), circle, start, sweep, 60, kGivenRadius, kSeparate, kExtend,
                                     kTrim));
            scene.db.CurrentList().Append(&scene.db, ArcShape(circle, RadToDeg(start), RadToDeg(sweep)));
        }
        scene.db.SelectAll();
        ConvertToBezier(&scene.db, false);
        const std::vector<TGObject> joined = Attach(scene);
        ASSERT_EQ(joined.size(), 1u);
        EXPECT_EQ(CornersOf(joined[0]).front(), road.front());
        EXPECT_EQ(CornersOf(joined[0]).back(), road.back());
    }
}

TEST(Attach, AClosedCurveHasNoEnds)
{
    // The hole begins at (0, 0), just 1 away from the end at (0, -1), but must not be joined to
    // it. The other two curves share (0, -50) and become one.
    TGObject hole = Curve({{0, 0}, {30, 30}, {-30, 30}, {0, 0}});
    hole.SetClosed(true);
    Scene scene({}, {hole, Curve({{0, -50}, {0, -1}}), Curve({{0, -50}, {50, -50}})});
    const std::vector<TGObject> objects = Attach(scene);
    ASSERT_EQ(objects.size(), 2u);
    EXPECT_TRUE(objects[0].Closed());
}
