#include "TessagramPro/Tools/Offsets/OffsetPath.h"

#include "QuorCommon/PolygonClip.h"
#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Tools/Offsets/ClipLoops.h"
#include "TessagramPro/Tools/Offsets/LegBoxes.h"
#include "Tessagramdb/Geometry/ParallelPoly.h"

#include <algorithm>
#include <climits>

short gLowClipNbr = 4;
short gMedClipNbr = 8;
short gHighClipNbr = 16;

namespace {

using Path = std::vector<TGPoint>;

/// A path turns back at a corner if its direction changes by more than this, in degrees.
constexpr double kTurningBack = 165;
/// The longest miter, relative to the offset distance: for corners practically unlimited, for curves like the
/// tip of a corner that turns back.
constexpr double kLongestMitre = 1000;
constexpr double kLongestCurveMitre = 8;

/// Removes repeated points, since there is no direction between them.
Path DistinctPoints(Path path, bool closed)
{
    path.erase(std::unique(path.begin(), path.end(), AlmostEqualPt), path.end());
    if (closed && path.size() > 2 && !AlmostEqualPt(path.front(), path.back()))
        path.push_back(path.front());
    return path;
}

std::vector<TGLine> Legs(const Path& path)
{
    std::vector<TGLine> legs;
    legs.reserve(path.size());
    for (std::size_t i = 1; i < path.size(); ++i)
        legs.emplace_back(path[i - 1], path[i]);
    return legs;
}

class ParallelLegs
{
public:
    ParallelLegs(const Path& source, bool ring, double distance, aSharpCorner sharp)
        : mAlong(Legs(source)), mDistance(std::abs(distance)), mSharp(sharp)
    {
        for (TGLine& leg : mAlong)
            FindParLine(leg, leg, distance);
        mLegs = mAlong;
        for (std::size_t leg = 1; leg < mLegs.size(); ++leg)
            Join(leg - 1, leg);
        if (ring)
            Join(mLegs.size() - 1, 0);
        for (std::size_t leg = 0; leg < mLegs.size(); ++leg)
            mRuns.push_back(mLegs[leg].Delta().Dot(mAlong[leg].Delta().Normalized()));
    }

    /// Returns the legs as one path, without repeated points.
    RawParallel Joined(bool ring) const
    {
        RawParallel joined;
        long backwards = 0;
        const auto append = [&](const TGPoint& point) {
            if (!joined.points.empty() && joined.points.back() == point)
                return;
            joined.points.push_back(point);
            joined.backwards.push_back(backwards);
        };
        for (std::size_t leg = 0; leg < mLegs.size(); ++leg) {
            append(mLegs[leg].p1);
            backwards += mRuns[leg] < 0;
            append(mLegs[leg].p2);
        }
        if (ring)
            append(mLegs.front().p1);
        return joined;
    }
    /// The length of the legs with the most and the least room, along the direction of the source. It is
    /// negative for a leg that runs backward.
    double LongestRun() const { return std::ranges::max(mRuns); }
    double ShortestRun() const { return std::ranges::min(mRuns); }

private:
    void Join(std::size_t before, std::size_t after)
    {
        const TGLine &in = mAlong[before], &out = mAlong[after];
        TGPoint &end = mLegs[before].p2, &start = mLegs[after].p1;
        const bool turnsBack = IncludedAngle(GetAngle(in.p1, in.p2), GetAngle(out.p1, out.p2)) > kTurningBack;
        TGPoint tip;
        if (!(turnsBack && mSharp == aSharpCorner::squared) &&
            Intersection(in.p1, in.p2, out.p1, out.p2, tip)) {
            end = start = tip;
        } else if (turnsBack) {
            end = in.p2 + in.Delta().Normalized() * mDistance;
            start = out.p1 - out.Delta().Normalized() * mDistance;
        } else {
            start = end;
        }
    }

    std::vector<TGLine> mAlong; ///< with the lengths of the source's legs
    std::vector<TGLine> mLegs;
    std::vector<double> mRuns;
    double mDistance;
    aSharpCorner mSharp;
};

long LookAhead(aClipLevel level)
{
    switch (level) {
    case kClipNone:
        return 0;
    case kClipLow:
        return gLowClipNbr;
    case kClipMedium:
        return gMedClipNbr;
    case kClipHigh:
        return gHighClipNbr;
    case kClipAll:
        break;
    }
    return INT_MAX;
}

double SignedArea(const Path& ring)
{
    double area = 0;
    for (std::size_t i = 1; i < ring.size(); ++i)
        area += (ring[i - 1] - ring.front()).Cross(ring[i] - ring.front()) / 2;
    return area;
}

/// Returns the largest part of the parallel that keeps the full distance from the source.
Path LargestParallel(const Path& source, double distance, aSharpCorner sharp)
{
    const double area = SignedArea(source);
    const double outward = area > 0 ? distance : -distance;
    const T_clip_polygon parts =
        OffsetContour(T_contour(TGPolygonRef(source)), outward,
                      sharp == aSharpCorner::squared ? kLongestCurveMitre : kLongestMitre);
    Path largest;
    for (const T_contour& contour : parts.Contours()) {
        const Path part = contour.ConvertToFPoly().Points();
        if (std::abs(SignedArea(part)) > std::abs(SignedArea(largest)))
            largest = part;
    }
    if (SignedArea(largest) * area < 0)
        std::ranges::reverse(largest);
    return largest;
}

} // namespace

std::vector<TGPoint> OffsetPath(const aParOffSpec& spec, const std::vector<TGPoint>& path, bool closed,
                                aSharpCorner sharp)
{
    const Path source = DistinctPoints(path, closed);
    if (source.size() < 2 || !std::isfinite(spec.distance))
        return {};

    const bool ring = closed && source.size() > 2;
    const double distance = spec.side == kCounterclockwise ? spec.distance : -spec.distance;
    const ParallelLegs parallels(source, ring, distance, sharp);
    if (parallels.LongestRun() <= kCollapsed)
        return {};

    const RawParallel raw = parallels.Joined(ring);
    const bool hasRoom = parallels.ShortestRun() >= 0, clips = spec.clipLevel != kClipNone;
    if (!ring)
        return hasRoom || !clips ? raw.points : WithoutLoops(raw, spec.side, LookAhead(spec.clipLevel));
    const bool isWhole = hasRoom && !(clips && LegBoxes(raw.points).CrossesItself(true));
    // A source that crosses itself has no inside, so there is no way to tell which parts to remove.
    if (isWhole || LegBoxes(source).CrossesItself(true))
        return raw.points;
    if (clips)
        return LargestParallel(source, distance, sharp);
    const bool isInsideOut = SignedArea(raw.points) * SignedArea(source) < 0;
    return isInsideOut ? Path() : raw.points;
}
