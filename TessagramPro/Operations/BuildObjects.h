#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectList.h"

class TGDB;
class TGObject;
class TGUUID;

// Small steps by which the tools put their objects together, before these are in a drawing.

/// A new external group without members.
void InitXTNLObj(const TGUUID& kind, TGObject& object);
/// A new oval with the tool's attributes.
void GetCircleObj(TGPoint centre, double radius, TGObject& object);
/// Stands in where a pattern has nothing to repeat: a small frowning face about the origin.
void GetUnHappyFace(TGObject& object);

/// Appends the object, selected; an empty one too. The entry shares its points with the caller's object: who
/// goes on changing them passes a Copy().
void SelectAppendObj(TGObject object, TGObjectList list);

/// Gives a rectangle, round rectangle or oval two opposite corners, in any order.
void Pts2DataRect(TGPoint a, TGPoint b, TGObject& object);
/// Gives a centre line its ends. A dashed one stands out at both as far as extension lines do.
void SetCtrLine(const TGPtr<TGDB>& db, TGPoint a, TGPoint b, TGObject& line);
/// A rectangle, oval or arc becomes the turned kind, at the rotation 0. Other kinds stay.
void MakeTurnedKind(TGObject& object);

/// The points of a hatch object, taken in pairs as lines.
long LastVectorIndex(const TGObject& hatch);
void GetHatchPt(const TGObject& hatch, long index, TGPoint& point);
void SetHatchPt(TGPoint point, long index, TGObject& hatch);
void AppendHatchPt(TGPoint point, TGObject& hatch);

/// Moves a dimension's text along h, or along v, into line with the model's.
void AdoptCenterPointH(const TGObject& model, TGObject& dimension);
void AdoptCenterPointV(const TGObject& model, TGObject& dimension);
