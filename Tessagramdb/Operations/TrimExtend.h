#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

#include <vector>

/// Trims or extends a line to a boundary; a circular arc instead while the arc variant of the trim tool is
/// current. False, with nothing changed, when they do not meet or their kinds do not fit.
///
/// The part at `objectPick` remains. `boundaryPick` chooses between two crossings, and the edge of a
/// rectangle or polygon. A boundary line counts as endless, a boundary arc as its circle, a group as its
/// member `inner`. While the line variant of the tool is current, the preference TrimOptions may have a
/// boundary line trimmed too, or both cut in two.
///
/// The objects change in place: the caller has put undo copies there (SetUndoOne).
bool TrimExtendObjects(TGPtr<TGDB> db, TGPoint objectPick, TGPoint boundaryPick, TGObjectSpec object,
                       TGObjectSpec boundary, TGObjectSpec inner);

/// The end points that TrimExtendObjects would take away, then those that it would make. Changes nothing.
std::vector<TGPoint> GetTrimExtendPts(TGPtr<TGDB> db, const TGPoint& objectPick, const TGPoint& boundaryPick,
                                      TGObjectSpec object, TGObjectSpec boundary, TGObjectSpec inner);

/// In place: the nearer end of the line moves to the target. False, and no change, when the line reaches it
/// already.
bool ExtendLine(TGObjectSpec line, TGPoint target);
/// The same on an undo copy, which is made only when there is something to change.
bool ExtendLineWithUndo(TGPtr<TGDB> db, TGObjectSpec line, TGPoint target);
