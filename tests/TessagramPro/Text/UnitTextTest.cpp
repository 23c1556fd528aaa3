/*
 * Checks the conversion between lengths in points and the text a user sees or types, including
 * angles, rounding, zeros and coordinates. Units builds the records for most tests, and a local
 * TGDB supplies the settings of a drawing where a function asks for them.
 */
#include "TessagramPro/Text/UnitText.h"

#include "Tessagramdb/DB/TGDB.h"

#include <gtest/gtest.h>

namespace {

// There are 72 points to an inch of 25.4 mm, so this is about 2.835 points.
constexpr double kMillimetre = 72 / 25.4;

TGUnitRecord Units(EUnits code, EAccuracy accuracy, bool shown = true)
{
    TGUnitRecord units(code, accuracy);
    units.SetScale(1);
    units.SetShowUnits(shown);
    return units;
}

} // namespace

TEST(UnitText, LengthsKeepTheirDecimalsAndGetShortMarks)
{
    EXPECT_EQ(UnitsToAccurateString(Units(kMillimetres, 0), 12.5 * kMillimetre), "12.5mm");
    EXPECT_EQ(UnitsToAccurateString(Units(kMillimetres, 0, false), 100 * kMillimetre), "100");
    EXPECT_EQ(UnitsToAccurateString(Units(kInches, 2), 216), "3\"");

    TGDB db;
    db.SetEffectiveUnits__(Units(kMetres, 2));
    EXPECT_EQ(UnitsToOffsetString(&db, Units(kMillimetres, 0), 50 * kMillimetre), "50mm");
    // This is 5.1234 m. In the drawing's own unit the text has no mark, whereas the millimetres
    // above keep theirs.
    EXPECT_EQ(UnitsToOffsetString(&db, Units(kMetres, 6), 5123.4 * kMillimetre), "5.123");

    // The accuracy is raised as far as the value needs and not lowered: 12.125 takes it from 0 to
    // 3, while 12.5 leaves the 2 as it is.
    for (const auto [millimetres, before, after] : {std::tuple(12.125, 0, 3), {12.5, 2, 2}, {100, 0, 0}}) {
        TGUnitRecord units = Units(kMillimetres, before);
        RecalcForAccurateString(millimetres * kMillimetre, units);
        EXPECT_EQ(units.Accuracy(), after) << millimetres;
    }
}

TEST(UnitText, AnglesKeepTheirSignAndRoundWithCarry)
{
    // 0.9999° is 59.994', which rounds to 60' and must carry into the degrees. For -0.5° the whole
    // part is 0 and has no sign of its own, while a rounded zero must not show one.
    const std::tuple<double, int, const char*> cases[] = {
        {30.5, 3, "30.50°"},   {30.5, 8, "30°30'0\""}, {-0.5, 7, "-0°30'"},       {10.1, 7, "10°6'"},
        {29.9999, 7, "30°0'"}, {-0.001, 1, "0°"},      {10.99999, 8, "11°0'0\""},
    };
    for (const auto& [degrees, accuracy, text] : cases) {
        TGUnitRecord units;
        units.SetAngleAccuracy(accuracy);
        EXPECT_EQ(ZAVAngleToString(degrees, units), text) << degrees;
    }
}

TEST(UnitText, NumbersAreRoundedOnceAndTrimmed)
{
    EXPECT_EQ(RoundDoubleToString(2.345 - 1e-12, 2), "2.35");
    // Rounding in two steps would pass through 2.345 and give 2.35. Only an error as small as the
    // 1e-12 above counts as a half.
    EXPECT_EQ(RoundDoubleToString(2.3449, 2), "2.34");
    EXPECT_EQ(RoundDoubleToString(2.346, 1), "2.3");
    EXPECT_EQ(Str2Int("70000"), 32767);
    EXPECT_EQ(Str2Int(" -12 mm"), -12);

    // The text is edited in place, so each row is copied. The point stays in "12.", no zeros are
    // added to "12.5", and those of "1,000" are no decimals.
    for (auto [text, kept, result] : {std::tuple<QString, short, QString>("12.500", 1, "12.5"),
                                      {"12.000", 0, "12."},
                                      {"12.5", 3, "12.5"},
                                      {"1,000", 0, "1,000"}}) {
        RemoveTrailingZerosBeyond(text, kept);
        EXPECT_EQ(text, result);
    }
    TGDB db;
    db.SetStripLeadingZeros(true);
    // Only a zero before the point goes: 1.05 and a plain 0 stay whole.
    for (auto [value, text, result] : {std::tuple<double, QString, QString>(0.5, "0.5", ".5"),
                                       {-0.5, "-0.5", "-.5"},
                                       {-1.05, "-1.05", "-1.05"},
                                       {0, "0", "0"}}) {
        RemoveLeadingZero(&db, value, text);
        EXPECT_EQ(text, result);
    }
}

TEST(UnitText, ScaleAndCoordinatesGoBothWays)
{
    EXPECT_EQ(ScaleToLocal(0.0, 5), 5);
    TGUnitRecord units = Units(kInches, 2);
    units.SetScale(48);
    // Four feet are 48 inches, at scale 48 one inch on paper, or 72 points.
    EXPECT_DOUBLE_EQ(StrToUnitR(units, "4'"), 72);

    TGDB db;
    units.SetZeroPt({10, 100});
    db.SetEffectiveUnits__(units);
    for (const bool flipped : {false, true}) {
        db.SetVerticalAxisFlipped(flipped);
        // The zero point is at 100, so 130 is 30 from it, and the flipped axis only changes the
        // sign.
        EXPECT_EQ(CoordtoUserY(130, &db), flipped ? -30 : 30);
        EXPECT_EQ(UserYtoCoord(CoordtoUserY(130, &db), &db), 130);
    }
    EXPECT_EQ(CoordtoUserY(130, nullptr), 130);
}
