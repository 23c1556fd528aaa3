#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPolygonRef.h"
#include "QuorCommon/TGRect.h"

#include <cstdint>
#include <span>
#include <vector>

// Intersections of lines, circles, ellipses and polygons. A circle or an ellipse is given by the rectangle
// around it; a circle's radius is half of that rectangle's height. Lines are endless unless a segment is
// asked for. The functions return or count the intersections; they write points only if there is an
// intersection, unless noted otherwise.

/// Whether the triangle of the three points is smaller than half a square unit. With `within`, c must also
/// lie in the box around a and b.
bool InALine(const TGPoint& a, const TGPoint& b, const TGPoint& c);
bool InALine(const TGPoint& a, const TGPoint& b, const TGPoint& c, bool within);

/// Whether c and d lie on the same side of the line a–b. A point on the line is on the same side as any
/// other, but d must not be a or b itself.
bool OnSameSide(const TGPoint& a, const TGPoint& b, const TGPoint& c, const TGPoint& d);
bool OnSameSide(const TGLine& line, const TGPoint& c, const TGPoint& d);

/// Returns the foot of the perpendicular from p to the line a–b, and writes it to `foot`.
TGPoint FindPerpendicularPt(const TGPoint& p, const TGPoint& a, const TGPoint& b, TGPoint& foot);

/// Hit test for lines that are hard to pick: adds three units to the tolerance.
bool HitTestScaled(const TGLine& line, const TGPoint& p, double tolerance);

bool LineXLine(const TGPoint& a1, const TGPoint& a2, const TGPoint& b1, const TGPoint& b2, TGPoint& crossing);
bool LineXLine(const TGLine& a, const TGLine& b, TGPoint& crossing);
/// Writes the intersection even if it lies outside the segments.
bool LineSegXLineSeg(const TGLine& a, const TGLine& b, TGPoint& crossing);
/// Like LineSegXLineSeg, but the segments reach farther beyond their ends.
bool LineSegsIntersect(const TGPoint& a1, const TGPoint& a2, const TGPoint& b1, const TGPoint& b2,
                       TGPoint& crossing);

/// A line that passes within a quarter of a unit touches the circle. A single intersection is written to
/// out1.
std::uint64_t LineXCircle(const TGRect& circle, const TGPoint& a, const TGPoint& b, TGPoint& out1,
                          TGPoint& out2, bool segmentOnly);
/// Uses only the segment a–b.
std::uint64_t LineXEllipse(const TGRect& ellipse, const TGPoint& a, const TGPoint& b, TGPoint& out1,
                           TGPoint& out2);
/// Circles whose rectangles overlap count as intersecting. If the circles themselves do not meet, both points
/// are the point of the first circle that is nearest to the second.
void CircleXCircle(const TGRect& circle1, const TGRect& circle2, std::uint64_t& count, TGPoint& out1,
                   TGPoint& out2);
/// Returns only the points that lie on both circles within the tolerance; none for concentric circles.
std::vector<TGPoint> CircleCrossings(const TGRect& circle1, const TGRect& circle2, double tolerance = 0.25);
/// Finds the points where the tangents from p touch the circle.
void FindTangentsToCircle(const TGPoint& centre, const TGPoint& p, double radius, TGPoint& out1,
                          TGPoint& out2);

/// Intersects the infinite lines through segment i of polygon a and segment j of polygon b.
bool PolyLinesIntersect(const TGPolygonRef& a, const TGPolygonRef& b, int i, int j, TGPoint& crossing);

/// An intersection of two polygons. Segment i runs from point i to the next. The number is −1 for a polygon
/// that is not part of the intersection.
struct PolyCombRec
{
    TGPoint crossPt;
    std::int64_t segA = -1;
    std::int64_t segB = -1;
};

/// Returns all intersections between the segments of two polygons. An intersection at a vertex can be listed
/// once for each segment that ends there. With `selfCrossings`, also returns those of each polygon with
/// itself.
std::vector<PolyCombRec> PolyXPoly(const TGPolygonRef& a, const TGPolygonRef& b, bool selfCrossings = false);
/// Appends the intersections of a polygon with itself, as two records each: one per segment, in the given
/// field.
void LCrossPoly(std::vector<PolyCombRec>& table, const TGPolygonRef& polygon,
                std::int64_t PolyCombRec::*segment);

/// Whether a lies beyond b in the direction from p0 to p1.
bool OutOfOrder(const TGPoint& p0, const TGPoint& p1, const TGPoint& a, const TGPoint& b);
void SortLinePts(const TGPoint& p0, const TGPoint& p1, std::span<TGPoint> points);
