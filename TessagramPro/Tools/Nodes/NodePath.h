#pragma once

#include "QuorCommon/TGBezier.h"
#include "QuorCommon/TGPolygonRef.h"

#include <optional>

/// A node, and the controls that steer the curve on its way in and out. A control that is not there lies on
/// the node.
struct PathNode
{
    explicit PathNode(const TGPoint& point, bool isSelected = false)
        : PathNode(point, point, point, isSelected)
    {
    }
    PathNode(const TGPoint& inControl, const TGPoint& point, const TGPoint& outControl,
             bool isSelected = false)
        : in(inControl), pt(point), out(outControl), selected(isSelected)
    {
    }

    bool HasIn() const { return in != pt; }
    bool HasOut() const { return out != pt; }
    /// The curve passes it without a corner.
    bool IsSmooth() const;
    /// With its controls.
    void MoveTo(const TGPoint& place);

    TGPoint in;
    TGPoint pt;
    TGPoint out;
    bool selected = false;
};

enum class PathControl { in, out };

/// The nodes of a polygon or a curve while they are edited. It is a plain value, and knows neither drawing
/// nor pointer. Leg i leads from node i to the next; the last one of a closed path leads back to node 0,
/// which is there once. Objects repeat it at their end.
class NodePath
{
public:
    NodePath() = default;
    /// With three points a node, or one.
    NodePath(const TGPolygonRef& points, int pointsOfNode);
    TGPolygonRef Points(int pointsOfNode) const;
    /// The controls that a curve through the same nodes has been given.
    void TakeControls(const TGPolygonRef& points);
    /// Selections do not count.
    bool SameShape(const NodePath& other) const;

    size_t LegCount() const { return nodes.size() < 2 ? 0 : nodes.size() - (closed ? 0 : 1); }
    size_t NodeAfter(size_t index) const { return (index + 1) % nodes.size(); }
    bool IsEnd(size_t index) const { return !closed && (index == 0 || index + 1 == nodes.size()); }
    size_t OtherEnd(size_t end) const { return end == 0 ? nodes.size() - 1 : 0; }
    TGBezier Leg(size_t index) const;

    size_t SelectedCount() const;
    void SelectAll(bool selected);
    void SelectOnly(size_t index);
    /// The end that drawing goes on from: it alone is selected.
    std::optional<size_t> GrowingEnd() const;
    /// The only selected node, when nothing can follow it.
    std::optional<size_t> LoneNode() const;
    /// Beyond that end, or the last, as the only selected node. Gives its place.
    size_t Extend(const TGPoint& point);

    // In a region with a hole, what lies at one place moves together: it leaves its outline there for the
    // hole, and comes back.

    void OffsetSelected(const TGPoint& distance);
    void MoveNode(size_t index, const TGPoint& place);
    /// A closed path of fewer nodes than `fewestClosed` opens. An end that is left by a deleted one is
    /// selected.
    void DeleteSelected(size_t fewestClosed);
    void InsertNode(size_t leg, const TGPoint& point);
    /// The curve stays as it is.
    void DivideLeg(size_t leg, double t);

    /// Lets a closed path begin with that node.
    void BeginWith(size_t index);
    /// Between a copy of the first node, which stays behind as the last, and the first one itself.
    void OpenAtFirst();
    /// The ends lie on each other, and become one node.
    void JoinEnds();
    /// Moves an end to where its leg, or the way that it would go on, comes nearest to the point. The leg
    /// keeps its form. False, and nothing is changed, when it comes near nowhere.
    bool SlideEnd(size_t end, const TGPoint& point);

    /// Draws both controls in; or pulls out those that are missing, along the curve.
    void ConvertNode(size_t index);
    /// On an open end the control that steers nothing follows.
    void RetractControl(size_t index, PathControl control);
    /// The opposite control, when it is linked, keeps its length and stays in line.
    void MoveControl(size_t index, PathControl control, const TGPoint& point, bool linked);

    /// Moves the controls of a leg. A smooth node stays smooth.
    void FloatLeg(size_t leg, const TGPoint& distance);
    /// Whether PullLeg can reach every point: its controls are there, and point in different directions.
    bool CanPullLeg(size_t leg) const;
    /// Lengthens the controls so that the middle of the leg comes to the point.
    void PullLeg(size_t leg, const TGPoint& middle);

    std::vector<PathNode> nodes;
    bool closed = false;

private:
    bool HasHole() const;
    const PathNode* Before(size_t index) const;
    const PathNode* After(size_t index) const;
};
