/*
 * Covers the index arithmetic of Bézier polygons, the iterators that hand out their curve
 * segments, and the flattening of Bézier and smooth polygons into plain points. Indices count
 * points from 0, three to a node, while segments count from 1. The iterators are driven until they
 * return false, and the flattening functions are checked by their ends, bounds and number of
 * points. Most Bézier tests share one arch, so a test that changes points must copy it first.
 */
#include "Tessagramdb/Geometry/CurveSegments.h"
#include "Tessagramdb/Geometry/BezierNodes.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using testing::ElementsAre;

namespace {

/// Two nodes, at (0, 0) and (100, 0), with a curve above them.
const TGPolygonRef kArch(std::vector<TGPoint>{{0, 0}, {0, 0}, {0, -50}, {100, -50}, {100, 0}, {100, 0}});

} // namespace

TEST(BezierNodes, PointsComeInThrees)
{
    // Nodes have the indices 3k + 1, and a handle belongs to the node in its group of three. A
    // handle in counts for the segment that ends in its node, a node and its handle out for the
    // one that starts there: index 3 gives segment 1, index 4 gives 2. Index 0 has no segment
    // before it and gives 1.
    const struct
    {
        int index;
        bool isNode;
        int node, segment;
    } cases[] = {{0, false, 1, 1}, {1, true, 1, 1}, {2, false, 1, 1},
                 {3, false, 4, 1}, {4, true, 4, 2}, {5, false, 4, 2}};
    for (const auto& [index, isNode, node, segment] : cases) {
        EXPECT_EQ(IsMainNode(index), isNode) << index;
        EXPECT_EQ(MainNode(index), node) << index;
        EXPECT_EQ(BezSegNum(index), segment) << index;
    }
    // -2 is 3 * -1 + 1, but in C++ -2 % 3 is -2, so a plain comparison of the remainder with 1
    // would miss it.
    EXPECT_TRUE(IsMainNode(-2));
    EXPECT_EQ(LastBezSegment(kArch), 1);

    // SyncFstLst writes the first node with its handles over the last three points. It does so in
    // place even through a const reference, hence the copy.
    const TGPolygonRef polygon = kArch.Copy();
    SyncFstLst(polygon);
    EXPECT_THAT(polygon.Vertices(), ElementsAre(TGPoint(0, 0), TGPoint(0, 0), TGPoint(0, -50), TGPoint(0, 0),
                                                TGPoint(0, 0), TGPoint(0, -50)));
}

TEST(BezierNodes, HandlesStayOpposite)
{
    TGPoint opposite;
    // Mirrors the second point at the first: (10, 10) - (3, 4) = (7, 6).
    FstCoLinearPt({10, 10}, {13, 14}, opposite);
    EXPECT_EQ(opposite, TGPoint(7, 6));
    opposite = {10, 20};
    // Here the handle only turns and keeps its length of 10. The direction away from (13, 14) is
    // (-0.6, -0.8), which leads to (4, 2).
    PivotPt({10, 10}, {13, 14}, opposite);
    EXPECT_NEAR(opposite.h, 4, 1e-12);
    EXPECT_NEAR(opposite.v, 2, 1e-12);
}

TEST(BezierNodes, AClickFindsTheNodeBeforeItsHandle)
{
    int index = -1;
    // The node and its handle in both lie at (0, 0), so the flag decides which of them is found.
    // The click is about 2.24 units away, which is within four pixels at scale 1 but not at scale
    // 4.
    EXPECT_TRUE(SearchPt({2, 1}, kArch, index, false, 1));
    EXPECT_EQ(index, 1);
    EXPECT_TRUE(SearchPt({2, 1}, kArch, index, true, 1));
    EXPECT_EQ(index, 0);
    EXPECT_TRUE(SearchPt({0, -47}, kArch, index, false, 1));
    EXPECT_EQ(index, 2);
    EXPECT_FALSE(SearchPt({2, 1}, kArch, index, false, 4)) << "four pixels are one unit now";
    EXPECT_FALSE(SearchPt({0, 0}, TGPolygonRef(), index, false, 1));
}

TEST(CurveSegments, ABezierPolygonHandsOutItsSegmentsBothWays)
{
    const TGPolygonRef polygon(
        std::vector<TGPoint>{{0, 0}, {0, 0}, {1, 1}, {2, 2}, {3, 3}, {4, 4}, {5, 5}, {6, 6}, {6, 6}});
    const TGBezier first({0, 0}, {1, 1}, {2, 2}, {3, 3}), second({3, 3}, {4, 4}, {5, 5}, {6, 6});
    CBezierIterator segments(polygon);
    TGBezier segment;
    ASSERT_TRUE(segments.Next(segment));
    EXPECT_EQ(segment, first);
    ASSERT_TRUE(segments.Next(segment));
    EXPECT_EQ(segment, second);
    EXPECT_FALSE(segments.Next(segment));
    // After a reset, Prev starts with the last segment, just as Next starts with the first.
    segments.Reset();
    ASSERT_TRUE(segments.Prev(segment));
    EXPECT_EQ(segment, second);
    ASSERT_TRUE(segments.Prev(segment));
    EXPECT_EQ(segment, first);
    EXPECT_FALSE(segments.Prev(segment));
    segments.Reset(TGPolygonRef());
    EXPECT_FALSE(segments.Next(segment));
}

TEST(CurveSegments, ASmoothPolygonPassesTheMiddlesOfItsSides)
{
    const TGPolygonRef corners(std::vector<TGPoint>{{0, 0}, {10, 0}, {10, 10}, {0, 10}, {0, 0}});
    using Ends = std::array<TGPoint, 3>;
    // Collects start, control point and end of each segment in the order in which the iterator
    // gives them.
    const auto all = [&](bool closed) {
        std::vector<Ends> found;
        CBSplineIterator segments(corners, closed);
        for (TGBSpline segment; segments.Next(segment);) {
            Ends ends;
            segment.Get(ends[0], ends[1], ends[2]);
            found.push_back(ends);
        }
        return found;
    };
    // A closed polygon starts and ends in the middle of its first side, (5, 0), with the corners
    // as control points. An open one starts and ends in its own end points.
    const TGPoint top(5, 0), right(10, 5), bottom(5, 10), left(0, 5);
    const TGPoint topRight(10, 0), bottomRight(10, 10), bottomLeft(0, 10), start(0, 0);
    EXPECT_THAT(all(true), ElementsAre(Ends{top, topRight, right}, Ends{right, bottomRight, bottom},
                                       Ends{bottom, bottomLeft, left}, Ends{left, bottomLeft, left},
                                       Ends{left, start, top}));
    EXPECT_THAT(all(false), ElementsAre(Ends{start, topRight, right}, Ends{right, bottomRight, bottom},
                                        Ends{bottom, bottomLeft, start}, Ends{start, bottomLeft, start},
                                        Ends{start, bottomLeft, start}));
}

TEST(CurveSegments, BezierPolygonsFlattenWithinTheTolerance)
{
    // BPoly gets its own tolerance, but the common one of TGBezier must be the same after the
    // calls as before.
    const double error = TGBezier::CurveError();
    const TGPolygonRef flat = BPoly(kArch, 0.1);
    EXPECT_EQ(flat.front(), TGPoint(0, 0));
    EXPECT_EQ(flat.back(), TGPoint(100, 0));
    // At its middle the arch reaches three quarters of the height of its handles: 0.75 * -50 =
    // -37.5.
    EXPECT_NEAR(flat.Bounds().top, -37.5, 1e-9);
    EXPECT_GT(flat.size(), BPoly(kArch, 5).size());
    EXPECT_EQ(TGBezier::CurveError(), error);

    // A single node has no segment; what remains is the node without its handles.
    EXPECT_EQ(BPoly(TGPolygonRef(std::vector<TGPoint>{{1, 1}, {2, 2}, {3, 3}}), 1).Vertices(),
              std::vector<TGPoint>{TGPoint(2, 2)});
}

TEST(CurveSegments, SmoothPolygonsFlatten)
{
    const std::vector<TGPoint> corners{{0, 0}, {10, 0}, {10, 10}, {0, 10}, {0, 0}};
    const TGPolygonRef closed = SPoly(TGPolygonRef(corners), true, 0.01);
    EXPECT_EQ(closed.front(), TGPoint(5, 0));
    EXPECT_EQ(closed.back(), TGPoint(5, 0));
    // The curve touches each side of the square in its middle, so the bounds are those of the
    // corners although it cuts them off.
    EXPECT_EQ(closed.Bounds(), TGRect(0, 0, 10, 10));
    EXPECT_GT(closed.size(), 9);

    const TGPolygonRef open =
        SPoly(TGPolygonRef(std::vector<TGPoint>{{0, 0}, {10, 0}, {10, 10}}), false, 0.01);
    EXPECT_EQ(open.front(), TGPoint(0, 0));
    EXPECT_EQ(open.back(), TGPoint(10, 10));

    // Two control points are a line, which stays a line.
    const std::vector<TGPoint> line{{0, 0}, {10, 3}};
    EXPECT_EQ(SPoly(TGPolygonRef(line), false, 0.01).Vertices(), line);
}
