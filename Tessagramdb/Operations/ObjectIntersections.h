#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPolygonRef.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

#include <cstdint>
#include <vector>

// Finds the intersections of a line with an object.

/// Finds the intersections of a line with an object. If there is only one, it is in out1. Lines are treated
/// as infinite, but ovals and arcs are intersected only between the ends of `line`. For all other kinds the
/// count is 2 and the points are not changed: the caller must calculate them itself.
void LineXObjects(const TGObject& object, const TGLine& line, std::uint64_t& count, TGPoint& out1,
                  TGPoint& out2);

// These append the points where the segment crosses an outline, in the order of the outline's edges. A vertex
// is added only once.

/// Treats curves as polygons that deviate by at most 0.1, and groups as their visible members. The user can
/// cancel.
void LineIntersectsObject(const TGLine& line, const TGObject& object, std::vector<TGPoint>& points);
void IntersectUsingConvertToPoly(const TGLine& line, const TGObject& object, std::vector<TGPoint>& points);
void IntersectLineAndPoly(const TGLine& line, const TGPolygonRef& polygon, std::vector<TGPoint>& points);
void IntersectLineAndLine(const TGLine& line, const TGLine& edge, std::vector<TGPoint>& points);

/// Whether the point is on an edge of a rotated rectangle.
bool IsRtRectLineClose(const TGPoint& p, const TGObject& object, double tolerance);
/// Whether the point is on a segment of the object's polygon.
bool IsPolyLineClose(const TGPoint& p, const TGObject& object, double tolerance);
