#pragma once

#include "QuorCommon/TGPolygonRef.h"

class TGObject;

// Intersections of lines, polygons, ellipses and Bezier segments. A line is infinite unless stated otherwise,
// and an arc counts as its whole ellipse. Results are appended to `points`, each once.

/// Appends the points in the order of the polygon's edges.
void GetLinePolyInx(TGPoint a, TGPoint b, const TGObject& polygon, bool withinSegment, TGPolygonRef& points);
void GetPolyPolyInx(const TGObject& first, const TGObject& second, TGPolygonRef& points);
/// Finds where a closed outline crosses the horizontal line at v. Sorted, the points come in pairs, since an
/// edge includes its upper end but not its lower one.
void GetYPolyInts(double v, const TGPolygonRef& outline, TGPolygonRef& points);

void IntLineNOval(TGPoint a, TGPoint b, const TGObject& oval, TGPolygonRef points);
/// Finds nothing if both are the same ellipse.
void IntOvalNOval(const TGObject& first, const TGObject& second, TGPolygonRef points);
/// `count` becomes 0 for circles that do not meet, 1 for circles that touch within 0.001, otherwise 2.
void IntersectCircles(TGRect first, TGRect second, unsigned long& count, TGPoint& out1, TGPoint& out2);

/// Finds the parameters at which a segment crosses the line a–b, in ascending order: those above 0 and up to
/// 1, with `before` also those down to −5, and with `after` also those up to 6. `last` becomes the index of
/// the last one, or −1 if there is none.
void GetFernBezXs(TGPoint p0, TGPoint p1, TGPoint p2, TGPoint p3, TGPoint a, TGPoint b, bool before,
                  bool after, short& last, double (&t)[3]);
/// Of the parameters below 0 (StripMinTs) or above 1 (StripMaxTs), keep only the one nearest to the segment.
void StripMinTs(short& last, double (&t)[3]);
void StripMaxTs(short& last, double (&t)[3]);
