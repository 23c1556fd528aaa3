#include "Tessagramdb/Geometry/ClosePolygons.h"

#include "Tessagramdb/Edit/BezierReshape.h"
#include "Tessagramdb/Geometry/BezierNodes.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Object/TGObject.h"

void MakeClosedPoly(TGObject& polygon)
{
    TGPolygonRef points = polygon.PolygonRef();
    if (!polygon.Closed() && points.size() > 0 && !SamePoint(points.front(), points.back()))
        points.Append(points.GetPoint(0));
    polygon.SetClosed(true);
}

void MakeClosedBez(const TGObjectSpec& bezier)
{
    const TGPolygonRef points = bezier->PolygonRef();
    if (bezier->Closed() || points.size() == 0)
        return;
    long node = 0;
    AddBezNodeToEnd(bezier, node, points.back(), false);
    CloseBez(node, bezier);
    SyncFstLst(points);
}
