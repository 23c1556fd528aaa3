#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Object/TGObject.h"

class TGDB;

// What radii and diameters are measured on, and how their arrow is made to touch it.

/// Returns the diameter that is drawn: at most the length of the shorter side, even if a larger one is set.
double CornerDiameter(const TGObject& roundRect);
/// Returns the round corner of a round rectangle at the point as an arc. If two corners form one rounding, it
/// is half a circle. Empty at straight sides, and for objects of other kinds.
TGObject RoundCornerAt(const TGObject& object, TGPoint point);

/// Whether the object is a circle or arc around the center that passes through the point, or has such a
/// corner.
bool IsCircleThrough(const TGObject& object, const TGPoint& centre, const TGPoint& point);

/// Returns `place` if a radius toward it, or a diameter through it, ends on the circle or arc. Otherwise, for
/// a radius, returns the opposite point if the arc is there. In all other cases, returns the nearer end of
/// the arc.
TGPoint PlaceOnArc(const TGObject& circle, const TGPoint& place, bool isDiameter);
/// The same for an existing dimension with this line.
TGPoint PlaceOnMeasuredArc(const TGPtr<TGDB>& db, const TGLine& line, const TGPoint& place, bool isDiameter);
