/*
 * Checks that an untyped wall thickness keeps its size on paper at both scales of the drawing, and
 * that typing turns it into one real thickness for both layers. Thickness multiplies by the scale
 * of each layer to compare real sizes, and the same values must survive saving and opening.
 */
#include "Tessagramdb/Preferences/WallThickness.h"

#include "Harness/SavedDrawing.h"
#include "Tessagramdb/Attributes/Changes/MiscPalSettings.h"

#include <gtest/gtest.h>

namespace {

struct Wall : testing::Test
{
    Wall()
    {
        plan.SetDefaultDrawingScale(50);
        plan.AddLayer();
        plan.SetEffectiveScale(10);
    }

    /// The thickness to the left and to the right in reality, on the layers at 1 : 50 and 1 : 10.
    static std::vector<double> Thickness(TGDB& db)
    {
        std::vector<double> sides;
        // Layer 1 stays current after the loop, so a value typed next counts at 1 : 10.
        for (const unsigned long layer : {0, 1}) {
            db.ChangeCurrentLayer(layer);
            for (const double WallThickness::*side : {&WallThickness::left, &WallThickness::right})
                sides.push_back(std::round(WallThickness::Of(db).*side * db.EffectiveScale() * 1e6) / 1e6);
        }
        return sides;
    }

    TGDB plan;
};

TEST_F(Wall, FitsThePaperUntilSomebodyTypesIt)
{
    EXPECT_EQ(Thickness(plan), (std::vector<double>{225, 225, 45, 45}));
    WallThickness typed = WallThickness::Of(plan);
    // In reality this is 10 * 10 = 100. Typing also fixes the untouched right side, at 4.5 * 10 =
    // 45.
    typed.left = 10;
    typed.Type(plan);
    const std::vector<double> everywhere{100, 45, 100, 45};
    EXPECT_EQ(Thickness(plan), everywhere);
    EXPECT_EQ(Thickness(*SavedAndOpened(plan)), everywhere);
}

TEST_F(Wall, IsRoundInTheUnitsOfTheDrawingUntilSomebodyTypesIt)
{
    const auto leftIn = [this](EUnits units) {
        plan.SetDefaultUnits(TGUnitRecord(units, 2));
        FitFirstWallThickness(plan);
        return WallThickness::Of(plan).left;
    };
    EXPECT_EQ(leftIn(kMillimetres), 1.5 * 72 / 25.4);
    EXPECT_EQ(leftIn(kInches), 4.5);
    // Once typed, the value is no longer fitted to the units: it stays 4.5 instead of about 4.25.
    WallThickness::Of(plan).Type(plan);
    EXPECT_EQ(leftIn(kMillimetres), 4.5);
}

TEST_F(Wall, OfAnOlderDrawingCountsOnTheLayerThatIsCurrentThere)
{
    EXPECT_EQ(Thickness(*SavedAndOpened(plan)), (std::vector<double>{225, 225, 45, 45}));
    plan.ToolSettings().SetLeftOffset(10);
    EXPECT_EQ(Thickness(*SavedAndOpened(plan)), (std::vector<double>{100, 45, 100, 45}));
}

} // namespace
