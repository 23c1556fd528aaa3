#include "Tessagramdb/Selection/PickedShape.h"

#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGSymbols.h"
#include "Tessagramdb/Selection/TGPicking.h"

using T = TGObjectType;

TGObject PickedShape(TGPtr<TGDB> db, const TGObject& picked)
{
    // A symbol within a group is the innermost object of the drawing that was hit.
    const bool isGroup = picked.ObjectType() == T::grp;
    const TGObject& innermost = isGroup && gCurSelSpec ? static_cast<TGObject&>(gCurSelSpec) : picked;
    if (innermost.ObjectType() != T::user)
        return (isGroup ? gCurrentPickedObject : picked).Copy();
    TGObject member;
    GetSelUserObject(db, innermost, member);
    return member;
}

TGObject PickShapeToSnapTo(TGPtr<TGDB> db, const TGPoint& point)
{
    TGObjectSpec picked;
    const bool hit = (db->SnapAllVisibleLayers() && PickOnLayers(db, point, SnappableLayers, picked)) ||
                     PickObject(db, point, picked);
    return hit ? PickedShape(db, picked) : TGObject();
}
