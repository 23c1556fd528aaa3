/*
 * Thins out a traced polygon in one pass, with the kept points as a stack from which a new point
 * can remove several. The two public functions differ only in their test of whether the middle one
 * of three points is redundant.
 */
#include "TessagramPro/Tools/Flood/FloodOutline.h"

#include "QuorCommon/TGPolygonRef.h"
#include "Tessagramdb/Object/TGObject.h"

namespace {

constexpr double kSpikeBase = 0.0072;
constexpr double kOffLine = 0.004578;

/// Tests each point between the last one that was kept and the next one. Of two points in the same place,
/// keeps the second.
void RemovePoints(TGObject& polygon,
                  bool (*isRedundant)(const TGPoint& a, const TGPoint& b, const TGPoint& c))
{
    const TGPolygonRef outline = polygon.PolygonRef();
    std::vector<TGPoint> kept;
    for (const TGPoint& next : outline.Points()) {
        // Repeats, since each removal brings an earlier point next to the new one. With
        // RemoveSpikes, A B C B A shrinks to A B at the second B, and to A at the end.
        while (kept.size() >= 2 && (EqualTPt(kept.back(), next, kSpikeBase) ||
                                    isRedundant(kept[kept.size() - 2], kept.back(), next)))
            kept.pop_back();
        if (kept.size() != 1 || !EqualTPt(kept.back(), next, kSpikeBase))
            kept.push_back(next);
    }
    TGPolygonRef tidy(kept);
    tidy.SetClosed(outline.Closed());
    polygon.SetPolygonRef(tidy);
}

} // namespace

void RemoveSpikes(TGObject& polygon)
{
    RemovePoints(polygon, [](const TGPoint& a, const TGPoint&, const TGPoint& c) {
        return EqualTPt(a, c, kSpikeBase);
    });
}

void RemoveInLines(TGObject& polygon)
{
    RemovePoints(polygon, [](const TGPoint& a, const TGPoint& b, const TGPoint& c) {
        return LineLength(b, PerpendicularPt(a, c, b)) < kOffLine;
    });
}
