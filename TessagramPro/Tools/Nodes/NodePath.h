#pragma once

#include "QuorCommon/TGBezier.h"
#include "QuorCommon/TGPolygonRef.h"

#include <optional>

/// A node, and the control points of the curve before and after it. A missing control point has the same
/// position as the node.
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
    /// Whether the curve has no corner here.
    bool IsSmooth() const;
    /// Also moves the control points.
    void MoveTo(const TGPoint& place);

    TGPoint in;
    TGPoint pt;
    TGPoint out;
    bool selected = false;
};

enum class PathControl { in, out };

/// The nodes of a polygon or a curve while they are edited. A plain value that doesn't depend on the drawing
/// or the pointer. Leg i leads from node i to the next one. The last leg of a closed path leads back to node
/// 0, which isn't repeated here, though it is in objects.
class NodePath
{
public:
    NodePath() = default;
    /// A node has three points, or one.
    NodePath(const TGPolygonRef& points, int pointsOfNode);
    TGPolygonRef Points(int pointsOfNode) const;
    /// Sets the control points from a curve through the same nodes.
    void TakeControls(const TGPolygonRef& points);
    /// Ignores the selection.
    bool SameShape(const NodePath& other) const;

    size_t LegCount() const { return nodes.size() < 2 ? 0 : nodes.size() - (closed ? 0 : 1); }
    size_t NodeAfter(size_t index) const { return (index + 1) % nodes.size(); }
    bool IsEnd(size_t index) const { return !closed && (index == 0 || index + 1 == nodes.size()); }
    size_t OtherEnd(size_t end) const { return end == 0 ? nodes.size() - 1 : 0; }
    TGBezier Leg(size_t index) const;

    size_t SelectedCount() const;
    void SelectAll(bool selected);
    void SelectOnly(size_t index);
    /// The end at which drawing continues. Only this node is selected.
    std::optional<size_t> GrowingEnd() const;
    /// The only selected node, if no node can follow it.
    std::optional<size_t> LoneNode() const;
    /// Adds a node beyond that end, or else at the end of the path, and selects only it. Returns its index.
    size_t Extend(const TGPoint& point);

    // In a region with a hole, nodes at the same point move together: there, the path leaves the outline for
    // the hole, and comes back.

    void OffsetSelected(const TGPoint& distance);
    void MoveNode(size_t index, const TGPoint& place);
    /// Opens a closed path that has fewer nodes than `fewestClosed` left. Selects a new end after deleting
    /// one.
    void DeleteSelected(size_t fewestClosed);
    void InsertNode(size_t leg, const TGPoint& point);
    /// Adds a node without changing the curve.
    void DivideLeg(size_t leg, double t);

    /// Makes this node the first one of a closed path.
    void BeginWith(size_t index);
    /// Opens the path at its first node. A copy of that node stays behind as the last one.
    void OpenAtFirst();
    /// Closes the path. Its ends must be at the same point, and become one node.
    void JoinEnds();
    /// Moves an end to the point where its leg, or the continuation of the leg, is closest to the given
    /// point. The leg keeps its shape. Returns false and changes nothing if there is no such point.
    bool SlideEnd(size_t end, const TGPoint& point);

    /// Removes both control points or, if one is missing, adds the missing ones along the curve.
    void ConvertNode(size_t index);
    /// At an open end, also removes the control point that has no effect.
    void RetractControl(size_t index, PathControl control);
    /// If `linked`, the opposite control point keeps its distance and stays in line.
    void MoveControl(size_t index, PathControl control, const TGPoint& point, bool linked);

    /// Moves the control points of a leg. A smooth node stays smooth.
    void FloatLeg(size_t leg, const TGPoint& distance);
    /// Whether PullLeg can reach every point. The leg must have both control points, in different directions.
    bool CanPullLeg(size_t leg) const;
    /// Changes the distance of the control points to move the midpoint of the leg to this point.
    void PullLeg(size_t leg, const TGPoint& middle);

    std::vector<PathNode> nodes;
    bool closed = false;

private:
    bool HasHole() const;
    const PathNode* Before(size_t index) const;
    const PathNode* After(size_t index) const;
};
