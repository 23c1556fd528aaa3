#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPtr.h"

class TGDB;
class TGObject;

// Lines that are perpendicular or tangent to an object. If there are several solutions, the one nearest to
// `hint` is used. Nothing here keeps state or reads the Shift key. Without a solution, the arguments do not
// change.

/// If the snap to perpendiculars or tangents is on, finds the object under the point, also inside groups, and
/// returns a copy that the caller owns. If the grid has moved a click off its object, finds the one under the
/// pointer. An edge of a rectangle or polygon becomes a line, a smooth polygon a Bezier, a dimension arc an
/// arc.
bool PickaPerpObject(const TGPtr<TGDB>& db, TGPoint point, TGObject& object);
bool PickaTangentObject(const TGPtr<TGDB>& db, TGPoint point, TGObject& object);

/// Finds the point on the whole ellipse that is nearest to `from`. The flag is ignored.
void FindNormalToEllipse(const TGObject& oval, bool, TGPoint& foot, const TGPoint& from);
/// Finds a point on the segment whose normal passes through `from`. An end point does not count just because
/// it is the nearest point.
bool FoundNormalToBezPts(TGPoint p0, TGPoint p1, TGPoint p2, TGPoint p3, TGPoint from, TGPoint hint,
                         TGPoint& foot, double& t);
void MakePerpToBez(const TGObject& path, TGPoint hint, TGPoint& foot, TGPoint from);

/// Move the first or the second end of a line onto a line, an ellipse or a Bezier, so that the line is
/// perpendicular to it.
void MakeLinePerpendicular(TGPoint hint, TGPoint& first, const TGPoint& second, const TGObject& object);
void MakeLine2Perpend(TGPoint hint, TGPoint first, TGPoint& second, const TGObject& object);
/// Move the first or the second end of a line onto an ellipse or a Bezier, so that the line is tangent to it.
void SetTangLine(TGPoint hint, TGPoint& first, const TGPoint& second, const TGObject& object);
void SetTang2Line(TGPoint hint, TGPoint first, TGPoint& second, const TGObject& object);

/// Returns a line that starts at the point of the object nearest to `point`, and runs along the object there.
/// Returns a null line if there is no such point.
TGLine TangentNear(TGPoint point, const TGObject& object);
/// Returns the angle of the object's normal near the point.
double NormalDirection(TGPoint point, const TGObject& object);
