#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Object/TGObject.h"

class TGDB;

// What a radius or a diameter is measured on, and how its arrow comes to touch that.

/// Of a round rectangle as it is drawn: no larger than its shorter side, whatever it was given.
double CornerDiameter(const TGObject& roundRect);
/// The rounding of a round rectangle at the point, as an arc: half a circle where two corners are one
/// rounding. Empty at the straight sides, and for objects of other kinds.
TGObject RoundCornerAt(const TGObject& object, TGPoint point);

/// Whether it is a circle or arc about the center on which the point lies, or has such a corner.
bool IsCircleThrough(const TGObject& object, const TGPoint& centre, const TGPoint& point);

/// The place itself when a radius toward it ends on the circle or arc, or a diameter through it. Else a
/// radius goes to the opposite side if the arc is there, and both go to the nearer end of the arc at last.
TGPoint PlaceOnArc(const TGObject& circle, const TGPoint& place, bool isDiameter);
/// The same for a dimension that lies in the drawing, with that line.
TGPoint PlaceOnMeasuredArc(const TGPtr<TGDB>& db, const TGLine& line, const TGPoint& place, bool isDiameter);
