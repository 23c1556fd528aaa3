#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

// A fillet rounds a corner with an arc that touches both sides. The pick chooses the corner and, unless the
// radius is given, how far from the corner the arc is. The functions return the arc as its circle, start and
// sweep. The caller creates the arc, and has already opened the undo step. If a function returns false,
// nothing has changed.

/// Calculates only the geometry. The lines a1–a2 and b1–b2 are set to run from kept end to tangent point, and
/// from tangent point to kept end. If `extendAllowed` is false, both tangent points must be on their lines.
bool Fillet(TGPoint pick, TGPoint& a1, TGPoint& a2, TGPoint& b1, TGPoint& b2, double& start, double& sweep,
            TGRect& circle, bool extendAllowed, bool useGivenRadius, double radius);

/// `extend` extends a line that ends before its tangent point. `trim` trims a line that passes it, or else
/// `separate` cuts the line there. If all three are false, the drawing doesn't change.
bool Fillet2Lines(TGPtr<TGDB> db, TGPoint pick, TGObjectSpec first, TGObjectSpec second, TGRect& circle,
                  double& start, double& sweep, double radius, bool useGivenRadius, bool separate,
                  bool extend, bool trim);

/// Rounds a corner of a polygon in place, with short edges and the preferred radius. Replaces the corner with
/// `added` points. Returns false and beeps if there is no such corner or the radius doesn't fit.
bool FilletPoly(TGPtr<TGDB> db, TGObject& polygon, long index, long& added);

/// Removes the arrowhead from the end that is closer to the point, since a corner has no arrowheads.
void RemoveArrowAt(TGObject& lineOrArc, const TGPoint& point);
/// Cuts the line in two at a point between its ends.
void SeparateLine(TGPtr<TGDB> db, TGObjectSpec line, TGPoint point);
/// Trims the line to the point. Removes the part on the side of `dropped` or, if that is directly beside the
/// point, the shorter part.
void DeleteFilletEnd(TGPtr<TGDB> db, TGObjectSpec line, TGPoint point, TGPoint dropped);

/// Calculates the center and the tangent points in a corner whose sides and bisector have these directions.
void FilletArcPts(double radius, double halfAngle, double bisector, double direction1, double direction2,
                  TGPoint vertex, TGPoint& centre, TGPoint& tangent1, TGPoint& tangent2);
/// Finds the arc of the circle between two points: the shorter one, unless the preference FilletInsideAngle
/// is off.
void SetArcAngle(TGRect circle, TGPoint p1, TGPoint p2, double& start, double& sweep);

/// A tangent point may be this far beyond the end of a line and still count as on it.
constexpr double kFilletExtentMargin = 1.0;
