#pragma once

#include "QuorCommon/TGLine.h"

#include <vector>

class TGObject;

/// Where the endless line crosses the outline of an object, exactly and in no order; nothing for kinds
/// without an outline. Of an arc the whole circle or ellipse counts.
std::vector<TGPoint> OutlineCrossings(const TGLine& line, const TGObject& object);
