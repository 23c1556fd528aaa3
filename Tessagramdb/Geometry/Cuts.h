#pragma once

#include "QuorCommon/PolygonClip.h"

#include <vector>

class TGObject;

// A polygon or Bezier has a single outline. If it is a region with holes or several parts, cuts connect them:
// sides that the outline follows there and back, and that are not an edge of the region.

/// Returns the outlines that remain without the cuts, each one closed; the polygon itself if it has no cuts.
/// A side that only leads out and back, without another outline at its end, is not a cut and stays.
std::vector<TGPolygonRef> OutlinesWithoutCuts(const TGPolygonRef& polygon);
/// The same for a Bezier.
std::vector<TGPolygonRef> CurvesWithoutCuts(const TGPolygonRef& bezier);
/// The same for an object with a list of points. Smooth polygons have no cuts.
std::vector<TGPolygonRef> PathsWithoutCuts(const TGObject& path);
/// `pointsOfNode` is 1 for a polygon and 3 for a Bezier, here and below.
bool HasCuts(const TGPolygonRef& path, int pointsOfNode = 1);
/// Whether editing a region broke one of its cuts although the outline that it led to still exists, at least
/// partly.
bool TearsRegion(const TGPolygonRef& region, const TGPolygonRef& edited, int pointsOfNode);
/// Returns the area that a polygon encloses. Clipping the polygon with its cuts would leave slivers along
/// them.
T_clip_polygon AreaWithoutCuts(const TGPolygonRef& polygon);
/// Returns the outlines of a region, directed so that the region is on the same side of each: an offset to
/// one side then lies outside the region everywhere, or inside it. Returns the polygon itself if it has no
/// cuts.
std::vector<TGPolygonRef> OutlinesRoundArea(const TGPolygonRef& polygon);

/// Appends a contour to `all`. A cut connects it to the first point of `all`.
void CombinePolys(TGPolygonRef& all, const TGPolygonRef& contour);
/// Returns a single contour for each part of a clipped area, connected to its holes by cuts.
T_clip_polygon PartsWithTheirHoles(const T_clip_polygon& area);
