#pragma once

#include "Platform/Color.h"
#include "Platform/Text/Font.h"

#include <QImage>
#include <QPainterPath>
#include <QTransform>

#include <variant>
#include <vector>

class QByteArray;

namespace Platform {

// The objects on a page of a PDF file, for importers. Coordinates are those of the page's boxes: in points, y
// upward.

struct PdfOutline
{
    QPainterPath path; ///< includes its fill rule
    Color fill;        ///< null for none; the same for the stroke
    Color stroke;
    double lineWidth = 1;
    Qt::PenCapStyle cap = Qt::FlatCap;
    Qt::PenJoinStyle join = Qt::MiterJoin;
    std::vector<double> dashes; ///< alternating lengths of dashes and gaps
};

struct PdfCaption
{
    QString text;
    Font font;
    Color color;
    QPointF start;    ///< the left end of the baseline
    double angle = 0; ///< radians, counter-clockwise
    bool isMirrored = false;
};

struct PdfPicture
{
    QImage image;
    QTransform place; ///< maps the unit square to the page; the image is upright in the unit square
};

using PdfElement = std::variant<PdfOutline, PdfCaption, PdfPicture>;

/// Reads the objects on the file's first page, in painting order and cut to their clips. Gradients and
/// patterns become pictures. If the page is damaged, or if isCancelled returns true, returns what has been
/// read until then. Maps can take a long time.
std::vector<PdfElement> ReadPdfContent(const QByteArray& pdf, bool (*isCancelled)() = nullptr);

} // namespace Platform
