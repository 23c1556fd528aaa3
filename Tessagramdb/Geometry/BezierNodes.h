#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPolygonRef.h"

// The points of a Bezier polygon come in threes, one three a node: handle in, node, handle out. The nodes are
// the points 1, 4, 7 …; segments count from 1. A closed one repeats its first node as its last.

bool IsMainNode(int index);
/// The node to which a point belongs, and the segment that begins there or ends in its handle.
int MainNode(int index);
int BezSegNum(int index);
int LastBezSegment(const TGPolygonRef& polygon);

/// Keep the closing node in step: the first node copied onto the last, or the last onto the first.
void SyncFstLst(TGPolygonRef polygon);
void SyncLstLst(TGPolygonRef polygon);

/// The handle opposite to `handle` on a smooth node: of the same length, or keeping the length it has.
void FstCoLinearPt(const TGPoint& node, const TGPoint& handle, TGPoint& opposite);
void PivotPt(const TGPoint& node, const TGPoint& handle, TGPoint& opposite);

/// The node or handle within 4 pixels of a click; a node before the handles that lie on it, unless only
/// handles are asked for.
bool SearchPt(const TGPoint& click, const TGPolygonRef& polygon, int& index, bool handlesOnly, double scale);
