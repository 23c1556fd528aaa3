#include "TessagramPro/Tools/Freehand/SimplifySquiggle.h"

#include "QuorCommon/TGPolygonRef.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "Tessagramdb/Object/TGObject.h"

namespace {

bool IsGentleTurn(const TGPoint& before, const TGPoint& at, const TGPoint& after)
{
    constexpr double kSharpestGentleTurn = 30;
    return std::abs(GetDeltaAngle(GetAngle(before, at), GetAngle(at, after))) <= kSharpestGentleTurn;
}

/// False when there was nothing to drop.
bool SimplifyOnce(TGObject& object)
{
    const TGPolygonRef polygon = object.PolygonRef();
    const std::vector<TGPoint>& points = polygon.Points();
    if (points.size() < 4)
        return false;

    std::vector<TGPoint> kept{points.front()};
    bool drops = false;
    bool hasDropped = false;
    for (size_t i = 1; i + 1 < points.size(); ++i) {
        drops = !drops && IsGentleTurn(points[i - 1], points[i], points[i + 1]);
        hasDropped |= drops;
        // The second point gives the stroke its first direction.
        if (!drops || i == 1)
            kept.push_back(points[i]);
    }
    kept.push_back(points.back());
    if (hasDropped)
        object.SetPolygonRef(TGPolygonRef(kept));
    return hasDropped;
}

} // namespace

void SimplifySquigglePoly(short passes, TGObject& polygon)
{
    while (passes > 0 && SimplifyOnce(polygon))
        --passes;
}
