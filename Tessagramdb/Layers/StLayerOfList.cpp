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
    mBefore = std::exchange(db->Impl()->measuredLayer, db->GetLayer(index));
}

StLayerOfList::~StLayerOfList()
{
    if (mDB)
        mDB->Impl()->measuredLayer = mBefore;
}
