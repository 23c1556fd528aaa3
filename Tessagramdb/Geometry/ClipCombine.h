#pragma once

#include "QuorCommon/PolygonClip.h"

#include <vector>

class TGObject;

/// The areas within the outlines of two objects. An object without an outline has none. A corner that misses
/// a side of the other by less than any pen shows lies on it.
T_clip_polygon CombineAreas(TPolyOp operation, const TGObject& first, const TGObject& second);

/// The same as objects: appends a closed polygon with the attributes of the first for each contour of the
/// result, for a hole as well. Whether `results` holds anything afterwards.
bool PerformPolyObjectSetOperation(TPolyOp operation, const TGObject& first, const TGObject& second,
                                   std::vector<TGObject>& results);
