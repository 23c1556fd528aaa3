/*
 * Runs 50 rows of 50 pieces through nested OnAllCores calls and counts atomically, so a lost or
 * repeated piece shows as a count other than 1.
 */
#include "Platform/AllCores.h"

#include <gtest/gtest.h>

#include <atomic>
#include <vector>

TEST(AllCores, DoEachPieceOnceAlsoWhenThePiecesAreSharedOutThemselves)
{
    constexpr int kMany = 50;
    std::vector<std::atomic<int>> done(kMany * kMany);
    Platform::OnAllCores(kMany, [&](int row) {
        Platform::OnAllCores(kMany, [&](int column) { ++done[std::size_t(row * kMany + column)]; });
    });
    for (const std::atomic<int>& times : done)
        EXPECT_EQ(times, 1);
    Platform::OnAllCores(0, [](int) { FAIL(); });
}
