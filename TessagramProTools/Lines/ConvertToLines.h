#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"

class TGDB;

/// A click that turns a dimension line, rectangle, polygon, hatch, guide line or row of points into plain
/// lines, in one undo step. The result is that of the tool's mouse-down: true also for a near miss.
bool DoConvertToLines(TGPtr<TGDB> db, TGPoint where);
