#pragma once

#include "QuorCommon/TGPoint.h"

class TGObject;

/// Creates a long break: a group of six lines with the attributes of the current tool, straight from one
/// point to the other, with a zigzag at the center.
TGObject CreatLongBreakObject(TGPoint first, TGPoint second);
