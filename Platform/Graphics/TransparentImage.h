#pragma once

#include <QImage>

namespace Platform {

/// In memory that the system hands out empty: what nobody paints on costs nothing. Between a thing and a
/// shadow that falls far from it, or beside a part of a large picture, that is a lot.
QImage TransparentImage(const QSize& size, QImage::Format format = QImage::Format_ARGB32_Premultiplied);

} // namespace Platform
