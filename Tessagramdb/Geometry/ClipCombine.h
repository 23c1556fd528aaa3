#pragma once

#include "QuorCommon/PolygonClip.h"

#include <vector>

class TGObject;

/// Combines the areas within the outlines of two objects, and appends a closed polygon with the attributes of
/// the first for each contour of the result, for a hole as well. An object without an outline has no area.
/// Whether `results` holds anything afterwards.
bool PerformPolyObjectSetOperation(TPolyOp operation, const TGObject& first, const TGObject& second,
                                   std::vector<TGObject>& results);
