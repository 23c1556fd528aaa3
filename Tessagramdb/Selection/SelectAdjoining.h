#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"

class TGDB;
class TGObject;
class TGObjectSpec;
class TGStrokeworks;

// Chains of objects that meet end to end, within a tolerance in drawing units. If a chain branches, it
// continues with the frontmost object.

/// Extends the selection from one object to its chain, in both directions.
void SelectAdjoining(TGPtr<TGDB> db);
/// Highlights the objects that SelectAdjoining would add to this object.
void AddAdjoiningSpec(TGPtr<TGDB> db, TGStrokeworks* env, TGObjectSpec object);
void DrawHilightItem(TGStrokeworks* env, TGObjectSpec object);

/// The area in which the search currently looks for the next object.
extern TGRect gPtRect;

/// Returns the ends of a line, an arc, a polygon, a smooth polygon or a Bezier. For other kinds the points
/// stay unchanged.
void GetObjEndPts(const TGObject& object, TGPoint& first, TGPoint& second);
