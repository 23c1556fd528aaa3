#pragma once

#include "QuorCommon/TGPolygonRef.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectList.h"

#include <vector>

class TGDB;

// Moves the points inside a polygon, on the layers that commands work on: ends of lines, vertices of
// polygons, nodes of curves with their handles. A rectangle moves as a whole under a marquee, and becomes a
// polygon under a lasso. Every other object moves as a whole if its bounds meet those of the polygon. Objects
// that only surround the polygon, such as the frame of a sheet, stay. Objects with points of their own move
// by these (OwnPoints.h).

enum class MovePointsCopies {
    all,     ///< includes lines and rectangles that do not change
    affected ///< only objects that meet the polygon; fast even in a large drawing
};

/// Whether any part of the object moves with the points inside.
bool MovesWithPoints(const TGObject& object, const TGPolygonRef& polygon);
/// Whether a move would change anything. Parts that only follow other points, such as an end of a dimension
/// line or the handle of a curve, do not move by themselves.
bool AnyPointMoves(TGPtr<TGDB> db, TGPolygonRef polygon);
/// Whether the object is or contains brickwork that stays because only some of its bricks are inside.
bool LeavesBricks(const TGObject& object, const TGPolygonRef& polygon);
/// Whether running dimensions measure points that move, but keep their numbers.
bool LeavesRunningNumbers(TGPtr<TGDB> db, TGPolygonRef polygon);
/// Whether the move leaves angles or radii with wrong numbers.
bool LosesMeasures(TGPtr<TGDB> db, TGPoint offset, TGPolygonRef polygon);
/// Returns copies in their state after the move; for most groups, copies of their members.
TGObjectList MovePointsObjects(TGPtr<TGDB> db, TGPoint offset, TGPolygonRef polygon,
                               MovePointsCopies copies = MovePointsCopies::all);
/// Moves the points within the current undo step, and selects what has moved. Ignores marks and asks nothing:
/// locked objects that LockedObjIncluded reports are moved and unlocked, so call this only after the user has
/// agreed.
void PerformMovePoints(TGPtr<TGDB> db, TGPoint offset, TGPolygonRef polygon);

/// Returns a list with the scale for a typed move of objects in these lists. If they all have the same scale,
/// it is one of them; otherwise it is the current list, and the Tool Settings say so.
TGObjectList ListForTypedMove(const TGPtr<TGDB>& db, const std::vector<TGObjectList>& lists);

/// Changes the polygon in place, for everybody who shares it.
void MovePolyPointsContainedInLasso(TGPolygonRef figure, TGPolygonRef lasso, TGPoint offset);
/// Whether all four corners lie inside.
bool IsRectIncluded(TGRect rect, TGPolygonRef polygon);
