#include "Tessagramdb/Object/ObjectWeight.h"

#include "Tessagramdb/DB/TGObjectList.h"
#include "Tessagramdb/Object/ObjectFunctions.h"
#include "Tessagramdb/Object/TGObject.h"

unsigned long ObjectWeight(const TGObject& object)
{
    constexpr unsigned long kPointsInALine = 16;
    switch (object.ObjectType()) {
    case TGObjectType::grp:
    case TGObjectType::xtnlGrp:
        return 1 + CountList(object.GroupList());
    case TGObjectType::user:
        return 1 + CountList(object.SymList());
    case TGObjectType::kRef:
        return 1 + CountList(object.ReferenceData().ObjList());
    case TGObjectType::poly:
        return 1 + object.PolygonRef().size() / kPointsInALine;
    default:
        return 1;
    }
}
