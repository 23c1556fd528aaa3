#include "TessagramPro/Tools/Flood/FloodTrace.h"

#include "BMUtilities/SystemExtensions.h"
#include "QuorCommon/TGLog.h"
#include "QuorCommon/TGPolygonRef.h"
#include "TessagramPro/Tools/Flood/FloodOutline.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Operations/StoreObjects.h"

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

/// Measures each chord by itself: the path can leave a curve anywhere, and follow it back.
double FloodTrace::AreaBeyondChords() const
{
    constexpr double kFine = kOutlineTolerance / 64;
    std::map<const TGObjectSpec*, std::vector<TGPoint>> outlines; // from left to right
    double area = 0;
    for (std::size_t i = 0; i < mSteps.size(); ++i) {
        const TGObjectSpec* const object = mSteps[i].onto.object;
        if (!object)
            continue;
        const auto [place, isNew] = outlines.try_emplace(object);
        std::vector<TGPoint>& outline = place->second;
        if (isNew) {
            outline = StrokedPath(*object, kFine).Points();
            std::ranges::sort(outline, {}, &TGPoint::h);
        }
        const TGPoint start = mSteps[i].point, end = mSteps[(i + 1) % mSteps.size()].point;
        const TGPoint middle = MidPt(start, end);
        const double reach = LineLength(start, end) / 2;
        const auto first = std::ranges::lower_bound(outline, middle.h - reach, {}, &TGPoint::h);
        const auto last = std::ranges::upper_bound(outline, middle.h + reach, {}, &TGPoint::h);
        const auto nearest = std::min_element(first, last, [&](const TGPoint& a, const TGPoint& b) {
            return LineMagnitude(a, middle) < LineMagnitude(b, middle);
        });
        // Other points of the outline can be closer than the ends of a straight side.
        if (nearest != last && TGLine(start, end).Distance(*nearest) <= kOutlineTolerance)
            area += (*nearest - start).Cross(end - start) * 2 / 3; // of a parabola
    }
    return area;
}

void FloodTrace::DrawFloodPoly() const
{
    TGTrace("ThePoly.size(): %zu", mSteps.size());
}
