#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPtr.h"

class TGDB;
class TGObject;

// Lines that stand on an object or touch it. Nothing here keeps a state or reads Shift: of several answers,
// the same hint always chooses the same one, the nearest. Without an answer nothing changes.

/// While that snap is on: an object of the caller's own for what lies under the point, inside groups too. An
/// edge of a rectangle or polygon becomes a line, a smooth polygon a Bezier, a dimension arc an arc.
bool PickaPerpObject(const TGPtr<TGDB>& db, TGPoint point, TGObject& object);
bool PickaTangentObject(const TGPtr<TGDB>& db, TGPoint point, TGObject& object);

/// The point of the whole ellipse that is nearest to `from`. The flag has no meaning.
void FindNormalToEllipse(const TGObject& oval, bool, TGPoint& foot, const TGPoint& from);
/// A point of the segment whose normal passes through `from`; an end is none for being merely nearest.
bool FoundNormalToBezPts(TGPoint p0, TGPoint p1, TGPoint p2, TGPoint p3, TGPoint from, TGPoint hint,
                         TGPoint& foot, double& t);
void MakePerpToBez(const TGObject& path, TGPoint hint, TGPoint& foot, TGPoint from);

/// Move the first end of a line, or the second, onto a line, an ellipse or a Bezier, so that it stands on it.
void MakeLinePerpendicular(TGPoint hint, TGPoint& first, const TGPoint& second, const TGObject& object);
void MakeLine2Perpend(TGPoint hint, TGPoint first, TGPoint& second, const TGObject& object);
/// The same so that it touches an ellipse or a Bezier.
void SetTangLine(TGPoint hint, TGPoint& first, const TGPoint& second, const TGObject& object);
void SetTang2Line(TGPoint hint, TGPoint first, TGPoint& second, const TGObject& object);

/// Begins where the object comes nearest to the point, and runs along it; null when there is no such place.
TGLine TangentNear(TGPoint point, const TGObject& object);
/// The angle of a line that stands on the object there.
double NormalDirection(TGPoint point, const TGObject& object);
