#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"

class TGDB;
class TGObject;

// Tangents from a point to unrotated ovals and arcs. Of the two tangents, the first leaves a circle
// counterclockwise, but any other ellipse clockwise.

/// Returns false, and leaves t1 and t2 unchanged, if the point is not outside the ellipse.
bool TangentToOval(TGPoint centre, TGPoint p, double rh, double rv, TGPoint& t1, TGPoint& t2);
/// Sets `line` from p to the point where the tangent touches. A tangent that would miss an arc moves to its
/// nearer end.
void PosTangLine(bool isCircle, bool first, TGPoint p, const TGObject& object, TGObject& line, bool& ok);
/// Finds the tangent of the length p–touch that runs from `free` to the end of the arc that is nearer to
/// `touch`.
void PinTangLine2Arc(const TGObject& arc, TGPoint& free, TGPoint& end, TGPoint p, TGPoint touch, bool first,
                     bool isCircle);

/// Returns the direction of the tangent at a point of the ellipse, from −π/2 to π/2.
double FindTangentAngle(double rhSquared, double rvSquared, TGPoint centre, TGPoint point);
/// Moves the point along one axis to the opposite side of the ellipse. Returns false if it misses the
/// ellipse.
bool SolveEquation(double rhSquared, double rvSquared, TGPoint centre, TGPoint& point, bool solveV);

// A tangent that follows the pointer. The direction in which the pointer first moves decides which of the two
// tangents it is. There is only one such drag at a time.

/// While the key of the tangent snap is held, returns a copy of the oval or arc at the point, and starts a
/// drag.
bool PickTangentObj(TGPtr<TGDB> db, TGPoint point, TGObject& out);
void InitTangent(TGPoint point);
/// Moves `touch` onto the object, and sets the line from the pointer to it. Nothing changes until the pointer
/// has moved far enough to show a direction, nor while it is inside the object.
void SetTangentLine(TGPoint& touch, TGPoint& pointer, const TGObject& object, TGObject& line);
