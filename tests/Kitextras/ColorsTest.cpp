/*
 * Checks how colors are converted to 16-bit components and dictionaries and back, and how other
 * colors are derived from them. Derived colors are compared with a tiny tolerance, because their
 * computation may round.
 */
#include "Kitextras/Colors.h"

#include <gtest/gtest.h>

#include <cmath>

using Platform::Color;
namespace Colors = Platform::Colors;

namespace {

void ExpectNear(const Color& color, const Color& expected)
{
    EXPECT_NEAR(color.Red(), expected.Red(), 1e-12);
    EXPECT_NEAR(color.Green(), expected.Green(), 1e-12);
    EXPECT_NEAR(color.Blue(), expected.Blue(), 1e-12);
    EXPECT_EQ(color.Alpha(), expected.Alpha());
}

TEST(Colors, EverySixteenBitComponentSurvivesTheWayThroughDoubles)
{
    for (int component = 0; component <= 65535; ++component) {
        // An assertion, to stop at the first wrong component instead of reporting thousands.
        const RGBColor color{quint16(component), 0, 65535};
        ASSERT_EQ(ToRGBColor(ColorWithRGBColor(color)), color);
    }
    // Half of 65535 is 32767.5, for which the lower neighbor is expected. Values out of range are
    // limited, and NaN becomes 0.
    EXPECT_EQ(ToRGBColor({1, 0.5, 0}), (RGBColor{65535, 32767, 0}));
    EXPECT_EQ(ToRGBColor({7, -7, std::nan("")}), (RGBColor{65535, 0, 0}));
}

TEST(Colors, DictionaryKeepsEveryComponent)
{
    const Color color(0.1, 0.2, 0.3, 0.4);
    EXPECT_EQ(ColorWithRGBADictionary(RGBADictionary(color)), color);
    EXPECT_EQ(ColorWithRGBADictionary({}), Colors::Clear);
}

TEST(Colors, DarkModeTurnsLightnessRound)
{
    ExpectNear(ToDarkMode(Colors::White), Colors::Black);
    ExpectNear(ToDarkMode(Colors::Black), Color::Gray(0.9));
    // The middle between the largest and smallest component goes from 0.5 to 0.45, which is 0.9 ×
    // (1 − 0.5). Alpha is kept.
    ExpectNear(ToDarkMode(Color(1, 0, 0, 0.5)), Color(0.81, 0.09, 0.09, 0.5));
    ExpectNear(ToDarkMode(Colors::Blue), Color(0.09, 0.09, 0.81));
    ExpectNear(ToDarkMode(Colors::Green), Color(0.09, 0.81, 0.09));
}

TEST(Colors, LighterDarkerAndPaler)
{
    const Color color(0.9, 0.5, 0);
    ExpectNear(LighterColor(color), Color(1, 0.7, 0.2));
    ExpectNear(DarkerColor(color), Color(0.7, 0.3, 0));
    ExpectNear(Inverted(Color(0.2, 0.4, 0.6)), Color(0.8, 0.6, 0.4));
    // The distances to the largest component shrink to 0.6 of their size: 0.5 becomes 0.3, and 1
    // becomes 0.6.
    ExpectNear(ColorByReducingSaturation(Color(1, 0.5, 0), 0.6), Color(1, 0.7, 0.4));
    ExpectNear(ColorByReducingSaturation(Colors::Black, 0.6), Colors::Black);
}

} // namespace
