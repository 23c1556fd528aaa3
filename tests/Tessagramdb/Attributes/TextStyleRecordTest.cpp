#include "Tessagramdb/Attributes/TGTextStyleRecord.h"

#include "Platform/Text/TextAttributes.h"
#include "Tessagramdb/Commands/MenuCommands.h"

#include "Tessagramdb/RecordStreams.h"

using Platform::TextAlignment;
using PlatformFont = Platform::Font;

namespace {

/// All values of a style.
QVariantMap Content(const TGTextStyleRecord& style)
{
    return style.NSDictionaryAddingLeavesToContainer(nullptr);
}

TGTextStyleRecord Example()
{
    TGTextStyleRecord style(PlatformFont(u"Liberation Serif"_qs, 13.5), kRedColor(), TextAlignment::Center,
                            2);
    style.SetStyleName(u"Größe"_qs);
    style.DoStyleCommand(cmdUnderline);
    QVariantMap dictionary = Content(style);
    dictionary["backColor"] = QVariantMap(*kYellowColor());
    return TGTextStyleRecord(nullptr, dictionary);
}

} // namespace

TEST(TextStyleRecord, KeepsWhatTheVersionHolds)
{
    const TGTextStyleRecord style = Example();
    EXPECT_EQ(Content(Streamed(style)), Content(style));
    EXPECT_EQ(Content(Streamed(style, 75)), Content(style));
    EXPECT_EQ(Content(Streamed(TGTextStyleRecord())), Content(TGTextStyleRecord()));

    QVariantMap expected = Content(style);
    expected.remove("backColor");
    expected["styleName"] = "";
    expected["underline"] = 0;
    EXPECT_EQ(Content(Streamed(style, 70)), expected);

    expected = Content(TGTextStyleRecord());
    expected["styleName"] = u"Größe"_qs;
    EXPECT_EQ(Content(Streamed(style, 69)), expected);
}

TEST(TextStyleRecord, ADamagedAlignmentIsTheNaturalOne)
{
    TGTextStyleRecord style = Example();
    QByteArray bytes = Written(style);
    bytes[bytes.size() - 10] = '\x7F'; // the alignment, which is followed by a double
    Read(style, bytes, 94);
    EXPECT_EQ(style.Alignment(), TextAlignment::Natural);
    QVariantMap dictionary = Content(style);
    dictionary["alignment"] = -1;
    EXPECT_EQ(TGTextStyleRecord(nullptr, dictionary).Alignment(), TextAlignment::Natural);
}

TEST(TextStyleRecord, OldStylesWithoutANameAreCalledByTheirFont)
{
    TGTextStyleRecord style;
    style.SetFontSize(10);
    const QString name = DefaultStyleName(20, 10);
    EXPECT_TRUE(name.endsWith(u" 10"_qs)) << qPrintable(name);
    EXPECT_EQ(Streamed(style, 69).GetStyleName(), name);
    EXPECT_EQ(Streamed(Example(), 34).GetStyleName(), DefaultStyleName(20, 13.5));
}

TEST(TextStyleRecord, NamesInMacOSRomanAreRead)
{
    TGTextStyleRecord style;
    style.SetStyleName(u"Gr??e"_qs);
    QByteArray bytes = Written(style, 69);
    bytes[bytes.size() - 5] = '\x9A'; // the low bytes of 16-bit characters
    bytes[bytes.size() - 3] = '\xA7';
    Read(style, bytes, 69);
    EXPECT_EQ(style.GetStyleName(), u"Größe"_qs);
}

TEST(TextStyleRecord, FollowsTheFontMenu)
{
    TGTextStyleRecord style(PlatformFont(u"LiberationSans"_qs, 12), kBlackColor(), TextAlignment::Left, 0);
    const PlatformFont plain = style.Font();
    style.DoStyleCommand(cmdPlain);
    EXPECT_EQ(style.Font(), plain);
    style.DoStyleCommand(cmdBold);
    style.DoStyleCommand(cmdItalic);
    EXPECT_EQ(style.FontTraits(), 3u);
    style.DoStyleCommand(cmdBold);
    EXPECT_EQ(style.FontTraits(), 1u);
    style.DoStyleCommand(cmdPlain);
    EXPECT_EQ(style.Font(), plain);

    const struct
    {
        long long command;
        const char* key;
        int value;
    } rows[] = {
        {cmdUnderline, "underline", 1},
        {cmdUnderline, "underline", 0},
        {cmdOutline, "outline", 1},
        {cmdStrikethrough, "strikethrough", 1},
        {cmdCenterJustify, "alignment", 2},
        {cmdRightJustify, "alignment", 1},
        {cmdFullJustify, "alignment", 3},
        {cmdShadow, "alignment", 3},
        {cmdAlignmentNatural, "alignment", 4},
        {cmdLeftJustify, "alignment", 0},
    };
    for (const auto& row : rows) {
        style.DoStyleCommand(row.command);
        EXPECT_EQ(Content(style)[row.key], row.value) << row.command;
    }
}

TEST(TextStyleRecord, NamesAttributesForRichText)
{
    namespace TextAttribute = Platform::TextAttribute;
    const TGTextStyleRecord style = Example();
    const QVariantMap attributes = style.GetAttributes();
    EXPECT_EQ(attributes[TextAttribute::kFont].value<PlatformFont>(), style.Font());
    EXPECT_EQ(attributes[TextAttribute::kColor].value<Platform::Color>(), Platform::Colors::Red);
    EXPECT_EQ(attributes[TextAttribute::kBackgroundColor].value<Platform::Color>(), Platform::Colors::Yellow);
    EXPECT_EQ(attributes[TextAttribute::kUnderline], 1);
    EXPECT_FALSE(attributes.contains(TextAttribute::kStrikethrough));
    const auto paragraph = attributes[TextAttribute::kParagraph].value<Platform::ParagraphStyle>();
    EXPECT_EQ(paragraph.alignment, TextAlignment::Center);
    EXPECT_EQ(paragraph.lineSpacing, 2);
}
