#include "TessagramPro/Tools/Freehand/SpiralJob.h"

#include "QuorCommon/TGPolygonRef.h"
#include "TessagramPro/Geometry/BezierPoints.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Operations/PolygonObjects.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Operations/StoreObjects.h"

using T = TGObjectType;

namespace {

/// Minimum distance between points, which would otherwise pile up in tight turns.
constexpr double kClosest = 2;

bool UseSpiralPt(TGPoint last, TGPoint next)
{
    return std::abs(last.h - next.h) >= kClosest || std::abs(last.v - next.v) >= kClosest;
}

struct Spiral
{
    TGPoint outer, centre;
    double total, inner;
    bool logarithmic;

    double Radius(double t) const { return SpiralRadius(LineLength(centre, outer), inner, logarithmic, t); }
    double Angle(double t) const { return GetAngle(centre, outer) - t * total; }
    /// The outer end is at t = 0, the inner end at t = 1.
    TGPoint Point(double t) const { return t == 0 ? outer : RadialPt(centre, Angle(t), Radius(t)); }
    /// The derivative of Point.
    TGPoint Tangent(double t) const
    {
        const double across = logarithmic ? Radius(t) * std::log(inner / Radius(0)) : inner - Radius(0);
        return RadialPt(RadialPt({}, Angle(t), across), Angle(t) - 90, Radius(t) * DegToRad(total));
    }
};

/// Returns a polygon from the inner end to the outer one, which is always included.
TGObject PolygonOf(const Spiral& spiral)
{
    const long count = GetNbrSteps(spiral.total);
    std::vector<TGPoint> points;
    for (long step = count; step > 0; --step) {
        const TGPoint next = spiral.Point(double(step) / count);
        if (points.empty() || UseSpiralPt(points.back(), next))
            points.push_back(next);
    }
    points.push_back(spiral.outer);
    TGObject polygon = NewToolObject(T::poly);
    polygon.SetPolygonRef(TGPolygonRef(points));
    return polygon;
}

/// Returns a path from the inner end to the outer one. Each curve has the handles of an arc, so that no
/// difference is visible.
TGObject PathOf(const Spiral& spiral)
{
    constexpr double kBend = 30;
    constexpr long kFewest = 24; // a short spiral may widen quickly
    const long count = std::max(long(std::ceil(std::abs(spiral.total) / kBend)), kFewest);
    const double bend = std::abs(spiral.total) / count;
    const double handle = BezArcRHandle(1, bend) / DegToRad(bend) / count;
    TGObject path = NewToolObject(T::bez);
    StartBezPts(path, spiral.Point(1), spiral.Point(1));
    for (long step = count; step > 0; --step) {
        const double from = double(step) / count, to = double(step - 1) / count;
        BezSegment(path, spiral.Point(from) - spiral.Tangent(from) * handle,
                   spiral.Point(to) + spiral.Tangent(to) * handle, spiral.Point(to));
    }
    EndBez(path, spiral.outer);
    return path;
}

} // namespace

long GetNbrSteps(double angle)
{
    constexpr double kSteps[] = {15, 15, 10, 5}; // by the polygon resolution
    constexpr long kFewest = 3;
    const double step = kSteps[std::clamp<int>(GetPolygonResolution(), 0, 3)];
    return std::max(long(std::abs(angle) / step), kFewest);
}

TGObject SetSpiral(TGPtr<TGDB> db, TGPoint outer, TGPoint centre, double total, const aSpiralRec& settings)
{
    constexpr double kLeastTurn = 5;
    if (LineLength(centre, outer) < kClosest || std::abs(total) < kLeastTurn)
        return NewToolLine(outer, centre);
    const double inner = ScaleToLocal(db, settings.TrueInnerRadius);
    const Spiral spiral{outer, centre, total, settings.Logarithmic ? std::max(inner, kClosest) : inner,
                        settings.Logarithmic};
    TGObject object = settings.ToBezier ? PathOf(spiral) : PolygonOf(spiral);
    object.SetClosed(false);
    object.SetFillPattern(kNonePat());
    return object;
}
