#pragma once

#include "QuorCommon/TGPolygonRef.h"

// Functions that change a point list in place, and so for all objects that share it. A closed list repeats
// its first point as its last, a closed Bezier list its first three.

void MyReverseFPoly(TGPolygonRef polygon);
void AppendFPolyFrom(long index, TGPolygonRef source, TGPolygonRef target);
void SortLeftToRight(TGPolygonRef& polygon);

/// Make a closed list start at a later point or node (Up), or at the one before (Down). An open list does not
/// change.
void ShiftClosedPolyUp(TGPolygonRef polygon, long points = 1);
void ShiftClosedPolyDown(TGPolygonRef polygon);
void ShiftClosedBezUp(TGPolygonRef path, long nodes = 1);
void ShiftClosedBezDown(TGPolygonRef path);
