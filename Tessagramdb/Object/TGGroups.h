#pragma once

#include "QuorCommon/TGRect.h"

class TGObject;

/// Whether the object is a linear, angular, radius or diameter dimension. The second function also accepts
/// leaders.
bool DimensionGrp(const TGObject& object);
bool DimensionOrLeaderGrp(const TGObject& object);
/// The same, but also accepts a dimension that is a single line or arc.
bool IsDimensionOrLeader(const TGObject& object);
/// Whether the object is a group without a special kind, as users make them.
bool IsPlainGroup(const TGObject& object);

// Attached pieces are a group. Its first member is the outline of all pieces, which has no pen.

/// Leaves the fill only to the outline, since an arc would be filled to its center, and the pen only to the
/// pieces. Call it after the whole group got a fill or a pen.
void FillOutlineAlone(const TGObject& attached);
/// Returns that outline, a polygon of many short sides that only repeats the pieces. Null for any other
/// object.
const TGObject* OutlineOfAttached(const TGObject& object);
/// Whether the object is such a group and its outline is invisible.
bool HasUnseenOutline(const TGObject& object);

/// Marks the group as bricks or tiles that fill a shape. Each has its true size and its place among the
/// others, so they can only be moved together.
void SetBrickwork(TGObject& group);
bool IsBrickwork(const TGObject& object);
/// Marks the group as a unit whose parts only make sense together and in their size, such as a scale bar.
void SetOnePiece(TGObject& group);
bool IsOnePiece(const TGObject& object);
/// Marks a member whose only purpose is to hide what is below it, such as the wall in a doorway or the part
/// that a double break removes.
void SetCover(TGObject& member);
bool IsCover(const TGObject& object);
/// Marks the group as a door with this number of hinged leaves. Its last members must be their swings,
/// followed by the leaves.
void SetHingedLeaves(TGObject& door, unsigned char count);
/// 0 for any other object. See HingedDoors.h.
int HingedLeaves(const TGObject& object);
/// Stores the position of the wall opening with such a door. Its coordinates start at the first hinge, and
/// their unit is the distance from there to the other jamb. h grows toward that jamb, v away from the swing.
void SetDoorwayPlace(TGObject& door, const TGRect& opening);
TGRect DoorwayPlace(const TGObject& door);

/// Whether a group has the members that its special kind requires: a dimension needs its line, extension
/// lines and arrow parts, a leader its line and text. Plain groups can hold anything.
bool GroupStructureValid(const TGObject& group);
