/*
 * Follows the text of a dimension through its round: a template is filled with number and
 * tolerances, taken apart again, and merged with an edited text. The number stands between two ^
 * marks and each tolerance between two \x02 characters.
 */
#include "Tessagramdb/Dimensions/DimensionText.h"

#include <gtest/gtest.h>

namespace {

const QString kTwoTolerancesText = "^1.25^\x02+0.01\x02\x02-0.02\x02 R";

} // namespace

TEST(DimensionText, IsPutTogetherFromItsTemplate)
{
    // Tolerances go right behind the second ^, before any suffix. With kLimits the number is left
    // out, without a marker it is not inserted, and kind 4 gives the bare number.
    const struct
    {
        QString textTemplate;
        short kind;
        QString text;
    } cases[] = {
        {"12^^", kNoTolerance, "12^1.25^"},
        {"^^ R", kTwoTolerances, kTwoTolerancesText},
        {"^^", kOneTolerance, "^1.25^\x02+0.01\x02"},
        {"^^", kLimits, "^^\x02+0.01\x02\x02-0.02\x02"},
        {"no marker", kOneTolerance, "no marker\x02+0.01\x02"},
        {"^^", 4, "1.25"},
    };
    for (const auto& [textTemplate, kind, text] : cases)
        EXPECT_EQ(AssembleDimensionText(textTemplate, "1.25", "+0.01", "-0.02", kind), text);
}

TEST(DimensionText, ComesApartAgain)
{
    EXPECT_EQ(DimensionTextWithoutTolerances(kTwoTolerancesText),
              (DimensionTextAndTolerances{"^1.25^ R", "+0.01", "-0.02"}));
    EXPECT_EQ(DimensionTextWithoutTolerances("^1^\x02odd"),
              (DimensionTextAndTolerances{"^1^\x02odd", "", ""}));

    const struct
    {
        QString text;
        DimensionTextParts parts;
    } cases[] = {
        {"about " + kTwoTolerancesText, {"about ", "1.25", " R", "+0.01", "-0.02"}},
        {"a^1^ b", {"a", "1", " b", "", ""}},
        {"plain", {"plain", "", "", "", ""}},
        {"one ^ marker", {}},
        {"th^r^ee^", {}},
    };
    for (const auto& [text, parts] : cases)
        EXPECT_EQ(DecomposeDimensionString(text), parts) << text.toStdString();

    // A third ^ is ignored here, whereas decomposing such a text gives only empty parts.
    EXPECT_EQ(ExtractDimensionSubstring("a^1.25^b^"), "1.25");
    EXPECT_EQ(ExtractDimensionSubstring("a^b"), "");
    EXPECT_EQ(StringWithDimensionSymbolsRemoved("a^1.25^b"), "a1.25b");
}

TEST(DimensionText, AnEditTakesOnlyTheChosenParts)
{
    // Chosen parts come from the edit, the others from the old text, and the number comes back
    // empty. The last flag decides whether tolerances appear at all, so the final case has none
    // though both were chosen.
    const QString edited = "^9^ diameter\x02+9\x02\x02-9\x02";
    EXPECT_EQ(MergeDimensionEditText(kTwoTolerancesText, edited, true, false, false, true, kTwoTolerances),
              "^^\x02+0.01\x02\x02-0.02\x02 diameter");
    EXPECT_EQ(MergeDimensionEditText(kTwoTolerancesText, edited, false, true, false, true, kLimits),
              "^^\x02+9\x02\x02-0.02\x02 R");
    EXPECT_EQ(MergeDimensionEditText(kTwoTolerancesText, edited, false, true, true, false, kLimits), "^^ R");
}
