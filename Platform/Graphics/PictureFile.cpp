#include "Platform/Graphics/PictureFile.h"

#include <QBuffer>
#include <QHash>
#include <QImageReader>
#include <QXmlStreamReader>
#include <QXmlStreamWriter>

#include <algorithm>
#include <vector>

#include <zlib.h>

namespace Platform {

namespace {

// A few bytes can unfold to any size. Honest pictures stay far below these limits.
constexpr qsizetype kLongestText = 64'000'000;      // of a compressed file
constexpr qint64 kMostElements = 1'000'000;         // that are drawn, since each can be shown many times
constexpr qint64 kMostEmbeddedPixels = 100'000'000; // of all pictures in a file together
constexpr int kLongestChain = 100;                  // of elements that show others
constexpr int kDeepest = 3;                         // SVG within SVG

QByteArray SafePicture(const QByteArray& file, int depth, qint64& embeddedPixels);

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

/// Counts the elements that are drawn. An element can show others by their names, and those again others.
class DrawnElements
{
public:
    /// Elements are numbered in the order in which they begin.
    void AddPart(const QString& name, qint64 begin, qint64 end) { mParts.insert(name, {begin, end}); }
    void AddUse(qint64 element, const QString& shown) { mUses.push_back({element, shown}); }

    /// Returns at least kMostElements if there are too many.
    qint64 Count(const QString& name, int depth = 0)
    {
        if (depth > kLongestChain || ++mCalls > kMostElements)
            return kMostElements;
        if (const auto known = mCounts.constFind(name); known != mCounts.constEnd())
            return *known;
        mCounts.insert(name, 0); // the toolkit ignores elements that show themselves
        qint64 most = 0;
        for (const auto& [begin, end] : mParts.values(name)) {
            qint64 count = end - begin;
            for (auto use = std::ranges::lower_bound(mUses, begin, {}, &Use::element);
                 use != mUses.end() && use->element < end && count < kMostElements; ++use)
                count += Count(use->shown, depth + 1);
            most = std::max(most, count);
        }
        return mCounts[name] = most;
    }

private:
    struct Use
    {
        qint64 element;
        QString shown;
    };
    QMultiHash<QString, std::pair<qint64, qint64>> mParts;
    std::vector<Use> mUses;
    QHash<QString, qint64> mCounts;
    qint64 mCalls = 0; ///< since parts with the same name can be nested, counting could take forever
};

/// Returns an embedded picture, or an empty address for a picture in another file.
QString EmbeddedPicture(const QString& address, int depth, qint64& embeddedPixels)
{
    const QString mark = QStringLiteral("base64,");
    const qsizetype start = address.lastIndexOf(mark);
    if (start < 0)
        return {};
    QBuffer picture;
    picture.setData(SafePicture(QByteArray::fromBase64(address.sliced(start + mark.size()).toLatin1()),
                                depth + 1, embeddedPixels));
    const QSize size = QImageReader(&picture).size();
    embeddedPixels += qint64(size.width()) * size.height();
    if (picture.data().isEmpty() || embeddedPixels > kMostEmbeddedPixels)
        return {};
    // Written anew, since the toolkit takes the address of a damaged picture for the path of a file.
    return QStringLiteral("data:;") + mark + QString::fromLatin1(picture.data().toBase64());
}

/// Copies the elements, attributes and words of an SVG file. Processing instructions, which name style
/// sheets, and declarations are left out.
class SvgCopy
{
public:
    SvgCopy(int depth, qint64& embeddedPixels) : mDepth(depth), mEmbeddedPixels(embeddedPixels) {}

    /// Returns an empty file if the original is damaged or draws too much. What follows the drawing is
    /// ignored.
    QByteArray Of(const QByteArray& svg)
    {
        QXmlStreamReader reader(svg);
        reader.setNamespaceProcessing(false); // the toolkit ignores namespaces, too
        while (!reader.atEnd() && mElements < kMostElements) {
            const QXmlStreamReader::TokenType token = reader.readNext();
            if (token == QXmlStreamReader::StartElement)
                Begin(reader);
            else if (token == QXmlStreamReader::EndElement && End())
                return mDrawn.Count({}) < kMostElements ? mCopy : QByteArray();
            else if (token == QXmlStreamReader::Characters && reader.isCDATA())
                mWriter.writeCDATA(reader.text().toString());
            else if (token == QXmlStreamReader::Characters)
                mWriter.writeCharacters(reader.text().toString());
            else if (token == QXmlStreamReader::Comment)
                mWriter.writeComment({}); // parts two texts
        }
        return {};
    }

private:
    struct Element
    {
        QString name;
        qint64 number;
    };

    void Begin(const QXmlStreamReader& reader)
    {
        const QXmlStreamAttributes attributes = reader.attributes();
        mWriter.writeStartElement(reader.name().toString());
        for (const QXmlStreamAttribute& attribute : attributes) {
            const QString value = attribute.value().toString();
            mWriter.writeAttribute(attribute.qualifiedName().toString(),
                                   attribute.name() == u"href" ? Address(reader.name(), value) : value);
        }
        QString name = attributes.value(QLatin1String("id")).toString();
        if (name.isEmpty())
            name = attributes.value(QLatin1String("xml:id")).toString();
        mOpen.push_back({name, mElements++});
    }

    QString Address(QStringView element, const QString& address)
    {
        if (element == u"image")
            return EmbeddedPicture(address, mDepth, mEmbeddedPixels);
        if (!address.startsWith(u'#'))
            return {};
        if (element == u"use")
            mDrawn.AddUse(mElements, address.sliced(1));
        return address;
    }

    /// Returns whether this was the end of the drawing.
    bool End()
    {
        mWriter.writeEndElement();
        const auto [name, number] = mOpen.back();
        mOpen.pop_back();
        if (!name.isEmpty() || mOpen.empty())
            mDrawn.AddPart(mOpen.empty() ? QString() : name, number, mElements);
        return mOpen.empty();
    }

    const int mDepth;
    qint64& mEmbeddedPixels;
    QByteArray mCopy;
    QXmlStreamWriter mWriter{&mCopy};
    std::vector<Element> mOpen;
    qint64 mElements = 0;
    DrawnElements mDrawn;
};

QByteArray SafePicture(const QByteArray& file, int depth, qint64& embeddedPixels)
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
    return SvgCopy(depth, embeddedPixels).Of(file.startsWith("\x1f\x8b") ? Unpacked(file) : file);
}

} // namespace

QByteArray SafePicture(const QByteArray& file)
{
    qint64 embeddedPixels = 0;
    return SafePicture(file, 0, embeddedPixels);
}

} // namespace Platform
