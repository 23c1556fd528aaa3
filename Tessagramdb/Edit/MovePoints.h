#pragma once

#include "QuorCommon/TGPolygonRef.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectList.h"

#include <vector>

class TGDB;

// Moving the points that lie inside a polygon, on the layers that commands reach: ends of lines, vertices of
// figures, nodes of curves with their handles. A rectangle moves as a whole under a marquee and becomes a
// polygon under a lasso; every other object moves as a whole when its bounds meet those of the polygon. What
// only surrounds the polygon, such as a sheet's frame, stays. What has points of its own moves by these
// (OwnPoints.h).

enum class MovePointsCopies {
    all,     ///< of lines and rectangles also where they stay as they are
    affected ///< only of what meets the polygon; the size of the drawing then hardly counts
};

/// Whether something of the object moves with the points inside.
bool MovesWithPoints(const TGObject& object, const TGPolygonRef& polygon);
/// Whether a move would change anything. What only follows other points, such as an end of a dimension line
/// or a curve's handle, does not move by itself.
bool AnyPointMoves(TGPtr<TGDB> db, TGPolygonRef polygon);
/// Whether the object is or holds brickwork that stays, since only some of the bricks lie inside.
bool LeavesBricks(const TGObject& object, const TGPolygonRef& polygon);
/// Whether running dimensions measure what the move takes along, and keep their numbers.
bool LeavesRunningNumbers(TGPtr<TGDB> db, TGPolygonRef polygon);
/// Whether the move leaves angles or radii with numbers that are no longer true.
bool LosesMeasures(TGPtr<TGDB> db, TGPoint offset, TGPolygonRef polygon);
/// Copies as the move would leave them; of most groups their members.
TGObjectList MovePointsObjects(TGPtr<TGDB> db, TGPoint offset, TGPolygonRef polygon,
                               MovePointsCopies copies = MovePointsCopies::all);
/// In the present undo step. What has moved is selected afterwards. It reads no marks and asks nothing: what
/// LockedObjIncluded reports is moved and unlocked, so call it only when the user has agreed.
void PerformMovePoints(TGPtr<TGDB> db, TGPoint offset, TGPolygonRef polygon);

/// At whose scale a typed move counts for the objects of these lists: at theirs, where they share one, else
/// at that of the current layer, and the strip says so.
TGObjectList ListForTypedMove(const TGPtr<TGDB>& db, const std::vector<TGObjectList>& lists);

/// In place, for everybody who shares the figure.
void MovePolyPointsContainedInLasso(TGPolygonRef figure, TGPolygonRef lasso, TGPoint offset);
/// Whether all four corners lie inside.
bool IsRectIncluded(TGRect rect, TGPolygonRef polygon);
