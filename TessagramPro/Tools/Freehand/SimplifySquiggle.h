#pragma once

#include "QuorCommon/TGPolygonRef.h"

#include <functional>

class TGObject;

/// Each pass drops every other point of a polygon's gentle stretches, and keeps its corners and its ends.
/// What has been thinned is open, whatever it was before, but for a region with holes.
void SimplifySquigglePoly(short passes, TGObject& polygon);

/// Redraws each outline of a region by itself. Its cuts would show if they were not led anew.
TGPolygonRef RedrawOutlines(const TGPolygonRef& polygon,
                            const std::function<TGPolygonRef(const TGPolygonRef& outline)>& redraw);
