#pragma once

#include "Platform/Color.h"

#include <QBuffer>
#include <QByteArray>
#include <QImage>
#include <QPainter>
#include <QPdfWriter>
#include <QSizeF>

#include <vector>

class QPDF;

namespace Platform {

/// A page of its own for what is put together before it comes onto another one.
class PdfSheet
{
public:
    /// In dots.
    PdfSheet(const QSizeF& size, int dotsInAnInch);

    QPainter& Painter() { return mPainter; }
    /// Ends painting.
    QByteArray Finish();
    /// The part of the page that is meant, in points from its upper left corner.
    QSizeF Size() const { return mSize; }

private:
    QSizeF mSize;
    QBuffer mFile;
    QPdfWriter mWriter;
    QPainter mPainter;
};

/// Things that are translucent as a whole, or cast a sharp shadow. Qt's writer takes them as pixels only;
/// with these they stay lines, text and pictures when the file is written.
class PdfLayers
{
public:
    bool AreNone() const { return mLayers.empty(); }
    /// To be drawn where the sheet belongs, with the opacity of all. With an ink it is the shape alone, in
    /// that colour.
    QImage StandInFor(const QByteArray& sheet, const QSizeF& size, const Color& ink = {});
    /// In place of their stand-ins. Throws what qpdf throws.
    void PutInto(QPDF& file) const;
    /// The file with them. Empty, and the reason logged, when that fails.
    QByteArray AppliedTo(const QByteArray& pdf) const;

private:
    struct Layer
    {
        QByteArray sheet;
        QSizeF size;
        Color ink; ///< null for the sheet itself
    };
    std::vector<Layer> mLayers;
};

} // namespace Platform
