/*
 * Turns an object's point list into editable nodes and back, and changes and draws those nodes.
 * The constructor fills the node list first and only then applies the closed state; the conversion
 * operator writes the nodes in their stored form together with that state. Edits act on the
 * selection flag that each node carries.
 */
#include "Tessagram/Tools/Draw/TGPolygon_.h"

#include "Strokeworks/TGStrokeworks.h"
#include "Tessagramdb/Geometry/Cuts.h"

QPainterPath TGPolygonNode::NodePath(double zoom) const
{
    constexpr double kHalfSide = 2;
    return HandleSquare(mPt, kHalfSide, zoom);
}

TGPolygon_::TGPolygon_(const TGPolygonRef& polygon)
{
    for (const TGPoint& point : polygon.Points())
        mNodes.emplace_back(point);
    CloseAsStored(polygon.Closed());
}

TGPolygon_::operator TGPolygonRef() const
{
    TGPolygonRef polygon;
    for (const Node& node : NodesAsStored())
        polygon.Append(node.Pt());
    polygon.SetClosed(mClosed);
    return polygon;
}

size_t TGPolygon_::AddNodeAtPoint(size_t segment, const TGPoint& point)
{
    const TGLine line = Segment(segment);
    // The node goes between the segment's ends: for segment 2 it gets index 3, and later nodes
    // move up by one.
    mNodes.emplace(mNodes.begin() + segment + 1, line.NearestPt(point))->SetSelected(true);
    return segment + 1;
}

void TGPolygon_::SelectInverse()
{
    for (Node& node : mNodes)
        node.SetSelected(!node.Selected());
}

void TGPolygon_::DeleteSelected()
{
    std::erase_if(mNodes, [](const Node& node) { return node.Selected(); });
}

void TGPolygon_::OffsetSelected(const TGPoint& distance)
{
    // Cuts are looked for in the stored form before any node moves.
    OffsetTogether(distance, HasCuts(TGPolygonRef(*this), kPointsOfNode),
                   [](const Node& node) { return node.Selected(); });
}

QPainterPath TGPolygon_::Path() const
{
    // Also keeps front() from being called on an empty list.
    if (mNodes.size() < 2)
        return {};
    QPainterPath path(mNodes.front().Pt());
    for (size_t index = 1; index < mNodes.size(); ++index)
        path.lineTo(mNodes[index].Pt());
    // The loop stops at the last node, so this adds the side back to the first.
    if (mClosed)
        path.closeSubpath();
    return path;
}

void TGPolygon_::DrawHandles(TGStrokeworks* env) const
{
    for (const Node& node : mNodes)
        DrawHandlePath(env, node.NodePath(env->Zoom()), node.Selected());
}
