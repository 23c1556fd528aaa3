#pragma once

#include "QuorCommon/TGPolygonRef.h"

#include <functional>

class TGObject;

/// Each pass removes every other point from the gentle curves of a polygon, and keeps its corners and ends.
/// The result is an open polygon, unless it is a region with holes.
void SimplifySquigglePoly(short passes, TGObject& polygon);

/// Redraws each outline of a region separately, and then connects them with new cuts, since redrawn cuts
/// would be visible.
TGPolygonRef RedrawOutlines(const TGPolygonRef& polygon,
                            const std::function<TGPolygonRef(const TGPolygonRef& outline)>& redraw);
