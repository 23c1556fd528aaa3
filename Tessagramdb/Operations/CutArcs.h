#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

#include <vector>

// Arcs and ovals, turned or not, are cut at two points, or at one that is given twice. The points need not
// lie on the curve: only their angles count.

/// In ascending order: the arc's low end, the two cuts, its high end. A cut that misses the arc lies beyond
/// the high end.
void GetCutArcAngles(const TGObject& arc, TGPoint p1, TGPoint p2, double angles[4]);

/// None when no cut lies between the arc's ends. With `keepLonger` only the longer of the two outer pieces.
std::vector<TGObject> CutArcPieces(const TGObject& arc, TGPoint p1, TGPoint p2, bool keepLonger);
/// Two arcs; one of a full turn when the cuts are less than a degree apart.
std::vector<TGObject> CutEllipsePieces(const TGObject& oval, TGPoint p1, TGPoint p2);

// These put the pieces in the object's place, in the caller's undo step.

void CutArc(TGPtr<TGDB> db, TGObjectSpec arc, TGPoint p1, TGPoint p2, bool keepLonger);
void CutEllipse(TGPtr<TGDB> db, TGObjectSpec oval, TGPoint p1, TGPoint p2);
