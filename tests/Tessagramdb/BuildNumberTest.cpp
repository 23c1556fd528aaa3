#include "Tessagramdb/BuildNumber.h"

#include <gtest/gtest.h>

TEST(BuildNumber, NamesTheDay)
{
    EXPECT_EQ(BuildNumberOfDate("Nov 19 2026"), 261119);
    EXPECT_EQ(BuildNumberOfDate("Jan  9 2025"), 250109);
    EXPECT_EQ(BuildNumberOfDate("Xyz 19 2026"), 261319);
    EXPECT_EQ(BuildStringOfNumber(261119), "ZK19");
    EXPECT_EQ(BuildStringOfNumber(250109), "YA09");
}
