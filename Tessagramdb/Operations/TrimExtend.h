#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

#include <vector>

/// Trims or extends a line to a boundary or, while the arc version of the trim tool is the current tool, a
/// circular arc. Returns false and changes nothing if they don't meet, or if their kinds are not supported.
///
/// The part at `objectPick` is kept. `boundaryPick` chooses between two intersections, and chooses the edge
/// of a rectangle or polygon. A line as boundary is treated as infinite, an arc as its full circle, and a
/// group as its member `inner`. While the line version of the tool is the current tool, the preference
/// TrimOptions can also trim the boundary line, or cut both lines in two.
///
/// The objects change in place, so the caller must have made undo copies (SetUndoOne()).
bool TrimExtendObjects(TGPtr<TGDB> db, TGPoint objectPick, TGPoint boundaryPick, TGObjectSpec object,
                       TGObjectSpec boundary, TGObjectSpec inner);

/// Returns the end points that TrimExtendObjects() would remove, then those that it would create. Changes
/// nothing.
std::vector<TGPoint> GetTrimExtendPts(TGPtr<TGDB> db, const TGPoint& objectPick, const TGPoint& boundaryPick,
                                      TGObjectSpec object, TGObjectSpec boundary, TGObjectSpec inner);

/// Moves the nearer end of the line to the target, in place. Returns false and changes nothing if the line
/// already reaches it.
bool ExtendLine(TGObjectSpec line, TGPoint target);
/// The same, but makes an undo copy first if the line has to change.
bool ExtendLineWithUndo(TGPtr<TGDB> db, TGObjectSpec line, TGPoint target);
