#pragma once

#include "QuorCommon/TGPoint.h"

#include <vector>

/// The outline as a hand would draw it: between its corners it strays as the stroke did from the straight
/// line, but less. Without a stroke, as a hand does.
std::vector<TGPoint> DrawnByHand(const std::vector<TGPoint>& outline, std::vector<TGPoint> stroke);
