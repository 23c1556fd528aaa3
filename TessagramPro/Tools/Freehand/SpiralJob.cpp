#include "TessagramPro/Tools/Freehand/SpiralJob.h"

#include "QuorCommon/TGPolygonRef.h"
#include "TessagramPro/Geometry/BezCurve.h"
#include "TessagramPro/Geometry/BezierPoints.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Operations/PolygonObjects.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Operations/StoreObjects.h"

using T = TGObjectType;

namespace {

/// Where turns are tight, points would pile up.
constexpr double kClosest = 2;

bool UseSpiralPt(TGPoint last, TGPoint next)
{
    return std::abs(last.h - next.h) >= kClosest || std::abs(last.v - next.v) >= kClosest;
}

/// From the inner end to the outer one, which always counts.
std::vector<TGPoint> SpiralPoints(TGPoint outer, TGPoint centre, double total, double inner, bool logarithmic)
{
    const double radius = LineLength(centre, outer), angle = GetAngle(centre, outer);
    const long count = GetNbrSteps(total);
    std::vector<TGPoint> points;
    for (long step = 0; step < count; ++step) {
        const double t = 1 - double(step) / count;
        const TGPoint next = RadialPt(centre, angle - t * total, SpiralRadius(radius, inner, logarithmic, t));
        if (points.empty() || UseSpiralPt(points.back(), next))
            points.push_back(next);
    }
    points.push_back(outer);
    return points;
}

TGObject SpiralToBez(const TGObject& spiral)
{
    constexpr double kError = 8;
    constexpr long kStretch = 400; // twice as many points at once take four times as long
    const TGPolygonRef points = spiral.PolygonRef();
    TGObject path = NewToolObject(T::bez);
    StartBezPts(path, points.front(), points.front());
    const long last = points.LastIndex();
    const auto direction = [&](long i) {
        return (points.GetPoint(std::min(i + 1, last)) - points.GetPoint(std::max(i - 1, 0L))).Normalized();
    };
    for (long start = 0; start < last; start += kStretch) {
        const long end = std::min(start + kStretch, last);
        FitCubicBezCurve(false, points, start, end, direction(start), -direction(end), kError, path);
    }
    EndBez(path, points.back());
    return path;
}

} // namespace

long GetNbrSteps(double angle)
{
    constexpr double kSteps[] = {15, 15, 10, 5}; // by the resolution
    constexpr long kFewest = 3;
    const double step = kSteps[std::clamp<int>(GetPolygonResolution(), 0, 3)];
    return std::max(long(std::abs(angle) / step), kFewest);
}

TGObject SetSpiral(TGPoint outer, TGPoint centre, double total, const aSpiralRec& settings)
{
    constexpr double kLeastTurn = 5;
    const double radius = LineLength(centre, outer);
    if (radius < kClosest || std::abs(total) < kLeastTurn) {
        return NewToolLine(outer, centre);
    }
    const double inner =
        settings.Logarithmic ? std::max(settings.InnerRadius, kClosest) : settings.InnerRadius;
    TGObject spiral = NewToolObject(T::poly);
    spiral.SetPolygonRef(TGPolygonRef(SpiralPoints(outer, centre, total, inner, settings.Logarithmic)));
    spiral.SetClosed(false);
    spiral = settings.ToBezier ? SpiralToBez(spiral) : spiral;
    spiral.SetFillPattern(kNonePat());
    return spiral;
}
