#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"

class TGDB;
class TGObject;
class TGToolID;

// Converts the points that a tool has collected to the geometry of the object that it creates. The caller
// must create an object of the right kind, and store it. The points change if the first one was snapped
// perpendicular or tangent, or if values are locked in the edit bar.

void SetPointObj(TGPtr<TGDB> db, TGPoint& point, TGObject& object);

void SetLineObj(TGPtr<TGDB> db, const TGToolID& tool, TGPoint& first, TGPoint& second, TGObject& line,
                bool fromCentre);
/// Includes the text. A dimension without length becomes an empty object.
void SetDimLineObj(TGPtr<TGDB> db, const TGToolID& tool, TGPoint& first, TGPoint& second,
                   TGObject& dimension);
/// The dimension shows the distance from the drawing's zero point.
void SetBaseDimLineObj(TGPtr<TGDB> db, const TGToolID& tool, TGPoint& first, TGPoint& second,
                       TGObject& dimension);

void SetRectObj(TGPtr<TGDB> db, TGPoint& first, TGPoint& second, TGObject& rectangle, bool fromCentre);
void SetRRectObj(TGPtr<TGDB> db, TGPoint& first, TGPoint& second, TGObject& rectangle, bool fromCentre);

/// A quarter of an ellipse for the elliptical arc tool, otherwise a half circle. `thisWay` chooses between
/// the two arcs that connect the points: if set, the half circle runs clockwise, and the quarter leaves the
/// first point horizontally.
void SetArcObj(TGPtr<TGDB> db, const TGToolID& tool, TGPoint& first, TGPoint& second, TGObject& arc,
               bool thisWay);
/// Finds the ellipse whose vertical axis ends at a and whose horizontal axis ends at b, and the start of the
/// quarter between them.
void ArcRect(TGRect& ellipse, TGPoint a, TGPoint b, double& start);

/// `alternate` draws an oval from its center, and swaps the circles by radius and by diameter.
void SetOvalObj(TGPtr<TGDB> db, const TGToolID& tool, TGPoint& first, TGPoint& second, TGObject& oval,
                bool alternate);

/// The preferences determine whether `vertex` is a corner or the middle of a side. With fewer than three
/// sides, the object becomes empty.
void SetRegPolyObj(TGPtr<TGDB> db, TGPoint& centre, TGPoint& vertex, TGObject& polygon);
