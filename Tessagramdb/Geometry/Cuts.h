#pragma once

#include "QuorCommon/PolygonClip.h"

#include <vector>

class TGObject;

// A polygon or Bezier has one outline. Where a region has holes, or several parts, it reaches them by cuts:
// sides that it runs there and back, and that are no edge of the region.

/// The outlines that are left without the cuts, each closed; the polygon itself when there are none. A side
/// that only leads out and back stays.
std::vector<TGPolygonRef> OutlinesWithoutCuts(const TGPolygonRef& polygon);
/// The same of a Bezier.
std::vector<TGPolygonRef> CurvesWithoutCuts(const TGPolygonRef& bezier);
/// The same of an object with a list of points. Those of a smooth polygon have no cuts.
std::vector<TGPolygonRef> PathsWithoutCuts(const TGObject& path);
/// A Bezier has three points for each node, here and below.
bool HasCuts(const TGPolygonRef& path, int pointsOfNode = 1);
/// Whether a region that was edited has lost one of its cuts, and not all of the outline that it led to.
bool TearsRegion(const TGPolygonRef& region, const TGPolygonRef& edited, int pointsOfNode);
/// What the outline of a polygon encloses. To clip a polygon with its cuts would leave slivers along them.
T_clip_polygon AreaWithoutCuts(const TGPolygonRef& polygon);
/// Those of a region run round it so that it lies on the same hand of each: what is to lie beside them all
/// has one side. Without cuts the polygon itself.
std::vector<TGPolygonRef> OutlinesRoundArea(const TGPolygonRef& polygon);

/// Every contour is reached from the first point of all and returns to it the same way.
void CombinePolys(TGPolygonRef& all, const TGPolygonRef& contour);
/// For each part of a clipped area a single contour, which reaches its holes by cuts.
T_clip_polygon PartsWithTheirHoles(const T_clip_polygon& area);
