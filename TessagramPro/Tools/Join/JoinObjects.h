#pragma once

#include "QuorCommon/TGPoint.h"

#include <vector>

class TGObject;

// Two open objects become one. The last point of the first meets the first point of the second: callers
// reverse them until it does.

enum class JoinEnds {
    meet,   ///< they count as one point
    bridge, ///< a straight segment runs from one to the other
    corner, ///< as a bridge, but two lines are cut or lengthened to where they cross
};

/// Straight objects make a polygon, lines that go on one line, splines a spline, all others a Bezier; with
/// the attributes and the height of the first. Empty for kinds that cannot be joined. The points where they
/// met are appended.
TGObject JoinTwoObjs(JoinEnds ends, const TGObject& first, const TGObject& second,
                     std::vector<TGPoint>& junctions);

/// Closes a polygon or a Bezier whose ends meet.
void ReviewForClosed(TGObject& joined);
