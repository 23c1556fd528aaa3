#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectList.h"

class TGDB;
class TGObject;
class TGUUID;

// Small steps with which tools build their objects, before these are added to a drawing.

/// A new external group without members.
void InitXTNLObj(const TGUUID& kind, TGObject& object);
/// A new oval with the tool's attributes.
void GetCircleObj(TGPoint centre, double radius, TGObject& object);
/// A rectangle without a fill around the object.
TGObject BoxOf(const TGObject& object);
/// Used if a pattern has nothing to repeat: a small frowning face around the origin.
void GetUnHappyFace(TGObject& object);

/// Appends the object, selected, even if it is empty. The list shares its points with the caller's object, so
/// a caller that changes them afterward must pass a Copy().
void SelectAppendObj(TGObject object, TGObjectList list);

/// Sets two opposite corners of a rectangle, rounded rectangle or oval, in any order.
void Pts2DataRect(TGPoint a, TGPoint b, TGObject& object);
/// Sets the ends of a center line. A dashed one is extended at both ends, as far as extension lines are.
void SetCtrLine(const TGPtr<TGDB>& db, TGPoint a, TGPoint b, TGObject& line);
/// Changes a rectangle, oval or arc to the kind that can be rotated, with the rotation 0. Other kinds do not
/// change.
void MakeTurnedKind(TGObject& object);

/// The points of a hatch object. Each pair of points is a line.
long LastVectorIndex(const TGObject& hatch);
void GetHatchPt(const TGObject& hatch, long index, TGPoint& point);
void SetHatchPt(TGPoint point, long index, TGObject& hatch);
void AppendHatchPt(TGPoint point, TGObject& hatch);

/// Moves a dimension's text horizontally (H) or vertically (V), to align it with the model's text.
void AdoptCenterPointH(const TGObject& model, TGObject& dimension);
void AdoptCenterPointV(const TGObject& model, TGObject& dimension);
