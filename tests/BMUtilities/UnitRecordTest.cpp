/*
 * Checks the defaults of a unit record, the conversion of old unit codes and the snapping of
 * points to the grid.
 */
#include "BMUtilities/TGUnitRecord.h"

#include <gtest/gtest.h>

TEST(UnitRecord, DefaultsFollowTheSystemOfTheUnits)
{
    const TGUnitRecord metres(kMetres, 3);
    EXPECT_EQ(metres.Units(), kMetres);
    EXPECT_EQ(metres.Accuracy(), 3);
    EXPECT_EQ(metres.AreaUnits(), kSquareMetres);
    EXPECT_DOUBLE_EQ(metres.GridSize().h, 72 / 25.4);
    // Ten times the grid of 72 / 25.4 above.
    EXPECT_DOUBLE_EQ(metres.UnitLength(), 28.346456692913385);

    const TGUnitRecord feet(kFeet, 2);
    EXPECT_EQ(feet.AreaUnits(), kSquareFeet);
    EXPECT_EQ(feet.GridSize().v, 2.25);
    EXPECT_EQ(feet.UnitLength(), 72);
    EXPECT_TRUE(feet.IsDecimal());
}

TEST(UnitRecord, UnitCodesOfOldRecordsAreBroughtUpToDate)
{
    // Codes 3 and 7 become 4 and 8. A negative code hides the units and is stored without its
    // sign, but isn't converted: -3 becomes 3, not 4.
    struct
    {
        int code;
        int stored;
        bool showUnits;
    } const rows[] = {{9, 9, true}, {3, 4, true}, {7, 8, true}, {-3, 3, false}, {-9, 9, false}};
    for (const auto& row : rows) {
        TGUnitRecord units(kInches, 2);
        units.SetUnits(EUnits(row.code));
        EXPECT_EQ(units.Units(), row.stored) << row.code;
        EXPECT_EQ(units.ShowUnits(), row.showUnits) << row.code;
    }
}

TEST(UnitRecord, GridPointsAreCountedFromTheZeroPoint)
{
    TGUnitRecord units(kInches, 2);
    units.SetGridSize({1, 1});
    EXPECT_EQ(units.GridPoint({1.2, -1.2}), TGPoint(1, -1));
    // The distance from the zero point is rounded: 1.2 - 0.5 = 0.7 becomes 1, which gives 1.5.
    units.SetZeroPt({0.5, 0});
    // A grid size of 0 turns snapping off in that direction, so -1.2 stays.
    units.SetGridY(0);
    EXPECT_EQ(units.GridPoint({1.2, -1.2}), TGPoint(1.5, -1.2));
    units.SetGridSnap(false);
    EXPECT_EQ(units.GridPoint({1.2, -1.2}), TGPoint(1.2, -1.2));
}
