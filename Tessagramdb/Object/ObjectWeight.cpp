/*
 * Estimates the work for an object as 1 plus a share for its points or members. ObjectWeight() and
 * MembersWeight() call each other to descend through nested groups, while symbols and references
 * rely on CountList().
 */
#include "Tessagramdb/Object/ObjectWeight.h"

#include "QuorCommon/TGPath.h"
#include "Tessagramdb/Lists/TGObjectList.h"
#include "Tessagramdb/Object/ObjectFunctions.h"
#include "Tessagramdb/Object/TGObject.h"

namespace {

constexpr unsigned long kPointsInALine = 16;

unsigned long MembersWeight(const TGObjectList& members)
{
    unsigned long weight = 0;
    // Deleted members are still in the list but weigh nothing.
    for (const TGObject& member : members)
        weight += member.Deleted() ? 0 : ObjectWeight(member);
    return weight;
}

} // namespace

unsigned long ObjectWeight(const TGObject& object)
{
    switch (object.ObjectType()) {
    case TGObjectType::grp:
    case TGObjectType::xtnlGrp:
        return 1 + MembersWeight(object.GroupList());
    case TGObjectType::user:
        return 1 + CountList(object.SymList());
    case TGObjectType::kRef:
        return 1 + CountList(object.ReferenceData().ObjList());
    case TGObjectType::poly:
    case TGObjectType::smooth:
    case TGObjectType::bez:
        // The division rounds down: 15 points add nothing, and 40 points give 1 + 2 = 3.
        return 1 + object.PolygonRef().size() / kPointsInALine;
    case TGObjectType::vector:
        return 1 + object.HatchPointsSize() / kPointsInALine;
    case TGObjectType::kPath:
        // Dividing by the size of a point turns the path's size into a rough number of points.
        return 1 + object.Path().size() / sizeof(TGPoint) / kPointsInALine;
    default:
        return 1;
    }
}
