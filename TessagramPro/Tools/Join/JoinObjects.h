#pragma once

#include "QuorCommon/TGPoint.h"

#include <vector>

class TGObject;

// Join two open objects: the last point of the first with the first point of the second. Callers must reverse
// the objects to make these ends meet.

enum class JoinEnds {
    meet,   ///< the ends count as one point
    bridge, ///< a straight segment connects the ends
    corner, ///< like `bridge`, but two lines are trimmed or extended to their intersection
};

/// Returns a polygon for straight objects, a line for two lines that continue each other, a spline for
/// splines, and otherwise a Bezier, with the attributes and the height of the first object. Returns an empty
/// object for kinds that can't be joined. Adds the points where the ends meet to `junctions`.
TGObject JoinTwoObjs(JoinEnds ends, const TGObject& first, const TGObject& second,
                     std::vector<TGPoint>& junctions);

/// Closes a polygon or a Bezier if its ends meet.
void ReviewForClosed(TGObject& joined);
