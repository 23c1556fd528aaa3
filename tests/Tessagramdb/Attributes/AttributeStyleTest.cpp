/*
 * Checks that a style keeps its name, attributes and switches when it is written to a stream or a
 * dictionary and read back. Example() supplies a style that differs from a new one, so that a
 * reader falling back on defaults would fail the comparison. An entry without usable style data
 * has to throw.
 */
#include "Tessagramdb/Attributes/TGAttributeStyle.h"

#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGPattern.h"

#include "Tessagramdb/RecordStreams.h"

#include <stdexcept>

namespace {

TGAttributeStyle Example()
{
    TGAttributeRec attributes;
    attributes.SetPenColor(kRedColor());
    TGAttributeStyle style;
    style.SetName(u"Wände"_qs);
    style.SetAttributes(attributes);
    style.SetArrowsOn(false);
    return style;
}

} // namespace

TEST(AttributeStyle, BeginsAsAThinBlackLine)
{
    const TGAttributeStyle style = Streamed(TGAttributeStyle());
    EXPECT_EQ(style.Name(), u"New Style"_qs);
    EXPECT_EQ(style.Attributes()->PenPattern(), kBlackPat());
    EXPECT_EQ(style.Attributes()->FillColor(), kBlackColor());
    EXPECT_EQ(style.Attributes()->PenSize(), 1);
    EXPECT_TRUE(style.PenColorOn() && style.ArrowsOn() && style.HatchesOn() && style.FillAlphaOn());
}

TEST(AttributeStyle, KeepsItsContentInStreamsAndTables)
{
    const TGAttributeStyle style = Example();
    EXPECT_EQ(style, Example());
    EXPECT_EQ(Streamed(style), style);
    // An older stream version must keep the same content, including the "ä" in the name.
    EXPECT_EQ(Streamed(style, 69), style);

    TGAttributeStyle stored;
    CreateElementFromDictionary(CreateDictionaryFromElement(style), stored);
    EXPECT_EQ(stored, style);
    EXPECT_FALSE(stored.ArrowsOn());
    stored.SetArrowsOn(true);
    EXPECT_NE(stored, style);
}

TEST(AttributeStyle, AnEntryThatHoldsNoneIsToldApart)
{
    TGAttributeStyle style;
    EXPECT_THROW(CreateElementFromDictionary({}, style), std::runtime_error);
    QVariantMap cut = CreateDictionaryFromElement(Example());
    // Only the last byte is missing here. The reader has to notice even this, and not return a
    // half-filled style.
    cut["CAttrStyleData"] = cut["CAttrStyleData"].toByteArray().chopped(1);
    EXPECT_THROW(CreateElementFromDictionary(cut, style), std::runtime_error);
}
