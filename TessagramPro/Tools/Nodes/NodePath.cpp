/*
 * Holds the geometry of path editing: it reads nodes from the points of an object, changes them,
 * and writes them back. A control point that coincides with its node counts as missing, and the
 * methods rely on this to tell corners from curves. Legs aren't stored but derived from
 * neighbouring nodes, wrapping around if the path is closed, so inserting, deleting or rotating
 * nodes changes the numbers of legs too. The selection is part of the nodes and decides where the
 * path grows and what is moved or deleted.
 */
#include "TessagramPro/Tools/Nodes/NodePath.h"

#include "TessagramPro/Geometry/BezierPoints.h"
#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Geometry/NormalsAndTangents.h"
#include "Tessagramdb/Geometry/BezierNodes.h"
#include "Tessagramdb/Geometry/Cuts.h"

#include <functional>

namespace {

/// Directions that differ by fewer degrees count as equal.
constexpr double kSmoothWithin = 2;
// PullLeg divides by the cross product of the two control directions, which approaches zero as
// they become parallel or opposite. At 15 degrees the division already magnifies about 3.9 times.
constexpr double kLeastPullAngle = 15;
/// How far an end can slide beyond its leg, relative to the range of the curve's parameter.
constexpr double kContinuation = 10;

TGPoint Toward(const TGPoint& direction, double length)
{
    return direction.Normalized() * length;
}

} // namespace

bool PathNode::IsSmooth() const
{
    // Compares the direction of arrival with that of departure. The control points may have
    // different distances from the node.
    return HasIn() && HasOut() && IncludedAngle(GetAngle(in, pt), GetAngle(pt, out)) < kSmoothWithin;
}

void PathNode::MoveTo(const TGPoint& place)
{
    // A missing control point must stay exactly on the node.
    in = HasIn() ? in + (place - pt) : place;
    out = HasOut() ? out + (place - pt) : place;
    // Must come last, because the tests and offsets above need the old position.
    pt = place;
}

// From an object, and back

NodePath::NodePath(const TGPolygonRef& points, int pointsOfNode) : closed(points.Closed())
{
    // Points left over that don't make a whole node are ignored: 7 points at 3 per node give 2
    // nodes.
    for (int index = 0; index + pointsOfNode <= points.size(); index += pointsOfNode) {
        if (pointsOfNode == 1)
            nodes.emplace_back(points.GetPoint(index));
        else
            nodes.emplace_back(points.GetPoint(index), points.GetPoint(index + 1),
                               points.GetPoint(index + 2));
    }
    if (!closed || nodes.size() < 2 || !AlmostEqualPt(nodes.front().pt, nodes.back().pt))
        return;
    // The node that is removed has the control point of the closing leg.
    nodes.front().in = nodes.back().in;
    nodes.pop_back();
}

TGPolygonRef NodePath::Points(int pointsOfNode) const
{
    std::vector<TGPoint> points;
    // Leaves room for the first node, which a closed path repeats at the end. A closed triangle
    // gives 4 nodes, or 12 points at 3 per node, and the constructor removes the repeated one
    // again.
    points.reserve((nodes.size() + 1) * pointsOfNode);
    const auto append = [&](const PathNode& node) {
        if (pointsOfNode == 1)
            points.push_back(node.pt);
        else
            points.insert(points.end(), {node.in, node.pt, node.out});
    };
    std::ranges::for_each(nodes, append);
    if (closed && !nodes.empty())
        append(nodes.front());
    TGPolygonRef polygon(points);
    polygon.SetClosed(closed);
    return polygon;
}

void NodePath::TakeControls(const TGPolygonRef& points)
{
    // Reading the curve as a NodePath folds a repeated last node into the first, so the indexes
    // match those here. Positions and selection stay as they are.
    const NodePath given(points, 3);
    for (size_t index = 0; index < std::min(nodes.size(), given.nodes.size()); ++index) {
        nodes[index].in = given.nodes[index].in;
        nodes[index].out = given.nodes[index].out;
    }
}

bool NodePath::SameShape(const NodePath& other) const
{
    return closed == other.closed &&
           std::ranges::equal(nodes, other.nodes, [](const PathNode& a, const PathNode& b) {
               return a.in == b.in && a.pt == b.pt && a.out == b.out;
           });
}

TGBezier NodePath::Leg(size_t index) const
{
    // The index must be below LegCount. For the last node of an open path, NodeAfter would wrap
    // around and give a leg that doesn't exist.
    const PathNode &from = nodes[index], &to = nodes[NodeAfter(index)];
    return {from.pt, from.out, to.in, to.pt};
}

const PathNode* NodePath::Before(size_t index) const
{
    if (index == 0)
        return closed ? &nodes.back() : nullptr;
    return &nodes[index - 1];
}

const PathNode* NodePath::After(size_t index) const
{
    return closed || index + 1 < nodes.size() ? &nodes[NodeAfter(index)] : nullptr;
}

// The selection

size_t NodePath::SelectedCount() const
{
    return std::ranges::count_if(nodes, &PathNode::selected);
}

void NodePath::SelectAll(bool selected)
{
    for (PathNode& node : nodes)
        node.selected = selected;
}

void NodePath::SelectOnly(size_t index)
{
    SelectAll(false);
    nodes[index].selected = true;
}

std::optional<size_t> NodePath::GrowingEnd() const
{
    if (closed || nodes.empty() || SelectedCount() != 1)
        return {};
    // The last node is tested first, so a path with a single selected node grows at its end.
    if (nodes.back().selected)
        return nodes.size() - 1;
    return nodes.front().selected ? std::optional<size_t>(0) : std::nullopt;
}

std::optional<size_t> NodePath::LoneNode() const
{
    // On a closed path GrowingEnd is empty, so any single selected node qualifies there; on an
    // open path, only one between the ends.
    if (SelectedCount() != 1 || GrowingEnd())
        return {};
    return size_t(std::ranges::find_if(nodes, &PathNode::selected) - nodes.begin());
}

size_t NodePath::Extend(const TGPoint& point)
{
    // With a single node, index 0 is also the last one, and the new node has to follow it. Hence
    // the test of the size.
    const bool atStart = nodes.size() > 1 && GrowingEnd() == 0;
    const size_t place = atStart ? 0 : nodes.size();
    nodes.emplace(nodes.begin() + place, point);
    SelectOnly(place);
    return place;
}

// Nodes

bool NodePath::HasHole() const
{
    constexpr int kPointsOfNode = 3;
    return HasCuts(Points(kPointsOfNode), kPointsOfNode);
}

void NodePath::OffsetSelected(const TGPoint& distance)
{
    const bool hasHole = HasHole();
    // The old positions are collected first. Otherwise a node at the same point could be compared
    // with one that has already moved, and would stay behind.
    std::vector<TGPoint> places;
    for (const PathNode& node : nodes)
        if (node.selected)
            places.push_back(node.pt);
    for (PathNode& node : nodes)
        if (node.selected || (hasHole && std::ranges::count(places, node.pt) > 0))
            node.MoveTo(node.pt + distance);
}

void NodePath::MoveNode(size_t index, const TGPoint& place)
{
    // A copy, because the position in the node changes during the loop while its twins still have
    // to be compared with the old one.
    const TGPoint from = nodes[index].pt;
    const bool hasHole = HasHole();
    for (PathNode& node : nodes)
        if (&node == &nodes[index] || (hasHole && node.pt == from))
            node.MoveTo(place);
}

void NodePath::DeleteSelected(size_t fewestClosed)
{
    // Read before erasing, since the flags go with the nodes. The path must not be empty here.
    const bool losesFirst = nodes.front().selected, losesLast = nodes.back().selected;
    std::erase_if(nodes, std::mem_fn(&PathNode::selected));
    // With `fewestClosed` 3, a triangle that loses one node has 2 left and opens.
    const bool opens = closed && nodes.size() < fewestClosed;
    closed = closed && !opens;
    if (nodes.empty() || closed)
        return;
    // No selected node is left at this point, so marking one end makes it the growing end. If an
    // open path only lost inner nodes, nothing gets selected.
    if (losesFirst)
        nodes.front().selected = true;
    else if (losesLast || opens)
        nodes.back().selected = true;
}

void NodePath::InsertNode(size_t leg, const TGPoint& point)
{
    nodes.emplace(nodes.begin() + leg + 1, point);
    SelectOnly(leg + 1);
}

void NodePath::DivideLeg(size_t leg, double t)
{
    PathNode &from = nodes[leg], &to = nodes[NodeAfter(leg)];
    PathNode node(from.pt);
    if (Leg(leg).Straight()) {
        node.pt = Leg(leg).TPt(t);
        node.in = CDMidPt(node.pt, from.pt);
        node.out = CDMidPt(node.pt, to.pt);
    } else {
        // Also overwrites the facing control points of both neighbours, because each half needs
        // shorter ones. At t = 0.5, a control point 6 away from the first node ends up 3 away.
        CalcFullBez(from.pt, from.out, to.in, to.pt, t, from.out, to.in, node.in, node.out, node.pt);
    }
    // Inserting can move the nodes in memory, so `from` and `to` must not be used after this.
    nodes.insert(nodes.begin() + leg + 1, node);
    SelectOnly(leg + 1);
}

// Closing and opening

void NodePath::BeginWith(size_t index)
{
    // Renumbers all nodes: with 5 nodes and index 2, old node 2 becomes 0 and old node 0 becomes
    // 3.
    std::ranges::rotate(nodes, nodes.begin() + index);
}

void NodePath::OpenAtFirst()
{
    closed = false;
    PathNode last = nodes.front();
    // Only the first node can stay selected, so that GrowingEnd can find a single end.
    last.selected = false;
    MirrorPt(last.in, last.pt, last.out);
    nodes.push_back(last);
    // Only after the copy was made, which needs the original incoming control point for what was
    // the closing leg. At each end, the control point without a leg now mirrors the other.
    MirrorPt(nodes.front().out, nodes.front().pt, nodes.front().in);
}

void NodePath::JoinEnds()
{
    // The last leg now arrives at the first node, so its control point moves there before the last
    // node goes. Needs at least two nodes.
    nodes.front().in = nodes.back().in;
    nodes.front().selected = true;
    nodes.pop_back();
    closed = true;
}

bool NodePath::SlideEnd(size_t end, const TGPoint& point)
{
    if (nodes.size() < 2)
        return false;
    // Treat the leg as if it ends at this node, whichever end it is.
    PathNode& node = nodes[end];
    PathNode& neighbour = nodes[end == 0 ? 1 : end - 1];
    TGPoint& arriving = end == 0 ? node.out : node.in;
    TGPoint& leaving = end == 0 ? neighbour.in : neighbour.out;
    TGPoint& beyond = end == 0 ? node.in : node.out;
    if (TGBezier(neighbour.pt, leaving, arriving, node.pt).Straight()) {
        node = PathNode(PerpendicularPt(neighbour.pt, node.pt, point), node.selected);
        return true;
    }

    TGPoint first = leaving, second = arriving, reach = node.pt, unused1, unused2;
    // Extends the same curve to ten times its parameter range, so the old end lies at t = 0.1, and
    // a foot at t = 0.15 is where the original would be at 1.5. Without a control point at the
    // end, only the leg itself is searched.
    if (arriving != node.pt)
        CalcFullBez(neighbour.pt, leaving, arriving, node.pt, kContinuation, first, unused1, second, unused2,
                    reach);
    TGPoint foot;
    double t = 0;
    // Nothing has been written to the nodes up to here, so a failure leaves the path as it was.
    if (!FoundNormalToBezPts(neighbour.pt, first, second, reach, point, point, foot, t))
        return false;
    CalcFullBez(neighbour.pt, first, second, reach, t, leaving, unused1, arriving, unused2, node.pt);
    MirrorPt(arriving, node.pt, beyond);
    return true;
}

// Control points

void NodePath::ConvertNode(size_t index)
{
    PathNode& node = nodes[index];
    if (nodes.size() < 2)
        return;
    if (node.HasIn() && node.HasOut()) {
        node.in = node.out = node.pt;
        return;
    }

    const PathNode *const before = Before(index), *const after = After(index);
    const TGPoint chord = (after ? after->pt : node.pt) - (before ? before->pt : node.pt);
    // An existing control point sets the direction, which makes the node smooth. A corner takes
    // the direction from the node before to the node after.
    const TGPoint direction = node.HasIn() ? node.pt - node.in : node.HasOut() ? node.out - node.pt : chord;
    const auto length = [&](const PathNode* neighbour, const TGPoint& opposite) {
        if (neighbour)
            return LineLength(node.pt, neighbour->pt) / 3;
        return opposite != node.pt ? LineLength(node.pt, opposite) : chord.Hypotenuse() / 3;
    };
    // A new control point is a third of the way to its neighbour. For a corner at (3, 4) between
    // (0, 0) and (6, 0), both lengths are 5 / 3, which gives control points near (1.33, 4) and
    // (4.67, 4).
    const double inLength = length(before, node.out), outLength = length(after, node.in);
    if (!node.HasIn())
        node.in = node.pt - Toward(direction, inLength);
    if (!node.HasOut())
        node.out = node.pt + Toward(direction, outLength);
}

void NodePath::RetractControl(size_t index, PathControl control)
{
    PathNode& node = nodes[index];
    const bool steersLeg = control == PathControl::in ? Before(index) : After(index);
    (control == PathControl::in ? node.in : node.out) = node.pt;
    if (IsEnd(index) && steersLeg)
        node.in = node.out = node.pt;
}

void NodePath::MoveControl(size_t index, PathControl control, const TGPoint& point, bool linked)
{
    PathNode& node = nodes[index];
    (control == PathControl::in ? node.in : node.out) = point;
    if (linked)
        PivotPt(node.pt, point, control == PathControl::in ? node.out : node.in);
}

// Legs

void NodePath::FloatLeg(size_t leg, const TGPoint& distance)
{
    const size_t to = NodeAfter(leg);
    // Both are determined before anything moves, because moving one control point alone would
    // already make a smooth node look like a corner.
    const bool startIsSmooth = nodes[leg].IsSmooth(), endIsSmooth = nodes[to].IsSmooth();
    // Moving both control points by the same distance moves the middle of the leg by 3/4 of it, so
    // 8 units move it by 6.
    MoveControl(leg, PathControl::out, nodes[leg].out + distance, startIsSmooth);
    MoveControl(to, PathControl::in, nodes[to].in + distance, endIsSmooth);
}

bool NodePath::CanPullLeg(size_t leg) const
{
    const PathNode &from = nodes[leg], &to = nodes[NodeAfter(leg)];
    if (!from.HasOut() || !to.HasIn())
        return false;
    const double turn = GetDeltaAngle(GetAngle(from.pt, from.out), GetAngle(to.pt, to.in));
    return turn >= kLeastPullAngle && turn <= 180 - kLeastPullAngle;
}

void NodePath::PullLeg(size_t leg, const TGPoint& middle)
{
    PathNode &from = nodes[leg], &to = nodes[NodeAfter(leg)];
    const TGPoint start = from.out - from.pt, end = to.in - to.pt;
    // The midpoint of the curve is halfway between the nodes, plus 3/8 of the vector to each control point.
    const TGPoint wanted = middle * 2 - from.pt - to.pt;
    // Zero if the directions are parallel, so CanPullLeg must have agreed first.
    const double across = start.Cross(end);
    // Crossing with one direction cancels it and leaves the factor of the other. From (0, 0) to
    // (8, 0) with vectors (2, 2) and (-2, 2), a middle of (4, 3) gives wanted (0, 6), across 8 and
    // both factors 4/3 * 12 / 8 = 2. Both control points then lie at (4, 4).
    from.out = from.pt + start * (4.0 / 3 * wanted.Cross(end) / across);
    to.in = to.pt + end * (4.0 / 3 * start.Cross(wanted) / across);
}
