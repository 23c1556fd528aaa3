/*
 * Checks point conversions, grid fitting, axis constraint and small vector operations on exact
 * values, then the replacement of unusable coordinates by zero. LogLines catches the messages that
 * this replacement writes.
 */
#include "QuorCommon/LogLines.h"
#include "QuorCommon/TGPoint.h"

#include <gtest/gtest.h>

#include <QVariantMap>

#include <limits>
#include <sstream>

static_assert(std::is_trivially_copyable_v<TGPoint> && std::is_trivially_copyable_v<TGTPoint<short>>);

TEST(Point, ConvertsBothWays)
{
    const TGPoint point = QPointF(1, 2);
    EXPECT_EQ(point.h, 1);
    EXPECT_EQ(point.v, 2);
    EXPECT_EQ(QPointF(point), QPointF(1, 2));
    // This conversion cuts off the fraction, whereas Rounded() goes to the nearest integer with
    // halves away from zero. Neither clamps in Rounded's case: 40000 wraps to 40000 - 65536 =
    // -25536.
    EXPECT_EQ(TGTPoint<short>(QPointF(-1.7, 2.9)), TGTPoint<short>(-1, 2));
    EXPECT_EQ(TGPoint(2.5, -2.5).Rounded(), TGTPoint<short>(3, -3));
    EXPECT_EQ(TGPoint(40000, 0).Rounded(), TGTPoint<short>(-25536, 0));
    EXPECT_EQ(TGPoint(TGTPoint<short>(-1, 2)), TGPoint(-1, 2));

    EXPECT_EQ(TGPoint(QVariantMap{{"x", 3}}), TGPoint(3, 0));
    const TGPoint precise(0.1, -1e300 / 3);
    EXPECT_EQ(TGPoint(precise.Dictionary()), precise);
    std::stringstream text;
    precise.PutTo(text);
    EXPECT_EQ(TGPoint(text), precise);
    // Description is for reading; PutTo above is the form that restores each double exactly.
    EXPECT_EQ(TGPoint(0.1, 5).Description(), "{0.1, 5}");
}

TEST(Point, FitsTheGrid)
{
    const struct
    {
        // whole rounds to an integer, with halves away from zero. centre picks a coordinate ending
        // in .5: 3 moves outwards to 3.5, -3 to -3.5, and 0 goes to -0.5.
        double from, whole, centre;
    } cases[] = {{3, 3, 3.5}, {-3, -3, -3.5}, {0, 0, -0.5}, {3.2, 3, 3.5}, {2.5, 3, 2.5}, {-2.5, -3, -2.5}};
    for (const auto& c : cases) {
        TGPoint whole(c.from, c.from), centre = whole;
        whole.GridFit(false);
        centre.GridFit(true);
        EXPECT_EQ(whole, TGPoint(c.whole, c.whole)) << c.from;
        EXPECT_EQ(centre, TGPoint(c.centre, c.centre)) << c.from;
    }
}

TEST(Point, ConstrainsToTheNearerAxis)
{
    const struct
    {
        // The axis with the larger offset from (10, 10) is kept: (15, 12) differs by 5 and 2, so v
        // becomes 10. On a tie v is kept.
        TGPoint point, constrained;
    } cases[] = {{{15, 12}, {15, 10}}, {{12, 15}, {10, 15}}, {{13, 13}, {10, 13}}};
    for (const auto& c : cases) {
        TGPoint point = c.point;
        point.ConstrainToAxis({10, 10});
        EXPECT_EQ(point, c.constrained);
    }
}

TEST(Point, MeasuresAgainstOthers)
{
    const TGPoint a(1, 1), b(5, 1);
    // The comparison is strict, so with tolerance 0 a point does not even equal itself. Each axis
    // is tested alone: (1.9, 0.1) passes although it is about 1.27 away.
    EXPECT_FALSE(EqualTPt(a, a, 0));
    EXPECT_TRUE(EqualTPt(a, TGPoint(1.9, 0.1), 1));
    EXPECT_FALSE(EqualTPt(a, TGPoint(2, 1), 1));
    EXPECT_EQ(LineLength(a, TGPoint(4, 5)), 5);
    EXPECT_EQ(PerpendicularPt(a, b, {9, 7}), TGPoint(9, 1));
    // Two equal points define no line to drop onto, so that point is returned.
    EXPECT_EQ(PerpendicularPt(a, a, {9, 7}), a);
    EXPECT_EQ(TGPoint().Normalized(), TGPoint());
    EXPECT_EQ(TGPoint(0, -3).Normalized(), TGPoint(0, -1));
    EXPECT_EQ(TGPoint(2, 3).Cross({5, 7}), -1);

    TGPoint turned(2, 1);
    turned.Rotate(std::acos(-1) / 2, a);
    EXPECT_TRUE(EqualTPt(turned, TGPoint(1, 2), 1e-15));
}

TEST(Point, ValuesThatNoDrawingHoldsBecomeZero)
{
    const double nan = std::numeric_limits<double>::quiet_NaN(),
                 infinity = std::numeric_limits<double>::infinity();
    const struct
    {
        TGPoint from, to;
        // Coordinates are replaced one by one, so a bad v leaves h at 5. A magnitude of about
        // 1.1e11 is still accepted, 2e11 is not.
        bool replaced;
        const char* line;
    } cases[] = {
        {{5, -113596369920.0}, {5, -113596369920.0}, false, nullptr},
        {{nan, nan}, {0, 0}, true, "NaN encountered - zeroing.  value: nan"},
        {{5, -infinity}, {5, 0}, true, "Inf encountered - zeroing.  value: -inf"},
        {{2e11, 5}, {0, 5}, true, "RangeErr encountered - zeroing.  value: 200000000000.000000"},
    };
    for (const auto& c : cases) {
        LogLines log;
        TGPoint point = c.from;
        EXPECT_EQ(ValidatePoint(point), c.replaced);
        EXPECT_EQ(point, c.to);
        // value(0) returns a null string when nothing was logged, which matches the nullptr of the
        // accepted case.
        EXPECT_EQ(log.lines.value(0), QString(c.line));
    }
    float single = 2e11f;
    EXPECT_TRUE(ValidateFloat(single));
    EXPECT_EQ(single, 0);
}
