#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPolygonRef.h"

#include <span>
#include <vector>

// Fits curves to traced points, reduces the number of points, and finds points by their distance along a
// polygon.

/// Returns joined cubics that follow the points: four control points each, the first of which repeats the
/// last one of the cubic before. `error` is a squared distance.
std::vector<TGPoint> FitCurve(std::span<const TGPoint> points, double error);
/// The same as a Bezier polygon (see BezierNodes.h).
TGPolygonRef FitBezierToPoly(const TGPolygonRef& polygon, double error);
TGPolygonRef DataListToFPoly(std::span<const TGPoint> cubics);

/// Returns the length of the polygon up to each of its points.
std::vector<double> BuildLTable(const TGPolygonRef& polygon);
/// Returns the point at the fraction t of the polygon's length. For repeated calls, build the table once.
TGPoint GetTPoint(double t, const std::vector<double>& lengths, const TGPolygonRef& polygon);
TGPoint GetTPoint(double t, const TGPolygonRef& polygon);
/// Moves the points to equal distances along the original outline.
void DistributePolyPtsEvenly(TGPolygonRef polygon);

/// Keeps only the last one of neighboring points that are closer together than the tolerance.
void RemoveEqualPolyPts(TGPolygonRef polygon, double tolerance);

/// Keep the points that lie further than the tolerance from the line between their neighbors. The second
/// function also keeps the point before each of them.
std::vector<TGPoint> DouglasPeucker(std::span<const TGPoint> points, double tolerance);
std::vector<TGPoint> DouglasPeucker_(std::span<const TGPoint> points, double tolerance);
double PerpendicularDistance(const TGPoint& p, const TGPoint& a, const TGPoint& b);

/// Omits points as long as the remaining sides pass them within the tolerance. A polygon with fewer than four
/// points is returned unchanged.
TGPolygonRef ThinPoly(const TGPolygonRef& polygon, double tolerance);
