/*
 * Checks how a perpendicular finds its foot on lines, arcs, ovals and curves, how the free end
 * moves to stay square to the object, and which object or edge is picked for it. Fixed tables with
 * hand-computed feet run under each pose in kPoses, and random ellipses and curves are checked by
 * what must hold for the result. The Shift key and the snap key are state outside the objects, so
 * the tests set them for a limited stretch.
 */
#include "Tessagramdb/Geometry/Perpendiculars.h"

#include "Harness/WorkTimer.h"
#include "Tessagramdb/Geometry/NearestEdges.h"
#include "Tessagramdb/Scenes.h"
#include "Tessagramdb/Snap/TGSnapState.h"
#include "Tessagramdb/ToolsInHand.h"

using T = TGObjectType;

TEST(Perpendiculars, StandOnTheObjectOrOnItsNearerEnd)
{
    const TGObject line = LineShape({0, 0}, {10, 0}), quarter = ArcShape({0, 0}, 10, 0, 90);
    const TGRect wide(-20, -10, 20, 10);
    // The bez points hold a handle before and after each point of the curve, so the outermost two
    // do not shape it. The middle of this curve is at v = (3 * 10 + 3 * 10) / 8 = 7.5.
    const TGObject curve = PolyShape({{0, 0}, {0, 0}, {30, 10}, {70, 10}, {100, 0}, {100, 0}}, T::bez);
    const struct
    {
        TGObject object;
        // When the foot falls on an end, p moves too. For a line or curve it is projected onto the
        // normal there: the curve's end at (100, 0) has the normal (1, 3), which takes (200, 50)
        // to (125, 75). For arcs it swings round the centre and keeps its distance: (-9, -12) is
        // 15 away and goes to (0, -15).
        TGPoint p, foot, movedP;
    } cases[] = {
        {line, {5, 10}, {5, 0}, {5, 10}},
        {line, {15, 10}, {10, 0}, {10, 10}},
        {line, {-3, -4}, {0, 0}, {0, -4}},
        {quarter, {9, -12}, {6, -8}, {9, -12}},
        {quarter, {-9, -12}, {0, -10}, {0, -15}},
        {quarter, {4, 3}, {10, 0}, {5, 0}},
        {CircleShape({0, 0}, 10), {-9, 12}, {-6, 8}, {-9, 12}},
        {BoxShape(T::oval, wide), {0, 3}, {0, 10}, {0, 3}},
        {ArcShape(wide, 0, 90), {40, 9}, {20, 0}, {41, 0}},
        {curve, {50, 100}, {50, 7.5}, {50, 100}},
        {curve, {200, 50}, {100, 0}, {125, 75}},
    };
    for (const Pose& pose : kPoses)
        for (const auto& [object, p, foot, movedP] : cases) {
            TGPoint found, free = pose(p);
            // Both points are results: the foot is written, and free goes in as the pointer and
            // comes back possibly moved.
            MakePerpendicular(found, free, pose(object));
            EXPECT_TRUE(LiesAt(found, pose(foot))) << pose;
            EXPECT_TRUE(LiesAt(free, pose(movedP))) << pose;
        }
}

TEST(Perpendiculars, FollowThePointerOnLongCurves)
{
    std::vector<TGPoint> wave;
    for (int i = 0; i < 3001; ++i)
        wave.emplace_back(i, 40 * std::sin(i * 0.2));
    const TGObject curve = PolyShape(wave, T::bez);
    // The clock starts after the curve is built, so it covers just the ten searches along its 3001
    // points.
    const WorkTimer timer;
    for (int i = 0; i < 10; ++i)
        EXPECT_EQ(PerpendicularBase(curve, {300. * i, 60}).ObjectType(), T::bez);
    EXPECT_LT(timer.Milliseconds(), 700);
}

TEST(Perpendiculars, ReachBeyondTheEndsWithShift)
{
    // Held until the end of the test. With Shift an arc counts as its whole circle and a line as
    // endless, so the foot need not stop at an end.
    const KeyInHand shift(KeyInHand::kShift);
    TGPoint foot, p(-9, -12);
    MakePerpendicular(foot, p, ArcShape({0, 0}, 10, 0, 90));
    // p lies 15 from the centre and the foot 10, in the same direction. As p is left where it was,
    // the next call can use it again.
    EXPECT_TRUE(Runs({foot, p}, {-6, -8}, {-9, -12}));
    MakePerpendicular(foot, p, LineShape({0, 0}, {10, 0}));
    EXPECT_TRUE(Runs({foot, p}, {-9, 0}, {-9, -12}));
}

TEST(Perpendiculars, NoPointOfAnEllipseIsNearerThanTheFootOrFartherThanTheFarSide)
{
    std::mt19937 random(1);
    for (int run = 0; run < 300; ++run) {
        const TGRect ellipse(RandomPoint(random), RandomPoint(random));
        const TGPoint p = RandomPoint(random);
        const double rotation = RandomPoint(random, 4).h;
        TGPoint foot;
        FindPerpendicularArcPt(foot, p, ellipse, rotation);
        double angle = 0;
        GetArcAngle(foot, ellipse, rotation, angle);
        // The angle read back from the foot must lead to the foot again, which shows that it lies
        // on the ellipse. GetArcPt counts from a quarter turn further on, hence the 90 degrees.
        ASSERT_TRUE(LiesAt(foot, GetArcPt(ellipse, angle - DegToRad(90), rotation), 1e-3));
        for (int degrees = 0; degrees < 360; ++degrees) {
            const double distance = LineLength(p, GetArcPt(ellipse, DegToRad(degrees), rotation));
            // Sampling each degree cannot find the exact nearest point, but no sample may beat the
            // foot, nor lie beyond the farthest point.
            ASSERT_GE(distance, LineLength(p, foot) - 1e-9);
            ASSERT_LE(distance, LineLength(p, FarthestArcPt(p, ellipse, rotation)) + 1e-9);
        }
    }
}

TEST(Perpendiculars, TheNormalOfACurveTouchesTheCircleOnItsSide)
{
    std::mt19937 random(1);
    int found = 0;
    for (int run = 0; run < 300; ++run) {
        std::vector<TGPoint> points(9);
        std::ranges::generate(points, [&] { return RandomPoint(random); });
        const TGObject curve = PolyShape(points, T::bez);
        const TGPoint centre = RandomPoint(random), side = RandomPoint(random);
        // Even runs use radius 0, where the normal has to pass through the centre itself, and odd
        // runs use 10.
        const double radius = run % 2 * 10;
        const auto tangent = TangentWithNormal(curve, RandomPoint(random), centre, radius, side);
        if (!tangent)
            continue;
        ++found;
        // The line's p1 is on the curve. The normal there is dropped onto from the centre, and the
        // foot of that is where it touches the circle.
        const TGPoint touch = tangent->Perpendicular(tangent->p1).PerpendicularPt(centre);
        EXPECT_LT(DistanceTo(Outline(curve, 1e-4), tangent->p1), 1e-3);
        EXPECT_NEAR(LineLength(centre, touch), radius, 1e-3);
        // The touching point lies on the same side of the centre as `side`. With radius 0 the
        // product is about zero, so a small negative value must pass.
        EXPECT_GT((touch - centre).Dot(side - centre), -1e-3);
    }
    // Runs without a tangent are skipped, so this keeps the test from passing with hardly any
    // checks.
    EXPECT_GT(found, 250);
}

TEST(NearestEdges, AreNearestAlsoOffACorner)
{
    const TGObject box = BoxShape(T::rect, {0, 0, 100, 50});
    const TGObject ell =
        PolyShape({{0, 0}, {100, 0}, {100, 20}, {100, 20}, {40, 20}, {40, 60}, {0, 60}, {0, 0}});
    const struct
    {
        TGObject object;
        // Off a corner both edges are equally near, and the one whose line is farther away wins:
        // (103, 52) is 3 past the right edge and 2 past the bottom, so the right one is taken. The
        // doubled point in ell makes an edge without length, which must not be chosen.
        TGPoint p, a, b;
    } cases[] = {
        {box, {30, 48}, {0, 50}, {100, 50}},  {box, {103, 52}, {100, 0}, {100, 50}},
        {box, {102, 53}, {0, 50}, {100, 50}}, {BoxShape(T::rrect, {0, 0, 100, 50}), {1, 20}, {0, 0}, {0, 50}},
        {ell, {43, 62}, {40, 20}, {40, 60}}, // the only edges perpendicular to it are far away
        {ell, {70, 19}, {40, 20}, {100, 20}},
    };
    for (const Pose& pose : kPoses)
        for (const auto& [object, p, a, b] : cases)
            EXPECT_TRUE(Joins(NearestStraightEdge(pose(p), pose(object)).value(), pose(a), pose(b))) << pose;

    // A single point has no edge and a circle has no straight one, so the result is empty.
    EXPECT_FALSE(NearestStraightEdge({}, PolyShape({{1, 1}})));
    EXPECT_FALSE(NearestStraightEdge({}, CircleShape({}, 5)));
}

TEST(Perpendiculars, ArePickedOnEdgesOfMembersAndOnGuides)
{
    TGObject group(T::grp);
    group.GroupList().Append(nullptr, BoxShape(T::rect, {0, 0, 100, 50}));
    const TGObject curve =
        PolyShape({{0, 200}, {0, 200}, {30, 200}, {60, 200}, {90, 200}, {90, 200}}, T::bez);
    for (const Pose& pose : kPoses) {
        Scene scene(pose, {group, CircleShape({300, 0}, 40), curve});
        scene.db.GuideLineList().Append(&scene.db, pose(LineShape({-500, 400}, {500, 400}, T::guideLine)));
        TGObject base;
        const auto pick = [&](TGPoint p) { return PickPerpendicularObj(&scene.db, pose(p), base); };
        EXPECT_FALSE(pick({100, 20})) << "its key is not held";

        SetSnapKeyHeld(TGSnapType::perpendicular, true);
        EXPECT_TRUE(pick({100, 20}) && Joins(base.Line(), pose(TGPoint(100, 0)), pose(TGPoint(100, 50))))
            << pose;
        EXPECT_TRUE(pick({340, 0}) && SameShape(base, pose(CircleShape({300, 0}, 40)))) << pose;
        // For a curve the base is a straight line along it at the picked place. This curve is
        // flat, so that line passes through its start.
        EXPECT_TRUE(pick({40, 200}) && base.Line().Distance(pose(TGPoint(0, 200))) < 1e-6) << pose;
        EXPECT_TRUE(pick({0, 400}) && base.ObjectType() == T::guideLine) << pose;
        // A miss has to clear the base, which still holds the guide line from the pick before.
        EXPECT_TRUE(!pick({200, 100}) && base.EmptyObject());
        // The held key outlives the scene, and the next pose begins by checking that nothing is
        // picked without it.
        SetSnapKeyHeld(TGSnapType::perpendicular, false);
    }
}
