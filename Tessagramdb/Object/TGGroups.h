#pragma once

#include "QuorCommon/TGRect.h"

class TGObject;

/// Whether the object is the group of a linear, angular, radius or diameter dimension; or of a leader too.
bool DimensionGrp(const TGObject& object);
bool DimensionOrLeaderGrp(const TGObject& object);

// The first member of a group of attached pieces is their whole outline, which has no pen.

/// For pieces that were filled or given a pen: leaves the filling to the outline, since an arc would be
/// filled out to its centre, and the pen to the pieces.
void FillOutlineAlone(const TGObject& attached);
/// That member, which only repeats the pieces, in many short sides; null for any other object.
const TGObject* OutlineOfAttached(const TGObject& object);
/// Whether the object is such a group, and nothing of the outline is seen.
bool HasUnseenOutline(const TGObject& object);

/// Marks the group as bricks or tiles that were laid into a shape. Each has its true size and its place among
/// the others: they move together or stay.
void SetBrickwork(TGObject& group);
bool IsBrickwork(const TGObject& object);
/// Marks the group as one thing whose parts say something only together and in their size, as a scale bar's.
void SetOnePiece(TGObject& group);
bool IsOnePiece(const TGObject& object);
/// Marks what lies in a group only to hide what is below, as the wall in a doorway or what a double break
/// takes out.
void SetCover(TGObject& member);
bool IsCover(const TGObject& object);
/// Marks the group as a door with so many leaves on hinges. Its last members are their swings, then the
/// leaves.
void SetHingedLeaves(TGObject& door, unsigned char count);
/// 0 for any other object. See HingedDoors.h.
int HingedLeaves(const TGObject& object);
/// Keeps with such a door where the opening of its wall lies. The unit is the distance from the first hinge
/// to the other jamb; h runs that way, and v away from the swing.
void SetDoorwayPlace(TGObject& door, const TGRect& opening);
TGRect DoorwayPlace(const TGObject& door);

/// Whether a group's members are those that its special kind needs: a dimension's line, extension lines and
/// arrow parts, a leader and its text. Plain groups hold anything.
bool GroupStructureValid(const TGObject& group);
