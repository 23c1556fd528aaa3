#pragma once

class TGObject;
struct aCursorInfo;

// How the linear pattern tool tidies its result, which is in no drawing yet. Each step looks into nested
// groups.

/// The group becomes one hatch object of all its outlines, with the attributes of its first member. With
/// members that have no outline, it becomes a group of the hatch and those.
void ObjsToHatch(TGObject& group, aCursorInfo& progress);
/// Puts right the controls that belong to no segment, which bending has moved.
void RepairBeziers(TGObject& object, aCursorInfo& progress);
/// Open lines, polygons and Beziers that look alike and meet end to end become one, at the place of the
/// first.
void AttachEndToEnd(TGObject& group, aCursorInfo& progress);
/// Removes the point objects.
void StripOutPts(TGObject& group, aCursorInfo& progress);
