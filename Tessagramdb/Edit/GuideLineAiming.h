#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPtr.h"

class TGDB;

/// Returns the line through the point that ends at the edges of the rectangle. A line that misses the
/// rectangle is as wide as the rectangle or, if it is steep, as high.
TGLine GuideLineAcross(const TGRect& rect, const TGPoint& point, const TGPoint& direction);

/// Updates a guide line while it is dragged: it passes through the point and ends at the edges of the
/// drawing. It keeps its direction, unless one of the following changes it. The first one applies: the
/// perpendicular snap on a line; `angle`, once, if `turnToAngle` is set; with Alt held, the edge under the
/// point. Sets `angle` to that of the line.
void ChangeLinePts(TGPtr<TGDB> db, TGPoint point, bool& turnToAngle, double& angle, TGLine& line);
