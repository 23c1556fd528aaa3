/*
 * Imports pages as objects of a drawing, and exports a drawing as a picture or a PDF page.
 * Failures leave these functions as a std::runtime_error with a localized message, thrown by
 * Refuse. Both exports first reject a drawing without a size, and hold a StPrinting object while
 * they draw.
 */
#include "Platform/Graphics/PictureResolution.h"
#include "Platform/Pdf/PdfPage.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagramdb/DB/PaperSizes.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBScope.h"
#include "Tessagramdb/DB/TGEdgeInsets.h"
#include "Tessagramdb/Drawing/TGDrawingContainer.h"
#include "Tessagramdb/Files/BuiltInTranslators.h"
#include "Tessagramdb/Files/DrawingPreview.h"
#include "Tessagramdb/LocalizedText.h"
#include "Tessagramdb/Object/PlacedContent.h"
#include "Tessagramdb/Object/TGObject.h"

#include <QBuffer>
#include <QImage>
#include <QStandardPaths>

#include <stdexcept>

// Page and picture formats of other programs.

namespace {

// Never returns, so callers can continue as if their condition had been met.
[[noreturn]] void Refuse(const char* reason)
{
    throw std::runtime_error(LocalizedText(QString::fromLatin1(reason)).toStdString());
}

} // namespace

void OpenPDF(TGPtr<TGDB> db, const QByteArray& data)
{
    TGObject page;
    if (!CreatePDF(data, page))
        Refuse(Platform::PdfPage::NeedsPassword(data) ? "It is protected by a password."
                                                      : "The file has no page that can be read.");
    // The page is appended to the current list, and the appended object is then invalidated.
    db->InvalObject(db->CurrentList().Append(db, page));
}

void OpenPostscript(TGPtr<TGDB> db, const QByteArray& data)
{
    // This test precedes the changes to the log, so a refusal here leaves the log as it was.
    if (QStandardPaths::findExecutable(QStringLiteral("gs")).isEmpty())
        Refuse("To open PostScript files, install Ghostscript.");
    db->ClearLog();
    db->LogHeader();
    db->AppendLogInfo(QStringLiteral("Open Postscript file."));
    OpenPDF(db, data);
}

QByteArray WritePicture(TGPtr<TGDB> db, const char* format)
{
    constexpr double kPixelsPerPoint = 300 / 72.0;
    constexpr double kMostPixels = 64e6; // large drawings get a lower resolution
    constexpr int kQuality = 92;

    const TGPoint size = db->DrawingSize();
    // Written as a negation so that a NaN is refused, too.
    if (!(size.h >= 1 && size.v >= 1))
        Refuse("The drawing has no size.");
    // At 300 pixels per inch, 612 x 792 points give 2550 x 3300 pixels, well below the limit. A
    // square of 2880 points would need 144 million and exceeds it.
    const double resolution = Platform::PixelsPerPoint(QSizeF(size), kPixelsPerPoint, kMostPixels);
    const StPrinting onPaper(false);
    QImage image = DrawingPicture(db, resolution);
    if (image.isNull())
        Refuse("There is not enough memory.");
    Platform::SetPixelsPerPoint(image, resolution);

    QByteArray bytes;
    QBuffer buffer(&bytes);
    buffer.open(QIODevice::WriteOnly);
    // The value -1 selects Qt's default quality. The comparison is case-sensitive, so only "JPEG"
    // gets kQuality.
    if (!image.save(&buffer, format, qstrcmp(format, "JPEG") == 0 ? kQuality : -1))
        Refuse("The picture cannot be written.");
    return bytes;
}

namespace {

// The print margins are divided by the scale to get lengths in the drawing: at a scale of 0.5, a
// margin of 36 becomes 72. Without printer pages, the margins of the drawing's own pages are added
// as they are, if it has any.
TGRect PaperRound(const TGDB& db)
{
    const TGRect drawing = db.DrawingRect();
    if (db.UsePrinterPages()) {
        const TGEdgeInsets margins = db.PrintMargins();
        const double scale = db.PrintScale();
        return {drawing.left - margins.left / scale, drawing.top - margins.top / scale,
                drawing.right + margins.right / scale, drawing.bottom + margins.bottom / scale};
    }
    const std::optional<DrawingPages> pages = PagesOfDrawing(db);
    return pages ? TGRect(QRectF(drawing).marginsAdded(pages->margins)) : drawing;
}

} // namespace

QByteArray WritePDF(TGPtr<TGDB> db)
{
    if (db->DrawingRect().Empty())
        Refuse("The drawing has no size.");
    const StTGDBZoom zoom(db, 1);
    const StPrinting onPaper(false);
    TGDrawingContainer page(PaperRound(*db), 1, true, TGDrawingContainer::kThinnestOnPaper,
                            TGDrawingContainer::Page::forOtherPrograms);
    page.SetTitle(WithoutExtension(db->GetFileName()));
    page.BeginRecording();
    // The page includes the margins, so without this clip, objects beyond the drawing's edge would
    // show in them.
    page.Strokeworks()->ClipToIntersection(db->DrawingRect());
    db->DrawDB(page.Strokeworks());
    page.EndRecording();
    // The data is fetched only after EndRecording; an empty result means failure.
    if (page.PDFData().isEmpty())
        Refuse("The page cannot be written.");
    return page.PDFData();
}
