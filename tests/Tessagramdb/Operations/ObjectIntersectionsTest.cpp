/*
 * Tests for where a line crosses another object and for whether a point is close to a shape's
 * edge. The crossings come from a table of objects, lines and expected points, run through one
 * call that reports a count and up to two points. The closeness tests use a turned rectangle and
 * an open polygon.
 */
#include "Tessagramdb/Operations/ObjectIntersections.h"

#include "Tessagramdb/Object/TGObject.h"

#include <gmock/gmock.h>

#include <numbers>

using T = TGObjectType;

namespace {

constexpr double kPi = std::numbers::pi;

// The ellipse is given before its rotation. An angle or sweep of 0 means that the value is not set
// at all, so ovals get no arc data.
TGObject Round(T type, const TGRect& ellipse, double angle, double start = 0, double sweep = 0)
{
    TGObject object(type);
    object.SetUnRtRect(ellipse);
    if (angle != 0)
        object.SetRotationAngle(angle);
    if (sweep != 0) {
        object.SetStartAngle(start);
        object.SetArcAngle(sweep);
    }
    return object;
}

} // namespace

// Angles of arcs start at the top and grow clockwise, with y pointing down. The order of two
// crossings is checked as well: the one nearer to the line's second point comes first.
TEST(ObjectIntersections, ALineMeetsEachKindInItsOwnWay)
{
    TGObject line(T::line);
    line.SetLine({{0, 0}, {0, 1}});
    const TGRect circle(0, 0, 20, 20), wide(0, 0, 40, 20), large(0, 0, 2000, 1000);
    const TGLine level({-5, 10}, {50, 10}), upright({20, -50}, {20, 60});
    const TGPoint left(0, 10), right(20, 10), untouched(-1, -1);
    const struct
    {
        TGObject object;
        TGLine line;
        std::vector<TGPoint> crossings;
    } cases[] = {
        {line, {{5, 9}, {6, 9}}, {{0, 9}}}, // lines continue beyond their ends
        {line, {{5, 9}, {5, 10}}, {}},
        {Round(T::oval, circle, 0), level, {right, left}},
        {Round(T::oval, circle, 0), {{10, 10}, {50, 10}}, {right}},
        {Round(T::oval, circle, 0), {{30, 0}, {30, 20}}, {}},
        {Round(T::oval, wide, 0), {{-5, 10}, {50, 10}}, {{40, 10}, left}},
        {Round(T::rOval, wide, kPi / 2), upright, {{20, 30}, {20, -10}}},
        {Round(T::oval, large, 0), {{1000, 500}, {1992, 500}}, {}}, // the line ends 8 units before it
        {Round(T::arc, circle, 0, 0, kPi), level, {right}},         // the right half
        {Round(T::arc, circle, 0, kPi, kPi), level, {left}},
        {Round(T::arc, circle, 0, 0, kPi / 2), {{10, -5}, {10, 5}}, {{10, 0}}}, // where it starts
        {Round(T::rtArc, circle, kPi / 2, 0, kPi), {{10, -5}, {10, 50}}, {{10, 20}}},
        {TGObject(T::rect), level, {untouched, untouched}},
    };
    for (const auto& c : cases) {
        // Both points and the count start with values that no crossing has, so it is seen whether
        // the call wrote them. For the rectangle, a count of 2 is expected with both points still
        // at (-1, -1).
        TGPoint out[] = {untouched, untouched};
        std::uint64_t count = 99;
        LineXObjects(TGObjectSpec(0, TGObjectList(nullptr, c.object)), c.line, count, out[0], out[1]);
        const auto place = &c - cases;
        // Has to stop the test on a mismatch, since the count is the limit for reading the two
        // points below.
        ASSERT_EQ(count, c.crossings.size()) << place;
        for (std::size_t i = 0; i < count; ++i)
            EXPECT_LT(LineLength(out[i], c.crossings[i]), 1e-9) << place;
    }
}

TEST(ObjectIntersections, EdgesOfShapesAreHit)
{
    const TGObject turned = Round(T::rtRect, {0, 0, 40, 20}, kPi / 2); // rotated: from (10, -10) to (30, 30)
    // The point is 1 unit from the turned left edge at x = 10. The next one is 1 unit from the
    // left edge before the turn but 9 from the turned one, so it must not count.
    EXPECT_TRUE(IsRtRectLineClose({11, 20}, turned, 2));
    EXPECT_FALSE(IsRtRectLineClose({1, 10}, turned, 2));
    TGObject polygon(T::poly);
    // A polygon without points has no edge to be close to.
    EXPECT_FALSE(IsPolyLineClose({0, 0}, polygon, 2));
    polygon.SetPolygonRef(TGPolygonRef({{0, 0}, {10, 0}, {10, 10}}));
    EXPECT_TRUE(IsPolyLineClose({9, 5}, polygon, 2));
    EXPECT_FALSE(IsPolyLineClose({4, 6}, polygon, 1)); // the polygon is open
}
