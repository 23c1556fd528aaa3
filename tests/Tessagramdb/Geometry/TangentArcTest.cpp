/*
 * Checks arcs that touch two circles, given either a radius or a pointer they pass through, and
 * circles that touch three lines. The two circles and the picked points are fixed when TangentArcs
 * is made, and WithRadius and Through then query it repeatedly. Both may find nothing, so their
 * results are optional. Random circles test touching, sides and end points, and a small
 * symmetrical case pins the limits of the radius.
 */
#include "Tessagramdb/Geometry/TangentArc.h"

#include "QuorCommon/TGAngles.h"
#include "Tessagramdb/Scenes.h"

#include <gtest/gtest.h>

#include <numbers>

namespace {

/// How far the circles are from touching each other, from outside or inside.
double Gap(const Circle& a, const Circle& b)
{
    const double distance = LineLength(a.centre, b.centre);
    // Touching from outside puts the centres at the sum of the radii, and one circle within the
    // other puts them at the difference. The smaller error counts, so either way passes.
    return std::min(std::abs(distance - a.radius - b.radius),
                    std::abs(distance - std::abs(a.radius - b.radius)));
}

// The point at a share of the sweep, 0 being the end on the first circle and 1 the end on the
// second. An arc's angles start at the top and those of GetArcPt at the right, hence the quarter
// turn.
TGPoint PointOf(const TangentArc& arc, double share)
{
    return GetArcPt(arc.circle.Box(), arc.start + share * arc.sweep - std::numbers::pi / 2, 0);
}

TEST(TangentArc, ItTouchesBothOnThePickedSidesAndFollowsThePointer)
{
    std::mt19937 random(3);
    std::uniform_real_distribution<double> share(0.05, 0.95);
    int arcsSeen = 0;
    for (int round = 0; round < 3000; ++round) {
        const Circle a{RandomPoint(random, 300), 80 * share(random)},
            b{RandomPoint(random, 300), 80 * share(random)};
        const TGPoint pickA = a.centre + RandomPoint(random).Normalized() * a.radius;
        const TGPoint pickB = b.centre + RandomPoint(random).Normalized() * b.radius;
        const auto side = [&](const TGPoint& point) {
            // The sign tells on which side of the line through both centres a point lies.
            // Measuring from the centre of a also works for points on b, because that line passes
            // through both.
            return (b.centre - a.centre).Normalized().Cross(point - a.centre);
        };
        const TangentArcs arcs(a, b, pickA, pickB);
        const double radius = 1000 * share(random);
        const std::optional<TangentArc> fixed = arcs.WithRadius(radius, {});
        for (const std::optional<TangentArc>& arc : {fixed, arcs.Through(RandomPoint(random, 400))}) {
            if (!arc)
                continue;
            ++arcsSeen;
            ASSERT_LT(Gap(arc->circle, a) + Gap(arc->circle, b), 1e-5) << round;
            ASSERT_LT(LineLength(PointOf(*arc, 0), arc->onA) + LineLength(PointOf(*arc, 1), arc->onB), 1e-5)
                << round;
            // Equal signs mean that the arc touches on the picked side. The small negative limit
            // lets a point lie on the line of centres itself.
            ASSERT_GT(side(arc->onA) * side(pickA), -1e-6) << round;
            ASSERT_GT(side(arc->onB) * side(pickB), -1e-6) << round;
        }
        if (!fixed)
            continue;
        ASSERT_EQ(fixed->circle.radius, radius);
        // A pointer on an arc known to exist must give a circle through that pointer, though not
        // necessarily the same arc.
        const TGPoint pointer = PointOf(*fixed, share(random));
        ASSERT_NEAR(LineLength(arcs.Through(pointer)->circle.centre, pointer),
                    arcs.Through(pointer)->circle.radius, 1e-5)
            << round;
    }
    // At most 6000 arcs are possible, two a round; this makes sure that enough of them were really
    // checked.
    EXPECT_GT(arcsSeen, 4000);
}

TEST(TangentArc, ThePointerTakesItRoundBothCirclesAndTheRadiusHasLimits)
{
    const TangentArcs arcs({{0, 0}, 10}, {{100, 0}, 10}, {0, -10}, {100, -10});
    const Circle around = arcs.Through({50, -30})->circle;
    // A circle round both touches them from outside them, so its centre is its radius less 10 from
    // each centre.
    EXPECT_NEAR(LineLength(around.centre, {0, 0}), around.radius - 10, 1e-9);
    EXPECT_NEAR(LineLength(around.centre, {50, -30}), around.radius, 1e-9);
    // The gap between the circles is 80 wide, so no circle with a radius below 40 reaches both.
    EXPECT_FALSE(arcs.WithRadius(39.9, {}));
    // At exactly 40 the centre is (50, 0) and the arc is the upper half circle, whose middle lies
    // at v = -40.
    EXPECT_LT(PointOf(*arcs.WithRadius(40, {50, -5}), 0.5).v, -39);
    // A radius that is too large is cut to a limit instead of being refused.
    EXPECT_EQ(arcs.WithRadius(5000, {})->circle.radius, 3960);
    EXPECT_FALSE(TangentArcs({{0, 0}, 60}, {{100, 0}, 60}, {0, -60}, {100, 60}).Through({50, 0}));
}

TEST(TangentCircles, ThreeLinesHaveFourOrTwoOrNone)
{
    const struct
    {
        std::array<TGLine, 3> lines;
        // Expected in ascending order, as the circles are compared by index. The first triangle
        // has sides 3, 4 and 5 and area 6: the inner circle has radius 6 / 6 = 1, and the outer
        // ones 6 / 3, 6 / 2 and 6 / 1. Two parallels 10 apart leave two circles of radius 5, and
        // three parallels or three lines through one point leave none.
        std::vector<double> radii;
    } rows[] = {
        {{TGLine({0, 0}, {4, 0}), TGLine({4, 0}, {0, 3}), TGLine({0, 3}, {0, 0})}, {1, 2, 3, 6}},
        {{TGLine({0, 0}, {4, 0}), TGLine({4, 0}, {0, 3}), TGLine({7, 10}, {1, 10})}, {5, 5}},
        {{TGLine({0, 0}, {4, 0}), TGLine({0, 3}, {4, 3}), TGLine({7, 10}, {1, 10})}, {}},
        {{TGLine({-1, 0}, {4, 0}), TGLine({-1, -3}, {1, 3}), TGLine({7, 10}, {0, 0})}, {}},
    };
    for (const auto& row : rows) {
        for (const Pose& pose : kPoses) {
            std::array<TGLine, 3> lines = row.lines;
            for (TGLine& line : lines)
                line = TGLine(pose(line.p1), pose(line.p2));
            const std::vector<Circle> circles = CreatePossCircles(lines);
            ASSERT_EQ(circles.size(), row.radii.size());
            for (size_t index = 0; index < circles.size(); ++index)
                for (const TGLine& line : lines)
                    EXPECT_NEAR(line.Distance(circles[index].centre), row.radii[index], 1e-6);
        }
    }
}

} // namespace
