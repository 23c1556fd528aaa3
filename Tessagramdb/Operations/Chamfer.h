#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

/// The line that cuts off the picked corner of two lines as the chamfer preferences say, with the look of the
/// first; an empty object when there is none. Storing it is left to the caller.
///
/// With `commit` the two lines are fitted to it in the caller's undo step, and a pick that lies in no corner
/// beeps. Without, nothing changes and nothing is heard.
TGObject CreateChamferObject(TGPtr<TGDB> db, TGPoint pick, TGObjectSpec first, TGObjectSpec second,
                             bool commit);

/// Fits one line to the chamfer's end. With `extend` a line that stops short of it is lengthened; otherwise
/// the preference ChamferTrimOption has it left alone, parted, or cut back to the side of its kept end.
void ChamferObjsToDataBase(TGPtr<TGDB> db, TGObjectSpec line, bool extend, TGPoint chamferEnd,
                           TGPoint keptEnd);
