/*
 * Takes 50,000 values from a SlabMemory, gives back every third and takes those again, then checks
 * that each value still holds its own index, so that blocks which overlap or are handed out twice
 * show up as wrong content.
 */
#include "Platform/SlabMemory.h"

#include <gtest/gtest.h>

#include <array>
#include <vector>

namespace {

using Value = std::array<std::size_t, 23>;

} // namespace

TEST(SlabMemory, KeepsEveryValueWhileOthersComeAndGo)
{
    Platform::SlabMemory memory(sizeof(Value));
    std::vector<Value*> values(50'000); // enough for several slabs
    const auto take = [&](std::size_t from, std::size_t step) {
        for (std::size_t k = from; k < values.size(); k += step)
            (values[k] = new (memory.Take()) Value)->fill(k);
    };
    const auto giveBack = [&](std::size_t from, std::size_t step) {
        for (std::size_t k = from; k < values.size(); k += step)
            memory.GiveBack(values[k]);
    };
    take(0, 1);
    giveBack(0, 3);
    take(0, 3);
    for (std::size_t k = 0; k < values.size(); ++k) {
        Value expected;
        expected.fill(k);
        ASSERT_EQ(*values[k], expected) << k;
    }
    // Returns each block once before the memory goes. The values need no destructor call, being
    // arrays of plain numbers.
    giveBack(0, 1);
}
