#include "Platform/Pdf/PdfPage.h"

#include "Platform/Graphics/GraphicsContext.h"

#include <QBuffer>
#include <QImage>
#include <QPdfDocument>
#include <QPdfDocumentRenderOptions>

#include "Platform/Pdf/Qpdf.h"

#include <algorithm>
#include <cmath>
#include <exception>
#include <optional>
#include <string>

namespace Platform {

namespace {

struct PdfFile
{
    QByteArray data; // parsed in place
    QPDF pdf;
};

} // namespace

struct PdfPage::Page
{
    std::shared_ptr<PdfFile> file;
    QPDFPageObjectHelper object;
    QRectF mediaBox;
    QRectF cropBox;
    int rotation = 0;

    QBuffer alone; ///< the page as a file of its own
    QPdfDocument document;

    struct Rendering
    {
        QSize size; ///< of the page, of which this is a part
        QRect part;
        QImage image;
    };
    /// The newest first. Most repaints want the same again, and a preview is made at each save.
    std::vector<Rendering> renderings;

    Page(std::shared_ptr<PdfFile> from, const QPDFPageObjectHelper& page)
        : file(std::move(from)), object(page), mediaBox(ToRect(object.getMediaBox())),
          cropBox(ToRect(object.getCropBox()))
    {
        QPDFObjectHandle turn = object.getAttribute("/Rotate", false);
        if (turn.isNumber())
            rotation = ((int(std::fmod(turn.getNumericValue(), 360)) + 360) % 360) / 90 * 90;
    }

    void Load();
    const Rendering& Render(const QSize& size, const QRect& part);
    /// Of the whole page, about as fine. Null when there is none.
    const Rendering* Known(const QSize& size) const;
};

/// The renderer shows the crop box, turned. Without either entry it shows the media box as it is.
void PdfPage::Page::Load()
{
    if (alone.isOpen())
        return;
    QByteArray written;
    try {
        QPDF single;
        single.emptyPDF();
        QPDFPageDocumentHelper pages(single);
        pages.addPage(object, false);
        QPDFObjectHandle page = pages.getAllPages().front().getObjectHandle();
        for (const char* key : {"/CropBox", "/Rotate", "/UserUnit"})
            page.removeKey(key);
        written = BytesOf(single);
    } catch (const std::exception& error) {
        qWarning("A PDF page cannot be drawn: %s", error.what());
    }
    alone.setData(written);
    alone.open(QIODevice::ReadOnly);
    if (!written.isEmpty())
        document.load(&alone);
}

const PdfPage::Page::Rendering& PdfPage::Page::Render(const QSize& size, const QRect& part)
{
    constexpr std::size_t kMostKept = 3;
    constexpr double kMostPixelsKept = 16e6; // but for the newest
    const auto known = std::ranges::find_if(
        renderings, [&](const Rendering& each) { return each.size == size && each.part == part; });
    if (known != renderings.end()) {
        std::rotate(renderings.begin(), known, known + 1);
        return renderings.front();
    }
    Load();
    QPdfDocumentRenderOptions options;
    options.setScaledSize(size);
    // Qt takes right() − left(), one less than the width, for the size of the part.
    options.setScaledClipRect(part.adjusted(0, 0, 1, 1));
    renderings.insert(renderings.begin(), {size, part, document.render(0, part.size(), options)});

    double pixels = 0;
    const auto beyond = std::find_if(renderings.begin() + 1, renderings.end(), [&](const Rendering& each) {
        pixels += double(each.part.width()) * each.part.height();
        return pixels > kMostPixelsKept;
    });
    renderings.erase(beyond, renderings.end());
    renderings.resize(std::min(renderings.size(), kMostKept));
    return renderings.front();
}

const PdfPage::Page::Rendering* PdfPage::Page::Known(const QSize& size) const
{
    const auto known = std::ranges::find_if(renderings, [&size](const Rendering& each) {
        return each.part == QRect(QPoint(), each.size) && 2 * each.size.width() >= size.width() &&
               each.size.width() <= size.width();
    });
    return known == renderings.end() ? nullptr : &*known;
}

PdfPage::PdfPage(std::shared_ptr<Page> page) : mPage(std::move(page)) {}

std::vector<PdfPage> PdfPage::Read(const QByteArray& pdf)
{
    std::vector<PdfPage> result;
    try {
        const auto file = std::make_shared<PdfFile>();
        file->data = pdf;
        ReadAsShown(file->pdf, file->data);
        for (const QPDFPageObjectHelper& page : QPDFPageDocumentHelper(file->pdf).getAllPages())
            result.push_back(PdfPage(std::make_shared<Page>(file, page)));
    } catch (const std::exception& error) {
        qWarning("A PDF file cannot be read: %s", error.what());
        result.clear();
    }
    return result;
}

QRectF PdfPage::MediaBox() const
{
    return mPage->mediaBox;
}

QRectF PdfPage::CropBox() const
{
    return mPage->cropBox;
}

int PdfPage::Rotation() const
{
    return mPage->rotation;
}

QByteArray PdfPage::TurnedOver() const
{
    const double height = MediaBox().top() + MediaBox().bottom();
    const QRectF crop = CropBox();
    try {
        QPDF single;
        single.emptyPDF();
        QPDFPageDocumentHelper pages(single);
        pages.addPage(mPage->object, false);
        QPDFPageObjectHelper page = pages.getAllPages().front();
        const QByteArray matrix = "1 0 0 -1 0 " + QByteArray::number(height, 'f', 6) + " cm\n";
        page.addPageContents(single.newStream(matrix.toStdString()), true);
        page.getObjectHandle().replaceKey(
            "/CropBox", QPDFObjectHandle::newFromRectangle(
                            {crop.left(), height - crop.bottom(), crop.right(), height - crop.top()}));
        return BytesOf(single);
    } catch (const std::exception& error) {
        qWarning("A PDF page cannot be mirrored: %s", error.what());
        return {};
    }
}

void PdfPage::Draw(GraphicsContext& context) const
{
    const QRectF box = MediaBox();
    if (box.isEmpty() || !context.ToPixels().isInvertible())
        return;
    const double detail = context.PictureDetail(box);
    const QTransform toPixels = context.ToPixels() * QTransform::fromScale(detail, detail);

    // The page is rendered upright at the resolution of the device, and only the part of it that is seen.
    constexpr double kMostPixels = 32'000;
    const auto pixels = [&](double length, double x, double y) {
        return int(std::clamp(std::round(length * std::hypot(x, y)), 1.0, kMostPixels));
    };
    QSize size(pixels(box.width(), toPixels.m11(), toPixels.m12()),
               pixels(box.height(), toPixels.m21(), toPixels.m22()));
    if (size == QSize(1, 1))
        return; // it is only measured, or nothing of it could be told
    // Large pages take seconds, which a preview is not worth.
    if (const Page::Rendering* const known = detail < 1 ? mPage->Known(size) : nullptr)
        size = known->size;
    const QTransform toPage =
        QTransform::fromTranslate(-box.left(), -box.bottom()) *
        QTransform::fromScale(size.width() / box.width(), -size.height() / box.height());
    const QRect part = toPage.mapRect(context.ClipBounds() & box).toAlignedRect() & QRect(QPoint(), size);
    if (part.isEmpty())
        return;
    const QImage& image = mPage->Render(size, part).image;
    QRectF place = toPage.inverted().mapRect(QRectF(part));
    if (detail == 1 && toPixels.type() <= QTransform::TxScale) {
        // Pixel on pixel, or thin lines and small text would blur.
        const QPointF corner = toPixels.mapRect(place).topLeft();
        place = toPixels.inverted().mapRect(QRectF(corner.toPoint(), part.size()));
    }
    context.DrawImage(image, place);
}

} // namespace Platform
