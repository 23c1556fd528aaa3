#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"

class TGDB;
class TGObject;
class TGObjectSpec;
class TGStrokeworks;

// Chains of objects that meet end to end, within a tolerance in drawing units. Where a chain branches, the
// frontmost object is followed.

/// Extends the selection of one object with ends along its chain, both ways.
void SelectAdjoining(TGPtr<TGDB> db);
/// Draws highlighted what that would add to this object.
void AddAdjoiningSpec(TGPtr<TGDB> db, TGStrokeworks* env, TGObjectSpec object);
void DrawHilightItem(TGStrokeworks* env, TGObjectSpec object);

/// Where the search for objects that meet end to end is looking.
extern TGRect gPtRect;

/// The ends of a line, an arc, a polygon, a smooth polygon or a Bezier. Other kinds leave the points alone.
void GetObjEndPts(const TGObject& object, TGPoint& first, TGPoint& second);
