#include "TessagramPro/Tools/Flood/FloodTrace.h"

#include "BMUtilities/SystemExtensions.h"
#include "QuorCommon/TGLog.h"
#include "QuorCommon/TGPolygonRef.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Tools/Flood/FloodOutline.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Operations/StoreObjects.h"

using T = TGObjectType;

namespace {

constexpr std::size_t kMostSteps = 200'000;
constexpr std::size_t kMostTraps = 8;
/// A triangle, with its first point repeated.
constexpr int kFewestPoints = 4;

/// Whether the path is clockwise on screen. A counterclockwise path has followed the outside of a shape.
bool RunsClockwise(const std::vector<TGPoint>& points)
{
    constexpr double kRounding = 1e-6; // of a loose line, followed out and back
    double area = 0;
    for (std::size_t i = 2; i < points.size(); ++i)
        area += (points[i - 1] - points[0]).Cross(points[i] - points[0]);
    return area > kRounding;
}

/// Returns nothing for an object with straight sides.
std::vector<TGPoint> FineCurve(const TGObject& object)
{
    constexpr double kFine = kOutlineTolerance / 16;
    TGObject unfilled = IsSplineID(&object) ? object.GroupList()[0] : object;
    unfilled.SetFillPattern(kNonePat()); // a filled arc would include its two radii
    if (!IsElliptic(unfilled) && !unfilled.WhatObjInSet(T::rrect, T::smooth, T::bez))
        return {};
    std::vector<TGPoint> points = BuildObjectPoly(&unfilled, kFine).Points();
    points.push_back(points.front()); // also removes the last point of a closed curve
    points.erase(std::unique(points.begin(), points.end()), points.end());
    points.pop_back();
    return points;
}

} // namespace

FloodTrace::FloodTrace(FloodEdges& edges, const TGPoint& click, const std::optional<TGRect>& view)
    : mEdges(edges), mClick(click), mView(view)
{
}

std::optional<FloodRegion> FloodTrace::BeginTheFlood(const FloodTurn& start)
{
    while (const std::optional<std::size_t> stepsBefore = WalkFrom(start)) {
        if (std::optional<FloodRegion> region = ReviewOurPoly(); region || !OpenTrap(*stepsBefore))
            return region;
    }
    return std::nullopt;
}

bool FloodTrace::ReachesAround(const FloodTurn& start)
{
    WalkFrom(start);
    const std::vector<TGPoint> corners = Corners();
    return !RunsClockwise(corners) && std::ranges::any_of(corners, [&](const TGPoint& corner) {
        return start.onto.Direction().Cross(corner - start.point) > kFloodClosing;
    });
}

std::optional<std::size_t> FloodTrace::WalkFrom(const FloodTurn& start)
{
    mSteps.clear();
    mStepsByH.clear();
    FloodTurn step = start;
    std::optional<FloodEdge> previous;
    while (mSteps.size() < kMostSteps && !Aborted()) {
        ++mStepsWalked;
        FloodLookout lookout(step.point, step.onto, previous, mBarred);
        const std::optional<FloodTurn> turn = lookout.NextTurn(mEdges);
        const FloodEdge& edge = lookout.Edge();
        if (turn && mView && !mView->Contains(turn->point))
            break;
        previous = turn ? std::optional(edge) : std::nullopt;
        step = turn.value_or(FloodTurn{edge.end, edge.Reversed()});
        if (!std::isfinite(step.point.h + step.point.v))
            break;
        if (const std::optional<std::size_t> first = AppendToPoly(step)) {
            mSteps.erase(mSteps.begin(), mSteps.begin() + std::ptrdiff_t(*first));
            return first;
        }
    }
    return std::nullopt;
}

std::optional<std::size_t> FloodTrace::AppendToPoly(const FloodTurn& step)
{
    // The path also passes twice where a loose line leaves the boundary, so compare the previous step, too.
    const auto last = mStepsByH.upper_bound(step.point.h + kFloodClosing);
    for (auto known = mStepsByH.lower_bound(step.point.h - kFloodClosing); known != last; ++known) {
        const std::size_t index = known->second;
        if (index > 0 && step.Repeats(mSteps[index]) && mSteps.back().Repeats(mSteps[index - 1]))
            return index;
    }
    mStepsByH.emplace(step.point.h, mSteps.size());
    mSteps.push_back(step);
    return std::nullopt;
}

/// The path may pass a gap that only the pens close on one side, and bridge it on the other. It then gets
/// into a pocket and never leaves it. If the gap stays open, the path gets out again.
bool FloodTrace::OpenTrap(std::size_t stepsBefore)
{
    const bool isTrap = stepsBefore > 1 && RunsClockwise(Corners());
    const auto gap = std::ranges::find_if(mSteps, &FloodTurn::closesGap);
    if (!isTrap || gap == mSteps.end() || mBarred.size() == kMostTraps)
        return false;
    mBarred.push_back(*gap);
    return true;
}

std::vector<TGPoint> FloodTrace::Corners() const
{
    std::vector<TGPoint> points;
    for (const FloodTurn& step : mSteps)
        points.push_back(step.point);
    return points;
}

std::optional<FloodRegion> FloodTrace::ReviewOurPoly() const
{
    DrawFloodPoly();
    std::vector<TGPoint> points = Corners();
    if (!RunsClockwise(points) || !PtInPoly(mClick, points))
        return std::nullopt;

    // Start at the farthest point: cleaning up keeps the first point, and the farthest one is a real corner.
    const auto distance = [this](const TGPoint& point) { return LineMagnitude(mClick, point); };
    std::ranges::rotate(points, std::ranges::max_element(points, {}, distance));
    points.push_back(points.front());

    TGObject outline = NewToolObject(TGObjectType::poly);
    outline.SetPolygonRef(TGPolygonRef(points));
    outline.SetClosed(true);
    RemoveInLines(outline);
    RemoveSpikes(outline);
    RemoveInLines(outline);
    if (outline.PolygonRef().size() < kFewestPoints)
        return std::nullopt;
    return FloodRegion{outline, SingleObject(), {}, FollowsSwing(), AreaBeyondChords()};
}

TGObjectSpec FloodTrace::SingleObject() const
{
    const TGObjectSpec* single = nullptr;
    for (const FloodTurn& step : mSteps) {
        if (step.onto.IsBridge())
            continue;
        if (single && single != step.onto.object)
            return {};
        single = step.onto.object;
    }
    return single ? *single : TGObjectSpec();
}

/// Whether the path follows the swing of a door. The center of the arc is then the hinge: a corner of the
/// area, or close to one inside the frame. This excludes rounded corners.
bool FloodTrace::FollowsSwing() const
{
    constexpr double kWidestFrame = 0.1; // relative to the leaf
    const TGObjectSpec* last = nullptr;
    return std::ranges::any_of(mSteps, [&](const FloodTurn& step) {
        if (step.onto.IsBridge() || std::exchange(last, step.onto.object) == step.onto.object)
            return false;
        const TGObjectSpec& arc = *step.onto.object;
        const bool isInGroup = arc.List() != mEdges.LayerListOf(step.onto);
        if (!isInGroup || !arc->WhatObjInSet(TGObjectType::arc, TGObjectType::rtArc))
            return false;
        const TGRect circle = arc->UnRtRect();
        return std::ranges::any_of(mSteps, [&](const FloodTurn& corner) {
            return LineLength(corner.point, circle.MidPt()) <= kWidestFrame * circle.Width() / 2;
        });
    });
}

/// Follows each curve beside its chords, since it can be too long to be searched for every chord.
double FloodTrace::AreaBeyondChords() const
{
    double area = 0;
    const TGObjectSpec* last = nullptr;
    std::vector<TGPoint> curve;
    std::size_t at = 0;
    const auto stepToward = [&](const TGPoint& target) {
        for (const std::size_t next : {(at + 1) % curve.size(), (at + curve.size() - 1) % curve.size()})
            if (LineLength(curve[next], target) < LineLength(curve[at], target)) {
                at = next;
                return true;
            }
        return false;
    };
    for (std::size_t i = 0; i < mSteps.size(); ++i) {
        const FloodEdge& edge = mSteps[i].onto;
        const TGPoint start = mSteps[i].point, end = mSteps[(i + 1) % mSteps.size()].point;
        const bool isNew = std::exchange(last, edge.object) != edge.object;
        if (isNew)
            curve = edge.IsBridge() ? std::vector<TGPoint>() : FineCurve(*edge.object);
        if (curve.empty())
            continue;
        if (isNew || !EssentiallyIdentical(start, edge.start)) { // the curve may cross itself at the start
            const auto distance = [&](const TGPoint& point) { return LineLength(point, MidPt(start, end)); };
            at = std::size_t(std::ranges::min_element(curve, {}, distance) - curve.begin());
        }
        while (stepToward(start)) {
        }
        TGPoint previous = start;
        while (stepToward(end))
            area += (std::exchange(previous, curve[at]) - start).Cross(curve[at] - start) / 2;
        area += (previous - start).Cross(end - start) / 2;
    }
    return area;
}

void FloodTrace::DrawFloodPoly() const
{
    TGTrace("ThePoly.size(): %zu", mSteps.size());
}
