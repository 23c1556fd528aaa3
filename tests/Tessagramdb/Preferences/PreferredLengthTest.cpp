/*
 * Follows the preferred corner radius through units, layer scales and typed values. Until a length
 * is typed, it is a round one on paper that depends on the drawing's units; a typed one is fixed
 * in reality. A negative length stands for slots.
 */
#include "Tessagramdb/Preferences/PreferredLength.h"

#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <gtest/gtest.h>

namespace {

constexpr double kMillimetre = 72 / 25.4;

struct CornerOfRectangles : testing::Test
{
    // The active drawing is global, so the destructor clears it before the drawing goes.
    CornerOfRectangles()
    {
        TGUserDefaults::Reset();
        drawing.AddLayer();
        SetActiveDrawingWindow(&drawing);
    }
    ~CornerOfRectangles() override { SetActiveDrawingWindow(nullptr); }

    /// The length in reality, on a layer at this scale.
    double At(double scale)
    {
        drawing.SetEffectiveScale(scale);
        return corner.On(&drawing) * scale;
    }

    TGDB drawing;
    const PreferredLength corner = PREFERRED_LENGTH(RoundRectCornerRadius);
};

TEST_F(CornerOfRectangles, IsRoundInTheUnitsOfTheDrawingAndFitsItsPaper)
{
    drawing.SetDefaultUnits(TGUnitRecord(kInches, 2));
    EXPECT_EQ(At(1), 18);
    EXPECT_EQ(At(4), 72);
    drawing.SetDefaultUnits(TGUnitRecord(kMillimetres, 2));
    // 6 millimetres on paper, times 50. In inches it is 18 points at each scale.
    EXPECT_NEAR(At(50), 300 * kMillimetre, 1e-9);
}

TEST_F(CornerOfRectangles, AfterSlotsIsTheFirstOneAgain)
{
    drawing.SetDefaultUnits(TGUnitRecord(kMillimetres, 2));
    corner.Type(&drawing, -corner.On(&drawing));
    EXPECT_LT(At(1), 0);
    // Changing the sign twice doesn't count as typing: the radius still follows the units.
    corner.Type(&drawing, -corner.On(&drawing));
    EXPECT_NEAR(At(1), 6 * kMillimetre, 1e-9);
    drawing.SetDefaultUnits(TGUnitRecord(kInches, 2));
    EXPECT_EQ(At(1), 18);
}

TEST_F(CornerOfRectangles, OnceTypedIsAsLongOnEveryLayerThoughItIsTheFirstOne)
{
    drawing.SetDefaultUnits(TGUnitRecord(kInches, 2));
    drawing.SetEffectiveScale(10);
    // 18 is what the layer shows already, so it isn't stored; otherwise At(1) would give 180.
    corner.TypeIfNew(&drawing, 18);
    EXPECT_EQ(At(1), 18) << "nobody has typed it";
    corner.Type(&drawing, -18);
    EXPECT_EQ(At(10), -180) << "slots are a choice of their own";
    corner.Type(&drawing, 18);
    EXPECT_EQ(At(1), 18);

    drawing.SetEffectiveScale(10);
    // The same 18 typed without slots before it is a choice: 18 * 10 = 180 in reality, whatever
    // the scale or the units.
    corner.Type(&drawing, corner.On(&drawing));
    drawing.SetDefaultUnits(TGUnitRecord(kMillimetres, 2));
    EXPECT_EQ(At(1), 180);
    EXPECT_EQ(At(50), 180);
}

} // namespace
