#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPolygonRef.h"
#include "QuorCommon/TGRect.h"

#include <vector>

/// The parts of evenly spaced horizontal lines that lie inside a polygon, from the top down and from left to
/// right. One line lies `offset` below the polygon's top; the others fill the polygon from there, up and
/// down. Inside is even-odd, and the last point is joined to the first. With `visible`, lines above and below
/// that rectangle are left out. So many lines that nobody could tell them apart are none.
std::vector<TGLine> CalcScrnFillLines(const TGPolygonRef& polygon, double spacing, double offset,
                                      const TGRect* visible = nullptr);
