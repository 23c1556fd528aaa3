#include "Tessagramdb/Files/DrawingPreview.h"

#include "Platform/Graphics/GraphicsContext.h"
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

/// Outlines of more objects than these, or more pictures, make files large and saving slow, and nobody can
/// tell them apart.
constexpr unsigned long kMostOutlines = 10'000;
constexpr int kMostPictures = 200;
constexpr double kLongerSide = 2000; // pixels, of the picture that takes their place
/// For all images, layers and shadows of a preview together.
constexpr double kPixelBudget = 3e6;

using Platform::GraphicsContext;

/// Draws the sheet, with no more pixels for a point in any picture than the limit says.
GraphicsContext::PictureTally DrawSheet(TGPtr<TGDB> db, QPaintDevice* device, bool wysiwyg, double limit)
{
    GraphicsContext context(device, GraphicsContext::Axis::Down);
    context.LimitPictures(limit);
    const auto env = TGStrokeworks::Create(&context, 1, wysiwyg, db->MinimumThinLine());
    const TGRect sheet(context.ClipBounds());
    // To name an area lets all cores paint, which they can do on an image only.
    db->DrawDB(env.get(), context.ImageSize().isEmpty() ? nullptr : &sheet);
    return context.Pictures();
}

QImage SheetPicture(TGPtr<TGDB> db, double pixelsPerPoint, double limit,
                    GraphicsContext::PictureTally* tally = nullptr)
{
    const TGPoint size = db->DrawingSize();
    QImage image((QSizeF(size.h, size.v) * pixelsPerPoint).toSize().expandedTo({1, 1}), QImage::Format_RGB32);
    if (image.isNull())
        return image;
    image.fill(Qt::white);
    image.setDevicePixelRatio(pixelsPerPoint);
    const GraphicsContext::PictureTally pictures = DrawSheet(db, &image, true, limit);
    if (tally)
        *tally = pictures;
    image.setDevicePixelRatio(1);
    return image;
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

    // A first pass leaves the pictures out and measures them. Most drawings have none, and are done with
    // that.
    const double finest = kLongerSide / std::max(size.h, size.v);
    GraphicsContext::PictureTally pictures;
    const auto limit = [&] { return std::min(finest, std::sqrt(kPixelBudget / pictures.area)); };
    const auto outlines = [&](double pictureLimit) {
        return Page(size,
                    [&](QPdfWriter& page) { pictures = DrawSheet(db, &page, db->WYSIWYG(), pictureLimit); });
    };

    QImage picture;
    const QScopedValueRollback pixels(gPreviewPixels, db->CountWindow() > kMostOutlines ? finest : 0);
    if (gPreviewPixels > 0) {
        picture = SheetPicture(db, finest, 0, &pictures);
    } else {
        const QByteArray first = outlines(0);
        if (pictures.count <= kMostPictures)
            return pictures.count == 0 ? first : outlines(limit());
    }
    if (pictures.count > 0)
        picture = SheetPicture(db, finest, limit());
    return Page(size, [&](QPdfWriter& page) {
        QPainter painter(&page);
        painter.drawImage(QRectF(painter.viewport()), picture);
    });
}

QString DrawingText(TGPtr<TGDB> db)
{
    QString text = QStringLiteral("");
    TGObjectIterator objects(db, false, &TGObject::VisibleObjectTest, RequestedLayers);
    while (objects.Next())
        ExtractTextStrings(*objects.Object(), text);
    return text;
}
