/*
 * Checks the point lists that stand in for ovals, arcs, rectangles and rounded rectangles, and the
 * turning of plain rectangles. Curves are cut into steps whose angle comes from a tolerance, so
 * the tests count points to pin the step, or compare end points, which must be exact whatever the
 * step is. The polygon tests share one box twice as wide as it is high, so that swapped axes show.
 */
#include "Tessagramdb/Geometry/ObjectPolygons.h"
#include "Tessagramdb/Geometry/Rotation.h"

#include <gtest/gtest.h>

#include <cmath>
#include <limits>
#include <numbers>

namespace {

constexpr double kPi = std::numbers::pi;
const TGRect kEllipse(0, 0, 200, 100);

void ExpectNear(const TGPoint& actual, const TGPoint& expected)
{
    EXPECT_NEAR(actual.h, expected.h, 1e-9);
    EXPECT_NEAR(actual.v, expected.v, 1e-9);
}

} // namespace

TEST(ObjectPolygons, StepsFollowTheTolerance)
{
    const double inf = std::numeric_limits<double>::infinity();
    const struct
    {
        // The step is acos(1 - tolerance / radius), held between 0.5 and 30 degrees: 1 on a radius
        // of 100 gives about 8.1 degrees. The sign of the tolerance does not count. With 0 / 0 or
        // inf / inf the quotient is not a number, and the coarsest step must come out.
        double radius, tolerance, degrees;
    } cases[] = {{100, 0, 0.5},
                 {100, 1, std::acos(0.99) * 180 / kPi},
                 {100, -1, std::acos(0.99) * 180 / kPi},
                 {100, 200, 30},
                 {0, 1, 30},
                 {0, 0, 30},
                 {inf, inf, 30}};
    for (const auto& [radius, tolerance, degrees] : cases)
        EXPECT_NEAR(CalculateStepAngle(radius, tolerance) * 180 / kPi, degrees, 1e-9)
            << radius << ' ' << tolerance;
}

TEST(ObjectPolygons, OvalsCloseExactly)
{
    // The finest step of 0.5 degrees gives 720 points and the coarsest of 30 gives 12, each plus
    // one that repeats the first.
    EXPECT_EQ(BuildOvalPoly(kEllipse, 0, 0).size(), 721);
    EXPECT_EQ(BuildOvalPoly(kEllipse, 0, 100).size(), 13);
    const TGPolygonRef turned = BuildOvalPoly(kEllipse, kPi / 2, 1);
    EXPECT_EQ(turned.front(), turned.back());
    EXPECT_NEAR(turned.Bounds().Width(), 100, 1e-9);
    EXPECT_NEAR(turned.Bounds().Height(), 200, 1e-9);
}

TEST(ObjectPolygons, ArcsRunInTheDirectionOfTheirSweep)
{
    const struct
    {
        double start, sweep;
        // Angle 0 is at the top and grows clockwise, so a quarter turn ends at the right. A sweep
        // of 1e9 must stop after one full turn, and one of 0.01, smaller than a step, must still
        // end at its exact angle.
        TGPoint first, last;
    } cases[] = {{0, kPi / 2, {100, 0}, {200, 50}},
                 {kPi / 2, -kPi / 2, {200, 50}, {100, 0}},
                 {kPi, kPi, {100, 100}, {100, 0}},
                 {0, 1e9, {100, 0}, {100, 0}},
                 {0, 0.01, {100, 0}, {100 + 100 * std::sin(0.01), 50 - 50 * std::cos(0.01)}}};
    for (const auto& [start, sweep, first, last] : cases) {
        const TGPolygonRef arc = BuildArcPoly(kEllipse, start, sweep, 0, false, 1);
        ExpectNear(arc.front(), first);
        ExpectNear(arc.back(), last);
        EXPECT_LT(arc.size(), 100);

        const TGPolygonRef wedge = BuildArcPoly(kEllipse, start, sweep, 0, true, 1);
        // A wedge starts and ends at the centre, which adds two points around the unchanged arc.
        EXPECT_EQ(wedge.size(), arc.size() + 2);
        EXPECT_EQ(wedge.front(), TGPoint(100, 50));
        EXPECT_EQ(wedge.back(), TGPoint(100, 50));
        ExpectNear(wedge.GetPoint(1), first);
    }
}

TEST(ObjectPolygons, RoundRectanglesKeepTheirSides)
{
    EXPECT_EQ(BuildRRectPoly(kEllipse, 0, 0, 1).size(), 5);
    for (const double cornerSize : {20.0, 1000.0}) {
        const TGPolygonRef polygon = BuildRRectPoly(kEllipse, cornerSize, 0, 1000);
        // The corner size is a diameter, cut to the shorter side: 1000 gives a radius of 50, where
        // the upright sides shrink to nothing but keep their points.
        const double r = std::min(cornerSize / 2, 50.0);
        // Steps of 30 degrees put two points inside each of the four corners; the other nine are
        // the eight ends of the sides and the closing point.
        EXPECT_EQ(polygon.size(), 4 * 2 + 9);
        EXPECT_EQ(polygon.front(), TGPoint(r, 0));
        EXPECT_EQ(polygon.back(), TGPoint(r, 0));
        EXPECT_EQ(polygon.GetPoint(1), TGPoint(200 - r, 0));
        EXPECT_EQ(polygon.Bounds(), kEllipse);
        for (const TGPoint& point : polygon.Vertices()) {
            // Clamping to the box shrunk by r yields the centre of the corner's circle, or the
            // point straight across from the end of a side.
            const TGPoint corner(std::clamp(point.h, r, 200 - r), std::clamp(point.v, r, 100 - r));
            EXPECT_NEAR(LineLength(point, corner), r, 1e-9);
        }
    }
    EXPECT_NEAR(BuildRRectPoly(kEllipse, 20, kPi / 2, 1).Bounds().Height(), 200, 1e-9);
}

TEST(ObjectPolygons, AreMeasuredAndReversed)
{
    const TGPolygonRef polygon = BuildRectPoly(kEllipse, 0, 1);
    EXPECT_EQ(PolyLength(polygon), 600);
    EXPECT_EQ(PolyLength(TGPolygonRef()), 0);
    const TGPoint second = polygon.GetPoint(1);
    ReversePoly(polygon);
    // Reversing A B C D A gives A D C B A, so the second point comes fourth. The handle is const,
    // yet its points change.
    EXPECT_EQ(polygon.GetPoint(3), second);
}

TEST(Rotation, MovesOrGrowsRectangles)
{
    TGRect moved(10, 0, 30, 10);
    // Only the middle turns, from (20, 5) to (-5, 20); the size stays 20 by 10. RotateRect below
    // instead returns the upright box around the turned corners, 10 by 20.
    NewRtRect(moved, moved.MidPt(), kPi / 2, {0, 0});
    ExpectNear(moved.TopLeft(), {-15, 15});
    ExpectNear(moved.BottomRight(), {5, 25});

    TGRect around(0, 0, 20, 10);
    RotateRect(around, {0, 0}, kPi / 2);
    ExpectNear(around.TopLeft(), {-10, 0});
    ExpectNear(around.BottomRight(), {0, 20});
}
