#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPolygonRef.h"
#include "QuorCommon/TGRect.h"

#include <vector>

/// Returns the parts of evenly spaced horizontal lines that lie inside a polygon, from top to bottom and from
/// left to right. One line lies `offset` below the polygon's top; the others fill the polygon above and below
/// it. Inside is determined by the even-odd rule, and the last point is joined to the first. With `visible`,
/// lines above and below that rectangle are omitted. Returns nothing if there are too many lines to tell
/// apart.
std::vector<TGLine> CalcScrnFillLines(const TGPolygonRef& polygon, double spacing, double offset,
                                      const TGRect* visible = nullptr);
