#include "Tessagramdb/Selection/PickedShape.h"

#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGSymbols.h"
#include "Tessagramdb/Selection/TGPicking.h"

using T = TGObjectType;

TGObject PickedShape(TGPtr<TGDB> db, const TGObject& picked)
{
    return picked.WhatObjInSet(T::grp, T::user) ? PickedMember(db, picked) : picked.Copy();
}

TGObject PickedMember(TGPtr<TGDB> db, const TGObject& picked)
{
    // The innermost object of the drawing that was hit may be a symbol within a group.
    const TGObject& innermost =
        picked.ObjectType() != T::user && gCurSelSpec ? static_cast<TGObject&>(gCurSelSpec) : picked;
    if (innermost.ObjectType() != T::user)
        return gCurrentPickedObject.Copy();
    TGObject member;
    GetSelUserObject(db, innermost, member);
    return member;
}

bool PickObjectToSnapTo(TGPtr<TGDB> db, const TGPoint& point, TGObjectSpec& picked)
{
    return (db->SnapAllVisibleLayers() && PickOnLayers(db, point, SnappableLayers, picked)) ||
           PickObject(db, point, picked);
}

TGObject PickShapeToSnapTo(TGPtr<TGDB> db, const TGPoint& point)
{
    TGObjectSpec picked;
    return PickObjectToSnapTo(db, point, picked) ? PickedShape(db, picked) : TGObject();
}

TGObject PickShapeOfKind(TGPtr<TGDB> db, const TGPoint& point, const std::vector<TGObjectType>& kinds)
{
    SelDiscrimT allowed = discrimAllOff;
    allowed.Add(kinds);
    allowed.Add({T::grp, T::user});
    TGObjectSpec picked;
    if (!PickObject(db, point, picked, allowed))
        return {};
    const TGObject shape = PickedShape(db, picked);
    return std::ranges::count(kinds, shape.ObjectType()) ? shape : TGObject();
}
