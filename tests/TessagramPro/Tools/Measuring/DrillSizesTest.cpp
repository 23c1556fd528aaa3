/*
 * Checks the table of drill sizes: lookups by menu and place, which give 0 for a place or a menu
 * that isn't there, and the order of the entries.
 */
#include "TessagramPro/Tools/Measuring/DrillSizes.h"

#include <gtest/gtest.h>

#include <string>

TEST(DrillSizes, AreFoundByMenuAndPlace)
{
    EXPECT_EQ(GetDrillDia(DrillMenu::medium, 43), 18);
    EXPECT_EQ(GetDrillDia(DrillMenu::large, 56), 72);
    EXPECT_EQ(GetDrillDia(DrillMenu::large, 57), 0);
    EXPECT_EQ(GetDrillDia(DrillMenu(150), 1), 0);
}

TEST(DrillSizes, GrowAndAFractionIsWhatItsNameSays)
{
    // Carried across the menus, so each must begin no smaller than the one before it ends.
    double last = 0;
    for (const DrillMenu menu : {DrillMenu::small, DrillMenu::medium, DrillMenu::large}) {
        for (const DrillSize& size : DrillSizesOf(menu)) {
            EXPECT_GE(size.inches, last) << size.name;
            last = size.inches;
            const std::string name = size.name;
            // std::stod stops at the slash, so 3/8 gives 3 and then 8: 0.375.
            if (const size_t slash = name.find('/'); slash != std::string::npos) {
                EXPECT_NEAR(std::stod(name) / std::stod(name.substr(slash + 1)), size.inches, 6e-5) << name;
            }
        }
    }
}
