#pragma once

#include "Platform/Color.h"
#include "Platform/Pdf/PdfOriginals.h"
#include "Platform/Pdf/PdfRenderings.h"

#include <QBuffer>
#include <QByteArray>
#include <QImage>
#include <QPainter>
#include <QPdfWriter>
#include <QSizeF>

#include <vector>

class QPDF;

namespace Platform {

/// A separate PDF page for objects that are painted as a group before they are put on another page.
class PdfSheet
{
public:
    /// The size is in dots.
    PdfSheet(const QSizeF& size, int dotsInAnInch);

    QPainter& Painter() { return mPainter; }
    /// Ends painting, and returns the page as a PDF file.
    QByteArray Finish();
    /// The used part of the page, in points from its upper left corner.
    QSizeF Size() const { return mSize; }

private:
    QSizeF mSize;
    QBuffer mFile;
    QPdfWriter mWriter;
    QPainter mPainter;
};

/// Groups that are translucent as a whole, or cast a sharp shadow. QPdfWriter would turn them into pixels.
/// This class keeps them as lines, text and pictures. It also keeps pictures and PDF pages with the data of
/// their files.
class PdfLayers
{
public:
    PdfOriginals pictures;

    bool AreNone() const { return mLayers.empty() && mPages.empty() && pictures.AreNone(); }
    /// Returns a placeholder image, to be painted in place of the sheet with the opacity of the whole group.
    /// With `ink`, only the shape of the sheet is painted, in that color.
    QImage StandInFor(const QByteArray& sheet, const QSizeF& size, const Color& ink = {});
    /// Returns the placeholder to paint for the whole page, always the same one. Null if the page is damaged,
    /// since the file could not be written with it.
    QImage StandInFor(const PdfPageFile& page);
    /// Replaces all placeholders. Throws the exceptions of qpdf.
    void PutInto(QPDF& file) const;
    /// Returns the file with everything in place. If that fails, logs the reason and returns an empty array.
    QByteArray AppliedTo(const QByteArray& pdf) const;

private:
    void PutLayersInto(QPDF& file) const;
    void PutPagesInto(QPDF& file) const;

    struct Layer
    {
        QByteArray sheet;
        QSizeF size;
        Color ink; ///< null to paint the sheet itself
    };
    std::vector<Layer> mLayers;

    struct Page
    {
        PdfPageFile file;
        QImage standIn;
    };
    std::vector<Page> mPages;
};

} // namespace Platform
