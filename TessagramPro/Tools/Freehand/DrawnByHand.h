#pragma once

#include "QuorCommon/TGPoint.h"

#include <vector>

/// Returns the outline as if drawn by hand: between its corners, it wobbles like the stroke, but less.
/// Without a stroke, uses a typical wobble.
std::vector<TGPoint> DrawnByHand(const std::vector<TGPoint>& outline, std::vector<TGPoint> stroke);
