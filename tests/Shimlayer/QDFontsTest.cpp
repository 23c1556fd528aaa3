/*
 * Checks how old font numbers and style bits become fonts, traits and rounded metrics. The lookup
 * goes through one global font map, which tests may replace, and numbers missing from it fall back
 * to the user font.
 */
#include "Shimlayer/QDFonts.h"

#include "QuorCommon/LogLines.h"

#include <gtest/gtest.h>

using Platform::Font;

namespace {

class QDFonts : public testing::Test
{
protected:
    // Puts back the map saved at construction, so a test that replaces it does not affect later
    // ones.
    ~QDFonts() override { QD::SetFontMap(mMap); }

    QD::FontMap mMap = QD::GetFontMap();
    LogLines mLog;
};

TEST_F(QDFonts, AMissingNumberIsReportedOnce)
{
    EXPECT_EQ(QD::GetFontName(3), u"Geneva"_qs);
    EXPECT_TRUE(mLog.lines.isEmpty());
    EXPECT_EQ(QD::GetFontName(10), Font::User().Name());
    EXPECT_EQ(QD::GetFontName(10), Font::User().Name());
    EXPECT_EQ(mLog.lines, QStringList("familyID (10) not found in font map. Returning 'Helvetica'."));
}

TEST_F(QDFonts, ADrawingBringsItsOwnNumbers)
{
    QD::SetFontMap({{3, u"Liberation Sans"_qs}});
    // The family name with a space finds the bold face. Underline is no property of a font and is
    // dropped.
    const Font font = QD::LegacyFontIDToFont(3, 10.5, QD::Bold | QD::Underline);
    EXPECT_EQ(font, Font(u"LiberationSans-Bold"_qs, 10.5));
    EXPECT_EQ(QD::GetFontName(4), Font::User().Name());
}

TEST_F(QDFonts, StylesBecomeTraits)
{
    EXPECT_EQ(QD::LegacyFontStyleToSymbolicTraits(QD::Bold | QD::Italic), Font::Bold | Font::Italic);
    EXPECT_EQ(QD::LegacyFontStyleToSymbolicTraits(QD::Underline | QD::Outline | QD::Shadow), 0u);
    EXPECT_EQ(QD::LegacyFontStyleToSymbolicTraits(QD::Condense), Font::Condensed);
    EXPECT_EQ(QD::LegacyFontStyleToSymbolicTraits(QD::Extend), Font::Expanded);
}

TEST_F(QDFonts, MetricsAreRounded)
{
    QD::SetFontMap({{1, u"LiberationSans"_qs}});
    const QD::FontInfo info = QD::FetchFontInfo(1, 100, 0);
    EXPECT_EQ(info.ascent, 91);
    EXPECT_EQ(info.descent, -21);
    EXPECT_EQ(info.leading, 3);
    EXPECT_GT(info.widMax, 100);
    // The ascent at this size is far beyond a short, so it is pinned to the largest one.
    EXPECT_EQ(QD::FetchFontInfo(1, 1e9, 0).ascent, 32767);
}

} // namespace
