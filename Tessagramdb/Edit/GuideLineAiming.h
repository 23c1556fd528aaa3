#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPtr.h"

class TGDB;

/// One step of dragging out a guide line: it passes through the point and ends at the edges of the drawing.
/// It keeps its direction, unless the first of these gives it another: the perpendicular snap on a line; the
/// angle, once, while the flag is set; with Alt held, the edge under the point. The angle follows the line.
void ChangeLinePts(TGPtr<TGDB> db, TGPoint point, bool& turnToAngle, double& angle, TGLine& line);
