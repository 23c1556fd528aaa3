/*
 * Checks where lines, circles, ellipses and polygons cross, and the point and sorting helpers that
 * go with them. The functions write crossings into arguments or a list and report a hit by a flag
 * or a count. Several of them give useful points even when there is no true crossing, and the
 * tests fix those results too. Coordinates that need roots are compared within 1e-9, the others
 * exactly.
 */
#include "Tessagramdb/Geometry/Intersections.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <cmath>

namespace {

const TGRect kCircle(-10, -10, 10, 10);

void ExpectNear(const TGPoint& actual, const TGPoint& expected)
{
    EXPECT_NEAR(actual.h, expected.h, 1e-9);
    EXPECT_NEAR(actual.v, expected.v, 1e-9);
}

TGPolygonRef Square(double left, double top, double side)
{
    return TGPolygonRef(TGRect(left, top, left + side, top + side));
}

} // namespace

TEST(Intersections, TellPointsOfALineAndItsSides)
{
    // A point counts as on the line when it is less than one unit away. With the last argument
    // set, it must also lie beside the segment and not beyond its ends.
    EXPECT_TRUE(InALine({0, 0}, {1, 0}, {5, 0.99}));
    EXPECT_FALSE(InALine({0, 0}, {1, 0}, {5, 1}));
    EXPECT_FALSE(InALine({0, 0}, {1, 0}, {5, 0.5}, true)) << "beyond the end";

    const TGLine level({0, 0}, {10, 0});
    // A point on the line itself counts with the side of smaller v: (20, 0) is on the same side as
    // (9, -2), but (10, 0) is not on that of (1, 5).
    const struct
    {
        TGPoint c, d;
        bool same;
    } cases[] = {
        {{1, 5}, {9, 2}, true}, {{1, 5}, {9, -2}, false}, {{20, 0}, {9, -2}, true}, {{1, 5}, {10, 0}, false}};
    for (const auto& [c, d, same] : cases)
        EXPECT_EQ(OnSameSide(level, c, d), same) << c.v << ' ' << d.v;
}

TEST(Intersections, ASegmentMustReachTheCrossing)
{
    const TGLine level({0, 0}, {10, 0}), upright({5, 1}, {5, 9});
    TGPoint crossing;
    EXPECT_TRUE(LineXLine(level, upright, crossing));
    // Cleared so that the point checked below can only come from the call that returns false.
    crossing = {};
    EXPECT_FALSE(LineSegXLineSeg(level, upright, crossing));
    EXPECT_EQ(crossing, TGPoint(5, 0)) << "callers go on with the crossing of the endless lines";
    EXPECT_FALSE(LineSegsIntersect(level.p1, level.p2, upright.p1, upright.p2, crossing));
    // A gap of 0.01 between the segments is still bridged, the gap of 1 above is not.
    EXPECT_TRUE(LineSegsIntersect(level.p1, level.p2, {5, 0.01}, upright.p2, crossing));
}

TEST(Intersections, ALineCrossesACircle)
{
    // The circle has radius 10 around the origin, so a level line at 6 meets it at h = -8 and 8,
    // as 36 + 64 = 100. A line that passes at 10.2 still counts as touching and gives the nearest
    // point of the circle; at 10.3 it misses. The order of the points is part of the result.
    const struct
    {
        const char* what;
        TGPoint a, b;
        bool segmentOnly;
        std::vector<TGPoint> points;
    } cases[] = {
        {"through the centre, the point toward b first", {-20, 0}, {20, 0}, false, {{10, 0}, {-10, 0}}},
        {"beside the centre", {-20, 6}, {20, 6}, false, {{-8, 6}, {8, 6}}},
        {"passing closely", {-20, 10.2}, {20, 10.2}, false, {{0, 10}}},
        {"missing", {-20, 10.3}, {20, 10.3}, false, {}},
        {"ending inside, at the second point", {0, 6}, {20, 6}, true, {{8, 6}}},
        {"wholly inside", {-3, 6}, {3, 6}, true, {}},
        {"a segment across", {-20, 6}, {20, 6}, true, {{-8, 6}, {8, 6}}},
    };
    for (const auto& [what, a, b, segmentOnly, points] : cases) {
        SCOPED_TRACE(what);
        TGPoint out[2];
        ASSERT_EQ(LineXCircle(kCircle, a, b, out[0], out[1], segmentOnly), points.size());
        for (std::size_t i = 0; i < points.size(); ++i)
            ExpectNear(out[i], points[i]);
    }

    TGPoint right, left;
    ASSERT_EQ(LineXEllipse({0, 0, 40, 20}, {-5, 10}, {45, 10}, right, left), 2u);
    ExpectNear(right, {40, 10});
    ExpectNear(left, {0, 10});
}

TEST(Intersections, CirclesCross)
{
    // With centres 12 apart the circles meet halfway, at h = 6 and v = ±8. A count of 2 does not
    // prove two crossings: circles that are apart while their rectangles overlap give the same
    // point twice, on the first circle toward the other centre, at 10 / √2 = √50. Identical
    // circles also give one point twice.
    const struct
    {
        const char* what;
        TGRect other;
        std::uint64_t count;
        TGPoint out1, out2;
    } cases[] = {
        {"crossing", {2, -10, 22, 10}, 2, {6, 8}, {6, -8}},
        {"touching", {10, -10, 30, 10}, 1, {10, 0}, {10, 0}},
        {"apart, though their rectangles overlap",
         {8, 8, 28, 28},
         2,
         {std::sqrt(50), std::sqrt(50)},
         {std::sqrt(50), std::sqrt(50)}},
        {"the same circle", kCircle, 2, {10, 0}, {10, 0}},
        {"rectangles apart", {11, -10, 31, 10}, 0, {}, {}},
    };
    for (const auto& [what, other, count, expected1, expected2] : cases) {
        SCOPED_TRACE(what);
        // Left without a value, because the call has to set the count in every case, also when the
        // rectangles are apart.
        std::uint64_t found;
        TGPoint out1, out2;
        CircleXCircle(kCircle, other, found, out1, out2);
        EXPECT_EQ(found, count);
        ExpectNear(out1, expected1);
        ExpectNear(out2, expected2);
    }
}

TEST(Intersections, TangentsTouchTheCircleAtRightAngles)
{
    const TGPoint centre(3, 4), p(30, -7);
    TGPoint touches[2];
    FindTangentsToCircle(centre, p, 10, touches[0], touches[1]);
    // The two points must differ, or one tangent found twice would pass the checks below.
    EXPECT_GT(LineLength(touches[0], touches[1]), 10);
    for (const TGPoint& touch : touches) {
        EXPECT_NEAR(LineLength(centre, touch), 10, 1e-9);
        EXPECT_NEAR((touch - centre).Dot(touch - p), 0, 1e-9);
    }
    // From a point inside the circle there is no tangent. The result is then the point of the
    // circle in that direction: (3, 4) moved by 10 toward (3, 5).
    FindTangentsToCircle(centre, {3, 5}, 10, touches[0], touches[1]);
    ExpectNear(touches[0], {3, 14});
    // A point in the centre gives no direction, and the result must still be a usable point.
    FindTangentsToCircle(centre, centre, 0, touches[0], touches[1]);
    ExpectNear(touches[0], centre);
}

TEST(Intersections, PolygonsCrossInBothTheirSegments)
{
    // Turns each record into crossing point and segment numbers, which can be compared in one go.
    const auto segments = [](const TGPolygonRef& a, const TGPolygonRef& b) {
        std::vector<std::array<double, 4>> found;
        for (const PolyCombRec& record : PolyXPoly(a, b))
            found.push_back({record.crossPt.h, record.crossPt.v, double(record.segA), double(record.segB)});
        return found;
    };
    using testing::ElementsAre;
    using testing::UnorderedElementsAre;
    const TGPolygonRef first = Square(0, 0, 2), second = Square(1, 1, 2);
    // A rectangle's sides count from 0 at the top, clockwise on the page. So (2, 1) is where the
    // right side of the first square, 1, meets the top of the second, 0.
    const std::array<double, 4> upper{2, 1, 1, 0}, lower{1, 2, 2, 3};
    EXPECT_THAT(segments(first, second), UnorderedElementsAre(upper, lower));
    // The indices name the right segments, whichever polygon is longer.
    const TGPolygonRef line(std::vector<TGPoint>{{1.5, -1}, {1.5, 1}});
    EXPECT_THAT(segments(first, line), ElementsAre(std::array<double, 4>{1.5, 0, 0, 0}));
    // The line only ends on the square's top side, at (1.5, 1), and that counts as a crossing.
    EXPECT_THAT(segments(line, second), ElementsAre(std::array<double, 4>{1.5, 1, 0, 0}));
    // With the flag set, a polygon is also tested against itself. The corners where neighbouring
    // sides meet are not reported.
    EXPECT_TRUE(PolyXPoly(first, Square(5, 5, 1), true).empty());

    TGPolygonRef bowTie(std::vector<TGPoint>{{0, 0}, {10, 10}, {10, 0}, {0, 10}, {0, 0}});
    const std::vector<PolyCombRec> own = PolyXPoly(bowTie, Square(50, 50, 1), true);
    // A crossing of a polygon with itself is recorded once for each of the two segments, here 0
    // and 2, with -1 in place of a segment of the other polygon.
    ASSERT_EQ(own.size(), 2u);
    EXPECT_EQ(own[0].crossPt, TGPoint(5, 5));
    EXPECT_EQ(own[0].segA, 0);
    EXPECT_EQ(own[1].segA, 2);
    EXPECT_EQ(own[0].segB, -1);
}

TEST(Intersections, PointsAreSortedAlongALine)
{
    std::vector<TGPoint> points{{1, 0}, {5, 9}, {3, 2}, {4, 1}};
    // Sorting goes by the coordinate in which the line is longer, in the line's direction. This
    // line runs 10 to the left and 5 down, so h decreases; the one below is steeper, so v
    // increases and (4, 1) comes before (3, 2).
    SortLinePts({10, 0}, {0, 5}, points);
    EXPECT_THAT(points, testing::ElementsAre(TGPoint(5, 9), TGPoint(4, 1), TGPoint(3, 2), TGPoint(1, 0)));
    SortLinePts({0, 0}, {1, 5}, points);
    EXPECT_THAT(points, testing::ElementsAre(TGPoint(1, 0), TGPoint(4, 1), TGPoint(3, 2), TGPoint(5, 9)));
}
