#pragma once

#include "Platform/Color.h"
#include "Platform/Pdf/PdfClip.h"
#include "Platform/Pdf/PdfContent.h"
#include "Platform/Pdf/Qpdf.h"

#include <optional>

namespace Platform {

// Pictures of what a page paints and no other element can hold.

/// One image of the file, with its masks and whatever colours it has. A mask is painted in the ink.
QImage RenderImage(QPDFObjectHandle image, const Color& ink);

/// What areas are filled with that is no colour: operators that paint everywhere.
struct PdfPaint
{
    QByteArray operators;
    QPDFObjectHandle resources; ///< what the operators name
    QTransform toPage;
};

/// The area of the page as the paint fills it. None where nothing is to be seen.
std::optional<PdfPicture> RenderArea(QPDF& file, const QPainterPath& area, const PdfClip& clip,
                                     const PdfPaint& paint);

/// What is left of the picture.
std::optional<PdfPicture> CutPicture(const PdfPicture& picture, const PdfClip& clip);

} // namespace Platform
