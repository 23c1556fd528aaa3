#pragma once

#include <QByteArray>
#include <QImage>

#include <functional>
#include <memory>

namespace Platform {

/// An image, or an image file that is only decoded when its pixels are needed. Copies share the decoded
/// pixels, and so do pictures with equal files.
class Picture
{
public:
    Picture() = default;
    Picture(const QImage& image);
    /// Keeps the data even if it is not a valid image.
    explicit Picture(const QByteArray& file);
    bool operator==(const Picture&) const = default; ///< whether both share the same data

    /// Empty if the picture was made from an image.
    const QByteArray& File() const;
    /// The file or, for a picture without one, the result of `pack`, which is called once for all copies.
    QByteArray Packed(const std::function<QByteArray(const QImage&)>& pack) const;
    /// In pixels. Becomes empty when the file turns out to be damaged.
    QSize Size() const;
    /// Null if the file can't be read.
    QImage Image() const { return Reduced(1); }
    /// The image with at least this fraction of its pixels in each direction. For a photo, a small fraction
    /// saves time and memory.
    QImage Reduced(double share) const;
    /// Whether Reduced returns at once, without reading the file.
    bool HasRead(double share) const;
    /// Returns the image smoothly scaled to this size. The result is cached until another size is requested.
    QImage Scaled(const QSize& size) const;

private:
    struct Data;
    std::shared_ptr<Data> d;
};

} // namespace Platform
