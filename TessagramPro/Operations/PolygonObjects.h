#pragma once

#include "QuorCommon/TGPoint.h"

#include <vector>

class TGObject;

/// Returns a polygon with these corners, each given once.
TGObject ClosedPolygon(std::vector<TGPoint> corners);
/// Returns the corners of an object that is made of points, each once, even where the cut to a hole begins.
/// For a Bezier, returns the nodes without their control points.
std::vector<TGPoint> CornersOf(const TGObject& path);

// Small changes of objects that are made of points. Source and result may be the same variable.

/// Copies a polygon or smooth polygon without repeated points. For other kinds, the result does not change.
void PurgePoly(const TGObject& source, TGObject& result);
/// Returns a line along the first leg.
TGObject ShortPolyToLine(const TGObject& polygon);
TGObject BSplineToPoly(const TGObject& smooth);
/// Ignores the two points.
void RemoveLastPt(TGPoint, TGPoint, TGObject& polygon);

/// Returns how finely curves are converted to polygons, from 0 (coarse) to 3, according to the preference
/// PolyError.
short GetPolygonResolution();

/// Reverses the direction of a line, arc, polygon, curve or spline, so an arrowhead moves to the other end.
void ReverseObject(TGObject& object);
