#include "Tessagramdb/Selection/SelectAdjoining.h"

#include "Tessagramdb/Object/TGObject.h"

TGRect gPtRect;

void GetObjEndPts(const TGObject& object, TGPoint& first, TGPoint& second)
{
    switch (object.ObjectType()) {
    case TGObjectType::line:
        object.GetLinePts(first, second);
        break;
    case TGObjectType::arc:
        object.GetArcPoints(first, second);
        break;
    case TGObjectType::poly:
    case TGObjectType::smooth:
    case TGObjectType::bez: {
        // A Bezier's outermost points are the handles of its end nodes.
        const TGPolygonRef points = object.PolygonRef();
        const int end = object.ObjectType() == TGObjectType::bez ? 1 : 0;
        first = points.GetPoint(end);
        second = points.GetPoint(points.LastIndex() - end);
        break;
    }
    default:
        break;
    }
}
