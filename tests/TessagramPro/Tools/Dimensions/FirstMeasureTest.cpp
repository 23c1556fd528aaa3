// Must run as a separate program, since settings stay changed after another test has changed them.

#include "Tessagram/Application/Commands.h"
#include "TessagramPro/DimensionScenario.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"

namespace {

struct FirstMeasure : DimensionScenario
{
    FirstMeasure() : DimensionScenario(false) {}

    // Values are read before Undo removes the dimension, so the next call finds the drawing
    // without it.
    QStringList ValuesOf(const char* tool, const std::vector<TGPoint>& points)
    {
        ChooseNamed(tool);
        ClickThrough(points);
        const QStringList values = Values();
        Undo();
        return values;
    }
};

} // namespace

TEST_F(FirstMeasure, IsThatOfTheDrawingUntilSomebodyChangesIt)
{
    // One metre at scale 100, that is 1 cm on paper: 72 units are 2.54 cm.
    constexpr double kMetre = 72 / 2.54;
    const std::vector<TGPoint> line{{100, 100}, {100 + 3 * kMetre, 100}};
    db->SetEffectiveScale(1);
    EXPECT_EQ(ValuesOf("Dual Dimension, Line", {{100, 100}, {181, 100}}),
              (QStringList{"1 1/8\"", "[28.58]"}));
    db->SetEffectiveScale(100);
    EXPECT_TRUE(ValuesOf("Datum", {{300, 3 * kMetre}}).join(u' ').contains("El.-9'-10")) << "in feet";
    for (const DimensionKind kind : {kLinearDimension, kRadiusDimension, kDiameterDimension}) {
        db->ToolSettings().dimDefaults[kind].SetUnits(kMetres);
        db->ToolSettings().dimDefaults[kind].SetAccuracy(2);
    }
    EXPECT_EQ(ValuesOf("Dual Dimension, Line", line), (QStringList{"3", "[9.84']"}));
    EXPECT_TRUE(ValuesOf("Datum", {{300, 3 * kMetre}}).contains("El.-3"));
    EXPECT_EQ(ValuesOf("Dual Dimension, Line", line), (QStringList{"3", "[9.84']"}));

    ChooseNamed("Dual Dimension, Line"); // stays chosen
    player->Do([] { PerformCommand(cmdDrawingSetupUnits); });
    player->Do([] {
        Pick(OpenDialog(), "drawingUnits", "Millimeters");
        OpenDialog().accept();
    });
    // 72 units at scale 100 are 100 inches or 2540 mm. The tool was chosen before the units
    // changed and must already use the new ones.
    ClickThrough({{100, 100}, {172, 100}});
    EXPECT_EQ(Values(), (QStringList{"2540", "[100.00\"]"}));
    Undo();

    // Chosen decimals count only for their unit, also after a restart.
    gDimLineSet.MNbrDecs = 1;
    gDimLineSet.ENbrDecs = 0;
    QVariantMap stored;
    // Writing must come first, as reading takes its values from the map just filled.
    for (const SettingKeys::Direction direction : {SettingKeys::Writing, SettingKeys::Reading}) {
        SettingKeys key(direction, stored);
        LibraryTools().Keys(key);
    }
    // The decimals were set while the drawing was in millimetres. 73 units at scale 100 are 2575.3
    // mm with the 1 decimal chosen; metres keep their own 2 and give 2.58.
    for (const auto& [units, values] :
         {std::pair(kMetres, QStringList{"2.58", "[8.45']"}), {kMillimetres, {"2575.3", "[101\"]"}}}) {
        db->ToolSettings().dimDefaults[kLinearDimension].SetUnits(units);
        // Leaves the dimension tool, so that ValuesOf() chooses it afresh under the new units.
        Choose(selectionToolID);
        EXPECT_EQ(ValuesOf("Dual Dimension, Line", {{100, 100}, {173, 100}}), values);
    }

    // The drawing is still in millimetres here, but a unit chosen in the settings wins: 3 m become
    // 300, for the datum as well.
    gDimLineSet.MetChoice = kMetCentimeters;
    gDimLineSet.MNbrDecs = 0;
    gDimLineSet.DualDims = false;
    EXPECT_TRUE(ValuesOf("Datum", {{300, 3 * kMetre}}).contains("El.-300"));
    EXPECT_EQ(ValuesOf("Dual Dimension, Line", line), QStringList("300"));
}
