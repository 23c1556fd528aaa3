#pragma once

#include "Tessagramdb/DB/TGDB.h"

#include <memory>

/// While this object exists, lengths are measured at the scale of the layer that the list belongs to
/// (TGDB::EffectiveScale, EffectiveUnits). Create one before working on the objects of a list. The current
/// layer does not change, and no notification is posted. A list that belongs to no layer, such as that of a
/// group or a symbol, has no effect.
class StLayerOfList
{
public:
    StLayerOfList(TGPtr<TGDB> db, const TGObjectList& list);
    ~StLayerOfList();
    Q_DISABLE_COPY(StLayerOfList)

    /// Returns to the scale of the current layer, even if some of these objects still exist: an entry can end
    /// before its tool has returned, and the next one begins at once.
    static void EndAll(TGPtr<TGDB> db);

private:
    TGPtr<TGDB> mDB;
    std::weak_ptr<TGLayer> mOwn, mBefore;
};
