/*
 * Turns an object into a Bezier in place. Round shapes and general objects go through an outline
 * that PathToTGBezier converts, while polygons get their nodes directly, as triples of handle,
 * node, handle. Both ways end in the MakeBezier that overwrites type, points and closed state, so
 * the old shape must be read before that call.
 */
#include "Tessagramdb/Geometry/ToBezier.h"

#include "QuorCommon/Turns.h"
#include "Tessagramdb/Geometry/CBezierConvert.h"
#include "Tessagramdb/Object/PathObjects.h"
#include "Tessagramdb/Object/TGObject.h"

#include <cmath>

namespace {

void MakeBezier(TGObject& object, const TGPolygonRef& curve, bool closed)
{
    object.SetObjectType(TGObjectType::bez);
    object.SetPolygonRef(curve);
    object.SetClosed(closed);
}

void MakeBezier(TGObject& object, const TGPath& outline)
{
    TGPolygonRef curve;
    bool closed = false;
    PathToTGBezier(outline, curve, closed);
    MakeBezier(object, curve, closed);
}

/// The handles lie on the tangent that halves the angle at the node. Each has the same share of its side's
/// length.
std::vector<TGPoint> SmoothNode(const TGPoint& before, const TGPoint& node, const TGPoint& after)
{
    constexpr double kHandleShare = 0.395;
    TGPoint in = (node - before) * kHandleShare, out = (after - node) * kHandleShare;
    if (before != node && node != after) {
        // The remainder picks the shorter way round. From 350° to 10° the turn is 20°, not -340°,
        // so both handles meet at 0°; half of -340° would point them backwards. A zero-length side
        // has no direction, hence the check above.
        const double turn = std::remainder(out.Angle() - in.Angle(), kFullTurn);
        in.Rotate(turn / 2);
        out.Rotate(-turn / 2);
    }
    return {node - in, node, node + out};
}

} // namespace

bool ObjToBezier(TGObject& object)
{
    TGPath outline;
    if (!ObjToPath(object, outline))
        return false;
    MakeBezier(object, outline);
    return true;
}

void ArcToBezier(TGObject& arc)
{
    MakeBezier(arc, RoundOutline(arc));
}

void OvalToBezier(TGObject& oval)
{
    MakeBezier(oval, RoundOutline(oval));
}

void RRectToBezier(TGObject& roundRect)
{
    MakeBezier(roundRect, RoundOutline(roundRect));
}

bool PolygonToBezier(TGObject* polygon)
{
    const TGPolygonRef corners = polygon->PolygonRef();
    TGPolygonRef curve;
    for (const TGPoint& corner : corners.Points())
        curve.Append({corner, corner, corner});
    MakeBezier(*polygon, curve, corners.Closed());
    return true;
}

void Poly2Bez(TGObject& polygon)
{
    const TGPolygonRef corners = polygon.PolygonRef();
    const int last = corners.LastIndex();
    TGPolygonRef curve;
    for (int i = 0; i <= last; ++i) {
        const TGPoint node = corners.GetPoint(i);
        // The ends of a closed polygon count as one node, so the last point is taken to repeat the
        // first. With last = 4, points 0 and 4 both get neighbours 3 and 1, and the curve closes
        // smoothly.
        if (i > 0 && i < last)
            curve.Append(SmoothNode(corners.GetPoint(i - 1), node, corners.GetPoint(i + 1)));
        else if (corners.Closed() && last > 0)
            curve.Append(SmoothNode(corners.GetPoint(last - 1), node, corners.GetPoint(1)));
        else
            curve.Append({node, node, node});
    }
    MakeBezier(polygon, curve, corners.Closed());
}
