/*
 * Builds the two sides of a wall from its centre line and checks what is made of them: lines,
 * caps, fill, vertex points and polygons. The second half lets walls start or end on an existing
 * line, where TrimTInt opens a gap between the two sides. Walls here are 10 wide, 5 to each side,
 * which gives the numbers in the expected pieces. Wall and scene must be built with the same pose,
 * or they don't meet.
 */
#include "Tessagramdb/Operations/Walls.h"

#include "Tessagramdb/Attributes/TGLineEndType.h"
#include "Tessagramdb/Geometry/ParallelPoly.h"
#include "Tessagramdb/Scenes.h"

namespace {

// Takes the points by value and moves that copy in place, so the caller's list can be used again
// for the next pose.
TGPolygonRef Posed(const Pose& pose, std::vector<TGPoint> points)
{
    std::ranges::transform(points, points.begin(), pose);
    return TGPolygonRef(points);
}

// The two sides of a wall around a centre line. For a centre that runs to the right, left lies at
// v = -5 and right at v = 5; a centre drawn the other way swaps them.
struct Wall
{
    Wall(const Pose& pose, const std::vector<TGPoint>& centre)
        : left(ParallelPoly(Posed(pose, centre), 5)), right(ParallelPoly(Posed(pose, centre), -5))
    {
    }

    TGPolygonRef left, right;
};

} // namespace

TEST(Walls, ASideHasOnePointForEachOfTheCentreLine)
{
    // Corners are mitred: at (50, 0) the side turns at (55, -5). Where the line doubles back there
    // is no such corner, and the side stays at (50, -5) before it goes on at v = 5. Repeated
    // points give repeated points, a closed centre line gets the same mitre at its start and its
    // end, a single point stays in place, and an empty line gives an empty side.
    const std::pair<std::vector<TGPoint>, std::vector<TGPoint>> cases[] = {
        {{{0, 0}, {50, 0}}, {{0, -5}, {50, -5}}},
        {{{0, 0}, {20, 0}, {50, 0}}, {{0, -5}, {20, -5}, {50, -5}}},
        {{{0, 0}, {50, 0}, {10, 0}}, {{0, -5}, {50, -5}, {10, 5}}},
        {{{0, 0}, {0, 0}, {50, 0}, {50, 0}, {50, 40}, {50, 40}},
         {{0, -5}, {0, -5}, {55, -5}, {55, -5}, {55, 40}, {55, 40}}},
        {{{0, 0}, {50, 0}, {50, 40}, {0, 40}, {0, 0}, {0, 0}},
         {{-5, -5}, {55, -5}, {55, 45}, {-5, 45}, {-5, -5}, {-5, -5}}},
        {{{7, 8}}, {{7, 8}}},
        {{}, {}},
    };
    for (const Pose& pose : kPoses)
        for (const auto& [centre, side] : cases)
            EXPECT_TRUE(std::ranges::equal(Wall(pose, centre).left.Points(), Posed(pose, side).Points(),
                                           [](TGPoint a, TGPoint b) { return EqualTPt(a, b, 1e-6); }))
                << pose << ", " << centre.size() << " points";
}

TEST(Walls, LinesCapsFillPointsAndOutline)
{
    TGDB db;
    // The end is there twice, as after a double click; the piece without length must add no line.
    const Wall wall({}, {{0, 0}, {50, 0}, {50, 0}});
    const auto lines = [&](long startWall, bool noCaps) {
        return LiveObjects(AddStdWallLines(&db, wall.left, wall.right, startWall, -1, noCaps, true, true));
    };
    const TGObject left = LineShape({0, -5}, {50, -5}), right = LineShape({0, 5}, {50, 5});
    const TGObject endCap = LineShape({50, 5}, {50, -5});
    EXPECT_TRUE(SameShapes(lines(-1, false), {left, right, LineShape({0, -5}, {0, 5}), endCap}));
    // A start wall other than -1 drops the cap at the start, where the wall opens into another
    // one. The cap at the far end stays.
    EXPECT_TRUE(SameShapes(lines(3, false), {left, right, endCap}));
    EXPECT_TRUE(SameShapes(lines(-1, true), {left, right}));

    const Wall level({}, {{0, 0}, {50, 0}});
    // Along the left side, back along the right side, and closed by repeating the first point.
    const TGObject outline = PolyShape({{0, -5}, {50, -5}, {50, 5}, {0, 5}, {0, -5}});
    const std::vector<TGObject> fill = LiveObjects(AddStdWallFill(&db, level.left, level.right));
    ASSERT_TRUE(SameShapes(fill, {outline}));
    EXPECT_TRUE(fill[0].Closed() && !fill[0].PenPattern());

    const TGObjectList points = AddCenterLineVertexPts(&db, level.left, level.right, false);
    ASSERT_EQ(points.size(), 2u);
    // Halfway between the last points of the sides, (50, -5) and (50, 5).
    EXPECT_EQ(points[1].DataPoint(), TGPoint(50, 0));
    EXPECT_EQ(AddCenterLineVertexPts(&db, level.left, level.right, true).size(), 1u);

    TGObject polygon(TGObjectType::poly);
    // The right side is passed first, and the outline still has to begin with the points of the
    // left one. Here the points are compared in their order.
    AddStdPolyWalls(level.right, level.left, polygon);
    EXPECT_EQ(polygon.PolygonRef().Points(), outline.PolygonRef().Points());
    EXPECT_TRUE(polygon.Closed());
}

TEST(Walls, AnObliqueWallOpensTheLineThatItStartsOn)
{
    // A fixed seed, so that a round that fails can be repeated.
    std::mt19937 random(2);
    for (const Pose& pose : kPoses)
        for (int round = 0; round < 20; ++round) {
            TGObject line = LineShape({-100, 0}, {100, 0});
            line.SetLineWidth(3);
            Scene scene(pose, {line});
            const TGPoint direction = TGPoint(0, 60) + RandomPoint(random, 40);
            // Half the width of the wall measured along the line it meets, which grows as the wall
            // leans. For a direction of (30, 40) it is 5 * 50 / 40 = 6.25.
            const double half = 5 * direction.Length() / direction.v;
            // The wall starts slightly off the line, at a hundredth of its length, so its sides
            // have to be carried on to the line to find the gap.
            const Wall wall(pose, {direction * 0.01, direction});
            const TGLine whole = scene[0]->Line();
            TrimTInt(&scene.db, scene[0], {}, wall.left, wall.right);
            EXPECT_TRUE(scene.Shows({LineShape({-100, 0}, {-half, 0}), LineShape({half, 0}, {100, 0})}));
            // TrimTInt also moves the wall's own first point onto the line. The change arrives in
            // wall.left although the wall is const.
            EXPECT_TRUE(EqualTPt(wall.left.front(), pose(TGPoint(half, 0)), 1e-6));
            EXPECT_EQ(scene.Objects().front().PenSize(), 3);
            for (const TGObject& piece : scene.Objects())
                EXPECT_GT(piece.Line().Dot(whole), 0) << "the wall's direction decides the hand of doors";
            EXPECT_TRUE(scene.UndoRestores());
        }
}

TEST(Walls, BothEndsOnOneLineAndEndsThatMiss)
{
    for (const Pose& pose : kPoses) {
        Scene scene(pose, {LineShape({0, 0}, {100, 0})});
        // Walls that open nothing: one at 98 whose far side, at 103, lies beyond the line's end at
        // 100, and one that runs along the line. The drawing stays unchanged, so the bay below can
        // use the same scene.
        for (const Wall& misses : {Wall(pose, {{98, 0}, {98, 50}}), Wall(pose, {{10, 0}, {60, 0}})})
            TrimTInt(&scene.db, scene[0], scene[0], misses.left, misses.right);
        EXPECT_TRUE(scene.Unchanged());

        // A U that leaves the line at 70 and comes back to it at 20, so the same object is passed
        // for the start and for the end. The gaps are 65 to 75 and 15 to 25.
        const Wall bay(pose, {{70, 0}, {70, 40}, {20, 40}, {20, 0}});
        TrimTInt(&scene.db, scene[0], scene[0], bay.left, bay.right);
        EXPECT_TRUE(scene.Shows(
            {LineShape({0, 0}, {15, 0}), LineShape({25, 0}, {65, 0}), LineShape({75, 0}, {100, 0})}));
    }
}

TEST(Walls, AnArrowThatIsOpenedKeepsItsHeadsAtItsEnds)
{
    // Two sizes, to tell apart which end a head belongs to.
    const TGSharedResource<TGLineEndType> first(TGLineEndType({8, 2}, TGArrowType::arrow, 1)),
        second(TGLineEndType({4, 4}, TGArrowType::arrow, 1));
    for (const auto& [atStart, atEnd] : {std::pair(true, true), {true, false}, {false, true}}) {
        TGObject arrow = LineShape({0, 0}, {100, 0});
        arrow.SetArrow1(first);
        arrow.SetArrow2(second);
        arrow.SetArrowAtStart(atStart);
        arrow.SetArrowAtEnd(atEnd);
        Scene scene({}, {arrow});
        const Wall bay({}, {{70, 0}, {70, 40}, {20, 40}, {20, 0}});
        TrimTInt(&scene.db, scene[0], scene[0], bay.left, bay.right);
        ASSERT_EQ(scene.Objects().size(), 3u);
        for (const TGObject& piece : scene.Objects())
            for (const bool isStart : {true, false}) {
                const double end = isStart ? piece.Line().p1.h : piece.Line().p2.h;
                const bool hasHead = isStart ? piece.ArrowAtStart() : piece.ArrowAtEnd();
                // Of the six ends of the three pieces, those at 15, 25, 65 and 75 are new and must
                // stay bare. The outer ones have a head just if the arrow had it there, and in the
                // style of that end.
                EXPECT_EQ(hasHead, (end == 0 && atStart) || (end == 100 && atEnd)) << end;
                if (hasHead)
                    EXPECT_EQ(isStart ? piece.Arrow1() : piece.Arrow2(), end == 0 ? first : second);
            }
    }
}

TEST(Walls, NothingIsLeftBeyondAWallAtTheVeryEnd)
{
    for (const Pose& pose : kPoses) {
        Scene scene(pose, {LineShape({0, 0}, {100, 0})});
        // The sides meet the line at 0 and 10, so the part before the gap would run from 0 to 0
        // and has to vanish.
        const Wall wall(pose, {{5, 0}, {5, 50}});
        TrimTInt(&scene.db, scene[0], {}, wall.left, wall.right);
        EXPECT_TRUE(scene.Shows({LineShape({10, 0}, {100, 0})}));
    }
}

TEST(Walls, SingleLinesRunOutsideTheCentrePolygon)
{
    for (const Pose& pose : kPoses) {
        Scene scene(pose, {});
        const TGObject square = pose(PolyShape({{0, 0}, {50, 0}, {50, 50}, {0, 50}, {0, 0}}));
        // AddWallLines returns the lines without putting them into the drawing, so they are
        // appended here.
        scene.db.CurrentList().Append(&scene.db, AddWallLines(&scene.db, square.PolygonRef(), 5));
        EXPECT_TRUE(scene.Shows({LineShape({-5, -5}, {55, -5}), LineShape({55, -5}, {55, 55}),
                                 LineShape({55, 55}, {-5, 55}), LineShape({-5, 55}, {-5, -5})}));
    }
}
