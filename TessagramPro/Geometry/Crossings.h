#pragma once

#include "QuorCommon/TGPolygonRef.h"

class TGObject;

// Where lines, polygons, ellipses and Bezier segments cross. A line is endless unless said otherwise, and an
// arc stands for its whole ellipse. Results are appended to `points`, each once.

/// In the order of the polygon's legs.
void GetLinePolyInx(TGPoint a, TGPoint b, const TGObject& polygon, bool withinSegment, TGPolygonRef& points);
void GetPolyPolyInx(const TGObject& first, const TGObject& second, TGPolygonRef& points);
/// Of a closed outline with the level line at v. Sorted, they come in pairs: a leg counts with its upper end
/// and without its lower one.
void GetYPolyInts(double v, const TGPolygonRef& outline, TGPolygonRef& points);

void IntLineNOval(TGPoint a, TGPoint b, const TGObject& oval, TGPolygonRef points);
/// None when both are the same ellipse.
void IntOvalNOval(const TGObject& first, const TGObject& second, TGPolygonRef points);
/// The count is 0 for circles that do not meet, 1 for those that touch within 0.001, else 2.
void IntersectCircles(TGRect first, TGRect second, unsigned long& count, TGPoint& out1, TGPoint& out2);

/// The parameters, ascending, at which a segment crosses the line a–b: those above 0 and up to 1, and on
/// request those down to −5 and up to 6. `last` is the index of the last one, −1 for none.
void GetFernBezXs(TGPoint p0, TGPoint p1, TGPoint p2, TGPoint p3, TGPoint a, TGPoint b, bool before,
                  bool after, short& last, double (&t)[3]);
/// Of the parameters below 0, or of those above 1, only the one nearest to the segment stays.
void StripMinTs(short& last, double (&t)[3]);
void StripMaxTs(short& last, double (&t)[3]);
