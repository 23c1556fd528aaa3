/*
 * Builds short lines with round coordinates and compares crossing, hit, distance, trimming and
 * dictionary results with worked values. Most tests run a table of cases through one loop. Points
 * of no length, parallel lines and positions past an end are included because each would otherwise
 * divide by zero or leave the segment.
 */
#include "QuorCommon/TGLine.h"

#include <gtest/gtest.h>

#include <QVariantMap>

TEST(Line, FindsCrossings)
{
    const struct
    {
        const char* name;
        TGLine a, b;
        bool lines, segments;
        TGPoint crossing;
    } cases[] = {
        {"cross", {{0, 0}, {10, 10}}, {{0, 10}, {10, 0}}, true, true, {5, 5}},
        {"upright", {{0.1, -5}, {0.1, 7}}, {{0, 0}, {1, 1}}, true, true, {0.1, 0.1}},
        {"touch", {{0, 0}, {10, 0}}, {{10, 0}, {10, 9}}, true, true, {10, 0}},
        {"apart", {{0, 0}, {1, 1}}, {{0, 10}, {10, 0}}, true, false, {5, 5}},
        {"parallel", {{0, 0}, {10, 10}}, {{0, 1}, {10, 11}}, false, false, {}},
        {"opposite", {{0, 0}, {10, 10}}, {{10, 11}, {0, 1}}, false, false, {}},
        {"no length", {{5, 5}, {5, 5}}, {{0, 10}, {10, 0}}, false, false, {}},
        {"steep, far out",
         {{1e6, 0}, {1e6 + 1e-4, 1000}},
         {{1e6, 1000}, {1e6 + 1e-4, 0}},
         true,
         true,
         {1e6 + 5e-5, 500}},
    };
    for (const auto& c : cases) {
        TGPoint crossing, sectioned;
        EXPECT_EQ(c.a.Intersects(c.b, crossing), c.lines) << c.name;
        EXPECT_EQ(c.a.SegmentsIntersect(c.b, sectioned), c.segments) << c.name;
        EXPECT_TRUE(EqualTPt(crossing, c.crossing, 1e-3)) << c.name << ' ' << crossing.h << ' ' << crossing.v;
        // Both calls store the crossing of the endless lines, so "apart" yields (5, 5) even though
        // SegmentsIntersect returns false. Parallel lines leave (0, 0).
        EXPECT_EQ(crossing, sectioned) << c.name;
    }
    TGPoint exact;
    ASSERT_TRUE(cases[1].a.Intersects(cases[1].b, exact));
    // The crossing takes h from the upright line itself, without rounding error, hence the exact
    // comparison.
    EXPECT_EQ(exact.h, 0.1);
}

TEST(Line, IsHitWithinTheToleranceOfTheSegment)
{
    const TGLine diagonal(TGPoint(0, 0), TGPoint(10, 10)), upright(TGPoint(0, 0), TGPoint(1, 10));
    const struct
    {
        TGLine line;
        TGPoint point;
        // The tolerance is not perpendicular distance: (5, 7.1) is about 1.48 from the diagonal
        // and misses, while (3, 0) is about 2.99 from the steep line and hits.
        bool hit;
    } cases[] = {
        {diagonal, {5, 7}, true},    {diagonal, {5, 7.1}, false}, {diagonal, {12, 12}, true},
        {diagonal, {13, 13}, false}, {upright, {3, 0}, true},
    };
    for (const auto& c : cases)
        EXPECT_EQ(c.line.HitTest(c.point, 2), c.hit) << c.point.h << ' ' << c.point.v;
}

TEST(Line, MeasuresPointsAgainstItself)
{
    const TGLine line(TGPoint(0, 0), TGPoint(10, 0));
    const struct
    {
        TGPoint point;
        // t is clamped to the segment but distance is measured to the endless line: (20, -2) gives
        // t 1 and distance 2. A point on the line counts as side -1.
        double t, distance;
        int side;
    } cases[] = {{{4, 3}, 0.4, 3, 1}, {{20, -2}, 1, 2, -1}, {{-5, 0}, 0, 0, -1}, {{0, 0}, 0, 0, -1}};
    for (const auto& c : cases) {
        EXPECT_EQ(line.FindTValue(c.point), c.t);
        EXPECT_EQ(line.Distance(c.point), c.distance);
        EXPECT_EQ(line.HalfSpace(c.point), c.side);
    }
    EXPECT_EQ(line.PinToLine({20, -2}), TGPoint(10, 0));
    // The tolerance is exclusive: a point exactly 3 away does not divide the line.
    EXPECT_TRUE(line.Divide({4, 3}, 3).empty());
    const std::vector<TGLine> parts = line.Divide({4, 3}, 3.1);
    ASSERT_EQ(parts.size(), 2u);
    EXPECT_EQ(parts[0], TGLine({0, 0}, {4, 0}));
    EXPECT_EQ(parts[1], TGLine({4, 0}, {10, 0}));
}

TEST(Line, TrimsFromEitherEnd)
{
    const struct
    {
        double distance;
        // A negative distance lengthens the line, so -5 at the end moves h from 10 to 15.
        bool atStart;
        TGLine trimmed;
    } cases[] = {{2, true, {{2, 0}, {10, 0}}}, {2, false, {{0, 0}, {8, 0}}}, {-5, false, {{0, 0}, {15, 0}}}};
    for (const auto& c : cases) {
        TGLine line(TGPoint(0, 0), TGPoint(10, 0));
        line.TrimEnd(c.distance, c.atStart);
        EXPECT_EQ(line, c.trimmed);
    }
    const TGLine point(TGPoint(3, 4), TGPoint(3, 4));
    // A line without length has no direction to move along, so its own point comes back.
    EXPECT_EQ(point.CalcPtFromEnd(5, true), point.p1);
}

TEST(Line, TurnsIntoPerpendicularsAndBisectors)
{
    const TGLine line(TGPoint(0, 0), TGPoint(10, 0));
    const TGLine upright = line.Perpendicular();
    EXPECT_TRUE(EqualTPt(upright.p1, TGPoint(5, -5), 1e-14) && EqualTPt(upright.p2, TGPoint(5, 5), 1e-14));
    EXPECT_NEAR(line.BisectorLine({{0, 0}, {0, 3}}).Angle(), std::numbers::pi / 4, 1e-15);
    // Parallel lines have no crossing to start from; the result runs halfway between them, at v =
    // 2.
    EXPECT_EQ(line.BisectorLine({{0, 4}, {9, 4}}), TGLine({0, 2}, {10, 2}));
    EXPECT_EQ(line.DeltaAngle({{0, 0}, {-3, 0}}), std::numbers::pi);
}

TEST(Line, ReadsItsDictionary)
{
    const TGLine line(TGPoint(1, 2), TGPoint(0.1, 4));
    QVariantMap dictionary = line.Dictionary();
    EXPECT_EQ(TGLine(dictionary), line);
    dictionary.remove("a");
    // A missing end reads as (0, 0) and the other end survives.
    EXPECT_EQ(TGLine(dictionary), TGLine({0, 0}, line.p2));
}
