#pragma once

#include "Platform/Color.h"
#include "Platform/Pdf/PdfClip.h"
#include "Platform/Pdf/PdfContent.h"
#include "Platform/Pdf/Qpdf.h"

#include <optional>

namespace Platform {

// Renders content of a page that can't be imported as outlines or text.

/// Renders one image of the file, with its masks and in any color space. An image mask is painted in `ink`.
QImage RenderImage(QPDFObjectHandle image, const Color& ink);

/// What fills an area if not a color: operators that paint everywhere.
struct PdfPaint
{
    QByteArray operators;
    QPDFObjectHandle resources; ///< the resources that the operators use
    QTransform toPage;
};

/// Renders the part of the area inside the clip, filled with the paint. Returns nothing if nothing is
/// visible.
std::optional<PdfPicture> RenderArea(QPDF& file, const QPainterPath& area, const PdfClip& clip,
                                     const PdfPaint& paint);

/// The part of the picture inside the clip.
std::optional<PdfPicture> CutPicture(const PdfPicture& picture, const PdfClip& clip);

} // namespace Platform
