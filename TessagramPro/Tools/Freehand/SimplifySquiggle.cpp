/*
 * Thins out polygons by dropping alternate points where the line bends gently. A pass goes through
 * RedrawOutlines, which hands over the outlines of a region one at a time, so that cuts between
 * them are never simplified.
 */
#include "TessagramPro/Tools/Freehand/SimplifySquiggle.h"

#include "TessagramPro/Geometry/PlaneAngles.h"
#include "Tessagramdb/Geometry/Cuts.h"
#include "Tessagramdb/Object/TGObject.h"

namespace {

bool IsGentleTurn(const TGPoint& before, const TGPoint& at, const TGPoint& after)
{
    constexpr double kSharpestGentleTurn = 30;
    return std::abs(GetDeltaAngle(GetAngle(before, at), GetAngle(at, after))) <= kSharpestGentleTurn;
}

TGPolygonRef Simplified(const TGPolygonRef& polygon, bool& hasDropped)
{
    const std::vector<TGPoint>& points = polygon.Points();
    if (points.size() < 4)
        return polygon;

    std::vector<TGPoint> kept{points.front()};
    bool drops = false;
    // After a dropped point, the next one always stays. Turns are measured between the original
    // neighbors, not the kept ones. On a gentle curve of points 0 to 7, the points 0, 1, 2, 4, 6
    // and 7 remain.
    for (size_t i = 1; i + 1 < points.size(); ++i) {
        drops = !drops && IsGentleTurn(points[i - 1], points[i], points[i + 1]);
        hasDropped |= drops;
        // The second point stays, because it sets the direction in which the stroke starts.
        if (!drops || i == 1)
            kept.push_back(points[i]);
    }
    kept.push_back(points.back());
    return TGPolygonRef(kept);
}

/// Returns false if there was nothing to remove.
bool SimplifyOnce(TGObject& object)
{
    bool hasDropped = false;
    const TGPolygonRef simpler = RedrawOutlines(
        object.PolygonRef(), [&](const TGPolygonRef& outline) { return Simplified(outline, hasDropped); });
    if (hasDropped)
        object.SetPolygonRef(simpler);
    return hasDropped;
}

} // namespace

TGPolygonRef RedrawOutlines(const TGPolygonRef& polygon,
                            const std::function<TGPolygonRef(const TGPolygonRef&)>& redraw)
{
    std::vector<TGPolygonRef> outlines = OutlinesWithoutCuts(polygon);
    if (outlines.size() == 1)
        return redraw(polygon);
    TGPolygonRef region;
    for (TGPolygonRef& outline : outlines) {
        outline.SetClosed(true);
        // The function may return its argument itself, as Simplified does for fewer than 4 points,
        // so a copy is shortened.
        TGPolygonRef drawn = redraw(outline).Copy();
        drawn.Resize(drawn.LastIndex()); // it is closed again below
        CombinePolys(region, drawn);
    }
    region.SetClosed(true);
    return region;
}

void SimplifySquigglePoly(short passes, TGObject& polygon)
{
    // Each pass works on the result of the one before. Stops early when a pass finds nothing, and
    // does nothing if `passes` is 0 or negative.
    while (passes > 0 && SimplifyOnce(polygon))
        --passes;
}
