#pragma once

#include <QByteArray>
#include <QImage>
#include <QSizeF>

#include <optional>

namespace Platform {

/// Dots an inch, across and down, as the file of a picture tells them: PNG, JPEG, TIFF and BMP. Nothing where
/// it tells none. An image that has been read from it always has some.
std::optional<QSizeF> DotsPerInch(const QByteArray& file);

/// Of a picture of that size in points: as many as wanted, but never more than so many in all.
double PixelsPerPoint(const QSizeF& size, double wanted, double mostInAll);
/// The file of the image will tell them.
void SetPixelsPerPoint(QImage& image, double pixels);

} // namespace Platform
