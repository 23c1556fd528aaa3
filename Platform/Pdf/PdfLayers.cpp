/*
 * Collects groups and whole PDF pages while a document is painted, hands out placeholder images
 * for them, and swaps these for vector forms in the finished file. The number in a placeholder is
 * an index into mLayers or mPages, so entries are only ever appended. PdfSheet records a group as
 * a small PDF file, whose bytes can then be registered as a layer. PutInto does the replacement in
 * a fixed order, and AppliedTo wraps it for a file given as bytes.
 */
#include "Platform/Pdf/PdfLayers.h"

#include "Platform/Pdf/PdfPlaceholders.h"
#include "Platform/Pdf/PdfText.h"
#include "Platform/Pdf/Qpdf.h"

#include <qpdf/Pl_Discard.hh>

#include <algorithm>
#include <cmath>
#include <exception>

namespace Platform {

namespace {

constexpr double kPointsInAnInch = 72;
const PdfPlaceholders kPlaceholders("stands for layer"), kPagePlaceholders("stands for page.");

/// The pen and colors with which every page starts. A form would start with those of the drawing around it.
const QByteArray kFirstLook = "0 g 0 G 1 w 0 J 0 j 10 M [] 0 d ";

QByteArray Text(double number)
{
    // Fixed notation, since PDF syntax has no exponents.
    return QByteArray::number(number, 'f', 9) + ' ';
}

/// Operators that fit this area of a page into the unit square.
QByteArray PaintArea(const QRectF& area)
{
    // An image fills the unit square, so the form that replaces it must do the same. An area 200
    // wide and 100 high that starts at (0, 50) gives the matrix 0.005 0 0 0.01 0 -0.5, which takes
    // (200, 150) to (1, 1).
    return Text(1 / area.width()) + "0 0 " + Text(1 / area.height()) + Text(-area.left() / area.width()) +
           Text(-area.top() / area.height()) + "cm /Sheet Do";
}

/// Makes the image a transparency group, whose content is combined before it is painted.
void MakeGroup(QPDFObjectHandle& image, const QByteArray& operators, const PdfResource& resource)
{
    MakeForm(image, operators, resource);
    image.getDict().replaceKey("/Group", QPDFObjectHandle::parse("<</S /Transparency /I true>>"));
}

/// If the content of a page can't be decoded, no file can be written that contains it.
bool IsIntact(const QByteArray& page)
{
    try {
        QPDF file;
        file.setSuppressWarnings(true);
        file.processMemoryFile("page", page.constData(), size_t(page.size()));
        Pl_Discard nothing;
        // Decodes the content only to see whether that throws; the output is dropped.
        QPDFPageDocumentHelper(file).getAllPages().front().pipeContents(&nothing);
        return true;
    } catch (const std::exception&) {
        return false;
    }
}

} // namespace

PdfSheet::PdfSheet(const QSizeF& size, int dotsInAnInch)
    : mSize(size * (kPointsInAnInch / dotsInAnInch)), mWriter(&mFile)
{
    mFile.open(QIODevice::WriteOnly);
    const QSizeF wholePoints(std::ceil(mSize.width()), std::ceil(mSize.height()));
    // The page is rounded up, while mSize stays exact: 100.4 by 50 points get a page of 101 by 50.
    // An empty size would not make a valid page, hence the minimum of one point.
    mWriter.setPageSize(
        QPageSize(wholePoints.expandedTo({1, 1}), QPageSize::Point, {}, QPageSize::ExactMatch));
    mWriter.setPageMargins({});
    mWriter.setResolution(dotsInAnInch);
    mPainter.begin(&mWriter);
    mPainter.setRenderHint(QPainter::LosslessImageRendering);
}

QByteArray PdfSheet::Finish()
{
    // Ending the painter completes the PDF file in the buffer, so the data must not be read
    // before. A second call just returns the same bytes.
    if (mPainter.isActive())
        mPainter.end();
    return mFile.data();
}

QImage PdfLayers::StandInFor(const QByteArray& sheet, const QSizeF& size, const Color& ink)
{
    mLayers.push_back({sheet, size, ink});
    return kPlaceholders.For(mLayers.size() - 1);
}

void PdfLayers::PutInto(QPDF& file) const
{
    PutLayersInto(file);
    MendTextTables(file);
    pictures.PutInto(file); // after the layers, which contain pictures, too
    PutPagesInto(file);     // last, since placeholders are searched among all images
}

void PdfLayers::PutLayersInto(QPDF& file) const
{
    if (mLayers.empty())
        return;
    kPlaceholders.ForEach(file, [&](QPDFObjectHandle& object, size_t number) {
        const auto& [data, size, ink] = mLayers.at(number);
        QPDF sheet;
        sheet.setImmediateCopyFrom(true); // `sheet` is destroyed before the file is written
        sheet.processMemoryFile("layer", data.constData(), size_t(data.size()));
        // A sheet can contain placeholders of other layers. Their numbers are lower than its own,
        // because a sheet is finished before it gets a number, so the recursion ends.
        PutLayersInto(sheet);
        QPDFPageObjectHelper page = QPDFPageDocumentHelper(sheet).getAllPages().front();
        // The sheet is painted from the upper edge of a page that was rounded up, which leaves an
        // unused strip at the bottom. With a page height of 101 and a size of 100.4, the area
        // starts at 0.6.
        const double below = ToRect(page.getMediaBox()).height() - size.height();
        const QByteArray paint = PaintArea(QRectF(QPointF(0, below), size));
        const QPDFObjectHandle content = file.copyForeignObject(page.getFormXObjectForPage());
        if (ink.IsNull())
            return MakeGroup(object, paint, {"/XObject", "/Sheet", content});

        // With ink, the opacity of the sheet becomes a soft mask, and a unit square filled with
        // the ink is painted through it. The sheet's own colors have no effect.
        QPDFObjectHandle shape = QPDFObjectHandle::newStream(&file);
        MakeGroup(shape, paint, {"/XObject", "/Sheet", content});
        QPDFObjectHandle state = QPDFObjectHandle::parse("<</SMask <</Type /Mask /S /Alpha>> >>");
        state.getKey("/SMask").replaceKey("/G", shape);
        MakeGroup(object,
                  "/Shape gs " + Text(ink.Red()) + Text(ink.Green()) + Text(ink.Blue()) + "rg 0 0 1 1 re f",
                  {"/ExtGState", "/Shape", state});
    });
}

QImage PdfLayers::StandInFor(const PdfPageFile& page)
{
    const auto known = std::ranges::find(mPages, page.name, [](const Page& each) { return each.file.name; });
    if (known != mPages.end())
        return known->standIn;
    // A null image is stored as well, so a damaged page is checked just once. No placeholder
    // carries its number then, but the entry keeps the later indices right.
    const QImage standIn = IsIntact(page.data) ? kPagePlaceholders.For(mPages.size()) : QImage();
    return mPages.emplace_back(page, standIn).standIn;
}

void PdfLayers::PutPagesInto(QPDF& file) const
{
    if (mPages.empty())
        return;
    kPagePlaceholders.ForEach(file, [&](QPDFObjectHandle& image, size_t number) {
        const QByteArray& data = mPages.at(number).file.data;
        QPDF single;
        // `single` is gone when this call returns, but the copied streams are still needed when
        // `file` is written.
        single.setImmediateCopyFrom(true);
        single.processMemoryFile("page", data.constData(), size_t(data.size()));
        QPDFPageObjectHelper page = QPDFPageDocumentHelper(single).getAllPages().front();
        MakeGroup(image, kFirstLook + PaintArea(ToRect(page.getMediaBox())),
                  {"/XObject", "/Sheet", file.copyForeignObject(page.getFormXObjectForPage())});
    });
}

QByteArray PdfLayers::AppliedTo(const QByteArray& pdf) const
{
    try {
        QPDF file;
        file.processMemoryFile("printed", pdf.constData(), size_t(pdf.size()));
        PutInto(file);
        return BytesOf(file);
    } catch (const std::exception& error) {
        qWarning("The layers of a PDF file cannot be written: %s", error.what());
        return {};
    }
}

} // namespace Platform
