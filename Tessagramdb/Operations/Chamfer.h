#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

/// Returns the line that cuts off the picked corner of two lines as set in the chamfer preferences, with the
/// attributes of the first line. Returns an empty object if there is none. The caller stores it.
///
/// If `commit` is set, also trims or extends the two lines to the chamfer, in the caller's undo step, and
/// beeps if the pick is not in a corner. Otherwise changes nothing and makes no sound.
TGObject CreateChamferObject(TGPtr<TGDB> db, TGPoint pick, TGObjectSpec first, TGObjectSpec second,
                             bool commit);

/// Trims or extends one line to its end of the chamfer. If `extend` is set, a line that is too short is
/// extended. For any other line, the preference ChamferTrimOption decides whether it stays unchanged, is cut
/// in two, or is trimmed to the part with its kept end.
void ChamferObjsToDataBase(TGPtr<TGDB> db, TGObjectSpec line, bool extend, TGPoint chamferEnd,
                           TGPoint keptEnd);
