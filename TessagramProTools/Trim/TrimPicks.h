#pragma once

#include "TessagramPro/Operations/Picking.h"

class TGStrokeworks;

/// Whether objects are trimmed to its kind.
bool IsTrimEdge(const PickInfoRec& pick);
/// Whether it can be trimmed itself: it is no part of a group, and neither locked nor on a locked layer.
bool AcceptableTrimToolPick(const PickInfoRec& pick);
/// Whether it also has ends that can move.
bool CanExtend(const PickInfoRec& pick);

/// Highlights what lies under the pointer if the test accepts it.
void HiliteAtPointer(TGPtr<TGDB> db, TGStrokeworks* env, bool (*accepts)(const PickInfoRec&));
