/*
 * Reads the pages of a PDF file, and draws each either by handing it to the context as a PDF page
 * or by painting a rendering of its visible part. Read parses the file once and shares it among
 * its pages; a page becomes a file of its own when Draw first needs it. The innermost PdfStandIns
 * object, if there is one, makes Draw use what is cached and collects the areas that were drawn
 * that way. Without one, Draw asks for the sharp rendering directly.
 */
#include "Platform/Pdf/PdfPage.h"

#include "Platform/Graphics/GraphicsContext.h"
#include "Platform/Pdf/PdfHiddenLayers.h"
#include "Platform/Pdf/PdfRenderings.h"
#include "Platform/Pdf/Qpdf.h"

#include <QCryptographicHash>

#include <algorithm>
#include <cmath>
#include <exception>
#include <optional>
#include <string>
#include <utility>

namespace Platform {

namespace {

PdfStandIns* sStandIns = nullptr; ///< the innermost one

// Shared by all pages read from one file. It must live as long as any of them, since their objects
// refer to `pdf`.
struct PdfFile
{
    QByteArray data; // must outlive `pdf`, which does not copy it
    QPDF pdf;
    bool hidesLayers = false; ///< whether one of its layers is switched off
};

/// Makes the page a file of its own, where the same layers are hidden.
QPDFPageObjectHelper CopyInto(QPDF& single, const QPDFPageObjectHelper& page, PdfFile& from)
{
    single.emptyPDF();
    QPDFPageDocumentHelper pages(single);
    pages.addPage(page, false);
    // Whether a layer is on is recorded in the catalog, which does not come along with a page.
    if (from.hidesLayers) {
        const QPDFObjectHandle layers = from.pdf.getRoot().getKey("/OCProperties");
        // qpdf copies only indirect objects from another file, so the entry is made one first.
        // Layers already copied with the page are reused, so the page and the catalog refer to the
        // same ones.
        single.getRoot().replaceKey("/OCProperties",
                                    single.copyForeignObject(from.pdf.makeIndirectObject(layers)));
    }
    return pages.getAllPages().front();
}

} // namespace

struct PdfPage::Page
{
    // Declared before `object`, so that it is destroyed after it.
    std::shared_ptr<PdfFile> file;
    std::size_t number;
    QPDFPageObjectHelper object;
    QRectF mediaBox;
    QRectF cropBox;
    int rotation = 0;

    Page(std::shared_ptr<PdfFile> from, std::size_t place, const QPDFPageObjectHelper& page)
        : file(std::move(from)), number(place), object(page), mediaBox(ToRect(object.getMediaBox())),
          cropBox(ToRect(object.getCropBox()))
    {
        // The rotation can be inherited from the page tree, so reading the page's own dictionary
        // would not be enough.
        QPDFObjectHandle turn = object.getAttribute("/Rotate", false);
        // Brings any number to 0, 90, 180 or 270: -90 becomes 270, 450 becomes 90, and 100 is cut
        // to 90. Taking the remainder first keeps the conversion to int in range.
        if (turn.isNumber())
            rotation = ((int(std::fmod(turn.getNumericValue(), 360)) + 360) % 360) / 90 * 90;
    }

    /// The page as a file of its own, for the renderer.
    const PdfPageFile& Alone();

private:
    // Set on the first call to Alone, even if that fails. The data is empty then, and the attempt
    // is not repeated.
    std::optional<PdfPageFile> mAlone;
};

/// The renderer shows the crop box and applies the rotation. Without these entries it shows the whole media
/// box unrotated.
const PdfPageFile& PdfPage::Page::Alone()
{
    if (mAlone)
        return *mAlone;
    mAlone.emplace();
    // Depends only on the file's bytes and the page's place, so the same page gets the same name
    // when the file is read again. PdfLayers finds pages it already knows by this name.
    mAlone->name =
        QCryptographicHash::hash(file->data, QCryptographicHash::Sha1) + QByteArray::number(number);
    try {
        QPDF single;
        QPDFObjectHandle page = CopyInto(single, object, *file).getObjectHandle();
        for (const char* key : {"/CropBox", "/TrimBox", "/Rotate", "/UserUnit"})
            page.removeKey(key);
        mAlone->data = BytesOf(single);
    } catch (const std::exception& error) {
        qWarning("A PDF page cannot be drawn: %s", error.what());
    }
    return *mAlone;
}

PdfPage::PdfPage(std::shared_ptr<Page> page) : mPage(std::move(page)) {}

std::vector<PdfPage> PdfPage::Read(const QByteArray& pdf)
{
    std::vector<PdfPage> result;
    try {
        const auto file = std::make_shared<PdfFile>();
        // Must be stored before parsing, since `pdf` keeps reading from these bytes.
        file->data = pdf;
        ReadAsShown(file->pdf, file->data);
        file->hidesLayers = !PdfHiddenLayers(file->pdf).AreNone();
        for (const QPDFPageObjectHelper& page : QPDFPageDocumentHelper(file->pdf).getAllPages())
            result.push_back(PdfPage(std::make_shared<Page>(file, result.size(), page)));
    } catch (const std::exception& error) {
        qWarning("A PDF file cannot be read: %s", error.what());
        // Drops the pages read before the failure, so that callers never get an incomplete list.
        result.clear();
    }
    return result;
}

bool PdfPage::NeedsPassword(const QByteArray& pdf)
{
    try {
        QPDF file;
        file.setSuppressWarnings(true);
        // No password is given, so a file that demands one fails with the error code checked
        // below. Other damage counts as not needing a password.
        file.processMemoryFile("PDF", pdf.constData(), size_t(pdf.size()));
    } catch (const QPDFExc& problem) {
        return problem.getErrorCode() == qpdf_e_password;
    } catch (const std::exception&) {
    }
    return false;
}

QRectF PdfPage::MediaBox() const
{
    return mPage->mediaBox;
}

QRectF PdfPage::CropBox() const
{
    return mPage->cropBox;
}

double PdfPage::Unit() const
{
    QPDFObjectHandle unit = mPage->object.getAttribute("/UserUnit", false);
    // Zero, negative and non-numeric units count as 1, so callers can divide by the result.
    return unit.isNumber() && unit.getNumericValue() > 0 ? unit.getNumericValue() : 1;
}

int PdfPage::Rotation() const
{
    return mPage->rotation;
}

QByteArray PdfPage::TurnedOver() const
{
    // The sum of both edges, not the height of the box: y becomes sum - y, which maps the box onto
    // itself. For a box from 10 to 110 the sum is 120, and 10 and 110 change places.
    const double height = MediaBox().top() + MediaBox().bottom();
    const QRectF crop = CropBox();
    try {
        QPDF single;
        QPDFPageObjectHelper page = CopyInto(single, mPage->object, *mPage->file);
        const QByteArray matrix = "1 0 0 -1 0 " + QByteArray::number(height, 'f', 6) + " cm\n";
        // Put before the existing content, so that the matrix applies to all of it.
        page.addPageContents(single.newStream(matrix.toStdString()), true);
        // The crop box has to be mirrored, too. With a sum of 120, a crop box from 20 to 50 moves
        // to 70 to 100.
        page.getObjectHandle().replaceKey(
            "/CropBox", QPDFObjectHandle::newFromRectangle(
                            {crop.left(), height - crop.bottom(), crop.right(), height - crop.top()}));
        return BytesOf(single);
    } catch (const std::exception& error) {
        qWarning("A PDF page cannot be mirrored: %s", error.what());
        return {};
    }
}

namespace {

/// Maps the box in user space to the pixels of a rendering of this size.
QTransform ToPage(const QRectF& box, const QSize& size)
{
    // User space has y upward, so bottom() is the upper edge and becomes row 0. For a box of 200
    // by 100 at the origin and a size of 400 by 200, (50, 75) goes to pixel (100, 50).
    return QTransform::fromTranslate(-box.left(), -box.bottom()) *
           QTransform::fromScale(size.width() / box.width(), -size.height() / box.height());
}

QRect PartOfPage(const QRectF& seen, const QRectF& box, const QSize& size)
{
    // Rounds outward, so that partly visible pixels are included, then cuts off what lies outside
    // the rendering.
    return ToPage(box, size).mapRect(seen).toAlignedRect() & QRect(QPoint(), size);
}

void DrawRendering(GraphicsContext& context, const PdfRendering& rendering, const QSize& size,
                   const QRectF& box, const QRectF& seen)
{
    // Counted in the rendering's own pixels, since a cached one can differ in size from what was
    // asked for.
    const QRect part = PartOfPage(seen, box, rendering.size) & rendering.part;
    if (part.isEmpty())
        return;
    QImage image = rendering.image;
    if (part != rendering.part)
        image = image.copy(part.translated(-rendering.part.topLeft()));
    // QPainter would drop thin lines when scaling down.
    if (const double shrink = double(size.width()) / rendering.size.width(); shrink < 1)
        image = image.scaled((image.size() * shrink).expandedTo({1, 1}), Qt::IgnoreAspectRatio,
                             Qt::SmoothTransformation);
    // A scaled image still covers the same area, so the target is computed from the unscaled part.
    context.DrawImage(image, ToPage(box, rendering.size).inverted().mapRect(QRectF(part)));
}

void DrawUnknown(GraphicsContext& context, const QRectF& seen)
{
    context.Save();
    context.SetFillPaint(Colors::Gray.WithAlpha(0.15));
    context.AddRect(seen);
    context.DrawPath(PathMode::Fill);
    context.Restore();
}

} // namespace

void PdfPage::Draw(GraphicsContext& context) const
{
    QRectF box = MediaBox();
    if (box.isEmpty() || !context.ToPixels().isInvertible())
        return;
    const double detail = context.PictureDetail(box);
    const QTransform toPixels = context.ToPixels() * QTransform::fromScale(detail, detail);

    // Renders the page upright at the resolution of the device, and only its visible part.
    constexpr double kMostPixels = 1e6;
    // The length of the transformed axis is right for rotated pages, too: with a quarter turn at
    // scale 2, m11 is 0 and m12 is 2, so 100 units give 200 pixels. The limits keep the conversion
    // to int in range.
    const auto pixels = [&](double length, double x, double y) {
        return int(std::clamp(std::round(length * std::hypot(x, y)), 1.0, kMostPixels));
    };
    const QSize size(pixels(box.width(), toPixels.m11(), toPixels.m12()),
                     pixels(box.height(), toPixels.m21(), toPixels.m22()));
    if (size == QSize(1, 1))
        return; // either PictureDetail only counts pictures, or the page is too small to show anything
    const QRectF place = toPixels.mapRect(box);
    if (detail == 1 && toPixels.type() <= QTransform::TxScale &&
        std::max(place.width(), place.height()) <= kMostPixels) {
        // Aligned to pixels, since thin lines and small text would blur otherwise.
        const QPointF corner(std::round(place.left()), std::round(place.top()));
        // A page placed from 10.4 to 210.7 now covers 10 to 210, so that rendered and device
        // pixels coincide. Everything below must use this adjusted box.
        box = toPixels.inverted().mapRect(QRectF(corner, size));
    }
    const QRectF seen = context.ClipBounds() & box;
    const QRect part = PartOfPage(seen, box, size);
    if (part.isEmpty())
        return;

    const PdfPageFile& file = mPage->Alone();
    // PdfLayers copies a page without the catalog that switches its layers off, so files that hide
    // layers are always rendered.
    if (file.data.isEmpty() || (!mPage->file->hidesLayers && context.DrawPage(file, MediaBox())))
        return;
    PdfRendering rendering;
    if (sStandIns) {
        const bool isWanted = sStandIns->mWish == PdfStandIns::Wish::Sharp;
        if (isWanted)
            rendering = SharpRenderingSoon(file, size, part);
        if (rendering.image.isNull()) {
            rendering = KnownRendering(file, size, part);
            // When a sharp rendering is wanted but not there yet, the area is noted whatever
            // replaces it. Otherwise it is noted only if the cached rendering is partial or too
            // small.
            if (isWanted || !rendering.IsWhole() || rendering.size.width() < size.width())
                sStandIns->mArea |= context.CTM().mapRect(seen);
        }
    } else {
        rendering = SharpRendering(file, size, part);
    }

    if (!rendering.image.isNull())
        DrawRendering(context, rendering, size, box, seen);
    else if (sStandIns)
        DrawUnknown(context, seen);
}

// Objects of this class form a stack through mOuter, so they must be destroyed in the reverse
// order of their creation.
PdfStandIns::PdfStandIns(Wish wish) : mWish(wish), mOuter(std::exchange(sStandIns, this)) {}

PdfStandIns::~PdfStandIns()
{
    sStandIns = mOuter;
}

} // namespace Platform
