#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"

class TGDB;
class TGObject;

// Tangents from a point to upright ovals and arcs. Of the two, the first leaves a circle anticlockwise and
// any other ellipse clockwise.

/// False for a point that is not outside the ellipse; t1 and t2 then stay.
bool TangentToOval(TGPoint centre, TGPoint p, double rh, double rv, TGPoint& t1, TGPoint& t2);
/// Sets the line from p to where the tangent touches. One that would miss an arc moves to its nearer end.
void PosTangLine(bool isCircle, bool first, TGPoint p, const TGObject& object, TGObject& line, bool& ok);
/// A tangent as long as p–touch, from `free` to the end of the arc that is nearer to `touch`.
void PinTangLine2Arc(const TGObject& arc, TGPoint& free, TGPoint& end, TGPoint p, TGPoint touch, bool first,
                     bool isCircle);

/// The direction of the tangent in a point of the ellipse, from −π/2 to π/2.
double FindTangentAngle(double rhSquared, double rvSquared, TGPoint centre, TGPoint point);
/// Moves the point along one axis onto the far side of the ellipse. False when it passes beside it.
bool SolveEquation(double rhSquared, double rvSquared, TGPoint centre, TGPoint& point, bool solveV);

// A tangent that follows the pointer. The way the pointer sets off decides which of the two it is; there is
// one such drag at a time.

/// While the key of the tangent snap is held: a copy of the oval or arc under the point, and a drag begins.
bool PickTangentObj(TGPtr<TGDB> db, TGPoint point, TGObject& out);
void InitTangent(TGPoint point);
/// Moves `touch` onto the object, and sets the line from the pointer to it. Nothing changes until the pointer
/// has set off, nor while it is inside the object.
void SetTangentLine(TGPoint& touch, TGPoint& pointer, const TGObject& object, TGObject& line);
