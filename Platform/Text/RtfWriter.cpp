/*
 * Turns a text document into RTF in a single pass. Writer walks through the paragraphs and tables
 * of the root frame and collects the body in an Rtf buffer, which takes care of escaping and of
 * the spaces after control words. On the way, fonts and colors get numbers when they are first
 * used. The font and color tables stand before the body in the result but can be built only after
 * it, when these lists are complete. The two public functions differ in the function that names a
 * font, which also serves as the switch for the extra words other programs need.
 */
#include "Platform/Text/RtfWriter.h"

#include "Platform/Text/Font.h"
#include "Platform/Text/TextFormats.h"
#include "Platform/Text/TextLink.h"

#include <QTextBlock>
#include <QTextTable>

#include <cmath>

namespace Platform {

namespace {

constexpr double kTwips = 20; ///< In a point. Most lengths in RTF are in twips.
// The unit of font sizes and of shifts of the baseline.
constexpr double kHalfPoints = 2;
constexpr int kTableWidth = 9000; ///< In twips. All columns have the same width.

/// Collects control words and text, and separates them if necessary.
class Rtf
{
public:
    void Word(const QByteArray& word)
    {
        // The word is left open, since only the next character decides whether a space must
        // follow. Another control word or a brace ends it without one.
        mData.append('\\').append(word);
        mInWord = true;
    }
    void Word(const QByteArray& word, int number) { Word(word + QByteArray::number(number)); }

    /// Writes a length in the unit of the word, and also in thousandths of a point if that unit is too
    /// coarse.
    void Length(const QByteArray& word, double points, double unitsInPoint)
    {
        // A font size of 12.25 points is 24.5 half points, so it becomes \fs25\fsmilli12250, while
        // 12.5 points is just \fs25. The tolerance ignores rounding errors of the multiplication.
        const double units = points * unitsInPoint;
        Word(word, int(std::lround(units)));
        if (std::abs(units - std::round(units)) > 1e-6)
            Word(word + "milli", int(std::lround(points * 1000)));
    }

    void Text(const QString& text)
    {
        for (const QChar character : text) {
            const char16_t code = character.unicode();
            if (code == u'\t')
                Word("tab");
            else if (character == QChar::LineSeparator)
                Word("line");
            else if (code < 0x20 || code > 0x7E)
                Word("u", qint16(code));
            else
                Letter(char(code));
        }
    }

    void Raw(const QByteArray& data)
    {
        // The data is neither escaped nor separated from a preceding word. It must therefore begin
        // with something that ends a word, such as a brace or a line break, or follow no word at
        // all.
        mData.append(data);
        mInWord = false;
    }

    const QByteArray& Data() const { return mData; }

private:
    void Letter(char letter)
    {
        if (letter == '\\' || letter == '{' || letter == '}')
            mData.append('\\');
        else if (mInWord)
            mData.append(' ');
        mData.append(letter);
        mInWord = false;
    }

    QByteArray mData;
    bool mInWord = false;
};

/// The name under which other programs find a font: that of its family, if bold and italic then lead to the
/// same face.
QString NameForOtherPrograms(const Font& font)
{
    // Asks for the family with bold and italic alone. A face such as a light one has traits or a
    // weight that this request loses, so another face comes back and the font keeps its own name.
    const Font sameFace(font.FamilyName(), font.Size(), font.Traits() & (Font::Bold | Font::Italic));
    const QString face = font.FaceName(); // empty if the font is not installed
    // Without the check for an empty name, two fonts that are not installed would count as the
    // same face.
    return !face.isEmpty() && sameFace.FaceName() == face ? sameFace.Name() : font.Name();
}

// Serves for one document, because the body and the numbers of fonts and colors accumulate.
class Writer
{
public:
    using FontName = QString (*)(const Font&);
    explicit Writer(FontName fontName) : mFontName(fontName) {}

    QByteArray Write(const QTextDocument& document)
    {
        // Must come before the tables are built, as it fills mFonts and mColors.
        Body(*document.rootFrame());
        return "{\\rtf1\\ansi\\ansicpg1252\\uc0" + FontTable() + ColorTables() + mBody.Data() + "}";
    }

private:
    void Body(const QTextFrame& frame);
    void Table(const QTextTable& table);
    void Paragraph(const QTextBlock& block);
    void Characters(const QTextFragment& fragment, const TextAttributes& attributes);
    void OpenLink(QString address);
    void ParagraphFormat(const ParagraphStyle& style);
    void CharacterFormat(const TextAttributes& attributes);
    void EndFormat(TextAttributes attributes);
    void Picture(const TextPicture& picture);

    int FontNumber(const QString& name);
    int ColorNumber(const Color& color);
    QByteArray FontTable() const;
    QByteArray ColorTables() const;

    const FontName mFontName;
    Rtf mBody;
    QStringList mFonts;
    QList<Color> mColors;
};

void Writer::Body(const QTextFrame& frame)
{
    const auto table = [](const QTextFrame::iterator& it) {
        return it.atEnd() ? nullptr : qobject_cast<const QTextTable*>(it.currentFrame());
    };
    // `open` means that a paragraph has been written but not yet ended. Its \par is held back
    // until something follows, so that the text does not gain an empty paragraph at its end.
    bool open = false, afterTable = false;
    for (QTextFrame::iterator it = frame.begin(); !it.atEnd(); ++it) {
        QTextFrame::iterator next = it;
        ++next;
        const QTextBlock block = it.currentBlock();
        // A document has an empty paragraph of its own before and after each table. At the start and end of
        // the text it is left out; between two tables it separates them.
        const bool isOwn = (it == frame.begin() && table(next)) || (afterTable && next.atEnd());
        // The length of a block includes its separator, so an empty one has length 1. For a table,
        // the iterator has no valid block.
        const bool written = block.isValid() && !(block.length() <= 1 && isOwn);
        if (open && (written || table(it)))
            mBody.Word("par");
        if (table(it))
            Table(*table(it));
        else if (written)
            Paragraph(block);
        // The last \row has already ended the table, so no \par is due after it. A paragraph that
        // was left out changes nothing.
        open = !table(it) && (open || written);
        afterTable = table(it);
    }
}

void Writer::Table(const QTextTable& table)
{
    for (int row = 0; row < table.rows(); ++row) {
        mBody.Word("trowd");
        for (int column = 1; column <= table.columns(); ++column)
            mBody.Word("cellx", kTableWidth * column / table.columns());
        for (int column = 0; column < table.columns(); ++column) {
            const QTextTableCell cell = table.cellAt(row, column);
            const QTextBlock last = cell.lastCursorPosition().block();
            // Paragraphs within a cell are separated by \par, but the last one is ended by \cell.
            // A \par there would add an empty line to the cell.
            for (QTextBlock block = cell.firstCursorPosition().block(); block != last; block = block.next()) {
                Paragraph(block);
                mBody.Word("par");
            }
            Paragraph(last);
            mBody.Word("cell");
        }
        mBody.Word("row");
    }
}

void Writer::Paragraph(const QTextBlock& block)
{
    mBody.Raw("\n");
    // Resets the paragraph format, so ParagraphFormat can leave out default values. It also ends
    // membership in a table, hence \intbl is repeated for each paragraph of a cell.
    mBody.Word("pard");
    if (QTextCursor(block).currentTable())
        mBody.Word("intbl");
    ParagraphFormat(GetParagraphStyle(block.blockFormat()));
    // An empty paragraph has no fragments to carry a look, so it is taken from the block.
    // Otherwise the height of an empty line would be lost.
    if (block.length() <= 1)
        EndFormat(ToAttributes(block.charFormat()));
    QString link;
    TextAttributes attributes;
    const auto closeLink = [&] {
        // Closes the group of \fldrslt and then that of \field, both opened by OpenLink.
        if (!link.isEmpty())
            mBody.Raw("}}");
    };
    for (auto it = block.begin(); !it.atEnd(); ++it) {
        attributes = ToAttributes(it.fragment().charFormat());
        // Neighboring fragments with the same address share one field, so a link with a bold word
        // in it remains a single link.
        if (const QString next = attributes.value(TextAttribute::kLink).toString(); next != link) {
            closeLink();
            link = next;
            if (!link.isEmpty())
                OpenLink(link);
        }
        Characters(it.fragment(), attributes);
    }
    closeLink();
    // Closing the field restored the format from before it, so the look has to be written again
    // outside. `link` still holds the last address here, as closeLink does not clear it.
    if (!link.isEmpty()) // the end of the paragraph has the look of its last character
        EndFormat(attributes);
}

void Writer::Characters(const QTextFragment& fragment, const TextAttributes& attributes)
{
    // Each fragment states its whole look, starting from \plain, and depends on nothing that was
    // written before it.
    CharacterFormat(attributes);
    if (const QVariant picture = attributes.value(TextAttribute::kPicture); picture.isValid())
        for (int i = 0; i < fragment.length(); ++i)
            Picture(picture.value<TextPicture>());
    else
        mBody.Text(fragment.text());
    // Some word processors lose what follows a superscript that does not end in this way.
    if (attributes.value(TextAttribute::kSuperscript).toInt() > 0)
        mBody.Word("nosupersub");
}

/// Starts a field. Two braces after its text close it.
void Writer::OpenLink(QString address)
{
    // Escapes for the field instruction; Text then escapes for RTF, so a backslash in the address
    // ends up as four. Backslashes must be replaced first, or those added before quotes would be
    // doubled as well.
    address.replace(u'\\', u"\\\\"_qs).replace(u'"', u"\\\""_qs);
    mBody.Raw("{\\field{\\*\\fldinst{");
    mBody.Text(u"HYPERLINK \""_qs + address + u'"');
    // \fldrslt is left without a delimiter, which is fine because CharacterFormat begins with a
    // control word.
    mBody.Raw("}}{\\fldrslt");
}

void Writer::ParagraphFormat(const ParagraphStyle& style)
{
    // Indexed by the value of the alignment, so the order must match the enumeration. Natural has
    // no word and must not be looked up.
    static constexpr const char* kAlignments[] = {"ql", "qr", "qc", "qj"};
    if (style.alignment != TextAlignment::Natural)
        mBody.Word(kAlignments[int(style.alignment)]);

    const struct
    {
        const char* word;
        double length;
    } lengths[] = {{"li", style.leftIndent},
                   {"fi", style.firstLineIndent},
                   {"ri", style.rightIndent},
                   {"sb", style.spaceBefore},
                   {"sa", style.spaceAfter},
                   {"slleading", style.lineSpacing},
                   {"slminimum", style.minimumLineHeight},
                   {"slmaximum", style.maximumLineHeight}};
    for (const auto& [word, length] : lengths)
        if (length != 0)
            mBody.Length(word, length, kTwips);
    if (style.lineHeightMultiple != 1) {
        // Here the unit is 1/240 of a single line: a multiple of 1.5 becomes \sl360. \slmult1 says
        // that the value is a multiple and not a length.
        mBody.Length("sl", style.lineHeightMultiple, 240);
        mBody.Word("slmult", 1);
    }

    // Indexed by the kind of the tab stop. The word for the kind applies to the next \tx and so
    // has to precede it; a left tab needs none.
    static constexpr const char* kTabs[] = {nullptr, "tqr", "tqc", "tqdec"};
    for (const TabStop& stop : style.tabStops) {
        if (stop.kind != TabStop::Left)
            mBody.Word(kTabs[stop.kind]);
        mBody.Length("tx", stop.position, kTwips);
    }
}

void Writer::CharacterFormat(const TextAttributes& attributes)
{
    using namespace TextAttribute;
    mBody.Word("plain");
    if (mFontName == NameForOtherPrograms) // otherwise, text that is pasted after bold text would be bold
        for (const char* const word : {"b0", "i0", "ulnone", "strike0", "outl0", "shad0", "chcbpat0"})
            mBody.Word(word);
    if (const Font font = attributes.value(kFont).value<Font>(); !font.IsNull()) {
        mBody.Word("f", FontNumber(mFontName(font)));
        mBody.Length("fs", font.Size(), kHalfPoints);
        const struct
        {
            Font::Trait trait;
            const char* word;
        } traits[] = {{Font::Bold, "b"},
                      {Font::Italic, "i"},
                      {Font::Expanded, "fexpanded"},
                      {Font::Condensed, "fcondensed"}};
        for (const auto& [trait, word] : traits)
            if (font.Traits() & trait)
                mBody.Word(word);
    }
    if (const Color color = attributes.value(kColor).value<Color>(); !color.IsNull())
        mBody.Word("cf", ColorNumber(color));
    if (const Color color = attributes.value(kBackgroundColor).value<Color>(); !color.IsNull()) {
        mBody.Word("cb", ColorNumber(color));
        mBody.Word("chcbpat", ColorNumber(color)); // for word processors, which ignore \cb
    }

    // A missing attribute gives 0, which counts as not set in the conditions below.
    const auto number = [&](QLatin1StringView name) { return attributes.value(name).toInt(); };
    if (const int style = number(kUnderline)) {
        mBody.Word("ul");
        // The plain word stands for style 1. Another style adds its number in a second word, which
        // programs that don't know it skip, leaving a simple line.
        if (style != 1)
            mBody.Word("ulstyle", style);
    }
    if (const int style = number(kStrikethrough)) {
        mBody.Word("strike");
        if (style != 1)
            mBody.Word("strikestyle", style);
    }
    if (const int level = number(kSuperscript)) {
        mBody.Word(level > 0 ? "super" : "sub");
        // One level up or down is fully expressed by \super or \sub. Level -2 becomes
        // \sub\superlevel-2.
        if (std::abs(level) != 1)
            mBody.Word("superlevel", level);
    }
    // Tests for presence, because a value of 0 has to be written too.
    if (attributes.contains(kLigatures))
        mBody.Word("ligatures", number(kLigatures));

    if (const double outline = attributes.value(kOutline).toDouble(); outline != 0) {
        mBody.Word("outl");
        mBody.Length("strokewidth", outline, kTwips);
    }
    if (const double kerning = attributes.value(kKerning).toDouble(); kerning != 0)
        mBody.Length("expndtw", kerning, kTwips);
    if (const double offset = attributes.value(kBaselineOffset).toDouble(); offset != 0)
        mBody.Length(offset > 0 ? "up" : "dn", std::abs(offset), kHalfPoints);
    if (const QVariant value = attributes.value(kShadow); value.isValid()) {
        const auto [offset, blur, color] = value.value<TextShadow>();
        mBody.Word("shad");
        mBody.Length("shadx", offset.x(), kTwips);
        mBody.Length("shady", offset.y(), kTwips);
        mBody.Length("shadr", blur, kTwips);
        mBody.Word("shadc", ColorNumber(color));
    }
}

/// The look of the end of a paragraph. There, other programs must not see the start of a superscript: some
/// would join the next paragraph.
void Writer::EndFormat(TextAttributes attributes)
{
    // Removes the level from this copy, so that CharacterFormat writes neither \super nor \sub.
    // The level is then added by itself, even if it is 1 or -1, which lets a reader that knows the
    // word restore it.
    const int level = attributes.take(TextAttribute::kSuperscript).toInt();
    CharacterFormat(attributes);
    if (level != 0)
        mBody.Word("superlevel", level);
}

void Writer::Picture(const TextPicture& picture)
{
    // Other programs ignore pictures of kind Other.
    static constexpr const char* kKinds[] = {"pngblip",    "jpegblip", "dibitmap0",
                                             "wmetafile8", "emfblip",  "otherblip"};
    mBody.Raw("{");
    mBody.Word("pict");
    mBody.Word(kKinds[picture.kind]);
    mBody.Length("picwgoal", picture.size.width(), kTwips);
    mBody.Length("pichgoal", picture.size.height(), kTwips);
    // The line break ends the number of the preceding word. Without it, hexadecimal digits at the
    // start of the data would be read as part of the height.
    mBody.Raw("\n" + picture.data.toHex() + "}");
}

int Writer::FontNumber(const QString& name)
{
    if (!mFonts.contains(name))
        mFonts.append(name);
    // The number is the position in the list, which FontTable writes in the same order. Entries
    // must therefore not be removed or sorted.
    return int(mFonts.indexOf(name));
}

int Writer::ColorNumber(const Color& color)
{
    if (!mColors.contains(color))
        mColors.append(color);
    return int(mColors.indexOf(color)) + 1; // 0 means no color
}

QByteArray Writer::FontTable() const
{
    Rtf table;
    table.Raw("{");
    table.Word("fonttbl");
    for (int i = 0; i < mFonts.size(); ++i) {
        table.Raw("{");
        table.Word("f", i);
        table.Word("fnil");
        // The name goes through Text, which separates it from \fnil and encodes characters outside
        // ASCII. The semicolon ends the entry.
        table.Text(mFonts[i] + u';');
        table.Raw("}");
    }
    table.Raw("}\n");
    return table.Data();
}

/// Writes two color tables: one with a byte for each component, for all programs, and one with five digits
/// and alpha.
QByteArray Writer::ColorTables() const
{
    Rtf coarse, fine;
    // The semicolon right after the word is the empty entry 0, so the first color gets number 1 as
    // in ColorNumber. Both tables need it to keep their numbers in step.
    coarse.Raw("{\\colortbl;");
    // The \* tells programs that don't know this table to skip the group.
    fine.Raw("{\\*\\expandedcolortbl;");
    for (const Color& color : mColors) {
        const auto part = [&](const char* word, double value) {
            // A component of 0.5 becomes 128 in the first table and 50000 in the second.
            coarse.Word(word, int(std::lround(255 * value)));
            fine.Word("c", int(std::lround(100'000 * value)));
        };
        fine.Word("cssrgb");
        part("red", color.Red());
        part("green", color.Green());
        part("blue", color.Blue());
        // Without the word, a color is opaque.
        if (color.Alpha() != 1)
            fine.Word("alpha", int(std::lround(100'000 * color.Alpha())));
        coarse.Raw(";");
        fine.Raw(";");
    }
    return coarse.Data() + "}\n" + fine.Data() + "}\n";
}

} // namespace

QByteArray WriteRtf(const RichText& text)
{
    // The lambda becomes a pointer other than NameForOtherPrograms, so CharacterFormat leaves out
    // the words that reset each style.
    return Writer([](const Font& font) { return font.Name(); }).Write(text.Document());
}

QByteArray WriteRtfForOtherPrograms(const RichText& text)
{
    return Writer(NameForOtherPrograms).Write(text.Document());
}

} // namespace Platform
