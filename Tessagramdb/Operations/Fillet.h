#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

// A fillet rounds a corner with an arc that touches both sides. The pick chooses the corner and, unless the
// radius is given, how far out the arc lies. The arc is answered as its circle, start and sweep, and making
// it is left to the caller, who has also opened the undo step. On false nothing has changed.

/// The geometry alone. The lines a1–a2 and b1–b2 become kept end to tangent point, and tangent point to kept
/// end. Without `extendAllowed` both tangent points must lie on their lines.
bool Fillet(TGPoint pick, TGPoint& a1, TGPoint& a2, TGPoint& b1, TGPoint& b2, double& start, double& sweep,
            TGRect& circle, bool extendAllowed, bool useGivenRadius, double radius);

/// A line that stops short of its tangent point is lengthened with `extend`; one that passes it is cut back
/// with `trim`, or else parted there with `separate`. With none of the three the drawing is not touched.
bool Fillet2Lines(TGPtr<TGDB> db, TGPoint pick, TGObjectSpec first, TGObjectSpec second, TGRect& circle,
                  double& start, double& sweep, double radius, bool useGivenRadius, bool separate,
                  bool extend, bool trim);

/// Rounds a corner of a polygon in place, with short edges and the preferred radius. The corner gives way to
/// `added` points. False, with a beep, where there is no such corner or the radius does not fit.
bool FilletPoly(TGPtr<TGDB> db, TGObject& polygon, long index, long& added);

/// Takes the arrowhead off the end that lies nearer to the point: in a corner there are none.
void RemoveArrowAt(TGObject& lineOrArc, const TGPoint& point);
/// Parts the line in two at a point between its ends.
void SeparateLine(TGPtr<TGDB> db, TGObjectSpec line, TGPoint point);
/// Cuts the line back to the point: the side toward `dropped` goes, or the shorter one where that lies
/// abreast.
void DeleteFilletEnd(TGPtr<TGDB> db, TGObjectSpec line, TGPoint point, TGPoint dropped);

/// The centre and the tangent points in a corner whose legs and bisector have these directions.
void FilletArcPts(double radius, double halfAngle, double bisector, double direction1, double direction2,
                  TGPoint vertex, TGPoint& centre, TGPoint& tangent1, TGPoint& tangent2);
/// The arc of the circle between two points: the shorter one, unless the preference FilletInsideAngle is off.
void SetArcAngle(TGRect circle, TGPoint p1, TGPoint p2, double& start, double& sweep);

/// How far beyond the end of a line a tangent point still counts as lying on it.
constexpr double kFilletExtentMargin = 1.0;
