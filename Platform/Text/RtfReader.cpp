/*
 * Reads RTF in one pass over the scanner's tokens and turns it into a list of paragraphs and
 * tables. A stack of groups holds the formatting: an opening brace copies the top group, words
 * change the copy, and a closing brace drops it. Bytes wait undecoded until a letter word, another
 * word or a brace needs them, then become text and, with the formatting then in force, a run. Runs
 * collect into a paragraph, paragraphs into cells, cells into rows and rows into a table, until
 * the finished parts land in the content. Read has to run before Finish, which also delivers what
 * was read before an error. The functions at the end wrap this for a quick check, a summary and a
 * full document.
 */
#include "Platform/Text/RtfReader.h"

#include "Platform/Text/Font.h"
#include "Platform/Text/RtfContent.h"
#include "Platform/Text/RtfPackage.h"
#include "Platform/Text/RtfScanner.h"
#include "Platform/Text/SymbolFonts.h"

#include <QHash>
#include <QImage>
#include <QRegularExpression>
#include <QStringDecoder>

#include <algorithm>
#include <cmath>
#include <map>
#include <optional>
#include <string_view>
#include <utility>
#include <variant>

namespace Platform {

namespace {

// Limits that only damaged or malicious texts exceed.
constexpr size_t kDeepestGroup = 200;
constexpr int kMostTabStops = 100;
// In points, so 200 inches. Set applies it in both directions; sizes that are multiplied later are
// limited again where that happens.
constexpr double kLongestLength = 14400;

constexpr double kTwips = 20; ///< Units in a point, like the next three.
constexpr double kHalfPoints = 2;
constexpr double kQuarterPoints = 4;
constexpr double kThousandths = 1000;
constexpr double kLineHeights = 240; ///< Units in a line. For lengths, the same words use twips.

// Characters

constexpr int kWestern = 1252;
constexpr int kMacintosh = 10000;
// CodePage returns this value like a real code page, and EndRun uses it to send the text to
// EndSigns.
constexpr int kSymbols = 42; ///< Symbol fonts, whose letters are signs. They are read as Western ones.

// Pages that are not listed, among them kWestern and kSymbols, are read as windows-1252. The names
// are string literals, so Decode can keep views of them as keys.
const char* EncodingOf(int codePage)
{
    static const QHash<int, const char*> table = {
        {kMacintosh, "macintosh"}, {437, "IBM437"},        {850, "IBM850"},        {874, "windows-874"},
        {932, "Shift_JIS"},        {936, "GBK"},           {949, "windows-949"},   {950, "Big5"},
        {1250, "windows-1250"},    {1251, "windows-1251"}, {1253, "windows-1253"}, {1254, "windows-1254"},
        {1255, "windows-1255"},    {1256, "windows-1256"}, {1257, "windows-1257"}, {1258, "windows-1258"},
        {65001, "UTF-8"}};
    return table.value(codePage, "windows-1252");
}

/// Returns 0 if the font uses the code page of the text.
int CodePageOfCharset(int charset)
{
    static const QHash<int, int> table = {
        {2, kSymbols}, {77, kMacintosh}, {128, 932},  {129, 949},  {134, 936},  {136, 950},
        {161, 1253},   {162, 1254},      {163, 1258}, {177, 1255}, {178, 1256}, {186, 1257},
        {204, 1251},   {222, 874},       {238, 1250}, {254, 437},  {255, 850}};
    // A charset that is not listed yields 0 as well, so CodePage then falls back to the page of
    // the whole text.
    return table.value(charset);
}

// Stateless decoding treats the bytes of one call as complete: half of a double-byte character is
// not carried over to the next call. That is why the reader gathers adjoining bytes before it
// decodes them.
QString Decode(const QByteArray& bytes, int codePage)
{
    const bool isAscii = std::ranges::all_of(bytes, [](char byte) { return uchar(byte) < 0x80; });
    // A shortcut for the usual case. It needs the ASCII check because windows-1252 and Latin-1
    // differ from 0x80 to 0x9F, where the former has curly quotes and dashes.
    if (codePage == kWestern && isAscii)
        return QString::fromLatin1(bytes);
    static std::map<std::string_view, QStringDecoder> decoders;
    const char* const name = EncodingOf(codePage);
    // Decoders are made on first use and kept by encoding name, so later runs in the same code
    // page reuse them.
    QStringDecoder& decoder =
        decoders.try_emplace(name, name, QStringConverter::Flag::Stateless).first->second;
    // A decoder is invalid if Qt lacks the converter. Latin-1 then gives one character for each
    // byte, so the text keeps its length even if its letters are wrong.
    return decoder.isValid() ? decoder.decode(bytes) : QString::fromLatin1(bytes);
}

/// The address in a field's instruction. Empty if the field is no link, or one within the same text.
QString AddressIn(const QString& instruction)
{
    // The address is either quoted, with backslash escapes, or a bare word. A bare word can't
    // start with a backslash, so HYPERLINK \l "top" doesn't match and counts as no link.
    static const QRegularExpression link(
        uR"re(^\s*HYPERLINK\s+(?:"((?:[^"\\]|\\.)*)"|([^\s"\\]\S*))(?:.*\\l\s+"([^"]*)")?)re"_qs,
        QRegularExpression::CaseInsensitiveOption);
    static const QRegularExpression escaped(uR"(\\(.))"_qs);
    const QRegularExpressionMatch match = link.match(instruction);
    // At most one of the two captures has text, so joining them picks the right one. In the quoted
    // form, a doubled backslash becomes a single one.
    const QString address = match.captured(1).replace(escaped, u"\\1"_qs) + match.captured(2);
    const QString place = match.captured(3);
    // HYPERLINK "a.rtf" \l "top" gives a.rtf#top.
    return address.isEmpty() || place.isEmpty() ? address : address + u'#' + place;
}

/// The sign in a field's instruction, such as SYMBOL 176 \f "Symbol". Numbers beyond a byte are Unicode.
QString SignIn(const QString& instruction)
{
    static const QRegularExpression symbol(uR"re(^\s*SYMBOL\s+(\d+)(?:.*\\f\s+"?([^"\\]+))?)re"_qs,
                                           QRegularExpression::CaseInsensitiveOption);
    const QRegularExpressionMatch match = symbol.match(instruction);
    const char32_t code = match.captured(1).toUInt();
    // An instruction that is no SYMBOL field has no digits to convert, which also gives 0 and ends
    // here.
    if (code == 0 || code > QChar::LastValidCodePoint)
        return {};
    // The table of signs takes 16-bit codes, so larger ones skip it instead of being cut to a
    // wrong sign.
    const QChar sign = code <= 0xFFFF ? SignOf(char16_t(code), match.captured(2).trimmed()) : QChar();
    if (!sign.isNull())
        return sign;
    // Reached if the font has no known sign for the code. 176 is then the degree sign of
    // windows-1252, while 960 is taken as Unicode, the Greek pi. Codes above 0xFFFF become a
    // surrogate pair.
    return code <= 0xFF ? Decode(QByteArray(1, char(code)), kWestern) : QString::fromUcs4(&code, 1);
}

/// Whether a character can be part of the text. Excludes control characters, and those with a special meaning
/// in QTextDocument.
bool IsText(QChar character)
{
    // Qt marks the start and end of frames with U+FDD0 and U+FDD1, so such characters in a text
    // would disturb the document's structure. Tabs and the line separator U+2028 pass; line feeds
    // and carriage returns don't.
    const char16_t code = character.unicode();
    return (code >= 0x20 || code == u'\t') && !(code >= 0xFDD0 && code <= 0xFDEF) && code < 0xFFFE;
}

// The state of an RTF group

enum class Destination { Text, Nothing, Shape, Fonts, Colors, FineColors, Picture, Instruction };

// Being outside the table, it makes ColorAt return a null color. 0 can't serve for this, since it
// is a real index whose entry may have a color.
constexpr int kNoColor = -1; ///< In place of an index in the color table.

// The default values are what \plain restores. The switches are int instead of bool because
// SwitchWords and NumberWords hand out references to int.
struct CharacterState
{
    int font = -1; ///< -1 for the text's default font.
    // In points. Look compares with this default to tell whether the text asks for a size of its
    // own.
    double size = 12;
    int bold = 0;
    int italic = 0;
    int expanded = 0;
    int condensed = 0;
    int color = 0;      ///< Index in the color table; 0 for none.
    int background = 0; ///< Like color, but 0 means none even if the table starts with a color.
    RtfNumbers numbers;
    int hasShadow = 0;
    TextShadow shadow;
    int shadowColor = 0;
    int hidden = 0;
    int capitals = 0;
};

// Not reset at the end of a paragraph: the next one inherits it until \pard. TakeParagraph reads
// it when the paragraph ends, so words in the middle of a paragraph still apply to the whole of
// it.
struct ParagraphState
{
    ParagraphStyle style;
    int nextTab = TabStop::Left;
    double lineHeight = 0; ///< In lines. As a length, above 0 the least height, below 0 the exact one.
    int countsLines = 0;
    int inCell = 0;
    int background = kNoColor; ///< Behind the whole paragraph.
};

/// The size and cropping of a picture.
struct PictureFrame
{
    QSizeF size; ///< Of the whole picture. Empty for its own size.
    QPointF cutLeftTop;
    QPointF cutRightBottom;
    QSizeF percent{100, 100};
    QPointF shapeLeftTop; ///< Of the shape that the picture fills.
    QPointF shapeRightBottom;
};

/// The state that a closing brace restores.
struct Group
{
    // Nested groups inherit it through the copy in Open. Close therefore compares it with the
    // outer group's to find where a destination really ends.
    Destination destination = Destination::Text;
    CharacterState characters;
    ParagraphState paragraph;
    int fallbackLength = 1; ///< Characters after \u that replace it for readers without Unicode.
    // A \par inside the group empties the runs, so this can be greater than their number. Compare
    // with <= or >=, not with ==.
    size_t firstRun = 0;    ///< The paragraph's first run in this group.
    PictureFrame picture;
    // EndInstruction sets it in the field's group, from where the group with the field's result
    // copies it when it opens.
    QString link;          ///< Address of the field that contains the group.
    QString sign;          ///< What the group shows if it has no words: a field with a sign.
    bool isMarker = false; ///< Whether the group is the marker of a list.
};

// Words that set a single value of the state

struct LengthWord
{
    // Negative for \dn, which lowers the text: \dn6 is 6 / -2, an offset of -3 points.
    double unitsInPoint;
    double& (*field)(Group&);
};

// Adds a stop for the position that the caller writes through the reference. The kind comes from
// an earlier \tqr, \tqc or \tqdec and is used up, so the stop after it is a left one again.
double& NewTabStop(Group& group)
{
    QList<TabStop>& stops = group.paragraph.style.tabStops;
    // Once the list is full, further stops overwrite the position of the last one. The list is
    // then not empty, so last() is valid.
    if (stops.size() < kMostTabStops)
        stops.append({0, TabStop::Kind(std::exchange(group.paragraph.nextTab, TabStop::Left))});
    return stops.last().position;
}

double& LastTabStop(Group& group)
{
    QList<TabStop>& stops = group.paragraph.style.tabStops;
    return stops.isEmpty() ? NewTabStop(group) : stops.last().position;
}

// Words that share a field replace each other's value, so the later one wins: \expnd4 and
// \expndtw20 both mean 1 point. The lambdas must name double& as their result, or they would
// return a copy that Set can't write to.
const QHash<QByteArray, LengthWord>& LengthWords()
{
    using G = Group&;
    static const QHash<QByteArray, LengthWord> table = {
        {"fs", {kHalfPoints, [](G g) -> double& { return g.characters.size; }}},
        {"expnd", {kQuarterPoints, [](G g) -> double& { return g.characters.numbers.kerning; }}},
        {"expndtw", {kTwips, [](G g) -> double& { return g.characters.numbers.kerning; }}},
        {"up", {kHalfPoints, [](G g) -> double& { return g.characters.numbers.baselineOffset; }}},
        {"dn", {-kHalfPoints, [](G g) -> double& { return g.characters.numbers.baselineOffset; }}},
        {"strokewidth", {kTwips, [](G g) -> double& { return g.characters.numbers.outline; }}},
        {"shadx", {kTwips, [](G g) -> double& { return g.characters.shadow.offset.rx(); }}},
        {"shady", {kTwips, [](G g) -> double& { return g.characters.shadow.offset.ry(); }}},
        {"shadr", {kTwips, [](G g) -> double& { return g.characters.shadow.blur; }}},
        {"li", {kTwips, [](G g) -> double& { return g.paragraph.style.leftIndent; }}},
        {"fi", {kTwips, [](G g) -> double& { return g.paragraph.style.firstLineIndent; }}},
        {"ri", {kTwips, [](G g) -> double& { return g.paragraph.style.rightIndent; }}},
        {"sb", {kTwips, [](G g) -> double& { return g.paragraph.style.spaceBefore; }}},
        {"sa", {kTwips, [](G g) -> double& { return g.paragraph.style.spaceAfter; }}},
        {"sl", {kLineHeights, [](G g) -> double& { return g.paragraph.lineHeight; }}},
        {"slleading", {kTwips, [](G g) -> double& { return g.paragraph.style.lineSpacing; }}},
        {"slminimum", {kTwips, [](G g) -> double& { return g.paragraph.style.minimumLineHeight; }}},
        {"slmaximum", {kTwips, [](G g) -> double& { return g.paragraph.style.maximumLineHeight; }}},
        {"tx", {kTwips, NewTabStop}},
        {"txmilli", {kThousandths, LastTabStop}},
        {"picwgoal", {kTwips, [](G g) -> double& { return g.picture.size.rwidth(); }}},
        {"pichgoal", {kTwips, [](G g) -> double& { return g.picture.size.rheight(); }}},
        {"width", {kTwips, [](G g) -> double& { return g.picture.size.rwidth(); }}},
        {"height", {kTwips, [](G g) -> double& { return g.picture.size.rheight(); }}},
        {"picscalex", {1, [](G g) -> double& { return g.picture.percent.rwidth(); }}},
        {"picscaley", {1, [](G g) -> double& { return g.picture.percent.rheight(); }}},
        {"piccropl", {kTwips, [](G g) -> double& { return g.picture.cutLeftTop.rx(); }}},
        {"piccropt", {kTwips, [](G g) -> double& { return g.picture.cutLeftTop.ry(); }}},
        {"piccropr", {kTwips, [](G g) -> double& { return g.picture.cutRightBottom.rx(); }}},
        {"piccropb", {kTwips, [](G g) -> double& { return g.picture.cutRightBottom.ry(); }}},
        {"shpleft", {kTwips, [](G g) -> double& { return g.picture.shapeLeftTop.rx(); }}},
        {"shptop", {kTwips, [](G g) -> double& { return g.picture.shapeLeftTop.ry(); }}},
        {"shpright", {kTwips, [](G g) -> double& { return g.picture.shapeRightBottom.rx(); }}},
        {"shpbottom", {kTwips, [](G g) -> double& { return g.picture.shapeRightBottom.ry(); }}},
    };
    return table;
}

// For words such as \b, where \b and \b1 turn a trait on and \b0 turns it off.
struct SwitchWord
{
    int on; ///< Value that the word sets. The parameter 0 resets it.
    int& (*field)(Group&);
};

const QHash<QByteArray, SwitchWord>& SwitchWords()
{
    using G = Group&;
    static constexpr auto underline = [](G g) -> int& { return g.characters.numbers.underline; };
    static constexpr auto strikethrough = [](G g) -> int& { return g.characters.numbers.strikethrough; };
    static constexpr auto superscript = [](G g) -> int& { return g.characters.numbers.superscript; };
    static constexpr auto nextTab = [](G g) -> int& { return g.paragraph.nextTab; };
    static const QHash<QByteArray, SwitchWord> table = {
        {"b", {1, [](G g) -> int& { return g.characters.bold; }}},
        {"i", {1, [](G g) -> int& { return g.characters.italic; }}},
        {"fexpanded", {1, [](G g) -> int& { return g.characters.expanded; }}},
        {"fcondensed", {1, [](G g) -> int& { return g.characters.condensed; }}},
        {"shad", {1, [](G g) -> int& { return g.characters.hasShadow; }}},
        {"v", {1, [](G g) -> int& { return g.characters.hidden; }}},
        {"deleted", {1, [](G g) -> int& { return g.characters.hidden; }}},
        {"caps", {1, [](G g) -> int& { return g.characters.capitals; }}},
        {"ul", {1, underline}},
        {"uld", {1, underline}},
        {"uldash", {1, underline}},
        {"ulw", {1, underline}},
        {"ulwave", {1, underline}},
        {"ulth", {2, underline}},
        {"uldb", {9, underline}},
        {"ulnone", {0, underline}},
        {"strike", {1, strikethrough}},
        {"striked", {9, strikethrough}},
        {"super", {1, superscript}},
        {"sub", {-1, superscript}},
        {"nosupersub", {0, superscript}},
        {"slmult", {1, [](G g) -> int& { return g.paragraph.countsLines; }}},
        {"intbl", {1, [](G g) -> int& { return g.paragraph.inCell; }}},
        {"tqr", {TabStop::Right, nextTab}},
        {"tqc", {TabStop::Center, nextTab}},
        {"tqdec", {TabStop::Decimal, nextTab}},
    };
    return table;
}

using NumberField = int& (*)(Group&);

// The parameter is stored as it is, and a missing one counts as 0. Inside the font table, \f
// selects the entry that the next name, \fcharset and \cpg belong to.
const QHash<QByteArray, NumberField>& NumberWords()
{
    using G = Group&;
    static const QHash<QByteArray, NumberField> table = {
        {"f", [](G g) -> int& { return g.characters.font; }},
        {"cf", [](G g) -> int& { return g.characters.color; }},
        {"cb", [](G g) -> int& { return g.characters.background; }},
        {"chcbpat", [](G g) -> int& { return g.characters.background; }},
        {"highlight", [](G g) -> int& { return g.characters.background; }},
        {"cbpat", [](G g) -> int& { return g.paragraph.background; }},
        {"shadc", [](G g) -> int& { return g.characters.shadowColor; }},
        {"ulstyle", [](G g) -> int& { return g.characters.numbers.underline; }},
        {"strikestyle", [](G g) -> int& { return g.characters.numbers.strikethrough; }},
        {"superlevel", [](G g) -> int& { return g.characters.numbers.superscript; }},
        {"ligatures", [](G g) -> int& { return g.characters.numbers.ligatures; }},
        {"uc", [](G g) -> int& { return g.fallbackLength; }},
    };
    return table;
}

// These stand for text and don't end the run, unlike other known words. Nested tables are
// flattened: \nestcell becomes a tab here, and \nestrow ends a paragraph in Commands.
const QHash<QByteArray, char16_t>& LetterWords()
{
    static const QHash<QByteArray, char16_t> table = {
        {"tab", u'\t'},     {"nestcell", u'\t'}, {"line", 0x2028},      {"~", 0x00A0},
        {"-", 0x00AD},      {"_", 0x2011},       {"emdash", 0x2014},    {"endash", 0x2013},
        {"lquote", 0x2018}, {"rquote", 0x2019},  {"ldblquote", 0x201C}, {"rdblquote", 0x201D},
        {"bullet", 0x2022}, {"emspace", 0x2003}, {"enspace", 0x2002},   {"qmspace", 0x2005},
        {"zwj", 0x200D},    {"zwnj", 0x200C},    {"ltrmark", 0x200E},   {"rtlmark", 0x200F}};
    return table;
}

/// Words that determine what the rest of their group contains.
const QHash<QByteArray, Destination>& DestinationWords()
{
    static const QHash<QByteArray, Destination> table = [] {
        QHash<QByteArray, Destination> words = {{"fonttbl", Destination::Fonts},
                                                {"colortbl", Destination::Colors},
                                                {"expandedcolortbl", Destination::FineColors},
                                                {"pict", Destination::Picture},
                                                {"shpinst", Destination::Shape},
                                                {"fldinst", Destination::Instruction}};
        // Their content must not show up as text, even where \* is absent. \nonshppict is here
        // because it repeats a picture of \shppict for older readers, so reading both would show
        // the picture twice.
        for (const char* const word :
             {"stylesheet", "info",       "listtable",  "listoverridetable", "revtbl",
              "filetbl",    "template",   "header",     "headerl",           "headerr",
              "headerf",    "footer",     "footerl",    "footerr",           "footerf",
              "footnote",   "annotation", "nonshppict", "bkmkstart",         "bkmkend",
              "xe",         "tc",         "themedata",  "nesttableprops",    "colorschememapping",
              "datastore"})
            words.insert(word, Destination::Nothing);
        return words;
    }();
    return table;
}

// Serves one text: call Read once, then Finish once, since Finish moves the content out.
// HasItsFonts needs the font table and so makes sense after Read.
class Reader
{
public:
    explicit Reader(const RtfPackage& package) : mScanner(package.text), mFiles(package.files) {}

    /// Returns an error message, or null if everything was read.
    QString Read();
    /// Returns what was read, even after an error.
    RtfContent Finish();
    bool HasItsFonts() const;

private:
    // A code page of 0 means that the font uses that of the whole text.
    struct FontEntry
    {
        QString name;
        int codePage = 0;
    };
    using Command = void (*)(Reader&, int number);
    static const QHash<QByteArray, Command>& Commands();
    using Meaning = std::variant<Command, NumberField, SwitchWord, LengthWord, Destination, char16_t>;
    // Returns null for an unknown word. The result points into a static table, so it stays valid.
    static const Meaning* Find(QByteArrayView word);

    // The reference becomes invalid when Open adds a group or Close removes this one.
    Group& Now() { return mGroups.back(); }
    Destination Here() const { return mGroups.back().destination; }
    void Open();
    void Close();
    void Word(const RtfScanner::Token& token);
    bool Set(const RtfScanner::Token& token, const Meaning* meaning);
    void Byte(char byte);
    void Letter(char16_t letter);

    int CodePage() const;
    void DecodeBytes();
    void EndRun();
    void EndSigns(QString letters);
    RtfLook Look() const;
    ParagraphStyle Style() const;
    Color ColorAt(int index) const;
    Color ColorBehind() const;

    void EndFont();
    void EndColor();
    void EndPicture();
    void EndInstruction();
    void ShowFile();
    void InsertPicture(TextPicture picture, const PictureFrame& frame);

    RtfParagraph TakeParagraph();
    void EndParagraph();
    void EndCell();
    void EndRow();
    void EndTable();

    RtfScanner mScanner;
    const QHash<QString, QByteArray> mFiles;
    // Empty until the first brace. The outermost group is not removed at the end, so Finish can
    // still use its formatting.
    std::vector<Group> mGroups;
    bool mOptional = false; ///< Set by \*: a reader that doesn't know the next word must skip the group.
    int mFallback = 0;      ///< Replacement characters to skip after \u.

    // Their code page depends on the current font, so they have to be decoded before a word
    // changes it and before a letter is added to mText.
    QByteArray mBytes; ///< Text that is not decoded yet.
    // Also holds a field's instruction, and the property names of a shape, which EndPicture
    // checks.
    QString mText;     ///< Text of the current run, or the name of a font.
    RtfParagraph mParagraph;
    std::vector<RtfParagraph::Run> mPicturesBeside; ///< They follow the paragraph's words.
    RtfCell mCell;
    QList<int> mCellColors; ///< Behind the cells of the row.
    // \clcbpat comes before the \cellx that completes the cell's definition. That word takes the
    // color and resets it, so a cell without \clcbpat gets none.
    int mNextCellColor = kNoColor;
    RtfRow mRow;
    RtfTable mTable;
    RtfContent mContent;

    int mCodePage = kWestern;
    int mDefaultFont = -1;
    // Starts as the default font, for a paragraph whose first run has signs.
    int mFontOfWords = -1; ///< Of the last words that were not in a symbol font.
    std::map<int, FontEntry> mFonts;
    QList<Color> mColors;     ///< One byte for each component.
    QList<Color> mFineColors; ///< Five digits for each component. Null if only the other table has the color.
    // Of the current entry: three for red, green and blue, one for gray.
    QList<double> mColorParts;
    double mColorAlpha = 1;
    // Collects kind and data while a picture group is read. EndPicture resets it, so nothing leaks
    // into the next picture.
    TextPicture mPicture;
    QByteArray mHex;
};

// For words that do more than store a number. Set passes 1 if there is no parameter, so \outl
// turns the outline on and \outl0 off. Word ends the run before it calls these, so earlier text
// keeps the earlier formatting.
const QHash<QByteArray, Reader::Command>& Reader::Commands()
{
    using R = Reader&;
    // Resizing first allows the parts in whatever order and makes missing ones 0: \red255 alone
    // gives 1, 0, 0.
    static constexpr auto setColorPart = [](R r, int place, int value) {
        r.mColorParts.resize(3);
        r.mColorParts[place] = std::clamp(value, 0, 255) / 255.0;
    };
    // The entries that do nothing still matter: they make their words known, so that \* before
    // them doesn't skip the group. Without \shppict here, the pictures in {\*\shppict ...} would
    // be lost. \shptxt clears the frame, so that a picture within a shape's text is not stretched
    // to the shape.
    static const QHash<QByteArray, Command> table = {
        {"mac", [](R r, int) { r.mCodePage = kMacintosh; }},
        {"pc", [](R r, int) { r.mCodePage = 437; }},
        {"pca", [](R r, int) { r.mCodePage = 850; }},
        {"ansicpg", [](R r, int page) { r.mCodePage = page; }},
        {"deff", [](R r, int font) { r.mDefaultFont = font; }},
        {"fcharset",
         [](R r, int set) { r.mFonts[r.Now().characters.font].codePage = CodePageOfCharset(set); }},
        {"cpg", [](R r, int page) { r.mFonts[r.Now().characters.font].codePage = page; }},

        {"red", [](R r, int value) { setColorPart(r, 0, value); }},
        {"green", [](R r, int value) { setColorPart(r, 1, value); }},
        {"blue", [](R r, int value) { setColorPart(r, 2, value); }},
        {"c", [](R r, int value) { r.mColorParts.append(std::clamp(value / 100'000.0, 0.0, 1.0)); }},
        {"alpha", [](R r, int value) { r.mColorAlpha = std::clamp(value / 100'000.0, 0.0, 1.0); }},

        {"plain", [](R r, int) { r.Now().characters = {}; }},
        {"outl", [](R r, int on) { r.Now().characters.numbers.outline = on ? 3 : 0; }},
        {"pard", [](R r, int) { r.Now().paragraph = {}; }},
        {"ql", [](R r, int) { r.Now().paragraph.style.alignment = TextAlignment::Left; }},
        {"qr", [](R r, int) { r.Now().paragraph.style.alignment = TextAlignment::Right; }},
        {"qc", [](R r, int) { r.Now().paragraph.style.alignment = TextAlignment::Center; }},
        {"qj", [](R r, int) { r.Now().paragraph.style.alignment = TextAlignment::Justified; }},

        {"par", [](R r, int) { r.EndParagraph(); }},
        {"sect", [](R r, int) { r.EndParagraph(); }},
        {"page", [](R r, int) { r.EndParagraph(); }},
        {"column", [](R r, int) { r.EndParagraph(); }},
        {"nestrow", [](R r, int) { r.EndParagraph(); }},
        {"trowd", [](R r, int) { r.mCellColors.clear(); }},
        {"clcbpat", [](R r, int color) { r.mNextCellColor = color; }},
        {"cellx", [](R r, int) { r.mCellColors.append(std::exchange(r.mNextCellColor, kNoColor)); }},
        {"cell", [](R r, int) { r.EndCell(); }},
        {"row", [](R r, int) { r.EndRow(); }},

        {"pngblip", [](R r, int) { r.mPicture.kind = TextPicture::Png; }},
        {"jpegblip", [](R r, int) { r.mPicture.kind = TextPicture::Jpeg; }},
        {"dibitmap", [](R r, int) { r.mPicture.kind = TextPicture::Bitmap; }},
        {"wmetafile", [](R r, int) { r.mPicture.kind = TextPicture::Metafile; }},
        {"emfblip", [](R r, int) { r.mPicture.kind = TextPicture::EnhancedMetafile; }},

        {"otherblip", [](R r, int) { r.mPicture.kind = TextPicture::Other; }},

        {"rtf", [](R, int) {}},
        {"ansi", [](R, int) {}},
        {"shppict", [](R, int) {}},
        {"shptxt", [](R r, int) { r.Now().picture = {}; }},
        {"fldrslt", [](R, int) {}},
        {"listtext", [](R r, int) { r.Now().isMarker = true; }},
        {"cs", [](R, int) {}},
    };
    return table;
}

/// All words in one table, since each word of a text is looked up.
const Reader::Meaning* Reader::Find(QByteArrayView word)
{
    static const QHash<QByteArrayView, Meaning> table = [] {
        QHash<QByteArrayView, Meaning> all;
        // The keys are views of the words in the static tables, which live as long as this one. A
        // table built from temporaries would leave them dangling.
        const auto add = [&all](const auto& words) {
            for (auto it = words.begin(); it != words.end(); ++it)
                all.insert(it.key(), *it);
        };
        add(Commands());
        add(NumberWords());
        add(SwitchWords());
        add(LengthWords());
        add(DestinationWords());
        add(LetterWords());
        return all;
    }();
    const auto found = table.find(word);
    // Callers pass the null on to std::get_if, which accepts it and returns null too, so unknown
    // words need no check of their own.
    return found == table.end() ? nullptr : &*found;
}

QString Reader::Read()
{
    for (;;) {
        const RtfScanner::Token token = mScanner.Next();
        const bool starts = mGroups.empty();
        // The text must begin with a brace; nothing may precede it. After that there is at least
        // one group, on which Now and Here rely.
        if (starts && token.kind != RtfScanner::Open)
            return u"The data is not rich text."_qs;
        switch (token.kind) {
        case RtfScanner::Open:
            // Checked before the group is added, so the stack holds at most kDeepestGroup groups.
            // IsWholeRtf applies the same limit.
            if (mGroups.size() >= kDeepestGroup)
                return u"The rich text is nested too deeply."_qs;
            Open();
            break;
        case RtfScanner::Close:
            // The last brace ends the reading, and data after it is ignored. The group stays on
            // the stack for Finish.
            if (mGroups.size() == 1)
                return {};
            Close();
            break;
        case RtfScanner::Word:
            Word(token);
            break;
        case RtfScanner::Byte:
            Byte(token.byte);
            break;
        case RtfScanner::Binary:
            // Raw bytes, unlike the hexadecimal digits that arrive as single bytes and wait in
            // mHex. Outside a picture they are dropped.
            if (Here() == Destination::Picture)
                mPicture.data.append(token.binary);
            break;
        case RtfScanner::End:
            return u"The rich text is cut off."_qs;
        }
    }
}

bool Reader::HasItsFonts() const
{
    // Entries without a name can't be missing: they come from an unfinished table, or from
    // EndSigns looking up a font that the table lacks. A text without fonts counts as having them.
    return std::ranges::all_of(mFonts, [](const auto& font) {
        const QString& name = font.second.name;
        return name.isEmpty() || Font(name, CharacterState().size).IsInstalled();
    });
}

RtfContent Reader::Finish()
{
    // No brace was found, so there is no formatting from which a paragraph could be made.
    if (mGroups.empty())
        return {};
    // Must come before the check below, as the last words may still wait in mBytes or mText and
    // would be overlooked.
    EndRun();
    // The end of a table does not start another paragraph.
    const bool afterRow = mParagraph.runs.empty() && mPicturesBeside.empty() && !mTable.rows.empty();
    if (!afterRow)
        EndParagraph();
    // After EndParagraph, since a paragraph in an unfinished cell goes to mCell first. This moves
    // the cell to its row, the row to the table and the table to the content.
    EndTable();
    return std::move(mContent);
}

void Reader::Open()
{
    mFallback = 0;
    if (mGroups.empty()) {
        mGroups.emplace_back();
        return;
    }
    // The words before the brace belong to the outer group. Ending them first also keeps them out
    // of firstRun, so they don't count as content of the new group.
    EndRun();
    Group group = Now();
    group.firstRun = mParagraph.runs.size();
    // The sign belongs to the field's own group. If nested groups inherited it, an empty one among
    // them would show it too.
    group.sign.clear();
    mGroups.push_back(std::move(group));
}

// Read calls this with at least two groups on the stack, so there is an outer one to compare with.
// The work on the inner group has to happen before pop_back, while its font, frame and link are
// still current.
void Reader::Close()
{
    mFallback = 0;
    mOptional = false;
    EndRun();
    // In {\*\fldinst {HYPERLINK "a"}}, the first closing brace finds Instruction inside and
    // outside and leaves the text to collect. The second finds Text outside and ends the
    // instruction.
    const Destination destination = Here(), outer = mGroups[mGroups.size() - 2].destination;
    // For a name without the final semicolon. With one, Byte has already stored the name and mText
    // is empty.
    if (destination == Destination::Fonts && !mText.isEmpty())
        EndFont();
    if (destination == Destination::Picture && outer != Destination::Picture)
        EndPicture();
    // The property names of the shape have served their purpose and must not turn into words of
    // the paragraph.
    if (destination == Destination::Shape && outer != Destination::Shape)
        mText.clear();
    if (destination == Destination::Instruction && outer != Destination::Instruction)
        EndInstruction();
    if (destination == Destination::Text && !mFiles.isEmpty())
        ShowFile();
    // A field with a result shows that result. The sign stands in if the field has added no runs,
    // and takes the formatting of the field's group.
    if (destination == Destination::Text && !Now().sign.isEmpty() &&
        mParagraph.runs.size() <= Now().firstRun) {
        mText = Now().sign;
        EndRun();
    }
    mGroups.pop_back();
}

void Reader::Word(const RtfScanner::Token& token)
{
    mFallback = 0;
    if (token.word == "*") {
        mOptional = true;
        return;
    }
    // The flag holds for one word. It is cleared before the check below, so it can't survive a
    // skipped group.
    const bool optional = std::exchange(mOptional, false);
    if (Here() == Destination::Nothing)
        return;
    if (token.word == "u") {
        Letter(char16_t(token.number.value_or(0)));
        mFallback = Now().fallbackLength;
        return;
    }
    const Meaning* const meaning = Find(token.word);
    // The commands would end paragraphs or change alignment around the shape. Words for numbers
    // and lengths still pass, since the shape's position and the size of its pictures depend on
    // them.
    if (Here() == Destination::Shape && token.word != "shptxt" && std::get_if<Command>(meaning))
        return; // only the pictures of a shape are read
    if (const auto* const letter = std::get_if<char16_t>(meaning))
        return Letter(*letter);
    // From here on the word may change the formatting, so the text so far becomes a run with the
    // old one. An unknown word ends the run as well.
    EndRun();
    // Lasts until the group closes. A known word keeps its group even after \*; an unknown one
    // turns the group into Nothing.
    if (const auto* const destination = std::get_if<Destination>(meaning))
        Now().destination = *destination;
    else if (!Set(token, meaning) && optional)
        Now().destination = Destination::Nothing;
}

/// Returns false for an unknown word.
bool Reader::Set(const RtfScanner::Token& token, const Meaning* meaning)
{
    // A length can be repeated in thousandths of a point: \fs25\fsmilli12345.
    constexpr QByteArrayView kFine = "milli";
    // Tried after the full word was not found, so a word with its own entry keeps its own meaning.
    const bool isFine = !meaning && token.word.endsWith(kFine);
    if (isFine)
        meaning = Find(token.word.chopped(kFine.size()));
    if (const auto* const length = std::get_if<LengthWord>(meaning)) {
        // The sign is kept for words that count downwards: \dnmilli3000 is 3000 / -1000, or -3
        // points. In the example above, \fs25 gives 12.5 points and \fsmilli12345 then 12.345.
        const double units =
            isFine ? std::copysign(kThousandths, length->unitsInPoint) : length->unitsInPoint;
        length->field(Now()) = std::clamp(token.number.value_or(0) / units, -kLongestLength, kLongestLength);
    } else if (isFine) {
        // Only lengths can be repeated this way. With another word before it, "milli" makes the
        // word unknown, so that \* can skip the group.
        return false;
    } else if (const auto* const found = std::get_if<SwitchWord>(meaning)) {
        // A missing parameter is not equal to 0 and therefore turns the switch on.
        found->field(Now()) = token.number == 0 ? 0 : found->on;
    } else if (const auto* const field = std::get_if<NumberField>(meaning)) {
        (*field)(Now()) = token.number.value_or(0);
    } else if (const auto* const command = std::get_if<Command>(meaning)) {
        (*command)(*this, token.number.value_or(1));
    }
    return meaning;
}

void Reader::Byte(char byte)
{
    if (mFallback > 0) {
        --mFallback;
        return;
    }
    switch (Here()) {
    case Destination::Nothing:
        break;
    case Destination::Text:
    case Destination::Shape:
    case Destination::Instruction:
        // In a shape this gathers property names, not words to show.
        mBytes.append(byte);
        break;
    case Destination::Picture:
        mHex.append(byte);
        break;
    case Destination::Fonts:
        // Stores the name at once, since one group can define several fonts: \f0 First;\f1 Second;
        if (byte == ';')
            EndFont();
        else
            mBytes.append(byte);
        break;
    case Destination::Colors:
    case Destination::FineColors:
        // The semicolon completes an entry, even an empty one. Other characters have no meaning in
        // these tables.
        if (byte == ';')
            EndColor();
        break;
    }
}

void Reader::Letter(char16_t letter)
{
    // Keeps the order: bytes that came before the letter must be in mText before it.
    DecodeBytes();
    if (Here() == Destination::Text || Here() == Destination::Fonts || Here() == Destination::Instruction)
        mText.append(QChar(letter));
}

int Reader::CodePage() const
{
    const CharacterState& characters = mGroups.back().characters;
    // The font table may lack this font, or still be unread. In that case the page of the whole
    // text applies.
    const int font = characters.font < 0 ? mDefaultFont : characters.font;
    const auto known = mFonts.find(font);
    return known != mFonts.end() && known->second.codePage ? known->second.codePage : mCodePage;
}

void Reader::DecodeBytes()
{
    if (!mBytes.isEmpty())
        mText += Decode(std::exchange(mBytes, {}), CodePage());
}

void Reader::EndRun()
{
    DecodeBytes();
    // mText stays as it is for other destinations, so instructions that are split into several
    // groups are put together the same way.
    if (Here() != Destination::Text)
        return; // the name of a font can continue after a nested group
    QString text = std::exchange(mText, {});
    text.removeIf([](QChar character) { return !IsText(character); });
    // Checked after mText was emptied, so hidden words are dropped and don't reappear in the next
    // run.
    if (text.isEmpty() || Now().characters.hidden)
        return;
    // Before the capitals, because a letter in a symbol font is the code of a sign and toUpper
    // would choose another sign.
    if (CodePage() == kSymbols)
        return EndSigns(text);
    if (Now().characters.capitals)
        text = text.toUpper();
    mFontOfWords = Now().characters.font;
    mParagraph.runs.push_back({text, Look(), false, Now().isMarker});
}

/// Few computers have symbol fonts. So signs become normal characters, in the font of the words before them.
void Reader::EndSigns(QString letters)
{
    // A reference, since Look reads the font from the group. It is changed just for that call.
    int& font = Now().characters.font;
    const QString family = mFonts[font < 0 ? mDefaultFont : font].name;
    bool isSign = false;
    for (QChar& letter : letters) {
        const QChar sign = SignOf(letter, family);
        isSign = isSign || !sign.isNull();
        letter = sign.isNull() ? letter : sign;
    }
    // One recognized sign is enough to move the whole run to the font of the words. If none is
    // recognized, the letters need their symbol font to make sense, and it stays.
    const int before = std::exchange(font, isSign ? mFontOfWords : font);
    mParagraph.runs.push_back({letters, Look(), isSign});
    // The text after this run is still in the symbol font and needs its code page.
    font = before;
}

RtfLook Reader::Look() const
{
    const CharacterState& state = mGroups.back().characters;
    RtfLook look{.font = {},
                 .color = ColorAt(state.color),
                 .background = ColorBehind(),
                 .numbers = state.numbers,
                 .shadow = {},
                 .picture = {},
                 .link = mGroups.back().link};

    const quint32 traits = (state.bold ? Font::Bold : 0u) | (state.italic ? Font::Italic : 0u) |
                           (state.expanded ? Font::Expanded : 0u) | (state.condensed ? Font::Condensed : 0u);
    // A negative \fs would otherwise reach the font.
    const double size = std::max(state.size, 0.0);
    const auto font = mFonts.find(state.font < 0 ? mDefaultFont : state.font);
    // Without a known name, the user's font carries a style or size that differs from the default.
    // If nothing differs, the font stays null and the look has none of its own.
    if (font != mFonts.end() && !font->second.name.isEmpty())
        look.font = Font(font->second.name, size, traits);
    else if (traits || size != CharacterState().size)
        look.font = Font(Font::User().Name(), size, traits);

    if (state.hasShadow) {
        look.shadow = state.shadow;
        // If the table has no such color, the shadow keeps the one that it has by default.
        if (const Color color = ColorAt(state.shadowColor); !color.IsNull())
            look.shadow->color = color;
    }
    return look;
}

// Works on a copy, so the state stays in the units of \sl and can be used again for the next
// paragraph.
ParagraphStyle Reader::Style() const
{
    const ParagraphState& state = mGroups.back().paragraph;
    ParagraphStyle style = state.style;
    if (state.lineHeight != 0 && state.countsLines) {
        style.lineHeightMultiple = state.lineHeight;
    } else if (state.lineHeight != 0) {
        // Set has divided \sl by the units of a line, which is undone here: \sl360 was stored as
        // 1.5, and 1.5 * 240 / 20 gives at least 18 points. \sl-360 gives exactly 18, and
        // \sl360\slmult1 a multiple of 1.5. The limit is needed again because the conversion
        // multiplies by 12.
        style.minimumLineHeight =
            std::min(std::abs(state.lineHeight) * kLineHeights / kTwips, kLongestLength);
        if (state.lineHeight < 0)
            style.maximumLineHeight = style.minimumLineHeight;
    }
    return style;
}

/// Most colors consist of whole bytes, which five digits only approximate. In that case, returns the exact
/// color.
Color Reader::ColorAt(int index) const
{
    // One step of the fifth digit. A byte of 128 is 0.50196078, written as \c50196. They differ by
    // less than a step, so the byte is taken.
    constexpr double kRounding = 1e-5;
    // An index outside a table, such as kNoColor, gives a null color instead of an error.
    const Color fine = mFineColors.value(index), coarse = mColors.value(index);
    if (fine.IsNull() || coarse.IsNull())
        return fine.IsNull() ? coarse : fine;
    const auto part = [](double fine, double coarse) {
        return std::abs(fine - coarse) < kRounding ? coarse : fine;
    };
    return Color(part(fine.Red(), coarse.Red()), part(fine.Green(), coarse.Green()),
                 part(fine.Blue(), coarse.Blue()), fine.Alpha());
}

/// Cells and paragraphs have no color of their own here. White words keep it, since they would be invisible.
Color Reader::ColorBehind() const
{
    const Group& group = mGroups.back();
    if (group.characters.background)
        return ColorAt(group.characters.background);
    // Words in other colors stay readable without the color behind them, so it is dropped.
    if (ColorAt(group.characters.color) != Colors::White)
        return {};
    const Color color = ColorAt(group.paragraph.background);
    // mRow holds the finished cells, so their number is the index of the current one: after two
    // \cell words, the third color applies. The paragraph's own color takes precedence.
    return color.IsNull() && group.paragraph.inCell
               ? ColorAt(mCellColors.value(qsizetype(mRow.size()), kNoColor))
               : color;
}

// Font and color tables

void Reader::EndFont()
{
    // Needs the entry's \fcharset or \cpg to have come before the name, as they determine how the
    // name is decoded.
    DecodeBytes();
    mFonts[Now().characters.font].name = std::exchange(mText, {}).trimmed();
}

// Adds an entry even without parts, as a null color, to keep the numbering.
// {\colortbl;\red255\green0\blue0;} has no color at 0 and red at 1, which \cf1 refers to.
void Reader::EndColor()
{
    Color color;
    if (mColorParts.size() == 3)
        color = Color(mColorParts[0], mColorParts[1], mColorParts[2], mColorAlpha);
    else if (mColorParts.size() == 1)
        color = Color::Gray(mColorParts[0], mColorAlpha);
    (Here() == Destination::Colors ? mColors : mFineColors).append(color);
    mColorParts.clear();
    mColorAlpha = 1;
}

// Pictures

void Reader::EndPicture()
{
    // fromHex skips characters that are no digits, such as spaces. It runs here once, since a pair
    // of digits could be split between two groups.
    mPicture.data += QByteArray::fromHex(std::exchange(mHex, {}));
    // Makes Here tell where the picture stands. InsertPicture uses that too, to choose between the
    // paragraph and the pictures beside it. The group is about to be removed, so the change
    // doesn't last.
    Now().destination = mGroups[mGroups.size() - 2].destination;
    // The text of a shape ends with the name of the property that the picture belongs to, and
    // fillBlip is a background. The comparison relies on the order of the kinds: those from
    // Metafile on are left out in shapes.
    const bool isBeside =
        Here() == Destination::Shape && !mText.endsWith(u"fillBlip") && mPicture.kind < TextPicture::Metafile;
    if (Here() == Destination::Text || isBeside)
        InsertPicture(std::exchange(mPicture, {}), Now().picture);
    mPicture = {};
}

/// If the instruction is a link, the rest of its field becomes one. Other fields can be nested in a link.
void Reader::EndInstruction()
{
    Group& field = mGroups[mGroups.size() - 2];
    const QString instruction = std::exchange(mText, {});
    // Without an address, the field keeps the link that it inherited, so words of a nested field
    // still lead where the outer one does.
    if (const QString address = AddressIn(instruction); !address.isEmpty())
        field.link = address;
    field.sign = SignIn(instruction);
}

/// Replaces a group that contains the name of an attached file by that file.
void Reader::ShowFile()
{
    const size_t first = Now().firstRun;
    // The group has added nothing that could be a name. Close has ended the last run before, so
    // the comparison is complete.
    if (first >= mParagraph.runs.size())
        return;
    QString name;
    // A change of formatting within the name splits it into several runs.
    for (size_t i = first; i < mParagraph.runs.size(); ++i)
        name += mParagraph.runs[i].text;
    const auto file = mFiles.find(name.trimmed());
    if (file == mFiles.end())
        return;
    // Takes the name out of the text before the picture takes its place. The size comes from the
    // group's own \width and \height, which are in twips: \width640 is 32 points.
    mParagraph.runs.resize(first);
    InsertPicture(TextPicture::FromData(*file), Now().picture);
    // Set after Close has cleared the counter. It applies if the character follows directly, since
    // another brace or word clears it.
    mFallback = 1; // skips the replacement character for other readers
}

/// Cuts off the cropped edges.
TextPicture Cropped(const TextPicture& picture, const PictureFrame& frame)
{
    const QRectF whole({}, picture.size);
    // In points. With a width of 100, cutting 10 on the left and 20 on the right leaves 10 to 80.
    // Negative values would reach beyond the picture, so the result is limited to the whole.
    const QRectF seen = whole & QRectF(frame.cutLeftTop, whole.bottomRight() - frame.cutRightBottom);
    // Decoding is costly, so it is left out if nothing would be cut. The null image then returns
    // the picture unchanged, as does one that can't be decoded.
    const QImage image = seen.isEmpty() || seen == whole ? QImage() : picture.Image();
    if (image.isNull())
        return picture;
    // The cuts are in points and the image in pixels. If 200 pixels cover those 100 points, the
    // part from 10 to 80 is copied from columns 20 to 160.
    const QTransform toPixels =
        QTransform::fromScale(image.width() / whole.width(), image.height() / whole.height());
    TextPicture cropped = TextPicture::FromImage(image.copy(toPixels.mapRect(seen).toAlignedRect()));
    // The size stays in points and isn't derived from the pixels, which were rounded outwards.
    cropped.size = seen.size();
    return cropped;
}

// The order matters: the cuts refer to the full size, the percentages to what is left of it, and a
// shape overrides both. A width of 100 that is cut to 70 and has \picscalex50 ends up as 35.
void Reader::InsertPicture(TextPicture picture, const PictureFrame& frame)
{
    if (picture.data.isEmpty())
        return;
    // Without a size, or with just one side given, a pixel counts as a point.
    picture.size = frame.size.isEmpty() ? QSizeF(picture.Image().size()) : frame.size;
    picture = Cropped(picture, frame);
    if (!frame.percent.isEmpty()) {
        picture.size.rwidth() *= frame.percent.width() / 100;
        picture.size.rheight() *= frame.percent.height() / 100;
        picture.size = picture.size.boundedTo({kLongestLength, kLongestLength});
    }
    // Needs both sides. Outside a shape the corners are equal, so the size from above stays.
    if (const QPointF shape = frame.shapeRightBottom - frame.shapeLeftTop; shape.x() > 0 && shape.y() > 0)
        picture.size = {shape.x(), shape.y()};
    RtfLook look = Look();
    look.picture = picture;
    auto& runs = Here() == Destination::Shape ? mPicturesBeside : mParagraph.runs;
    // One character stands for the picture in the text, while the look carries the picture itself
    // and the link around it.
    runs.push_back({QString(QChar::ObjectReplacementCharacter), look});
}

// Paragraphs and tables

RtfParagraph Reader::TakeParagraph()
{
    EndRun();
    std::vector<RtfParagraph::Run>& runs = mParagraph.runs;
    // Some headings without a number have an empty marker. Only a hanging line needs its tab.
    if (!runs.empty() && runs[0].isMarker && runs[0].text == u"\t" && Style().firstLineIndent >= 0)
        runs.erase(runs.begin());
    // Lets the bullet match the words that follow it, not the state in which it was written.
    if (runs.size() > 1 && runs[0].isSign && runs[0].text.endsWith(u'\t')) { // the marker of a list
        runs[0].look = runs[1].look;
        // If the line starts with a picture or link, the marker must not repeat it.
        runs[0].look.picture.reset();
        runs[0].look.link.clear();
    }
    std::ranges::move(std::exchange(mPicturesBeside, {}), std::back_inserter(runs));
    // An empty paragraph has no run to take a look from, so the look at its end is kept
    // separately.
    mParagraph.end = Look();
    mParagraph.style = Style();
    // Leaves an empty paragraph for the next words. The formatting stays, as it is in the group.
    return std::exchange(mParagraph, {});
}

void Reader::EndParagraph()
{
    if (Now().paragraph.inCell) {
        mCell.push_back(TakeParagraph());
        return;
    }
    // The first paragraph outside a table ends the table, which must enter the content before it.
    EndTable();
    mContent.push_back(TakeParagraph());
}

void Reader::EndCell()
{
    // Taken even if it is empty, so a cell has at least one paragraph.
    mCell.push_back(TakeParagraph());
    mRow.push_back(std::exchange(mCell, {}));
}

void Reader::EndRow()
{
    // For paragraphs whose cell wasn't ended by \cell. They form the last cell of the row.
    if (!mCell.empty())
        mRow.push_back(std::exchange(mCell, {}));
    // EndTable calls this for paragraphs outside a table too, where it must not add an empty row.
    if (mRow.empty())
        return;
    // The rows of a table have the same number of cells. Rows with 3, 3 and 2 cells become two
    // tables, the second with a single row.
    if (!mTable.rows.empty() && mTable.rows.front().size() != mRow.size())
        mContent.push_back(std::exchange(mTable, {}));
    mTable.rows.push_back(std::exchange(mRow, {}));
}

// Can be called when no table is open, and then changes nothing.
void Reader::EndTable()
{
    EndRow();
    if (!mTable.rows.empty())
        mContent.push_back(std::exchange(mTable, {}));
}

} // namespace

// Follows the braces alone, without decoding or building anything. True means that the first brace
// is closed again within the depth that Read accepts; unknown words or damaged pictures don't
// matter.
bool IsWholeRtf(const QByteArray& rtf)
{
    RtfScanner scanner(RtfPackage::Unpack(rtf).text);
    if (scanner.Next().kind != RtfScanner::Open)
        return false;
    for (size_t depth = 1; depth > 0;) {
        const RtfScanner::Kind kind = scanner.Next().kind;
        // Adds 1 for an opening brace, subtracts 1 for a closing one and leaves the depth for
        // other tokens.
        depth += (kind == RtfScanner::Open) - (kind == RtfScanner::Close);
        if (kind == RtfScanner::End || depth > kDeepestGroup)
            return false;
    }
    return true;
}

// Avoids building a document where the paragraphs tell enough. Font, color and alignment are those
// of the beginning and stand for the whole text.
RtfSummary SummaryOfRtf(const QByteArray& rtf)
{
    Reader reader(RtfPackage::Unpack(rtf));
    // The summary covers a damaged text as far as it was read, but such a text doesn't count as
    // plain.
    const bool isWhole = reader.Read().isNull();
    const RtfContent content = reader.Finish();
    RtfSummary summary{.hasItsFonts = reader.HasItsFonts()};
    for (const auto& part : content) {
        const auto* const paragraph = std::get_if<RtfParagraph>(&part);
        const bool isFirst = &part == &content.front();
        // Reads the data a second time, now into a document, whose text and first attributes are
        // used. isPlain keeps its default.
        if (!paragraph || (isFirst && paragraph->runs.empty())) { // these two need a document
            const RichText text = ReadRtf(rtf);
            const auto style = text.Attribute(TextAttribute::kParagraph, 0).value<ParagraphStyle>();
            return {.plainText = text.PlainText(),
                    .font = text.Attribute(TextAttribute::kFont, 0).value<Font>(),
                    .color = text.Attribute(TextAttribute::kColor, 0).value<Color>(),
                    .alignment = style.alignment,
                    .hasItsFonts = summary.hasItsFonts};
        }
        if (isFirst) {
            const RtfLook& look = paragraph->runs.front().look;
            summary.font = look.font;
            summary.color = look.color;
            ParagraphStyle style = paragraph->style;
            // Takes the alignment out of the copy. As the summary reports it separately, it must
            // not count as a difference from the default style below.
            summary.alignment = std::exchange(style.alignment, TextAlignment::Natural);
            // Plain means that text, font, color and alignment describe everything. A second run,
            // an indent, a link or an underline is enough to rule it out.
            summary.isPlain = isWhole && content.size() == 1 && paragraph->runs.size() == 1 &&
                              style == ParagraphStyle() &&
                              look == RtfLook{.font = look.font, .color = look.color};
        } else {
            // Placed between paragraphs, so the text doesn't end with an additional line break.
            summary.plainText += u'\n';
        }
        for (const RtfParagraph::Run& run : paragraph->runs)
            summary.plainText += run.text;
    }
    summary.plainText.replace(QChar::LineSeparator, u'\n').replace(QChar::ParagraphSeparator, u'\n');
    return summary;
}

// On a problem, the result still has the text up to that point. Without an error to fill, the
// caller can't tell that the rest is absent.
RichText ReadRtf(const QByteArray& rtf, Error* error)
{
    Reader reader(RtfPackage::Unpack(rtf));
    if (const QString problem = reader.Read(); !problem.isNull() && error)
        *error = {u"RichText"_qs, 1, problem};
    return RichText([&](QTextDocument& document) { Fill(document, reader.Finish()); });
}

} // namespace Platform
