#pragma once

#include "QuorCommon/TGPolygonRef.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

class TGDB;
class TGObject;
class TGStrokeworks;

// A wall is defined by its two sides: parallels of its center line (see ParallelPoly()) with the same number
// of points. The objects created from them have the attributes of the current tool and are returned in a new
// list. Only TrimTInt() changes the drawing.

/// Joins the start and the end of a wall to lines of the drawing in a T joint: moves the ends of both sides
/// to the line, and opens the line between them, in the caller's undo step. Either TGObjectSpec may be
/// invalid. An end doesn't change if one of its sides misses the line. Returns whether a line was opened.
bool TrimTInt(TGPtr<TGDB> db, const TGObjectSpec& startWall, const TGObjectSpec& endWall, TGPolygonRef first,
              TGPolygonRef second);

/// Returns the lines of the first side, the cap at the start, the lines of the second side and the cap at the
/// end. An end has a cap if it is wanted and the index of the wall that it joins is -1.
TGObjectList AddStdWallLines(TGPtr<TGDB> db, TGPolygonRef first, TGPolygonRef second, long startIndex,
                             long endIndex, bool noCaps, bool startCap, bool endCap);
inline constexpr auto& AddStdWallLinesExp = AddStdWallLines;
/// Returns a quadrilateral without a pen for each segment.
TGObjectList AddStdWallFill(TGPtr<TGDB> db, TGPolygonRef first, TGPolygonRef second);
/// Returns a point object at each corner, centered between the sides.
TGObjectList AddCenterLineVertexPts(TGPtr<TGDB> db, TGPolygonRef first, TGPolygonRef second, bool skipLast);
/// Sets the polygon object to the closed outline: along the second side and back along the first.
void AddStdPolyWalls(TGPolygonRef first, TGPolygonRef second, TGObject& polygon);

/// Returns mitered lines around a center polygon, on the outer side of its first corner. Sets the polygon's
/// last point to its first.
TGObjectList AddWallLines(TGPtr<TGDB> db, TGPolygonRef centre, double distance);
/// Creates the line without storing it.
TGObject AddWallLine(TGPtr<TGDB> db, TGPoint from, TGPoint to);

void FrameFPoly(TGStrokeworks* env, const TGPolygonRef& polygon);
