#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"

class TGDB;
class TGObject;
class TGToolID;

// The points that a tool has collected, as the geometry of the object that it builds. The caller makes an
// object of the right kind and stores it. A first point that was snapped perpendicular or tangent, and the
// values that are locked in the edit bar, move the points; the caller sees them moved.

void SetPointObj(TGPtr<TGDB> db, TGPoint& point, TGObject& object);

void SetLineObj(TGPtr<TGDB> db, const TGToolID& tool, TGPoint& first, TGPoint& second, TGObject& line,
                bool fromCentre);
/// With its text. One without length becomes an empty object.
void SetDimLineObj(TGPtr<TGDB> db, const TGToolID& tool, TGPoint& first, TGPoint& second,
                   TGObject& dimension);
/// Tells the distance from the drawing's zero point.
void SetBaseDimLineObj(TGPtr<TGDB> db, const TGToolID& tool, TGPoint& first, TGPoint& second,
                       TGObject& dimension);

void SetRectObj(TGPtr<TGDB> db, TGPoint& first, TGPoint& second, TGObject& rectangle, bool fromCentre);
void SetRRectObj(TGPtr<TGDB> db, TGPoint& first, TGPoint& second, TGObject& rectangle, bool fromCentre);

/// A quarter ellipse for the tool of elliptical arcs, else a half circle. `thisWay` chooses which of the two
/// that join the points: the half circle then runs clockwise, the quarter leaves the first point level.
void SetArcObj(TGPtr<TGDB> db, const TGToolID& tool, TGPoint& first, TGPoint& second, TGObject& arc,
               bool thisWay);
/// The ellipse whose upright axis ends in a and whose level axis ends in b, and where the quarter between
/// them starts.
void ArcRect(TGRect& ellipse, TGPoint a, TGPoint b, double& start);

/// `alternate` draws an oval from its centre, and exchanges the circles by radius and by diameter.
void SetOvalObj(TGPtr<TGDB> db, const TGToolID& tool, TGPoint& first, TGPoint& second, TGObject& oval,
                bool alternate);

/// By the preferences `vertex` is a corner or the middle of a side. With fewer than three sides the object
/// becomes empty.
void SetRegPolyObj(TGPtr<TGDB> db, TGPoint& centre, TGPoint& vertex, TGObject& polygon);
