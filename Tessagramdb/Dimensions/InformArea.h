#pragma once

class TGObject;
class TGPolygonRef;

// How large objects are: areas in square points, lengths of outlines in points. Kinds that enclose nothing
// measure 0.

double ObjectArea(const TGObject* object);
double ObjectPerimeter(const TGObject* object);

double ArcPerimeter(const TGObject* arc);

/// Never negative. A polygon that crosses itself has the area of its regions, by the even-odd rule.
double PolyArea(TGPolygonRef polygon);
/// Whether two edges that are no neighbors cross.
bool PolyCrossesSelf(TGPolygonRef polygon);
