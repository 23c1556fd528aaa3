#include "Tessagramdb/Files/DrawingPreview.h"

#include "Platform/Graphics/GraphicsContext.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBImpl.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Text/TGText.h"

#include <QBuffer>
#include <QPainter>
#include <QPdfWriter>
#include <QScopedValueRollback>

#include <algorithm>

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

/// Outlines of more objects than these make files large and saving slow, and nobody can tell them apart.
constexpr unsigned long kMostOutlines = 10'000;
constexpr double kLongerSide = 2000; // pixels, of the picture that takes their place

} // namespace

QImage DrawingPicture(TGPtr<TGDB> db, double pixelsPerPoint)
{
    const TGPoint size = db->DrawingSize();
    QImage image((QSizeF(size.h, size.v) * pixelsPerPoint).toSize().expandedTo({1, 1}), QImage::Format_RGB32);
    if (image.isNull())
        return image;
    image.fill(Qt::white);
    image.setDevicePixelRatio(pixelsPerPoint);
    {
        Platform::GraphicsContext context(&image, Platform::GraphicsContext::Axis::Down);
        const auto env = TGStrokeworks::Create(&context, 1, true, db->MinimumThinLine());
        db->DrawDB(env.get(), nullptr, &TGObject::VisibleObjectTest);
    }
    image.setDevicePixelRatio(1);
    return image;
}

QByteArray DrawingPreview(TGPtr<TGDB> db)
{
    const TGPoint size = db->DrawingSize();
    if (!TGUserDefaults::SaveDrawingPreview() || !(size.h >= 1 && size.v >= 1))
        return {};
    const QScopedValueRollback background(db->Impl()->useCustomBackgroundColor, true);
    const QScopedValueRollback zoom(db->Impl()->zoom, 1.0);

    QByteArray pdf;
    QBuffer buffer(&pdf);
    buffer.open(QIODevice::WriteOnly);
    QPdfWriter writer(&buffer);
    writer.setPageSize(QPageSize(QSizeF(size.h, size.v), QPageSize::Point, {}, QPageSize::ExactMatch));
    writer.setPageMargins({});
    if (db->CountWindow() > kMostOutlines) {
        const QImage picture = DrawingPicture(db, kLongerSide / std::max(size.h, size.v));
        QPainter painter(&writer);
        painter.drawImage(QRectF(painter.viewport()), picture);
    } else {
        Platform::GraphicsContext context(&writer, Platform::GraphicsContext::Axis::Down);
        const auto env = TGStrokeworks::Create(&context, 1, db->WYSIWYG(), db->MinimumThinLine());
        db->DrawDB(env.get(), nullptr, &TGObject::VisibleObjectTest, VisibleLayers);
    }
    return pdf;
}

QString DrawingText(TGPtr<TGDB> db)
{
    QString text = QStringLiteral("");
    TGObjectIterator objects(db, false, &TGObject::VisibleObjectTest, RequestedLayers);
    while (objects.Next())
        ExtractTextStrings(*objects.Object(), text);
    return text;
}
