#pragma once

#include "QuorCommon/TGPolygonRef.h"

// Small changes of point lists, in place and for everybody who shares the list. A closed list repeats its
// first point as its last, a closed Bezier list its first three.

void MyReverseFPoly(TGPolygonRef polygon);
void AppendFPolyFrom(long index, TGPolygonRef source, TGPolygonRef target);
void SortLeftToRight(TGPolygonRef& polygon);

/// Let a closed list begin one point, or one node, later (up) or earlier (down), or so many later. An open
/// one stays as it is.
void ShiftClosedPolyUp(TGPolygonRef polygon, long points = 1);
void ShiftClosedPolyDown(TGPolygonRef polygon);
void ShiftClosedBezUp(TGPolygonRef path, long nodes = 1);
void ShiftClosedBezDown(TGPolygonRef path);
