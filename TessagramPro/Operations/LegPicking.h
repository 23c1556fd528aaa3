#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"

class TGAttributeRec;
class TGDB;
class TGObject;

// Finds which straight segment (leg) of a picked object is under a point.

/// Returns half the pen width, in pixels.
double GetTestPenWidth(TGPtr<TGDB> db, const TGAttributeRec& attributes);
/// Whether the point is at most `tolerance` + 2 pixels away from the segment a–b.
bool MyTestLine(TGPtr<TGDB> db, TGPoint a, TGPoint b, TGPoint where, double tolerance);

/// Finds the first leg that is hit, or else the nearest one, counted from 0, and its point nearest to
/// `where`. A polygon without legs returns leg 0 and its only point.
void PickPolyLeg(TGPtr<TGDB> db, TGPoint where, const TGObject& polygon, long& leg, TGPoint& foot);
/// The same for any object that is made of points. Returns the ends of the leg. Legs of a curve are those of
/// its flattened form.
void PickLeg(TGPtr<TGDB> db, TGPoint where, const TGObject& path, TGPoint& a, TGPoint& b, TGPoint& foot);
/// The same for a parallel through the point. Beyond a corner, two legs are equally near. Then this finds the
/// leg whose extended line is farther away, since that determines the side and the distance of the parallel.
void PickLegFacing(TGPtr<TGDB> db, TGPoint where, const TGObject& path, TGPoint& a, TGPoint& b,
                   TGPoint& foot);
void PickBSpline(TGPtr<TGDB> db, TGPoint where, const TGObject& curve, TGPoint& a, TGPoint& b, TGPoint& foot);
void PickBez(TGPtr<TGDB> db, TGPoint where, const TGObject& curve, TGPoint& a, TGPoint& b, TGPoint& foot);
void PickSpline(TGPtr<TGDB> db, TGPoint where, const TGObject& spline, TGPoint& a, TGPoint& b, TGPoint& foot);

// These find the ends of the side that is hit. They return false if no side is hit, or several sides, as at a
// corner.
bool PickRectOrPolyLinePts(TGPtr<TGDB> db, const TGObject& object, TGPoint where, TGPoint& a, TGPoint& b);
/// For the frame of a bitmap, a placed PDF or a text.
bool PickBitsPDForTextLinePts(TGPtr<TGDB> db, const TGObject& object, TGPoint where, TGPoint& a, TGPoint& b);
