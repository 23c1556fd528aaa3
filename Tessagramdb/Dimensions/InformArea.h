#pragma once

class TGObject;
class TGPolygonRef;

// The size of objects: areas in square points, lengths of outlines in points. The result is 0 for kinds of
// objects that have no area or no outline.

double ObjectArea(const TGObject* object);
double ObjectPerimeter(const TGObject* object);

double ArcPerimeter(const TGObject* arc);

/// Never negative. For a polygon that intersects itself, returns the area of its regions by the even-odd
/// rule.
double PolyArea(TGPolygonRef polygon);
/// Whether two edges that are not adjacent intersect.
bool PolyCrossesSelf(TGPolygonRef polygon);
