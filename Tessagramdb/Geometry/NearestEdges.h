#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPolygonRef.h"
#include "QuorCommon/TGPtr.h"

#include <optional>

class TGDB;
class TGObject;
class TGObjectSpec;

// The straight edge of a shape that is nearest to a point. Off a corner, where two are equally near, it is
// the one that faces the point more squarely. Where there is no edge, a and b stay and a returned line is
// null.

void FindClosestPolyLine(TGPoint p, TGPolygonRef polygon, TGPoint& a, TGPoint& b);
void FindClosestPolyLine(TGPoint p, const TGObject& polygon, TGPoint& a, TGPoint& b);
TGLine FindClosestPolyLine(TGPoint p, const TGObject& polygon);

void FindClosestRectLine(TGPoint p, const TGObject& rectangle, TGPoint& a, TGPoint& b);
void FindClosestRectLine(TGPoint p, const TGObject& rectangle, TGLine& edge);
TGLine FindClosestRectLine(TGPoint p, const TGObject& rectangle);

/// Of turned rectangles and of those with round corners, whose edges run on to the sharp corners.
void FindClosestRtRectLine(TGPoint p, const TGObject& rectangle, TGPoint& a, TGPoint& b);
TGLine FindClosestRtRectLine(TGPoint p, const TGObject& rectangle);

/// A line or dimension line itself, or the nearest edge of any rectangle or of a polygon; none of other
/// kinds.
std::optional<TGLine> NearestStraightEdge(TGPoint p, const TGObject& object);
/// The same of an object that has just been picked: of a symbol, that of the member that was hit.
bool GetObjLinePts(TGPtr<TGDB> db, TGPoint p, const TGObjectSpec& object, TGPoint& a, TGPoint& b);
