#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPolygonRef.h"

#include <span>
#include <vector>

// From traced points to curves and to fewer points, and places on a polygon by its length.

/// A chain of cubics through the points: four control points each, the start of each repeating the end of the
/// one before. The error bound is a squared distance.
std::vector<TGPoint> FitCurve(std::span<const TGPoint> points, double error);
/// The same as a Bezier polygon (see BezierNodes.h).
TGPolygonRef FitBezierToPoly(const TGPolygonRef& polygon, double error);
TGPolygonRef DataListToFPoly(std::span<const TGPoint> cubics);

/// The length of the polygon up to each of its points.
std::vector<double> BuildLTable(const TGPolygonRef& polygon);
/// The point at the fraction t of the length. Who asks often builds the table once.
TGPoint GetTPoint(double t, const std::vector<double>& lengths, const TGPolygonRef& polygon);
TGPoint GetTPoint(double t, const TGPolygonRef& polygon);
/// Moves the points to equal distances along the outline as it was.
void DistributePolyPtsEvenly(TGPolygonRef polygon);

/// Of neighbours closer than the tolerance only the last one stays.
void RemoveEqualPolyPts(TGPolygonRef polygon, double tolerance);

/// Keeps the points that lie further than the tolerance from the line between their neighbours. The second
/// form keeps the point before each of them as well.
std::vector<TGPoint> DouglasPeucker(std::span<const TGPoint> points, double tolerance);
std::vector<TGPoint> DouglasPeucker_(std::span<const TGPoint> points, double tolerance);
double PerpendicularDistance(const TGPoint& p, const TGPoint& a, const TGPoint& b);

/// Starts a new side whenever the present one would pass a point at more than the tolerance. A polygon of
/// fewer than four points comes back as it is.
TGPolygonRef ThinPoly(const TGPolygonRef& polygon, double tolerance);
