/*
 * Intersects polygons with rows and lines, and splits outlines that cross themselves. The results
 * are compared in order, so the order of intercepts, pieces and loop points is part of what is
 * checked.
 */
#include "QuorCommon/TGPoly.h"

#include <gtest/gtest.h>

namespace {

using Points = std::vector<TGPoint>;
const TGPoly square(TGRect(0, 0, 10, 10));

} // namespace

TEST(PolyScan, ARowMeetsTheOutlineInEdgeOrder)
{
    const struct
    {
        double v;
        // Intercepts are neither sorted nor unique. At v = 5 the right edge comes first; at v = 0
        // the top edge gives both ends and each side edge adds its corner again.
        Points intercepts;
    } cases[] = {{5, {{10, 5}, {0, 5}}}, {0, {{0, 0}, {10, 0}, {10, 0}, {0, 0}}}, {20, {}}};
    for (const auto& c : cases) {
        Points intercepts;
        square.FindHIntercepts(c.v, intercepts);
        EXPECT_EQ(intercepts, c.intercepts) << c.v;
    }
    TGPoint few[2];
    int count;
    square.FindHIntercepts(0, 1, count, few);
    EXPECT_EQ(count, 2); // both ends of the horizontal edge
    double min = -1, max = -2;
    EXPECT_FALSE(square.FindMinAndMaxIntercepts(20, min, max));
    // A row that misses the polygon leaves min as it was.
    EXPECT_EQ(min, -1);
    EXPECT_TRUE(square.FindMinAndMaxIntercepts(5, min, max));
    EXPECT_EQ(min, 0);
    EXPECT_EQ(max, 10);
}

TEST(PolyScan, ClipsLinesToItsInside)
{
    const TGPoly notched(Points{{0, 0}, {10, 0}, {10, 10}, {5, 2}, {0, 10}});
    const struct
    {
        TGPoly polygon;
        TGLine line;
        // Pieces run towards increasing coordinates, even if the line was drawn the other way. At
        // v = 6 the notch spans 2.5 to 7.5, which splits the line in two.
        std::vector<TGLine> pieces;
    } cases[] = {
        {square, {{15, 5}, {-5, 5}}, {{{0, 5}, {10, 5}}}},
        {square, {{4, 20}, {4, 2}}, {{{4, 2}, {4, 10}}}},
        {square, {{2, 3}, {4, 4}}, {{{2, 3}, {4, 4}}}},
        {square, {{11, 0}, {30, 5}}, {}},
        {notched, {{-1, 6}, {11, 6}}, {{{0, 6}, {2.5, 6}}, {{7.5, 6}, {10, 6}}}},
    };
    for (const auto& c : cases)
        EXPECT_EQ(c.polygon.Clip(c.line), c.pieces) << &c - cases;
}

TEST(PolyScan, SimplifiesIntoLoopsThatDoNotCross)
{
    const struct
    {
        Points outline;
        // The crossing at (5, 5) becomes a vertex visited twice, so the loop touches itself there
        // without crossing.
        std::vector<Points> loops;
    } cases[] = {
        {square.Points(), {{{0, 0}, {10, 0}, {10, 10}, {0, 10}, {0, 0}}}},
        {{{0, 0}, {10, 10}, {10, 0}, {0, 10}},
         {{{0, 0}, {5, 5}, {10, 0}, {10, 10}, {5, 5}, {0, 10}, {0, 0}}}},
    };
    for (const auto& c : cases) {
        std::vector<Points> loops;
        for (const TGPoly& loop : TGPoly(c.outline).Simplify())
            loops.push_back(loop.Points());
        EXPECT_EQ(loops, c.loops);
    }
}
