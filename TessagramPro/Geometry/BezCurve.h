#pragma once

#include "QuorCommon/TGPolygonRef.h"

#include <array>
#include <span>

class TGObject;

// Bezier segments through a run of a polygon's points, from the index `first` to `last`. `parameters` holds
// one value for each point of the run. Segments are appended to a path that stands at their start
// (BezierPoints.h).

/// A direction. Both tangents of a run point into it.
using TanVector = TGPoint;
/// Start, two controls, end.
using BezierCurve = std::array<TGPoint, 4>;

/// Of length 1, or null where the end point is repeated.
TanVector GetStartTangent(const TGPolygonRef& polygon);
TanVector GetEndTangent(const TGPolygonRef& polygon);

/// Appends as many segments as it takes to miss no point by the error, a squared distance. `simple` handles
/// are a third of their chord; the others are fitted.
void FitCubicBezCurve(bool simple, const TGPolygonRef& polygon, long first, long last, TanVector atFirst,
                      TanVector atLast, double error, const TGObject& path);

void GenerateSimpleBezier(const TGPolygonRef& polygon, long first, long last, TanVector atFirst,
                          TanVector atLast, BezierCurve& curve);
void GenerateBezier(const TGPolygonRef& polygon, long first, long last, std::span<const double> parameters,
                    TanVector atFirst, TanVector atLast, BezierCurve& curve);
/// The largest squared distance of a point from its place on the curve; `split` is that point's index.
double ComputeMaxError(const TGPolygonRef& polygon, long first, long last, const BezierCurve& curve,
                       std::span<const double> parameters, long& split);

/// The point at t of a curve of any degree.
TGPoint Bezier(int degree, std::span<const TGPoint> controls, double t);

/// Two segments from a, counter-clockwise by the sweep, on the circle with the diameter a–b.
void AppendArcBez(double sweep, TGPoint a, TGPoint b, const TGObject& path);
