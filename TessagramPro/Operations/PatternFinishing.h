#pragma once

class TGObject;
struct aCursorInfo;

// These clean up the result of the linear pattern tool, before it is added to a drawing. They also work on
// nested groups.

/// Converts the group to one hatch object of all its outlines, with the attributes of its first member. If
/// some members have no outline, the result is a group of the hatch and those members.
void ObjsToHatch(TGObject& group, aCursorInfo& progress);
/// Corrects the control points that belong to no segment, since bending has moved them.
void RepairBeziers(TGObject& object, aCursorInfo& progress);
/// Joins open lines, polygons and Beziers that look the same and meet end to end. The result takes the place
/// of the first one.
void AttachEndToEnd(TGObject& group, aCursorInfo& progress);
/// Removes the point objects.
void StripOutPts(TGObject& group, aCursorInfo& progress);
