#pragma once

#include "QuorCommon/TGPolygonRef.h"

class TGObject;

/// Returns the leaves of a hinged door in their closed position, each as a line from its hinge to its free
/// end. Empty for other objects, and for doors whose parts were changed too much to recognize them.
std::vector<TGLine> ClosedLeaves(const TGObject& object);

/// Returns the wall opening that such a door fills, from one face of the wall to the other. Empty for other
/// objects.
TGPolygonRef Doorway(const TGObject& object);
