/*
 * Checks the construction of circles and arcs from two or three points, the test whether an angle
 * lies on an arc, and the geometry of parallel lines. Angles that differ by full turns are
 * compared through their remainder. A circle is described by the rectangle around it.
 */
#include "QuorCommon/ArcFunctions.h"

#include <gtest/gtest.h>

#include <cmath>
#include <numbers>

namespace {

constexpr double kPi = std::numbers::pi;

void ExpectNear(const TGRect& actual, const TGRect& expected)
{
    EXPECT_NEAR(actual.left, expected.left, 1e-9);
    EXPECT_NEAR(actual.top, expected.top, 1e-9);
    EXPECT_NEAR(actual.right, expected.right, 1e-9);
    EXPECT_NEAR(actual.bottom, expected.bottom, 1e-9);
}

} // namespace

TEST(ArcFunctions, MakeCirclesThroughPoints)
{
    // The distance from (10, 20) to (13, 24) is 5, which gives a box of 10 by 10 around the first
    // point.
    ExpectNear(RadiusCircle({10, 20}, {13, 24}), {5, 15, 15, 25});
    ExpectNear(DiameterCircle({0, 0}, {10, 0}), {0, -5, 10, 5});

    const struct
    {
        // Where no proper circle exists, because the points are in line or two coincide, the
        // circle with the diameter from p1 to p3 is expected.
        TGPoint p1, p2, p3;
        TGRect circle;
    } cases[] = {
        {{0, 0}, {1, 1}, {2, 0}, {0, -1, 2, 1}},
        {{0, 0}, {3, 0}, {10, 0}, {0, -5, 10, 5}}, // all on one line
        {{0, 0}, {0, 0}, {10, 0}, {0, -5, 10, 5}},
    };
    for (const auto& [p1, p2, p3, circle] : cases) {
        TGRect out;
        Pt3Circle(p1, p2, p3, out);
        ExpectNear(out, circle);
    }
}

TEST(ArcFunctions, AnArcRunsThroughItsMiddlePoint)
{
    // The triples run in both directions, some across the angle 0, and some cover more than half a
    // turn.
    const double angles[][3] = {{0.5, 1, 2}, {2, 1, 0.5}, {6, 0.1, 1}, {1, 0.1, 6}, {1, 4, 6}, {0.2, 6, 3}};
    for (const auto& [a1, a2, a3] : angles) {
        const auto at = [](double a) { return TGPoint(7, 3) + TGPoint(std::cos(a), std::sin(a)) * 10; };
        // Brings a difference into -π to π, so that being off by a full turn counts as 0.
        const auto turned = [](double a) { return std::remainder(a, 2 * kPi); };
        TGRect circle;
        double start, sweep;
        Pt3Arc(at(a1), at(a2), at(a3), circle, start, sweep);
        ExpectNear(circle, {-3, -7, 17, 13});
        EXPECT_NEAR(turned(start - a1), 0, 1e-9);
        EXPECT_NEAR(turned(start + sweep - a3), 0, 1e-9);
        EXPECT_LT(std::abs(sweep), 2 * kPi);
        // Both directions around the circle join the same ends; only this line tells them apart.
        // From 1 to 6, the sweep is 5 through 4, but about -1.28 through 0.1.
        EXPECT_TRUE(AngOnArc(sweep, start, a2)) << a1 << ' ' << a2 << ' ' << a3;

        double arcStart, arcSweep;
        Pt3ArcRad(at(a1), at(a2), at(a3), circle, arcStart, arcSweep);
        EXPECT_NEAR(turned(arcStart - kPi / 2 - start), 0, 1e-9);
        EXPECT_NEAR(arcSweep, sweep, 1e-9);
    }
}

TEST(ArcFunctions, TellWhetherAnAngleIsOnAnArc)
{
    const struct
    {
        // Both ends belong to the arc. From 7π/4, a sweep of π/2 ends at π/4 of the next turn, so
        // π/8 is on it and 3π/8 is not.
        double sweep, start, angle;
        bool on;
    } cases[] = {
        {kPi / 2, 7 * kPi / 4, kPi / 8, true}, // includes the angle 0
        {kPi / 2, 7 * kPi / 4, 3 * kPi / 8, false},
        {-kPi / 2, kPi / 4, 0, true},
        {-kPi / 2, kPi / 4, kPi / 2, false},
        {kPi, 0, 2 * kPi, true}, // 0 is the same angle as 2π
        {1, 1, 1, true},
        {1, 1, 2, true},
        {1, 1, 2.1, false},
    };
    for (const auto& [sweep, start, angle, on] : cases)
        EXPECT_EQ(AngOnArc(sweep, start, angle), on) << sweep << ' ' << start << ' ' << angle;
}

TEST(ArcFunctions, GiveThePlaceOnAnEllipse)
{
    const TGRect ellipse(0, 0, 40, 10);
    EXPECT_NEAR(PtToAngle(ellipse, {40, 5}), 0, 1e-12);
    EXPECT_NEAR(PtToAngle(ellipse, {20, 10}), kPi / 2, 1e-12);
    // The angle is the parameter of the ellipse, not the direction seen from its centre, which
    // would be about 3.42 here.
    EXPECT_NEAR(PtToAngle(ellipse, {20 + 20 * std::cos(4), 5 + 5 * std::sin(4)}), 4, 1e-12);
    // The difference must be less than the tolerance, so even a perfect circle fails with 0.
    EXPECT_FALSE(IsTrueCircle({0, 0, 5, 5}, 0));
    EXPECT_TRUE(IsTrueCircle({0, 0, 5, 5.009}, 0.01));
}

TEST(ArcFunctions, TheCentreLineRunsMidwayWhateverTheDirections)
{
    const struct
    {
        TGLine line1, line2, centre;
    } cases[] = {
        {{{0, 0}, {10, 0}}, {{12, 4}, {2, 4}}, {{1, 2}, {11, 2}}},
        {{{4, 10}, {4, 0}}, {{0, 0}, {0, 10}}, {{2, 0}, {2, 10}}},
        {{{0, 10}, {10, 20}}, {{10, 10}, {0, 0}}, {{0, 5}, {10, 15}}},
    };
    for (const auto& [line1, line2, centre] : cases) {
        EXPECT_EQ(FindCenterLine(line1, line2), centre);
        // Swapping the lines must change neither the place nor the direction of the result.
        EXPECT_EQ(FindCenterLine(line2, line1), centre);
    }

    TGLine lower({10, 10}, {0, 0}), upper({0, -5}, {10, 5});
    // Besides trading places, the line that ran toward smaller h is turned round, so both run the
    // same way.
    SortParallelLines(lower, upper);
    EXPECT_EQ(lower, TGLine({0, -5}, {10, 5})) << "the line with the smaller v comes first";
    EXPECT_EQ(upper, TGLine({0, 0}, {10, 10}));
}

TEST(ArcFunctions, AHalfTurnRunsTowardTheNearerEndOfTheFirstLine)
{
    const TGLine level({-50, 10}, {50, 10});
    EXPECT_EQ(CalcSweepAng({0, 0}, {{5, 5}, {90, 5}}, level), -kPi);
    EXPECT_EQ(CalcSweepAng({0, 0}, {{-90, 5}, {-5, 5}}, level), kPi);
    // The far end at -90 lies on the other side, but the end at 5 is nearer to the origin and
    // decides the sign.
    EXPECT_EQ(CalcSweepAng({0, 0}, {{-90, 5}, {5, 5}}, level), -kPi);
}
