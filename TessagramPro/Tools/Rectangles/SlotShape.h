#pragma once

#include "QuorCommon/TGPoint.h"

class TGObject;

/// A long hole round a centre line: a group of a side, the half circle at `end`, the other side and the half
/// circle at `start`, with the tool's attributes.
TGObject SlotShape(TGPoint start, TGPoint end, double radius);
/// The same outline as one closed path.
TGObject SlotToBez(const TGObject& slot);
