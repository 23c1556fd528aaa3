#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPolygonRef.h"

// A Bezier polygon has three points for each node: handle in, node, handle out. The nodes are the points 1,
// 4, 7 …; segments are numbered from 1. A closed polygon repeats its first node as its last.

bool IsMainNode(int index);
/// Returns the index of the node to which a point belongs.
int MainNode(int index);
/// Returns the number of the segment that starts at this node, or that this handle shapes.
int BezSegNum(int index);
int LastBezSegment(const TGPolygonRef& polygon);

/// Update the closing node: copy the first node to the last, or the last to the first.
void SyncFstLst(TGPolygonRef polygon);
void SyncLstLst(TGPolygonRef polygon);

/// Set the handle opposite to `handle` on a smooth node: with the same length as `handle`, or with its own
/// length.
void FstCoLinearPt(const TGPoint& node, const TGPoint& handle, TGPoint& opposite);
void PivotPt(const TGPoint& node, const TGPoint& handle, TGPoint& opposite);

/// Finds the node or handle within 4 pixels of a click. Nodes come before handles, unless `handlesOnly` is
/// set.
bool SearchPt(const TGPoint& click, const TGPolygonRef& polygon, int& index, bool handlesOnly, double scale);
