/*
 * Checks how typed lengths and numbers are read, filtered, tidied and written. Results depend on
 * the default locale, which is shared by the whole process, so the fixture sets English before
 * each test and again after it. The first tests turn text into lengths, those in the middle cover
 * input fields and the writing of numbers, and the last reads back in several languages what was
 * written.
 */
#include "BMUtilities/UnitParsing.h"

#include "BMUtilities/NumberStrings.h"
#include "Platform/Defaults.h"

#include <gtest/gtest.h>

#include <QLocale>

namespace {

class UnitParsing : public testing::Test
{
protected:
    ~UnitParsing() override { QLocale::setDefault(QLocale(QLocale::English)); }

    void SetUp() override { QLocale::setDefault(QLocale(QLocale::English)); }

    static double Inches(const QString& text)
    {
        // No row expects -1, so a conversion that leaves the value alone is noticed.
        double value = -1;
        // The flag decides what a number without a unit means: inches here, centimetres below.
        ConvertStr2Inches(text, value, true);
        return value;
    }
    static double Centimetres(const QString& text)
    {
        double value = -1;
        ConvertStr2Inches(text, value, false);
        return value;
    }
};

} // namespace

TEST_F(UnitParsing, ReadsLengthsAsTheyAreTyped)
{
    // Feet, inches and fractions add up: 12 * 12 + 6 + 1/2 = 150.5. A hyphen between the parts
    // only joins them, while one in front makes the length negative. A division by zero gives 0,
    // and what follows the inch sign is ignored, so the 99 of the last row doesn't count.
    struct
    {
        const char* text;
        double inches;
    } const rows[] = {
        {"3'6\"", 42},       {"1 1/2", 1.5},  {"1-1/2\"", 1.5},
        {"3/4", 0.75},       {"3 / 4", 0.75}, {"12'-6 1/2\"", 150.5},
        {"-2'", -24},        {"3′", 36},      {"3′6″", 42},
        {"−2'", -24},        {"1M", 63360},   {"12.5", 12.5},
        {".5", 0.5},         {"", 0},         {"1/0", 0},
        {"2.54cm", 1},       {"25.4mm", 1},   {"  7", 7},
        {"1,250.5", 1250.5}, {"3 6\" 99", 9},
    };
    for (const auto& row : rows)
        EXPECT_DOUBLE_EQ(Inches(QString::fromUtf8(row.text)), row.inches) << row.text;
    EXPECT_EQ(Inches({}), 0);

    // Results are in centimetres, so 1k, a kilometre, is 100000. As above, a number after the unit
    // is dropped: 2m 40 stays 200.
    struct
    {
        const char* text;
        double centimetres;
    } const metricRows[] = {{"25mm", 2.5}, {"2m", 200},   {"1k", 100000},
                            {"12", 12},    {"1\"", 2.54}, {"2m 40", 200}};
    for (const auto& row : metricRows)
        EXPECT_DOUBLE_EQ(Centimetres(QString::fromUtf8(row.text)), row.centimetres) << row.text;
}

TEST_F(UnitParsing, SeparatorsAreThoseOfTheUserWhateverIsShown)
{
    for (const bool shown : {false, true}) {
        // The preference affects how numbers are written. Reading accepts the separators whether
        // they are shown or not.
        const Platform::TemporaryDefault preference(u"TX10_ShowThousandsSeperators"_qs, shown);
        EXPECT_EQ(NumToString_(1234), shown ? u"1,234"_qs : u"1234"_qs);
        EXPECT_EQ(Inches(u"1,250.5"_qs), 1250.5);
        EXPECT_EQ(InchTokenToNumber(u"1,000"), 1000);
    }
    // Comma and full stop change their roles here: 1.250,5 is the 1,250.5 from above.
    QLocale::setDefault(QLocale(QLocale::German));
    EXPECT_EQ(Inches(u"1.250,5"_qs), 1250.5);
    QLocale::setDefault(QLocale(QLocale::French));
    EXPECT_EQ(Inches(u"1\u202F250,5"_qs), 1250.5);
    EXPECT_EQ(Inches(u"12.5"_qs), 12.5) << "the full stop of the number pad";
}

TEST_F(UnitParsing, FieldsKeepWhatTheyAllow)
{
    // Two full stops in a row are a quick way to type the foot mark. The x isn't allowed and is
    // dropped.
    EXPECT_EQ(ErrorTrapUnitInput(u"x12..6"_qs), u"12'6"_qs);
    EXPECT_EQ(ErrorTrapUnitInput(u"12ft"_qs), u"12"_qs);
    EXPECT_EQ(ErrorTrapAngleInput(u"N45°E"_qs), u"N45°E"_qs);
    EXPECT_EQ(ErrorTrapRealInput(u"1,200.5'"_qs), u"1,200.5"_qs);
    // Neither a sign nor a blank is kept, so the digits on both sides move together.
    EXPECT_EQ(ErrorTrapIntegerInput(u"-1 2"_qs), u"12"_qs);
    EXPECT_EQ(ErrorTrapFracInput(u"a1/2"_qs), u"1/2"_qs);
}

TEST_F(UnitParsing, NumbersAreWrittenInTheUsersNotation)
{
    EXPECT_EQ(NumToString_(1234.5, 2, kGroupThousands), u"1,234.50"_qs);
    EXPECT_EQ(NumToString_(1234.5, 2, kNoThousands), u"1234.50"_qs);
    EXPECT_EQ(NumToString_(1234), u"1234"_qs);
    EXPECT_EQ(NumToString_(1234, 0, kThousandsUnlessUnwanted), u"1,234"_qs);
    // Halves are rounded away from zero, as the -3 for -2.5 below shows as well.
    EXPECT_EQ(NumToString_(2.5), u"3"_qs);
    // As a double, 1.005 lies slightly below the typed number, and plain rounding would give 1.00.
    EXPECT_EQ(NumToString_(1.005, 2), u"1.01"_qs) << "the number that was typed, not its binary form";
    // 31.5 * 25.4 / 72 = 11.1125, again a half at the last digit.
    EXPECT_EQ(NumToString_(31.5 / (72 / 25.4), 3), u"11.113"_qs) << "7/16 of an inch";
    EXPECT_EQ(NumToString_(-2.5), u"-3"_qs);
    QLocale::setDefault(QLocale(QLocale::German));
    EXPECT_EQ(NumToString_(1234.5, 1, kGroupThousands), u"1.234,5"_qs);
}

TEST_F(UnitParsing, TypedTextIsTidied)
{
    // The thousands separators go along with the zeros, and so does a decimal point with nothing
    // left behind it.
    QString text = u"1,234.500"_qs;
    RemoveTrailingZeros(text);
    EXPECT_EQ(text, u"1234.5"_qs);
    text = u"12.000"_qs;
    RemoveTrailingZeros(text);
    EXPECT_EQ(text, u"12"_qs);
    // The first operator of a run stays. A single one, as in 3+4 below, isn't touched.
    text = u"3+-"_qs;
    StripConsecutiveOperators(text);
    EXPECT_EQ(text, u"3+"_qs);
    text = u"3+4"_qs;
    StripConsecutiveOperators(text);
    // 0 leaves the text alone, while 2 puts a plus in front.
    SetStringSign(0, text);
    EXPECT_EQ(text, u"3+4"_qs);
    SetStringSign(2, text);
    EXPECT_EQ(text, u"+3+4"_qs);
}

TEST_F(UnitParsing, FindsTheEndOfATypedValue)
{
    using Scan = void (*)(const QString&, int, int&);
    // Positions count from 1, and the end is the last character of the value. If no value begins
    // at the start, the end is one less: 0 for /4 from 1, and 2 for 12 from 3. A sign in front
    // belongs to a unit value, but a later plus ends it, so -3+4 ends at 2.
    struct
    {
        Scan scan;
        const char* text;
        int start;
        int end;
    } const rows[] = {
        {NextUnitInput, "12'-6 1/2\"+3", 1, 10},
        {NextUnitInput, "5cm+2", 1, 3},
        {NextUnitInput, "3/", 1, 2},
        {NextUnitInput, "/4", 1, 0},
        {NextUnitInput, "5mm", 1, 3},
        {NextUnitInput, "-3+4", 1, 2},
        {NextUnitInput, "12", 3, 2},
        {NextRealInput, "1.5.2", 1, 3},
        {NextRealInput, "12", 1, 2},
        {NextRealInput, "+1", 1, 0},
        {NextIntInput, "1.5", 1, 1},
        {NextIntInput, "x12y", 2, 3},
    };
    for (const auto& row : rows) {
        int end = -1;
        row.scan(QString::fromUtf8(row.text), row.start, end);
        EXPECT_EQ(end, row.end) << row.text;
    }
}

TEST_F(UnitParsing, WhatIsWrittenReadsBackInEveryNotation)
{
    // These languages differ in their separators and in the character for minus. The values end in
    // .5, which a double holds exactly, so they can be compared without a tolerance.
    for (const char* name : {"en_US", "de_DE", "fr_FR", "sv_SE", "fi_FI", "nb_NO", "he_IL"}) {
        QLocale::setDefault(QLocale(name));
        for (const double value : {-2.5, 1234.5, -1234567.5}) {
            const QString text = NumToString(value, 1, kGroupThousands);
            EXPECT_EQ(StringToNum(text), value) << name;
            EXPECT_EQ(Inches(text), value) << name;
        }
    }
    QLocale::setDefault(QLocale("sv_SE"));
    // Taken for a thousands separator, the blank would make this 1100/200 = 5.5.
    EXPECT_EQ(Inches(u"1\u00A0100/200"_qs), 1.5) << "the separator before a fraction is a blank";
}
