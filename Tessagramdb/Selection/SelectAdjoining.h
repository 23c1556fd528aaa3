#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGRect.h"

class TGObject;

/// Where the search for objects that meet end to end is looking.
extern TGRect gPtRect;

/// The ends of a line, an arc, a polygon, a smooth polygon or a Bezier. Other kinds leave the points alone.
void GetObjEndPts(const TGObject& object, TGPoint& first, TGPoint& second);
