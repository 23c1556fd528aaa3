#pragma once

#include <QByteArray>
#include <QSizeF>

namespace Platform {

/// The file with pages of that size, in points from their upper left corner: Qt's writer rounds it to whole
/// points. What cannot be read comes back as it was.
QByteArray WithPagesOfSize(const QSizeF& size, const QByteArray& pdf);

} // namespace Platform
