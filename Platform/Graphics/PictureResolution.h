#pragma once

#include <QByteArray>
#include <QSizeF>

#include <optional>

namespace Platform {

/// Dots an inch, across and down, as the file of a picture tells them: PNG, JPEG, TIFF and BMP. Nothing where
/// it tells none. An image that has been read from it always has some.
std::optional<QSizeF> DotsPerInch(const QByteArray& file);

} // namespace Platform
