#pragma once

#include "QuorCommon/TGPolygonRef.h"
#include "Tessagram/Tools/Draw/EditableFigure.h"

class TGPolygonNode
{
public:
    explicit TGPolygonNode(const TGPoint& point) : mPt(point) {}

    TGPoint Pt() const { return mPt; }
    void SetPt(const TGPoint& point) { mPt = point; }
    void Offset(const TGPoint& distance) { mPt += distance; }
    TGRect Bounds() const { return {mPt, mPt}; }
    bool Selected() const { return mSelected; }
    void SetSelected(bool selected) { mSelected = selected; }

    QPainterPath NodePath(double zoom) const;

private:
    bool mSelected = false;
    TGPoint mPt;
};

/// The polygon that the polygon tool edits.
class TGPolygon_ : public EditableFigure<TGPolygonNode>
{
public:
    static constexpr int kPointsOfNode = 1;

    TGPolygon_() = default;
    /// Converts the points of an object, and back.
    explicit TGPolygon_(const TGPolygonRef& polygon);
    explicit operator TGPolygonRef() const;

    TGLine Segment(size_t index) const { return {mNodes[index].Pt(), mNodes[NodeAfter(index)].Pt()}; }
    /// Adds a selected node where the segment is nearest to the point. Returns the index of the node.
    size_t AddNodeAtPoint(size_t segment, const TGPoint& point);

    void SelectInverse();
    void DeleteSelected();
    void OffsetSelected(const TGPoint& distance);

    QPainterPath Path() const;
    void DrawHandles(TGStrokeworks* env) const;
};
