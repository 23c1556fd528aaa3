#pragma once

#include "QuorCommon/TGPolygonRef.h"

#include <array>
#include <span>

class TGObject;

// Fits Bezier segments to a run of a polygon's points, from the index `first` to `last`. `parameters` holds
// one curve parameter for each point of the run. Segments are appended to a path whose last node must be the
// start of the run (BezierPoints.h).

/// A direction. The tangents at both ends of a run point into the run.
using TanVector = TGPoint;
/// Start point, two control points, end point.
using BezierCurve = std::array<TGPoint, 4>;

/// Return a vector of length 1, or null if the end point is repeated.
TanVector GetStartTangent(const TGPolygonRef& polygon);
TanVector GetEndTangent(const TGPolygonRef& polygon);

/// Appends as many segments as needed to keep every point within `error`, a squared distance. With `simple`,
/// each handle is a third of the chord; otherwise the handles are fitted.
void FitCubicBezCurve(bool simple, const TGPolygonRef& polygon, long first, long last, TanVector atFirst,
                      TanVector atLast, double error, const TGObject& path);

void GenerateSimpleBezier(const TGPolygonRef& polygon, long first, long last, TanVector atFirst,
                          TanVector atLast, BezierCurve& curve);
void GenerateBezier(const TGPolygonRef& polygon, long first, long last, std::span<const double> parameters,
                    TanVector atFirst, TanVector atLast, BezierCurve& curve);
/// Returns the largest squared distance between a point and its position on the curve. `split` becomes the
/// index of that point.
double ComputeMaxError(const TGPolygonRef& polygon, long first, long last, const BezierCurve& curve,
                       std::span<const double> parameters, long& split);

/// Returns the point at t on a Bezier curve of any degree.
TGPoint Bezier(int degree, std::span<const TGPoint> controls, double t);

/// Appends two segments that run from a along the circle with the diameter a–b, counterclockwise by `sweep`.
void AppendArcBez(double sweep, TGPoint a, TGPoint b, const TGObject& path);
