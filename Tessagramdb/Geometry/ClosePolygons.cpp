/*
 * Closes open outlines in place and sets their closed flag. A polygon ends on its first point
 * afterwards; a Bezier whose end nodes coincide reuses its last handle at the start, and one with
 * a gap goes to CloseBez.
 */
#include "Tessagramdb/Geometry/ClosePolygons.h"

#include "Tessagramdb/Edit/BezierReshape.h"
#include "Tessagramdb/Geometry/BezierNodes.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Object/TGObject.h"

void MakeClosedPoly(TGObject& polygon)
{
    TGPolygonRef points = polygon.PolygonRef();
    if (!polygon.Closed() && points.size() > 0) {
        if (SamePoint(points.front(), points.back()))
            points.SetPoint(points.LastIndex(), points.GetPoint(0)); // apart from rounding, it is this point
        else
            points.Append(points.GetPoint(0));
    }
    polygon.SetClosed(true);
}

void MakeClosedBez(const TGObjectSpec& bezier)
{
    TGPolygonRef points = bezier->PolygonRef();
    // The last point is a handle, so the last node comes just before it. One segment gives last =
    // 4; a lone node gives 1 and has nothing to close.
    const int last = points.LastIndex() - 1;
    if (bezier->Closed() || last <= 1)
        return;
    if (!SamePoint(points.GetPoint(1), points.GetPoint(last)))
        return CloseBez(last, bezier);
    points.SetPoint(0, points.GetPoint(last - 1)); // the curve already ends at its first node
    SyncFstLst(points);
    bezier->SetClosed(true);
    bezier->SetChanged();
}
