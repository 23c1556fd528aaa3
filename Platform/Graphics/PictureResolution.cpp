/*
 * Reads the resolution out of a picture's bytes without decoding the pixels. DotsPerInch picks a
 * reader by the first bytes and tries whatever matches none of them as SVG. The binary formats are
 * read through Numbers, which yields 0 past the end, so a cut-off file ends a search or gives a
 * zero that Dots turns into "no resolution". The last two functions serve the way back, from a
 * wanted size to an image's stored resolution.
 */
#include "Platform/Graphics/PictureResolution.h"

#include <QXmlStreamReader>

#include <algorithm>
#include <cmath>

namespace Platform {

namespace {

constexpr double kCentimetresInInch = 2.54;

/// Reads numbers from a file. Bytes beyond its end are 0.
class Numbers
{
public:
    Numbers(QByteArrayView bytes, bool lowestFirst) : mBytes(bytes), mLowestFirst(lowestFirst) {}

    quint32 Byte(qint64 place) const { return Read(place, 1); }
    quint32 Short(qint64 place) const { return Read(place, 2); }
    quint32 Long(qint64 place) const { return Read(place, 4); }
    QByteArrayView From(qint64 place) const { return mBytes.sliced(std::min<qint64>(place, mBytes.size())); }

private:
    quint32 Read(qint64 place, int size) const
    {
        // Both sides are signed, so a file shorter than the number gives a negative limit and 0 is
        // returned. A number that is only partly inside the file is 0 too.
        if (place > mBytes.size() - size)
            return 0;
        quint32 number = 0;
        // With the lowest byte first, the bytes 48 00 (hex) are taken from the back and give 72;
        // otherwise they give 18432.
        for (int i = 0; i < size; ++i)
            number = number << 8 | quint8(mBytes[place + (mLowestFirst ? size - 1 - i : i)]);
        return number;
    }

    QByteArrayView mBytes;
    bool mLowestFirst;
};

std::optional<QSizeF> Dots(double across, double down, double unitsInInch)
{
    if (!(across > 0 && down > 0))
        return std::nullopt;
    return QSizeF(across, down) * unitsInInch;
}

/// PNG and BMP files store whole dots per meter, which can't express 72 per inch exactly. Returns whole dots
/// per inch if those were meant.
std::optional<QSizeF> DotsPerMetre(double across, double down)
{
    constexpr double kMetresInInch = 0.0254;
    // 72 per inch is stored as 2835: that is 72.009 per inch, and 72 converts back to 2835, so 72
    // is returned. 3000 stays 76.2, because 76 would have been stored as 2992.
    const auto inInch = [](double dots) {
        const double whole = std::round(dots * kMetresInInch);
        return std::round(whole / kMetresInInch) == dots ? whole : dots * kMetresInInch;
    };
    return Dots(inInch(across), inInch(down), 1);
}

std::optional<QSizeF> OfPng(QByteArrayView file)
{
    constexpr qint64 kSignature = 8, kHead = 8, kChecksum = 4;
    constexpr quint32 kMetre = 1;
    const Numbers numbers(file, false);
    // A chunk has a length, a name, its data and a checksum. The length covers the data alone, so
    // each step is at least 12 bytes and the loop ends.
    for (qint64 chunk = kSignature; chunk < file.size(); chunk += kHead + numbers.Long(chunk) + kChecksum) {
        const QByteArrayView kind = numbers.From(chunk + 4);
        const qint64 data = chunk + kHead;
        if (kind.startsWith("pHYs") && numbers.Byte(data + 8) == kMetre)
            return DotsPerMetre(numbers.Long(data), numbers.Long(data + 4));
        if (kind.startsWith("IDAT")) // the pixels: the resolution never follows them
            break;
    }
    return std::nullopt;
}

std::optional<QSizeF> OfTiff(QByteArrayView file)
{
    constexpr qint64 kEntry = 12;
    constexpr quint32 kAcross = 282, kDown = 283, kUnit = 296;
    constexpr quint32 kNoUnit = 1, kCentimetre = 3;
    const Numbers numbers(file, file.startsWith("II"));
    // A fraction is two numbers, as 720000 / 10000 for 72. A denominator of 0 gives 0, which Dots
    // refuses.
    const auto fraction = [&](qint64 place) {
        const quint32 denominator = numbers.Long(place + 4);
        return denominator == 0 ? 0 : double(numbers.Long(place)) / denominator;
    };
    double across = 0, down = 0;
    quint32 unit = 0;
    const qint64 directory = numbers.Long(4);
    for (qint64 i = 0; i < numbers.Short(directory); ++i) {
        // The entries follow a two-byte count. A fraction doesn't fit into the four bytes for the
        // value, so these hold its place, counted from the start of `file`, which in a JPEG is the
        // start of the embedded TIFF data. The unit fits and is read directly.
        const qint64 entry = directory + 2 + i * kEntry, value = entry + 8;
        switch (numbers.Short(entry)) {
        case kAcross:
            across = fraction(numbers.Long(value));
            break;
        case kDown:
            down = fraction(numbers.Long(value));
            break;
        case kUnit:
            unit = numbers.Short(value);
        }
    }
    // Without a unit entry, `unit` is still 0 and the numbers count as dots per inch.
    return unit == kNoUnit ? std::nullopt : Dots(across, down, unit == kCentimetre ? kCentimetresInInch : 1);
}

std::optional<QSizeF> OfJpeg(QByteArrayView file)
{
    constexpr quint32 kMark = 0xff, kPixels = 0xda, kInch = 1, kCentimetre = 2;
    const Numbers numbers(file, false);
    std::optional<QSizeF> ofCamera;
    // The length includes its own two bytes but not the two of the mark: a segment at 2 with
    // length 16 is followed by one at 20.
    for (qint64 segment = 2; numbers.Byte(segment) == kMark && numbers.Byte(segment + 1) != kPixels;
         segment += 2 + numbers.Short(segment + 2)) {
        const QByteArrayView data = numbers.From(segment + 4);
        const quint32 unit = numbers.Byte(segment + 11);
        // A JFIF segment with a unit decides at once. Without one, the search goes on and the Exif
        // data can still answer.
        if (data.startsWith("JFIF") && (unit == kInch || unit == kCentimetre))
            return Dots(numbers.Short(segment + 12), numbers.Short(segment + 14),
                        unit == kInch ? 1 : kCentimetresInInch);
        if (data.startsWith(QByteArrayView("Exif\0\0", 6)))
            ofCamera = OfTiff(data.sliced(6));
    }
    return ofCamera;
}

std::optional<QSizeF> OfBmp(QByteArrayView file)
{
    const Numbers numbers(file, true);
    return DotsPerMetre(numbers.Long(38), numbers.Long(42));
}

/// Vector graphics have no resolution. Returns the one at which Qt renders them, which depends on the unit of
/// their size.
std::optional<QSizeF> OfSvg(const QByteArray& file)
{
    QXmlStreamReader xml(file);
    if (!xml.readNextStartElement() || xml.name() != u"svg")
        return std::nullopt;
    // Each side is judged by itself: a width in mm and a height in pt give 90 and 72. A missing
    // side counts as 96.
    const auto dots = [&xml](QLatin1StringView side) {
        const QStringView length = xml.attributes().value(side);
        const auto isIn = [length](const char16_t* unit) { return length.endsWith(QStringView(unit)); };
        if (isIn(u"pt"))
            return 72.0;
        return isIn(u"mm") || isIn(u"cm") || isIn(u"in") ? 90.0 : 96.0;
    };
    return QSizeF(dots(QLatin1StringView("width")), dots(QLatin1StringView("height")));
}

} // namespace

std::optional<QSizeF> DotsPerInch(const QByteArray& file)
{
    if (file.startsWith("\x89PNG"))
        return OfPng(file);
    if (file.startsWith("\xff\xd8"))
        return OfJpeg(file);
    // The length is passed because the text contains a zero byte, where it would otherwise end.
    if (file.startsWith("II*") || file.startsWith(QByteArrayView("MM\0*", 4)))
        return OfTiff(file);
    if (file.startsWith("BM"))
        return OfBmp(file);
    return OfSvg(file);
}

double PixelsPerPoint(const QSizeF& size, double wanted, double mostInAll)
{
    // 600 by 800 points with at most 1,920,000 pixels allow sqrt(4) = 2 pixels per point, so a
    // wanted 3 becomes 2.
    return std::min(wanted, std::sqrt(mostInAll / (size.width() * size.height())));
}

void SetPixelsPerPoint(QImage& image, double pixels)
{
    constexpr double kMetresPerPoint = 0.0254 / 72;
    image.setDotsPerMeterX(int(std::lround(pixels / kMetresPerPoint)));
    image.setDotsPerMeterY(image.dotsPerMeterX());
}

} // namespace Platform
