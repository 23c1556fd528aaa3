/*
 * Checks how lengths, angles and rises are written, and how the text tool borrows the style of the
 * dimension tool. The borrowing starts with SetUpDimTextAttrs() and ends with
 * RestoreDimTextAttrs(); in between it follows the active drawing, as each drawing has its own
 * styles for both tools. Tool() makes sure that the tools exist before their styles are used.
 */
#include "TessagramPro/Runtime/ToolServices.h"
#include "TessagramPro/ToolBench.h"
#include "TessagramPro/Tools/Dimensions/DimLineText.h"
#include "TessagramPro/Tools/Dimensions/DimTextAttributes.h"
#include "TessagramPro/Tools/Dimensions/MeasureTexts.h"
#include "Tessagramdb/Commands/TGPickboard.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/ToolsInHand.h"

using DimensionTexts = ToolBench;

namespace {

/// Finds the tool, or adds it to a palette that all tests share.
TGPickboardItemRef Tool(const TGToolID& id)
{
    static const auto palette = std::make_shared<TGPickboard>(TGUUID());
    const TGPickboardItemRef known = TGPickboard::GetToolByToolID(id);
    return known ? known : AddToolToPalette(0, id, TGToolType::drawing, palette, "Tool");
}

} // namespace

TEST_F(DimensionTexts, AMeasureIsToldInBothSystemsAtTheScaleOfTheDrawing)
{
    constexpr double kMillimetre = 72 / 25.4;
    aDimLineRec settings;
    settings.EngChoice = kEngFeetAndInches;
    // At scale 2 the first length is 1828.8 mm, told as 1829 because no accurate value is asked
    // for. 12.625 mm doubles to 25.25 mm or 0.9941 inches, for which 509/512 is the nearest 512th.
    const std::tuple<EUnits, double, bool, const char*, const char*> cases[] = {
        {kMillimetres, 914.4 * kMillimetre, false, "1829 mm", "6'-0\""},
        {kMillimetres, 12.625 * kMillimetre, true, "25.25mm", "509/512\""},
        {kInches, 72, false, "2\"", "50.8mm"},
        {kInches, 72.36, true, "2.01\"", "51.054mm"},
    };
    for (const auto& [units, length, accurate, first, second] : cases) {
        TGUnitRecord record(units, 0);
        record.SetShowUnits(true);
        record.SetAngleAccuracy(1);
        db->SetEffectiveUnits__(record);
        db->SetEffectiveScale(2);
        EXPECT_EQ(MeasureStr(db, length, accurate), first);
        EXPECT_EQ(DualMeasureStr(db, settings, length, accurate), second);
    }
    EXPECT_EQ(AngleStr(db, 30), "30°");
}

TEST_F(DimensionTexts, ARiseJoinsItsFractionWithAHyphenAndIsNeverOneTooLow)
{
    // The last rise is a hair below 6, as floating-point division can leave it; cutting it off
    // would give 5. Likewise 7.99 rounds up to 8, with no fraction left to write.
    const std::tuple<double, bool, short, aNbrFracts, const char*> cases[] = {
        {7.5, false, 0, 1, "7-1/2"},
        {0.5, false, 0, 1, "1/2"},
        {7.5, true, 2, 0, "7.50"},
        {-7.5, false, 0, 1, "-7-1/2"},
        {7.99, false, 0, 2, "8"},
        {0, false, 0, 3, "0"},
        {(0.1 + 0.2) / 0.1 * 2 - 1e-12, false, 0, 0, "6"},
    };
    for (const auto& [rise, isDecimal, decimals, fractions, expected] : cases) {
        QString text;
        RiseToString(rise, isDecimal, decimals, fractions, text);
        EXPECT_EQ(text, expected);
    }
}

TEST_F(DimensionTexts, OnlyAUsersStringWithABreakInTheValueIsBad)
{
    EXPECT_TRUE(GoodDimString(""));
    EXPECT_TRUE(GoodDimString("SEE\rNOTE"));
    EXPECT_TRUE(GoodDimString("SEE\r^DIM^\r"));
    // A break may stand before or after the carets, but not between them, where the value goes.
    EXPECT_FALSE(GoodDimString("^DI\rM^"));
}

TEST_F(DimensionTexts, AreWrittenInTheStyleOfTheDimensionToolWhichKeepsWhatTheUserChanges)
{
    const auto text = Tool(advancedTextToolID);
    const auto dimension = Tool(dimensionLineToolID);
    const auto setSize = [](TGPtr<TGDB> drawing, const TGPickboardItemRef& tool, double size) {
        TGTextStyleRecord style = GetToolTextAttributes(drawing, tool);
        style.SetFontSize(size);
        SetToolTextAttributes(drawing, tool, style);
    };
    const auto size = [](TGPtr<TGDB> drawing, const TGPickboardItemRef& tool) {
        return GetToolTextAttributes(drawing, tool).FontSize();
    };
    TGDB other;
    setSize(db, text, 20);
    setSize(db, dimension, 8);
    setSize(&other, dimension, 7);
    setSize(&other, text, 30);

    SetUpDimTextAttrs();
    EXPECT_EQ(size(db, text), 8);
    setSize(db, text, 9);
    // Switching drawings hands the borrowed style over: the 9 set on the text tool goes to the
    // dimension tool of the first drawing, whose text tool gets its 20 back, and the text tool of
    // the other drawing takes on 7.
    SetActiveDrawingWindow(&other);
    EXPECT_EQ(size(db, text), 20);
    EXPECT_EQ(size(db, dimension), 9);
    EXPECT_EQ(size(&other, text), 7);
    RestoreDimTextAttrs();
    EXPECT_EQ(size(&other, text), 30);
    EXPECT_EQ(size(&other, dimension), 7);
}

TEST_F(DimensionTexts, TheTextToolGetsItsStyleBackWhenTheLastDrawingHasClosed)
{
    const auto text = Tool(advancedTextToolID);
    // The result is not needed; the dimension tool only has to exist.
    Tool(dimensionLineToolID);
    // Read from the tool itself, because the drawing is gone by the time of the last check.
    const auto kept = [&] { return text->ToolAttributes().GetTextStyle().FontSize(); };
    auto closing = std::make_unique<TGDB>();
    SetActiveDrawingWindow(closing.get());
    SetToolTextAttributes(closing.get(), text, {u"Liberation Sans"_qs, 31, 0, kBlackColor(), {}, 0});
    SetUpDimTextAttrs();
    EXPECT_NE(kept(), 31);
    closing.reset();
    RestoreDimTextAttrs();
    EXPECT_EQ(kept(), 31);
}
