#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPolygonRef.h"
#include "QuorCommon/TGRect.h"

// Converts outlines to straight-sided polygons, within a tolerance, rotated by `rotation` around the center
// of the rectangle. A closed outline repeats its first point as its last.

/// Returns the angle between the corners of a polygon that stays within the tolerance of an arc: from half a
/// degree to 30 degrees.
double CalculateStepAngle(double radius, double tolerance);
double CalculateStepAngle(const TGRect& ellipse, double tolerance);

TGPolygonRef BuildRectPoly(const TGRect& rectangle, double rotation, double tolerance);
TGPolygonRef BuildRRectPoly(const TGRect& rectangle, double cornerSize, double rotation, double tolerance);
TGPolygonRef BuildOvalPoly(const TGRect& ellipse, double rotation, double tolerance);
/// Starts at the angle `start` (0 at the top) and follows the sweep, for a full turn at most. A wedge starts
/// and ends at the center.
TGPolygonRef BuildArcPoly(const TGRect& ellipse, double start, double sweep, double rotation, bool wedge,
                          double tolerance);

/// Returns the length without a closing edge.
double PolyLength(const TGPolygonRef& polygon);
/// Reverses the polygon in place, for everybody who shares its points.
void ReversePoly(TGPolygonRef polygon);
