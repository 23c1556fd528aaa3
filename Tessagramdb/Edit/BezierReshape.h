#pragma once

#include "QuorCommon/TGPolygonRef.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

class TGStrokeworks;

namespace Platform {
class Color;
}

// Changing curves node by node. The points of a Bezier polygon lie as BezierNodes.h says.

/// Gives the index of the new node. A smooth one continues the curve; the other is a corner.
void AddBezNodeToEnd(TGObjectSpec bezier, long& node, TGPoint point, bool smooth);
/// Only from the first or the last node; else it beeps.
void CloseBez(long node, TGObjectSpec bezier);
/// Divides the segment that begins at the node where it comes nearest to the point, without changing its
/// shape. Gives the new node and its place.
void AddBezPtAndHndls(TGPolygonRef polygon, bool closed, long& node, TGPoint& point);

// A segment as an array of four points.

void SetBezier(TGPoint* segment, TGPoint start, TGPoint control1, TGPoint control2, TGPoint end);
void BezierPt(TGPoint* segment, double t, TGPoint& point);
/// Where it comes nearest to the point, which moves there.
void CutBezier(TGPoint* segment, TGPoint& point, TGPoint* first, TGPoint* second);

/// A working copy of a polygon, whose points become the polygon's at the end of the block.
class StFPolySaver
{
public:
    explicit StFPolySaver(TGPolygonRef polygon);
    ~StFPolySaver();
    StFPolySaver(const StFPolySaver&) = delete;
    StFPolySaver& operator=(const StFPolySaver&) = delete;

    TGPolygonRef Working() const { return mWorking; }
    /// Both are again as the polygon was at the start.
    void Restore();

private:
    TGPolygonRef mPolygon;
    TGPolygonRef mSaved;
    TGPolygonRef mWorking;
};

// The handles of a curve that is being reshaped.

/// At zoom 1.
void CalcPolyHndl(TGRect& square, TGPoint point);
void DrawMainNodeHandle(TGStrokeworks* env, const TGPoint& point, const Platform::Color& color);
void DrawControlRodHandle(TGStrokeworks* env, const TGPoint& point, const Platform::Color& color);
void DrawControlRods(TGStrokeworks* env, const TGPoint& in, const TGPoint& node, const TGPoint& out);
void MiniHndl(TGStrokeworks* env, const TGPolygonRef& polygon, int index);
void DrawPolyHndl(TGStrokeworks* env, const TGPolygonRef& polygon, int index);
/// With small ones in the middle of the edges that meet there.
void DrawSmoothPolyHndl(TGStrokeworks* env, const TGPolygonRef& polygon, int index);
void DrawSmoothPolyLine(TGStrokeworks* env, const TGPolygonRef& polygon);
void DrawSmoothPolyReshapeHandles(TGStrokeworks* env, const TGPolygonRef& polygon);
