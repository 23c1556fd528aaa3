/*
 * Checks how paths and Bézier polygons turn into each other. A Bézier polygon holds three points
 * for each node (handle in, node, handle out), so node i lies at index 3 * i + 1. The tests build
 * a path, mostly pass it through one helper that also checks the closed flag, and compare points,
 * lengths or bounds.
 */
#include "Tessagramdb/Geometry/CBezierConvert.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using testing::ElementsAre;

namespace {

std::vector<TGPoint> BezierPoints(const TGPath& path, bool expectClosed)
{
    TGPolygonRef polygon;
    // Starts as the opposite of the expected value, so the check below fails if the conversion
    // leaves the flag unwritten.
    bool closed = !expectClosed;
    PathToTGBezier(path, polygon, closed);
    EXPECT_EQ(closed, expectClosed);
    return polygon.Vertices();
}

} // namespace

TEST(BezierConvert, AnOpenLineHasItsHandlesOnItsNodes)
{
    const TGPoint a(1, 2), b(3, 4);
    TGPath path;
    path.MoveTo(a);
    path.LineTo(b);
    EXPECT_THAT(BezierPoints(path, false), ElementsAre(a, a, a, b, b, b));
}

TEST(BezierConvert, ARectangleComesBackAsItWas)
{
    const TGPolygonRef rectangle(TGRect(0, 0, 20, 10));
    TGPath path;
    FPolyToPath(rectangle, true, path);
    EXPECT_NEAR(path.Length(), 60, 1e-12);
    const std::vector<TGPoint> points = BezierPoints(path, true);
    // Five nodes of three points: the four corners and the first one again at the end.
    ASSERT_EQ(points.size(), 15u);
    for (int i = 0; i < 5; ++i)
        EXPECT_EQ(points[3 * i + 1], rectangle.GetPoint(i));

    TGPath back;
    FPolyBezToPath(TGPolygonRef(points), true, back);
    EXPECT_EQ(back.Length(), path.Length());
    EXPECT_EQ(back.Bounds(), path.Bounds());
}

TEST(BezierConvert, AClosedPolygonLosesNoSide)
{
    TGPath path;
    FPolyToPath(TGPolygonRef(std::vector<TGPoint>{{0, 0}, {3, 0}, {3, 4}}), true, path);
    // The sides are 3, 4 and 5. The last one exists only because the polygon is closed, as its
    // points stop at (3, 4).
    EXPECT_EQ(path.Length(), 12);
    EXPECT_TRUE(path.Closed());
}

TEST(BezierConvert, AClosingCurveKeepsItsHandle)
{
    TGPath path;
    path.MoveTo({0, 0});
    path.LineTo({10, 0});
    path.CurveTo({10, 5}, {0, 5}, {0, 0});
    path.ClosePath();
    const std::vector<TGPoint> points = BezierPoints(path, true);
    ASSERT_EQ(points.size(), 9u);
    EXPECT_EQ(points[0], TGPoint(0, 5)) << "the first node's handle in is the last one's";
    EXPECT_EQ(points[6], TGPoint(0, 5));
}

TEST(BezierConvert, ACurveThatClosesEndsExactlyInItsFirstNode)
{
    TGPath path;
    path.MoveTo({0, 0});
    path.LineTo({10, 0});
    path.CurveTo({10, 5}, {0, 5}, {1e-9, 0});
    path.ClosePath();
    const std::vector<TGPoint> points = BezierPoints(path, true);
    // The curve ends 1e-9 beside the start. That must not add a fourth node: the last of the three
    // takes the exact place of the first.
    ASSERT_EQ(points.size(), 9u);
    EXPECT_EQ(points[7], points[1]);
    EXPECT_EQ(points[8], points[1]);
}

TEST(BezierConvert, SubpathsAreJoined)
{
    const TGPoint a(0, 0), b(1, 0), c(5, 5), d(6, 5);
    TGPath path;
    path.MoveTo(a);
    path.LineTo(b);
    path.MoveTo(c);
    path.LineTo(d);
    EXPECT_THAT(BezierPoints(path, false), ElementsAre(a, a, a, b, b, b, c, c, c, d, d, d));
}
