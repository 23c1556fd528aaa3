#pragma once

#include <QByteArray>
#include <QSizeF>

namespace Platform {

/// Returns the file with pages of exactly this size, in points from their upper left corner, since QPdfWriter
/// rounds to whole points. Returns the file unchanged if it can't be read.
QByteArray WithPagesOfSize(const QSizeF& size, const QByteArray& pdf);

} // namespace Platform
