/*
 * Measures one word at two text sizes in an environment that repeated calls share, so its graphics
 * state is saved and put back.
 */
#include "Tessagramdb/Drawing/MeasureEnv.h"

#include "Strokeworks/TGStrokeworks.h"

#include <gtest/gtest.h>

TEST(MeasureEnv, MeasuresTextWithoutAWindow)
{
    TGStrokeworks* environment = GetMeasureEnv();
    ASSERT_TRUE(environment);
    EXPECT_EQ(GetMeasureEnv(), environment);

    environment->SaveGState();
    environment->SetTextSize(10);
    const double small = environment->DrawString("Width").TextBounds().Width();
    environment->SetTextSize(400);
    const double large = environment->DrawString("Width").TextBounds().Width();
    environment->RestoreGState();
    EXPECT_GT(small, 10);
    // From size 10 to 400 is a factor of 40.
    EXPECT_NEAR(large, 40 * small, 0.01 * large);
}
