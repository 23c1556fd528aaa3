#pragma once

#include "QuorCommon/TGPoint.h"

class TGObject;

/// Where a line of text stands in the object: in the middle of its bounds, or, where that lies outside the
/// shape, inside with room around it, and not far from there.
TGPoint PlaceInside(const TGObject& object);
