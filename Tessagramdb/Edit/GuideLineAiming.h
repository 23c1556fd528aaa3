#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPtr.h"

class TGDB;

/// Through the point, from edge to edge. A line that passes the rectangle by is as wide as that or, when it
/// is steep, as high.
TGLine GuideLineAcross(const TGRect& rect, const TGPoint& point, const TGPoint& direction);

/// One step of dragging out a guide line: it passes through the point and ends at the edges of the drawing.
/// It keeps its direction, unless the first of these gives it another: the perpendicular snap on a line; the
/// angle, once, while the flag is set; with Alt held, the edge under the point. The angle follows the line.
void ChangeLinePts(TGPtr<TGDB> db, TGPoint point, bool& turnToAngle, double& angle, TGLine& line);
