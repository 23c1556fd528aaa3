/*
 * Wraps zeroed memory from calloc, four bytes to a pixel, in a QImage that calls std::free when
 * its last copy goes.
 */
#include "Platform/Graphics/TransparentImage.h"

#include <cstdlib>

namespace Platform {

QImage TransparentImage(const QSize& size, QImage::Format format)
{
    const qsizetype line = qsizetype(size.width()) * sizeof(QRgb);
    void* const pixels = std::calloc(std::size_t(size.height()), std::size_t(line));
    return QImage(static_cast<uchar*>(pixels), size.width(), size.height(), line, format, std::free, pixels);
}

} // namespace Platform
