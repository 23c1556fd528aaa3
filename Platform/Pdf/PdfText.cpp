/*
 * Finds the text and width of the glyphs in the strings of a PDF page, and rewrites the
 * glyph-to-text tables of a file so that copying gives what people type. The constructor of
 * PdfFont collects everything: texts from the encoding and from glyph names come first, and the
 * /ToUnicode table comes last, so that its entries replace them. Read then looks up one code after
 * the other. MendTextTables works without a PdfFont and shares only UnicodeTable with it.
 */
#include "Platform/Pdf/PdfText.h"

#include "Platform/Text/Font.h"

#include <QStringDecoder>

#include <qpdf/Pl_String.hh>

#include <algorithm>
#include <exception>
#include <vector>

namespace Platform {

namespace {

constexpr int kLastCode = 0xFFFF;

int CodeOf(const std::string& bytes)
{
    // The first byte is the high one: 01 41 gives 0x141. Bytes after the second are ignored, and
    // no bytes give 0. The cast keeps bytes from 0x80 on from becoming negative.
    int code = 0;
    for (std::size_t i = 0; i < std::min<std::size_t>(bytes.size(), 2); ++i)
        code = code << 8 | (unsigned char)bytes[i];
    return code;
}

QByteArray Hex(int code)
{
    return QByteArray::number(code, 16).rightJustified(4, '0');
}

QString Utf16(const std::string& bytes)
{
    return QStringDecoder(QStringDecoder::Utf16BE)(
        QByteArray(bytes.data(), qsizetype(bytes.size()))); // copied: the decoder is lazy
}

/// Reads the table from glyphs to text that many files contain for searching and copying.
class UnicodeTable : public QPDFObjectHandle::ParserCallbacks
{
public:
    // Refers to the map of the caller, which must outlive the reader. Entries are added to those
    // already there, and replace them for the same code.
    explicit UnicodeTable(QHash<int, QString>& texts) : mTexts(texts) {}

    void Read(QPDFObjectHandle table)
    {
        // The table is a PostScript program, but its operands also precede their operators, so the
        // parser for page content can read it. Entries found before an error are kept.
        try {
            QPDFObjectHandle::parseContentStream(table, this);
        } catch (const std::exception& error) { // The rest of the page can still be read.
            qWarning("The letters of a PDF font cannot be read: %s", error.what());
        }
    }

    void handleObject(QPDFObjectHandle object, std::size_t, std::size_t) override
    {
        if (!object.isOperator()) {
            mOperands.push_back(object);
            return;
        }
        const std::string name = object.getOperatorValue();
        if (name == "endbfchar")
            ReadGlyphs();
        else if (name == "endbfrange")
            ReadRanges();
        else if (name == "endcodespacerange" && !mOperands.empty() && mOperands[0].isString())
            bytesPerGlyph = mOperands[0].getStringValue().size() == 1 ? 1 : 2;
        // Every operator ends its operands. So the count before "beginbfchar" is gone when the
        // pairs that follow it are collected.
        mOperands.clear();
    }
    void handleEOF() override {}

    // Derived from the first code range, and 2 without one. PdfFont uses it for an embedded
    // /Encoding.
    int bytesPerGlyph = 2;

private:
    void ReadGlyphs()
    {
        for (std::size_t i = 0; i + 1 < mOperands.size(); i += 2)
            if (mOperands[i].isString() && mOperands[i + 1].isString())
                mTexts.insert(CodeOf(mOperands[i].getStringValue()),
                              Utf16(mOperands[i + 1].getStringValue()));
    }

    void ReadRanges()
    {
        for (std::size_t i = 0; i + 2 < mOperands.size(); i += 3) {
            if (!mOperands[i].isString() || !mOperands[i + 1].isString())
                continue;
            const int first = CodeOf(mOperands[i].getStringValue());
            const int last = CodeOf(mOperands[i + 1].getStringValue());
            QPDFObjectHandle texts = mOperands[i + 2];
            if (texts.isString()) {
                QString text = Utf16(texts.getStringValue());
                // The text belongs to the first code, and its last character counts up: <0041>
                // <0043> <0061> gives "a", "b" and "c". An empty text has no last character to
                // change, so it ends the loop.
                for (int code = first; code <= last && !text.isEmpty(); ++code) {
                    mTexts.insert(code, text);
                    text.back() = QChar(char16_t(text.back().unicode() + 1));
                }
            } else if (texts.isArray()) {
                for (int k = 0; k < texts.getArrayNItems() && first + k <= last; ++k)
                    if (texts.getArrayItem(k).isString())
                        mTexts.insert(first + k, Utf16(texts.getArrayItem(k).getStringValue()));
            }
        }
    }

    QHash<int, QString>& mTexts;
    std::vector<QPDFObjectHandle> mOperands;
};

/// The standard glyph names of signs. Each is followed by its sign.
constexpr QStringView kSigns =
    u"exclam! quotedbl\" numbersign# dollar$ percent% ampersand& quotesingle' parenleft( parenright) "
    "asterisk* plus+ comma, hyphen- period. slash/ zero0 one1 two2 three3 four4 five5 six6 seven7 eight8 "
    "nine9 colon: semicolon; less< equal= greater> question? at@ bracketleft[ backslash\\ bracketright] "
    "asciicircum^ underscore_ grave` braceleft{ bar| braceright} asciitilde~ exclamdown¡ cent¢ sterling£ "
    "currency¤ yen¥ brokenbar¦ section§ dieresis¨ copyright© ordfeminineª guillemotleft« logicalnot¬ "
    "registered® macron¯ degree° plusminus± twosuperior² threesuperior³ acute´ paragraph¶ periodcentered· "
    "cedilla¸ onesuperior¹ ordmasculineº guillemotright» onequarter¼ onehalf½ threequarters¾ questiondown¿ "
    "AEÆ EthÐ multiply× OslashØ ThornÞ germandblsß aeæ ethð divide÷ oslashø thornþ DcroatĐ dcroatđ dotlessiı "
    "LslashŁ lslashł OEŒ oeœ florinƒ circumflexˆ caronˇ breve˘ dotaccent˙ ring˚ ogonek˛ tilde˜ hungarumlaut˝ "
    "endash– emdash— quoteleft‘ quoteright’ quotesinglbase‚ quotedblleft“ quotedblright” quotedblbase„ "
    "dagger† daggerdbl‡ bullet• ellipsis… perthousand‰ guilsinglleft‹ guilsinglright› fraction⁄ Euro€ "
    "trademark™ arrowleft← arrowup↑ arrowright→ arrowdown↓ partialdiff∂ product∏ summation∑ minus− radical√ "
    "infinity∞ integral∫ approxequal≈ notequal≠ lessequal≤ greaterequal≥ lozenge◊ GammaΓ DeltaΔ ThetaΘ "
    "LambdaΛ XiΞ PiΠ SigmaΣ UpsilonΥ PhiΦ PsiΨ OmegaΩ alphaα betaβ gammaγ deltaδ epsilonε zetaζ etaη thetaθ "
    "iotaι kappaκ lambdaλ nuν xiξ piπ rhoρ sigmaσ tauτ upsilonυ phiφ chiχ psiψ omegaω muµ asteriskmath*";

// Glyph names end with these accents, and the numbers are the combining characters. "commaaccent"
// shares the one of the cedilla, because Unicode composes letters such as "ģ" from it.
constexpr std::pair<QStringView, char16_t> kAccents[] = {
    {u"grave", 0x300},  {u"acute", 0x301},        {u"circumflex", 0x302}, {u"tilde", 0x303},
    {u"macron", 0x304}, {u"breve", 0x306},        {u"dotaccent", 0x307},  {u"dieresis", 0x308},
    {u"ring", 0x30A},   {u"hungarumlaut", 0x30B}, {u"caron", 0x30C},      {u"cedilla", 0x327},
    {u"ogonek", 0x328}, {u"commaaccent", 0x327}};

/// Returns the text for a standard glyph name. For other names, the encoding decides.
QString TextOfName(const QString& name)
{
    static const QHash<QString, QString> signs = [] {
        QHash<QString, QString> result{{u"space"_qs, u" "_qs}};
        // In "exclam!", the last character is the sign and the rest is the name. The space is
        // added above since it separates the entries.
        for (const QString& each : kSigns.toString().split(u' '))
            result.insert(each.chopped(1), each.last(1));
        return result;
    }();
    // An empty name also ends here, because every string contains it, and the empty result means
    // that the text is unknown.
    if (name.size() == 1 || u"ffi ffl"_qs.contains(name)) // also "ff", "fi" and "fl"
        return name;
    // Before the accents, so that "acute" alone is the sign and not an accent without a letter.
    if (const QString sign = signs.value(name); !sign.isEmpty())
        return sign;
    bool isNumber = false;
    // Reads "uni00E9" or "u1F600" as hexadecimal. With a name such as "udieresis", this fails, and
    // the accents below get their turn.
    const char32_t code = (name.startsWith(u"uni") ? name.mid(3, 4) : name.mid(1, 5)).toUInt(&isNumber, 16);
    if (name.startsWith(u'u') && isNumber)
        return QString::fromUcs4(&code, 1);
    constexpr int kLongestName = 30; // "Aacuteacute…" must not nest endlessly
    for (const auto& [accent, combining] : kAccents) {
        if (!name.endsWith(accent) || name.size() > kLongestName)
            continue;
        // Removes one accent and looks up the rest: "eacute" is "e" with U+0301, composed to "é".
        // Names with two accents, such as "Aringacute", take another round.
        if (const QString letter = TextOfName(name.chopped(accent.size())); !letter.isEmpty())
            return (letter + QChar(combining)).normalized(QString::NormalizationForm_C);
    }
    return {};
}

/// Fonts use one glyph for each of these radicals and the character that follows it here. For all other
/// radicals, Unicode names the character.
constexpr QStringView kRadicals =
    u"⺂乛⺃乚⺅亻⺉刂⺋㔾⺎兀⺏尣⺐尢⺒巳⺓幺⺔彑⺕彐⺖忄⺘扌⺙攵⺛旡⺞歺⺠民⺡氵⺣灬⺤爫⺦丬"
    "⺨犭⺫罒⺭礻⺯糹⺰纟⺱罓⺳㓁⺹耂⺺肀⺾艹⺿艹⻁虎⻂衤⻃覀⻄西⻅见⻆角⻈讠⻉贝⻋车⻌辶⻍辶"
    "⻎辶⻐钅⻑長⻒镸⻓长⻔门⻖阝⻘青⻙韦⻚页⻛风⻜飞⻝食⻟飠⻠饣⻢马⻣骨⻤鬼⻥鱼⻦鸟⻧卤⻨麦"
    "⻩黄⻪黾⻫斉⻬齐⻭歯⻮齿⻯竜⻰龙⻱龜⻲亀";

/// Returns what people type for a character of a font. Only ligatures, forms of Arabic letters and radicals
/// are replaced: others, such as "²" and "½", would get another meaning.
QString AsTyped(const QString& text)
{
    constexpr char16_t kFirstRadical = 0x2E80, kLastRadical = 0x2FDF, kFirstForm = 0xFB00,
                       kFirstFromRightToLeft = 0xFB1D, kLastForm = 0xFEFC;
    // Only the first character decides what happens, so the text must not be empty.
    const char16_t character = text.front().unicode();
    if (character < u' ')
        return u" "_qs; // fonts use one glyph for spaces, tabs and other control characters
    if (character < kFirstRadical || (character > kLastRadical && character < kFirstForm) ||
        character > kLastForm)
        return text;
    // The list alternates between radical and replacement. A replacement can't be found by
    // mistake, since these characters are outside the ranges that get here.
    if (const qsizetype radical = kRadicals.indexOf(character); radical >= 0)
        return kRadicals.sliced(radical + 1, 1).toString();
    // For example, U+FB01 becomes "fi" and U+FE8E the plain letter alef. U+FEFB would become two
    // Arabic letters and is kept.
    const QString typed = text.normalized(QString::NormalizationForm_KC);
    // Programs disagree on the order of several Arabic letters in one glyph.
    return typed.size() > 1 && character >= kFirstFromRightToLeft ? text : typed;
}

} // namespace

// Writes each /ToUnicode table anew from what UnicodeTable understands of it; anything else in the
// table is dropped. Fonts written directly into another object are not visited, since the list
// contains indirect objects.
void MendTextTables(QPDF& file)
{
    for (QPDFObjectHandle font : file.getAllObjects()) {
        if (!font.isDictionary() || !font.getKey("/ToUnicode").isStream())
            continue;
        QPDFObjectHandle table = font.getKey("/ToUnicode");
        QHash<int, QString> texts;
        UnicodeTable(texts).Read(table);
        QByteArrayList lines;
        for (const auto& [glyph, text] : texts.asKeyValueRange()) {
            if (text.isEmpty() || text == QChar::Null)
                continue;
            QByteArray letters;
            for (const QChar letter : AsTyped(text))
                letters += Hex(letter.unicode());
            // Characters beyond U+FFFF stay two surrogates, as UTF-16 requires. Text "fi" for
            // glyph 0x24 gives <0024> <00660069>. With one glyph in each block, a block can't
            // exceed the limit of 100 entries.
            lines += "1 beginbfchar <" + Hex(glyph) + "> <" + letters + "> endbfchar\n";
        }
        // The order in a QHash differs from run to run. Sorted, the same input gives the same
        // table.
        std::ranges::sort(lines);
        table.replaceStreamData("/CIDInit /ProcSet findresource begin 12 dict begin begincmap\n"
                                "/CIDSystemInfo <</Registry (Adobe) /Ordering (UCS) /Supplement 0>> def\n"
                                "/CMapName /Adobe-Identity-UCS def /CMapType 2 def\n"
                                "1 begincodespacerange <0000> <FFFF> endcodespacerange\n" +
                                    lines.join().toStdString() +
                                    "endcmap CMapName currentdict /CMap defineresource pop end end\n",
                                QPDFObjectHandle::newNull(), QPDFObjectHandle::newNull());
    }
}

PdfFont::PdfFont(QPDFObjectHandle font)
{
    if (!font.isDictionary())
        return;
    if (QPDFObjectHandle name = font.getKey("/BaseFont"); name.isName()) {
        mName = QString::fromStdString(name.getName()).mid(1);
        if (mName.size() > 7 && mName[6] == u'+')
            mName.remove(0, 7);
        mName.replace(u',', u'-'); // as in "Arial,Bold"
    }
    if (QPDFObjectHandle parts = font.getKey("/DescendantFonts"); parts.isArray()) {
        mBytesPerGlyph = 2;
        // A named encoding is taken to have two bytes per glyph. An embedded one tells its own
        // number.
        if (QPDFObjectHandle codes = font.getKey("/Encoding"); codes.isStream()) {
            UnicodeTable reader(mTexts);
            reader.Read(codes);
            mBytesPerGlyph = reader.bytesPerGlyph;
        }
        ReadWideWidths(parts.getArrayNItems() > 0 ? parts.getArrayItem(0) : QPDFObjectHandle::newNull());
    } else {
        ReadEncoding(font.getKey("/Encoding"), font.getKey("/FontDescriptor").getKeyIfDict("/FontFile"));
        ReadWidths(font);
    }
    if (QPDFObjectHandle table = font.getKey("/ToUnicode"); table.isStream()) {
        UnicodeTable(mTexts).Read(table);
    } else {
        // The codes are text if the table is /Identity-H, or the encoding is one like /UniGB-UTF16-H.
        QPDFObjectHandle codes = font.getKey("/Encoding");
        const bool isUnicode = codes.isName() && codes.getName().starts_with("/Uni");
        mCodesAreText = mBytesPerGlyph == 2 && (isUnicode || table.isName());
    }
}

void PdfFont::ReadEncoding(QPDFObjectHandle encoding, QPDFObjectHandle program)
{
    QPDFObjectHandle base = encoding.isDictionary() ? encoding.getKey("/BaseEncoding") : encoding;
    const bool isRoman = base.isName() && base.getName() == "/MacRomanEncoding";
    QStringDecoder decoder(isRoman ? "macintosh" : "windows-1252");
    // Gives every code a text, which the names below replace where they are known. Any base other
    // than /MacRomanEncoding counts as Windows-1252.
    for (int code = 0; code < 256; ++code) {
        const char byte = char(code);
        mTexts.insert(code, decoder(QByteArrayView(&byte, 1)));
    }
    if (!base.isName())
        ReadOwnNames(program);
    QPDFObjectHandle others =
        encoding.isDictionary() ? encoding.getKey("/Differences") : QPDFObjectHandle::newNull();
    // A number sets the code, and the names after it count up: [96 /grave /a] names 96 and 97.
    // Names for codes outside 0 to 255 are skipped.
    int code = 0;
    for (int i = 0; others.isArray() && i < others.getArrayNItems(); ++i) {
        QPDFObjectHandle item = others.getArrayItem(i);
        if (item.isInteger())
            code = item.getIntValueAsInt();
        else if (item.isName() && code >= 0 && code < 256) {
            SetName(code, QByteArray::fromStdString(item.getName()).mid(1));
            ++code;
        }
    }
}

/// The header of a Type 1 font names the glyph of each code, as in "dup 65 /A put".
void PdfFont::ReadOwnNames(QPDFObjectHandle program)
{
    // The encoding is in the readable header at the start; the outlines after it are encrypted.
    constexpr std::size_t kLongestHeader = 20'000;
    if (!program.isStream())
        return;
    std::string data;
    Pl_String pipe("font", nullptr, data);
    program.pipeStreamData(&pipe, 0, qpdf_dl_generalized, true); // unlike getStreamData, this never throws
    const QByteArray header = QByteArray::fromStdString(data.substr(0, kLongestHeader)).replace("/", " /");
    const QList<QByteArray> words = header.simplified().split(' ');
    for (int i = 0; i + 2 < words.size(); ++i)
        if (words[i] == "dup" && words[i + 2].startsWith('/'))
            SetName(words[i + 1].toInt(), words[i + 2].mid(1));
}

void PdfFont::SetName(int code, const QByteArray& name)
{
    // ".notdef" leaves an empty name, and "oneoldstyle" leaves "one". If the name isn't known, the
    // code keeps the text it has.
    const QString common =
        QString::fromUtf8(name).remove(u"oldstyle"_qs).section(u'.', 0, 0); // as in "A.alt"
    if (const QString text = TextOfName(common); !text.isEmpty())
        mTexts.insert(code, text);
}

void PdfFont::ReadWidths(QPDFObjectHandle font)
{
    QPDFObjectHandle widths = font.getKey("/Widths"), first = font.getKey("/FirstChar");
    if (!widths.isArray() || !first.isInteger())
        return;
    const int start = first.getIntValueAsInt();
    // Widths are in thousandths of the font size. If /FirstChar is 32, [250 333] gives 0.25 for
    // code 32 and 0.333 for 33.
    for (int i = 0; i < widths.getArrayNItems() && i < 256; ++i)
        if (widths.getArrayItem(i).isNumber())
            mWidths.insert(start + i, widths.getArrayItem(i).getNumericValue() / 1000);
}

/// The format is "first [width width …]" for consecutive glyphs, and "first last width" for glyphs of equal
/// width.
void PdfFont::ReadWideWidths(QPDFObjectHandle font)
{
    mUsualWidth = 1;
    if (!font.isDictionary())
        return;
    if (QPDFObjectHandle usual = font.getKey("/DW"); usual.isNumber())
        mUsualWidth = usual.getNumericValue() / 1000;
    QPDFObjectHandle widths = font.getKey("/W");
    // Entries differ in length, so the loop body advances: [10 [500 600] 20 30 250] gives 0.5 for
    // 10, 0.6 for 11, and 0.25 for 20 to 30.
    for (int i = 0; widths.isArray() && i + 1 < widths.getArrayNItems();) {
        QPDFObjectHandle start = widths.getArrayItem(i), next = widths.getArrayItem(i + 1);
        // After an unexpected item, it isn't clear where the next entry starts. The widths read so
        // far are kept.
        if (!start.isInteger())
            return;
        const int first = start.getIntValueAsInt();
        if (next.isArray()) {
            for (int k = 0; k < next.getArrayNItems() && k <= kLastCode; ++k)
                if (next.getArrayItem(k).isNumber())
                    mWidths.insert(first + k, next.getArrayItem(k).getNumericValue() / 1000);
            i += 2;
        } else {
            QPDFObjectHandle width = i + 2 < widths.getArrayNItems() ? widths.getArrayItem(i + 2) : next;
            const int last = next.isInteger() ? std::min(next.getIntValueAsInt(), kLastCode) : -1;
            for (int code = std::max(first, 0); code <= last && width.isNumber(); ++code)
                mWidths.insert(code, width.getNumericValue() / 1000);
            i += 3;
        }
    }
}

std::vector<PdfFont::Glyph> PdfFont::Read(const std::string& bytes) const
{
    std::vector<Glyph> glyphs;
    const auto step = std::size_t(mBytesPerGlyph);
    // Bytes at the end that don't fill a whole glyph are ignored.
    for (std::size_t i = 0; i + step <= bytes.size(); i += step) {
        const int code = CodeOf(bytes.substr(i, step));
        QString text = mCodesAreText ? QString(QChar(char16_t(code))) : mTexts.value(code);
        if (text == u"\t" || text == u"\n")
            text = u" "_qs; // some programs write any character that looks like the glyph
        double width = mWidths.value(code, mUsualWidth);
        // A width of 0 in the table is respected, as for accents placed over a letter. If the code
        // has no entry and the usual width is 0, the text is measured with a font of that name.
        if (width == 0 && !mWidths.contains(code))
            width = Font(mName, 1).Width(text);
        // PDF adds word spacing only to the single-byte code 32, not to spaces with other codes.
        glyphs.push_back({text, width, mBytesPerGlyph == 1 && code == ' '});
    }
    return glyphs;
}

} // namespace Platform
