#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"

class TGDB;
class TGObject;

// An end of an object goes to a crossing that lies on its lengthened form. The object is the caller's own.
// One that ends there already, or would fold back, stays as it is.

enum class EndMove {
    none,
    shortened, ///< the part that was picked remains
    lengthened,
    moved, ///< that of a polygon, either way
};

/// Of a line or dimension line, which is measured anew.
EndMove MoveLineEnd(TGPtr<TGDB> db, TGPoint pick, TGPoint crossing, TGObject& line);
/// A lengthened arc grows from the end that was picked.
EndMove MoveArcEnd(TGPtr<TGDB> db, TGPoint pick, TGPoint crossing, TGObject& arc);
/// The crossing is given as in Lengthened.h. The curve becomes a Bezier.
EndMove MoveCurveEnd(TGPoint pick, double crossing, TGObject& curve);
/// Where the point nearest to the pick lies on a Bezier, given as a crossing is.
double PositionOn(const TGObject& curve, TGPoint pick);
/// A polygon of a single leg as a line.
TGObject LineOfPolygon(const TGObject& polygon);
/// Along the first or the last leg; one with a single leg left becomes a line.
EndMove MovePolygonEnd(TGPoint crossing, bool first, TGObject& polygon);
