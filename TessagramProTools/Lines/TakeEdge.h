#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPtr.h"

#include <functional>

class TGDB;

/// Handles a click that passes the line, side or segment at this point to `take`. It stays highlighted until
/// the button is released. During the call, lengths use the scale of its layer. A near miss only plays a
/// sound. Returns false if there was nothing to aim at.
bool TakeEdge(TGPtr<TGDB> db, TGPoint where, const std::function<void(const TGLine&)>& take);
/// For tools that pick up an edge with Alt, and convert an object with Alt+Shift.
void SetTakeOrConvertCursor();
