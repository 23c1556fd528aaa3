#pragma once

#include <QByteArray>
#include <QImage>
#include <QRect>

namespace Platform {

struct PdfPageFile
{
    QByteArray name; ///< identifies the page, even if the file is read again
    QByteArray data; ///< a file with only this page; empty if it could not be written
};

/// A page or a part of it, rendered as pixels.
struct PdfRendering
{
    QByteArray page; ///< PdfPageFile::name
    QSize size;      ///< of the whole page
    QRect part;
    QImage image; ///< null if there is no rendering

    bool IsWhole() const { return part == QRect(QPoint(), size); }
};

// These functions share a cache, which keeps the most recently used renderings of all pages up to a total
// number of pixels. Main thread only.

/// Returns a rendering of exactly this size that contains the part. Blocks until it is rendered.
PdfRendering SharpRendering(const PdfPageFile& page, const QSize& size, const QRect& part);
/// Like SharpRendering, but only from the cache. Otherwise returns a null image and renders in the
/// background. Posts kPdfPageRenderedNotification when done.
PdfRendering SharpRenderingSoon(const PdfPageFile& page, const QSize& size, const QRect& part);
/// Returns the cached rendering that shows most of the part, preferably at this resolution or higher.
PdfRendering KnownRendering(const PdfPageFile& page, const QSize& size, const QRect& part);

/// Call this before returning from main, since rendering in the background uses objects that are destroyed
/// afterward.
void WaitForRenderingInBackground();

} // namespace Platform
