#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPtr.h"

class TGDB;

/// A tool that keeps to a line carries the snapped point onto it, and there the line begins. When the point
/// was snapped to an outline, the place meant is the nearest one where the line meets that outline. It is the
/// line's beginning for all other snaps, and where the two do not meet.
TGPoint OnSnappedOutline(TGPtr<TGDB> db, const TGPoint& snapped, const TGLine& kept);
