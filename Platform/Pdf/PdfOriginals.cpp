#include "Platform/Pdf/PdfOriginals.h"

#include "Platform/Pdf/PdfPlaceholders.h"
#include "Platform/Pdf/Qpdf.h"

#include <QtEndian>

#include <algorithm>

namespace Platform {

namespace {

const PdfPlaceholders kPlaceholders("stands for image");

/// The part of a picture's file to embed, and the dictionary entries that describe it. Empty if PDF can't
/// represent it.
struct Content
{
    QByteArray bytes, entries;
};

int ByteAt(const QByteArray& file, qsizetype at)
{
    return at < file.size() ? uchar(file[at]) : 0;
}

/// The whole file. Its first frame header tells the number of colors. Files with four colors are not
/// supported, since programs disagree on how to mix them.
Content FromJpeg(const QByteArray& file)
{
    constexpr int kMarker = 0xff, kFirstFrame = 0xc0, kLastFrame = 0xc2, kPixels = 0xda;
    qsizetype at = 2;
    for (int kind; ByteAt(file, at) == kMarker && (kind = ByteAt(file, at + 1)) != kPixels;) {
        if (kind == kMarker) { // the marker byte may be repeated
            ++at;
            continue;
        }
        if (kind >= kFirstFrame && kind <= kLastFrame) {
            const int bits = ByteAt(file, at + 4), colors = ByteAt(file, at + 9);
            // Many PDF viewers ignore component names that mark a file as RGB instead of YCbCr. Some show
            // nothing if a file is truncated.
            const bool isWhole = file.lastIndexOf("\xff\xd9") > at;
            if (!isWhole || bits != 8 || (colors != 1 && colors != 3) || ByteAt(file, at + 10) == 'R')
                return {};
            return {file, colors == 1 ? "/ColorSpace /DeviceGray /Filter /DCTDecode"
                                      : "/ColorSpace /DeviceRGB /Filter /DCTDecode"};
        }
        at += 2 + (ByteAt(file, at + 2) << 8 | ByteAt(file, at + 3));
    }
    return {};
}

/// The compressed rows, which PDF can use as they are. There is no transparency.
Content FromPng(const QByteArray& file)
{
    constexpr int kSignature = 8, kAroundData = 12, kBits = 24, kColors = 25, kInterlace = 28;
    enum Colors { kGray = 0, kRgb = 2, kPalette = 3 };
    const int bits = ByteAt(file, kBits), colors = ByteAt(file, kColors);
    if (bits > 8 || ByteAt(file, kInterlace) || (colors != kGray && colors != kRgb && colors != kPalette))
        return {};
    QByteArray rows, palette;
    for (qsizetype at = kSignature; at + kAroundData <= file.size();) {
        const auto length = qsizetype(qFromBigEndian<quint32>(file.constData() + at));
        const QByteArray kind = file.mid(at + 4, 4), data = file.mid(at + 8, length);
        if (kind == "tRNS")
            return {};
        if (kind == "IDAT")
            rows += data;
        else if (kind == "PLTE")
            palette = data;
        at += kAroundData + length;
    }
    const QByteArray space = colors == kGray ? "/DeviceGray"
                             : colors == kRgb
                                 ? "/DeviceRGB"
                                 : "[/Indexed /DeviceRGB " + QByteArray::number(palette.size() / 3 - 1) +
                                       " <" + palette.toHex() + ">]";
    const QByteArray sample = "/BitsPerComponent " + QByteArray::number(bits);
    const auto width = qFromBigEndian<quint32>(file.constData() + 16);
    return {rows, sample + " /ColorSpace " + space +
                      " /Filter /FlateDecode /DecodeParms <</Predictor 15 /Columns " +
                      QByteArray::number(width) + " /Colors " + (colors == kRgb ? "3 " : "1 ") + sample +
                      ">>"};
}

Content ContentOf(const QByteArray& file)
{
    if (file.startsWith("\xff\xd8"))
        return FromJpeg(file);
    if (file.startsWith("\x89PNG"))
        return FromPng(file);
    return {};
}

} // namespace

QImage PdfOriginals::StandInFor(const Picture& picture)
{
    const auto known = std::ranges::find(mOriginals, picture, &Original::picture);
    if (known != mOriginals.end())
        return known->standIn;
    const auto [bytes, entries] = ContentOf(picture.File());
    if (entries.isEmpty() || picture.Reduced(0).isNull())
        return {};
    return mOriginals.emplace_back(picture, kPlaceholders.For(mOriginals.size()), bytes, entries).standIn;
}

void PdfOriginals::PutInto(QPDF& file) const
{
    if (mOriginals.empty())
        return;
    kPlaceholders.ForEach(file, [&](QPDFObjectHandle& image, size_t number) {
        const Original& original = mOriginals.at(number);
        QPDFObjectHandle entries = QPDFObjectHandle::parse("<<" + original.entries.toStdString() + ">>");
        QPDFObjectHandle dictionary = image.getDict();
        for (const std::string& key : entries.getKeys())
            dictionary.replaceKey(key, entries.getKey(key));
        dictionary.replaceKey("/Width", QPDFObjectHandle::newInteger(original.picture.Size().width()));
        dictionary.replaceKey("/Height", QPDFObjectHandle::newInteger(original.picture.Size().height()));
        // Not copied: the originals exist until the file is written.
        auto* const data = reinterpret_cast<uchar*>(const_cast<char*>(original.bytes.constData()));
        image.replaceStreamData(std::make_shared<Buffer>(data, size_t(original.bytes.size())),
                                entries.getKey("/Filter"), entries.getKey("/DecodeParms"));
    });
}

} // namespace Platform
