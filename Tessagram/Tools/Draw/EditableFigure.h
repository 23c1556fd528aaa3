#pragma once

#include "QuorCommon/TGRect.h"

#include <algorithm>
#include <vector>

class QPainterPath;
class TGStrokeworks;

/// A row of nodes, open or closed, while a tool edits it: the common part of TGPolygon_ and TGBezier_. It is
/// a value type, so a tool's history is a list of copies.
///
/// Segment i goes from node i to the next one. The last segment of a closed figure goes back to node 0.
template <typename NodeType>
class EditableFigure
{
public:
    using Node = NodeType;

    std::vector<Node>& Nodes() { return mNodes; }
    const std::vector<Node>& Nodes() const { return mNodes; }
    void push_back(const Node& node) { mNodes.push_back(node); }
    bool& Closed() { return mClosed; }
    bool Closed() const { return mClosed; }

    size_t SegmentCount() const { return mNodes.size() < 2 ? 0 : mNodes.size() - (mClosed ? 0 : 1); }
    size_t NodeAfter(size_t index) const { return (index + 1) % mNodes.size(); }

    std::vector<size_t> SelectedNodes() const
    {
        std::vector<size_t> selected;
        for (size_t index = 0; index < mNodes.size(); ++index)
            if (mNodes[index].Selected())
                selected.push_back(index);
        return selected;
    }
    void SelectAll() { SetAllSelected(true); }
    void DeselectAll() { SetAllSelected(false); }

    /// The end at which drawing continues: the first node if only that is selected; otherwise the last one.
    /// The figure must have nodes.
    size_t SelectedEndNode() const
    {
        return SelectedNodes() == std::vector<size_t>{0} ? 0 : mNodes.size() - 1;
    }
    /// Adds the node at that end. Returns its index.
    size_t AddAtEnd(const Node& node)
    {
        const size_t place = mNodes.size() > 1 && SelectedEndNode() == 0 ? 0 : mNodes.size();
        mNodes.insert(mNodes.begin() + place, node);
        return place;
    }
    /// The same, and selects only the new node.
    size_t Extend(const TGPoint& point)
    {
        const size_t place = AddAtEnd(Node(point));
        DeselectAll();
        mNodes[place].SetSelected(true);
        return place;
    }

protected:
    /// Moves these nodes. In a region with a hole, also moves all other nodes at the same points: the outline
    /// leads from there to the hole, and comes back.
    void OffsetTogether(const TGPoint& distance, bool hasHole, bool (*moves)(const Node&))
    {
        std::vector<TGPoint> places;
        for (const Node& node : mNodes)
            if (moves(node))
                places.push_back(node.Pt());
        for (Node& node : mNodes)
            if (moves(node) || (hasHole && std::ranges::count(places, node.Pt()) > 0))
                node.Offset(distance);
    }

    /// For nodes from an object. The figure is closed if it is marked as closed, or ends where it begins.
    void CloseAsStored(bool isMarkedClosed)
    {
        const bool repeatsFirst = mNodes.size() > 1 && mNodes.front().Pt() == mNodes.back().Pt();
        if (repeatsFirst)
            mNodes.pop_back();
        mClosed = repeatsFirst || isMarkedClosed;
    }
    /// The nodes as an object stores them: a closed figure repeats the first node at its end.
    std::vector<Node> NodesAsStored() const
    {
        std::vector<Node> nodes = mNodes;
        if (mClosed && !mNodes.empty())
            nodes.push_back(mNodes.front());
        return nodes;
    }

    std::vector<Node> mNodes;
    bool mClosed = false;

private:
    void SetAllSelected(bool selected)
    {
        for (Node& node : mNodes)
            node.SetSelected(selected);
    }
};

// These draw figures. The width of lines does not depend on the zoom.

void DrawFigurePath(TGStrokeworks* env, const QPainterPath& path);
/// Filled with white. The outline of a selected handle is twice as thick.
void DrawHandlePath(TGStrokeworks* env, const QPainterPath& path, bool selected);
void DrawHandleLine(TGStrokeworks* env, const TGPoint& from, const TGPoint& to);
/// `halfSide` is measured on the screen.
QPainterPath HandleSquare(const TGPoint& centre, double halfSide, double zoom);
