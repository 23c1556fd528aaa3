#include "Platform/Graphics/Picture.h"

#include "Platform/Graphics/PictureFile.h"
#include "Platform/Graphics/PicturesInView.h"
#include "Platform/Memory.h"

#include <QBuffer>
#include <QHash>
#include <QImageReader>
#include <QPainter>

#include <algorithm>
#include <array>
#include <bit>
#include <cmath>
#include <map>
#include <mutex>
#include <optional>
#include <unordered_map>
#include <utility>

namespace Platform {

namespace {

/// A cache of the decoded pixels of all pictures. Since several threads decode images, its lock is only held
/// to look up and to store.
class ReadPixels
{
public:
    /// A picture, and the step between the pixels that were read from its file.
    using Key = std::pair<const void*, int>;

    static ReadPixels& All()
    {
        static auto& all = *new ReadPixels; // never destroyed: some pictures last as long as the program
        return all;
    }

    /// Returns nothing if the image must be read first. A null image means that it can't be read.
    std::optional<QImage> Find(const Key& key)
    {
        const std::scoped_lock lock(mLock);
        const auto found = mKept.find(key);
        if (found == mKept.end())
            return std::nullopt;
        NoteUse(found->second);
        return found->second.image;
    }

    /// Reserves memory for an image before it is read, so that the total never exceeds the limit.
    void MakeRoom(qint64 bytes)
    {
        const std::scoped_lock lock(mLock);
        mBytes += bytes;
        while (!mKept.empty()) {
            const auto first = std::ranges::min_element(mKept, {}, [this](const auto& entry) {
                return std::pair(IsInView(entry.second), entry.second.lastUse);
            });
            if (mBytes <= (IsInView(first->second) ? kMostInView : kMost))
                return;
            Forget(first);
        }
    }

    /// Stores an image. `room` is the number of bytes that MakeRoom reserved for it.
    void Keep(const Key& key, const QImage& image, qint64 room)
    {
        const std::scoped_lock lock(mLock);
        mBytes += image.sizeInBytes() - room;
        Kept& kept = mKept[key];
        kept.image = image;
        NoteUse(kept);
    }

    void ForgetAllOf(const void* picture)
    {
        const std::scoped_lock lock(mLock);
        for (auto kept = mKept.lower_bound({picture, 0});
             kept != mKept.end() && kept->first.first == picture;)
            kept = Forget(kept);
    }

    /// `view` is 0 while no view is being painted. Returns the previous one.
    std::size_t SetView(std::size_t view)
    {
        const std::scoped_lock lock(mLock);
        if (view != 0 && view != mLastViews[0])
            mLastViews = {view, mLastViews[0]};
        return std::exchange(mView, view);
    }

private:
    struct Kept
    {
        QImage image;
        std::uint64_t lastUse = 0;
        std::size_t view = 0;
    };
    using Entries = std::map<Key, Kept>;

    static constexpr qint64 kMost = 400'000'000;
    const qint64 kMostInView = std::max(kMost, qint64(MemorySize() / 4));

    void NoteUse(Kept& kept)
    {
        kept.lastUse = ++mUses;
        if (mView != 0)
            kept.view = mView;
    }
    bool IsInView(const Kept& kept) const
    {
        return kept.view != 0 && std::ranges::find(mLastViews, kept.view) != mLastViews.end();
    }
    Entries::iterator Forget(Entries::iterator kept)
    {
        mBytes -= kept->second.image.sizeInBytes();
        return mKept.erase(kept);
    }

    std::mutex mLock;
    Entries mKept;
    qint64 mBytes = 0; ///< including images that are being read
    std::uint64_t mUses = 0;
    std::size_t mView = 0; ///< the view that is being painted, or 0
    std::array<std::size_t, 2> mLastViews{};
};

constexpr int kLongestStep = 8; // the largest reduction that makes the JPEG reader faster

/// For black and white scans, which QImage converts to grays ten times as slowly.
QImage HalvedBits(const QImage& image)
{
    std::array<uchar, 5> grays; // by how many of the four pixels are set
    for (int set = 0; set <= 4; ++set)
        grays[std::size_t(set)] =
            uchar((qGray(image.color(0)) * (4 - set) + qGray(image.color(1)) * set + 2) / 4);
    QImage half((image.width() + 1) / 2, (image.height() + 1) / 2, QImage::Format_Grayscale8);
    const int last = half.width() - 1;
    for (int y = 0; y < half.height(); ++y) {
        const uchar* const upper = image.constScanLine(2 * y);
        const uchar* const lower = image.constScanLine(std::min(2 * y + 1, image.height() - 1));
        uchar* const mixed = half.scanLine(y);
        const auto fourBits = [&](int x) {
            const int shift = 6 - x % 4 * 2;
            return unsigned(upper[x / 4] >> shift & 3) << 2 | unsigned(lower[x / 4] >> shift & 3);
        };
        for (int x = 0; x <= last; ++x)
            mixed[x] = grays[std::size_t(std::popcount(fourBits(x)))];
        if (image.width() % 2)
            mixed[last] = grays[std::size_t(2 * std::popcount(fourBits(last) & 0b1010))];
    }
    return half;
}

/// Mixes four pixels into one, so that no thin line is lost. Converts two rows at a time: QImage would first
/// convert the whole image to 32 bits a pixel.
QImage Halved(const QImage& image)
{
    const bool isGray = image.depth() <= 8 && image.allGray() && !image.hasAlphaChannel();
    if (isGray && image.format() == QImage::Format_Mono)
        return HalvedBits(image);
    const QImage::Format format = isGray                    ? QImage::Format_Grayscale8
                                  : image.hasAlphaChannel() ? QImage::Format_ARGB32_Premultiplied
                                                            : QImage::Format_RGB32;
    const int bytes = isGray ? 1 : 4; // of a pixel
    const int pairs = image.width() / 2 * bytes;
    QImage half((image.width() + 1) / 2, (image.height() + 1) / 2, format);
    for (int y = 0; y < half.height(); ++y) {
        const QImage rows =
            image.copy(0, 2 * y, image.width(), std::min(2, image.height() - 2 * y)).convertToFormat(format);
        const uchar* const upper = rows.constScanLine(0);
        const uchar* const lower = rows.constScanLine(rows.height() - 1);
        uchar* const mixed = half.scanLine(y);
        for (int at = 0; at < pairs; ++at) {
            const int left = 2 * at - at % bytes, right = left + bytes;
            mixed[at] = uchar((upper[left] + upper[right] + lower[left] + lower[right] + 2) / 4);
        }
        for (int at = pairs; at < half.width() * bytes; ++at) // the last column of an odd number
            mixed[at] = uchar((upper[at + pairs] + lower[at + pairs] + 1) / 2);
    }
    return half;
}

/// Scales strip by strip. QImage would first convert the whole image to 32 bits a pixel, which takes
/// gigabytes for a scanned plan of 1 bit a pixel.
QImage Smoothed(const QImage& image, const QSize& size)
{
    constexpr qint64 kPixelsInStrip = 1 << 20;
    const auto smoothed = [](const QImage& part, int width, int height) {
        return part.scaled(width, height, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
    };
    // Strips begin with a whole row. The error is below half a pixel if the image is scaled down to less than
    // half its height.
    if (image.depth() >= 32 || 2 * size.height() > image.height())
        return smoothed(image, size.width(), size.height());
    const auto rowAt = [&](int y) { return int(std::lround(double(y) * image.height() / size.height())); };
    const int rows =
        int(std::max<qint64>(1, kPixelsInStrip * size.height() / (qint64(image.width()) * image.height())));
    const bool hasAlpha = image.hasAlphaChannel();
    const QImage::Format format = hasAlpha ? QImage::Format_ARGB32_Premultiplied : QImage::Format_RGB32;
    QImage whole(size, format);
    QPainter painter(&whole);
    painter.setCompositionMode(QPainter::CompositionMode_Source);
    for (int top = 0; top < size.height(); top += rows) {
        const int bottom = std::min(top + rows, size.height());
        const QImage strip = image.copy(0, rowAt(top), image.width(), rowAt(bottom) - rowAt(top));
        painter.drawImage(0, top, smoothed(strip.convertToFormat(format), size.width(), bottom - top));
    }
    painter.end();
    return whole.convertToFormat(image.format());
}

} // namespace

struct Picture::Data
{
    explicit Data(const QImage& made) : image(made), size(made.size()) {}
    explicit Data(const QByteArray& read);
    ~Data() { ReadPixels::All().ForgetAllOf(this); }
    Q_DISABLE_COPY(Data)

    /// How many pixels, in each direction, are shown as one.
    int StepFor(double share) const;
    QImage Pixels(int step);
    qint64 BytesOf(int step) const;

    const QImage image; ///< for a picture without a file
    const QByteArray file;
    const QByteArray safeFile; ///< what is decoded
    QByteArray packed;         ///< the result of Picture::Packed
    QSize sizeInFile;
    QSize size;           ///< the size that can be read, once it has been read
    bool isPhoto = false; ///< JPEG: a reduced image is read faster
    int depth = 32;       ///< bits in a pixel
    QImage scaled;
    std::recursive_mutex reading; ///< several threads may request pixels at once

private:
    QImage Read(int step) const;
};

Picture::Data::Data(const QByteArray& read) : file(read), safeFile(SafePicture(read))
{
    QByteArray bytes = safeFile;
    QBuffer buffer(&bytes);
    QImageReader reader(&buffer);
    size = sizeInFile = reader.size();
    isPhoto = reader.format() == "jpeg";
    if (size.isEmpty()) { // some formats don't tell their size in the header
        Pixels(1);
        sizeInFile = size;
        return;
    }
    // For a damaged header, the JPEG reader returns a random format.
    if (const QImage::Format format = reader.imageFormat(); format != QImage::Format_Invalid)
        depth = QImage::toPixelFormat(format).bitsPerPixel();
}

int Picture::Data::StepFor(double share) const
{
    if (share == 0 && !isPhoto) // any resolution will do, and reducing the image would take time
        return 1;
    int longest = kLongestStep;
    while (longest > 1 && longest * share > 1)
        longest /= 2;
    return longest;
}

qint64 Picture::Data::BytesOf(int step) const
{
    return qint64(sizeInFile.width() / step) * (sizeInFile.height() / step) * depth / 8;
}

QImage Picture::Data::Read(int step) const
{
    QByteArray bytes = safeFile;
    QBuffer buffer(&bytes);
    QImageReader reader(&buffer);
    if (step > 1)
        reader.setScaledSize(
            {(sizeInFile.width() + step - 1) / step, (sizeInFile.height() + step - 1) / step});
    const QImage read = reader.read();
    // If a photo is too large for the memory, reads it at a lower resolution.
    return read.isNull() && isPhoto && step < kLongestStep ? Read(2 * step) : read;
}

/// Each step is cached separately. If an image were drawn much smaller than its pixels, a photo would look
/// grainy, and a scanned plan would lose thin lines.
QImage Picture::Data::Pixels(int step)
{
    if (file.isEmpty() && step == 1)
        return image;
    const std::scoped_lock lock(reading);
    ReadPixels& all = ReadPixels::All();
    if (const std::optional<QImage> known = all.Find({this, step}))
        return *known;
    if (step > 1 && !isPhoto) { // only photos can be read at a lower resolution
        const QImage half = Halved(Pixels(step / 2));
        all.MakeRoom(half.sizeInBytes());
        all.Keep({this, step}, half, half.sizeInBytes());
        return half;
    }
    const qint64 room = BytesOf(step);
    all.MakeRoom(room);
    const QImage read = Read(step);
    all.Keep({this, step}, read, room);
    if (read.isNull() || step == 1)
        size = read.size();
    return read;
}

Picture::Picture(const QImage& image) : d(std::make_shared<Data>(image)) {}

Picture::Picture(const QByteArray& file)
{
    static std::unordered_map<size_t, std::weak_ptr<Data>> sKnown;
    std::erase_if(sKnown, [](const auto& entry) { return entry.second.expired(); });
    std::weak_ptr<Data>& known = sKnown[qHash(file)];
    d = known.lock();
    if (!d || d->file != file)
        known = d = std::make_shared<Data>(file);
}

const QByteArray& Picture::File() const
{
    static const QByteArray sNone;
    return d ? d->file : sNone;
}

QByteArray Picture::Packed(const std::function<QByteArray(const QImage&)>& pack) const
{
    if (!d || d->image.isNull())
        return File();
    if (d->packed.isEmpty())
        d->packed = pack(d->image);
    return d->packed;
}

QSize Picture::Size() const
{
    return d ? d->size : QSize();
}

QImage Picture::Reduced(double share) const
{
    return d ? d->Pixels(d->StepFor(share)) : QImage();
}

bool Picture::HasRead(double share) const
{
    return !d || d->file.isEmpty() || ReadPixels::All().Find({d.get(), d->StepFor(share)});
}

QImage Picture::Scaled(const QSize& size) const
{
    if (d && d->scaled.size() != size) {
        const double share =
            std::max(double(size.width()) / d->size.width(), double(size.height()) / d->size.height());
        d->scaled = Smoothed(Reduced(d->isPhoto ? share : 1), size);
    }
    return d ? d->scaled : QImage();
}

PicturesInView::PicturesInView(std::size_t view) : mOuter(ReadPixels::All().SetView(view)) {}

PicturesInView::~PicturesInView()
{
    ReadPixels::All().SetView(mOuter);
}

} // namespace Platform
