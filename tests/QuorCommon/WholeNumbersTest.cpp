/*
 * Checks the range of whole numbers between two doubles, both ends included, where NaN gives an
 * empty range.
 */
#include "QuorCommon/WholeNumbers.h"

#include <gtest/gtest.h>

#include <cmath>

TEST(WholeNumbers, EndAlsoWhereOneMoreIsTheSameNumber)
{
    // Near 1e17 neighbouring doubles are 16 apart, so adding 1 changes nothing and a plain
    // counting loop would never end.
    const struct
    {
        double from, to;
        long count;
    } rows[] = {
        {-1.5, 2, 4}, {2, 2, 1}, {0.1, 0.9, 0}, {3, 1, 0}, {1e17, 1e17 + 64, 1}, {NAN, 1, 0}, {0, NAN, 0},
    };
    for (const auto& row : rows)
        EXPECT_EQ(std::ranges::ssize(WholeNumbers(row.from, row.to)), row.count) << row.from;
    EXPECT_EQ(WholeNumbers(-1.5, 2).front(), -1);
}
