#include "Tessagramdb/Files/DrawingPreview.h"

#include "Platform/Graphics/GraphicsContext.h"
#include "Platform/Graphics/PicturesInView.h"
#include "Platform/Pdf/PdfPage.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBImpl.h"
#include "Tessagramdb/Drawing/OtherDrawers.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Text/TGText.h"

#include <QBuffer>
#include <QPainter>
#include <QPdfWriter>
#include <QScopedValueRollback>

#include <algorithm>
#include <cmath>
#include <limits>

namespace {

void ExtractTextStrings(const TGObject& object, QString& text)
{
    const auto extractFrom = [&text](const TGObjectList& list) {
        TGListIterator objects(list, false, &TGObject::VisibleObjectTest);
        while (objects.Next())
            ExtractTextStrings(*objects.Object(), text);
    };
    switch (object.ObjectType()) {
    case TGObjectType::kAdvText:
        if (const TGTextDataRef data = object.TextData(); data && !data->GetText().isEmpty())
            text += u' ' + data->GetText();
        break;
    case TGObjectType::user:
        extractFrom(object.SymList());
        break;
    case TGObjectType::grp:
    case TGObjectType::xtnlGrp:
        extractFrom(object.GroupList());
        break;
    default:
        break;
    }
}

/// With more objects or pictures than these, outlines would make files large and saving slow, and could not
/// be told apart.
constexpr unsigned long kMostOutlines = 5'000;
constexpr int kMostPictures = 200;
constexpr double kLongerSide = 2000; // pixels, of the picture that replaces them
/// The limit for all images, layers and shadows of a preview together.
constexpr double kPixelBudget = 3e6;

using Platform::GraphicsContext;
using Platform::PdfStandIns;

/// Draws the sheet. `limit` is the largest number of pixels per point in any picture.
GraphicsContext::PictureTally DrawSheet(TGPtr<TGDB> db, GraphicsContext& context, bool wysiwyg, double limit)
{
    context.LimitPictures(limit);
    const auto env = TGStrokeworks::Create(&context, 1, wysiwyg, db->MinimumThinLine());
    const TGRect area(context.ClipBounds());
    // With an area, DrawDB uses all cores. This is only possible when painting on an image.
    db->DrawDB(env.get(), context.ImageSize().isEmpty() ? nullptr : &area);
    return context.Pictures();
}

/// Paints a part of the image, with exactly the pixels that it has when the whole image is painted. With
/// `unsharp`, does not wait for PDF pages, and returns the area where they are not as sharp as possible.
GraphicsContext::PictureTally PaintPart(const QRect& part, QImage& image, TGPtr<TGDB> db,
                                        double pixelsPerPoint, double limit, TGRect* unsharp = nullptr)
{
    if (image.isNull())
        return {};
    QPainter(&image).fillRect(part, Qt::white);
    image.setDevicePixelRatio(pixelsPerPoint);
    const auto reset = qScopeGuard([&] { image.setDevicePixelRatio(1); });
    GraphicsContext context(&image, GraphicsContext::Axis::Down);
    context.ClipToRect({QPointF(part.topLeft()) / pixelsPerPoint, QSizeF(part.size()) / pixelsPerPoint});
    const Platform::PicturesInView pictures{std::size_t(&image)};
    if (!unsharp)
        return DrawSheet(db, context, true, limit);
    const PdfStandIns standIns(PdfStandIns::Wish::None);
    const GraphicsContext::PictureTally tally = DrawSheet(db, context, true, limit);
    *unsharp |= context.CTM().inverted().mapRect(standIns.Area());
    return tally;
}

/// Returns the limit for the pictures of a preview at which all of them together keep to the budget.
double LimitFor(const GraphicsContext::PictureTally& pictures, double finest)
{
    return std::min(finest, std::sqrt(kPixelBudget / pictures.area));
}

QSize SizeInPixels(TGPtr<TGDB> db, double pixelsPerPoint)
{
    const TGPoint size = db->DrawingSize();
    return (QSizeF(size.h, size.v) * pixelsPerPoint).toSize().expandedTo({1, 1});
}

QImage SheetPicture(TGPtr<TGDB> db, double pixelsPerPoint, double limit)
{
    QImage image(SizeInPixels(db, pixelsPerPoint), QImage::Format_RGB32);
    PaintPart(image.rect(), image, db, pixelsPerPoint, limit);
    return image;
}

/// Paints only what has changed since the last call.
const QImage& PictureOfMany(TGPtr<TGDB> db, double pixelsPerPoint)
{
    PreviewPicture& kept = db->Impl()->previewPicture;
    const QSize size = SizeInPixels(db, pixelsPerPoint);
    if (kept.image.size() != size || kept.pixelsPerPoint != pixelsPerPoint) {
        kept.image = QImage(size, QImage::Format_RGB32);
        kept.pixelsPerPoint = pixelsPerPoint;
        const auto pictures = PaintPart(kept.image.rect(), kept.image, db, pixelsPerPoint, 0);
        kept.pictureLimit = LimitFor(pictures, pixelsPerPoint);
        kept.stale = pictures.count > 0 ? kept.image.rect() : QRect();
    }
    constexpr int kMostParts = 16;
    if (kept.stale.rectCount() > kMostParts)
        kept.stale = kept.stale.boundingRect();
    TGRect unsharp;
    for (const QRect& part : kept.stale)
        PaintPart(part, kept.image, db, pixelsPerPoint, kept.pictureLimit, &unsharp);
    kept.stale = {};
    kept.Invalidate(unsharp); // the pages may be ready the next time
    return kept.image;
}

template <typename Content>
QByteArray Page(const TGPoint& size, Content draw)
{
    QByteArray pdf;
    QBuffer buffer(&pdf);
    buffer.open(QIODevice::WriteOnly);
    QPdfWriter writer(&buffer);
    writer.setPageSize(QPageSize(QSizeF(size.h, size.v), QPageSize::Point, {}, QPageSize::ExactMatch));
    writer.setPageMargins({});
    draw(writer);
    return pdf;
}

} // namespace

QImage DrawingPicture(TGPtr<TGDB> db, double pixelsPerPoint)
{
    return SheetPicture(db, pixelsPerPoint, std::numeric_limits<double>::infinity());
}

QByteArray DrawingPreview(TGPtr<TGDB> db)
{
    const TGPoint size = db->DrawingSize();
    if (!TGUserDefaults::SaveDrawingPreview() || !(size.h >= 1 && size.v >= 1))
        return {};
    const QScopedValueRollback background(db->Impl()->useCustomBackgroundColor, true);
    const QScopedValueRollback zoom(db->Impl()->zoom, 1.0);
    const QScopedValueRollback hiddenToo(TGObject::kOverrideHiddenHatchSetting, true);
    const PdfStandIns standIns(PdfStandIns::Wish::None); // saving never waits for a PDF page

    const double finest = kLongerSide / std::max(size.h, size.v);
    const auto pageWith = [&](const QImage& picture) {
        return Page(size, [&](QPdfWriter& page) {
            QPainter painter(&page);
            painter.drawImage(QRectF(painter.viewport()), picture);
        });
    };
    if (db->CountWindow() > kMostOutlines) {
        const QScopedValueRollback pixels(gPreviewPixels, finest);
        return pageWith(PictureOfMany(db, finest));
    }

    // The possible resolution depends on all pictures, so they are only measured the first time, and not
    // drawn. It seldom changes between two saves. Most drawings have no pictures, and are then finished.
    PreviewPicture& kept = db->Impl()->previewPicture;
    kept.image = {};
    GraphicsContext::PictureTally pictures;
    const auto outlines = [&] {
        return Page(size, [&](QPdfWriter& page) {
            GraphicsContext context(&page, GraphicsContext::Axis::Down);
            pictures = DrawSheet(db, context, db->WYSIWYG(), kept.pictureLimit);
        });
    };
    const QByteArray preview = outlines();
    if (pictures.count == 0)
        return preview;
    const double limit = LimitFor(pictures, finest);
    const bool areMany = pictures.count > kMostPictures;
    const double before = std::exchange(kept.pictureLimit, areMany ? 0 : limit);
    if (areMany)
        return pageWith(SheetPicture(db, finest, limit));
    return limit == before ? preview : outlines();
}

QString DrawingText(TGPtr<TGDB> db)
{
    QString text = QStringLiteral("");
    TGObjectIterator objects(db, false, &TGObject::VisibleObjectTest, RequestedLayers);
    while (objects.Next())
        ExtractTextStrings(*objects.Object(), text);
    return text;
}
