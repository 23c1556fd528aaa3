#pragma once

#include <QImage>

namespace Platform {

/// Returns a transparent image whose memory the system provides already cleared. Parts that are never painted
/// cost nothing, which saves a lot between an object and its distant shadow, or around a small part of a
/// large picture.
QImage TransparentImage(const QSize& size, QImage::Format format = QImage::Format_ARGB32_Premultiplied);

} // namespace Platform
