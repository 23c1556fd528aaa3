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

// What a page of a PDF file is painted from, for programs that take it apart. Places are those of the page's
// boxes: in points, y upwards.

struct PdfOutline
{
    QPainterPath path; ///< with its fill rule
    Color fill;        ///< null for none, as the stroke
    Color stroke;
    double lineWidth = 1;
    Qt::PenCapStyle cap = Qt::FlatCap;
    Qt::PenJoinStyle join = Qt::MiterJoin;
    std::vector<double> dashes; ///< lengths of dashes and gaps in turn
};

struct PdfCaption
{
    QString text;
    Font font;
    Color color;
    QPointF start;    ///< the left end of the baseline
    double angle = 0; ///< radians, counter-clockwise
};

struct PdfPicture
{
    QImage image;
    QTransform place; ///< from the unit square, in which the image stands upright
};

using PdfElement = std::variant<PdfOutline, PdfCaption, PdfPicture>;

/// The content of a file's first page, in the order in which it is painted and as far as the clips show it.
/// Gradients and patterns are pictures. Of a damaged page there is what could be read; so there is once the
/// reading is cancelled, which takes its time for maps.
std::vector<PdfElement> ReadPdfContent(const QByteArray& pdf, bool (*isCancelled)() = nullptr);

} // namespace Platform
