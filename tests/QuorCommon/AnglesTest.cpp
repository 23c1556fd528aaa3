/*
 * Checks the angle helpers: exact sines at quarter turns, reduction into a range, and conversion
 * between angles and points, hits and bounds of an ellipse. Two conventions meet here: GetArcPt
 * counts from the right-hand point of the ellipse, the arc functions from its top, and both grow
 * toward larger v after the right-hand point.
 */
#include "QuorCommon/TGAngles.h"

#include <gtest/gtest.h>

#include <limits>

constexpr double pi = std::numbers::pi;

TEST(Angles, AreExactAtQuarterTurns)
{
    const struct
    {
        // The double pi is rounded, so std::sin(pi) is about 1.2e-16; the exact 0 expected for pi
        // needs special treatment. At -pi, the library's own result is expected.
        double angle, sine, cosine;
    } cases[] = {{0, 0, 1}, {pi, 0, -1}, {pi / 2, 1, 0}, {-pi / 2, -1, 0}, {-pi, std::sin(-pi), -1}};
    for (const auto& c : cases) {
        double sine, cosine;
        SinCos(c.angle, sine, cosine);
        EXPECT_EQ(sine, c.sine);
        EXPECT_EQ(cosine, c.cosine);
    }
    EXPECT_EQ(tan_(pi / 2), std::numeric_limits<long double>::infinity());
    EXPECT_EQ(tan_(-pi / 2), std::numeric_limits<long double>::infinity());
    EXPECT_EQ(tan_(pi), 0);
    // Rounding can push a cosine slightly above 1, where std::acos would give NaN.
    EXPECT_EQ(ArcCos(1.0000001), 0);
}

TEST(Angles, ComeIntoTheirRange)
{
    const struct
    {
        // `positive` lies between 0 and 2π, `pinned` between -2π and 2π with its sign kept. A full
        // turn stays a full turn: 4π becomes 2π, not 0.
        double angle, positive, pinned;
    } cases[] = {
        {2 * pi, 2 * pi, 2 * pi},       {4 * pi, 2 * pi, 2 * pi}, {7, 7 - 2 * pi, 7 - 2 * pi},
        {-pi / 2, 3 * pi / 2, -pi / 2}, {-2 * pi, 0, -2 * pi},    {-7, 4 * pi - 7, 2 * pi - 7},
    };
    for (const auto& c : cases) {
        double positive = c.angle, pinned = c.angle;
        MakeAnglePositive(positive);
        PinRAngle(pinned);
        EXPECT_NEAR(positive, c.positive, 1e-15) << c.angle;
        EXPECT_NEAR(pinned, c.pinned, 1e-15) << c.angle;
    }

    double sweep = pi / 2, halfTurns = 190;
    PinAngleRadians(sweep);
    EXPECT_EQ(sweep, -3 * pi / 2);
    // The second argument is the limit, not the step: 190 exceeds 180 and loses 360.
    PinAngleToPeriod(halfTurns, 180);
    EXPECT_EQ(halfTurns, -170);
    EXPECT_EQ(ReducePeriod(370, 0, 360), 10);
    // The bounds may come in either order, and an empty range yields its bound.
    EXPECT_EQ(ReducePeriod(-10, 360, 0), 350);
    EXPECT_EQ(ReducePeriod(5, 3, 3), 3);
    EXPECT_EQ(MacAngleToAngle(-pi / 2), pi / 2);
    EXPECT_EQ(MacAngleToAngle(pi / 2), 3 * pi / 2);
    EXPECT_EQ(MacAngleToAngle(4), 4);
}

TEST(Angles, AHugeAngleFromADamagedFileComesBackAtOnce)
{
    // Near 1e18, neighbouring doubles are 128 apart, so subtracting 2π changes nothing and a loop
    // doing so would never end.
    double positive = 1e18, pinned = -1e18;
    MakeAnglePositive(positive);
    PinRAngle(pinned);
    EXPECT_TRUE(positive >= 0 && positive <= 2 * pi) << positive;
    EXPECT_TRUE(pinned >= -2 * pi && pinned <= 2 * pi) << pinned;
    for (double none : {std::nan(""), std::numeric_limits<double>::infinity()}) {
        MakeAnglePositive(none);
        EXPECT_EQ(none, 0);
    }
}

TEST(Angles, NamePointsOfAnEllipse)
{
    const TGRect ellipse(0, 0, 20, 10);
    EXPECT_EQ(GetArcPt(ellipse, 0, 0), TGPoint(20, 5));
    EXPECT_EQ(FPtToFAngle(ellipse, {20, 5}), pi / 2);
    EXPECT_EQ(FPtToFAngle(ellipse, {10, 0}), 0);
    // The limit keeps a + π/2 below 2π, so no result wraps around.
    for (double a = 0.1; a < 3 * pi / 2; a += 0.5) { // arc angles are larger by a quarter turn
        EXPECT_NEAR(FPtToFAngle(ellipse, GetArcPt(ellipse, a, 0)), a + pi / 2, 1e-14);
        EXPECT_NEAR(RPtToRAngle(ellipse, GetArcPt(ellipse, a, 0)), a + pi / 2, 1e-14);
        double angle;
        GetArcAngle(GetArcPt(ellipse, a, 0.7), ellipse, 0.7, angle);
        EXPECT_NEAR(angle, a + pi / 2, 1e-14);
    }
    EXPECT_TRUE(InArcBounds(ellipse, 0, pi / 2, {17, 1}));
    EXPECT_FALSE(InArcBounds(ellipse, 0, pi / 2, {17, 9}));
    EXPECT_TRUE(InArcBounds(ellipse, 0, pi / 2, {10, 0})); // the start of the arc
    EXPECT_TRUE(InArcBounds(ellipse, pi, -pi / 2, {17, 9}));
    EXPECT_TRUE(InArcBounds(ellipse, 3 * pi / 2, pi, {17, 1})); // across the top, where angles start at 0
}

TEST(Angles, BoundArcs)
{
    const TGRect ellipse(0, 0, 20, 10), circleThroughOrigin(0, -5, 10, 5);
    const struct
    {
        TGRect ellipse;
        double start, sweep;
        // With the centre, the arc from 7π/4 across the top reaches down to v = 5; its own ends
        // reach only about 1.46.
        bool withCentre;
        TGRect bounds;
    } cases[] = {
        {ellipse, 0, pi / 2, false, {10, 0, 20, 5}},
        {ellipse, 0, pi / 2, true, {10, 0, 20, 5}},
        {ellipse, pi / 2, -pi / 2, false, {10, 0, 20, 5}},
        {ellipse, 0, 2 * pi, false, ellipse},
        {ellipse, 7 * pi / 4, pi / 2, true, {10 - 10 * std::sqrt(0.5), 0, 10 + 10 * std::sqrt(0.5), 5}},
        {circleThroughOrigin, 3 * pi / 2, pi / 2, false, {0, -5, 5, 0}}, // starts at the origin
    };
    for (const auto& c : cases) {
        // A negative sweep has to give the same box as the same arc run the other way.
        const TGRect bounds = CalcArcBBox(c.ellipse, c.start, c.sweep, c.withCentre);
        EXPECT_TRUE(EqualTPt(bounds.TopLeft(), c.bounds.TopLeft(), 1e-13) &&
                    EqualTPt(bounds.BottomRight(), c.bounds.BottomRight(), 1e-13))
            << bounds.Description().toStdString();
    }
}
