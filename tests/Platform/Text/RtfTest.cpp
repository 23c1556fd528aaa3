/*
 * Reads and writes RTF and compares the outcome with texts, attributes, sizes and errors listed in
 * tables. A round trip goes from a RichText through WriteRtf to bytes and back through ReadRtf,
 * and equality of the two texts decides. Everything() and Table() supply the input for round
 * trips, for the summary and for cuts at each byte. ReadRtf returns a text even from damaged input
 * and reports trouble through its optional Error, so several tests look at both. Later tests hand
 * it packed, cut or senseless input, where it has to end in time and tell of damage.
 */
#include "Harness/WorkTimer.h"
#include "Platform/Text/Font.h"
#include "Platform/Text/RtfReader.h"
#include "Platform/Text/RtfWriter.h"
#include "Platform/Text/TextLink.h"

#include <gmock/gmock.h>

#include <QImage>
#include <QPainter>
#include <QtEndian>

using namespace Platform;
using testing::HasSubstr;

namespace {

// RichTextTest.cpp has the same helper; the unnamed namespace gives each file its own, so they do
// not clash. The variant keeps the type of the value: 1 is stored as an int, 3.0 as a double.
template <typename Value>
TextAttributes With(QLatin1StringView name, const Value& value)
{
    return {{name, QVariant::fromValue(value)}};
}

TextPicture SmallPicture()
{
    QImage image(3, 2, QImage::Format_RGB32);
    image.fill(Qt::red);
    return TextPicture::FromImage(image);
}

/// A text with every attribute, a picture, an empty paragraph, and a table between two paragraphs.
RichText Everything()
{
    using namespace TextAttribute;
    // Braces and backslashes are RTF syntax and the clef takes two UTF-16 units, so this piece
    // needs several kinds of escapes. Its 12.345 points are 24.69 half-points, which the whole
    // number after \fs cannot express alone.
    RichText text("Grundriß {1}\\2 \t½″ 𝄞 ", With(kFont, Font("LiberationSans-Bold", 12.345)));
    const auto append = [&](const QString& word, const TextAttributes& attributes) {
        text.Replace({text.Length(), 0}, word, attributes);
    };
    append("font ", With(kFont, Font("Größe-Kursiv Condensed", 1234.5)));
    // 0.12345 of 255 is about 31.5, so the whole steps of a standard colour table would not bring
    // this back exactly, and such a table has no place for the opacity of 0.25.
    append("color ", With(kColor, Color(0.12345, 0.5, 1, 0.25)));
    append("background ", With(kBackgroundColor, Colors::Yellow));
    append("underline ", With(kUnderline, 1));
    append("twice ", With(kUnderline, 9));
    append("strike ", With(kStrikethrough, 1));
    append("outline ", With(kOutline, 3.0));
    append("filled ", With(kOutline, -2.125));
    append("shadow ", With(kShadow, TextShadow{{1.5, -2.001}, 4, Colors::Red}));
    append("kern ", With(kKerning, -0.125));
    append("up ", With(kBaselineOffset, 2.25));
    append("down ", With(kBaselineOffset, -7.0));
    append("super ", With(kSuperscript, 1));
    append("sub ", With(kSuperscript, -2));
    append("no ligatures", With(kLigatures, 0));
    const QString address = uR"(file:///a\b?"c"{ü})"_qs;
    append("link ", With(kLink, address));
    append("in red", {{kLink, address}, {kColor, QVariant::fromValue(Colors::Red)}});
    text.Insert(4, SmallPicture());
    append(QString("\nsecond") + QChar::LineSeparator + "line\n\nlast", {});

    ParagraphStyle style;
    style.alignment = TextAlignment::Center;
    style.leftIndent = 10;
    style.firstLineIndent = -5.1;
    style.rightIndent = 7;
    style.spaceBefore = 1;
    // RTF measures in twentieths of a point. The indent of -5.1 is -102 of them, but 2.333 is
    // 46.66, which a whole number would round.
    style.spaceAfter = 2.333;
    style.lineSpacing = 3;
    style.lineHeightMultiple = 1.3;
    style.minimumLineHeight = 14;
    style.maximumLineHeight = 40;
    style.tabStops = {{28.35, TabStop::Decimal}, {100, TabStop::Left}};
    text.SetAttribute(kParagraph, QVariant::fromValue(style), {0, 1});
    return text;
}

// Two rows of two cells: the first cell holds two paragraphs, the second is empty and the last is
// bold. The final \pard leaves the table, so the words passed as after stand below it.
QByteArray Table(const QByteArray& before, const QByteArray& after)
{
    return "{\\rtf1 " + before +
           "\\trowd\\cellx100\\cellx200\\pard\\intbl a\\par b\\cell\\pard\\intbl\\cell\\row"
           "\\trowd\\cellx100\\cellx200\\pard\\intbl c\\cell{\\b d}\\cell\\row\\pard " +
           after + "}";
}

} // namespace

TEST(Rtf, WhatIsWrittenIsReadBack)
{
    const RichText text = Everything();
    ASSERT_GT(text.Runs(text.All()).size(), 18);
    Error error;
    const RichText read = ReadRtf(WriteRtf(text), &error);
    EXPECT_FALSE(error) << error.text.toStdString();
    EXPECT_EQ(read.PlainText(), text.PlainText());
    const auto expected = text.Runs(text.All()), runs = read.Runs(read.All());
    // Runs are compared one by one before the whole texts, so that a failure names the words
    // concerned. Their number is checked first because one index reads both lists.
    ASSERT_EQ(runs.size(), expected.size());
    for (qsizetype i = 0; i < runs.size(); ++i)
        EXPECT_EQ(runs[i], expected[i]) << text.PlainText().mid(runs[i].range.start, 10).toStdString();
    EXPECT_EQ(read, text);
    EXPECT_EQ(WriteRtf(read), WriteRtf(text));
}

TEST(Rtf, WordProcessorsReadWhatFollowsAnExponentAndMarkedWords)
{
    // Here the closing brace ends the exponent. The writer has to end it with \nosupersub, whether
    // words, a paragraph end or nothing follows.
    const QByteArray start = "{\\rtf1{\\colortbl;\\red255;}12 m{\\super 2}";
    for (const char* rest : {" of oak}", "\\par oak}", "}"}) {
        const RichText text = ReadRtf(start + rest);
        const QByteArray written = WriteRtf(text);
        EXPECT_THAT(written.toStdString(), HasSubstr("\\super 2\\nosupersub"));
        EXPECT_EQ(ReadRtf(written), text) << rest;
    }
    EXPECT_THAT(WriteRtf(ReadRtf(start + "{\\cb1 oak}}")).toStdString(), HasSubstr("\\cb1\\chcbpat1"));

    // Only the paragraph mark is raised. The output must not have \super right before \par, and
    // still has to read back as an equal text.
    const RichText emptyLine = ReadRtf("{\\rtf1{\\super\\par}oak}");
    EXPECT_THAT(WriteRtf(emptyLine).toStdString(), Not(HasSubstr("\\super\\par")));
    EXPECT_EQ(ReadRtf(WriteRtf(emptyLine)), emptyLine);
}

TEST(Rtf, OtherProgramsGetTheFamilyOfAFont)
{
    // The name of a face, and the name to be written for it. The family is written where bold and
    // italic lead from it back to the same face; otherwise the name of the face stays.
    const std::pair<const char*, const char*> cases[] = {
        {"DejaVuSans-BoldOblique", "DejaVu Sans"},
        {"NimbusSans-Regular", "Nimbus Sans"},
        {"DejaVuSansCondensed-Bold", "DejaVuSansCondensed-Bold"}, // bold alone is another face
        {"NotInstalled-Bold", "NotInstalled-Bold"}};
    for (const auto& [name, written] : cases) {
        const Font font(name, 12);
        const RichText text("oak", With(TextAttribute::kFont, font));
        const QByteArray rtf = WriteRtfForOtherPrograms(text);
        EXPECT_THAT(rtf.toStdString(), HasSubstr(std::string("\\fnil ") + written + ';'));
        EXPECT_THAT(rtf.toStdString(), HasSubstr("\\plain\\b0\\i0\\ulnone\\strike0\\outl0\\shad0\\chcbpat0"))
            << "after a bold text, too";
        const Font read = ReadRtf(rtf).Attribute(TextAttribute::kFont, 0).value<Font>();
        EXPECT_EQ(read.ToQFont(), font.ToQFont()) << name;
        EXPECT_EQ(ReadRtf(WriteRtf(text)), text) << "drawings keep the name";
    }
}

TEST(Rtf, KeepsTables)
{
    // A table has a paragraph above and below it, an empty one where the RTF gives none. The first
    // text therefore splits into an empty line, a, b, the empty cell, c, d and an empty line. Rows
    // with different numbers of cells, as in the last case, become two tables with an empty line
    // between them.
    const struct
    {
        QByteArray rtf;
        const char* text;
        int tables;
    } table[] = {
        {Table("", ""), "\na\nb\n\nc\nd\n", 1},
        {Table("before\\par ", "after"), "before\na\nb\n\nc\nd\nafter", 1},
        {Table("before\\par\\par ", "\\par after"), "before\n\na\nb\n\nc\nd\n\nafter", 1},
        {Table("\\par\\par ", "\\par "), "\n\na\nb\n\nc\nd\n\n", 1},
        {"{\\rtf1\\trowd\\intbl a\\cell\\row\\pard\\par\\trowd\\intbl b\\cell\\row}", "\na\n\nb\n", 2},
        {"{\\rtf1\\trowd\\intbl a\\cell\\row\\trowd\\intbl b\\cell c\\cell\\row}", "\na\n\nb\nc\n", 2}};
    for (const auto& [rtf, plain, tables] : table) {
        Error error;
        const RichText read = ReadRtf(rtf, &error);
        EXPECT_FALSE(error);
        EXPECT_EQ(read.PlainText().toStdString(), plain);
        EXPECT_EQ(read.CountTables(), tables);
        EXPECT_EQ(ReadRtf(WriteRtf(read)), read) << WriteRtf(read).toStdString();
    }
}

TEST(Rtf, LinesAboveAndBelowATableHaveTheFontOfItsFirstCellButNotItsColors)
{
    const RichText text = ReadRtf("{\\rtf1{\\colortbl;\\red255\\green255\\blue255;\\red0\\green0\\blue128;}"
                                  "\\trowd\\intbl\\f0\\fs60\\cf1\\cb2 a\\cell\\row}");
    // The text is an empty line, the cell and another empty line, so these positions lie above and
    // below the table. \fs60 counts half-points, hence the size of 30.
    for (const int position : {0, text.Length()}) {
        EXPECT_EQ(text.Attribute(TextAttribute::kFont, position).value<Font>().Size(), 30);
        for (const auto color : {TextAttribute::kColor, TextAttribute::kBackgroundColor})
            EXPECT_TRUE(text.Attribute(color, position).isNull());
    }
}

TEST(Rtf, ASummaryTellsWhatTheWholeTextWould)
{
    // SummaryOfRtf serves single lines drawn without a document, so it has to agree with ReadRtf
    // also on no input at all, an empty text, hidden words and a first paragraph without letters.
    for (const QByteArray& rtf :
         {WriteRtf(Everything()), Table("", ""), Table("before\\par ", "after"), QByteArray(),
          QByteArray("{\\rtf1 }"), QByteArray("{\\rtf1\\fs40\\par\\b second\\line third\\par}"),
          QByteArray("{\\rtf1\\v hidden\\v0 seen\\u8233 ?and")}) {
        const RichText text = ReadRtf(rtf);
        const RtfSummary summary = SummaryOfRtf(rtf);
        EXPECT_EQ(summary.plainText, text.PlainText()) << rtf.toStdString();
        EXPECT_EQ(summary.font, text.Attribute(TextAttribute::kFont, 0).value<Font>()) << rtf.toStdString();
        EXPECT_EQ(summary.color, text.Attribute(TextAttribute::kColor, 0).value<Color>())
            << rtf.toStdString();
    }
}

TEST(Rtf, ReadsTheLinksOfOtherWriters)
{
    const QByteArray address = "http://example.com/a";
    const struct
    {
        // Instructions come with or without quotes, split into formatted groups, or with the
        // switch \l, whose place is appended after a #. A place alone and the field PAGE give no
        // link.
        QByteArray instruction;
        QByteArray link;
    } table[] = {
        {"{\\*\\fldinst{HYPERLINK \"" + address + "\"}}", address},
        {"{\\*\\fldinst {\\rtlch\\b  HYPERLINK }{\\i \"" + address + "\" }}", address},
        {"{\\*\\fldinst HYPERLINK " + address + "}", address},
        {"{\\*\\fldinst HYPERLINK \"" + address + "\" \\\\l \"top\" \\\\o \"Tip\"}", address + "#top"},
        {"{\\*\\fldinst HYPERLINK \\\\l \"top\"}", ""},
        {"{\\*\\fldinst PAGE}", ""}};
    for (const auto& [instruction, link] : table) {
        const RichText read =
            ReadRtf("{\\rtf1 see {\\field" + instruction +
                    "{\\fldrslt {\\ul th{\\b e {\\field{\\*\\fldinst PAGE}{\\fldrslt 3}}}rd}}} now}");
        EXPECT_EQ(read.PlainText(), "see the 3rd now") << instruction.toStdString();
        const QList<TextRun<QVariant>> runs = read.Runs(TextAttribute::kLink, read.All());
        if (link.isEmpty()) {
            EXPECT_EQ(runs.size(), 1) << instruction.toStdString();
            continue;
        }
        ASSERT_EQ(runs.size(), 3) << instruction.toStdString();
        // "the 3rd" starts at 4 and has 7 characters. It stays one link although the e is bold and
        // the 3 comes from a field inside it.
        EXPECT_EQ(runs[1], (TextRun<QVariant>{{4, 7}, QString::fromLatin1(link)}));
        EXPECT_TRUE(read.Attribute(TextAttribute::kFont, 6).value<Font>().Traits() & Font::Bold);
    }
}

TEST(TextLink, LeadsToPagesMailAndFilesOnly)
{
    const struct
    {
        const char* typed;
        const char* address;
    } table[] = {{" https://example.com/a?b#c ", "https://example.com/a?b#c"},
                 {"www.example.com", "http://www.example.com"},
                 {"anna@example.com", "mailto:anna@example.com"},
                 {"mailto:anna@example.com", "mailto:anna@example.com"},
                 {"/home/anna/Plan 1.pdf", "file:///home/anna/Plan%201.pdf"},
                 {"javascript:alert(1)", ""},
                 {"ssh://example.com", ""},
                 {"https://", ""},
                 {"two words", ""},
                 {"", ""}};
    for (const auto& [typed, address] : table)
        EXPECT_EQ(LinkAddress(typed).toString(QUrl::FullyEncoded), address) << typed;
}

TEST(Rtf, ReadsTheCharactersOfOtherWriters)
{
    const struct
    {
        const char* rtf;
        // Byte e0 shows how the font decides: an arrow in Wingdings, à in a symbol font of another
        // name, and a Cyrillic letter by code page 1251 outside the groups.
        const char16_t* text;
    } table[] = {
        {"{\\rtf1\\mac Gr\\'9a\\'a7e}", u"Größe"},
        {"{\\rtf1\\ansi\\ansicpg1251 \\'cf\\'eb\\'e0\\'ed}", u"План"},
        {"{\\rtf1\\ansi\\ansicpg1252{\\fonttbl{\\f0 A;}{\\f1\\fcharset128 B{\\*\\falt C};}}\\f1 "
         "\\'90\\'7d\\f0\\'e4}",
         u"図ä"},
        {"{\\rtf1\\ansi \\u8364?\\u-10188 ?\\u-8930 ?\\uc2\\u189 \\'bd\\'bdx{\\uc0\\u189 y}}", u"€𝄞½x½y"},
        {"{\\rtf1\\uc0\\u55348 \\u56606 }", u"𝄞"},
        {"{\\rtf1 a\\\nb\\par c\\line d\\tab e\\~f\\emdash\\{\\}\\\\\r\ng}", u"a\nb\nc\nd\te\u00A0f—{}\\g"},
        {"{\\rtf1{\\info{\\title no}}{\\*\\unknown no}{\\unknown yes}{\\field{\\*\\fldinst no}{\\fldrslt  "
         "link}}}",
         u"yes link"},
        {"{\\rtf1{\\listtext\\u8226 ?\\tab}item}after the end}", u"•\titem"},
        {"{\\rtf1{\\listtext\\pard\\plain \\tab}\\fi0 heading\\par\\pard\\tab typed\\par"
         "{\\listtext\\tab}\\li360\\fi-360 hanging}",
         u"heading\n\ttyped\n\thanging"},
        {"{\\rtf1 20 {\\field{\\*\\fldinst SYMBOL 176 \\\\f \"Symbol\" \\\\s 12}{\\fldrslt\\fs24}}C "
         "{\\field{\\*\\fldinst{SYMBOL 8364}}{\\fldrslt}} {\\field{\\*\\fldinst SYMBOL 61692 \\\\f "
         "Wingdings}}}",
         u"20 °C € ✓"},
        {"{\\rtf1\\ansi\\ansicpg1251{\\fonttbl{\\f3\\fcharset2 Symbol;}{\\f4\\fcharset2 "
         "Wingdings;}{\\f5\\fcharset2 A;}}"
         "{\\f3\\'b7\\u-3933 ?a}{\\f4\\'e0}{\\f5\\'e0}\\'e0}",
         u"•≤α→àа"},
        {"{\\rtf1 a{\\deleted b}{\\*\\cs12 c}\\column d{\\field{\\*\\fldinst PAGE}{\\*\\fldrslt 3}}{\\caps "
         "ma\\'df}}",
         u"ac\nd3MASS"},
        {"{\\rtf1\\intbl\\itap2 a\\nestcell "
         "b\\nestcell{\\*\\nesttableprops\\trowd\\nestrow}{\\nonesttables\\par}"
         "c\\cell\\row}",
         u"\na\tb\t\nc\n"},
        {"{\\rtf1\\bin3 }}}a{\\*\\x\\bin2 {{}b}", u"ab"},
    };
    for (const auto& [rtf, text] : table) {
        Error error;
        EXPECT_EQ(ReadRtf(rtf, &error).PlainText().toStdString(), QString::fromUtf16(text).toStdString())
            << rtf;
        EXPECT_FALSE(error) << rtf;
    }
}

TEST(Rtf, ShowsTheColorsOfOtherWriters)
{
    const struct
    {
        const char* words;
        // A default Color as background stands for none. Paragraph shading is dropped under black
        // words but becomes the background of white ones, which would vanish on white; the cell
        // with white words keeps its shading too. The colour table has no empty first entry, so 0
        // is black, 1 white and 2 red.
        Color color, background;
    } table[] = {
        {"\\cf0\\cb0\\highlight0 a", Colors::Black, {}},
        {"\\cf0\\highlight2 a", Colors::Black, Colors::Red},
        {"\\pard\\cbpat2\\cf1 a", Colors::White, Colors::Red},
        {"\\pard\\cbpat2 a", Colors::Black, {}},
        {"\\trowd\\cellx1\\clcbpat2\\cellx2\\pard\\intbl\\cf1\\cell a\\cell\\row", Colors::White,
         Colors::Red},
    };
    for (const auto& [words, color, background] : table) {
        const RichText read = ReadRtf("{\\rtf1{\\colortbl\\red0\\green0\\blue0;\\red255\\green255\\blue255;"
                                      "\\red255\\green0\\blue0;}" +
                                      QByteArray(words) + "}");
        const int letter = int(read.PlainText().indexOf(u'a'));
        EXPECT_EQ(read.Attribute(TextAttribute::kColor, letter).value<Color>(), color) << words;
        EXPECT_EQ(read.Attribute(TextAttribute::kBackgroundColor, letter).value<Color>(), background)
            << words;
    }
}

TEST(Rtf, ShowsPicturesAsLargeAndAsCroppedAsTheyWere)
{
    QImage image(20, 10, QImage::Format_RGB32);
    image.fill(Qt::blue);
    for (int y = 0; y < 10; ++y)
        image.setPixelColor(0, y, Qt::red);
    const QByteArray data = TextPicture::FromImage(image).data.toHex();
    // 4000 by 2000 twips are 200 by 100 points, so each pixel of the 20 by 10 image covers 10
    // points, or 200 twips.
    const auto read = [&data](const QByteArray& words) {
        return ReadRtf("{\\rtf1{\\*\\shppict{\\pict\\pngblip\\picwgoal4000\\pichgoal2000" + words + "\n" +
                       data + "}}}")
            .Attribute(TextAttribute::kPicture, 0)
            .value<TextPicture>();
    };
    EXPECT_EQ(read("").size, QSizeF(200, 100));
    EXPECT_EQ(read("\\picscalex50\\picscaley25").size, QSizeF(100, 25));
    // Cropping comes before scaling: 1000 twips off the left are 5 pixels and 400 off the bottom
    // are 2, leaving 15 by 8. These cover 150 by 80 points, halved to 75 by 40. The red column is
    // gone.
    const TextPicture cropped = read("\\piccropl1000\\piccropb400\\picscalex50\\picscaley50");
    EXPECT_EQ(cropped.size, QSizeF(75, 40));
    EXPECT_EQ(cropped.Image().size(), QSize(15, 8));
    EXPECT_EQ(cropped.Image().pixelColor(0, 0), QColor(Qt::blue));
    // The shape spans -200 to 1800, which is 2000 twips or 100 points, and 800 twips or 40 points
    // down. Its picture comes after the b, while its fill and its inner text are left out.
    const RichText beside =
        ReadRtf("{\\rtf1 a{\\shp{\\*\\shpinst\\shpleft-200\\shpright1800\\shpbottom800{\\sp{\\sn pib}{\\sv "
                "{\\pict\\pngblip " +
                data +
                "}}}"
                "{\\sp{\\sn fillBlip}{\\sv {\\pict\\pngblip " +
                data + "}}}{\\shptxt no\\par}}}b}");
    EXPECT_EQ(beside.PlainText(), QString("ab") + QChar::ObjectReplacementCharacter);
    EXPECT_EQ(beside.Attribute(TextAttribute::kPicture, 2).value<TextPicture>().size, QSizeF(100, 40));
    for (const char* const senseless : {"\\picscalex0", "\\piccropl9000", "\\piccropt-99"})
        EXPECT_EQ(read(senseless).Image().size(), image.size()) << senseless;
}

TEST(Rtf, ReadsTextPackedWithItsFiles)
{
    const QByteArray picture = SmallPicture().data;
    const QByteArray text = "{\\rtf1 See {{\\graphic plan.png \\width1440 \\height720}\\'ac} there}";
    const QList<std::pair<QByteArray, QByteArray>> files = {{"TXT.rtf", text}, {"plan.png", picture}};
    QByteArray package("rtfd");
    const auto number = [&](qsizetype value) {
        const quint32 little = qToLittleEndian(quint32(value));
        package.append(reinterpret_cast<const char*>(&little), sizeof(little));
    };
    // After the mark come two numbers and the count of files, then the names, the sizes and the
    // contents. The files keep one order in all three parts, as nothing else here ties a name to
    // its bytes.
    number(0), number(3), number(files.size());
    for (const auto& [name, bytes] : files)
        number(name.size()), package.append(name);
    // The size includes the two 32-bit numbers written before the bytes below, hence the 8.
    for (const auto& [name, bytes] : files)
        number(bytes.size() + 8);
    for (const auto& [name, bytes] : files)
        number(1), number(bytes.size()), package.append(bytes);

    const RichText read = ReadRtf(package);
    EXPECT_EQ(read.PlainText(), QString("See ") + QChar::ObjectReplacementCharacter + " there");
    const auto shown = read.Attribute(TextAttribute::kPicture, 4).value<TextPicture>();
    EXPECT_EQ(shown.data, picture);
    EXPECT_EQ(shown.size, QSizeF(72, 36));
    // Each shorter beginning is read without looking at the result. Counts and sizes then promise
    // more than is there, and reading must still return.
    for (qsizetype size = 0; size < package.size(); ++size)
        ReadRtf(package.first(size));
}

TEST(Rtf, TellsOfTextCutOffAnywhere)
{
    const QByteArray whole = WriteRtf(Everything()) + Table("x", "y");
    const qsizetype end = WriteRtf(Everything()).size();
    for (qsizetype size = 0; size < end; ++size) {
        Error error;
        const RichText read = ReadRtf(whole.first(size), &error);
        ASSERT_TRUE(error) << size;
        // The last character read may be incomplete, such as one of the two units of the clef, so
        // it is dropped; the rest has to be a true beginning of the text. For an empty text min()
        // gives 0.
        ASSERT_TRUE(Everything().PlainText().startsWith(read.PlainText().chopped(std::min(read.Length(), 1))))
            << size;
    }
    const QByteArray table = Table("x", "y");
    for (qsizetype size = 0; size < table.size(); ++size) {
        Error error;
        ReadRtf(table.first(size), &error);
        ASSERT_TRUE(error) << size;
    }
}

TEST(Rtf, EndsQuicklyWhateverItIsGiven)
{
    // Long repeats make work that grows faster than its input show up as time. A million open
    // braces would exhaust the stack of a reader that recurses without a limit.
    const auto repeat = [](const char* part, int count) { return QByteArray(part).repeated(count); };
    const struct
    {
        const char* name;
        QByteArray rtf;
        // Part of the expected message, or empty where the input is odd but has to be read without
        // an error.
        const char* problem;
    } table[] = {
        {"nothing", "", "not rich text"},
        {"something else", "<html>{}</html>", "not rich text"},
        {"deep nesting", "{\\rtf1" + repeat("{", 1'000'000), "too deeply"},
        {"binary data without end", "{\\rtf1\\bin2147483647 a}", "cut off"},
        {"binary data of negative length", "{\\rtf1\\bin-5 a}", ""},
        {"numbers without end", "{\\rtf1\\fs" + repeat("9", 1'000'000) + "\\li-99999999999 a}", ""},
        {"fonts without end",
         "{\\rtf1{\\fonttbl" + repeat("{\\f2147483647 A;}", 100'000) + "}\\f-2147483648 a}", ""},
        {"colours without end", "{\\rtf1{\\colortbl" + repeat("\\red999;", 200'000) + "}\\cf2147483647 a}",
         ""},
        {"tab stops in many paragraphs", "{\\rtf1 " + repeat("\\tx100\\par", 5'000) + "}", ""},
        {"a narrow table with one wide row",
         "{\\rtf1 " + repeat("\\cell\\row", 5'000) + repeat("\\cell", 5'000) + "\\row}", ""},
        {"a table without cells", "{\\rtf1\\trowd\\row\\row\\cellx1\\row}", ""},
        {"characters to skip without end", "{\\rtf1\\uc2147483647\\u65 a}", ""},
        {"signs that documents use themselves", "{\\rtf1\\uc0\\u-560 \\u-559 \\u-1 \\u0 \\u8233 a}", ""},
        {"a picture of noise",
         "{\\rtf1{\\pict\\pngblip\\picwgoal2147483647\\pichgoal1 89504e47zz0}{\\pict}a}", ""},
        {"a bitmap that lies",
         "{\\rtf1{\\pict\\dibitmap0 28000000ffffff7fffffff7f0100" + repeat("ff", 40) + "}}", ""},
        {"braces that do not match", "{\\rtf1 a}}}}}", ""},
        {"lines as high as mountains", "{\\rtf1\\slmult1\\sl2147483647 a\\line b\\par c}", ""},
        {"paragraphs as far apart", "{\\rtf1\\sb2147483647" + repeat("\\par a", 1'000) + "}", ""},
        {"lines that climb", "{\\rtf1\\slleading-2147483647 a\\line b\\line c}", ""},
        {"letters smaller than nothing", "{\\rtf1\\fs-100000\\sl-2147483647 a wall\\par }", ""},
        {"an outline thicker than its letters", "{\\rtf1\\strokewidth2147483647 a wall plan}", ""},
    };
    for (const auto& [name, rtf, problem] : table) {
        // Started before reading, so the limit covers reading, layout and drawing, but not the
        // round trip at the end of the loop.
        const WorkTimer timer;
        Error error;
        const RichText read = ReadRtf(rtf, &error);
        QImage image(200, 100, QImage::Format_ARGB32_Premultiplied);
        QPainter painter(&image);
        read.Draw(painter, {});
        // Asks for the very end of the text, so that lines far below the 100 pixels of the image
        // have to be laid out too.
        read.CharacterRect(read.Length());
        EXPECT_LT(timer.Milliseconds(), 20000) << name; // generous, for builds with sanitizers
        EXPECT_THAT(error.text.toStdString(), HasSubstr(problem)) << name;
        // Needed beside HasSubstr, which an empty part satisfies even when an error was reported.
        EXPECT_EQ(bool(error), *problem != '\0') << name;
        EXPECT_GE(ReadRtf(WriteRtf(read)).Length(), 0) << name;
    }
}
