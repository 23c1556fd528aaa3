#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPolygonRef.h"

// Parallels of lines and polygons. A positive distance lies to the left of the direction of travel, as it is
// seen on the page.

/// Returns the vector that moves the line onto its parallel. A line of length 0 counts as running toward
/// growing h.
TGPoint OffsetVector(const TGLine& line, double distance);
void FindParLine(const TGLine& line, TGLine& parallel, double distance);

/// Moves b and c to the intersection of the infinite lines a–b and c–e, if there is one.
bool MiterLines(TGPoint a, TGPoint& b, TGPoint& c, TGPoint e);

// The same for arrays of six points: a segment, its parallel, and a second parallel.

void FindParPolyPts(TGPoint (&points)[6], double distance);
void MiterParallelLines(TGPoint (&next)[6], TGPoint (&previous)[6]);

/// Returns the intersection of the parallels of a–b and b–c, however far from b; the end of the first
/// parallel if they do not intersect.
TGPoint ParallelCorner(const TGPoint& a, const TGPoint& b, const TGPoint& c, double distance);
/// Appends that corner.
void DrwParPolyLine(TGPoint a, TGPoint b, TGPoint c, TGPolygonRef out, double distance);

/// Returns a new polygon with one point for each point of the source, even for repeated points. It is not
/// marked as closed.
TGPolygonRef ParallelPoly(const TGPolygonRef& source, double distance);
