#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

class TGDB;
class TGObject;

/// Finds the edge nearest to the point; for a curve, the nearest edge of its polygon. Leaves the edge
/// unchanged for kinds without edges.
void GetClosestEdge(const TGPoint& point, const TGObject& object, TGPoint& start, TGPoint& end);
void GetClosestEdge(const TGPoint& point, const TGObject& object, TGLine& edge);

/// Returns the foot of the perpendicular from the point: for ovals and arcs on the whole ellipse, for other
/// kinds with an outline on the infinite line through the given edge. Otherwise returns (0, 0).
TGPoint PerpendicularPtOnObj(const TGObject& object, TGPoint start, TGPoint end, TGPoint point);

/// True for lines, rectangles, ovals, arcs, polygons and curves.
bool TakesParallelOffset(const TGObject& object);

/// Returns the distance between parallels: the distance of the reference point if `interactive`, one step if
/// `singleIncrement`, otherwise the whole number of steps that comes nearest to the point. Returns 0 if there
/// are no parallels.
double ParallelDistance(const TGObject& source, const TGPoint& reference, double step, bool interactive,
                        bool singleIncrement);

/// Returns a new list with up to `count` parallel copies, on the side of the reference point and
/// ParallelDistance() apart. The drawing does not change.
///
/// Polygons and curves are treated as closed, and their copies are closed polygons. Inward, copies stop when
/// there is no room left.
TGObjectList CreateParallelOffsetObjects(TGPtr<TGDB> db, const TGObjectSpec& source, TGPoint reference,
                                         double step, bool interactive, bool singleIncrement,
                                         unsigned long count);
