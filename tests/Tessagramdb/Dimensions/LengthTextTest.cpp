/*
 * Checks how lengths, areas, angles and coordinates are written out. A unit record carries the
 * units, the accuracy, the scale and the origin. Drawn lengths come in points of 1/72 inch, while
 * NumberToString takes inches and angles are in radians. Results also hang on state outside the
 * record: the default locale, the preferences, gPreciseInfo and the active drawing. A test that
 * changes one of these can alter the text in another, so the order of set and reset matters.
 */
#include "Tessagramdb/Dimensions/LengthText.h"

#include "BMUtilities/NumberStrings.h"
#include "BMUtilities/TGUnitRecord.h"
#include "QuorCommon/TGAngles.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <gtest/gtest.h>

#include <QLocale>
#include <QScopedValueRollback>

#include <limits>
#include <numbers>

namespace {

constexpr double pi = std::numbers::pi;

class LengthText : public testing::Test
{
protected:
    // One test below switches to German, so English has to be set anew before each.
    void SetUp() override { QLocale::setDefault(QLocale(QLocale::English)); }
    void TearDown() override { TGUserDefaults::SetExtraAccuracy(true); }

    static TGUnitRecord Units(EUnits units, EAccuracy accuracy)
    {
        TGUnitRecord record(units, accuracy);
        record.SetShowUnits(true);
        record.SetRemoveTrailingZeros(true);
        return record;
    }
    static TGUnitRecord AngleUnits(EAUnits units, EAAccuracy accuracy)
    {
        TGUnitRecord record;
        record.SetAngleUnits(units);
        record.SetAngleAccuracy(accuracy);
        return record;
    }
};

} // namespace

TEST_F(LengthText, FractionsReadAsDraughtspeopleWriteThem)
{
    using enum LengthForm;
    // For fractions the accuracy is a power of two: 5 means 1/32, so the 0.3 of 63.3 is drawn as
    // 10/32 = 5/16. A readout turns to decimals when the fraction does not fit exactly. An
    // accuracy of 99 is held to 1/2048. Rounding may carry into feet, as 11.99 does at 1/8, and
    // values a hair short of half still round away from zero.
    const struct
    {
        double inches;
        EUnits units;
        EAccuracy accuracy;
        LengthForm form;
        QString text;
    } rows[] = {
        {63.5, kFeetAndInches, 5, readout, "5' 3 1/2\""},
        {63.5, kFeetAndInches, 5, drawn, "5'-3 1/2\""},
        {63.3, kFeetAndInches, 5, readout, "5' 3.3\""},
        {63.3, kFeetAndInches, 5, drawn, "5'-3 5/16\""},
        {0.25, kFeetAndInches, 5, readout, "1/4\""},
        {0, kFeetAndInches, 5, readout, "0\""},
        {24, kFeetAndInches, 5, drawn, "2'-0\""},
        {24.5, kFeetAndInches, 5, drawn, "2'-0 1/2\""},
        {-63.5, kFeetAndInches, 5, drawn, "-5'-3 1/2\""},
        {-0.001, kFeetAndInches, 5, readout, "0\""},
        {-0.3, kFeetAndInches, 0, readout, "0\""},
        {11.99, kFeetAndInches, 3, drawn, "1'-0\""},
        {11.99, kFeetAndInches, 3, readout, "11.99\""},
        {0.999, kFractionalInches, 5, drawn, "1\""},
        {0.75, kFractionalInches, 5, drawn, "3/4\""},
        {63.5, kFractionalInches, 5, readout, "63 1/2\""},
        {0.5 + 1.0 / 2048, kFractionalInches, 99, drawn, "1025/2048\""},
        {300.125 - 1e-12, kFractionalInches, 2, drawn, "300 1/4\""}, // the length of a slanted line
        {-300.5 + 1e-12, kFeetAndInches, 0, drawn, "-25'-1\""},
        {std::numeric_limits<double>::infinity(), kFeetAndInches, 5, readout, "∞"},
    };
    for (const auto& row : rows) {
        const TGUnitRecord units = Units(row.units, row.accuracy);
        EXPECT_EQ(NumberToString(units, row.inches, row.form), row.text) << row.inches;
        // Without a form the global switch decides between the two; the guard puts it back before
        // the next row.
        const QScopedValueRollback<bool> precise(gPreciseInfo, row.form == LengthForm::readout);
        EXPECT_EQ(NumberToString(units, row.inches), row.text) << "switched by a caller outside";
    }

    TGUnitRecord units = Units(kFeetAndInches, 5);
    units.SetRemoveTrailingZeros(false);
    EXPECT_EQ(NumberToString(units, 63.3), "5' 3.3000\"");
    // Without extra accuracy a readout is rounded to the fraction too, but it keeps its blank
    // instead of the hyphen.
    TGUserDefaults::SetExtraAccuracy(false);
    EXPECT_EQ(NumberToString(units, 63.3), "5' 3 5/16\"");

    units.SetShowUnits(false);
    EXPECT_EQ(NumberToString(units, 14), "1' 2\"") << "feet and inches cannot be told apart without marks";
    units.SetUnits(kFractionalInches);
    EXPECT_EQ(NumberToString(units, -14), "-14");
}

TEST_F(LengthText, DecimalLengthsCarryTheirUnit)
{
    // 72 points make an inch and 72 / 2.54 a centimeter. A tiny negative length loses its sign,
    // while -3.6 points, or -0.05 inches, round away from zero to -0.1.
    const struct
    {
        double points;
        EUnits units;
        EAccuracy accuracy;
        QString text;
    } rows[] = {
        {63.5 * 72, kFeet, 2, "5.29'"},
        {63.5 * 72, kInches, 3, "63.5\""},
        {63360 * 72, kMiles, 2, "1 M"},
        {72 / 2.54, kMillimetres, 2, "10 mm"},
        {72 / 2.54, kCentimetres, 2, "1 cm"},
        {72 / 2.54 * 123456, kMetres, 2, "1234.56 m"},
        {72 / 2.54 * 150'000, kKilometres, 1, "1.5 km"},
        {72 / 2.54, kPixels, 0, "1 px"},
        {-0.0001, kMetres, 3, "0 m"},
        {-3.6 / 10 * 10, kInches, 1, "-0.1\""}, // almost exactly half a tenth
        {72 / 2.54, EUnits(3), 0, "1"},
    };
    for (const auto& row : rows)
        EXPECT_EQ(UnitsToString(Units(row.units, row.accuracy), row.points), row.text);
    EXPECT_FALSE(TGUserDefaults::SetShowThousandsSeperators(true));
    EXPECT_EQ(UnitsToString(Units(kMetres, 3), 72 / 2.54 * 123450), "1,234.5 m");
    // TearDown does not touch this preference, so it has to be reset here.
    TGUserDefaults::ResetShowThousandsSeperators();

    TGUnitRecord units = Units(kMillimetres, 2);
    units.SetScale(100);
    units.SetShowUnits(false);
    units.SetRemoveTrailingZeros(false);
    EXPECT_EQ(UnitsToString(units, 72 / 2.54), "1000.00");
    QLocale::setDefault(QLocale(QLocale::German));
    // At a scale of 100, 1/800 of a centimeter is 1.25 millimeters; the comma comes from the
    // German locale.
    EXPECT_EQ(PerimeterToString(units, 72 / 2.54 / 800), "1,25");
}

TEST_F(LengthText, AreasNameTheirUnit)
{
    TGUnitRecord units;
    units.SetAreaUnits(kSquareFeet);
    units.SetAreaAccuracy(2);
    units.SetRemoveTrailingZeros(true);
    // Areas come in square points, and the scale counts twice: at 10, 1.5 square feet become 150.
    const double squareFoot = 72 * 72 * 144;
    // The zero stays, although trailing zeros are to be removed, until gPreciseInfo is off.
    EXPECT_EQ(AreaToString(units, 1.5 * squareFoot), "1.50 Sq ft");
    {
        const QScopedValueRollback<bool> precise(gPreciseInfo, false);
        EXPECT_EQ(AreaToString(units, 1.5 * squareFoot), "1.5 Sq ft");
    }
    units.SetScale(10);
    EXPECT_EQ(AreaToString(units, 1.5 * squareFoot), "150.00 Sq ft");
    units.SetAreaUnits(kSquareMetres);
    EXPECT_EQ(AreaToString(units, 72 * 72 / 2.54 / 2.54 * 100), u"1.00 m²"_qs);
    units.SetAreaUnits(kSquarePixels);
    EXPECT_EQ(AreaToString(units, 0), "0.00 ");
}

TEST_F(LengthText, AnglesHaveTheFormOfTheDrawing)
{
    // Accuracies up to 6 give one decimal place fewer than their number, 7 gives minutes and 8
    // seconds. An azimuth runs clockwise from north, so 30 becomes 90 - 30 = 60 and a difference
    // changes its sign. Rounding comes before the compass letters: 90.001 is plain N.
    const struct
    {
        double degrees;
        EAUnits units;
        EAAccuracy accuracy;
        QString direction;
        QString difference;
    } rows[] = {
        {30.25, kPlainAngle, 3, "30.25°", "30.25°"},
        {360, kPlainAngle, 1, "0°", "0°"},
        {-1e-12, kPlainAngle, 3, "0.00°", "0.00°"},
        {359.999999, kPlainAngle, 6, "0.00000°", "0.00000°"},
        {359.99, kPlainAngle, 3, "359.99°", "359.99°"},
        {29.999, kPlainAngle, 7, "30° 0' ", "30° 0' "},
        {359.9999, kPlainAngle, 8, "0° 0' 0\" ", "0° 0' 0\" "},
        {-359.9999, kPlainAngle, 7, "0° 0' ", "0° 0' "},
        {360, kPlainAngle, 7, "360° 0' ", "360° 0' "},
        {-12.5125, kPlainAngle, 8, "-12° 30' 45\" ", "-12° 30' 45\" "},
        {-12.5125, kPlainAngle, 7, "-12° 31' ", "-12° 31' "},
        {30, kAzimuth, 1, "60°", "-30°"},
        {120, kAzimuth, 1, "330°", "-120°"},
        {90, kGrads, 2, "100.0", "100.0"},
        {60, kBearing, 1, "N 30° E", "60°"},
        {120, kBearing, 1, "N 30° W", "120°"},
        {240, kBearing, 1, "S 30° W", "240°"},
        {300, kBearing, 1, "S 30° E", "300°"},
        {90.001, kBearing, 1, "N", "90°"},
        {180, kBearing, 1, "W", "180°"},
        {270, kBearing, 1, "S", "270°"},
        {0, kBearing, 1, "E", "0°"},
    };
    for (const auto& row : rows) {
        const TGUnitRecord units = AngleUnits(row.units, row.accuracy);
        EXPECT_EQ(AngleToString(units, DegToRad(row.degrees)), row.direction);
        EXPECT_EQ(DeltaAngleToString(units, DegToRad(row.degrees)), row.difference);
    }
    // A turn keeps its sign and its full circle, where a direction of 360 with this accuracy is
    // shown as 0°.
    EXPECT_EQ(TurnToString(AngleUnits(kPlainAngle, 1), DegToRad(360)), "360°");
    EXPECT_EQ(TurnToString(AngleUnits(kPlainAngle, 3), DegToRad(-360)), "-360.00°");
    EXPECT_EQ(TurnToString(AngleUnits(kPlainAngle, 3), DegToRad(-90)), "-90.00°");
    TGUnitRecord units = AngleUnits(kBearing, 1);
    units.SetReferenceAngle(0);
    EXPECT_EQ(AngleToString(units, pi / 6), "N 30° W") << "north is where the drawing has it";
}

TEST_F(LengthText, CoordinatesCountFromTheOriginOfTheDrawing)
{
    TGUnitRecord units = Units(kInches, 2);
    units.SetZeroPt({72, 144});
    QString horizontal, vertical;
    // The point lies 144 and 72 points from the zero point, hence 2 and 1 inches. The last
    // argument asks for the global origin, which comes from the active drawing.
    PointToString(units, {216, 216}, &horizontal, &vertical, true);
    EXPECT_EQ(horizontal + u' ' + vertical, "2\" 1\"") << "no drawing, so no global origin";

    TGDB drawing;
    SetActiveDrawingWindow(&drawing);
    drawing.SetGlobalCordPt({216, 0});
    drawing.SetVerticalAxisFlipped(true);
    // Either output may be null. From the global origin the point is at 0 and 216 points, and the
    // flipped axis turns 3 inches into -3.
    PointToString(units, {216, 216}, &horizontal, nullptr, true);
    PointToString(units, {216, 216}, nullptr, &vertical, true);
    EXPECT_EQ(horizontal + u' ' + vertical, "0\" -3\"");
    PointToString(units, {216, 216}, &horizontal, &vertical, false);
    EXPECT_EQ(horizontal + u' ' + vertical, "2\" -1\"");
}

TEST_F(LengthText, ThousandsAreParted)
{
    // Only digits before the decimal point are grouped, and neither a hyphen nor a true minus sign
    // counts as a digit, so -123 gets no comma.
    const struct
    {
        QString number, grouped;
    } rows[] = {{"-1234567.5", "-1,234,567.5"}, {"123", "123"},   {"1234", "1,234"},   {"", ""},
                {"−123456", "−123,456"},        {"-123", "-123"}, {".12345", ".12345"}};
    for (const auto& row : rows)
        EXPECT_EQ(StringWithThousandSeperators(row.number), row.grouped);
}

TEST_F(LengthText, ARoundNumberIsOneThatTheUnitsShow)
{
    // A value that is round already stays; others go up to a round number that the accuracy can
    // show. In whole millimeters 0.25 cm, or 2.5 mm, becomes 5 mm; in meters with one decimal
    // place 1 cm becomes 10 cm; 100 inches become 10 feet.
    const struct
    {
        EUnits units;
        EAccuracy accuracy;
        double value, round; // in inches or centimeters
    } rows[] = {
        {kMillimetres, 3, 1 / 3.0, 0.5},    {kMillimetres, 2, 0.75, 0.75},
        {kMillimetres, 0, 0.25, 0.5},       {kMetres, 1, 1, 10},
        {kCentimetres, 2, 48.5, 48.5},      {kFeet, 3, 100, 120},
        {kFractionalInches, 4, 0.1, 0.125}, {kFeetAndInches, 4, 50, 50},
    };
    for (const auto& [units, accuracy, value, round] : rows)
        EXPECT_DOUBLE_EQ(NextRoundNumber(Units(units, accuracy), value), round) << units << ' ' << value;
}
