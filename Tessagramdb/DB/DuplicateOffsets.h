#pragma once

#include "QuorCommon/TGPoint.h"

/// Where duplicates go, so that the next one repeats the last drag.
extern TGPoint autoOffset;
/// How far the selection was dragged last.
extern TGPoint manOffset;

/// The next duplicate lies on its original. For when another selection begins.
void ResetOffsets();
