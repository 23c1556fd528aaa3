#pragma once

#include "Tessagramdb/Object/TGMethodTable.h"

#include <vector>

// For kinds of objects that define their own handles.

struct KindHandle
{
    long number; ///< the number that the kind's stretch handler uses
    TGPoint place;
};

/// Returns the first handle that the point hits, or kNoHandle.
long FindHandle(TGPtr<TGDB> db, const TGPoint& where, const std::vector<KindHandle>& handles);
void PaintHandles(TGStrokeworks* env, const std::vector<KindHandle>& handles);

/// Sets both handle functions of such a kind: SetHandles<HandlesOf>(*methods).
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
