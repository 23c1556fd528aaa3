/*
 * Checks how typed text becomes numbers, lengths and angles, and that displayed values can be read
 * back. Number(), Length() and Angle() pass through Value(), which hands the text to
 * EvaluateString() with the units and kind of the field. Text that cannot be read gives 0.
 * Separators depend on the default QLocale, which is shared by the whole process, so the fixture
 * sets English before and after each test.
 */
#include "Tessagramdb/Dimensions/TypedValues.h"

#include "BMUtilities/TGUnitRecord.h"
#include "QuorCommon/TGAngles.h"
#include "Tessagramdb/Dimensions/LengthText.h"

#include <gtest/gtest.h>

#include <QLocale>

namespace {

class TypedValues : public testing::Test
{
protected:
    ~TypedValues() override { QLocale::setDefault(QLocale(QLocale::English)); }
    void SetUp() override { QLocale::setDefault(QLocale(QLocale::English)); }

    static double Value(const QString& text, const TGUnitRecord& units, TGTypedKind kind,
                        bool absolute = true)
    {
        // Starts at -1, which no row expects, so a 0 for unreadable text must have been written by
        // EvaluateString().
        double value = -1;
        EvaluateString(text, value, units, kind, absolute);
        return value;
    }
    static double Number(const QString& text) { return Value(text, {}, kTypedNumber); }
    static double Length(const QString& text, EUnits units)
    {
        return Value(text, TGUnitRecord(units, 3), kTypedLength);
    }
    static double Angle(const QString& text, EAUnits angleUnits = kPlainAngle, bool absolute = true)
    {
        TGUnitRecord units;
        units.SetAngleUnits(angleUnits);
        return Value(text, units, kTypedAngle, absolute);
    }
};

} // namespace

TEST_F(TypedValues, SumsAreWorkedOut)
{
    // Equal operators work from the left, so 10-4-3 is 3. Commas are accepted only between proper
    // groups of three digits: 1,500 is 1500, but 1,5 and 0,125 are refused instead of being taken
    // for decimals. Bad input and division by zero give 0.
    const struct
    {
        QString text;
        double value;
    } rows[] = {
        {"1 + 2*3", 7},
        {"10-4-3", 3},
        {"(1+2)*3", 9},
        {"8/4/2", 1},
        {"--3", 3},
        {"2*-3", -6},
        {"−2−1", -3},
        {".5", 0.5},
        {"1,500", 1500},
        {" \n7 ", 7},
        {"(((1)))", 1},
        {"+(2)", 2},
        {"", 0},
        {"  ", 0},
        {"3/0", 0},
        {"1/(2-2)", 0},
        {"(1", 0},
        {"1)", 0},
        {"1.2.3", 0},
        {"1,5", 0},
        {"1,2345", 0},
        {",500", 0},
        {"1234,567", 0},
        {"2 3", 0},
        {"1e5", 0},
        {"2*", 0},
        {".", 0},
        {"0,125", 0},
        {"00,125", 0},
        {"1,234.5", 1234.5},
        {"1,234,567", 1234567},
    };
    for (const auto& row : rows)
        EXPECT_DOUBLE_EQ(Number(row.text), row.value) << row.text.toStdString();

    // Brackets may be nested 128 deep. The limit keeps input such as the 200'000 brackets below
    // from exhausting the stack.
    EXPECT_EQ(Number(QString(128, '(') + '1' + QString(128, ')')), 1);
    EXPECT_EQ(Number(QString(129, '(') + '1' + QString(129, ')')), 0);
    EXPECT_EQ(Number(QString(200'000, '(')), 0);
    EXPECT_EQ(Number(QString(400, '9')), 0) << "no number has 400 digits";
    // A fraction is refused for an integer, not rounded.
    EXPECT_EQ(Value("12.5", {}, kTypedInteger), 0);
    EXPECT_EQ(Value("12", {}, kTypedInteger), 12);
    EXPECT_EQ(Value("12", {}, TGTypedKind(5)), 0);
}

TEST_F(TypedValues, NumbersAreReadAsTheUserWritesThem)
{
    QLocale::setDefault(QLocale(QLocale::German));
    EXPECT_EQ(Number("1,5"), 1.5);
    // The dot separates thousands in German, and a group of one digit is invalid. For the same
    // reason 0.025 below must fail and not turn into 25.
    EXPECT_EQ(Number("1.5"), 0);
    EXPECT_EQ(Number("1.234,5"), 1234.5);
    EXPECT_FALSE(ParseNumber("0.025", {}));
    QLocale::setDefault(QLocale(QLocale::English, QLocale::India));
    // Indian grouping has three digits at the end and pairs before them, so the western form is
    // refused.
    EXPECT_EQ(Number("12,34,567"), 1234567);
    EXPECT_EQ(Number("1,234,567"), 0);

    // In this locale, a space separates thousands.
    QLocale::setDefault(QLocale(QLocale::French));
    // The same narrow space separates thousands here, a fraction in the next line, then a unit,
    // and finally degrees from minutes. What follows it decides.
    EXPECT_EQ(Length("1\u202F250,5", kInches), 1250.5);
    EXPECT_EQ(Length("5\u202F1/2", kInches), 5.5);
    EXPECT_EQ(Length("5\u202Fmm", kCentimetres), 0.5);
    EXPECT_EQ(Angle("30\u202F15"), 30.25);

    for (const char* name : {"de_CH", "fr_CH", "en_US"}) {
        QLocale::setDefault(QLocale(name));
        const bool isSwiss = *name != 'e';
        EXPECT_EQ(Length("1'000'500", kInches), isSwiss ? 1'000'500 : 0) << name;
        // In the Swiss locales an apostrophe before three digits separates thousands. Elsewhere it
        // marks feet, so 1'000 is one foot and no inches, 12. With fewer digits, as in 5'6, it
        // means feet in all three.
        EXPECT_EQ(Length("1'000", kInches), isSwiss ? 1000 : 12) << name;
        EXPECT_EQ(Length("5'6", kInches), 66) << name;
        EXPECT_EQ(Angle("30 15'"), 30.25) << name;
    }
}

TEST_F(TypedValues, LengthsMayHaveUnitsAndFractions)
{
    // A hyphen is ambiguous. In feet and inches, 3-4 1/4 means 36 + 4.25 = 40.25, while in inches
    // it is 3 - 4.25 = -1.25. Spaces around the hyphen make it a minus, and so does a second
    // number too large for inches: 48-12 is 36. With an inch mark, 3-1/2 is three and a half;
    // without one it is 2.5.
    const struct
    {
        QString text;
        // Applies to numbers that have no unit of their own: in feet, 5+3" is 60 + 3 = 63, and the
        // product 2*3 is six feet, or 72 inches.
        EUnits units;
        double value; // in inches or centimeters
    } rows[] = {
        {"5'6\"", kFeetAndInches, 66},
        {"5' 6", kFeetAndInches, 66},
        {"5'-6\"", kFeetAndInches, 66},
        {"5'-6 1/2\"", kFeetAndInches, 66.5},
        {"5′-6 1/2″", kFeetAndInches, 66.5},
        {"5' - 6\"", kFeetAndInches, 54},
        {"3-1/2\"", kFeetAndInches, 3.5},
        {"5-1/2\"", kMillimetres, 5.5 * 2.54},
        {"1'-4-1/2\"", kFeetAndInches, 16.5},
        {"1'-4-1/2\"", kInches, 16.5},
        {"3-4-1/2″ + 1-1/4\"", kFeetAndInches, 41.75},
        {"3-1/2", kFeetAndInches, 2.5},
        {"5 - 1/2\"", kInches, 4.5},
        {"5-3/2\"", kInches, 3.5},
        {"24/2-1/2\"", kInches, 11.5},
        {"3 1/2", kFeetAndInches, 3.5},
        {"3-4 1/4", kFeetAndInches, 40.25},
        {"3' 4 1/4", kFeetAndInches, 40.25},
        {"-3-4 1/4\"", kFeetAndInches, -40.25},
        {"10-6 + 0-11.5", kFeetAndInches, 137.5},
        {"10-6-2", kFeetAndInches, 124},
        {"5'-6-2", kFeetAndInches, 64},
        {"10 - 6", kFeetAndInches, 4},
        {"48-12", kFeetAndInches, 36},
        {"2*12-3", kFeetAndInches, 21},
        {"96/2-3", kFeetAndInches, 45},
        {"12-3*2", kFeetAndInches, 6},
        {"6-1cm", kFeetAndInches, 6 - 1 / 2.54},
        {"3-4 1/4", kInches, -1.25},
        {"30-6", kMillimetres, 2.4},
        {"1 / 2", kFeetAndInches, 0.5},
        {"5", kFeetAndInches, 5},
        {"1M 2' 3\"", kInches, 63387},
        {"1M 3\"", kInches, 63363},
        {"2'*3", kInches, 72},
        {"5'/2", kInches, 30},
        {"5+3'", kInches, 41},
        {"5+3\"", kFeet, 63},
        {"2*3", kFeet, 72},
        {"2*3+1\"", kFeet, 73},
        {"5", kMiles, 5 * 63360},
        {"2 m", kCentimetres, 200},
        {"1km+1k", kMetres, 200'000},
        {"15", kMillimetres, 1.5},
        {"15+1cm", kMillimetres, 2.5},
        {"1\"", kMillimetres, 2.54},
        {"2.54c", kInches, 1},
        {"12", kPixels, 12},
        {"12px", kPixels, 12},
        {"144", kTypographicPoints, 5.08},
        {"144pt", kInches, 2},
        {"144px", kTypographicPoints, 5.08},
        {"0.25 mm", kTypographicPoints, 0.025},
        {"1/0", kInches, 0},
        {"5'-", kInches, 0},
        {"5' 6'", kInches, 0},
        {"5' 6m", kInches, 0},
        {"1 2/", kInches, 0},
        {"5 ft", kInches, 0},
    };
    for (const auto& row : rows)
        EXPECT_DOUBLE_EQ(Length(row.text, row.units), row.value) << row.text.toStdString();

    TGUnitRecord units(kMetres, 3);
    units.SetScale(50);
    // 2.5 m are 250 cm, divided by 2.54 for inches, times 72 for drawing units, and divided by the
    // scale of 50.
    EXPECT_DOUBLE_EQ(StringToUnits("2.5", units), 250 * 72 / 2.54 / 50);
}

TEST_F(TypedValues, AnglesHaveManyForms)
{
    // Angles count counterclockwise from east, so N is 90. N 30 E leans 30 from there towards
    // east, giving 60, and S 30 W is 270 - 30 = 240. A counts clockwise from north: A 120 is 90 -
    // 120 = -30, shown as 330. Minutes and seconds are sixtieths: 30 + 15/60 + 36/3600 = 30.26.
    const struct
    {
        QString text;
        double degrees;
    } rows[] = {
        {"30.25", 30.25}, {"30 15 36", 30.26}, {"30°15'36\"", 30.26},
        {"30°15", 30.25}, {"10'", 1.0 / 6},    {"N 30 E", 60},
        {"n30°w", 120},   {"S 30 W", 240},     {"S 30 E", 300},
        {"N", 90},        {"E", 360},          {"W", 180},
        {"S", 270},       {"N 30", 30},        {"N -30 E", 120},
        {"A30", 60},      {"A 120", 330},      {"A-30", 120},
        {"G100", 90},     {"C-30", -30},       {"45*2-30", 60},
        {"30.5 15", 0},   {"30 61", 0},        {"30'20°", 0},
        {"N+", 0},        {"30 15 10 5", 0},   {"X30", 0},
        {"-N30E", -60},
    };
    for (const auto& row : rows)
        EXPECT_DOUBLE_EQ(Angle(row.text), row.degrees) << row.text.toStdString();

    EXPECT_EQ(Angle("30", kAzimuth), 60);
    // As a difference between angles, an azimuth has no north to start from and only changes its
    // sign.
    EXPECT_EQ(Angle("A30", kPlainAngle, false), -30);
    EXPECT_EQ(Angle("50", kGrads), 45);
    // Grads have no minutes, so a second number is refused.
    EXPECT_EQ(Angle("50 30", kGrads), 0);
}

TEST_F(TypedValues, WhatIsShownCanBeTypedBack)
{
    for (const EUnits unit : {kFractionalInches, kFeetAndInches, kInches, kFeet, kMiles, kMillimetres,
                              kCentimetres, kMetres, kKilometres, kPixels, kTypographicPoints}) {
        TGUnitRecord units(unit, 8);
        for (const double length : {7236.0, -36.0, 0.0}) {
            units.SetShowUnits(true);
            EXPECT_NEAR(StringToUnits(UnitsToString(units, length), units), length, 0.03) << unit;
            // Without unit signs, the text can only be read back through the unit in the record.
            units.SetShowUnits(false);
            EXPECT_NEAR(StringToUnits(UnitsToString(units, length), units), length, 0.03) << unit;
        }
    }
    for (const EAUnits unit : {kPlainAngle, kAzimuth, kBearing, kGrads}) {
        for (const EAAccuracy accuracy : {6, 8}) {
            TGUnitRecord units;
            units.SetAngleUnits(unit);
            // Grads are tested with accuracy 6 in both rounds.
            units.SetAngleAccuracy(unit == kGrads ? 6 : accuracy);
            for (const double degrees : {30.25, 100.0, 200.0, 359.0}) {
                const double angle = DegToRad(degrees);
                // Directions and differences have separate pairs of functions, because azimuths
                // and bearings start from north only for directions.
                EXPECT_NEAR(StringToAngle(AngleToString(units, angle), units), angle, 1e-6) << unit;
                EXPECT_NEAR(StringToDeltaAngle(DeltaAngleToString(units, angle), units), angle, 1e-6) << unit;
            }
        }
    }
}

TEST_F(TypedValues, AScaleOfNothingCountsAsFullSize)
{
    TGUnitRecord units;
    // Lengths are divided by the scale, so 0 has to be treated as 1: two inches are 2 * 72 = 144.
    units.SetScale(0);
    EXPECT_DOUBLE_EQ(StringToUnits(u"2\""_qs, units), 144);
}

TEST_F(TypedValues, NegativeLengthsReadBackInNotationsWithSignsOfTheirOwn)
{
    const TGUnitRecord units(kCentimetres, 2);
    const double length = -1234.5 * units.UnitLength();
    // Swedish uses the minus sign U+2212, and Hebrew puts an invisible direction mark before its
    // sign. Both have to be understood when read back.
    for (const char* name : {"sv_SE", "he_IL"}) {
        QLocale::setDefault(QLocale(name));
        EXPECT_NEAR(StringToUnits(UnitsToString(units, length), units), length, 1e-9) << name;
    }
}
