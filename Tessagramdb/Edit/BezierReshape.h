#pragma once

#include "QuorCommon/TGPolygonRef.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

class TGStrokeworks;

namespace Platform {
class Color;
}

// Changes curves node by node. BezierNodes.h describes the points of a Bezier polygon.

/// Returns the index of the new node in `node`. A smooth node continues the curve; otherwise it is a corner.
void AddBezNodeToEnd(TGObjectSpec bezier, long& node, TGPoint point, bool smooth);
/// Closes the curve from its first or last node. For any other node, only beeps.
void CloseBez(long node, TGObjectSpec bezier);
/// Splits the segment that starts at the node, where it is nearest to the point, without changing its shape.
/// Returns the new node and its position.
void AddBezPtAndHndls(TGPolygonRef polygon, bool closed, long& node, TGPoint& point);

// For a segment as an array of four points.

void SetBezier(TGPoint* segment, TGPoint start, TGPoint control1, TGPoint control2, TGPoint end);
void BezierPt(TGPoint* segment, double t, TGPoint& point);
/// Splits the segment where it is nearest to `point`, and moves `point` there.
void CutBezier(TGPoint* segment, TGPoint& point, TGPoint* first, TGPoint* second);

/// A working copy of a polygon. Its points are copied to the polygon at the end of the block.
class StFPolySaver
{
public:
    explicit StFPolySaver(TGPolygonRef polygon);
    ~StFPolySaver();
    StFPolySaver(const StFPolySaver&) = delete;
    StFPolySaver& operator=(const StFPolySaver&) = delete;

    TGPolygonRef Working() const { return mWorking; }
    /// Restores the original points in both the polygon and the working copy.
    void Restore();

private:
    TGPolygonRef mPolygon;
    TGPolygonRef mSaved;
    TGPolygonRef mWorking;
};

// The handles of a curve that is being reshaped.

/// Returns the size at zoom 1.
void CalcPolyHndl(TGRect& square, TGPoint point);
void DrawMainNodeHandle(TGStrokeworks* env, const TGPoint& point, const Platform::Color& color);
void DrawControlRodHandle(TGStrokeworks* env, const TGPoint& point, const Platform::Color& color);
void DrawControlRods(TGStrokeworks* env, const TGPoint& in, const TGPoint& node, const TGPoint& out);
void MiniHndl(TGStrokeworks* env, const TGPolygonRef& polygon, int index);
void DrawPolyHndl(TGStrokeworks* env, const TGPolygonRef& polygon, int index);
/// Also draws small handles in the middle of the adjacent edges.
void DrawSmoothPolyHndl(TGStrokeworks* env, const TGPolygonRef& polygon, int index);
void DrawSmoothPolyLine(TGStrokeworks* env, const TGPolygonRef& polygon);
void DrawSmoothPolyReshapeHandles(TGStrokeworks* env, const TGPolygonRef& polygon);
