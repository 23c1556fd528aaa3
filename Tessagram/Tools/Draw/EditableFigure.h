#pragma once

#include "QuorCommon/TGRect.h"

#include <algorithm>
#include <vector>

class QPainterPath;
class TGStrokeworks;

/// A row of nodes, open or closed, while a tool works on it: what TGPolygon_ and TGBezier_ share. It is a
/// plain value, so a tool's history is a row of copies.
///
/// Segment i runs from node i to the next; the last one of a closed figure leads back to node 0.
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

    /// The end from which drawing goes on: the first node when that alone is selected, else the last. The
    /// figure has nodes.
    size_t SelectedEndNode() const
    {
        return SelectedNodes() == std::vector<size_t>{0} ? 0 : mNodes.size() - 1;
    }
    /// At that end. Gives its place.
    size_t AddAtEnd(const Node& node)
    {
        const size_t place = mNodes.size() > 1 && SelectedEndNode() == 0 ? 0 : mNodes.size();
        mNodes.insert(mNodes.begin() + place, node);
        return place;
    }
    /// Likewise, as the only node that is selected.
    size_t Extend(const TGPoint& point)
    {
        const size_t place = AddAtEnd(Node(point));
        DeselectAll();
        mNodes[place].SetSelected(true);
        return place;
    }

protected:
    /// Moves those nodes. In a region with a hole, what lies at one place moves together: it leaves its
    /// outline there for the hole, and comes back.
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

    /// For nodes that come from an object, which is also closed when it ends where it began.
    void CloseAsStored(bool isMarkedClosed)
    {
        const bool repeatsFirst = mNodes.size() > 1 && mNodes.front().Pt() == mNodes.back().Pt();
        if (repeatsFirst)
            mNodes.pop_back();
        mClosed = repeatsFirst || isMarkedClosed;
    }
    /// As an object holds them: with the first once more at the end of a closed figure.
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

// How figures look. Pens keep their width at any zoom.

void DrawFigurePath(TGStrokeworks* env, const QPainterPath& path);
/// White inside; the outline of a selected one is twice as thick.
void DrawHandlePath(TGStrokeworks* env, const QPainterPath& path, bool selected);
void DrawHandleLine(TGStrokeworks* env, const TGPoint& from, const TGPoint& to);
/// Half its side is measured on screen.
QPainterPath HandleSquare(const TGPoint& centre, double halfSide, double zoom);
