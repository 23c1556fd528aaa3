#include "Platform/Graphics/Picture.h"

#include <QBuffer>
#include <QHash>
#include <QImageReader>

#include <map>
#include <mutex>
#include <unordered_map>

namespace Platform {

struct Picture::Data
{
    explicit Data(const QImage& image) : size(image.size()), images{{1, image}} {}
    explicit Data(const QByteArray& file);

    /// From one pixel that is needed to the next, in the file.
    int StepFor(double share) const;
    void Read(int wanted);

    std::mutex reading; ///< since several threads may ask for pixels

    QByteArray file;
    QSize size;
    bool isPhoto = false; ///< of which fewer pixels are read sooner
    /// By their steps. Each is kept, as a photo drawn much smaller than it is looks grainy.
    std::map<int, QImage> images;
    QImage scaled;
};

Picture::Data::Data(const QByteArray& bytes) : file(bytes)
{
    QBuffer buffer(&file);
    QImageReader reader(&buffer);
    size = reader.size();
    isPhoto = reader.format() == "jpeg";
    if (size.isEmpty())
        Read(1); // not all kinds of files say it at their beginning
}

int Picture::Data::StepFor(double share) const
{
    constexpr int kLongest = 8; // of which the reader of photos makes use
    int longest = isPhoto ? kLongest : 1;
    while (longest > 1 && longest * share > 1)
        longest /= 2;
    return longest;
}

void Picture::Data::Read(int wanted)
{
    QBuffer buffer(&file);
    QImageReader reader(&buffer);
    if (wanted > 1)
        reader.setScaledSize({(size.width() + wanted - 1) / wanted, (size.height() + wanted - 1) / wanted});
    QImage image = reader.read();
    if (image.isNull() && !images.empty()) // too large for the memory: what can be read is shown
        image = images.begin()->second;
    images[wanted] = image;
    if (image.isNull() || wanted == 1)
        size = image.size();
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

QSize Picture::Size() const
{
    return d ? d->size : QSize();
}

QImage Picture::Reduced(double share) const
{
    if (!d)
        return {};
    const std::scoped_lock lock(d->reading);
    const int step = d->StepFor(share);
    if (!d->images.contains(step))
        d->Read(step);
    return d->images[step];
}

bool Picture::HasRead(double share) const
{
    if (!d)
        return true;
    const std::scoped_lock lock(d->reading);
    return d->images.contains(d->StepFor(share));
}

QImage Picture::Scaled(const QSize& size) const
{
    if (d && d->scaled.size() != size) {
        const double share =
            std::max(double(size.width()) / d->size.width(), double(size.height()) / d->size.height());
        d->scaled = Reduced(share).scaled(size, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
    }
    return d ? d->scaled : QImage();
}

} // namespace Platform
