/*
 * Builds dimension lines from aDimInfoRec and checks their text, its position and the arrows. The
 * fixture holds a drawing at scale 2 and metric settings, and Make() turns a line between two
 * points into a dimension. An aDimInfoRec comes either from settings or from an existing
 * dimension, and both ways are tested. In the texts the measured value stands between carets: 72
 * units are one inch, doubled by the scale, hence 50.8 mm.
 */
#include "TessagramPro/Tools/Dimensions/DimInfoRec.h"

#include "TessagramPro/Tools/Dimensions/DimLineText.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Scenes.h"

namespace {

class DimInfo : public testing::Test
{
protected:
    DimInfo()
    {
        db.SetEffectiveScale(2);
        settings.IsEngMeas = false;
    }

    static TGObject Make(const aDimInfoRec& info, const TGPoint& from, const TGPoint& to)
    {
        TGObject dimension;
        info.LineToDimLine(LineShape(from, to), dimension);
        return dimension;
    }
    /// Replaces the markers of tolerances with bars.
    static QString Text(const TGObject& dimension) { return dimension.DimText().replace(u'\x02', u'|'); }

    TGDB db;
    aDimLineRec settings;
};

TEST_F(DimInfo, EnglishLengthsCarryAndReduceTheirFractions)
{
    // 11.99 rounds to 12 inches, which must carry into 1'-0". Fractional inches with precision 0
    // drop the fraction instead, so 2.9 becomes 2.
    const std::tuple<double, aEngChoice, short, const char*> cases[] = {
        {63, kEngFeetAndInches, 2, "5'-3\""},     {63.5, kEngFeetAndInches, 2, "5'-3 1/2\""},
        {11.99, kEngFeetAndInches, 3, "1'-0\""},  {13, kEngFeetAndInches, 0, "1'-1\""},
        {0.25, kEngFractionalInches, 2, "1/4\""}, {0.01, kEngFractionalInches, 2, "0\""},
        {2.9, kEngFractionalInches, 0, "2\""},    {-1.5, kEngFractionalInches, 2, "-1 1/2\""},
        {0.5, kEngInches, 2, "0.50\""},           {18, kEngFeet, 1, "1.5'"},
    };
    for (const auto& [inches, choice, precision, expected] : cases) {
        QString text;
        XToEngString(nullptr, inches * 72, choice, precision, true, text);
        EXPECT_EQ(text, expected);
    }
}

TEST_F(DimInfo, TheTextHoldsTheUsersWordsAndTheTolerances)
{
    constexpr double kMillimetre = 72 / 25.4;
    settings.UsersStr = "Ø^DIM^ TYP";
    // Tolerances are real sizes that the drawing scale does not multiply: 1.5 mm reads ±1.5, while
    // the 72 units of the line double to 50.8 mm.
    settings.Tol1 = 1.5 * kMillimetre;
    settings.Tol2 = -2 * kMillimetre;
    const char* const texts[] = {"Ø^50.8^ TYP", "Ø^50.8^|±1.5| TYP", "Ø^50.8^|+1.5||–2| TYP",
                                 "Ø^^|52.3||48.8| TYP"};
    for (const char* text : texts) {
        TGObject made = Make({&db, settings, kSingleLineRequest, kLineForLinear}, {0, 0}, {72, 0});
        EXPECT_EQ(Text(made), text);
        EXPECT_EQ(Text(Make({&db, made, 2}, {0, 50}, {0, 122})), text) << "rebuilt";
        DimLine(&db, made, 2.0);
        EXPECT_EQ(Text(made), text) << "measured anew";
        // Each step of DimStyle selects the next text: no tolerance, one for both directions, two
        // separate ones, then the limits 50.8 + 1.5 and 50.8 - 2 in place of the value.
        ++settings.DimStyle;
    }
}

TEST_F(DimInfo, TheLowerOfTwoLinesIsInTheOtherSystemAndInBrackets)
{
    const TGObject upper = Make({&db, settings, kUpperLineRequest, kLineForLinear}, {0, 0}, {72, 0});
    const TGObject lower = Make({&db, settings, kLowerLineRequest, kLineForLinear}, {0, 0}, {72, 0});
    EXPECT_EQ(Text(upper), "^50.8^");
    EXPECT_EQ(Text(lower), "[^2.0\"^]");
    EXPECT_LT(upper.TextRect().bottom, 0);
    EXPECT_GT(lower.TextRect().top, 0);

    settings.RotText = true;
    const aDimInfoRec first(&db, settings, kUpperLineRequest, kLineForLinear);
    // A vertical line must keep its upper text on the left, whichever way it was drawn and even
    // when rounding tips it slightly.
    for (const double rounding : {0.0, 1e-13, -1e-13})
        for (const double length : {72, -72})
            EXPECT_LT(Make(first, {0, 0}, {rounding, length}).TextRect().MidPt().h, 0) << rounding << length;
}

TEST_F(DimInfo, ARebuiltDimensionMeasuresAnewAndKeepsItsTextWhereItWasPut)
{
    TGObject old = Make({&db, settings, kSingleLineRequest, kLineForLinear}, {0, 0}, {72, 0});
    old.SetTextJustification(kTextByUser);
    // The text lies (10, -20) from the middle of the old line at (36, 0). The new middle is (9,
    // 0), so it has to land at (19, -20).
    old.SetTextCenterPt({46, -20});
    aDimInfoRec info(&db, old, 2);
    info.CheckArrowsIn(LineShape({0, 0}, {18, 0}));
    const TGObject rebuilt = Make(info, {0, 0}, {18, 0});
    EXPECT_EQ(Text(rebuilt), "^12.7^");
    EXPECT_NEAR(LineLength(rebuilt.TextRect().MidPt(), TGPoint(19, -20)), 0, 1e-9);
    EXPECT_FALSE(rebuilt.DimFlag(TGDimensionDataRef::arrowsInside));
}

TEST_F(DimInfo, OneThatTheDrawingWordedKeepsThatFormAndItsLiteralTolerance)
{
    const auto dimension = [this](double length) {
        TGObject made = LineShape({0, 0}, {length, 0}, TGObjectType::dimLine);
        made.SetUnits(kCentimetres);
        made.SetAccuracy(2);
        made.SetNumTolerances(1);
        made.SetDimFlag(TGDimensionDataRef::literalTolerances, true);
        made.SetDimFlag(TGDimensionDataRef::rotatedText, true);
        made.SetTextJustification(kTextBeyondRight);
        made.SetDimText("^^\x02H7\x02");
        DimLine(&db, made, 2.0);
        return made;
    };
    // 144 units at scale 2 are 4 inches or 10.16 cm; the unit and H7 come from the old dimension.
    const TGObject rebuilt = Make({&db, dimension(72), 2}, {0, 0}, {144, 0});
    EXPECT_EQ(Text(rebuilt), "^10.16 cm^|H7|");
    EXPECT_NEAR(rebuilt.TextRect().left, dimension(144).TextRect().left, 1e-9);
}

TEST_F(DimInfo, ABaseLineDimensionStatesItsCoordinateBeyondItsEnd)
{
    // The line is 80 long, but the text gives its horizontal position: 72 units at scale 2 are
    // 50.8 mm.
    const TGObject dimension = Make({&db, settings, kSingleLineRequest}, {72, 10}, {72, 90});
    EXPECT_EQ(Text(dimension), "^50.8^");
    EXPECT_NEAR(dimension.TextRect().MidPt().v, 93 + dimension.TextRect().Width() / 2, 1e-9);
}

} // namespace
