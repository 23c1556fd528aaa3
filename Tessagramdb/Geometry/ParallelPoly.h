#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPolygonRef.h"

// Parallels of lines and polygons. A positive distance lies to the left of the direction of travel, as it is
// seen on the page.

/// What moves the line onto its parallel. A line of no length runs toward growing h.
TGPoint OffsetVector(const TGLine& line, double distance);
void FindParLine(const TGLine& line, TGLine& parallel, double distance);

/// Moves b and c to where the endless lines a–b and c–e cross, if they do.
bool MiterLines(TGPoint a, TGPoint& b, TGPoint& c, TGPoint e);

// The same on six points: a segment, its parallel, and a second parallel.

void FindParPolyPts(TGPoint (&points)[6], double distance);
void MiterParallelLines(TGPoint (&next)[6], TGPoint (&previous)[6]);

/// Where the parallels of a–b and b–c cross, however far from b; the end of the first when they do not.
TGPoint ParallelCorner(const TGPoint& a, const TGPoint& b, const TGPoint& c, double distance);
/// Appends that corner.
void DrwParPolyLine(TGPoint a, TGPoint b, TGPoint c, TGPolygonRef out, double distance);

/// A new polygon with one point for each of the source's; repeated points stay repeated. It is not marked as
/// closed.
TGPolygonRef ParallelPoly(const TGPolygonRef& source, double distance);
