#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPolygonRef.h"
#include "QuorCommon/TGRect.h"

// Whether a point hits a shape: lies within a tolerance of its outline or, where it counts, inside.

/// Inside the rectangle turned about its centre.
bool PtInRtRect(TGPoint point, TGRect rectangle, double angle);

/// Near one of the edges between the stored points. Only the inside takes the polygon as closed.
bool TestPoly(const TGPolygonRef& polygon, bool inside, const TGPoint& point, double tolerance);

bool TestEllipse(const TGRect& ellipse, bool inside, const TGPoint& point, double tolerance);

/// Near a curve through the polygon. The number of the segment that was hit is counted as the segment
/// iterators count: from 1 on Beziers and from 0 on smooth polygons.
bool CurvePicked(TGPolygonRef polygon, TGPoint point, double tolerance, long& segment);
bool SmoothPicked(TGPolygonRef polygon, TGPoint point, double tolerance, long& segment);
