#include "Platform/Graphics/PictureFile.h"

#include <QBuffer>
#include <QHash>
#include <QImageReader>
#include <QXmlStreamReader>
#include <QXmlStreamWriter>

#include <algorithm>
#include <utility>
#include <vector>

#include <zlib.h>

namespace Platform {

namespace {

// A few bytes can unfold to any size. Honest pictures stay far below these limits.
constexpr qsizetype kLongestText = 64'000'000; // of a compressed file
constexpr size_t kMostElements = 1'000'000;    // that are drawn, since each can be shown many times
constexpr int kLongestChain = 100;             // of elements that show others
constexpr int kDeepest = 3;                    // SVG within SVG

/// What a file draws, with all files that are embedded in it.
struct Content
{
    size_t elements = 0;
    qint64 embeddedPixels = 0;
};

QByteArray SafePicture(const QByteArray& file, int depth, Content& drawn);

/// Returns an empty text if it would be too long.
QByteArray Unpacked(const QByteArray& file)
{
    constexpr uInt kStep = 1 << 16;
    constexpr int kWithGzipHeader = 16;
    z_stream stream{};
    if (inflateInit2(&stream, MAX_WBITS + kWithGzipHeader) != Z_OK)
        return {};
    QByteArray packed = file;
    stream.next_in = reinterpret_cast<Bytef*>(packed.data());
    stream.avail_in = uInt(packed.size());
    QByteArray text;
    for (int result = Z_OK; result == Z_OK && text.size() <= kLongestText;) {
        const qsizetype length = text.size();
        text.resize(length + kStep);
        stream.next_out = reinterpret_cast<Bytef*>(text.data() + length);
        stream.avail_out = kStep;
        result = inflate(&stream, Z_NO_FLUSH);
        text.chop(stream.avail_out);
    }
    inflateEnd(&stream);
    return text.size() <= kLongestText ? text : QByteArray();
}

/// Returns an embedded picture, or an empty address for a picture in another file.
QString EmbeddedPicture(const QString& address, int depth, Content& drawn)
{
    constexpr qint64 kPixelsInAMegabyte = (1 << 20) / 4;
    const QString mark = QStringLiteral("base64,");
    const qsizetype start = address.lastIndexOf(mark);
    if (start < 0)
        return {};
    QBuffer picture;
    picture.setData(SafePicture(QByteArray::fromBase64(address.sliced(start + mark.size()).toLatin1()),
                                depth + 1, drawn));
    const QSize size = QImageReader(&picture).size();
    // The toolkit limits the size of each picture, but not of all together.
    const qint64 mostPixels = QImageReader::allocationLimit() * kPixelsInAMegabyte;
    drawn.embeddedPixels += qint64(size.width()) * size.height();
    if (picture.data().isEmpty() || drawn.embeddedPixels > mostPixels)
        return {};
    // Written anew, since the toolkit takes the address of a damaged picture for the path of a file.
    return QStringLiteral("data:;") + mark + QString::fromLatin1(picture.data().toBase64());
}

/// Copies the elements, attributes and words of an SVG file. Processing instructions, which name style
/// sheets, and declarations are left out.
class SvgCopy
{
public:
    SvgCopy(int depth, Content& drawn) : mDepth(depth), mDrawn(drawn) {}

    /// Returns an empty file if the original is damaged or draws too much. What follows the drawing is
    /// ignored.
    QByteArray Of(const QByteArray& svg)
    {
        QXmlStreamReader reader(svg);
        reader.setNamespaceProcessing(false); // the toolkit ignores namespaces, too
        while (!reader.atEnd() && mElements.size() < kMostElements) {
            const QXmlStreamReader::TokenType token = reader.readNext();
            if (token == QXmlStreamReader::StartElement)
                Begin(reader);
            else if (token == QXmlStreamReader::EndElement && End())
                return Draw(0) ? mCopy : QByteArray();
            else if (token == QXmlStreamReader::Characters)
                mWriter.writeCharacters(reader.text().toString());
        }
        return {};
    }

private:
    struct Element
    {
        QString shown;  ///< the address of the element that this one shows
        size_t end = 0; ///< the first element after it and its content
    };

    void Begin(const QXmlStreamReader& reader)
    {
        mOpen.push_back(mElements.size());
        mElements.emplace_back();
        mWriter.writeStartElement(reader.name().toString());
        for (const QXmlStreamAttribute& attribute : reader.attributes()) {
            QString value = attribute.value().toString();
            if (attribute.name() == u"id")
                mNamed.insert(u'#' + value, mOpen.back());
            else if (attribute.name() == u"href")
                value = Address(reader.name(), value);
            mWriter.writeAttribute(attribute.qualifiedName().toString(), value);
        }
    }

    QString Address(QStringView element, const QString& address)
    {
        if (element == u"image")
            return EmbeddedPicture(address, mDepth, mDrawn);
        if (!address.startsWith(u'#'))
            return {};
        if (element == u"use")
            mElements.back().shown = address;
        return address;
    }

    /// Returns whether this was the end of the drawing.
    bool End()
    {
        mWriter.writeEndElement();
        mElements[mOpen.back()].end = mElements.size();
        mOpen.pop_back();
        return mOpen.empty();
    }

    /// Follows the elements as the toolkit will draw them. Returns false if they are too many: a thousand
    /// that show a thousand others, which again show a thousand, would take minutes.
    bool Draw(size_t element, int depth = 0)
    {
        for (const size_t end = mElements[element].end; element < end; ++element) {
            if (++mDrawn.elements > kMostElements || depth > kLongestChain)
                return false;
            // The toolkit ignores elements that show themselves.
            const QString shown = std::exchange(mElements[element].shown, {});
            const auto [first, last] = mNamed.equal_range(shown);
            if (!std::all_of(first, last, [&](size_t each) { return Draw(each, depth + 1); }))
                return false;
            mElements[element].shown = shown;
        }
        return true;
    }

    const int mDepth;
    Content& mDrawn;
    QByteArray mCopy;
    QXmlStreamWriter mWriter{&mCopy};
    std::vector<Element> mElements; ///< in the order in which they begin
    std::vector<size_t> mOpen;
    QMultiHash<QString, size_t> mNamed;
};

QByteArray SafePicture(const QByteArray& file, int depth, Content& drawn)
{
    QBuffer buffer;
    buffer.setData(file);
    const QByteArray format = QImageReader(&buffer).format();
    if (format.startsWith("eps")) // some desktops read it with Ghostscript, which can change temporary files
        return {};
    if (!format.startsWith("svg"))
        return file;
    if (depth > kDeepest)
        return {};
    return SvgCopy(depth, drawn).Of(file.startsWith("\x1f\x8b") ? Unpacked(file) : file);
}

} // namespace

QByteArray SafePicture(const QByteArray& file)
{
    Content drawn;
    return SafePicture(file, 0, drawn);
}

} // namespace Platform
