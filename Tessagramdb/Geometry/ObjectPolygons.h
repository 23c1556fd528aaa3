#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPolygonRef.h"
#include "QuorCommon/TGRect.h"

// Outlines as straight-sided polygons within a tolerance, turned about the rectangle's centre by the
// rotation. A closed outline repeats its first point as its last.

/// The step, from half a degree to 30, in which an arc is walked so that its chords stay within the
/// tolerance.
double CalculateStepAngle(double radius, double tolerance);
double CalculateStepAngle(const TGRect& ellipse, double tolerance);

TGPolygonRef BuildRectPoly(const TGRect& rectangle, double rotation, double tolerance);
TGPolygonRef BuildRRectPoly(const TGRect& rectangle, double cornerSize, double rotation, double tolerance);
TGPolygonRef BuildOvalPoly(const TGRect& ellipse, double rotation, double tolerance);
/// From the start angle (0 at the top) in the direction of the sweep, one turn at most. A wedge begins and
/// ends in the centre.
TGPolygonRef BuildArcPoly(const TGRect& ellipse, double start, double sweep, double rotation, bool wedge,
                          double tolerance);

/// Without a closing edge.
double PolyLength(const TGPolygonRef& polygon);
/// In place, for everybody who shares the polygon.
void ReversePoly(TGPolygonRef polygon);
