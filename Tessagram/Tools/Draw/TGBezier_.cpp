/*
 * Keeps a Bezier path as nodes with two control points each, and converts it from and to the flat
 * list of points that an object stores. The constructor derives the types of the nodes from their
 * control points. After that, the Adjust methods move the opposite control point as the type
 * demands, while the Set methods change one value and leave that rule to their caller. Segment(i)
 * joins the second control point of node i to the first one of the node after it. Deleting, moving
 * and converting depend on the selection mask in each node.
 */
#include "Tessagram/Tools/Draw/TGBezier_.h"

#include "Strokeworks/TGStrokeworks.h"
#include "Tessagramdb/Geometry/BezierNodes.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Geometry/Cuts.h"

using Type = TGBezierNodeType;

namespace {

// Half the size of handles, on the screen.
constexpr double nodeHandleSize = 3;
constexpr double controlHandleSize = 2;

/// Control points nearer to their node define no direction.
constexpr double kShortestControl = 1;

// Computes where the second control point would be if the node were mirrored or asymmetric, and
// compares. With the node at (0, 0) and C1 at (-10, 0), a C2 at (10, 0) is mirrored, at (4, 0)
// asymmetric and at (0, 4) disconnected.
Type TypeByControls(const TGBezierNode& node)
{
    TGPoint mirrored = node.C2(), opposite = node.C2();
    FstCoLinearPt(node.Pt(), node.C1(), mirrored);
    PivotPt(node.Pt(), node.C1(), opposite);
    if (SamePoint(node.C2(), mirrored))
        return Type::mirrored;
    // A control point at the node has no direction, so it cannot be opposite to anything. If only
    // one of them is there, the node counts as disconnected.
    const bool hasBoth = node.C1() != node.Pt() && node.C2() != node.Pt();
    return hasBoth && SamePoint(node.C2(), opposite) ? Type::asymmetric : Type::disconnected;
}

} // namespace

// Nodes

void TGBezierNode::AdjustContolPt(TGBezierControl control, const TGPoint& point)
{
    TGPoint& moved = control == TGBezierControl::first ? mC1 : mC2;
    TGPoint& other = control == TGBezierControl::first ? mC2 : mC1;
    moved = point;
    switch (mType) {
    case Type::straight:
        // The requested point is discarded: a straight node keeps both control points on itself,
        // however far the pointer is dragged.
        moved = other = mPt;
        break;
    case Type::mirrored:
        FstCoLinearPt(mPt, moved, other);
        break;
    case Type::asymmetric:
        PivotPt(mPt, moved, other);
        break;
    case Type::disconnected:
        break;
    }
}

void TGBezierNode::AdjustNodeType(Type type, const TGPoint& toC1, const TGPoint& toC2)
{
    // The new type is stored even if the method returns early, and before AdjustC1 or AdjustC2 is
    // called below, since these follow the type that is set.
    const Type before = std::exchange(mType, type);
    const double first = LineLength(mPt, mC1), second = LineLength(mPt, mC2);
    // A corner that was read from the drawing has the type of a smooth node.
    const bool isCorner = first == 0 && second == 0;
    // Choosing the same type again moves nothing, except at a corner, which gets control points
    // this way. A disconnected node accepts its control points wherever they are.
    if ((type == before && !isCorner) || type == Type::disconnected)
        return;
    if (type == Type::straight) {
        mC1 = mC2 = mPt;
    } else if (before == Type::straight || std::max(first, second) < kShortestControl) {
        mC1 = mPt + toC1;
        mC2 = mPt + toC2;
    } else if (first > second) {
        // The longer control point stays, and the shorter one is placed by it. If C1 is 30 away
        // and C2 10, a node that becomes mirrored has both at 30. At equal lengths C2 decides.
        AdjustC1(mC1);
    } else {
        AdjustC2(mC2);
    }
}

void TGBezierNode::Offset(const TGPoint& distance)
{
    mPt += distance;
    mC1 += distance;
    mC2 += distance;
}

TGRect TGBezierNode::Bounds() const
{
    return TGBezier(mC1, mPt, mPt, mC2).Extents();
}

QPainterPath TGBezierNode::NodePath(double zoom) const
{
    QPainterPath circle;
    circle.addEllipse(QPointF(mPt), nodeHandleSize / zoom, nodeHandleSize / zoom);
    return circle;
}

QPainterPath TGBezierNode::C1Path(double zoom) const
{
    return HandleSquare(mC1, controlHandleSize, zoom);
}

QPainterPath TGBezierNode::C2Path(double zoom) const
{
    return HandleSquare(mC2, controlHandleSize, zoom);
}

void TGBezierNode::DrawHandles(TGStrokeworks* env, bool withC1, bool withC2) const
{
    if (withC1) {
        DrawHandleLine(env, mPt, mC1);
        DrawHandlePath(env, C1Path(env->Zoom()), mMask == kFirstControl);
    }
    if (withC2) {
        DrawHandleLine(env, mPt, mC2);
        DrawHandlePath(env, C2Path(env->Zoom()), mMask == kSecondControl);
    }
    // Drawn last, so that the node covers the lines that start at its center.
    DrawHandlePath(env, NodePath(env->Zoom()), mMask == kNode);
}

// The path

TGBezier_::TGBezier_(const TGPolygonRef& polygon)
{
    // Each node takes three points: its first control point, itself and its second. Six points
    // give nodes at index 1 and 4, with control points at 0 and 2, and at 3 and 5.
    for (int node = 1; node < polygon.LastIndex(); node += 3)
        mNodes.emplace_back(polygon.GetPoint(node), polygon.GetPoint(node - 1), polygon.GetPoint(node + 1),
                            Type::mirrored);
    // The last node repeats the first and is about to be removed, but its control point shapes the closing
    // curve.
    if (mNodes.size() > 1 && mNodes.front().Pt() == mNodes.back().Pt())
        mNodes.front().SetC1(mNodes.back().C1());
    CloseAsStored(polygon.Closed());
    // The types come last, because the first node may just have received another control point,
    // which can change its type.
    for (Node& node : mNodes)
        node.SetNodeType_(TypeByControls(node));
}

TGBezier_::operator TGPolygonRef() const
{
    // Writes the points in the order in which the constructor reads them. Both have to change
    // together.
    TGPolygonRef polygon;
    for (const Node& node : NodesAsStored())
        polygon.Append({node.C1(), node.Pt(), node.C2()});
    polygon.SetClosed(mClosed);
    return polygon;
}

TGBezier TGBezier_::Segment(size_t index) const
{
    // A segment has the index of the node where it begins. In a closed path, the last node begins
    // the segment that leads back to the first; in an open one, it begins none.
    const Node &from = mNodes[index], &to = mNodes[NodeAfter(index)];
    return {from.Pt(), from.C2(), to.C1(), to.Pt()};
}

size_t TGBezier_::AddNodeAtPoint(size_t segment, const TGPoint& point)
{
    TGBezier left, right;
    Segment(segment).Divide(left, right, point);
    TGPoint start, leaving, in, middle, out, arriving, end;
    left.Get(start, leaving, in, middle);
    right.Get(middle, out, arriving, end);

    Node &from = mNodes[segment], &to = mNodes[NodeAfter(segment)];
    // SetC2 and SetC1 are used because the Adjust methods could also move the control points on
    // the far sides, and so bend the neighboring curves.
    from.SetC2(leaving);
    to.SetC1(arriving);
    // Dividing shortens the inner control points but keeps their direction. If a curve is cut in
    // half, a control point 20 away moves to 10 while its opposite stays at 20, so the node is no
    // longer mirrored.
    for (Node* const node : {&from, &to})
        if (node->NodeType() == Type::mirrored)
            node->SetNodeType_(Type::asymmetric);
    // Inserting may invalidate the references from and to, so it has to follow their last use. For
    // the closing segment of four nodes, the new one goes to index 4, the end of the list.
    mNodes.emplace(mNodes.begin() + segment + 1, middle, in, out, Type::asymmetric)->SetSelected(true);
    return segment + 1;
}

void TGBezier_::SelectInverse()
{
    for (Node& node : mNodes)
        node.SetSelected(node.Selected());
}

void TGBezier_::DeleteSelected()
{
    // Whole nodes go first, so the indices collected next fit the shortened list, and only nodes
    // with a selected control point are left among them.
    std::erase_if(mNodes, [](const Node& node) { return node.SelectedMask() == Node::kNode; });
    for (const size_t index : SelectedNodes()) {
        Node& node = mNodes[index];
        // Without this, moving the remaining control point later would pull the deleted one out
        // again.
        node.SetNodeType_(Type::disconnected);
        node.SelectedMask() == Node::kFirstControl ? node.SetC1(node.Pt()) : node.SetC2(node.Pt());
        node.SetSelected(false);
    }
}

void TGBezier_::OffsetSelected(const TGPoint& distance)
{
    OffsetTogether(distance, HasCuts(TGPolygonRef(*this), kPointsOfNode),
                   [](const Node& node) { return node.SelectedMask() == Node::kNode; });
    for (Node& node : mNodes) {
        // AdjustC1 lets the opposite control point follow as the type requires. At a straight node
        // both stay where they are.
        if (node.SelectedMask() == Node::kFirstControl)
            node.AdjustC1(node.C1() + distance);
        else if (node.SelectedMask() == Node::kSecondControl)
            node.AdjustC2(node.C2() + distance);
    }
}

void TGBezier_::ConvertSelectedNodes(Type type)
{
    for (const size_t index : SelectedNodes()) {
        // The offsets depend only on the places of nodes, which a conversion leaves alone, so the
        // order of the loop does not matter.
        const auto [toC1, toC2] = WaysToControls(index, type == Type::mirrored);
        mNodes[index].AdjustNodeType(type, toC1, toC2);
    }
}

/// The end of an open path depends on its only neighbor.
std::pair<TGPoint, TGPoint> TGBezier_::WaysToControls(size_t index, bool ofEqualLength) const
{
    const size_t last = mNodes.size() - 1;
    const TGPoint place = mNodes[index].Pt();
    // At the end of an open path, the node stands in for its missing neighbor, which makes the
    // distance on that side zero.
    const TGPoint after = index < last || mClosed ? mNodes[NodeAfter(index)].Pt() : place;
    const TGPoint before = index > 0 ? mNodes[index - 1].Pt() : mClosed ? mNodes[last].Pt() : place;
    // If both neighbors are at the same place, the direction between them is zero, so the control
    // points lie at a right angle to the line to that neighbor.
    const TGPoint across(before.v - place.v, place.h - before.h); // for a path of two nodes
    const TGPoint along = (after == before ? across : after - before).Normalized();
    // With neighbors 90 and 30 away, the control points are 30 and 10 away, or both 10 if they
    // must be equal. At an open end with its neighbor 30 away, both become 10 and not 0.
    double in = LineLength(place, before) / 3, out = LineLength(place, after) / 3;
    if (in == 0 || out == 0)
        in = out = std::max(in, out);
    else if (ofEqualLength)
        in = out = std::min(in, out);
    return {along * -in, along * out};
}

std::optional<Type> TGBezier_::TypeOfSelectedNodes() const
{
    std::optional<Type> common;
    for (const size_t index : SelectedNodes()) {
        if (common && common != mNodes[index].NodeType())
            return std::nullopt;
        common = mNodes[index].NodeType();
    }
    return common;
}

QPainterPath TGBezier_::Path() const
{
    return mNodes.size() < 2 ? QPainterPath() : CreateBezierPath(TGPolygonRef(*this), mClosed);
}

void TGBezier_::DrawHandles(TGStrokeworks* env) const
{
    const auto isSelected = [this](size_t index) {
        return index < mNodes.size() && mNodes[index].Selected();
    };
    // With node 2 of a longer path selected, this shows the second control point of node 1, both
    // of node 2 and the first of node 3. The last node asks for an index past the end, which
    // isSelected answers with false.
    for (size_t index = 0; index < mNodes.size(); ++index)
        mNodes[index].DrawHandles(env, isSelected(index) || (index > 0 && isSelected(index - 1)),
                                  isSelected(index) || isSelected(index + 1));
}
