/*
 * Checks that menu choices of units survive conversion to unit records and codes, and where the
 * radius and diameter marks go.
 */
#include "TessagramPro/Tools/Dimensions/DimLineSettings.h"

#include <gtest/gtest.h>

TEST(DimLineSettings, ChoicesBecomeUnitsAndComeBack)
{
    for (short index = 0; index < 5; ++index) {
        aDimLineRec set;
        set.NbrFracs = 3;
        set.SetEngChoice(index);
        EXPECT_EQ(set.GetEngChoiceMenuIndex(), index);
        TGUnitRecord units(kMetres, 0);
        units.SetShowUnits(true);
        set.SetOurUnitRec(units);
        EXPECT_EQ(EUnitsToEngChoice(units.Units()), set.EngChoice);
        // The first three choices take an accuracy of 1 and hide the unit; the other two take
        // theirs from NbrFracs and show it.
        EXPECT_EQ(units.Accuracy(), index < 3 ? 1 : 3);
        EXPECT_EQ(units.ShowUnits(), index >= 3);
    }

    aDimLineRec set;
    DUnitsToChoices(-9, set.IsEngMeas, set.ShowUnit, set.EngChoice, set.MetChoice);
    EXPECT_FALSE(set.IsEngMeas || set.ShowUnit);
    EXPECT_EQ(set.MetricUnitString(), "Centimeters");
    // The record is reused, so this call has to overwrite what the one before it set.
    DUnitsToChoices(2, set.IsEngMeas, set.ShowUnit, set.EngChoice, set.MetChoice);
    EXPECT_TRUE(set.IsEngMeas && set.ShowUnit);
    EXPECT_EQ(set.EnglishUnitString(), "Feet and Inches");
}

TEST(DimLineSettings, MarksStandBeforeOrBehindTheValue)
{
    aDimLineRec set;
    set.ResetTextForRadialDim();
    EXPECT_EQ(set.UserRadStr, "^DIM^R");
    set.SuffixDiaDims = false;
    set.ResetTextForRadialDim();
    set.ResetTextForDiameterDim();
    EXPECT_EQ(set.UserRadStr, "R=^DIM^");
    EXPECT_EQ(set.UserDiaStr, "Ø^DIM^");
}
