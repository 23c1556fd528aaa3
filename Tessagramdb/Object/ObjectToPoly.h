#pragma once

#include "QuorCommon/TGPolygonRef.h"

class TGObject;

// The outline of an object as a polygon of straight sides: as points, or as a polygon object with the same
// look. The tolerance is how far the polygon may deviate from a curve.

/// For outlines that replace their objects: the deviation is too small to be seen on paper.
constexpr double kOutlineTolerance = 0.07;

/// Empty when the kind has no outline.
TGPolygonRef BuildObjectPoly(const TGObject* object, double tolerance);
/// Returns an empty object if the kind has no outline. Converts a group to a group of polygons, in which
/// lines, dimensions and members without an outline stay as they are.
TGObject ObjectToPoly(const TGObject& object, double tolerance);
void ObjToPoly(const TGObject* object, TGObject& polygon, double tolerance);
/// The polygon that the pen draws. Ignores the fill, which would add the radii of an arc and close an open
/// outline.
TGObject PenPath(TGObject object);

/// Converts a polygon object with two points to a line with the same look.
void PolyToLine(TGObject* object);
