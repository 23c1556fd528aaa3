#include "Platform/Pdf/PdfText.h"

#include "Platform/Text/Font.h"

#include <QStringDecoder>

#include <algorithm>
#include <vector>

namespace Platform {

namespace {

constexpr int kLastCode = 0xFFFF;

int CodeOf(const std::string& bytes)
{
    int code = 0;
    for (std::size_t i = 0; i < std::min<std::size_t>(bytes.size(), 2); ++i)
        code = code << 8 | (unsigned char)bytes[i];
    return code;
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
    explicit UnicodeTable(QHash<int, QString>& texts) : mTexts(texts) {}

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
        mOperands.clear();
    }
    void handleEOF() override {}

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

/// Returns the text for a glyph name that is a single letter or a Unicode number. For other names, the
/// encoding decides.
QString TextOfName(const std::string& name)
{
    const QString glyph = QString::fromStdString(name).mid(1);
    if (glyph.size() == 1)
        return glyph;
    bool isNumber = false;
    const uint code = glyph.startsWith(u"uni") ? glyph.mid(3, 4).toUInt(&isNumber, 16) : 0;
    return isNumber ? QString(QChar(char16_t(code))) : QString();
}

} // namespace

PdfFont::PdfFont(QPDFObjectHandle font)
{
    if (!font.isDictionary())
        return;
    if (QPDFObjectHandle name = font.getKey("/BaseFont"); name.isName()) {
        mName = QString::fromStdString(name.getName()).mid(1);
        if (mName.size() > 7 && mName[6] == u'+')
            mName.remove(0, 7);
    }
    if (QPDFObjectHandle parts = font.getKey("/DescendantFonts"); parts.isArray()) {
        mBytesPerGlyph = 2;
        ReadWideWidths(parts.getArrayNItems() > 0 ? parts.getArrayItem(0) : QPDFObjectHandle::newNull());
    } else {
        ReadEncoding(font.getKey("/Encoding"));
        ReadWidths(font);
    }
    if (QPDFObjectHandle table = font.getKey("/ToUnicode"); table.isStream()) {
        UnicodeTable reader(mTexts);
        QPDFObjectHandle::parseContentStream(table, &reader);
    }
}

void PdfFont::ReadEncoding(QPDFObjectHandle encoding)
{
    QPDFObjectHandle base = encoding.isDictionary() ? encoding.getKey("/BaseEncoding") : encoding;
    const bool isRoman = base.isName() && base.getName() == "/MacRomanEncoding";
    QStringDecoder decoder(isRoman ? "macintosh" : "windows-1252");
    for (int code = 0; code < 256; ++code) {
        const char byte = char(code);
        mTexts.insert(code, decoder(QByteArrayView(&byte, 1)));
    }
    QPDFObjectHandle others =
        encoding.isDictionary() ? encoding.getKey("/Differences") : QPDFObjectHandle::newNull();
    int code = 0;
    for (int i = 0; others.isArray() && i < others.getArrayNItems(); ++i) {
        QPDFObjectHandle item = others.getArrayItem(i);
        if (item.isInteger())
            code = item.getIntValueAsInt();
        else if (item.isName() && code >= 0 && code < 256) {
            if (const QString text = TextOfName(item.getName()); !text.isEmpty())
                mTexts.insert(code, text);
            ++code;
        }
    }
}

void PdfFont::ReadWidths(QPDFObjectHandle font)
{
    QPDFObjectHandle widths = font.getKey("/Widths"), first = font.getKey("/FirstChar");
    if (!widths.isArray() || !first.isInteger())
        return;
    const int start = first.getIntValueAsInt();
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
    for (int i = 0; widths.isArray() && i + 1 < widths.getArrayNItems();) {
        QPDFObjectHandle start = widths.getArrayItem(i), next = widths.getArrayItem(i + 1);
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
    for (std::size_t i = 0; i + step <= bytes.size(); i += step) {
        const int code = CodeOf(bytes.substr(i, step));
        QString text = mTexts.value(code);
        if (text == u"\t" || text == u"\n")
            text = u" "_qs; // some programs write any character that looks like the glyph
        double width = mWidths.value(code, mUsualWidth);
        if (width == 0 && !mWidths.contains(code))
            width = Font(mName, 1).Width(text);
        glyphs.push_back({text, width, mBytesPerGlyph == 1 && code == ' '});
    }
    return glyphs;
}

} // namespace Platform
