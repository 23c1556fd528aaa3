#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPolygonRef.h"
#include "QuorCommon/TGRect.h"

// Hit testing: whether a point lies within a tolerance of a shape's outline or, with `inside`, inside the
// shape.

/// Whether the point lies inside a rectangle that is rotated around its center.
bool PtInRtRect(TGPoint point, TGRect rectangle, double angle);

/// Tests the edges between the stored points. The polygon counts as closed only for `inside`.
bool TestPoly(const TGPolygonRef& polygon, bool inside, const TGPoint& point, double tolerance);

bool TestEllipse(const TGRect& ellipse, bool inside, const TGPoint& point, double tolerance);

/// Hit tests for curves through the polygon. `segment` is the number of the segment that was hit, as the
/// segment iterators count: from 1 for Beziers, from 0 for smooth polygons.
bool CurvePicked(TGPolygonRef polygon, TGPoint point, double tolerance, long& segment);
bool SmoothPicked(TGPolygonRef polygon, TGPoint point, double tolerance, long& segment);
