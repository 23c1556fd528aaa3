/*
 * Checks what a dimension says and where its text stands. Tests set units, accuracy, tolerances or
 * text on a TGObject and run DimLine or DimArc, which measures it, rewrites its text and places
 * the box that TextRect returns. In the text, carets enclose the measured value and \x02
 * characters enclose each tolerance or limit; the words around them belong to the user. Lengths
 * are in points, 72 to the inch. Placement depends on the global gDimSettings, so the fixture
 * resets it after each test.
 */
#include "Tessagramdb/Dimensions/DimensionLayout.h"

#include "QuorCommon/TGAngles.h"
#include "Tessagramdb/Dimensions/DimensionText.h"
#include "Tessagramdb/Dimensions/LengthText.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"

#include <gtest/gtest.h>

#include <QLocale>

#include <numbers>

namespace {

constexpr double pi = std::numbers::pi;
constexpr double kMillimetre = 72 / 25.4;

class DimensionLayout : public testing::Test
{
protected:
    ~DimensionLayout() override { gDimSettings = {}; }
    // The expected texts have a decimal point, so the locale of the machine must not decide the
    // separator.
    void SetUp() override { QLocale::setDefault(QLocale(QLocale::English)); }

    // The dimension has its own units and accuracy, millimetres with one decimal, apart from the
    // unit record that a test hands to DimLine.
    static TGObject Dimension(const TGLine& line)
    {
        TGObject dimension(TGObjectType::dimLine);
        dimension.SetLine(line);
        dimension.SetUnits(kMillimetres);
        dimension.SetAccuracy(1);
        dimension.SetTextFont(Platform::Font::User(12));
        dimension.SetTextSize(12);
        return dimension;
    }
    static TGUnitRecord Metric()
    {
        TGUnitRecord units(kMetres, 2);
        // This is why 125 mm appears without ".0" although the accuracy is 1.
        units.SetRemoveTrailingZeros(true);
        return units;
    }
    static void ExpectCenter(const TGObject& dimension, const TGPoint& center)
    {
        const TGPoint found = dimension.TextRect().MidPt();
        EXPECT_TRUE(EqualTPt(found, center, 1e-6))
            << found.h << ", " << found.v << " instead of " << center.h << ", " << center.v;
    }
};

} // namespace

TEST_F(DimensionLayout, ADimensionSaysWhatItMeasures)
{
    TGObject dimension = Dimension({{0, 0}, {125 * kMillimetre, 0}});
    dimension.SetDimText("ca. ^old^ wide");
    DimLine(nullptr, dimension, Metric());
    EXPECT_EQ(dimension.DimText(), "ca. ^125 mm^ wide");

    // A negative unit shows the number without its unit. With the scale of 50, 125 becomes 6250.
    dimension.SetUnits(-kMillimetres);
    TGUnitRecord units = Metric();
    units.SetScale(50);
    DimLine(nullptr, dimension, units);
    EXPECT_EQ(dimension.DimText(), "ca. ^6250^ wide");

    dimension.SetNumTolerances(kTwoTolerances);
    dimension.SetTolerance1(0.5 * kMillimetre);
    dimension.SetTolerance2(-0.2 * kMillimetre);
    DimLine(nullptr, dimension, Metric());
    EXPECT_EQ(dimension.DimText(), "ca. ^125^\x02+0.5\x02\x02-0.2\x02 wide");
    // With this flag the typed texts H7 and g6 stay, and only the value between the carets is
    // filled in.
    dimension.SetDimFlag(TGDimensionDataRef::literalTolerances, true);
    dimension.SetDimText("^^\x02H7\x02\x02g6\x02");
    DimLine(nullptr, dimension, Metric());
    EXPECT_EQ(dimension.DimText(), "^125^\x02H7\x02\x02g6\x02");
    // Limits replace the value, so the carets stay empty: 125 + 0.5 gives 125.5 and 125 - 0.2
    // gives 124.8. This happens even with the literal flag still set.
    dimension.SetNumTolerances(kLimits);
    DimLine(nullptr, dimension, Metric());
    // The literal is split because a hex escape takes in every hex digit that follows; in one
    // piece, the 125 would become part of the character.
    EXPECT_EQ(dimension.DimText(), "^^\x02"
                                   "125.5\x02\x02"
                                   "124.8\x02");

    // 63.3 inches are 5 feet and 3.3 inches. Accuracy 4 means sixteenths here, and 0.3 * 16 = 4.8
    // rounds to 5/16.
    TGObject feet = Dimension({{0, 0}, {0, 63.3 * 72}});
    feet.SetUnits(kFeetAndInches);
    feet.SetAccuracy(4);
    DimLine(nullptr, feet, Metric());
    EXPECT_EQ(feet.DimText(), "^5'-3 5/16\"^");

    TGObject ofDualTool = Dimension({{0, 0}, {0, 5 * 72}});
    ofDualTool.SetUnits(kInches);
    ofDualTool.SetDimFlag(TGDimensionDataRef::horizontalFractionBar, true);
    ofDualTool.SetDimText("^2,50\"^"); // from a country with another decimal separator
    DimLine(nullptr, ofDualTool, Metric());
    EXPECT_EQ(ofDualTool.DimText(), "^5.0\"^");
    EXPECT_TRUE(gPreciseInfo);
}

TEST_F(DimensionLayout, ABaselineDimensionMeasuresFromTheZeroPoint)
{
    TGObject dimension = Dimension({{100, 30 * kMillimetre}, {150, 30 * kMillimetre}});
    dimension.SetDimFlag(TGDimensionDataRef::baseline, true);
    TGUnitRecord units = Metric();
    units.SetZeroPt({0, 10 * kMillimetre});
    // The line lies at 30 mm and the zero point at 10 mm, which gives 20 mm. The line's own length
    // of 50 points does not count.
    DimLine(nullptr, dimension, units);
    EXPECT_EQ(dimension.DimText(), "^20 mm^");
    // The text begins 5 points beyond the end at 150. Half its height, not its width, leads from
    // there to the center.
    ExpectCenter(dimension, {155 + dimension.TextRect().Height() / 2, 30 * kMillimetre});

    // The minus sign in the old text is kept while the number and unit are replaced, so 2 cm turns
    // into -20 mm.
    dimension.SetDimText("El.^-2 cm^");
    DimLine(nullptr, dimension, units);
    EXPECT_EQ(dimension.DimText(), "El.^-20 mm^") << "a level below zero";
}

TEST_F(DimensionLayout, TolerancesAreSigned)
{
    const TGUnitRecord inches(kInches, 2);
    // 7.2 points are 0.1 inch. In inches, a zero takes the sign opposite to the other tolerance,
    // +0 beside -0.1 and -0 beside +0.1; in metric units it has no sign. In the last row, 72 /
    // 2.54 points are one centimetre, hence 0.01 m.
    const struct
    {
        TGUnitRecord units;
        double tolerance1, tolerance2;
        QString text1, text2;
    } rows[] = {
        {inches, 0, -7.2, "+0\"", "-0.1\""},         {inches, 0, 7.2, "-0\"", "+0.1\""},
        {inches, 7.2, 0, "+0.1\"", "-0\""},          {inches, -7.2, 0, "-0.1\"", "+0\""},
        {Metric(), 0, -72 / 2.54, "0 m", "-0.01 m"},
    };
    for (const auto& row : rows) {
        const auto [text1, text2] = DimensionToleranceStrings(row.units, false, kTwoTolerances, false, 1,
                                                              row.tolerance1, row.tolerance2, "", "");
        EXPECT_EQ(text1, row.text1);
        EXPECT_EQ(text2, row.text2);
    }
    // One tolerance gives a single ± text; the second value, 9, is ignored and its text stays
    // empty.
    EXPECT_EQ(DimensionToleranceStrings(inches, false, kOneTolerance, false, 1, 7.2, 9, "", ""),
              std::pair(QString("±0.1\""), QString()));
    // 7 is none of the known kinds, so both texts are empty and the passed "a" and "b" are not
    // returned.
    EXPECT_EQ(DimensionToleranceStrings(inches, false, 7, false, 1, 7.2, 9, "a", "b"),
              std::pair(QString(), QString()));
}

TEST_F(DimensionLayout, AToleranceHasTheDigitsThatWereTyped)
{
    const double inch = 72;
    const struct
    {
        EUnits units;
        int accuracy, kind;
        double length, tolerance1, tolerance2;
        QString text;
    } rows[] = {
        {kMillimetres, 0, kTwoTolerances, 434 * kMillimetre, 0.4 * kMillimetre, -0.25 * kMillimetre,
         "434|+0.4||-0.25|"},
        {kMillimetres, 0, kLimits, 434 * kMillimetre, 0.4 * kMillimetre, -0.25 * kMillimetre,
         "|434.4||433.75|"},
        {kMillimetres, 0, kLimits, 42.7 * kMillimetre, 0.1 * kMillimetre, 0, "|42.8||42.7|"},
        {kMillimetres, 2, kOneTolerance, 10.25 * kMillimetre, 5 * kMillimetre, 0, "10.25|±5|"},
        {kMillimetres, 1, kOneTolerance, 20 * kMillimetre, 0.01 * inch, 0, "20|±0.254|"},
        {kInches, 2, kOneTolerance, 2 * inch, 0.5 * kMillimetre, 0, "2|±0.02|"},
        {kInches, 1, kOneTolerance, 2 * inch, 0.5 * kMillimetre, 0, "2|±0.02|"},
        {kInches, 2, kOneTolerance, 2 * inch, 0.15 * kMillimetre, 0, "2|±0.006|"},
        {kFractionalInches, 2, kOneTolerance, 2.25 * inch, inch / 64, 0, "2 1/4\"|±1/64\"|"},
        {kFractionalInches, 2, kOneTolerance, 2.25 * inch, 0.5 * kMillimetre, 0, "2 1/4\"|±1/32\"|"},
    };
    for (const auto& row : rows) {
        TGObject dimension = Dimension({{0, 0}, {row.length, 0}});
        // The negative unit leaves out the unit name; only the rows in fractional inches keep
        // their inch sign.
        dimension.SetUnits(row.units == kFractionalInches ? row.units : -row.units);
        dimension.SetAccuracy(row.accuracy);
        dimension.SetNumTolerances(row.kind);
        dimension.SetTolerance1(row.tolerance1);
        dimension.SetTolerance2(row.tolerance2);
        // A new dimension has no typed tolerances yet, so this flag must make no difference.
        for (const bool literal : {false, true}) {
            dimension.SetDimFlag(TGDimensionDataRef::literalTolerances, literal);
            dimension.SetDimText("^^");
            DimLine(nullptr, dimension, Metric());
            // Carets go and each \x02 becomes a bar, which keeps the table readable.
            EXPECT_EQ(dimension.DimText().remove('^').replace('\x02', '|'), row.text);
        }
    }

    // For angles, accuracy 1 means whole degrees, 2 one decimal and 7 degrees with minutes. 0.01°
    // is 36 seconds, so the tolerance gains seconds that the angle itself does not show.
    const std::tuple<EAAccuracy, double, QString> angles[] = {
        {1, 0.5, "90°|±0.5°|"}, {2, 5, "90.0°|±5.0°|"}, {7, 0.01, "90° 0' |±0° 0' 36\" |"}};
    for (const auto& [accuracy, degrees, text] : angles) {
        TGObject arc(TGObjectType::dimArc);
        arc.SetUnRtRect({-100, -100, 100, 100});
        arc.SetArcAngle(pi / 2);
        InitDimArcHandle(nullptr, arc);
        arc.SetAccuracy(accuracy);
        arc.SetNumTolerances(kOneTolerance);
        arc.SetTolerance1(DegToRad(degrees));
        DimArc(nullptr, arc);
        EXPECT_EQ(arc.DimText().remove('^').replace('\x02', '|'), text);
    }
}

TEST_F(DimensionLayout, TheTextStandsWhereItIsWanted)
{
    const TGLine level({0, 0}, {100, 0}), upright({0, 100}, {0, 0});
    // Placements 4 and 5 put the text outside the line: 50 points from its middle to the end, 5
    // more, this length, and then half the text's width. The rows with swapped ends expect the
    // same place, so right and left do not depend on the direction in which the line was drawn.
    const double arrows = gDimSettings.OSLen();
    // Offsets from the middle of the line: in halves of the text's width and height, and in points.
    const struct
    {
        TGLine line;
        int placement;
        short vertical;
        TGPoint halves;
        TGPoint points;
    } rows[] = {
        {level, 1, 1, {0, -1}, {0, -1}},
        {{level.p2, level.p1}, 1, 1, {0, -1}, {0, -1}},
        {level, 2, 1, {0, 0}, {0, 0}},
        {level, 3, 1, {0, 1}, {0, 2}},
        {level, 4, 1, {1, 0}, {55 + arrows, 0}},
        {{level.p2, level.p1}, 4, 1, {1, 0}, {55 + arrows, 0}},
        {level, 5, 1, {-1, 0}, {-55 - arrows, 0}},
    };
    for (const auto& row : rows) {
        gDimSettings.SetVertTxtJust(row.vertical);
        TGObject dimension = Dimension(row.line);
        dimension.SetDimFlag(TGDimensionDataRef::rotatedText, true);
        dimension.SetTextJustification(row.placement);
        DimLine(nullptr, dimension, Metric());
        const TGRect text = dimension.TextRect();
        ExpectCenter(dimension, MidPt(row.line.p1, row.line.p2) + row.points +
                                    TGPoint(text.Width() / 2, text.Height() / 2) * row.halves);
    }

    // Beside a vertical line, the text reads from the right, from the left, or in the direction of the line.
    const TGLine downwards(upright.p2, upright.p1);
    // The last number is the side, -1 for left and 1 for right. Settings 1 and 2 fix the side,
    // while 3 follows the line: left when it runs upwards, right when downwards.
    const std::tuple<TGLine, short, double> sides[] = {
        {upright, 1, -1}, {upright, 2, 1}, {upright, 3, -1}, {downwards, 1, -1}, {downwards, 3, 1}};
    for (const auto& [line, vertical, side] : sides) {
        gDimSettings.SetVertTxtJust(vertical);
        TGObject dimension = Dimension(line);
        dimension.SetDimFlag(TGDimensionDataRef::rotatedText, true);
        DimLine(nullptr, dimension, Metric());
        // The text runs along the line, so half its height and a gap of 1 point separate its
        // center from the line; 50 is the middle of the line.
        ExpectCenter(dimension, {side * (dimension.TextRect().Height() / 2 + 1), 50});
    }

    TGObject moved = Dimension(level);
    // With 0 the text stays where it was moved to, however far from the line.
    moved.SetTextJustification(0);
    moved.SetTextCenterPt({-7, 300});
    DimLine(nullptr, moved, Metric());
    ExpectCenter(moved, {-7, 300});
}

TEST_F(DimensionLayout, TheBoxHoldsTheText)
{
    const auto size = [](const QString& text, int kind) {
        TGObject dimension = Dimension({{0, 0}, {100, 0}});
        dimension.SetNumTolerances(kind);
        dimension.SetDimText(text);
        // Computes only the box and leaves the text alone. DimLine would replace the 1000 with the
        // measured length.
        RecalDimTextRect(nullptr, dimension);
        return TGPoint(dimension.TextRect().Width(), dimension.TextRect().Height());
    };
    const Platform::Font font = Platform::Font::User(12);
    const TGPoint plain = size("^1000^", kNoTolerance);
    // The carets take no room, but a space after the value does. The 4 points are added once to
    // the whole box, so two lines add one more line height and no second margin.
    EXPECT_NEAR(plain.h, font.Width("1000 ") + 4, 1e-6);
    EXPECT_NEAR(plain.v, font.LineHeight() + 4, 1e-6);
    EXPECT_NEAR(size("one\r^1000^", kNoTolerance).v, 2 * font.LineHeight() + 4, 1e-6);
    EXPECT_GT(size("^1000^ wide", kNoTolerance).h, plain.h + font.Width("wide"));

    const TGPoint tolerances = size("^1000^\x02+0.5\x02\x02-0.25\x02", kTwoTolerances);
    EXPECT_GT(tolerances.h, plain.h + font.Width("-0.25"));
    // The two tolerances stand one above the other, so the box must be taller than two capitals
    // and its margin.
    EXPECT_GT(tolerances.v, 2 * font.CapHeight() + 4);
    const TGPoint limits = size("^^\x02"
                                "1000.5\x02\x02"
                                "999.75\x02",
                                kLimits);
    EXPECT_GT(limits.h, font.Width("1000.5"));
    EXPECT_GT(limits.v, 2 * font.CapHeight() + 4);
}

TEST_F(DimensionLayout, AnArcSaysItsAngle)
{
    // The text fits inside the arc of radius 100 but not inside the one of radius 3, where it
    // moves to the center of the circle.
    for (const double radius : {100.0, 3.0}) {
        TGObject arc(TGObjectType::dimArc);
        arc.SetUnRtRect({-radius, -radius, radius, radius});
        arc.SetStartAngle(0);
        arc.SetArcAngle(pi / 2);
        InitDimArcHandle(nullptr, arc);
        arc.SetAccuracy(1);
        arc.SetTextJustification(2);
        arc.SetDimFlag(TGDimensionDataRef::rotatedText, true);
        DimArc(nullptr, arc);
        EXPECT_EQ(arc.DimText(), "^90°^");
        const TGRect text = arc.TextRect();
        const TGPoint middle = text.MidPt();
        // The quarter circle is halved at 45 degrees, so both coordinates of the text's center
        // have the same size.
        EXPECT_NEAR(middle.h, -middle.v, 1e-9);
        if (radius > 3)
            EXPECT_NEAR(std::hypot(middle.Length() + text.Height() / 2, text.Width() / 2), radius, 1e-9)
                << "its ground touches the arc and cuts nothing off";
        else
            EXPECT_NEAR(middle.Length(), 0, 1e-9);
    }
}

TEST_F(DimensionLayout, ANewDimensionStartsWithTheSettingsOfItsTool)
{
    TGObject dimension = Dimension({{0, 0}, {100, 0}});
    // Set beforehand to show that InitDimHandle clears it: the new dimension has no tolerances,
    // and its carets are empty until it is measured.
    dimension.SetNumTolerances(kLimits);
    InitDimHandle(nullptr, dimension);
    EXPECT_EQ(dimension.DimText(), "^^");
    EXPECT_EQ(dimension.NumTolerances(), kNoTolerance);
    // The tool decides the text around the value; the diameter tool puts " D" after it.
    InitDimHandle(nullptr, dimension, diameterDimensionToolID);
    EXPECT_EQ(dimension.DimText(), "^^ D");
}
