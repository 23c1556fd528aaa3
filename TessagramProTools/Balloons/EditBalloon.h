#pragma once

#include "QuorCommon/TGPoint.h"

class TGObject;

/// Moves a handle, counted from 1, to the point, in place. Shape and texts stay at the leader's end, and
/// change sides with it. `constrain` holds the leg that leads to the balloon, or to its shoulder, to the set
/// angles.
void EditBalloon(short handle, TGPoint point, bool constrain, TGObject* balloon);
