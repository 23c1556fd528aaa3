#pragma once

#include "Tessagramdb/Object/TGMethodTable.h"

#include <vector>

// For kinds of objects that know themselves where their handles stand.

struct KindHandle
{
    long number; ///< as the kind's stretch handler knows it
    TGPoint place;
};

/// The first one that the point hits, or kNoHandle.
long FindHandle(TGPtr<TGDB> db, const TGPoint& where, const std::vector<KindHandle>& handles);
void PaintHandles(TGStrokeworks* env, const std::vector<KindHandle>& handles);

/// Both slots of such a kind: SetHandles<HandlesOf>(*methods).
template <std::vector<KindHandle> (*handlesOf)(const TGObject&)>
void SetHandles(TGMethodTable& methods)
{
    methods.FindHndl = [](TGPtr<TGDB> db, const TGPoint& where, const TGObject* object) {
        return FindHandle(db, where, handlesOf(*object));
    };
    methods.PaintHndls = [](TGStrokeworks* env, const TGObject* object) {
        PaintHandles(env, handlesOf(*object));
    };
}
