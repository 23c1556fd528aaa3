#pragma once

#include "QuorCommon/TGPolygonRef.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

class TGDB;
class TGObject;
class TGStrokeworks;

// A wall is given by its two sides: parallels of its centre line (see ParallelPoly) with the same number of
// points. What is made of them has the attributes of the current tool, and comes in a new list; only TrimTInt
// changes the drawing.

/// Joins the wall's start and end to lines of the drawing in a T: the ends of both sides move onto the line,
/// which is opened between them, in the caller's undo step. A spec may be invalid; an end that does not reach
/// the line with both sides stays as it is.
void TrimTInt(TGPtr<TGDB> db, const TGObjectSpec& startWall, const TGObjectSpec& endWall, TGPolygonRef first,
              TGPolygonRef second);

/// The lines of the first side, the cap at the start, the lines of the second side, the cap at the end. An
/// end gets its cap when that is wanted and the index of the wall that it joins is -1.
TGObjectList AddStdWallLines(TGPtr<TGDB> db, TGPolygonRef first, TGPolygonRef second, long startIndex,
                             long endIndex, bool noCaps, bool startCap, bool endCap);
inline constexpr auto& AddStdWallLinesExp = AddStdWallLines;
/// A quadrilateral without a pen for each segment.
TGObjectList AddStdWallFill(TGPtr<TGDB> db, TGPolygonRef first, TGPolygonRef second);
/// A point object midway between the sides at each corner.
TGObjectList AddCenterLineVertexPts(TGPtr<TGDB> db, TGPolygonRef first, TGPolygonRef second, bool skipLast);
/// Gives the polygon object the closed outline: along the second side and back along the first.
void AddStdPolyWalls(TGPolygonRef first, TGPolygonRef second, TGObject& polygon);

/// Mitred lines around a centre polygon, on the outer side of its first corner. The polygon's last point is
/// put on its first.
TGObjectList AddWallLines(TGPtr<TGDB> db, TGPolygonRef centre, double distance);
/// It is stored nowhere.
TGObject AddWallLine(TGPtr<TGDB> db, TGPoint from, TGPoint to);

void FrameFPoly(TGStrokeworks* env, const TGPolygonRef& polygon);
