/*
 * Makes pixels from PDF content by letting Qt's PDF renderer draw a temporary file with a single
 * page. RenderImage and RenderArea write the operators for that page and pass them to Render with
 * the object to paint. RenderArea first wraps its paint in a form, and clips it with operators.
 * CutPicture needs no PDF: it paints existing pixels through the clip. The transform of a
 * PdfPicture leads from the unit square to the page, with the top row of the image at y = 1.
 */
#include "Platform/Pdf/PdfPictures.h"

#include <QBuffer>
#include <QPainter>
#include <QPdfDocument>

#include <algorithm>
#include <cmath>

namespace Platform {

namespace {

constexpr double kPixelsPerPoint = 300 / 72.0;
constexpr double kLargestPicture = 4096;

QByteArray Numbers(std::initializer_list<double> numbers)
{
    QByteArray text;
    for (const double number : numbers)
        text += QByteArray::number(number, 'f', 6) + ' ';
    return text;
}

QPDFObjectHandle Rectangle(const QRectF& rect)
{
    return QPDFObjectHandle::newFromRectangle({rect.left(), rect.top(), rect.right(), rect.bottom()});
}

/// Renders a page whose content paints the object under the name /Painted.
QImage Render(QPDFObjectHandle object, const QByteArray& content, const QRectF& box, const QSize& size)
{
    QPDF single;
    single.emptyPDF();
    QPDFObjectHandle page = QPDFObjectHandle::parse("<</Type /Page /Resources <</XObject <<>>>> >>");
    // The copy brings along what the object refers to, such as masks or fonts. It must be an
    // indirect object of another file, which streams always are.
    page.getKey("/Resources").getKey("/XObject").replaceKey("/Painted", single.copyForeignObject(object));
    page.replaceKey("/MediaBox", Rectangle(box));
    page.replaceKey("/Contents", single.newStream(content.toStdString()));
    QPDFPageDocumentHelper(single).addPage(QPDFPageObjectHelper(single.makeIndirectObject(page)), false);

    // The document reads from the buffer while it renders, so the buffer is declared first and
    // outlives it.
    QBuffer file;
    file.setData(BytesOf(single));
    file.open(QIODevice::ReadOnly);
    QPdfDocument document;
    document.load(&file);
    return document.render(0, size);
}

/// Operators that clip to the path.
QByteArray ClipOperators(const QPainterPath& path)
{
    QByteArray text;
    // A curve has three elements: CurveTo and two of data. Their six numbers are collected before
    // one "c" follows, as PDF expects operands before the operator. Open subpaths need no closing,
    // since clipping closes them.
    for (int i = 0; i < path.elementCount(); ++i) {
        const QPainterPath::Element& element = path.elementAt(i);
        text += Numbers({element.x, element.y});
        if (element.isMoveTo())
            text += "m\n";
        else if (element.isLineTo())
            text += "l\n";
        else if (!element.isCurveTo() && !path.elementAt(i - 1).isCurveTo())
            text += "c\n"; // once for each curve, after its third point
    }
    return text + (path.fillRule() == Qt::OddEvenFill ? "W* n\n" : "W n\n");
}

} // namespace

QImage RenderImage(QPDFObjectHandle image, const Color& ink)
{
    // A missing size counts as 1. Each side is limited separately: 8192 × 1024 pixels become 4096
    // × 1024.
    const auto side = [&image](const char* key) {
        QPDFObjectHandle value = image.getDict().getKey(key);
        return value.isNumber() ? std::clamp(value.getNumericValue(), 1.0, kLargestPicture) : 1.0;
    };
    const QSize size(int(side("/Width")), int(side("/Height")));
    const QByteArray content = Numbers({ink.Red(), ink.Green(), ink.Blue()}) + "rg " +
                               Numbers({double(size.width()), 0, 0, double(size.height()), 0, 0}) +
                               "cm /Painted Do";
    return Render(image, content, QRectF(QPointF(), size), size);
}

std::optional<PdfPicture> RenderArea(QPDF& file, const QPainterPath& area, const PdfClip& clip,
                                     const PdfPaint& paint)
{
    const QTransform& toPage = paint.toPage;
    const QRectF seen = clip.Shown(area.boundingRect());
    if (seen.isEmpty() || !toPage.isInvertible())
        return std::nullopt;

    // Pattern coordinates relate to the initial space of the form that contains them.
    QPDFObjectHandle form = QPDFObjectHandle::newStream(&file, paint.operators.toStdString());
    form.getDict().replaceKey("/Type", QPDFObjectHandle::newName("/XObject"));
    form.getDict().replaceKey("/Subtype", QPDFObjectHandle::newName("/Form"));
    form.getDict().replaceKey("/Resources", paint.resources);
    // /BBox is in the coordinates of the form, before /Matrix applies. If the matrix rotates, the
    // box covers more than the visible part, and the clips cut it.
    form.getDict().replaceKey("/BBox", Rectangle(toPage.inverted().mapRect(seen)));
    form.getDict().replaceKey(
        "/Matrix", QPDFObjectHandle::newFromMatrix(QPDFObjectHandle::Matrix{
                       toPage.m11(), toPage.m12(), toPage.m21(), toPage.m22(), toPage.dx(), toPage.dy()}));
    const QByteArray clips = ClipOperators(area) + (clip.Path().isEmpty() ? "" : ClipOperators(clip.Path()));

    // An area of 100 × 50 points gets 417 × 208 pixels. One that is 2000 points wide is limited to
    // 4096 pixels, or 2.048 per point.
    const double detail = std::min(kPixelsPerPoint, kLargestPicture / std::max(seen.width(), seen.height()));
    const QSize size = (seen.size() * detail).toSize().expandedTo({1, 1});
    const QImage image = Render(form, clips + "/Painted Do", seen, size);
    if (image.isNull())
        return std::nullopt;
    return PdfPicture{image, QTransform(seen.width(), 0, 0, seen.height(), seen.left(), seen.top())};
}

std::optional<PdfPicture> CutPicture(const PdfPicture& picture, const PdfClip& clip)
{
    const QRectF unit(0, 0, 1, 1);
    if (clip.ShowsWhole(picture.place.mapRect(unit)))
        return picture;
    const QSizeF size = picture.image.size();
    // Pixel rows count downward, but the unit square has its origin at the bottom: row 0 is at y =
    // 1.
    const QTransform toUnit = QTransform(1 / size.width(), 0, 0, -1 / size.height(), 0, 1);
    const QTransform toPage = toUnit * picture.place;
    // Without an inverse, inverted() returns the identity, and the check below discards the
    // result.
    const QPainterPath shown = toPage.inverted().map(clip.Path());
    const QRect part = shown.boundingRect().toAlignedRect() & picture.image.rect();
    if (part.isEmpty() || !toPage.isInvertible())
        return std::nullopt;

    // Enlarges a picture with few pixels, so that the edge of the clip looks smooth.
    const QRectF onPage = toPage.mapRect(QRectF(part));
    const double pixels = std::max(part.width(), part.height());
    const double wanted =
        std::min(kPixelsPerPoint * std::max(onPage.width(), onPage.height()), kLargestPicture);
    // For example, 100 pixels shown 200 points wide want 833 pixels, so each becomes 9 × 9.
    const int detail = std::max(1, int(std::ceil(wanted / pixels)));
    QImage cut(part.size() * detail, QImage::Format_ARGB32_Premultiplied);
    cut.fill(Qt::transparent);
    QPainter painter(&cut);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.scale(detail, detail);
    // Now coordinates are pixels of the original image. The texture of the brush starts at their
    // origin, so it fits the path without a shift.
    painter.translate(-part.topLeft());
    painter.fillPath(shown, QBrush(picture.image));
    const QRectF place = toUnit.mapRect(QRectF(part));
    return PdfPicture{cut, QTransform(place.width(), 0, 0, place.height(), place.left(), place.top()) *
                               picture.place};
}

} // namespace Platform
