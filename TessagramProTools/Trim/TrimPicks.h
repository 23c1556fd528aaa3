#pragma once

#include "TessagramPro/Operations/Picking.h"

class TGStrokeworks;

/// Whether objects can be trimmed to the picked object.
bool IsTrimEdge(const PickInfoRec& pick);
/// Whether the picked object can be trimmed: it is no member of a group, and neither locked nor on a locked
/// layer.
bool AcceptableTrimToolPick(const PickInfoRec& pick);
/// Whether the picked object also has ends that can be moved.
bool CanExtend(const PickInfoRec& pick);

/// Highlights the object under the pointer if the test accepts it.
void HiliteAtPointer(TGPtr<TGDB> db, TGStrokeworks* env, bool (*accepts)(const PickInfoRec&));
