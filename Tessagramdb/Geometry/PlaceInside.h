#pragma once

#include "QuorCommon/TGPoint.h"

class TGObject;

/// Where the middle of a text of that size stands in the object: in the middle of its bounds, or, where there
/// is no room for it, inside with room around it, and not far from there. A text that fits nowhere stays in
/// the middle, if that is inside.
TGPoint PlaceInside(const TGObject& object, const TGPoint& text);

/// The same for a text that only tells the object's length: of an open line that stands beside the line's
/// middle, unless it is close to the line anyway.
TGPoint PlaceOfLength(const TGObject& object, const TGPoint& text);
