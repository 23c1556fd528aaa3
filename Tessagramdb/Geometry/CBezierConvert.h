#pragma once

#include "QuorCommon/TGPath.h"
#include "QuorCommon/TGPolygonRef.h"

// Conversion between paths and the polygons of drawing objects: straight-sided polygons, and Bezier polygons
// with three points per node (see BezierNodes.h).

/// Collects a path's elements into one Bezier polygon; subpaths are joined by straight connections.
class CConvertToBezFPoly : public TGPathActions
{
public:
    void GetFPoly(TGPolygonRef& polygon, bool& closed) const;

protected:
    void MoveTo(const TGPoint& point) override;
    void LineTo(const TGPoint& point) override;
    void CurveTo(const TGPoint& control1, const TGPoint& control2, const TGPoint& end) override;
    void ClosePath() override;

private:
    TGPolygonRef mPolygon;
    bool mClosed = false;
};

/// These functions append to the given path.
void FPolyToPath(const TGPolygonRef& polygon, bool closed, TGPath& path);
void FPolyBezToPath(const TGPolygonRef& polygon, bool closed, TGPath& path);
/// Appends exact curves, not a polygon.
void FPolySmoothToPath(const TGPolygonRef& corners, bool closed, TGPath& path);

void PathToTGBezier(const TGPath& path, TGPolygonRef& polygon, bool& closed);
