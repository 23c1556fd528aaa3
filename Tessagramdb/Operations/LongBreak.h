#pragma once

#include "QuorCommon/TGPoint.h"

class TGObject;

/// The sign of a long break: a group of six lines in the current tool's attributes, straight from one point
/// to the other but for a zigzag in the middle.
TGObject CreatLongBreakObject(TGPoint first, TGPoint second);
