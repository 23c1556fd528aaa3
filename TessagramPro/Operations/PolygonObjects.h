#pragma once

#include "QuorCommon/TGPoint.h"

#include <vector>

class TGObject;

/// A polygon with these corners, each given once.
TGObject ClosedPolygon(std::vector<TGPoint> corners);
/// The corners of an object that is made of points, each once, also where the cut to a hole begins. Of a
/// Bezier the nodes count, not their controls.
std::vector<TGPoint> CornersOf(const TGObject& path);

// Small changes of objects that are made of points. Source and result may be the same variable.

/// A polygon or smooth polygon without the points that repeat the one before. Other kinds leave the result
/// alone.
void PurgePoly(const TGObject& source, TGObject& result);
/// A line over the first leg.
TGObject ShortPolyToLine(const TGObject& polygon);
TGObject BSplineToPoly(const TGObject& smooth);
/// The two points have no meaning.
void RemoveLastPt(TGPoint, TGPoint, TGObject& polygon);

/// How finely curves become polygons, by the preference PolyError: from 0, coarse, to 3.
short GetPolygonResolution();

/// The same line, arc, polygon, curve or spline, run the other way; so an arrow changes ends.
void ReverseObject(TGObject& object);
