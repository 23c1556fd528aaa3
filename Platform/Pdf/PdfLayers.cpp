#include "Platform/Pdf/PdfLayers.h"

#include "Platform/Pdf/PdfPlaceholders.h"
#include "Platform/Pdf/Qpdf.h"

#include <cmath>
#include <exception>

namespace Platform {

namespace {

constexpr double kPointsInAnInch = 72;
const PdfPlaceholders kPlaceholders("stands for layer");

QByteArray Text(double number)
{
    return QByteArray::number(number, 'f', 9) + ' ';
}

/// Makes the image a transparency group, whose content is combined before it is painted.
void MakeGroup(QPDFObjectHandle& image, const QByteArray& operators, const PdfResource& resource)
{
    MakeForm(image, operators, resource);
    image.getDict().replaceKey("/Group", QPDFObjectHandle::parse("<</S /Transparency /I true>>"));
}

} // namespace

PdfSheet::PdfSheet(const QSizeF& size, int dotsInAnInch)
    : mSize(size * (kPointsInAnInch / dotsInAnInch)), mWriter(&mFile)
{
    mFile.open(QIODevice::WriteOnly);
    const QSizeF wholePoints(std::ceil(mSize.width()), std::ceil(mSize.height()));
    mWriter.setPageSize(
        QPageSize(wholePoints.expandedTo({1, 1}), QPageSize::Point, {}, QPageSize::ExactMatch));
    mWriter.setPageMargins({});
    mWriter.setResolution(dotsInAnInch);
    mPainter.begin(&mWriter);
    mPainter.setRenderHint(QPainter::LosslessImageRendering);
}

QByteArray PdfSheet::Finish()
{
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
    pictures.PutInto(file); // last, since layers contain pictures, too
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
        PutLayersInto(sheet);
        QPDFPageObjectHelper page = QPDFPageDocumentHelper(sheet).getAllPages().front();
        const double below = ToRect(page.getMediaBox()).height() - size.height();
        const QByteArray paint = Text(1 / size.width()) + "0 0 " + Text(1 / size.height()) + "0 " +
                                 Text(-below / size.height()) + "cm /Sheet Do";
        const QPDFObjectHandle content = file.copyForeignObject(page.getFormXObjectForPage());
        if (ink.IsNull())
            return MakeGroup(object, paint, {"/XObject", "/Sheet", content});

        QPDFObjectHandle shape = QPDFObjectHandle::newStream(&file);
        MakeGroup(shape, paint, {"/XObject", "/Sheet", content});
        QPDFObjectHandle state = QPDFObjectHandle::parse("<</SMask <</Type /Mask /S /Alpha>> >>");
        state.getKey("/SMask").replaceKey("/G", shape);
        MakeGroup(object,
                  "/Shape gs " + Text(ink.Red()) + Text(ink.Green()) + Text(ink.Blue()) + "rg 0 0 1 1 re f",
                  {"/ExtGState", "/Shape", state});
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
