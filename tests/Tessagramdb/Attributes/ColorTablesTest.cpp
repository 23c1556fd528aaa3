/*
 * Checks how a shared colour table gives out indices: a colour close enough to one it holds gets
 * that entry's index instead of a new one.
 */
#include "Tessagramdb/Attributes/Tables/ColorTables.h"

#include <gtest/gtest.h>

using Platform::Color;

TEST(ColorTables, ColoursAreFoundByLooks)
{
    const auto table = std::make_shared<SharedResourceTable<TGColor>>();
    quint16 index = 99;
    AddColor(Color(1, 0, 0), index, table);
    AddColor(Color(0, 0, 1), index, table);
    EXPECT_EQ(index, 1);
    AddColor(Color(0.98, 0.02, 0, 0.5), index, table);
    EXPECT_EQ(index, 0) << "nobody would tell them apart";
    EXPECT_EQ(table->size(), 2u);
    // Red lower by 2048 of 65535 steps misses entry 0, yet index still moves from 0 to 1.
    EXPECT_FALSE(ColorExists(Color(1 - 2048.0 / 65535, 0, 0), index, table));
    EXPECT_EQ(index, 1);

    EXPECT_EQ(FindColorIndex(TGSharedResource<TGColor>(TGColor(Color(0.2, 0.2, 0.4))), table), 1u);
    EXPECT_EQ(GetColorFromPalette(1000, table), (*table)[1]);
    EXPECT_EQ(GetColorFromPalette(0, nullptr), kBlackColor());
}
