#pragma once

#include "Tessagramdb/DB/TGDB.h"

#include <memory>

/// Who begins work on objects names their list here: for its time lengths count at the scale of its layer
/// (TGDB::EffectiveScale, EffectiveUnits). The current layer stays what it is, and nobody is told. A list
/// that is no layer's, such as that of a group or a symbol, changes nothing.
class StLayerOfList
{
public:
    StLayerOfList(TGPtr<TGDB> db, const TGObjectList& list);
    ~StLayerOfList();
    Q_DISABLE_COPY(StLayerOfList)

    /// The current layer counts again, though some of these still live: an entry can end before its tool has
    /// returned, and what comes next begins at once.
    static void EndAll(TGPtr<TGDB> db);

private:
    TGPtr<TGDB> mDB;
    std::weak_ptr<TGLayer> mOwn, mBefore;
};
