#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

class TGDB;
class TGObject;

/// The edge nearest to the point; of a curve, that of its polygon. Kinds without edges leave it as it is.
void GetClosestEdge(const TGPoint& point, const TGObject& object, TGPoint& start, TGPoint& end);
void GetClosestEdge(const TGPoint& point, const TGObject& object, TGLine& edge);

/// The foot of the perpendicular from the point: on the whole ellipse of an oval or arc, and for other kinds
/// with an outline on the endless line through the given edge. Else (0, 0).
TGPoint PerpendicularPtOnObj(const TGObject& object, TGPoint start, TGPoint end, TGPoint point);

/// Lines, rectangles, ovals, arcs, polygons and curves.
bool TakesParallelOffset(const TGObject& object);

/// From one parallel to the next: the reference point's own distance when `interactive`, else the step when
/// `singleIncrement`, else the whole number of steps that comes nearest to the point. 0 where there are none.
double ParallelDistance(const TGObject& source, const TGPoint& reference, double step, bool interactive,
                        bool singleIncrement);

/// A new list of up to `count` parallel copies on the side where the reference point lies, each by
/// ParallelDistance farther out.
///
/// Polygons and curves count as closed and give closed polygons; inward, copies end where no room is left.
/// The drawing stays as it is.
TGObjectList CreateParallelOffsetObjects(TGPtr<TGDB> db, const TGObjectSpec& source, TGPoint reference,
                                         double step, bool interactive, bool singleIncrement,
                                         unsigned long count);
