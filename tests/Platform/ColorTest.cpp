/*
 * Checks that Color compares exactly, converts to QColor and back, and resolves interface colours
 * by the current palette.
 */
#include "Platform/Color.h"

#include "Platform/Appearance.h"

#include <QGuiApplication>
#include <QPalette>

#include <gtest/gtest.h>

#include <limits>

using Platform::Color;
namespace Colors = Platform::Colors;

TEST(Color, ComparesToTheLastDigit)
{
    EXPECT_EQ(Color(0.1, 0.2, 0.3), Color(0.1, 0.2, 0.3, 1));
    EXPECT_NE(Color(0.1, 0.2, 0.3), Color(0.1, 0.2, 0.3 + 1e-12));
    // A null colour means no colour at all and differs from a transparent one; setting its alpha
    // does not make it a colour.
    EXPECT_NE(Color(), Colors::Clear);
    EXPECT_TRUE(Color().WithAlpha(1).IsNull());
    EXPECT_EQ(Colors::Red.WithAlpha(0.5), Color(1, 0, 0, 0.5));
}

TEST(Color, GoesToThePainterAndBack)
{
    // QColor holds 16 bits a channel, so multiples of 1/65535 must come back exactly, including
    // both ends of the range.
    for (int value : {0, 1, 255, 32767, 65534, 65535}) {
        const Color color(value / 65535.0, 0.5, 1, value / 65535.0);
        EXPECT_EQ(color.ToQColor().rgba64().red(), value);
        EXPECT_EQ(Color(color.ToQColor()).Red(), color.Red());
        EXPECT_EQ(Color(color.ToQColor()).Alpha(), color.Alpha());
    }
    // Values outside 0 to 1 are clamped, and NaN becomes 0.
    EXPECT_EQ(Color(7, -3, std::numeric_limits<double>::quiet_NaN()).ToQColor(), QColor(255, 0, 0));
    EXPECT_FALSE(Color().ToQColor().isValid());
    EXPECT_TRUE(Color(QColor()).IsNull());
}

TEST(Color, InterfaceColoursFollowTheAppearance)
{
    // The palette belongs to the whole application, so it is put back for later tests.
    const QPalette before = QGuiApplication::palette();
    QGuiApplication::setPalette(QPalette(Qt::white));
    EXPECT_FALSE(Platform::IsDarkMode());
    EXPECT_EQ(Color(Colors::Text), Colors::Black);
    QGuiApplication::setPalette(QPalette(Qt::black));
    EXPECT_TRUE(Platform::IsDarkMode());
    EXPECT_EQ(Color(Colors::Text), Colors::White);
    QGuiApplication::setPalette(before);
}
