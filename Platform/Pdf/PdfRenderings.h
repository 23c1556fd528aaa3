#pragma once

#include <QByteArray>
#include <QImage>
#include <QRect>

namespace Platform {

struct PdfPageFile
{
    QByteArray name; ///< the same whenever this page is read again
    QByteArray data; ///< a file with no other page; empty when it could not be written
};

/// A page, or a part of it, as pixels.
struct PdfRendering
{
    QByteArray page; ///< its name
    QSize size;      ///< of the whole page
    QRect part;
    QImage image; ///< null when there is none

    bool IsWhole() const { return part == QRect(QPoint(), size); }
};

// The renderings that were used last are kept, of all pages together as many as fit into a number of pixels.
// Only for the main thread.

/// Shows the part, or more, in exactly this size. Waits until it is rendered.
PdfRendering SharpRendering(const PdfPageFile& page, const QSize& size, const QRect& part);
/// The same if it is known. If not, it is rendered in the background, and kPdfPageRenderedNotification tells
/// when it is there.
PdfRendering SharpRenderingSoon(const PdfPageFile& page, const QSize& size, const QRect& part);
/// Of those that are known the one that shows most of the part, if possible as fine as this.
PdfRendering KnownRendering(const PdfPageFile& page, const QSize& size, const QRect& part);

/// For a process that ends by returning from main: a page that is still being rendered would use what goes
/// then.
void WaitForRenderingInBackground();

} // namespace Platform
