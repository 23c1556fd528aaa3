#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPolygonRef.h"
#include "QuorCommon/TGRect.h"

#include <cstdint>
#include <span>
#include <vector>

// Where lines, circles, ellipses and polygons cross. A circle or an ellipse is the rectangle around it, and a
// circle's radius is half that rectangle's height. Lines are endless unless a segment is asked for. A number
// of crossings is returned or counted; points are written only where something crosses, unless said
// otherwise.

/// Whether the triangle of the three points is smaller than half a square unit; `within` also asks that c
/// lies in the box around a and b.
bool InALine(const TGPoint& a, const TGPoint& b, const TGPoint& c);
bool InALine(const TGPoint& a, const TGPoint& b, const TGPoint& c, bool within);

/// Whether c and d lie on one side of the line a–b. A point on the line is on the same side as any other, but
/// d must not be a or b itself.
bool OnSameSide(const TGPoint& a, const TGPoint& b, const TGPoint& c, const TGPoint& d);
bool OnSameSide(const TGLine& line, const TGPoint& c, const TGPoint& d);

/// The foot of the perpendicular from p onto the line a–b, also written to `foot`.
TGPoint FindPerpendicularPt(const TGPoint& p, const TGPoint& a, const TGPoint& b, TGPoint& foot);

/// A hit test for lines that are hard to pick: three units more than the tolerance.
bool HitTestScaled(const TGLine& line, const TGPoint& p, double tolerance);

bool LineXLine(const TGPoint& a1, const TGPoint& a2, const TGPoint& b1, const TGPoint& b2, TGPoint& crossing);
bool LineXLine(const TGLine& a, const TGLine& b, TGPoint& crossing);
/// The crossing is written even when it lies outside the segments.
bool LineSegXLineSeg(const TGLine& a, const TGLine& b, TGPoint& crossing);
/// As above with a wider reach beyond the ends.
bool LineSegsIntersect(const TGPoint& a1, const TGPoint& a2, const TGPoint& b1, const TGPoint& b2,
                       TGPoint& crossing);

/// A line that passes within a quarter of a unit touches the circle. With one crossing it is in out1.
std::uint64_t LineXCircle(const TGRect& circle, const TGPoint& a, const TGPoint& b, TGPoint& out1,
                          TGPoint& out2, bool segmentOnly);
/// Always the segment a–b.
std::uint64_t LineXEllipse(const TGRect& ellipse, const TGPoint& a, const TGPoint& b, TGPoint& out1,
                           TGPoint& out2);
/// Circles whose rectangles overlap count as crossing: when they do not, both points are where the first
/// circle is nearest to the second.
void CircleXCircle(const TGRect& circle1, const TGRect& circle2, std::uint64_t& count, TGPoint& out1,
                   TGPoint& out2);
/// Only the points that lie on both circles within the tolerance; none for circles about one centre.
std::vector<TGPoint> CircleCrossings(const TGRect& circle1, const TGRect& circle2, double tolerance = 0.25);
/// Where the tangents from p touch the circle.
void FindTangentsToCircle(const TGPoint& centre, const TGPoint& p, double radius, TGPoint& out1,
                          TGPoint& out2);

/// The lines through segment i of polygon a and segment j of polygon b.
bool PolyLinesIntersect(const TGPolygonRef& a, const TGPolygonRef& b, int i, int j, TGPoint& crossing);

/// One crossing of two polygons: segment i runs from point i to the next. −1 where a polygon has no part in
/// it.
struct PolyCombRec
{
    TGPoint crossPt;
    std::int64_t segA = -1;
    std::int64_t segB = -1;
};

/// All crossings of two polygons' segments; a crossing at a vertex can stand there once for each segment it
/// ends. On request also those of each polygon with itself.
std::vector<PolyCombRec> PolyXPoly(const TGPolygonRef& a, const TGPolygonRef& b, bool selfCrossings = false);
/// Appends the crossings of a polygon with itself, two records for each: one a segment, in the given field.
void LCrossPoly(std::vector<PolyCombRec>& table, const TGPolygonRef& polygon,
                std::int64_t PolyCombRec::*segment);

/// Whether a lies beyond b in the direction from p0 to p1.
bool OutOfOrder(const TGPoint& p0, const TGPoint& p1, const TGPoint& a, const TGPoint& b);
void SortLinePts(const TGPoint& p0, const TGPoint& p1, std::span<TGPoint> points);
