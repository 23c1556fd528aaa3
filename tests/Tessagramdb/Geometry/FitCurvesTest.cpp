/*
 * Checks the fitting of cubic curves to traced points and the helpers that prepare or thin such
 * traces. A fit returns a flat list with four points for each cubic, so neighbouring cubics repeat
 * their common end; DataListToFPoly turns that list into a Bézier polygon. The other tests find
 * places by length along a polygon, spread or drop points in place, and thin traces within a
 * tolerance. Repeated points, empty input and closed loops appear throughout as edge cases.
 */
#include "Tessagramdb/Geometry/FitCurves.h"

#include "QuorCommon/TGBezier.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <cmath>

using testing::ElementsAre;

namespace {

// Points one unit apart on a sine of height 50, with a period of about 126 points.
std::vector<TGPoint> Wave(int count)
{
    std::vector<TGPoint> points;
    for (int i = 0; i < count; ++i)
        points.emplace_back(i, 50 * std::sin(i * 0.05));
    return points;
}

} // namespace

TEST(FitCurves, TwoPointsGiveOneStraightCubic)
{
    // Two points determine no bend, so the handles lie at the thirds of the line between them.
    EXPECT_THAT(FitCurve(std::vector<TGPoint>{{0, 0}, {9, 0}}, 1),
                ElementsAre(TGPoint(0, 0), TGPoint(3, 0), TGPoint(6, 0), TGPoint(9, 0)));
}

TEST(FitCurves, FollowTheTracedPoints)
{
    const std::vector<TGPoint> points = Wave(300);
    for (const double error : {0.5, 4.0}) {
        const std::vector<TGPoint> cubics = FitCurve(points, error);
        ASSERT_EQ(cubics.size() % 4, 0u);
        EXPECT_LT(cubics.size(), 100u);
        EXPECT_EQ(cubics.front(), points.front());
        EXPECT_EQ(cubics.back(), points.back());
        for (const TGPoint& point : points) {
            double nearest = 1e9;
            for (std::size_t i = 0; i < cubics.size(); i += 4) {
                const TGBezier curve(cubics[i], cubics[i + 1], cubics[i + 2], cubics[i + 3]);
                nearest =
                    std::min(nearest, LineLength(curve.TPt(curve.FindTValue(point, 0.001, 0, 1)), point));
            }
            // The error is a squared distance: a value of 4 allows the curve to pass 2 units from
            // a point.
            EXPECT_LT(nearest * nearest, error);
        }
    }
}

TEST(FitCurves, StayNearATremblingTraceBetweenItsPointsToo)
{
    // A cubic stays within the hull of its four points, so handles near the trace keep the whole
    // curve near it, also between the traced points where the error is not measured.
    for (const TGPoint& control : FitCurve(std::vector<TGPoint>{{6, 0}, {2, 7}, {3, 7}, {1, 9}, {2, 8}}, 0.5))
        EXPECT_LT(LineLength(control, {3, 5}), 20);
}

TEST(FitCurves, EndWhateverThePoints)
{
    const TGPoint p(5, 5);
    EXPECT_TRUE(FitCurve({}, 1).empty());
    EXPECT_THAT(FitCurve(std::vector<TGPoint>(50, p), 1), ElementsAre(p, p, p, p));

    // Back and forth, with repeated points.
    std::vector<TGPoint> back;
    for (int i = 0; i < 1000; ++i)
        back.emplace_back((i / 2) % 7, (i / 3) % 2);
    // With an error of 0 the fit must still come to an end, and no division by a zero length may
    // leave infinite or undefined points.
    for (const TGPoint& point : FitCurve(back, 0))
        ASSERT_TRUE(std::isfinite(point.h) && std::isfinite(point.v));
}

TEST(FitCurves, BecomeABezierPolygon)
{
    const std::vector<TGPoint> cubics{{0, 0}, {1, 0}, {2, 0}, {3, 0}, {3, 0}, {4, 0}, {5, 0}, {6, 0}};
    // The common end (3, 0) is stored once, and the two outer nodes get handles that lie on them:
    // 8 - 1 + 2 = 9 points.
    EXPECT_THAT(DataListToFPoly(cubics).Vertices(),
                ElementsAre(TGPoint(0, 0), TGPoint(0, 0), TGPoint(1, 0), TGPoint(2, 0), TGPoint(3, 0),
                            TGPoint(4, 0), TGPoint(5, 0), TGPoint(6, 0), TGPoint(6, 0)));
    EXPECT_EQ(DataListToFPoly({}).size(), 0);
    EXPECT_EQ(FitBezierToPoly(TGPolygonRef(Wave(300)), 0.5).size() % 3, 0);
}

TEST(FitCurves, FindPlacesByLength)
{
    // With a repeated vertex.
    const TGPolygonRef polygon(std::vector<TGPoint>{{0, 0}, {6, 0}, {6, 0}, {6, 4}});
    // The length is 10, so t = 0.8 is 8 units along: 6 on the first side and 2 on the last. The
    // repeated vertex makes a side without length, which must be passed over.
    const struct
    {
        double t;
        TGPoint point;
    } cases[] = {{0, {0, 0}}, {0.3, {3, 0}}, {0.6, {6, 0}}, {0.8, {6, 2}}, {1, {6, 4}}};
    for (const auto& [t, point] : cases)
        EXPECT_EQ(GetTPoint(t, polygon), point) << t;

    // Changes the points in place and keeps their number and both ends. The third point lies 20 /
    // 3 along, which is 2 / 3 down the last side.
    DistributePolyPtsEvenly(polygon);
    ASSERT_EQ(polygon.size(), 4);
    EXPECT_EQ(polygon.GetPoint(0), TGPoint(0, 0));
    EXPECT_NEAR(polygon.GetPoint(1).h, 10.0 / 3, 1e-12);
    EXPECT_NEAR(polygon.GetPoint(2).v, 2.0 / 3, 1e-12);
    EXPECT_EQ(polygon.GetPoint(3), TGPoint(6, 4));
}

TEST(FitCurves, NearNeighboursAreDropped)
{
    const TGPolygonRef polygon(std::vector<TGPoint>{{0, 0}, {0.5, 0}, {0.9, 0}, {5, 0}, {5, 0.2}});
    RemoveEqualPolyPts(polygon, 0);
    EXPECT_EQ(polygon.size(), 5);
    RemoveEqualPolyPts(polygon, 1);
    // Of two near neighbours the later one stays, so the last point survives and the first one may
    // not.
    EXPECT_THAT(polygon.Vertices(), ElementsAre(TGPoint(0.9, 0), TGPoint(5, 0.2)));
}

TEST(FitCurves, TracesAreThinned)
{
    const std::vector<TGPoint> corner{{0, 0}, {1, 0.1}, {2, 0}, {10, 0}, {10, 5}, {10.1, 7}, {10, 10}};
    // The corner (10, 0) is about 7.07 from the line between the ends and is kept; the small bumps
    // of 0.1 are dropped.
    EXPECT_THAT(DouglasPeucker(corner, 0.5), ElementsAre(TGPoint(0, 0), TGPoint(10, 0), TGPoint(10, 10)));
    EXPECT_THAT(DouglasPeucker_(corner, 0.5),
                ElementsAre(TGPoint(0, 0), TGPoint(2, 0), TGPoint(10, 0), TGPoint(10, 10)));
    EXPECT_THAT(ThinPoly(TGPolygonRef(corner), 0.5).Vertices(),
                ElementsAre(TGPoint(0, 0), TGPoint(10, 0), TGPoint(10, 10)));

    const std::vector<TGPoint> loop{{0, 0}, {5, 1}, {9, 0}, {5, -1}, {0, 0}};
    // Both ends are the same point, so there is no line to measure from; (9, 0) is farthest from
    // that point and is kept.
    EXPECT_THAT(DouglasPeucker(loop, 2), ElementsAre(TGPoint(0, 0), TGPoint(9, 0), TGPoint(0, 0)));
    EXPECT_EQ(ThinPoly(TGPolygonRef(loop), 2).Vertices(), loop) << "a shape does not become a line";

    // The result still passes close to every point.
    const std::vector<TGPoint> wave = Wave(5000);
    const std::vector<TGPoint> thinned = DouglasPeucker(wave, 0.5);
    EXPECT_LT(thinned.size(), wave.size() / 5);
    std::size_t side = 1;
    for (const TGPoint& point : wave) {
        // Both lists run from left to right, so one walk finds the side for each point. It stays
        // in range because the last traced point is also the last thinned one.
        while (thinned[side].h < point.h)
            ++side;
        EXPECT_LE(PerpendicularDistance(point, thinned[side - 1], thinned[side]), 0.5);
    }
}
