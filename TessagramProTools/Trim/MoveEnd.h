#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"

class TGDB;
class TGObject;

// These move an end of an object to an intersection that is on its lengthened form. The object belongs to the
// caller. It stays unchanged if it already ends there, or would fold back.

enum class EndMove {
    none,
    shortened, ///< the picked part remains
    lengthened,
    moved, ///< the end of a polygon, in either direction
};

/// For a line or a dimension line, which is measured again.
EndMove MoveLineEnd(TGPtr<TGDB> db, TGPoint pick, TGPoint crossing, TGObject& line);
/// An arc that gets longer is extended from the picked end.
EndMove MoveArcEnd(TGPtr<TGDB> db, TGPoint pick, TGPoint crossing, TGObject& arc);
/// `crossing` is a position like Crossing::onCurve. The curve becomes a Bezier curve.
EndMove MoveCurveEnd(TGPoint pick, double crossing, TGObject& curve);
/// Returns the position on a Bezier curve that is closest to the pick, as in Crossing::onCurve.
double PositionOn(const TGObject& curve, TGPoint pick);
/// Converts a polygon with a single segment to a line.
TGObject LineOfPolygon(const TGObject& polygon);
/// Moves along the first or the last segment. A polygon with only one segment left becomes a line.
EndMove MovePolygonEnd(TGPoint crossing, bool first, TGObject& polygon);
