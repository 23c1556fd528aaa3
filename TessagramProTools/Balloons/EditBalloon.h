#pragma once

#include "QuorCommon/TGPoint.h"

class TGObject;

/// Moves a handle, counted from 1, to the point, and changes the balloon in place. Shape and texts stay at
/// the end of the leader, and change sides with it. `constrain` keeps the segment that leads to the balloon,
/// or to its shoulder, at the constraint angles.
void EditBalloon(short handle, TGPoint point, bool constrain, TGObject* balloon);
