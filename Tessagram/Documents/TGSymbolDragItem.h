#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Object/TGObject.h"

class QMimeData;
class TGDB;

/// A symbol that is dragged from the list of a drawing or a library. The drag data only identifies the
/// symbol.
class TGSymbolDragItem
{
public:
    /// Makes the data for dragging the symbol with this index in the list. The caller owns it.
    static QMimeData* NewMimeData(TGPtr<TGDB> db, unsigned long index);

    /// `propertyList` is data of the type TGPasteboardTypeTGObject.
    explicit TGSymbolDragItem(const QByteArray& propertyList);

    /// Null if the drawing or library is not open.
    TGPtr<TGDB> db() const { return mDB; }
    /// The symbol with its reference point at the origin. Empty if the data identifies no symbol.
    const TGObject& object() const { return mObject; }

private:
    TGPtr<TGDB> mDB;
    TGObject mObject;
};
