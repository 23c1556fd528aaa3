#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

#include <vector>

// Cuts arcs and ovals, rotated or not, at two points, or at one if both are the same. The points need not be
// on the curve: only their angles count.

/// Finds four angles in ascending order: the lower end of the arc, the two cuts and its upper end. A cut that
/// misses the arc is above the upper end.
void GetCutArcAngles(const TGObject& arc, TGPoint p1, TGPoint p2, double angles[4]);

/// Empty if no cut is between the ends of the arc. If `keepLonger` is set, returns only the longer of the two
/// outer pieces.
std::vector<TGObject> CutArcPieces(const TGObject& arc, TGPoint p1, TGPoint p2, bool keepLonger);
/// Returns two arcs, or one full turn if the cuts are less than a degree apart.
std::vector<TGObject> CutEllipsePieces(const TGObject& oval, TGPoint p1, TGPoint p2);

// These replace the object with the pieces, in the caller's undo step.

void CutArc(TGPtr<TGDB> db, TGObjectSpec arc, TGPoint p1, TGPoint p2, bool keepLonger);
void CutEllipse(TGPtr<TGDB> db, TGObjectSpec oval, TGPoint p1, TGPoint p2);
