#pragma once

#include "Tessagramdb/DB/TGDB.h"

/// A dimension that is turned or scaled measures anew at the scale of the current layer, so for the time of a
/// change that has to be its own. Nobody is told; a list that is no layer's changes nothing.
class StLayerOfList
{
public:
    StLayerOfList(TGPtr<TGDB> db, const TGObjectList& list)
        : mDB(db), mBefore(db ? db->CurrentLayerIndex() : 0)
    {
        if (unsigned long index = 0; db && db->FindMatchingLayer(list, index))
            db->SetCurrentLayerIndex__(index);
    }
    ~StLayerOfList()
    {
        if (mDB)
            mDB->SetCurrentLayerIndex__(mBefore);
    }
    Q_DISABLE_COPY(StLayerOfList)

private:
    TGPtr<TGDB> mDB;
    unsigned long mBefore;
};
