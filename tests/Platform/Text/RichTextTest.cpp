/*
 * Builds small texts, changes them through Replace, SetAttribute and SetWidth, and compares the
 * layout, attributes or pictures that come out with values worked out by hand or by a second
 * route. Lengths are in points, and a TextRange is a start and a length. Height, Lines, Glyphs and
 * the rectangles depend on the width and attributes set before they are asked for. Two tests also
 * send their words through the RTF writer and the one-line route of DrawLine and LettersOfLine,
 * which has to agree with the full document. Pictures are drawn on white images and judged by the
 * helpers of the harness.
 */
#include "Platform/Text/RichText.h"

#include "Harness/Pictures.h"
#include "Platform/Graphics/GraphicsContext.h"
#include "Platform/Pdf/PdfPage.h"
#include "Platform/Text/Font.h"
#include "Platform/Text/Letters.h"
#include "Platform/Text/RtfReader.h"
#include "Platform/Text/RtfWriter.h"

#include <gmock/gmock.h>

#include <QAbstractTextDocumentLayout>
#include <QBuffer>
#include <QImage>
#include <QPainter>
#include <QPdfWriter>
#include <QTextCursor>
#include <QTextDocument>

#include <algorithm>
#include <tuple>

using namespace Platform;
using testing::DoubleNear;
using testing::ElementsAre;
using testing::Pointwise;

namespace {

// Constructed during static initialisation, so before main() could make an application object.
// CopiesAreValuesOfTheirOwn later compares it with an empty text made at run time.
const RichText madeBeforeMain;

template <typename Value>
TextAttributes With(QLatin1StringView name, const Value& value)
{
    return {{name, QVariant::fromValue(value)}};
}

TextAttributes Sized(double size)
{
    return {{TextAttribute::kFont, QVariant::fromValue(Font("LiberationSans", size))}};
}

/// A text with every attribute that has a size.
RichText Sample(double size)
{
    RichText text("Walls of brick, ", Sized(size));
    // An empty range at the end makes Replace append. The first piece has 16 characters, so the
    // baseline offset at {20, 6} falls into this larger font.
    text.Replace({text.Length(), 0}, "24 cm thick,\tare drawn at 1 : 50 with their full ", Sized(size * 1.5));
    text.Replace({text.Length(), 0}, "hatching and without dimensions.\nSecond paragraph", Sized(size));
    // The lengths from here on are multiples of size, because the test divides by size again; at
    // size 10 the kerning is 0.9375. The line height multiple is a ratio and stays fixed.
    text.SetAttribute(TextAttribute::kKerning, size * 3 / 32, {3, 9});
    text.SetAttribute(TextAttribute::kSuperscript, 1, {10, 2});
    text.SetAttribute(TextAttribute::kBaselineOffset, size / 4, {20, 6});
    ParagraphStyle style;
    style.leftIndent = size;
    style.firstLineIndent = size / 2;
    style.rightIndent = size;
    style.spaceAfter = size;
    style.lineSpacing = size / 3;
    style.lineHeightMultiple = 1.25;
    style.tabStops = {{size * 20}};
    text.SetAttribute(TextAttribute::kParagraph, QVariant::fromValue(style), text.All());
    text.SetWidth(30 * size);
    return text;
}

} // namespace

TEST(RichText, HasTheSameProportionsAtAnySize)
{
    const auto lengths = [](double size) {
        const RichText text = Sample(size);
        std::vector<double> lengths{text.Height() / size};
        for (const TextLine& line : text.Lines())
            for (const double length :
                 {line.used.left(), line.used.top(), line.used.right(), line.used.bottom(), line.baseline})
                lengths.push_back(length / size);
        for (const TextGlyph& glyph : text.Glyphs())
            for (const double length :
                 {glyph.origin.x(), glyph.origin.y(), glyph.outline.boundingRect().width()})
                lengths.push_back(length / size);
        return lengths;
    };
    const std::vector<double> small = lengths(10);
    EXPECT_GT(small.size(), 300);
    // Pointwise also needs lists of equal length, so a line or glyph more at one size fails too.
    // The tolerance is a share of the font size: 0.03 points at size 10, 1.2 points at size 400.
    EXPECT_THAT(lengths(400), Pointwise(DoubleNear(0.003), small));
    EXPECT_THAT(lengths(10.5), Pointwise(DoubleNear(0.003), small));
}

TEST(RichText, MayBeAsLongAsABook)
{
    constexpr int kLines = 8000;
    RichText text("wall", Sized(10));
    const double line = text.Height();
    for (const double width : {500.0, 20.0, 500.0}) { // at the narrow width, "a wall" breaks
        text.SetWidth(width);
        // Without attributes the new words take those of the first character replaced, so the font
        // that gave the line height stays. chopped(1) drops the last newline, leaving 8000
        // paragraphs, which take 16000 lines at the narrow width.
        text.Replace(text.All(), QString("a wall\n").repeated(kLines).chopped(1));
        const int breaks = width < 100 ? 2 : 1;
        EXPECT_NEAR(text.Height(), breaks * kLines * line, 0.03 * kLines * line) << width;
    }
}

TEST(RichText, IsDrawnWithAllThatItCarries)
{
    using namespace TextAttribute;
    const auto add = [](RichText& text, const QString& words, TextAttributes attributes) {
        attributes.insert(Sized(13));
        text.Replace({text.Length(), 0}, words, attributes);
    };
    RichText text("Floor plan\n", {{kFont, QVariant::fromValue(Font("LiberationSerif-Bold", 28))}});
    add(text, "Colour, ", With(kColor, Color(0.8, 0, 0)));
    add(text, "marked", With(kBackgroundColor, Colors::Yellow));
    add(text, ", ", {});
    add(text, "underlined", With(kUnderline, 1));
    add(text, ", ", {});
    add(text, "struck", With(kStrikethrough, 1));
    add(text, ", m", {});
    add(text, "2", With(kSuperscript, 1));
    add(text, ", H", {});
    add(text, "2", With(kSuperscript, -1));
    add(text, "O, ", {});
    add(text, "raised", With(kBaselineOffset, 4.0));
    add(text, ", spread", With(kKerning, 3.0));
    add(text, ", ", {});
    add(text, "shadow", With(kShadow, TextShadow()));
    add(text, " and a picture ", {});
    QImage square(12, 12, QImage::Format_RGB32);
    square.fill(Qt::darkGreen);
    text.Insert(text.Length(), TextPicture::FromImage(square));
    add(text, " in a justified paragraph with a hanging first line.\n", {});
    add(text, "1.\tOutlined", With(kOutline, 3.0));

    ParagraphStyle style;
    style.alignment = TextAlignment::Justified;
    style.leftIndent = 30;
    // Takes back the left indent, so the first line starts at 0 and the following ones at 30. The
    // tab stop at 30 puts the word after "1." in line with them.
    style.firstLineIndent = -30;
    style.tabStops = {{30}};
    style.lineHeightMultiple = 1.2;
    style.spaceAfter = 6;
    // The heading fills positions 0 to 10, so 20 lies in the next paragraph and the heading keeps
    // its own style. The length runs past the end, which takes in everything that follows.
    text.SetAttribute(kParagraph, QVariant::fromValue(style), {20, text.Length()});
    text.Insert(text.Length(),
                ReadRtf("{\\rtf1\\par\\trowd\\cellx1\\cellx2\\intbl Door\\cell 0.885 m\\cell\\row"
                        "\\trowd\\cellx1\\cellx2 Window\\cell 1.01 m\\cell\\row}"));
    text.SetWidth(300);

    QImage image(320, 172, QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::white);
    GraphicsContext context(&image, GraphicsContext::Axis::Down);
    text.Draw(context, {10, 5});
    // From Qt 6.8, the text after a superscript word is a quarter of a point lower.
    constexpr bool isNewer = QT_VERSION >= QT_VERSION_CHECK(6, 8, 0);
    EXPECT_TRUE(MatchesPicture(image, "RichText", {.share = isNewer ? 0.025 : 0.001}));
}

TEST(RichText, ARightTabBeyondTheLineEndsWithIt)
{
    const ParagraphStyle price{.rightIndent = 10, .tabStops = {{450, TabStop::Right}}};
    RichText text("Oak\t12.50", With(TextAttribute::kParagraph, price));
    // The stop at 450 counts only where the line reaches it. At width 600 the price ends at 450,
    // but at 237 it ends at 227 and at 100 at 90, the width less the right indent.
    for (const double width : {100.0, 237.0, 600.0}) {
        text.SetWidth(width);
        ASSERT_EQ(text.Lines().size(), 1) << width;
        EXPECT_NEAR(text.Lines()[0].used.right(), std::min(width - 10, 450.0), 0.1);
    }
}

TEST(RichText, ADecimalTabAlignsNumbersOfEachCountry)
{
    const ParagraphStyle price{.tabStops = {{100, TabStop::Decimal}, {200, TabStop::Decimal}}};
    const QLocale before;
    for (const QLocale::Language language : {QLocale::English, QLocale::German}) {
        QLocale::setDefault(QLocale(language));
        const QString own = language == QLocale::English ? u"1,250.875"_qs : u"1.250,875"_qs;
        // The first four rows mix both notations and have to align under either locale; the last
        // takes its first number from the locale. Signs in the first column, as in "1.2 Oak",
        // stand before the tab and must not count.
        const QStringList rows{u"Oak\t1.250,50\t7,5"_qs, u"Oak\t1,250.50\t7.5"_qs,
                               u"1.2 Oak\t12,5 m\t7.25"_qs, u"Oak\t1,25,000.50\t0,5"_qs,
                               u"1,2 Oak\t"_qs + own + u"\t0.75"_qs};
        for (const QString& row : rows) {
            RichText text(row, With(TextAttribute::kParagraph, price));
            text.SetWidth(600);
            const QStringList columns = row.split(u'\t');
            int start = int(columns[0].size()) + 1;
            for (const int column : {1, 2}) {
                // The sign expected at the stop is the last point or comma of the column; a
                // missing one gives -1, so max() picks the other. In the first row start is 4 and
                // the comma has index 5, so character 9 has to begin at 100.
                const qsizetype sign =
                    std::max(columns[column].lastIndexOf(u'.'), columns[column].lastIndexOf(u','));
                EXPECT_NEAR(text.CharacterRect(start + int(sign)).left(), 100 * column, 0.2)
                    << qPrintable(row) << ' ' << column;
                start += int(columns[column].size()) + 1;
            }
        }
    }
    // Reached even when a row fails, since the loop uses EXPECT and not ASSERT. Otherwise later
    // tests in this process would inherit the German locale.
    QLocale::setDefault(before);
}

TEST(RichText, CopiesAreValuesOfTheirOwn)
{
    EXPECT_EQ(madeBeforeMain, RichText());
    EXPECT_EQ(madeBeforeMain.PlainText(), QString());
    EXPECT_GT(madeBeforeMain.Height(), 0) << "an empty text is as high as its line";

    RichText narrow("wall", Sized(10));
    narrow.SetWidth(0);
    EXPECT_EQ(narrow.Glyphs().size(), 4) << "a letter a line";

    const RichText sample = Sample(10);
    // The result is not needed: the call has the sample laid out before it is copied, so the copy
    // can be checked for taking that along.
    sample.Height();
    RichText copy = sample;
    EXPECT_EQ(copy, sample);
    EXPECT_EQ(copy.Revision(), sample.Revision()) << "nothing has to be laid out again";
    EXPECT_EQ(copy.Height(), sample.Height());
    copy.SetAttribute(TextAttribute::kColor, QVariant::fromValue(Colors::Red), {5, 1});
    EXPECT_NE(copy, sample);
    copy = sample;
    copy.Replace({copy.Length() - 1, 1}, "");
    EXPECT_EQ(copy.Length(), sample.Length() - 1);
    EXPECT_NE(copy, sample);
    copy = sample;
    copy.SetWidth(50);
    EXPECT_GT(copy.Height(), sample.Height());

    // The cursor edits the document of this copy directly, past the methods of RichText. The text
    // has to notice, while a copy taken before the typing must not see it.
    QTextCursor editor(&copy.Document());
    const RichText before = copy;
    editor.insertText("typed");
    // One text was taken at width 50 and the other is 300 wide, so equality is about characters
    // and attributes and leaves the width out.
    EXPECT_EQ(before, sample);
    EXPECT_NE(copy, sample);

    RichText edited("\nwall");
    edited.SetAttributes(Sized(30), edited.All());
    edited.Document();
    EXPECT_EQ(RichText(edited).Attributes(0), edited.Attributes(0)) << "of an empty first line";
}

TEST(RichText, LettersWithoutOutlinesAreInFilesToo)
{
    constexpr QSize kSize(200, 40);
    // Hindi is missing on most machines.
    for (const char* const words : {"Door 🚪 ✅ ok", "Wall नमस्ते दुनिया 5 m"}) {
        const RichText text(words, Sized(12));
        QImage screen(kSize, QImage::Format_RGB32);
        screen.fill(Qt::white);
        GraphicsContext onScreen(&screen, GraphicsContext::Axis::Down);
        text.Draw(onScreen, {10, 10});
        for (const bool isLine : {true, false}) {
            QBuffer file;
            file.open(QBuffer::WriteOnly);
            {
                // The scope completes the file: the context is destroyed first, then the writer,
                // which ends the PDF. Only after that can the buffer be read as a page.
                QPdfWriter writer(&file);
                writer.setPageSize(QPageSize(kSize, QPageSize::Point, {}, QPageSize::ExactMatch));
                writer.setPageMargins({});
                GraphicsContext context(&writer, GraphicsContext::Axis::Down);
                // The first route draws from a summary of the written RTF, without a document; the
                // second draws the text itself. Both have to match the screen.
                if (isLine)
                    EXPECT_TRUE(DrawLine(context, SummaryOfRtf(WriteRtf(text)), text.Width(), {10, 10}));
                else
                    text.Draw(context, {10, 10});
            }
            QImage printed(kSize, QImage::Format_RGB32);
            printed.fill(Qt::white);
            GraphicsContext context(&printed, GraphicsContext::Axis::Up);
            PdfPage::Read(file.data()).at(0).Draw(context);
            EXPECT_TRUE(SamePicture(printed, screen, "LettersInFiles", {.level = 90, .share = 0.01}))
                << words;
        }
    }
}

TEST(RichText, LettersLookAsTheDocumentDrawsThem)
{
    ParagraphStyle centred;
    centred.alignment = TextAlignment::Center;
    RichText text("Größe\t24 × 36,5 cm, affine figures\n\nשלום and العربية\n", Sized(14));
    text.SetAttribute(TextAttribute::kColor, QVariant::fromValue(Colors::Red), text.ParagraphsAt({0, 1}));
    text.SetAttribute(TextAttribute::kParagraph, QVariant::fromValue(centred), {text.Length() - 5, 1});
    text.SetWidth(150);
    const auto drawn = [](const auto& draw) {
        QImage image(160, 100, QImage::Format_ARGB32_Premultiplied);
        image.fill(Qt::white);
        QPainter painter(&image);
        painter.setRenderHint(QPainter::Antialiasing);
        draw(painter);
        return image;
    };
    const QImage letters = drawn([&](QPainter& painter) { text.Draw(painter, {}); });
    const QImage document = drawn([&](QPainter& painter) {
        // The document is laid out in dots of its resolution. This factor turns them into points,
        // the unit in which the text draws itself.
        painter.scale(72.0 / text.Resolution(), 72.0 / text.Resolution());
        text.Document().documentLayout()->draw(&painter, {});
    });
    EXPECT_TRUE(SamePicture(letters, document, "Letters"));
}

TEST(RichText, OneLineNeedsNoDocumentToBeLaidOutAsInOne)
{
    using namespace TextAttribute;
    ParagraphStyle right, spaced;
    right.alignment = TextAlignment::Right;
    spaced.lineSpacing = 3;
    const struct
    {
        QString words;
        TextAttributes look;
        // False where LettersOfLine has to decline with a null pointer: no words, a tab, a second
        // line, more than 300 points, a start from right to left, or a look such as underlining.
        // Hebrew inside a line that starts with Latin letters is accepted.
        bool isOneLine = true;
    } table[] = {{"Küche 12,4 m²", Sized(3)},
                 {" affine AVE, שלום 24 ", {{kFont, QVariant::fromValue(Font("Times-BoldItalic", 17.3))}}},
                 {"A", With(kColor, Color(0.8, 0, 0, 0.5))},
                 {"24 × 36 漢字 e\u0301", {}},
                 {"tiny", Sized(0.2)},
                 {"right", With(kParagraph, right)},
                 {"", {}, false},
                 {"large", Sized(200), false},
                 {"a\ttab", {}, false},
                 {"two\nlines", {}, false},
                 {QString("wide ").repeated(50), {}, false},
                 {"שלום", {}, false},
                 {"underlined", With(kUnderline, 1), false},
                 {"raised", With(kSuperscript, 1), false},
                 {"s p r e a d", With(kKerning, 1.5), false},
                 {"spaced", With(kParagraph, spaced), false}};
    for (const auto& [words, look, isOneLine] : table) {
        const QByteArray rtf = WriteRtf(RichText(words, look));
        // Both sides start from the same RTF and not from the text that was written, so whatever
        // writing does to a size such as 17.3 affects them alike.
        RichText text = ReadRtf(rtf);
        text.SetWidth(300);
        const std::shared_ptr<const Letters> line = LettersOfLine(SummaryOfRtf(rtf), 300),
                                             document = text.GetLetters();
        ASSERT_EQ(bool(line), isOneLine) << words.toStdString();
        if (!isOneLine)
            continue;
        const auto sizes = [](const Letters& letters) {
            return std::tuple(letters.pixel, letters.largestSize, letters.used, letters.width, letters.height,
                              letters.naturalWidth);
        };
        EXPECT_EQ(sizes(*line), sizes(*document)) << words.toStdString();
        const auto isSame = [](const Letters::Run& one, const Letters::Run& other) {
            return one.glyphs == other.glyphs && one.origin == other.origin && one.ink == other.ink;
        };
        EXPECT_TRUE(std::ranges::equal(line->runs, document->runs, isSame)) << words.toStdString();
    }
}

TEST(RichText, AttributesAreWalkedAndChangedInRuns)
{
    using TextAttribute::kFont, TextAttribute::kUnderline, TextAttribute::kParagraph;
    RichText text("thin", Sized(10));
    text.Replace({4, 0}, "THICK\n\nend", Sized(20));
    const auto sizes = [&](TextRange range) {
        QList<TextRun<double>> sizes;
        for (const auto& [run, font] : text.Runs(kFont, range))
            sizes.append({run, font.value<Font>().Size()});
        return sizes;
    };
    EXPECT_THAT(sizes(text.All()), ElementsAre(TextRun<double>{{0, 4}, 10}, TextRun<double>{{4, 10}, 20}));
    EXPECT_THAT(sizes({2, 4}), ElementsAre(TextRun<double>{{2, 2}, 10}, TextRun<double>{{4, 2}, 20}));
    EXPECT_THAT(sizes({50, 4}), ElementsAre());

    // The text is changed while its runs are walked, which must not upset the walk. Each run gets
    // its start as its size, so {2, 2} becomes 2 and {4, 2} becomes 4.
    for (const auto& [run, font] : text.Runs(kFont, {2, 4}))
        text.SetAttribute(kFont, QVariant::fromValue(font.value<Font>().WithSize(run.start)), run);
    EXPECT_THAT(sizes(text.All()), ElementsAre(TextRun<double>{{0, 2}, 10}, TextRun<double>{{2, 2}, 2},
                                               TextRun<double>{{4, 2}, 4}, TextRun<double>{{6, 8}, 20}));

    text.SetAttribute(kUnderline, 1, {3, 2});
    // An empty value removes the attribute, leaving it on character 3 alone. Stretches without it
    // are reported too, so there are three runs: 0 to 2, 3, and 4 to 13.
    text.SetAttribute(kUnderline, {}, {4, 1});
    EXPECT_EQ(text.Runs(kUnderline, text.All()).size(), 3);
    EXPECT_EQ(text.Attribute(kUnderline, 3), 1);

    ParagraphStyle centered;
    centered.alignment = TextAlignment::Center;
    // Characters 8 to 10 touch the first paragraph, which ends with the newline at 9, and the
    // empty one at 10. Paragraph attributes go to whole paragraphs, so one run is {0, 11} and
    // "end" makes the other.
    text.SetAttribute(kParagraph, QVariant::fromValue(centered), {8, 3});
    EXPECT_EQ(text.ParagraphsAt({8, 3}), (TextRange{0, 11}));
    const auto paragraphs = text.Runs(kParagraph, text.All());
    ASSERT_EQ(paragraphs.size(), 2);
    EXPECT_EQ(paragraphs[0].range, (TextRange{0, 11}));

    text.Replace({0, 3}, "new");
    EXPECT_EQ(sizes({0, 4})[0].value, 10) << "like the first character replaced";
    text.Replace(text.All(), "");
    text.SetAttributes(Sized(33), {});
    text.Replace({}, "typed");
    EXPECT_EQ(sizes(text.All())[0].value, 33);
}

TEST(RichText, TellsWhereItsCharactersAre)
{
    RichText text("first line\nsecond", Sized(10));
    ParagraphStyle right;
    right.alignment = TextAlignment::Right;
    text.SetAttribute(TextAttribute::kParagraph, QVariant::fromValue(right), {11, 1});
    text.SetWidth(200);
    const QList<TextLine> lines = text.Lines();
    ASSERT_EQ(lines.size(), 2);
    EXPECT_EQ(lines[1].range, (TextRange{11, 6}));
    EXPECT_NEAR(lines[1].used.right(), 200, 0.01);
    EXPECT_NEAR(lines[1].used.width(), Font("LiberationSans", 10).Width("second"), 0.01);
    EXPECT_NEAR(lines[1].baseline - lines[0].baseline, Font("LiberationSans", 10).LineHeight(), 0.05);

    for (const int position : {0, 3, 11, 16}) {
        const QRectF box = text.CharacterRect(position);
        // A quarter of the width from the left edge is nearer to the position before the
        // character, and a quarter from the right edge to the one after it. With 16, the last
        // character, this also tries 17, the end of the text.
        const QPointF quarter(box.width() / 4, box.height() / 2);
        EXPECT_EQ(text.PositionAt(box.topLeft() + quarter), position);
        EXPECT_EQ(text.PositionAt(box.bottomRight() - quarter), position + 1);
    }
    const QList<TextGlyph> glyphs = text.Glyphs();
    ASSERT_EQ(glyphs.size(), 16);
    EXPECT_NEAR(glyphs[10].rect.left(), text.CharacterRect(11).left(), 0.01);
    EXPECT_NEAR(glyphs[10].origin.y(), lines[1].baseline, 0.01);
    EXPECT_TRUE(glyphs[10].rect.contains(glyphs[10].outline.translated(glyphs[10].origin).boundingRect()));

    const Font font("DejaVuSans", 10);
    const TextAttributes look{{TextAttribute::kFont, QVariant::fromValue(font)}};
    const RichText hebrew(u"שלום 12.5 מ"_qs, look), arabic(u"سلام"_qs, look);
    const QRectF used = hebrew.UsedRect();
    EXPECT_EQ(hebrew.CursorRect(0).left(), used.right());
    EXPECT_NEAR(hebrew.CursorRect(1).left(), used.right() - font.Width(u"ש"_qs), 0.01);
    // The number runs left to right within the Hebrew, so its four characters form one rectangle.
    // The space and the last letter follow it in reading order and therefore stand to its left.
    const QList<QRectF> number = hebrew.RectsOf({5, 4});
    ASSERT_EQ(number.size(), 1);
    EXPECT_NEAR(number[0].left(), used.left() + font.Width(u" מ"_qs), 0.01);
    EXPECT_NEAR(number[0].width(), font.Width(u"12.5"_qs), 0.01);
    EXPECT_EQ(arabic.RectsOf({2, 1}), arabic.RectsOf({1, 2})) << "these letters share a glyph";
}

TEST(RichText, AnEditorKeepsItsUndoSteps)
{
    RichText text("word", Sized(10));
    // The reference is kept through the edits below, so they have to change this very document
    // rather than put another in its place.
    QTextDocument& document = text.Document();
    text.Resolution();
    document.setUndoRedoEnabled(true);
    text.Replace({4, 0}, " typed");
    // Layout between two edits must not become an undo step of its own. The two calls of undo()
    // below have to lead back to "word" with nothing left to undo.
    text.Height();
    text.SetAttributes(Sized(500), text.All());
    EXPECT_GT(text.Height(), 500);
    document.undo();
    EXPECT_LT(text.Height(), 20);
    document.undo();
    EXPECT_EQ(text.PlainText(), "word");
    EXPECT_FALSE(document.isUndoAvailable());
}
