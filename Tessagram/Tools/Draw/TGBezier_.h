#pragma once

#include "QuorCommon/TGBezier.h"
#include "QuorCommon/TGPolygonRef.h"
#include "Tessagram/Tools/Draw/EditableFigure.h"

#include <optional>

/// How one control of a node follows the other.
enum class TGBezierNodeType : int {
    straight = 0, ///< both rest on the node
    mirrored = 1,
    disconnected = 2,
    asymmetric = 3, ///< opposite, each with a length of its own
};

/// The first steers the curve that ends at a node, the second the one that begins there.
enum class TGBezierControl { first = 1, second = 2 };

class TGBezierNode
{
public:
    /// What of a node is selected: one thing at a time.
    enum Mask { kNothing = 0, kFirstControl = 1, kSecondControl = 2, kNode = 4 };

    explicit TGBezierNode(const TGPoint& point, TGBezierNodeType type = TGBezierNodeType::mirrored)
        : TGBezierNode(point, point, point, type)
    {
    }
    TGBezierNode(const TGPoint& point, const TGPoint& c1, const TGPoint& c2, TGBezierNodeType type)
        : mType(type), mPt(point), mC1(c1), mC2(c2)
    {
    }

    // These change nothing else.
    TGPoint Pt() const { return mPt; }
    void SetPt(const TGPoint& point) { mPt = point; }
    TGPoint C1() const { return mC1; }
    void SetC1(const TGPoint& point) { mC1 = point; }
    TGPoint C2() const { return mC2; }
    void SetC2(const TGPoint& point) { mC2 = point; }
    TGBezierNodeType NodeType() const { return mType; }
    void SetNodeType_(TGBezierNodeType type) { mType = type; }

    // These keep the controls to the rule of the type.
    void AdjustNodeType(TGBezierNodeType type) { AdjustNodeType(type, {100, 0}, {-100, 0}); }
    /// Controls that rest on the node are drawn out by these ways, if the type wants any.
    void AdjustNodeType(TGBezierNodeType type, const TGPoint& toC1, const TGPoint& toC2);
    void AdjustContolPt(TGBezierControl control, const TGPoint& point);
    void AdjustC1(const TGPoint& point) { AdjustContolPt(TGBezierControl::first, point); }
    void AdjustC2(const TGPoint& point) { AdjustContolPt(TGBezierControl::second, point); }
    void Offset(const TGPoint& distance);

    Mask SelectedMask() const { return mMask; }
    void SetSelectedMask(Mask mask) { mMask = mask; }
    /// The node or one of its controls.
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
    /// From the points of an object, three for each node, and back. Objects do not keep the types of their
    /// nodes: all come as mirrored ones, with their controls where they are, but for those from which a
    /// region runs straight to a hole.
    explicit TGBezier_(const TGPolygonRef& polygon);
    explicit operator TGPolygonRef() const;

    TGBezier Segment(size_t index) const;
    /// Divides the segment with a selected node, where it comes nearest to the point, and leaves its shape as
    /// it is. Gives the node's place.
    size_t AddNodeAtPoint(size_t segment, const TGPoint& point);

    /// Where a control is selected its node is instead; nothing else changes.
    void SelectInverse();
    /// A selected control is drawn back into its node.
    void DeleteSelected();
    void OffsetSelected(const TGPoint& distance);
    /// A corner that becomes smooth runs along the line from the node before to the node after.
    void ConvertSelectedNodes(TGBezierNodeType type);
    /// None when they differ, or when no node is selected.
    std::optional<TGBezierNodeType> TypeOfSelectedNodes() const;

    QPainterPath Path() const;
    /// Controls are shown only on the segments that meet at a selected node.
    void DrawHandles(TGStrokeworks* env) const;

private:
    /// From a node to the controls that it gets as a smooth one.
    std::pair<TGPoint, TGPoint> WaysToControls(size_t index, bool ofEqualLength) const;
};
