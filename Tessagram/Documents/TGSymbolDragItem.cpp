/*
 * Writes a dragged symbol as a property list with the UUID of its drawing and its index, and finds
 * the symbol again from such data. The object is copied when the data is read, so it shows the
 * list as it is then.
 */
#include "Tessagram/Documents/TGSymbolDragItem.h"

#include "Platform/PropertyList.h"
#include "QuorCommon/TGLog.h"
#include "Tessagramdb/Clipboard/Clipboard.h"
#include "Tessagramdb/DB/TGDB.h"

#include <QMimeData>

namespace {

const QString kDrawingKey = QStringLiteral("drawing");
const QString kIndexKey = QStringLiteral("index");

} // namespace

QMimeData* TGSymbolDragItem::NewMimeData(TGPtr<TGDB> db, unsigned long index)
{
    const QVariantMap item{{kDrawingKey, db->ID().UUIDString()}, {kIndexKey, qlonglong(index)}};
    auto* const data = new QMimeData;
    data->setData(TGPasteboardTypeTGObject, Platform::PropertyList::Write(item));
    return data;
}

TGSymbolDragItem::TGSymbolDragItem(const QByteArray& propertyList)
{
    const QVariantMap item = Platform::PropertyList::Read(propertyList).toMap();
    const TGPtr<TGDBDocument> source = TGDB::FindDocument(TGUUID(item.value(kDrawingKey).toString()));
    if (!source) {
        TGLog("No DB");
        return;
    }
    mDB = source->DB();
    bool isNumber = false;
    const qulonglong index = item.value(kIndexKey).toULongLong(&isNumber);
    // A missing index fails the conversion and is treated like one past the end: db is set, but
    // the object stays empty.
    if (!isNumber || index >= mDB->SymbolList().size())
        return;
    mObject = mDB->SymbolList()[index].Copy();
    // A reference point at (5, 7) moves the copy by (-5, -7).
    mObject.Offset(mDB, TGPoint() - mObject.SymbolPt());
}
