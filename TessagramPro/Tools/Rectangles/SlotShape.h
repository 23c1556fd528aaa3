#pragma once

#include "QuorCommon/TGPoint.h"

class TGObject;

/// Returns a slot around a center line, with the tool's attributes. It is a group of one side, the semicircle
/// at `end`, the other side and the semicircle at `start`.
TGObject SlotShape(TGPoint start, TGPoint end, double radius);
/// Returns the same outline as one closed path.
TGObject SlotToBez(const TGObject& slot);
