/*
 * Converts between encoded picture data and images for pictures in text. Bitmaps get a file header
 * only while they are decoded.
 */
#include "Platform/Text/TextAttributes.h"

#include "Platform/Graphics/PictureFile.h"

#include <QBuffer>
#include <QImage>
#include <QtEndian>

namespace Platform {

namespace {

/// Adds the file header to a bitmap, since RTF only contains the data after it.
QByteArray BitmapFile(const QByteArray& bitmap)
{
    constexpr int kFileHeader = 14, kShortHeader = 12;
    // The fields read below end at byte 36, so this check keeps them inside the data.
    if (bitmap.size() < 40)
        return {};
    const auto number = [&](int at) { return qFromLittleEndian<quint32>(bitmap.constData() + at); };
    const quint32 header = number(0);
    const int depth = qFromLittleEndian<quint16>(bitmap.constData() + 14);
    if (header == kShortHeader || depth == 0)
        return {};
    // Zero used colors means a full palette: at 8 bits, 256 entries of 4 bytes. With a 40-byte
    // header, the pixels then start at 14 + 40 + 1024 = 1078.
    const quint32 used = number(32);
    const quint32 colors = used ? used : depth <= 8 ? 1u << depth : 0;
    const quint32 masks = number(16) == 3 && header == 40 ? 12 : 0;

    QByteArray file(kFileHeader, '\0');
    file[0] = 'B';
    file[1] = 'M';
    qToLittleEndian<quint32>(quint32(kFileHeader + bitmap.size()), file.data() + 2);
    qToLittleEndian<quint32>(kFileHeader + header + masks + 4 * colors, file.data() + 10);
    return file + bitmap;
}

} // namespace

TextPicture TextPicture::FromImage(const QImage& image)
{
    TextPicture picture;
    picture.size = image.size();
    QBuffer buffer(&picture.data);
    buffer.open(QIODevice::WriteOnly);
    image.save(&buffer, "PNG");
    return picture;
}

TextPicture TextPicture::FromData(const QByteArray& file)
{
    TextPicture picture;
    picture.data = file;
    // Must be set before the call of Image(), which decodes according to the kind. Undecodable
    // data gives a size of 0 by 0.
    picture.kind = file.startsWith("\x89PNG") ? Png : file.startsWith("\xFF\xD8") ? Jpeg : Other;
    picture.size = picture.Image().size();
    return picture;
}

QImage TextPicture::Image() const
{
    return QImage::fromData(kind == Bitmap ? BitmapFile(data) : SafePicture(data));
}

} // namespace Platform
