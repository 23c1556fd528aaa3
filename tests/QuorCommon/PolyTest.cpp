/*
 * Edits, measures and cuts polygons, mostly with a closed square of perimeter 40 and an open path
 * of length 20. Positions t are fractions of that length, and whether the closing edge counts
 * decides many of the results.
 */
#include "QuorCommon/TGMatrix3x3.h"
#include "QuorCommon/TGPoly.h"
#include "QuorCommon/TGPolygonRef.h"

#include <gtest/gtest.h>

namespace {

TGPoly Open(const std::vector<TGPoint>& points)
{
    TGPoly polygon(points);
    // A polygon made from points starts out closed, so it has to be opened explicitly.
    polygon.Close(false);
    return polygon;
}

using Points = std::vector<TGPoint>;

const TGPoly square(TGRect(0, 0, 10, 10));
const TGPoly path = Open({{0, 0}, {10, 0}, {10, 10}});

} // namespace

TEST(Poly, BoundsFollowEveryChange)
{
    TGPoly polygon = Open({{0, 0}, {5, 5}});
    EXPECT_EQ(polygon.Bounds(), TGRect(0, 0, 5, 5));
    polygon.Append({9, 5});
    EXPECT_EQ(polygon.Bounds(), TGRect(0, 0, 9, 5));
    polygon.SetPt(0, {1, 1});
    // Bounds are requested between changes so that a stale rectangle would show. Moving a corner
    // inwards must also shrink them.
    EXPECT_EQ(polygon.Bounds(), TGRect(1, 1, 9, 5));
    polygon.Offset({1, 0});
    EXPECT_EQ(polygon.Bounds(), TGRect(2, 1, 10, 5));
    polygon.Clear();
    EXPECT_TRUE(polygon.Bounds().Null());
}

TEST(Poly, AppendUniqueDropsExactRepeatsOnly)
{
    TGPoly polygon;
    for (const TGPoint& point : Points{{1, 1}, {1, 1}, {1, 1.0000001}})
        polygon.AppendUnique(point);
    EXPECT_EQ(polygon.size(), 2);
}

TEST(Poly, ConvertsToASharedPolygonAndBack)
{
    const TGPolygonRef shared = TGPoly(Points{{0, 0}, {5, 0}, {5, 5}});
    EXPECT_TRUE(shared.Closed());
    // The shared form stores the closing point, so three vertices become four. An open polygon
    // gets no extra one.
    EXPECT_EQ(shared.Vertices(), (Points{{0, 0}, {5, 0}, {5, 5}, {0, 0}}));
    const TGPoly back(shared);
    EXPECT_EQ(back.size(), 4);
    EXPECT_EQ(TGPolygonRef(back).size(), 4); // the closing point is not added twice
    EXPECT_EQ(TGPolygonRef(path).size(), 3);
}

TEST(Poly, ContainsByTheEvenOddRule)
{
    const TGPoly bowTie(Points{{0, 0}, {10, 10}, {10, 0}, {0, 10}});
    const struct
    {
        TGPoint point;
        // (5, 2) lies in the gap of the bow tie, whose two triangles meet at (5, 5). A point on
        // the edge v = 10 counts as outside.
        bool inSquare, inBowTie;
    } cases[] = {{{5, 2}, true, false},
                 {{2, 5}, true, true},
                 {{8, 5}, true, true},
                 {{5, 10}, false, false},
                 {{11, 5}, false, false}};
    for (const auto& c : cases) {
        EXPECT_EQ(square.Contains(c.point), c.inSquare) << c.point.h << ' ' << c.point.v;
        EXPECT_EQ(bowTie.Contains(c.point), c.inBowTie) << c.point.h << ' ' << c.point.v;
    }
    EXPECT_TRUE(square.Contains(TGPoly(TGRect(1, 1, 9, 9))));
    EXPECT_FALSE(square.Contains(TGPoly(TGRect(1, 1, 11, 9))));
    EXPECT_TRUE(square.Intersects(TGPoly(TGRect(1, 1, 11, 9))));
    // Intersects asks whether the outlines cross, so a polygon wholly inside gives false; Contains
    // covers that case.
    EXPECT_FALSE(square.Intersects(TGPoly(TGRect(1, 1, 9, 9))));

    TGPoly reversed = square;
    reversed.Reverse();
    EXPECT_NE(square.Direction(), reversed.Direction());
}

TEST(Poly, MeasuresAlongItsPath)
{
    EXPECT_EQ(square.Length(), 40);
    EXPECT_EQ(path.Length(), 20);
    EXPECT_EQ(square.LastEdge(), 3);
    EXPECT_EQ(path.LastEdge(), 1);

    TGPoly::LengthTable table;
    TGPoly::BuildLTable(square, table);
    const struct
    {
        double t;
        // Passing a table, even a null one, leaves out the closing edge, so the length is 30
        // instead of 40. For t = 0.875 that is 26.25 units, or 6.25 along the third edge, giving h
        // = 3.75.
        TGPoint closed, open;
    } cases[] = {
        {0, {0, 0}, {0, 0}}, {0.5, {10, 10}, {10, 5}}, {0.875, {0, 5}, {3.75, 10}}, {1, {0, 0}, {0, 10}}};
    for (const auto& c : cases) {
        EXPECT_EQ(square.TPt(c.t), c.closed) << c.t;
        EXPECT_EQ(square.TPt(c.t, &table), c.open) << c.t;
        EXPECT_EQ(square.TPt(c.t, nullptr), c.open) << c.t;
    }
    EXPECT_EQ(square.FindTValue({-1, 5}), 0.875);
    // The nearest point is (10, 5), 15 of 20 units along.
    EXPECT_EQ(path.FindTValue({12, 5}), 0.75);

    TGPoly distributed = path;
    distributed.DistributePoints(5, nullptr);
    EXPECT_EQ(distributed, Open({{0, 0}, {5, 0}, {10, 0}, {10, 5}, {10, 10}}));
}

TEST(Poly, TrimsItsEnds)
{
    const struct
    {
        // 15 from the start uses up the first edge of 10 and takes 5 from the second. Trimming the
        // full length of 20, or a negative distance, changes nothing.
        double distance;
        bool atStart;
        Points trimmed;
    } cases[] = {
        {5, true, {{5, 0}, {10, 0}, {10, 10}}},
        {15, true, {{10, 5}, {10, 10}}},
        {15, false, {{0, 0}, {5, 0}}},
        {20, true, path.Points()},
        {-1, true, path.Points()},
    };
    for (const auto& c : cases) {
        TGPoly polygon = path;
        polygon.TrimEnd(c.distance, c.atStart);
        EXPECT_EQ(polygon.Points(), c.trimmed) << c.distance;
    }
}

TEST(Poly, DividesIntoParts)
{
    const struct
    {
        TGPoly polygon;
        double t0, t1;
        // On the open path, 0.25 to 0.75 removes units 5 to 15 and leaves two ends; swapped values
        // keep that middle instead. The closed square leaves one piece, joined through its start
        // point, and b stays empty.
        Points a, b;
    } cases[] = {
        {path, 0.25, 0.75, {{0, 0}, {5, 0}}, {{10, 5}, {10, 10}}},
        {path, 0.75, 0.25, {{5, 0}, {10, 0}, {10, 5}}, {}},
        {square, 0.125, 0.375, {{10, 5}, {10, 10}, {0, 10}, {0, 0}, {5, 0}}, {}},
        // Both on the closing edge: the result runs once around the whole outline, and not back.
        {square, 0.875, 0.875, {{0, 5}, {0, 0}, {10, 0}, {10, 10}, {0, 10}, {0, 5}}, {}},
    };
    for (const auto& c : cases) {
        TGPoly a, b;
        c.polygon.RemoveTRange(c.t0, c.t1, a, b);
        EXPECT_EQ(a.Points(), c.a) << &c - cases;
        EXPECT_EQ(b.Points(), c.b) << &c - cases;
    }
    TGPoly a, b;
    EXPECT_EQ(Open({{0, 0}, {0, 8}}).Divide(0.25, a, b), TGPoint(0, 2));
    // The second part begins at the cut, a quarter of 8 units along, so both parts share that
    // point.
    EXPECT_EQ(b, Open({{0, 2}, {0, 8}}));
}
