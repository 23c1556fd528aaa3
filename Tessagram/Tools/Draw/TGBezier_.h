#pragma once

#include "QuorCommon/TGBezier.h"
#include "QuorCommon/TGPolygonRef.h"
#include "Tessagram/Tools/Draw/EditableFigure.h"

#include <optional>

/// How one control point of a node follows the other.
enum class TGBezierNodeType : int {
    straight = 0, ///< both are at the node
    mirrored = 1,
    disconnected = 2,
    asymmetric = 3, ///< on opposite sides, at different distances
};

/// The first control point shapes the curve that ends at a node, the second the curve that begins there.
enum class TGBezierControl { first = 1, second = 2 };

class TGBezierNode
{
public:
    /// The selected part of a node. Only one can be selected at a time.
    enum Mask { kNothing = 0, kFirstControl = 1, kSecondControl = 2, kNode = 4 };

    explicit TGBezierNode(const TGPoint& point, TGBezierNodeType type = TGBezierNodeType::mirrored)
        : TGBezierNode(point, point, point, type)
    {
    }
    TGBezierNode(const TGPoint& point, const TGPoint& c1, const TGPoint& c2, TGBezierNodeType type)
        : mType(type), mPt(point), mC1(c1), mC2(c2)
    {
    }

    // These change only one value.
    TGPoint Pt() const { return mPt; }
    void SetPt(const TGPoint& point) { mPt = point; }
    TGPoint C1() const { return mC1; }
    void SetC1(const TGPoint& point) { mC1 = point; }
    TGPoint C2() const { return mC2; }
    void SetC2(const TGPoint& point) { mC2 = point; }
    TGBezierNodeType NodeType() const { return mType; }
    void SetNodeType_(TGBezierNodeType type) { mType = type; }

    // These move the control points as the type of the node requires.
    void AdjustNodeType(TGBezierNodeType type) { AdjustNodeType(type, {100, 0}, {-100, 0}); }
    /// If the type needs control points and both are at the node, moves them away by these offsets.
    void AdjustNodeType(TGBezierNodeType type, const TGPoint& toC1, const TGPoint& toC2);
    void AdjustContolPt(TGBezierControl control, const TGPoint& point);
    void AdjustC1(const TGPoint& point) { AdjustContolPt(TGBezierControl::first, point); }
    void AdjustC2(const TGPoint& point) { AdjustContolPt(TGBezierControl::second, point); }
    void Offset(const TGPoint& distance);

    Mask SelectedMask() const { return mMask; }
    void SetSelectedMask(Mask mask) { mMask = mask; }
    /// Whether the node or one of its control points is selected.
    bool Selected() const { return mMask != kNothing; }
    void SetSelected(bool selected) { mMask = selected ? kNode : kNothing; }

    TGRect Bounds() const;
    QPainterPath NodePath(double zoom) const;
    QPainterPath C1Path(double zoom) const;
    QPainterPath C2Path(double zoom) const;
    void DrawHandles(TGStrokeworks* env, bool withC1, bool withC2) const;

private:
    TGBezierNodeType mType;
    Mask mMask = kNothing;
    TGPoint mPt;
    TGPoint mC1;
    TGPoint mC2;
};

/// The path that the Bezier tool edits.
class TGBezier_ : public EditableFigure<TGBezierNode>
{
public:
    static constexpr int kPointsOfNode = 3;

    TGBezier_() = default;
    /// Converts the points of an object, three for each node, and back. Objects do not store the types of
    /// nodes, so these follow from the control points. A corner without control points becomes mirrored.
    explicit TGBezier_(const TGPolygonRef& polygon);
    explicit operator TGPolygonRef() const;

    TGBezier Segment(size_t index) const;
    /// Adds a selected node where the segment is nearest to the point, and keeps the segment's shape. Returns
    /// the index of the node.
    size_t AddNodeAtPoint(size_t segment, const TGPoint& point);

    /// If a control point is selected, selects its node instead. Changes nothing else.
    void SelectInverse();
    /// Moves a selected control point back to its node.
    void DeleteSelected();
    void OffsetSelected(const TGPoint& distance);
    /// A corner that becomes smooth follows the direction from the previous node to the next one.
    void ConvertSelectedNodes(TGBezierNodeType type);
    /// No value if the types differ, or no node is selected.
    std::optional<TGBezierNodeType> TypeOfSelectedNodes() const;

    QPainterPath Path() const;
    /// Only shows the control points of segments next to a selected node.
    void DrawHandles(TGStrokeworks* env) const;

private:
    /// The offsets from a node to its control points when it becomes smooth.
    std::pair<TGPoint, TGPoint> WaysToControls(size_t index, bool ofEqualLength) const;
};
