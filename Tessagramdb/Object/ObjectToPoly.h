#pragma once

#include "QuorCommon/TGPolygonRef.h"

class TGObject;

// The outline of an object as a straight-sided polygon within a tolerance: points alone, or as a polygon
// object with the same look.

/// For outlines that take the place of their objects: too fine to be seen on paper.
constexpr double kOutlineTolerance = 0.07;

/// Empty when the kind has no outline.
TGPolygonRef BuildObjectPoly(const TGObject* object, double tolerance);
/// An empty object when the kind has no outline. Of groups, a group of the members' polygons, in which lines
/// and what has no outline stay as they are.
TGObject ObjectToPoly(const TGObject& object, double tolerance);
void ObjToPoly(const TGObject* object, TGObject& polygon, double tolerance);
/// Where the pen goes: its fill would add the radii of an arc, and close what is open.
TGObject PenPath(TGObject object);

/// A polygon object of two points becomes a line that looks the same.
void PolyToLine(TGObject* object);
