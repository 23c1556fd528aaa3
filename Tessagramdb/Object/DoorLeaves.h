#pragma once

#include "QuorCommon/TGLine.h"

#include <vector>

class TGObject;

/// Where the leaves of a hinged door lie when it is closed: each from its hinge to its free end. Empty for
/// any other object, and for a door whose parts were changed beyond recognition.
std::vector<TGLine> ClosedLeaves(const TGObject& object);
