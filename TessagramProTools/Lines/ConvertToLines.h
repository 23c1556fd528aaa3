#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"

class TGDB;

/// Handles a click that converts a dimension line, rectangle, polygon, hatch, guide line or row of points to
/// lines, in one undo step. Returns the result for the tool's press: true also for a near miss.
bool DoConvertToLines(TGPtr<TGDB> db, TGPoint where);
