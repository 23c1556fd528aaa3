#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPtr.h"

#include <functional>

class TGDB;

/// The click by which a tool takes over the line, side or leg under the point, which is highlighted until the
/// button is up. Lengths count at its scale meanwhile. A near miss only sounds. False when there was nothing
/// to aim at.
bool TakeEdge(TGPtr<TGDB> db, TGPoint where, const std::function<void(const TGLine&)>& take);
/// For tools that do so with Option, and convert with Option and Shift.
void SetTakeOrConvertCursor();
