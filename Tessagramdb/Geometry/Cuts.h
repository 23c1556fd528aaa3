#pragma once

#include "QuorCommon/TGPolygonRef.h"

#include <vector>

// A polygon has one outline. Where a region has holes, or several parts, it reaches them by cuts: sides that
// it runs there and back, and that are no edge of the region.

/// The outlines that are left without the cuts, each closed; the polygon itself when there are none. A side
/// that only leads out and back stays.
std::vector<TGPolygonRef> OutlinesWithoutCuts(const TGPolygonRef& polygon);
