#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"

class TGAttributeRec;
class TGDB;
class TGObject;

// Which straight piece of a picked object lies under a point.

/// Half the pen, in pixels.
double GetTestPenWidth(TGPtr<TGDB> db, const TGAttributeRec& attributes);
/// Whether the point lies within that many pixels, and two more, of the segment a–b.
bool MyTestLine(TGPtr<TGDB> db, TGPoint a, TGPoint b, TGPoint where, double tolerance);

/// The first leg that is hit, else the nearest, counted from 0, and its point nearest to `where`. A polygon
/// without legs gives leg 0 and its only point.
void PickPolyLeg(TGPtr<TGDB> db, TGPoint where, const TGObject& polygon, long& leg, TGPoint& foot);
/// The same by kind, for all that is made of points. The leg is given by its ends; that of a curve lies on its
/// flattened form.
void PickLeg(TGPtr<TGDB> db, TGPoint where, const TGObject& path, TGPoint& a, TGPoint& b, TGPoint& foot);
/// The same for a parallel through the point. Beyond a corner two legs are as near: the one whose line lies
/// farther off shows the side and the distance.
void PickLegFacing(TGPtr<TGDB> db, TGPoint where, const TGObject& path, TGPoint& a, TGPoint& b,
                   TGPoint& foot);
void PickBSpline(TGPtr<TGDB> db, TGPoint where, const TGObject& curve, TGPoint& a, TGPoint& b, TGPoint& foot);
void PickBez(TGPtr<TGDB> db, TGPoint where, const TGObject& curve, TGPoint& a, TGPoint& b, TGPoint& foot);
void PickSpline(TGPtr<TGDB> db, TGPoint where, const TGObject& spline, TGPoint& a, TGPoint& b, TGPoint& foot);

// The ends of the side that is hit. False when none is, or several are, as at a corner.
bool PickRectOrPolyLinePts(TGPtr<TGDB> db, const TGObject& object, TGPoint where, TGPoint& a, TGPoint& b);
/// Of the frame of a bitmap, a placed PDF or a text.
bool PickBitsPDForTextLinePts(TGPtr<TGDB> db, const TGObject& object, TGPoint where, TGPoint& a, TGPoint& b);
