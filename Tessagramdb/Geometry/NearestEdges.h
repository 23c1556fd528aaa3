#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPolygonRef.h"
#include "QuorCommon/TGPtr.h"

#include <optional>

class TGDB;
class TGObject;
class TGObjectSpec;

// These functions find the straight edge of a shape that is nearest to a point. Near a corner, where two
// edges are equally close, it is the edge that faces the point more squarely. If there is no edge, a and b
// stay unchanged and a returned line is null.

void FindClosestPolyLine(TGPoint p, TGPolygonRef polygon, TGPoint& a, TGPoint& b);
void FindClosestPolyLine(TGPoint p, const TGObject& polygon, TGPoint& a, TGPoint& b);
TGLine FindClosestPolyLine(TGPoint p, const TGObject& polygon);

void FindClosestRectLine(TGPoint p, const TGObject& rectangle, TGPoint& a, TGPoint& b);
void FindClosestRectLine(TGPoint p, const TGObject& rectangle, TGLine& edge);
TGLine FindClosestRectLine(TGPoint p, const TGObject& rectangle);

/// For rotated rectangles and rectangles with round corners, whose edges extend to the sharp corners.
void FindClosestRtRectLine(TGPoint p, const TGObject& rectangle, TGPoint& a, TGPoint& b);
TGLine FindClosestRtRectLine(TGPoint p, const TGObject& rectangle);

/// Returns a line or dimension line itself, or the nearest edge of any rectangle or of a polygon; nothing for
/// other kinds.
std::optional<TGLine> NearestStraightEdge(TGPoint p, const TGObject& object);
/// The same for an object that has just been picked. For a symbol, uses the member that was hit.
bool GetObjLinePts(TGPtr<TGDB> db, TGPoint p, const TGObjectSpec& object, TGPoint& a, TGPoint& b);
