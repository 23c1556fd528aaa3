/*
 * Checks TGBezier on a near-perfect quarter circle, whose points and lengths are known, on a
 * straight line with uneven parameter speed, and on random curves. The tests cover evaluation,
 * division, flattening into a TGPoly, conversion between parameter and length, the nearest point
 * and hits. The curve error is a setting shared by all curves, so tests that change it put the
 * earlier value back.
 */
#include "QuorCommon/TGBezier.h"
#include "QuorCommon/TGPoly.h"

#include <gtest/gtest.h>

#include <cmath>
#include <numbers>
#include <random>
#include <vector>

namespace {

constexpr double kKappa = 0.5522847498307936;
/// A quarter of the circle with radius 100 around the origin, accurate to 0.03.
const TGBezier kQuarter({100, 0}, {100, 100 * kKappa}, {100 * kKappa, 100}, {0, 100});
/// A straight line from 0 to 100. Points at regular t values are closer together near the ends.
const TGBezier kStraight({0, 0}, {0, 0}, {100, 0}, {100, 0});

void ExpectNear(const TGPoint& actual, const TGPoint& expected, double tolerance)
{
    EXPECT_NEAR(actual.h, expected.h, tolerance);
    EXPECT_NEAR(actual.v, expected.v, tolerance);
}

} // namespace

TEST(Bezier, ReturnsItsEndsToTheLastBit)
{
    // The sizes are so different that adding up the terms of the polynomial could lose the last
    // digits of an end. Adjoining curves meet only if their ends are exact.
    const TGPoint start(0.1, 0.2), end(1e9 + 0.3, -0.7);
    const TGBezier curve(start, {3, 1}, {1e8, 7}, end);
    EXPECT_EQ(curve.TPt(0), start);
    EXPECT_EQ(curve.TPt(1), end);
}

TEST(Bezier, DividesIntoPiecesThatLieOnIt)
{
    TGBezier first, second;
    const TGPoint cut = kQuarter.Divide(first, second, 0.3);
    EXPECT_EQ(first.TPt(1), cut);
    EXPECT_EQ(second.TPt(0), cut);
    // The middle of the first piece is 0.3 / 2 = 0.15 on the whole curve, that of the second 0.3 +
    // 0.7 / 2 = 0.65.
    ExpectNear(first.TPt(0.5), kQuarter.TPt(0.15), 1e-9);
    ExpectNear(second.TPt(0.5), kQuarter.TPt(0.65), 1e-9);

    TGBezier piece;
    kQuarter.GetTRange(0.2, 0.6, piece);
    ExpectNear(piece.TPt(0), kQuarter.TPt(0.2), 1e-9);
    ExpectNear(piece.TPt(0.25), kQuarter.TPt(0.3), 1e-9);
    ExpectNear(piece.TPt(1), kQuarter.TPt(0.6), 1e-9);
}

TEST(Bezier, FlattensWithinTheToleranceAndLeavesTheCurveErrorAlone)
{
    // The setter returns the earlier value, which is restored below. 3 differs from the tolerances
    // in the loop, so a Flatten that left its own tolerance behind would be noticed.
    const double before = TGBezier::SetCurveError(3);
    for (const double tolerance : {5.0, 0.5, 0.01}) {
        TGPoly polygon;
        polygon.Append({100, 0}, true);
        kQuarter.Flatten(polygon, tolerance);
        ASSERT_GT(polygon.LastIndex(), 1);
        EXPECT_EQ(polygon.GetPt(0), TGPoint(100, 0));
        EXPECT_NE(polygon.GetPt(1), TGPoint(100, 0)) << "the first point stands twice";
        EXPECT_EQ(polygon.GetPt(polygon.LastIndex()), TGPoint(0, 100));
        // The middle of each chord is where it falls furthest inside the circle of radius 100. The
        // extra 0.03 is the error of the quarter circle itself.
        for (long i = 0; i < long(polygon.LastIndex()); ++i)
            EXPECT_GT(MidPt(polygon.GetPt(i), polygon.GetPt(i + 1)).Length(), 100 - tolerance - 0.03);
    }
    EXPECT_EQ(TGBezier::CurveError(), 3);
    TGBezier::SetCurveError(before);

    TGPoly line;
    // An empty polygon receives the start as well, so a straight curve gives two points.
    kStraight.Flatten(line, 0.001);
    EXPECT_EQ(line.LastIndex(), 1);
}

TEST(Bezier, KeepsTheTipsOfLongThinOnes)
{
    constexpr double kTolerance = 0.5;
    // The default seed is fixed, so every run tests the same curves.
    std::mt19937 random;
    std::uniform_real_distribution<double> along(-200, 200), across(-0.2, 0.2);
    // With parentheses, the order of the random numbers would depend on the compiler.
    const auto anywhere = [&] { return TGPoint{along(random), across(random)}; };
    for (int round = 0; round < 1000; ++round) {
        const TGPoint start = anywhere(), control1 = anywhere(), control2 = anywhere(), end = anywhere();
        // Every tenth curve ends where it starts and has no chord to measure distances from.
        const TGBezier curve(start, control1, control2, round % 10 ? end : start);
        TGPoly polygon;
        curve.Flatten(polygon, kTolerance);
        // These curves can turn back beyond their ends while staying close to the chord's line. If
        // flattening looked only at the distance from that line, the tips would be cut off and
        // samples would fall outside this box.
        TGRect within = polygon.Bounds();
        within.Outset(kTolerance);
        for (double t = 0; t <= 1; t += 0.05)
            ASSERT_TRUE(within.Contains(curve.TPt(t))) << round << " at " << t;
    }
}

TEST(Bezier, FollowsAnSThatCrossesItsChordInTheMiddle)
{
    const TGPoint start(0, 0), control(33, 40), other(66, -40), end(100, 0);
    // Mirrors a in b, which makes b the midpoint. Applied repeatedly, this reverses a halving and
    // finds the curve whose first half is known.
    const auto beyond = [](const TGPoint& a, const TGPoint& b) { return b * 2 - a; };
    const TGPoint far = beyond(control, other);
    // The first half of this curve is the S from `start` to `end`.
    const TGBezier curve(start, beyond(start, control), beyond(beyond(start, control), far),
                         beyond(beyond(beyond(start, control), far), beyond(far, beyond(other, end))));
    TGPoly polygon;
    curve.Flatten(polygon, 0.5);
    // The S covers t from 0 to 0.5 and meets its chord at 0.25, so its middle alone would look
    // flat. It is about 11 away from the chord at 0.125 and 0.375.
    for (const double t : {0.1, 0.125, 0.15, 0.35, 0.375, 0.4}) {
        double nearest = INFINITY;
        for (long i = 0; i < long(polygon.LastIndex()); ++i)
            nearest =
                std::min(nearest, TGLine(polygon.GetPt(i), polygon.GetPt(i + 1)).Distance(curve.TPt(t)));
        EXPECT_LE(nearest, 0.5) << t;
    }
}

TEST(Bezier, HalvesNoDeeperThanAsked)
{
    const struct
    {
        bool first;
        short depth;
        std::size_t points;
    } cases[] = {{false, 1, 0}, {true, 1, 1}, {true, 2, 1}, {true, 3, 3}, {false, 3, 3}};
    // With an error of 0, the bent curve never counts as flat, and only the depth ends the
    // halving. Depth 3 gives 1 + 2 points; `first` makes a difference only at depth 1, where it
    // still asks for the middle.
    const double before = TGBezier::SetCurveError(0);
    for (const auto& [first, depth, points] : cases) {
        std::vector<TGPoint> samples;
        kQuarter.GenerateSegment([&](const TGPoint& point) { samples.push_back(point); }, first, depth);
        EXPECT_EQ(samples.size(), points) << first << ' ' << depth;
    }
    TGBezier::SetCurveError(before);
}

TEST(Bezier, ConvertsBetweenParameterAndLength)
{
    // A quarter of the circumference 2π · 100.
    EXPECT_NEAR(kQuarter.Length(), 50 * std::numbers::pi, 0.05);
    EXPECT_DOUBLE_EQ(kStraight.Length(), 100);

    const TGBezier loop({0, 0}, {150, 100}, {-50, 100}, {100, 0});
    for (const TGBezier& curve : {kQuarter, kStraight, loop}) {
        EXPECT_EQ(curve.PercentT(0), 0);
        EXPECT_EQ(curve.PercentT(1), 1);
        for (const double fraction : {0.01, 0.25, 0.5, 0.8})
            EXPECT_NEAR(curve.TPercent(curve.PercentT(fraction)), fraction, 1e-4);
    }
    // At t = 0.25 this line has only reached 15.625, as h is 100(3t² - 2t³); a quarter of the
    // length needs t of about 0.326.
    ExpectNear(kStraight.TPt(kStraight.PercentT(0.25)), {25, 0}, 1e-9);
}

TEST(Bezier, FindsTheNearestPoint)
{
    const struct
    {
        TGPoint point;
        // The search stays between t0 and t1. For (300, 300) the nearest point is at 0.5, so a
        // range from 0.6 or up to 0.4 yields its closer bound.
        double t0, t1;
        double expected;
    } cases[] = {
        {{100, 0}, 0, 1, 0},       {{0, 100}, 0, 1, 1},       {{300, 300}, 0, 1, 0.5},  {{50, -80}, 0, 1, 0},
        {{300, 300}, 0.6, 1, 0.6}, {{300, 300}, 0, 0.4, 0.4}, {{1, 1}, 0.45, 0.9, 0.5},
    };
    for (const auto& [point, t0, t1, expected] : cases)
        EXPECT_NEAR(kQuarter.FindTValue(point, 0.001, t0, t1), expected, 1e-9) << point.h << ' ' << point.v;

    // Finds a point on the curve again, even when searching only a short part.
    for (const double t : {0.123, 0.35, 0.71}) {
        EXPECT_NEAR(kQuarter.FindTValue(kQuarter.TPt(t), 0.001, 0, 1), t, 1e-9);
        EXPECT_NEAR(kQuarter.FindTValue(kQuarter.TPt(t), 0.001, t - 0.1, t + 0.05), t, 1e-9);
    }
}

TEST(Bezier, FindsEveryPointOfTangledCurvesAgain)
{
    std::mt19937 random(1);
    std::uniform_real_distribution<double> coordinate(0, 500), parameter(0, 1);
    const auto point = [&] { return TGPoint{coordinate(random), coordinate(random)}; };
    for (int i = 0; i < 5000; ++i) {
        const TGBezier curve{point(), point(), point(), point()};
        const TGPoint wanted = curve.TPt(parameter(random));
        // Compares places, not parameters: a curve that crosses itself passes the same point at
        // two values of t.
        EXPECT_LT(LineLength(curve.TPt(curve.FindTValue(wanted, 0.001, 0, 1)), wanted), 0.01) << i;
    }
}

TEST(Bezier, IsHitAlongTheCurveOnly)
{
    EXPECT_TRUE(kQuarter.HitTest({70.7, 70.7}, 2));
    EXPECT_FALSE(kQuarter.HitTest({60, 60}, 2));
    // This point is near the corner of the box around the curve, about 139 from the origin, while
    // the curve stays near 100.
    EXPECT_FALSE(kQuarter.HitTest({98, 98}, 2));
    EXPECT_TRUE(kStraight.HitTest({50, 1}, 2));
    // 3 beyond the end is more than the tolerance of 2, though the point is exactly in line.
    EXPECT_FALSE(kStraight.HitTest({103, 0}, 2));
}

TEST(Bezier, MeetsARectangle)
{
    // Runs along the diagonal h = v. It can cross a rectangle that contains neither end, and it
    // misses {60, 20, 80, 40}, which lies within its box but wholly on one side.
    const TGBezier slope({0, 0}, {0, 0}, {100, 100}, {100, 100});
    const struct
    {
        TGBezier curve;
        TGRect rectangle;
        bool meets;
    } cases[] = {
        {kQuarter, {-1, 99, 1, 101}, true},  // touches only the end point
        {kQuarter, {90, 90, 95, 95}, false}, // among the control points, but not on the curve
        {kQuarter, {95, 95, 60, 60}, true},  // with opposite sides swapped
        {slope, {40, 45, 50, 55}, true},     // crossed in the middle
        {slope, {60, 20, 80, 40}, false},    {kStraight, {40, -10, 50, 10}, true},
    };
    for (const auto& [curve, rectangle, meets] : cases)
        EXPECT_EQ(curve.Intersects(rectangle), meets) << rectangle.left << ' ' << rectangle.top;
}
