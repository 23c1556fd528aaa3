/*
 * Checks that tool colours survive conversion between 8-bit, fractional, 16-bit, hexadecimal,
 * NSColor and HSB forms, and that blending, sorting and the choice by unit give fixed results.
 * Expected values are mostly 16-bit components, where an 8-bit value is multiplied by 257.
 */
#include "TessagramPro/Feedback/ToolColors.h"

#include "BMUtilities/TGUnitRecord.h"
#include "TessagramPro/Runtime/LibraryVariables.h"

#include <gtest/gtest.h>

TEST(ToolColors, KeepTheirComponentsThroughEveryForm)
{
    // 128 * 257 is 32896, and 255 * 257 is exactly 65535.
    EXPECT_EQ(FernColor(255, 0, 128).RGB(), (RGBColor{65535, 0, 32896}));
    EXPECT_EQ(FernColor(255, 0, 128).Blue8Bit(), 128);
    // Fractions are cut, not rounded, as 0.5 * 65535 gives 32767; values outside 0 to 1 are
    // clamped.
    EXPECT_EQ(FernColor(0.5, 2.0, -1.0).RGB(), (RGBColor{32767, 65535, 0}));
    EXPECT_EQ(FernColor(255, 128, 1).HexString(), "#ff8001");
    for (int component = 0; component <= 65535; ++component) {
        const FernColor color = RGBColor{quint16(component), 0, 0};
        ASSERT_EQ(FernColor(color.GetNSColor()), color) << component;
    }
}

TEST(ToolColors, BlendAndFade)
{
    EXPECT_EQ(BlendFernColors(KFernBlack(), KFernWhite(), 0.5).RGB(), (RGBColor{32767, 32767, 32767}));
    EXPECT_EQ(Lighten(KPank(), 0), KPank());
    EXPECT_EQ(Darken(KPank(), 1), KFernBlack());
    FernColor red = kRedRGB;
    red.DeSaturate(0);
    // 21845 is 65535 / 3, the plain mean of a full red and two empty components.
    EXPECT_EQ(red.RGB(), (RGBColor{21845, 21845, 21845}));
}

TEST(ToolColors, GoThroughHueSaturationAndBrightnessAndSortByHue)
{
    FernColorList list;
    for (const FernColor color : {KPank(), KFernCyan(), KEmbarrassedPurple(), KFernGold(), KFernSilver()}) {
        double hue, saturation, brightness;
        color.GetHSB(hue, saturation, brightness);
        FernColor again;
        again.SetHSB(hue, saturation, brightness);
        EXPECT_EQ(again.Red8Bit(), color.Red8Bit());
        EXPECT_EQ(again.Green8Bit(), color.Green8Bit());
        EXPECT_EQ(again.Blue8Bit(), color.Blue8Bit());
        // The name is the place in the list before sorting, which lets the order below be read as
        // digits.
        list.AppendOneColor({std::to_string(list.size()), color});
    }
    list.SortUp();
    std::string order;
    for (const OneFernColor& each : list)
        order += each.name;
    EXPECT_EQ(order, "43120");
}

TEST(ToolColors, TellTheSystemOfMeasure)
{
    const TGUnitRecord metric(kMetres, 2);
    // These are the 8-bit components 164, 29 and 30, times 257.
    EXPECT_EQ(CurrentUnitColor(metric).RGB(), (RGBColor{42148, 7453, 7710}));
    EXPECT_EQ(CurrentOppositeUnitColor(metric).RGB(), (RGBColor{0, 32896, 0}));
    EXPECT_EQ(KFernMetricMeasureForIcons(), KFernMetricMeasure());
}
