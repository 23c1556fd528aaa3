/*
 * Checks a polygon handle whose copies refer to the same points, so that a change through one is
 * seen through the others until Copy() separates them. The tests cover closing, bounds,
 * containment, the path kept between calls and the dictionary form. The function that builds paths
 * is shared by the whole class, so the test that installs one also removes it.
 */
#include "QuorCommon/TGPolygonRef.h"

#include <gtest/gtest.h>

#include <QPainterPath>
#include <QVariantMap>

TEST(PolygonRef, HandlesShareOnePolygon)
{
    TGPolygonRef polygon(TGRect(0, 0, 10, 10));
    const TGPolygonRef shared = polygon, copy = polygon.Copy();
    polygon.SetPoint(2, {20, 20});
    EXPECT_EQ(shared.GetPoint(2), TGPoint(20, 20));
    EXPECT_EQ(shared.Bounds(), TGRect(0, 0, 20, 20));
    EXPECT_EQ(copy.GetPoint(2), TGPoint(10, 10));
    EXPECT_EQ(shared, polygon);
    // The copy has the same points as the new polygon and still differs from it: equality asks
    // whether two handles share one polygon, not whether the points match.
    EXPECT_NE(copy, TGPolygonRef(TGRect(0, 0, 10, 10)));

    // The rectangle has points 0 to 4, so 5 is just past the end: writing there is ignored and
    // reading gives a default point.
    polygon.SetPoint(5, {99, 99});
    EXPECT_EQ(polygon.GetPoint(5), TGPoint());
    EXPECT_EQ(polygon.GetPoint(-1), TGPoint());
}

TEST(PolygonRef, ARectangleIsClosedAndRepeatsItsFirstPoint)
{
    const TGPolygonRef polygon(TGRect(0, 0, 10, 20));
    EXPECT_TRUE(polygon.Closed());
    EXPECT_EQ(polygon.Vertices(), (std::vector<TGPoint>{{0, 0}, {10, 0}, {10, 20}, {0, 20}, {0, 0}}));
    EXPECT_EQ(polygon.GeometryEdgeCount(), 3);
    EXPECT_EQ(polygon.EdgeCount(), 3);
    EXPECT_EQ(polygon.GetEdge(1), TGLine({10, 0}, {10, 20}));

    // A quarter turn about the centre (5, 10) takes the corner offset (-5, -10) to (10, -5), hence
    // (15, 5). The tolerance is for the cosine, which is not exactly zero.
    const TGPolygonRef turned(TGRect(0, 0, 10, 20), std::acos(-1) / 2);
    EXPECT_TRUE(EqualTPt(turned.front(), TGPoint(15, 5), 1e-14));
}

TEST(PolygonRef, BoundsOfAnOpenPolygonThatStartsAtTheOriginHoldIt)
{
    const TGPolygonRef polygon(std::vector<TGPoint>{{0, 0}, {100, 50}, {100, 20}});
    EXPECT_EQ(polygon.Bounds(), TGRect(0, 0, 100, 50));
    EXPECT_TRUE(TGPolygonRef().Bounds().Null());
}

TEST(PolygonRef, ClosesWhenItsEndsNearlyMeet)
{
    TGPolygonRef polygon(std::vector<TGPoint>{{0, 0}, {9, 0}, {0, 0.5}});
    // The ends are exactly 0.5 apart, so the tolerance itself no longer counts as closed.
    EXPECT_FALSE(polygon.KindOfClosed(0.5));
    polygon.SetPoint(2, {0, 0.4});
    EXPECT_TRUE(polygon.KindOfClosed(0.5));
    EXPECT_EQ(polygon.CreateOutline().elementCount(), 4);
}

TEST(PolygonRef, ContainsEvenOdd)
{
    const TGPolygonRef square(TGRect(0, 0, 10, 10));
    const struct
    {
        // Left and top edges belong to the square, right and bottom edges do not, so a point on
        // the border of two adjoining squares lies in just one of them.
        TGPoint point;
        bool isInside;
    } cases[] = {{{5, 5}, true},   {{0, 5}, true},   {{10, 5}, false}, {{5, 0}, true},
                 {{5, 10}, false}, {{15, 5}, false}, {{5, -1}, false}};
    for (const auto& c : cases)
        EXPECT_EQ(square.Contains(c.point), c.isInside) << c.point.h << ' ' << c.point.v;
    EXPECT_FALSE(square.Contains(TGRect(5, 5, 15, 15), true));
    EXPECT_TRUE(square.Contains(TGRect(5, 5, 15, 15), false));
    // With no points to test, "all inside" holds and "at least one inside" fails.
    EXPECT_TRUE(square.Contains(TGPolygonRef(), true));
    EXPECT_FALSE(square.Contains(TGPolygonRef(), false));
}

TEST(PolygonRef, KeepsItsPathUntilItChanges)
{
    // Being static, the counter can be used by the lambda without a capture. It is reset because
    // its value outlives a run of the test.
    static int built = 0;
    built = 0;
    TGPolygonRef polygon(TGRect(0, 0, 10, 10));
    EXPECT_TRUE(polygon.GetPath().isEmpty());

    TGPolygonRef::SetBuilPathProc([](TGPolygonRef p) {
        ++built;
        return p.CreateOutline();
    });
    // This builds the first path, so the empty one returned earlier was not kept. Scaling by 1
    // keeps the path, while scaling by 2 and opening the polygon each cost one more build.
    polygon.GetPath();
    polygon.Scale(1);
    EXPECT_EQ(polygon.GetPath().boundingRect(), QRectF(0, 0, 10, 10));
    EXPECT_EQ(built, 1);
    polygon.Scale(2);
    EXPECT_EQ(polygon.GetPath().boundingRect(), QRectF(0, 0, 20, 20));
    polygon.SetClosed(false);
    polygon.GetPath();
    EXPECT_EQ(built, 3);
    TGPolygonRef::SetBuilPathProc(nullptr);
}

TEST(PolygonRef, ReadsItsDictionary)
{
    const TGPolygonRef polygon(TGRect(0.1, 0, 10, 10));
    QVariantMap dictionary = polygon.Dictionary();
    const TGPolygonRef read(dictionary);
    EXPECT_EQ(read.Vertices(), polygon.Vertices());
    EXPECT_TRUE(read.Closed());
    EXPECT_EQ(read.Hash(), polygon.Hash());
    dictionary.remove("closed");
    EXPECT_FALSE(TGPolygonRef(dictionary).Closed());
}
