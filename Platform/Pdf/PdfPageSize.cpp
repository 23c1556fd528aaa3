/*
 * Rewrites the media box of every page in a finished PDF file to one exact size, keeping each
 * page's upper edge in place.
 */
#include "Platform/Pdf/PdfPageSize.h"

#include "Platform/Pdf/Qpdf.h"

namespace Platform {

QByteArray WithPagesOfSize(const QSizeF& size, const QByteArray& pdf)
{
    try {
        QPDF file;
        file.processMemoryFile("printed", pdf.constData(), size_t(pdf.size()));
        for (QPDFPageObjectHelper page : QPDFPageDocumentHelper(file).getAllPages()) {
            // With y upward, bottom() is the upper edge. A page 842 high cut to 841.5 gets a box
            // from 0.5 to 842.
            const double top = ToRect(page.getMediaBox()).bottom();
            page.getObjectHandle().replaceKey(
                "/MediaBox", QPDFObjectHandle::newFromRectangle({0, top - size.height(), size.width(), top}));
        }
        return BytesOf(file);
    } catch (const std::exception& error) {
        qWarning("The pages of a PDF file keep their size: %s", error.what());
        return pdf;
    }
}

} // namespace Platform
