#pragma once

#include <QByteArray>
#include <QImage>

#include <functional>
#include <memory>

namespace Platform {

/// An image, or the file that it comes from, which is read as far as somebody asks for it. Copies share what
/// has been read; so do the pictures of equal files.
class Picture
{
public:
    Picture() = default;
    Picture(const QImage& image);
    /// Bytes that are no picture are kept too.
    explicit Picture(const QByteArray& file);
    bool operator==(const Picture&) const = default; ///< the very same

    /// Empty when there never was one.
    const QByteArray& File() const;
    /// The file or, of an image that has none, what the function makes of it: once for all copies.
    QByteArray Packed(const std::function<QByteArray(const QImage&)>& pack) const;
    /// In pixels; empty for what is found out to be damaged.
    QSize Size() const;
    /// Null for what cannot be read.
    QImage Image() const { return Reduced(1); }
    /// The same with at least this share of the pixels in each direction. Of a photo that takes little time
    /// and memory when the share is small.
    QImage Reduced(double share) const;
    /// Whether that takes no time.
    bool HasRead(double share) const;
    /// Smoothed, and kept until another size is asked for.
    QImage Scaled(const QSize& size) const;

private:
    struct Data;
    std::shared_ptr<Data> d;
};

} // namespace Platform
