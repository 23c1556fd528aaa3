#pragma once

#include "QuorCommon/TGPoint.h"

/// The offset of the next duplicate from its original, so that it repeats the last drag.
extern TGPoint autoOffset;
/// The offset of the last drag.
extern TGPoint manOffset;

/// Resets the duplicate offset. Called when the selection changes.
void ResetOffsets();
