#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Object/TGObject.h"

class QMimeData;
class TGDB;

/// A symbol on its way out of the list of a drawing or a library. The drag only names it.
class TGSymbolDragItem
{
public:
    /// For a drag of the symbol at this place in the list; the caller owns it.
    static QMimeData* NewMimeData(TGPtr<TGDB> db, unsigned long index);

    /// From the data of the type TGPasteboardTypeTGObject.
    explicit TGSymbolDragItem(const QByteArray& propertyList);

    /// Null when it is not open.
    TGPtr<TGDB> db() const { return mDB; }
    /// With its reference point at the origin; empty when the data names none.
    const TGObject& object() const { return mObject; }

private:
    TGPtr<TGDB> mDB;
    TGObject mObject;
};
