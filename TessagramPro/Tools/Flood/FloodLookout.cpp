#include "TessagramPro/Tools/Flood/FloodLookout.h"

#include "Tessagramdb/Object/ObjectToPoly.h"

namespace {

/// Distances that differ by less count as equal, so that rounding can't hide a line that ends on another.
constexpr double kSameDistance = 0.0003;
/// A narrower gap needs no bridge, since both of its ends would be the same point.
constexpr double kTouching = 0.001;
constexpr double kRounding = 1e-6;
constexpr double kParallel = 0.0001;
/// Lines at a smaller angle would intersect far from the gap between them, so the gap gets a bridge.
constexpr double kShallow = 0.1;

} // namespace

double FloodLookout::CDLineInfo::Crossing() const
{
    const TGPoint& nearer = std::abs(c.v) < std::abs(d.v) ? c : d;
    return std::abs(nearer.v) <= kTouching ? nearer.h : TPt(c, d, c.v / (c.v - d.v)).h;
}

TGPoint FloodLookout::CDLineInfo::NearestTo(const TGPoint& point) const
{
    return TPt(c, d, std::clamp((point - c).Dot(d - c) / LineMagnitude(c, d), 0.0, 1.0));
}

/// Prefers the nearest right turn, or else the farthest left turn. At the same point, prefers the turn that
/// is farthest to the right.
bool FloodLookout::Choice::Beats(const Choice& other) const
{
    const bool turnsLeft = angle > 0;
    if (turnsLeft != (other.angle > 0))
        return !turnsLeft;
    if (std::abs(distance - other.distance) > kSameDistance)
        return turnsLeft == (distance > other.distance);
    if (std::abs(angle - other.angle) > kRounding)
        return angle < other.angle;
    return LineLength(turn.point, turn.onto.end) >
           LineLength(other.turn.point, other.turn.onto.end) + kSameDistance;
}

FloodLookout::FloodLookout(const TGPoint& point, const FloodEdge& edge,
                           const std::optional<FloodEdge>& previous, std::span<const FloodTurn> barred)
    : mPoint(point), mAhead(edge.Direction()), mEdge(edge),
      mEnd(std::max(RotateHorizontalToPtX(edge.end).h, 0.0), 0), mPrevious(previous), mBarred(barred)
{
}

std::optional<FloodTurn> FloodLookout::NextTurn(FloodEdges& edges)
{
    for (TGPoint from = mPoint;;) {
        mChoice.reset();
        mContinuation.reset();
        TGRect box;
        MakeBBox(from, mEdge.end, mEdge.halfPen, box);
        std::vector<CDLineInfo> lines;
        for (const FloodEdge* edge : edges.Meeting(box))
            TraceLineCD(lines.emplace_back(Seen(*edge)));
        BridgeFromEnd(lines);
        BridgeToTips(lines);

        if (!mContinuation || (mChoice && mChoice->angle <= 0))
            return mChoice ? std::optional(mChoice->turn) : std::nullopt;
        from = mEdge.end;
        ExtendLine(*mContinuation);
    }
}

TGPoint FloodLookout::RotateHorizontalToPtX(const TGPoint& point) const
{
    return {mAhead.Dot(point - mPoint), mAhead.Cross(point - mPoint)};
}

TGPoint FloodLookout::RotateToLookAngle(const TGPoint& seen) const
{
    return mPoint + mAhead * seen.h + TGPoint(-mAhead.v, mAhead.h) * seen.v;
}

FloodLookout::CDLineInfo FloodLookout::Seen(const FloodEdge& edge) const
{
    return {edge, RotateHorizontalToPtX(edge.start), RotateHorizontalToPtX(edge.end)};
}

double FloodLookout::Reach(const CDLineInfo& line) const
{
    // A bridge ends exactly on its target. Other edges need a minimum reach, since even the thinnest line
    // that ends on a curve misses its flattened outline.
    return mEdge.IsBridge() ? kSameDistance : std::max(mEdge.halfPen + line.edge.halfPen, kOutlineTolerance);
}

bool FloodLookout::LiesOnPreviousEdge(const FloodEdge& edge) const
{
    if (!mPrevious)
        return false;
    const TGPoint along = mPrevious->Direction();
    return std::abs(along.Cross(edge.Direction())) <= kParallel &&
           std::abs(along.Cross(edge.start - mPrevious->start)) <= kFloodClosing;
}

/// A short end that just sticks out of an object must not be connected to it a second time.
bool FloodLookout::HasJustLeft(const FloodEdge& edge) const
{
    return mPrevious && mPrevious->object == edge.object && mEnd.h < mEdge.halfPen / kShallow;
}

void FloodLookout::TraceLineCD(CDLineInfo line)
{
    if (line.Sine() <= kParallel && std::max(std::abs(line.c.v), std::abs(line.d.v)) <= kFloodClosing)
        return HandleColinearLine(line);

    if (EssentiallyIdentical(line.edge.end, mEdge.end))
        line.SwapEnds();
    if (EssentiallyIdentical(line.edge.start, mEdge.end))
        return TraceCDFromB(line);
    if (LiesOnPreviousEdge(line.edge))
        return;

    if (line.c.v > line.d.v)
        line.SwapEnds();
    const bool above = line.d.v < -kTouching;
    const bool below = line.c.v > kTouching;
    if (!above && !below)
        return TraceOnOrCrossing(line);

    if (HasJustLeft(line.edge))
        return;
    if (line.Sine() < kShallow)
        return TraceAlongside(line);
    if (below)
        return TraceBothPtsBelow(line);
    line.SwapEnds();
    TraceBothPtsAbove(line);
}

void FloodLookout::HandleColinearLine(CDLineInfo line)
{
    if (line.c.h > line.d.h)
        line.SwapEnds();
    const double farthest = mContinuation ? mContinuation->d.h : mEnd.h;
    if (line.c.h <= mEnd.h + Reach(line) && line.d.h > farthest + kSameDistance)
        mContinuation = line;
}

/// For a line that starts where the edge ends.
void FloodLookout::TraceCDFromB(const CDLineInfo& line)
{
    const bool runsBack = line.Sine() <= kParallel && line.d.h < line.c.h;
    if (!runsBack)
        Offer({line.edge.start, line.edge});
}

/// For a line that runs next to the path, and may continue it where the edge ends.
void FloodLookout::TraceAlongside(const CDLineInfo& line)
{
    const TGPoint nearest = line.NearestTo(mEnd);
    if (mEdge.extendEnd && LineLength(nearest, mEnd) <= Reach(line))
        OfferBridge(mEnd.h, nearest);
}

/// For a turn at the end of the edge just before another line, as at the tangent of a circle.
void FloodLookout::BridgeFromEnd(const std::vector<CDLineInfo>& lines)
{
    if (!mChoice || !EssentiallyIdentical(mChoice->turn.point, mEdge.end))
        return;
    const CDLineInfo next = Seen(mChoice->turn.onto);
    for (const CDLineInfo& line : lines) {
        const TGPoint gap = line.NearestTo(mEnd) - mEnd;
        if (gap.Length() <= kTouching) {
            OfferFromEnd(line);
            continue;
        }
        const bool isNarrowest = gap.h > -kRounding && gap.Dot((next.d - next.c).Normalized()) < kRounding;
        const auto leadsNearer = [&](const CDLineInfo& other) {
            return (EssentiallyIdentical(other.c, mEnd + gap) || EssentiallyIdentical(other.d, mEnd + gap)) &&
                   LineLength(other.NearestTo(mEnd), mEnd) < gap.Length() - kRounding;
        };
        if (gap.v > 0 && isNarrowest && gap.Length() <= Reach(line) &&
            std::ranges::none_of(lines, leadsNearer))
            OfferBridge(mEnd.h, mEnd + gap);
    }
}

/// For a line on which the edge ends, at however small an angle.
void FloodLookout::OfferFromEnd(const CDLineInfo& line)
{
    if (line.Sine() <= kParallel)
        return;
    for (const FloodEdge& onto : {line.edge, line.edge.Reversed()}) {
        if (!EssentiallyIdentical(onto.end, mEdge.end))
            Offer({mEdge.end, onto});
    }
}

/// The opposite case: a line in the area comes close to the edge, and its tip is the closest point.
void FloodLookout::BridgeToTips(const std::vector<CDLineInfo>& lines)
{
    const auto leadsNearer = [&lines](const TGPoint& tip) {
        return std::ranges::any_of(lines, [&tip](const CDLineInfo& line) {
            return (EssentiallyIdentical(line.c, tip) && line.d.v < tip.v - kRounding) ||
                   (EssentiallyIdentical(line.d, tip) && line.c.v < tip.v - kRounding);
        });
    };
    const auto startsAtTip = [&](const CDLineInfo& line) {
        if (!line.edge.extendStart)
            return !leadsNearer(line.c);
        // A free end that points at the edge is extended instead. The path is already passing one that
        // overlaps the edge.
        return line.Sine() < kShallow && line.NearestTo({}).Length() > Reach(line) &&
               (line.c.h < line.d.h || !leadsNearer(line.c));
    };
    for (const CDLineInfo& line : lines) {
        for (const CDLineInfo& side : {line, CDLineInfo{line.edge.Reversed(), line.d, line.c}}) {
            const TGPoint& tip = side.c;
            if (tip.v > kTouching && tip.v <= Reach(side) && tip.h <= mEnd.h && startsAtTip(side) &&
                !LiesOnPreviousEdge(side.edge))
                OfferBridge(tip.h, tip);
        }
    }
}

/// `line` starts at its upper end.
void FloodLookout::TraceOnOrCrossing(CDLineInfo line)
{
    // A line that extends into the area by no more than the pen only touches the edge from above.
    const bool isStub = line.edge.extendEnd && line.d.v <= mEdge.halfPen && line.Sine() >= kShallow;
    if (line.d.v <= kTouching || isStub) {
        line.SwapEnds();
        return TraceBothPtsAbove(line);
    }
    if (line.Crossing() <= mEnd.h + kSameDistance)
        return OfferCrossing(line);
    if (mEdge.extendEnd && LineLength(line.NearestTo(mEnd), mEnd) <= Reach(line))
        OfferCrossing(line);
}

/// `line` starts at its lower end. It matters only at the end of the edge. If it meets the edge earlier, it
/// is found when the path comes back on the other side.
void FloodLookout::TraceBothPtsAbove(const CDLineInfo& line)
{
    const double beyond = line.Crossing() - mEnd.h;
    const bool atEnd = std::abs(beyond) <= kSameDistance || (beyond > 0 && mEdge.extendEnd);
    if (atEnd && LineLength(line.NearestTo(mEnd), mEnd) <= Reach(line))
        OfferCrossing(line);
}

/// `line` starts at its upper end.
void FloodLookout::TraceBothPtsBelow(const CDLineInfo& line)
{
    const TGPoint foot(std::min(line.c.h, mEnd.h), 0);
    const bool endsOnEdge = line.edge.extendStart && foot.h > 0 && LineLength(foot, line.c) <= Reach(line);
    const bool edgeEndsOnIt = mEdge.extendEnd && LineLength(line.NearestTo(mEnd), mEnd) <= Reach(line);
    if (!endsOnEdge && !edgeEndsOnIt)
        return;
    const double crossing = line.Crossing();
    if (!line.edge.extendStart)
        OfferBridge(mEnd.h, line.NearestTo(mEnd));
    else if (crossing > kSameDistance && (crossing <= mEnd.h || mEdge.extendEnd))
        OfferCrossing(line);
    else if (endsOnEdge)
        OfferBridge(foot.h, line.c);
}

/// If the line starts on the path, turns exactly at its start. Otherwise the previous edge could be ahead.
void FloodLookout::OfferCrossing(const CDLineInfo& line)
{
    const double crossing = line.Crossing();
    if (crossing > mEnd.h + Reach(line) / kShallow)
        OfferBridge(mEnd.h, line.NearestTo(mEnd));
    else if (crossing > kSameDistance)
        Offer({std::abs(line.c.v) <= kTouching ? line.edge.start : RotateToLookAngle({crossing, 0}),
               line.edge});
}

void FloodLookout::OfferBridge(double distance, const TGPoint& to)
{
    const FloodEdge bridge{RotateToLookAngle({distance, 0}), RotateToLookAngle(to)};
    if (distance > kSameDistance && LineLength(bridge.start, bridge.end) > kSameDistance)
        Offer({bridge.start, bridge});
}

void FloodLookout::Offer(const FloodTurn& turn)
{
    if (std::ranges::any_of(mBarred, [&](const FloodTurn& barred) { return turn.Repeats(barred); }))
        return;
    const CDLineInfo line = Seen(turn.onto);
    const TGPoint point = RotateHorizontalToPtX(turn.point);
    Choice choice{turn, point.h, -(line.d - line.c).Angle()};
    choice.turn.closesGap = turn.onto.IsBridge() || point.h > mEnd.h + kFloodClosing ||
                            LineLength(point, line.NearestTo(point)) > kFloodClosing;
    if (!mChoice || choice.Beats(*mChoice))
        mChoice = choice;
}

void FloodLookout::ExtendLine(const CDLineInfo& line)
{
    mEdge = {mEdge.start,         line.edge.end,     mEdge.extendStart,
             line.edge.extendEnd, line.edge.halfPen, line.edge.object};
    mEnd.h = line.d.h;
}
