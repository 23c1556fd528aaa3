#pragma once

#include "QuorCommon/TGPolygonRef.h"

class TGObject;

/// Where the leaves of a hinged door lie when it is closed: each from its hinge to its free end. Empty for
/// any other object, and for a door whose parts were changed beyond recognition.
std::vector<TGLine> ClosedLeaves(const TGObject& object);

/// What such a door fills: the opening of its wall, from face to face. No points for any other object.
TGPolygonRef Doorway(const TGObject& object);
