#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPolygonRef.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

#include <cstdint>
#include <vector>

// Where a line and an object of a drawing meet.

/// The crossings of a line with an object; with one, it is in out1. Other lines count as endless; ovals and
/// arcs are crossed only between the line's ends. For all other kinds the count is 2 and the points stay as
/// they were: the caller has to look for itself.
void LineXObjects(const TGObject& object, const TGLine& line, std::uint64_t& count, TGPoint& out1,
                  TGPoint& out2);

// These append where the segment crosses an outline, in the order of its edges; a crossing at a vertex once.

/// Curves count as polygons within a tenth of a unit, groups as their visible members. The user can cancel.
void LineIntersectsObject(const TGLine& line, const TGObject& object, std::vector<TGPoint>& points);
void IntersectUsingConvertToPoly(const TGLine& line, const TGObject& object, std::vector<TGPoint>& points);
void IntersectLineAndPoly(const TGLine& line, const TGPolygonRef& polygon, std::vector<TGPoint>& points);
void IntersectLineAndLine(const TGLine& line, const TGLine& edge, std::vector<TGPoint>& points);

/// Whether the point hits an edge of a turned rectangle.
bool IsRtRectLineClose(const TGPoint& p, const TGObject& object, double tolerance);
/// Whether it hits a segment of the object's polygon.
bool IsPolyLineClose(const TGPoint& p, const TGObject& object, double tolerance);
