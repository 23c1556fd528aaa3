/*
 * Keeps eight one-bit rows and an image side by side, with mKind telling which of them paints.
 * Encoded images enter through SetImageData(), which either decodes them or keeps the raw bytes
 * for ImageData() to hand back. Dictionaries and old streams can hold a third type code, which
 * SetPatternCode() maps to one of the two kinds. The standard patterns at the end are shared
 * objects, each built at its first use.
 */
#include "Tessagramdb/Attributes/TGPattern.h"

#include "BMUtilities/TGStreamBase.h"
#include "Platform/Graphics/PictureFile.h"
#include "QuorCommon/Crc64.h"
#include "QuorCommon/TGLog.h"
#include "Tessagramdb/Attributes/PixPat.h"

#include <QBuffer>
#include <QImageReader>

#include <algorithm>
#include <stdexcept>

namespace {

constexpr qint64 kFirstVersionWithImages = 70;

constexpr const char* kTypeKey = "patternType";
constexpr const char* kRowsKey = "qdPattern";
constexpr const char* kImageKey = "NSImagePattern";

} // namespace

TGPattern::TGPattern(const QVariant& dictionary)
{
    if (!dictionary.isValid()) {
        TGLogError("nullptr dictionary");
        return;
    }
    const QVariantMap entries = dictionary.toMap();
    const QByteArray rows = entries.value(kRowsKey).toByteArray();
    // Copies no more than the pattern can hold. If only five bytes are there, they replace the
    // first five rows and the rest stay black.
    std::copy_n(rows.begin(), std::min<size_t>(rows.size(), mPattern.size()), mPattern.begin());
    if (const QVariant image = entries.value(kImageKey); image.isValid())
        SetImageData(image.toByteArray());
    // Comes after the image, because code 1 becomes an image pattern only if HasImage() is already
    // true.
    SetPatternCode(entries.value(kTypeKey).toInt());
}

void TGPattern::SetPatternType(Kind kind)
{
    mKind = kind;
    SetChanged();
}

void TGPattern::SetPatternCode(int code)
{
    // Code 2 is an image even if none is present, code 1 needs one, and any other code falls back
    // to the one-bit rows.
    const bool isImage = code == kImage || (code == kPixelPattern && HasImage());
    SetPatternType(isImage ? kImage : kOneBit);
}

void TGPattern::SetPattern(const Pattern& pattern)
{
    mPattern = pattern;
    SetPatternType(kOneBit);
}

void TGPattern::SetImage(const QImage& image)
{
    mImage = image;
    // At most one of the decoded image and the raw bytes is held, so a new image drops the bytes
    // of the last one.
    mUndecodedImage.clear();
    SetChanged();
}

QByteArray TGPattern::ImageData(const char* format) const
{
    // With neither an image nor raw bytes this is an empty array.
    if (mImage.isNull())
        return mUndecodedImage;
    for (const char* possible : {format, "png"}) { // not every system can write every format
        QByteArray data;
        QBuffer buffer(&data);
        if (mImage.save(&buffer, possible))
            return data;
    }
    // Reached only when PNG fails as well. Put() and the dictionary conversion pass this exception
    // on to their callers.
    throw std::runtime_error("The image of a pattern cannot be saved.");
}

void TGPattern::SetImageData(const QByteArray& data)
{
    // All patterns stay in memory. A small file can contain gigabytes of pixels, but a photo has more bytes.
    constexpr qint64 kManyPixels = 4'000'000, kMostInAByte = 100;
    QBuffer file;
    file.setData(Platform::SafePicture(data));
    const QSize size = QImageReader(&file).size();
    // Widened before multiplying, since 100,000 by 100,000 pixels would overflow 32 bits.
    const qint64 pixels = qint64(size.width()) * size.height();
    // The limit is the larger of the two bounds: a file of 20,000 bytes may have 4 million pixels,
    // one of 1,000,000 bytes 100 million. Above it the image is not decoded at all.
    SetImage(pixels <= std::max(kManyPixels, kMostInAByte * data.size()) ? QImage::fromData(file.data())
                                                                         : QImage());
    // Must follow SetImage(), which clears these bytes. The data is kept as it came in, not as
    // SafePicture() returned it.
    if (mImage.isNull())
        mUndecodedImage = data;
}

TGPattern::operator QVariantMap() const
{
    QVariantMap dictionary{
        {kTypeKey, qlonglong(mKind)},
        {kRowsKey, QByteArray(reinterpret_cast<const char*>(mPattern.data()), mPattern.size())},
    };
    // Written for one-bit patterns too, so an image that is currently switched off is not lost.
    if (HasImage())
        dictionary.insert(kImageKey, ImageData("tiff"));
    return dictionary;
}

quint64 TGPattern::SelfHashID() const
{
    quint64 hash = crc64(0, &mKind, sizeof mKind);
    hash = crc64(hash, mPattern.data(), mPattern.size());
    // One common format makes images with the same pixels hash alike, however they are stored.
    const QImage pixels = mImage.convertToFormat(QImage::Format_ARGB32);
    const int size[] = {pixels.width(), pixels.height()};
    // The size goes in first, so that a 2 × 8 and a 4 × 4 image of one color differ although both
    // have 16 equal pixels.
    hash = crc64(hash, size, sizeof size);
    for (int row = 0; row < pixels.height(); ++row)
        hash = crc64(hash, pixels.constScanLine(row), std::size_t(pixels.width()) * sizeof(QRgb));
    // Tells apart images that could not be decoded, which all look like an empty image up to here.
    return crc64(hash, mUndecodedImage.data(), mUndecodedImage.size());
}

void TGPattern::Put(TGStreamBase& stream) const
{
    // Streams before version 70 cannot hold an image, so they get the fallback rows instead.
    const Kind kind = stream.streamVersion < kFirstVersionWithImages ? kOneBit : mKind;
    stream.PutSInt16(kind);
    if (kind == kImage)
        stream.PutData(ImageData("tiff"));
    else
        PutPattern(mPattern, stream);
}

void TGPattern::Get(TGStreamBase& stream)
{
    const qint16 kind = stream.GetSInt16();
    switch (kind) {
    case kOneBit:
        ::GetPattern(mPattern, stream);
        mKind = kOneBit;
        break;
    case kPixelPattern: {
        const PixPat pixPat = GetPixPat(stream);
        mPattern = pixPat.pattern;
        SetImage(CreateImageFromBitMap(pixPat.pixMap));
        // If no image could be made from the pixel map, this selects the one-bit rows that were
        // read with it.
        SetPatternCode(kPixelPattern);
        break;
    }
    case kImage:
        SetImageData(stream.GetData());
        // SetImageData() leaves the type alone, so it is set here, even when the data could not be
        // decoded.
        mKind = kImage;
        break;
    default:
        TGLogFault("Unknown pattern type: %d", kind);
        // The length of an unknown pattern can't be told, so nothing after it could be read
        // correctly.
        stream.SetFailed();
    }
    SetChanged();
}

void PutPattern(const Pattern& pattern, TGStreamBase& stream)
{
    stream.PutChars(pattern.data(), pattern.size());
}

void GetPattern(Pattern& pattern, TGStreamBase& stream)
{
    // Cleared first, so that rows from before do not remain if the stream delivers too few.
    pattern = {};
    stream.GetChars(pattern.data(), pattern.size());
}

const TGSharedResource<TGPattern>& kNonePat()
{
    static const TGSharedResource<TGPattern> none;
    return none;
}

const TGSharedResource<TGPattern>& kWhitePat()
{
    // Built on the first call, so other static objects can use it at startup whatever the order of
    // initialization.
    static const TGSharedResource<TGPattern> pattern{TGPattern(TGWhitePattern())};
    return pattern;
}

const TGSharedResource<TGPattern>& kBlackPat()
{
    static const TGSharedResource<TGPattern> pattern{TGPattern(TGBlackPattern())};
    return pattern;
}

const TGSharedResource<TGPattern>& kDarkGrayPat()
{
    static const TGSharedResource<TGPattern> pattern{TGPattern(TGDarkGrayPattern())};
    return pattern;
}

const TGSharedResource<TGPattern>& kGrayPat()
{
    static const TGSharedResource<TGPattern> pattern{TGPattern(TGGrayPattern())};
    return pattern;
}
