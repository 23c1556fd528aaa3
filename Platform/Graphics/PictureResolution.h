#pragma once

#include <QByteArray>
#include <QImage>
#include <QSizeF>

#include <optional>

namespace Platform {

/// The resolution, horizontal and vertical, that a PNG, JPEG, TIFF, BMP or SVG file specifies. Returns
/// nothing if it specifies none, whereas a QImage read from such a file always has one.
std::optional<QSizeF> DotsPerInch(const QByteArray& file);

/// The resolution for a picture of `size` points: `wanted`, but reduced so that the picture has at most
/// `mostInAll` pixels.
double PixelsPerPoint(const QSizeF& size, double wanted, double mostInAll);
/// Sets the resolution that is saved in the image's file.
void SetPixelsPerPoint(QImage& image, double pixels);

} // namespace Platform
