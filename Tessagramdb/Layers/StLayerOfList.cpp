/*
 * Points the drawing's measuredLayer at the layer that owns a list, and puts the earlier one back
 * on destruction.
 */
#include "Tessagramdb/Layers/StLayerOfList.h"

#include "Tessagramdb/DB/TGDBImpl.h"
#include "Tessagramdb/Layers/TGLayer.h"

#include <utility>

StLayerOfList::StLayerOfList(TGPtr<TGDB> db, const TGObjectList& list)
{
    unsigned long index = 0;
    if (!db || !db->FindMatchingLayer(list, index))
        return;
    mDB = db;
    mOwn = db->GetLayer(index);
    mBefore = std::exchange(db->Impl()->measuredLayer, mOwn);
}

StLayerOfList::~StLayerOfList()
{
    // If EndAll or a newer object has changed measuredLayer since, the older value must not
    // return.
    if (mDB && mDB->Impl()->measuredLayer.lock() == mOwn.lock())
        mDB->Impl()->measuredLayer = mBefore;
}

void StLayerOfList::EndAll(TGPtr<TGDB> db)
{
    if (db)
        db->Impl()->measuredLayer.reset();
}
