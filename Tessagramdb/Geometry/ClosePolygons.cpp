#include "Tessagramdb/Geometry/ClosePolygons.h"

#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Object/TGObject.h"

void MakeClosedPoly(TGObject& polygon)
{
    TGPolygonRef points = polygon.PolygonRef();
    if (!polygon.Closed() && points.size() > 0 && !SamePoint(points.front(), points.back()))
        points.Append(points.GetPoint(0));
    polygon.SetClosed(true);
}
